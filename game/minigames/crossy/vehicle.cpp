/*
 * Builds a moving obstacle from one image or animation strip, turned to face left, and picks the
 * sound it makes at a given distance in rows.
 */
#include "game/minigames/crossy/vehicle.hpp"

#include "engine/clock.hpp"

namespace crossy {

namespace {

// Cars are drawn as they drive to the right.
image_def turned(image_def look) {
    look.scale_x = -1;
    return look;
}

image_def sledge_strip(const definitions& def, const char* sequence) {
    const std::string sheet = def.file("christmas/xmas_sled_xmas_sled");
    // The data lies beside the sheet under the same name: "a/sled.png" gives "a/sled.json".
    return {.sprite_data = sheet.substr(0, sheet.rfind('.')) + ".json", .image = sheet, .width = 136,
            .sequence = sequence};
}

}  // namespace

vehicle::vehicle(const image_def& look) {
    half_width = look.width / 2;
    add_image(turned(look), *this);
}

void vehicle::sound(int distance) {
    noise.start("froggy_cars_sound_" + std::to_string(engine::random_int(1, 3)), distance);
}

sledge::sledge(const definitions& def) : vehicle(sledge_strip(def, "sledge")) {
    // The base class has turned the sledge already; its shadow needs the same turn here.
    image_def shadow = turned(sledge_strip(def, "shadow"));
    shadow.x = -2, shadow.y = 2, shadow.alpha = 0.2f;
    add_image(shadow, *this).to_back();
    noise.fade_in = noise.fade_out = 1500;
}

void sledge::sound(int distance) { noise.start("froggy_xmas_sleigh", distance, 5); }

}  // namespace crossy
