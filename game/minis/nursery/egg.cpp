#include "game/minis/nursery/egg.hpp"

#include <cstdio>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"
#include "game/frame/purchase.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/won_shine.hpp"
#include "game/minis/nursery/eggshell.hpp"
#include "game/minis/nursery/incubator.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/lib_loading_screen.hpp"
#include "game/ui/ui_effects.hpp"

namespace nursery {

using engine::easings::in_sine;
using engine::easings::out_sine;

namespace {

constexpr auto glow = "incubator_particles";
constexpr int speed_up_hours = 3, speed_up_price = 2;
const std::string pictures = "images/rooms/biologyroom/";
const engine::mask glass{.picture = pictures + "incubator_front_mask.png", .x = 0, .y = -70};

std::string two_digits(std::int64_t number) {
    char text[8];
    std::snprintf(text, sizeof text, "%02d", int(number));
    return text;
}

}  // namespace

// ---- on its cushion ----

void egg::lay() {
    const mini_def& def = *def_minis::find(place_.data->mini_id);
    room_item& item = place_.item;
    engine::group& inside = *item.layer("inside");

    auto& back = item.add_item<engine::image>("egg_bg", inside, def.egg_bg, def.egg_bg_size.width * 1.05f,
                                              def.egg_bg_size.height * 1.05f);
    back.x = def.egg_bg_x, back.y = -68 + def.egg_bg_y;
    auto& light = inside.add<engine::group>();  // behind a new one
    light.mask = glass;
    auto& egg = item.add_item<engine::image>("egg", inside, def.egg, def.egg_size.width * def.incubator_scale,
                                             def.egg_size.height * def.incubator_scale);
    egg.anchor_y = 0.95f;
    egg.x = 2, egg.y = -42;
    // The glass keeps still.
    item.create_transition("bob", inside, {.y = inside.y - 8, .numbers = {{&light.mask.y, glass.y + 8}}, .time = 4500,
                                           .shape = engine::easings::continuous_loop, .iterations = 0});
    item.transitions["bob"].advance(engine::random_float(0, 4500));  // no two in step

    engine::group& dots = *item.layer("particle_layer");
    dots.mask = glass;
    build_clock();
    if (!std::exchange(place_.data->first_time, false)) return;
    place_.store();
    lib_loading_screen::when_gone(egg, [&item, &light] {
        sounds::play_sound("incubator_starting");
        auto& shine = shine_for_a_while(item, light, {0, -67});
        shine.be_golden();                 // the glass is pale
        shine.set_scale(1.4f);             // and the egg large
    });
}

void egg::show(bool on) {
    engine::group& dots = *place_.item.layer("particle_layer");
    dots.visible = on;
    if (clock_) clock_->visible = on;
    if (auto* egg = on ? place_.item.item("egg") : nullptr)  // an incubator in another look has ended the old one's
        services::lib_particles.preset(glow, services::preset_options{.play = true, .group = dots, .draw_parent = dots,
                                                                      .target = *egg, .target_offset_y = -45,
                                                                      .id = place_.place});
}

// ---- the clock ----

void egg::build_clock() {
    auto& clock = place_.item.add_item<game_object>("clock", *place_.item.layer("front"));
    clock.y = -14.5f;
    const engine::text_style style{.font = "digital", .size = 15, .tint = {0.55f, 1, 0.86f, 1}};
    for (auto [part, x] : {std::pair("hours", -12.0f), {"separator", 0.0f}, {"minutes", 12.0f}})
        clock.add_item<engine::text>(part, clock, part == std::string_view("separator") ? ":" : "00", style).x = x;
    clock_ = clock;
    clock.create_timer("update_time", 200, [this] { tick(); }, 0);
    tick();
}

// Hours and minutes; in the last minute the seconds. The colon blinks with each second.
void egg::tick() {
    const std::int64_t now = engine::clock::calendar();
    if (place_.data->start_time > now) place_.data = hatching_places::read(place_.place);  // the clock was set back
    const std::int64_t left = std::max<std::int64_t>(place_.data->start_time + place_.data->duration - now, 0);
    if (std::exchange(left_, left) == left) return;
    auto& clock = dynamic_cast<game_object&>(*clock_);
    clock.item<engine::text>("hours")->set(two_digits(left / 3600));
    clock.item<engine::text>("minutes")->set(two_digits(left < 60 ? left : left / 60 % 60));
    clock.item("separator")->visible = !clock.item("separator")->visible || left == 0;
    if (left == 0) rock();
}

void egg::rock() {
    if (std::exchange(rocks_, true)) return;
    if (offer_) lib_popups::close_popup();  // there is nothing left to pay for
    place_.wishes.show("ready_to_hatch");
    place_.item.create_timer("rock", 1400, [this] {
        if (auto* egg = place_.item.item("egg"))
            ui_effects::shake(*egg, {.angle = 9, .time_min = 230, .loops = 3, .angle_decrease_factor = 0.25f});
    }, 0);
}

// ---- sooner, for coins or a video ----

void egg::offer_speed_up() {
    sounds::play_sound("incubator_popup");
    const engine::json icon = {{"image", pictures + "popup3.png"}, {"width", 45}, {"height", 50}, {"outline", true}};
    offer(place_, {.popup = "speedup_mini_egg", .video = "speedup_mini_egg_video", .price = speed_up_price,
                   .data = {{"duration", speed_up_hours}, {"icon", icon}},
                   .item = "Incubator speedup", .event = "mini_buy_speedup", .gain = [this] { speed_up(); }});
    if (auto* open = lib_popups::open_popup()) offer_ = *open;
}

void egg::speed_up() {
    place_.data->duration -= speed_up_hours * 3600;
    place_.store();
    tick();
}

// ---- hatching ----

void egg::hatch() {
    room_item& item = place_.item;
    sounds::play_sound("incubator_open_lid");
    item.cancel_timer("rock");
    item.cancel_transition("bob");
    item.layer("inside")->y = 0;
    services::lib_particles.preset(glow, services::preset_options{.stop = true, .id = place_.place});

    auto& lid = item.part("incubator_front");
    item.create_transition("lid", lid, {.y = lid.y - 350, .time = 500, .shape = in_sine});
    for (auto part : {"incubator", "incubator_add", "incubator_multiply"})
        item.create_transition(part, item.part(part), {.alpha = 0, .time = 250, .shape = out_sine});
    item.destroy_item("clock");
    for (auto part : {"basket", "basket_front"}) {
        item.part(part).set_scale(0.8f);   // it pops up where the incubator was
        item.create_transition(part, item.part(part), {.alpha = 1, .x_scale = 1, .y_scale = 1, .time = 220,
                                                       .delay = 180, .shape = out_sine});
    }
    item.destroy_item("egg");
    break_egg(item, *item.layer("inside"), *def_minis::find(place_.data->mini_id));
    item.create_transition("egg_bg", item.part("egg_bg"), {.alpha = 0, .time = 500, .shape = out_sine,
                                                           .on_complete = [&item] { item.destroy_item("egg_bg"); }});
}

}  // namespace nursery
