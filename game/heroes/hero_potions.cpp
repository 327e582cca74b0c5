#include "game/heroes/hero_potions.hpp"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/files.hpp"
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
constexpr float glowing = 0.3f;            // exposure

std::string known_mode(const std::string& name) { return def_animation::find(name) ? name : ""; }

// Most potions do the same to who sits: the overlay "SITTING" takes care of his legs.
std::string seated(const std::string& mode) { return def_animation::find(mode + "_sit") ? mode + "_sit" : mode; }

}  // namespace

// ---- drinking ----

void hero_potions::set(std::string_view asked, bool from_load) {
    std::string name(asked);
    if (tavrin_settings.disable_crude_humor && name == "potion_fart") name = "potion_blocked";
    const bool cleans = name == def_potions::clean, frozen = hero_.potion_animation_mode == "potion_ice_freeze";
    const bool breaking = hero_.animation_mode.starts_with("potion_ice_end"), thaws = frozen && cleans;
    if (frozen && !thaws && name != "potion_ice") {
        services::lib_particles.preset(
            "char_ice_break_particles",
            preset_options{.play = true, .x = -10, .y = -110, .group = hero_, .id = hero_.number});
    }

    const float size = hero_.potion_size;
    look_off(name);
    look(name, true);
    hero_.potion_mode = cleans ? "" : name;
    hero_.potion_animation_mode = known_mode(name);
    sit_mode = seated(hero_.potion_animation_mode);
    hero_.potion_tube_animation_mode = name.empty() ? "" : known_mode(name + "_tube");
    if (hero_.animation_mode == "potion_ice") hero_.empty_track(1);  // he isn't frozen yet: there is nothing to break
    if (thaws) {
        hero_.set_animation_mode("potion_ice_end", false, true);
    } else if (cleans) {
        hero_.behaviour.potion_changed();
    } else if (!name.empty()) {
        hero_.behaviour.potion_drunk();
    }
    if (breaking && name == "potion_ice") freeze_at_once();
    else if (!name.empty() && !frozen) dust();
    hero_.set_sitting(hero_.is_sitting);
    if (hero_.parent_obj && hero_.potion_size != size) hero_.parent_obj->size_changed();
    if (hero_.is_hanging) hero_.hang();

    hero_record* record = hero_.record();
    if (!record) return;
    if (!from_load) {
        record->potion_effect = hero_.potion_mode;
        record->potion_time = game_ms();
    }
    hero_.cancel_timer("end_potion");
    if (record->potion_effect.empty()) return;
    const double end = record->potion_time + def_constants.potion_effect_duration * 1000.0;
    hero_.create_timer("end_potion", std::max(end - game_ms(), 0.0), [this] { set(def_potions::clean); });
}

void hero_potions::check_load() {
    hero_record* record = hero_.record();
    if (!record || record->potion_effect.empty()) return;
    if (game_ms() - record->potion_time >= def_constants.potion_effect_duration * 1000.0)
        return record->potion_effect.clear();
    const engine::json restoring = engine::scenes::variable("is_restoring");
    engine::scenes::set_variable("is_restoring", false);
    set(record->potion_effect, true);
    if (hero_.potion_mode == "potion_ice") freeze_at_once();
    engine::scenes::set_variable("is_restoring", restoring);
}

void hero_potions::dust() {
    if (!hero_.parent()) return;
    services::lib_particles.preset("potion_dust_particles", preset_options{
        .play = true, .x = 0, .y = hero_.y - hero_.height() * hero_.original_scale / 2, .group = hero_.parent()});
}

void hero_potions::stop_particles() {
    services::lib_particles.preset("dish_particles", preset_options{.stop = true});
    services::lib_particles.preset("food_particles", preset_options{.stop = true, .id = hero_.number});
}

// ---- behaviour ----

std::string hero_potions::mode_now() const {
    if (hero_.is_sitting && !sit_mode.empty()) return sit_mode;
    if (hero_.in_tube && !hero_.potion_tube_animation_mode.empty()) return hero_.potion_tube_animation_mode;
    if (!hero_.potion_animation_mode.empty()) return hero_.potion_animation_mode;
    return hero_.potion_mode.empty() ? "" : "potion_default";
}

void hero_potions::override_pose(std::string_view clip) {
    const auto* mode = def_animation::find(hero_.potion_animation_mode);
    if (mode && !mode->override_clip.empty() && !clip.starts_with("potion"))
        hero_.play_clip(6, mode->override_clip, true);
    else hero_.empty_track(6);
}

// ---- looks ----

void hero_potions::look_off(std::string_view except) {
    if (!look_.empty() && look_ != except) look(look_, false);
}

void hero_potions::look(std::string_view potion, bool on) {
    auto& clothes = hero_.wardrobe;
    const std::string own = "animal_" + to_string(hero_.number);
    if (!on) {
        untint();
        old = zombie = invisible = false;
        look_.clear();
        hero_.skeleton->global_exposure = 0;
        resize(1);
        return clothes.reset_dress();
    }
    if (potion == look_) look(potion, false);
    look_ = potion;
    const potion_def* bottle = def_potions::that_does(potion);
    resize(bottle ? bottle->size : 1);
    if (potion == "potion_color") {
        tint(0, hero_.def.colour_intensity);
        hero_.create_transition("hue_angle", hero_,
                                {.numbers = {{&hero_.skeleton->hue_angle, 360}}, .time = 5000, .iterations = 0});
    } else if (potion == "potion_zombie") {
        zombie = true;
        clothes.temporary_undress();
        clothes.add("dress_20");
        tint(hero_.def.zombie_hue, hero_.def.zombie_intensity);
    } else if (potion == "potion_baby") {
        clothes.temporary_undress();
        const auto& outfits = hero_.def.baby_outfits;
        clothes.add("potion_baby" + to_string(outfits[engine::random_int(0, int(outfits.size()) - 1)]));
    } else if (potion == "potion_old") {
        old = true;
        clothes.temporary_undress();
        clothes.add(own + "_old");
        clothes.add("dress_21");
    } else if (potion == "potion_hipnose") {
        clothes.add("hypnosis_2");
    } else if (potion == "potion_glow") {
        glow(false);
    } else if (potion == "potion_turtle") {
        change_body(10);
    } else if (potion == "potion_fish") {
        change_body(11);
    } else if (potion == "potion_invisible") {
        invisible = true;
        clothes.set_dress(hero_.current_dress, {.dont_save = true});
    } else if (hero_.potion_size == 1) {
        look_.clear();
    }
    hero_.update(0);
}

void hero_potions::resize(float size) {
    hero_.potion_size = size;
    hero_.skeleton->x_scale = hero_.skeleton->y_scale = -size;
}

// The whole body but what must stay white or dark: eyes and hair.
void hero_potions::tint(float hue, float intensity) {
    auto& skeleton = *hero_.skeleton;
    constexpr std::array left_out{"white", "eye_left", "eye_right", "characters_hair_left", "characters_hair_right"};
    skeleton.hue_list.clear();
    const std::string own = "animal_" + to_string(hero_.current_animal);
    if (const auto skin = skeleton.data->findSkin(own))
        for (const auto& entry : skin->entries())
            if (std::ranges::find(left_out, entry.name) == left_out.end())
                skeleton.hue_list.insert(entry.attachment->name);
    skeleton.hue_angle = hue, skeleton.hue_intensity = 0;
    hero_.create_transition("hue_fade", hero_, {.numbers = {{&skeleton.hue_intensity, intensity}}, .time = 500});
    hero_.wardrobe.add(own + "_over");
}

void hero_potions::untint() {
    hero_.cancel_transition("hue_angle");
    hero_.cancel_transition("hue_fade");
    hero_.skeleton->hue_list.clear();
}

void hero_potions::change_body(int number) {
    auto& clothes = hero_.wardrobe;
    if (!clothes.has("animal_" + to_string(number))) return;
    clothes.fake_id = number;
    clothes.set_dress(hero_.current_dress, {.dont_save = true});
}

// His dress glows if there is a glowing one, else his body does.
void hero_potions::glow(bool keep_track) {
    const std::string dress = to_string(hero_.current_dress), number = to_string(hero_.number);
    glow_skin_ = engine::files::data("data/heroes/glowing_clothes.json").value(dress, "dress_" + dress + "_glow");
    if (const auto star = glow_skin_.find('*'); star != glow_skin_.npos) glow_skin_.replace(star, 1, number);
    if (!hero_.wardrobe.has(glow_skin_)) glow_skin_ = "animal_" + number + "_glow";  // most look the same whatever they wear
    hero_.wardrobe.add(glow_skin_);
    hero_.skeleton->global_exposure = glowing;
    if (!keep_track) hero_.play_clip(7, "potion15_1", true);
}

void hero_potions::remove_glow_skin() {
    if (!glow_skin_.empty()) hero_.wardrobe.remove(glow_skin_);
    glow_skin_.clear();
}

void hero_potions::renew_glow() {
    if (look_ != "potion_glow") return;
    remove_glow_skin();
    glow(true);
}

void hero_potions::renew_over_body() {
    if (look_ == "potion_hipnose") hero_.wardrobe.add("hypnosis_2");
    if (!invisible) return;
    hero_.wardrobe.remove(hero_.wardrobe.body_skin());
    hero_.wardrobe.remove("animal_" + to_string(hero_.current_animal) + "_over");
}

void hero_potions::renew_outfit() {
    if (zombie || old || look_ == "potion_baby") look(std::string(look_), true);
}

// ---- ice ----

bool hero_potions::is_frozen() const { return hero_.animation_mode.starts_with("potion_ice_freeze"); }
bool hero_potions::is_iced() const { return is_frozen() || hero_.animation_mode.starts_with("potion_ice_end"); }

void hero_potions::mode_entered() {
    if (hero_.animation_mode == "potion_ice" && hero_.potion_animation_mode == "potion_ice")
        hero_.on_sequence_complete = [this] { freeze(); };
}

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
    const point at = hero_.to_local({tap.x, tap.y});
    if (!hero_.behaviour.sequence_finished() || !engine::holds(ice, at)) return;
    services::lib_particles.preset(
        "char_ice_hit_particles",
        preset_options{.play = true, .x = at.x, .y = at.y - 5, .group = hero_, .id = hero_.number});
    sounds::play_sound("chisel_ice");
}
