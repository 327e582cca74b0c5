/*
 * Checks the reading of skeleton records, with their skins and attachments, and of atlases in the
 * text format. Broken input must end in an error whose message names the culprit; good input is
 * compared by names, corners and page coordinates. The skin tests share one record, wardrobe, in
 * which several skins fill the same slot under the same name, so what the slot shows tells which
 * skin won.
 */
#include "tests/skeleton/figure.hpp"

namespace skeletal {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// ---- what stops a reading ----

struct broken_case {
    const char *record, *message;
};

class broken : public testing::TestWithParam<broken_case> {};

TEST_P(broken, tells_what_and_where) {
    try {
        read(GetParam().record);
        FAIL() << "was read";
    } catch (const error& problem) {
        EXPECT_THAT(problem.what(), HasSubstr(GetParam().message));
    }
}

// Leaves the object open: a case adds its own members and the closing brace. SKIN and CLIP close
// it themselves.
#define BODY "{'bones': [{'name': 'body'}], 'slots': [{'name': 'eye', 'bone': 'body'}], "
#define SKIN(attachment) BODY "'skins': [{'name': 'default', 'attachments': {'eye': {'shape': " attachment "}}}]}"
// One pair of uvs means one vertex, so two numbers in vertices are a plain position and a longer
// list holds bone weights.
#define MESH "{'type': 'mesh', 'path': 'box', 'uvs': [0,0], "
#define CLIP(record) BODY "'animations': {'hop': " record "}}"

// quoted makes a valid JSON string of the first record, so it is the reader that has to fail on
// its content. A weighted vertex starts with its number of bones, then has index, x, y and weight
// for each: [1, 7,0,0,1] asks for bone 7 where there is only bone 0, and [2, 0,0,0,1] ends before
// its second bone. The draw order offset of 1 would move the only slot past the end. Messages must
// match to the blank, also where two follow a colon.
INSTANTIATE_TEST_SUITE_P(records, broken, testing::Values(
    broken_case{"'{bones'", "Invalid JSON: {bones"},
    broken_case{"{'bones': [{'name': 'hand', 'parent': 'arm'}]}", "Parent bone not found: arm, in bone hand"},
    broken_case{"{'bones': [{'name': 'hand', 'x': 'far'}]}", "in bone hand"},
    broken_case{"{'bones': [{'name': 'hand', 'transform': 'odd'}]}", "Unknown transform: \"odd\", in bone hand"},
    broken_case{"{'slots': [{'name': 'eye', 'bone': 'head'}]}", "Slot bone not found: head, in slot eye"},
    broken_case{BODY "'ik': [{'name': 'reach', 'bones': ['body'], 'target': 'sun'}]}",
                "Target bone not found: sun, in IK constraint reach"},
    broken_case{BODY "'path': [{'name': 'walk', 'bones': ['body'], 'target': 'way'}]}",
                "Target slot not found: way, in path constraint walk"},
    broken_case{BODY "'skins': [{'name': 'coat', 'bones': ['tail']}]}", "Skin bone not found:  tail, in skin coat"},
    broken_case{BODY "'skins': [{'name': 'coat', 'ik': ['tail']}]}", "Skin IK constraint not found:  tail"},
    broken_case{BODY "'skins': [{'name': 'coat', 'transform': ['tail']}]}",
                "Skin transform constraint not found:  tail"},
    broken_case{BODY "'skins': [{'name': 'coat', 'path': ['tail']}]}", "Skin path constraint not found:  tail"},
    broken_case{SKIN("{}"), "Region not found in atlas: shape, in attachment shape, in skin default"},
    broken_case{SKIN("{'path': 'box', 'color': 'red'}"), "Invalid colour: red"},
    broken_case{SKIN("{'type': 'hologram', 'vertexCount': 1}"), "Unknown type: \"hologram\""},
    broken_case{SKIN(MESH "'triangles': [0,0,1], 'vertices': [0,0]}"), "Invalid triangle"},
    broken_case{SKIN(MESH "'triangles': [], 'vertices': [1, 7,0,0,1]}"), "Bone not found: 7"},
    broken_case{SKIN(MESH "'triangles': [], 'vertices': [2, 0,0,0,1]}"), "in attachment shape"},
    broken_case{SKIN("{'type': 'linkedmesh', 'path': 'box', 'parent': 'other'}"), "Parent mesh not found: other"},
    broken_case{SKIN("{'type': 'linkedmesh', 'path': 'box', 'parent': 'a', 'skin': 'coat'}"), "Skin not found: coat"},
    broken_case{CLIP("{'bones': {'tail': {}}}"), "Bone not found: tail, in clip hop"},
    broken_case{CLIP("{'bones': {'body': {'spin': []}}}"), "Invalid timeline type for a bone: spin (body)"},
    broken_case{CLIP("{'bones': {'body': {'rotate': [{'time': 1}, {}]}}}"), "Keys out of order"},
    broken_case{CLIP("{'slots': {'tail': {}}}"), "Slot not found: tail"},
    broken_case{CLIP("{'slots': {'eye': {'spin': []}}}"), "Invalid frame type for a slot: spin (eye)"},
    broken_case{CLIP("{'drawOrder': [{'offsets': [{'slot': 'tail', 'offset': 1}]}]}"), "Slot not found: tail"},
    broken_case{CLIP("{'drawOrder': [{'offsets': [{'slot': 'eye', 'offset': 1}]}]}"), "Invalid draw order offset: eye"},
    broken_case{CLIP("{'events': [{'name': 'clap'}]}"), "Event not found: clap"},
    broken_case{CLIP("{'deform': {'coat': {}}}"), "Skin not found: coat"}));

// A clip may go into data only once it has been read in full, or a failed load would leave half a
// clip behind.
TEST(reading, a_broken_clip_adds_nothing) {
    auto data = read("{'bones': [{'name': 'body'}]}");
    EXPECT_THROW(skeleton_json(images()).readAnimation(quoted("{'bones': {'tail': {}}}"), "hop", *data), error);
    EXPECT_TRUE(data->animations.empty());
}

// ---- skins ----

constexpr const char* wardrobe = R"({
    'bones': [{'name': 'body'}, {'name': 'wing', 'parent': 'body', 'skin': true}, {'name': 'tip', 'parent': 'wing'}],
    'slots': [{'name': 'coat', 'bone': 'body', 'attachment': 'coat'}, {'name': 'wing', 'bone': 'wing'}],
    'skins': [{'name': 'default', 'attachments': {'coat': {'coat': {'path': 'box', 'name': 'plain'}}}},
              {'name': 'red', 'attachments': {'coat': {'coat':
                  {'path': 'box', 'name': 'red', 'width': 4, 'height': 2}}}},
              {'name': 'angel', 'bones': ['wing'], 'attachments': {'coat': {'coat':
                  {'type': 'linkedmesh', 'path': 'box', 'parent': 'sail', 'skin': 'boat'}}}},
              {'name': 'boat', 'attachments': {'coat': {'sail':
                  {'type': 'mesh', 'path': 'box', 'uvs': [0,0, 0,1, 1,1], 'triangles': [0,1,2],
                   'vertices': [0,0, 0,1, 1,1]}}}}]})";

std::vector<std::string> names(const skeleton_data& data) {
    std::vector<std::string> all;
    for (const auto& skin : data.skins) all.push_back(skin->name);
    return all;
}

TEST(skins, are_built_when_asked_for) {
    auto reader = std::make_shared<skeleton_json>(images());
    auto record = std::make_shared<json>(quoted(wardrobe));
    EXPECT_THAT(names(*reader->readSkeletonData(record)), ElementsAre("default", "red", "angel", "boat"));

    auto data = reader->readSkeletonData(record, true);
    EXPECT_THAT(names(*data), ElementsAre("default"));
    EXPECT_EQ(data->defaultSkin, data->skins[0]);
    // An unknown name is neither an error nor a new entry, as the list of names further down
    // shows.
    data->load_skin("blue");
    // Skins built later use the scale that the reader has by then: red is 4 x 2, so its top right
    // corner moves from (2, 1) to (4, 2).
    reader->scale = 2;
    // From here on data alone keeps the reader alive, which load_skin still needs; when data goes,
    // the reader has to go with it.
    std::weak_ptr<skeleton_json> kept = reader;
    reader = nullptr;
    data->load_skin("red");
    EXPECT_THAT(names(*data), ElementsAre("default", "red"));
    EXPECT_THAT((*data->findSkin("red")->find(0, "coat"))->outline->points[3], near(4, 2));

    data->load_skin("angel");  // its mesh is linked to one of a skin that nobody has asked for yet
    EXPECT_EQ((*data->findSkin("angel")->find(0, "coat"))->outline->size(), 3u);
    data = nullptr;
    EXPECT_TRUE(kept.expired());
}

TEST(skins, merge_and_come_off_again) {
    auto data = read(wardrobe);
    skeleton pose(data);
    auto shown = [&] { return pose.slots[0].attachment ? pose.slots[0].attachment->name : ""; };
    EXPECT_EQ(shown(), "plain");
    auto combined = std::make_shared<skin>("combined_skin");
    // The pose gets the same skin object each time, with more in it, so set_skin must look the
    // attachments up again although the pointer is the same. The skin added last wins.
    auto wear = [&](const char* name) { combined->add(*data->findSkin(name)), pose.set_skin(combined); };
    wear("red");
    EXPECT_EQ(shown(), "red");
    // Bone 2 is tip. It isn't marked itself but hangs on wing, which has 'skin': true and needs a
    // worn skin that lists it.
    EXPECT_FALSE(pose.bones[2].active);
    wear("angel");
    EXPECT_EQ(shown(), "coat");
    EXPECT_TRUE(pose.bones[2].active);
    combined->remove(*data->findSkin("red"));  // the names count, not who filled them
    pose.set_skin(combined);
    // angel's coat went with the name, so the slot falls back on the default skin.
    EXPECT_EQ(shown(), "plain");
    // A name that no skin has empties the slot instead of leaving the old picture.
    pose.attach(0, "unknown");
    EXPECT_EQ(shown(), "");
    pose.setToSetupPose();
    EXPECT_EQ(shown(), "plain");
}

// ---- attachments ----

TEST(attachments, have_their_corners_in_a_fixed_order) {
    auto data = read(R"({'bones': [{'name': 'body'}], 'slots': [{'name': 'sign', 'bone': 'body'}],
        'skins': [{'name': 'default', 'attachments': {'sign': {
            'box': {'x': 5, 'width': 20, 'height': 10},
            'lying': {'rotation': 90, 'scaleX': 2, 'width': 20, 'height': 10}}}}]})");
    const attachment& box = **data->defaultSkin->find(0, "box");
    // Top left, bottom left, bottom right, top right, with y upwards: the box spans 5 - 10 to 5 +
    // 10. on_page keeps this order, but v grows downwards, so the top left corner has v = 0.
    EXPECT_THAT(box.outline->points, ElementsAre(near(-5, 5), near(-5, -5), near(15, -5), near(15, 5)));
    EXPECT_THAT(box.on_page, ElementsAre(near(0, 0), near(0, 0.1f), near(0.2f, 0.1f), near(0.2f, 0)));
    EXPECT_EQ(box.page->texture, "images/page.png");
    const attachment& lying = **data->defaultSkin->find(0, "lying");
    // Half the scaled size is 20 x 5, and a quarter turn sends (x, y) to (-y, x): the top left
    // corner (-20, 5) becomes (-5, -20) and still comes first.
    EXPECT_THAT(lying.outline->points, ElementsAre(near(-5, -20), near(5, -20), near(5, 20), near(-5, 20)));
    // Packed turned, the image takes an area 10 wide and 20 high, and its top left corner lies at
    // the bottom left of that area.
    EXPECT_THAT(lying.on_page, ElementsAre(near(0.5f, 0.2f), near(0.6f, 0.2f), near(0.6f, 0), near(0.5f, 0)));
}

// The scale of 0.5 applies to positions, not to weights. The first vertex hangs on a alone: (1, 2)
// becomes (0.5, 1). For the second, a gives (2, 0), while b, turned and at x = 5, gives (5, 2);
// 0.25 and 0.75 of these add up to (4.25, 1.5).
TEST(attachments, hang_on_several_bones) {
    skeleton pose(read(R"({'bones': [{'name': 'a'}, {'name': 'b', 'x': 10, 'rotation': 90}],
        'slots': [{'name': 'skin', 'bone': 'a', 'attachment': 'skin'}],
        'skins': [{'name': 'default', 'attachments': {'skin': {'skin': {'type': 'boundingbox', 'vertexCount': 2,
            'vertices': [1, 0, 1,2, 1,  2, 0, 4,0, 0.25, 1, 4,0, 0.75]}}}}]})", false, 0.5f));
    pose.updateWorldTransform();
    std::vector<vec2> corners;
    pose.place_vertices(0, *pose.slots[0].attachment, [&](std::size_t, vec2 p) { corners.push_back(p); });
    EXPECT_THAT(corners, ElementsAre(near(0.5f, 1), near(0.25f * 2 + 0.75f * 5, 0.75f * 2)));
}

// ---- atlas texts ----

constexpr const char* text_atlas = R"(
page.png
size: 349, 266
format: RGBA8888
filter: Linear, MipMap
repeat: x
hat
  rotate: true
  xy: 315, 172
  size: 92, 24
  orig: 100, 30
  offset: 3, 4
  index: -1
cap
  rotate: false
  xy: 2, 3
  size: 10, 20
  split: 1, 2, 3, 4
  pad: 1, 2, 3, 4
  orig: 10, 20
  offset: 0, 0
  index: -1

second.png
size: 10,10
format: RGBA8888
filter: Nearest,Nearest
repeat: none
cap
  rotate: 180
  xy: 0, 0
  size: 10, 10
  orig: 10, 10
  offset: 0, 0
  index: 2
)";

TEST(atlas, reads_the_text_format) {
    atlas made;
    made.parse(text_atlas, [](const std::string& page) { return "images/" + page; });
    ASSERT_EQ(made.pages.size(), 2u);
    EXPECT_EQ(made.pages[0]->texture, "images/page.png");
    const atlas_region& hat = *made.findRegion("hat");
    EXPECT_EQ(hat.degrees, 90);
    // The size in the text is that of the upright image, 92 x 24. Turned, it takes 24 x 92 pixels
    // of the page, hence 315 + 24 = 339 and 172 + 92 = 264.
    EXPECT_FLOAT_EQ(hat.u, 315 / 349.f);
    EXPECT_FLOAT_EQ(hat.u2, 339 / 349.f);
    EXPECT_FLOAT_EQ(hat.v, 172 / 266.f);
    EXPECT_FLOAT_EQ(hat.v2, 264 / 266.f);
    // 3 pixels are missing at the left, 5 at the right, 4 below and 2 above; the page holds the rest on its side.
    EXPECT_THAT(hat.on_page({0.03f, 2 / 30.f}), near(hat.u, hat.v2));
    EXPECT_THAT(hat.on_page({0.95f, 26 / 30.f}), near(hat.u2, hat.v));
    EXPECT_EQ(made.findRegion("cap")->page, made.pages[1]);  // the later one counts
    // This cap fills its whole page turned by 180 degrees, so the image's top left is the page's
    // bottom right.
    EXPECT_THAT(made.findRegion("cap")->on_page({0, 0}), near(1, 1));
    EXPECT_FALSE(made.findRegion("shoe"));
}

TEST(atlas, tells_what_is_wrong_with_a_text) {
    // Without with_loader the loader is empty, which must be reported as an error of its own
    // instead of being called.
    auto fails = [](std::string_view text, const char* message, bool with_loader = true) {
        atlas::image_loader load = [](const std::string& page) { return page; };
        try {
            atlas().parse(text, with_loader ? load : nullptr);
            ADD_FAILURE() << message;
        } catch (const error& problem) {
            EXPECT_THAT(problem.what(), HasSubstr(message));
        }
    };
    fails("", "no text");
    fails("a.png", "no image loader", false);
    fails("a.png\nformat: RGBA8888", "Atlas must specify page width/height. Please export to the latest atlas format");
    fails("a.png\nsize: 1,1\nformat: RGBA8888\nfilter: Soft, Linear\nrepeat: none", "Soft");
    fails("a.png\nsize: 1,1\nformat", "Invalid line: format");
}

}  // namespace
}  // namespace skeletal
