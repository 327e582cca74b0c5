/*
 * Plays short clips on a one-bone skeleton read from text, and compares the pose and the calls to
 * listeners with numbers that can be worked out by hand. A player joins a skeleton and an
 * animation_state over the same data; its run first moves time on, which lets clips complete and
 * follow one another, and then applies the tracks to the pose. On top of that, heard keeps a log
 * of what the listeners were told, so that order and lateness are compared as text. Time moves by
 * the seconds a test hands over, so no real clock is involved.
 */
#include "tests/skeleton/figure.hpp"

namespace skeletal {
namespace {

using testing::ElementsAre;
using testing::FloatNear;

// A body with two slots, and the clips under test.
std::shared_ptr<skeleton_data> with_clips(const std::string& clips, float scale = 1) {
    // The rest pose behind the numbers below is x 2, rotation 10 and scale 2 by 1, with the eye
    // open and nothing in the hat slot. Clips add to the position and rotation and multiply the
    // scale. A scale of 0.5 halves lengths, so x then rests at 1, while angles stay as they are.
    return read(R"({'bones': [{'name': 'body', 'x': 2, 'rotation': 10, 'scaleX': 2}],
        'slots': [{'name': 'eye', 'bone': 'body', 'attachment': 'open'}, {'name': 'hat', 'bone': 'body'}],
        'skins': [{'name': 'default', 'attachments': {'eye': {'open': {'path': 'box'}, 'shut': {'path': 'box'}},
                                                      'hat': {'hat': {'path': 'box'}}}}],
        'events': {'step': {'int': 3, 'string': 'soft'}, 'clap': {}}, 'animations': {)" + clips + "}}", false, scale);
}

struct player {
    explicit player(std::shared_ptr<skeleton_data> data) : pose(data), state(std::make_shared<animation_state>(data)) {}

    // A run of 0 seconds is useful too: it applies newly set clips at their first moment.
    void run(float seconds) { state->update(seconds), state->apply(pose); }
    float body(place::bone what) { return pose.value(0, what); }

    skeleton pose;
    std::shared_ptr<animation_state> state;
};

// ---- one timeline ----

struct value_case {
    // The inside of the body's entry in a clip, to be read at the given time after one single run.
    const char* timeline;
    float time;
    place::bone what;
    float value;
};

class values : public testing::TestWithParam<value_case> {};

TEST_P(values, at_a_time) {
    const auto& [timeline, time, what, value] = GetParam();
    // Read at half size, so that lengths which are not scaled would show: a key of 8 moves x by 4.
    player hero(with_clips("'clip': {'bones': {'body': {" + std::string(timeline) + "}}}", 0.5f));
    hero.state->setAnimationByName(0, "clip");
    hero.run(time);
    EXPECT_NEAR(hero.body(what), value, 1e-3f);
}

// Between 8 at 1 s and 12 at 2 s, the time 1.25 gives 9, halved 4.5, on top of the 1 at rest. A
// scale key without x means 1, so scale_x keeps its 2, and y goes from 3 back to 1, which is 2
// halfway. From 170 to -170 is 20 degrees by way of 180, a quarter of it 5. The uneven curve
// reaches the time 0.3125 in the middle of its parameter, where its height is 0.5375; that makes
// 53.75 of 100.
INSTANTIATE_TEST_SUITE_P(timeline, values, testing::Values(
    // The setup value, until the first key.
    value_case{"'translate': [{'time': 1, 'x': 8}, {'time': 2, 'x': 12}]", 0.9f, place::x, 1},
    value_case{"'translate': [{'time': 1, 'x': 8}, {'time': 2, 'x': 12}]", 1.25f, place::x, 1 + 4.5f},
    value_case{"'translate': [{'time': 1, 'x': 8}, {'time': 2, 'x': 12}]", 7, place::x, 1 + 6},
    value_case{"'translate': [{'x': 8, 'curve': 'stepped'}, {'time': 1, 'x': 12}]", 0.99f, place::x, 1 + 4},
    value_case{"'scale': [{'y': 3}, {'time': 1}]", 0.5f, place::scale_x, 2},
    value_case{"'scale': [{'y': 3}, {'time': 1}]", 0.5f, place::scale_y, 2},
    value_case{"'shear': [{'time': 1, 'y': 30}]", 1, place::shear_y, 30},
    // The shorter way round.
    value_case{"'rotate': [{'angle': 170}, {'time': 1, 'angle': -170}]", 0.25f, place::rotation, 10 + 175},
    value_case{"'rotate': [{'curve': 0.5, 'c3': 0.5}, {'time': 1, 'angle': 100}]", 0.5f, place::rotation, 10 + 50},
    value_case{"'rotate': [{'curve': 0.25, 'c2': 0.1, 'c3': 0.25}, {'time': 1, 'angle': 100}]", 0.3125f,
               place::rotation, 10 + 53.75f},
    value_case{"'rotate': [{'curve': 0}, {'time': 1, 'angle': 100}]", 0.5f, place::rotation, 10 + 50}));

// The length is the latest time among all kinds of keys: the rotation ends at 1, but the event at
// 1.5 decides. A key without a time sits at 0 and adds no length.
TEST(clip, lasts_until_its_latest_key) {
    auto data = with_clips(R"(
        'event': {'bones': {'body': {'rotate': [{'time': 1}]}}, 'events': [{'time': 1.5, 'name': 'clap'}]},
        'order': {'drawOrder': [{'time': 2}]}, 'still': {'bones': {'body': {'rotate': [{}]}}}, 'nothing': {})");
    EXPECT_FLOAT_EQ(data->findAnimation("event")->duration, 1.5f);
    EXPECT_FLOAT_EQ(data->findAnimation("order")->duration, 2);
    EXPECT_FLOAT_EQ(data->findAnimation("still")->duration, 0);
    EXPECT_FLOAT_EQ(data->findAnimation("nothing")->duration, 0);
}

// ---- several clips ----

TEST(state, gives_back_what_the_next_clip_does_not_move) {
    // The first clip changes something of every kind tested here, the second just the rotation, so
    // all the rest has to come back from the setup pose.
    player hero(with_clips(R"(
        'wink': {'bones': {'body': {'rotate': [{'angle': 50}], 'translate': [{'x': 5}]}},
                 'slots': {'eye': {'attachment': [{'name': 'shut'}], 'color': [{'color': '00ff00ff'}]},
                           'hat': {'attachment': [{'name': 'hat'}]}},
                 'drawOrder': [{'offsets': [{'slot': 'eye', 'offset': 1}]}]},
        'nod': {'bones': {'body': {'rotate': [{'angle': 20}]}}})"));
    hero.state->setAnimationByName(0, "wink");
    hero.run(0);
    EXPECT_EQ(hero.pose.slots[0].name, "shut");
    EXPECT_TRUE(hero.pose.slots[1].attachment);
    EXPECT_EQ(hero.pose.slot_tint(0), (colour{0, 1, 0, 1}));
    // The offset of 1 moves the eye one place later, behind the hat at index 1.
    EXPECT_THAT(hero.pose.draw_order, ElementsAre(1, 0));
    EXPECT_FLOAT_EQ(hero.body(place::x), 7);

    hero.pose.value(0, place::scale_y) = 3;  // the game's own, which no clip touches
    // No mix is set between the two, so the next run shows the new clip in full.
    hero.state->setAnimationByName(0, "nod");
    hero.run(0);
    EXPECT_EQ(hero.pose.slots[0].name, "open");
    EXPECT_FALSE(hero.pose.slots[1].attachment);
    EXPECT_EQ(hero.pose.slot_tint(0), colour{});
    EXPECT_THAT(hero.pose.draw_order, ElementsAre(0, 1));
    EXPECT_FLOAT_EQ(hero.body(place::x), 2);
    EXPECT_FLOAT_EQ(hero.body(place::rotation), 30);
    // Still 3, since giving back is limited to what the old clip had moved; resetting the whole
    // bone would wipe out the game's own value.
    EXPECT_FLOAT_EQ(hero.body(place::scale_y), 3);
}

TEST(state, higher_tracks_cover_lower_ones_from_their_first_key) {
    player hero(with_clips(R"('low': {'bones': {'body': {'rotate': [{'angle': 50}], 'translate': [{'x': 5}]}}},
        'high': {'bones': {'body': {'rotate': [{'time': 1, 'angle': 20}]}}})"));
    // Set before the lower track on purpose: the track number decides which clip covers the other,
    // not the order of the calls.
    hero.state->setAnimationByName(3, "high");
    hero.state->setAnimationByName(1, "low");
    // At 0.5 the high clip has not come to its key at 1 s, so the 50 of the low one shows, on top
    // of the 10 at rest. Half a second later the high one covers it with 20, but x, which it has
    // no keys for, still follows the low one.
    hero.run(0.5f);
    EXPECT_FLOAT_EQ(hero.body(place::rotation), 60);
    hero.run(0.5f);
    EXPECT_FLOAT_EQ(hero.body(place::rotation), 30);
    EXPECT_FLOAT_EQ(hero.body(place::x), 7);
    hero.state->clear(3);
    hero.run(0);
    EXPECT_FLOAT_EQ(hero.body(place::rotation), 60);
    // The track needs one more apply to give back its rotation. By the run after that it has to be
    // free.
    hero.state->set_empty(1);
    hero.run(0);
    EXPECT_FLOAT_EQ(hero.body(place::rotation), 10);
    hero.run(0);
    EXPECT_FALSE(hero.state->current(1));
}

TEST(state, mixes_when_asked) {
    player hero(with_clips(R"(
        'a': {'bones': {'body': {'rotate': [{'angle': 160}], 'translate': [{'x': 8}]}},
              'slots': {'eye': {'attachment': [{'name': 'shut'}]}}},
        'b': {'bones': {'body': {'rotate': [{'angle': -160}], 'scale': [{'x': 2}]}}})"));
    // The change from a to b takes one second; pairs without an entry here change at once.
    hero.state->mixes[{"a", "b"}] = 1;
    hero.state->setAnimationByName(0, "a");
    hero.run(0);
    hero.state->setAnimationByName(0, "b");
    // A quarter of the way through the mix. From 160 to -160 is 40 degrees by way of 180, and a
    // quarter of it is 10. Of the 8 that a moved x, three quarters are left, and the scale has
    // gone a quarter of the way from 2 to 4.
    hero.run(0.25f);
    EXPECT_NEAR(hero.body(place::rotation), 10 + 170, 1e-3);  // both: from the one to the other, the shorter way
    EXPECT_FLOAT_EQ(hero.body(place::x), 2 + 6);              // only the old one: back to rest
    EXPECT_FLOAT_EQ(hero.body(place::scale_x), 2 + 0.5f);     // only the new one: away from it
    // A picture cannot be half shown, so it goes back when the mix begins instead of fading.
    EXPECT_EQ(hero.pose.slots[0].name, "open");
    hero.run(1);
    EXPECT_FLOAT_EQ(hero.body(place::x), 2);
    EXPECT_FLOAT_EQ(hero.body(place::scale_x), 4);
}

TEST(state, bends_meshes_and_those_linked_to_them) {
    // The offset counts single numbers, not corners: 3 is the y of the second corner and 4 the x
    // of the third. Halfway these gain 2 and 1, so 0, 1 becomes 0, 3 and 1, 1 becomes 2, 1. The
    // twin shares the bending of its parent, while stiff opts out.
    auto data = read(R"({'bones': [{'name': 'body'}], 'slots': [{'name': 'flag', 'bone': 'body', 'attachment': 'flag'}],
        'skins': [{'name': 'default', 'attachments': {'flag': {
            'flag': {'type': 'mesh', 'path': 'box', 'uvs': [0,0, 0,1, 1,1], 'triangles': [0,1,2],
                     'vertices': [0,0, 0,1, 1,1]},
            'twin': {'type': 'linkedmesh', 'path': 'lying', 'parent': 'flag'},
            'stiff': {'type': 'linkedmesh', 'path': 'box', 'parent': 'flag', 'deform': false}}}}],
        'animations': {'wave': {'deform': {'default': {'flag': {'flag': [
            {}, {'time': 1, 'offset': 3, 'vertices': [4, 2]}]}}}}}})");
    player pole(data);
    pole.state->setAnimationByName(0, "wave");
    // The attachment goes in before the run, so that the clip is applied to the mesh that is now
    // in the slot. Running for 0 seconds keeps the clip at the moment the test chose.
    auto corners = [&](const char* name) {
        pole.pose.attach(0, name);
        pole.run(0);
        pole.pose.updateWorldTransform();
        std::vector<vec2> found;
        pole.pose.place_vertices(0, *pole.pose.slots[0].attachment, [&](std::size_t, vec2 p) { found.push_back(p); });
        return found;
    };
    pole.run(0.5f);
    EXPECT_THAT(corners("flag"), ElementsAre(vec2{0, 0}, vec2{0, 3}, vec2{2, 1}));
    EXPECT_THAT(corners("twin"), ElementsAre(vec2{0, 0}, vec2{0, 3}, vec2{2, 1}));
    EXPECT_THAT(corners("stiff"), ElementsAre(vec2{0, 0}, vec2{0, 1}, vec2{1, 1}));
    pole.state->clear();
    EXPECT_THAT(corners("flag"), ElementsAre(vec2{0, 0}, vec2{0, 1}, vec2{1, 1}));
}

// ---- what listeners hear ----

struct heard : player {
    // The listeners hold this, so a heard must stay where it was made.
    explicit heard(const std::string& clips) : player(with_clips(clips)) {
        auto note = [this](const char* what) {
            return [this, what](track_entry& e) { log.push_back(what + e.clip->name); };
        };
        state->on_start = note("start "), state->on_interrupt = note("interrupt "), state->on_end = note("end ");
        // Logged before then is called, so whatever that sets off comes later in the log.
        state->on_complete = [this](track_entry& e) {
            log.push_back("complete " + e.clip->name);
            if (then) then(e);
        };
        // How late an event is heard is noted in whole hundredths of a second, which hides float
        // noise: 0.25 s becomes 25.
        state->on_event = [this](track_entry&, const event& e, float late) {
            log.push_back(e.name + " " + std::to_string(std::lround(late * 100)));
        };
    }
    // Empties the log as well, so each check sees what happened since the one before.
    std::vector<std::string> take() { return std::exchange(log, {}); }

    std::vector<std::string> log;
    // What a test wants done when a clip completes; empty unless it sets it.
    std::function<void(track_entry&)> then;
};

// One second long because of its last event, which falls right on the end and so tests that it
// comes before the completion.
constexpr const char* walk =
    "'walk': {'events': [{'name': 'step'}, {'time': 0.5, 'name': 'step'}, {'time': 1, 'name': 'clap'}]}";
// Neither has any length; one of them turns the body by 5, so the pose tells which is playing.
constexpr const char* still = "'still': {'bones': {'body': {'rotate': [{'angle': 5}]}}}, 'other': {}";

TEST(listeners, hear_each_event_once_a_pass_and_before_its_end) {
    heard hero(walk);
    hero.state->setAnimationByName(0, "walk", true);
    EXPECT_THAT(hero.take(), ElementsAre("start walk"));
    hero.run(0);
    EXPECT_THAT(hero.take(), ElementsAre("step 0"));
    // The event at 0 was heard in the run before and must not be heard again while time stands
    // still.
    hero.run(0);
    EXPECT_THAT(hero.take(), ElementsAre());
    hero.run(0.75f);
    EXPECT_THAT(hero.take(), ElementsAre("step 25"));
    // Goes from 0.75 to 2.25 and so passes two ends. The clap at 1 is 1.25 late, the second pass
    // brings steps at 1 and 1.5 and a clap at 2, and the third starts with a step 0.25 late.
    hero.run(1.5f);
    EXPECT_THAT(hero.take(), ElementsAre("clap 125", "complete walk", "step 125", "step 75", "clap 25",
                                         "complete walk", "step 25"));

    hero.state->setAnimationByName(0, "walk");
    // Far past the end of a clip that does not loop: its events are heard once, with their full
    // lateness, and the next run brings nothing.
    hero.run(9);
    EXPECT_THAT(hero.take(), ElementsAre("interrupt walk", "start walk", "end walk", "step 900", "step 850",
                                         "clap 800", "complete walk"));
    hero.run(9);
    EXPECT_THAT(hero.take(), ElementsAre());
}

// Looping without length would otherwise complete endlessly within one update. The pose stays
// applied all the same.
TEST(listeners, hear_a_clip_without_length_complete_once_on_its_first_update) {
    heard hero(still);
    hero.state->setAnimationByName(0, "still", true);
    hero.take();
    hero.run(0);
    EXPECT_THAT(hero.take(), ElementsAre("complete still"));
    hero.run(1);
    EXPECT_THAT(hero.take(), ElementsAre());
    EXPECT_FLOAT_EQ(hero.body(place::rotation), 15);
}

TEST(listeners, may_set_the_next_clip) {
    heard hero(std::string(walk) + ", " + still);
    // Even where every clip is over at once, an update ends; the picture never shows the setup pose in between.
    hero.then = [&](track_entry& e) {
        // Swaps between two clips that are over as soon as they start, and runs the state again
        // from inside its own listener. A clip set here completes in the next run of the test and
        // not in the present one, which is what keeps this from going on for ever.
        hero.state->setAnimationByName(0, e.clip->name == "still" ? "other" : "still");
        hero.run(0);
    };
    hero.state->setAnimationByName(0, "walk");
    hero.run(1);
    EXPECT_FLOAT_EQ(hero.body(place::rotation), 15);
    EXPECT_THAT(hero.take(), ElementsAre("start walk", "step 100", "step 50", "clap 0", "complete walk",
                                         "interrupt walk", "start still", "end walk"));
    hero.run(0);
    EXPECT_THAT(hero.take(), ElementsAre("complete still", "interrupt still", "start other", "end still"));
    // Queued this time instead of set: behind a clip that has just completed it starts within the
    // same update.
    hero.then = [&](track_entry&) { hero.state->addAnimationByName(0, "still"); };
    hero.run(0);
    EXPECT_THAT(hero.take(), ElementsAre("complete other", "interrupt other", "start still", "end other"));
}

TEST(listeners, may_drop_the_state_and_the_clip) {
    heard hero(walk);
    std::weak_ptr<animation_state> state = hero.state;
    // Lets go of the last outside owner while the state is in the middle of its own update, which
    // therefore has to keep itself alive until it returns.
    hero.then = [&](track_entry&) { hero.state = nullptr; };
    auto clip = hero.state->setAnimationByName(0, "walk")->clip;
    // With the list emptied and the local pointer dropped below, the playing track is what still
    // owns the clip.
    hero.state->data->animations.clear();
    std::weak_ptr<const skeletal::clip> kept = clip;
    clip = nullptr;
    EXPECT_FALSE(kept.expired());
    // Calls update directly, because run would go on to use the state that the listener has just
    // dropped.
    hero.state->update(3);
    EXPECT_TRUE(state.expired());
    EXPECT_TRUE(kept.expired());
}

TEST(queue, follows_after_the_end_or_after_a_delay) {
    heard hero(std::string(walk) + ", " + still);
    hero.state->addAnimationByName(0, "walk");  // on an empty track: at once
    hero.state->addAnimationByName(0, "walk");
    // The 0.7 s count from the start of the clip before it, the second walk, and cut that one
    // short.
    auto last = hero.state->addAnimationByName(0, "still", false, 0.7f);
    EXPECT_THAT(hero.take(), ElementsAre("start walk"));
    // The first walk ends at 1 s, and the 0.25 s left over go to the second, whose first step is
    // that much late. Another 0.5 s bring it to 0.75, so the last clip starts 0.05 s in.
    hero.run(1.25f);
    EXPECT_THAT(hero.take(), ElementsAre("step 125", "step 75", "clap 25", "complete walk", "interrupt walk",
                                         "start walk", "end walk", "step 25"));
    hero.run(0.5f);
    EXPECT_THAT(hero.take(), ElementsAre("step 25", "interrupt walk", "start still", "end walk", "complete still"));
    EXPECT_NEAR(last->time, 0.05, 1e-6);

    hero.state->clear();
    hero.take();
    // On an empty track the start is heard before the delay is over, but the clip stands still
    // until then: no step after 0.75 s, and one that is 0.25 late after 1.25 s.
    hero.state->addAnimationByName(0, "walk", false, 1);
    hero.run(0.75f);
    EXPECT_THAT(hero.take(), ElementsAre("start walk"));
    hero.run(0.5f);
    EXPECT_THAT(hero.take(), ElementsAre("step 25"));
}

// A looping clip never ends by itself, so what is queued waits for the end of the pass: from 1.5 s
// on that is 2 s, still ahead at 1.9.
TEST(queue, waits_for_the_end_of_the_present_pass) {
    heard hero(std::string(walk) + ", " + still);
    hero.state->setAnimationByName(0, "walk", true);
    hero.run(1.5f);
    hero.state->addAnimationByName(0, "still");
    hero.run(0.4f);
    EXPECT_EQ(hero.state->current(0)->clip->name, "walk");
    hero.run(0.1f);
    EXPECT_EQ(hero.state->current(0)->clip->name, "still");
}

TEST(state, reads_missing_clips_and_keeps_time_scales) {
    player hero(with_clips("'a': {'events': [{'time': 4, 'name': 'clap'}]}"));
    std::vector<std::string> asked;
    // Asked for a name the data does not have; the clip is looked up once more afterwards. A name
    // that is still unknown, like c, gives no entry, and b is not asked for twice.
    hero.state->load_missing = [&](std::string_view name) {
        asked.emplace_back(name);
        clip made{.name = "b", .duration = 4};
        if (name == "b") hero.state->data->animations.push_back(std::make_shared<clip>(std::move(made)));
    };
    EXPECT_TRUE(hero.state->setAnimationByName(0, "a"));
    EXPECT_FALSE(hero.state->setAnimationByName(1, "c"));
    auto b = hero.state->setAnimationByName(2, "b");
    hero.state->setAnimationByName(2, "b");
    EXPECT_THAT(asked, ElementsAre("c", "b"));
    // Setting b again replaced its entry, so the pointer has to be fetched anew.
    b = hero.state->current(2);
    // The two scales multiply: one second counts 1.5 for b and 0.5 for a. Two more bring b to 4.5,
    // past its 4, where clip_time stops.
    hero.state->time_scale = 0.5f, b->time_scale = 3;
    hero.run(1);
    EXPECT_FLOAT_EQ(b->time, 1.5f);
    EXPECT_FLOAT_EQ(hero.state->current(0)->time, 0.5f);
    EXPECT_TRUE(b->running());
    hero.run(2);
    EXPECT_FALSE(b->running());
    EXPECT_FLOAT_EQ(b->clip_time(), 4);
}

}  // namespace
}  // namespace skeletal
