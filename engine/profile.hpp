// Counts and times what the engine does between `start` and `stop`: the parts of its step, and the game's callbacks by the
// names that error reports know them by. While it is off, it costs the test of a flag.
#pragma once

#include <string>
#include <vector>

namespace engine::profile {

struct figure {
    std::string name;
    int calls = 0;
    double ms = 0, longest_ms = 0;  // without what ran inside it under a name of its own
};

double real_ms();
void start(double (*clock_ms)() = real_ms);
void stop();
std::vector<figure> figures();      // of the latest measurement; what took longest comes first

inline bool running = false;
void enter(const char* name);       // while it is running only
void leave();

class scope {
public:
    explicit scope(const char* name) {
        if (running) enter(name);
    }
    ~scope() {
        if (running) leave();
    }
    scope(const scope&) = delete;
    scope& operator=(const scope&) = delete;
};

}  // namespace engine::profile
