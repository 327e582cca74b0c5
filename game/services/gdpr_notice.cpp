/*
 * Shows a dark strip with text, as high as its lines need, and puts it in place and in front again
 * on each frame. The constructor adds the ground before it calls take_place, which reads the
 * ground's height. A touch on the ground leads through the parental gate to a question and then to
 * the page; the cross and the timer both lead to close, which fades the strip and then destroys
 * it.
 */
#include "game/services/gdpr_notice.hpp"

#include <algorithm>

#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"
#include "engine/scenes.hpp"
#include "engine/stage.hpp"
#include "game/frame/alerts.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/popups/parental_gate.hpp"
#include "game/services/promotion/full_screen_view.hpp"
#include "game/ui/edge_place.hpp"
#include "game/ui/lib_interface.hpp"

using engine::touch_phase;

namespace {

constexpr float font_size = 10, line_height = 13, least_height = 26, close_size = 25;
constexpr float corner = 62, button_radius = 29;  // of the round buttons at the bottom

// The list is never empty: a text without the separator comes back whole, even an empty one. The
// separator itself mustn't be empty, or it would be found at 0 for ever.
std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    for (std::size_t end; (end = text.find(separator)) != text.npos; text.remove_prefix(end + separator.size()))
        pieces.emplace_back(text.substr(0, end));
    pieces.emplace_back(text);
    return pieces;
}

}  // namespace

// The lines are read from params_, as params has been moved from; params_ must therefore stay
// declared before lines_.
gdpr_notice::gdpr_notice(gdpr_notice_params params) : params_(std::move(params)), lines_(split(params_.text, "\\n")) {
    name = "gdpr_notice";
    const float width = engine::screen::play_area().width() - 2 * (corner + utils::get_safe_offset());
    const float height = float(lines_.size()) * line_height + 10;

    auto& back = add_item<engine::rectangle>("bg", *this, width, height);
    back.tint = {0, 0, 0, 0.6f};
    back.touch = [this](const engine::touch_event& e) {
        // The strip can still be touched while it fades, and after a press on the cross that must
        // not open the gate.
        if (e.phase == touch_phase::ended && !clicked_) ask_for_policy();
        return true;
    };
    add_text(width, height);
    add_close_button(width, height);
    take_place();

    // Nothing of the room comes above it; only what fills the screen does, and the question to the grown-up.
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] {
        const bool is_covered = dynamic_cast<full_screen_view*>(engine::stage().children().back().get());
        if (!is_covered && !parental_gate::is_open()) to_front();
        take_place();
    });
    alpha = 0;
    create_transition("fade", *this, {.alpha = 1, .time = 50, .shape = engine::easings::in_sine, .on_complete = [this] {
        if (params_.on_shown) params_.on_shown();
    }});
    if (params_.close_time > 0) create_timer("close", params_.close_time, [this] { close(); });
}

// Between the buttons in the lower corners. They rise when the heroes' shelf opens, whose locks are buttons, too; what is
// opened over the room covers them.
void gdpr_notice::take_place() {
    const auto& hud = lib_interface::interface;
    const engine::point place = edge_place{.bottom = button_radius}.point();
    x = place.x;
    const bool beside_buttons = hud && engine::scenes::overlay().empty();
    // The strip's lower edge is level with that of the buttons, raised by params_.y. With a
    // button's middle at 300, no raise and a height of 36, y is 300 + 29 - 18 = 311 and the edge
    // 329.
    y = (beside_buttons ? hud->button("char_button").to_content({}).y : place.y) + button_radius - params_.y -
        item("bg")->height() / 2;
}

void gdpr_notice::add_text(float width, float height) {
    // One line makes a strip of 23, 3 less than least_height, so base is 13 and the line lies at
    // 6.5 - 6.5 = 0. Two lines have base 10 and lie at -8 and 5.
    const float base = 10 + std::max(least_height - height, 0.f);
    const float middle = float(lines_.size()) / 2;
    std::vector<engine::text*> shown;
    float widest = width - 30;
    for (std::size_t i = 0; i < lines_.size(); ++i) {
        auto& line = add_item<engine::text>("text_" + std::to_string(i + 1), *this, lines_[i], engine::text_style{.size = font_size});
        line.y = base / 2 + (float(i) - middle) * line_height;
        widest = std::max(widest, line.width());
        shown.push_back(&line);
    }
    // All lines share one scale, at most 1 because widest starts at width - 30. With 300 points of
    // room and a longest line of 400 it is 0.75.
    for (auto* line : shown) line->set_scale((width - 30) / widest);
}

void gdpr_notice::add_close_button(float width, float height) {
    auto& button = add_item<engine::image>("close_button", *this, "images/gdpr_notice/cancel.png", close_size, close_size);
    button.x = width / 2 - 13, button.y = 13 - height / 2;
    button.touch = [this](const engine::touch_event& e) {
        if (e.phase == touch_phase::began && !std::exchange(clicked_, true)) close();
        return true;
    };
}

void gdpr_notice::ask_for_policy() const {
    // The address is copied, since the notice may be gone before the grown-up has answered.
    parental_gate::show_dialog({.success_callback = [address = params_.privacy_address] {
        alerts::ask("policy", {"no", "yes"}, [address](int button) {
            // Buttons count from 1, so 2 is "yes".
            if (button == 2) alerts::open_page(address);
        });
    }});
}

void gdpr_notice::close() {
    create_transition("fade", *this, {.alpha = 0, .time = 50, .shape = engine::easings::out_sine, .on_complete = [this] { destroy(); }});
}
