// Every sound that code or data name exists.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <regex>

#include "engine/files.hpp"
#include "game/frame/sounds.hpp"
#include "tests/paths.hpp"

namespace {

namespace fs = std::filesystem;

// Names that may be used with no sound behind them: bg_music, for one, takes "no_music" to end the
// tracks.
const std::set<std::string> meant_to_be_absent = {"no_music", "snd_generic"};

std::string read(const fs::path& file) {
    std::ifstream in(file);
    return {std::istreambuf_iterator<char>(in), {}};
}

void check(const fs::path& file, const std::string& name) {
    if (name.empty() || meant_to_be_absent.contains(name)) return;
    EXPECT_TRUE(sounds::find(name)) << name << ", named in " << file;
}

TEST(sound_names, in_the_code_exist) {
    engine::files::use(engine::files::folder::resources, paths::resources);
    // Finds a literal name as the first argument, or as the second after a plain one:
    // play_full_sound(full, "button_sound") gives button_sound. It also matches inside longer
    // names such as stop_play_sound. A comma or bracket must follow the quote, so a literal joined
    // with + is left out.
    const std::regex call(R"re((?:play_sound|play_full_sound|bg_music|ambient_sound)\((?:[\w.>-]+, )?"(\w+)"[,)])re");
    for (const auto& entry : fs::recursive_directory_iterator(fs::path(paths::sources) / "game")) {
        if (entry.path().extension() != ".cpp" && entry.path().extension() != ".hpp") continue;
        // Needs a name of its own: the matches below point into this string and it must outlive
        // them.
        const auto text = read(entry.path());
        for (std::sregex_iterator found(text.begin(), text.end(), call), end; found != end; ++found) {
            check(entry.path(), (*found)[1]);
        }
    }
}

// In data a sound stands under a key that says so: "drop_sound", "ambient_music"; a name, or a list of them.
void check_record(const fs::path& file, const engine::json& record) {
    for (const auto& [key, value] : record.items()) {
        // Goes down whatever the key is, into lists as well. Strings in a list are skipped on that
        // way, because their parent is no object, and are checked just below, where the list's key
        // is known.
        if (value.is_structured()) check_record(file, value);
        if (!record.is_object() || !(key.ends_with("_sound") || key == "sound" || key == "ambient_music")) continue;
        if (value.is_string()) check(file, value);
        if (value.is_array()) {
            for (const auto& name : value) check(file, name);
        }
    }
}

TEST(sound_names, in_the_data_exist) {
    engine::files::use(engine::files::folder::resources, paths::resources);
    for (const auto& entry : fs::recursive_directory_iterator(fs::path(paths::sources) / "data")) {
        if (entry.path().extension() == ".json") check_record(entry.path(), engine::json::parse(read(entry.path())));
    }
}

}  // namespace
