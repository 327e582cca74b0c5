/*
 * Deals a page's unplaced cards as a tilted stack and leads the player through them one at a time.
 * The top card is tapped, moves to its selected place and gives up its tile for dragging.
 * `on_drop` then decides: accepted, the card is discarded and the next one offered; refused, the
 * tile flies back and can be dragged again. The last element of `cards_` is the top card
 * throughout, and `on_select` is told when a card is taken up and when it has gone.
 */
#include "game/collections/album/card_stack.hpp"

#include <cmath>

#include "engine/stage.hpp"
#include "game/collections/album/dragging.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/common/hint_hand.hpp"

using namespace engine::easings;

namespace {

constexpr float tilt = -15;
constexpr double hint_delay = 5000;

}  // namespace

card_stack::card_stack(const album::album_page& page, card_stack_params params) : params_(std::move(params)) {
    x = params_.place.x, y = params_.place.y, rotation = tilt;
    deal(page);
    // Without cards there is no shine and no hint timer.
    if (cards_.empty()) return;
    auto& made = add_item<shine>("shine", *this, 1.5f);
    made.to_back();
    made.grow(500);
    offer_top_card();
}

void card_stack::deal(const album::album_page& page) {
    const auto tiles = album::get_page_pieces(page, album::piece_status::card);
    for (const int t_id : tiles) {
        auto& card = add<piece_card>(album::album_piece{page, t_id});
        // Each card lies 2 points further right and down than the one under it; `hint` computes
        // the same places again.
        const float place = 2 * float(cards_.size());
        card.x = place, card.y = place + 70;
        cards_.push_back(card);
        // The top card arrives first: of three, the lowest waits 200 ms, the next 100 and the top
        // one 0.
        const double after = 100 * double(tiles.size() - cards_.size());
        card.create_transition("move", card, {.y = place, .time = 2000, .delay = after, .shape = out_elastic});
    }
}

void card_stack::offer_top_card() {
    if (cards_.empty()) return;
    piece_card& card = *cards_.back();
    card.touch = [this, &card](const engine::touch_event& e) {
        if (e.phase == engine::touch_phase::began) select(card);
        return true;
    };
    create_timer("hint", hint_delay, [this] { hint(); });
}

void card_stack::select(piece_card& card) {
    sounds::play_sound("album_puzzle_pickup");
    cancel_timer("hint");
    // Still takes the touch, but can't select the card a second time.
    card.touch = [](const engine::touch_event&) { return true; };
    card.to_front();
    // The place is given in the parent's coordinates, while the card moves in those of the tilted
    // stack.
    const auto to = to_local(parent()->to_content(params_.selected_place));
    // Turning by -tilt cancels the stack's own angle, so the card stands upright.
    card.create_transition("move", card, {.x = to.x, .y = to.y, .rotation = -tilt, .time = 250, .shape = out_sine,
                                          .on_complete = [this, &card] { let_pull_out(card); }});
    // With the last card taken up, nothing is left in the stack for the shine to point at.
    if (cards_.size() == 1)
        if (auto* behind = item("shine"))
            create_transition("shine", *behind, {.x_scale = 0.25f, .y_scale = 0.25f, .time = 250, .shape = in_sine,
                                                 .on_complete = [this] { destroy_item("shine"); }});
    params_.on_select(true);
}

void card_stack::let_pull_out(piece_card& card) {
    auto& tile = *card.item<piece_tile>("tile");
    const auto pick_up = [this, &tile] {
        item<hint_hand>("hand")->make_way();
        sounds::play_sound("album_puzzle_pickup");
        // On the card the tile was drawn at 0.9; in the hand it grows to the full scale of the
        // page.
        tile.create_transition("scale", tile, {.x_scale = 1, .y_scale = 1, .time = 750, .shape = out_elastic});
    };
    // The flag passed in is ignored: whether the piece fits is up to `on_drop`.
    album::make_draggable(tile, {params_.drag_layer, pick_up, [this, &card, &tile](bool) {
        if (params_.on_drop(tile)) discard(card);
        else take_back(card, tile);
    }});
    show_way(tile);
}

void card_stack::show_way(const piece_tile& tile) {
    auto& above = *params_.drag_layer;
    // Both ends are converted to the drag layer, where the hand moves; the tile itself sits in a
    // card of the tilted stack.
    const auto from = above.to_local(tile.to_content({})), to = above.to_local(params_.place_of(tile));
    add_item<hint_hand>("hand", above).keep_showing({from, to}, 1000, 3500);
}

void card_stack::take_back(piece_card& card, piece_tile& tile) {
    sounds::play_sound("album_puzzle_letgo");
    // The growth from picking it up may still run and would work against the shrinking on the way
    // home.
    tile.cancel_transition("scale");
    // In flight it can't be grabbed; it becomes touchable again once it is back in its card.
    tile.touchable = false;
    const auto home = tile.parent()->to_local(card.to_content({}));
    const double distance = std::hypot(tile.x - home.x, tile.y - home.y);
    // The card is held by a reference that can be tested, because it may be destroyed while the
    // tile is under way.
    const auto arrived = [card = engine::ref(card), &tile] {
        if (!card) return tile.destroy();    // the stack was dealt anew
        card->layer("tile")->insert(tile);
        // The tile now counts from its card's layer, so its place there is 0; the flight has
        // already brought its scale to 0.9.
        tile.x = tile.y = 0, tile.rotation = 0;
        tile.touchable = true;
        const auto back = [card] {
            card->create_transition("pulse", *card, {.x_scale = 1, .y_scale = 1, .time = 750, .shape = out_elastic});
        };
        card->create_transition("pulse", *card, {.x_scale = 0.97f, .y_scale = 0.97f, .time = 50, .on_complete = back});
    };
    // Up to 100 points the time is doubled, so that a short way can still be seen: 60 points take
    // 120 ms, 300 take 300.
    tile.create_transition("fly", tile, {.x = home.x, .y = home.y, .x_scale = 0.9f, .y_scale = 0.9f,
                                         .time = distance > 100 ? distance : 2 * distance, .shape = out_sine,
                                         .on_complete = arrived});
}

// Its piece is in the page.
void card_stack::discard(piece_card& card) {
    item<hint_hand>("hand")->hide();
    // The tile has been accepted by the page, so the card gives up its entry for it before it is
    // destroyed.
    card.items.erase("tile");
    // The discarded card is the top one, so this makes the next card the last element, which
    // `offer_top_card` takes.
    cards_.pop_back();
    const auto gone = [this, &card] {
        card.destroy();
        offer_top_card();
        params_.on_select(false);
    };
    const float out = -engine::screen::play_area().width() / 2;
    card.create_transition("move", card, {.x = card.x + out, .rotation = -360, .time = 250, .shape = in_sine,
                                          .on_complete = gone});
}

void card_stack::hint() {
    // A wave from the lowest card to the top: three cards start at 0, 100 and 200 ms, five at 0 to
    // 200 in steps of 50.
    const double step = cards_.size() <= 3 ? 100 : 50;
    for (std::size_t i = 0; i < cards_.size(); ++i) {
        piece_card& card = *cards_[i];
        const float place = 2 * float(i);
        const bool last = i + 1 == cards_.size();
        const auto again = [this, last] {
            // The top card starts last, so its landing ends the wave, and the next pause counts
            // from there.
            if (last) create_timer("hint", hint_delay, [this] { hint(); });
        };
        const auto fall = [&card, place, again] {
            card.create_transition("move", card,
                                   {.y = place, .time = 3000, .shape = out_elastic, .on_complete = again});
        };
        card.create_transition("move", card, {.y = place - 20, .time = 250, .delay = step * double(i),
                                              .shape = out_sine, .on_complete = fall});
    }
}
