#include "game/minigames/common/art_game.hpp"

#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/minigames/common/hint_hand.hpp"
#include "game/ui/edge_place.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/meant_taps.hpp"

art_game::art_game(std::initializer_list<std::string_view> layer_names) {
    for (const auto name : layer_names) add_layer(name);
    auto& backdrop = layer("background")->add<engine::image>(dirs_def::mg_painting + "bg_painting.png");
    backdrop.x = engine::screen::play_area().centre().x, backdrop.y = engine::screen::play_area().centre().y;
}

engine::point art_game::margin() {
    constexpr float sheet_left = 92.5f;
    const engine::point corner = edge_place{.left = 0, .top = 0}.point();
    return {(corner.x + sheet_left) / 2, corner.y};
}

void art_game::add_tools(const tool_sounds& sounds) {
    auto& front = *layer("front");
    const float x = margin().x, top = margin().y;
    auto& done = add_leave_button(front, {.name = "home_button", .icon = "done", .room = "scene_artroom",
                                          .leaving = [this] { save(); }});
    done.x = x, done.y = top + 30;
    // They act when the finger lifts, and take the next press or stroke while they still bounce.
    const auto add = [&](const char* name, const char* icon, float side, const std::string& sound, auto action) {
        items[name] = lib_ui::new_button({.icon = icon, .scale = 0.8f, .x = x + side, .y = top + 73, .group = front,
                                          .callback = action, .at_once = true, .press_sound = sound});
    };
    add("undo_button", "cmd_z", -22.5f, sounds.undo, [this] { undo(); });
    add("clear_button", "bin", 22.5f, sounds.clear, [this] { clear(); });
    item<round_button>("clear_button")->params.costs = true;
}

bool art_game::leaves_mark(const engine::touch_event& e) {
    if (is_meant(e) || is_stroke(e)) return true;
    if (is_lifted(e)) item<hint_hand>("hand")->show_now();
    return false;
}

void art_game::grayscale_group(std::string_view name, bool active) { item<round_button>(name)->grayscale(!active); }
