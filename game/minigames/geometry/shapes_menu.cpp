/*
 * Fills the shelf with one entry for each solid, numbered from 1, and passes on the first choice.
 * The constructor builds the entries from the given results; from then on only touch_solid acts. A
 * solid without a colour gets its wire layer, and a score above 0 hangs a medal on it.
 */
#include "game/minigames/geometry/shapes_menu.hpp"

#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/medal.hpp"
#include "game/minigames/geometry/definitions.hpp"
#include "game/minigames/geometry/solid_picture.hpp"

namespace geometry {

shapes_menu::shapes_menu(const results& made) : shelf_menu("geometry_object_start") {
    for (int number = 1; number <= int(definitions::get().solids.size()); ++number) add_solid(number, made.of(number));
}

void shapes_menu::add_solid(int solid, const result& made) {
    constexpr float scale = 0.7f, width = 119, line = 101;
    auto& all = add_entry(width);
    all.y = line;
    add_solid_layer(all, solid, "shadow", scale, foot);
    if (made.color) all.add<solid_picture>(solid, made.color, scale, foot);
    else add_solid_layer(all, solid, "wire", scale, foot);
    if (made.score > 0) {
        auto& medal = all.add<hung_medal>(made.score, 0.3f);
        medal.x = definitions::get().shelf_medal.x, medal.y = definitions::get().shelf_medal.y;
    }
    all.touch = [this, solid](const engine::touch_event& e) { return touch_solid(solid, e); };
    items["solid_" + std::to_string(solid)] = all;
    can_be_chosen(all);
}

bool shapes_menu::touch_solid(int solid, const engine::touch_event& e) {
    // Once the choice is made the flag stays set, so a second tap on this or another entry neither
    // sounds nor calls chosen again.
    if (is_busy_ || !is_held(e) || !is_chosen_by(e)) return true;
    is_busy_ = true;
    sounds::play_sound("geometry_object_select");
    chosen(solid);
    return true;
}

}  // namespace geometry
