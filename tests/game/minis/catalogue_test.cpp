// The minis as the bake makes them: each can wear and do all that the game asks of it.
#include <set>

#include "engine/files.hpp"
#include "game/display/skeleton_files.hpp"
#include "game/frame/sounds.hpp"
#include "game/minis/def_families.hpp"
#include "game/minis/def_minis.hpp"
#include "game/rooms/item_records.hpp"
#include "tests/game/windowless.hpp"

namespace {

// Checks the baked skeleton, its animation files and the picture list against the tables of minis,
// families and toys, so that a missing clip, skin or picture shows up here by name. The fixture
// starts the engine and makes one reader on the minis' atlas; the tests that need a skeleton read
// it anew through that reader. They then walk the tables and ask the skeleton data for each name
// built from them. Nothing is played or drawn.
class catalogue : public windowless {
protected:
    catalogue() {
        start_engine();
        // Members with initializers are set before the constructor's body runs, so spine is
        // already filled when the atlas path is put together.
        reader = std::make_shared<skeletal::skeleton_json>(skeleton_files::texture_atlas(spine + "minis_atlas"));
    }
    const std::string spine = "images/minis/spine/";
    std::shared_ptr<skeletal::skeleton_json> reader;
};

TEST_F(catalogue, every_mini_has_every_clip) {
    const auto data = skeleton_files::read_skeleton(*reader, spine + "minis_skeleton", true);
    std::set<std::string> read;
    for (const mini_def& mini : def_minis::list())
        for (const mini_family& family : def_families::list())
            for (const std::string& part : family.clips) {
                const std::string clip = family.clip_of_set(mini.clip_set, part);
                // Minis with the same clip set lead to the same clip names, so a clip that was
                // read once is skipped.
                if (!read.insert(clip).second) continue;
                const auto& record = engine::files::data(spine + "animations/mini_anim_" + clip + ".json");
                // A missing file ends the test here, before the reader is handed a null record; a
                // clip that can't be read only fails its own line and the loop goes on.
                ASSERT_FALSE(record.is_null()) << mini.name << " can't play " << clip;
                EXPECT_NO_THROW(reader->readAnimation(record, clip, *data)) << clip;
            }
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(catalogue, every_mini_has_every_skin) {
    const auto data = skeleton_files::read_skeleton(*reader, spine + "minis_skeleton");
    std::set<int> own;
    for (const mini_def& mini : def_minis::list()) {
        // insert reports false when an earlier mini already has this skin number.
        EXPECT_TRUE(own.insert(mini.skin).second) << mini.name << " looks like another one";
        const std::string skin = std::to_string(mini.skin);
        // A mini with skin 7 needs "7", "7_cold", "7_hot", "7_measles" and "7_cream".
        for (const std::string& name : {skin, skin + "_cold", skin + "_hot", skin + "_measles", skin + "_cream"})
            EXPECT_TRUE(data->findSkin(name)) << mini.name << " has no skin " << name;
    }
    for (std::string name : {"20_1", "20_2", "20_3", "shampoo1", "shampoo2", "shampoo3", "bottle"})
        EXPECT_TRUE(data->findSkin(name)) << name;
}

TEST_F(catalogue, every_toy_can_be_held_and_played_with) {
    const auto data = skeleton_files::read_skeleton(*reader, spine + "minis_skeleton");
    const item_definitions& room = item_definitions::of("biologyroom");
    for (const auto& [id, entry] : engine::files::data("data/rooms/biologyroom/items.json").items()) {
        const engine::json& toy = room.find(id, 1).properties;
        if (!toy.contains("toy_index")) continue;
        // dump writes a number without quotes, so toy_index 3 asks for "toy3"; a text in the table
        // would keep its quotes and match no such name.
        EXPECT_TRUE(data->findSkin("toy" + toy["toy_index"].dump())) << "art/pets/skins.json: no paw holds " << id;
        EXPECT_TRUE(def_families::find(toy.value("play_family", ""))) << "no pet knows how to play with " << id;
    }
}

// Where a chain of families leads, there is a family.
TEST_F(catalogue, families_follow_one_another) {
    for (const mini_family& family : def_families::list())
        for (const std::string& next : {family.next, family.then, family.finally}) {
            // "mood" and "toy" are words that may stand in place of a family, and an empty field
            // ends the chain, so these are not looked up.
            const bool named = !next.empty() && next != "mood" && next != "toy";
            EXPECT_TRUE(!named || def_families::find(next)) << family.name << " leads to " << next;
        }
}

TEST_F(catalogue, is_offered_in_an_order_of_its_own) {
    const auto& sequence = def_minis::minis_sequence();
    // The set drops repeats, so a mini listed twice in place of another leaves it smaller than the
    // list.
    EXPECT_EQ(std::set(sequence.begin(), sequence.end()).size(), def_minis::list().size());
    EXPECT_EQ(def_minis::get_log_name(14), "1 polarbear");
    EXPECT_EQ(def_minis::get_log_name(31), "36 stcat");
    EXPECT_EQ(def_minis::get_log_name(37), "");
    for (const mini_def& mini : def_minis::list())
        for (const std::string& picture : {mini.egg, mini.egg_bg, mini.map_picture(), mini.map_silhouette(),
                                           mini.book_picture(), mini.book_silhouette()})
            EXPECT_TRUE(engine::files::data("pictures.json").at("pictures").contains(picture)) << picture;
}

}  // namespace
