// The game without a window: commands on the standard input, answers on the standard output.
// Without "--documents" it begins with empty folders of its own, as on a new device.
#include <unistd.h>

#include <iostream>

#include "engine/single_copy.hpp"
#include "game/devtools/driver/driver.hpp"
#include "game/main/launch.hpp"

namespace fs = std::filesystem;

int main(int count, char** arguments) try {
    const fs::path own = fs::temp_directory_path() / ("game_driver_" + std::to_string(getpid()));
    launch game;
    game.engine.window = false;
    game.engine.documents = own / "documents";
    game.engine.caches = own / "caches";
    game.engine.temporary = own / "temporary";
    if (const std::string wrong = game.read({arguments + 1, arguments + count}); !wrong.empty()) {
        std::cerr << wrong << "; see --help\n";
        return 2;
    }
    if (game.help) {
        std::cout << "Commands, one a line: " << driver::all_commands() << "\n";
        return 0;
    }
    if (!engine::single_copy::claim(game.engine.documents)) {
        std::cout << R"({"error": "another copy of the game is running on this documents folder"})" << std::endl;
        return 1;
    }
    driver commands;
    game.start();
    std::string line;
    while (!commands.finished() && std::getline(std::cin, line)) std::cout << commands.answer(line) << std::endl;
    engine::loop::stop();
    fs::remove_all(own);
} catch (const std::exception& error) {
    std::cout << engine::json{{"error", error.what()}} << std::endl;
    return 1;
}
