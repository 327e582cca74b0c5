// Every skeleton of the resources with the clips that lie beside it: what a clip names must exist.
#include <filesystem>

#include <gtest/gtest.h>

#include "engine/files.hpp"
#include "game/display/spine_kardon.hpp"
#include "tests/paths.hpp"

namespace fs = std::filesystem;

namespace {

// "a/b_skeleton" of "…/a/b_skeleton.json"
std::string resource(const fs::path& file) { return fs::relative(file, paths::resources).replace_extension().string(); }

// Looks for each name in all skins of the figure, because a clip may be played with any of them.
// It is enough if one has the attachment in that slot; an empty name passes without a search.
void expect_names(const skeletal::skeleton_data& figure, const skeletal::clip& clip) {
    for (const auto& line : clip.attachment_lines) {
        for (const std::string& name : line.names) {
            const bool known = name.empty() || std::ranges::any_of(figure.skins, [&](const auto& skin) {
                return skin->find(line.slot, name) != nullptr;
            });
            EXPECT_TRUE(known) << clip.name << " shows \"" << name << "\" in slot " << figure.slots[line.slot].name;
        }
    }
}

TEST(figures, have_what_their_clips_name) {
    engine::files::use(engine::files::folder::resources, paths::resources);
    int clips = 0;
    for (const auto& entry : fs::recursive_directory_iterator(paths::resources + "/images")) {
        std::string path = resource(entry.path());
        if (!path.ends_with("_skeleton") || entry.is_directory()) continue;
        SCOPED_TRACE(path);
        // Cuts off the 8 letters of "skeleton", so "a/b_skeleton" leads to "a/b_atlas".
        auto atlas = spine_kardon::texture_atlas(path.substr(0, path.size() - 8) + "atlas");
        auto reader = std::make_shared<skeletal::skeleton_json>(atlas);
        auto figure = spine_kardon::read_skeleton(*reader, path);
        const fs::path folder = entry.path().parent_path() / "animations";
        if (!fs::exists(folder)) continue;
        for (const auto& file : fs::directory_iterator(folder)) {
            const std::string name = resource(file.path());
            // Reading adds the clip to the end of the figure's list, which is why the next line
            // checks `back()`.
            reader->readAnimation(engine::files::data(name + ".json"), name, *figure);
            expect_names(*figure, *figure->animations.back());
            ++clips;
        }
    }
    // Without this the test would pass on a folder in which it found no clips at all.
    EXPECT_GT(clips, 0);
}

}  // namespace
