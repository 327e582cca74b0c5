#include "engine/display/picture.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/musicroom/makeup.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_object.hpp"

namespace musicroom {

namespace {

constexpr auto mist = "parfum_particles";
constexpr engine::point nozzle{5, -48}, reached{70, -48};

// Sprays for as long as it is held; its head goes down with every puff.
class atomiser {
public:
    explicit atomiser(room_item& bottle);

private:
    void squeeze();
    void release();
    void press(float depth, double ms, engine::easing shape, std::function<void()> then = {});

    room_item& bottle_;
    engine::picture& glass_;
    const int kind_;
    makeup tool_;
};

atomiser::atomiser(room_item& bottle)
    : bottle_(bottle), glass_(bottle.part<engine::picture>("item")), kind_(bottle.properties.value("particle_id", 1)),
      tool_(bottle) {
    bottle.on_touch = [this](const item_event& event) {
        if (event.began()) return squeeze();
        if (event.moved()) return void(tool_.treat(bottle_.to_content(reached)));
        release();
        tool_.end();
    };
    bottle.on_destroy = [kind = kind_] { end_effect(mist, kind); };
}

void atomiser::squeeze() {
    sounds::play_sound("parfum_" + std::to_string(kind_));
    services::lib_particles.preset(
        mist, services::preset_options{.play = true, .group = bottle_,
                                       .draw_parent = bottle_.room_ref->layer("effects"), .target = bottle_,
                                       .target_offset_x = nozzle.x, .target_offset_y = nozzle.y, .id = kind_});
    press(3, 300, engine::easings::in_sine, [this] {
        press(0, 300, engine::easings::out_sine, [this] { squeeze(); });
    });
}

void atomiser::release() {
    press(0, 150, engine::easings::in_sine);
    services::lib_particles.preset(mist, services::preset_options{.stop = true, .id = kind_});
}

void atomiser::press(float depth, double ms, engine::easing shape, std::function<void()> then) {
    engine::corners& now = glass_.corners;
    bottle_.create_transition("squeeze", glass_, {.numbers = {{&now.y1, depth}, {&now.y4, depth}}, .time = ms,
                                                  .shape = std::move(shape), .on_complete = std::move(then)});
}

}  // namespace

void add_parfume_functions(room_item& bottle) { bottle.own<atomiser>(bottle); }

}  // namespace musicroom
