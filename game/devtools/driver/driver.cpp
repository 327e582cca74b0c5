/*
 * Carries out text commands in the running game and answers each with one line of JSON. answer()
 * splits the line into words, finds the command in a table and calls its method, which reads its
 * arguments, acts, and returns either a result or null; null is answered with the game's time. A
 * wrong command throws `mistake`, which answer() turns into an error. Game time moves on by whole
 * steps through step(), called by pass(), finger() and key(), so the same commands cover the same
 * number of steps however fast they are sent.
 */
#include "game/devtools/driver/driver.hpp"

#include <algorithm>
#include <cmath>
#include <iomanip>
#include <iterator>
#include <map>
#include <sstream>
#include <stdexcept>
#include <vector>

#include "engine/clock.hpp"
#include "engine/device.hpp"
#include "engine/guard.hpp"
#include "engine/keys.hpp"
#include "engine/loop.hpp"
#include "engine/scenes.hpp"
#include "engine/sound.hpp"
#include "game/devtools/cheats.hpp"
#include "game/devtools/debug_tools.hpp"
#include "game/devtools/driver/object_records.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/popups/popup_samples.hpp"
#include "game/rooms/room_scene.hpp"
#include "game/services/lib_cmp.hpp"
#include "game/ui/lib_ui.hpp"
#include "game/ui/scene_switch.hpp"

using engine::json;
using engine::touch_phase;

namespace {
// An error in what was asked for. answer() catches this type alone, so other exceptions aren't
// passed off as a wrong command.
struct mistake : std::runtime_error {
    using runtime_error::runtime_error;
};
// Stands for "no limit" when "tree" is given no depth.
constexpr int any_depth = 1000;
}  // namespace

// The arguments of a command. All are read before it does anything, so that a mistake changes nothing.
class driver::words {
public:
    // Words are parted by white space; double quotes keep spaces together, and a backslash escapes
    // a quote within them. So `scene title "two words"` gives three words. A quoted empty word
    // counts as an argument.
    explicit words(const std::string& line) {
        std::istringstream stream(line);
        for (std::string word; stream >> std::quoted(word);) all_.push_back(word);
    }

    bool more() const { return next_ < all_.size(); }
    std::string word() {
        if (!more()) throw mistake("an argument is missing");
        return all_[next_++];
    }
    double number() {
        const std::string given = word();
        std::size_t read = 0;
        double value = 0;
        // stod throws for text that is no number and for one out of range; both are logic errors.
        // `read` is then still 0, so the test below reports them as a mistake.
        try {
            value = std::stod(given, &read);
        } catch (const std::logic_error&) {
        }
        // The whole word must have been read: "12px" stops after 2 of 4 characters. The empty word
        // needs its own test, as 0 read equals its length, and isfinite refuses "inf" and "nan",
        // which stod accepts.
        if (read != given.size() || given.empty() || !std::isfinite(value)) throw mistake("not a number: " + given);
        return value;
    }
    // 0 is let through; a command that can't use it must test for that itself.
    double positive() {
        const double value = number();
        return value >= 0 ? value : throw mistake("less than 0");
    }
    engine::point place() {
        // Declared one after the other, so x is sure to be read before y; as arguments of one
        // function call their order would be open.
        const double x = number(), y = number();
        return {static_cast<float>(x), static_cast<float>(y)};
    }
    // Called after the last argument is read and before the command acts, so that a surplus word
    // stops it in time.
    void end() const {
        if (more()) throw mistake("one argument too many: " + all_[next_]);
    }

private:
    std::vector<std::string> all_;
    std::size_t next_ = 0;
};

// `arguments` is text for people, shown in the list of commands; how words are read is decided by
// the method alone, so both must be changed together.
struct driver::command {
    std::string_view name;
    json (driver::*answer)(words&);
    std::string_view arguments = "";
};

const driver::command driver::commands[] = {
    {"run", &driver::run, "MS"},
    {"touch", &driver::touch, "began|moved|ended|cancelled X Y [FINGER]"},
    {"tap", &driver::tap, "X Y"},
    {"drag", &driver::drag, "X1 Y1 X2 Y2 MS"},
    {"key", &driver::key, "NAME"},
    {"suspend", &driver::suspend, "[SECONDS]"},
    {"resume", &driver::resume},
    {"alert", &driver::alert, "BUTTON"},
    {"find", &driver::find, "NAME"},
    {"see", &driver::see, "NAME"},
    {"tree", &driver::tree, "[DEPTH]"},
    {"scene", &driver::scene, "[NAME VALUE]"},
    {"log", &driver::log, "[NAME]"},
    {"channels", &driver::channels},
    {"shot", &driver::shot, "FILE [SCALE]"},
    {"stats", &driver::stats},
    {"popup", &driver::popup, "NAME"},
    {"debug", &driver::debug, "NAME [ARGUMENTS]"},
    {"record", &driver::record, "[FILE]"},
    {"go", &driver::go, "SCENE"},
    {"quit", &driver::quit},
};

// Gives, for instance, "run MS, touch began|moved|ended|cancelled X Y [FINGER], …", in the order
// of the table.
std::string driver::all_commands() {
    std::string list;
    for (const auto& [name, answer, arguments] : commands) {
        list.append(list.empty() ? "" : ", ").append(name);
        if (!arguments.empty()) list.append(" ").append(arguments);
    }
    return list;
}

std::string driver::answer(const std::string& line) {
    json answer;
    try {
        words given(line);
        // An empty line has an empty name, which no command bears, so it is answered with the list
        // of commands.
        const std::string name = given.more() ? given.word() : "";
        const auto* found = std::ranges::find(commands, name, &command::name);
        if (found == std::end(commands)) throw mistake("no such command: " + name + "; there are " + all_commands());
        answer = (this->*found->answer)(given);
        // A method that returns {} gives null. The time is read after the command, so it includes
        // the steps the command took.
        if (answer.is_null()) answer = {{"time", std::lround(engine::clock::game_ms())}};
    } catch (const mistake& error) {
        answer = {{"error", error.what()}};
    }
    // All on one line. Bytes that aren't valid UTF-8, such as from a broken argument repeated in
    // an error, are replaced; by default dump() would throw on them.
    return answer.dump(-1, ' ', false, json::error_handler_t::replace);
}

bool driver::finished() const { return quit_ || engine::device::exit_requested(); }

// As a display of 60 Hz shows it.
void driver::step() {
    engine::loop::step();
    engine::loop::draw();
}

void driver::pass(double ms) {
    // Sums of step_ms may fall short of a whole step by a rounding error. Without this margin, a
    // request for three steps could run two.
    constexpr double rounding = 0.001;
    for (owed_ += ms; owed_ > engine::step_ms - rounding; owed_ -= engine::step_ms) {
        // Once the game has asked to exit, the time is used up without steps.
        if (!engine::device::exit_requested()) step();
    }
}

// Each phase gets a step of its own, so the game handles and draws it before the next one comes.
// This step comes on top of the time counted by pass().
void driver::finger(touch_phase phase, engine::point at, int finger) {
    engine::touch::finger(phase, finger, at.x, at.y);
    step();
}

json driver::run(words& given) {
    const double ms = given.positive();
    given.end();
    pass(ms);
    return {};
}

json driver::touch(words& given) {
    // In the order of engine::touch_phase, because the index found here is cast to it below.
    constexpr std::string_view phases[] = {"began", "moved", "ended", "cancelled"};
    const auto* phase = std::ranges::find(phases, given.word());
    if (phase == std::end(phases)) throw mistake("a touch is began, moved, ended or cancelled");
    const engine::point at = given.place();
    // Other numbers allow touches with several fingers at once; without one it is finger 1, as for
    // "tap" and "drag".
    const int number = given.more() ? static_cast<int>(given.positive()) : 1;
    given.end();
    finger(static_cast<touch_phase>(phase - phases), at, number);
    return {};
}

json driver::tap(words& given) {
    const engine::point at = given.place();
    given.end();
    finger(touch_phase::began, at);
    // With the steps for began and ended, a tap takes five steps.
    pass(3 * engine::step_ms);  // as long as a quick finger stays
    finger(touch_phase::ended, at);
    return {};
}

json driver::drag(words& given) {
    const engine::point from = given.place(), to = given.place();
    const double ms = given.positive();
    given.end();
    finger(touch_phase::began, from);
    // One move per step, so that the drag lasts about as long as asked: 100 ms make 6 moves, and
    // with began and ended 8 steps. At least one is made, so a drag of 0 ms still passes through
    // its target before the finger is lifted.
    const int moves = std::max(1, static_cast<int>(std::lround(ms / engine::step_ms)));
    for (int i = 1; i <= moves; ++i) {
        const float part = static_cast<float>(i) / static_cast<float>(moves);
        finger(touch_phase::moved, {from.x + (to.x - from.x) * part, from.y + (to.y - from.y) * part});
    }
    finger(touch_phase::ended, to);
    return {};
}

json driver::key(words& given) {
    const std::string name = given.word();
    given.end();
    // Pressed and released before the step, so the game gets both within the same one.
    engine::keys::press({name, true});
    engine::keys::press({name, false});
    step();
    return {};
}

json driver::suspend(words& given) {
    const double seconds = given.more() ? given.positive() : 0;
    given.end();
    engine::loop::suspend();
    // Only remembered here; resume() hands it to the engine as the time spent away. No time has to
    // pass for real.
    away_ = seconds;
    return {};
}

json driver::resume(words& given) {
    given.end();
    // Taking the seconds also sets them back to 0, so a later resume doesn't count the same
    // absence again.
    engine::loop::resume(std::exchange(away_, 0));
    return {};
}

json driver::alert(words& given) {
    const int button = static_cast<int>(given.positive());
    given.end();
    // Asked first, so that a missing alert and a wrong button get different errors.
    if (!engine::device::alert_shown()) throw mistake("no alert is shown");
    if (!engine::device::answer_alert(button)) throw mistake("the alert has no such answer");
    return {};
}

json driver::find(words& given) {
    const std::string name = given.word();
    given.end();
    return {{"objects", object_records::find(name)}};
}

// Scrolls the room to one of its things, and answers where that is then.
json driver::see(words& given) {
    const std::string name = given.word();
    given.end();
    const room_scene* scene = rooms::current();
    // Outside a room there is no scene to search, and the answer is the same mistake as for an
    // unknown thing.
    const room_item* thing = scene ? scene->wrapper()->room()->find(name) : nullptr;
    if (!thing) throw mistake("no such thing in a room: " + name);
    room_wrapper& view = *scene->wrapper();
    view.stop_slideout(true);  // it may be on its way elsewhere
    // The distance from the thing to the middle of the screen: with a width of 480 and a centre at
    // 700 the room moves by -460.
    view.move(engine::content_width / 2 - thing->content_bounds().centre().x);
    view.scroll_to(view.position());
    // Measured again after the move instead of taken to be the middle of the screen, so that the
    // answer can be used for a tap.
    const engine::point at = thing->content_bounds().centre();
    return {{"x", std::lround(at.x)}, {"y", std::lround(at.y)}};
}

json driver::tree(words& given) {
    const int depth = given.more() ? static_cast<int>(given.positive()) : any_depth;
    given.end();
    return object_records::tree(depth);
}

// "scene recipe_num 5" sets a variable first, as the scene before it would.
json driver::scene(words& given) {
    if (given.more()) {
        const std::string name = given.word(), text = given.word();
        // Parsed without exceptions: 5 becomes a number and true a boolean, while a word that
        // isn't JSON, such as winter, is kept as text.
        const json value = json::parse(text, nullptr, false);
        engine::scenes::set_variable(name, value.is_discarded() ? json(text) : value);
    }
    given.end();
    return {{"scene", engine::scenes::current()}, {"variables", engine::scenes::variables()}};
}

json driver::log(words& given) {
    const std::string name = given.more() ? given.word() : "";
    given.end();
    return {{"events", log_.take(name)}};
}

json driver::channels(words& given) {
    given.end();
    json playing = json::array();
    for (int channel = 1; channel <= engine::audio::channels; ++channel) {
        const engine::play_id id = engine::audio::on_channel(channel);
        // Channels on which nothing plays are left out, so the answer may be an empty array.
        if (!id) continue;
        playing.push_back({{"channel", channel},
                           {"name", engine::audio::file(id)},
                           {"volume", engine::audio::volume(id)},
                           {"position", engine::audio::position(id) / 1000}});
    }
    return {{"channels", playing}};
}

json driver::shot(words& given) {
    const std::string file = given.word();
    const double scale = given.more() ? given.number() : 1;
    given.end();
    // number() and not positive() reads the scale, as 0 must be refused too; this happens before
    // the file is touched.
    if (scale <= 0 || scale > 8) throw mistake("a scale lies above 0 and is at most 8");
    if (!engine::loop::save_screenshot(file, static_cast<float>(scale))) throw mistake("can't be written: " + file);
    return {};
}

// "record FILE" begins, "record" alone ends.
json driver::record(words& given) {
    const std::string file = given.more() ? given.word() : "";
    given.end();
    // The old recording ends before a new one is opened, so that two never run at once, even if
    // both name the same file.
    recording_.reset();
    if (!file.empty()) recording_ = std::make_unique<sound_recording>(file);
    if (recording_ && !recording_->writes()) throw mistake("can't be written: " + file);
    return {};
}

json driver::stats(words& given) {
    given.end();
    const auto now = engine::loop::measure();
    // To three decimals: 16.66667 becomes 16.667. step_ms is answered as an array of two, the
    // median first.
    const auto rounded = [](double value) { return std::round(value * 1000) / 1000; };
    return {{"time", std::lround(engine::clock::game_ms())},
            {"steps", now.steps},
            {"objects", now.objects},
            {"draw_calls", now.draw_calls},
            {"step_ms", {rounded(now.step_ms_median), rounded(now.step_ms_99)}},
            {"memory_mb", std::lround(now.memory_mb)},
            {"textures_mb", std::lround(now.textures_mb)},
            {"sounds_mb", std::lround(now.sounds_mb)}};
}

// With made-up offers; "popup settings".
json driver::popup(words& given) {
    const std::string kind = given.word();
    given.end();
    if (!popup_samples::show(kind)) throw mistake("no such popup: " + kind);
    return {};
}

// The developers' displays; "debug grid 40 40".
json driver::debug(words& given) {
    const std::string name = given.word();
    // Any word other than "off", or none, means on. The comma puts end() before the return, as in
    // the tools below, so surplus words are refused before a tool acts.
    const auto off = [&] {
        const bool is_off = given.more() && given.word() == "off";
        return given.end(), is_off;
    };
    const auto number = [&](double otherwise) { return static_cast<float>(given.more() ? given.number() : otherwise); };
    const auto object = [&]() -> engine::display_object& {
        const std::string wanted = given.word();
        if (auto* found = object_records::first(wanted)) return *found;
        throw mistake("no such object: " + wanted);
    };
    // Null leads to the usual answer with the time; a display that refused to show becomes an
    // error.
    const auto done = [](bool shown) { return shown ? json() : throw mistake("not in this build"); };
    // The lambdas read their own arguments, and just the one that is chosen runs, so building the
    // map touches neither the words nor the game.
    const std::map<std::string_view, std::function<json()>> tools = {
        {"memUsage", [&] { return given.end(), json{{"text", utils::memUsage()}}; }},
        {"monitorMem", [&] { return utils::monitorMem(off()), json(); }},
        {"displayMemUsage", [&] { return utils::displayMemUsage(off()), json(); }},
        {"list_timers", [&] { return given.end(), json{{"text", utils::list_timers()}}; }},
        {"grid", [&] {
             const float x = number(20), y = number(20);
             return given.end(), utils::grid(x, y), json();
         }},
        {"safe_frame", [&] { return given.end(), utils::safe_frame(), json(); }},
        {"screenshotButton", [&] { return given.end(), utils::screenshotButton(), json(); }},
        {"show_coords", [&] {
             auto& shown = object();
             return given.end(), done(utils::show_coords(shown));
         }},
        {"show_debug_scrollbar", [&] {
             auto& changed = object();
             const std::string key = given.word();
             // Two numbers in a row are what place() reads, so it serves for the limits as well.
             const auto [min, max] = given.place();
             return given.end(), done(utils::show_debug_scrollbar(changed, key, min, max));
         }},
        {"create_polygon", [&] {
             const std::string file = given.more() ? given.word() : "";
             return given.end(), utils::create_polygon({.terminal = true, .filename = file}), json();
         }},
        {"gdpr_settings_button", [&] { return given.end(), lib_cmp::init({.settings_button = true}), json(); }},
        {"give_potions", [&] { return given.end(), cheats::give_potions(), json(); }},
        {"simulateAds", [&] { return done(!off() ? utils::simulateAds() : (utils::removeSimulateAds(), true)); }},
    };
    const auto tool = tools.find(name);
    if (tool == tools.end()) throw mistake("no such display: " + name);
    return tool->second();
}

// As a door leads there; answers once the loading screen is gone. The present scene is opened anew.
json driver::go(words& given) {
    const std::string wanted = given.word();
    given.end();
    if (!engine::scenes::defined(wanted)) throw mistake("no such scene: " + wanted);
    const auto wait_while = [this](auto&& going_on) {
        // One minute of game time at 60 steps a second. After that the wait gives up, and the
        // tests behind it decide what is reported.
        constexpr int patience = 60 * 60;  // steps
        for (int i = 0; i < patience && going_on(); ++i) pass(engine::step_ms);
    };
    // Noted before the wait, since afterwards a scene has been entered and the difference is lost.
    const bool begins = engine::scenes::current().empty();
    // A change begun earlier, or the start of the game, must be over before another scene is asked
    // for.
    wait_while([] { return engine::scenes::current().empty() || is_scene_changing(); });
    if (engine::scenes::current().empty()) throw mistake("the game hasn't begun: it asks something first");
    if (begins && engine::scenes::current() == wanted) return {};  // the game leads there by itself
    lib_ui::gotoScene_with_loading(wanted);
    // Steps go on until the change is over, so the next command meets the finished scene.
    wait_while(is_scene_changing);
    if (engine::scenes::current() != wanted) throw mistake("can't be entered: " + engine::last_error());
    return {};
}

json driver::quit(words& given) {
    given.end();
    // Just a mark: this command is still answered, and finished() then reports true.
    quit_ = true;
    return {};
}
