/*
 * Runs a mole as a small state machine of two flags and a few timers. A tap makes it dig itself
 * out; a tap while it looks out sends it back in, and otherwise it goes by itself. Taps during
 * digging only nudge the picture.
 */
#include "engine/display/sprite.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/room_item.hpp"

namespace gym {

namespace {

// Soil flies, it looks out for a moment and is gone again; who taps it meanwhile makes it dig itself in.
class mole {
public:
    explicit mole(room_item& item)
        : item_(item), front_(item.part<engine::sprite>("mole_front")), back_(item.part<engine::sprite>("mole_back")) {
        item.on_touch = [this](const item_event& event) {
            if (!event.ended()) return;
            create_chain(item_, "transition", item_, {{.x_scale = 0.98f, .y_scale = 0.98f, .time = 25},
                                                      {.x_scale = 1, .y_scale = 1, .time = 25}});
            if (digging_) return;
            digging_ = true;
            mole_out_ ? dig_in() : dig_out();
        };
        item.on_destroy = [] { end_effect("mole_particles"); };
    }

private:
    void throw_soil() { play_effect("mole_particles", *item_.layer("back"), {0, 4}); }

    void dig_out() {
        sounds::play_sound("mole_getting_out");
        back_.visible = false;
        throw_soil();
        item_.create_timer("dig_delay", 2000, [this] {
            front_.set_frame(1);
            front_.play();
            // Digging out blocks taps for 2000 + 400 ms. The mole can then be sent in until 2000
            // ms after it appeared, a window of 1600 ms.
            item_.create_timer("mole_out_1", 400, [this] { digging_ = false, mole_out_ = true; });
            item_.create_timer("mole_out_2", 2000, [this] { mole_out_ = false; });
        });
    }

    void dig_in() {
        sounds::play_sound("mole_going_in");
        // This path ends the outing itself, so the timer that would do it is dropped.
        item_.cancel_timer("mole_out_2");
        mole_out_ = false;
        front_.pause();
        front_.set_frame(1);
        back_.visible = true;
        back_.set_frame(1);
        back_.play();
        throw_soil();
        // Until then digging_ stays set and further taps start nothing.
        item_.create_timer("mole_in", 2400, [this] { back_.visible = digging_ = false; });
    }

    room_item& item_;
    engine::sprite &front_, &back_;
    bool mole_out_ = false, digging_ = false;
};

}  // namespace

void add_mole_functions(room_item& item) { item.own<mole>(item); }

}  // namespace gym
