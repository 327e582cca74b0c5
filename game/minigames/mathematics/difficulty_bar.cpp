#include "game/minigames/mathematics/difficulty_bar.hpp"

#include <cmath>

#include "engine/display/text.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/minigames/mathematics/definitions.hpp"

namespace mathematics {

namespace {

constexpr float segment_width = 43, middle = 2.5f;  // of five segments
constexpr float reach = 102.5f;              // of the knob, to both sides

int highest() { return int(definitions::get().levels.size()); }
float place_of(int difficulty) { return (float(difficulty) - middle) * segment_width; }  // the segment's right end

std::string written(const level& at) { return std::to_string(at.min) + " - " + std::to_string(at.max); }

}  // namespace

difficulty_bar::difficulty_bar() : difficulty_(std::clamp(session.math_difficulty.value_or(2), 1, highest())) {
    x = engine::screen::play_area().centre().x, y = 75;
    add_picture("difficulty_bg", *this);
    auto& colours = add_group("colours");
    utils::set_thumb_mask(colours, "images/ui/difficulty_mask");
    for (int number = 1; number <= highest(); ++number) {
        auto& segment = add_picture("difficulty_level" + std::to_string(number), colours);
        segment.anchor_x = 0;
        segment.x = place_of(number - 1);
        segments_.emplace_back(segment);
    }
    auto& frame = add_picture("difficulty_fg", *this);
    knob_ = add_picture("difficulty_drag", *this);
    frame.touch = knob_->touch = [this](const engine::touch_event& e) { return touch_bar(e); };
    text_ = add<engine::text>(written(definitions::get().levels[std::size_t(difficulty_ - 1)]),
                              engine::text_style{.font = "riffic-bold", .size = 35,
                                                 .tint = definitions::get().text_color});
    text_->y = 40;
    move_knob(place_of(difficulty_));
}

engine::picture& difficulty_bar::add_picture(const std::string& name, engine::group& to) {
    return to.add<engine::image>("images/ui/" + name + ".png");
}

// Beside the knob a finger takes it along at once.
bool difficulty_bar::touch_bar(const engine::touch_event& e) {
    if (transitions["settle"].running() || !is_held(e)) return true;
    const float finger = to_local({e.x, e.y}).x;
    if (e.phase == engine::touch_phase::began) grip_ = e.target == knob_.get() ? knob_->x - finger : 0;
    move_knob(finger + grip_);
    if (is_lifted(e)) settle();
    return true;
}

void difficulty_bar::move_knob(float to) {
    knob_->x = std::clamp(to, -reach, reach);
    follow_knob();
}

void difficulty_bar::follow_knob() {
    const float covered = knob_->x / segment_width + middle;
    for (std::size_t i = 0; i < segments_.size(); ++i) {
        segments_[i]->x_scale = std::clamp(covered - float(i), 0.0f, 1.0f);
        segments_[i]->visible = segments_[i]->x_scale > 0;
    }
    const int now = std::clamp(int(std::floor(covered + 0.5f)), 1, highest());
    if (now == difficulty_) return;
    sounds::stop_play_sound(slider_sound_, now < difficulty_ ? "math_slider_left" : "math_slider_right");
    difficulty_ = now;
    text_->set(written(definitions::get().levels[std::size_t(now - 1)]));
}

void difficulty_bar::settle() {
    session.math_difficulty = difficulty_;
    utils::saveSession();
    create_transition("settle", *knob_, {.x = std::min(place_of(difficulty_), reach), .time = 150,
                                         .on_step = [this] { follow_knob(); }});
}

void difficulty_bar::hide() {
    touchable = false;
    create_transition("hide", *this, {.alpha = 0, .time = 250});
}

}  // namespace mathematics
