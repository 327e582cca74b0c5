/*
 * Turns sections of the minigame's JSON into what the engine takes: points, tints, masked pictures
 * and transitions. Required entries are read with at(), which throws when a key is absent, while
 * optional ones fall back to a default or stay empty. The letter found in an ingredient's look
 * picks the picture variants when a part is furnished.
 */
#include "game/minigames/potion_making/definitions.hpp"

#include "engine/files.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/ui/lib_easings.hpp"

namespace potion_making {

using engine::json;

namespace {

// One '#' at most gives way to the letter, and an empty letter just removes it: "cup_#.png" with
// "b" becomes "cup_b.png".
std::string picture_of(std::string file, std::string_view letter) {
    if (const auto at = file.find('#'); at != file.npos) file.replace(at, 1, letter);
    return file.starts_with("images/") ? file : dirs_def::potion_making + file;
}

// An absent key stays an empty optional instead of 0, so "not mentioned" differs from "go to 0".
std::optional<float> number(const json& from, const char* name) {
    const auto found = from.find(name);
    return found == from.end() ? std::nullopt : std::optional(found->get<float>());
}

}  // namespace

const json& table(std::string_view section) {
    return engine::files::data("data/minigames/chemistry/potion_making.json").at(section);
}

engine::point place(std::string_view section, std::string_view name) {
    const json& at = table(section).at(name);
    return {at.at(0), at.at(1)};
}

ingredient_look::ingredient_look(int ingredient) {
    // Ingredients count from 1, the JSON array from 0.
    const json& from = table("ingredient_looks").at(std::size_t(ingredient - 1));
    const json& fill = from.at("flask_fill");
    letter = from.at("letter");
    for (const json& each : from.at("particle_colors")) {
        puff.push_back({{"num_of_particles", 10}});
        // A bare colour becomes colorStart; an object is merged in and may also replace the count
        // of 10.
        puff.back().update(each.is_object() ? each : json{{"colorStart", each}});
    }
    liquid = {fill.at(0).get<float>() / 255, fill.at(1).get<float>() / 255, fill.at(2).get<float>() / 255};
    drop = from.at("flask_particle");
    steamer_scale = from.at("steamer_scale");
}

void furnish(game_object& part, std::string_view section, std::string_view letter) {
    auto pictures = table(section).get<std::vector<image_def>>();
    for (auto& picture : pictures) picture.image = picture_of(picture.image, letter);
    part.load_def(pictures);
    for (auto& [name, layer] : part.layers) {
        const json& masks = table("masks");
        // The key joins section and layer: layer "back" of "flask" is sought as "flask/back".
        const auto found = masks.find(std::string(section) + "/" + name);
        if (found == masks.end()) continue;
        layer->mask = {.picture = picture_of(found->at("image"), letter), .x = found->value("x", 0.f),
                       .y = found->value("y", 0.f), .rotation = found->value("rotation", 0.f)};
    }
}

engine::transition_params motion(const json& step) {
    const auto scale = number(step, "scale");
    return {.x = number(step, "x"), .y = number(step, "y"), .rotation = number(step, "rotation"),
            .alpha = number(step, "alpha"), .x_scale = scale, .y_scale = scale,
            .time = step.value("time", 0.), .delay = step.value("after", 0.),
            .shape = lib_easings::named(step.value("ease", "linear")), .iterations = step.value("times", 1)};
}

}  // namespace potion_making
