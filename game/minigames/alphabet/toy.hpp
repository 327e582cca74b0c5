// A toy to be put into the compartment with its first letter. A tap spells its name.
#pragma once

#include "game/minigames/alphabet/definitions.hpp"
#include "game/minigames/alphabet/name_label.hpp"
#include "game/minigames/common/draggable.hpp"

namespace alphabet {

class toy : public draggable {
public:
    explicit toy(const toy_def& def);

    const toy_def& def;

    // Once dropped it goes on by one of these.
    void fly_into(engine::point place, std::function<void()> arrived);
    void fly_home();

    void stay();                               // with its name below it
    // The stage, without its name.
    void step_onto(engine::point foot, float scale, double delay, std::function<void()> arrived);
    double spell();                            // below it; ms until its name is gone

    void pop_in(double delay);
    const char* kind() const override { return "toy"; }

private:
    bool can_be_taken() const override { return !is_busy_; }
    void picked_up() override;
    void carried(const engine::touch_event& e) override;
    void let_go(const engine::touch_event& e) override;
    void go_home();
    void scale_to(float scale, double time);
    void make_room(float below, double delay = 0);
    void sound(const char* name);

    engine::ref<engine::display_object> picture_;
    engine::ref<name_label> label_;
    bool is_busy_ = false;                     // on its way into a compartment, or there
    bool is_lifted_ = false;
    double touched_ = 0;                       // ms of the game clock
    engine::play_id voice_;
};

}  // namespace alphabet
