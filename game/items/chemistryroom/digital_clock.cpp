#include <ctime>

#include "engine/clock.hpp"
#include "engine/display/text.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/rooms/room_item.hpp"

namespace chemistryroom {

namespace {

struct digit {
    const char* name;
    float x;
};
constexpr digit digits[] = {{"hrs_left", -17}, {"hrs_right", -7}, {"min_left", 7}, {"min_right", 17}};
constexpr digit colon = {"separator", 0};

void show_time(const room_item& clock) {
    const std::tm now = engine::clock::local_time(engine::clock::calendar());
    char shown[std::size(digits) + 1];
    std::strftime(shown, sizeof shown, "%H%M", &now);
    for (std::size_t i = 0; i < std::size(digits); ++i) clock.part<engine::text>(digits[i].name).set({shown[i]});
}

void build_display(room_item& clock) {
    const engine::json& tint = clock.properties.at("text_color");
    const engine::text_style style{.font = "digital", .size = 17, .tint = {tint.at("r"), tint.at("g"), tint.at("b"), 1}};
    auto add = [&](const digit& place, const char* shown) {
        auto& text = clock.add_item<engine::text>(place.name, clock, shown, style);
        text.x = place.x, text.y = -45;
    };
    for (const digit& place : digits) add(place, "0");
    add(colon, ":");
}

}  // namespace

void add_digital_clock_functions(room_item& clock) {
    build_display(clock);
    show_time(clock);
    clock.create_timer("update_time", 1000, [&clock] {
        auto& blinking = clock.part(colon.name);
        blinking.visible = !blinking.visible;
        show_time(clock);
    }, 0);
}

}  // namespace chemistryroom
