/*
 * Runs a pet's skeleton: its skins, eyes, mouth, garments and sounds. Every frame step() lets the
 * clips move the bones, then writes eyes, garment alpha and mouth over that pose, and computes the
 * world transforms last. Clips report back: their end goes to `behaviour_`, their events to
 * hear(). What it wears is kept in `garments_`, from which mood() also reads signs of illness or
 * care when it chooses a family.
 */
#include "game/minis/mini.hpp"

#include <algorithm>
#include <array>

#include "engine/clock.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/rooms/face_above.hpp"
#include "game/rooms/loudness.hpp"
#include "game/rooms/room_object.hpp"

using engine::point;
using services::preset_options;

namespace {

const std::string folder = "images/minis/spine/";

int crumbs_of(const mini& eater) { return 100 + eater.def().mini_id; }  // lower numbers are the heroes'

}  // namespace

mini::mini(int mini_id) {
    for (auto name : {"shadow", "character", "head", "mouth"}) add_layer(name);
    layer("character")->y = 5;
    const auto reader = skeleton_files::reader(folder + "minis_atlas");
    skeleton = drawn_skeleton::make(skeleton_files::read_skeleton(*reader, folder + "minis_skeleton", true),
                                            *layer("character"));
    skeleton->x_scale = skeleton->y_scale = -1;
    // Looked up once, as both are needed every frame.
    mouth_ = skeleton->data->findSlot("mouth"), at_mouth_ = skeleton->data->findBone("at_mouth");
    skeleton_files::read_clips_from(*skeleton, reader, folder + "animations/mini_anim_");
    skeleton->state->on_complete = [this](auto&) { behaviour_.clip_ended(); };
    skeleton->state->on_event = [this](auto&, const auto& event, float late) { hear(event, late); };
    set_new_skin(mini_id);
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { step(); });
}

void mini::set_new_skin(int mini_id) {
    // Ids start at 1, the list at 0.
    def_ = &def_minis::list().at(std::size_t(mini_id - 1));
    // The garments' skins belong to the former look, so the record and the combined skin are
    // emptied together. The coat comes after the new skin, since it is worn on top of it and asks
    // `def_` whether there is one.
    garments_.clear();
    skeleton->combined_skin = nullptr;
    skeleton->set_skin(std::to_string(def_->skin));
    coat.put_on();
    eyes_.init(*skeleton, {"EYE_R", "EYE_L"}, 5);
    needed_need.clear(), needed_medical.clear();
    playing_with_toy = has_wish = is_patted = false;
}

void mini::destroy() {
    engine::audio::fade_out(event_channel_, 500);
    for (int id = 1; id <= 3; ++id) end_effect("bubble_particles", id);
    // Crumbs have an id for each mini, 107 for number 7, so those of others fly on.
    end_effect("food_particles", crumbs_of(*this));
    mini_character::destroy();
}

// ---- from frame to frame ----

// It stands still while it is hidden, as when the room is decorated; off screen only its clips go on.
void mini::step() {
    if (!shown()) return;
    // Clip callbacks run within the update and may end this mini. The reference tells, and it has
    // to be asked before loudness() touches any member.
    const engine::ref<mini> alive(this);
    coat.step();
    fade_garments();
    skeleton->update_without_transform(float(engine::step_ms / 1000));
    if (!alive || loudness() == 0) return;
    if (!eyes_.at_rest()) eyes_.update();
    // Written after the clips have set the pose, so that the garment's own alpha holds.
    for (const auto& [name, garment] : garments_)
        for (int slot : garment.slots) skeleton->value(slot, skeletal::place::a) = garment.alpha;
    lead_to_mouth();
    // The bones moved above take effect here; the mouth layer can follow its slot only afterwards.
    skeleton->updateWorldTransform();
    skeleton->take_along(*layer("mouth"), mouth_);
    paws.watch();
}

// The rig holds bottle and thermometer to where most have their mouth.
void mini::lead_to_mouth() {
    if (at_mouth_ < 0) return;
    const auto* shown = skeleton->slots[std::size_t(mouth_)].attachment.get();
    if (!shown) return;
    // The box around the mouth picture shown now; its centre is how far the bone has to move.
    engine::box drawn = engine::nowhere;
    for (skeletal::vec2 corner : shown->outline->points) drawn.include({corner.x, corner.y});
    const float* rest = &skeleton->data->setup[std::size_t(skeleton->data->bone_places(at_mouth_))];
    // Starts from the bone's setup place, not from its present one, or the shift would add up from
    // frame to frame.
    skeleton->value(at_mouth_, skeletal::place::x) = rest[skeletal::place::x] + drawn.centre().x;
    skeleton->value(at_mouth_, skeletal::place::y) = rest[skeletal::place::y] + drawn.centre().y;
}

// Jumps to a random moment of the running clip, so that minis started together don't move in step.
// A clip has to be playing.
void mini::go_ahead() {
    auto& now = *skeleton->state->current(0);
    now.time = engine::random_float(0, now.clip->duration);
}

// The first match wins: a hungry mini with measles gets "hungry_idle", and an illness that needs
// the thermometer goes before hunger.
std::string_view mini::mood() const {
    if (needed_medical == "heating_pad") return "sick_cold_idle";
    if (needed_medical == "thermometer") return "sick_hot_idle";
    if (needed_need == "food") return "hungry_idle";
    if (needed_need == "toy" || worn("measles") > 0) return "idle_sad";
    if (worn("shampoo") > 0) return "put_on_shampoo";  // until somebody rubs it off
    return needed_need == "beauty" ? "idle_sad" : "idle";
}

void mini::set_eyes_target(engine::display_object* target) { eyes_.look_at(target, face_above(target)); }

void mini::set_follow_eyes(bool on) {
    follow_eyes = on;
    if (!on) eyes_.look_at(nullptr);
}

point mini::place_of(std::string_view bone) const {
    const int found = skeleton->data->findBone(bone);
    // An unknown bone gives the mini's own origin.
    if (found < 0) return to_content({});
    const auto& at = skeleton->bones[std::size_t(found)].world.origin;
    return skeleton->group->to_content({at.x, at.y});
}

// ---- what it wears ----

void mini::wear(std::string_view what, float alpha) {
    const auto found = garments_.find(what);
    if (alpha <= 0) {
        if (found == garments_.end()) return;
        skeleton->remove_skin(found->second.skin);
        garments_.erase(found);
    } else {
        garment& now = found != garments_.end() ? found->second : put_on(std::string(what));
        now.alpha = std::min(alpha, 1.0f);
        now.thickest = std::max(now.thickest, now.alpha);
        now.fading = 0;
    }
}

// What isn't worn yet starts from 0. Since wear() limits the result, 0.8 and 0.3 more make 1.
void mini::thicken(std::string_view what, float by) {
    const auto found = garments_.find(what);
    wear(what, (found == garments_.end() ? 0 : found->second.alpha) + by);
}

void mini::fade(std::string_view what, float a_frame) {
    // Here just the rate is noted; fade_garments() does the work. From 1, a rate of 0.02 takes
    // about 50 frames.
    if (const auto found = garments_.find(what); found != garments_.end()) found->second.fading = a_frame;
}

void mini::fade_garments() {
    for (auto next = garments_.begin(); next != garments_.end();) {
        // Moves on before wear() erases the entry, which would leave the iterator without a place.
        auto& [name, garment] = *next++;
        garment.alpha -= garment.fading;
        if (garment.alpha <= 0) wear(name, 0);
    }
}

// Finds the skin for a garment: shampoo is drawn from three, names with "20_" are taken as they
// are, and others get the mini's skin number, as "4_measles" for skin 4. The chosen name is kept,
// because wear() must later remove the very same skin.
mini::garment& mini::put_on(const std::string& what) {
    garment& made = garments_[what];
    if (what == "shampoo") made.skin = what + std::to_string(engine::random_int(1, 3));
    else if (what.starts_with("20_")) made.skin = what;
    else made.skin = std::to_string(def_->skin) + "_" + what;
    skeleton->set_skin(made.skin, true);
    if (const auto skin = skeleton->data->findSkin(made.skin))
        for (const auto& entry : skin->entries()) made.slots.push_back(entry.slot);
    return made;
}

float mini::worn(std::string_view what) const {
    const auto found = garments_.find(what);
    // What is fading counts as gone from the first moment, so mood() needn't wait for it to
    // vanish.
    return found == garments_.end() || found->second.fading > 0 ? 0 : found->second.alpha;
}

float mini::thickest(std::string_view what) const {
    const auto found = garments_.find(what);
    return found == garments_.end() ? 0 : found->second.thickest;
}

// ---- its mouth ----

void mini::open_mouth(bool open, bool remember, bool restore) {
    // The first clip remembered stays: a second call would otherwise store "eating_wait" in its
    // place.
    if (remember && before_mouth_opened_.empty()) before_mouth_opened_ = animation();
    if (open) {
        // Repeated calls don't start the clip over.
        if (!std::exchange(mouth_open_, true)) set_animation("eating_wait");
        return;
    }
    mouth_open_ = false;
    // Emptied even when it isn't restored, so that an old clip can't come back at a later meal.
    const std::string before = std::exchange(before_mouth_opened_, {});
    if (restore && !before.empty()) set_animation(before);
    else set_animation(mood());
}

void mini::start_chewing(room_item& food) {
    // A mini on its way out doesn't begin a meal.
    if (leaves) return;
    const engine::ref<mini> alive(this);
    paws.empty();                          // of what it was given while the food was on its way
    set_animation("eating");
    // Cleared without open_mouth(), which would replace the chewing with another clip.
    mouth_open_ = false;
    before_mouth_opened_.clear();
    const point mouth{layer("mouth")->x, layer("mouth")->y};
    services::lib_particles.preset(
        "food_particles",
        preset_options{.play = true, .x = mouth.x, .y = mouth.y, .group = *this, .id = crumbs_of(*this)});
    on_eat(food);
}

void mini::stop_crumbs() {
    services::lib_particles.preset("food_particles", preset_options{.stop = true, .id = crumbs_of(*this)});
}

// ---- what clips ask for ----

void mini::hear(const skeletal::event& event, float late) {
    // Sorts the events by name; whatever isn't listed here is played as a sound. Bubbles are blown
    // here and, like other particles, also announced to listeners.
    if (event.name == "drop_object") {
        paws.put_down();
    } else if (event.name == "drop_sound") {
        const room_item* held = paws.latest();
        if (held && !held->drop_sound.empty()) sounds::play_sound(held->drop_sound.any(), {.factor = loudness()});
    } else if (event.name == "particles") {
        if (event.stringValue == "bubbles") blow_bubbles();
        engine::events::dispatch({"start_particles", {{"which", event.stringValue}, {"value", event.intValue}},
                                  engine::ref<mini>(this)});
    } else {
        play_event_sound(event, late);
    }
}

void mini::blow_bubbles() {
    const room_item* wand = paws.latest();
    if (!wand) return;
    // Copied, because `selected_bubble` may have changed when the timer stops this effect 300 ms
    // later.
    const int id = selected_bubble;
    const float away = x_scale < 0 ? -90 : 90;  // where it looks
    services::lib_particles.preset("bubble_particles", preset_options{.play = true,
                                                                      .group = wand->room_ref->layer("front"),
                                                                      .target = *this,
                                                                      .target_offset_x = -5,
                                                                      .target_offset_y = -30,
                                                                      .id = id,
                                                                      .override_direction = away});
    create_timer("delay_disable_bubble", 300, [id] {
        services::lib_particles.preset("bubble_particles", preset_options{.stop = true, .id = id});
    });
}

// Words are said with its own voice: "yes" is "M_yes" for cats and their like.
void mini::play_event_sound(const skeletal::event& event, float late) {
    constexpr std::array words{"grooming", "a_hungry", "no", "inhale", "exhale", "yawning", "smacking", "snore", "yes"};
    const bool says = std::ranges::find(words, event.name) != words.end();
    // Its sounds share one channel, so a new one cuts off the last unless the event asks for a
    // free channel.
    if (event.stringValue != "free_channel") engine::audio::stop(event_channel_);
    sounds::event_params params;
    params.keep_channel = true;
    // The event is noticed a little late, and the sound skips as much: 0.05 seconds become 50 ms.
    params.sound_seek = late * 1000;
    params.factor = loudness();
    event_channel_ = sounds::play_event_sound(says ? def_->voice + "_" + event.name : event.name, params);
}

float mini::loudness() const {
    constexpr float half = 40;                 // points; toys and thoughts don't count
    const float at = to_content({}).x;
    // A fixed width of 80 around its origin is measured, so what it holds can't change how loud it
    // is.
    return ::loudness({at - half, 0, at + half, 0}, 100);
}
