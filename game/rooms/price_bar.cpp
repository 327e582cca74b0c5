/*
 * Builds a small bar with two arrows, a price or tick between them and perhaps a slider, and
 * passes taps on to its edit button. The owner sets a tick or a price, and which of them is
 * visible also decides whether a tap on the middle has to be paid for. `show` runs the opening and
 * closing: the back unfolds before the contents pop in, and on closing the contents shrink while
 * the back folds up.
 */
#include "game/rooms/price_bar.hpp"

#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"
#include "engine/held_touch.hpp"
#include "engine/tap_run.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/rooms/colour_slider.hpp"
#include "game/rooms/edit_button.hpp"
#include "game/ui/meant_taps.hpp"
#include "game/ui/payment.hpp"
#include "game/ui/ui_effects.hpp"

namespace {

constexpr float nothing = 0.001f;
constexpr engine::point squeezed{0.15f, 0.6f};

engine::image& picture(game_object& in, const char* name, engine::group& holder, const std::string& path, float width,
                       float height, float x, float y) {
    auto& image = in.add_item<engine::image>(name, holder, path, width, height);
    image.x = x, image.y = y;
    return image;
}

}  // namespace

price_bar::price_bar(edit_button& button, bool up, bool with_slider) : button_(button) {
    x = up ? 14 : -14, y = up ? -39 : 37;
    // The anchor shifts the back and `centre` follows it: 36 high with its anchor at 0.75, it
    // reaches from -27 to 9, the middle of which is -9.
    const float anchor = up ? 0.75f : 0.25f, centre = up ? -9 : 9;
    auto& back = add_layer("back");
    auto& shadow = picture(*this, "shadow", back, dirs_def::reskin + "reskin_menu_smaller_shadow.png", 131, 36, 0, 0);
    shadow.anchor_y = anchor;
    picture(*this, "bar", back, dirs_def::reskin + "reskin_menu_smaller.png", 131, 36, 0, 1.25f).anchor_y = anchor;
    middle_ = &add_layer("middle");
    middle_->y = centre;
    add_price(0);
    add_arrow("arrow_left", -1, 0);
    add_arrow("arrow_right", 1, 0);
    if (with_slider) {
        slider_ = &add_item<colour_slider>("color_slider", *middle_, button);
        slider_->y = -38;
    }
    visible = false;
}

// Larger than what is seen there.
engine::rectangle& price_bar::add_tap_area(const std::string& name, engine::group& holder, float width,
                                           hook<void(const engine::touch_event&)> tapped) {
    auto& area = add_item<engine::rectangle>(name, holder, width, 33.0f);
    area.alpha = 0;
    area.hit_testable = true;
    area.touch = [this, tapped = std::move(tapped)](const engine::touch_event& event) {
        // `is_shown_` turns false as soon as closing begins, so the bar takes no taps while it is
        // still fading.
        if (!is_shown_) return false;
        if (is_held(event) && !lets_scroll(event) && is_tap(event)) tapped(event);
        return true;
    };
    return area;
}

void price_bar::add_arrow(const char* name, int direction, float y) {
    auto& arrow =
        picture(*this, name, *middle_, dirs_def::reskin + "reskin_arrow.png", 12, 19.2f, 45.0f * direction, y);
    // The right arrow is the same picture mirrored. Its bounces need the same sign in `flipped`,
    // here and in `pop_in` and `go_out`, or it would turn round.
    arrow.x_scale = -direction;
    // The price's area, 66 wide around 0, ends at 33; this one, 30 wide around 48, begins there,
    // so that the two meet without overlapping.
    add_tap_area(std::string(name) + "_touch", *middle_, 30, [this, &arrow, direction] {
        ui_effects::bounce(
            arrow, {.times = {150, 130, 110, 90}, .scales = {1.1f, 0.95f, 1.05f, 1}, .flipped = -float(direction)});
        button_.change_item(direction);
        engine::tap_run::renew(*item("price_touch"));
        sounds::play_sound("paint_navigate_item");
    }).x = 48.0f * direction;
}

void price_bar::add_price(float y) {
    engine::group& group = add_group("price", "middle");
    group.y = y;
    // Its file is named the other way round.
    picture(*this, "on", group, dirs_def::reskin + "reskin_tick_off.png", 20.8f, 19.2f, 0, 1);
    picture(*this, "off", group, dirs_def::reskin + "reskin_tick_on.png", 20.8f, 19.2f, 0, 1);
    picture(*this, "coin", group, dirs_def::reskin + "reskin_coin.png", 19, 19, 16, 1);
    auto& text = add_item<engine::text>(
        "price", group, "", engine::text_style{.font = "riffic-bold", .size = 20, .tint = {0.49f, 0.27f, 0.14f}});
    text.x = -11, text.y = -2;
    add_tap_area("price_touch", group, 66, [this](const engine::touch_event& event) {
        // `set_tick` hides the price and `set_price` shows it, so a hidden price means there is
        // nothing to pay. Payment is then not even asked for; otherwise the button chooses only
        // once `is_paid` agrees.
        const bool is_owned = !item("price")->visible;
        if (is_owned) hop(*layer("price"));
        if (is_owned || is_paid(event, *layer("price"), button_)) button_.choose();
    });
}

void price_bar::set_tick(bool chosen) {
    item("on")->visible = chosen;
    item("off")->visible = !chosen;
    item("coin")->visible = item("price")->visible = false;
}

void price_bar::set_price(int coins) {
    item("on")->visible = item("off")->visible = false;
    item("coin")->visible = item("price")->visible = true;
    item<engine::text>("price")->set(std::to_string(coins));
}

void price_bar::set_slider(const std::string& mode, const engine::json& saved) {
    // Without a slider the call is ignored, so callers needn't know how the bar was built.
    if (slider_) slider_->set_mode(mode, saved);
}

void price_bar::pop_in(engine::display_object& part, double delay, float flipped) {
    // The first two stages shrink the part at once and hold it for the delay. The bounce then
    // takes 480 ms, so a delay of 100 ends after 580.
    ui_effects::bounce(part, {.times = {0, delay, 150, 130, 110, 90},
                              .scales = {nothing, nothing, 1.1f, 0.95f, 1.05f, 1},
                              .flipped = flipped});
}

void price_bar::go_out() {
    ui_effects::bounce(*item("arrow_left"), {.times = {50}, .scales = {nothing}});
    ui_effects::bounce(*item("arrow_right"), {.times = {50}, .scales = {nothing}, .flipped = -1});
    // The price holds its size for 50 ms and is gone at 100, just when the back begins to fade.
    ui_effects::bounce(*layer("price"), {.times = {50, 50}, .scales = {1, nothing}});
}

void price_bar::show(bool on) {
    is_shown_ = on;
    visible = true;
    engine::display_object &bar = *item("bar"), &shadow = *item("shadow");
    // The contents stay hidden until the back has unfolded; on closing they must remain visible to
    // be seen shrinking.
    if (on) middle_->visible = false;
    else go_out();
    if (slider_) slider_->visible = on;
    for (auto* part : {&bar, &shadow}) {
        // Opening starts from the folded state, whatever size an earlier closing left.
        if (on) part->x_scale = squeezed.x, part->y_scale = squeezed.y, part->alpha = 0;
        create_transition(part == &bar ? "bar_fade" : "shadow_fade", *part,
                          {.alpha = on ? 1.0f : 0.0f, .time = 50, .delay = on ? 0.0 : 100.0});
    }
    const float width = on ? 1 : squeezed.x, height = on ? 1 : squeezed.y;
    create_transition("shadow", shadow, {.x_scale = width, .y_scale = height, .time = 150});
    // The fold takes 150 ms, as long as the closing fade with its delay, 100 + 50, so the bar is
    // hidden only when both have run.
    create_transition("bar", bar, {.x_scale = width, .y_scale = height, .time = 150, .on_complete = [this, on] {
        if (!on) return void(visible = false);
        // Nothing flashes up at full size here, since each part's bounce begins at almost no size.
        middle_->visible = true;
        pop_in(*item("arrow_left"), 0);
        pop_in(*layer("price"), 50);
        pop_in(*item("arrow_right"), 100, -1);
    }});
}
