// The alert of engine/device.hpp: a plain dialog with a title, a message and its buttons.
#include <algorithm>
#include <utility>

#include "engine/device.hpp"
#include "engine/display/scroll_view.hpp"
#include "engine/display/shapes.hpp"
#include "engine/display/text.hpp"
#include "engine/guard.hpp"
#include "engine/keys.hpp"
#include "engine/stage.hpp"
#include "engine/system_layer.hpp"

namespace engine::device {

namespace {
constexpr colour paper{1, 0.98f, 0.94f}, line{0.73f, 0.54f, 0.35f}, ink{0.18f, 0.13f, 0.26f};
constexpr colour button_face{1, 0.78f, 0.34f}, button_pressed{0.94f, 0.65f, 0.23f}, button_line{0.66f, 0.39f, 0.12f};
constexpr float panel_width = 280, border = 18, gap = 12, button_height = 34;

// Buttons count from 1 in the order given, and 0 stands for leaving without one. The constructor
// builds the panel, press keeps track of the button under the finger, and close ends the alert and
// passes the number on.
class alert_box : public group {
public:
    alert_box(const std::string& title, const std::string& message, const std::vector<std::string>& buttons,
              std::function<void(int)> answer)
        : buttons_(static_cast<int>(buttons.size())), answer_(std::move(answer)) {
        name = "alert";
        // The veil answers every touch that reaches it, so nothing below the alert gets one. A
        // finger that slides from a button onto it lets that button go.
        add_veil(*this, 0.5f).touch = [this](const touch_event&) { press(0); return true; };
        group& panel = add<group>();
        const point centre = screen::play_area().centre();
        panel.x = centre.x, panel.y = centre.y;

        std::vector<ref<display_object>> rows;
        if (!title.empty()) rows.push_back(panel.add<text>(title, text_style{.size = 18, .tint = ink, .wrap = inside}));
        if (!message.empty()) rows.push_back(add_message(panel, message));
        group& bar = panel.add<group>();
        add_buttons(bar, buttons);
        rows.push_back(bar);

        // Each row adds one gap, and starting with one gap less leaves gaps only between rows.
        // Heights of 20, 40 and 34 give 24 + 32 + 52 + 46 = 154.
        float height = 2 * border - gap;
        for (auto& row : rows) height += row->height() + gap;
        float y = border - height / 2;
        for (auto& row : rows) {
            // Rows have their origin in different places. Taking off the upper edge of the bounds
            // puts the top of each at y, so a centred text 20 high goes 10 lower.
            row->y = y - row->bounds().y_min;
            y += row->height() + gap;
        }
        // The height is known only after the rows are made, so the back is added last and then
        // moved behind them.
        auto& back = panel.add<rounded_rectangle>(panel_width, height, 16.f);
        back.fill = paper, back.stroke = line, back.stroke_width = 2;
        back.to_back();
        // While the alert is there it takes every key. Only pressing back does something: it
        // closes with 0.
        keys::own(*this, [this](const key_event& key) {
            if (key.key == "back" && key.down) close(0);
            return true;
        });
    }

    bool close(int button) {
        if (button < 0 || button > buttons_) return false;
        // The answer is taken out before remove, as the box may not be used after it. It also
        // means that a second close finds no answer to call.
        auto answer = std::exchange(answer_, {});
        remove();
        // The box has gone by now, so an answer that opens another alert or asks for the topmost
        // one doesn't meet this one.
        if (answer) guarded("alert", [&] { answer(button); });
        return true;
    }

private:
    static constexpr float inside = panel_width - 2 * border;

    // A long one scrolls.
    static display_object& add_message(group& panel, const std::string& message) {
        text& whole = panel.add<text>(message, text_style{.size = 14, .tint = ink, .wrap = inside});
        // The 160 is kept free for the title, the buttons and the borders.
        const float most = screen::play_area().height() - 160;
        if (whole.height() <= most) return whole;
        auto& window = panel.add<scroll_view>(scroll_view_params{.width = inside, .height = most});
        // The text moves from the panel into the window. Its origin is in its middle, so half its
        // size brings its upper left corner to the start of the content.
        window.content().insert(whole);
        whole.x = inside / 2, whole.y = whole.height() / 2;
        return window;
    }

    // Two stand side by side, more below each other.
    void add_buttons(group& bar, const std::vector<std::string>& labels) {
        const bool beside = labels.size() == 2;
        // Inside is 280 - 36 = 244. Two buttons are 116 wide each and stand at -64 and 64, which
        // leaves the gap of 12 between them.
        const float wide = beside ? (inside - gap) / 2 : inside;
        for (int i = 0; i < buttons_; ++i) {
            group& button = bar.add<group>();
            if (beside) button.x = (wide + gap) * (static_cast<float>(i) - 0.5f);
            else button.y = (button_height + gap / 2) * static_cast<float>(i);
            auto& face = button.add<rounded_rectangle>(wide, button_height, 12.f);
            faces_.emplace_back(face);
            face.fill = button_face, face.stroke = button_line, face.stroke_width = 2;
            button.add<text>(labels[static_cast<std::size_t>(i)], text_style{.size = 15, .tint = ink}).fit(wide - gap);
            button.touch = [this, number = i + 1](const touch_event& e) {
                // This has to be read before press changes pressed_. A moving finger keeps a
                // button only if it already holds it, so sliding onto one doesn't press it.
                const bool held = pressed_ == number;
                press(e.phase == touch_phase::began || (e.phase == touch_phase::moved && held) ? number : 0);
                // Nothing of the box is used after close, since that has removed it.
                if (e.phase == touch_phase::ended && held) close(number);
                return true;
            };
        }
    }

    void press(int button) {               // 0: the finger has left them
        pressed_ = button;
        // Button numbers are one above the index, so 0 matches no face and all get their normal
        // colour back.
        for (int i = 0; i < buttons_; ++i) faces_[std::size_t(i)]->fill = i + 1 == button ? button_pressed : button_face;
    }

    int buttons_, pressed_ = 0;
    std::vector<ref<rounded_rectangle>> faces_;
    std::function<void(int)> answer_;
};

alert_box* topmost() {
    group* layer = shown_system_layer();
    if (!layer) return nullptr;
    // Later children lie above earlier ones, so going backwards finds the newest alert first.
    for (auto next = layer->children().rbegin(); next != layer->children().rend(); ++next) {
        if (auto* box = dynamic_cast<alert_box*>(next->get())) return box;
    }
    return nullptr;
}
}  // namespace

void alert(std::string title, std::string message, std::vector<std::string> buttons, std::function<void(int)> answer) {
    system_layer().add<alert_box>(title, message, buttons, std::move(answer));
}

bool answer_alert(int button) {
    alert_box* shown = topmost();
    // The result is false if no alert is shown or if it has no such button; in the second case it
    // stays open.
    return shown && shown->close(button);
}

bool alert_shown() { return topmost() != nullptr; }

}  // namespace engine::device
