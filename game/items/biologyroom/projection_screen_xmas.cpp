// What decorates the screen at Christmas: lights over it, and socks that hang from its bar.
#include "engine/display/picture.hpp"
#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/common/tap_or_flick.hpp"

namespace biologyroom {

void add_projection_screen_top_xmas_functions(room_item& lights) {
    lights.turn = [&lights](bool on) {
        lights.is_on = on;
        lights.part("shine").alpha = on ? 0.25f : 0;
        lights.report();
    };
    on_tap_or_flick(lights, [&lights] { lights.turn(!lights.is_on); });
    lights.is_on = true;
}

void add_projection_screen_xmas_socks_functions(room_item& socks) {
    for (auto sock : {"sock1", "sock2", "sock3", "sock4"}) socks.part<engine::picture>(sock).move_anchor(0.5f, 0.1f);
    on_tap_or_flick(socks, [&socks] {
        if (socks.transitions["sock4"].running()) return;
        double delay = 0;
        for (auto sock : {"sock1", "sock2", "sock3", "sock4"}) {
            const auto to_and_fro = engine::easings::continuous_loop;
            create_chain(socks, sock, socks.part(sock),
                         {{.rotation = 10, .x_scale = 0.95f, .y_scale = 0.95f, .time = 500, .delay = delay,
                           .shape = to_and_fro},
                          {.rotation = -10, .time = 500, .shape = to_and_fro}});
            delay += 100;
        }
    });
}

}  // namespace biologyroom
