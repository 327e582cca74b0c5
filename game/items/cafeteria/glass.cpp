/*
 * Runs a glass through filling, icing and drinking. The contents are held in drink_ and the item's
 * has_ice, and also saved with the item; the pictures of the drinks and cubes are moved and hidden
 * to match. Filling and icing set busy first and clear it when their animation ends, and stands()
 * is false in between. Drinking clears the contents as soon as it starts, while the pictures
 * follow until finish() lets the glass fall. At the end are the helpers for whatever holds a glass
 * to fill it.
 */
#include "game/items/cafeteria/glass.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/at_mouth.hpp"
#include "game/items/common/chain.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/lib_easings.hpp"

namespace cafeteria {

using engine::point;
namespace easings = engine::easings;

namespace {

struct drink {
    std::string_view name;
    engine::colour drops;
};
constexpr float part(int of_255) { return float(of_255) / 255; }
constexpr drink drinks[] = {{"water", {part(235), part(244), part(246), 0.9f}},
                            {"juice", {part(254), part(203), part(41), 0.9f}},
                            {"tea", {part(145), part(209), part(48), 0.9f}},
                            {"chocolate", {part(199), part(141), part(88), 0.9f}}};

// y grows downwards, so a drink sinks by 26.1 to vanish.
constexpr float full = 0, empty = 26.1f;   // y of the drinks' pictures
constexpr float spout = -25.5f, above_rim = -20;  // y in the middle of the glass
constexpr point floating{0, 9};            // the place of the cube that swims …
constexpr float tilt = 65;                 // of the whole glass, at a mouth
constexpr float leaning = 30;              // … and its angle

const drink* find(std::string_view name) {
    const auto* found = std::ranges::find(drinks, name, &drink::name);
    return found == std::end(drinks) ? nullptr : found;
}

}  // namespace

// The cubes' places are read before anything moves them, because lay() and fill_ice() return to
// them later.
glass::glass(room_item& item) : item_(item), middle_(*item.layer("middle")) {
    for (auto name : {"ice_1", "ice_2", "ice_3"}) {
        auto& picture = item.part(name);
        cubes_.push_back({&picture, picture.x, picture.y, picture.rotation});
    }
    const auto kept = item.saved_param<std::string>("is_full", "");
    // A saved name that is not among the drinks counts as none, since drink_up() uses what find()
    // returns without a check.
    keep(find(kept) ? kept : "", item.saved_param("has_ice", false));
    show_drink();
    if (item.has_ice) {
        // An empty glass shows all three cubes; in a drink only the topmost is seen, afloat.
        for (const cube& ice : cubes_) ice.picture->visible = drink_.empty() || &ice == &cubes_.back();
        if (!drink_.empty()) {
            auto& last = *cubes_.back().picture;
            last.x = floating.x, last.y = floating.y;
            rock();
        }
    }
    item.eat_this = [this](room_item& eater) { return empty_into(eater); };
    item.eat_instead_of_hold = [this] { return item_.is_full == true || item_.has_ice; };
}

// Doesn't save: the constructor passes in what was just loaded, and the others save for
// themselves.
void glass::keep(const std::string& drink, bool ice) {
    drink_ = drink;
    item_.is_full = !drink.empty();
    item_.has_ice = ice;
}

void glass::show_drink() {
    for (const drink& one : drinks)
        for (auto side : {"_back", "_front"}) {
            auto& picture = item_.part(std::string(one.name) + side);
            picture.alpha = one.name == drink_ ? 1 : 0;
            // The height is reset for hidden drinks too, as drinking leaves them at the bottom.
            picture.y = full;
        }
}

void glass::move_drink(const std::string& drink, const engine::transition_params& how) {
    for (auto side : {"_back", "_front"})
        item_.create_transition("drink" + std::string(side), item_.part(drink + side), how);
}

// ---- filling ----

bool glass::stands() const { return !item_.busy && !item_.transitions["drop"].running(); }

void glass::fill(const std::string& drink, stream from) {
    // Doesn't ask stands() itself, so the caller has to.
    item_.busy = true;
    pour_in(drink, from);
    for (auto side : {"_back", "_front"}) {
        auto& picture = item_.part(drink + side);
        picture.to_front();
        // In an empty glass the drink rises from the bottom at full strength. Otherwise it is
        // already at full height and fades in over the old one, which the same transition covers.
        if (drink_.empty()) picture.alpha = 1, picture.y = empty;
    }
    move_drink(drink, {.y = full, .alpha = 1, .time = fill_time, .shape = easings::in_sine});
    // The upper two cubes move to the middle, 6 and 9 lower than in an empty glass. They end at
    // 700 + 200 = 900 and 700 + 300 = 1000 ms, in time for the last to be tipped when the timer
    // fires.
    const bool ice_rises = drink_.empty() && item_.has_ice;
    if (ice_rises)
        for (int i : {1, 2})
            item_.create_transition("ice_" + std::to_string(i), *cubes_[i].picture,
                                    {.x = 0, .y = cubes_[i].y + float(3 * (i + 1)), .time = 100.0 * (i + 1),
                                     .delay = 700, .shape = easings::in_sine});
    item_.create_timer("fill", fill_time, [this, drink, ice_rises] {
        if (drink != drink_) {
            keep(drink, item_.has_ice);
            item_.save_param("is_full", drink);
        }
        // Hides the old drink only now that the new one covers it.
        show_drink();
        if (ice_rises) tip_last_cube();
        item_.busy = false;
    });
}

// The stream reaches down to the floor, or to what is in the glass, and gets shorter as that rises.
void glass::pour_in(const std::string& drink, stream from) {
    const std::string sheet = "images/rooms/cafeteria/drink_machine/flow_" + drink;
    constexpr float to_floor = 0.9f, to_drink = 0.4f;
    item_.destroy_item("flow");
    const image_def own{.sprite_data = sheet + ".json", .image = sheet + ".png"};
    // Either borrows the look of the machine's own stream or loads the drink's sheet.
    auto& flow = from.like ? middle_.add<engine::sprite>(from.like->sheet(), from.like->sequences())
                           : dynamic_cast<engine::sprite&>(add_image(own, middle_));
    item_.items["flow"] = flow;
    flow.play();
    // Anchored at its top, the stream hangs from the spout, and y_scale alters only how far down
    // it reaches.
    flow.anchor_y = 0, flow.y = spout + from.offset_y;
    flow.alpha = 0;
    flow.y_scale = drink_.empty() ? 0.1f : to_drink;
    // It grows for 250 ms, waits 500 and shrinks for 250, which makes up the 1000 ms of fill_time.
    if (drink_.empty())
        create_chain(item_, "flow", flow,
                     {{.y_scale = to_floor, .time = 250}, {.y_scale = to_drink, .time = 250, .delay = 500}});
    create_chain(item_, "flow_alpha", flow, {{.alpha = 1, .time = 150}, {.alpha = 0, .time = 100, .delay = 800}});
}

// ---- ice ----

void glass::fill_ice() {
    if (!stands()) return;
    item_.busy = true;
    // busy is already set here, and add_one_cube() clears it when its cube is gone.
    if (item_.has_ice) return add_one_cube();
    sounds::play_sound("fridge_ice_dispense");
    keep(drink_, true);
    item_.save_param("has_ice", true);
    for (int i = 0; i < int(cubes_.size()); ++i) {
        // In a drink the cubes above the first go to the middle and lower, to the same places as
        // when a drink is poured over ice.
        const bool sinks = !drink_.empty() && i > 0;
        const point to{sinks ? 0 : cubes_[i].x, cubes_[i].y + (sinks ? float(3 * (i + 1)) : 0)};
        auto& picture = *cubes_[i].picture;
        picture.x = 0, picture.y = above_rim;
        picture.rotation = 0;
        picture.set_scale(0.75f);
        auto landed = [this] {
            if (!drink_.empty()) tip_last_cube();
            item_.busy = false;
        };
        // Time grows with the depth of the fall, 10 ms a point, and each cube starts 150 ms after
        // the one before. Only the last one carries the callback, so busy is cleared once.
        item_.create_transition("ice_" + std::to_string(i), picture,
                                {.x = to.x, .y = to.y, .rotation = cubes_[i].rotation, .x_scale = 1, .y_scale = 1,
                                 .time = 10 * double(to.y - above_rim), .delay = 150.0 * i, .shape = easings::in_sine,
                                 .on_start = [&picture] { picture.visible = true; },
                                 .on_complete = i + 1 == int(cubes_.size()) ? std::function<void()>(landed) : nullptr});
    }
}

// There is ice enough: this one sinks behind the others and is gone.
void glass::add_one_cube() {
    constexpr float bottom = 13;
    sounds::play_sound("fridge_ice_single");
    auto& one = item_.part("ice_back");
    one.x = 0, one.y = above_rim;
    one.alpha = 1;
    one.set_scale(0.75f);
    one.rotation = float(engine::random_int(-25, 25));
    // From -20 to 13 makes 330 ms. The fade starts at 280 and ends at 380, so the cube vanishes
    // just after it lands.
    const double time = 10 * double(bottom - above_rim);
    item_.create_transition("ice_back", one, {.y = bottom, .x_scale = 0.95f, .y_scale = 0.95f, .time = time,
                                              .shape = easings::in_sine});
    item_.create_transition("ice_gone", one, {.alpha = 0, .time = 100, .delay = time - 50, .shape = easings::in_sine,
                                              .on_complete = [this] { item_.busy = false; }});
}

// Puts a swallowed cube back where it lies in an empty glass, hidden, ready for the next ice.
void glass::lay(const cube& ice) {
    ice.picture->visible = false;
    ice.picture->x = ice.x, ice.picture->y = ice.y;
    ice.picture->rotation = ice.rotation;
    ice.picture->set_scale(1);
}

void glass::tip_last_cube() {
    // Tipping and rocking share the name "ice_swims", so that swallow_ice() can stop whichever is
    // running.
    create_chain(item_, "ice_swims", *cubes_.back().picture,
                 {{.x = floating.x, .y = 5, .rotation = 50, .time = 200, .shape = easings::out_sine},
                  {.y = floating.y, .rotation = 40, .time = 200, .shape = lib_easings::myOutBounceOnce,
                   .on_complete = [this] { rock(); }}});
}

void glass::rock() {
    constexpr double swing = 1500;
    std::vector<engine::transition_params> swings = {
        {.rotation = leaning + 5, .time = swing, .shape = easings::out_sine},
        {.rotation = leaning, .time = swing, .shape = easings::in_sine},
        {.rotation = leaning - 5, .time = swing, .shape = easings::out_sine},
        {.rotation = leaning, .time = swing, .shape = easings::in_sine}};
    // Glasses that are found together don't rock together.
    if (item_.room_ref->loading) std::rotate(swings.begin(), swings.begin() + engine::random_int(0, 3), swings.end());
    // The angle runs 35, 30, 25, 30 in 6 seconds, over and over. Rotating the list changes where
    // the round begins but not its order.
    create_chain(item_, "ice_swims", *cubes_.back().picture, std::move(swings), true);
}

// ---- drinking ----

bool glass::empty_into(room_item& eater) {
    hero_item* hero = eater.as_hero();
    // Refuses an eater who is not a hero, and a glass with neither drink nor ice.
    if (!hero || !item_.eat_instead_of_hold()) return false;
    const auto& side = item_.part<engine::picture>("back");
    at_mouth::bring(item_, *hero, item_.part("glass"), {side, {0.42f * side.w, -0.42f * side.h}}, tilt,
                    [this, hero] { drink_up(*hero); });
    return true;
}

void glass::drink_up(hero_item& hero) {
    auto done = [this, &hero] { finish(hero); };
    if (drink_.empty()) {
        // Ice alone ends the draught itself: the third cube starts after 170 ms and is gone at
        // 570.
        swallow_ice(hero, 85, done);
    } else {
        // No callback here, as the pouring below calls done, and finish() must run once. At 325 ms
        // apart the cubes are gone after 1050 ms, within the 1150 the drink takes to sink.
        if (item_.has_ice) swallow_ice(hero, 325, {});
        hero.character.start_drinking();
        sounds::play_sound("character_water_drink_" + std::to_string(engine::random_int(1, 2)));
        move_drink(drink_, {.y = empty, .time = 1150, .shape = easings::in_sine});
        const auto& back = item_.part<engine::picture>("back");
        at_mouth::pour(item_, hero, find(drink_)->drops, [&](int drop) {
            // Each further drop starts 0.03 of the height lower, beginning at 0.15 above the
            // middle, as the drink goes down.
            const point from{float(engine::random_int(-10, 10)) / 10, (0.03f * float(drop) - 0.15f) * back.h};
            return back.to_content(from);
        }, done);
    }
    // Must come after the steps above, which still read drink_ and has_ice. The saved state is
    // cleared without waiting for the animation.
    keep("", false);
    item_.save_param("is_full", nullptr);
    item_.save_param("has_ice", nullptr);
}

void glass::swallow_ice(hero_item& hero, double pause, std::function<void()> swallowed) {
    // The cubes are moved in the coordinates of middle_, so the mouth is converted to them.
    const point mouth = middle_.to_local(at_mouth::of(hero));
    // The rocking repeats without end and would go on turning the cube on its way to the mouth.
    item_.cancel_transition("ice_swims");
    // From the top down: cube 2 leaves at once and cube 0 last, which is why cube 0 carries the
    // callback.
    for (int i = int(cubes_.size()) - 1; i >= 0; --i) {
        auto& picture = *cubes_[i].picture;
        // In a drink the lower cubes may have been hidden since the glass was loaded.
        picture.visible = true;
        item_.create_transition("ice_" + std::to_string(i), picture,
                                {.x = mouth.x, .y = mouth.y, .x_scale = 0.4f, .y_scale = 0.4f, .time = 400,
                                 .delay = pause * double(int(cubes_.size()) - 1 - i),
                                 .on_complete = [this, i, then = i == 0 ? swallowed : nullptr] {
                                     lay(cubes_[i]);
                                     if (then) then();
                                 }});
    }
}

void glass::finish(hero_item& hero) {
    hero.character.end_drinking();
    // drink_ is empty by now, so this hides the sunken drink and resets its height.
    show_drink();
    auto& whole = item_.part("glass");
    const point tilted = whole.content_bounds().centre();
    whole.rotation = 0;
    const point upright = whole.content_bounds().centre(), foot = item_.to_content({});
    // Setting the picture upright shifts its centre. The item starts its fall displaced by the
    // same amount: if the tilted centre was 10 further right, so is the foot, and the glass
    // doesn't jump.
    at_mouth::let_fall(item_, hero, {foot.x + tilted.x - upright.x, foot.y + tilted.y - upright.y});
}

void add_glass_functions(room_item& item) { item.own<glass>(item); }

// ---- where glasses are filled ----

room_item* glass_in(const room_item& stand) {
    // Goes by what the item owns, not its name, and gives null when no glass is there.
    for (const auto& [name, part] : stand.items)
        if (auto* held = dynamic_cast<room_item*>(part.get()); held && held->owned<glass>()) return held;
    return nullptr;
}

void add_glass_stand(room_item& stand) {
    stand.on_insert = [] { return insert_place{.drop_easing = lib_easings::myOutBounceTwice, .drop_time = 400}; };
    // The stand's own layer decides what is drawn in front of the glass and what behind it.
    stand.after_insert = [&stand](room_item& held) { stand.layer("glass")->insert(held); };
    stand.cant_insert = [&stand] { return !stand.is_empty(); };
}

}  // namespace cafeteria
