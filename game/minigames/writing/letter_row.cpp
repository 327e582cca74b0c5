/*
 * Lays out 52 letter cards along a wire and lets them swing with the row's movement. The carousel
 * does the scrolling and calls back: let_go() turns the speed of a push into a glide that ends on
 * a whole card, and laid_out() fades cards at the left end and derives the swing from the distance
 * moved. All papers share one angle, `turn_`, which swing_out() brings back to zero.
 */
#include "game/minigames/writing/letter_row.hpp"

#include <cmath>

#include "engine/display/text.hpp"
#include "engine/files.hpp"
#include "engine/stage.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/ui/edge_place.hpp"

namespace easings = engine::easings;

namespace writing {

namespace {

constexpr float apart = 75, half_card = 35;

const engine::json& table() { return engine::files::data("data/minigames/classroom/writing.json"); }

// Beside the way out, seen from the middle of the screen.
float left_end() { return edge_place{.left = 52}.point().x - engine::screen::play_area().centre().x; }

std::string picture(const std::string& name) { return "images/minigames/classroom/mg_writting/" + name + ".png"; }

}  // namespace

letter_row::letter_row() : carousel({.apart = apart, .is_level = true, .sound_up = "write_letters_left",
                                     .sound_down = "write_letters_right"}) {
    const float right = engine::screen::play_area().width() / 2;
    auto& wire = add<engine::image>(picture("wire"), right - left_end(), 5.f);
    wire.x = (left_end() + right) / 2, wire.y = table().at("carousel").at("wire_y");
    const auto& colors = table().at("letter_colors");
    // Capital and small letters alternate: 0 is 'A', 1 is 'a', 2 is 'B', and 51 is 'z'. Colours
    // start over when their list is used up.
    for (std::size_t i = 0; i < 52; ++i)
        add_card(char((i % 2 ? 'a' : 'A') + i / 2), utils::rgb2lua(colors[i % colors.size()]));
    roll(left_end() + half_card);                // it begins with the "A"

    constexpr float from_left = 500;
    x = -from_left;
    // The row can't be pushed until it has come in.
    touchable = false;
    create_transition("come", *this, {.x = 0, .time = 1000, .shape = easings::out_sine,
                                      .on_complete = [this] { touchable = true; }});
    swing_out();
}

void letter_row::add_card(char letter, engine::colour in) {
    const float pivot = table().at("carousel").at("pivot_y");
    auto& entry = add_entry();
    auto& paper = papers_.emplace_back(entry.add<engine::group>());
    // The group sits at the pivot and its contents are moved back by as much, so the card turns
    // about that point. The clip belongs to the entry instead and stays still.
    paper->y = pivot, paper->rotation = turn_;
    paper->add<engine::image>(picture("paper_card")).y = -pivot;
    const engine::text_style style{.font = "riffic-bold", .size = 35, .tint = in};
    paper->add<engine::text>(std::string(1, letter), style).y = -pivot;
    entry.add<engine::image>(picture("clipper")).y = table().at("carousel").at("clip_y");
}

void letter_row::let_go(float speed) {
    constexpr float slow = 0.1f;
    if (std::abs(speed) <= slow) return;
    // A speed of 0.5 gives 0.41 * 2.5 = 1.02, rounded up to 2 cards; a speed of 1 gives 3.
    const float cards = std::ceil(std::pow(std::abs(speed), 1.3f) * 2.5f);
    // The remainder is the short way to the nearest card step: rolled by 100, it is -25, back to
    // 75. Whole cards are added to that.
    glide(std::remainder(-rolled(), apart) + std::copysign(apart * cards, speed));
}

// What comes to the row's left end fades there.
void letter_row::laid_out() {
    constexpr float fading = 30;
    // A card whose left edge is 15 beyond the end has alpha 0.5; from 30 on it is gone.
    for (const auto& entry : entries())
        entry->alpha = std::clamp(1 + (entry->x - half_card - left_end()) / fading, 0.0f, 1.0f);
    const float way = rolled() - std::exchange(was_at_, rolled());
    if (way == 0) return;
    // The root tames fast pushes: a way of 8 adds about 2 degrees, a way of 64 about 4.
    turn_ = 0.75f * turn_ + std::copysign(std::pow(std::abs(way), 0.33f), way);
    swing_out();
}

void letter_row::swing_out() {
    // Wider swings take longer: 16 degrees need 100 + 150 * 8 = 1300 ms.
    create_transition("swing", *this, {
        .numbers = {{&turn_, 0}}, .time = 100 + 150 * std::pow(std::abs(turn_), 0.75), .shape = easings::out_sine,
        .on_step = [this] { for (const auto& paper : papers_) paper->rotation = turn_; }});
}

}  // namespace writing
