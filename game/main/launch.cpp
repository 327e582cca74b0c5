/*
 * Turns a command line into the settings of the engine and the game, then brings up the game's
 * parts. The constructor fills in default folders, `read` lets the options replace them and loads
 * the settings, and `start` hands the result to the engine before the parts are loaded. So `read`
 * has to come before `start`, and a message from it means that the launch is incomplete.
 */
#include "game/main/launch.hpp"

#include <cstdlib>
#include <ctime>
#include <iomanip>
#include <map>
#include <sstream>

#include "engine/files.hpp"
#include "game/collections/load.hpp"
#include "game/devtools/load.hpp"
#include "game/display/load.hpp"
#include "game/frame/def_languages.hpp"
#include "game/frame/start_up.hpp"
#include "game/heroes/load.hpp"
#include "game/items/load.hpp"
#include "game/lib_ads/load.hpp"
#include "game/minigames/load.hpp"
#include "game/minis/load.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/particles/load.hpp"
#include "game/rooms/load.hpp"
#include "game/services/load.hpp"
#include "game/tables/tables.hpp"
#include "game/ui/load.hpp"

namespace fs = std::filesystem;

namespace {

// "1136x640" or "44,0,44,21": as many numbers as asked for, and nothing else.
template <std::size_t Count>
bool read_numbers(const std::string& text, char between, float (&numbers)[Count]) {
    std::istringstream stream(text);
    for (std::size_t i = 0; i < Count; ++i) {
        char separator = 0;
        // No separator is expected before the first number; a wrong or missing one later refuses
        // the whole text.
        if (i > 0 && (!(stream >> separator) || separator != between)) return false;
        // Zero is let through here, and an option that can't use it tests for that itself.
        if (!(stream >> numbers[i]) || numbers[i] < 0) return false;
    }
    // Anything left over refuses the text, so "1136x640px" doesn't pass.
    return stream.peek() == std::istringstream::traits_type::eof();
}

bool read_time(const std::string& text, std::optional<std::int64_t>& seconds) {
    std::tm fields{};
    std::istringstream stream(text);
    stream >> std::get_time(&fields, "%Y-%m-%dT%H:%M:%S");
    // Lets `mktime` find out whether summer time applies on that day; the text is taken as local
    // time.
    fields.tm_isdst = -1;
    // A text that doesn't fit leaves the value as it was.
    if (!stream.fail()) seconds = std::mktime(&fields);
    return !stream.fail();
}

// An option with a value, or a switch without one.
struct option {
    // Decides whether `read` takes the next word of the command line too. An empty `help` keeps
    // the option out of the help text.
    bool has_value;
    std::function<bool(launch&, const std::string& value)> read;  // false: the value doesn't fit
    const char *value = "", *help = "";                           // for players; developers have the rest
};

const std::map<std::string, option>& options() {
    // Built at the first call. The map sorts by name, and the help lists the options in that
    // order.
    static const std::map<std::string, option> all = {
        {"--documents", {true, [](launch& to, const std::string& value) {
            to.engine.documents = value;
            return !value.empty();
        }, "FOLDER", "plays another child's game, which is saved in that folder"}},
        {"--store", {true, [](launch& to, const std::string& value) {
            to.settings.store = value;
            return !value.empty();
        }}},
        {"--screen", {true, [](launch& to, const std::string& value) {
            float size[2];
            // Sizes are cut to whole numbers below, so anything under 1 would become 0.
            if (!read_numbers(value, 'x', size) || size[0] < 1 || size[1] < 1) return false;
            to.engine.width = static_cast<int>(size[0]), to.engine.height = static_cast<int>(size[1]);
            // An assignment, not a comparison: it sets the flag and reports success by its value.
            return to.engine.own_size = true;
        }}},
        {"--safe-area", {true, [](launch& to, const std::string& value) {
            float edges[4];
            if (!read_numbers(value, ',', edges)) return false;
            to.engine.safe_area = {edges[0], edges[1], edges[2], edges[3]};
            return true;
        }}},
        {"--time", {true, [](launch& to, const std::string& value) { return read_time(value, to.engine.calendar); }}},
        {"--seed", {true, [](launch& to, const std::string& value) {
            std::istringstream stream(value);
            std::uint32_t seed = 0;
            // The end must be reached right after the digits: "12a" is refused, and so is
            // 4294967296, which doesn't fit into 32 bits.
            if (!(stream >> seed) || !stream.eof()) return false;
            to.engine.seed = seed;
            return true;
        }}},
        {"--language", {true, [](launch& to, const std::string& value) {
            to.engine.locale = value;
            return language_of(value) != 0;
        }, "CODE", "begins a new game in that language, such as \"de\""}},
        {"--set", {true, [](launch& to, const std::string& value) {
            // Only the first sign divides: "a=b=c" sets a to "b=c", and "a=" sets it to nothing. A
            // repeated name keeps its last value.
            const auto equals = value.find('=');
            if (equals == value.npos || equals == 0) return false;
            to.settings.set[value.substr(0, equals)] = value.substr(equals + 1);
            return true;
        }}},
        {"--debug", {false, [](launch& to, const std::string&) { return to.settings.debug = true; }}},
        {"--simulator", {false, [](launch& to, const std::string&) { return to.engine.simulator = true; }}},
        {"--full-screen", {false, [](launch& to, const std::string&) { return to.engine.full_screen = true; },
                           "", "fills the whole screen"}},
        {"--help", {false, [](launch& to, const std::string&) { return to.help = true; }, "", "shows this"}},
    };
    return all;
}

fs::path home_folder(const char* variable, const char* otherwise) {
    // A variable that is set but empty counts as missing. With XDG_DATA_HOME at "/data" the folder
    // is "/data/zenko_school"; without it, ".local/share/zenko_school" in the home folder.
    if (const char* set = std::getenv(variable); set && *set) return fs::path(set) / "zenko_school";
    const char* home = std::getenv("HOME");
    // Without HOME it falls back to the current folder.
    return fs::path(home ? home : ".") / otherwise / "zenko_school";
}

}  // namespace

launch::launch() {
    // Found through the running program's own path, so the game can be started from any folder.
    // This throws where the link can't be read.
    engine.resources = fs::read_symlink("/proc/self/exe").parent_path() / "resources";
    engine.documents = home_folder("XDG_DATA_HOME", ".local/share");
    engine.caches = home_folder("XDG_CACHE_HOME", ".cache");
    engine.temporary = fs::temp_directory_path() / "zenko_school";
}

// Returns an empty string on success, else a message about the first thing that is wrong. Options
// before that one have already taken effect.
std::string launch::read(const std::vector<std::string>& given) {
    engine::files::use(engine::files::folder::resources, engine.resources);
    for (auto next = given.begin(); next != given.end(); ++next) {
        const auto found = options().find(*next);
        if (found == options().end()) return "no such option: " + *next;
        const bool has_value = found->second.has_value;
        // Tested before the step below, which would otherwise run past the end.
        if (has_value && next + 1 == given.end()) return *next + " needs a value";
        // Moves on to the value, so the loop doesn't take it for an option. Whatever stands there
        // is taken: after "--store", even "--debug" is a value.
        const std::string value = has_value ? *++next : "";
        if (!found->second.read(*this, value)) return found->first + " can't be \"" + value + "\"";
    }
    try {
        // Only after the loop, when the store and every "--set" are known, in whatever order they
        // were given.
        load_settings(settings);
    } catch (const std::invalid_argument& wrong) {
        return wrong.what();
    }
    return "";
}

// Names the documents folder in use, so it should be called after `read`, which may change it.
std::string launch::help_text() const {
    std::ostringstream text;
    text << tavrin_settings.appName << ": a school to play in, for children from three years on.\n\n";
    // Name and value are padded together to 22 characters: "--documents FOLDER" has 18, and 4
    // spaces follow.
    for (const auto& [name, option] : options())
        if (*option.help) text << "  " << std::left << std::setw(22) << name + ' ' + option.value << option.help << '\n';
    text << "\nF11      full screen, and back to the window\n"
            "Escape   back; in the hall: leaves the game\n\n"
            "The game saves by itself, in " << fs::absolute(engine.documents).lexically_normal().string() << '\n';
    return text.str();
}

// Each folder offers its services to those before it.
void launch::start() {
    // Has to be set before the engine starts, since it is handed over with the other engine
    // settings.
    engine.title = tavrin_settings.appName;
    engine::loop::start(engine);
    display::load();
    ui::load();
    rooms::load();
    heroes::load();
    lib_popups::load();
    particles::load();
    items::load();
    minis::load();
    minigames::load();
    collections::load();
    lib_ads::load();
    online::load();
    devtools::load();
    tables::mend();
    // Comes last, when all the parts above have been loaded.
    start_up::begin(settings);
}
