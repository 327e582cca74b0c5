// How the game starts, with and without a window: the options of the command line, then the modules and the start-up.
#pragma once

#include <string>
#include <vector>

#include "engine/loop.hpp"
#include "game/frame/tavrin_settings.hpp"

struct launch {
    launch();  // the player's own folders

    // Answers what is wrong with the options, or "".
    std::string read(const std::vector<std::string>& options);
    std::string help_text() const;  // for players
    void start();

    engine::launch_options engine;
    settings_options settings;
    bool help = false;  // is wanted instead of the game
};
