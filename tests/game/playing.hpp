// The whole game, played without a window: scenes are entered as the player enters them, fingers touch the screen.
#pragma once

#include <map>

#include "engine/files.hpp"
#include "engine/scenes.hpp"
#include "game/display/load.hpp"
#include "game/frame/start_up.hpp"
#include "game/heroes/load.hpp"
#include "game/items/load.hpp"
#include "game/minis/load.hpp"
#include "game/rooms/load.hpp"
#include "game/rooms/room_item.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/load.hpp"
#include "tests/game/windowless.hpp"

class playing : public windowless, public engine::mortal {
protected:
    explicit playing(int width = 1136, int height = 640) {
        start_engine({.width = width, .height = height, .calendar = 1'700'000'000, .locale = "en"});
        load_settings();
        display::load();
        ui::load();
        rooms::load();
        heroes::load();
        items::load();
        minis::load();
        start_up::begin();
        // Once it has started, the game itself listens to errors, and reports them so.
        engine::events::listen(*this, "analytics_event", [this](const engine::event& event) {
            if (event.fields["log_name"] == "errors") errors.push_back(event.fields["log_params"].get<std::string>());
        });
    }

    void enter(const std::string& scene) {
        // The game starts by itself.
        for (int i = 0; i < 3000 && engine::scenes::current().empty(); ++i) engine::loop::step();
        if (engine::scenes::current() != scene) lib_ui::gotoScene_with_loading(scene);
        for (int i = 0; i < 3000 && engine::scenes::current() != scene; ++i) engine::loop::step();
        EXPECT_EQ(engine::scenes::current(), scene);
        run(500);
    }
    static void count(engine::group& in, std::map<std::string, int>& items) {
        for (const auto& child : in.children()) {
            if (auto* item = dynamic_cast<room_item*>(child.get())) ++items[item->idx];
            if (auto* group = dynamic_cast<engine::group*>(child.get())) count(*group, items);
        }
    }
};
