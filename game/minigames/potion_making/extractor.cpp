/*
 * Turns circular finger movement on the wheel into progress, and progress into falling drop
 * particles. The touch handler shrinks the ingredient and releases drops, while a check in each
 * frame hands those that reach the liquid to the flask. Once the flask is full, the next clockwise
 * move ends the pressing and lets the flask be carried.
 */
#include "game/minigames/potion_making/extractor.hpp"

#include <cmath>
#include <numbers>

#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/particles/lib_particles.hpp"
#include "game/particles/lib_pyrrix.hpp"

namespace potion_making {

namespace {
constexpr float turn_for_a_drop = 5;
}

extractor::extractor(lab_table& table) : device(table, 2, {.y_over = -115, .scale_over = 0.6f, .layer = "back",
                                                           .y_inside = -100, .scale_inside = 0.6f}) {
    for (const char* name : {"back", "flask", "front"}) add_layer(name);
    furnish(*this, "extractor", look_.letter);
    wheel_ = items["device_wheel"];
    flask_ = add_item<potion_making::flask>("flask", *layers["flask"], table, look_);
    flask_->lifted = [this] {
        // The flask passes from the device's items to the table's before the device is put away,
        // since it is still needed for pouring.
        items.erase("flask");
        table_.items["flask"] = flask_;
        table_.put_away(*this, "device_2");
    };
    table.hint.show_by("wheel", *layers["wheel"]);
    table.hint.show_by("flask", *flask_);
    lib_particles::preset("potion_drop_particles", {.y = -40, .group = layers["back"],
                                                    .data = {{"color", look_.drop}}});
    on_destroy = [] {
        for (const char* effect : {"potion_drop_particles", "potion_pour_particles"}) end_effect(effect);
    };
}

void extractor::start() {
    next_drop_ = turn_for_a_drop;
    table_.hint.open("wheel");
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { potion_drop_check(); });
    for (const char* name : {"front", "wheel"})
        layers[name]->touch = [this](const engine::touch_event& e) { return turn(e); };
}

// Only clockwise.
bool extractor::turn(const engine::touch_event& e) {
    const auto centre = wheel_->to_content({});
    // With y pointing down, this angle grows clockwise.
    const float angle = std::atan2(e.y - centre.y, e.x - centre.x) * 180 / std::numbers::pi_v<float>;
    // The angle is stored on each event, so the first move is measured from where the finger came
    // down. The remainder keeps a step within half a turn: from 179 to -179 degrees gives 2, not
    // -358.
    const float step = std::remainder(angle - std::exchange(angle_, angle), 360.f);
    // is_held() has to come first, because it also pauses and resumes the hints on events that
    // aren't moves.
    if (table_.hint.is_held(e) && e.phase == engine::touch_phase::moved && step > 0) {
        wheel_->rotation += step;
        progress_ += step / 30;
        press();
    }
    return true;
}

void extractor::press() {
    sounds::play_full_sound(sound_, "extractor_use");
    // The shake starts from the current x, so starting another one midway would let the device
    // creep sideways.
    if (!transitions["shake"].running())
        create_transition("shake", *this, {.x = x + 0.5f, .time = 100, .shape = engine::easings::continuous_loop});
    // Continues from where the ingredient sank to: progress 50 gives y -85, alpha 0.5 and scale
    // 0.3.
    const float left = std::max(0.f, 1 - progress_ / 100);
    ingredient_->y = -100 + 0.3f * progress_;
    ingredient_->alpha = left;
    ingredient_->set_scale(0.6f * left);
    if (flask_->is_full()) return finish();
    if (progress_ <= next_drop_) return;
    // The threshold moves on even if no drop is released below, so a fast turn can pass one
    // without a drop. One threshold is 5 × 30 = 150 degrees.
    next_drop_ += turn_for_a_drop;
    if (timers["drop"].running()) return;                    // one falls already
    create_timer("drop", 100, [] {});
    lib_particles::preset("potion_drop_particles", {.play = true});
}

// A drop is a particle until it meets the liquid.
void extractor::potion_drop_check() {
    for (int slot = 1; slot <= lib_pyrrix::GetMaxParticles(); ++slot) {
        const auto drop = lib_pyrrix::GetParticle(slot);
        // A killTime of 0 marks a drop already caught, so it isn't counted twice.
        if (!drop || drop->emitterName() != "E_POTION_DROP_PARTICLES" || drop->killTime == 0) continue;
        if (flask_->to_local(drop->object->to_content({})).y < flask_->surface()) continue;
        drop->killTime = 0;
        sounds::play_sound("droplet_fall");
        flask_->catch_drop();
    }
}

void extractor::finish() {
    table_.hint.let_go();
    create_transition("ingredient", *ingredient_, {.alpha = 0, .time = 300});
    engine::events::stop_each_frame(*this, engine::events::moment::enter_frame);
    for (const char* name : {"front", "wheel"}) layers[name]->touch = nullptr;
    table_.hint.close("wheel");
    table_.hint.open("flask");
    table_.hint.next();
    flask_->let_carry_it();
}

}  // namespace potion_making
