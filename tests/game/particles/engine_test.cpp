/*
 * Drives the particle engine through its calls by name and checks, on a clock the tests step
 * themselves, when particles are born, how they move and fade, and when they go. The usual path is
 * that make registers an emitter and a type under one name, StartEmitter sets it going, run lets
 * time pass and living collects what is there to be checked. Emitters, types, shapes, listeners
 * and fields are kept by the engine under their names, so listeners and shapes are set before the
 * start they should affect. The fixture expects an empty error list at the end.
 */
#include "game/frame/session.hpp"
#include "tests/game/particles/running_engine.hpp"

namespace {

using namespace lib_pyrrix;

TEST_F(running_engine, a_burst_is_there_at_once_and_a_flow_comes_evenly) {
    make("burst", 10);
    StartEmitter("burst", true);
    EXPECT_EQ(living("burst").size(), 10u);
    EXPECT_FALSE(EmitterIsActive("burst"));
    // For a one-shot start the rate is a count, and its fraction is dropped: 2.5 gives 2.
    make("part", 2.5);
    StartEmitter("part", true);
    EXPECT_EQ(living("part").size(), 2u);

    // The particles outlive the whole test, so the number living is the number born: 10 a second
    // for a duration of 1000 ms makes 5 at 500 ms, 10 at the end, and no more in the second that
    // follows.
    make("flow", 10, {{"lifeTime", 5000}});
    StartEmitter("flow");
    EXPECT_TRUE(living("flow").empty());
    run(500);
    EXPECT_NEAR(living("flow").size(), 5, 1);
    run(1500);
    EXPECT_NEAR(living("flow").size(), 10, 1);
    EXPECT_FALSE(EmitterIsActive("flow"));

    // With loop set, the duration of 1000 ms doesn't end the flow: 3 seconds at 10 a second make
    // about 30.
    make("endless", 10, {{"lifeTime", 5000}}, 1000, true);
    StartEmitter("endless");
    run(3000);
    EXPECT_NEAR(living("endless").size(), 29, 2);
}

TEST_F(running_engine, a_burst_takes_no_time_from_the_others) {
    make("moving", 1, {{"velocityStart", 60}, {"lifeTime", 5000}});
    StartEmitter("moving", true);
    const auto moving = living("moving").front();
    make("burst", 1);
    const float start = moving->object->y;
    // A start must not move the engine on by itself. Sixty steps carry the other particle 60 up, a
    // second's worth at 60 a second; if the sixty starts took time too, it would be further than
    // that.
    for (int i = 0; i < 60; ++i) StartEmitter("burst", true), run(engine::step_ms);
    EXPECT_NEAR(moving->object->y, start - 60, 1);
}

TEST_F(running_engine, a_particle_lives_as_its_type_says) {
    make("fading", 1, {{"fadeOutSpeed", -10}, {"fadeOutDelay", 700}, {"lifeTime", 5000},
                       {"velocityStart", 100}, {"weight", 0.1}});
    StartEmitter("fading", true);
    const auto one = living().front();
    // Still before the fadeOutDelay of 700, so alpha is whole. The height is 160 less 100 * 0.68 =
    // 68 of rise, plus the fall by weight: 0.1 pulls with 98 a second squared, which is about 22.7
    // after 0.68 s, so y is near 114.7.
    run(680);
    EXPECT_FLOAT_EQ(one->object->alpha, 1);
    EXPECT_NEAR(one->object->y, 160 - 68 + 0.5f * 98 * 0.68f * 0.68f, 2);
    // Now at 850 ms. Fading by 10 a second from 700 on takes 100 ms, so the particle is gone by
    // about 800, long before its lifeTime. The shared pointer keeps the particle itself, but its
    // drawing has been let go.
    run(170);
    EXPECT_TRUE(living().empty());
    EXPECT_FALSE(one->object);

    make("leaving", 1, {{"velocityStart", 1000}, {"lifeTime", 5000}});
    make("bouncing", 1, {{"velocityStart", 1000}, {"lifeTime", 5000}, {"bounceY", true}});
    StartEmitter("leaving", true), StartEmitter("bouncing", true);
    // At 1000 a second both reach the top after 160 ms. One is removed there; the other turns
    // round and is on its way down, which is a positive ySpeed, at about y 240.
    run(400);
    EXPECT_TRUE(living("leaving").empty());
    EXPECT_GT(living("bouncing").front()->ySpeed, 0);
}

TEST_F(running_engine, nothing_moves_or_ages_while_the_game_or_the_engine_sleeps) {
    make("star", 5, {{"velocityStart", 50}, {"fadeOutSpeed", -0.1}, {"lifeTime", 3000}});
    StartEmitter("star", true);
    run(100);
    const auto one = living().front();
    // The time left to live is compared, not killTime itself, so the check holds even if the clock
    // has moved on while the particles slept.
    const auto look = [&] {
        return std::tuple(one->object->x, one->object->y, one->object->alpha, one->killTime - now());
    };
    const auto before = look();

    engine::loop::suspend();
    // A start while the loop is suspended adds nothing: there are still 5, not 10.
    StartEmitter("star", true);
    EXPECT_EQ(living().size(), 5u);
    engine::loop::resume(5);
    EXPECT_EQ(look(), before);

    // A freeze asked for by the game has to outlast a suspend and resume of the whole engine. The
    // 6000 ms run here are twice the lifeTime of 3000, so if frozen time counted, nobody would be
    // left after WakeUp.
    Freeze();
    run(5000);
    engine::loop::suspend();
    engine::loop::resume(1);
    run(1000);
    EXPECT_EQ(look(), before) << "the system wakes only what it put to sleep";
    WakeUp();
    run(engine::step_ms);
    EXPECT_EQ(living().size(), 5u);
    EXPECT_NE(look(), before);
}

TEST_F(running_engine, listeners_may_delete_anything) {
    make("first", 5, {{"lifeTime", 50}});
    make("second", 50);
    int killed = 0;
    // This runs in the middle of an engine update and pulls away its own emitter and type as well
    // as another emitter with its living particles. The update has to bear all that, and the
    // listener that is just running. All five particles are due at the same time, yet one call is
    // expected.
    SetEmitterListener("first", [&](const particle& ended) {
        ++killed;
        EXPECT_EQ(ended.typeName(), "first");
        DeleteEmitter("first");
        DeleteEmitter("second");
        DeleteParticleType("first");
        ClearParticles("second");
        make("third", 3);
        // A start from within an update shows no particles at once; the three are there when the
        // run is over.
        StartEmitter("third", true);
        EXPECT_TRUE(living("third").empty()) << "an update inside an update";
    });
    make("greedy", 10);
    // The spawn listener removes type and emitter at the first birth, which cuts the burst short:
    // 1 particle instead of 10.
    SetSpawnEmitterListener("greedy", [&](particle&) {
        DeleteParticleType("greedy");
        DeleteEmitter("greedy");
    });
    StartEmitter("greedy", true);
    EXPECT_EQ(living("greedy").size(), 1u);
    // The flow of 50 a second has some 50 ms to bring out particles before the first burst dies,
    // so the listener has something to clear.
    StartEmitter("second"), StartEmitter("first", true);
    run(100);
    EXPECT_EQ(killed, 1) << "a listener goes with its emitter";
    EXPECT_TRUE(living("second").empty());
    EXPECT_EQ(living("third").size(), 3u);
}

TEST_F(running_engine, listeners_hear_of_the_particles_of_all_emitters) {
    std::map<std::string, int> born, ended;
    make("told", 2, {{"lifeTime", 50}}), make("other", 3, {{"lifeTime", 50}});
    // The two kinds of listener differ in reach. The spawn listener set for one emitter hears of
    // births from both, while the one for the end is called just for particles of its own emitter.
    SetSpawnEmitterListener("told", [&](const particle& one) { ++born[one.emitterName()]; });
    SetEmitterListener("told", [&](const particle& one) { ++ended[one.emitterName()]; });
    StartEmitter("told", true), StartEmitter("other", true);
    run(100);
    EXPECT_EQ(born, (std::map<std::string, int>{{"other", 3}, {"told", 2}}));
    EXPECT_EQ(ended, (std::map<std::string, int>{{"told", 2}})) << "only these were born with a listener";

    StartEmitter("told", true);
    // Taking the listener away also silences particles that are already alive: the count stays at
    // 2 from the first start and doesn't become 4.
    SetEmitterListener("told", nullptr);
    run(100);
    EXPECT_EQ(ended["told"], 2);
}

TEST_F(running_engine, particles_start_on_the_shape_of_their_emitter) {
    make("frame", 40, {{"velocityStart", 1000}});
    const auto group = GetEmitter("frame")->group;
    // Segments are a length and an angle, laid end to end from the emitter: 100 at 90 degrees
    // leads from (240, 160) to (340, 160), then 60 at 180 degrees leads down. With corners_only
    // the particles start where a segment begins and fly along it, so 40 of them share two places.
    // A velocity of 1000 a second is a speed of 1 per millisecond.
    DefineEmissionShape("frame", {.segments = {{100, 90}, {60, 180}}, .corners_only = true}, true);
    StartEmitter("frame", true);
    std::set<std::tuple<int, int, int, int>> starts;  // places and ways
    for (const auto& one : living())
        starts.emplace(std::lround(one->lastX), std::lround(one->lastY), std::lround(one->xSpeed),
                       std::lround(one->ySpeed));
    EXPECT_EQ(starts, (std::set<std::tuple<int, int, int, int>>{{240, 160, 1, 0}, {340, 160, 0, 1}}));

    ClearParticles();
    group->rotation = 90;
    // The rotation of the group is added to the segment: 90 + 90 = 180, so the line now runs down
    // from y 160 to 260. The particles still fly to the right, since without corners_only they
    // don't follow the segment.
    DefineEmissionShape("frame", {.segments = {{100, 90}}, .use_emitter_rotation = true});
    EXPECT_TRUE(group->children().empty()) << "the lines of the first shape";
    StartEmitter("frame", true);
    for (const auto& one : living()) {
        EXPECT_NEAR(one->lastX, 240, 0.1);
        EXPECT_TRUE(one->lastY >= 159.9 && one->lastY < 260) << one->lastY;
        EXPECT_NEAR(one->xSpeed, 1, 0.01) << "the way of the emitter";
    }
    DeleteEmissionShape("frame");
    EXPECT_FALSE(GetEmitter("frame")->Shape);
}

TEST_F(running_engine, an_emitter_sounds_once_a_start) {
    session.sound = true;
    make("siren", 1, {}, 5000);
    // The sound is due 300 ms after the start: there is no channel at 280 and one at 340. The
    // emitter lasts 5000 ms, so at 840 it is StopEmitter, through auto_stop, that silences it.
    SetEmitterSound("siren", {.name = "bubbles_pop_1", .delay = 300, .auto_stop = true, .how = {.loops = -1}});
    StartEmitter("siren");
    run(280);
    EXPECT_FALSE(GetEmitter("siren")->soundChannel);
    run(60);
    const auto playing = GetEmitter("siren")->soundChannel;
    EXPECT_TRUE(engine::audio::playing(playing));
    run(500);
    EXPECT_EQ(GetEmitter("siren")->soundChannel, playing);
    StopEmitter("siren");
    EXPECT_FALSE(engine::audio::playing(playing));
}

TEST_F(running_engine, an_error_in_a_listener_stops_nothing) {
    make("star", 3, {{"lifeTime", 50}});
    SetEmitterListener("star", [](particle&) { throw std::runtime_error("oh"); });
    StartEmitter("star", true);
    run(200);
    EXPECT_TRUE(living().empty());
    EXPECT_EQ(errors.size(), 3u);
    // The three errors were wanted. The fixture's destructor expects an empty list, so they are
    // cleared here.
    errors.clear();
}

TEST_F(running_engine, particles_go_with_the_group_that_shows_them) {
    auto& room = engine::create<engine::group>();
    make("star", 5);
    room.insert(*GetEmitter("star")->group);
    StartEmitter("star", true);
    // Particles are shown beside the emitter's group, in its parent, so they go when that parent
    // is removed. The emitter remains without a group, and starting it then does nothing.
    EXPECT_EQ(living().front()->object->parent(), &room);
    room.remove();
    run(50);
    EXPECT_TRUE(living().empty());
    EXPECT_FALSE(GetEmitter("star")->group);
    StartEmitter("star", true);
    EXPECT_TRUE(living().empty());
}

TEST_F(running_engine, fields_notice_stop_and_push) {
    make("drop", 1, {{"velocityStart", 100}, {"lifeTime", 5000}});  // rises from y 160
    std::vector<std::string> told;
    // Rising 100 a second from 160, the drop is inside the door, y 120 to 100, between 400 and 600
    // ms. At 850 it is at y 75, just short of the wall, whose lower edge at 70 it meets at 900 and
    // ends there.
    CreateFXField("door", {.x = 240, .y = 110, .mode = 6, .size = engine::point{40, 20}});
    AddFXListener("door", [&](fx_field::phase phase, const fx_field& field, const particle&) {
        told.push_back(field.name + (phase == fx_field::phase::enter ? " in" : " out"));
    });
    CreateFXField("wall", {.x = 240, .y = 60, .mode = 2, .size = engine::point{40, 20}});
    // Covers the place where the drop starts and would end it at once, but its fxID is not the
    // drop's.
    CreateFXField("others", {.x = 240, .y = 140, .mode = 2, .radius = 50, .fxID = 7});
    StartEmitter("drop", true);
    run(850);
    EXPECT_EQ(told, (std::vector<std::string>{"door in", "door out"}));
    EXPECT_EQ(living().size(), 1u);
    run(150);
    EXPECT_TRUE(living().empty());

    // The rotation gives the way of the push: 90 is to the right, so the drop leaves x 240
    // although it was sent straight up.
    CreateFXField("wind", {.x = 240, .y = 160, .rotation = 90, .mode = 4, .strength = 100, .radius = 30});
    StartEmitter("drop", true);
    run(200);
    EXPECT_GT(living().front()->object->x, 250);
}

TEST_F(running_engine, properties_are_set_by_name) {
    make("star", 1, {{"lifeTime", 1000}});
    SetParticleProperty("star", "velocityStart", 500);
    SetParticleProperty("star", "imagePath", "images/effects/star2.png");
    // A property the type was not made with is ignored when set later, while a known one is
    // replaced. A single imagePath ends up as a list of one.
    SetParticleProperty("star", "lifeTimeVariation", 700);  // it was made without one
    const auto type = GetParticleType("star");
    EXPECT_FLOAT_EQ(type->vs, 0.5f);
    EXPECT_EQ(type->imagePath, std::vector<std::string>{"images/effects/star2.png"});
    EXPECT_FALSE(type->lifeTimeVariation);
}

}  // namespace
