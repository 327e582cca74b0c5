#include "game/popups/popup_test_menu.hpp"

#include "engine/display/text.hpp"
#include "engine/stage.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/popups/popup_samples.hpp"

using engine::touch_phase;

namespace {
constexpr float size = 100, entry_height = 16;
}

void popup_test_menu::toggle() {
    static engine::ref<popup_test_menu> open;
    if (open) return open->destroy();
    const auto screen = engine::screen::play_area();
    lib_popups::init(engine::stage(), screen.centre());
    open = engine::create<popup_test_menu>();
    open->x = screen.x_min + size / 2, open->y = screen.centre().y;
}

popup_test_menu::popup_test_menu() {
    auto& back = add<engine::rectangle>(size, size);
    back.tint = {0, 0, 0};
    back.alpha = 0.5f;
    list_ = &add<engine::scroll_view>(engine::scroll_view_params{.width = size, .height = size});
    float y = 0;
    for (const auto& sample : popup_samples::all()) add_entry(sample.at("title"), y += entry_height);
    list_->content_height = y + entry_height;
}

void popup_test_menu::add_entry(const std::string& title, float y) {
    auto& entry = list_->content().add<engine::text>(title, engine::text_style{.size = 10});
    entry.x = size / 2, entry.y = y;
    entry.touch = [this, &entry, title](const engine::touch_event& e) {
        list_->takes_over(e);
        if (e.phase == touch_phase::ended && lib_popups::is_within_bounds(entry, e)) popup_samples::show(title);
        return true;
    };
}
