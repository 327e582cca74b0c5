#include "game/items/musicroom/music_player.hpp"
#include "game/items/musicroom/musicroom.hpp"
#include "game/rooms/in_reach.hpp"
#include "game/rooms/put_down.hpp"
#include "game/rooms/replay.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/solid_parts.hpp"

namespace musicroom {

namespace {

// A guitar or another instrument that heroes hold: who gets it plays it, until it is taken from him.
class held_instrument {
public:
    explicit held_instrument(room_item& item);

private:
    hero_item* hero_under(const item_event& event) const;
    bool can_take(const hero_item& hero) const;
    void give_to(hero_item& hero);
    void let_go(const item_event& event);
    bool force_play(const std::string& name);
    void play(hero_item* hero, bool on) {
        if (auto* player = music_player::in(*item_.room_ref)) player->play(hero, number_, on, item_);
    }

    room_item& item_;
    const int number_;
    const bool is_blown_;                  // at the mouth
    engine::ref<hero_item> taken_from_;    // by the finger that holds it
};

held_instrument::held_instrument(room_item& item)
    : item_(item), number_(item.properties.at("instrument_id")), is_blown_(item.properties.value("is_blown", false)) {
    item.on_touch = [this](const item_event& event) {
        if (!event.ended() || event.removed || !item_.may_be_taken()) return;
        hero_item* hero = event.is_back ? taken_from_.get() : hero_under(event);
        taken_from_ = nullptr;
        if (hero && can_take(*hero)) give_to(*hero);
    };
    item.on_instrument_remove = [this](const item_event& event) { let_go(event); };
    item.replays["force_play"] = replay::from([this](const std::string& name) { return force_play(name); });
}

hero_item* held_instrument::hero_under(const item_event& event) const {
    room_heroes& heroes = item_.room_ref->heroes;
    const engine::box drawn = item_.content_bounds();
    const engine::point middle = drawn.centre();
    hero_item* hero = heroes.point_in_character(middle.x, middle.y, "instrument");
    if (!hero) hero = heroes.point_in_character(event.x, event.y, "instrument");
    if (!hero && is_blown_)
        hero = heroes.point_in_character(drawn.x_max - 5, middle.y - 7, "mouth", -15);
    return hero;
}

// What a case has taken isn't for him who can't be seen behind its lid.
static bool is_hidden_behind(const room_item& taker, const hero_item& hero) {
    const room_object& room = *taker.room_ref;
    return floor_depth(room, taker) > floor_depth(room, hero) &&
           hidden_part(hero.bounds_without_shadow(), seen_bounds(taker)) > 0.5f;
}

// He needs his hands, and for a song also his mouth.
bool held_instrument::can_take(const hero_item& hero) const {
    if (item_.parent_obj && is_hidden_behind(*item_.parent_obj, hero)) return false;
    if (hero.character.potion_mode == "potion_ice") return false;
    return !hero.in_container || (hero.parent_idx == "stage_stand" && !is_blown_);
}

void held_instrument::give_to(hero_item& hero) {
    play(&hero, true);
    item_.visible = false;
    end_fall(item_);
    item_.remember_call("force_play", hero.idx, {.restore_last = true});  // by him, who must be there
}

// A finger that takes it from a hero goes on with it. When he needs his hands he drops it; then it hears of that once
// more, without him.
void held_instrument::let_go(const item_event& event) {
    hero_item* hero = event.character;
    if (hero && !event.began()) return play(hero, false);
    if (hero) hero->character.instrument_obj = nullptr;
    taken_from_ = hero;
    item_.visible = true;
    item_.forget_call("force_play");
    play(hero, false);
    item_.report();
    if (!hero) return;
    const engine::point finger = item_.parent()->to_local({event.x, event.y});
    item_.x = finger.x, item_.y = finger.y;
    engine::touch::hand_on(event, item_);
}

bool held_instrument::force_play(const std::string& name) {
    room_item* found = item_.room_ref->find(name);
    hero_item* hero = found ? found->as_hero() : nullptr;
    if (!hero || hero->in_inventory || hero->from_prev_room || !can_take(*hero))
        return item_.forget_call("force_play"), false;  // he has left without it
    give_to(*hero);
    return true;
}

}  // namespace

void add_instrument_functions(room_item& item) { item.own<held_instrument>(item); }

}  // namespace musicroom
