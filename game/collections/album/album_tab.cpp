#include "game/collections/album/album_tab.hpp"

#include "engine/stage.hpp"

void album_tab::set_background(const std::string& key) {
    const auto* pictures = album::background(key);
    if (!pictures) return;
    const auto half = half_screen();
    auto& fill = add_item<engine::rectangle>("background", *layer("background"), 2 * half.x, 2 * half.y);
    fill.set_picture(pictures->fill);
    constexpr float tile = 128;
    fill.tiled = engine::tiling{.x_scale = tile / fill.w, .y_scale = tile / fill.h};
    add_item<engine::image>("background_gr", *layer("background"), pictures->gradient, fill.w, fill.h);
}

engine::point album_tab::half_screen() {
    const auto screen = engine::screen::play_area();
    return {screen.width() / 2, screen.height() / 2};
}
