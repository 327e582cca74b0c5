#include "game/items/common/effects.hpp"
#include "game/items/common/soak_in.hpp"
#include "game/items/gym/growing_plant.hpp"
#include "game/items/gym/gym.hpp"
#include "game/particles/lib_pyrrix.hpp"
#include "game/rooms/room_object.hpp"

using engine::point;

namespace {

constexpr point spout{-24, 1};             // of the tilted can

// Pours as long as it is held. Its drops end in the soil of the plants and make them grow.
class watering_can {
public:
    explicit watering_can(room_item& item) : item_(item) {
        item.on_touch = [this](const item_event& event) {
            if (event.began()) pour();
            else if (event.ended()) stop();
        };
        item.on_destroy = [this] {
            for (auto effect : {"water_particles", "small_sparkle_particles"}) end_effect(effect);
            for (const std::string& field : fields_) lib_pyrrix::DeleteFXField(field);
        };
    }

private:
    void pour();
    void stop();
    void add_fields();
    void wet(const std::string& plant, const fx_field& field, particle& drop);

    engine::group& front() const { return *item_.room_ref->layer("front"); }

    room_item& item_;
    std::vector<std::string> fields_;      // where the plants take water, by their names
};

void watering_can::pour() {
    if (fields_.empty()) add_fields();
    item_.play_sound("waterbottle_spill", {.loops = -1});
    item_.create_transition("rotate_spill_t1", item_.part("can"), {
        .rotation = -120, .time = 100, .shape = engine::easings::out_sine, .on_complete = [this] {
            services::lib_particles.preset("water_particles", services::preset_options{
                .play = true, .group = front(), .target = item_,
                .target_offset_x = spout.x, .target_offset_y = spout.y});
        }});
}

void watering_can::stop() {
    services::lib_particles.preset("water_particles", services::preset_options{.stop = true});
    item_.create_transition("rotate_spill_t1", item_.part("can"),
                            {.rotation = 0, .time = 100, .shape = engine::easings::out_sine});
    item_.fade_sound(250);
}

void watering_can::add_fields() {
    constexpr int only_tells = 6;
    for (const auto& [name, plant] : item_.room_ref->items_array) {
        if (!plant || !plant->owned<growing_plant>()) continue;
        const auto& place = plant->properties.at("water_field");
        const point middle = front().to_local(plant->to_content({place.at("x"), place.at("y")}));
        auto notice = [this, name](fx_field::phase phase, fx_field& field, particle& drop) {
            if (phase == fx_field::phase::enter && drop.typeName() == "P_WATER_PARTICLES") wet(name, field, drop);
        };
        lib_pyrrix::CreateFXField(name, {.x = middle.x, .y = middle.y, .mode = only_tells,
                                         .size = point{place.at("width"), place.at("height")}, .Listener = notice});
        fields_.push_back(name);
    }
}

void watering_can::wet(const std::string& name, const fx_field& field, particle& drop) {
    soak_in(drop, field);
    room_item* item = item_.room_ref->find(name);
    auto* plant = item ? item->owned<growing_plant>() : nullptr;
    if (!plant || !plant->can_grow()) return;
    services::lib_particles.preset("small_sparkle_particles", services::preset_options{
        .play = true, .continue_particles = true, .x = drop.object->x, .y = field.y + field.size->y / 2, .group = front()});
    plant->water();
}

}  // namespace

void add_yard_can_functions(room_item& can) { can.own<watering_can>(can); }
