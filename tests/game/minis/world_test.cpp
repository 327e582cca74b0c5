// The pets' own world, as a child finds it.
#include "engine/clock.hpp"
#include "engine/keys.hpp"
#include "game/frame/game_scene.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/save_file.hpp"
#include "game/frame/services/popups.hpp"
#include "game/items/wardrobe/rack_list.hpp"
#include "game/minis/def_minis.hpp"
#include "game/minis/minis_data.hpp"
#include "game/minis/world/egg_offer.hpp"
#include "game/popups/tabs/sliding_pages.hpp"
#include "tests/game/playing.hpp"

using namespace wardrobe;

namespace {

// Puts a recorder in place of the popup service: the kind and the parameters of the last popup
// asked for are kept here, and the test itself plays the child's answer. Nothing clears popup
// between steps, so an expected "" means that none was asked for since the test began.
class pets_world : public playing {
protected:
    pets_world() {
        services::lib_popups.show_popup = [this](std::string_view kind, const services::popup_params& params) {
            popup = kind, offer = params;
        };
        enter("scene_hall");
    }

    // Quantities are raised before the scene is entered, so that it finds them new as it is built.
    // With an empty list it is a plain visit.
    void visit(std::initializer_list<int> raised, int times = 1) {
        for (int mini_id : raised) lib_database::inc_minis_qty(mini_id, times);
        enter("scene_minis");
    }
    static game_object& tab(const std::string& name) {
        auto* scene = dynamic_cast<game_scene*>(engine::scenes::find("scene_minis"));
        // Looked up anew at each call, and only possible while scene_minis is there. What it
        // returns belongs to that visit, so ask again after each enter().
        return *scene->game->item<game_object>("tab_" + name);
    }
    static sliding_pages& pages(const std::string& of) { return *tab(of).item<sliding_pages>("pages"); }
    static void tap_on(const engine::display_object& object) { tap(object.content_bounds().centre()); }
    void tap_on_map(int mini_id) {
        tap_on(*pages("minimap").page().item("mini_" + std::to_string(mini_id)));
        run(300);
    }
    void turn_page() {
        drag({400, 290}, {200, 290});
        run(400);
    }
    void open_map() {
        tap({200, 10});
        run(100);
        ASSERT_TRUE(tab("minimap").shown());
    }

    void pay() {
        // A second popup assigns a new value to offer, which would destroy the function while it
        // is still running. The copy keeps it alive.
        const auto paid = offer.pay_callback;  // which may open another popup
        paid();
    }

    std::string popup;
    services::popup_params offer;
};

TEST_F(pets_world, the_next_three_are_for_sale) {
    const auto available = [] {
        std::vector<int> ids;
        // Filters the sequence, so the ids come in the order of the sequence and not by number.
        for (int id : def_minis::minis_sequence())
            if (egg_offer::is_available(id)) ids.push_back(id);
        return ids;
    };
    EXPECT_EQ(available(), (std::vector{14, 3, 2}));
    lib_database::inc_minis_qty(3);
    // A pet that is owned stays for sale, and the offer reaches one further: with 3 owned, the
    // three not yet owned are 14, 2 and 1.
    EXPECT_EQ(available(), (std::vector{14, 3, 2, 1}));
    // At most 14 and 31 are left without an owner. That is fewer than three, so the whole sequence
    // is open.
    for (int id : def_minis::minis_sequence())
        if (id != 14 && id != 31) lib_database::inc_minis_qty(id);
    EXPECT_EQ(available(), def_minis::minis_sequence());
}

TEST_F(pets_world, an_egg_is_paid_and_placed_in_one_write) {
    lib_database::set_stats_data("coins", 3);
    hatching_places::place_egg(1, 14);
    visit({14});
    open_map();
    tap_on_map(3);
    ASSERT_EQ(popup, "buy_mini");
    // Time doesn't run between paying and reading the file. Coins taken now and an egg written
    // some frames later would show here as a difference.
    pay();
    const engine::json saved = save_file::read();  // the game may be killed here
    EXPECT_EQ(saved["stats"]["coins"], 0);
    EXPECT_EQ(saved["minis_hatching_place"]["2"]["mini_id"], 3);
    run(5000);
    EXPECT_EQ(engine::scenes::current(), "scene_biologyroom");

    visit({});
    open_map();
    tap_on_map(14);
    // Places are looked at when the pet is tapped, coins only when he pays. So this tap still
    // offers the egg, and the refusal comes from the callback.
    pay();
    EXPECT_EQ(popup, "out_of_coins");
    // Places 1 and 2 hold the eggs 14 and 3. The refused payment must not have taken the third.
    EXPECT_EQ(hatching_places::free_place(), 3);
    hatching_places::place_egg(3, 2);
    tap_on_map(14);
    EXPECT_EQ(popup, "minis_full");
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(pets_world, an_egg_never_waits_longer_than_it_should) {
    hatching_places::place_egg(1, 14);
    auto egg = *hatching_places::read(1);
    // A start in the future would add its lead to the waiting time. Only what is read back counts
    // here, whether storing or reading corrects it.
    egg.start_time += 86400;  // the device's clock was a day ahead
    hatching_places::store(1, egg);
    EXPECT_LE(hatching_places::read(1)->start_time, engine::clock::calendar());
}

TEST_F(pets_world, pages_turn_by_swipes_and_the_key_leads_back) {
    // Gives the back key a room to return to, which the end of this test expects.
    enter("scene_biologyroom");
    visit({});
    drag({400, 290}, {200, 290});
    EXPECT_EQ(pages("achievements").number(), 2);
    // From page 2 the first swipe leads to 1 and the second round to 7. Two taps on the next
    // button then go 7, 1, 2.
    for (int i = 0; i < 2; ++i) drag({200, 290}, {400, 290});
    EXPECT_EQ(pages("achievements").number(), 7) << "before the first comes the last one";
    for (int i = 0; i < 2; ++i) tap_on(*pages("achievements").item<game_object>("page_turner")->item("button_next"));
    EXPECT_EQ(pages("achievements").number(), 2) << "each of two quick taps";
    // A finger that goes down on one egg and up on another has tapped neither, so no popup may
    // open.
    drag({35, 196}, {35, 92}), run(1500);  // from egg to egg
    EXPECT_EQ(popup, "");
    // The second press comes 100 ms after the first, when the way back has begun. It must neither
    // lead past that room nor report an error.
    for (int i = 0; i < 2; ++i) engine::keys::press({"back", true}), run(100);
    run(3000);
    EXPECT_EQ(engine::scenes::current(), "scene_biologyroom");
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(pets_world, a_gift_says_nothing_while_its_last_star_fills) {
    lib_database::inc_minis_qty(18, 3);
    // Set before the scene is entered: it opens at the page of this pet, which is page 2.
    engine::scenes::set_variable("scene_mini_id", 18);
    visit({8, 16, 4}, 3);
    tap({240, 160});
    EXPECT_EQ(popup, "") << "that it opens when all stars shine";
    EXPECT_NE(lib_database::get_mini_reward_status(2), true) << "it isn't full yet";
    run(1500);
    tap({240, 160});
    EXPECT_EQ(lib_database::get_mini_reward_status(2), true);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(pets_world, a_gift_sparkles_only_while_it_fills) {
    for (const bool fills : {true, false}) {
        // Quantities add up over the rounds: 3 in the first, which fills stars, then 4 in the
        // second. A pet has three stars, so the fourth of its kind fills none.
        lib_database::inc_minis_qty(18, fills ? 3 : 1);
        engine::scenes::set_variable("scene_mini_id", 18);
        enter("scene_minis");
        EXPECT_EQ(pages("achievements").page().item<game_object>("gift")->item("trail") != nullptr, fills);
        enter("scene_hall");
    }
}

TEST_F(pets_world, a_full_page_gives_clothes_once) {
    // Page 2 holds the pets 18, 8, 16 and 4 with three stars each. 2 + 3 * 3 makes 11 of 12, and
    // the raise further down brings the last.
    lib_database::inc_minis_qty(18, 2);
    engine::scenes::set_variable("scene_mini_id", 18);
    visit({8, 16, 4}, 3);
    EXPECT_EQ(pages("achievements").number(), 2) << "of the pet that has just come";
    tap({240, 160});
    EXPECT_EQ(popup, "collect_minis") << "one star is missing";

    lib_database::inc_minis_qty(18);
    enter("scene_hall");
    visit({});
    // Good until the next enter(), which builds the pages again.
    const auto& turner = *pages("achievements").item<game_object>("page_turner");
    EXPECT_EQ(pages("achievements").number(), 2) << "where a gift waits";
    EXPECT_TRUE(turner.item("page_mark_2"));
    tap_on(*turner.item("button_next")), run(500);
    tap_on(*turner.item("button_prev"));
    tap({240, 160});                       // while it still slides in
    EXPECT_FALSE(turner.item("page_mark_2"));
    // Reward and dress must be in the file as soon as the gift is tapped, not after its show has
    // ended.
    const engine::json saved = save_file::read();  // the game may be killed here
    EXPECT_EQ(saved["mini_reward"]["2"]["status"], true);
    EXPECT_EQ(saved["owned_items"]["clothes"]["dresses"]["37"]["owned"], true);
    run(6000);
    for (int taps = 0; taps < 4; ++taps) tap({240, 160}), run(450);
    run(3000);
    EXPECT_EQ(engine::scenes::current(), "scene_minis") << "what he has won is looked at first";
    EXPECT_TRUE(pages("achievements").page().item("gift")) << "back on its page";
    EXPECT_NEAR(pages("achievements").page().item("gift")->content_bounds().centre().x, 240, 20) << "in its middle";

    enter("scene_hall");
    visit({});
    turn_page();
    // The gift has been collected, so this tap gives nothing new and leads to the wardrobe
    // instead.
    tap({240, 160});
    run(5000);
    EXPECT_EQ(engine::scenes::current(), "scene_wardrobe");
    const auto pieces = rack_list().pieces(clothes::of("dress"));
    EXPECT_EQ(pieces.front(), 37) << "it is found at once, also at the next visit";
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
