/*
 * Times each showing of a tab from `on_show` to `on_hide` and gives tabs their background and the
 * screen's middle.
 */
#include "game/collections/album/album_tab.hpp"

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/frame/utils/analytics.hpp"

void album_tab::on_show() { shown_time_ = engine::clock::game_ms(); }

void album_tab::on_hide() {
    const double seconds = (engine::clock::game_ms() - shown_time_) / 1000;
    // A tab that is merely passed through, for two seconds or less, isn't logged.
    if (seconds > 2) utils::logEvent("album_time", {{"tab_" + tab_name_, seconds}});
}

void album_tab::set_background(const std::string& key) {
    // An unknown key leaves the background as it is.
    if (const auto* pictures = album::background(key)) tab_page::set_background(pictures->fill, pictures->gradient);
}

engine::point album_tab::half_screen() {
    const auto screen = engine::screen::play_area();
    return {screen.width() / 2, screen.height() / 2};
}
