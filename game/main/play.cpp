// The game in its window.
#include <iostream>

#include "game/main/launch.hpp"

int main(int count, char** arguments) {
    launch game;
    if (const std::string wrong = game.read({arguments + 1, arguments + count}); !wrong.empty()) {
        std::cerr << wrong << "\n";
        return 2;
    }
    game.start();
    engine::loop::run();
    engine::loop::stop();
}
