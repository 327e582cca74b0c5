// The game of letters, played as a child plays it.
#include <set>

#include "game/minigames/alphabet/alphabet_game.hpp"
#include "game/minigames/alphabet/selection.hpp"
#include "tests/game/copying_child.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

using namespace alphabet;
using engine::point;

namespace {

// Checks first the choice of toys by itself, in 500 draws for each of two widths, since its rules
// must hold whatever is drawn. The other tests open the real game and move toys with the finger.
// Their fixture sorts the toys on the screen into `right`, whose letter has a compartment, and
// `others`, whose letter has none. What counts is where a toy is at a certain time after it was
// let go, so the waits between the drags are part of what is tested.
TEST_F(minigame_playing, each_letter_has_one_toy_in_a_row_that_fits_the_screen) {
    for (const float room : {460.f, 684.f})
        for (int game = 0; game < 500; ++game) {
            const auto [letters, toys] = choose_toys(room);
            ASSERT_EQ(std::set(letters.begin(), letters.end()).size(), 4u);
            ASSERT_EQ(std::set(toys.begin(), toys.end()).size(), toys.size());
            float width = 0;
            for (const toy_def* each : toys) width += each->width;
            ASSERT_LE(width, room);
            for (const char letter : letters) ASSERT_EQ(std::ranges::count(toys, letter, &toy_def::letter), 1);
            ASSERT_GE(toys.size(), room > 500 ? 7u : 4u);
        }
}

class letters : public minigame_playing {
protected:
    letters() {
        enter("scene_classroom");
        game = &open_game<alphabet_game>("scene_classroom_mg3");
        run(2000);
        // The definitions name more toys than a game need have, so those without an item are
        // skipped. Both lists keep the order of the definitions, not that on the screen.
        for (const toy_def& each : definitions::get().toys)
            if (auto* found = game->item<toy>(each.image)) (place_of(*found) ? right : others).push_back(found);
    }

    // The compartment with its letter.
    const definitions::compartment* place_of(const toy& of) const {
        // Which letter lies where is read from the scene: a card is a child named by its letter,
        // and its position tells the compartment.
        const auto& box = *game->layer("box");
        for (const auto& place : definitions::get().compartments)
            for (const auto& child : box.children())
                if (child->name == std::string(1, of.def.letter()) && point{child->x, child->y} == place.card)
                    return &place;
        // So it is for the toys in `others`; landing() needs a compartment and may be asked for
        // those in `right` alone.
        return nullptr;
    }
    point landing(const toy& of) const { return game->layer("box")->to_content(place_of(of)->landing); }

    alphabet_game* game = nullptr;
    std::vector<toy*> right, others;
};

TEST_F(letters, take_back_what_doesnt_belong_to_them) {
    toy& wrong = *others.front();
    const point home{wrong.x, wrong.y}, there = landing(*right[0]);
    tap(home);
    run(2000);
    EXPECT_EQ((point{wrong.x, wrong.y}), home);

    drag(home, there);
    // Long enough to arrive, and short enough that the wrong toy still lies there when the next
    // one comes.
    run(400);
    EXPECT_EQ((point{wrong.x, wrong.y}), there);
    const point waiting{others[1]->x, others[1]->y};
    drag(waiting, there);
    run(800);
    EXPECT_EQ((point{others[1]->x, others[1]->y}), waiting) << "the compartment is taken";
    run(3000);                                   // until its name has been read
    EXPECT_EQ((point{wrong.x, wrong.y}), home);
    drag(waiting, there);
    run(400);
    EXPECT_EQ((point{others[1]->x, others[1]->y}), there) << "it is free again";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(letters, may_get_a_toy_that_was_caught_on_its_way_home) {
    toy& right_one = *right[0];
    const point beside{10, 60};
    drag({right_one.x, right_one.y}, beside), run(100);
    // Begins where the toy is now, 100 ms after it was let go, and not at its home, so that the
    // finger catches it in flight.
    drag({right_one.x, right_one.y}, landing(right_one)), run(400);
    EXPECT_EQ((point{right_one.x, right_one.y}), landing(right_one));
}

TEST_F(letters, get_their_toy_also_while_a_wrong_one_lies_there_or_comes) {
    for (const double ms : {50.0, 400.0}) {
        // After 50 ms the wrong toy is still coming, after 400 it lies there. The second pass
        // takes right[1], because right[0] already has its place.
        toy &wrong = *others.front(), &fitting = *right[ms > 100];
        const point home{wrong.x, wrong.y}, there = landing(fitting);
        drag(home, there);
        run(ms);
        drag({fitting.x, fitting.y}, there);
        run(1500);
        EXPECT_EQ((point{wrong.x, wrong.y}), home) << ms;
        EXPECT_NEAR(fitting.x, there.x, 0.1) << ms;
        // By now a wrong toy would have been sent home; the right one must not be taken along when
        // that time is up.
        run(3000);
        EXPECT_NEAR(fitting.x, there.x, 0.1) << ms;
        drag({others[1]->x, others[1]->y}, there);
        run(800);
        // y grows downwards, so the refused toy is again well below the compartment.
        EXPECT_GT(others[1]->y, there.y + 50) << "the right one keeps its place";
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(letters, leave_a_toy_at_home_that_is_tapped) {
    toy& tapped = *others.front();
    const point home{tapped.x, tapped.y};
    // If these small moves added up, the toy would be 20 to the right and 12 higher after four of
    // them.
    for (int i = 0; i < 4; ++i) drag(home, {home.x + 5, home.y - 3}, 100), run(600);   // the finger rolls
    EXPECT_EQ((point{tapped.x, tapped.y}), home);
    drag(home, {-20, 60});
    run(60);
    // Makes sure that the tap below meets a toy in flight; at home it would prove nothing.
    ASSERT_LT(tapped.y, home.y - 50) << "on its way";
    tap({tapped.x, tapped.y});
    run(1000);
    EXPECT_EQ((point{tapped.x, tapped.y}), home);
}

TEST_F(letters, are_explained_also_to_one_who_taps_on) {
    copying_child child;
    // Taps in the first round and in each hundredth after it, at most 12 times; the limit ends the
    // test if the hand is never copied.
    for (int i = 0; i < 1200 && child.copied() == 0; ++i) {
        if (i % 100 == 0) tap({others[0]->x, others[0]->y});
        child.watch();
    }
    EXPECT_EQ(child.copied(), 1);
    run(1000);
    EXPECT_FALSE(child.copies_one()) << "he has understood";
}

TEST_F(letters, pay_once_all_have_their_toys) {
    ASSERT_EQ(right.size(), 4u);
    // A wrong toy comes first and is sent home again; it must not count as one of the four.
    drag({others[0]->x, others[0]->y}, landing(*right[2]));
    run(3000);
    for (toy* each : right) {
        // Looked at before each drag, so three fitting toys still leave it at 0.01; the fourth
        // brings it to 0.06.
        EXPECT_EQ(engine::scenes::variable("new_classroom_assigning"), 0.01);
        drag({each->x, each->y}, landing(*each));
        run(900);
    }
    EXPECT_NEAR(engine::scenes::variable("new_classroom_assigning").get<double>(), 0.06, 1e-6);
    run(1500);
    tap({240, 160}), run(500);
    EXPECT_NE(engine::scenes::current(), "scene_classroom") << "what he has won is looked at first";
    run(4000);
    EXPECT_EQ(engine::scenes::current(), "scene_classroom") << "without another tap";
    // The amount has been handed over on the way back, and false stands in its place.
    EXPECT_EQ(engine::scenes::variable("new_classroom_assigning"), false);
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
