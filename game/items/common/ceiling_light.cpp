#include <cmath>

#include "game/frame/sounds.hpp"
#include "game/items/common/common.hpp"
#include "game/rooms/room_item.hpp"

void swing_towards(game_object& owner, engine::group& hanging, float x, float angle) {
    if (hanging.to_content({0, 100}).x >= x) angle = -angle;
    auto squash = [&owner, &hanging, name = "squash_" + hanging.name](engine::transition_params how) {
        owner.create_transition(name, hanging, std::move(how));
    };
    squash({.y_scale = 0.95f, .time = 100, .shape = engine::easings::out_sine, .on_complete = [squash] {
                squash({.y_scale = 1, .time = 1250, .shape = engine::easings::out_elastic});
            }});
    auto swing = [&owner, &hanging, name = "swing_" + hanging.name](engine::transition_params how) {
        owner.create_transition(name, hanging, std::move(how));
    };
    auto settle = [swing] { swing({.rotation = 0, .time = 2500, .shape = engine::easings::out_elastic}); };
    auto back = [swing, angle, settle] {
        swing({.rotation = -0.9f * angle, .time = 450, .shape = engine::easings::in_out_sine, .on_complete = settle});
    };
    swing({.rotation = angle, .time = std::abs(angle - hanging.rotation) * 50, .shape = engine::easings::out_sine,
           .on_complete = back});
}

void add_ceiling_light_functions(room_item& lamp) {
    lamp.turn = [&lamp](bool on) {
        lamp.is_on = on;
        if (auto* shine = lamp.item("shine")) shine->visible = on;
        lamp.report();
    };
    lamp.on_touch = [&lamp](const item_event& event) {
        if (!event.began()) return;
        lamp.turn(!lamp.is_on);
        sounds::play_sound(lamp.is_on ? "bulb_on" : "bulb_off");
        if (engine::group* shade = lamp.layer("main"); shade && !lamp.dont_swing)
            swing_towards(lamp, *shade, event.x, lamp.swing_amount);
        lamp.remember("turn", lamp.is_on);
    };
    if (auto* shine = lamp.item("shine")) shine->touchable = false;  // who taps the lit wall doesn't mean the lamp
    lamp.turn(false);
}
