// What a hero does by himself. It plays the clips of his behaviour mode one after the other, keeps the heroes of a room
// from all moving at once, and lets him breathe and blink between clips.
//
// Some modes last: what his place asks for (a seat, an instrument, the light of a projector), his potion, or else his
// room. Others are reactions, to food at his mouth or a thing in his hand. When one is over, or a potion has worn off,
// `lasting` works out anew what he does; nothing is remembered that may have changed meanwhile.
//
// Every step of a mode is taken in `step`: when a clip, a breath or a pause is over, or when one is forced. It decides
// what he does now, and lets him begin. Entering a mode takes its first step at once, so steps nest; an outer one has
// nothing left to do when the mode has changed below it.
#pragma once

#include <deque>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <variant>

#include "game/heroes/def_animation.hpp"

class hero;

class hero_behaviour {
public:
    explicit hero_behaviour(hero& hero) : hero_(hero) {}

    const def_animation::mode* mode() const { return mode_; }  // null: breathes, nothing more
    void enter(std::string_view name, bool keep_if_playing = false, bool force = false);
    void clear();
    void end_reaction(std::string_view name);
    void potion_drunk();                   // it counts more than the place where he is
    void potion_changed();
    bool is_icebound() const;              // by his potion: only a finger moves him

    // A clip's name, "force", "breathe" after a breath, "" after a pause.
    void step(std::string_view completed);

    void breathe(bool on);
    void blink(bool on);

    // He breathes and no more, plays a clip, or pauses for so many ms.
    struct breathing {};
    using doing = std::variant<breathing, std::string, double>;
    using queue = std::deque<doing>;  // what comes next
    void set_queue(queue steps) { queue_ = std::move(steps); }
    void drop_queue() { queue_.clear(); }
    void stop_pause();
    int sequence_finished() const { return sequences_; }

    // hero_talk leads it; then it lingers until its closing pause is over.
    enum class chat { none, goes_on, lingers };
    chat talks = chat::none;
    void stop_speaking();

private:
    std::string lasting() const;           // the most important mode that is asked for
    void show(const std::string& name, bool keep_if_playing = false, bool force = false);
    void go_on();                          // the mode is over
    enum class sequence { goes_on, begins_anew, is_over };  // of its clips, with this step
    std::optional<doing> decide(std::string_view completed, sequence& so_far);  // none: another step has come between
    void begin(const doing& now, std::string_view after);
    doing take_next();
    doing choose();
    doing next_in_sequence(std::string_view completed, sequence& so_far);
    queue make_sequence();
    void add_choices(queue& to, const def_animation::clip_list& from, int count, const std::string& key);
    std::string any(const def_animation::clips& from, const std::string& key);
    doing random_clip();
    double free_time_between(double from, double to) const;
    bool breaks_wind();
    void pause(double ms);
    bool play(const std::string& clip, std::string_view after);
    void breathe_out();

    hero& hero_;
    const def_animation::mode* mode_ = nullptr;
    std::string place_;                    // the mode that his place asks for
    bool potion_first_ = false;            // he drank it there
    int entered_ = 0, depth_ = 0;          // modes so far; steps within steps
    queue queue_;
    std::size_t started_ = 0;              // start clips taken
    bool ended_ = false, last_was_random_ = false, blinks_ = false;
    int sequences_ = 0;
    std::optional<int> loops_;
    std::map<std::string, std::string, std::less<>> last_chosen_;
    std::optional<double> last_random_time_, last_fart_time_;  // ms since launch
};
