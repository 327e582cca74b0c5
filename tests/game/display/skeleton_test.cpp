/*
 * Poses small skeletons and checks the meshes, clips, skins and error messages that come out. The
 * first fixture builds its skeleton in memory and reads the meshes of its group; the others write
 * JSON resources to a temporary folder and make their objects through the libraries, so loading is
 * tested too. `meshes()` poses the skeleton afresh before it looks, so a test can change a field
 * and ask at once. The error listener belongs to the whole process: the constructors set it and
 * the destructors clear it again.
 */
#include "game/display/drawn_skeleton.hpp"

#include <filesystem>

#include "engine/files.hpp"
#include "engine/guard.hpp"
#include "game/display/lib_object_spine.hpp"
#include "game/display/lib_spine.hpp"
#include "game/display/shaders/preload_shaders.hpp"
#include "tests/engine/stepping.hpp"
#include "tests/skeleton/figure.hpp"

using skeletal::quoted;
using testing::ElementsAre;

namespace {

// ---- the picture ----

// Four squares of 10 x 10 side by side, the last one on a page of its own, and an outline that can cut them.
std::shared_ptr<skeletal::skeleton_data> row() {
    auto atlas = std::make_shared<skeletal::atlas>();
    atlas->parselua(quoted(R"({
        'pages': [{'texture': {'filename': 'images/one.png'}}, {'texture': {'filename': 'images/two.png'}}],
        'regions': [{'name': 'a', 'page': 1, 'width': 10, 'height': 10, 'u2': 1, 'v2': 1},
                    {'name': 'b', 'page': 2, 'width': 10, 'height': 10, 'u2': 1, 'v2': 1}]})"));
    // Slots are later addressed by their index here: 0 is the hole, 1 to 3 show squares on page 1,
    // and 4 starts empty. The squares are centred on x = 0, 10, 20 and 30, so the first covers -5
    // to 5. Slot 5 hangs on a bone marked 'skin', which no skin here switches on, so 'five' must
    // never add to the counts or bounds below.
    return std::make_shared<skeletal::skeleton_json>(atlas)->readSkeletonData(std::make_shared<engine::json>(quoted(R"({
        'bones': [{'name': 'body'}, {'name': 'wing', 'skin': true}],
        'slots': [{'name': 'hole', 'bone': 'body'}, {'name': 's1', 'bone': 'body', 'attachment': 'one'},
                  {'name': 's2', 'bone': 'body', 'attachment': 'two'},
                  {'name': 's3', 'bone': 'body', 'attachment': 'three'}, {'name': 's4', 'bone': 'body'},
                  {'name': 's5', 'bone': 'wing', 'attachment': 'five'}],
        'skins': [{'name': 'default', 'attachments': {
            'hole': {'hole': {'type': 'clipping', 'end': 's2', 'vertexCount': 4, 'vertices': [0,-5, 5,-5, 5,5, 0,5]}},
            's1': {'one': {'path': 'a', 'x': 0}}, 's2': {'two': {'path': 'a', 'x': 10}},
            's3': {'three': {'path': 'a', 'x': 20}}, 's4': {'four': {'path': 'b', 'x': 30}},
            's5': {'five': {'path': 'a'}}}}]})")));
}

struct picture : stepping {
    picture() {
        engine::set_error_listener([](const auto&) { return true; });  // the pictures themselves don't exist
        drawn->updateWorldTransform();
    }
    // Clears the listener so that it doesn't swallow the errors of tests that run later.
    ~picture() override { engine::set_error_listener({}); }

    // Poses the skeleton and lists the group's children in drawing order. The pointers are
    // borrowed from the group. A child that isn't a mesh would come out as null, and the count
    // must agree with the skeleton's own `batches`.
    std::vector<const engine::mesh*> meshes() {
        drawn->updateWorldTransform();
        std::vector<const engine::mesh*> found;
        for (const auto& child : drawn->group->children()) found.push_back(dynamic_cast<engine::mesh*>(child.get()));
        EXPECT_EQ(found.size(), static_cast<std::size_t>(drawn->batches));
        return found;
    }
    // The effect of each mesh and its first parameter.
    std::vector<std::string> effects() {
        // One entry for each mesh, left empty where there is no effect. The parameter is rounded
        // to whole percent, so 0.3f reads as 30 and float noise can't break a comparison.
        std::vector<std::string> found;
        for (const auto* mesh : meshes()) {
            found.emplace_back();
            if (!mesh->effect) continue;
            const long percent = std::lround(mesh->effect.values()[0] * 100);
            found.back() = mesh->effect.definition()->name + " " + std::to_string(percent);
        }
        return found;
    }

    std::shared_ptr<drawn_skeleton> drawn = drawn_skeleton::make(row(), engine::stage());
};

// Three squares that look alike share one mesh: 3 x 4 vertices and 3 x 6 indices. The second call
// must return the same mesh objects with new contents, not new ones.
TEST_F(picture, is_one_mesh_that_is_kept) {
    auto first = meshes();
    ASSERT_EQ(first.size(), 1u);
    EXPECT_EQ(first[0]->vertices.size(), 12u);
    EXPECT_EQ(first[0]->indices.size(), 18u);
    EXPECT_EQ(first[0]->bounds(), (engine::box{-5, -5, 25, 5}));
    drawn->x_scale = -1, drawn->x = 100;
    EXPECT_EQ(meshes(), first);
    // Mirrored and moved to 100, the old range of -5 to 25 becomes 100 - 25 = 75 to 100 + 5 = 105.
    EXPECT_EQ(first[0]->bounds(), (engine::box{75, -5, 105, 5}));
}

TEST_F(picture, breaks_where_attachments_look_different) {
    drawn->attach(4, "four");
    EXPECT_EQ(meshes().size(), 2u);  // another page
    // Half transparency on the middle square parts it from both neighbours, which gives s1, s2, s3
    // and, on the other page, s4.
    drawn->value(2, skeletal::place::a) = 0.5f;
    auto parts = meshes();
    ASSERT_EQ(parts.size(), 4u);
    EXPECT_EQ(parts[1]->alpha, 0.5f);
    drawn->premultipliedAlpha = true;
    // With premultiplied alpha the fading moves into the colour channels, and the tint's own alpha
    // stays 1.
    EXPECT_EQ(meshes()[1]->tint, (engine::colour{0.5f, 0.5f, 0.5f, 1}));
    // The setup pose empties slot 4 and makes slot 2 opaque again, so everything fits into one
    // mesh. With no attachments left there is no mesh at all, not an empty one.
    drawn->setToSetupPose();
    EXPECT_EQ(meshes().size(), 1u);
    for (int slot : {1, 2, 3}) drawn->attach(slot, "");
    EXPECT_EQ(meshes().size(), 0u);
}

// An attachment gets a single effect even when several apply. The expectations fix the order: hue
// goes before exposure, and exposure before pale.
TEST_F(picture, has_one_effect_for_each_attachment) {
    preload_shaders::load();
    drawn->global_exposure = 0.3f, drawn->pale = true;
    EXPECT_THAT(effects(), ElementsAre("filter.exposure 30"));
    // An entry in the list overrides the global exposure for that attachment. An empty optional
    // exempts it, so 'three' falls through to the pale effect, while 'two' isn't listed and keeps
    // the global 30.
    drawn->exposure_list = {{"one", 0.5f}, {"three", std::nullopt}};
    EXPECT_THAT(effects(), ElementsAre("filter.exposure 50", "filter.exposure 30", "filter.custom.pale 50"));
    // The list goes by attachment names. "s3" is the name of a slot, so the third square stays
    // pale.
    drawn->hue_list = {"two", "s3"}, drawn->hue_angle = 360;
    EXPECT_THAT(effects(), ElementsAre("filter.exposure 50", "filter.custom.hue_overlay 100", "filter.custom.pale 50"));
    EXPECT_THAT(meshes()[1]->effect.values(), ElementsAre(1, 0, 0, 0.5f));
    drawn->exposure_list.clear(), drawn->hue_list.clear(), drawn->global_exposure = 0, drawn->pale = false;
    EXPECT_THAT(effects(), ElementsAre(""));
}

// The hole spans x from 0 to 5 and clips up to and including s2. It leaves 5 x 10 = 50 of the
// first square and nothing of the second, which begins at x = 5; the third comes after the end
// slot and keeps its 100.
TEST_F(picture, is_cut_from_slot_to_slot) {
    drawn->attach(0, "hole");
    auto parts = meshes();  // half of the first square, nothing of the second, all of the third
    ASSERT_EQ(parts.size(), 1u);
    float area = 0;
    // Adds up triangle areas, each half the absolute cross product of two edges. That makes the
    // check independent of how the clipper cuts the squares into triangles.
    for (std::size_t i = 0; i < parts[0]->indices.size(); i += 3) {
        auto at = [&](std::size_t n) { return parts[0]->vertices[parts[0]->indices[i + n]]; };
        area += std::abs((at(1).x - at(0).x) * (at(2).y - at(0).y) - (at(2).x - at(0).x) * (at(1).y - at(0).y)) / 2;
    }
    EXPECT_NEAR(area, 150, 0.01);
    drawn->attach(3, "");
    // s1 now differs from s2 in alpha, so s2 would need a mesh of its own if anything of it were
    // left.
    drawn->value(1, skeletal::place::a) = 0.5f;
    EXPECT_EQ(meshes().size(), 1u);  // what is cut away entirely makes no mesh
}

TEST_F(picture, takes_vertex_effects) {
    // The random function always returns its upper bound, so each vertex moves by exactly 3 in x
    // and 0 in y, and the bounds can be compared exactly.
    drawn->vertexEffect = std::make_shared<skeletal::jitter_effect>(3, 0, [](float, float high) { return high; });
    EXPECT_EQ(meshes()[0]->bounds(), (engine::box{-2, -5, 28, 5}));
}

// ---- objects made from resources ----

struct resources : stepping {
    resources() {
        engine::files::use(engine::files::folder::resources, folder);
        engine::set_error_listener([this](const engine::error_report& report) {
            if (report.message.find("picture") == std::string::npos) errors.push_back(report.message);
            return true;
        });
    }
    ~resources() override {
        // The listener holds `this`, so it has to go before the object does.
        engine::set_error_listener({});
        std::filesystem::remove_all(folder);
    }
    void write(const std::string& file, const std::string& text) {
        engine::files::write(engine::files::folder::resources, file + ".json", quoted(text).dump());
    }

    std::filesystem::path folder = std::filesystem::temp_directory_path() / ("skeletons_" + std::to_string(getpid()));
    std::vector<std::string> errors;
};

// A single ring that crawls 80 units in 8 seconds, with an event after the first. Red and blue
// both replace the same attachment under names of their own, which shows which skin won.
struct worm : resources {
    worm() {
        write("worm_atlas", R"({'pages': [{'texture': {'filename': 'images/worm.png'}}],
            'regions': [{'name': 'ring', 'page': 1, 'width': 40, 'height': 40, 'u2': 1, 'v2': 1}]})");
        write("worm_skeleton", R"({'bones': [{'name': 'ring'}], 'events': {'step': {}},
            'slots': [{'name': 'ring', 'bone': 'ring', 'attachment': 'ring'}],
            'skins': [{'name': 'default', 'attachments': {'ring': {'ring': {}}}},
                      {'name': 'red', 'attachments': {'ring': {'ring': {'path': 'ring', 'name': 'red'}}}},
                      {'name': 'blue', 'attachments': {'ring': {'ring': {'path': 'ring', 'name': 'blue'}}}}],
            'animations': {'crawl': {'bones': {'ring': {'translate': [{}, {'time': 8, 'x': 80}]}},
                                     'events': [{'time': 1, 'name': 'step'}]}}})");
    }
    // The clip is set in `on_create`, so that hook has to be in place before `create()` is called.
    spine_object& make(spine_object_params params = {}) {
        params.json_filename = "worm_skeleton", params.atlas_filename = "worm_atlas";
        spine_object& made = lib_object_spine::new_spine_object(params);
        made.on_create = [&] { made.setAnimationByName(0, "crawl", true); };
        made.create();
        made.start(true);
        return made;
    }
};

// The clock of an object off screen stands still, and the time it missed is made up once it is
// updated again.
TEST_F(worm, keeps_pace_with_the_clock_off_screen) {
    spine_object& object = make({.x = 100, .y = 100});
    auto time = [&] { return object.get_animation_data()->time; };
    run(1000);
    EXPECT_NEAR(time(), 1, 0.001);
    // The clip moves 10 units in its first second, drawn at a quarter of the size.
    EXPECT_NEAR(object.skeleton->group->content_bounds().centre().x, 100 - 2.5, 0.1);  // a quarter of 10, to the left
    object.x = -200;
    run(5000);
    EXPECT_NEAR(time(), 1, 0.02);
    object.set_offscreen_check(false);
    step();
    // The 1 second played, the 5 missed and one step of 1/60 second.
    EXPECT_NEAR(time(), 6.0167, 0.02);
    object.set_offscreen_check(true);
    object.x = object.orig_x;
    run(1000);
    EXPECT_NEAR(time(), 7, 0.04);

    // One that was never seen is posed all the same.
    EXPECT_NEAR(make({.x = -500}).skeleton->group->bounds().width(), 10, 0.01);
}

TEST_F(worm, tells_what_its_clips_do) {
    std::vector<std::string> heard;
    // This speed plays the clip twice as fast: the event comes after 0.5 s and the end of the 8
    // second clip after 4 s. The run stops at 4.02 s, before the loop reaches the event again at
    // 4.5 s.
    spine_object& object = make({.spine_speed = 500, .x = 50, .y = 50});
    object.on_spine_event = [&](const spine_event& e) {
        heard.push_back(std::string(e.phase) + (e.raw_event ? " " + e.raw_event->name : ""));
    };
    run(4020);
    EXPECT_THAT(heard, ElementsAre("onEvent step", "onComplete"));
    // The reference doesn't keep the object alive; it turns false once the object is gone. The
    // next event calls a handler that destroys its own sender, and the frame must still finish.
    engine::ref<spine_object> held = object;
    object.on_spine_event = [&](const spine_event&) {
        object.destroy();  // in the middle of its own frame
        EXPECT_FALSE(object.get_animation_data());
    };
    run(1000);
    EXPECT_FALSE(held);
}

TEST_F(worm, combines_skins) {
    // Both skins fill the same place, and the later one wins.
    spine_object& object = make({.skin = {"red", "blue"}});
    auto shown = [&] { return object.skeleton->slots[0].attachment->name; };
    EXPECT_EQ(shown() + " " + object.skin_name, "blue combined_skin");
    object.set_skin("red");
    EXPECT_EQ(shown() + " " + object.skin_name, "red red");
    // Going back to the default skin changes the name but leaves the attachment that is showing.
    object.set_skin();
    EXPECT_EQ(shown() + " " + object.skin_name, "red default");
    // Unknown names are reported and otherwise ignored, so the clip that was playing goes on.
    object.set_skin("green");
    object.setAnimationByName(0, "fly");
    EXPECT_THAT(errors, ElementsAre("Skin not found: green", "Animation not found: fly"));
    EXPECT_EQ(object.get_animation_data()->anim_name, "crawl");
}

// Character files with clips in a folder of their own. Each good clip has a single key at 1
// second, which makes it 1 second long; the broken one names a bone that the skeleton lacks.
struct hero : resources {
    hero() {
        write("images/spine/animal_atlas", R"({'pages': [{'texture': {'filename': 'images/spine/page.png'}}],
            'regions': [{'name': 'fur', 'page': 1, 'width': 4, 'height': 4, 'u2': 1, 'v2': 1}]})");
        write("images/spine/animal_skeleton", R"({'bones': [{'name': 'BODY'}],
            'slots': [{'name': 'body', 'bone': 'BODY', 'attachment': 'body'},
                      {'name': 'hat', 'bone': 'BODY', 'attachment': 'hat'}],
            'skins': [{'name': 'default'}, {'name': 'animal_3', 'attachments': {'body': {'body': {'path': 'fur'}}}},
                      {'name': 'hat_1', 'attachments': {'hat': {'hat': {'path': 'fur'}}}}]})");
        for (std::string clip : {"a", "b", "c", "d", "e", "f"})
            write("images/spine/animations/anim_" + clip, "{'bones': {'BODY': {'rotate': [{'time': 1}]}}}");
        write("images/spine/animations/anim_broken", "{'bones': {'TAIL': {}}}");
    }
};

TEST_F(hero, reads_clips_when_they_are_played_and_keeps_five) {
    hero_skeleton& fox = lib_spine::new_character(3);
    std::vector<std::string> done;
    fox.onComplete = [&](const std::string& name) { done.push_back(name); };
    auto held = [&] {
        std::string names;
        for (const auto& clip : fox.skeleton->data->animations) names += clip->name;
        return names;
    };
    for (const char* clip : {"a", "b", "c", "d", "e"}) fox.state->setAnimationByName(1, clip);
    // 'a' is already loaded, so playing it again adds no second copy.
    fox.state->setAnimationByName(2, "a");
    EXPECT_EQ(held(), "abcde");
    fox.state->setAnimationByName(3, "f");
    // Clips leave in the order in which they were loaded, not by last use: 'a' goes although it
    // was the last one played before 'f'.
    EXPECT_EQ(held(), "bcdef");
    // Two seconds are enough to end all three clips, and they report in the order of their tracks.
    fox.update(2);  // the one that had to leave plays on
    EXPECT_THAT(done, ElementsAre("e", "a", "f"));

    // A clip that can't be read gives null and leaves the track as it was.
    EXPECT_FALSE(fox.state->setAnimationByName(1, "broken"));
    EXPECT_FALSE(fox.state->setAnimationByName(1, "missing"));
    EXPECT_EQ(fox.state->current(1)->clip->name, "e");
    ASSERT_EQ(errors.size(), 2u);
    EXPECT_EQ(errors[0], "Bone not found: TAIL, in clip broken, in images/spine/animations/anim_broken");

    hero_skeleton& friend_of_his = lib_spine::new_character(3);
    // Two characters with the same number share the loaded clip itself, not equal copies.
    EXPECT_EQ(friend_of_his.state->setAnimationByName(1, "e")->clip, fox.state->current(1)->clip);
    friend_of_his.destroy();
    fox.destroy();
}

// The setup pose names a hat, but the character's own skin has none, so the slot is empty until
// the second skin is added on top. Taking that skin off must not touch the body.
TEST_F(hero, puts_skins_on_and_takes_them_off) {
    hero_skeleton& fox = lib_spine::new_character(3);
    EXPECT_EQ(fox.skeleton->group->bounds().width(), 1);
    EXPECT_FALSE(fox.skeleton->slots[1].attachment);
    fox.set_skin("hat_1", true);
    EXPECT_TRUE(fox.skeleton->slots[1].attachment);
    fox.remove_skin("hat_1");
    EXPECT_FALSE(fox.skeleton->slots[1].attachment);
    EXPECT_TRUE(fox.skeleton->slots[0].attachment);
}

}  // namespace
