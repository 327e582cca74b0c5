#include "game/heroes/hero.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "engine/touch.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/heroes/def_animation.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/ui_effects.hpp"

using engine::point;

namespace {

constexpr point head_outline[] = {{-50, -105}, {-70, -55}, {-50, -5},  {0, 5},
                                  {50, -5},    {70, -55},  {50, -105}, {0, -115}};
constexpr point body_outline[] = {{-36, -55}, {-41, -30}, {-30, -5}, {2, 5}, {38, -5}, {45, -30}, {34, -55}};
constexpr float letting_go = 0.12f;        // seconds from hanging to the next pose
constexpr float body_rest = -12.94f;       // y of the body's joint when he stands
constexpr float glowing = 0.3f;            // exposure

// Clips that bring a thing along, in one of several looks.
constexpr struct {
    std::string_view clips, skin;
    int looks;
} side_skins[] = {{"classroom_toys", "toy_right_", 3},
                  {"classroom_toys", "toy_left_", 4},
                  {"classroom_table1", "book_", 5},
                  {"potion9_1", "potion_baby_toy", 7}};

// By how much a part has turned from its rest, in degrees clockwise: the figure is drawn upside down and mirrored.
float turned(const skeletal::transform& world) {
    return std::atan2(-world.x_axis.y, -world.x_axis.x) / skeletal::radians;
}

template <std::size_t Count>
void place(const point (&outline)[Count], const skeletal::transform& joint, std::vector<point>& polygon) {
    const engine::transform to = engine::placed(joint.origin.x, joint.origin.y, turned(joint), 1, 1);
    polygon.clear();
    for (const point& corner : outline) polygon.push_back(to(corner));
}

}  // namespace

hero::hero(int number, const hero_params& params)
    : number(number), def(def_heroes::of(number)), is_minigame(params.is_minigame) {
    original_scale = start_scale = params.scale;
    set_scale(params.scale);
    for (auto name : {"shadow", "character", "head", "mouth", "wardrobe_touch"}) add_layer(name);
    layer("character")->y = 5;

    const auto reader = skeleton_files::reader(params.spine_dir + "animal_atlas", params.unit);
    skeleton = drawn_skeleton::make(
        skeleton_files::read_skeleton(*reader, params.spine_dir + "animal_skeleton", true), *layer("character"));
    skeleton->x_scale = skeleton->y_scale = -1;
    skeleton->light_slot = skeleton->data->findSlot("halo");
    skeleton_files::read_clips_from(*skeleton, reader, dirs_def::spine + "animations/anim_");
    head_ = bone("HEAD"), body_ = bone("BODY"), mouth_ = skeleton->data->findSlot("mouth");
    hands_[0] = bone("L_arm_extra"), hands_[1] = bone("R_arm_extra");

    skeleton->state->on_event = [this](auto& entry, const auto& event, float late) { hear(entry, event, late); };
    skeleton->state->on_complete = [this](skeletal::track_entry& entry) {
        const std::string clip = entry.clip->name;
        if (clip == "<empty>") return;
        if (entry.track == 1) behaviour.step(clip);
        else if (const auto tell = on_complete) tell(clip);
    };
    wishes.was_made();
    wardrobe.dress_from_roster();
    eyes.init();
    update(0);  // so that his parts are where they belong
    behaviour.enter({});
}

void hero::destroy() {
    stop_event_sound(500);
    for (auto preset : {"food_particles", "dish_particles", "char_ice_break_particles", "char_heart_particles",
                        "fart_particles", "big_dust_particles"})
        services::lib_particles.preset(preset, services::preset_options{.stop = true, .destroy = true, .id = number});
    hero_character::destroy();
}

// ---- where he is ----

room_object* hero::room() const { return parent_obj ? parent_obj->room_ref.get() : nullptr; }
bool hero::in_inventory() const { return parent_obj && parent_obj->in_inventory; }
bool hero::on_screen() const { return parent_obj && parent_obj->is_on_screen; }
hero* hero::of(hero_item* item) { return item ? dynamic_cast<hero*>(&item->character) : nullptr; }

point hero::place_of(int bone) const {
    const auto& at = skeleton->bones[bone].world.origin;
    return {at.x, at.y};
}
point hero::hand_place(bool front) const { return place_of(hands_[front]); }

std::vector<point> hero::outline_of(int slot) const {
    std::vector<point> corners;
    const auto* shown = slot < 0 ? nullptr : skeleton->slots[slot].attachment.get();
    if (shown)
        skeleton->place_vertices(slot, *shown, [&](auto, skeletal::vec2 at) { corners.push_back({at.x, at.y}); });
    return corners;
}

void hero::add_bounds(engine::box& total, const engine::transform& to) const {
    const engine::box own = bounds();
    for (point corner :
         {point{own.x_min, own.y_min}, {own.x_max, own.y_min}, {own.x_max, own.y_max}, {own.x_min, own.y_max}})
        total.include(to(corner));
}

behaviour_limits hero::animations_def() const {
    const auto* mode = behaviour.mode();
    return mode ? behaviour_limits{mode->cant_eat, mode->cant_hit, mode->dont_cancel_on_move} : behaviour_limits{};
}

// ---- clips ----

bool hero::play(int track, std::string_view clip, bool loop) {
    if (!def_animation::has_clip(clip)) return false;
    if (track == 1 || track == 3) stop_event_sound(100);
    take_side_skins(clip);
    return skeleton->state->setAnimationByName(track, clip, loop) != nullptr;
}

void hero::add_clip(int track, std::string_view clip, bool loop, double delay) {
    if (def_animation::has_clip(clip)) skeleton->state->addAnimationByName(track, clip, loop, float(delay));
}

void hero::take_side_skins(std::string_view clip) {
    for (const auto& side : side_skins)
        if (clip.starts_with(side.clips))
            wardrobe.add(std::string(side.skin) + std::to_string(engine::random_int(1, side.looks)));
}

void hero::empty_track(int track) {
    if (track == 1) stop_event_sound(100);  // it belongs to the clip
    if (track != 1 || !behaviour.is_icebound()) skeleton->state->set_empty(track);
}

bool hero::is_playing(int track) const {
    const auto entry = skeleton->state->current(track);
    return entry && (entry->running() || entry->time < entry->mix_duration);  // one that ends a pose takes a moment
}

double hero::time_left(int track) const {
    const auto entry = skeleton->state->current(track);
    if (!entry) return 0;
    return entry->loop ? std::numeric_limits<double>::infinity() : entry->clip->duration - entry->time;
}

void hero::update_without_transform(double seconds) {
    skeleton->update_without_transform(float(seconds));
    hands.watch();
}

void hero::update(double seconds) {
    const engine::ref<hero> alive(this);
    skeleton->update_without_transform(float(seconds));
    if (!alive) return;
    if (follow_eyes || eyes_back_transition) eyes.update();
    hands.reach();
    skeleton->global_exposure = std::max(exposure_, potions.look().glows ? glowing : 0);
    skeleton->updateWorldTransform();
    hands.watch();
    skeleton->take_along(*layer("mouth"), mouth_);

    const auto& head = skeleton->bones[head_].world;
    const auto& body = skeleton->bones[body_].world;
    engine::group& on_head = *layer("head");
    on_head.x = head.origin.x, on_head.y = head.origin.y, on_head.rotation = turned(head);
    place(head_outline, head, head_polygon);
    place(body_outline, body, body_polygon);
    if (auto* shadow = item<engine::image>("shadow")) {
        const float size = std::abs(skeleton->x_scale);
        const float near =
            std::clamp(1 + (body.origin.y - body_rest * size) / 80, 0.0f, 1.0f);  // less when he is in the air
        shadow->x_scale = shadow->y_scale = near * size;
        shadow->alpha = 0.75f * near;
        shadow->x = 2 + body.origin.x;
        shadow->y = size > 0.5f ? 1 : 3;
    }
}

// ---- what clips ask for ----

void hero::hear(const skeletal::track_entry&, const skeletal::event& event, float late) {
    if (!on_screen() && !is_minigame) return;
    if (event.name == "drop_object") {
        drop_object(true);
    } else if (event.name == "drop_sound") {
        if (last_hold_item && !last_hold_item->drop_sound.empty()) sounds::play_sound(last_hold_item->drop_sound.any());
    } else if (event.name == "particles") {
        constexpr float missed = 0.1f;     // seconds: nobody could see him, and only foam goes on until it is stopped
        if (late > missed && !event.stringValue.starts_with("bubble_")) return;
        hands.start_particles(event.stringValue);
        engine::events::dispatch({"start_particles", {{"which", event.stringValue}, {"value", event.intValue}},
                                  engine::ref<hero_item>(parent_obj)});
    } else if (event.name == "event") {
        if (event.stringValue == "start_proppeler") check_propeller(true);
        if (event.stringValue == "stop_proppeler") check_propeller(false);
    } else if (!event.name.starts_with("sounds/")) {
        play_event_sound(event, late);
    }
}

// "animal_laugh" is each hero's own laugh: "a_laugh" for the first one. Who is only watched speaks less, and lower.
void hero::play_event_sound(const skeletal::event& event, float late) {
    constexpr std::string_view own = "animal_";
    if (tavrin_settings.disable_crude_humor && event.name.find("fart") != std::string::npos) return;
    const bool speaks = event.name.starts_with(own), watched_only = speaks && engine::touch::untouched_ms() > 60'000;
    if (watched_only && engine::random_int(0, 1)) return;
    const std::string sound =
        speaks ? def_heroes::of(current_animal).voice + "_" + event.name.substr(own.size()) : event.name;
    if (event.stringValue != "free_channel") stop_event_sound();
    sounds::event_params params;
    params.keep_channel = true;
    params.factor = watched_only ? 0.5f : 1;
    params.sound_seek = late * 1000;
    event_channel_ = sounds::play_event_sound(sound, params);
    if (parent_obj) parent_obj->hold_sound(event_channel_);
}

void hero::stop_event_sound(double fade) {
    fade > 0 ? engine::audio::fade_out(event_channel_, fade) : engine::audio::stop(event_channel_);
    event_channel_ = {};
}

void hero::set_event_volume(float factor) { sounds::set_volume(event_channel_, factor); }

// ---- body ----

void hero::set_skin(std::string_view skin, bool keep_pose) {
    wardrobe.add(std::string(skin));
    if (!keep_pose) update(0);
}

void hero::set_sitting(bool on) {
    const bool stands_up = is_sitting && !on;
    is_sitting = on;
    y = on ? 26 * (potion_size - 1) : 0;  // a small one sits higher
    if (on) {
        show_shadow(false);
        play(4, "SITTING");
        behaviour.potion_changed();        // to what it does on a seat
    } else {
        empty_track(4);
        if (stands_up) squash(-1);
        if (stands_up && (!behaviour.mode() || behaviour.mode()->can_breathe)) breathe(true);
    }
    update(0);
}

// Only how he is drawn: his size, his shadow and where he is touched stay.
void hero::squash(float strength) {
    if (potions.is_frozen()) return;
    const auto of = [strength](std::vector<float> changes) {
        for (float& change : changes) change = 1 + strength * change;
        return changes;
    };
    ui_effects::bounce(*layer("character"), {.times = {50, 100, 90, 80},
                                             .scales_x = of({0.09f, -0.04f, 0.015f, 0}),
                                             .scales_y = of({-0.13f, 0.06f, -0.02f, 0}),
                                             .name = "squash",
                                             .easings = {"out_sine", "in_out_sine", "in_out_sine", "in_out_sine"}});
}

void hero::start_hanging(bool on) {
    if (instrument_id) return;
    is_hanging = on;
    if (on) {
        drop_object();
        for (int track : {0, 1, 2, 4, 5, 6}) empty_track(track);
        hang();
        show_shadow(false);
        talk.stop_other();
        behaviour.stop_speaking();
    } else {
        skeleton->state->set_empty(3, in_inventory() ? 0 : letting_go);  // those on the shelf aren't posed anew
        potions.override_pose("stop hanging");
        update(0);
        last_wish_time = std::max(last_wish_time, engine::clock::game_ms() - 25000);
    }
}

// Some potions have a way of their own.
void hero::hang() {
    const auto* potion = def_animation::find(potion_animation_mode);
    const bool own_way = potion && !potion->hanging.empty();
    play(3, own_way ? potion->hanging[engine::random_int(0, int(potion->hanging.size()) - 1)] : "hanging", true);
}

void hero::punch(const item_event& event) {
    drop_object();
    if (potions.is_frozen()) return potions.chip_ice(event);
    breathe(false);
    const std::string_view push = potion_mode == "potion_zombie" ? "zombie_push"
                                  : potion_mode == "potion_old"  ? "old_push"
                                                                 : "sitting_push";
    def_animation::clips known;
    for (int i = 1; i <= 3; ++i)
        if (const std::string clip = std::string(push) + std::to_string(i); def_animation::has_clip(clip))
            known.push_back(clip);
    if (known.empty()) return breathe(true);
    play(1, known[engine::random_int(0, int(known.size()) - 1)]);
    if (push == "sitting_push") potions.override_pose("hit");
    if (is_sitting) play(4, "SITTING");
}

void hero::add_shadow() {
    if (items.contains("shadow")) return;
    auto& shadow = add_item<engine::image>("shadow", *layer("shadow"), dirs_def::shadow, 60, 20);
    shadow.x = shadow.y = 1;
    shadow.alpha = 0.75f;
    shadow.visible = !is_sitting;
}

void hero::show_shadow(bool on) {
    if (auto* shadow = item("shadow")) shadow->visible = on;
}

void hero::set_pale(bool on) {
    skeleton->pale = on;
    update(0);
}

void hero::check_propeller(bool on) {
    const auto* hat = current_hat ? def_shop_items::find("clothes", "hats", current_hat) : nullptr;
    if (on && hat && hat->is_propeller) play(8, "PROPELLER", true);
    else empty_track(8);
}

std::unique_ptr<hero> lib_character::new_minigame_character(int number, float scale) {
    return std::make_unique<hero>(number, hero_params{scale, "images/spine_minigame/", 0.25f, true});
}
