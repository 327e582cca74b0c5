/*
 * Builds a sorting game and judges each toy that is let go. The constructor chooses letters and
 * toys, lays out the box and the row, and ends with a demonstration by the hint hand. From then on
 * play runs on callbacks: a lifted toy that is let go reaches drop(), which claims a compartment
 * and sends the toy there, and on arrival accept() or refuse() takes over. What they share is each
 * compartment's `taken`, set at take-off rather than on arrival. Once every compartment holds its
 * own toy, celebrate() brings these toys onto the winning screen.
 */
#include "game/minigames/alphabet/alphabet_game.hpp"

#include "engine/stage.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/effects.hpp"
#include "game/minigames/alphabet/selection.hpp"
#include "game/minigames/common/hint_hand.hpp"
#include "game/minigames/common/tile.hpp"
#include "game/minigames/common/winning_screen.hpp"

using namespace alphabet;

namespace {

constexpr float margin = 10;                   // of the row of toys

}  // namespace

alphabet_game::alphabet_game() {
    for (const char* name : {"back", "middle", "front", "interface"}) add_layer(name);
    const auto screen = engine::screen::play_area();
    auto& carpet = layers["back"]->add<engine::image>("images/minigames/classroom/mg_assigning/bg_carpet.png");
    carpet.x = screen.centre().x, carpet.y = screen.centre().y;
    // add_toys() spreads the row over this same width, so both must subtract the margin twice.
    const selection chosen = choose_toys(screen.width() - 2 * margin);
    add_box(chosen.letters);
    add_toys(chosen.toys);
    auto& front = *layers["front"];
    add_leave_button(front, {.room = "scene_classroom"});
    add_item<hint_hand>("hand", front);
    // Has to follow the box, the toys and the hand, as it looks up all three.
    remind();
    hand_over_reward(game_rewards::alphabet, 0.01, 1);
}

void alphabet_game::add_box(const std::vector<char>& letters) {
    const auto& def = definitions::get();
    auto& box = add_group("box", "back");
    box.x = engine::screen::play_area().centre().x, box.y = def.box_y;
    box.add<engine::image>("images/minigames/classroom/mg_assigning/toy_box.png");
    // A copy, because the definitions are shared and constant. At least as many colours as letters
    // are needed: the index below isn't checked.
    auto colors = def.letter_colors;
    utils::shuffle_array(colors);
    for (std::size_t i = 0; i < letters.size(); ++i) {
        const auto& places = def.compartments[i];
        auto& card = box.add<tile>(std::string(1, letters[i]), colors[i]);
        card.x = places.card.x, card.y = places.card.y;
        // The vector grows only here, while the game is built, so the iterator and the reference
        // that later callbacks keep stay valid.
        compartments_.push_back({places, letters[i]});
    }
}

// In one row along the lower edge.
void alphabet_game::add_toys(const std::vector<const toy_def*>& row) {
    const auto screen = engine::screen::play_area();
    float gap = screen.width() - 2 * margin;
    for (const toy_def* each : row) gap -= each->width;
    // The free space is shared out evenly, with half a gap at either end: in 480 points four toys
    // of 100 leave 80, so 20 lie between neighbours and 10 before the first.
    gap /= float(row.size());
    float left = screen.x_min + margin + gap / 2;
    double delay = 250;
    for (const toy_def* each : row) {
        auto& made = add_item<toy>(each->image, *layers["middle"], *each);
        made.x = left + each->width / 2, made.y = screen.y_max - each->height / 2;
        made.taken = [this] { item<hint_hand>("hand")->make_way(); };
        made.dropped = [this, &made] { drop(made); };
        made.pop_in(delay);
        left += each->width + gap;
        delay += 150;
    }
}

// ---- playing -------------------------------------------------------------------------------------------------------

// A hand carries a toy to its letter.
void alphabet_game::remind() {
    const compartment& first = compartments_.front();
    // Several toys in the definitions may begin with this letter, so the one wanted must also be
    // in the row.
    const auto belongs = [&](const toy_def& each) { return each.letter() == first.letter && item(each.image); };
    const auto& toy = *item(std::ranges::find_if(definitions::get().toys, belongs)->image);
    item<hint_hand>("hand")->keep_showing({{toy.x, toy.y}, groups["box"]->to_content(first.places.landing)}, 1200, 4000);
}

void alphabet_game::drop(toy& dropped) {
    auto& box = *groups["box"];
    const engine::point at = box.to_local({dropped.x, dropped.y});
    // The right toy may push out a wrong one that still lies there, but a second wrong one finds
    // no room and flies home.
    const auto under = std::ranges::find_if(compartments_, [&](const compartment& each) {
        return each.has_room_for(dropped) && each.places.drop.contains(at);
    });
    if (under == compartments_.end()) return dropped.fly_home();
    if (const auto wrong = std::exchange(under->taken, dropped)) {
        // Otherwise the timer from refuse() would still fire and empty the compartment that the
        // new toy has just claimed.
        wrong->cancel_timer("go_home");
        wrong->fly_home();
    }
    dropped.fly_into(box.to_content(under->places.landing), [this, &dropped, under] {
        if (under->belongs(dropped)) accept(dropped);
        else refuse(dropped, *under);
    });
}

void alphabet_game::accept(toy& right) {
    sounds::play_sound("toys_insert_accept");
    play_effect("small_stars", {right.x, right.y});
    right.stay();
    if (right.y > groups["box"]->y) right.to_back();   // in the lower row: the tall ones reach up to the names above
    if (++progress_ == int(compartments_.size())) {
        hand_over_reward(game_rewards::alphabet, earned_ + 0.01, 0.3);
        create_timer("celebrate", 1000, [this] { celebrate(); });
    }
    item<hint_hand>("hand")->hide();
    earned_ += 0.015;
}

// It stays until its name has been read.
void alphabet_game::refuse(toy& wrong, compartment& where) {
    sounds::play_sound("toys_insert_deny");
    earned_ += 0.005;
    // It sets off 100 ms before the spelling is over, while the name fades: six letters take 2805
    // ms, so it leaves after 2705. While the name is visible already spell() answers 0, and the
    // lower bound turns -100 into no wait. Until then the compartment counts as taken.
    wrong.create_timer("go_home", std::max(0.0, wrong.spell() - 100), [&wrong, &where] {
        where.taken = {};
        wrong.fly_home();
    });
}

// The toys that found their letters stand side by side on the stage, as the hero's prize.
void alphabet_game::celebrate() {
    constexpr double delay = 250;
    std::vector<engine::ref<engine::display_object>> solved = {groups["box"], layers["middle"], layers["front"]};
    auto& screen = add_item<winning_screen>("winning_screen", *layers["interface"], winning_params{
        .solved = std::move(solved), .leave = [this] { leave_at_once(); }, .delay = delay});
    constexpr float left = -80, right = 98, overlap = 4, largest = 0.85f;  // of the room beside the hero
    float width = 0;
    for (const auto& each : compartments_) width += each.taken->def.width;
    const float overlaps = overlap * float(compartments_.size() - 1);
    // Each overlap saves room, so four toys have 178 + 12 = 190 points: widths of 240 in all give
    // a scale of 0.79, while 200 would give 0.95 and is held at 0.85.
    const float scale = std::min(largest, (right - left + overlaps) / width);
    // Centres the row. With widths of 200 it runs from -70 to 88, which leaves 10 points on either
    // side.
    float x = (left + right + overlaps - width * scale) / 2;
    bool in_front = false;
    for (const auto& each : compartments_) {
        const float half = each.taken->def.width * scale / 2;
        screen.prize_place().insert_in_place(*each.taken);
        if (!in_front) each.taken->to_back();
        each.taken->step_onto({x + half, in_front ? 10.f : -4.f}, scale, delay, [&screen] { screen.wait_for_tap(); });
        x += 2 * half - overlap;
        in_front = !in_front;
    }
}
