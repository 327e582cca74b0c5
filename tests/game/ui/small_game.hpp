// The game with its interface and two plain scenes, on clocks of its own and in a fresh documents folder.
#pragma once

#include <cstdlib>

#include "engine/display/picture.hpp"
#include "engine/display/text.hpp"
#include "engine/stage.hpp"
#include "game/display/shaders/preload_shaders.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/game_scene.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/lib_overlay.hpp"
#include "game/ui/load.hpp"
#include "tests/game/windowless.hpp"

// A room that is only a coloured wall, registered under several scene names. It removes itself
// once hidden, so coming back creates it anew with new parameters.
class plain_room : public game_scene {
public:
    void create(const engine::json& params) override {
        const auto screen = engine::screen::visible_area();
        game = view->add<game_object>();
        auto& wall = game->add_item<engine::rectangle>("wall", *game, screen.width(), screen.height());
        wall.x = screen.centre().x, wall.y = screen.centre().y;
        wall.tint = {0.87f, 0.94f, 0.91f};
        created_with = params;
        // sizeof counts the closing zero as well, so 7 - 1 = 6 letters are cut and "scene_hall"
        // gives "hall". A name shorter than that would make substr throw.
        lib_interface::create_interface({.room = name.substr(sizeof("scene_") - 1)});
    }
    void hide(engine::scene_phase phase) override {
        if (phase == engine::scene_phase::did) engine::scenes::remove(name);
    }
    // Shared by all plain rooms: it holds what the latest one was created with, and start doesn't
    // clear it.
    static inline engine::json created_with;
};

class small_game : public windowless {
protected:
    // Not run by itself: each test or its SetUp calls it, with the screen and settings it needs.
    // Calling it again begins from nothing.
    void start(int width = 1136, int height = 640, engine::insets safe_area = {}, settings_options settings = {}) {
        stop_engine();                     // it may still be writing
        std::filesystem::remove_all(folder);
        start_engine({.width = width, .height = height, .safe_area = safe_area, .calendar = 1'800'000'000, .seed = 7,
                      .locale = "en"});
        // Set before anything is loaded, so an error reported while loading fails the test too.
        engine::set_error_listener([](const engine::error_report& e) {
            ADD_FAILURE() << e.message << "\n" << e.trace;
            return true;
        });
        load_settings(settings);
        load_constants();
        load_session();
        lib_database::init();
        sounds::load();
        preload_shaders::load();
        ui::load();
        lib_overlay::load();
        for (const char* scene : {"scene_hall", "scene_wardrobe", "scene_classroom"})
            game_scenes::define(scene, {.kind = scene_traits::room}, [] { return std::make_unique<plain_room>(); });
        // Defined without the traits of a room, unlike the three above.
        engine::scenes::define("scene_album", [] { return std::make_unique<plain_room>(); });
    }
    void TearDown() override { stop_engine(); }

    // Pictures to look at, where PHOTOS names a folder.
    static void photograph(const std::string& name, float scale = 1) {
        // Without the variable nothing is drawn or written, so tests may call this freely.
        if (const char* folder = std::getenv("PHOTOS")) {
            engine::loop::draw();
            engine::loop::save_screenshot(std::string(folder) + "/" + name + ".png", scale);
        }
    }
};
