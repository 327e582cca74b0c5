/*
 * Puts small plates on room items: a look is picked first, then one shared helper adds the button,
 * wires its tap and keeps it out of sight in edit mode. On release the button bounces, and the
 * caller's function goes along with that bounce. Whether a plate shows a video or coins is read
 * from the session when its look is made, so a button that exists keeps its look until it is built
 * again.
 */
#include "game/items/common/price_button.hpp"

#include "game/frame/dirs_def.hpp"
#include "game/frame/session.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/room_wrapper.hpp"
#include "game/ui/let_developers_hide.hpp"
#include "game/ui/ui_effects.hpp"

namespace {

constexpr engine::point plate = {42.5f, 17.5f};

image_button_params video_look() {
    return {.defaultFile = {"images/album/album_price_button.png"}, .width = plate.x, .height = plate.y,
            .default_icon = {{.image = dirs_def::popups + "video_icon.png", .width = 12, .height = 11.6f, .y = -0.25f}},
            .ad_icon = {{.image = dirs_def::popups + "ad_icon.png", .width = 16.5f, .height = 13, .y = 10.5f}},
            .name = "button_video"};
}

image_button& add(room_item& item, std::string_view name, engine::group& in, image_button_params params,
                  std::function<void()> pressed) {
    // The button keeps this lambda after the call, so it owns a copy of the name; the view could
    // point at text that is gone by then. The item is only referred to and has to outlive the
    // button.
    params.onRelease = [&item, name = std::string(name), pressed = std::move(pressed)](const engine::touch_event&) {
        if (item.enabled) lib_popups::bounce(item.part(name), pressed);
    };
    auto& made = item.add_item<image_button>(name, in, std::move(params));
    // Edit mode is read once, here. Who keeps the button through a change of mode has to set
    // `visible` himself, as standing_offer does.
    made.visible = !item.room_ref->wrapper_ref.edit_mode;
    let_developers_hide(made);
    return made;
}

}  // namespace

image_button_params price_look(int price, engine::point size) {
    return {.defaultFile = {"images/album/album_price_button.png"}, .width = size.x, .height = size.y,
            .label = std::to_string(price), .label_params = {.y_offset = -1, .max_width = 42, .align_icon = "left"},
            .font = "riffic-bold", .fontSize = 9,
            .default_icon = {{.image = dirs_def::popups + "popups_coin.png", .width = 9, .height = 9}},
            .name = "button_coin"};
}

// With video ads on, the price isn't shown at all; otherwise a price of 30 gives the label "30"
// and a coin.
image_button_params price_button_look(int price) { return session.video_ads ? video_look() : price_look(price, plate); }

image_button& add_price_button(room_item& item, std::string_view name, engine::group& in, int price,
                               std::function<void()> offer) {
    return add(item, name, in, price_button_look(price), std::move(offer));
}

image_button& add_rent_clock(room_item& item, std::string_view name, engine::group& in, std::function<void()> tell) {
    const image_button_params clock{
        .defaultFile = {.image = dirs_def::buttons + "clock_lock.png"}, .width = 26, .height = 20};
    return add(item, name, in, clock, std::move(tell));
}

void hint_at(engine::display_object& button) {
    ui_effects::bounce(button, {.times = {80, 70, 60}, .scales = {1.1f, 0.9f, 1}});
}
