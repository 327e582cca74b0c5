/*
 * Builds a full-screen advertisement from a layout and downloaded pictures, and lets the player
 * leave it. For each entry the constructor finds the parent, makes or looks up the object, places
 * it, and then adds touches, effects and custom parameters. Elements that close the view are
 * gathered in ways_out_, which is measured once everything stands, to decide whether a cross is
 * needed. The cross, the back button, a closing element and the return from the store page all end
 * in close_ad, which destroys the view and tells its owner whether it was clicked.
 */
#include "game/services/promotion/creative_view.hpp"

#include <algorithm>

#include "engine/display/saved_image.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/record.hpp"
#include "game/items/common/corners.hpp"
#include "game/services/promotion/downloaded_pictures.hpp"
#include "game/services/promotion/rating_widget.hpp"
#include "game/services/promotion/store_page.hpp"
#include "game/ui/meant_taps.hpp"
#include "game/ui/ui_effects.hpp"

using engine::display_object, engine::json;

namespace {

constexpr float widest_blur = 64;

struct setting {
    const char* name;
    float display_object::*field;
    float least, most;
};
constexpr setting settings[] = {{"alpha", &display_object::alpha, 0, 1},      {"rotation", &display_object::rotation, -360, 360},
                                {"xScale", &display_object::x_scale, -4, 4}, {"yScale", &display_object::y_scale, -4, 4},
                                {"x", &display_object::x, -4000, 4000},      {"y", &display_object::y, -4000, 4000}};

// A layout can change just the tint of a picture and the fields in settings, within their limits.
// {"alpha": 3, "rotation": "45"} gives alpha 1 and leaves the rotation alone, because "45" is
// text. An unreadable colour keeps the present tint.
void set_custom_params(display_object& element, const json& params) {
    for (const auto& [name, value] : params.items()) {
        auto* const picture = dynamic_cast<engine::picture*>(&element);
        if (name == "color" && picture) picture->tint = colour_of(value).value_or(picture->tint);
        const auto found = std::ranges::find(settings, name, &setting::name);
        if (found != std::end(settings) && value.is_number())
            element.*found->field = std::clamp(value.get<float>(), found->least, found->most);
    }
}

// {"name": "filter.brightness", "params": {"intensity": 0.2}}; parameters with several parts are records of them.
engine::effect effect_of(const json& given) {
    constexpr const char* allowed[] = {"filter.grayscale", "filter.exposure", "filter.brightness"};
    const json name = given.value("name", json()), params = given.value("params", json());
    // The name is checked before an effect is made of it; any other name gives an empty effect.
    if (!name.is_string() || std::ranges::count(allowed, name.get<std::string>()) == 0) return {};
    engine::effect made(name.get<std::string>());
    // The filter's own definition is walked, not the given parameters, so unknown names are
    // ignored and missing ones are not set.
    for (const auto& parameter : made.definition()->parameters)
        if (const json value = params.is_object() ? params.value(parameter.name, json()) : json(); value.is_number())
            made.set(parameter.name, value.get<float>());
    return made;
}

engine::effect blur_of(const json& given) {
    // 100 becomes 64 and -5 becomes 0; a blur that is no number, such as true, gets the full 64.
    const float size = given.is_number() ? std::clamp(given.get<float>(), 0.f, widest_blur) : widest_blur;
    engine::effect made("filter.blurGaussian");
    for (const char* direction : {"horizontal", "vertical"}) made.set(direction, size);
    return made;
}

}  // namespace

creative_view::creative_view(const json& layout, creative_record creative, std::function<void(bool)> on_close)
    : full_screen_view("creative_view"), creative_(std::move(creative)), on_close_(std::move(on_close)),
      content_(add_item<game_object>("content", add_layer("middle"),
                                     object_params{true, area.width() + 2, area.height() + 2})),
      bands_(layout_template::bands(layout, area)) {
    // Made before any element asks for them, whatever order the layout names them in.
    for (const char* name : {"back", "main", "front"}) content_.add_layer(name);
    int number = 0;
    for (const auto& entry : layout_template::items(layout)) {
        // The number counts entries, not elements: if the second of three yields nothing, the
        // third is still "3", and the lookup below finds no picture under "2".
        add_element(entry, std::to_string(++number));
        // Whether a picture pulses stands at the entry that is called like it.
        const json named = layout.at("items").is_object() ? layout.at("items").value(entry.item.asset, json()) : json();
        auto* const picture = content_.item<engine::picture>(std::to_string(number));
        if (picture && named.is_object() && named.value("animate", json()) == 1) pulse(*picture);
    }
    // Must come after the loop, when ways_out_ is full and the elements have their places and
    // final looks.
    if (!can_be_closed()) add_cross([this] { close_ad(false); });
    enabled = true;
    // For the first 1000 ms on_back does nothing, so a press begun before the view appeared does
    // not close it.
    create_timer("enable_back_button", 1000, [this] { back_button_enabled_ = true; });
}

void creative_view::add_element(const layout_template::entry& entry, const std::string& number) {
    const template_item& item = entry.item;
    // parent_of runs first, so the entry's layer and group are made and moved even when no element
    // comes of it.
    display_object* const element = make_element(entry, parent_of(item));
    if (!element) return;
    // A control entry refers to a layer or group that already exists, so it is not entered as an
    // item of its own.
    if (item.type != "control") content_.items[number] = *element;
    layout_template::place(*element, item, area, bands_);
    if (!item.touch_id.empty()) answer_touches(*element, item.touch_id);
    if (auto* const picture = dynamic_cast<engine::picture*>(element)) {
        // A blur takes precedence over an effect; just null or false leaves room for one.
        if (!item.blur.is_null() && item.blur != false) picture->effect = blur_of(item.blur);
        else if (item.effect.is_object()) picture->effect = effect_of(item.effect);
    }
    // Comes last, so its x, y, scales, rotation and alpha prevail over what place has set.
    if (item.custom_params.is_object()) set_custom_params(*element, item.custom_params);
}

display_object* creative_view::make_element(const layout_template::entry& entry, engine::group& parent) {
    const template_item& item = entry.item;
    // Without a size of its own an element covers the whole area.
    const float w = item.w.value_or(area.width()), h = item.h.value_or(area.height());
    if (item.type == "image") {
        // The address is the one that fetch_pictures wrote into the assets. An asset the creative
        // lacks gives null, and add_element skips the entry.
        const json address = creative_.assets.value(item.asset, json());
        return address.is_string() ? &parent.add<engine::saved_image>(downloaded_pictures::content_of(address), w, h) : nullptr;
    }
    if (item.type == "rect") {
        auto& made = parent.add<engine::rectangle>(w, h);
        made.tint = colour_of(item.color).value_or(engine::colour{});
        return &made;
    }
    if (item.type == "rating") {
        rating_params params;
        record::read(params, entry.source);
        // The layout's own values stand unless the creative switches its figures on.
        if (creative_.rating_show) params.rating_value = creative_.rating_value;
        if (creative_.users_show) params.users_value = creative_.users_value;
        return &parent.add<rating_widget>(std::move(params));
    }
    if (item.type != "control" || (item.object != "layers" && item.object != "groups")) return nullptr;
    const auto& objects = item.object == "layers" ? content_.layers : content_.groups;
    // Looked up and not created: a control reaches the three standard layers and whatever earlier
    // entries, or parent_of for this one, have made.
    const auto found = objects.find(item.object_id);
    return found == objects.end() ? nullptr : found->second.get();
}

engine::group& creative_view::parent_of(const template_item& item) {
    auto& layer = content_.add_layer(item.layer);
    // Set anew for each entry, so the last one that names a layer decides where the layer and all
    // in it stand; groups work alike.
    layer.x = item.layer_x, layer.y = item.layer_y;
    if (item.group.empty()) return layer;
    auto& group = content_.add_group(item.group, item.layer);
    group.x = item.group_x, group.y = item.group_y;
    return group;
}

void creative_view::answer_touches(display_object& element, const std::string& role) {
    if (role == "close") ways_out_.push_back(element);
    element.touch = [this, role](const engine::touch_event& e) {
        // A "block" element takes the touch and does nothing, which keeps it from what lies
        // beneath.
        if (role == "block" || !is_held(e) || !is_tap(e)) return true;
        // A "close" tap acts at once. An "action" tap must also pass was_aimed_at; otherwise the
        // content merely hops and the store stays shut.
        if (role != "action" || was_aimed_at(e)) act(role);
        else ui_effects::bounce(content_, {.times = {80, 70}, .scales = {1.03f, 1}, .name = "hop"});  // it fills the screen
        return true;
    };
}

void creative_view::act(const std::string& role) {
    if (role == "close") close_ad(false);
    // The view may be gone by the time the store page reports back, so the callback holds a
    // reference that it checks first.
    if (role == "action") open_store_page(creative_.url, [self = engine::ref(*this)] { if (self) self->close_ad(true); });
}

void creative_view::pulse(engine::picture& element) {
    // Each corner moves outwards by a share of the size: with 0.04, a 200 by 100 picture gets dx 8
    // and dy 4 and swells to 216 by 108.
    const float part = std::max(area.width(), area.height()) <= 480 ? 0.03f : 0.04f, dx = part * element.w, dy = part * element.h;
    create_transition("pulse_" + std::to_string(transitions.size()), element,
                      {.numbers = corners_to(element.corners, {-dx, -dy, -dx, dy, dx, dy, dx, -dy}),
                       .time = 1500, .shape = engine::easings::continuous_loop, .iterations = 0});
}

// Tells whether some closing element is shown with at least 16 by 16 points of it on the screen.
// One that is 40 wide but has 30 of them beyond the edge leaves 10, so it does not count.
bool creative_view::can_be_closed() const {
    constexpr float least = 16;                       // points that a finger needs
    const engine::box screen = content_.parent()->content_transform()(area);
    return std::ranges::any_of(ways_out_, [&](const engine::ref<display_object>& way) {
        const engine::box at = way->content_bounds();
        const float width = std::min(at.x_max, screen.x_max) - std::max(at.x_min, screen.x_min);
        const float height = std::min(at.y_max, screen.y_max) - std::max(at.y_min, screen.y_min);
        return way->shown() && width >= least && height >= least;
    });
}

void creative_view::on_back() {
    if (back_button_enabled_) close_ad(false);
}

void creative_view::close_ad(bool clicked) {
    // Copied out first, because destroy may take the member with it. The owner is told last and
    // finds the view already closed.
    const auto on_close = on_close_;
    destroy();
    on_close(clicked);
}
