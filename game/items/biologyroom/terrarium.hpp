// The terrarium: each tap takes the animal in it one stage further in its life, until it leaves and its young begin
// anew. Each kind of animal lives in a file of its own.
#pragma once

#include "game/rooms/room_item.hpp"

class window;

namespace biologyroom {

class terrarium : public engine::mortal {
public:
    explicit terrarium(room_item& item);

protected:
    virtual void begin() {}                    // what moves from the first stage on
    virtual void evolve(int stage) = 0;        // into this stage; ends with `settle` or `begin_anew`
    void settle() { busy_ = false; }           // the next tap counts
    void begin_anew();                         // at once, with every part as it was drawn
    void gone();                               // the animal; its young are there, and what else moves goes on
    void put_back(std::string_view part);      // as it was drawn

    // Parts move and change side by side: each has one way and one look at a time.
    void move(std::string_view part, engine::transition_params how);
    void change(std::string_view part, engine::transition_params how);
    void fade(std::string_view part, float alpha, std::function<void()> then = {});
    void put(std::string_view part, engine::point at);
    void after(double ms, std::string_view name, std::function<void()> then) {
        item_.create_timer(name, ms, std::move(then));
    }

    window& way_out() const;                   // through which animals leave
    engine::point place_of(window& out) const; // in the terrarium's coordinates

    room_item& item_;

private:
    struct drawn {
        engine::ref<engine::group> parent;
        float x, y, rotation, x_scale, y_scale, alpha;
    };
    void next_stage();

    std::map<std::string, drawn, std::less<>> at_first_;
    int stage_ = 1;
    bool busy_ = false;
};

void add_butterfly(room_item& item);
void add_frog(room_item& item);
void add_jellyfish(room_item& item);

}  // namespace biologyroom
