/*
 * Runs the search for unread keys over the real project, which must have none, and over a small
 * made-up one, whose exact complaints are compared.
 */
#include "tools/bake/unread_keys.hpp"

#include <gmock/gmock.h>
#include <unistd.h>

#include <fstream>

#include "tests/paths.hpp"

namespace {

namespace fs = std::filesystem;

TEST(tables_of_rooms, say_nothing_that_nobody_reads) {
    EXPECT_THAT(bake::unread_keys(paths::sources), testing::IsEmpty());
}

TEST(tables_of_rooms, are_told_what_is_misspelled) {
    const fs::path project = fs::temp_directory_path() / ("unread_keys_" + std::to_string(getpid()));
    const auto write = [&](const fs::path& file, const char* text) {
        fs::create_directories((project / file).parent_path());
        // The stream is a temporary, so the file is closed and complete when the statement ends.
        std::ofstream(project / file) << text;
    };
    // is_movable stands in a comment and busy in a mere declaration; neither counts as reading. x
    // in RECORD_FIELDS does.
    write("game/rooms/item.hpp", "RECORD_FIELDS(is_moveable, x); // \"is_movable\"\nbool busy; read(\"properties\", \"name\");");
    // This makes tail a known property of kite, but not a key of its entry in a layout.
    write("game/items/hall/kite.cpp", "kite.value(\"tail\", 0), \"room_items_def\"");
    write("data/rooms/hall/items.json",
          R"({"kite": {"properties": {"is_movable": true, "tail": 3}}, "cup": {"x": 1, "busy": true}})");
    write("data/rooms/gym/layout.json", R"({"name": 1, "room_items_def": [{"name": "kite", "tail": 3, "x": 7}]})");
    EXPECT_THAT(bake::unread_keys(project), testing::UnorderedElementsAre(
        "data/rooms/hall/items.json: kite: properties: is_movable: nobody reads it",
        "data/rooms/hall/items.json: cup: busy: nobody reads it",
        "data/rooms/gym/layout.json: room_items_def: nobody reads it",
        "data/rooms/gym/layout.json: kite: tail: nobody reads it"));
    fs::remove_all(project);
}

}  // namespace
