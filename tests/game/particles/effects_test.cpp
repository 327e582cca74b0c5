/*
 * Plays effects by name through lib_particles::preset, moves time on in exact steps with run(),
 * and judges by the particles that live and by the emitters and types that lib_pyrrix holds under
 * their names. Those are shared: an effect is built once for its name and id, found again by later
 * calls, and stays until it is destroyed or its group goes. Hence counts hold only when nothing is
 * left over from an earlier effect. Emitters that lib_kardon_particles makes from a file and
 * bursts of confetti go other ways and are checked through their own objects.
 */
#include "engine/files.hpp"
#include "game/particles/confetti.hpp"
#include "game/particles/effect.hpp"
#include "game/particles/lib_kardon_particles.hpp"
#include "game/particles/native_emitter.hpp"
#include "tests/game/particles/running_engine.hpp"

namespace {

using lib_particles::preset;
using services::preset_options;

TEST_F(running_engine, every_effect_is_seen) {
    // These two play but emit nothing until a rate is set.
    const std::set<std::string> waits_for_its_rate{"cook_ice_ice_particles", "cook_sneeze_particles"};
    auto& room = engine::create<engine::group>();
    room.x = 240, room.y = 160;
    for (const auto& [name, row] : engine::files::data("data/particles.json").items()) {
        bool seen = false;
        for (const bool burst : {true, false}) {     // some are only seen as a burst, slow ones only as a flow
            // Both ways are started and destroyed even if the burst has been seen; only the
            // waiting is skipped then.
            preset(name, {.play = true, .one_shot = burst, .group = room});
            // At most 300 steps for each way, and it stops at the first living particle.
            for (int i = 0; i < 60 * 5 && !seen; ++i) run(engine::step_ms), seen = !living().empty();
            preset(name, {.destroy = true});
        }
        // Fails both ways: for an effect that isn't seen, and for one on the list that is.
        EXPECT_NE(seen, waits_for_its_rate.contains(name)) << name;
    }
    EXPECT_EQ(lib_pyrrix::CountEmitters(), 0);
    EXPECT_TRUE(living().empty());
}

TEST_F(running_engine, big_stars_come_in_three_waves) {
    preset("big_stars", {.play = true, .x = 240, .y = 160});
    EXPECT_EQ(living().size(), 6u);
    // The waves bring 6, 8 and 20 stars: 6 at once, 14 between 180 and 240 ms, 34 between 470 and
    // 530 ms. None may die before that, or the sums would be lower.
    run(180);
    EXPECT_EQ(living().size(), 6u);
    run(60);
    EXPECT_EQ(living().size(), 14u);
    run(230);
    EXPECT_EQ(living().size(), 14u);
    run(60);
    EXPECT_EQ(living().size(), 34u);
    EXPECT_FALSE(lib_pyrrix::EmitterIsActive("E_BIG_STARS"));
}

TEST_F(running_engine, an_effect_is_built_once_moved_stopped_and_destroyed) {
    // Stopping what was never built returns null and builds nothing.
    EXPECT_EQ(preset("food_particles", {.stop = true, .id = 1}), nullptr);
    auto* first = preset("food_particles", {.play = true, .x = 5, .id = 1});
    preset("food_particles", {.play = true, .id = 2});
    // The same id gives the same emitter, and what isn't named stays as it was: x is still 5 when
    // only y is set to 7.
    EXPECT_EQ(preset("food_particles", {.play = true, .y = 7, .id = 1}), first);
    EXPECT_EQ((engine::point{first->x, first->y}), (engine::point{5, 7}));
    preset("food_particles", {.stop = true, .id = 1});
    EXPECT_FALSE(lib_pyrrix::EmitterIsActive("E_FOOD_PARTICLES_1"));
    EXPECT_TRUE(lib_pyrrix::EmitterIsActive("E_FOOD_PARTICLES_2"));
    EXPECT_EQ(preset("food_particles", {.stop = true, .destroy = true, .id = 1}), nullptr);
    // The particle types go with their emitter. Their names carry the id, so those of id 2 are
    // untouched.
    EXPECT_FALSE(lib_pyrrix::GetParticleType("P_FOOD_PARTICLES_1_4"));
    EXPECT_TRUE(lib_pyrrix::GetParticleType("P_FOOD_PARTICLES_2_4"));

    preset("fur_particles", {.id = 2}), preset("fur_particles", {.id = 4});
    preset("fur_particles", {.destroy = true, .id = 4});
    EXPECT_FALSE(lib_pyrrix::GetEmitter("E_BRUSH_PARTICLES_2")) << "every hero's fur goes together";
}

TEST_F(running_engine, an_effect_of_many_is_ended_only_where_it_plays) {
    auto& one = engine::create<engine::group>();
    auto& other = engine::create<engine::group>();
    // The stars sit in a child of this group, so ending them by the group must look further down
    // than its own level.
    preset("small_stars", {.play = true, .group = one.add<engine::group>()});
    run(50);
    preset("small_stars", {.destroy = true, .group = other});
    EXPECT_FALSE(living().empty());
    preset("small_stars", {.destroy = true, .group = one});
    EXPECT_TRUE(living().empty());
}

TEST_F(running_engine, an_effect_that_went_with_its_room_is_built_again) {
    auto& room = engine::create<engine::group>();
    auto& layer = room.add<engine::group>();
    preset("water_particles", {.play = true, .group = room, .draw_parent = layer});
    // The emitter goes with the room, without a destroy. The next call must notice that and not
    // return the one that is gone.
    room.remove();
    run(50);
    auto& next = engine::create<engine::group>();
    auto& next_layer = next.add<engine::group>();
    ASSERT_TRUE(preset("water_particles", {.play = true, .group = next, .draw_parent = next_layer}));
    run(200);
    ASSERT_FALSE(living().empty());
    // Particles are drawn in draw_parent and not in group, and here in the new layer, not in the
    // one that was removed.
    EXPECT_EQ(living().front()->object->parent(), &next_layer);
}

TEST_F(running_engine, callers_choose_colours_and_rates) {
    const engine::json colors = {{{"colorStart", {255, 0, 0}}, {"num_of_particles", 4}},
                                 {{"colorStart", {0, 0, 255}}, {"num_of_particles", 6}}};
    // Without play this only builds the effect with its colours. The next call names none and
    // still gets them.
    preset("pummel_particles", {.data = {{"colors", colors}}});
    preset("pummel_particles", {.play = true});
    // 4 red ones and 6 blue ones. The last is blue, with 255 in the data turned into 1 in the
    // tint.
    EXPECT_EQ(living().size(), 10u);
    EXPECT_EQ(living().back()->picture->tint, (engine::colour{0, 0, 1}));
    // The next count must start from nothing.
    lib_pyrrix::ClearParticles();

    preset("cook_ice_ice_particles", {.play = true});
    lib_particles::change_emission_rate("cook_ice_ice_particles", 1, 5);
    run(430);
    EXPECT_EQ(living().size(), 5u);
}

TEST_F(running_engine, a_touched_bubble_pops) {
    auto& room = engine::create<engine::group>();
    preset("bubble_particles", {.play = true, .x = 240, .y = 160, .group = room});
    run(120);
    ASSERT_EQ(living().size(), 1u);
    const auto bubble = living().front();
    const engine::point at = bubble->object->content_bounds().centre();
    // Stopped before the touch, so that no new bubble comes up and the list can become empty.
    preset("bubble_particles", {.stop = true});
    engine::touch::finger(engine::touch_phase::began, 1, at.x, at.y);
    run(2 * engine::step_ms);
    EXPECT_TRUE(living().empty());
    const auto splashes = [&] { return room.children().size(); };
    EXPECT_GT(splashes(), 2u) << "its emitter, and the splash with its drops";
    run(1000);
    // The drops have removed themselves. The emitter stays, since it was stopped and not
    // destroyed.
    EXPECT_EQ(splashes(), 1u);
}

TEST_F(running_engine, a_finger_reaches_through_smoke) {
    auto& room = engine::create<engine::group>();
    bool reached = false;
    // The room holds nothing but the effect, so this is called only if the smoke itself catches
    // the finger.
    room.touch = [&](const engine::touch_event&) { return reached = true; };
    preset("pan_smoke_particles_front", {.play = true, .x = 240, .y = 160, .group = room});
    run(600);
    ASSERT_FALSE(living().empty());
    const engine::point at = living().front()->object->content_bounds().centre();
    engine::touch::finger(engine::touch_phase::began, 1, at.x, at.y);
    run(2 * engine::step_ms);
    EXPECT_FALSE(reached);
}

TEST_F(running_engine, what_else_flows_on_bursts_once_and_where_it_is_told) {
    auto& room = engine::create<engine::group>();
    auto& wand = room.add<engine::group>();
    preset("bubble_particles", {.play = true, .group = room, .target = wand});
    run(500);
    preset("bubble_particles", {.stop = true, .clear = true});
    // The same emitter is used again. If the wand stayed its target, the bubbles would start near
    // x = 0 and not around 240.
    preset("bubble_particles", {.play = true, .one_shot = true, .x = 240, .y = 160, .group = room});
    run(300);
    EXPECT_EQ(living().size(), 10u);
    for (const auto& bubble : living()) EXPECT_GT(bubble->object->x, 150) << "not where the wand has been";
    // And the other way round: one_shot must not stay either, so the flow still runs after three
    // seconds.
    preset("bubble_particles", {.play = true, .group = room, .target = wand});
    run(3000);
    EXPECT_TRUE(lib_pyrrix::EmitterIsActive("E_BUBBLE_PARTICLES1"));
}

TEST_F(running_engine, snow_falls_until_it_is_removed) {
    auto& window = engine::create<engine::group>();
    auto* snow = lib_kardon_particles::new_emitter({.file = "data/particles/snow_ui.json",
                                                    .image = "images/rooms/gym/snow/snowflake1.png", .parent = window});
    ASSERT_TRUE(snow);
    run(10000);
    // After ten seconds as many flakes vanish as come, which leaves about four.
    EXPECT_NEAR(static_cast<engine::group*>(snow)->children().size(), 4, 1);
    EXPECT_GT(snow->bounds().y_max, 20);
    // Counts on when the tests are repeated in one process; with the same name again, the error
    // would be missing.
    static int round = 0;
    const std::string none = "data/particles/none_" + std::to_string(++round) + ".json";  // each is reported once
    EXPECT_FALSE(lib_kardon_particles::new_emitter({.file = none, .image = "any"}));
    EXPECT_EQ(errors.size(), 1u);
    errors.clear();
}

// A ring that closes: each starts at the larger radius, and is at the smaller one when its life ends.
TEST_F(running_engine, native_emitters_know_rings) {
    emitter_description ring{.maxParticles = 60, .sourcePositionx = 30, .angleVariance = 180, .emitterType = 1,
                             .minRadius = 10, .maxRadius = 100};
    // Halves places and radii alike: the centre goes from 30 to 15, the radii from 10 and 100 to 5
    // and 50. The distances below are measured from there.
    ring.scale(0.5f);
    auto& emitter = engine::create<native_emitter>(ring, "images/rooms/gym/snow/snowflake1.png");
    float least = 100, most = 0;
    for (int i = 0; i < 180; ++i) {
        run(engine::step_ms);
        for (const auto& flake : emitter.children()) {
            const float away = std::hypot(flake->x - 15, flake->y);
            least = std::min(least, away), most = std::max(most, away);
        }
    }
    EXPECT_NEAR(least, 5, 1);
    EXPECT_NEAR(most, 50, 1);
}

TEST_F(running_engine, confetti_lands_and_makes_room) {
    for (int i = 0; i < 5; ++i) lib_particles::confetti({.kind = 1 + i});
    auto& sixth = lib_particles::confetti({.x = 100, .direction = -1, .kind = 2});
    // Pieces of this kind are numbered up to 36; a higher number gives null.
    EXPECT_TRUE(sixth.piece(36));
    EXPECT_FALSE(sixth.piece(37));
    sixth.remove();
    run(engine::step_ms);
    // The count must fall for a burst that is removed from outside as well, or its place would
    // stay taken. The other five end by themselves below.
    EXPECT_EQ(lib_particles::active_confetti(), 5) << "a burst that left with its room";
    run(4700);
    EXPECT_EQ(lib_particles::active_confetti(), 0);
}

}  // namespace
