/*
 * Sets up the desk and passes the player from the menu of solids to the cutting. A choice in the
 * menu fades the darkness and makes a cut_shape, whose callbacks are handed on to the owner:
 * begun, then folding, then done when the solid stands there, and cleared once the trimmings have
 * slid away.
 */
#include "game/minigames/geometry/cutting_step.hpp"

#include "engine/stage.hpp"
#include "game/display/screen_cover.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/minigames/geometry/shapes_menu.hpp"

namespace geometry {

namespace easings = engine::easings;

cutting_step::cutting_step(const results& made) {
    for (const char* name : {"back", "middle", "menu"}) add_layer(name);
    const auto screen = engine::screen::play_area();
    auto& back = *layers["back"];
    auto& desk = add_image({.image = dirs_def::geometry + "bg_desk.png"}, back);
    desk.x = screen.centre().x, desk.y = screen.centre().y;
    auto& trimmings = add_item<engine::image>("trimmings", back, dirs_def::geometry + "trimmings.png");
    constexpr float clear_of_sheet = 576;
    // The right edge of the picture lies at the screen's edge, but never left of 576. On a
    // narrower screen it sticks out rather than cover the sheet.
    trimmings.x = std::max(screen.x_max, clear_of_sheet) - trimmings.w / 2, trimmings.y = screen.centre().y;
    open_menu(made);
}

void cutting_step::open_menu(const results& made) {
    auto& layer = *layers["menu"];
    auto& darkness = add_item<screen_cover>("darkness", layer);
    darkness.tint = {0.36f, 0.2f, 0.12f, 0.18f};
    // Takes the touches that miss the menu, so that they don't reach the desk.
    darkness.touch = [](const engine::touch_event&) { return true; };

    auto& menu = add_item<shapes_menu>("menu", layer, made);
    // Keeps a reference to the results, which must therefore outlive this step.
    menu.chosen = [this, &made, &menu, &darkness](int solid) {
        menu.go_out();
        darkness.touchable = false;
        create_transition("darkness", darkness, {.alpha = 0, .time = 400, .shape = easings::out_sine});
        const int color = made.of(solid).color;
        // A solid made before comes on the paper used then; colour 0 means not made, and gives the
        // colour from its definition.
        spawn_shape(solid, color ? color : definitions::solid_of(solid).color);
    };
}

void cutting_step::spawn_shape(int solid, int color) {
    auto& shape = add_item<cut_shape>("shape", *layers["middle"], solid, color);
    shape.folding = [this, &shape] { folding(shape); };
    shape.folded = [this] { clear_away(); };
    // Comes last, so that the owner gets a shape that can already be found through shape() and has
    // its callbacks.
    begun(shape);
}

void cutting_step::clear_away() {
    done(*shape());
    shape()->put_papers_away();
    create_transition("trimmings", *item("trimmings"), {.x = item("trimmings")->x + 200, .time = 525,
                                                        .shape = easings::out_sine,
                                                        .on_complete = [this] { cleared(*shape()); }});
}

}  // namespace geometry
