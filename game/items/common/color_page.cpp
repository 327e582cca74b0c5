#include "game/items/common/color_page.hpp"

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "engine/render/textures.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/frame/utils/table_files.hpp"

using engine::json;

namespace {

constexpr auto file = "art_colorbook_colors";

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

// Only what wasn't there: anew each time, so that neighbours don't match.
void lay(engine::picture& on, const std::string& texture, float tile, float rotation) {
    on.to_front();
    if (on.visible && on.path() == dirs_def::mg_painting + texture) return;
    on.set_picture(dirs_def::mg_painting + texture);
    on.tiled = engine::tiling{tile / on.w, tile / on.h, engine::random_float(), engine::random_float(), rotation};
    on.visible = true;
}

}  // namespace

std::vector<colored_page> load_colored_regions() {
    const json saved = utils::loadTable(file);
    std::vector<colored_page> all;
    for (const json& picture : book().at("pictures")) {
        auto& regions = all.emplace_back(parts_of(picture).size() - 1);
        if (!saved.is_array() || saved.size() < all.size() || !saved[all.size() - 1].is_array()) continue;
        const json& entries = saved[all.size() - 1];
        for (std::size_t i = 0; i < std::min(regions.size(), entries.size()); ++i) regions[i] = region_from(entries[i]);
    }
    return all;
}

void save_colored_regions(const std::vector<colored_page>& pages) {
    json all = json::array();
    for (const colored_page& page : pages) {
        json& entries = all.emplace_back(json::array());
        for (const colored_region& region : page) {
            json& entry = entries.emplace_back(json{{"color", region.color}});
            if (region.glitter) entry["glitter"] = region.glitter;
            if (region.pattern) entry["pattern"] = region.pattern;
            if (!region.on_top.empty()) entry["on_top"] = region.on_top;
        }
    }
    utils::saveTable(all, file);
}

engine::colour colour_of_swatch(int swatch) {
    const json& swatches = book().at("swatches");
    const bool known = swatch >= 1 && swatch <= int(swatches.size());
    return known ? utils::rgb2lua(swatches[std::size_t(swatch - 1)].at("color")) : engine::colour();
}

// ---- the page ------------------------------------------------------------------------------------------------------

color_page::color_page(int picture, const colored_page& colors)
    : game_object({.is_container = true, .width = size, .height = size}),
      parts_(parts_of(book().at("pictures").at(std::size_t(picture - 1)))) {
    add<engine::rectangle>(size, size);          // the paper shows between lines that nearly meet
    engine::group &regions = add_layer("colorbook"), &lines = add_layer("lines");
    for (const json& part : parts_) {
        if (!is_lines(part)) {
            add_region(part);
            show(int(regions_.size()), colors.at(regions_.size() - 1));
            continue;
        }
        auto& image = add_item<engine::image>("lines", lines, part.at("image").get_ref<const std::string&>());
        image.x = part.at("x"), image.y = part.at("y");
        for (engine::group* layer : {&regions, &lines}) layer->x = -image.x, layer->y = -image.y;
    }
}

void color_page::add_region(const json& part) {
    const std::string number = std::to_string(regions_.size() + 1);
    auto& group = *regions_.emplace_back(&add_group("color_" + number, "colorbook"));
    group.x = part.at("x"), group.y = part.at("y");
    const std::string& image = part.at("image").get_ref<const std::string&>();
    utils::set_thumb_mask(group, image.substr(0, image.size() - std::string_view(".png").size()));
    const auto add = [&](const char* what) -> engine::picture& {
        return add_item<engine::rectangle>(what + ("_" + number), group, part.at("width"), part.at("height"));
    };
    add("img");
    auto& pattern = add("pattern");
    pattern.visible = add("glitter").visible = false;
    pattern.blend = engine::blend_mode::multiply;
    pattern.alpha = 0.7f;
    pattern.effect = engine::effect("filter.brightness");
    pattern.effect.set("intensity", -0.2f);
}

engine::picture& color_page::part_of(int region, const char* what) const {
    return *item<engine::picture>(what + ("_" + std::to_string(region)));
}

void color_page::show(int region, const colored_region& state) {
    for (auto what : {"img", "pattern"}) part_of(region, what).tint = colour_of_swatch(state.color);
    const bool pattern_on_top = state.on_top == "pattern";
    if (pattern_on_top) lay_glitter(region, state.glitter);
    lay_pattern(region, state.pattern);
    if (!pattern_on_top) lay_glitter(region, state.glitter);
}

void color_page::lay_glitter(int region, int glitter) {
    auto& on = part_of(region, "glitter");
    if (!glitter) return void(on.visible = false);
    const char* colour = glitter == 1 ? "purple" : glitter == 2 ? "gold" : "white";
    lay(on, std::string("glitter_") + colour + "_pattern.png", 64, float(engine::random_int(1, 360)));
}

void color_page::lay_pattern(int region, int pattern) {
    auto& on = part_of(region, "pattern");
    if (!pattern) return void(on.visible = false);
    lay(on, "color" + std::to_string(std::clamp(pattern, 1, 3)) + "_pattern.png", 32, 0);
}

// The last one lies on top.
int color_page::region_at(engine::point own) const {
    for (std::size_t i = regions_.size(); i > 0; --i) {
        const engine::group& region = *regions_[i - 1], &layer = *region.parent();
        if (engine::shows(region.mask, {own.x - layer.x - region.x, own.y - layer.y - region.y})) return int(i);
    }
    return 0;
}

color_page::grid color_page::grid_of(int region) const {
    const engine::group& group = *regions_[std::size_t(region - 1)], &layer = *group.parent();
    const json& part = parts_[std::size_t(region - 1)];
    const json& rows = part.at("cells");
    const float width = part.at("width"), height = part.at("height"), count = float(rows.size());
    grid found{.cell_width = width / count, .cell_height = height / count};
    for (std::size_t y = 0; y < rows.size(); ++y)
        for (std::size_t x = 0; x < rows.size(); ++x)
            if (rows[y].get_ref<const std::string&>()[x] == '1')
                found.cells.push_back({layer.x + group.x + found.cell_width * (float(x) - (count - 1) / 2),
                                       layer.y + group.y + found.cell_height * (float(y) - (count - 1) / 2)});
    return found;
}
