/*
 * Frames the lab as a scene: picks the recipe, books the result and decides how the player leaves.
 * The pot drives it through its two callbacks: cooked does the bookkeeping, landed makes the
 * bottle touchable and brings the offer of a second potion. The state follows this course, and
 * finish_animation() reads it to choose the next scene and whether bottles fly. The offer and the
 * leave button share a flag, so that the popup doesn't come up under a pressed finger.
 */
#include "game/minigames/potion_making/potion_making_game.hpp"

#include "engine/scenes.hpp"
#include "engine/stage.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/purchase.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/items/common/game_reward.hpp"
#include "game/minigames/potion_making/bottle.hpp"
#include "game/minigames/potion_making/definitions.hpp"
#include "game/minigames/potion_making/pot.hpp"
#include "game/ui/lib_ui.hpp"

using engine::json;

namespace {

// A variable that was never set, or isn't a number, falls back to the given value.
int number(const json& value, int otherwise) { return value.is_number() ? value.get<int>() : otherwise; }

// An unknown number gives the first recipe, so the list must not be empty. The table keeps a
// reference to the result, which therefore has to outlive the scene.
const recipe_def& chosen_recipe() {
    const auto* found = def_potions::find_recipe(number(engine::scenes::variable("recipe_num"), 1));
    return found ? *found : def_potions::recipes().front();
}

}  // namespace

potion_making_game::potion_making_game() {
    for (const char* name : {"back", "middle", "front"}) add_layer(name);
    add_background();
    table_ = add_item<potion_making::lab_table>("table", *layers["middle"], chosen_recipe());
    table_->x = engine::content_width / 2, table_->y = engine::content_height / 2 + 55;
    // The pot calls these during the cooking, long after this constructor, so they can be set once
    // the table is made.
    table_->pot().cooked = [this] { book(); };
    table_->pot().landed = [this] { potion_landed(); };
    add_way_out();
}

// The lab's wall with the periodic table that the player has chosen.
void potion_making_game::add_background() {
    auto& back = *layers["back"];
    for (const auto& each : potion_making::table("background")) add_image(each.get<image_def>(), back);
    const auto& looks = potion_making::table("periodic_tables");
    const int look = number(lib_database::get_room_data("chemistryroom", "periodic_table"), 1);
    // Looks are stored from 1. With five of them, 3 gives index 2, while 0 or 9 gives the first.
    const auto chosen = look >= 1 && look <= int(looks.size()) ? std::size_t(look - 1) : 0;
    items["bg_periodic_table"] = add_image({.image = looks.at(chosen), .anchor_y = 1, .x = 240, .y = 40}, back);
}

// Whoever holds the button while the potion lands gets the offer when he slides off it.
void potion_making_game::add_way_out() {
    auto& button = add_leave_button(*layers["front"], {.leaving = [this] { finish_animation(); }});
    // If he slides off before the potion lands, the flag is down again and potion_landed() makes
    // the offer itself.
    button.params.began_callback = [this](bool) { back_button_pressed_ = true; };
    button.params.lose_focus_callback = [this] {
        back_button_pressed_ = false;
        if (state_ == state::landed) show_double_potion_popup();
    };
}

// ---- the potion ----------------------------------------------------------------------------------------------------

void potion_making_game::book() {
    state_ = state::booked;
    const auto& potion = table_->pot().potion;
    // Ingredients, potion and reward belong together, so they go into one write. An ingredient
    // used twice is taken off twice.
    lib_database::in_one_write([&potion] {
        for (const char* variable : {"ingredient_1", "ingredient_2", "ingredient_3"})
            lib_database::inc_potions_qty(
                "ingredient_" + std::to_string(number(engine::scenes::variable(variable), 1)), -1);
        lib_database::inc_potions_qty(potion.database_name);
        game_rewards::potion_making.add(0.1);
    });
    engine::scenes::set_variable("finish_potion", potion.image_name());
    utils::logEvent("cook_potion", {{"potion_name", potion.image_name()}});
}

void potion_making_game::potion_landed() {
    state_ = state::landed;
    // The bottle can be touched only from here on. Pressing it just makes a sound; letting go
    // leaves the scene.
    table_->pot().bottles().front()->touch = [this](const engine::touch_event& e) {
        if (e.phase == engine::touch_phase::began) sounds::play_sound("potion_touch");
        else if (e.phase == engine::touch_phase::ended) finish_animation();
        return true;
    };
    if (!back_button_pressed_) show_double_potion_popup();
}

// Before the booking nothing has been used up, and he goes back to the notebook. After it he goes
// to the room, at once while the potion is still rising, or after the bottles' flight if it has
// landed.
void potion_making_game::finish_animation() {
    // A second tap while the bottles fly must not start it all again.
    if (state_ == state::leaving) return;
    const auto before = std::exchange(state_, state::leaving);
    if (before == state::cooking) return lib_ui::gotoScene_with_loading("scene_chemistry_notebook");
    constexpr double apart = 200;
    double flight = 0;
    if (before == state::landed) {
        const auto button = item("back_button")->to_content({});
        flight = 1000 - apart;
        // Otherwise the hint would go on bouncing a bottle in flight.
        table_->pot().cancel_timer("hint");
        // The flights take 1000 ms, then 1200, so the bottles arrive one after the other. The
        // scene changes when the last one is there.
        for (const auto& each : table_->pot().bottles()) each->fly_to(button, flight += apart);
    }
    create_timer("finish_scene", flight, [] { lib_ui::gotoScene_with_loading("scene_chemistryroom"); });
}

// ---- a second one --------------------------------------------------------------------------------------------------

void potion_making_game::show_double_potion_popup() {
    constexpr auto kind = "chemistry_double_potion";
    // The flag is set even when no video is ready, so there is one attempt in each game and no
    // late popup.
    if (std::exchange(popup_shown_, true) || !services::lib_popups.is_video_ready(kind)) return;
    auto& pot = table_->pot();
    offer(*this, {.popup = kind, .video = kind, .price = def_constants.double_potion_price,
                  .data = {{"icon", pot.potion.icon()}},
                  .item = "Double chemistry potion", .video_details = {{"potion_kind", pot.potion.potion_name}},
                  .video_item = kind,
                  .gain = [&pot] { lib_database::inc_potions_qty(pot.potion.database_name); },
                  .bought = [&pot] { pot.give_second_potion(); }});
}
