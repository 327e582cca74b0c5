// A hat, a pair of glasses or a dress in the player's hand. Held over a hero it is worn at once, as a try; let go there
// it stays on, elsewhere it falls into a bin or shrinks away.
#pragma once

#include "game/rooms/clothes.hpp"
#include "game/rooms/room_item.hpp"

class wardrobe_item : public room_item {
public:
    wardrobe_item(room_object& room, const clothes& kind, int id, float x, float y, float side = 1);

    engine::ref<hero_character> from_character;          // the hero it was pulled off
    hook<void(hero_character&, int previous)> put_on_callback;

    void take_from(const engine::touch_event& running);  // the finger that did something else holds it from now on
    void pull_off(hero_character& hero, const engine::touch_event& running);

    const char* kind() const override { return "wardrobe_item"; }

private:
    bool on_touch(const engine::touch_event& event);
    void hover();
    void leave(hero_item& hero);
    void try_on(hero_item& hero);
    void release();
    bool may_be_kept(int piece, const hero_character* from) const;
    void remove_animated();
    void wear(hero_character& hero, int piece, float exposure = 0);

    const clothes& piece_;
    int piece_id_;
    engine::ref<hero_item> on_character_;                // who is trying it on
    int prev_item_id_ = 0;                               // what that hero wore before
    int from_character_id_ = 0;                          // what its first owner wears meanwhile: the two swap
    engine::point grab_;
    engine::play_id sound_;
};
