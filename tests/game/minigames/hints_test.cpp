// What the hands of the small games show is done instead of read: whoever copies it gets on, however badly he aims.
#include "engine/scenes.hpp"
#include "tests/game/copying_child.hpp"
#include "tests/game/minigames/all_games.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

namespace {

struct screen_size {
    int width, height;
};

class hints : public minigame_playing, public testing::WithParamInterface<std::tuple<screen_size, a_game>> {
protected:
    hints() : minigame_playing(std::get<screen_size>(GetParam()).width, std::get<screen_size>(GetParam()).height) {}
};

TEST_P(hints, lead_on_whoever_copies_them) {
    const a_game& game = std::get<a_game>(GetParam());
    enter(game.room);
    enter(game.scene);
    constexpr int endless = 60;              // a potion needs thirty
    constexpr double understood = 15'000;    // ms without a hand
    copying_child child;
    while (child.waits() < understood && child.copied() < endless && engine::scenes::current() == game.scene)
        child.watch();
    EXPECT_EQ(child.copied() > 0, game.has_hand);
    EXPECT_LT(child.copied(), endless) << "he does what he is shown, and nothing comes of it";
    EXPECT_FALSE(child.is_misled()) << "the hand was where there is no screen";
    EXPECT_EQ(errors, std::vector<std::string>());
}

INSTANTIATE_TEST_SUITE_P(of, hints,
    testing::Combine(testing::Values(screen_size{1136, 640}, screen_size{1024, 768}, screen_size{2400, 1080}),
                     testing::ValuesIn(all_games)),
    [](const auto& info) {
        return std::get<a_game>(info.param).scene + ("_" + std::to_string(std::get<screen_size>(info.param).width));
    });

}  // namespace
