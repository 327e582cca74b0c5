#include "game/items/common/color_page.hpp"

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "game/frame/record.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/frame/utils/table_files.hpp"

using engine::json;

namespace {

constexpr std::string_view folder = "images/minigames/artroom/mg_painting_coloring/";

const json& book() { return engine::files::data("data/minigames/artroom/coloring.json"); }

const json& parts_of(const json& picture) {
    return engine::files::data("data/parts.json").at(picture.at("drawing").get_ref<const std::string&>());
}

bool is_lines(const json& part) {
    return part.at("width") == color_page::size && part.at("height") == color_page::size;
}

colored_region region_from(const json& entry) {
    colored_region region;
    if (entry.is_object()) record::read(region, entry);
    else record::read_field(region.color, entry);  // files used to hold the bare colour
    return region;
}

engine::colour colour_of(int swatch) {
    const json& swatches = book().at("swatches");
    const bool known = swatch >= 1 && swatch <= int(swatches.size());
    return known ? utils::rgb2lua(swatches[swatch - 1].at("color")) : engine::colour();
}

// Laid anew each time, so that neighbours don't match.
void lay(engine::picture& on, const std::string& file, float tile, float rotation) {
    on.set_picture(std::string(folder) + file);
    on.tiled = engine::tiling{tile / on.w, tile / on.h, engine::random_float(), engine::random_float(), rotation};
    on.visible = true;
    on.to_front();
}

}  // namespace

std::vector<std::vector<colored_region>> load_colored_regions() {
    const json saved = utils::loadTable("art_colorbook_colors");
    std::vector<std::vector<colored_region>> all;
    for (const json& picture : book().at("pictures")) {
        auto& regions = all.emplace_back(parts_of(picture).size() - 1);
        if (!saved.is_array() || saved.size() < all.size() || !saved[all.size() - 1].is_array()) continue;
        const json& entries = saved[all.size() - 1];
        for (std::size_t i = 0; i < std::min(regions.size(), entries.size()); ++i) regions[i] = region_from(entries[i]);
    }
    return all;
}

color_page::color_page(int picture, const std::vector<colored_region>& colors)
    : game_object({.is_container = true, .width = size, .height = size}) {
    engine::group &regions = add_layer("colorbook"), &lines = add_layer("lines");
    const json& parts = parts_of(book().at("pictures").at(picture - 1));
    for (int region = 1; const json& part : parts) {
        if (!is_lines(part)) {
            add_region(region, part, colors.at(region - 1));
            ++region;
            continue;
        }
        auto& image = add_item<engine::image>("lines", lines, part.at("image").get_ref<const std::string&>());
        image.touchable = false;
        image.x = part.at("x"), image.y = part.at("y");
        for (engine::group* layer : {&regions, &lines}) layer->x = -image.x, layer->y = -image.y;
    }
}

void color_page::add_region(int region, const json& part, const colored_region& state) {
    engine::group& group = add_group("color_" + std::to_string(region), "colorbook");
    group.x = part.at("x"), group.y = part.at("y");
    const std::string& image = part.at("image").get_ref<const std::string&>();
    utils::set_thumb_mask(group, image.substr(0, image.size() - std::string_view(".png").size()));
    for (auto what : {"img", "pattern", "glitter"})
        add_item<engine::rectangle>(what + ("_" + std::to_string(region)), group, part.at("width"), part.at("height"));

    auto& pattern = part_of(region, "pattern");
    pattern.blend = engine::blend_mode::multiply;
    pattern.alpha = 0.7f;
    pattern.effect = engine::effect("filter.brightness");
    pattern.effect.set("intensity", -0.2f);

    set_color(region, state.color);
    const bool pattern_on_top = state.on_top == "pattern";
    if (pattern_on_top) set_glitter(region, state.glitter);
    set_pattern(region, state.pattern);
    if (!pattern_on_top) set_glitter(region, state.glitter);
}

engine::picture& color_page::part_of(int region, const char* what) const {
    return *item<engine::picture>(what + ("_" + std::to_string(region)));
}

void color_page::set_color(int region, int swatch) {
    for (auto what : {"img", "pattern"}) part_of(region, what).tint = colour_of(swatch);
}

void color_page::set_glitter(int region, int glitter) {
    auto& on = part_of(region, "glitter");
    on.visible = false;
    if (!glitter) return;
    const char* colour = glitter == 1 ? "purple" : glitter == 2 ? "gold" : "white";
    lay(on, std::string("glitter_") + colour + "_pattern.png", 64, float(engine::random_int(1, 360)));
}

void color_page::set_pattern(int region, int pattern) {
    auto& on = part_of(region, "pattern");
    on.visible = false;
    if (pattern) lay(on, "color" + std::to_string(std::clamp(pattern, 1, 3)) + "_pattern.png", 32, 0);
}
