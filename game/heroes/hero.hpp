// An animal hero on screen: one skeleton for all thirteen, told apart by what they wear. He is put together from parts
// that each do one thing: behave, dress, drink potions, hold things, talk, wish. Rooms know him as `hero_character`.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "game/display/skeleton_files.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/heroes/def_heroes.hpp"
#include "game/heroes/hero_behaviour.hpp"
#include "game/heroes/hero_clothes.hpp"
#include "game/heroes/hero_eyes.hpp"
#include "game/heroes/hero_hands.hpp"
#include "game/heroes/hero_potions.hpp"
#include "game/heroes/hero_talk.hpp"
#include "game/heroes/hero_wishes.hpp"

struct hero_params {
    float scale = 1;
    std::string spine_dir = std::string(dirs_def::spine);  // skeleton and atlas; clips are the same for all
    float unit = 0.2644230769230769f;                      // of that skeleton's file
    bool is_minigame = false;                              // he stands on a result screen, without a room around him
};

class hero final : public hero_character {
public:
    explicit hero(int number, const hero_params& params = {});

    const int number;
    const hero_def& def;
    const bool is_minigame;
    std::shared_ptr<drawn_skeleton> skeleton;
    // His row in the roster; a minigame leaves no trace in it.
    hero_record* record() const { return is_minigame ? nullptr : services::lib_inventory.find(number); }

    hero_behaviour behaviour{*this};
    hero_talk talk{*this};
    hero_eyes eyes{*this};
    hero_clothes wardrobe{*this};
    hero_potions potions{*this};
    hero_hands hands{*this};
    hero_wishes wishes{*this};

    // Where he is; his item is `parent_obj`. Outside of rooms there is none.
    room_object* room() const;
    bool in_inventory() const;
    bool on_screen() const;
    static hero* of(hero_item* item);

    // The skeleton's own: places in layer "character".
    int bone(std::string_view name) const { return skeleton->data->findBone(name); }
    engine::point place_of(int bone) const;
    engine::point hand_place(bool front) const;
    std::vector<engine::point> outline_of(int slot) const;  // of what it shows; empty: nothing

    // Behaviour
    void set_animation_mode(std::string_view mode = {}, bool keep_if_playing = false, bool force = false) override {
        behaviour.enter(mode, keep_if_playing, force);
    }
    void clear_animation_mode() override {
        if (!behaviour.is_icebound()) behaviour.clear();
    }
    void end_reaction(std::string_view mode) override { behaviour.end_reaction(mode); }
    void force_next_step() override { behaviour.step("force"); }
    behaviour_limits animations_def() const override;
    void breathe(bool on) override { behaviour.breathe(on); }

    // Clips. One that nobody has drawn yet isn't played.
    void play_clip(int track, std::string_view clip, bool loop = false) override {
        if (track != 1 || !behaviour.is_icebound()) play(track, clip, loop);
    }
    bool play(int track, std::string_view clip, bool loop = false);
    void add_clip(int track, std::string_view clip, bool loop = false, double delay = 0) override;
    void empty_track(int track) override;
    bool is_playing(int track) const override;
    double time_left(int track) const override;
    void update(double seconds) override;
    void update_without_transform(double seconds) override;

    // Body
    bool is_hanging = false;                               // from the player's finger
    std::optional<engine::point> hand(bool front) const override { return hand_place(front); }
    void set_sitting(bool on) override;
    void squash(float strength) override;
    void start_hanging(bool on) override;
    void hang();
    void punch(const item_event& event) override;
    void add_shadow() override;
    void show_shadow(bool on) override;
    void set_exposure(float exposure) override { exposure_ = exposure; }
    void set_pale(bool on) override;
    void set_event_volume(float factor) override;
    void stop_event_sound(double fade = 0);
    void check_propeller(bool on);
    void set_eyes_target(engine::display_object* target) override { eyes.set_target(target); }
    void set_follow_eyes(bool on) override { eyes.follow(on); }

    // Hands and mouth
    void drop_object(bool from_event = false, bool no_reorder = false) override {
        hands.drop_object(from_event, no_reorder);
    }
    void open_mouth(bool open) override { hands.open_mouth(open); }
    void start_chewing() override { hands.start_chewing(); }
    void start_drinking() override { hands.start_drinking(); }
    void end_drinking() override { hands.end_drinking(); }
    void clasp(engine::display_object* thing) override { hands.clasp(thing); }
    void set_instrument(int id, room_item* item) override { hands.set_instrument(id, item); }
    void touch_instrument(const item_event& event) override { hands.touch_instrument(event); }

    // Clothes and potions
    void set_skin(std::string_view skin, bool keep_pose = false) override;
    void set_dress(int id, clothes_options options = {}) override { wardrobe.set_dress(id, options); }
    void set_hat(int id, clothes_options options = {}) override { wardrobe.set_hat(id, options); }
    void set_glasses(int id, clothes_options options = {}) override { wardrobe.set_glasses(id, options); }
    void set_dress_anim() override { wardrobe.react("new_dress"); }
    void set_hat_anim() override { wardrobe.react("new_hat"); }
    void set_glasses_anim() override { wardrobe.react("new_hat"); }
    std::optional<worn_piece> clothes_at(engine::point place) const override { return wardrobe.at(place); }
    void remove_hazmat_suit(bool with_anim) override { wardrobe.remove_hazmat_suit(with_anim); }
    void set_potion(std::string_view potion = {}) override { potions.set(potion); }
    void check_load_potion() override { potions.check_load(); }

    // Talks and wishes
    void start_conversation(bool on) override { talk.start(on); }
    void make_wish(bool show, bool touched = false) override { wishes.make(show, touched); }

    // A box that stands still, whatever he wears and does.
    engine::box bounds() const override { return {-68, -232, 68, 6}; }
    void add_bounds(engine::box& total, const engine::transform& to) const override;
    void destroy() override;
    const char* kind() const override { return "hero_character"; }

private:
    void hear(const skeletal::track_entry& entry, const skeletal::event& event, float late);
    void play_event_sound(const skeletal::event& event, float late);
    void take_side_skins(std::string_view clip);

    int head_, body_, mouth_, hands_[2];
    float exposure_ = 0;                   // that others ask for; a glowing hero has his own
    engine::play_id event_channel_;
};

namespace lib_character {
// For a minigame's last screen: larger, and in the winner's clothes.
std::unique_ptr<hero> new_minigame_character(int number, float scale = 0.9f);
}  // namespace lib_character
