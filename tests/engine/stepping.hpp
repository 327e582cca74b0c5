// Steps of the game without a window.
#pragma once

#include <gtest/gtest.h>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "engine/life.hpp"
#include "engine/stage.hpp"
#include "engine/step.hpp"

// Other resources while it lasts.
class other_resources {
public:
    explicit other_resources(std::filesystem::path folder) { use(std::move(folder)); }
    ~other_resources() { use(before_); }

private:
    static void use(std::filesystem::path folder) {
        engine::files::use(engine::files::folder::resources, std::move(folder));
    }
    // Initialised before the constructor's body runs, so it still gets the folder that is about to
    // be replaced.
    std::filesystem::path before_ = engine::files::path(engine::files::folder::resources, "");
};

class stepping : public testing::Test {
protected:
    stepping() { engine::clock::start(false); }
    ~stepping() override {
        // The stage outlives each test, so it is cleared here, and the graveyard after it.
        engine::stage().remove_children();
        engine::empty_graveyard();
    }

    // The clock goes first, so that everything after it sees the new time, and the graveyard is
    // emptied last, after all callbacks of the step.
    static void step() {
        engine::clock::step();
        engine::keys::deliver();
        engine::touch::deliver();
        engine::requests::deliver(16);
        engine::timers::fire();
        engine::transitions::advance();
        engine::events::call_each_frame();
        engine::empty_graveyard();
    }
    static void run(double ms) {
        // The 0.001 keeps rounding in the summed steps from adding one more.
        for (const double end = engine::clock::game_ms() + ms - 0.001; engine::clock::game_ms() < end;) step();
    }
};
