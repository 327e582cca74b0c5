// A small room without pictures: things are white rectangles that stand on the floor.
#pragma once

#include "engine/display/picture.hpp"
#include "engine/files.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/rooms/load.hpp"
#include "game/rooms/room_scene.hpp"
#include "tests/game/windowless.hpp"

using engine::json;
using engine::touch_phase;

class a_room : public windowless {
protected:
    a_room() {
        start();
        layout.room_name = "test_room";
        layout.room_max_x = 2000;
        open();
    }
    ~a_room() override { stop_engine(); }  // while the layout is there

    void start() {
        start_engine({.width = 1408, .height = 720, .calendar = 1'700'000'000, .locale = "en"});
        load_settings();
        load_constants();
        lib_database::init();
        rooms::load();
        item_definitions::of("test_room");  // has no table, which is told once
        errors.clear();
    }

    // A room with what `layout` holds and the file remembers; its things are as large as their properties say.
    void open() {
        wrapper = engine::create<room_wrapper>(layout);
        wrapper->add_room({});
        wrapper->init_after_creating();
        wrapper->enable(true);
    }
    void leave() {
        wrapper->destroy();
        engine::files::finish_writing();
    }
    void come_back() { leave(), open(); }
    room_object& room() { return *wrapper->room(); }

    // Things named by what they are: {"name": …, "x", "y", "properties", "controls"}; y counts from the middle of the
    // screen.
    room_item& put(json placement, float width = 40, float height = 40) {
        placement.emplace("layer", "floor");
        placement.emplace("id", placement["name"]);
        room_item& item = *room().add_item(placement);
        auto& shape = item.add_item<engine::rectangle>("shape", item, width, height);
        shape.anchor_y = 1;
        item.add_layer("inside");
        item.set_bounds();
        item.enable(true);
        return item;
    }
    room_item& thing(const char* name, float x, float y, float width = 40, float height = 40) {
        return put({{"name", name}, {"x", x}, {"y", y}, {"properties", {{"is_moveable", true}}}}, width, height);
    }

    engine::point seen(const room_item& item) { return item.to_content({}); }

    // Picks the item up in its middle and lets it go with its foot at a place of the room.
    void carry(room_item& item, float x, float y, double ms = 200) {
        const engine::point from = item.content_bounds().centre(), foot = seen(item), to = room().to_content({x, y});
        drag(from, {to.x + from.x - foot.x, to.y + from.y - foot.y}, ms);
    }

    room_layout layout;
    engine::ref<room_wrapper> wrapper;
};
