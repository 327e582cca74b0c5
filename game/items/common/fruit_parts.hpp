// What a fruit may wear, as the table of the fruits describes it: eyes that move, or a picture, perhaps mirrored.
#pragma once

#include "engine/files.hpp"
#include "game/display/image_def.hpp"
#include "game/frame/dirs_def.hpp"

inline image_def fruit_addon(const engine::json& described) {
    image_def def{.width = described.value("width", 0.0f), .height = described.value("height", 0.0f),
                  .scale_x = described.value("xScale", 1.0f)};
    if (described.contains("sheet")) {
        const std::string sheet = dirs_def::mg_fruits + described["sheet"].get_ref<const std::string&>();
        def.sprite_data = sheet + ".json", def.image = sheet + ".png";
        if (const auto own = described.find("sequence"); own != described.end()) {
            def.sprite_data = engine::files::data(sheet + ".json");
            def.sprite_data["sequenceData"] = *own;
        }
    } else {
        def.image = dirs_def::mg_fruits + described.at("image").get_ref<const std::string&>();
    }
    return def;
}
