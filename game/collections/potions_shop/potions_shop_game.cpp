/*
 * Builds the whole shop in the constructor: backdrop, bag, doors, then a page of shelves for each
 * tab. Both pages are given the same bag, so it has to exist before them, and what is bought on
 * either tab lands in it. Positions come from the designers' table and are measured from the edges
 * or the middle of the play area.
 */
#include "game/collections/potions_shop/potions_shop_game.hpp"

#include "engine/scenes.hpp"
#include "engine/stage.hpp"
#include "game/collections/potions_shop/def_potions_shop.hpp"
#include "game/collections/potions_shop/shelves.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/analytics.hpp"

using namespace potions_shop;

potions_shop_game::potions_shop_game()
    : tabbed_game("potions_shop", {{"potions", pictures + "potions_icon.png", table("tabs").at("x").at(0)},
                                   {"ingredients", pictures + "ingredients_icon.png", table("tabs").at("x").at(1)}}) {
    const auto screen = engine::screen::play_area();
    add_backdrop();
    auto& front = add_layer("front");
    auto& bag = add_item<shopping_bag>("bag", front);
    bag.x = screen.centre().x + table("bag").at("x").get<float>(), bag.y = screen.y_max;
    // The bag calls this with true while it waits, and the tabs can't be changed until it calls
    // with false.
    bag.waiting = [this](bool flag) { item("tab_control")->touchable = !flag; };
    add_doors(front);
    add_page<shelves>("potions", bag, true).add_potions();
    add_page<shelves>("ingredients", bag, false).add_ingredients();
    choose("potions");
}

void potions_shop_game::add_backdrop() {
    const auto screen = engine::screen::play_area();
    auto& back = add_layer("back");
    back.to_back();
    back.x = screen.centre().x, back.y = screen.centre().y;
    back.add<engine::image>(pictures + "store_shelf_bg.png", screen.width(), 360.f);
    // A shelf's y is counted from the middle of the screen, because the layer was moved there.
    for (const auto& shelf : table("shelves"))
        back.add<engine::image>(pictures + "store_shelf.png", screen.width(), 89.f).y = shelf.at("y");
}

void potions_shop_game::add_doors(engine::group& to) {
    const auto screen = engine::screen::play_area();
    const auto& place = table("doors");
    const float beyond = place.at("beyond"), below = place.at("below"), handle_in = place.at("handle");
    const std::string picture = tavrin_settings.pack("christmas") ? "xmas_store_door.png" : "store_door.png";
    // The sign lets one formula serve both sides: doors move past their edge, handles in from it.
    // With the left edge at 0, beyond 20 and handle 15, the door is at -20 and the handle at 15.
    for (const auto& [edge, outwards] : {std::pair(screen.x_min, -1.f), std::pair(screen.x_max, 1.f)}) {
        auto& door = to.add<engine::image>(pictures + picture);
        // The door's y is its middle: with y_max 320, below 10 and a height of 300 it is 180, and
        // the bottom edge is at 330.
        door.x = edge + outwards * beyond, door.y = screen.y_max + below - door.h / 2;
        auto& handle = to.add<engine::image>(pictures + "store_door_handle.png");
        handle.x = edge - outwards * handle_in, handle.y = screen.centre().y;
    }
}

void potions_shop_game::shown() {
    tabbed_game::shown();
    utils::logEvent("scene_visited", {{"scene_count", engine::scenes::current()}});
}
