/*
 * Turns the name of a drunk potion into a look, a behaviour mode and a timer that ends it. set()
 * does this in order: look, mode names, behaviour, then the roster record and the timer, which
 * calls set() again with the clean potion. check_load() goes the same way for a potion already
 * running, with the time it has left. mode_now() picks from the names that set() and freeze() have
 * stored, so these must be written before the behaviour is told of a change. Ice has a step more:
 * mode_entered() waits for the freezing clips to end, and freeze() then swaps the mode.
 */
#include "game/heroes/hero_potions.hpp"

#include <algorithm>
#include <array>
#include <map>

#include "engine/clock.hpp"
#include "engine/scenes.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/def_potions.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/heroes/def_animation.hpp"
#include "game/heroes/hero.hpp"
#include "game/rooms/hero_item.hpp"

using engine::clock::game_ms;
using engine::point;
using services::preset_options;
using std::to_string;

namespace {

// The block of ice around a frozen hero.
const std::vector<point> ice{{86, -121}, {120, -183}, {98, -234}, {67, -248}, {20, -228}, {-62, -248}, {-102, -233},
                             {-112, -167}, {-78, -115}, {-61, 16}, {-17, 31}, {34, 10}, {72, 7}, {112, -93}};

// Of the potions that change how he looks. Babies have an outfit each.
const std::map<std::string, potion_look> looks = {
    {"potion_baby", {.outfit = "potion_baby"}},
    {"potion_old", {.face = "old_age", .outfit = "dress_21"}},
    {"potion_hipnose", {.face = "hypnosis_2"}},
    {"potion_zombie", {.outfit = "dress_20"}},
    {"potion_glow", {.glows = true}},
    {"potion_turtle", {.body = 10}},
    {"potion_fish", {.body = 11}},
    {"potion_invisible", {.invisible = true}},
};

// Empty when no mode has this name; mode_now() then falls back to "potion_default" while
// potion_mode is set.
std::string known_mode(const std::string& name) { return def_animation::find(name) ? name : ""; }

// Most potions do the same to who sits: the overlay "SITTING" takes care of his legs.
std::string seated(const std::string& mode) { return def_animation::find(mode + "_sit") ? mode + "_sit" : mode; }

}  // namespace

// ---- drinking ----

void hero_potions::set(std::string_view asked, bool from_load) {
    // A copy, because the name may be swapped below and because check_load() passes a view of the
    // string in the roster record.
    std::string name(asked);
    if (tavrin_settings.disable_crude_humor && name == "potion_fart") name = "potion_blocked";
    // Read before the mode names are overwritten below. A frozen hero who drinks the clean potion
    // thaws by his own clips; with another one, say "potion_fish", the ice bursts into particles
    // at once.
    const bool cleans = name == def_potions::clean, frozen = hero_.potion_animation_mode == "potion_ice_freeze";
    const bool breaking = hero_.animation_mode.starts_with("potion_ice_end"), thaws = frozen && cleans;
    if (frozen && !thaws && name != "potion_ice") {
        services::lib_particles.preset(
            "char_ice_break_particles",
            preset_options{.play = true, .x = -10, .y = -110, .group = hero_, .id = hero_.number});
    }

    // The old size, since change_look() overwrites it; the seat or room thing around him is told
    // only if the two differ.
    const float size = hero_.potion_size;
    change_look(name);
    hero_.potion_mode = cleans ? "" : name;
    hero_.potion_animation_mode = known_mode(name);
    sit_mode = seated(hero_.potion_animation_mode);
    // Without the check an empty name would be looked up as "_tube".
    hero_.potion_tube_animation_mode = name.empty() ? "" : known_mode(name + "_tube");
    if (hero_.animation_mode == "potion_ice") hero_.empty_track(1);  // he isn't frozen yet: there is nothing to break
    // One course of three: thawing sets the breaking mode directly, the clean potion tells the
    // behaviour of a change, a new potion tells it of a drink. An empty name reaches none of them.
    if (thaws) {
        hero_.set_animation_mode("potion_ice_end", false, true);
    } else if (cleans) {
        hero_.behaviour.potion_changed();
    } else if (!name.empty()) {
        hero_.behaviour.potion_drunk();
    }
    // Ice drunk while he still breaks out of the last ice skips the freezing clips. This must
    // follow potion_drunk(), as freeze() replaces the mode chosen there. A hero who was frozen
    // gets no dust.
    if (breaking && name == "potion_ice") freeze_at_once();
    else if (!name.empty() && !frozen) dust();
    hero_.set_sitting(hero_.is_sitting);
    if (hero_.parent_obj && hero_.potion_size != size) hero_.parent_obj->size_changed();
    if (hero_.is_hanging) hero_.hang();

    hero_record* record = hero_.record();
    if (!record) return;
    // On load the first drinking time stays, so changing rooms doesn't prolong the effect.
    if (!from_load) {
        record->potion_effect = hero_.potion_mode;
        record->potion_time = game_ms();
    }
    // Cancelled before the return, so that an ended potion leaves no timer behind and a second
    // potion doesn't inherit the end of the first.
    hero_.cancel_timer("end_potion");
    if (record->potion_effect.empty()) return;
    // The duration is in seconds, the clock in ms. With a duration of 300, a potion drunk at
    // 100000 ends at 400000; loaded at 160000, it has 240000 ms to go.
    const double end = record->potion_time + def_constants.potion_effect_duration * 1000.0;
    hero_.create_timer("end_potion", std::max(end - game_ms(), 0.0), [this] { set(def_potions::clean); });
}

void hero_potions::check_load() {
    hero_record* record = hero_.record();
    if (!record || record->potion_effect.empty()) return;
    // Ran out in the meantime: the record is cleared and his look stays untouched.
    if (game_ms() - record->potion_time >= def_constants.potion_effect_duration * 1000.0)
        return record->potion_effect.clear();
    // Whatever set() starts finds the flag off; the former value is put back afterwards.
    const engine::json restoring = engine::scenes::variable("is_restoring");
    engine::scenes::set_variable("is_restoring", false);
    set(record->potion_effect, true);
    // The record says "potion_ice" both while he freezes and when he is frozen, so after a load he
    // is simply frozen.
    if (hero_.potion_mode == "potion_ice") freeze_at_once();
    engine::scenes::set_variable("is_restoring", restoring);
}

// Half his scaled height above his own y, in his parent's group; without a parent there is no
// group to put it in.
void hero_potions::dust() {
    if (!hero_.parent()) return;
    services::lib_particles.preset("potion_dust_particles", preset_options{
        .play = true, .x = 0, .y = hero_.y - hero_.height() * hero_.original_scale / 2, .group = hero_.parent()});
}

void hero_potions::stop_particles() {
    for (auto preset : {"dish_particles", "food_particles"})
        services::lib_particles.preset(preset, preset_options{.stop = true, .id = hero_.number});
}

// ---- behaviour ----

std::string hero_potions::mode_now() const {
    // The order decides: a seat goes before the tube, the tube before the standing mode.
    // "potion_default" is left for a running potion with no mode of its own.
    if (hero_.is_sitting && !sit_mode.empty()) return sit_mode;
    if (hero_.in_tube && !hero_.potion_tube_animation_mode.empty()) return hero_.potion_tube_animation_mode;
    if (!hero_.potion_animation_mode.empty()) return hero_.potion_animation_mode;
    return hero_.potion_mode.empty() ? "" : "potion_default";
}

// Track 6 lies over his other clips. Clips named "potion..." clear it, so that they are seen
// themselves.
void hero_potions::override_pose(std::string_view clip) {
    const auto* mode = def_animation::find(hero_.potion_animation_mode);
    if (mode && !mode->override_clip.empty() && !clip.starts_with("potion"))
        hero_.play_clip(6, mode->override_clip, true);
    else hero_.empty_track(6);
}

// ---- looks ----

void hero_potions::change_look(const std::string& potion) {
    // A potion that isn't listed, the empty name included, gets the plain look, which also wipes
    // the one before.
    const auto known = looks.find(potion);
    look_ = known == looks.end() ? potion_look() : known->second;
    if (potion == "potion_baby") {
        // Drawn anew at each call: with outfits 3 and 7 the skin is "potion_baby3" or
        // "potion_baby7". The list must not be empty.
        const auto& outfits = hero_.def.baby_outfits;
        look_.outfit += to_string(outfits[engine::random_int(0, int(outfits.size()) - 1)]);
    }
    const potion_def* bottle = def_potions::that_does(potion);
    hero_.potion_size = bottle ? bottle->size : 1;
    // The skeleton's scale is the size with a minus on both axes; keep the sign when changing the
    // size.
    hero_.skeleton->x_scale = hero_.skeleton->y_scale = -hero_.potion_size;

    // Overlays, hue transitions and the hue list of the last potion go first, or its glow or tint
    // would show through the new look.
    for (int track : {6, 7}) hero_.empty_track(track);
    if (look_.glows) hero_.play_clip(7, "potion15_1", true);
    for (auto change : {"hue_angle", "hue_fade"}) hero_.cancel_transition(change);
    hero_.skeleton->hue_list.clear();
    if (potion == "potion_zombie") tint(hero_.def.zombie_hue, hero_.def.zombie_intensity);
    if (potion == "potion_color") {
        tint(0, hero_.def.colour_intensity);
        hero_.create_transition("hue_angle", hero_,
                                {.numbers = {{&hero_.skeleton->hue_angle, 360}}, .time = 5000, .iterations = 0});
    }
    // The wardrobe draws on the look and this flag, so both are set before it renews.
    hero_.temporary_undressed = !look_.outfit.empty();
    hero_.wardrobe.renew();
    hero_.update(0);
}

// The whole body but what must stay white or dark, eyes and hair, and what all heroes share: open mouths, ideas, a brush.
void hero_potions::tint(float hue, float intensity) {
    auto& skeleton = *hero_.skeleton;
    constexpr std::array left_out{"white", "eye_left", "eye_right", "characters_hair_left", "characters_hair_right"};
    // Pictures are listed by name, from the skin of his current animal; those under "faces/" stay
    // out too.
    for (const auto& part : hero_.wardrobe.find("animal_" + to_string(hero_.current_animal))->entries())
        if (const std::string& picture = part.attachment->name;
            std::ranges::find(left_out, part.name) == left_out.end() && !picture.starts_with("faces/"))
            skeleton.hue_list.insert(picture);
    // The angle jumps while the intensity is 0 and can't be seen; then the colour fades in over
    // half a second.
    skeleton.hue_angle = hue, skeleton.hue_intensity = 0;
    hero_.create_transition("hue_fade", hero_, {.numbers = {{&skeleton.hue_intensity, intensity}}, .time = 500});
}

// ---- ice ----

bool hero_potions::is_frozen() const { return hero_.animation_mode.starts_with("potion_ice_freeze"); }
bool hero_potions::is_iced() const { return is_frozen() || hero_.animation_mode.starts_with("potion_ice_end"); }

// Once he is frozen the potion's mode is "potion_ice_freeze", so the second test keeps freeze()
// from being armed again.
void hero_potions::mode_entered() {
    if (hero_.animation_mode == "potion_ice" && hero_.potion_animation_mode == "potion_ice")
        hero_.on_sequence_complete = [this] { freeze(); };
}

// potion_mode stays "potion_ice", so the record and the end timer run on. The seat's mode is
// renewed before the behaviour asks for it.
void hero_potions::freeze() {
    hero_.potion_animation_mode = "potion_ice_freeze";
    sit_mode = seated(hero_.potion_animation_mode);
    hero_.behaviour.potion_changed();
}

void hero_potions::freeze_at_once() {
    freeze();
    hero_.update(10);
}

void hero_potions::chip_ice(const item_event& tap) {
    // The outline is in his own coordinates: a tap at (0, -100) hits the ice, one at (0, 50) lies
    // below it. While a sequence still runs, taps chip nothing.
    const point at = hero_.to_local({tap.x, tap.y});
    if (!hero_.behaviour.sequence_finished() || !engine::holds(ice, at)) return;
    services::lib_particles.preset(
        "char_ice_hit_particles",
        preset_options{.play = true, .x = at.x, .y = at.y - 5, .group = hero_, .id = hero_.number});
    sounds::play_sound("chisel_ice");
}
