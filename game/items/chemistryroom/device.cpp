#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/chemistryroom/candle.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/common/hint.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/lib_transitions.hpp"

namespace chemistryroom {

namespace {

constexpr auto there_and_back = engine::easings::continuous_loop;

room_item* table_of(const room_item& device) { return device.room_ref->find("table_for_potion_making"); }

void grind(room_item& mortar) {
    sounds::play_sound("mortar_pestle_touch_" + std::to_string(engine::random_int(1, 2)));
    auto& stick = mortar.part("stick");
    mortar.create_transition("move", stick, {.x = 6, .time = 350, .shape = there_and_back});
    mortar.create_transition("work", stick, {.rotation = 1, .time = 500, .shape = there_and_back});
}

void turn(room_item& grinder, room_item& wheel) {
    sounds::play_sound("grinder_touch");
    grinder.create_transition("work", wheel, {.rotation = wheel.rotation + 360, .time = 500,
                                              .shape = engine::easings::out_sine});
}

void turn_wheel(room_item& grinder) { turn(grinder, grinder.part<room_item>("device02_wheel")); }

void turn_by_hand(room_item& wheel) {
    turn(wheel, wheel);
    lib_transitions::elastic_bounce(table_of(wheel)->part<room_item>("device02"));
}

void lift_stopper(room_item& bottle) {
    sounds::play_sound("bottle_touch");
    bottle.create_transition("work", *bottle.layer("top"), {.y = -10, .time = 350, .shape = there_and_back});
}

void heat(room_item& pot) {
    sounds::play_sound("pot_touch");
    pot.is_on = !pot.is_on;
    light_candle(pot, pot.is_on);
}

constexpr struct {
    const char* name;
    void (*work)(room_item&);
} devices[] = {{"device01", grind},        {"device02", turn_wheel}, {"device02_wheel", turn_by_hand},
               {"device03", lift_stopper}, {"device04", heat}};

}  // namespace

void add_device_functions(room_item& device) {
    device.on_touch = [&device](const item_event& event) {
        room_item* table = table_of(device);
        if (!event.ended() || !table) return;
        for (const auto& [name, work] : devices)
            if (device.is_called(name) && !device.transitions["work"].running()) work(device);
        lib_transitions::elastic_bounce(device);
        hint_at_button(*table);
    };
}

}  // namespace chemistryroom
