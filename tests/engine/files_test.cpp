/*
 * Tests how the engine reads, writes and keeps files, using real files below a temporary folder
 * named after the process. One fixture points the documents folder there, collects the reported
 * errors and deletes everything at the end. A second one builds on it for content that is kept in
 * memory and written later: it looks at the disk, spoils files and plays a restart. The tests
 * compare what the engine answers with what the disk holds, so finish_writing has to come before a
 * look at the disk.
 */
#include "engine/files.hpp"

#include <unistd.h>

#include <fstream>

#include "engine/guard.hpp"
#include "tests/engine/stepping.hpp"

using namespace engine;
using files::folder;

namespace {

class files_of_the_game : public testing::Test {
protected:
    files_of_the_game() : root(std::filesystem::temp_directory_path() / ("files_test_" + std::to_string(getpid()))) {
        files::use(folder::documents, root / "documents");
        set_error_listener([this](const error_report& report) { errors.push_back(report.message); return true; });
    }
    // The listener reaches errors through this, so it is taken away before the members are
    // destroyed.
    ~files_of_the_game() override {
        set_error_listener({});
        std::filesystem::remove_all(root);
    }
    std::filesystem::path root;
    other_resources resources{root / "resources"};
    std::vector<std::string> errors;
};

TEST_F(files_of_the_game, are_written_whole_or_not_at_all) {
    EXPECT_EQ(files::read(folder::documents, "save/hall"), std::nullopt);
    // The length is given because a string made from the bare literal would end at the zero byte.
    EXPECT_TRUE(files::write(folder::documents, "save/hall", std::string("a\0b", 3)));
    EXPECT_EQ(files::read(folder::documents, "save/hall"), std::string("a\0b", 3));
    EXPECT_EQ(files::list(folder::documents, "save"), std::vector<std::string>{"hall"});

    std::filesystem::create_directories(root / "documents/save/full.new");  // where the temporary file should go
    // With a folder at the target as well, the last check can tell that the failed write left it
    // alone.
    std::filesystem::create_directories(root / "documents/save/full");
    ASSERT_TRUE(files::write(folder::documents, "save/hall", "new"));
    EXPECT_FALSE(files::write(folder::documents, "save/full", "lost"));
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_TRUE(errors[0].ends_with("Is a directory")) << errors[0];
    EXPECT_TRUE(std::filesystem::is_directory(root / "documents/save/full")) << "nothing takes its place";
}

class kept_files_of_the_game : public files_of_the_game {
protected:
    // Looks at the file itself, because files::read also answers with content that isn't written
    // yet.
    std::string on_disk(const char* name) { return read_file(root / "documents" / name).value_or("(none)"); }
    void damage(const char* name) { std::ofstream(root / "documents" / name) << "damaged"; }
    // Using the same folder anew plays a restart of the game, after which content has to come from
    // the disk again.
    void start_again() { files::use(folder::documents, root / "documents"); }
    // The function given to recall judges the content: nullopt refuses it, here for "damaged", and
    // makes recall turn to the copy.
    std::string recalled() {
        return files::recall("hall", [](const std::string& content) {
            return content == "damaged" ? std::nullopt : std::optional(content);
        }).value_or("(none)");
    }
};

TEST_F(kept_files_of_the_game, hold_the_newest_state) {
    for (int state = 0; state <= 50; ++state) {
        files::keep("hall", std::to_string(state));
        // The newest state must be readable at once, whether or not it has reached the disk.
        ASSERT_EQ(files::read(folder::documents, "hall"), std::to_string(state));
    }
    EXPECT_TRUE(files::finish_writing());
    EXPECT_EQ(on_disk("hall"), "50");

    // The direct write comes later than the kept "old", so finishing must not put "old" over
    // "new".
    files::keep("hall", "old");
    files::write(folder::documents, "hall", "new");
    files::finish_writing();
    EXPECT_EQ(on_disk("hall"), "new");

    std::filesystem::create_directories(root / "documents/full.new");  // it can't be written
    files::keep("full", "kept");
    EXPECT_FALSE(files::finish_writing());
    EXPECT_EQ(errors.size(), 1u);
    // A failed write doesn't lose the content: it is still readable and goes to the disk with the
    // next finish_writing, once the obstacle is gone.
    EXPECT_EQ(files::read(folder::documents, "full"), "kept");
    std::filesystem::remove(root / "documents/full.new");
    EXPECT_TRUE(files::finish_writing());
    EXPECT_EQ(on_disk("full"), "kept");
}

TEST_F(kept_files_of_the_game, are_replaced_by_their_copy_when_damaged_or_missing) {
    EXPECT_EQ(recalled(), "(none)");
    files::keep("hall", "good");
    files::finish_writing();
    // In the second round "hall.damaged" is already taken, so the damaged file is put aside under
    // the next name and the first one stays.
    for (const char* aside : {"hall.damaged", "hall.damaged2"}) {
        damage("hall");
        start_again();
        EXPECT_EQ(recalled(), "good");
        EXPECT_EQ(recalled(), "good") << "also as long as nothing new is written";
        EXPECT_EQ(on_disk(aside), "damaged");
    }
    // The copy has to go along with the file, or recall would bring "good" back.
    files::remove(folder::documents, "hall");
    EXPECT_EQ(recalled(), "(none)");
}

TEST_F(kept_files_of_the_game, are_known_by_heart_once_they_could_be_read) {
    files::keep("hall", "good");
    files::finish_writing();
    const auto file = root / "documents/hall";
    std::filesystem::rename(file, root / "elsewhere");
    std::filesystem::create_symlink(file, file);  // leads nowhere: nobody can read it, whatever his rights
    start_again();
    const auto sound = [](const std::string&, const std::string& content) { return content != "damaged"; };
    // Only "hall" is complained about, by its path. A file that was never written is no failure.
    EXPECT_TRUE(files::learn({"hall", "never written"}, sound).starts_with(file.string() + ": "));
    // A file that exists but can't be read throws, so it isn't mistaken for a missing one.
    EXPECT_THROW(recalled(), std::system_error);
    std::filesystem::rename(root / "elsewhere", file);
    EXPECT_EQ(files::learn({"hall", "never written"}, sound), "");
    // There is no restart after learning, so "good" comes from memory although the disk now holds
    // "damaged".
    damage("hall");
    EXPECT_EQ(recalled(), "good");

    // With the file gone and its copy unreadable, learn has nothing to fall back on and must
    // complain. The same holds for a damaged file, while a sound one makes the copy's state
    // unimportant.
    for (const char* name : {"hall", "hall.copy"}) std::filesystem::remove(root / "documents" / name);
    std::filesystem::create_symlink(file.string() + ".copy", file.string() + ".copy");
    start_again();
    EXPECT_NE(files::learn({"hall.copy"}, sound), "") << "it is all that is left";
    std::ofstream(file) << "damaged";
    EXPECT_NE(files::learn({"hall", "hall.copy"}, sound), "") << "it takes the place of the other";
    std::ofstream(file) << "sound";
    start_again();
    EXPECT_EQ(files::learn({"hall", "hall.copy"}, sound), "") << "nobody needs the copy";
}

TEST_F(files_of_the_game, stay_in_their_folder) {
    std::filesystem::create_directories(root);
    std::ofstream(root / "secret") << "x";
    // The last name is an absolute path, which the / of std::filesystem would take instead of the
    // folder and not below it.
    for (const std::string& name : std::vector<std::string>{"../secret", "a/../../secret", root / "secret"}) {
        EXPECT_EQ(files::read(folder::documents, name), std::nullopt) << name;
        EXPECT_FALSE(files::write(folder::documents, name, "y")) << name;
        EXPECT_FALSE(files::remove(folder::documents, name)) << name;
    }
    EXPECT_TRUE(std::filesystem::exists(root / "secret"));
    // Dots are fine inside a name, and so is a step back that doesn't leave the folder.
    EXPECT_TRUE(files::write(folder::documents, "a/../b..c", "fine"));
}

TEST_F(files_of_the_game, with_broken_data_are_reported_with_their_place) {
    std::filesystem::create_directories(root / "resources/data");
    // A repeated run in the same process needs a new name, or the kept result would be returned
    // without a new error.
    static int round = 0;                  // what has been read is kept
    const std::string broken = "data/broken_" + std::to_string(++round) + ".json", none = "data/none_" + std::to_string(round);
    std::ofstream(root / "resources/data/good.json") << R"({"price": 5})";
    std::ofstream(root / "resources" / broken) << "{\"price\": 5,\n  \"name\": }";
    EXPECT_EQ(files::data("data/good.json")["price"], 5);
    EXPECT_TRUE(files::data(broken).is_null());
    ASSERT_EQ(errors.size(), 1u);
    EXPECT_TRUE(errors[0].starts_with(broken + ":2:11:"));
    EXPECT_TRUE(files::data(none).is_null());
    EXPECT_EQ(errors.size(), 2u);
}

}  // namespace
