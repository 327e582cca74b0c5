// The game in its window.
#include <exception>
#include <iostream>

#include "game/main/launch.hpp"

int main(int count, char** arguments) try {
    launch game;
    if (const std::string wrong = game.read({arguments + 1, arguments + count}); !wrong.empty()) {
        std::cerr << wrong << "\n";
        return 2;
    }
    game.start();
    engine::loop::run();
    engine::loop::stop();
} catch (const std::exception& error) {  // at launch; later ones are reported, and the game goes on
    std::cerr << error.what() << "\n";
    return 1;
}
