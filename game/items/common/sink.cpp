/*
 * Gives the item a `turn` that switches sound and stream together, ties it to the tap, and calls
 * it once without animation so that the sink starts closed.
 */
#include "game/items/common/sink.hpp"

#include "game/frame/sounds.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/rooms/room_item.hpp"

void add_sink_functions(room_item& sink) {
    sink.turn = [&sink](bool on, bool no_anim) {
        constexpr float short_stream = 0.3f;
        sink.is_on = on;
        // The channel is emptied as it fades, so the next turn starts a new sound; turning on
        // twice doesn't start two.
        if (!on) engine::audio::fade_out(std::exchange(sink.sound_channel, {}), 100);
        else if (!sink.sound_channel) sink.hold_sound(sounds::play_sound("facet_on_off", {.loops = -1}));

        auto& flow = sink.part("flow");
        const double time = no_anim ? 0 : 1;
        sink.create_transition("length", flow, {.y_scale = on ? 1 : short_stream, .time = 150 * time});
        sink.create_transition("alpha", flow,
                               {.alpha = on ? 1.0f : 0.0f, .time = (on ? 75 : 100) * time, .delay = (on ? 0 : 75) * time});
        sink.report();
    };
    turn_on_tap(sink);
    sink.turn(false, true);
}
