/*
 * Covers the screen with a simulated ad: rising balloons, a title, a cross and, except for a plain
 * interstitial, a countdown. It swallows touches and keys, so the game behind it gets none. The
 * countdown, the cross and the event "debug_close_creative" all end in finish(), which takes the
 * object away and then reports whether the ad was watched to its end.
 */
#include "game/devtools/simulated_creative.hpp"

#include "engine/display/shapes.hpp"
#include "engine/keys.hpp"
#include "engine/stage.hpp"
#include "game/frame/utils/helpers.hpp"

namespace {
constexpr engine::colour ink{0.23f, 0.16f, 0.33f};

// "rewarded_video" becomes "REWARDED VIDEO".
std::string title_of(std::string ad_type) {
    for (char& letter : ad_type) letter = letter == '_' ? ' ' : char(std::toupper(letter));
    return ad_type;
}
}  // namespace

simulated_creative::simulated_creative(const std::string& ad_type, const std::string& provider, std::function<void(bool)> on_end)
    : on_end_(std::move(on_end)) {
    const auto screen = engine::screen::visible_area();
    // The object's origin is the middle of the screen, so positions inside it are counted from
    // there: with a play area 320 high, top is -160 and the title is at -136.
    x = screen.centre().x, y = screen.centre().y;
    auto& back = add_item<engine::rectangle>("back", *this, screen.width(), screen.height());
    back.tint = {0.78f, 0.91f, 0.98f};
    back.touch = [](const engine::touch_event&) { return true; };
    // Added after the background and before the texts, so that balloons pass between them.
    add_layer("content");
    create_timer("balloons", 150, [this] { add_balloon(); }, 0);

    const float top = -engine::screen::play_area().height() / 2, right = engine::screen::play_area().width() / 2;
    add_text(title_of(ad_type), {0, top + 24}, 20);
    add_text("simulated" + (provider.empty() ? "" : " for " + provider), {0, top + 46}, 11);
    // A plain interstitial has no end of its own and waits for the cross or the event.
    if (ad_type != "interstitial") play();
    auto& cross = add_text("×", {right - 24 - utils::get_safe_offset(), top + 24}, 30);
    cross.touch = [this](const engine::touch_event& e) {
        if (e.phase == engine::touch_phase::began) finish(false);
        return true;
    };
    engine::keys::own(*this, [](const engine::key_event&) { return true; });
    // Without the field "finished" the ad counts as closed early.
    engine::events::listen(*this, "debug_close_creative",
                           [this](const engine::event& e) { finish(e.fields.value("finished", false)); });
}

void simulated_creative::play() {
    auto& countdown = add_text(std::to_string(play_time_), {}, 60);
    // The timer runs as often as there are seconds: 3 is shown at once, then 2, 1 and 0 a second
    // apart, and at 0 the ad ends as a success.
    create_timer("play", 1000, [this, &countdown] {
        countdown.set(std::to_string(--play_time_));
        if (play_time_ == 0) finish(true);
    }, play_time_);
}

engine::text& simulated_creative::add_text(const std::string& words, engine::point place, float size) {
    auto& text = add<engine::text>(words, engine::text_style{.size = size, .tint = ink});
    text.x = place.x, text.y = place.y;
    return text;
}

void simulated_creative::add_balloon() {
    const auto screen = engine::screen::visible_area();
    const float radius = engine::random_float(14, 34);
    auto& balloon = layers["content"]->add<engine::circle>(radius);
    balloon.fill = utils::hue_to_rgb(engine::random_float(0, 360));
    balloon.alpha = 0.6f;
    balloon.x = engine::random_float(-0.5f, 0.5f) * screen.width();
    // It starts just below the screen, at half the height plus its radius. The relative move of
    // the height plus two radii ends just above, at minus half the height minus the radius, so it
    // is never seen to appear or vanish.
    balloon.y = screen.height() / 2 + radius;
    engine::start_transition(balloon, {.x = engine::random_float(-30, 30), .y = -screen.height() - 2 * radius,
                                       .time = 2600, .relative = true,
                                       .on_complete = [&balloon] { balloon.remove(); }});
}

void simulated_creative::finish(bool success) {
    // The callback is copied first, because the member can't be relied on after destroy(). It is
    // called last, so that it can open something new without this ad in the way.
    const auto on_end = on_end_;
    destroy();
    on_end(success);
}
