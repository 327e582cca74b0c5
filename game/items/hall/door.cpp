#include "game/items/hall/door.hpp"

#include "engine/scenes.hpp"
#include "game/frame/sounds.hpp"
#include "game/rooms/room_item.hpp"
#include "game/ui/round_button.hpp"

void add_door_functions(room_item& door) {
    auto& sound = door.own<engine::play_id>();
    auto* way = door.item<round_button>("button");
    const std::string scene = "scene_" + door.idx.substr(door.idx.find('_') + 1);  // door_wardrobe: to the wardrobe
    if (engine::scenes::defined(scene)) way->params.scene = scene;

    auto show_way = [&door, way](bool edit_on) {
        way->visible = !way->params.scene.empty() && (door.is_opened == true || edit_on);
    };
    door.open = [&door, &sound, show_way](bool on, bool silent) {
        door.is_opened = on;
        door.item("opened")->visible = on;
        door.item("closed")->visible = !on;
        door.item("touch_opened")->touchable = on;
        if (!silent) sounds::stop_play_sound(sound, on ? "open_door" : "close_door");
        show_way(false);
        door.report();
    };
    door.on_touch = [&door](const item_event& event) { if (event.ended()) door.open(door.is_opened != true); };
    door.on_edit = [show_way](bool edit_on) { show_way(edit_on); };
    door.open(false, true);
}
