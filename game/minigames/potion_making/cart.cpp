/*
 * Rolls the ingredients in from the left, lets each be carried to its device, and rolls out to the
 * right when none is left. add_ingredient() gives let_carry() the callbacks that decide whether a
 * device takes the ingredient. num_ingredients_ first says how many to add and later counts those
 * not yet taken.
 */
#include "game/minigames/potion_making/cart.hpp"

#include "game/frame/sounds.hpp"
#include "game/minigames/potion_making/carrying.hpp"
#include "game/minigames/potion_making/device.hpp"

namespace potion_making {

namespace {
constexpr float beside_the_screen = 600;
}

cart::cart(lab_table& on) : table_(on) {
    const auto at = place("places", "cart");
    x = -beside_the_screen, y = at.y;
    furnish(*this, "cart");
    const auto& slots = table("cart_slots");
    for (int number = 1; number <= num_ingredients_; ++number)
        add_ingredient(number, slots.at(std::size_t(number - 1)));
    // Nothing can be picked up until the cart has come to rest.
    touchable = false;
    roll(at.x, engine::easings::out_sine, [this] { touchable = true; });
}

void cart::roll(float to, engine::easing shape, std::function<void()> then) {
    sounds::play_sound("tray_in");
    create_transition("roll", *this, {.x = to, .time = 1000, .shape = std::move(shape),
                                     .on_complete = std::move(then)});
}

void cart::add_ingredient(int number, float x) {
    const std::string name = "ingredient_" + std::to_string(number);
    auto& made = add_item<game_object>(name, *this);
    const auto& ingredient = def_ingredients::get(table_.recipe.ingredients[std::size_t(number - 1)]);
    add_image(ingredient.large_icon().get<image_def>(), made);
    made.x = x, made.y = -63;
    table_.hint.show_by(name, made);
    let_carry(made, table_.hint, {
        .picked_up = [this, number, &made] {
            sounds::play_sound("item_pickup");
            made.to_front();
            hints::bounce(table_.device_for(number));        // there it belongs
        },
        .taken = [this, number, name, &made](bool released) {
            const auto at = table_.place_of(made);
            const auto& body = *table_.device_for(number).item("device_back");
            // Hovering isn't enough: the ingredient must be let go, either at the place that bears
            // its name or over the back of its device.
            if (!released || !(table_.is_at(at, name) || table_.is_on(at, body))) return false;
            sounds::play_sound("item_insert");
            // The cart gives up its entry and the hint before the device takes the object over.
            items.erase(name);
            table_.hint.close(name);
            table_.hint.next();
            table_.device_for(number).take(made);
            // The third one taken brings this to 0; the cart is destroyed only after it has rolled
            // away.
            if (--num_ingredients_ == 0)
                roll(beside_the_screen, engine::easings::in_sine, [this] { table_.destroy_item("cart"); });
            return true;
        },
        .drop_sound = "item_drop"});
}

}  // namespace potion_making
