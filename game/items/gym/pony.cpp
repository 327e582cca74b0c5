#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/gym/gym.hpp"
#include "game/rooms/hero_item.hpp"

namespace gym {

namespace {

// Rocks under its rider, who leans with it, and its nose glows.
class pony {
public:
    explicit pony(room_item& item) : item_(item) {
        item.after_insert = [this] { swing(true); };
        item.on_remove = [this] { swing(false); };
        item.on_edit = [this](bool on) { swing(!on && item_.get_character()); };
    }

private:
    void swing(bool on) {
        if (on == swinging_) return;
        swinging_ = on;
        const int side = on ? utils::random_sign() : 0;
        to_side(side);
        char_to_side(side);
        glow_nose(on);
    }

    // 1, -1, or 0: at rest.
    void to_side(int side) {
        auto& body = item_.part("inside");
        const float target = float(side * engine::random_int(13, 20));
        const int pace = swinging_ ? engine::random_int(400, 600) : 600;
        last_swing_time_ = std::abs(body.rotation - target) / 15 * float(pace);
        item_.play_sound("horsy_swinging_" + std::to_string(engine::random_int(1, 3)));
        auto follow = [this, &body] { item_.part("back").rotation = item_.part("front").rotation = body.rotation; };
        item_.create_transition("swing", body,
                                {.rotation = target, .time = last_swing_time_,
                                 .shape = swinging_ ? engine::easings::in_out_quad : engine::easings::out_bounce,
                                 .on_step = follow,
                                 .on_complete = [this, side] { if (side) to_side(swinging_ ? -side : 0); }});
    }

    // It is his own movement: he comes upright also when he was taken off in the middle of it.
    void char_to_side(int side) {
        hero_item* rider = item_.get_character();
        if (!rider) return;
        auto back = while_alive(item_, *rider, [this, side] { if (side && swinging_) char_to_side(-side); });
        rider->create_transition("swing_char", *rider, {.rotation = 5.0f * float(side), .time = last_swing_time_,
                                                        .on_complete = std::move(back)});
    }

    void glow_nose(bool on) {
        constexpr bool endless = true;
        auto* glow = item_.item("glow");
        if (!glow) return;
        if (!on)
            return item_.create_transition("nose_glow", *glow,
                                           {.alpha = 0, .time = 250, .shape = engine::easings::in_sine});
        create_chain(item_, "nose_glow", *glow,
                     {{.alpha = 1, .time = 750, .delay = 150, .shape = engine::easings::out_sine},
                      {.alpha = 0, .time = 750, .delay = 50, .shape = engine::easings::out_sine}},
                     endless);
    }

    room_item& item_;
    bool swinging_ = false;
    double last_swing_time_ = 0;           // ms
};

}  // namespace

void add_pony_functions(room_item& item) { item.own<pony>(item); }

}  // namespace gym
