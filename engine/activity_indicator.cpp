// The activity indicator of engine/device.hpp: a ring of strokes that light up in turn.
#include <cmath>
#include <numbers>

#include "engine/clock.hpp"
#include "engine/device.hpp"
#include "engine/display/shapes.hpp"
#include "engine/events.hpp"
#include "engine/stage.hpp"
#include "engine/system_layer.hpp"

namespace engine::device {

namespace {
constexpr int strokes = 12;
ref<group> indicator;

void turn(group& ring) {
    // The next stroke lights up every 80 ms, so a round takes 960 ms. It follows the clock and not
    // the number of frames, so slow frames don't slow it down.
    const int lit = static_cast<int>(clock::steady_ms() / 80) % strokes;
    for (int i = 0; i < strokes; ++i) {
        // Adding strokes keeps the number from going below 0: with lit = 2 and i = 5 it is 9, so
        // alpha is 0.37. The faintest stroke, at 11, has 0.23.
        const int since = (lit - i + strokes) % strokes;
        ring.children()[static_cast<std::size_t>(i)]->alpha = 1 - 0.07f * static_cast<float>(since);
    }
}
}  // namespace

void set_activity_indicator(bool on) {
    if (!on && indicator) indicator->remove();
    if (!on || indicator) return;
    indicator = system_layer().add<group>();
    indicator->name = "activity_indicator";
    add_veil(*indicator, 0.25f);
    group& ring = indicator->add<group>();
    const point centre = screen::play_area().centre();
    ring.x = centre.x, ring.y = centre.y;
    for (int i = 0; i < strokes; ++i) {
        auto& stroke = ring.add<rounded_rectangle>(4.f, 12.f, 2.f);
        const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / strokes;
        // Stroke 0 stands at the top and the rest follow clockwise: stroke 3 is at (18, 0), turned
        // by 90 degrees.
        stroke.x = 18 * std::sin(angle), stroke.y = -18 * std::cos(angle);
        stroke.rotation = 360 * static_cast<float>(i) / strokes;
    }
    turn(ring);
    events::each_frame(ring, events::moment::motion, [&ring] { turn(ring); });
}

}  // namespace engine::device
