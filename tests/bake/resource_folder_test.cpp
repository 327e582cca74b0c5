// The bake deletes what has become superfluous, but nothing that isn't its own.
#include "tools/bake/resource_folder.hpp"

#include <gmock/gmock.h>

#include "tools/bake/files.hpp"

namespace {

namespace fs = std::filesystem;
using bake::resource_folder;

TEST(a_resource_folder, is_new_empty_or_holds_an_earlier_bake) {
    const fs::path around = fs::path(testing::TempDir()) / "a_resource_folder", folder = around / "resources";
    fs::remove_all(around);
    resource_folder(folder).put_text("data/fish.json", "{}");
    bake::write(folder / "kite.svg", "<svg/>");  // somebody's own, in a copy perhaps
    // This object has put nothing, so the file from the bake before is superfluous. The kite was
    // written past the bake and stays.
    resource_folder(folder).remove_others();
    EXPECT_FALSE(fs::exists(folder / "data/fish.json"));
    EXPECT_TRUE(fs::exists(folder / "kite.svg"));

    // Without its list the folder is neither new nor empty nor known as a bake, and is refused.
    fs::remove(folder / ".baked");
    EXPECT_THROW(resource_folder{folder}, std::runtime_error);
    EXPECT_THROW(resource_folder{""}, std::runtime_error);

    // An inputs file beside the folder is accepted in place of the list. Nothing then tells the
    // bake's files from others, and the kite goes too.
    bake::write(around / "resources.inputs", "");  // as bakes were before they had a list
    resource_folder(folder).remove_others();
    EXPECT_FALSE(fs::exists(folder / "kite.svg"));
    fs::remove_all(around);
}

TEST(a_resource_folder, tells_when_two_clips_have_one_name) {
    const fs::path around = fs::path(testing::TempDir()) / "two_clips";
    fs::remove_all(around);
    // Both folders get a clips/nod.json, with different text. The first `put_all` goes through,
    // and the second meets the name again.
    for (const char* book : {"random", "music"}) bake::write(around / book / "clips/nod.json", book);
    resource_folder resources(around / "resources");
    resources.put_all(around / "random");
    EXPECT_THROW(resources.put_all(around / "music"), std::runtime_error);
    fs::remove_all(around);
}

}  // namespace
