#include "game/items/common/pouring.hpp"

#include "engine/clock.hpp"
#include "engine/events.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/soak_in.hpp"
#include "game/particles/lib_pyrrix.hpp"
#include "game/rooms/room_object.hpp"

using engine::events::moment;

namespace {

constexpr double over_after = 100;             // ms

void fall_on(room_item& thing, const fx_field& field, particle& drop) {
    soak_in(drop, field);
    const auto& waits = *thing.owned<poured_on>();
    waits.drop({drop.object->x, field.y + field.size->y / 2});
    if (waits.over) thing.create_timer("poured on", over_after, [&waits] { waits.over(); });
}

}  // namespace

pouring::pouring(room_item& item, pouring_manner how) : item_(item), how_(std::move(how)) {
    if (how_.tilted.empty()) return;
    auto& tilted = item.part(how_.tilted);
    tilted.visible = true;
    tilted.alpha = 0;
}

pouring::~pouring() {
    end_effect(how_.effect, how_.left.id);
    if (how_.right) end_effect(how_.effect, how_.right->id);
    forget_who_waits();
}

void pouring::pour(bool on) {
    item_.cancel_timer("pouring sound");
    if (!on) return back();
    watch_who_waits();
    if (how_.sound_after == 0) sound_on();
    else item_.create_timer("pouring sound", how_.sound_after, [this] { sound_on(); });
    const float border = item_.properties.value("pours_right_from", 0.0f);
    to_right_ = how_.right && item_.x > border;
    tilt();
    if (how_.right) engine::events::each_frame(*this, moment::enter_frame, [this, border] {
        if (to_right_ != (item_.x > border)) to_right_ = !to_right_, tilt();
    });
}

void pouring::tilt() {
    show_tilted(true, how_.tilt_time);
    const float side = to_right_ ? -1 : 1;
    for (const std::string& part : how_.turning) item_.part(part).x_scale = side;
    turn(how_.tilt * side, how_.tilt_time, [this] { flow(); });
}

void pouring::back() {
    engine::events::stop_each_frame(*this, moment::enter_frame);
    stop_flow();
    item_.fade_sound(how_.sound_fade);
    show_tilted(false, how_.back_time);
    for (const std::string& part : how_.turning) item_.part(part).x_scale = 1;
    turn(how_.turning.empty() ? item_.p_r.value_or(0) : 0, how_.back_time);
}

// The whole thing turns under the name by which the room lays it down, so that one of them wins.
void pouring::turn(float angle, double time, std::function<void()> then) {
    auto start = [&](const std::string& name, engine::display_object& part) {
        item_.create_transition(name, part, {.rotation = angle, .time = time, .shape = engine::easings::out_sine,
                                             .on_complete = std::exchange(then, {})});
    };
    if (how_.turning.empty()) start("rotate", *item_.rotate_group);
    for (const std::string& part : how_.turning) start("tilt " + part, item_.part(part));
}

void pouring::show_tilted(bool on, double time) {
    if (how_.tilted.empty()) return;
    item_.create_transition("resting", item_.part(how_.resting), {.alpha = on ? 0 : 1, .time = time});
    item_.create_transition("tilted", item_.part(how_.tilted), {.alpha = on ? 1 : 0, .time = time});
}

// ---- the stream ----

void pouring::flow() {
    stop_flow();
    const auto& spout = to_right_ ? *how_.right : how_.left;
    services::lib_particles.preset(how_.effect, services::preset_options{
        .play = true, .group = item_.room_ref->layer("front"), .target = item_, .target_offset_x = spout.at.x,
        .target_offset_y = spout.at.y, .id = spout.id});
}

void pouring::stop_flow() {
    services::lib_particles.preset(how_.effect, services::preset_options{.stop = true, .id = how_.left.id});
    if (how_.right)
        services::lib_particles.preset(how_.effect, services::preset_options{.stop = true, .id = how_.right->id});
}

void pouring::sound_on() {
    if (how_.sounds.empty()) return;
    const int one = engine::random_int(0, int(how_.sounds.size()) - 1);
    item_.fade_sound(how_.sound_fade);
    item_.sound_channel = sounds::play_sound(how_.sounds[std::size_t(one)], {.loops = -1});
}

// ---- what is below ----

// Each pour looks anew: things may stand elsewhere since.
void pouring::watch_who_waits() {
    constexpr int only_tells = 6;
    forget_who_waits();
    engine::group& front = *item_.room_ref->layer("front");
    for (const auto& [name, thing] : item_.room_ref->items_array) {
        const auto* waits = thing ? thing->owned<poured_on>() : nullptr;
        if (!waits || waits->by != how_.gives) continue;
        const auto& place = thing->properties.at("pour_field");
        const engine::point middle = front.to_local(thing->to_content({place.at("x"), place.at("y")}));
        auto notice = [this, thing = thing](fx_field::phase phase, fx_field& field, particle& drop) {
            if (thing && phase == fx_field::phase::enter && drop.typeName().starts_with(how_.drops))
                fall_on(*thing, field, drop);
        };
        fields_.push_back(item_.idx + " over " + name);
        lib_pyrrix::CreateFXField(fields_.back(), {.x = middle.x, .y = middle.y, .mode = only_tells,
                                                   .size = engine::point{place.at("width"), place.at("height")},
                                                   .visible = tavrin_settings.debug_draw_shapes, .Listener = notice});
        if (const auto outline = lib_pyrrix::GetFXField(fields_.back())->outline) front.insert(*outline);
    }
}

void pouring::forget_who_waits() {
    for (const std::string& field : std::exchange(fields_, {})) lib_pyrrix::DeleteFXField(field);
}

void add_pouring(room_item& item, pouring_manner how) {
    auto& stream = item.own<pouring>(item, std::move(how));
    item.on_touch = [&stream](const item_event& event) {
        if (!event.moved()) stream.pour(event.began());
    };
}
