#include "game/items/common/can.hpp"

#include <vector>

#include "game/items/common/effects.hpp"
#include "game/items/common/soak_in.hpp"
#include "game/particles/lib_pyrrix.hpp"
#include "game/rooms/room_object.hpp"

using engine::point;

namespace {

class can {
public:
    can(room_item& item, can_manner how) : item_(item), how_(std::move(how)) {
        item.on_touch = [this](const item_event& event) {
            if (event.began()) pour();
            else if (event.ended()) stop();
        };
        item.on_destroy = [this] { end_effect(how_.effect), forget_fields(); };
    }

private:
    void pour();
    void stop();
    void sound_on();
    void turn(float angle, std::function<void()> then = {});
    void add_fields();
    void forget_fields();

    engine::group& front() const { return *item_.room_ref->layer("front"); }

    room_item& item_;
    const can_manner how_;
    std::vector<std::string> fields_;
};

void can::pour() {
    forget_fields();                       // things may stand elsewhere since the last time
    add_fields();
    turn(-120, [this] {
        services::lib_particles.preset(how_.effect, services::preset_options{
            .play = true, .group = front(), .target = item_,
            .target_offset_x = how_.spout.x, .target_offset_y = how_.spout.y});
    });
    if (how_.sound_delay > 0) item_.create_timer("sound", how_.sound_delay, [this] { sound_on(); });
    else sound_on();
}

void can::sound_on() { item_.play_sound(how_.sound, {.loops = -1}); }

void can::stop() {
    services::lib_particles.preset(how_.effect, services::preset_options{.stop = true});
    turn(0);
    item_.cancel_timer("sound");
    item_.fade_sound(250);
}

void can::turn(float angle, std::function<void()> then) {
    item_.create_transition("turn", item_.part("can"),
                            {.rotation = angle, .time = 100, .shape = engine::easings::out_sine,
                             .on_complete = std::move(then)});
}

void can::add_fields() {
    constexpr int only_tells = 6;
    for (const auto& [name, thing] : item_.room_ref->items_array) {
        const auto* waits = thing ? thing->owned<poured_on>() : nullptr;
        if (!waits || waits->drops != how_.drops) continue;
        const auto& place = thing->properties.at("pour_field");
        const point middle = front().to_local(thing->to_content({place.at("x"), place.at("y")}));
        auto notice = [this, thing](fx_field::phase phase, fx_field& field, particle& drop) {
            if (phase != fx_field::phase::enter || drop.typeName() != how_.drops || !thing) return;
            soak_in(drop, field);
            thing->owned<poured_on>()->drop({drop.object->x, field.y + field.size->y / 2});
        };
        fields_.push_back(item_.idx + " over " + name);
        lib_pyrrix::CreateFXField(fields_.back(), {.x = middle.x, .y = middle.y, .mode = only_tells,
                                                   .size = point{place.at("width"), place.at("height")},
                                                   .Listener = notice});
    }
}

void can::forget_fields() {
    for (const std::string& field : std::exchange(fields_, {})) lib_pyrrix::DeleteFXField(field);
}

}  // namespace

void add_can(room_item& item, can_manner how) { item.own<can>(item, std::move(how)); }
