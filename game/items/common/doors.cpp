#include "game/items/common/doors.hpp"

#include <algorithm>

#include "game/frame/sounds.hpp"
#include "game/items/common/corners.hpp"
#include "game/items/common/two_looks.hpp"

namespace {

constexpr double turning = 80, settling = 260, shutting = 100;  // ms

struct leaf {
    std::string name;
    engine::picture& drawn;
    engine::corners ajar;
};

engine::corners half_way(const engine::picture& leaf, const engine::json& described) {
    const std::string hinge = described["hinge"];
    const float missing = 1 - described.value("ajar", 0.5f), x = missing * leaf.w, y = missing * leaf.h;
    if (hinge == "left") return {.x3 = -x, .x4 = -x};
    if (hinge == "right") return {.x1 = x, .x2 = x};
    if (hinge == "top") return {.y2 = -y, .y3 = -y};
    if (hinge == "bottom") return {.y1 = y, .y4 = y};
    throw std::runtime_error("a hinge is left, right, top or bottom, not " + hinge);
}

std::vector<leaf> leaves_of(const room_item& item, const std::vector<std::string>& look) {
    std::vector<leaf> found;
    for (const auto& [name, described] : item.part_data()) {
        if (!described.contains("hinge")) continue;
        auto& drawn = item.part<engine::picture>(name);
        if (std::ranges::any_of(look, [&](const std::string& part) { return drawn.is_inside(item.part(part)); }))
            found.push_back({name, drawn, half_way(drawn, described)});
    }
    return found;
}

// A door on its way. Nobody keeps it: the timers take copies along.
struct turning_door {
    room_item& item;
    const door_looks looks;
    const bool open;
    const std::vector<leaf> wings = leaves_of(item, looks.opened), leaves = leaves_of(item, looks.closed);

    void show(bool behind, bool opened, bool closed) const {
        for (const std::string& part : looks.opened) item.part(part).visible = behind;
        for (const std::string& part : looks.closed) item.part(part).visible = closed;
        for (const leaf& wing : wings) wing.drawn.visible = opened;
    }

    void lay_flat(const std::vector<leaf>& all) const {
        for (const leaf& leaf : all) item.cancel_transition("turn_" + leaf.name), leaf.drawn.corners = {};
    }

    void turn(const leaf& leaf, const engine::corners& to, double time, engine::easing shape) const {
        item.create_transition("turn_" + leaf.name, leaf.drawn,
                               {.numbers = corners_to(leaf.drawn.corners, to), .time = time, .shape = std::move(shape)});
    }

    void after(double time, void (turning_door::*next)() const) const {
        item.create_timer("turn_" + looks.closed.front(), time, [door = *this, next] { (door.*next)(); });
    }

    void rest() const {
        item.cancel_timer("turn_" + looks.closed.front());
        lay_flat(wings), lay_flat(leaves);
        show(open, open, !open);
    }

    void start() const {
        rest();
        show(true, !open, open);
        const auto& first = open ? leaves : wings;
        for (const leaf& leaf : first) turn(leaf, leaf.ajar, turning, engine::easings::linear);
        after(first.empty() ? 0 : turning, &turning_door::take_over);
    }

    void take_over() const {
        rest();
        show(true, open, !open);
        for (const leaf& leaf : open ? wings : leaves) {
            leaf.drawn.corners = leaf.ajar;
            turn(leaf, {}, settling, engine::easings::out_back);
        }
        if (open) after(settling, &turning_door::rest);
        else after(shutting, &turning_door::shut);
    }

    // It still swings, but never back to where one sees behind it.
    void shut() const {
        show(false, false, true);
        after(settling - shutting, &turning_door::rest);
    }
};

}  // namespace

void turn_door(room_item& item, const door_looks& looks, bool open, bool at_once) {
    const turning_door door{item, looks, open};
    at_once ? door.rest() : door.start();
}

void add_door(room_item& item, door_manner manner) {
    auto& sound = item.own<engine::play_id>();
    item.open = [&item, &sound, manner = std::move(manner)](bool on, bool silent) {
        if (manner.refuses && manner.refuses(on, silent)) return;
        item.is_opened = on;
        turn_door(item, manner.looks, on, silent);
        if (!silent) sounds::stop_play_sound(sound, on ? manner.open_sound : manner.close_sound);
        if (manner.also) manner.also(on, silent);
        item.report();
    };
    if (!item.is_moveable) open_on_tap(item);      // what can be carried would turn when it is put down, too
}
