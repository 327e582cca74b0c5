// The development check of the sound files: which are missing, and which nobody can play.
#include <filesystem>
#include <set>

#include "engine/device.hpp"
#include "engine/files.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace {

void say(const std::string& line) { utils::print_debug("SOUNDS", line); }

void title(const std::string& text) {
    say("--------------------");
    say(text);
}

}  // namespace

void sounds::check_sounds() {
    // Elsewhere than in the simulator or without the debug switch nothing is walked or reported.
    if (!tavrin_settings.debug || !engine::device::simulator()) return;
    title("CHECKING SOUND FILES");
    std::set<std::string> unused;
    // Paths are taken relative to the folder above "sfx", so a file there reads "sfx/a.ogg", the
    // form in which a definition's filename is looked up below.
    const auto root = engine::files::path(engine::files::folder::resources, "sfx").parent_path();
    for (const auto& entry : std::filesystem::recursive_directory_iterator(root / "sfx")) {
        const auto path = entry.path().lexically_relative(root).string();
        // The recursive walk yields folders as well, and the list of definitions lies among the
        // sounds without being one.
        if (!entry.is_regular_file() || path == "sfx/sounds.json") continue;
        if (entry.path().extension() == ".ogg") unused.insert(path);
        else say("ERROR: WRONG FILE EXTENSION FOR " + path);
    }
    title("CHECKING MISING SOUNDS");
    for (const auto& [name, def] : sounds_def()) {
        // One call both tests and crosses off: erase answers 0 when no .ogg has that path, and
        // what is left after the loop belongs to no definition.
        if (!unused.erase(def.filename)) say("ERROR: MISSING SOUND FOR " + name + " " + def.filename);
    }
    title("CHECKING SOUNDS NOT IN USE");
    for (const auto& path : unused) say("WARNING: DELETE FILES " + path);
    title("CHECK FINISHED");
}
