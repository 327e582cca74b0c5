/*
 * Blows coloured fog from a machine whose colour and switch are saved with the item and restored
 * when it is created. The slider's value becomes a tint for the button and a colour for the
 * particles, which is passed on to both effects at once and again whenever they are started.
 * Switching starts or calms the effects together with the sound. Moving the machine while it is on
 * also earns a little.
 */
#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "engine/files.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_object.hpp"

namespace musicroom {

using engine::colour;

namespace {

constexpr auto puffs = "fog_machine_particles", haze = "fog_particles";
constexpr engine::point mouth{-48, -30}, haze_from{-138, -30};
constexpr float first_value = 0.1f;            // on the slider, 0 to 1

void calm(std::string_view effect) {
    services::lib_particles.preset(effect, services::preset_options{.stop = true});
}

colour grey(float value) { return {value, value, value}; }

// As on the slider.
colour hue(float value) {
    static const auto stops = engine::files::data("data/hue_colors.json").get<std::vector<std::array<float, 3>>>();
    const float place = std::clamp(value, 0.0f, 1.0f) * float(stops.size() - 1);
    // With 7 stops, 0.75 gives place 4.5, halfway between stops 4 and 5. A value of 1 gives place
    // 6, but left is held at 5, so the share is 1 and the last stop comes out exactly. The list
    // needs at least two stops.
    const std::size_t left = std::min(std::size_t(place), stops.size() - 2);
    const auto part = [&](int i) { return std::lerp(stops[left][i], stops[left + 1][i], place - float(left)) / 255; };
    return {part(0), part(1), part(2)};
}

// Blows fog in the colour that the slider was moved to while decorating.
class fog_machine {
public:
    explicit fog_machine(room_item& item);

private:
    void turn(bool on);
    void set_color(float value, std::optional<float> slider_x);
    void set_button_mode(bool on);
    void blow(std::string_view effect, engine::point from);
    void touched(const item_event& event);

    room_item& item_;
    // Anything but "hue" is treated as grey. It is also part of the keys for saving, so each mode
    // remembers its own slider.
    const std::string mode_;                   // "hue" or "grayscale"
    engine::json colour_;                      // of the fog, as its particles know it
    double last_moved_ = 0;                    // ms since launch
    engine::play_id sound_;
};

fog_machine::fog_machine(room_item& item) : item_(item), mode_(item.properties.value("mode", "hue")) {
    item.turn = [this](bool on) { turn(on); };
    item.on_tap = [this](const item_event& event) {
        if (item_.part("button").content_bounds().contains({event.x, event.y})) item_.turn(!item_.is_on);
    };
    item.on_touch = [this](const item_event& event) { touched(event); };
    item.set_color = [this](float value, float slider_x) { set_color(value, slider_x); };
    item.on_edit = [this](bool on) {           // shows the colour
        // Puffs appear while editing even if the machine is off; afterwards they are calmed only
        // if it still is.
        if (on) blow(puffs, mouth);
        else if (!item_.is_on) calm(puffs);
    };
    item.on_destroy = [this] {
        for (auto effect : {puffs, haze}) end_effect(effect);
        engine::audio::fade_out(sound_, 250);
    };
    // The colour comes first, because turn() may start the fog and blow() needs it by then.
    // Without a slider position nothing is saved.
    set_color(item.saved_param("color_value_" + mode_, first_value), {});
    turn(item.saved_param("is_on", false));
}

void fog_machine::turn(bool on) {
    item_.is_on = on;
    // Written only on a change, so restoring the state at creation doesn't save it again.
    if (item_.saved_param("is_on", false) != on) item_.save_param("is_on", on);
    set_button_mode(on);
    // The old sound is faded before its id is replaced; otherwise turning on twice would leave one
    // playing that nothing here could stop.
    engine::audio::fade_out(sound_, 250);
    if (on) {
        blow(puffs, mouth);
        blow(haze, haze_from);
        sound_ = sounds::play_sound("fog_machine");
    } else {
        for (auto effect : {puffs, haze}) calm(effect);
    }
}

void fog_machine::blow(std::string_view effect, engine::point from) {
    engine::group* air = item_.room_ref->layer("front0");
    services::lib_particles.preset(
        effect, services::preset_options{.play = true, .group = air, .draw_parent = air, .target = item_,
                                         .target_offset_x = from.x, .target_offset_y = from.y,
                                         .properties = {{"colorStart", colour_}}});
}

void fog_machine::set_color(float value, std::optional<float> slider_x) {
    const bool coloured = mode_ == "hue";
    const colour fog = coloured ? hue(value) : grey(1 - value);
    // In grey mode the slider runs from white fog at 0 to black at 1, while the button stops at
    // 0.25 and so never turns black.
    item_.part<engine::picture>("button").tint = coloured ? fog : grey(1 - 0.75f * value);
    const float white = coloured ? 0.45f : 0;  // so that orange fog is seen before an orange floor
    // Moves each part towards white and scales it to 255: with 0.45, pure red becomes 255, 114.75,
    // 114.75.
    const auto tone = [white](float part) { return std::lerp(part, 1.0f, white) * 255; };
    colour_ = {tone(fog.r), tone(fog.g), tone(fog.b)};
    for (auto effect : {puffs, haze})          // also of what blows already
        services::lib_particles.preset(effect, services::preset_options{.properties = {{"colorStart", colour_}}});
    set_button_mode(item_.is_on);
    if (!slider_x) return;
    item_.save_param("color_value_" + mode_, value);
    item_.save_param("color_slider_x_" + mode_, *slider_x);
}

void fog_machine::set_button_mode(bool on) {
    const bool coloured = mode_ == "hue";
    for (auto part : {"button_add", "button_glow"}) item_.part(part).visible = on;
    auto& sign = item_.part<engine::picture>("button_on_off");
    sign.blend = coloured && !on ? engine::blend_mode::add : engine::blend_mode::normal;
    if (coloured) sign.tint = on ? colour{} : grey(0.7f);
    else sign.tint = on ? colour{0.302f, 0.859f, 0.776f} : colour{0.157f, 0.761f, 0.678f};
}

void fog_machine::touched(const item_event& event) {
    // The shadow is gone from the start of a touch to its end; moves in between leave it as it is.
    if (!event.moved()) item_.part("shadow").visible = event.ended();
    if (!event.moved() || !item_.is_on) return;
    const double now = engine::clock::game_ms();
    // Pays by the time since the last move: 16 ms give 0.000032. Less than 2.5 ms still earns the
    // minimum, and from 2500 ms on the maximum holds, so a long pause can't bring more than 0.005.
    economy::earn(std::clamp((now - std::exchange(last_moved_, now)) / 500'000, 0.000005, 0.005));
}

}  // namespace

void add_fog_machine_functions(room_item& machine) { machine.own<fog_machine>(machine); }

}  // namespace musicroom
