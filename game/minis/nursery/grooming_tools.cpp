// Brush, towel and sponges.
#include "engine/clock.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/minis/nursery/grooming.hpp"
#include "game/minis/nursery/nursery.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

namespace nursery {

using engine::easings::out_sine;
using services::preset_options;

namespace {

// Tufts fly off the bristles, in the colours of whom they belong to.
void tufts(room_item& brush, engine::point bristles, std::string_view preset, int id) {
    // The point is counted from the brush, which is therefore given as the group, while the tufts
    // are drawn in the room's effects layer.
    services::lib_particles.preset(
        preset, preset_options{.play = true, .x = bristles.x, .y = bristles.y, .group = brush,
                               .draw_parent = brush.room_ref->layer("effects"), .id = id});
}

bool washes(const room_item& tool) { return tool.properties.value("also_clean_shampoo", false); }

}  // namespace

void add_beauty6_functions(room_item& brush) {
    // The brush owns the grooming object; the callbacks below, kept in that object or in the
    // brush, hold plain references to both.
    auto& tool = brush.own<grooming>(brush, "brush", care::treatment{.cleans = washes(brush)});
    tool.on_pet = [&brush, &tool](incubator& place) {
        tool.sound("brush_use");
        const int coat = place.pet()->coat.current();
        // A coat other than 0 is itself the id of the tufts: coat 3 gives the chameleon preset
        // with id 3. With coat 0 the pet's mini_id chooses them.
        if (coat) tufts(brush, tool.works_at, "mini_chameleon_fur_particles", coat);
        else tufts(brush, tool.works_at, "mini_fur_particles", place.data->mini_id);
    };
    tool.on_hero = [&brush, &tool](hero_item& hero) {
        tool.sound("brush_brushing_" + std::to_string(engine::random_int(1, 2)));
        tufts(brush, tool.works_at, "fur_particles", hero.character.current_animal);
    };
    brush.on_touch = [&brush, &tool](const item_event& event) {
        // Moves don't turn the brush, they would start a new transition each time. A brush with a
        // p_r of 10 turns to -45 when it is taken and back to 10 when it is let go; without p_r it
        // returns to 0.
        if (!event.moved()) {
            const float angle = event.began() ? -45 : brush.p_r.value_or(0);
            brush.create_transition("rotate", *brush.rotate_group, {.rotation = angle, .time = 100, .shape = out_sine});
            show_either(brush, event.began(), "beauty_on", "beauty_off");
        }
        tool.touch(event);
    };
    brush.on_destroy = [] {
        for (auto preset : {"mini_fur_particles", "mini_chameleon_fur_particles"}) end_effect(preset);
    };
}

void add_beauty5_functions(room_item& towel) {
    // Shares the kind "brush" with the brush for heroes, but cleans without asking the item's
    // properties.
    auto& tool = towel.own<grooming>(towel, "brush", care::treatment{.cleans = true});
    tool.on_pet = [&tool](incubator&) { tool.sound("towel_use"); };
    tool.on_hero = [&tool](hero_item&) { tool.sound("towel_use"); };
    towel.on_touch = [&towel, &tool](const item_event& event) {
        show_held(towel, event, "beauty_on", "beauty_off");
        tool.touch(event);
    };
}

// Sponges, of which some foam on pets; all of them do on heroes.
void add_grooming_functions(room_item& sponge) {
    auto& tool = sponge.own<grooming>(sponge, "powder", care::treatment{.cleans = washes(sponge)});
    tool.hero_part = "";
    const bool has_handle = sponge.properties.value("has_handle", false);
    auto foam = [&sponge, &tool](engine::group& in) {
        // The timer "foam" does nothing when it ends; it only marks the last 40 ms as busy. Of
        // moves at 0, 16, 32 and 48 ms the first and the last make foam and sound.
        if (sponge.timers["foam"].running()) return;
        tool.sound("lofa_use");
        // The foam may lie in a layer of the nest or of the room, so the working point goes from
        // the sponge to content coordinates and from there into that layer.
        play_effect("big_sponge_particles", in, in.to_local(sponge.to_content(tool.works_at)));
        sponge.create_timer("foam", 40, [] {});
    };
    // Without "foams" on_pet stays empty, and grooming::touch then skips it; the care itself is
    // still given.
    if (sponge.properties.value("foams", false)) tool.on_pet = [foam](incubator& place) { foam(*place.item.layer("front")); };
    tool.on_hero = [foam, &sponge](hero_item&) { foam(*sponge.room_ref->layer("effects")); };
    sponge.on_touch = [&sponge, &tool, has_handle](const item_event& event) {
        if (has_handle && !event.moved())
            sponge.create_transition("rotate_extra", sponge.part("beauty"),
                                     {.rotation = event.began() ? 40.0f : 0.0f, .time = 100, .shape = out_sine});
        tool.touch(event);
    };
    sponge.on_destroy = [] { end_effect("big_sponge_particles"); };
}

}  // namespace nursery
