// A pump bottle: pressed again and again while it is held, each time with a cloud.
#include "engine/display/picture.hpp"
#include "game/items/common/effects.hpp"
#include "game/minis/nursery/grooming.hpp"
#include "game/minis/nursery/nursery.hpp"
#include "game/rooms/room_object.hpp"

namespace nursery {

namespace {

constexpr auto clouds = "parfum_particles";

class pump {
public:
    explicit pump(room_item& bottle) : bottle_(bottle), id_(bottle.properties.value("particle_id", 1)) {}

    void press(bool on) {
        auto& head = bottle_.part<engine::picture>("beauty_off");
        const float down = on ? 3 : 0;
        engine::transition_params way{.numbers = {{&head.corners.y1, down}, {&head.corners.y4, down}}, .time = 150};
        if (on) {
            way.time = 600, way.iterations = 0;
            way.shape = engine::easings::continuous_loop;
            way.on_repeat = [this] { spray(); };
            spray();
        }
        bottle_.create_transition("squeeze", head, way);
    }

private:
    void spray() const {
        const bool small = id_ == 3;
        sounds::play_sound(small ? "spray_small_use" : "spray_use");
        services::lib_particles.preset(
            clouds, services::preset_options{.play = true, .group = *bottle_.room_ref,
                                             .draw_parent = bottle_.room_ref->layer("front0"), .target = bottle_,
                                             .target_offset_x = 10, .target_offset_y = small ? -40.0f : -60.0f,
                                             .id = id_});
    }

    room_item& bottle_;
    const int id_;
};

}  // namespace

void add_beauty_parfume_functions(room_item& bottle) {
    auto& head = bottle.own<pump>(bottle);
    auto& tool = bottle.own<grooming>(
        bottle, care::treatment{.family = "perfume", .reach = 40, .soothes_measles = false});
    const int id = bottle.properties.value("particle_id", 1);
    tool.pays_as = "perfume" + std::to_string(id);
    bottle.on_touch = [&](const item_event& event) {
        if (!event.moved()) head.press(event.began());
        tool.touch(event);
    };
    bottle.on_destroy = [id] { end_effect(clouds, id); };
}

}  // namespace nursery
