// What authors of drawings and clips are told before anything is made of their tables.
#include "tools/bake/tables.hpp"

#include <gmock/gmock.h>
#include <unistd.h>

#include "tests/paths.hpp"
#include "tools/bake/clips.hpp"

namespace {

namespace fs = std::filesystem;
using bake::json;
using testing::ThrowsMessage;

// A project of its own, with the description of the real one.
class a_project : public testing::Test {
protected:
    // check_tables takes no path, so the project must be the working directory before files are
    // written by relative names.
    a_project() {
        fs::create_directories(folder_);
        fs::current_path(folder_);
        bake::write("data/tables.json", bake::read(fs::path(paths::sources) / "data/tables.json"));
        bake::write("art/palette.json",
                    R"({"teal": {"base": "#fff", "shade": "#fff", "light": "#fff", "contour": "#fff"}})");
        const bake::json described = bake::read_json("data/tables.json");
        // "[0]" holds one element, so no listed table is missing or empty and a fresh project
        // passes check_tables.
        for (const auto& [file, shape] : described.at("files").items()) bake::write(file, "[0]");
        for (const char* table : {"hall/items.json", "hall/layout.json", "common/items.json"})
            bake::write(fs::path("data/rooms") / table, "[0]");
    }
    // Leaves the folder before removing it; otherwise the next test would take its before_ from a
    // directory that is gone.
    ~a_project() override {
        fs::current_path(before_);
        fs::remove_all(folder_);
    }

private:
    // before_ is initialised ahead of the constructor's body, so it still holds the old working
    // directory. The process number keeps simultaneous runs in separate folders.
    const fs::path before_ = fs::current_path(), folder_ = fs::path(testing::TempDir()) / ("a_project_" + std::to_string(getpid()));
};

TEST_F(a_project, is_told_each_mistake_with_file_entry_and_key) {
    EXPECT_NO_THROW(bake::check_tables());
    bake::write("art/heroes/skins.json", R"({"rig": "x.clips", "points": 1, "skeletons": [], "held": {
        "hold_kite": {"drawing": "kite", "size": "0.8"}, "hold_ball": {"drawing": "ball", "colors": {"rim": "teal"}}}})");
    bake::write("art/rooms/hall/chair.json", R"({"skins": {"sea": {"seat": "teel"}}})");
    bake::write("art/rooms/hall/rug.svg", R"(<svg><path class="cloth-shade"/></svg>)");
    bake::write("art/rooms/hall/rug.json", R"({"skins": {"sea": {"clot": "teal"}}})");
    // One exception has to carry all four messages; their order is left open.
    EXPECT_THAT(
        bake::check_tables,
        ThrowsMessage<std::runtime_error>(testing::AllOf(
            testing::HasSubstr("art/heroes/skins.json: held: hold_kite: size: \"0.8\" is no number"),
            testing::HasSubstr("art/rooms/hall/rug.json: skins: sea: the drawing has no class clot"),
            testing::HasSubstr("held: hold_ball: colors: data/tables.json doesn't list it; did you mean colours?"),
            testing::HasSubstr("art/rooms/hall/chair.json: skins: sea: seat: art/palette.json has no \"teel\""))));
}

TEST_F(a_project, has_all_tables) {
    fs::remove("data/rooms/hall/layout.json");
    fs::remove("data/album.json");
    bake::write("data/rooms/hall/items.json", "{}");
    // The whole text is compared: lines come in order of path, not of the changes above, and no
    // further table may be named.
    EXPECT_THAT(bake::check_tables, ThrowsMessage<std::runtime_error>("data/album.json is missing\n"
                                                                      "data/rooms/hall/items.json is empty\n"
                                                                      "data/rooms/hall/layout.json is missing"));
}

TEST_F(a_project, has_no_two_entries_of_one_name) {
    bake::write("items.json", R"({"kite": {"parts": [{"name": "tail"}, {"name": "bow"}]}, "ball": {}, "kite": {}})");
    EXPECT_THAT([] { bake::read_json("items.json"); },
                ThrowsMessage<std::runtime_error>("items.json: kite stands there twice"));
    // Both x keys belong to one object, though "at" stands between them; the x of ball doesn't
    // count. The message names the list entry by its "name", not by its index.
    bake::write("layout.json",
                R"({"items": [{"name": "ball", "x": 1}, {"name": "kite", "x": 1, "at": {"y": 1}, "x": 2}]})");
    EXPECT_THAT([] { bake::read_json("layout.json"); },
                ThrowsMessage<std::runtime_error>("layout.json: items: kite: x stands there twice"));
}

TEST_F(a_project, has_clips_whose_events_are_heard) {
    bake::write("sfx/sounds.json", R"({"events": {"bounce": [], "a_giggle": []}})");
    // Each event comes with the place where it stands, which opens the message. "." is the
    // project's folder, where sounds.json was just written.
    const auto check = [](const char* event) { bake::check_events({{{"events", {{event, "x.clips:7"}}}}}, "."); };
    // giggle and animal_giggle pass with a_giggle alone in the list, and drop_object passes with
    // no entry like it.
    for (const char* event : {"bounce", "giggle", "animal_giggle", "drop_object"})
        EXPECT_NO_THROW(check(event)) << event;
    EXPECT_THAT([&] { check("animal_gigle"); },
                ThrowsMessage<std::runtime_error>("x.clips:7: there is no sound 'animal_gigle'"));
}

}  // namespace
