// A mini on screen: one skeleton for all 36, told apart by what they wear. It lives by itself (see
// def_families.hpp) and does what it is asked for; who owns it gives it a place, a size and its first family:
//     auto& pet = layer.add<mini>(mini_id);
//     pet.x_scale = -0.45f, pet.y_scale = 0.45f;     // looks to the left
//     pet.block_sleeping = true;                     // where it should never doze off
//     pet.set_animation("idle");
// Its feet stand on its origin, at 1 it is 120 points high. It steps and draws itself while it is visible.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "game/display/following_eyes.hpp"
#include "game/display/skeleton_files.hpp"
#include "game/minis/chameleon_coat.hpp"
#include "game/minis/def_minis.hpp"
#include "game/minis/mini_behaviour.hpp"
#include "game/minis/mini_paws.hpp"
#include "game/rooms/mini_character.hpp"

class mini final : public mini_character {
public:
    explicit mini(int mini_id);
    void set_new_skin(int mini_id);        // becomes another one, as new

    const mini_def& def() const { return *def_; }
    std::shared_ptr<drawn_skeleton> skeleton;

    // What it does
    bool block_sleeping = false;           // never dozes off
    void set_animation(std::string_view family, bool loop = false) override { behaviour_.play(family, loop); }
    std::string_view animation() const { return behaviour_.family(); }
    void go_ahead();                       // in its clip, by any part: no two that appear at once move in step
    bool is_sleeping() const { return behaviour_.is_sleeping(); }
    std::string_view mood() const;         // the family that fits its need, in between
    bool leaves = false;                   // for its own world: what it was just fed doesn't hold it back

    // What it needs, as its owner says; `needed_need` is its kind.
    std::string needed_medical;            // "heating_pad", "thermometer", then "cold_pad"; or "measles"
    bool has_wish = false;                 // shows a cloud, whatever it is
    bool is_patted = false;                // by a finger
    hook<void()> stop_patting;             // it has dozed off under the finger
    hook<void(room_item& food)> on_eat;    // a bite

    // What it wears over its skin: "cold", "hot", "measles", "cream", "shampoo"; 0 takes it off.
    void wear(std::string_view what, float alpha = 1);
    void thicken(std::string_view what, float by);  // beyond what is seen of it; less than 0 rubs it off
    void fade(std::string_view what, float a_frame = 0.01f);  // by itself; it counts as gone at once
    float worn(std::string_view what) const;
    float thickest(std::string_view what) const;   // since it was put on
    chameleon_coat coat{*this};            // of the one whose colours change

    mini_paws paws{*this};
    void play_with(std::string_view family) { behaviour_.toy_family = family; }  // once it has taken a toy
    int selected_bubble = 1;               // what the bubble wand blows

    // Its mouth
    bool mouth_open() const { return mouth_open_; }
    void open_mouth(bool open, bool remember = false, bool restore = false) override;
    void start_chewing(room_item& food) override;

    void set_eyes_target(engine::display_object* target) override;
    void set_follow_eyes(bool on) override;

    engine::point place_of(std::string_view bone) const;  // in content coordinates
    void destroy() override;
    const char* kind() const override { return "mini_character"; }

private:
    struct garment {
        std::string skin;
        std::vector<int> slots;
        float alpha = 0, thickest = 0;
        float fading = 0;                  // a frame
    };

    void step();
    void lead_to_mouth();
    garment& put_on(const std::string& what);
    void fade_garments();
    void stop_crumbs();
    void hear(const skeletal::event& event, float late);
    void play_event_sound(const skeletal::event& event, float late);
    void blow_bubbles();
    float loudness() const;

    const mini_def* def_ = nullptr;
    int mouth_, at_mouth_;
    mini_behaviour behaviour_{*this};
    following_eyes eyes_;
    std::map<std::string, garment, std::less<>> garments_;
    std::string before_mouth_opened_;
    bool mouth_open_ = false;
    engine::play_id event_channel_;

    friend class mini_behaviour;
};
