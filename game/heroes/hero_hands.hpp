// What a hero does with hands and mouth: he holds a thing and puts it down where his hand is, opens his mouth for food,
// chews and drinks, plays an instrument. A held thing itself is hidden; what is seen in his hand is a skin.
#pragma once

#include <memory>
#include <optional>
#include <string_view>
#include <vector>

#include "game/rooms/item_event.hpp"

class hero;
class room_item;
class room_object;

class hero_hands {
public:
    explicit hero_hands(hero& hero) : hero_(hero) {}

    void drop_object(bool from_event, bool no_reorder);
    void watch();                          // after every pose: how the thing lies in his hand

    void open_mouth(bool open);
    void start_chewing();
    void start_drinking();
    void end_drinking();
    void start_particles(std::string_view which);

    void clasp(engine::display_object* thing);
    void reach();  // in every pose: both paws for what they clasp

    void set_instrument(int id, room_item* item);
    void touch_instrument(const item_event& event);

private:
    void leave_photo(room_object& room);
    engine::point place_for(room_item& photo) const;
    engine::point mouth() const;  // in the hero's own coordinates, as he holds it now

    hero& hero_;
    // As last seen: the clip may take the picture away before the thing is down.
    std::vector<engine::point> held_corners_;
    engine::ref<engine::display_object> clasped_;
};
