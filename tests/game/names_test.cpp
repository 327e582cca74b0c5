// Whatever code or data name exists: pictures, sounds, texts, clips, kinds of items.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <iterator>
#include <regex>
#include <set>

#include "engine/files.hpp"
#include "game/frame/sounds.hpp"
#include "game/rooms/item_records.hpp"
#include "tests/paths.hpp"

namespace {

namespace fs = std::filesystem;
using engine::json;

// Stream buffer iterators keep spaces and line ends, which formatted reading would skip. A file
// that can't be opened gives an empty text and no error.
std::string read(const fs::path& file) {
    std::ifstream in(file);
    return {std::istreambuf_iterator<char>(in), {}};
}

// Each test brings a pattern and a list of what exists, and the two walkers bring the names. Only
// names written out as literals are found. Misses are reported with EXPECT, so one run lists them
// all.
class names : public testing::Test {
protected:
    // The folder must be known before a test asks engine::files for data.
    names() { engine::files::use(engine::files::folder::resources, paths::resources); }

    using check = std::function<void(const std::string& name, const std::string& more)>;

    // Calls `check` with the two groups of each match in the game's code.
    static void in_code(const char* pattern, const check& check) {
        const std::regex expression(pattern);
        for (const auto& entry : fs::recursive_directory_iterator(fs::path(paths::sources) / "game")) {
            if (entry.path().extension() != ".cpp" && entry.path().extension() != ".hpp") continue;
            SCOPED_TRACE(entry.path());
            // Line comments are cut out first, so that a name in a disabled line isn't asked for.
            // The result needs a variable of its own, because the matches point into it.
            const std::string text = std::regex_replace(read(entry.path()), std::regex("//[^\n]*"), "");
            // size() counts the whole match too, so more than 2 means that the pattern has a
            // second group. A group that took no part in the match gives "".
            for (std::sregex_iterator found(text.begin(), text.end(), expression), end; found != end; ++found)
                check((*found)[1], found->size() > 2 ? (*found)[2].str() : "");
        }
    }

    // Calls `check` with each text in the data files and the key that it stands under.
    static void in_data(const check& check) {
        // A std::function, since a lambda can't call itself by name.
        const std::function<void(const json&, const std::string&)> look = [&](const json& value,
                                                                              const std::string& key) {
            if (value.is_string()) check(value, key);
            // For a plain value items() yields the value itself, so without the test for a
            // structure this would never end. Entries of an array keep the array's key:
            // {"drop_sound": ["a", "b"]} gives "a" and "b", both under "drop_sound".
            for (const auto& [inner, entry] : value.items())
                if (value.is_structured()) look(entry, value.is_object() ? inner : key);
        };
        for (const auto& entry : fs::recursive_directory_iterator(fs::path(paths::sources) / "data")) {
            if (entry.path().extension() != ".json") continue;
            SCOPED_TRACE(entry.path());
            look(json::parse(read(entry.path())), "");
        }
    }
};

TEST_F(names, of_pictures_exist) {
    const json& pictures = engine::files::data("pictures.json").at("pictures");
    const check check = [&](const std::string& name, const std::string&) {
        // The data walker brings texts of every sort. Past this line a name has at least four
        // characters, so name[0] exists.
        if (!name.ends_with(".png")) return;
        // A name may be put together: then its end must be that of a picture.
        const bool is_file = std::isalpha(static_cast<unsigned char>(name[0]));
        // "star.png" must follow a slash, so "big_star.png" doesn't satisfy it. "_3.png" begins
        // with no letter, is taken as the end of a longer name, and fits any picture that ends so.
        const auto fits = [&](const auto& picture) { return picture.key().ends_with(is_file ? "/" + name : name); };
        // A full path is found by its key at once. Only the others need the walk through all
        // pictures.
        bool found = pictures.contains(name);
        for (auto picture = pictures.begin(); !found && picture != pictures.end(); ++picture) found = fits(picture);
        EXPECT_TRUE(found) << "no picture " << name;
    };
    // The pattern contains a bracket followed by a quote, which would end a plain raw string;
    // hence the delimiter "re".
    in_code(R"re("([^"\s]*\.png)")re", check);
    in_data(check);
}

TEST_F(names, of_sounds_exist) {
    const std::set<std::string> meant_to_be_absent = {"", "no_music", "snd_generic"};
    const auto check = [&](const std::string& name) {
        EXPECT_TRUE(meant_to_be_absent.contains(name) || sounds::find(name)) << "no sound " << name;
    };
    // One simple argument may stand before the name, as in play_sound(room->voice, "x"). A comma
    // or bracket must follow the closing quote, so a name continued with + is passed over.
    in_code(R"re((?:play_sound|play_full_sound|bg_music|ambient_sound)\((?:[\w.>-]+, )?"(\w+)"[,)])re",
            [&](const std::string& name, const std::string&) { check(name); });
    // In data a sound stands under a key that says so: "drop_sound", "ambient_music".
    in_data([&](const std::string& name, const std::string& key) {
        if (key.ends_with("_sound") || key == "sound" || key == "ambient_music") check(name);
    });
}

// "event: 37 animal_peekaboo": every hero has a voice for it.
TEST_F(names, of_spoken_words_exist_for_every_hero) {
    const json& events = engine::files::data("sfx/sounds.json").at("events");
    // The group keeps the underscore: "animal_peekaboo" gives "_peekaboo". A digit after the
    // underscore, as in "animal_1", doesn't match.
    const std::regex word(R"(\banimal(_[a-z]\w*))");
    for (const auto& entry : fs::directory_iterator(fs::path(paths::sources) / "art/motion")) {
        if (entry.path().extension() != ".clips") continue;
        const std::string book = read(entry.path());
        for (std::sregex_iterator found(book.begin(), book.end(), word), end; found != end; ++found) {
            // Eleven names for each word, from "a_peekaboo" to "k_peekaboo". A hero with a further
            // letter needs this range extended.
            for (char hero = 'a'; hero <= 'k'; ++hero)
                EXPECT_TRUE(events.contains(hero + found->str(1))) << "no sound " << hero << found->str(1);
        }
    }
}

TEST_F(names, of_texts_exist) {
    const json& texts = engine::files::data("languages/language_eng.json");
    in_code(R"re(get_text\("(\w+)"(?:, "(\w*)")?)re", [&](const std::string& key, const std::string& group) {
        // get_text("yes") looks at the top level, get_text("yes", "shop") inside "shop". The group
        // is tested first because [] on a constant json may not be given a missing key.
        EXPECT_TRUE(group.empty() ? texts.contains(key) : texts.contains(group) && texts[group].contains(key))
            << "no text " << key << " " << group;
    });
}

TEST_F(names, of_clips_exist) {
    std::set<std::string> clips;
    // Only the stem counts, not which folder it lies in: animations/anim_wave.json anywhere under
    // images answers for a clip called "wave".
    for (const auto& entry : fs::recursive_directory_iterator(fs::path(paths::resources) / "images"))
        if (entry.path().parent_path().filename() == "animations") clips.insert(entry.path().stem());
    in_code(R"re(AnimationByName\(\w+, "(\w+)")re", [&](const std::string& name, const std::string&) {
        EXPECT_TRUE(clips.contains("anim_" + name)) << "no clip " << name;
    });
}

TEST_F(names, of_items_in_rooms_exist) {
    for (const auto& room : fs::directory_iterator(fs::path(paths::sources) / "data/rooms")) {
        if (!fs::exists(room.path() / "layout.json")) continue;
        const std::string name = room.path().filename();
        const json layout = json::parse(read(room.path() / "layout.json"));
        for (const json& record : layout.at("room_items_def")) {
            const auto item = record.get<item_placement>();
            // A record without a def takes its kinds from the definitions under the room's own
            // name.
            EXPECT_TRUE(item_definitions::of(item.def.empty() ? name : item.def).knows(item.id))
                << name << ": no kind " << item.id;
        }
    }
}

}  // namespace
