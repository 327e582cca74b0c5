/*
 * Puts an addition on the screen with a keypad and tells the requester whether it was solved. Keys
 * change the typed text, and the continue button compares it with the sum: a right answer turns
 * green and leaves after a second, a wrong one shakes the dialog and clears the input. One flag
 * guards all of this: the first button lifted takes it, and only the end of a shake gives it back.
 * Every way out by a button goes through the same function, which closes the dialog before it
 * calls back.
 */
#include "game/popups/gate_dialog.hpp"

#include <array>

#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "engine/keys.hpp"
#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/ui/bounced_press.hpp"
#include "game/ui/ui_effects.hpp"

namespace {

constexpr dirs_def::folder folder{"images/parental_gate/"};
constexpr auto font = "OpenSans-Bold.ttf";
constexpr engine::point key_size = {58, 30}, button_size = {85, 30};

constexpr engine::colour dark_grey{0.23f, 0.23f, 0.23f}, light_grey{0.63f, 0.63f, 0.63f};
constexpr engine::colour green{0.59f, 0.85f, 0.49f}, red{0.89f, 0.28f, 0.28f};

}  // namespace

// Hard: two-digit sums that never carry, with no addend that ends in 0.
gate_dialog::question gate_dialog::ask(bool hard) {
    using engine::random_int;
    // Sums run from 3 + 3 = 6 to 9 + 9 = 18, so two digits are enough for the answer here, too.
    if (!hard) return {random_int(3, 9), random_int(3, 9)};
    int answer;
    // The last digit has to be 2 or more, because it is split into two parts of at least 1 each.
    // With 0 or 1 the range for the first part would be empty.
    do answer = random_int(15, 99);
    while (answer % 10 < 2);
    // Tens and units are drawn apart, each no larger than in the answer, so the rest needs no
    // carry. For 47 the first addend may be 20 + 3 = 23, which leaves 24; with all four tens
    // taken, as in 46, it leaves just 1.
    const int first = 10 * random_int(1, answer / 10) + random_int(1, answer % 10 - 1);
    return {first, answer - first};
}

gate_dialog::gate_dialog(parental_gate::params request)
    : request_(std::move(request)), question_(ask(tavrin_settings.parental_gate_mode == "hard")) {
    name = "parental_gate";
    forget_presses();
    const auto screen = engine::screen::visible_area();
    // The dialog's origin is the middle of the visible screen, and the places of all items below
    // count from there.
    x = screen.centre().x, y = screen.centre().y;
    auto& fog = add_item<engine::rectangle>("fog", add_layer("back"), screen.width(), screen.height());
    fog.tint = {0, 0, 0};
    fog.alpha = 0.35f;
    // Taking every touch keeps whatever lies under the dialog from being pressed.
    fog.touch = [](const engine::touch_event&) { return true; };

    add_item<engine::image>("panel", add_layer("middle"), folder + "bg.png", 183.f, 265.f);
    add_layer("front");
    add_parents();
    add_question();
    add_keys();
    add_button("cancel", {-44, 111}, button_size, [this] { leave(request_.fail_callback); });
    add_button("continue", {44, 111}, button_size, [this] { check(); });
    add_button("cancel_big", {88, -129}, {41, 41}, [this] { leave(request_.fail_callback); });

    engine::keys::own(*this, [this](const engine::key_event& key) {
        if (key.key != "back") return false;
        if (key.down) destroy();
        return true;
    });
    utils::print_debug("PARENTAL_GATE", question_.first, "+", question_.second, "=", question_.answer());
}

void gate_dialog::add_parents() {
    auto& front = *layers["front"];
    items["parents"] = add_image({.sprite_data = folder + "age_gate.json", .image = folder + "age_gate.png",
                                  .x = -35, .y = -93}, front);
    // The black copy comes first so that the label lies over it, one unit apart.
    for (const bool shadow : {true, false}) {
        auto& label = front.add<engine::text>("FOR\nPARENTS", engine::text_style{.font = font, .size = 13});
        label.x = 38, label.y = shadow ? -92 : -93;
        if (shadow) label.set_tint({0, 0, 0});
    }
}

// The digits follow the question; the line keeps its place while they are typed.
void gate_dialog::add_question() {
    const engine::text_style style{.font = font, .size = 25, .tint = dark_grey};
    const std::string words = std::to_string(question_.first) + " + " + std::to_string(question_.second) + " =";
    asked_ = &add_item<engine::text>("question", *layers["front"], words, style);
    // Two zeros stand in for the widest answer while the line is measured. The line is therefore
    // centred for a full input, and show_input() empties the text only after the places are set.
    typed_ = &add_item<engine::text>("input", *layers["front"], "00", style);
    constexpr float between = 7;
    // With a question 80 wide and digits 30 wide, the line starts at -(80 + 7 + 30) / 2 = -58.5
    // and the digits at 28.5. Both anchors are 0, so these are left edges, and typed digits grow
    // to the right.
    const float left = -(asked_->width() + between + typed_->width()) / 2;
    asked_->anchor_x = typed_->anchor_x = 0;
    asked_->x = left, typed_->x = left + asked_->width() + between;
    asked_->y = typed_->y = -43;
    show_input();
    set_colours(dark_grey, light_grey);
}

void gate_dialog::add_keys() {
    constexpr std::array keys = {"1", "2", "3", "4", "5", "6", "7", "8", "9", "", "0", "back"};
    // Three columns about the middle, rows 31 apart. The "0" at index 10 falls in column 1 of row
    // 3, at x = 0, y = -15 + 93 = 78. The empty string leaves the place to its left free.
    for (int i = 0; i < int(keys.size()); ++i)
        if (*keys[i]) add_key(keys[i], {float(i % 3 - 1) * key_size.x, -15 + float(i / 3) * (key_size.y + 1)});
}

// A finger that leaves a key types nothing.
void gate_dialog::add_key(const std::string& label, engine::point place) {
    auto& key = add_item<engine::group>("key_" + label, *layers["front"]);
    key.x = place.x, key.y = place.y;
    // Adds one more picture on top of the key. The order matters: the resting face, the pressed
    // face, then the character over both.
    const auto draw = [&key](const std::string& file) -> engine::image& {
        return key.add<engine::image>(folder + file, key_size.x, key_size.y);
    };
    auto& rest = draw(label == "back" ? "button_back.png" : "button_inactive.png");
    auto& pressed = draw("button_active.png");
    draw(label + ".png");
    pressed.visible = false;
    key.touch = [this, &rest, &pressed, label](const engine::touch_event& e) {
        // Once a button has been used, the keys still take touches but neither light up nor type,
        // so the input can't change while an answer is shown.
        if (!enabled_ || !is_held(e)) return true;
        const bool held = is_pressing(e);
        pressed.visible = held, rest.visible = !held;
        if (!is_over(e)) give_up(e);
        else if (is_lifted(e)) type(label);
        return true;
    };
}

// It acts where the finger is lifted, also when that came from elsewhere.
void gate_dialog::add_button(const char* name, engine::point place, engine::point size, std::function<void()> action) {
    auto& button = add_item<engine::image>(name, *layers["front"], folder + name + ".png", size.x, size.y);
    button.x = place.x, button.y = place.y;
    button.touch = [this, action = std::move(action)](const engine::touch_event& e) {
        // Testing and clearing the flag in one step lets just one action through, even if two
        // buttons are lifted one after the other. The flag is touched only on a lift, so a finger
        // resting on a button locks nothing.
        if (is_lifted(e) && std::exchange(enabled_, false)) action();
        return true;
    };
}

void gate_dialog::type(const std::string& key) {
    if (key != "back") {
        // A third digit is dropped without a sign.
        if (input_.size() < 2) input_ += key;
    } else if (!input_.empty()) {
        input_.pop_back();
    }
    show_input();
}

void gate_dialog::show_input() { typed_->set(input_); }

void gate_dialog::set_colours(engine::colour question, engine::colour input) {
    asked_->set_tint(question);
    typed_->set_tint(input);
}

void gate_dialog::check() {
    // The empty input has to be ruled out first, since std::stoi throws on it. A leading zero does
    // no harm: "07" is read as 7.
    const bool right = !input_.empty() && std::stoi(input_) == question_.answer();
    utils::print_debug("PARENTAL_GATE", right ? "SUCCESS" : "WRONG");
    if (!right) return shake();
    set_colours(green, green);
    // The buttons and keys stay locked during this second, as nothing sets the flag again on this
    // path.
    create_timer("leave", 1000, [this] { leave(request_.success_callback); });
}

// Side to side about the middle of the screen; then the same question again.
void gate_dialog::shake() {
    set_colours(red, red);
    const float middle = x;
    // The offsets are places, not distances: from a middle of 240 the dialog goes to 235, 245,
    // 235, 243, 237 and back to 240. The last one must be the middle itself, or each wrong answer
    // would move the dialog a little.
    ui_effects::bouncexy(*this, {.times = {40, 80, 80, 70, 70, 40},
                                 .offsets_x = {middle - 5, middle + 5, middle - 5, middle + 3, middle - 3, middle},
                                 .offsets_y = {y, y, y, y, y, y}, .name = "shake", .fixed = true, .callback = [this] {
                                     // The wrong digits stay visible in red until the shaking
                                     // ends. Input opens again last, when the line is empty and
                                     // has its usual colours.
                                     input_.clear();
                                     show_input();
                                     set_colours(dark_grey, light_grey);
                                     enabled_ = true;
                                 }});
}

// Its locks go first: whatever the answer does or fails to do, the game can be touched again.
void gate_dialog::leave(const std::function<void()>& callback) {
    // The parameter refers to a member of this dialog, so it is copied before the dialog is
    // destroyed. Nothing after that may use a member.
    const auto answer = callback;
    destroy();
    if (answer) answer();
}
