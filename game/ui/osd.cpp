/*
 * Gives each copy of a message an empty group at once and its content later. `show` lists the
 * group in `places` and sets a timer; `build` then fills it, pushes older messages at the same x
 * upwards, and starts the transitions that pop it in, raise it and fade it. The end of the fade
 * removes the group, and the next `show` clears its empty ref away.
 */
#include "game/ui/osd.hpp"

#include <cmath>
#include <utility>
#include <vector>

#include "engine/display/picture.hpp"
#include "engine/stage.hpp"
#include "engine/timers.hpp"
#include "engine/transitions.hpp"

namespace osd {

namespace {

// Each message rises within a group of its own, which is empty until its time comes and makes room for younger ones.
std::vector<engine::ref<engine::group>> places;

// The rise moves the content and `make_room` moves the group, so the height on the screen is the
// sum of both.
float shown_y(const engine::group& place) { return place.y + place.children().front()->y; }

void make_room(const engine::group& newest) {
    const engine::group* below = nullptr;
    for (auto next = places.rbegin(); next != places.rend(); ++next) {
        auto& place = *next;
        if (!place || place->children().empty() || place->x != newest.x) continue;
        const float height = place->children().front()->height();
        // The youngest shown has nothing below it and stays. An older one 20 above it with a
        // height of 30 moves up by 10, and is then `below` for the next, so the push is passed on.
        const float apart = below ? shown_y(*below) - shown_y(*place) : height;
        if (std::abs(apart) < height) place->y += apart - height;
        below = place.get();
    }
}

void build(engine::group& place, const message& params) {
    engine::display_object* made;
    float scale = 1;
    if (!params.image.empty()) {
        made = &place.add<engine::image>(params.image, params.width, params.height);
    } else {
        constexpr float margin = 20;
        const float screen = engine::screen::play_area().width() - 2 * margin;
        made = &place.add<engine::text>(params.text, look(params.size, params.color));
        // Shrinks but never enlarges: a text 560 wide with room for 280 gets 0.5.
        scale = std::min(1.f, (params.max_width > 0 ? params.max_width : screen) / made->width());
    }
    made->set_scale(0.01f);
    made->visible = false;
    make_room(place);

    engine::start_transition(*made, {.x_scale = scale, .y_scale = scale, .time = params.scalein_time,
                                     .delay = params.delay, .on_start = [made] { made->visible = true; }});
    if (!params.fixed)
        engine::start_transition(*made, {.y = -params.distance,
                                         .time = params.scalein_time + params.fadeout_delay + params.fadeout_time,
                                         .delay = params.delay});
    // With the defaults the fade starts 350 ms after the delay and ends at 600, together with the
    // rise.
    engine::start_transition(*made, {.alpha = 0, .time = params.fadeout_time,
                                     .delay = params.delay + params.scalein_time + params.fadeout_delay,
                                     .on_complete = [&place] { place.remove(); }});
}

}  // namespace

engine::text_style look(float size, engine::colour tint) {
    constexpr engine::colour plum{46 / 255.f, 33 / 255.f, 66 / 255.f};
    return {.size = size, .tint = tint, .rim = 0.13f, .rim_tint = plum};
}

void show(const message& params) {
    std::erase_if(places, [](auto& place) { return !place; });
    for (int i = 0; i < params.cnt; ++i) {
        auto& place = (params.group ? *params.group : engine::stage()).add<engine::group>();
        place.x = params.x, place.y = params.y;
        // Listed while still empty, so that `destroy` reaches messages still to come.
        places.push_back(place);
        // `params` is copied, as the caller's may be gone when the timer fires.
        engine::start_timer(place, i * params.cnt_delay, [&place, params] { build(place, params); });
    }
}

void destroy() {
    for (auto& place : std::exchange(places, {}))
        if (place) place->remove();
}

}  // namespace osd
