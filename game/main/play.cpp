// The game in its window.
#include <exception>
#include <filesystem>
#include <iostream>
#include <stdexcept>

#include "engine/render/window.hpp"
#include "engine/single_copy.hpp"
#include "game/main/launch.hpp"

int main(int count, char** arguments) try {
    launch game;
    if (!std::filesystem::exists(game.engine.resources))
        throw std::runtime_error("The game's pictures and sounds are missing. \"./play\" makes them.");
    if (const std::string wrong = game.read({arguments + 1, arguments + count}); !wrong.empty()) {
        std::cerr << wrong << "; see --help\n";
        return 2;
    }
    if (game.help) {
        std::cout << game.help_text();
        return 0;
    }
    if (!engine::single_copy::claim(game.engine.documents)) {
        std::cerr << "The game is running already; it comes to the front.\n";
        return 0;
    }
    game.start();
    engine::loop::run();
    engine::loop::stop();
} catch (const std::exception& error) {  // at launch; later ones are reported, and the game goes on
    std::cerr << error.what() << "\n";
    engine::window::show_problem("Zenko School", error.what());  // for whoever has started it without a terminal
    return 1;
}
