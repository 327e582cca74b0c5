/*
 * Builds the lab's table and serves the stations on it: tells them whether something carried has
 * reached its target, and clears away what has been used. Each station gets the table itself, and
 * through it they share the hints, the busy flag and the pot. The points that the tests take are
 * in the table's own coordinates, as place_of() gives them.
 */
#include "game/minigames/potion_making/lab_table.hpp"

#include "engine/scenes.hpp"
#include "game/frame/heading.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/minigames/potion_making/cart.hpp"
#include "game/minigames/potion_making/extractor.hpp"
#include "game/minigames/potion_making/mortar.hpp"
#include "game/minigames/potion_making/pot.hpp"
#include "game/minigames/potion_making/steamer.hpp"

namespace potion_making {

lab_table::lab_table(const recipe_def& recipe) : recipe(recipe) {
    for (const char* name : {"desk_layer", "front_desk_layer", "cart_layer"}) add_layer(name);
    furnish(*this, "table");
    add_station<extractor>("device_2");
    hint.show_by("device_3", add_station<steamer>("device_3"));
    pot_ = add_station<potion_making::pot>("device_4");
    hint.show_by("device_1", add_station<mortar>("device_1"));
    if (tavrin_settings.debug && engine::scenes::variable("debug_cooking_skipped") == true) skip_to_cooking();
    else add_item<cart>("cart", *layers["cart_layer"], *this);
}

// For developers who want to see a show again and again.
void lab_table::skip_to_cooking() {
    // The pot goes on to cooking after its third fill, whichever devices they come from, so each
    // device is poured once, in no time.
    for (int number = 1; number <= 3; ++number) {
        device_for(number).visible = false;
        pot_->fill(0, number);
    }
    // This is where move_to_middle() would bring it, so that move still runs but covers no
    // distance.
    pot_->x = 50;
}

template <class T>
T& lab_table::add_station(const char* name) {
    T& made = add_item<T>(name, *layers["desk_layer"], *this);
    const auto at = place("places", name);
    made.x = at.x, made.y = at.y;
    return made;
}

device& lab_table::device_for(int ingredient) const {
    return *item<device>("device_" + std::to_string(ingredient));
}

bool lab_table::is_at(engine::point here, std::string_view drop_point) const {
    return distance(here, place("drop_points", drop_point)) < table("reach").get<float>();
}

// The bounds are in content coordinates, so the point has to be converted from the table's first.
bool lab_table::is_on(engine::point here, const engine::display_object& taker) const {
    return taker.content_bounds().contains(to_content(here));
}

bool lab_table::is_on_pot(engine::point here) const { return is_on(here, *pot_->item("pot_back")); }

void lab_table::put_away(game_object& used, std::string_view name, std::function<void()> behind) {
    // The callbacks below keep a reference to this definition, so it must stay loaded until the
    // object has landed.
    const auto& way = table("put_away").at(std::string(name));
    // A part that the definition lacks is left out. "lift" has to be there, though: the lowering
    // and `behind` hang on its end.
    const auto move = [&way, &used](const char* part, engine::easing shape, std::function<void()> then = {}) {
        if (!way.contains(part)) return;
        auto how = motion(way.at(part));
        how.shape = std::move(shape), how.on_complete = std::move(then);
        used.create_transition(part, used, std::move(how));
    };
    used.touch = nullptr, used.touchable = false;
    layers["front_desk_layer"]->insert_in_place(used);
    if (auto* shadow = used.item("device_shadow"))
        engine::start_transition(*shadow, {.x_scale = 0.6f, .y_scale = 0.6f, .time = 1000});
    sounds::play_sound(way.at("sounds").at(0).get<std::string>());
    move("lift", engine::easings::in_out_sine, [this, &way, &used, move, behind = std::move(behind)] {
        // On its way up it was in front of the desk; from the top on it belongs at the very back,
        // or it would fall across the other devices.
        layers["desk_layer"]->insert_in_place(used);
        used.to_back();
        move("slide", engine::easings::out_sine);
        move("fall", engine::easings::out_bounce);
        // The time counts from the top of the lift, where the slide and the fall begin too.
        used.create_timer("lands", way.at("lands"), [&way] {
            sounds::play_sound(way.at("sounds").at(1).get<std::string>());
        });
        if (behind) behind();
    });
}

}  // namespace potion_making
