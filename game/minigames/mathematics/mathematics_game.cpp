#include "game/minigames/mathematics/mathematics_game.hpp"

#include "game/display/screen_cover.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/classroom/won_stickers.hpp"
#include "game/minigames/common/winning_screen.hpp"
#include "game/minigames/mathematics/balloon_menu.hpp"
#include "game/minigames/mathematics/difficulty_bar.hpp"
#include "game/minigames/mathematics/exercise.hpp"
#include "game/ui/edge_place.hpp"
#include "game/ui/lib_ui.hpp"

using namespace mathematics;
namespace easings = engine::easings;

mathematics_game::mathematics_game() {
    for (const char* name : {"back", "middle", "front", "interface"}) add_layer(name);
    add_board();
    auto& front = *layers["front"];
    add_item<difficulty_bar>("difficulty_menu", front);
    add_item<balloon_menu>("balloon_menu", front).chosen = [this](const operation& of, engine::point balloon) {
        start(of, balloon);
    };
    add_leave_button(front, {.room = "scene_classroom"});
    hand_over_reward(game_rewards::mathematics, 0.01, 1);
}

// Darker while the player chooses.
void mathematics_game::add_board() {
    auto& back = *layers["back"];
    auto& board = back.add<engine::image>(picture("bg_paper"));
    auto& darkness = add_item<screen_cover>("darkness", back);
    board.x = darkness.x, board.y = darkness.y;
    darkness.tint = {0, 0, 0, 0.25f};
}

void mathematics_game::start(const operation& of, engine::point place) {
    create_transition("darkness", *item("darkness"), {.alpha = 0, .time = 400});
    auto& menu = *item<difficulty_bar>("difficulty_menu");
    menu.hide();
    item<balloon_menu>("balloon_menu")->hide();

    auto& chosen = add_item<balloon>("balloon", *layers["front"], of);
    chosen.x = place.x, chosen.y = place.y;
    chosen.fly_to_corner();

    const auto& level = definitions::get().levels[std::size_t(menu.difficulty() - 1)];
    add_item<exercise>("exercise", *layers["middle"], of, level).solved = [this] { win(); };
    add_check_button();
}

void mathematics_game::add_check_button() {
    const auto corner = edge_place{.right = 50, .bottom = 35}.point();
    auto& button = lib_ui::new_button({
        .icon = "check", .def = button_pictures{picture("button_check_pressed"), picture("button_check"), 91, 62},
        .x = corner.x, .y = corner.y, .group = *layers["middle"],
        .before_bounce = [this] { item<exercise>("exercise")->check(); }, .no_scale = true});
    button.to_back();                      // cards are carried over it
    items["check_button"] = button;
    create_timer("remind", 4000, [this, &button] {
        if (item<exercise>("exercise")->waits_for_check()) button.bounce_hint();
    }, 0);
}

// ---- the end -------------------------------------------------------------------------------------------------------

void mathematics_game::win() {
    item<round_button>("check_button")->disable(true);
    const int level = item<difficulty_bar>("difficulty_menu")->difficulty();
    hand_over_reward(game_rewards::mathematics, 0.005 + level / 200.0, 1);
    create_timer("celebrate", 1000, [this, sticker = won_sticker()] { celebrate(sticker); });
}

// Saved at once: who leaves before he has seen it finds it on the board.
std::optional<std::size_t> mathematics_game::won_sticker() {
    classroom::won_stickers stickers;
    auto missing = stickers.missing();
    if (missing.empty()) return {};
    const std::size_t won = utils::shuffle_array(missing).front();
    stickers.win(won);
    stickers.save();
    return won;
}

void mathematics_game::celebrate(std::optional<std::size_t> sticker) {
    auto& screen = add_item<winning_screen>("winning_screen", *layers["interface"], winning_params{
        .solved = {layers["middle"], layers["front"]}, .leave = [this] { leave_at_once(); }});
    if (sticker) show_sticker(definitions::get().stickers[*sticker]);
    else screen.wait_for_tap();
}

// It is stuck beside the hero.
void mathematics_game::show_sticker(const std::string& picture) {
    auto& screen = *item<winning_screen>("winning_screen");
    auto& sticker = add_item<engine::image>("sticker", screen.prize_place(), picture);
    sticker.y = -sticker.h / 2;
    sticker.set_scale(2);
    sticker.alpha = 0;
    create_transition("show", sticker, {.alpha = 1, .time = 50, .delay = 400});
    create_transition("stick", sticker, {.x_scale = 1, .y_scale = 1, .time = 200, .delay = 400,
                                         .shape = easings::in_sine, .on_complete = [&screen] {
        sounds::play_sound("math_sticker_finish");
        screen.wait_for_tap();
    }});
}
