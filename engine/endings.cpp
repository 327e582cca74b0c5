#include "engine/endings.hpp"

#include <SDL_loadso.h>
#include <unistd.h>

#include <csignal>
#include <utility>

#include "engine/files.hpp"

namespace engine::endings {

namespace {

volatile std::sig_atomic_t told = 0;
void (*save_game)();

// Whoever needs the display while he saves ends up here again.
int display_gone(void*) {
    static bool saving = false;
    if (!std::exchange(saving, true)) save_game();
    files::finish_writing();
    _exit(1);
}

}  // namespace

void watch(void (*save)()) {
    save_game = save;
    told = 0;
    for (const int end : {SIGHUP, SIGINT, SIGTERM}) std::signal(end, [](int) { told = 1; });
    std::signal(SIGPIPE, SIG_IGN);  // whoever read the game's messages has gone first

    // Where there is no such library, there is no such display. It stays loaded.
    using handler = int (*)(void* display);
    void* const library = SDL_LoadObject("libX11.so.6");
    if (void* const set = library ? SDL_LoadFunction(library, "XSetIOErrorHandler") : nullptr)
        reinterpret_cast<handler (*)(handler)>(set)(display_gone);
}

bool asked() { return told; }

}  // namespace engine::endings
