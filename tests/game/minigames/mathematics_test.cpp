// The game of sums, played as a child plays it.
#include <set>

#include "game/frame/session.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/minigames/common/winning_screen.hpp"
#include "game/minigames/mathematics/balloon_menu.hpp"
#include "game/minigames/mathematics/difficulty_bar.hpp"
#include "game/minigames/mathematics/exercise.hpp"
#include "game/minigames/mathematics/mathematics_game.hpp"
#include "tests/game/copying_child.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

using namespace mathematics;
using engine::json, engine::point;

namespace {

int value(const operation& of, const equation& sum) {
    if (of.name == "addition") return sum.first + sum.second;
    if (of.name == "subtraction") return sum.first - sum.second;
    return of.name == "division" && sum.first % sum.second == 0 ? sum.first / sum.second : sum.first * sum.second;
}

class sums : public minigame_playing {
protected:
    sums() { enter("scene_classroom"); }

    void start(const char* operation = "addition") {
        game = &open_game<mathematics_game>("scene_classroom_mg2");
        run(1000);
        tap(part("balloon_menu").item<balloon>(operation)->item("full")->to_content({}));
        run(5200);
        exercise = game->item<mathematics::exercise>("exercise");
        cards.clear(), answers.clear();
        for (const auto& child : exercise->children()) {
            if (auto* card = dynamic_cast<number_card*>(child.get())) cards[card->number] = card;
            if (child->name.starts_with("answer_")) answers.emplace_back(std::stoi(child->name.substr(7)), child.get());
        }
    }
    game_object& part(const char* name) const { return *game->item<game_object>(name); }
    static auto new_stickers() {
        return std::ranges::count_if(utils::loadTable("classroom_stickers_data"),
                                     [](const json& each) { return each["unlocked"] == "new"; });
    }

    void lay(int number, const engine::display_object& on) {
        drag(cards.at(number)->to_content({}), on.to_content({}));
        run(300);
    }
    void lay_all() {
        for (const auto& [answer, square] : answers) lay(answer, *square);
    }
    void check() {
        tap(game->item("check_button")->to_content({}));
        run(1200);
    }
    int other_number() const {
        const auto is_extra = [this](const auto& card) {
            return std::ranges::none_of(answers, [&](const auto& answer) { return answer.first == card.first; });
        };
        return std::ranges::find_if(cards, is_extra)->first;
    }

    mathematics_game* game = nullptr;
    mathematics::exercise* exercise = nullptr;
    std::map<int, number_card*> cards;
    std::vector<std::pair<int, engine::display_object*>> answers;
};

TEST_F(sums, have_three_answers_on_five_cards_at_every_level) {
    for (const operation& of : definitions::get().operations)
        for (const level& at : definitions::get().levels)
            for (int game = 0; game < 200; ++game) {
                SCOPED_TRACE(of.name + " up to " + std::to_string(at.max));
                const auto asked = make_equations(of, at);
                const auto numbers = numbers_of_cards(asked, of, at);
                ASSERT_EQ(std::set(numbers.begin(), numbers.end()).size(), 5u);
                for (const equation& sum : asked) {
                    ASSERT_EQ(value(of, sum), sum.answer);
                    ASSERT_GT(sum.answer, 0);
                    ASSERT_LT(std::max(sum.first, sum.answer), of.name == "subtraction" ? 90 : at.max);
                }
            }
}

TEST_F(sums, of_too_few_numbers_come_to_an_end) {
    struct {
        level at;
        const char* gap;                       // of addition
        std::size_t sums, cards;
    } const cases[] = {
        {{1, 5, {1, 4}, {}, {1, 9}}, "", 3, 5},
        {{1, 5, {1, 4}, {}, {2, 5}}, "extra_sums", 3, 4},
        {{1, 5, {1, 1}, {}, {1, 9}}, "sums", 1, 3},
        {{1, 5, {7, 7}, {}, {1, 9}}, "sums", 1, 3},
        {{1, 5, {4, 1}, {}, {1, 9}}, "sums", 1, 3},
    };
    const auto addition = std::ranges::find(definitions::get().operations, "addition", &operation::name);
    for (const auto& [at, gap, sums, cards] : cases) {
        SCOPED_TRACE(std::to_string(at.sums.low) + " to " + std::to_string(at.sums.high));
        const auto asked = make_equations(*addition, at);
        EXPECT_EQ(asked.size(), sums);
        EXPECT_EQ(numbers_of_cards(asked, *addition, at).size(), cards);
        EXPECT_EQ(find_gap(*addition, at), gap);
    }
}

TEST_F(sums, mark_answers_and_pay_with_a_sticker) {
    start();
    const int wrong = other_number();
    const auto [first, square] = answers[0];
    const auto [second, other_square] = answers[1];
    const point home = cards[wrong]->to_content({});
    lay(wrong, *square);
    lay(second, *other_square);
    EXPECT_EQ(cards[wrong]->to_content({}), square->to_content({}));
    check();
    drag(cards[second]->to_content({}), {300, 250});
    EXPECT_EQ(cards[second]->to_content({}), other_square->to_content({})) << "ticked, so it stays";
    drag(cards[wrong]->to_content({}), {300, 280});
    run(300);
    EXPECT_EQ(cards[wrong]->to_content({}), home);
    EXPECT_EQ(engine::scenes::variable("new_classroom_math"), 0.01);

    lay_all();
    check();
    EXPECT_EQ(engine::scenes::variable("new_classroom_math"), 0.015);
    run(700);
    EXPECT_EQ(new_stickers(), 1);

    run(1300);
    EXPECT_GT(part("winning_screen").item("hand")->alpha, 0) << "shows that a tap leads on";
    tap({240, 160});
    run(3000);
    EXPECT_EQ(engine::scenes::current(), "scene_classroom");
    EXPECT_EQ(engine::scenes::variable("new_classroom_math"), false);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(sums, take_another_card_in_place_of_one_that_is_not_ticked) {
    start();
    const int wrong = other_number();
    const auto [first, square] = answers[0];
    const point home = cards[wrong]->to_content({});
    lay(wrong, *square);
    lay(first, *square);
    EXPECT_EQ(cards[first]->to_content({}), square->to_content({}));
    EXPECT_EQ(cards[wrong]->to_content({}), home);
    check();
    lay(wrong, *square);
    EXPECT_EQ(cards[first]->to_content({}), square->to_content({})) << "ticked, so it stays";
    EXPECT_EQ(cards[wrong]->to_content({}), home);
}

TEST_F(sums, are_solved_by_who_does_what_the_hand_shows_after_a_wrong_check) {
    start();
    for (std::size_t i = 0; i < 3; ++i) lay(answers[(i + 1) % 3].first, *answers[i].second);
    copying_child child;
    EXPECT_FALSE(child.copies_one()) << "nothing is known to be wrong";
    for (int checks = 0; checks < 3; ++checks) {
        check();
        child.copies_one();
        run(300);
    }
    lay_all();
    check();
    EXPECT_GE(child.copied(), 2);
    EXPECT_EQ(engine::scenes::variable("new_classroom_math"), 0.015);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(sums, give_their_sticker_also_to_who_leaves_before_he_has_seen_it) {
    start();
    lay_all();
    tap(game->item("check_button")->to_content({}));
    run(700);
    ASSERT_FALSE(game->item("winning_screen"));
    enter("scene_hall");
    EXPECT_EQ(new_stickers(), 1);
}

TEST_F(sums, can_be_won_when_no_sticker_is_left) {
    json all(8, json{{"unlocked", true}, {"time", 5}});
    start("multiplication");
    utils::saveTable(all, "classroom_stickers_data");
    lay_all();
    check();
    run(500);
    EXPECT_EQ(utils::loadTable("classroom_stickers_data"), all);
    EXPECT_TRUE(game->item<winning_screen>("winning_screen")->is_over());
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(sums, give_an_eager_hand_its_sticker_at_once_and_follow_it_later) {
    start();
    lay_all();
    check();
    const auto& screen = *game->item<winning_screen>("winning_screen");
    ASSERT_FALSE(screen.is_over());
    tap({240, 160});
    EXPECT_TRUE(screen.is_over());
    run(1300);
    EXPECT_TRUE(screen.is_over()) << "it is looked at first";
    run(3000);
    EXPECT_EQ(engine::scenes::current(), "scene_classroom");
}

TEST_F(sums, are_as_hard_as_the_bar_says_also_next_time) {
    game = &open_game<mathematics_game>("scene_classroom_mg2");
    const auto& bar = dynamic_cast<difficulty_bar&>(part("difficulty_menu"));
    EXPECT_EQ(bar.difficulty(), 2);
    const point middle = bar.to_content({});
    drag({middle.x - 21, middle.y}, {middle.x + 400, middle.y});
    run(300);
    EXPECT_EQ(bar.difficulty(), 5);
    tap({middle.x - 90, middle.y});
    run(300);
    EXPECT_EQ(bar.difficulty(), 1);
    tap({middle.x + 50, middle.y});
    EXPECT_EQ(session.math_difficulty, 4);

    enter("scene_classroom");
    start("division");
    const auto& chosen = dynamic_cast<difficulty_bar&>(part("difficulty_menu"));
    tap({middle.x + 90, middle.y});
    run(300);
    EXPECT_EQ(chosen.difficulty(), 4) << "the sums are made";
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
