/*
 * Keeps at most one popup open, above a darkness and below an invisible curtain that stops touches
 * while the host is disabled. Showing a popup drops the one before it, builds the new one, and
 * enables the host again when the opening has ended. A button first announces its press through
 * accept(), bounces, and then has it carried out by perform(). Closing by the close button
 * therefore takes a moment, during which the press waits in leaving_; close_at_once() skips all
 * that and calls nobody back.
 */
#include "game/popups/popup_host.hpp"

#include <cmath>

#include "engine/guard.hpp"
#include "engine/stage.hpp"
#include "game/frame/application.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/popups/popup_actions.hpp"
#include "game/popups/popup_kinds.hpp"
#include "game/ui/bounced_press.hpp"
#include "game/ui/meant_taps.hpp"

using engine::easings::out_sine;

namespace {

// ms
constexpr double opening_time = 150;   // a tap outside may close the popup as long again after that
constexpr double scene_show_delay = 50;

// As large as the screen, black bars included.
engine::rectangle& add_curtain(game_object& host, std::string_view name, std::string_view layer) {
    // The screen is measured in stage points, but the curtain lies inside the host, so the host's
    // position is taken off.
    const auto screen = engine::screen::visible_area();
    auto& made = host.add_item<engine::rectangle>(name, *host.layer(layer), screen.width(), screen.height());
    made.x = screen.centre().x - host.x, made.y = screen.centre().y - host.y;
    // The curtain over the popups is invisible and has to catch touches all the same.
    made.hit_testable = true;
    return made;
}

// The callbacks of a popup end with the owner that the opener names.
template <class... A>
void end_with_owner(std::function<void(A...)>& callback, const engine::ref<engine::mortal>& owner) {
    // Without an owner the callback stays as it is; with one, it does nothing once the owner is
    // gone.
    if (!callback || !owner) return;
    callback = [owner, call = std::move(callback)](A... arguments) {
        if (owner) call(arguments...);
    };
}

}  // namespace

popup_host::popup_host(engine::point centre) {
    name = "popups_interface";
    x = centre.x, y = centre.y;
    for (const char* layer : {"background", "popups", "block"}) add_layer(layer);
    auto& block = add_curtain(*this, "block_touch", "block");
    block.visible = false;
    block.touch = [](const engine::touch_event&) { return true; };
    // The flag is true already, but the curtain's touchable has to be set to match.
    enable(true);
}

void popup_host::enable(bool flag) {
    is_enabled_ = flag;
    item("block_touch")->touchable = !flag;
    application::block_interface(*this, !flag);
}

void popup_host::show_popup(std::string_view kind, services::popup_params params) {
    // The closing button is still bouncing and is about to be dropped with its popup, so its
    // action runs now or its answer would be lost. The press is copied because closing resets
    // leaving_.
    if (leaving_) perform(button_press(*leaving_));
    drop_popup();
    end_with_owner(params.callback, params.owner);
    for (auto* callback : {&params.video_callback, &params.pay_callback, &params.close_callback, &params.shop_closed})
        end_with_owner(*callback, params.owner);

    // Both are read before `params` is moved into make().
    const bool on_scene_show = params.on_scene_show;
    const auto closed = params.close_callback;
    popup* made = nullptr;
    // A popup that fails counts as closed, or its opener would wait for an answer.
    if (!engine::guarded("building a popup", [&] { made = make(kind, std::move(params)); }))
        on_popup_create_callback_ = closed;
    if (made) {
        popup_ = *made;
        forget_presses();
        enable(false);
        show_darkness();
        // With on_scene_show the darkness comes at once, but the popup stays hidden until the
        // timer opens it.
        made->visible = !on_scene_show;
        if (on_scene_show) create_timer("open", scene_show_delay, [this, made] { open(*made); });
        else open(*made);
    } else {
        layers["popups"]->remove_children();  // what was built before it declined or failed
        close_at_once();
    }
    // Runs last, when the host is clean and enabled again, and is taken out first, so that a popup
    // opened by it doesn't find it here.
    if (auto callback = std::exchange(on_popup_create_callback_, {})) callback();
}

popup* popup_host::make(std::string_view kind, services::popup_params params) {
    const auto* def = popup_kinds::find(kind);
    if (!def) return utils::print_debug("LIB POPUPS", "UNKNOWN POPUP:", kind), nullptr;
    auto& made = layers["popups"]->add<popup>(std::string(kind), *def, std::move(params));
    // A builder that returns false has nothing to show. Its `instead` is taken over here, because
    // the caller removes the half-built popup.
    if (popup_kinds::build(made)) return &made;
    on_popup_create_callback_ = made.instead;
    return nullptr;
}

void popup_host::open(popup& shown) {
    // Grows from half to whatever scale the builder has set, so a popup at 0.8 starts at 0.4.
    const float scale = shown.x_scale;
    shown.set_scale(scale / 2);
    shown.visible = true, shown.touchable = false;
    if (!shown.def.open_sound.empty()) sounds::play_sound(shown.def.open_sound);
    create_transition("open", shown, {.x_scale = scale, .y_scale = scale, .time = opening_time, .shape = out_sine,
                                      .on_complete = [this, &shown] {
                                          enable(true);
                                          shown.touchable = true;
                                          // Comes last: it finds the host enabled, and may itself
                                          // close or replace the popup.
                                          if (shown.on_show) shown.on_show();
                                      }});
}

// The timer and the transition hold a bare pointer or reference to the popup, so both have to be
// cancelled before it is destroyed.
void popup_host::drop_popup() {
    cancel_timer("open");
    cancel_transition("open");
    leaving_.reset();
    if (auto* open = std::exchange(popup_, nullptr).get()) open->destroy();
}

void popup_host::close_at_once() {
    drop_popup();
    hide_darkness();
    enable(true);
}

void popup_host::close_popup() {
    if (!popup_) return;
    // The cross does the closing, with its sound, bounce and callback; while the host is disabled
    // push() does nothing.
    if (auto* button = popup_->close_button()) button->push();
    else close_at_once();
}

void popup_host::show_darkness() {
    auto* darkness = item<engine::rectangle>("darkness");
    // When one popup replaces another the darkness is still there, and goes on from its present
    // alpha instead of starting again.
    if (!darkness) {
        darkness = &add_curtain(*this, "darkness", "background");
        darkness->tint = {0, 0, 0};
        darkness->alpha = 0.1f;
        darkness->touch = [this](const engine::touch_event& e) { return touch_darkness(e); };
    }
    // Until the fade and the timer have run, 150 ms each, a tap outside closes nothing, so the tap
    // that opened the popup can't close it by being doubled.
    is_close_active_ = false;
    left_at_.reset();
    cancel_timer("darkness");
    const auto arm = [this] { create_timer("darkness", opening_time, [this] { is_close_active_ = true; }); };
    create_transition("darkness", *darkness, {.alpha = 0.6f, .time = opening_time, .shape = out_sine,
                                              .on_complete = arm});
}

void popup_host::hide_darkness() {
    cancel_transition("darkness");
    cancel_timer("darkness");
    destroy_item("darkness");
}

bool popup_host::touch_darkness(const engine::touch_event& event) {
    constexpr float same_place = 40;       // where a double tap ends
    // While the popup is leaving, touches go through to the game, except near the tap that closed
    // it. A second tap 30 across and 20 down is about 36 away and is swallowed; 30 and 30 make
    // about 42 and pass.
    if (leaving_) return left_at_ && std::hypot(event.x - left_at_->x, event.y - left_at_->y) < same_place;
    if (!is_close_active_ || !popup_ || event.phase != engine::touch_phase::began) return true;
    // The popup hops to show that the tap was seen but doesn't close it.
    if (!popup_->def.closes_outside || !is_meant(event)) return hop(*popup_, 0.04f), true;
    // Set before closing, as the second half of a double tap may follow at once.
    left_at_ = engine::point{event.x, event.y};
    close_popup();
    return true;
}

bool popup_host::on_back_button_pressed() {
    // The key is consumed while the host is disabled, and also by a popup that refuses it; only
    // without a popup does it go on to others.
    if (!is_enabled_) return true;
    if (!popup_) return false;
    if (!popup_->back_button_disabled) close_popup();
    return true;
}

// What is being closed is still seen, and only its own frame and buttons keep touches from what lies below.
void popup_host::accept(const button_press& press) {
    enable(false);
    if (press.name != "button_close_popup") return;
    leaving_ = press;
    // Has to follow enable(false), which has just made the curtain touchable.
    item("block_touch")->touchable = false;
}

void popup_host::perform(const button_press& press) {
    const engine::ref<popup_host> self = *this;  // the action may lead to another scene
    enable(false);
    // Guarded, so that an action that throws doesn't leave the host disabled.
    engine::guarded("popup button", [&] { popup_actions::perform(press); });
    if (self) enable(true);
}
