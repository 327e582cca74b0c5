#include "game/items/common/common.hpp"
#include "game/rooms/room_item.hpp"

void add_broom_container_functions(room_item& clip) {
    auto close = [&clip](bool on) {
        clip.part("clip_opened").alpha = on ? 0 : 1;
        clip.part("clip_closed").visible = true;
        clip.part("clip_closed").alpha = on ? 1 : 0;
    };
    close(false);
    clip.before_insert = [&clip, close](room_item&, bool restoring) {
        clip.cancel_timer("close_clip");
        if (restoring) close(true);
        else clip.create_timer("close_clip", 250, [close] { close(true); });
    };
    clip.on_remove = [&clip, close] {
        clip.cancel_timer("close_clip");
        close(false);
    };
}
