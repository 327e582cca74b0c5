#include "game/minigames/geometry/shapes_menu.hpp"

#include <cmath>

#include "engine/display/scroll_view.hpp"
#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/medal.hpp"
#include "game/minigames/geometry/definitions.hpp"
#include "game/minigames/geometry/solid_picture.hpp"
#include "game/ui/ui_effects.hpp"

namespace geometry {

namespace {
constexpr float scale = 0.7f;
}

shapes_menu::shapes_menu(const results& made) {
    constexpr float half = 59.5f, apart = 15, line = 107;
    const auto screen = engine::screen::play_area();
    x = screen.centre().x, y = 292.5f;
    add_image({.image = dirs_def::ui + "shelf.png"}, *this);
    shelf_ = add_item<engine::scroll_view>("shelf", *this, engine::scroll_view_params{
        .width = screen.width(), .height = 120, .horizontal = true, .vertical = false, .right = apart,
        .friction = 0.8f});
    shelf_->y = -30;

    float place = apart;
    for (int number = 1; number <= int(definitions::get().solids.size()); ++number) {
        auto& solid = add_solid(number, made.of(number));
        solid.x = place + half, solid.y = line;
        place = solid.x + solid.width() / 2 + apart;
        shelf_->content_width = solid.x + half;
        enter(solid, number);
    }
}

engine::group& shapes_menu::add_solid(int solid, const result& made) {
    auto& all = shelf_->content().add<engine::group>();
    add_solid_layer(all, solid, "shadow", scale, foot);
    if (made.color) all.add<solid_picture>(solid, made.color, scale, foot);
    else add_solid_layer(all, solid, "wire", scale, foot);
    if (made.score > 0) {
        auto& medal = all.add<hung_medal>(made.score, scale);
        medal.x = definitions::get().shelf_medal.x, medal.y = definitions::get().shelf_medal.y;
    }
    all.to_back();                               // the first one lies in front
    all.touch = [this, solid](const engine::touch_event& e) { return touch_solid(solid, e); };
    items["solid_" + std::to_string(solid)] = all;
    return all;
}

// One after the other they grow out of the shelf, and then they breathe.
void shapes_menu::enter(engine::group& solid, int number) {
    solid.set_scale(0.0001f);
    engine::start_transition(solid, {
        .x_scale = 1, .y_scale = 1, .time = 400, .delay = (number - 1) * 200.0 + 1,
        .shape = engine::easings::out_bounce,
        .on_start = [this, &solid] {
            if (solid.x + shelf_->content().x < shelf_->clip_size->x) sounds::play_sound("geometry_object_start");
        },
        .on_complete = [&solid] {
            ui_effects::bounce(solid, {.times = {500, 500, 500, 500}, .scales_x = {0.97f, 1, 0.97f, 1},
                                       .scales_y = {1, 0.97f, 1.01f, 0.96f}, .loop = true});
        }});
}

bool shapes_menu::touch_solid(int solid, const engine::touch_event& e) {
    constexpr float pushes = 10;
    if (is_busy_) return true;
    if (e.phase == engine::touch_phase::began) {
        engine::touch::set_focus(e.target, e.finger);
    } else if (engine::touch::focus(e.finger) != e.target) {
        return false;
    } else if (e.phase != engine::touch_phase::moved) {
        engine::touch::set_focus(nullptr, e.finger);
        is_busy_ = true;
        sounds::play_sound("geometry_object_select");
        chosen(solid);
    } else if (std::abs(e.x - e.x_start) > pushes) {
        shelf_->take_touch(e);
    }
    return true;
}

void shapes_menu::go_out() {
    create_transition("out", *this, {.y = engine::screen::play_area().y_max + 100, .shape = engine::easings::out_sine,
                                     .on_complete = [this] { destroy(); }});
}

}  // namespace geometry
