// Runs the real game without a window for tests and for looking at things: one command a line, one line of JSON back.
// Each input takes effect in a step of its own; otherwise time passes only where a command says so.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/touch.hpp"
#include "game/devtools/driver/event_log.hpp"
#include "game/devtools/driver/sound_recording.hpp"

class driver {
public:
    std::string answer(const std::string& line);
    bool finished() const;              // after "quit", or when the game has closed itself
    static std::string all_commands();  // with their arguments

private:
    class words;
    struct command;
    static const command commands[];

    engine::json run(words&), touch(words&), tap(words&), drag(words&), key(words&);
    engine::json suspend(words&), resume(words&), alert(words&);
    engine::json find(words&), tree(words&), scene(words&), log(words&), channels(words&), shot(words&), stats(words&);
    engine::json popup(words&), debug(words&), record(words&);
    engine::json go(words&), see(words&), quit(words&);

    void step();
    void pass(double ms);
    void finger(engine::touch_phase phase, engine::point at, int finger = 1);

    event_log log_;
    std::unique_ptr<sound_recording> recording_;
    double owed_ = 0;   // ms asked for that are less than a step
    double away_ = 0;   // seconds that pass until the game is resumed
    bool quit_ = false;
};
