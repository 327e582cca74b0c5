/*
 * Runs a chat between two heroes on linked seats. check() tests the partner and the pauses, then
 * take_part() gives each a queue of clips in opposite roles, and both are pushed to their next
 * step. The state "talks" is kept on both sides: start(false) clears one's own, stop_other() the
 * partner's. As stop_other() does nothing once his own is cleared, it has to come before
 * start(false).
 */
#include "game/heroes/hero_talk.hpp"

#include "engine/clock.hpp"
#include "engine/scenes.hpp"
#include "game/heroes/hero.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

using engine::clock::game_ms;
using engine::random_int;
using chat = hero_behaviour::chat;

namespace {

constexpr int clips_in_chat = 7;
// The first pause holds for all pairs through a scene variable; the two rests are measured on the
// heroes themselves.
constexpr double between_chats = 2500, rest = 5000, long_rest = 20000;  // ms

std::string one_of(std::initializer_list<const char*> clips) {
    return clips.begin()[random_int(0, int(clips.size()) - 1)];
}
std::string one_or_two(const std::string& clip) { return clip + std::to_string(random_int(1, 2)); }

// Two of the seven are reactions, early and late.
hero_behaviour::queue make_chat(bool speaks) {
    hero_behaviour::queue clips;
    // With 2 and 5 the speaker gets chat, reaction, chat, chat, reaction, chat, idle: his last
    // clip is idle like a listener's.
    const int early = random_int(2, 3), late = random_int(5, 6);
    // Named strings, as one_of() takes bare pointers into them. The listener's variant of nod and
    // laugh is thus the same all through one chat.
    const std::string agrees = one_or_two("sitting_chat_agree"), laughs = one_or_two("sitting_chat_laugh");
    for (int i = 1; i <= clips_in_chat; ++i) {
        const bool reacts = i == early || i == late;
        if (reacts && speaks)
            clips.push_back(
                one_of({"sitting_chat_talking", "sitting_chat_iknow", "sitting_chat_laugh1", "sitting_chat_angry"}));
        else if (reacts)
            clips.push_back(one_of({agrees.c_str(), "sitting_chat_iknow", laughs.c_str()}));
        else
            clips.push_back(one_or_two(speaks && i < clips_in_chat ? "sitting_chat_chat" : "sitting_chat_idle"));
    }
    // The chat gets shorter where clips are missing. Each entry is still a string here;
    // take_part() adds the number later.
    std::erase_if(clips, [](const auto& clip) { return !def_animation::has_clip(std::get<std::string>(clip)); });
    return clips;
}

}  // namespace

// Null if he isn't on a seat, the seat has no pair, or nobody sits on the other.
hero* hero_talk::partner() const {
    const room_item* seat = hero_.parent_obj ? hero_.parent_obj->parent_obj.get() : nullptr;
    room_item* other = seat && !seat->other_chair.empty() ? hero_.room()->find(seat->other_chair) : nullptr;
    return other ? hero::of(other->get_character()) : nullptr;
}

bool hero_talk::is_free() const {
    const auto* mode = hero_.behaviour.mode();
    return mode && !mode->is_reaction && !hero_.behaviour.is_icebound();
}

hero_talk::outcome hero_talk::check() {
    hero* other = partner();
    if (!other || other->behaviour.talks != chat::none || !other->talk.is_free()) return outcome::nothing;
    const double now = game_ms();
    // The one who rested less counts: 25 s and 6 s give 6 s, enough to talk, but too little to
    // wait for a partner whose track 1 is busy.
    const double rested = std::min(now - hero_.last_speaking_time, now - other->last_speaking_time);
    if (other->is_playing(1)) return rested > long_rest ? outcome::waits : outcome::nothing;
    const engine::json last = engine::scenes::variable("last_speaking_time");
    if ((last.is_number() && now - last.get<double>() <= between_chats) || rested <= rest) return outcome::nothing;

    engine::scenes::set_variable("last_speaking_time", now);
    // He takes the other role than last time. After start(false) he therefore speaks first.
    hero_.start_speaking = !hero_.start_speaking;
    take_part(*other, hero_.start_speaking);
    other->talk.take_part(hero_, !hero_.start_speaking);
    hero_.force_next_step();
    other->force_next_step();
    return outcome::talks;
}

void hero_talk::take_part(hero& with, bool speaks) {
    hero_.start_speaking = speaks;
    other_ = with;
    hero_behaviour& behaviour = hero_.behaviour;
    behaviour.stop_pause();
    hero_behaviour::queue clips = make_chat(speaks);
    // The number at the end of the queue is a pause, drawn from the mode's own delay, or 0 without
    // one.
    if (const auto* mode = behaviour.mode(); mode && mode->delay) clips.push_back(double(mode->delay->any()));
    else clips.push_back(0.0);
    behaviour.set_queue(std::move(clips));
    behaviour.talks = chat::goes_on;
}

// Starting only forces a step, so the pauses in check() still hold. Stopping resets his role even
// if no chat is on.
void hero_talk::start(bool on) {
    if (on) return is_free() ? hero_.force_next_step() : void();
    hero_.start_speaking = false;
    if (hero_.behaviour.talks == chat::none) return;
    hero_.behaviour.drop_queue();
    hero_.behaviour.talks = chat::none;
    hero_.empty_track(1);
    hero_.update(0);
    hero_.breathe(true);
}

void hero_talk::stop_other() {
    hero* other = other_.get();
    if (hero_.behaviour.talks == chat::none || !other || other->behaviour.talks == chat::none) return;
    other->behaviour.talks = chat::none;
    other->behaviour.drop_queue();
    other->stop_event_sound();
}
