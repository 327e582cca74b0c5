/*
 * Turns touches into completed presses and shows them with two pictures, one for the active state
 * and one for the other. Touches enter through on_touch: began opens a press by setting
 * is_pressed_, moved may abandon it, and released bounces the button and leads to complete, which
 * runs the callback and then the change of scene. press sends made-up touches along the same path.
 * is_toggle_active_ is also set while a plain button is held; show_active changes the picture
 * alone, for hints.
 */
#include "game/ui/round_button.hpp"

#include <cmath>
#include <map>

#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/ui/bounced_press.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/meant_taps.hpp"
#include "game/ui/ui_effects.hpp"

using engine::touch_phase;

namespace {

// Icons with two pictures of their own; any other stands on the game's disc.
std::optional<button_pictures> whole_pictures(const std::string& icon) {
    static const std::map<std::string, std::string, std::less<>> files = {
        {"star", "star"},     {"inside", "inside"}, {"play", "inside_play"},
        {"potion", "potion"}, {"map", "map"},       {"fish", "fish"},
    };
    auto found = files.find(icon);
    if (found == files.end()) return {};
    return button_pictures{dirs_def::buttons + (found->second + "_active.png"),
                           dirs_def::buttons + (found->second + "_unactive.png")};
}

constexpr float disc_size = 53;

// Must stay the sum of the times in bounce, 300 ms, because the callback and the end of a hint
// wait this long.
constexpr double bounce_time = 70 + 70 + 70 + 40 + 40;  // ms

void bounce(round_button& button, std::vector<float> scales) {
    ui_effects::bounce(button, {.times = {70, 70, 70, 40, 40}, .scales = std::move(scales), .name = "transition"});
}

}  // namespace

round_button::round_button(button_params options) : params(std::move(options)) {
    name = params.icon.empty() ? "no_icon_button" : params.icon;
    x = params.x, y = params.y;
    // A button without icon and icon_path has no pictures, and set_active then leaves its state
    // alone.
    if (!params.icon.empty() || !params.icon_path.empty()) build_pictures();
    if (!params.no_touch) touch = [this](const engine::touch_event& e) { return on_touch(e); };
    if (params.has_snow) snow(true);
}

void round_button::build_pictures() {
    auto add_picture = [&](const char* item, const std::string& file, float width, float height) -> engine::image& {
        const utils::risky_step step(file);
        return add_item<engine::image>(item, *this, file, width * params.scale, height * params.scale);
    };
    // def goes before the icon's name. Sizes are multiplied by scale, so 53 at a scale of 2 gives
    // 106.
    auto pictures = params.def ? params.def : whole_pictures(params.icon);
    if (pictures) {
        add_picture("unactive", pictures->unactive, pictures->width, pictures->height);
        add_picture("active", pictures->active, pictures->width, pictures->height);
    } else {
        add_picture("unactive", dirs_def::buttons + "button_unactive.png", disc_size, disc_size);
        add_picture("active", dirs_def::buttons + "button_active.png", disc_size, disc_size);
        add_picture("icon", icon_file(), params.width, params.height);
        auto& shine = add_picture("shine", dirs_def::buttons + "button_top_shine.png", disc_size, disc_size);
        shine.blend = engine::blend_mode::add;
        shine.alpha = 0.5f;
    }
    set_active(false);
}

std::string round_button::icon_file() const {
    return params.icon_path.empty() ? dirs_def::buttons + (params.icon + ".png") : params.icon_path;
}

bool round_button::on_touch(const engine::touch_event& e) {
    // False lets the touch pass to others; from here on it is swallowed, even if no press comes of
    // it.
    if (disabled_) return false;
    if (is_press_waiting(*this)) return true;
    // Indexed by e.phase, so the order must be that of touch_phase.
    static constexpr const char* phases[] = {"began", "moved", "ended", "cancelled"};
    const utils::risky_step step(name + " " + phases[int(e.phase)] + " " + utils::get_timestamp());
    if (e.phase == touch_phase::began) began(e);
    else if (is_pressed_ && e.phase == touch_phase::moved) moved(e);
    else if (is_pressed_) released(e);
    return true;
}

void round_button::began(const engine::touch_event& e) {
    if (grayscaled_) {
        sounds::play_sound("button_sound_empty");
        return;
    }
    // A touch that is refused here only bounces the button; is_pressed_ stays false, so its later
    // phases do nothing.
    if (!(params.costs ? was_there(e) : is_meant(e))) return bounce(*this, {1, 0.9f, 1, 0.95f, 1});
    if (e.target) engine::touch::set_focus(e.target, e.finger);
    is_pressed_ = true;
    pressed_at_ = times_covered();
    if (!e.forced && !e.no_anim) {
        // Read before set_active below switches the toggle: one that is on now is being turned
        // off.
        const auto& toggled = is_toggle_active_ ? params.toggle_off_sound : params.toggle_on_sound;
        const auto& sound = params.is_toggle && !toggled.empty() ? toggled : params.press_sound;
        if (sound.empty()) sounds::buttonSound();
        else sounds::play_sound(sound);
    }
    // A bounce still running would go on changing the scale that is set below.
    ui_effects::bounce(*this, {.name = "transition", .action = ui_effects::action::stop});
    cancel_timer("hint");
    if (!params.no_scale && !e.no_anim) set_scale(0.9f);
    // A plain button turns active while held; a toggle switches here already, not at the release,
    // and began_callback gets the new state.
    set_active(!params.is_toggle || !is_toggle_active_);
    params.began_callback(is_toggle_active_);
}

// A press that was abandoned stays so, also when the finger comes back.
void round_button::moved(const engine::touch_event& e) {
    if (params.is_toggle) return;
    if (lets_scroll(e)) return abandon();
    // The finger is brought into the parent's space, where x and y are. With a picture 53 wide the
    // press is lost from 26.5 away, provided is_stroke agrees.
    const auto* face = item("unactive");
    const auto finger = parent()->to_local({e.x, e.y});
    if (is_stroke(e) && std::hypot(finger.x - x, finger.y - y) >= (face ? face->width() : width()) / 2) abandon();
}

void round_button::disable(bool flag) {
    disabled_ = flag;
    if (flag) abandon();
}

// What a toggle has switched already stays so.
void round_button::abandon() {
    // The exchange makes a second call do nothing: lose_focus_callback runs at most once for a
    // press.
    if (!std::exchange(is_pressed_, false)) return;
    if (!params.is_toggle) set_active(false);
    else if (!params.began_callback.present()) set_active(!is_toggle_active_);
    set_scale(1);
    params.lose_focus_callback();
}

// A cancelled touch counts as a release: a press that a suspension interrupted is completed on return.
void round_button::released(const engine::touch_event& e) {
    // times_covered must be the same as when the press began, or the press is dropped instead of
    // completed.
    if (pressed_at_ != times_covered()) return abandon();
    is_pressed_ = false;
    if (!params.is_toggle) set_active(false);
    if (params.no_bounce || e.no_anim) return complete();
    params.before_bounce(*this);
    bounce(*this, {1, 0.9f, 1, 0.95f, 1});
    // By default the callback waits for the bounce; at_once falls through and completes now.
    if (!params.at_once) return after_bounce(*this, bounce_time, [this](bool counts) { if (counts) complete(); });
    if (params.is_toggle) after_bounce(*this, bounce_time);  // two quick taps don't switch something on and off
    complete();
}

void round_button::complete() {
    const utils::risky_step step(name + " touch_callback " + utils::get_timestamp());
    // leave_room_callback replaces both the callback and the change of scene, and the button isn't
    // disabled here.
    if (leave_room_callback.present() && params.scene == "scene_hall" && is_in_room) {
        leave_room_callback(*this);
    } else {
        // The callback goes first, so a scene that it sets or clears in params is what is read
        // below.
        params.callback(*this);
        // Nothing in this class enables the button again; that is up to its owner.
        if (params.touch_once || !params.scene.empty()) disable(true);
        if (!params.scene.empty())
            lib_ui::gotoScene_with_loading(params.scene, lib_ui::effect_next, 250, false, params.scene_params);
    }
}

void round_button::press(bool forced, bool no_anim) {
    // A forced press skips these checks, but on_touch still refuses it when the button is
    // disabled.
    if (!forced && (!visible || alpha < 1 || grayscaled_)) return;
    const auto centre = to_content({});
    engine::touch_event e{.x = centre.x, .y = centre.y, .x_start = centre.x, .y_start = centre.y,
                          .time = engine::clock::game_ms(), .forced = forced, .no_anim = no_anim};
    on_touch(e);
    e.phase = touch_phase::ended;
    on_touch(e);
}

void round_button::set_active(bool flag) {
    if (!item("active") || !item("unactive")) return;
    show_active(flag);
    is_toggle_active_ = flag;
}

void round_button::show_active(bool flag) {
    auto *active = item("active"), *unactive = item("unactive");
    if (active && unactive) active->visible = flag, unactive->visible = !flag;
}

void round_button::bounce_hint() {
    // is_toggle_active_ is left as it is, so the timer can put the right picture back.
    show_active(true);
    bounce(*this, {1, 0.8f, 1.1f, 0.95f, 1});
    create_timer("hint", bounce_time, [this] { show_active(is_toggle_active_); });
}

void round_button::grayscale(bool flag) {
    grayscaled_ = flag;
    for (auto& child : children())
        if (auto* picture = dynamic_cast<engine::picture*>(child.get()))
            picture->effect = flag ? engine::effect("filter.custom.grayscale") : engine::effect();
}

void round_button::brighten(bool flag, float intensity) {
    brightened_ = flag;
    auto *icon = item<engine::image>("icon"), *active = item<engine::image>("active");
    for (auto& child : children()) {
        auto* picture = dynamic_cast<engine::picture*>(child.get());
        if (!picture || (flag && (picture == icon || picture == active))) continue;
        picture->effect = flag ? engine::effect("filter.brightness") : engine::effect();
        if (flag) picture->effect.set("intensity", intensity);
    }
    // Buttons with whole pictures have no icon item and are done here.
    if (!icon) return;
    const bool lighter = special_brightness && !params.icon_fill_path.empty();
    if (lighter || !flag) icon->set_picture(lighter ? params.icon_fill_path : icon_file());
    if (lighter && flag) icon->alpha = 0.8f;
}

void round_button::snow(bool flag) {
    // Built at the first snow(true) and kept; switching off only fades it out.
    if (flag && !layers.contains("snow")) {
        auto& layer = add_layer("snow");
        layer.alpha = 0;
        layer.mask.picture = dirs_def::buttons + "plus_mask.png";
        for (const char* flake : {"1", "2", "3"}) {
            auto* emitter = services::lib_particles.new_emitter(services::emitter_options{
                .file = "data/particles/snow_ui.json",
                .image = dirs_def::gym_snow + std::string("snowflake").append(flake).append(".png"),
                .parent = layer, .y = -25});
            if (emitter) items[std::string("snow_emitter_").append(flake)] = *emitter;
        }
        auto& badge = add_item<engine::image>("snow_icon", *this, dirs_def::buttons + "snowflake.png");
        badge.x = 13, badge.y = 14, badge.alpha = 0;
    }
    // Without this, snow(false) on a button that never had snow would reach for a missing layer.
    if (!layers.contains("snow")) return;
    // The badge lies outside the masked layer, so it needs a fade of its own.
    create_transition("snow", *layers["snow"], {.alpha = flag ? 1 : 0, .time = 150});
    create_transition("snow_icon", *item("snow_icon"), {.alpha = flag ? 1 : 0, .time = 150});
}
