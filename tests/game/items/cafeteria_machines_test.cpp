// The kitchen of the cafeteria: what its machines give, what they keep, and what is never lost in them.
#include <gtest/gtest.h>

#include "game/items/cafeteria/food.hpp"
#include "game/particles/lib_pyrrix.hpp"
#include "game/particles/load.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_decoration.hpp"
#include "tests/game/visiting.hpp"

using namespace cafeteria;

namespace {

// Plays with the kitchen's machines by taps, drags and insertions, then compares what they show
// with what the room has saved. The fixture enters the cafeteria with a hero before each test.
// Things are looked up by name and given time with run, so that pouring, throwing and payments can
// finish before they are checked. Several tests leave with come_back and look the things up again,
// which shows what was saved and not merely what was on the screen.
class cafeteria_machines : public visiting {
protected:
    cafeteria_machines() { visit_with_hero("cafeteria", {560, 120}); }
    // The item leaves the room's drag before the container is offered it. ASSERT_TRUE ends only
    // this helper: after a refusal the item is neither saved nor given time, and the calling test
    // goes on.
    void put_into(room_item& container, room_item& item) {
        item.room_ref->drag.take_out(item, true);
        ASSERT_TRUE(container.insert_item(item, insert_request()));
        if (!item.dont_save_me) item.save();
        run(1000);
    }
    // The item is brought into view before the part is measured, so the tap lands where the part
    // stands now.
    void tap_part(std::string_view item, std::string_view part) {
        see(thing(item));
        tap(thing(item).item(part)->content_bounds().centre());
    }
    // A larger y lies nearer to the front, so the first item must stand strictly lower in the
    // content than the other; equal heights don't count.
    static bool seen(const room_item& item, const room_item& beside) {
        return item.to_content({}).y > beside.to_content({}).y;
    }
};

TEST_F(cafeteria_machines, a_drink_keeps_until_somebody_drinks_it) {
    room_item& glass = thing("glass_1");
    put_into(thing("water_cooler"), glass);
    tap_part("water_cooler", "touch_chocolate");
    run(1500);
    EXPECT_EQ(glass.is_full, true);

    come_back();
    room_item& found = thing("glass_1");
    EXPECT_TRUE(found.parent_obj == &thing("water_cooler"));
    EXPECT_EQ(found.part("chocolate_back").alpha, 1);
    EXPECT_EQ(found.part("chocolate_back").y, 0);

    room_item& hero = thing("character_1");
    see(hero);
    // mouth_pos is relative to the hero, so to_content turns it into a point the finger can reach.
    drag(found.content_bounds().centre(), hero.to_content(hero.as_hero()->character.mouth_pos), 500);
    run(400);
    EXPECT_TRUE(found.is_inside(hero));
    run(3000);
    // The first pass checks the glass right after the drink, the second what was loaded again. An
    // emptied glass that wasn't saved would pass once and fail then.
    for (int visit = 0; visit < 2; ++visit) {
        EXPECT_EQ(thing("glass_1").is_full, false);
        EXPECT_EQ(thing("glass_1").part("chocolate_back").alpha, 0);
        EXPECT_TRUE(seen(thing("glass_1"), thing("character_1")));
        come_back();
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(cafeteria_machines, the_middle_tap_pours_what_its_buttons_say) {
    put_into(thing("water_cooler"), thing("glass_1"));
    // The glass is not emptied between the rounds, so chocolate must show although tea came first.
    // The type is std::string because "touch_" + drink wouldn't compile with two plain literals.
    for (std::string drink : {"tea", "chocolate"}) {
        tap_part("water_cooler", "touch_" + drink);
        run(1500);
        tap_part("water_cooler", "touch_rect_3");
        run(1500);
        EXPECT_EQ(thing("glass_1").part(drink + "_back").alpha, 1);
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(cafeteria_machines, the_glass_under_the_ice_outlives_its_fridge) {
    room_wrapper& wrapper = *rooms::current()->wrapper();
    // Edit mode lasts only for the replacement, so the touches that follow play with the new
    // fridge.
    auto decorate = [&](int look) {
        wrapper.edit_mode = true;
        replace_item(room(), "fridge", look);
        wrapper.edit_mode = false;
    };
    decorate(3);
    put_into(thing("fridge_ice"), thing("glass_2"));
    tap_part("fridge", "door_button");
    run(1500);
    EXPECT_TRUE(thing("glass_2").has_ice);
    EXPECT_NE(thing("fridge").is_opened, true) << "the button doesn't open the door";

    decorate(1);
    EXPECT_EQ(room().find("fridge_ice"), nullptr);
    // Its holder went away with the old fridge. The glass must therefore have no parent, yet stand
    // on the stage, and its saved params must still know the ice.
    const room_item& glass = thing("glass_2");
    EXPECT_TRUE(glass.parent_idx.empty());
    EXPECT_TRUE(glass.on_stage());
    EXPECT_TRUE(room().get_state("glass_2")["params"]["has_ice"]);
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(cafeteria_machines, bins_keep_what_belongs_in_them) {
    room_item& bottle = thing("trash_10");
    auto throw_into = [&](std::string_view bin) {
        bottle.x = thing(bin).x, bottle.y = thing(bin).y - 90;
        put_into(thing(bin), bottle);
        run(1500);
    };
    // A wrong bin takes the bottle too, as put_into expects insert_item to succeed; it must be out
    // again once both runs are over.
    for (auto wrong : {"bin1", "bin3"}) {
        throw_into(wrong);
        // Comparing addresses proves that it is the same bottle and not a new one of that name.
        // The ASSERT guards the checks below, which read it.
        ASSERT_EQ(room().find("trash_10"), &bottle);
        EXPECT_TRUE(seen(bottle, thing("bin"))) << "it lies in front of them";
        EXPECT_TRUE(room().get_state("trash_10").contains("position"));
    }
    throw_into("bin2");
    for (int visit = 0; visit < 2; ++visit) {
        EXPECT_EQ(room().find("trash_10"), nullptr);
        EXPECT_NE(room().find("trash_1"), nullptr);
        come_back();
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(cafeteria_machines, a_sorting_bin_stays_open_while_waste_is_held_over_it) {
    see(thing("bin"));
    finger(engine::touch_phase::began, thing("trash_9").content_bounds().centre());
    for (auto bin : {"bin1", "bin2", "bin3"}) {
        const engine::point over = thing(bin).to_content({0, -100});
        finger(engine::touch_phase::moved, {over.x, over.y - 10});
        // The finger moves by one unit and never lifts. The bin must hold through 4 × 300 = 1200
        // of this, not just open on arrival.
        for (float trembling : {0, 1, 0, 1}) {
            finger(engine::touch_phase::moved, {over.x, over.y + trembling});
            run(300);
            EXPECT_TRUE(thing(bin).bin_force_opened) << bin;
        }
    }
    finger(engine::touch_phase::ended, thing("bin3").to_content({0, -100}));
}

TEST_F(cafeteria_machines, a_token_buys_one_snack_while_there_are_some) {
    auto pay = [] {
        see(thing("coin_bowl"));
        const engine::point bowl = thing("coin_bowl").content_bounds().centre();
        finger(engine::touch_phase::began, bowl);
        // Short steps upwards lead the token out of the bowl before the finger jumps to the slot.
        for (float up : {4, 8, 12}) finger(engine::touch_phase::moved, {bowl.x, bowl.y - up});
        const engine::point slot = thing("vending_machine").to_content({76, -110});
        for (auto phase : {engine::touch_phase::moved, engine::touch_phase::ended}) finger(phase, slot);
        run(800);
    };
    const int most = 5;
    for (int bought = 1; bought <= most; ++bought) {
        pay();
        // Paid but not yet spent: the token must outlast two changes of the machine's look and a
        // new visit, or the taps below would give nothing.
        if (bought == 1) {
            decorate(true);
            for (int look : {2, 1}) replace_item(room(), "vending_machine", look);
            decorate(false), come_back();
        }
        const auto& cans = thing("vending_machine").part("food_soda_1");
        // Two taps on one token may raise the counter by one only: after the third payment it
        // reads 3, not 4.
        for (int twice = 0; twice < 2; ++twice) tap(see(cans));
        run(800);
        EXPECT_EQ(get_food_counter(thing("vending_machine"), "food_soda_1"), bought);
    }
    auto& cans = thing("vending_machine").part("food_soda_1");
    EXPECT_FALSE(cans.visible);
    auto sold = [] {
        std::vector<room_item*> found;
        for (const auto& [name, item] : game_object::named<engine::ref<room_item>>(room().items_array))
            if (name.starts_with("food_soda_1_")) found.push_back(item.get());
        return found;
    };
    // This token is paid while the machine is empty and must wait in it. Removing one can leaves 4
    // and fills the shelf again, and the tap then makes 5 without another payment.
    pay();
    room().destroy_and_remove_item(*sold().front());
    EXPECT_TRUE(cans.visible);
    tap(cans.content_bounds().centre());
    EXPECT_EQ(sold().size(), most);
    for (const room_item* can : sold()) EXPECT_EQ(can->x_scale, cans.x_scale) << "also while its picture grows back";
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(cafeteria_machines, who_washes_has_foam_of_his_own) {
    particles::load();
    hero_item &washes = *room().heroes.find(1), &other = invite(2, 700, 120);
    const auto foams = [] { return lib_pyrrix::EmitterIsActive("E_DISH_PARTICLES_1"); };
    see(washes);
    washes.character.set_animation_mode("dish_washing");
    // Waits for at most 200 × 50 = 10000 and stops as soon as the foam appears. The emitter is
    // asked for by its name alone, so the other hero's new animation must not switch it off.
    for (int i = 0; i < 200 && !foams(); ++i) run(50);
    other.character.set_animation_mode("dance"), run(50);
    EXPECT_TRUE(foams());
    finger(engine::touch_phase::began, washes.content_bounds().centre());
    finger(engine::touch_phase::moved, {240, 60}), run(100);
    EXPECT_FALSE(foams()) << "and leaves it where he is lifted off";
}

TEST_F(cafeteria_machines, what_was_switched_stays_so) {
    EXPECT_TRUE(thing("stove").is_on) << "there is a pan on it";
    for (auto name : {"stove", "tv", "sink"}) thing(name).turn(!thing(name).is_on);
    put_into(thing("sink_bar"), thing("pan"));
    // The pan comes back to the stove before the stove is turned off, so the saved switch has to
    // win over the pan lying on it.
    put_into(thing("stove"), thing("pan"));
    thing("stove").turn(false);
    come_back();
    EXPECT_FALSE(thing("stove").is_on);
    EXPECT_FALSE(thing("tv").is_on);
    EXPECT_TRUE(thing("sink").is_on);
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
