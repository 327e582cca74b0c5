/*
 * Turns fingers and songs into sounding keys. held_ lists the keys under each finger, and it is
 * consulted before a lifted finger or a finished song note raises a key, so a key stays down while
 * another finger is on it. Both ways of playing go through strike and raise, which keep the key's
 * look, its sound and its timer together. While only answers are accepted, a finger counts only on
 * a key that asks.
 */
#include "game/minigames/piano/keyboard.hpp"

#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/piano/songs.hpp"

using engine::point, engine::touch_phase;

namespace piano {

keyboard::keyboard() {
    for (int number = 0; number < white_keys + black_keys; ++number) {
        keys_.emplace_back(add_item<piano_key>("key_" + std::to_string(number), *this, number));
        sounds::load_sound(keys_.back()->sound);     // the first stroke mustn't wait for it
    }
    touch = [this](const engine::touch_event& e) { return on_touch(e); };
}

// ---- fingers -------------------------------------------------------------------------------------------------------

bool keyboard::on_touch(const engine::touch_event& e) {
    if (!is_held(e)) return true;
    const point at = to_local({e.x, e.y});
    if (e.phase == touch_phase::began) put_down(e.finger, at);
    else if (e.phase == touch_phase::moved) glide(e.finger, at);
    else lift(e.finger);
    return true;
}

void keyboard::put_down(int finger, point at) {
    auto& under = held_[finger];
    auto* key = key_at(at);
    if (only_answers_) {
        if (key && key->asks()) answer(finger);
    } else if (key) {
        // An ordinary touch holds a single key, while an answer may put several under one finger.
        under = {key};
        strike(*key, false);
        struck();
    }
}

// Near its edge the next key doesn't sound yet, so that a trembling finger plays one of them.
void keyboard::glide(int finger, point at) {
    constexpr point margin{4, 5};
    auto* key = key_at(at);
    auto& under = held_[finger];
    // Off the keys, key is null and isn't found among the held ones, so the finger goes on to be
    // lifted below.
    if (only_answers_ || std::ranges::find(under, key) != under.end()) return;
    if (key && !key->covers(key->to_local(to_content(at)), margin)) return;
    // The old key is released first, because put_down overwrites the finger's list and the key
    // would otherwise stay down.
    lift(finger);
    if (key) put_down(finger, at);
}

void keyboard::lift(int finger) {
    // The list is emptied before the loop, so is_touched sees only the other fingers.
    for (piano_key* key : std::exchange(held_[finger], {}))
        if (!is_touched(*key)) raise(*key);
}

void keyboard::answer(int finger) {
    // Touching one of the asking keys plays them all, so a chord needs just one finger. answered()
    // follows once, after the last of them.
    for (const auto& key : keys_) {
        if (!key->asks()) continue;
        held_[finger].push_back(key.get());
        strike(*key, true);
        struck();
    }
    answered();
}

// ---- keys ----------------------------------------------------------------------------------------------------------

// The black ones lie over the others.
piano_key* keyboard::key_at(point at) const {
    const point on_screen = to_content(at);
    // Goes backwards, so that where keys overlap the one added later wins.
    for (auto key = keys_.rbegin(); key != keys_.rend(); ++key)
        if ((*key)->covers((*key)->to_local(on_screen))) return key->get();
    return nullptr;
}

bool keyboard::is_touched(const piano_key& key) const {
    return std::ranges::any_of(held_, [&key](const auto& finger) {
        return std::ranges::find(finger.second, &key) != finger.second.end();
    });
}

// Only the newest notes ring on: there are no more channels than a few hands need.
void keyboard::strike(piano_key& key, bool in_colour) {
    constexpr std::size_t most = 10;
    // A key that is still down is raised first. That fades its former sound and cancels its song
    // timer, which would otherwise cut the new note short.
    if (key.is_down()) raise(key);
    key.press(in_colour);
    key.rings = sounds::play_sound(key.sound);
    ringing_.push_back(key.rings);
    // The eleventh note fades the first. Notes already fading after raise() still count, since
    // only this function takes them off the list.
    if (ringing_.size() <= most) return;
    engine::audio::fade_out(ringing_.front(), 200);
    ringing_.pop_front();
}

void keyboard::raise(piano_key& key) {
    key.cancel_timer("raise");
    key.raise();
    // The key forgets its sound here, so a later raise can't fade the same one again.
    engine::audio::fade_out(std::exchange(key.rings, {}), 700);
}

// ---- songs ---------------------------------------------------------------------------------------------------------

void keyboard::play(const std::vector<int>& keys, double ms) {
    for (const int number : keys) {
        auto& key = *keys_[std::size_t(number)];
        strike(key, true);
        // If a finger rests on the key when the time is up, it stays down and lift() raises it
        // later.
        key.create_timer("raise", ms, [this, &key] { if (!is_touched(key)) raise(key); });
    }
}

void keyboard::ask_for(const std::vector<int>& keys, double ms) {
    for (const int number : keys) keys_[std::size_t(number)]->ask(ms);
}

// Switching in either direction withdraws the open questions and releases what a song left down.
// Keys under a finger wait for it to be lifted.
void keyboard::only_answer(bool flag) {
    only_answers_ = flag;
    for (const auto& key : keys_) {
        key->stop_asking();
        if (key->is_down() && !is_touched(*key)) raise(*key);
    }
}

}  // namespace piano
