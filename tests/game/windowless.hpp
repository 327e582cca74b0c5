// The engine without a window: its clocks wait for the test, all files go to an empty folder, and one finger touches the
// screen. What is reported as an error is kept.
#pragma once

#include <unistd.h>

#include <filesystem>
#include <string>
#include <utility>
#include <vector>

#include <gtest/gtest.h>

#include "engine/clock.hpp"
#include "engine/guard.hpp"
#include "engine/loop.hpp"
#include "engine/touch.hpp"
#include "tests/game/kept_services.hpp"
#include "tests/paths.hpp"

// Derived tests call start_engine themselves, so each can choose its options. The touch helpers
// step the engine after what they report, and the test then looks at errors.
class windowless : public testing::Test {
protected:
    windowless() { std::filesystem::remove_all(folder); }  // a killed test of the same number left it
    // A test may have stopped the engine already or never started it; stop_engine copes with both.
    // The folder goes last, when the engine no longer runs in it.
    ~windowless() override {
        services_.put_back();
        stop_engine();
        std::filesystem::remove_all(folder);
    }

    void start_engine(engine::launch_options options = {}) {
        std::filesystem::create_directories(folder);
        options.resources = paths::resources;
        options.documents = options.temporary = options.caches = folder;
        options.window = false;
        if (!options.seed) options.seed = 3;
        engine::loop::start(std::move(options));
        // Set after the start, so what the start itself reports is not kept. The listener holds
        // this, and stop_engine has to remove it before the fixture dies.
        engine::set_error_listener([this](const engine::error_report& error) {
            errors.push_back(error.message + "\n" + error.trace);
            return true;
        });
        running_ = true;
    }
    void stop_engine() {
        if (!std::exchange(running_, false)) return;
        engine::loop::stop();
        engine::set_error_listener({});
    }

    // A part of a step counts as a whole one: were a step 10 ms, 25 would give three. The 0.001
    // keeps a crumb left by rounding from adding another.
    static void run(double ms) {
        for (; ms > 0.001; ms -= engine::step_ms) engine::loop::step();
    }
    static void finger(engine::touch_phase phase, engine::point at, int number = 1) {
        engine::touch::finger(phase, number, at.x, at.y);
        engine::loop::step();
    }
    // A real finger is never quite still.
    static void tap(engine::point at) {
        finger(engine::touch_phase::began, at);
        finger(engine::touch_phase::moved, {at.x + 1, at.y});
        finger(engine::touch_phase::moved, at);
        run(engine::step_ms);
        finger(engine::touch_phase::ended, at);
    }
    static void drag(engine::point from, engine::point to, double ms = 200) {
        finger(engine::touch_phase::began, from);
        // At least one move, however short the time. In the last one part is 1, so the finger
        // reaches the target before it lifts.
        const int steps = std::max(1, int(ms / engine::step_ms));
        for (int i = 1; i <= steps; ++i) {
            const float part = float(i) / float(steps);
            finger(engine::touch_phase::moved, {from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part});
        }
        finger(engine::touch_phase::ended, to);
    }

    const std::filesystem::path folder =
        std::filesystem::temp_directory_path() / ("windowless_" + std::to_string(getpid()));
    std::vector<std::string> errors;

private:
    const kept_services services_;
    bool running_ = false;
};
