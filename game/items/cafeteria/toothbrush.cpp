/*
 * Opens a hero's mouth when the bristles of the dragged brush come near it, and foams there. A
 * move looks for mouths twice: first for the one to hold open, then for the one to brush. The open
 * one is remembered between moves, so that it can be closed when the brush goes elsewhere or when
 * a touch begins or ends. Forced touches do nothing.
 */
#include "engine/clock.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/cafeteria/cup.hpp"
#include "game/items/common/at_mouth.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

namespace {

constexpr auto brush_foam = "toothbrush_particles";
constexpr engine::point bristles{-11, -21};
constexpr float mouth_reach = -20;               // added to that of a mouth: it opens late, and stays open for longer
constexpr double clean_for = 30'000;       // ms

// A mouth opens for it, foams, and pays if it has eaten since.
class toothbrush : public engine::mortal {
public:
    explicit toothbrush(room_item& item);

private:
    void move();
    void open(hero_item* hero);
    void brush(hero_item& hero);

    room_item& item_;
    engine::ref<hero_item> open_;          // whose mouth it holds open
    engine::play_id sound_;
};

toothbrush::toothbrush(room_item& item) : item_(item) {
    item.on_touch = [this](const item_event& event) {
        if (event.forced) return;
        if (event.moved()) return move();
        if (event.began()) item_.part("brush").y_scale = 1;
        show_held(item_, event, "tilt", "brush");
        open(nullptr);
    };
    item.on_restore = [this] { turn_bristles(item_); };
    item.on_destroy = [] { end_effect(brush_foam); };
}

void toothbrush::move() {
    const engine::point tip = item_.to_content(bristles);
    room_heroes& heroes = item_.room_ref->heroes;
    // While a mouth is held open the search uses the wider reach of 0, otherwise -20, so a tip at
    // the edge doesn't make it flap. Brushing below keeps to -20.
    open(heroes.point_in_character(tip.x, tip.y, "mouth", open_ ? 0 : mouth_reach));
    if (hero_item* hero = heroes.point_in_character(tip.x, tip.y, "mouth", mouth_reach)) brush(*hero);
}

void toothbrush::open(hero_item* hero) {
    // Runs at each move, so the same hero must change nothing.
    if (open_ == hero) return;
    if (open_) open_->character.open_mouth(false);
    if (hero) hero->character.open_mouth(true);
    open_ = hero;
}

void toothbrush::brush(hero_item& hero) {
    hero_character& character = hero.character;
    engine::group& head = *character.layer("head");
    play_effect(brush_foam, head, head.to_local(at_mouth::of(hero)));
    sounds::play_full_sound(sound_, "toothbrush_brush");
    const double now = engine::clock::game_ms();
    // Holds when teeth pay again: paid at 50 000, they are set to 80 000. Foam and sound have
    // started by now, so clean teeth foam too.
    if (character.teeth_dirty_time > now) return;
    economy::earn(0.01);
    character.teeth_dirty_time = now + clean_for;
}

}  // namespace

void add_toothbrush_functions(room_item& brush) { brush.own<toothbrush>(brush); }

}  // namespace cafeteria
