#include "game/minigames/merging/boosters.hpp"

#include "engine/stage.hpp"
#include "game/frame/purchase.hpp"
#include "game/popups/filling_clock.hpp"
#include "game/popups/image_button.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/edge_place.hpp"
#include "game/ui/ui_effects.hpp"

namespace merging {

namespace {

// What each does, until its clock has run; one without a clock isn't ended.
using effect = void (*)(dish& with, bool on);

effect effect_of(std::string_view booster) {
    static const std::map<std::string_view, effect> effects = {
        {"magnifying_glass", [](dish& with, bool on) { with.zoom_out(on); }},
        {"magnet", [](dish& with, bool on) { with.attract(on); }},
        {"speedup", [](dish& with, bool on) { with.multiply(on); }},
        {"upgrade", [](dish& with, bool on) { if (on) with.evolve(); }}};
    return effects.at(booster);
}

}  // namespace

boosters::boosters(dish& on) : dish_(on) {
    const auto& def = definitions::get();
    y = engine::content_height / 2;
    items["ui_bg"] = add_image(def.panel, *this);
    items["ui_bg"]->x = edge_place{.left = 0}.point().x;
    for (const auto& each : def.boosters) add_button(each);

    // A grey one wakes once it makes sense again.
    on.adding = [this] {
        constexpr int worth_evolving = 5;
        if (dish_.count(1) >= worth_evolving) set_grey("upgrade", false);
    };
    on.merged = [this] { if (dish_.size() <= dish::full) set_grey("speedup", false); };
}

void boosters::add_button(const booster& def) {
    const auto& all = definitions::get();
    image_def icon = def.icon;
    icon.width *= 0.7f, icon.height *= 0.7f, icon.y = -1;
    add_item<image_button>("button_" + def.id, *this, image_button_params{
        .defaultFile = {.image = all.button.image}, .overFile = {.image = all.button_pressed.image},
        .width = all.button.width, .height = all.button.height, .default_icon = {icon},
        .x = edge_place{.left = all.button_x}.point().x, .y = def.y, .name = def.id,
        .onRelease = [this, &def](const engine::touch_event&) { press(def); }});
}

void boosters::press(const booster& def) {
    if (is_paused() || grey_.contains(def.id)) return;
    if (auto* clock = item("clock_" + def.id))
        return ui_effects::bounce(*clock, {.times = {80, 70, 60}, .scales = {0.3f, 0.5f, 0.4f}});
    lib_popups::bounce(*item("button_" + def.id), [this, &def] {
        if (!is_paused()) offer(def);            // by another button, or the player has left
    });
}

// ---- for coins or a video ------------------------------------------------------------------------------------------

void boosters::offer(const booster& def) {
    offering(true);
    const auto back_to_game = [self = engine::ref(*this)] { if (self) self->offering(false); };
    engine::json icon = {{"image", def.icon.image}, {"width", def.icon.width}, {"height", def.icon.height},
                         {"outline", true}, {"ignore_holes", true}};
    ::offer(*this, {
        .popup = def.popup, .video = def.video(), .price = def.price,
        .data = {{"icon", std::move(icon)}, {"duration", int(def.time / 1000)}},
        .item = def.label,
        .bought = [this, &def] {
            offering(false);
            start(def);
        },
        .declined = back_to_game, .failed = back_to_game, .refused = back_to_game});
}

// ---- at work -------------------------------------------------------------------------------------------------------

void boosters::start(const booster& def) {
    effect_of(def.id)(dish_, true);
    if (def.time == 0) return set_grey(def.id, true);
    auto& clock = add_item<filling_clock>("clock_" + def.id, *this, def.time, [this, &def] { end(def); });
    const auto& button = *item("button_" + def.id);
    clock.x = button.x + 25, clock.y = button.y - 18;
    clock.set_scale(0.4f);
}

void boosters::end(const booster& def) {
    destroy_item("clock_" + def.id);
    effect_of(def.id)(dish_, false);
    if (def.id == "speedup" && dish_.size() > dish::full) set_grey(def.id, true);
}

void boosters::set_grey(std::string_view id, bool flag) {
    if (flag == grey_.contains(id)) return;
    if (flag) grey_.emplace(id);
    else grey_.erase(grey_.find(id));
    lib_popups::set_grayscale(*item("button_" + std::string(id)), flag);
}

}  // namespace merging
