/*
 * Sets up the two popups around a lesson. Both take their title from the room's name. The opening
 * one also draws a bell and, once shown, runs on timers: two rings, then it closes without the
 * player. The closing one only changes texts.
 */
#include "game/popups/kinds/class_bell.hpp"

#include "game/frame/sounds.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/ui_effects.hpp"

namespace {

// The hall's own bell, hanging from its pivot.
void add_bell(popup& made) {
    auto& icon = made.add_group("icon", "content");
    auto& bell = made.add_item<engine::group>("bell", icon);
    auto& clapper = made.add_item<engine::image>("clapper", bell, "rooms/hall/bell/clapper.png");
    clapper.anchor_y = -0.76f;
    clapper.y = 12;
    bell.add<engine::image>("rooms/hall/bell/bell_1.png").y = 18.7f;
    // The group moves up by as much as the bell's picture moves down, so the bell stays centred
    // while its turning point lies above it.
    bell.y = -18.7f;
    icon.set_scale(1.5f);
    made.skip(5);
    made.place(icon);
    made.skip(10);
    // The bell swings after it is drawn, so the outline has to be renewed with each frame.
    made.add_shadow_shader("icon", "groups", {.outline_size = 3, .shadow_size = 4, .width_offset = 40,
                                              .height_offset = 20, .update_on_enterFrame = true});
}

void ring(popup& made) {
    // The clapper is a child of the bell, so its own swing is added to the bell's.
    for (auto [part, angle] : {std::pair{"bell", 20.f}, {"clapper", 14.f}})
        ui_effects::shake(*made.item(part), {.angle = angle, .time_min = 300, .loops = 4,
                                             .angle_decrease_factor = 0.15f});
    sounds::play_sound("school_bell");
}

// The lesson begins by itself, once the bell has rung twice.
void ring_and_close(popup& made) {
    // The rings are 1250 ms apart, and the popup closes 950 ms after the second one. Moving a ring
    // means moving the close as well.
    made.create_timer("ring", 300, [&made] { ring(made); });
    made.create_timer("ring_again", 1550, [&made] { ring(made); });
    made.create_timer("close", 2500, lib_popups::close_at_once);
}

// In capitals, in every script that has them.
void name_room(popup& made, const char* cafeteria_text) {
    const auto& room = made.params.room_name;
    // Just the text is replaced for the cafeteria; its title is still built like the others, as
    // "cafeteria/class_popup".
    if (room == "cafeteria") made.def.text = cafeteria_text;
    made.def.title = room + "/class_popup";
    made.def.upper_case = true;
}

}  // namespace

bool class_bell::start(popup& made) {
    name_room(made, "lunch_break/class_popup");
    // The timers alone close this popup, so the back button mustn't do it earlier.
    made.back_button_disabled = true;
    made.add_picture = [&made] { add_bell(made); };
    made.on_show = [&made] { ring_and_close(made); };
    return true;
}

bool class_bell::end(popup& made) {
    name_room(made, "want_to_quit/class_popup");
    return true;
}
