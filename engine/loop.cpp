/*
 * Turns real time into game steps of fixed length: `run` adds what has passed to `due`, calls
 * `step` until that is used up, then `draw` once. `step` does postponed heavy work first, then
 * moves the clock and goes through the table of parts from top to bottom. A turn of `run` that
 * finds `suspended` set takes input but neither steps nor draws. `start` comes before all else,
 * since it sets up the clock, folders, device, window and sound; `stop` takes the game down again.
 */
#include "engine/loop.hpp"

#include <array>
#include <algorithm>
#include <chrono>
#include <ctime>
#include <fstream>
#include <malloc.h>
#include <thread>
#include <unistd.h>
#include <utility>
#include <vector>

#include "engine/clock.hpp"
#include "engine/device.hpp"
#include "engine/endings.hpp"
#include "engine/events.hpp"
#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "engine/profile.hpp"
#include "engine/render/texture.hpp"
#include "engine/render/window.hpp"
#include "engine/scenes.hpp"
#include "engine/single_copy.hpp"
#include "engine/sound.hpp"
#include "engine/sound_file.hpp"
#include "engine/step.hpp"

namespace engine::loop {

namespace {
// With steps of 16.67 ms, 240 ms due give 14 steps before the next drawing, but 260 ms give a
// single one.
constexpr double longest_stall = 250;  // ms that are made up for; after more, the game time has stood still
// So 14.7 ms due are enough for a step of 16.67; `due` then falls to about -2, and the time lent
// is paid back by the next step.
constexpr double early = 2;            // ms by which a display of 60 Hz may show a picture too soon and still gets its step

bool suspended = false;
bool clocks_wait = false;  // for steps: then a step lasts as long as it says while a server is thinking
std::vector<std::function<void()>> heavy_work;

// Processor time of the latest steps, with the drawings that followed them.
class step_times {
public:
    void begin(bool new_step) {
        // A step opens a slot and a drawing adds to the one still open. The 600th step comes to
        // slot 0, the 601st overwrites that of the first.
        if (new_step) latest_[++steps_ % latest_.size()] = 0;
        started_ = now();
    }
    void end() { latest_[steps_ % latest_.size()] += now() - started_; }

    std::uint64_t steps() const { return steps_; }
    double at_most(double part) const {
        // Slot 0 takes drawings before the first step, so after three steps four slots are in use.
        // There is at least one, which keeps the index below valid.
        auto sorted = std::vector(latest_.begin(), latest_.begin() + std::min<std::size_t>(steps_ + 1, latest_.size()));
        std::ranges::sort(sorted);
        // `part` lies between 0 and 1: of 600 sorted values, 0.99 picks index 593.
        return sorted[static_cast<std::size_t>(part * static_cast<double>(sorted.size() - 1))];
    }

private:
    static double now() {
        // Counts this thread's work only; sleeping and waiting for the display add nothing.
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) * 1000 + static_cast<double>(time.tv_nsec) / 1e6;
    }
    std::array<double, 600> latest_{};
    std::uint64_t steps_ = 0;
    double started_ = 0;
} times;

// The order matters: the callbacks of each frame run after the keys, touches, timers and
// transitions of the same step. The names are those that the profile shows.
constexpr struct {
    const char* name;
    void (*run)();
} parts_of_a_step[] = {{"keys", keys::deliver},
                       {"touches", touch::deliver},
                       {"sounds", [] { audio::step(step_ms); }},
                       {"requests", [] { requests::deliver(clocks_wait ? step_ms : 0); }},
                       {"timers", timers::fire},
                       {"transitions", transitions::advance},
                       {"each frame", events::call_each_frame},
                       {"objects that leave", empty_graveyard}};

void tell_system(const char* type) { events::dispatch({"system", {{"type", type}}}); }

void take_input() {
    static const window::receiver receiver{
        .touch = [](const touch_event& e) { touch::finger(e.phase, e.finger, e.x, e.y); },
        .key = [](const key_event& key) { keys::press(key); },
        .changed = [](window::change what) {
            switch (what) {
                case window::change::resized: return events::dispatch({"resize"});
                case window::change::suspended: return suspend();
                case window::change::resumed: return resume();
                // Only asks for the end: `run` sees it when its present turn is over.
                case window::change::closed: return device::request_exit();
            }
        }};
    window::take_input(receiver);
}

// A machine that slept has told nobody. The game hears of it afterwards, by the clocks of the moment when it fell asleep.
void notice_sleep() {
    static double before = clock::slept_ms();
    const double now = clock::slept_ms(), slept = now - std::exchange(before, now);
    // `before` has moved on already, so short sleeps don't add up: two of 600 ms both pass
    // unnoticed. A game that is suspended has been told and isn't told again.
    if (slept < 1000 || suspended) return;
    clock::hold_back(slept);
    suspend();
    clock::hold_back(0);
    resume();
}

int count(const display_object& top) {
    // Counts `top` itself, then everything below it.
    int all = 1;
    top.each_part([&](display_object& part) { all += count(part); });
    return all;
}

double memory_mb() {
    std::ifstream pages("/proc/self/statm");
    // The first two numbers of this file are pages, not bytes. If it can't be read, the answer is
    // 0.
    double all = 0, resident = 0;
    pages >> all >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}
}  // namespace

void start(launch_options options) {
    // Whatever is large goes back to the system as soon as it is freed, such as textures where no graphics card holds them.
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    // These outlive `stop`, so a second start in the same process has to set them again.
    times = {};
    suspended = false;
    clocks_wait = !options.window;
    clock::start(options.window, options.calendar);
    random_source().seed(options.seed ? *options.seed : std::random_device()());
    files::use(files::folder::resources, options.resources);
    files::use(files::folder::documents, options.documents);
    files::use(files::folder::temporary, options.temporary);
    files::use(files::folder::caches, options.caches);
    device::start(options.locale, options.simulator, !options.window);
    window::open(options);
    audio::start(options.window);
    tell_system("applicationStart");
}

void run() {
    endings::watch([] { tell_system("applicationExit"); });
    using system_clock = std::chrono::steady_clock;
    using ms = std::chrono::duration<double, std::milli>;
    auto last = system_clock::now();
    double due = 0;  // ms of game time that the steps are behind
    while (!device::exit_requested() && !endings::asked()) {
        if (single_copy::was_called()) window::come_to_front();
        notice_sleep();
        take_input();
        const auto now = system_clock::now();
        const double passed = ms(now - std::exchange(last, now)).count();
        // `last` has moved on already, so a pause never adds to `due`. The 50 ms only decide how
        // often input is looked at.
        if (suspended) {
            std::this_thread::sleep_for(ms(50));
            continue;
        }
        const bool working = !heavy_work.empty();
        // Heavy work gets a turn with exactly one step, as does the time after a long stall.
        due = working || due + passed > longest_stall ? step_ms : due + passed;
        if (due < step_ms - early) {
            std::this_thread::sleep_for(ms(step_ms - due));
            continue;
        }
        // The first step is taken even if up to `early` ms are lacking. From 40 ms due, two steps
        // leave 6.67 for the next turn. The loop ends once a step has asked for heavy work, so
        // that the picture is drawn before the work begins.
        do {
            step();
            due -= step_ms;
        } while (due >= step_ms && heavy_work.empty() && !suspended);
        if (working) last = system_clock::now(), due = 0;  // what it took isn't made up for
        draw();
    }
}

void step() {
    if (suspended) return clock::pass(step_ms);
    // The list is emptied before it is run: work that asks for more work leaves that to the next
    // step and doesn't disturb this loop. It stands before `times.begin`, so the figures don't
    // contain it.
    for (auto& work : std::exchange(heavy_work, {})) guarded("heavy work", work);

    times.begin(true);
    clock::step();
    for (const auto& part : parts_of_a_step) {
        const profile::scope timed(part.name);
        part.run();
    }
    times.end();
}

void draw() {
    times.begin(false);
    guarded("drawing", [] { window::draw(stage()); });
    times.end();
}

void draw_before(std::function<void()> work) { heavy_work.push_back(std::move(work)); }

void suspend() {
    // The flag changes first, so a second call, even from within the event below, does nothing.
    if (std::exchange(suspended, true)) return;
    touch::cancel_all();
    tell_system("applicationSuspend");
    // After the event, to include what the game writes in answer to it.
    files::finish_writing();
    audio::pause_all();
}

void resume(double seconds_later) {
    if (!std::exchange(suspended, false)) return;
    // The clock moves before the game hears of it, so the listeners already see the later time.
    clock::pass(seconds_later * 1000);
    audio::resume_all();
    tell_system("applicationResume");
}

void stop() {
    single_copy::leave();
    touch::cancel_all();
    // The game hears of its end while its scenes and objects are still there; only then are they
    // removed, and the window closes last.
    tell_system("applicationExit");
    scenes::remove_all();
    stage().remove_children();
    timers::end_all();
    transitions::end_all();
    requests::end_all();
    empty_graveyard();
    files::finish_writing();
    // Work not yet done is dropped; otherwise it would run in the first step after another start.
    heavy_work.clear();
    audio::end();
    window::close();
}

void give_back_memory() { malloc_trim(0); }

bool save_screenshot(const std::string& png, float scale) { return window::save_screenshot(stage(), png, scale); }

figures measure() {
    // The stage itself isn't counted among the objects.
    return {.steps = times.steps(),
            .objects = count(stage()) - 1,
            .draw_calls = window::draw_calls(),
            .step_ms_median = times.at_most(0.5),
            .step_ms_99 = times.at_most(0.99),
            .memory_mb = memory_mb(),
            .textures_mb = static_cast<double>(texture_bytes()) / 1e6,
            .sounds_mb = static_cast<double>(sound_file::bytes_of_all()) / 1e6};
}

}  // namespace engine::loop
