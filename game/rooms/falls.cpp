/*
 * Works out how a released item travels to its resting place, then moves it there. The plan is
 * plain arithmetic on two points; carrying it out runs one transition sideways and, beside it, one
 * that rises and on its end starts the last fall. The landing sounds hang on the easing of that
 * fall. The depth sort reads the same transition and target, so an item in the air is drawn as if
 * it had landed.
 */
#include "game/rooms/falls.hpp"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "game/frame/sounds.hpp"
#include "game/rooms/room_item.hpp"
#include "game/ui/lib_easings.hpp"

namespace {
constexpr float lift = 2;               // points above its place from which everything drops at least
constexpr float two_bounces_above = 80, bounces_above = 10;
}  // namespace

fall_plan plan_fall(engine::point from, engine::point to, bool above, const fall_rules& rules) {
    fall_plan plan;
    // From above, the apex is the start itself, so rise is 0 and start_fall skips the hop.
    // Otherwise the higher point wins: to.y 300 gives 298, with a rim at 250 it gives 250.
    plan.apex = above ? from.y : std::min(to.y - lift, rules.rim.value_or(to.y));
    const float rise = std::abs(plan.apex - from.y), height = to.y - plan.apex;
    const double rise_pace = std::clamp((above ? 10.0 : 5.0) * rise, 0.0, 500.0);
    double fall_pace = std::clamp(3.3 * height, above ? 0.0 : 300.0, 1000.0);

    if (rules.bounces && height > two_bounces_above) {
        plan.landing = lib_easings::myOutBounceTwice;
        fall_pace /= 1.1;
    } else if (rules.bounces && height > bounces_above) {
        plan.landing = lib_easings::myOutBounceOnceFixed(std::clamp(1 + height / 20, 1.0f, 5.0f));
    } else {
        plan.landing = lib_easings::myOutBounceOnceFixed(1);
        plan.sounds_once = true;
    }
    plan.rise = 15 * std::sqrt(rise_pace);
    plan.fall = 2 * std::pow(fall_pace, 0.85) + 200;

    // Sideways it arrives 30 % into the last fall; a long way aside makes it hop.
    plan.side = std::clamp<double>(rules.side_pace * std::abs(to.x - from.x), 0, rules.longest_side);
    const double in_time = plan.rise + 0.3 * plan.fall;
    // Too far aside for the time, so the rise is stretched: 450 ms sideways with a fall of 455
    // makes it 313.5 ms, up to an apex about 16 points above the start.
    if (in_time < plan.side) {
        plan.rise = plan.side - 0.3 * plan.fall;
        plan.apex = from.y - float(std::pow(plan.rise / 10, 0.8));
    } else {
        plan.side = in_time;
    }
    return plan;
}

void start_fall(room_item& item, engine::point to, const fall_plan& plan, std::function<void()> at_apex,
                std::function<void()> landed) {
    // Set before anything moves, because order_by_depth sorts by p_y while the drop runs.
    item.p_x = to.x, item.p_y = to.y;
    item.dropping = true;
    item.create_transition("drop_x", item, {.x = to.x, .time = plan.side});
    auto fall = [&item, to, plan, at_apex = std::move(at_apex), landed = std::move(landed)] {
        if (at_apex) at_apex();
        const float height = to.y - item.y;
        // Such an item only falls to its first touch here, 250 ms for 100 points; then its bounce
        // hook takes over and dropping stays true.
        const bool rolls_on = item.bounce.present() && height > 50;
        const double roll = std::clamp(1.5 * height, 0.0, 200.0) + 100;
        item.create_transition("drop", item,
                               {.y = to.y,
                                .time = rolls_on ? roll : plan.fall,
                                .shape = with_landing_sounds(item, rolls_on ? engine::easings::out_sine : plan.landing,
                                                             {}, plan.sounds_once),
                                .on_complete = [&item, landed, rolls_on, height] {
                                    item.dropping = rolls_on;
                                    if (rolls_on) item.bounce(height);
                                    landed();
                                }});
    };
    if (plan.rise == 0) return fall();
    item.create_transition("drop", item, {.y = plan.apex, .time = plan.rise, .shape = engine::easings::out_sine,
                                          .on_complete = std::move(fall)});
}

engine::easing with_landing_sounds(room_item& item, engine::easing shape, const std::string& sound, bool once) {
    if (item.drop_sound.empty()) return shape;
    // Landing 0 has volume 1, landing 1 has 0.5, and landing 2 still reaches on_drop_reached with
    // 0 but plays nothing.
    return lib_easings::with_landings([&item, sound, once](int landing) {
        const float volume = 1 - float(landing) / 2;
        item.on_drop_reached(volume);
        if (landing == 1) item.pick_drop_sound_channel = {};  // the first one goes on
        if (landing < 2)
            sounds::stop_play_sound(item.pick_drop_sound_channel, sound.empty() ? item.drop_sound.any() : sound,
                                    volume);
        return !once && !item.drop_sound_once;
    }, std::move(shape));
}

void order_by_depth(engine::group& layer, std::string_view idx, std::optional<float> y) {
    // Collected first, since to_front changes the list of children that is being read. A reorder_y
    // outranks both the given y and the item's own.
    std::vector<std::tuple<float, int, room_item*>> order;
    for (const auto& child : layer.children()) {
        auto* item = dynamic_cast<room_item*>(child.get());
        if (!item) continue;
        float depth = item->transitions["drop"].running() && item->p_y ? *item->p_y : item->y;
        if (y && item->idx == idx) depth = *y;
        if (item->reorder_y) depth = *item->reorder_y;
        order.emplace_back(depth, item->pos, item);
    }
    std::ranges::stable_sort(order, {},
                             [](const auto& entry) { return std::pair(std::get<0>(entry), std::get<1>(entry)); });
    for (const auto& [depth, pos, item] : order) item->to_front();
}
