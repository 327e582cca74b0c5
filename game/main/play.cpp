// The game in its window.
#include <exception>
#include <iostream>

#include "engine/single_copy.hpp"
#include "game/main/launch.hpp"

int main(int count, char** arguments) try {
    launch game;
    if (const std::string wrong = game.read({arguments + 1, arguments + count}); !wrong.empty()) {
        std::cerr << wrong << "\n";
        return 2;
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
    return 1;
}
