// A visit to a room: its things by name, and where the finger finds them.
#pragma once

#include <fstream>

#include "engine/files.hpp"
#include "game/frame/services/heroes.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_scene.hpp"
#include "game/rooms/room_wrapper.hpp"
#include "tests/game/playing.hpp"

class visiting : public playing {
protected:
    using playing::playing;

    // What the room's file holds before the visit; without one it is the first, which may begin with an intro.
    static void remember(const std::string& room, const std::string& state) {
        engine::files::write(engine::files::folder::documents, room, state);
    }

    // Not for the first time; a hero stands there.
    void visit_with_hero(const std::string& name, engine::point at, int id = 1) {
        enter("scene_hall");
        services::lib_inventory.find(id)->current_room = name;
        const engine::json hero = {{"char_table", {{"id", id}}}, {"position", {{"x", at.x}, {"y", at.y}}}};
        remember(name, engine::json{{"items", {{"character_" + std::to_string(id), hero}}}}.dump());
        enter("scene_" + name);
    }
    // From the shelf to that place on the floor.
    static hero_item& invite(int id, float x, float y) {
        hero_item& hero = *room().heroes.add_character(id, x, y);
        room().layer("floor")->insert(hero);
        hero.x = x, hero.y = y;
        hero.in_inventory = false;
        hero.can_eat = hero.can_hit = true;
        hero.set_scale(1);
        hero.save();
        return hero;
    }
    void come_back() {
        const std::string scene = engine::scenes::current();
        enter("scene_hall");
        enter(scene);
    }

    static room_object& room() { return *rooms::current()->wrapper()->room(); }
    static room_item& thing(std::string_view name) {
        if (room_item* found = room().find(name)) return *found;
        throw std::runtime_error("no " + std::string(name) + " in the room " + room().room_name +
                                 ": is it in layout.json, and has tools/bake run since?");
    }

    static void decorate(bool on) {
        room_wrapper& wrapper = *rooms::current()->wrapper();
        wrapper.decoration.edit(on);
    }

    // Scrolls there and answers where it is then.
    static engine::point see(const engine::display_object& part) {
        room_wrapper& wrapper = *rooms::current()->wrapper();
        const float to = wrapper.back().x + engine::content_width / 2 - part.content_bounds().centre().x;
        wrapper.stop_slideout(true);
        wrapper.scroll_to(std::clamp(to, wrapper.right_end(), 0.0f));
        return part.content_bounds().centre();
    }
    // A new thing on the room's floor.
    static room_item& add(const std::string& kind, float x, float y) {
        item_placement placement;
        placement.name = room().get_unique_idx(kind);
        placement.id = kind, placement.layer = "floor";
        placement.x = x, placement.y = y;
        room_item& made = *room().add_item(placement);
        made.enabled = true;
        made.let_go();
        return made;
    }
};
