#include "game/minigames/mathematics/exercise.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "engine/display/text.hpp"
#include "engine/stage.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/effects.hpp"
#include "game/minigames/common/hint_hand.hpp"

namespace mathematics {

exercise::exercise(const operation& of, const level& at) {
    const auto sums = make_equations(of, at);
    add_item<hint_hand>("hand", *this);
    write(sums, of.sign);
    deal(numbers_of_cards(sums, of, at));
}

// ---- writing -------------------------------------------------------------------------------------------------------

void exercise::write(const std::vector<equation>& sums, const std::string& sign) {
    constexpr int texts = 4;
    // Thickened, the dots of ÷ would grow together with its line.
    const char* const fonts[texts] = {"riffic-bold", "riffic-bold-thin", "riffic-bold", "riffic-bold-thin"};
    float left = utils::get_safe_origin() + 15;
    std::vector<engine::display_object*> column;
    for (int number = 0; number < texts; ++number) {
        column.clear();
        for (const equation& sum : sums) {
            const std::string written[texts] = {std::to_string(sum.first), sign, std::to_string(sum.second), "="};
            column.push_back(&add<engine::text>(written[number], engine::text_style{
                .font = fonts[number], .size = 35, .tint = definitions::get().text_color}));
        }
        left = add_column(number, left, column);
    }
    column.clear();
    for (const equation& sum : sums) {
        column.push_back(&add<engine::image>(picture("card_outline")));
        column.back()->name = "answer_" + std::to_string(sum.answer);
    }
    add_column(texts, left, column);
    for (std::size_t row = 0; row < sums.size(); ++row)
        squares_.push_back({sums[row].answer, *column[row], add_mark("small_tick"), add_mark("small_cross")});
}

engine::display_object& exercise::add_mark(const std::string& name) {
    auto& mark = add<engine::image>("images/ui/" + name + ".png");
    mark.visible = false;
    return mark;
}

// As wide as the widest piece. Chalk writes row by row, so the column's pieces appear one after another.
float exercise::add_column(int number, float left, const std::vector<engine::display_object*>& pieces) {
    constexpr int columns = 5;
    constexpr float gap = 10, above = 80;
    const auto screen = engine::screen::play_area();
    const auto wider = [](const auto* a, const auto* b) { return a->width() < b->width(); };
    const float width = (*std::ranges::max_element(pieces, wider))->width();
    for (int row = 0; auto* piece : pieces) {
        const int turn = columns * row + number;
        piece->x = left + width / 2;
        piece->y = screen.y_min + above + (float(row++) + 0.5f) * (screen.height() - above) / 3.5f;
        piece->alpha = 0;
        create_transition("write_" + std::to_string(turn), *piece, {
            .alpha = 1, .time = 25, .delay = 1200.0 + 100 * turn, .on_start = [this] {
                sounds::play_full_sound(chalk_, "math_chalk_write_" + std::to_string(engine::random_int(1, 3)));
            }});
    }
    return left + width + gap;
}

// ---- cards ---------------------------------------------------------------------------------------------------------

// Those in front fall first.
void exercise::deal(std::vector<int> numbers) {
    const auto& places = definitions::get().cards;
    auto colors = definitions::get().card_colors;
    utils::shuffle_array(numbers), utils::shuffle_array(colors);
    double delay = 2900;
    for (std::size_t i = numbers.size(); i-- > 0; delay += 200) {
        auto& card = add<number_card>(numbers[i], colors[i], places[i]);
        card.taken = [this, &card] { lift(card); };
        card.dropped = [this, &card] { drop(card); };
        card.fall(delay, [this] {
            if (++cards_shown_ == cards_.size()) keep_reminding();
        });
        cards_.emplace_back(card);
    }
}

void exercise::keep_reminding() { create_timer("remind", 4000, [this] { remind(); }, 0); }

// A hand lays the first missing answer where it belongs, also in place of a wrong one.
void exercise::remind() {
    const auto asked = std::ranges::find_if_not(squares_, &square::is_right);
    if (has_laid_ || asked == squares_.end() || engine::touch::focus()) return;
    const auto& card = **std::ranges::find_if(cards_, [&](const auto& each) { return each->number == asked->answer; });
    auto& hand = *item<hint_hand>("hand");
    hand.to_front();
    hand.show({{card.x, card.y}, {asked->outline->x, asked->outline->y}}, 1200);
}

void exercise::lift(const number_card& card) {
    item<hint_hand>("hand")->make_way();
    for (square& each : squares_)
        if (each.card == &card) {
            each.card = nullptr;
            each.tick->visible = each.cross->visible = false;
        }
}

// On a free square, or else in place of a card that hasn't proved right.
void exercise::drop(number_card& card) {
    constexpr float reach = 40;
    const auto find = [&](auto has_room) {
        return std::ranges::find_if(squares_, [&](const square& each) {
            return has_room(each) && std::hypot(each.outline->x - card.x, each.outline->y - card.y) < reach;
        });
    };
    auto under = find([](const square& each) { return !each.card; });
    if (under == squares_.end()) under = find([](const square& each) { return !each.tick->visible; });
    if (under == squares_.end()) {
        sounds::play_sound("math_number_letgo");
        return card.glide_home();
    }
    sounds::play_sound("math_number_onsquare");
    has_laid_ = true;
    item<hint_hand>("hand")->hide();
    under->cross->visible = false;
    if (const auto before = std::exchange(under->card, card)) before->glide_home();
    card.glide_to({under->outline->x, under->outline->y});
}

// ---- checking ------------------------------------------------------------------------------------------------------

bool exercise::waits_for_check() const {
    return has_laid_ && std::ranges::all_of(squares_, [](const square& each) { return bool(each.card); });
}

void exercise::check() {
    if (cards_shown_ < cards_.size()) return;
    has_laid_ = false;
    keep_reminding();
    bool marked = false, failed = false;
    for (square& each : squares_) {
        if (!each.card) continue;
        if (each.is_right()) marked |= tick(each);
        else marked = true, failed |= cross(each);
    }
    if (std::ranges::all_of(squares_, &square::is_right)) {
        if (!std::exchange(is_solved_, true)) solved();
    } else if (!marked) {
        for (const auto& card : cards_)
            if (std::ranges::find(squares_, card, &square::card) == squares_.end()) card->pulse();
    }
    sounds::play_sound(failed ? "math_answer_fail" : "math_answer_pass");
}

// At the card's lower corner.
void exercise::show(engine::display_object& mark, const square& on) {
    mark.x = on.outline->x + 25, mark.y = on.outline->y + 25;
    mark.visible = true;
    mark.to_front();
}

bool exercise::tick(square& right) {
    if (right.tick->visible) return false;
    play_effect("small_stars", right.outline->to_content({}));
    show(*right.tick, right);
    right.card->lock();
    return true;
}

bool exercise::cross(square& wrong) {
    if (wrong.cross->visible) return false;
    show(*wrong.cross, wrong);
    engine::start_transition(*wrong.cross, {
        .name = "shake", .x = wrong.cross->x + 2, .time = 250, .shape = engine::easings::continuous_loop,
        .iterations = 4, .on_complete = [mark = wrong.cross] { mark->visible = false; }});
    return true;
}

}  // namespace mathematics
