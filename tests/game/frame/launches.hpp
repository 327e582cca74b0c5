// Starts the game's frame without a window, each time in a process of its own, so that a launch can also be killed.
#pragma once

#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <functional>
#include <iostream>

#include <gtest/gtest.h>

#include "tests/paths.hpp"
#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "engine/loop.hpp"
#include "game/frame/start_up.hpp"

class launches : public testing::Test {
protected:
    launches() : root(std::filesystem::temp_directory_path() / ("launches_" + std::to_string(getpid()))) {
        std::filesystem::remove_all(root);  // a killed test of the same number left it
        engine::files::use(engine::files::folder::documents, documents());
    }
    ~launches() override { std::filesystem::remove_all(root); }

    const std::filesystem::path root;
    std::filesystem::path documents() const { return root / "documents"; }

    settings_options settings;
    std::string locale = "de";
    std::int64_t calendar = 1'700'000'000;  // 14 November 2023
    std::function<void()> before = [] {};   // the start

    // Checks in `play` count as the test's own. Unless it is killed, the game closes properly afterwards.
    void launch(const std::function<void()>& play, bool killed = false) {
        std::cout.flush();
        engine::files::finish_writing();
        const pid_t child = fork();
        if (child == 0) {
            engine::loop::start({.resources = paths::resources, .documents = documents(), .temporary = root / "temporary",
                                 .caches = root / "caches", .window = false, .calendar = calendar, .seed = 1,
                                 .locale = locale});
            before();
            start_up::begin(settings);
            play();
            if (!killed) engine::loop::stop();
            std::cout.flush();
            _exit(HasFailure());
        }
        int status = 0;
        waitpid(child, &status, 0);
        EXPECT_EQ(status, 0) << "see the failures above";
    }

    static void run(double ms) {
        for (const double end = engine::clock::game_ms() + ms - 0.001; engine::clock::game_ms() < end;) engine::loop::step();
    }

    // What a launch needs until the hall is loaded.
    static constexpr double started = 800;

    static std::string read(std::string_view name) {
        return engine::files::read(engine::files::folder::documents, name).value_or("(no such file)");
    }
    static void write(std::string_view name, std::string_view content) {
        engine::files::write(engine::files::folder::documents, name, content);
    }
    static bool exists(std::string_view name) { return engine::files::exists(engine::files::folder::documents, name); }
};
