/*
 * Carries a piece of clothing under the finger and lets heroes wear it while it is held over them.
 * Each move runs hover, which ends the try on one hero with leave and begins the next with try_on.
 * If the piece was pulled off somebody, he meanwhile wears what the other hero had. The hero and
 * the two piece numbers that describe the try are kept in members until release makes it last, or
 * gives the piece to a bin or lets it shrink away.
 */
#include "game/rooms/wardrobe_item.hpp"

#include <cmath>

#include "engine/display/picture.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/rooms/bins_and_doors.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

using engine::point;

namespace {

constexpr float preview_glow = 0.3f;
constexpr float near_enough = 10, still_near = 15;  // points beyond the place where he wears it

bool forbids_hats(const hero_character& hero) {
    const auto* dress = def_shop_items::find("clothes", "dresses", hero.current_dress);
    return dress && dress->cant_have_hat;
}

}  // namespace

wardrobe_item::wardrobe_item(room_object& room, const clothes& kind, int id, float x, float y, float side)
    : room_item({.name = room.get_unique_idx(kind.kind), .x = x, .y = y}, {room}), piece_(kind), piece_id_(id) {
    add_item<engine::image>("item", *this, kind.picture(id));
    x_scale = side;
    move_to(&room);
    touch = [this](const engine::touch_event& event) { return on_touch(event); };
}

void wardrobe_item::take_from(const engine::touch_event& running) { engine::touch::hand_on(running, *this); }

// Until it is pulled away he tries it on, and keeps it if the finger lets go.
void wardrobe_item::pull_off(hero_character& hero, const engine::touch_event& running) {
    // He must be bare before hover runs: try_on does nothing for a hero who already wears this
    // piece, and it has to note 0 as what he wore before.
    from_character = hero;
    (hero.*piece_.set)(0, {.dont_save = true});
    take_from(running);
    hover();
}

// ---- carried ----

bool wardrobe_item::on_touch(const engine::touch_event& event) {
    if (!is_held(event)) return true;
    if (event.phase == engine::touch_phase::began) {
        const point origin = to_content({});
        // The distance from the origin to the finger is kept, so the piece doesn't jump to the
        // finger at the first move.
        grab_ = {event.x - origin.x, event.y - origin.y};
        sounds::play_full_sound(sound_, "item_pickup");
    } else if (!is_lifted(event)) {
        const point to = parent()->to_local({event.x - grab_.x, event.y - grab_.y});
        x = to.x, y = to.y;
        hover();
    } else {
        release();
    }
    return true;
}

void wardrobe_item::hover() {
    const point at = to_content({});
    // Leaving needs a greater distance than arriving: at 12 points a try goes on but none begins,
    // so the piece doesn't flicker at the edge.
    const float reach = on_character_ ? still_near : near_enough;
    hero_item* hero = room_ref->heroes.point_in_character(at.x, at.y, piece_.kind, reach, true);
    // Over a hero who is undressed for a while nothing changes, and even a try on somebody else
    // goes on.
    if (on_character_ == hero || (hero && hero->character.temporary_undressed)) return;
    // The old try has to end first, since try_on writes the same members that leave reads and
    // clears.
    if (on_character_) leave(*on_character_);
    if (hero && !hero->in_inventory) try_on(*hero);
}

// A try is never saved, so that a game that ends here leaves everybody in his own clothes.
void wardrobe_item::wear(hero_character& hero, int piece, float exposure) {
    (hero.*piece_.set)(piece, {.dont_save = true});
    hero.set_exposure(exposure);
    hero.update(0);
}

void wardrobe_item::leave(hero_item& hero) {
    x_scale = std::copysign(x_scale, hero.x_scale);
    wear(hero.character, prev_item_id_);
    prev_item_id_ = 0;
    on_character_ = nullptr;
    visible = true;
    // The first owner goes bare again. The number is cleared in the same step, as release takes
    // any other value than 0 for a running swap.
    if (from_character && std::exchange(from_character_id_, 0)) wear(*from_character, 0);
}

void wardrobe_item::try_on(hero_item& hero) {
    const int worn = hero.character.*piece_.worn;
    // on_character_ stays null here, so letting go counts as letting go beside him.
    if (worn == piece_id_ || (piece_.kind == "hat" && forbids_hats(hero.character))) return;
    prev_item_id_ = worn;
    wear(hero.character, piece_id_, preview_glow);
    on_character_ = hero;
    visible = false;
    // Piece 5 pulled off one hero and held over another who wears 7: the second gets 5, the first
    // gets 7. If the second wears nothing, the first stays bare.
    if (from_character && from_character != &hero.character && worn) {
        from_character_id_ = worn;
        wear(*from_character, worn);
    }
    sounds::play_full_sound(sound_, "item__snap_on");
}

// ---- let go ----

// A rent that has ended takes nothing from a head, and so nothing that changes heads.
bool wardrobe_item::may_be_kept(int piece, const hero_character* from) const {
    // Tries aren't saved, so the record still tells what he had on before them.
    const hero_record* before = from ? services::lib_inventory.find(from->current_animal) : nullptr;
    return piece_.is_owned_or_rented(piece) || (before && before->*piece_.kept == piece);
}

void wardrobe_item::release() {
    // Asked before the first owner's bareness is saved below, because the answer depends on his
    // record.
    const bool is_kept = may_be_kept(piece_id_, from_character.get());
    if (from_character && !from_character_id_) (*from_character.*piece_.set)(0, {});  // until now it was only a try
    if (!on_character_) {
        economy::earn(0.005);
        room_item* bin = check_bins(*room_ref, *this, to_content({}));
        return bin ? void(bin->insert_item(*this)) : remove_animated();
    }
    auto put_on = [this](hero_character& hero, int piece, bool is_kept) {
        hero.set_exposure(0);
        (hero.*piece_.set)(piece, {.dont_save = !is_kept});
        (hero.*piece_.react)();
        hero.update(0);
    };
    hero_character& hero = on_character_->character;
    // This too is asked before put_on changes what the hero wears for good.
    const bool is_other_kept = may_be_kept(from_character_id_, &hero);
    put_on(hero, piece_id_, is_kept);
    if (from_character && from_character_id_) {
        put_on(*from_character, from_character_id_, is_other_kept);
    } else if (const auto* item = def_shop_items::find("clothes", piece_.list, piece_id_)) {
        utils::logEvent("select_content", {{"content_type", std::string(piece_.kind)}, {"item_id", item->name}});
    }
    economy::earn(0.015);
    // prev_item_id_ still holds what the hero wore before the try, since leave hasn't run.
    put_on_callback(hero, prev_item_id_);
    remove_animated();
}

void wardrobe_item::remove_animated() {
    // It shrinks for 100 ms before it is destroyed, and a touch in that time would pick it up and
    // release it a second time.
    touch = nullptr;
    sounds::play_sound("item_letgo");
    create_transition("remove", *this,
                      {.alpha = 0,
                       .x_scale = std::copysign(0.3f, x_scale),
                       .y_scale = 0.3f,
                       .time = 100,
                       .shape = engine::easings::in_sine,
                       .on_complete = [this] { room_ref->destroy_and_remove_item(*this); }});
}
