#include "game/minigames/common/carousel.hpp"

#include <cmath>

#include "engine/events.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"

using engine::touch_phase;

namespace {
constexpr float little = 5;                  // points: a shorter way is neither heard nor a glide
}

carousel::carousel(carousel_look look) : look_(std::move(look)) {
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { step(); });
}

engine::group& carousel::add_entry() {
    auto& made = add<engine::group>();
    made.touch = [this, entry = entries_.size()](const engine::touch_event& e) { return touch_entry(entry, e); };
    entries_.emplace_back(made);
    lay_out();
    return made;
}

// ---- where everything is -------------------------------------------------------------------------------------------

float carousel::place_of(std::size_t entry) const {
    return std::remainder(rolled_ + look_.apart * float(entry), look_.apart * float(entries_.size()));
}

// Those in the middle lie before the others.
void carousel::lay_out() {
    std::vector<std::pair<float, engine::group*>> by_size;
    for (std::size_t i = 0; i < entries_.size(); ++i) {
        const float place = place_of(i), size = std::max(0.01f, 1 - std::abs(place) * look_.shrink);
        auto& entry = *entries_[i];
        (look_.is_level ? entry.x : entry.y) = place * std::pow(size, look_.gather);
        entry.visible = size > look_.least;
        if (look_.shrink == 0) continue;
        entry.set_scale(size);
        by_size.emplace_back(size, &entry);
    }
    std::ranges::stable_sort(by_size, {}, &decltype(by_size)::value_type::first);
    for (const auto& [size, entry] : by_size) entry->to_front();
    laid_out();
}

void carousel::roll(float points) {
    rolled_ += points;
    lay_out();
}

void carousel::glide(float points) { way_ = points; }

bool carousel::is_gliding() const { return std::abs(way_) > little; }

void carousel::centre(std::size_t entry) { glide(-place_of(entry)); }

void carousel::step() {
    const float now = std::abs(way_) < 1 ? way_ : way_ * (1 - look_.glide);
    glided_.add(look_.is_level ? engine::point{now, 0} : engine::point{0, now});
    if (now == 0) return;
    way_ -= now;
    roll(now);
}

// ---- the finger ----------------------------------------------------------------------------------------------------

bool carousel::touch_entry(std::size_t entry, const engine::touch_event& e) {
    if (!is_held(e)) return true;
    stop();
    if (e.phase == touch_phase::began) {
        finger_.fill({along(e), e.time});
        heard_at_ = along(e);
        is_rolling_ = false;
        may_tap_ = !glided_.is_too_fast_for(*entries_[entry]);
    } else if (e.phase == touch_phase::moved) {
        drag(entry, e);
    } else {
        follow(e);
        const double time = finger_[0].time - finger_[2].time;
        if (!is_rolling_ && may_tap_ && e.phase == touch_phase::ended) tapped(entry);
        else let_go(time > 0 ? float((finger_[0].place - finger_[2].place) / time) : 0);
    }
    return true;
}

float carousel::along(const engine::touch_event& e) const { return look_.is_level ? e.x : e.y; }

void carousel::follow(const engine::touch_event& e) { finger_ = {moment{along(e), e.time}, finger_[0], finger_[1]}; }

void carousel::drag(std::size_t entry, const engine::touch_event& e) {
    constexpr float steep = 0.36f;           // 20 degrees from upright
    const float x = std::abs(e.x - e.x_start), y = std::abs(e.y - e.y_start), now = along(e);
    const float sideways = look_.is_level ? y : x, way = look_.is_level ? x : y;
    if (!is_rolling_ && pulled && is_stroke(e) && sideways > steep * way) return pulled(entry, e);
    if (is_rolling_) roll(now - finger_[0].place);
    else is_rolling_ = way > engine::tap_rolls;
    follow(e);
    if (!is_rolling_ || std::abs(now - heard_at_) <= little) return;
    sounds::play_full_sound(sound_, now > heard_at_ ? look_.sound_down : look_.sound_up);
    heard_at_ = now;
}

void carousel::let_go(float) {
    const auto from_middle = [this](std::size_t entry) { return std::abs(place_of(entry)); };
    std::size_t nearest = 0;
    for (std::size_t i = 1; i < entries_.size(); ++i)
        if (from_middle(i) < from_middle(nearest)) nearest = i;
    centre(nearest);
}
