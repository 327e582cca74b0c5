/*
 * Joins the two halves of the game, the desk and the run, and keeps the results. The desk's
 * callbacks drive it: folding fixes solid_ and color_, cleared scrolls to the run, and the run's
 * score and death lead to saving and to the offer to continue. results_ stays as it was loaded;
 * each save works out the new state from it and the current score.
 */
#include "game/minigames/geometry/geometry_game.hpp"

#include "game/frame/services/particles.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/items/common/effects.hpp"
#include "game/minigames/common/continue_offer.hpp"
#include "game/minigames/geometry/brain_rush.hpp"
#include "game/minigames/geometry/cutting_step.hpp"
#include "game/ui/edge_place.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/ui_effects.hpp"

using geometry::cut_shape;

namespace {
constexpr float below = 360;                     // the desk lies the run
}

geometry_game::geometry_game() {
    for (const char* name : {"back", "middle", "front"}) add_layer(name);
    auto& middle = *layers["middle"];
    desk_ = add_item<geometry::cutting_step>("cutting_step", middle, results_);
    run_ = add_item<geometry::brain_rush>("brain_rush", middle);
    // The run waits below the desk in the same layer, so moving that layer up by the same amount
    // brings it to 0.
    run_->y = below;
    add_buttons();

    // Only a solid with a stored colour, one made before, may be skipped.
    desk_->begun = [this](cut_shape& shape) { item("skip_button")->visible = results_.of(shape.solid).color > 0; };
    desk_->folding = [this](cut_shape& shape) {
        // From here on solid_ is not 0, so every save counts the solid as made, even with a score
        // of 0.
        solid_ = shape.solid, color_ = shape.color;
        save_soon();
    };
    desk_->done = [this](cut_shape&) { item("back_button")->visible = item("skip_button")->visible = false; };
    desk_->cleared = [this](cut_shape& shape) { show_run(shape); };
    run_->scored = [this] { save_soon(); };
    run_->died = [this] {
        offer_to_continue(*this, "geometry", [this] { run_->continue_playing(); }, [this] { end(); });
    };
    // These effects are ended by name, so that they don't go on after the game is gone.
    on_destroy = [] {
        for (const char* effect : {"big_stars", "big_dust_particles"}) end_effect(effect);
    };
}

void geometry_game::add_buttons() {
    auto& front = *layers["front"];
    add_leave_button(front, {.room = "scene_classroom", .leaving = [this] {
        run_->stop();
        save();
        if (is_running_) utils::logEvent("minigame_geometry_exit", engine::json::object());
    }});
    // Who has made this solid before needn't cut it again.
    const auto corner = edge_place{.right = 28, .top = 28}.point();
    auto& skip = lib_ui::new_button({.icon = "forward", .x = corner.x, .y = corner.y, .group = front});
    items["skip_button"] = skip;
    skip.visible = false;
    skip.params.callback = [this](round_button& button) {
        // A tap on the sheet may have folded it already. The button shows only after begun, so
        // shape() isn't null here.
        if (desk_->shape()->is_folded()) return;
        button.visible = item("back_button")->visible = false;
        desk_->shape()->fold(true);
    };
}

// ---- the run -------------------------------------------------------------------------------------------------------

void geometry_game::show_run(const cut_shape& made) {
    sounds::bg_music("geometry_ganme_BG_music");
    // Relies on solid_ and color_, which folding set long before the desk was cleared. The score
    // passed is the best from before this visit.
    run_->prepare(solid_, color_, results_.of(solid_).score);
    made.layer("final_shape")->visible = false;
    create_transition("to_run", *layers["middle"], {.y = -below, .shape = engine::easings::out_sine,
                                                    .on_complete = [this] { start_run(); }});
}

void geometry_game::start_run() {
    is_running_ = true;
    run_->start();
    // The hearts belong to the run; entered here, they are found by item("hearts") just below.
    items["hearts"] = *run_->item("hearts");
    for (auto* control : {item("back_button"), item("hearts"), run_->item("medal")})
        ui_effects::bounce(*control, {.times = {150, 100, 80}, .scales = {1.1f, 0.95f, 1}, .start_scale_x = 0.0001f,
                                      .start_scale_y = 0.0001f});
}

void geometry_game::end() {
    save();
    const auto reached_now = reached().of(solid_);
    // A new best is sent as highscore 0. With an old best of 12, a score of 15 gives 15 and 0, a
    // score of 9 gives 9 and 12.
    services::lib_popups.show_popup("game_over", services::popup_params{
        .data = {{"score", run_->score()}, {"highscore", reached_now.is_new ? 0 : reached_now.score},
                 {"scene", "scene_classroom"}}});
}

// ---- results -------------------------------------------------------------------------------------------------------

geometry::results geometry_game::reached() const {
    // Works on a copy, so saving twice does no harm: were the score entered into results_ itself,
    // the second save would find it equal to the best and drop the mark of a new one.
    geometry::results now = results_;
    // Solids count from 1, so entering 0 would fall outside the list.
    if (solid_) now.enter(solid_, color_, run_->score());
    return now;
}

void geometry_game::save_run() {
    reached().save();
    // The amount grows with the score: 20 points give 0.03 + 0.06 = 0.09.
    hand_over_reward(game_rewards::geometry, 0.03 + 0.003 * run_->score(), 0.9);
}

void geometry_game::save() {
    if (!solid_) return hand_over_reward(game_rewards::geometry, 0, 0.9);
    save_run();
    const int score = run_->score();
    // A short run is logged only if it cost at least three hearts; one given up early with fewer
    // than 5 points is not.
    if (score >= 5 || run_->hearts_lost() >= 3) log_score("geometry", score, 5);
}

void geometry_game::save_soon() {
    // A save that is already waiting isn't put off. It reads the score when it fires, so points
    // scored in the meantime are included.
    if (!timers["save"].running()) create_timer("save", 2000, [this] { save_run(); });
}

// It may never come back.
void geometry_game::on_application_event(std::string_view kind) {
    if (kind == "suspend" && solid_) save_run();
}

std::string geometry_game::play_time_key() const {
    return solid_ ? "class_mg_geometry_finished" : "class_mg_geometry";
}
