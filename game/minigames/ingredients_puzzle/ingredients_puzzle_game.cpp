/*
 * Joins the closet, where bubbles pop, to the rack, whose tubes they fill, and runs the game from
 * the opening door to the way out. Popped bubbles go from the closet to the rack; once the rack
 * reports that the tubes are full, the door closes, and after a delay an invisible cover takes
 * over the touches. From then on a touch collects an ingredient or leaves. Doubling is offered at
 * most once, and a few flags keep the offer, the back button and leaving from getting in each
 * other's way.
 */
#include "game/minigames/ingredients_puzzle/ingredients_puzzle_game.hpp"

#include "engine/scenes.hpp"
#include "engine/stage.hpp"
#include "game/display/screen_cover.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/def_potions.hpp"
#include "game/frame/purchase.hpp"
#include "game/frame/services/popups.hpp"
#include "game/minigames/common/hint_hand.hpp"
#include "game/minigames/ingredients_puzzle/closet.hpp"
#include "game/minigames/ingredients_puzzle/ingredient_choice.hpp"
#include "game/minigames/ingredients_puzzle/rack.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/meant_taps.hpp"

using namespace ingredients_puzzle;

// Reading the colours clears the request behind them, so they are fetched once here and shared by
// closet and rack. The hand is added after the closet because it hooks into the closet's game.
ingredients_puzzle_game::ingredients_puzzle_game() : colors_(retrieve_colors()) {
    for (const char* name : {"back", "middle", "front", "end_screen"}) add_layer(name);
    for (const auto& each : pictures("backdrop")) add_image(each, *layers["back"]);
    add_closet_and_rack();
    add_back_button();
    add_hand();
}

void ingredients_puzzle_game::add_closet_and_rack() {
    closet_ = add_item<closet>("closet", *layers["middle"], colors_);
    put(*closet_, table("closet"));
    // The lower the play area, the smaller the closet: a height of 360 gives 0.97, one of 320
    // gives 0.92.
    closet_->set_scale(0.97f - (360 - engine::screen::play_area().height()) / 40 * 0.05f);  // all rows are seen
    rack_ = add_item<rack>("rack", *layers["middle"], colors_);
    put(*rack_, table("rack"));
    closet_->game().popped = [this](int ingredient, const auto& places) {
        rack_->fill_tube(ingredient, places);
        // Clearing the reference also silences later hints, since the hinted callback checks it.
        if (hand_) hand_->hide(), hand_ = nullptr;
    };
    rack_->finished = [this] { finish(); };
}

// It shows what to do until the first bubbles pop.
void ingredients_puzzle_game::add_hand() {
    hand_ = add_item<hint_hand>("hand", *layers["front"]);
    hand_->pressed = [this](bool down) { if (down) closet_->game().hint_grid(); };
    closet_->game().hinted = [this](engine::point at) { if (hand_) hand_->show({at, at}, 600); };
}

void ingredients_puzzle_game::shown() { closet_->open_door(); }

// ---- the end -------------------------------------------------------------------------------------------------------

void ingredients_puzzle_game::finish() {
    // The ending starts only when the door has closed and another 1500 ms have passed.
    closet_->close_door([this] { create_timer("touch_delay", 1500, [this] { end(); }); });
}

// From now on a touch on an ingredient sends it out, and one anywhere else leads there, once all were looked at.
void ingredients_puzzle_game::end() {
    // Set before the button is checked: if a finger lies on it now, the offer is skipped here and
    // made by lose_focus_callback, which tests this flag.
    is_over_ = true;
    let_look();
    if (!back_button_pressed_) offer_double();
    auto& whole = add_item<screen_cover>("end_screen", *layers["end_screen"]);
    // Unseen, yet hit_testable lets the cover receive touches. Its handler returns true in every
    // case.
    whole.alpha = 0, whole.hit_testable = true;
    whole.touch = [this](const engine::touch_event& e) {
        // Only a lifted finger counts, and not while the "look" timer runs, so a tap left over
        // from the game does not end it early.
        const bool counts = e.phase == engine::touch_phase::ended && !timers["look"].running();
        if (counts && !rack_->collect({e.x, e.y}, way_out())) leave();
        return true;
    };
    add_item<hint_hand>("hand", *layers["end_screen"]).keep_showing({way_out(), way_out()}, 200, 4000);
}

// The timer has an empty action; what matters is whether it is running. After a purchase it is
// started again, so that the doubled ingredients are seen too.
void ingredients_puzzle_game::let_look() { create_timer("look", looked_at, [] {}); }

void ingredients_puzzle_game::offer_double() {
    constexpr auto kind = "chemistry_double_ingredients";
    // The exchange comes first, so the one chance is used up even if no video is ready.
    if (std::exchange(offer_decided_, true) || !services::lib_popups.is_video_ready(kind)) return;
    engine::json icons = engine::json::array();
    for (const int id : colors_)
        icons.push_back({{"name", def_ingredients::get(id).picture()}, {"width", 75}, {"height", 75}});
    offer(*this, {.popup = kind, .video = kind, .price = def_constants.double_ingredients_price,
                  .data = {{"icons", std::move(icons)}}, .item = "Double chemistry ingredients", .video_item = kind,
                  .gain = [this] { rack_->double_ingredients(); },
                  .bought = [this](std::string_view) { let_look(); }});
}

// ---- the way out ---------------------------------------------------------------------------------------------------

// The offer waits for a finger that lies on the button, and comes when it slides off.
void ingredients_puzzle_game::add_back_button() {
    auto& button = add_leave_button(*layers["front"], {.leaving = [this] { leave(); }});
    button.params.began_callback = [this](bool) { back_button_pressed_ = true; };
    button.params.lose_focus_callback = [this] {
        back_button_pressed_ = false;
        if (is_over_) offer_double();
    };
}

engine::point ingredients_puzzle_game::way_out() const { return item("back_button")->to_content({}); }

void ingredients_puzzle_game::leave() {
    // The button and the end screen both lead here; a second call would start the flights and the
    // scene change again.
    if (std::exchange(is_leaving_, true)) return;
    // Keeps a finger that slides off the button later from bringing up the offer during the
    // departure.
    offer_decided_ = true;
    // The scene changes 50 ms after the longest flight; with nothing to collect, that is after 50
    // ms.
    const double flights = rack_->end_button_ingredients(way_out());
    create_timer("end_delay", flights + 50, [] { lib_ui::gotoScene_with_loading(engine::scenes::previous()); });
}
