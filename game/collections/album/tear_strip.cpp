#include "game/collections/album/tear_strip.hpp"

#include <algorithm>
#include <cmath>

#include "engine/display/shapes.hpp"
#include "engine/held_touch.hpp"
#include "game/collections/album/def_album.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/common/hint_hand.hpp"

namespace {

constexpr float whole = 103, thickness = 26, middle_y = -66;
constexpr float most_pull = 25;          // points up and down
constexpr float most_step = 5;           // points that it tears in a step

}  // namespace

tear_strip::tear_strip() : heard_width_(whole) {
    const auto add = [this](const char* name, float anchor_x) {
        auto& made = add_item<engine::image>(name, *this, album::pictures + "pack2.png", whole, thickness);
        made.anchor_x = anchor_x, made.y = middle_y;
        return engine::ref(made);
    };
    strip_ = add("packet_t", 1), flap_ = add("packet_m", 0);
    strip_->x = whole / 2;
    flap_->tint = {0.8f, 0.8f, 0.8f};
    set_width(whole);
}

void tear_strip::invite() {
    auto& grip = add_item<engine::circle>("grip", *this, 40.f);  // so that the strip's end is easily caught
    grip.x = -whole / 2, grip.y = -30, grip.y_scale = 2.2f;
    grip.visible = false, grip.hit_testable = true;
    add_item<hint_hand>("hand", *this).keep_showing({{-whole / 2, middle_y}, {whole / 2, middle_y}}, 1000, 3500);
}

// A quick finger is ahead of the strip: where it lets go counts, not how far the strip has come.
bool tear_strip::on_touch(const engine::touch_event& e) {
    if (speed_ != 0) return true;
    finger_ = {e.x, e.y};
    if (e.phase == engine::touch_phase::began) {
        held_ = is_held(e);
        item<hint_hand>("hand")->make_way();
        engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { step(); });
    } else if (held_ && !is_lifted(e)) {
        d_y_ = std::clamp(e.y - e.y_start, -most_pull, most_pull);
    } else if (held_) {
        held_ = false;
        speed_ = std::min(width(), held_width()) <= whole / 2 ? -most_step : most_step;
    }
    return true;
}

float tear_strip::held_width() const { return strip_->x + whole / 4 - to_local(finger_).x; }

void tear_strip::step() {
    if (!held_) d_y_ = std::abs(d_y_) < 0.25f ? 0 : d_y_ * 0.95f;
    const float by = held_ ? std::clamp(held_width() - width(), -most_step, most_step) : speed_;
    const float next = std::clamp(width() + by, 0.f, whole);
    if (!held_ && next == whole) d_y_ = 0, rest();
    set_width(next);
    if (next > (held_ ? 5 : 0)) return;
    if (held_) engine::touch::set_focus(nullptr);
    rest();
    item<hint_hand>("hand")->hide();
    on_torn();
}

void tear_strip::rest() {
    held_ = false, speed_ = 0;
    engine::events::stop_each_frame(*this, engine::events::moment::enter_frame);
}

// The picture stays where it is while the strip shrinks; the flap shows it from behind.
void tear_strip::set_width(float width) {
    const float torn = whole - width, holds = width / whole;
    strip_->w = width, flap_->w = torn;
    strip_->visible = width > 0, flap_->visible = torn > 0;
    if (width > 0) strip_->tiled = engine::tiling{.x_scale = 1 / holds, .x = (1 - holds) / 2};
    if (torn > 0) flap_->tiled = engine::tiling{.x_scale = -1 / (1 - holds), .x = -holds / 2};
    flap_->x = strip_->x - width;

    const float lift = d_y_ * 1.5f * (1 - holds), bend = 3 * lift / most_pull;
    strip_->corners = {.x1 = bend, .x2 = -bend};
    flap_->corners = {.x1 = bend, .x2 = -bend, .y3 = lift * (1 - holds), .y4 = lift * (1 - holds)};
    if (on_bend) on_bend(bend);
    if (torn > 0) play_tear_sound();
}

void tear_strip::play_tear_sound() {
    if (std::abs(width() - heard_width_) <= 5 || engine::audio::playing(sound_)) return;
    heard_width_ = width();
    sound_ = sounds::play_sound("cards_tear_half");
    create_timer("tear", 25, [this] { engine::audio::stop(sound_); });
}
