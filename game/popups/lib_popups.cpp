/*
 * Gives the game one set of functions for popups and passes them on to a single popup_host, held
 * in popups_interface. load fills the services table, so that other code can call in through it,
 * and init creates the host; until then the calls do nothing, some with a debug line, and the
 * queries answer null or false. The rest are helpers for videos, messages, bounces, sizes and
 * numbers that work without a host.
 */
#include "game/popups/lib_popups.hpp"

#include <cctype>

#include "engine/display/text.hpp"
#include "engine/stage.hpp"
#include "engine/timers.hpp"
#include "game/frame/services/devtools.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/ui/bounced_press.hpp"
#include "game/ui/osd.hpp"
#include "game/ui/ui_effects.hpp"

namespace lib_popups {
namespace {

void offer_services() {
    auto& service = services::lib_popups;
    service.init = init;
    service.show_popup = show_popup;
    service.close_at_once = close_at_once;
    service.on_back_button_pressed = on_back_button_pressed;
    service.is_video_ready = is_video_ready;
    service.video_not_ready = video_not_ready;
    service.button_handler = [](std::string_view name) { button_handler({.name = std::string(name)}); };
    // The underscored entry skips the is_enabled test that the plain one makes.
    service._button_handler = [](std::string_view name) { _button_handler({.name = std::string(name)}); };
}

}  // namespace

void load() {
    offer_services();
    // The timer's owner is static, so it is still there when the five seconds are over. The
    // setting is read then and not at loading.
    static engine::mortal module;
    engine::start_timer(module, 5000, [] {
        if (tavrin_settings.force_simulated_ads) services::devtools.load_simulated_ads(true, true);
    });
}

void init(engine::group& in, engine::point centre) {
    // A second init leaves the existing host in place and makes no other.
    if (popups_interface) return utils::print_debug("LIB POPUPS", "popups_interface already exists");
    popups_interface = in.add<popup_host>(centre);
}

void destroy() {
    if (popups_interface) popups_interface->destroy();
}

void show_popup(std::string_view kind, const params& params) {
    // Without a host the request is dropped, not kept for later, and none of the callbacks in
    // params will run.
    if (popups_interface) popups_interface->show_popup(kind, params);
    else utils::print_debug("LIB POPUPS", "popups_interface not initialized");
}

void close_popup() {
    if (popups_interface) popups_interface->close_popup();
}

void close_at_once() {
    if (popups_interface) popups_interface->close_at_once();
}

popup* open_popup() { return popups_interface ? popups_interface->open_popup() : nullptr; }
bool is_enabled() { return popups_interface && popups_interface->is_enabled(); }
bool on_back_button_pressed() { return popups_interface && popups_interface->on_back_button_pressed(); }

void button_handler(const button_press& press) {
    if (is_enabled()) _button_handler(press);
}

void _button_handler(const button_press& press) {
    if (popups_interface) popups_interface->perform(press);
    else utils::print_debug("LIB POPUPS", "popups not initialized");
}

// Tells whether videos may be offered at all, without asking if one is loaded; is_video_ready asks
// the ad service for that.
bool videos_offered() { return session.video_ads && !tavrin_settings.rewarded_videos_disabled; }

bool is_video_ready(std::string_view video_name) {
    return session.video_ads && services::lib_ads.is_video_ready(video_name, false);
}

void video_not_ready() {
    if (tavrin_settings.rewarded_videos_disabled) return;
    show_osd_info(session.video_ads ? "video_not_ready" : "video_disabled", "watch_video_popup");
}

void show_osd_info(std::string_view key, std::string_view group, float size) {
    const auto middle = engine::screen::play_area().centre();
    osd::show({.text = utils::get_text(key, group), .size = size, .x = middle.x, .y = middle.y, .distance = 100,
               .fadeout_delay = 2000});
}

bool is_within_bounds(const engine::display_object& object, const engine::touch_event& event) {
    return object.content_bounds().contains({event.x, event.y});
}

void bounce(engine::display_object& object, std::function<void()> act, bool up) {
    // Up swells to 1.1, dips to 0.9 and settles at 1; down does it the other way round. A mirrored
    // object keeps its mirroring through flipped.
    const float first = up ? 1.1f : 0.9f, second = up ? 0.9f : 1.1f, flipped = object.x_scale < 0 ? -1 : 1;
    ui_effects::bounce(object, {.times = {80, 70, 60}, .scales = {first, second, 1}, .name = "transition",
                                .flipped = flipped});
    if (!act) return;
    constexpr double time = 80 + 70 + 60;
    // The act waits 210 ms, until the bounce is over. Inside the popup host a plain timer on the
    // object will do; elsewhere after_bounce reports whether the press still counts, and if not,
    // the act is dropped.
    const bool in_popup = popups_interface && object.is_inside(*popups_interface);  // which nothing comes over
    if (in_popup) engine::start_timer(object, time, std::move(act));
    else after_bounce(object, time, [act = std::move(act)](bool counts) { if (counts) act(); });
}

void set_max_width(engine::display_object& object, float max_width, float max_height) {
    const auto size = object.bounds();
    // The object is shrunk but not enlarged, and a max_height of 0 sets no limit. For 200 by 50 in
    // 100 by 20 the factors are 0.5 and 0.4, and the smaller wins.
    float factor = size.width() > max_width ? max_width / size.width() : 1;
    if (max_height > 0 && size.height() > max_height) factor = std::min(factor, max_height / size.height());
    if (factor != 1) object.set_scale(factor);
}

std::string comma_value(std::string number) {
    // Skips a minus sign, finds the end of the whole digits and puts in blanks from the right, so
    // the places still to come don't shift. "-1234567.5" becomes "-1 234 567.5"; three digits or
    // fewer stay as they are.
    const std::size_t first = number.starts_with('-');
    std::size_t end = first;
    while (end < number.size() && std::isdigit(static_cast<unsigned char>(number[end]))) ++end;
    while (end > first + 3) number.insert(end -= 3, 1, ' ');
    return number;
}

void set_grayscale(engine::display_object& object, bool flag) {
    // With flag false an empty effect is set, which also removes any other effect the picture or
    // text had. Groups pass the flag down to their parts.
    const engine::effect effect = flag ? engine::effect("filter.grayscale") : engine::effect();
    if (auto* picture = dynamic_cast<engine::picture*>(&object)) picture->effect = effect;
    if (auto* text = dynamic_cast<engine::text*>(&object)) text->effect = effect;
    object.each_part([flag](engine::display_object& part) { set_grayscale(part, flag); });
}

}  // namespace lib_popups
