// An animal hero as rooms and items know it: how it behaves, dresses, holds, eats and talks. game/heroes brings it to
// life. Whoever meets a hero in a room has its hero_item; `item.character` is this.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/display/game_object.hpp"
#include "game/frame/hook.hpp"
#include "game/rooms/item_event.hpp"

// What a behaviour mode forbids while it lasts.
struct behaviour_limits {
    bool cant_eat = false, cant_hit = false, dont_cancel_on_move = false;
};

struct clothes_options {
    bool with_anim = false;            // plays the reaction to a new piece
    bool dont_save = false;            // the roster doesn't learn of it
    bool keep_before_hazmat = false;   // nor what was worn before
};

// Hat or glasses on him, and their middle on the screen.
struct worn_piece {
    std::string_view kind;
    engine::point at;
};

class hero_character : public game_object {
public:
    using game_object::game_object;

    int current_animal = 1;            // the hero's number: 1 to 13
    std::string name;                  // in the roster
    engine::ref<hero_item> parent_obj;
    float original_scale = 1, start_scale = 1;

    // Its size must not change with hats and clips: bounds() answers a box that stands still.

    // Behaviour. Without a mode the hero does what its potion, its room or its nature says.
    std::string animation_mode;
    std::function<void(std::string_view clip)> on_complete;  // of any track
    std::function<void()> on_sequence_complete;
    virtual void set_animation_mode(std::string_view mode = {}, bool keep_if_playing = false, bool force = false) = 0;
    virtual void clear_animation_mode() = 0;
    virtual void end_reaction(std::string_view mode) = 0;  // after its clip he goes on with what he did
    virtual void force_next_step() = 0;              // ends the clip of track 1 and goes on
    virtual behaviour_limits animations_def() const = 0;

    // Clips by track; 1 is the behaviour's.
    virtual void play_clip(int track, std::string_view clip, bool loop = false) = 0;
    virtual void add_clip(int track, std::string_view clip, bool loop = false, double delay = 0) = 0;
    virtual void empty_track(int track) = 0;
    virtual bool is_playing(int track) const = 0;    // not at its end yet, or in a loop
    virtual double time_left(int track) const = 0;   // seconds; of a loop: without end
    virtual void update(double seconds) = 0;
    virtual void update_without_transform(double seconds) = 0;  // off screen: clips go on, nothing is posed

    // Body
    bool is_sitting = false, mouth_open = false;
    engine::point mouth_pos;                                     // at rest, in the hero item's coordinates
    std::vector<engine::point> head_polygon, body_polygon;       // in its own coordinates
    virtual std::optional<engine::point> hand(bool front) const = 0;  // the same
    virtual void set_sitting(bool on) = 0;
    virtual void squash(float strength) = 0;         // as he lands, and springs back; below 0 he is stretched first
    virtual void start_hanging(bool on) = 0;
    virtual void breathe(bool on) = 0;
    virtual void punch(const item_event& event) = 0;
    virtual void add_shadow() = 0;
    virtual void show_shadow(bool on) = 0;
    virtual void set_exposure(float exposure) = 0;   // 0: as it is
    virtual void set_pale(bool on) = 0;             // as what is still locked
    virtual void set_event_volume(float factor) = 0; // of the sound its clip has started

    // Eyes
    bool follow_eyes = false, eyes_back_transition = false;
    virtual void set_eyes_target(engine::display_object* target) = 0;
    virtual void set_follow_eyes(bool on) = 0;

    // Hands and mouth
    engine::ref<room_item> last_hold_item;
    std::string holding_hand;                        // "front" or "back"
    double teeth_dirty_time = 0;
    virtual void drop_object(bool from_event = false, bool no_reorder = false) = 0;
    virtual void open_mouth(bool open) = 0;
    virtual void start_chewing() = 0;
    virtual void start_drinking() = 0;
    virtual void end_drinking() = 0;
    virtual void clasp(engine::display_object* thing) = 0;  // with both paws, wherever it moves; null: lets go
    int instrument_id = 0;
    engine::ref<room_item> instrument_obj;
    virtual void set_instrument(int id, room_item* item) = 0;
    virtual void touch_instrument(const item_event& event) = 0;

    // Clothes; 0 is no piece.
    int current_dress = 0, current_hat = 0, current_glasses = 0;
    bool temporary_undressed = false, has_hazard_dress = false;
    virtual void set_skin(std::string_view skin, bool keep_pose = false) = 0;
    virtual void set_dress(int id, clothes_options options = {}) = 0;
    virtual void set_hat(int id, clothes_options options = {}) = 0;
    virtual void set_glasses(int id, clothes_options options = {}) = 0;
    virtual void set_dress_anim() = 0;
    virtual void set_hat_anim() = 0;
    virtual void set_glasses_anim() = 0;
    virtual std::optional<worn_piece> clothes_at(engine::point place) const = 0;  // what can be pulled off there
    virtual void remove_hazmat_suit(bool with_anim) = 0;

    // Potions; no name ends the effect.
    std::string potion_mode, potion_animation_mode, potion_tube_animation_mode;
    float potion_size = 1;                           // how large it has made him
    bool in_tube = false;
    virtual void set_potion(std::string_view potion = {}) = 0;
    virtual void check_load_potion() = 0;            // one that still lasts from another room

    // Talks and wishes; times are ms since launch.
    bool start_speaking = false;                     // his role in the next chat; else he listens
    double last_speaking_time = 0, last_wish_time = 0, last_dance_time = 0;
    virtual void start_conversation(bool on) = 0;
    virtual void make_wish(bool show, bool touched = false) = 0;
};
