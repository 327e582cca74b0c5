/*
 * Sets up an endless round of merging and carries it to its celebration. The dish reports points
 * through its scored callback, which feeds the score, while an open offer in the panel stops the
 * play by way of pause_game. Leaving uses the same pause, then saves, logs and covers the
 * interface layer with the winning screen, into which the medal is moved. The ground has to be
 * built before the panel, because the panel is handed the dish.
 */
#include "game/minigames/merging/merging_game.hpp"

#include "engine/scenes.hpp"
#include "game/display/screen_cover.hpp"
#include "game/items/common/effects.hpp"
#include "game/minigames/common/winning_screen.hpp"
#include "game/minigames/merging/boosters.hpp"
#include "game/ui/edge_place.hpp"
#include "game/ui/lib_ui.hpp"

namespace easings = engine::easings;

merging_game::merging_game() : endless_game("biology_merge") {
    for (const char* name : {"back", "front", "interface"}) add_layer(name);
    add_ground();
    add_panel();
    add_medal(*layers["interface"]).y = edge_place{.top = 50}.point().y;
    dish_->scored = [this](int points) { add_score(points); };
}

// The dish, and the tube of the microscope through which one sees it.
void merging_game::add_ground() {
    auto& back = *layers["back"];
    auto& ground = add_item<screen_cover>("touch_rect", back);
    ground.tint = {0, 0, 0};
    // The callback reads dish_ at the moment of the touch, so it may be set here although the dish
    // is made only on the next line.
    ground.touch = [this](const engine::touch_event& e) { return dish_->touch_ground(e); };
    dish_ = add_item<merging::dish>("movable_obj", back);
    items["fog"] = add_image(merging::definitions::get().fog, back);
    items["fog"]->x = merging::camera::middle.x, items["fog"]->y = merging::camera::middle.y;
}

void merging_game::add_panel() {
    const auto& def = merging::definitions::get();
    auto& front = *layers["front"];
    panel_ = add_item<merging::boosters>("ui", front, *dish_);
    // The panel calls this with true when an offer opens and false when it closes, so the dish
    // stands still in between.
    panel_->offering = [this](bool open) { pause_game(open); };
    auto& button = add_leave_button(front, {.leaving = [this] { leave(); }});
    button.x = edge_place{.left = def.button_x}.point().x;
    button.y = panel_->y + def.back_y;
}

// The medal is hidden for as long as the pause lasts. The dish is told to drift only on resuming,
// and only after its own pause has been lifted. The panel's paused state is also what leave()
// looks at.
void merging_game::pause_game(bool flag) {
    medal_->visible = !flag;
    dish_->pause(flag);
    panel_->pause(flag);
    if (!flag) dish_->let_drift();
}

// ---- the end -------------------------------------------------------------------------------------------------------

void merging_game::hand_over() { hand_over_reward(game_rewards::merging, score() * 0.002, 5); }

void merging_game::leave() {
    // Leaving pauses the panel and nothing in leave() lifts that again, so a second press ends
    // here and the score is saved and celebrated once.
    if (panel_->is_paused()) return;             // an offer is open, or he has left before
    pause_game(true);
    // pause_game(true) has just hidden the medal, but it is the prize that the celebration shows.
    medal_->visible = true;
    save_stats();
    // A score of 9 goes unlogged and 10 is logged; save_stats() runs for both.
    if (score() >= 10) log_score("biology_merge", score());
    celebrate();
}

void merging_game::celebrate() {
    add_item<winning_screen>("winning_screen", *layers["interface"], winning_params{
        .solved = {*dish_->layer("front"), layers["front"]},
        .leave = [] { lib_ui::gotoScene_with_loading(engine::scenes::previous()); }, .delay = 250});
    show_medal();
}

// It grows on its way to the hero, who follows it with his eyes.
void merging_game::show_medal() {
    constexpr engine::point on_stage{-30, -58};
    auto& screen = *item<winning_screen>("winning_screen");
    // The medal changes its parent before it moves, since on_stage is a place inside the prize's
    // group.
    screen.prize_place().insert_in_place(*medal_);
    const auto scale = [this](const char* name, float to, double delay, engine::easing shape) {
        create_transition(name, *medal_, {.x_scale = to, .y_scale = to, .time = 250, .delay = delay, .shape = shape});
    };
    // With 250 ms each, the scalings run from 650 to 900, from 1100 to 1350 and from 1350 to 1600,
    // so no two of them pull at the scale at once. The flight below fills 900 to 1300, and the
    // medal begins to grow halfway through it.
    scale("shrink", 0.8f, 650, easings::in_sine);
    scale("grow", 1.3f, 1100, easings::out_sine);
    scale("settle", 1.2f, 1350, easings::in_sine);
    create_transition("medal", *medal_, {.x = on_stage.x, .y = on_stage.y, .time = 400, .delay = 900,
                                         .shape = easings::out_sine, .on_start = [&screen] { screen.wait_for_tap(); },
                                         .on_complete = [this] {
        play_effect("small_stars", medal_->item("star")->to_content({}));
    }});
}
