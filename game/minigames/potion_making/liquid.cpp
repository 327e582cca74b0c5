/*
 * Shows the liquid as a picture and changes its look by laying a newly coloured copy over the old
 * one and fading it in.
 */
#include "game/minigames/potion_making/liquid.hpp"

#include "game/frame/dirs_def.hpp"

namespace potion_making {

using engine::json;

namespace {

engine::colour colour_of(const json& step) {
    // The parts come as 0 to 255 and the engine takes 0 to 1: [255, 51, 0] gives 1, 0.2 and 0.
    const auto part = [&step](std::size_t i) { return step.at("color").at(i).get<float>() / 255; };
    return {part(0), part(1), part(2)};
}

// The light goes into the look's own group, so it fades in and is removed together with the
// surface.
void add_light(engine::group& look, const json& step) {
    auto& light = look.add<engine::image>(dirs_def::potion_making + "elipse.png");
    light.blend = engine::blend_mode::add;
    light.tint = colour_of(step);
    light.alpha = step.at("alpha");
}

engine::effect filter(const char* name, const json& step, std::initializer_list<const char*> parameters) {
    engine::effect made(name);
    for (const char* parameter : parameters) {
        // The effect takes lists, so a single number becomes a list of one.
        const json& value = step.at(parameter);
        made.set(parameter, value.is_array() ? value.get<std::vector<float>>() : std::vector{value.get<float>()});
    }
    return made;
}

}  // namespace

liquid::liquid(std::string picture, float width) : picture_(std::move(picture)), width_(width) {}

void liquid::change_look(const json& step, double time) {
    auto& look = add<engine::group>();
    // From here on surface() gives the new picture, although it is still invisible.
    surface_ = look.add<engine::image>(picture_, width_, width_ > 0 ? 59.f : 0);
    // Null, or a mode not named below, leaves the picture as it is drawn.
    const std::string mode = step.is_null() ? "" : step.at("mode");
    if (mode == "set_fill_color") surface_->tint = colour_of(step);
    if (mode == "blend_mode") add_light(look, step);
    if (mode == "hue_brightness")
        surface_->effect = filter("filter.custom.hue_brightness", step, {"angle", "intensity"});
    if (mode == "color_matrix") surface_->effect = filter("filter.colorMatrix", step, {"coefficients", "bias"});

    look.alpha = 0;
    // The older looks stay beneath until the new one is opaque; removed sooner, they would leave a
    // gap in the pot.
    create_transition("look", look, {.alpha = 1, .time = time, .on_complete = [this] {
        while (children().size() > 1) children().front()->remove();
    }});
}

}  // namespace potion_making
