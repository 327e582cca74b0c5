/*
 * Asks whether to keep a restored game or begin a new one, and checks for either choice what its
 * panel shows and that exactly one answer comes back.
 */
#include "game/ui/restored_game.hpp"

#include "engine/device.hpp"
#include "tests/game/ui/small_game.hpp"

namespace {

class a_restored_game : public small_game {};

TEST_F(a_restored_game, goes_on_or_makes_room_for_a_new_one) {
    start();
    const engine::json save = {{"stats", {{"coins", 1234}}},
                               {"owned_items", {{"characters", {{"coins", {{"character_7", {{"owned", true}}}}}}}}}};
    for (const bool keep : {true, false}) {
        std::vector<bool> answers;
        engine::ref<restored_game> question =
            engine::create<restored_game>(save, [&](bool answer) { answers.push_back(answer); });
        run(300), photograph("restored_game");
        auto& panel = *question->item<game_object>(keep ? "keep" : "new");
        EXPECT_EQ(panel.item<engine::text>("coins")->content(), keep ? "1234" : "10");
        EXPECT_EQ(panel.item<engine::image>("owl")->tint == engine::colour{}, keep);
        const auto button = panel.item("button")->content_bounds().centre();
        // The second, hasty tap must not bring a second answer.
        tap(button), tap(button);
        if (!keep) {
            // Answering 2 turns the new game down: nothing is told and the question stays, so the
            // button can be tapped again.
            EXPECT_TRUE(engine::device::answer_alert(2));  // not yet
            run(400);
            EXPECT_TRUE(answers.empty());
            tap(button);
            EXPECT_TRUE(engine::device::answer_alert(1));
        }
        run(400);
        EXPECT_EQ(answers, std::vector{keep});
        // The ref is empty once the question has closed itself.
        EXPECT_FALSE(question);
    }
}

}  // namespace
