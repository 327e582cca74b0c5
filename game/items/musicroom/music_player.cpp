/*
 * Joins what heroes do with instruments to the sounds, the animations and the room's own music.
 * Pieces and held instruments call play, which changes the sound first, then decides about the
 * room's music, and last sets the hero's animation by begin or stop. A timer comes back on each
 * beat to pull the players' clips to the song's position and perhaps ask an idle hero to dance.
 * The position of the sounds is the one clock for all of this.
 */
#include "game/items/musicroom/music_player.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "engine/scenes.hpp"
#include "game/frame/sounds.hpp"
#include "game/heroes/hero.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/room_object.hpp"

namespace musicroom {

namespace {

constexpr auto stand = "stage_stand";
constexpr double off_beat = 0.04;                                // seconds that nobody sees
constexpr double between_dances = 2500, rest_from_dance = 15000;  // ms

// How a hero plays an instrument while he sings; 0: he can't do both.
int singing_with(int instrument) {
    switch (instrument) {
        case 1: return 10;
        case 2: return 11;
        case 12: return 14;
        case 13: return 15;
        default: return 0;
    }
}

bool is_at_stand(const hero_item& hero) { return hero.parent_idx == stand; }

// Also while the ice breaks.
bool is_icy(const hero_item& hero) { return hero.character.animation_mode.starts_with("potion_ice"); }

}  // namespace

// Looks the item up by name at each call, so callers must be ready for null whenever the room has
// no such item or it owns no player.
music_player* music_player::in(room_object& room) {
    room_item* item = room.find("music_player");
    return item ? item->owned<music_player>() : nullptr;
}

music_player::music_player(room_item& item) : item_(item) {
    item.on_edit = [this](bool on) { sounds_.mute(on); };
    engine::events::listen(*this, "sound_settings", [this](const engine::event&) { sounds_.follow_settings(); });
    item.on_destroy = [this] {                 // the broom sweeps the band away, and the room stays
        if (!room_music_on_ && engine::scenes::variable("is_cleaning") == true)
            sounds::bg_music(item_.room_ref->layout.background_music);
    };
    // This interval holds for the first beat only; on_beat sets it anew each time.
    item.create_timer("beat", until_beat(), [this] { on_beat(); }, 0);
}

// The result runs from half a beat to just under one and a half. With a beat of 500 ms, position
// 1,200 leaves 300 ms, which is returned; position 1,300 leaves 200 ms, too little, and gives 700.
double music_player::until_beat() const {
    const double left = band_sounds::beat - std::fmod(sounds_.position(), band_sounds::beat);
    return left < band_sounds::beat / 2 ? left + band_sounds::beat : left;  // the one that has just been, or nearly
}

// ---- who plays ----

void music_player::play(hero_item* hero, int instrument, bool on, room_item& from) {
    // The sound has to change before share_room and stop, since both ask whether anything is still
    // heard.
    if (instrument == instrument::microphone) sounds_.sing(hero ? hero->hero_id : 0, on);
    else sounds_.play(from.properties.value("loop_sound", ""), on);
    share_room(on);
    if (!hero) return;
    if (on) begin(*hero, instrument, from);
    else stop(*hero, instrument);
    hero->last_delta_time = engine::clock::game_ms();
}

// The room's own music makes room for the band.
void music_player::share_room(bool on) {
    // A start counts by itself, whatever heard says at that moment. The two flags are opposites,
    // so when they differ the music is already as it should be and isn't started again.
    const bool band_plays = on || sounds_.heard();
    if (band_plays != room_music_on_) return;
    room_music_on_ = !band_plays;
    sounds::bg_music(band_plays ? "" : item_.room_ref->layout.background_music);
}

// Three cases. At the stand, instrument 1 becomes way 10, playing and singing at once. Who comes
// to the microphone with 1 in his hands gets the same way 10, and 1 stays his instrument, by which
// stop later knows what he holds. Anything else is played in its own way, and at the stand it
// silences his voice.
void music_player::begin(hero_item& hero, int instrument, room_item& from) {
    hero.can_eat = hero.can_hit = false;
    hero.is_playing_instrument = somebody_played_ = true;
    hero_character& character = hero.character;
    const int held = character.instrument_id;
    if (is_at_stand(hero) && singing_with(instrument)) {
        character.set_instrument(instrument, &from);
        enter(hero, singing_with(instrument));
    } else if (instrument == instrument::microphone && singing_with(held)) {
        enter(hero, singing_with(held));
    } else {
        if (is_at_stand(hero) && instrument != instrument::microphone) sounds_.sing(hero.hero_id, false);
        character.set_instrument(instrument, &from);
        enter(hero, instrument);
    }
}

// Who lets go of a guitar at the microphone sings on, and who leaves it with one goes on playing.
void music_player::stop(hero_item& hero, int instrument) {
    hero_character& character = hero.character;
    const int held = character.instrument_id;
    // Only the instrument goes here, so the hero stays marked as playing and still can't eat or
    // hit.
    if (is_at_stand(hero) && instrument != instrument::microphone) {
        character.set_instrument(instrument::microphone, item_.room_ref->find(stand));
        enter(hero, instrument::microphone);
        sounds_.sing(hero.hero_id, true);
        // play has already called share_room for the end of the instrument, which may have brought
        // the room's music back; now that he sings it must go again.
        return share_room(true);
    }
    // Here it is the microphone that he gives up, so what he holds goes on in its plain way.
    if (is_at_stand(hero) && held && held != instrument::microphone) return enter(hero, held);
    character.set_instrument(0, nullptr);
    character.empty_track(1);
    character.set_animation_mode();
    hero.can_eat = hero.can_hit = true;
    hero.is_playing_instrument = false;
    if (!sounds_.heard()) end_dances();
}

// ---- the beat ----

void music_player::enter(hero_item& hero, int way) {
    hero.character.set_animation_mode("instrument" + std::to_string(way), false, true);
    fall_in(hero);
}

// Sets his clip to where the song is; it lasts a beat or half of one.
void music_player::fall_in(hero_item& item, double tolerance) const {
    // With a clip of 0.5 s, a time of 0.49 and a place of 0.01 are only 0.02 apart, because the
    // remainder counts round the end of the loop; that is within 0.04, and the clip is left alone.
    // With the default tolerance of 0 any difference is corrected.
    hero* who = hero::of(&item);
    const auto now = who ? who->skeleton->state->current(1) : nullptr;
    if (!now || !now->clip->name.starts_with("instrument")) return;
    const double length = now->clip->duration;
    // The clip's time runs at the skeleton's speed, so the song's seconds are scaled alike.
    const double place = std::fmod(sounds_.position() / 1000 * who->skeleton->state->time_scale, length);
    if (std::abs(std::remainder(now->time - place, length)) <= tolerance) return;
    now->time = place;
    who->update(0);
}

// The clock of the game and that of the sound card differ, and a meal costs time.
void music_player::on_beat() {
    item_.timers["beat"].set_interval(until_beat());
    for (hero_item* hero : item_.room_ref->heroes.character_objects.all())
        if (hero->is_playing_instrument && hero->is_on_screen) fall_in(*hero, off_beat);
    if (somebody_played_ && sounds_.heard()) ask_to_dance();
}

void music_player::sway(room_item& owner, const std::string& name, engine::display_object& part,
                        engine::transition_params to, int times) {
    // The unchanged `to` is handed on to the next round, which measures the time to the beat
    // afresh, so errors don't add up. With 600 ms left and two times a beat, each movement there
    // and back takes 300 ms.
    engine::transition_params once = to;
    once.time = until_beat() / times;
    once.iterations = times;
    once.shape = engine::easings::continuous_loop;
    once.on_complete =
        while_alive(*this, part, [this, &owner, name, &part, to, times] { sway(owner, name, part, to, times); });
    owner.create_transition(name, part, std::move(once));
}

// ---- who dances: one after the other, those in view first, then who has waited longest ----

void music_player::ask_to_dance() {
    const double now = engine::clock::game_ms();
    if (now - last_dance_ < between_dances) return;
    room_object& room = *item_.room_ref;
    std::vector<hero_item*> idle;
    std::size_t busy = 0;
    for (hero_item* hero : room.heroes.character_objects.all()) {
        if (hero->parent() != room.layer("floor")) continue;
        const double last = hero->character.last_dance_time;
        if (hero->character.is_playing(1)) busy += hero->character.animation_mode == "default";
        else if (last == 0 || now - last > rest_from_dance) idle.push_back(hero);
    }
    // Three idle heroes against two busy ones let one dance; two against two let none. As busy is
    // at least 0, this also keeps an empty list from min_element below.
    if (idle.size() <= busy) return;
    hero_character& dancer = (*std::ranges::min_element(idle, {}, [](const hero_item* hero) {
                                 // False sorts before true, so heroes on the screen come first; a
                                 // last dance time of 0, which means none so far, comes before the
                                 // others.
                                 return std::pair(!hero->is_on_screen, hero->character.last_dance_time);
                             }))->character;
    dancer.set_animation_mode("dance");
    // Set at the end of the dance, so the 15 seconds of rest don't include the dance itself.
    dancer.on_sequence_complete = [&dancer] { dancer.last_dance_time = engine::clock::game_ms(); };
    last_dance_ = now;
}

// Each to the end of his present figure.
void music_player::end_dances() {
    for (hero_item* item : item_.room_ref->heroes.character_objects.all())
        if (hero* who = hero::of(item); who && who->animation_mode == "dance") who->behaviour.drop_queue();
}

void add_music_player_functions(room_item& item) { item.own<music_player>(item); }

void add_stage_piece(room_item& piece, int instrument, std::function<void(bool)> moves) {
    // The piece moves even if nobody leads the band. Both handlers below keep their own copy of
    // this function.
    auto play = [&piece, instrument, moves = std::move(moves)](room_item& hero, bool on) {
        if (moves) moves(on);
        if (auto* player = music_player::in(*piece.room_ref)) player->play(hero.as_hero(), instrument, on, piece);
    };
    // A hero in ice is asked again every 250 ms until he can play. The timer must exist before the
    // direct call of begin, which cancels it on success; in the other order it would stay and
    // start him again.
    piece.after_insert = [&piece, play](room_item& hero) {
        auto begin = while_alive(piece, hero, [&piece, &hero, play] {
            if (is_icy(*hero.as_hero())) return;  // he plays as soon as he is out of it
            play(hero, true);
            piece.cancel_timer("thaws");
        });
        piece.create_timer("thaws", 250, begin, 0);
        begin();
    };
    piece.on_remove = [&piece, play](room_item& hero) {
        // He may leave while still frozen, and then must not begin afterwards.
        piece.cancel_timer("thaws");
        play(hero, false);
    };
}

}  // namespace musicroom
