#include <algorithm>

#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/biologyroom/projector_screen.hpp"
#include "game/rooms/room_object.hpp"

namespace biologyroom {

namespace {

constexpr float rolled_up = -45, rolled_down = 75, cloth_above = 75, socks_above = 68;  // y of the bar; from the bar

// The screen on the wall: its bar is pulled to any height, and what the projector shows ends there.
class pull_down_screen {
public:
    explicit pull_down_screen(room_item& item) : item_(item), bar_(item.part("projection_screen_bottom")) {
        item.replays["set_projector_screen"] = replay::from([this](float y) { hang(y); });
        item.touch_must_end = true;
        item.on_touch = [this](const item_event& event) { touched(event); };
        item.post_create_next_frame = [this] { hang(bar_.y); };
        item.part("projection_screen_xmas_socks").visible = tavrin_settings.pack("christmas");
    }

private:
    void hang(float y) {
        bar_.y = std::clamp(y, rolled_up, rolled_down);
        item_.part("projection_screen").y = bar_.y - cloth_above;
        item_.part("projection_screen_xmas_socks").y = bar_.y - socks_above;
        if (lesson* shown = lesson::in(*item_.room_ref)) shown->hang_down_to(bar_.y);
    }

    void touched(const item_event& event) {
        if (event.began()) {
            sounds::play_sound("projector_wall_pickup");
            grabbed_ = event.y - bar_.y;
        } else if (event.moved()) {
            hang(event.y - grabbed_);
            item_.remember("set_projector_screen", bar_.y);
        } else {
            sounds::play_sound("projector_wall_drop");
            lesson* shown = lesson::in(*item_.room_ref);
            if (shown && !is_stroke(event)) shown->next_stage();
        }
    }

    room_item& item_;
    engine::display_object& bar_;
    float grabbed_ = 0;                        // y of the finger over the bar's
};

}  // namespace

void add_projector_background_functions(room_item& item) { item.own<pull_down_screen>(item); }

}  // namespace biologyroom
