/*
 * Builds a box with its shadow and a light behind it, drops it onto its place and makes it shine
 * while it is selected. It is hidden until fall() is called. A touch only calls chosen, as soon as
 * the finger comes down; calling select() and deselect() is left to the owner.
 */
#include "game/minigames/fruits/addon_box.hpp"

#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/common/breathe.hpp"
#include "game/ui/lib_easings.hpp"

namespace fruits {

namespace easings = engine::easings;

addon_box::addon_box(const box_def& def) : set(def.set) {
    add_image(def.shadow, *this);
    shine_ = add<engine::image>(dirs_def::effects + "shine_circle.png", 145.f, 145.f);
    shine_->blend = engine::blend_mode::add;
    shine_->alpha = 0, shine_->touchable = false;
    box_ = add<engine::image>(def.picture);
    box_->anchor_y = 1;
    shine_->y = -box_->h / 2;
    const auto centre = engine::screen::play_area().centre();
    // def.middle is meant for the picture's middle, but the origin is its lower edge, hence half
    // the height: 100 high with a middle at 20, the origin lies 70 below the centre.
    x = centre.x + def.middle.x, y = centre.y + def.middle.y + box_->h / 2;
    visible = false;
    box_->touch = [this](const engine::touch_event& e) {
        if (e.phase == engine::touch_phase::began) chosen();
        return true;
    };
}

void addon_box::fall(double delay, const std::string& sound, std::function<void()> landed) {
    constexpr float height = 245;
    // Where it stands now is taken as the ground, so it must be at rest when this is called.
    const float ground = y;
    y -= height;
    visible = true;
    create_transition("fall", *this, {
        .y = ground, .time = 800, .delay = delay,
        .shape = lib_easings::with_landings([sound](int) { return sounds::play_sound(sound), false; },
                                            easings::out_bounce),
        .on_complete = std::move(landed)});
}

void addon_box::select() {
    ui_effects::bounce(*this, {.times = {80, 100, 80}, .scales = {0.9f, 1.05f, 1},
                               .callback = [this] { breathe(*this); }});
    // The slow loop waits for the fade-in, so it swings from 0.2 towards 0.15.
    create_transition("shine", *shine_, {.alpha = 0.2f, .time = 250, .on_complete = [this] {
        create_transition("shine", *shine_, {.alpha = 0.15f, .x_scale = 0.95f, .y_scale = 0.95f, .time = 1500,
                                             .shape = easings::continuous_loop, .iterations = 0});
    }});
}

void addon_box::deselect() {
    ui_effects::bounce(*this, {.action = ui_effects::action::stop});
    create_transition("shine", *shine_, {.alpha = 0, .time = 250});
}

}  // namespace fruits
