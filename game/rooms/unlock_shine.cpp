/*
 * Builds a glow from two half-transparent images and animates them by name: a turn without end, a
 * growth to full size and a fade. Turning and fading run under different transition names, so the
 * rings can do both at once, and start(false) cancels just the turning.
 */
#include "game/rooms/unlock_shine.hpp"

#include "engine/display/picture.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/utils/helpers.hpp"

unlock_shine::unlock_shine(float x, float y) {
    this->x = x, this->y = y;
    auto ring = [this](const char* name, const char* file, float width, float height) {
        auto& image = add_item<engine::image>(name, *this, dirs_def::effects + file, width, height);
        image.alpha = 0.5f;
        image.blend = engine::blend_mode::add;
    };
    ring("spin1", "shine.png", 120, 120);
    ring("spin2", "ring.png", 96.15f, 94.23f);
}

void unlock_shine::be_golden() {
    for (auto name : {"spin1", "spin2"}) {
        auto& ring = *item<engine::image>(name);
        ring.tint = utils::rgb2lua(255, 184, 28);
        // Added light can't brighten a white ground, so gold is painted over it, opaque.
        ring.blend = engine::blend_mode::normal;
        ring.alpha = 1;
    }
}

void unlock_shine::start(bool on) {
    // The turn is relative, so each round of 10 seconds adds 360 degrees and ends where it began,
    // without a jump.
    for (auto [name, turn] : {std::pair("spin1", -360.0f), std::pair("spin2", 360.0f)}) {
        if (on)
            create_transition(std::string("spin_") + name, *item(name),
                              {.rotation = turn, .time = 10000, .iterations = 0, .relative = true});
        else cancel_transition(std::string("spin_") + name);
    }
}

void unlock_shine::fade_in() {
    for (auto name : {"spin1", "spin2"}) {
        engine::display_object& ring = *item(name);
        // What the ring has now is the goal, so be_golden must come first: during the fade its
        // alpha would be overwritten on the way to 0.5.
        const float alpha = std::exchange(ring.alpha, 0), scale = ring.x_scale;
        ring.set_scale(0.1f);
        create_transition(
            std::string(name) + "_fade", ring,
            {.alpha = alpha, .x_scale = scale, .y_scale = scale, .time = 150, .shape = engine::easings::out_sine});
    }
}

void unlock_shine::fade_out(std::function<void()> callback, double delay) {
    create_timer("fade_delay", delay, [this, callback] {
        // This ring takes 50 ms longer than the other, so the callback hangs on it.
        create_transition("spin1_fade", *item("spin1"), {.alpha = 0, .x_scale = 1.3f, .y_scale = 1.3f, .time = 650,
                                                         .shape = engine::easings::out_sine, .on_complete = callback});
        create_transition("spin2_fade", *item("spin2"), {.alpha = 0, .x_scale = 1.5f, .y_scale = 1.5f, .time = 600,
                                                         .shape = engine::easings::out_sine});
    });
}
