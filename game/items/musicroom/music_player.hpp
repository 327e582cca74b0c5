// Leads the band on the stage. Instruments tell it who begins and who stops; it lets them be heard, keeps the hands of
// all heroes on the beat of the song, and asks those who only listen to dance.
#pragma once

#include "game/items/musicroom/band_sounds.hpp"
#include "game/rooms/hero_item.hpp"

class room_object;

namespace musicroom {

namespace instrument {
constexpr int bass = 5, piano = 6, drums = 7, harp = 8, microphone = 9, metronome = 15;
}

class music_player : public engine::mortal {
public:
    explicit music_player(room_item& item);
    static music_player* in(room_object& room);        // null: nobody leads here

    // Without a hero the instrument plays by itself. `from` is what he holds or stands at.
    void play(hero_item* hero, int instrument, bool on, room_item& from);
    double until_beat() const;                         // ms; never less than half a beat

    // Moves the part there and back `times` a beat, until that transition of the owner is cancelled.
    void sway(room_item& owner, const std::string& name, engine::display_object& part, engine::transition_params to,
              int times = 1);

private:
    void share_room(bool on);
    void begin(hero_item& hero, int instrument, room_item& from);
    void stop(hero_item& hero, int instrument);
    void enter(hero_item& hero, int way);
    void fall_in(hero_item& hero, double tolerance = 0) const;
    void on_beat();
    void ask_to_dance();
    void end_dances();

    room_item& item_;
    band_sounds sounds_;
    bool room_music_on_ = true, somebody_played_ = false;
    double last_dance_ = -1e9;                         // ms since launch
};

// Whoever stands in it plays it; `moves` lets it move along.
void add_stage_piece(room_item& piece, int instrument, std::function<void(bool on)> moves = {});

}  // namespace musicroom
