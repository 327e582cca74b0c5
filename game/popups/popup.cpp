/*
 * Builds a popup from its table row as a column that grows downwards from zero. The running line
 * y_ marks where the next thing goes: a piece is put with its top there and moves the line on.
 * When the buttons are in, the frame is cut to the height reached and the column is shifted to sit
 * inside it. The buttons carry presses filled from the opener's callbacks, so what a tap will
 * answer is settled here, though it is carried out elsewhere.
 */
#include "game/popups/popup.hpp"

#include <cmath>

#include "engine/display/text.hpp"
#include "engine/files.hpp"
#include "game/display/turning_shine.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/texts.hpp"
#include "game/popups/buy_button.hpp"
#include "game/popups/coin_plate.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/framed_box.hpp"

namespace {

constexpr float heading_margin = 30, text_margin = 20;  // between the words and the frame's edge
constexpr float above = 10, below = 20;                 // between the column and the frame's edge

struct button_def {
    // The name becomes that of the press, and so picks both the callback and the action.
    std::string name, image, label;
    float label_x = 0, width = 0, height = 0;
    bool costs = false, leads_out = false;   // coins or a video; of the game, and nobody has asked for it
    RECORD_FIELDS(name, image, label, label_x, width, height, costs, leads_out);
};

}  // namespace

std::string popup_text(std::string_view key_and_group, const std::string& value) {
    // "title/settings" gives the key "title" and the group "settings"; without a slash the whole
    // string is the key and the group is empty.
    const auto slash = key_and_group.find('/');
    const auto group = slash == key_and_group.npos ? std::string_view() : key_and_group.substr(slash + 1);
    return utils::get_text(key_and_group.substr(0, slash), group, value);
}

popup::popup(std::string kind, popup_def row, services::popup_params given)
    : popup_kind(std::move(kind)), def(std::move(row)), params(std::move(given)), content(add_layer("content")) {
    name = popup_kind;
    // Reads the members, since `row` and `given` have been moved from by now.
    if (params.data.contains("icon")) def.icon = params.data["icon"];
    else if (tavrin_settings.pack("christmas") && !def.christmas_icon.is_null()) def.icon = def.christmas_icon;
}

// The steps follow the order on the screen, as each starts where the last one ended. The frame has
// to come after the buttons because it needs the final line, and on_create after the frame, so
// that frame_size() is already right.
void popup::lay_out() {
    add_heading();
    if (add_picture) add_picture();
    else if (!def.icon.is_null()) add_icon(def.icon);
    // A row without a second text keeps its usual one even when videos are not offered.
    const bool other = !lib_popups::videos_offered() && !def.text_without_videos.empty();
    const auto& words = other ? def.text_without_videos : def.text;
    if (!words.empty()) add_words("text", popup_text(words, value), popup_looks::text);
    if (add_details) add_details();
    add_buttons();
    add_frame();
    if (def.coin_counter) add_item<coin_plate>("coin_counter", *this, dirs_def::buttons).appear_in_corner();
    if (on_create) on_create();
    listen_to_videos();
}

void popup::add_heading() {
    const float width = def.width - 2 * heading_margin;
    std::string words = popup_text(def.title, value);
    // Done once the value is in the text, so the value is upper-cased too.
    if (def.upper_case) words = engine::upper_case(words);
    auto& title = add_item<engine::text>("title", content, std::move(words), popup_looks::title.style());
    title.fit(width);
    place(title);
    skip(5);
    auto& separator = add_item<engine::group>("separator", content);
    constexpr float end = 5;
    for (float side : {-1.f, 1.f}) {
        auto& edge = separator.add<engine::image>("images/ui/popups/line_edge.png", end, end);
        // In a popup 240 wide the heading has 180: the ends sit at -87.5 and 87.5, with a middle
        // piece of 170 between them.
        edge.x = side * (width - end) / 2;
        // The picture is drawn as a left end; the right one is its mirror image.
        edge.x_scale = -side;
    }
    separator.add<engine::image>("images/ui/popups/line_middle.png", width - 2 * end, end);
    place(separator);
    skip(5);
}

void popup::place(engine::display_object& object) {
    const auto size = object.bounds();
    object.y = y_ - size.y_min * object.y_scale;
    skip(size.height() * object.y_scale);
}

engine::display_object& popup::add_icon(const engine::json& icon) {
    auto& made = ::add_image(icon.get<image_def>(), content);
    // Set before outline_icon, which asks for the picture by this name.
    items["icon"] = made;
    // The picture's own offset is set aside because place() overwrites y. Added back afterwards,
    // it shifts the picture without shifting what stands below.
    const engine::point moved = {made.x, made.y};
    place(made);
    made.x = moved.x, made.y += moved.y;
    skip(outline_icon(icon) ? 11 : 5);
    return made;
}

bool popup::outline_icon(const engine::json& icon) {
    if (!icon.value("outline", false)) return false;
    const float ignore_holes = icon.value("ignore_holes", false);
    add_shadow_shader("icon", "items", {.outline_size = 3, .shadow_size = 4, .ignore_holes = ignore_holes,
                                        .find_holes_step = 0.1f});
    return true;
}

void popup::add_words(std::string_view name, std::string words, const popup_looks::look& look) {
    place(add_item<engine::text>(name, content, std::move(words), look.style(def.width - 2 * text_margin)));
    skip(10);
}

engine::display_object& popup::add_shine() {
    return add_item<turning_shine>("shine", content, 143.0f);
}

// The name decides which of the opener's callbacks the press carries. A name without a case of its
// own answers through the common callback with choice 1, and the refusal to rate with choice 2.
button_press popup::press_of(std::string action) const {
    const auto choose = [answer = params.callback](int choice) {
        return [answer, choice] {
            if (answer) answer(choice);
        };
    };
    button_press press{.name = std::move(action), .scene = def.scene, .show_interstitial = popup_kind == "class_end",
                       .shop_closed = params.shop_closed};
    press.callback = press.name == "button_watch_video" ? params.video_callback
                   : press.name == "button_buy"         ? params.pay_callback
                   : press.name == "button_close_popup" ? params.close_callback
                   : press.name == "button_rate_cancel" ? choose(2)
                                                        : choose(1);
    return press;
}

popup_button& popup::add_button(const std::string& in_table) {
    button_def look;
    record::read(look, engine::files::data("data/popups.json").at("buttons").at(in_table));
    auto& button = add_item<popup_button>(look.name, content, press_of(look.name), look.image, look.width, look.height);
    if (look.costs) button.counts = was_there;
    // Applied last, so it wins over `costs` if a row sets both.
    if (look.leads_out) button.counts = was_aimed_at;
    if (look.name == "button_buy") button.add<buy_button>(params.price);
    if (look.label.empty()) return button;
    auto& label = button.add<engine::text>(popup_text(look.label), popup_looks::button_info.style());
    label.fit(100);
    label.x = look.label_x, label.y = -1;
    return button;
}

void popup::add_buttons() {
    std::vector<engine::display_object*> row;
    // The packet_video kind keeps its video button even when videos are not offered.
    const bool videos = lib_popups::videos_offered() || popup_kind == "packet_video";
    for (const auto& button : def.buttons)
        if (button != "video" || videos) row.push_back(&add_button(button));
    // The buttons are all made first: the row can be centred only when the widths are known.
    add_row(row);
}

void popup::add_row(const std::vector<engine::display_object*>& things) {
    // Starts one double gap below zero, as there is one gap fewer than things. Two buttons of 80
    // with gap 8 make 176: the row begins at -88, the centres fall at -48 and 48, and both inner
    // edges are 8 from the middle. An empty row has height 0 and leaves the line where it is.
    float width = -2 * def.gap, height = 0;
    for (auto* thing : things) {
        width += thing->width() + 2 * def.gap;
        height = std::max(height, thing->height());
    }
    float x = -width / 2;
    for (auto* thing : things) {
        thing->x = x + thing->width() / 2;
        thing->y = y_ + height / 2;
        x += thing->width() + 2 * def.gap;
    }
    skip(height);
}

// The pieces of the frame meet on whole points.
void popup::add_frame() {
    // Rounded up to an even number, so that half of it is whole. With the line at 171 the sum is
    // 201, the height 202, and the column starts at 10 - 101 = -91, ten points below the frame's
    // top edge.
    height_ = 2 * std::ceil((above + y_ + below) / 2);
    content.y = above - height_ / 2;
    auto& frame = add_layer("frame");
    // Made last, for its size, but drawn behind the content.
    frame.to_back();
    frame.add<framed_box>(def.width, height_);
    frame.touch = [](const engine::touch_event&) { return true; };  // not the darkness behind it
    // Without a cross close_button() gives null, and the host then closes the popup without
    // calling anything back.
    if (def.close_button.empty()) return;
    auto& cross = add_item<popup_button>("button_close", *this, press_of(def.close_button),
                                         "images/ui/popups/popup_x.png", 29.f, 30.f,
                                         "images/ui/popups/popup_x_active.png");
    cross.x = def.width / 2 - 3, cross.y = 3 - height_ / 2;
}

void popup::check_video_button(bool ready) {
    if (auto* button = item("button_watch_video")) lib_popups::set_grayscale(*button, !ready);
}

void popup::listen_to_videos() {
    // Looks for the finished button, so it has to run after add_buttons().
    if (!item("button_watch_video") || params.video_name.empty()) return;
    const auto check = [this] { check_video_button(lib_popups::is_video_ready(params.video_name)); };
    engine::events::listen(*this, "rewarded_video_event", [check](const engine::event& e) {
        // The event's success is not looked at: readiness is asked anew, so a failed preload can
        // turn the button grey again.
        if (e.fields.value("action", "") == "preload") check();
    });
    // The video may have been loaded before anyone listened here.
    check();
}
