// The cooking of potions, done as a child does it: the finger finds each thing where it is seen.
#include <cmath>

#include "engine/scenes.hpp"
#include "game/frame/lib_database.hpp"
#include "game/minigames/potion_making/bottle.hpp"
#include "game/minigames/potion_making/pot.hpp"
#include "game/minigames/potion_making/potion_making_game.hpp"
#include "game/ui/lib_interface.hpp"
#include "tests/game/minigames/minigame_playing.hpp"

namespace {

using engine::point, engine::touch_phase;

constexpr auto scene = "scene_chemistry_potion_making";

class potion_cooking : public minigame_playing {
protected:
    potion_cooking() { enter("scene_hall"); }

    void start(int recipe_num) {
        recipe = def_potions::find_recipe(recipe_num);
        engine::scenes::set_variable("recipe_num", recipe_num);
        for (int i = 0; i < 3; ++i) {
            engine::scenes::set_variable("ingredient_" + std::to_string(i + 1), recipe->ingredients[std::size_t(i)]);
            lib_database::inc_potions_qty(ingredient(i), 2 - lib_database::get_potions_qty(ingredient(i)));
        }
        table = open_game<game_object>(scene).item<potion_making::lab_table>("table");
        run(1500);
    }

    std::string ingredient(int i) const { return "ingredient_" + std::to_string(recipe->ingredients[std::size_t(i)]); }
    int ingredients_left() const {
        int all = 0;
        for (int i = 0; i < 3; ++i) all += lib_database::get_potions_qty(ingredient(i));
        return all;
    }
    int potions() const { return lib_database::get_potions_qty("potion_" + std::to_string(recipe->potion)); }

    static point middle(const engine::display_object* of) { return of->content_bounds().centre(); }
    // By its origin, as it is seen when it belongs there.
    void carry(const engine::display_object* what, point to_on_table) {
        const point from = middle(what), origin = what->to_content({}), to = table->to_content(to_on_table);
        drag(from, {from.x + to.x - origin.x, from.y + to.y - origin.y}, 300);
    }
    void give(int number, point opening) {
        const auto* cart = table->item<game_object>("cart");
        carry(cart->item("ingredient_" + std::to_string(number)), opening);
        run(2000);
    }

    void grind() {
        const point at = middle(table->item<game_object>("device_1")->item("stick"));
        finger(touch_phase::began, at);
        for (int stroke = 0; stroke < 4; ++stroke)
            for (const float down : {30.f, 60.f, 30.f, 0.f}) finger(touch_phase::moved, {at.x, at.y + down});
        finger(touch_phase::ended, at);
        run(2000);
    }
    void turn_wheel() {
        const point hub = middle(table->item<game_object>("device_2")->item("device_wheel"));
        finger(touch_phase::began, {hub.x + 20, hub.y});
        for (float angle = 0; angle < 50; angle += 0.2f)
            finger(touch_phase::moved, {hub.x + 20 * std::cos(angle), hub.y + 20 * std::sin(angle)});
        finger(touch_phase::ended, hub);
    }
    void pull_bubble_to_pot() {
        const auto* bubble = table->item<game_object>("device_3")->item("bubble");
        const point at = middle(bubble), origin = bubble->to_content({}), pot = table->to_content({113, -183});
        finger(touch_phase::began, at);
        for (int i = 0; i < 60; ++i) finger(touch_phase::moved, {at.x, at.y - 110});
        for (int i = 0; i < 100; ++i) finger(touch_phase::moved, {at.x + pot.x - origin.x, at.y + pot.y - origin.y});
        finger(touch_phase::ended, at);
        run(4000);
    }

    bool hint_will_come() const { return table->timers.at("hint_next_thing").running(); }

    void fill_pot() {
        for (int device = 1; device <= 3; ++device) table->pot().fill(0, device), run(50);
        run(3500);
    }
    void light_candle() { tap(middle(table->pot().item("candle"))); }
    point potion() const { return middle(table->pot().item("finish_potion")); }

    const recipe_def* recipe = nullptr;
    potion_making::lab_table* table = nullptr;
};

TEST_F(potion_cooking, leads_from_three_ingredients_to_a_potion) {
    start(8);
    give(3, {0, -144});
    for (int taps = 0; taps < 14; ++taps) tap(table->to_content({0, -50})), run(100);
    run(2500);
    EXPECT_TRUE(hint_will_come());
    pull_bubble_to_pot();
    give(1, {-185, -48});
    grind();
    EXPECT_TRUE(hint_will_come());
    carry(table->item("device_1"), {100, -152});
    give(2, {-95, -164});                    // while the mortar pours
    turn_wheel();
    EXPECT_TRUE(hint_will_come());
    run(2000);
    carry(table->item<game_object>("device_2")->item("flask"), {110, -165});
    run(7000);
    EXPECT_FALSE(table->item("cart"));
    EXPECT_FLOAT_EQ(table->pot().x, 50);

    light_candle();
    run(6000);
    EXPECT_EQ(potions(), 0);
    EXPECT_EQ(ingredients_left(), 6);
    run(4500);
    EXPECT_EQ(potions(), 1);
    EXPECT_EQ(ingredients_left(), 3);
    tap(potion());
    run(4000);
    EXPECT_EQ(engine::scenes::current(), "scene_chemistryroom");
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(potion_cooking, takes_what_is_let_go_anywhere_on_its_device) {
    start(1);
    const auto* cart = table->item<game_object>("cart");
    give(2, {-185, -48});                    // the mortar's
    EXPECT_TRUE(cart->item("ingredient_2"));
    give(2, {-100, -20});                    // the wheel of its own
    EXPECT_FALSE(cart->item("ingredient_2"));
    give(1, {-190, 0});
    EXPECT_FALSE(cart->item("ingredient_1"));
    grind();
    carry(table->item("device_1"), {135, -40});
    run(3000);
    EXPECT_TRUE(table->busy);                // it pours into the pot
    run(2000);
    give(3, {0, 0});
    for (int taps = 0; taps < 14; ++taps) tap(table->to_content({0, -50})), run(100);
    run(2500);
    carry(table->item<game_object>("device_3")->item("bubble"), {135, -40});   // straight through the glass
    run(1500);
    EXPECT_TRUE(table->pot().item("gas"));
}

TEST_F(potion_cooking, ends_each_show_with_its_potion) {
    for (const recipe_def& each : def_potions::recipes()) {
        start(each.recipe_id);
        SCOPED_TRACE(table->pot().potion.name);
        fill_pot();
        light_candle();
        run(12000);
        EXPECT_EQ(potions(), 1);
        EXPECT_EQ(engine::scenes::variable("finish_potion"), table->pot().potion.image_name());
        EXPECT_EQ(table->pot().item<game_object>("candle")->item("candle_flame")->alpha, 0);
        EXPECT_FALSE(engine::audio::playing(table->pot().sound_channel));
        enter("scene_hall");
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(potion_cooking, spends_nothing_when_it_is_left_before) {
    start(1);
    fill_pot();
    light_candle();
    run(5000);
    press_back();
    run(4000);
    EXPECT_EQ(engine::scenes::current(), "scene_chemistry_notebook");
    EXPECT_EQ(lib_interface::interface->layers["buttons"]->alpha, 1);   // which lead on from there
    EXPECT_EQ(potions(), 0);
    EXPECT_EQ(ingredients_left(), 6);
}

TEST_F(potion_cooking, sells_a_second_potion) {
    offer_videos();
    lib_database::set_stats_data("coins", 5);
    start(1);
    fill_pot();
    light_candle();
    run(9000);
    answer("button_buy");
    run(1700);
    EXPECT_EQ(potions(), 2);
    EXPECT_EQ(lib_database::coins(), 3);
    EXPECT_EQ(table->pot().bottles().size(), 2);
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
