// The whole game, played without a window: scenes are entered as the player enters them, fingers touch the screen.
#pragma once

#include <gtest/gtest.h>

#include <map>
#include <random>

#include "engine/clock.hpp"
#include "engine/guard.hpp"
#include "engine/loop.hpp"
#include "game/display/load.hpp"
#include "game/frame/start_up.hpp"
#include "game/heroes/load.hpp"
#include "game/items/load.hpp"
#include "game/rooms/load.hpp"
#include "game/rooms/room_item.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/load.hpp"
#include "tests/paths.hpp"

class playing : public testing::Test, public engine::mortal {
protected:
    playing() {
        std::filesystem::create_directories(folder);
        engine::loop::start({.resources = paths::resources, .documents = folder, .temporary = folder,
                             .caches = folder, .window = false, .calendar = 1'700'000'000, .seed = 3,
                             .locale = "en"});
        load_settings();
        display::load();
        ui::load();
        rooms::load();
        heroes::load();
        items::load();
        start_up::begin();
        engine::set_error_listener([this](const engine::error_report& error) {
            errors.push_back(error.message + "\n" + error.trace);
        });
    }
    ~playing() override {
        engine::loop::stop();
        std::filesystem::remove_all(folder);
    }

    void run(double ms) {
        for (; ms > 0; ms -= engine::step_ms) engine::loop::step();
    }
    void enter(const std::string& scene) {
        // The game starts by itself.
        for (int i = 0; i < 3000 && engine::scenes::current().empty(); ++i) engine::loop::step();
        if (engine::scenes::current() != scene) lib_ui::gotoScene_with_loading(scene);
        for (int i = 0; i < 3000 && engine::scenes::current() != scene; ++i) engine::loop::step();
        EXPECT_EQ(engine::scenes::current(), scene);
        run(500);
    }
    void finger(engine::touch_phase phase, engine::point at) {
        engine::touch::finger(phase, 1, at.x, at.y);
        engine::loop::step();
    }
    void tap(engine::point at) {
        finger(engine::touch_phase::began, at);
        finger(engine::touch_phase::ended, at);
    }
    void drag(engine::point from, engine::point to, double ms) {
        finger(engine::touch_phase::began, from);
        const int steps = std::max(1, int(ms / engine::step_ms));
        for (int i = 1; i <= steps; ++i) {
            const float part = float(i) / float(steps);
            finger(engine::touch_phase::moved, {from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part});
        }
        finger(engine::touch_phase::ended, to);
    }
    static void count(engine::group& in, std::map<std::string, int>& items) {
        for (const auto& child : in.children()) {
            if (auto* item = dynamic_cast<room_item*>(child.get())) ++items[item->idx];
            if (auto* group = dynamic_cast<engine::group*>(child.get())) count(*group, items);
        }
    }

    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("playing_" + std::to_string(getpid()));
    std::vector<std::string> errors;
};
