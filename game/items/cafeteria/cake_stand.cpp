#include "game/items/cafeteria/cake_stand.hpp"

#include "engine/files.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/purchase.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/common/carried_away.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/new_one.hpp"
#include "game/items/common/standing_offer.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/lib_easings.hpp"

namespace cafeteria {

using engine::point;

namespace {

constexpr float plate_y = -65, others_fall_from = -110;
constexpr auto paid = "birthday_cake_paid";  // until its pieces are in the room's file
constexpr auto effects = {"small_stars", "food_smoke_particles"};

bool is_piece(const room_item& item) { return item.properties.value("kind", "") == "cake_piece"; }

}  // namespace

cake_stand::cake_stand(room_item& item) : item_(item) {
    item.cant_insert = [this](room_item& other) { return cake_ || (is_piece(other) && !places_.contains(other.idx)); };
    item.on_insert = [this](room_item& other) {
        const auto place = places_.find(other.idx);
        auto& rim = item_.control_data.insert_bounds->drop_y;
        if (place == places_.end()) return rim = others_fall_from, insert_place();
        rim = place->second.y - other.content_bounds().height() + 5;
        return insert_place{.x = place->second.x, .y = place->second.y};
    };
    item.on_remove = [this](room_item& other, bool dragged) {
        if (dragged && is_piece(other)) places_[other.idx] = {other.x, other.y};
    };
    item.after_remove = [this](room_item& other, bool dragged) {  // something else that took the next cake's place
        if (dragged && !is_piece(other)) when_carried_away(item_, other, [this] { serve(false); });
    };
    item.post_create_next_frame = [this] { serve(true); };
    item.on_destroy = [&item] { for (auto effect : effects) end_effect(effect, item); };
}

cake_stand* cake_stand::in(const room_object& room) {
    const room_item* item = room.find("cake_stand");
    return item ? item->owned<cake_stand>() : nullptr;
}

// ---- a new cake ----

void cake_stand::serve(bool at_once) {
    if (cake_ || !item_.is_empty()) return;
    room_object& room = *item_.room_ref;
    item_placement placement;
    placement.name = room.get_unique_idx("cake", &item_);
    placement.id = tavrin_settings.pack("christmas") ? "xmas_cake" : "cake";
    placement.default_parent = {item_.idx, "inside"};
    placement.y = plate_y;
    cake_ = room.add_item(placement);
    if (!cake_) return;
    auto& price = cake_->state<standing_offer>();
    if (at_once) return lib_database::get_stats_data(paid) == true ? open() : price.stand(true);
    sounds::play_sound("item_reset_fall");
    fall_from_above(*cake_, lib_easings::myOutBounceOnce, [&price] {
        sounds::play_sound("new_cake_drop");
        price.pop_up();
    });
}

void cake_stand::left(const room_item& piece) {
    const room_object& room = *item_.room_ref;
    places_.erase(piece.idx);
    if (room.is_destroying || room.loading) return;
    const auto* carried = dynamic_cast<const room_item*>(engine::touch::focus());
    if (!carried || carried == &piece || carried->prev_parent != item_.idx) serve(false);  // else it may come back
}

// ---- pieces ----

// The price and the promise of a cake are one write: should the game end before the pieces are in the room's file, the
// next visit begins with an open cake.
void cake_stand::sell() {
    offer(*cake_, {.popup = "birthday_cake", .video = "birthday_cake_video", .price = def_constants.cake_coins_price,
                   .item = "Birthday cake", .gain = [] { lib_database::set_stats_data(paid, true); },
                   .bought = [this] { open(); }});
}

void cake_stand::open() {
    if (!cake_) return;
    sounds::play_sound("cake_open");
    for (auto effect : effects) play_effect(effect, item_, {0, plate_y - 30});
    for (int i = 1; i <= 5; ++i) add_piece(cake_->part<room_item>("cake_" + std::to_string(i)));
    room_object& room = *item_.room_ref;
    room.destroy_and_remove_item(*cake_);
    cake_ = nullptr;
    item_.reorder_items();
    room.save_state();
    engine::files::finish_writing();
    lib_database::set_stats_data(paid, nullptr);
}

void cake_stand::add_piece(const room_item& slice) {
    room_object& room = *item_.room_ref;
    item_placement placement;
    placement.name = room.get_unique_idx(slice.id, &item_);
    placement.id = slice.id;
    room_item* piece = room.add_item(placement);
    if (!piece) return;
    places_[piece->idx] = item_.layer("inside")->to_local(slice.to_content({}));
    item_.insert_item(*piece, insert_request{.no_anim = true});
    room.set_state(piece->idx, piece->state_entry(), true);
}

void add_cake_stand_functions(room_item& stand) { stand.own<cake_stand>(stand); }

void add_cake_piece_functions(room_item& piece) {
    auto left = [&piece] {
        cake_stand* stand = cake_stand::in(*piece.room_ref);
        if (stand && piece.parent_idx != "cake_stand") stand->left(piece);
    };
    piece.after_drop = left;
    piece.after_insert_into = [left](room_item&) { left(); };
    piece.on_destroy = left;
}

}  // namespace cafeteria
