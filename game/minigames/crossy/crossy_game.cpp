/*
 * Ties the field, the hero and the interface of one run together through the run state they share.
 * Each frame moves the world and then the player, who reports what happens through callbacks;
 * these score, take hearts and show hints. The last heart leads to an offer, and from there either
 * back into the run or to the end. Leaving by the button and losing both pass through finish(),
 * which saves the results.
 */
#include "game/minigames/crossy/crossy_game.hpp"

#include <algorithm>

#include "engine/display/text.hpp"
#include "engine/stage.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/minigames/common/continue_offer.hpp"
#include "game/minigames/crossy/player.hpp"
#include "game/minigames/crossy/pickup.hpp"
#include "game/minigames/crossy/start_hint.hpp"
#include "game/ui/osd.hpp"
#include "game/ui/ui_effects.hpp"

namespace {

bool is_christmas() { return tavrin_settings.pack("christmas"); }

}  // namespace

crossy_game::crossy_game()
    : endless_game("crossy_stats"), run(engine::screen::play_area(), is_christmas()) {
    world = add_item<crossy::world>("world", *this, run);
    // The score in rows is top_row - 1, so a best of 20 is marked at row 21. A result of 0 gets no
    // mark.
    if (stats_.best > 0) world->mark_row(stats_.best + 1, "mng_best_go", {1, 0, 0}, -1);
    if (stats_.last > 0) world->mark_row(stats_.last + 1, "mng_last_go", {1, 0.5f, 0}, 1);
    // The world has to exist by now, since the player is put into one of its layers.
    add_player();
    add_interface();
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] {
        world->update();
        player->update();
    });
    on_destroy = [] { osd::destroy(); };
}

void crossy_game::add_player() {
    // The callbacks look the hint up by name when they run, because add_interface() makes it only
    // after the player.
    player = add_item<crossy::player>("player", *world->layer("player_lane"), run, *world);
    player->advanced = [this] {
        item<crossy::start_hint>("hint")->fade();
        score_row();
    };
    player->strayed = [this] {
        if (item<crossy::start_hint>("hint")->is_shown()) show_way();
    };
    player->stuck = [this] { show_way(); };
    player->found = [this](crossy::pickup& found) { score_pickup(found); };
    // Counted down first, so that the display gets the number that is left.
    player->lost_heart = [this] { hearts_->lose(--run.hearts_left); };
    player->died = [this] {
        item<crossy::start_hint>("hint")->fade();
        offer_to_continue(*this, "crossy", [this] { continue_playing(); }, [this] { end(); });
    };
}

// Beside him.
void crossy_game::show_way() {
    constexpr float room_for_arrow = 110;
    auto& hint = *item<crossy::start_hint>("hint");
    // Keeps the arrow 110 points away from both edges of the field: were the edge at 300, x would
    // stay within -190 and 190.
    hint.x = std::clamp(player->x, room_for_arrow - run.edge(), run.edge() - room_for_arrow);
    hint.show(player->way_on());
}

void crossy_game::add_interface() {
    add_item<crossy::start_hint>("hint", *this, run.def.christmas);
    auto& interface = add_layer("interface");
    add_leave_button(interface, {.room = "scene_hall", .leaving = [this] {
        // The frames stop before the results are saved, so the run can't go on changing them while
        // he leaves.
        engine::events::stop_each_frame(*this, engine::events::moment::enter_frame);
        finish();
        utils::logEvent("minigame_crossy_exit", engine::json::object());
    }});
    hearts_ = add_item<hearts>("hearts", interface, run.hearts_left);
    add_medal(interface);
}

// ---- points --------------------------------------------------------------------------------------------------------

void crossy_game::score_row() {
    // The player's row is already the new one here, while top_row still holds the old. With a best
    // of 20 the words appear on the hop that leaves row 21, the first that beats it. Before the
    // first hop top_row is 0 and can't count as a record. If best and last are equal, only the
    // record is announced.
    const int rows = run.top_row - 1;        // before this hop
    if (run.top_row > 0 && rows == stats_.best) show_record("mng_new_record", "froggy_new_record");
    else if (rows == stats_.last) show_record("mng_last_score", "froggy_better_lastime");
    run.top_row = run.player_row;
    add_score(run.level().points);
}

void crossy_game::score_pickup(const crossy::pickup& found) {
    // The find sits deep in the scrolling field, so its origin is turned into content coordinates
    // for the display.
    const engine::point place = found.to_content({});
    osd::show({.text = "+ " + std::to_string(found.worth), .size = 13, .x = place.x, .y = place.y,
               .distance = 10, .fadeout_delay = 150});
    add_score(found.worth);
}

void crossy_game::show_record(const char* text, const char* sound) {
    sounds::play_sound(sound);
    auto& words = add_item<engine::text>("record", *this, utils::get_text(text, "game"), osd::look(24));
    const auto centre = run.screen.centre();
    words.x = centre.x, words.y = centre.y;
    words.set_scale(0.01f);
    // Times and scales go in pairs: up to 0.5 in 100 ms, on to 1.1 in 200, then swinging out to 1,
    // 600 ms in all. Only then does the fade begin, which waits 700 ms and removes the words at
    // its end.
    ui_effects::bounce(words, {.times = {100, 200, 75, 75, 75, 75}, .scales = {0.5f, 1.1f, 0.9f, 1.05f, 0.95f, 1},
                               .callback = [this, &words] {
        create_transition("record", words, {.alpha = 0, .x_scale = 1.1f, .y_scale = 1.1f, .time = 200, .delay = 700,
                                            .shape = engine::easings::out_sine,
                                            .on_complete = [this] { destroy_item("record"); }});
    }});
}

// ---- the last heart ------------------------------------------------------------------------------------------------

void crossy_game::continue_playing() {
    // One heart is given back, whatever he began with, and the state is set before he is revived.
    hearts_->refresh(run.hearts_left = 1);
    player->revive();
    if (run.top_row == 0) show_way();        // he has never gone forward
}

void crossy_game::end() {
    finish();
    // A beaten record is passed on as 0, otherwise the popup gets the score from the statistics.
    const int highscore = medal_->beats_record() ? 0 : stats_.score;
    services::lib_popups.show_popup("game_over", services::popup_params{
        .data = {{"score", score()}, {"highscore", highscore}, {"scene", "scene_hall"}}});
}

// ---- results -------------------------------------------------------------------------------------------------------

void crossy_game::hand_over() { hand_over_reward(game_rewards::crossy, score() * 0.0005, 3); }

void crossy_game::finish() {
    save_stats();
    // A run broken off with hearts left and fewer than 10 points is saved but not logged; one that
    // cost the last heart is logged whatever its score.
    if (score() >= 10 || run.hearts_left == 0) log_score("crossy", score());
}

std::string crossy_game::play_time_key() const {
    return stats_.last >= 10 || run.hearts_left == 0 ? "hall_mg_crossy" : "";
}
