#include "game/services/promotion/full_screen_view.hpp"

#include "engine/keys.hpp"
#include "engine/stage.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/services/promotion/press.hpp"
#include "game/ui/bounced_press.hpp"

namespace {

engine::box centred(const engine::box& screen) {
    return {-screen.width() / 2, -screen.height() / 2, screen.width() / 2, screen.height() / 2};
}

}  // namespace

full_screen_view::full_screen_view(const char* name) : area(centred(engine::screen::play_area())) {
    this->name = name;
    forget_presses();
    const auto screen = engine::screen::visible_area();
    x = screen.centre().x, y = screen.centre().y;
    auto& cover = add_item<engine::rectangle>("bg", add_layer("back"), screen.width(), screen.height());
    cover.tint = {0, 0, 0};
    cover.touch = [](const engine::touch_event&) { return true; };
    engine::keys::own(*this, [this](const engine::key_event& key) {
        if (key.key != "back") return false;
        if (key.down) on_back();
        return true;
    });
}

void full_screen_view::fade_in() {
    alpha = 0.01f;
    create_transition("fade", *this, {.alpha = 1, .time = 200, .shape = engine::easings::in_sine,
                                      .on_complete = [this] { enabled = true; }});
}

void full_screen_view::add_cross(std::function<void()> action) {
    auto& cross = add_item<engine::image>("close", add_layer("front"), "images/cross_icon/xp_cancel.png", 40.f, 40.f);
    cross.x = area.x_max - 25 - utils::get_safe_offset(), cross.y = area.y_min + 25;
    answer_presses(cross, {.enabled = enabled, .action = std::move(action)});
}

void full_screen_view::close() {
    enabled = false;
    create_transition("fade", *this, {.alpha = 0, .time = 200, .shape = engine::easings::in_sine,
                                      .on_complete = [this] { destroy(); }});
}
