/*
 * Takes packaged food and drink from closed through opened to rubbish. Each add function at the
 * end gives an item its own package with a constant package_kind. eat opens the item and has it
 * brought to the mouth, the kind's feed lets the contents pass into it, and the swallowed callback
 * leads to eaten, which lets the thing fall, closed again or as rubbish, or destroys it. The
 * item's is_full is the shared state: it decides whether anyone can eat, and its saved copy makes
 * an empty package come back as rubbish.
 */
#include <algorithm>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/at_mouth.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

using engine::point;

namespace {

// How one kind is held to the mouth, and what passes into it.
struct package_kind {
    float angle;                           // so far it is tilted there
    int falls;                             // the empty one begins to fall so far below the open one
    // Has to call swallowed once the last of it is in the mouth; without that call eaten never
    // runs, and the package is neither closed again nor turned into rubbish.
    void (*feed)(room_item& package, hero_item& hero, std::function<void()> swallowed);
    bool lasts = false;                    // for several drinks
    bool may_vanish = false;               // in a room that has no bins for it, or as its table says
};

std::string one_of_two(std::string_view sound) {
    return std::string(sound) + std::to_string(engine::random_int(1, 2));
}

// Food in a package: opened at a hero's mouth, emptied, and then plastic rubbish.
class package {
public:
    package(room_item& item, const package_kind& kind) : item_(item), kind_(kind) {
        // A package that was saved as empty becomes rubbish right here, without a fall.
        item.is_full = item.saved_param("is_full", true);
        if (!*item.is_full) become_trash();
        item.eat_this = [this](room_item& eater) { return eat(eater); };
    }

private:
    bool eat(room_item& eater);
    void eaten(hero_item& hero);
    void empty();
    void become_trash();
    void show(std::string_view look);
    bool vanishes() const {
        return kind_.may_vanish && (!item_.params.def.empty() || item_.properties.value("destroy_on_eat", false));
    }

    room_item& item_;
    // A reference is enough, since the kinds are constants that last as long as the program.
    const package_kind& kind_;
    // Goes up with each accepted eat and isn't saved, so the chances in last_drink start afresh
    // with a new package object.
    int drinks_ = 0;                       // of this visit
};

// Compares only the beginning of the name: "opened" shows opened, opened_b and opened_f together
// and hides closed, item and trash. Parts that an item lacks are skipped, so all kinds can share
// the list.
void package::show(std::string_view look) {
    for (auto part : {"closed", "opened", "opened_b", "opened_f", "item", "trash"})
        if (auto* picture = item_.item(part)) picture->visible = std::string_view(part).starts_with(look);
}

// Answers false for an eater that is no hero and for a package that isn't full; an is_full without
// a value counts as not full.
bool package::eat(room_item& eater) {
    hero_item* hero = eater.as_hero();
    if (!hero || item_.is_full != true) return false;
    ++drinks_;
    // A single portion is emptied and saved as empty before the feeding starts, so it can't be
    // eaten twice. What lasts for several drinks is decided in eaten.
    if (!kind_.lasts) empty();
    show("opened");
    // The call above has hidden the food too, because "item" doesn't begin with "opened".
    if (auto* food = item_.item("item")) food->visible = true;
    const at_mouth::opening lip{item_.part(item_.item("opened_f") ? "opened_f" : "opened")};  // where that is anchored
    at_mouth::bring(item_, *hero, item_.part("bag"), lip, kind_.angle,
                    [this, hero] { kind_.feed(item_, *hero, [this, hero] { eaten(*hero); }); });
    // Leaves the saved state at once, while the item itself is still needed until eaten destroys
    // it.
    if (vanishes()) item_.room_ref->remove_from_state(item_);
    return true;
}

// Changes the flags and the saved value but not the look, so that the package still appears opened
// while it is at the mouth.
void package::empty() {
    item_.is_food = false;
    item_.was_food = true;
    item_.is_full = false;
    item_.save_param("is_full", false);
}

// A fresh box is never emptied by its first drink.
bool last_drink(int drinks) {
    // In percent: 0 for the first drink, 50 for the second, 75 from the third on. The comparison
    // is strict and the random number is at least 1, so a chance of 0 never wins.
    const int chance = drinks == 1 ? 0 : drinks == 2 ? 50 : 75;
    return chance > engine::random_int(1, 100);
}

void package::eaten(hero_item& hero) {
    hero.character.start_chewing();
    if (vanishes()) {
        // finished still gets the item by reference, so it has to come before destroy_item, after
        // which the function leaves at once.
        item_.room_ref->feeding.finished(hero, item_);
        return hero.destroy_item(item_.idx);
    }
    if (kind_.lasts && last_drink(drinks_)) empty();
    const bool is_trash = !*item_.is_full;
    // Measured while the opened look and the tilt are still there; the lines below change both,
    // and the new picture is measured only after that.
    const point open = item_.part(item_.item("opened_f") ? "opened_f" : "opened").content_bounds().centre();
    if (is_trash) become_trash();
    else show("closed");
    item_.part("bag").rotation = 0;

    const point now = item_.part(is_trash ? "trash" : "closed").content_bounds().centre();
    const point origin = item_.to_content({});
    const auto full = std::exchange(item_.is_full, false);  // nobody drinks again while it falls
    // Shifts the item so that the new picture begins its fall about where the opened one was seen.
    // With open.x 300, now.x 280 and origin.x 250 it starts at 270, plus 1 to 5 by chance;
    // downwards the kind's falls is added, 45 for a snack bag.
    at_mouth::let_fall(item_, hero, {open.x + origin.x - now.x + float(engine::random_int(1, 5)),
                                     open.y + origin.y - now.y + float(kind_.falls)});
    item_.is_full = full;
}

// Runs from the constructor as well as from eaten, so it sets the food flags itself and doesn't
// rely on empty having been called.
void package::become_trash() {
    show("trash");
    if (auto* flat = item_.item("trash_shadow")) {
        item_.part("shadow").visible = false;
        flat->visible = true;
        item_.layer("shadow")->insert(*flat);  // so that it follows the fall
    }
    item_.is_food = false;
    item_.was_food = true;
    // sorting_bins compares this with its own list, where trash_plastic belongs to the second bin.
    item_.properties["kind"] = "trash_plastic";
    item_.pick_sound.names = {"trash_pickup"};
    item_.drop_sound.names = {"trash_drop"};
    item_.hold_skin_name = item_.properties.value("trash_hold_skin_name", "");
}

// ---- what passes into the mouth ----

constexpr double crumb_flight = 400, gingerbread_flight = 300;  // ms

point mouth_in(const engine::display_object& part, const hero_item& hero) { return part.to_local(at_mouth::of(hero)); }

// Five crumbs start 125 to 200 ms apart and fly 400 ms each. The last one starts after 500 to 800
// ms, so swallowed comes after 900 to 1200 ms.
void feed_crumbs(room_item& bag, hero_item& hero, std::function<void()> swallowed) {
    sounds::play_sound(one_of_two("character_chips_eat_"));
    engine::group& inside = *bag.layer("bag");
    auto& front = bag.part<engine::picture>("opened_f");
    // Has to be there and to hold at least one entry, since the index below is drawn from 0 to
    // size - 1.
    const engine::json& kinds = bag.properties.at("particle_def");
    const point mouth = mouth_in(inside, hero);
    auto jitter = [] { return float(engine::random_int(0, 5)); };
    double delay = 0;
    for (int i = 1; i <= 5; ++i) {
        const auto& kind = kinds.at(engine::random_int(0, int(kinds.size()) - 1));
        const std::string name = "particle_" + std::to_string(i);
        auto& crumb = bag.add_item<engine::image>(name, inside, kind.at("image").get<std::string>(),
                                                  kind.at("width").get<float>(), kind.at("height").get<float>());
        // Goes from the front picture to content coordinates and from there into the layer, where
        // the crumb and the mouth point are measured too.
        const point from = inside.to_local(front.to_content({-jitter(), 10 + jitter()}));
        crumb.x = from.x, crumb.y = from.y;
        crumb.rotation = float(engine::random_int(1, 360));
        // Stays invisible until its own delay is over; on_start then fades it in.
        crumb.alpha = 0;
        auto appear = [&crumb] { engine::start_transition(crumb, {.alpha = 1, .time = 25}); };
        // Only the fifth crumb carries swallowed. All fly equally long and the delays rise, so it
        // is the last to arrive.
        bag.create_transition(name, crumb, {.x = mouth.x, .y = mouth.y, .x_scale = 0.4f, .y_scale = 0.4f,
                                            .time = crumb_flight, .delay = delay, .on_start = appear,
                                            .on_complete = [&bag, name, then = i == 5 ? swallowed : nullptr] {
                                                bag.destroy_item(name);
                                                if (then) then();
                                            }});
        delay += engine::random_int(125, 200);
    }
    front.to_front();                      // they come out from behind it
}

void feed_drops(room_item& can, hero_item& hero, std::function<void()> swallowed) {
    sounds::play_sound(one_of_two("character_water_drink_"));
    const engine::json& tint = can.properties.at("particle_def");
    // Red, green and blue are given from 0 to 255 and divided here, so 51 becomes 0.2; the alpha
    // below is taken as it stands.
    auto part = [&](const char* key) { return tint.at(key).get<float>() / 255; };
    const engine::colour colour{part("r"), part("g"), part("b"), tint.value("a", 1.0f)};
    const auto& lid = can.part("bag");  // it turns about its lid, or the foot of its straw
    at_mouth::pour(
        can, hero, colour,
        [&](int) {
            // Spreads the drops in tenths, from -1 to 1 about the lid's origin.
            return lid.to_content({float(engine::random_int(-10, 10)) / 10, 0});
        },
        std::move(swallowed));
}

void feed_milk(room_item& box, hero_item& hero, std::function<void()> swallowed) {
    hero.character.start_drinking();
    feed_drops(box, hero, std::move(swallowed));
}

// The food flies in one piece: it is the picture "item" that eat has made visible, not a new one
// as with crumbs.
void feed_gingerbread(room_item& sack, hero_item& hero, std::function<void()> swallowed) {
    sounds::play_sound(one_of_two("character_chips_eat_"));
    const point mouth = mouth_in(*sack.layer("bag"), hero);
    sack.create_transition("eat_item", sack.part("item"),
                           {.x = mouth.x, .y = mouth.y, .x_scale = 0.5f, .y_scale = 0.5f,
                            .time = gingerbread_flight, .on_complete = std::move(swallowed)});
}

// The milk box is the only one for several drinks, the gingerbread bag the only one that may
// vanish.
constexpr package_kind snack_bag{70, 45, feed_crumbs}, soda_can{60, 30, feed_drops}, milk_box{10, 15, feed_milk, true},
    gingerbread_bag{40, 45, feed_gingerbread, false, true};

}  // namespace

void add_food_bag_functions(room_item& bag) { bag.own<package>(bag, snack_bag); }
void add_soda_can_functions(room_item& can) { can.own<package>(can, soda_can); }
void add_milk_box_functions(room_item& box) { box.own<package>(box, milk_box); }
void add_gingerbread_bag_functions(room_item& sack) { sack.own<package>(sack, gingerbread_bag); }

}  // namespace cafeteria
