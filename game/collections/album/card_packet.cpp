/*
 * Takes a packet from tearing to the last collected card. `open` hides the cards in the packet's
 * picture and arms the strip; once that is torn, `display_cards` moves them to a layer of their
 * own and `fan_out` spreads them. When the last has spread, `setup_collect` makes them touchable.
 * The steps are chained by the ends of transitions, so a cancelled one would halt those after it.
 * Both callbacks must be set before a card arrives, since they are called unchecked.
 */
#include "game/collections/album/card_packet.hpp"

#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/collections/album/album_widgets.hpp"
#include "game/collections/album/tear_strip.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/texts.hpp"
#include "game/ui/osd.hpp"

using namespace engine::easings;

namespace {

constexpr float in_packet = 1 / 1.3f;        // a card's scale there
constexpr double pace = 1.25;                // of everything after the tearing

}  // namespace

card_packet::card_packet(int cards) {
    add_layer("cards");
    auto& packet = add_layer("packet");
    picture_ = add_item<engine::snapshot>("picture", packet, 103.f, 148.f);
    picture_->content().add<engine::image>(album::pictures + "pack1.png", 103.f, 123.f);
    if (cards == 3 || cards == 5) {              // others have no badge
        auto& badge = picture_->content().add<engine::image>(
            album::pictures + "pack_no" + std::to_string(cards) + ".png", 15.f, 20.f);
        badge.x = 5, badge.y = 21;
    }
    strip_ = add_item<tear_strip>("strip", packet);
}

// The first card lies in front, and on the left of the fan.
void card_packet::open(const std::vector<album::packet_card>& cards) {
    // Three cards get the offsets -1, 0 and 1, which later set each one's place and angle in the
    // fan.
    float offset = -float((cards.size() - 1) / 2);
    for (const auto& [piece, is_duplicate] : cards) {
        auto& card = picture_->content().add<piece_card>(piece);
        // Each card goes behind those before it and behind the packet's body, which hides it until
        // it leaves.
        card.to_back();
        card.set_anchors(0.5f, 1);
        card.set_scale(in_packet);
        card.x = offset, card.y = 47 - offset;
        cards_.push_back({card, offset++, is_duplicate});
    }
    // Counted apart from `cards_`, which loses a card as soon as it is tapped, not when it
    // arrives.
    to_come_ = cards.size();
    picture_->invalidate();
    strip_->on_bend = [this](float bend) { picture_->corners.x1 = -bend; };
    strip_->on_torn = [this] { tear_off(); };
    strip_->invite();
    // After the tearing `strip_` is empty, and the packet lets touches pass.
    touch = [this](const engine::touch_event& e) { return strip_ && strip_->on_touch(e); };
}

void card_packet::tear_off() {
    sounds::play_sound("cards_tear_complete");
    destroy_item("strip");
    // The bent corner springs back to 0 before the cards come out.
    create_transition("picture", *picture_, {.numbers = {{&picture_->corners.x1, 0}}, .time = 500, .shape = out_elastic,
                                             .on_complete = [this] { display_cards(); }});
}

// The packet rises, its cards leave it upwards, and it drops away under them.
void card_packet::display_cards() {
    sounds::play_sound("cards_show_showing");
    const auto risen = [this] {
        auto& layer = *this->layer("cards");
        for (std::size_t i = 0; i < cards_.size(); ++i) {
            // The cards must leave the picture before it drops, as it is destroyed at the bottom.
            // Their layer lies behind the packet's, so they still come out from behind it.
            layer.insert_in_place(*cards_[i].card);
            cards_[i].card->to_back();
            fan_out(cards_[i], int(i));
        }
        picture_->invalidate();
        create_transition("picture", *picture_, {.y = engine::screen::play_area().height(), .time = pace * 500,
                                                 .shape = in_sine, .on_complete = [this] { destroy_item("picture"); }});
    };
    create_transition("picture", *picture_, {.y = -30, .time = pace * 150, .shape = out_sine, .on_complete = risen});
}

void card_packet::fan_out(const held_card& held, int number) {
    piece_card& card = *held.card;
    // Later cards fall later but then wait less, so that all spread at once. Number 0 lands after
    // 750 ms and waits 375; number 2 starts 125 ms later, lands at 875 and waits 250. Both spread
    // at 1125.
    const double lag = pace * number * 50;
    const bool first = number == 0, last = number + 1 == int(cards_.size());
    const auto spread = [this, &card, held, lag, first, last] {
        if (first) add_shine();
        // The last card's end stands for all, as they spread together; no card can be collected
        // before.
        card.create_transition("fly", card, {.x = 5 * held.offset, .rotation = 14 * held.offset, .time = pace * 500,
                                             .delay = pace * 300 - lag, .shape = out_sine,
                                             .on_complete = [this, last] { if (last) setup_collect(); }});
    };
    const auto fall = [&card, held, lag, spread] {
        card.create_transition("fly", card, {.y = 57 - held.offset, .time = pace * 600, .delay = lag,
                                             .shape = out_bounce, .on_complete = spread});
    };
    card.create_transition("fly", card, {.y = -50, .time = pace * 250, .shape = out_sine, .on_complete = fall});
}

void card_packet::add_shine() {
    auto& made = add_item<shine>("shine", *layer("cards"), 1.3f);
    // Goes behind the cards that are already in the layer.
    made.to_back();
    made.grow(pace * 500);
}

void card_packet::setup_collect() {
    for (const auto& held : cards_)
        held.card->touch = [this, held](const engine::touch_event& e) {
            piece_card& card = *held.card;
            if (!is_held(e)) return true;
            if (e.phase == engine::touch_phase::began) {
                // A pressed card comes to the front, so that its neighbours in the fan don't cover
                // it while it grows.
                card.to_front();
                const float size = card.x_scale * 1.1f;
                card.create_transition("grow", card,
                                       {.x_scale = size, .y_scale = size, .time = 750, .shape = out_elastic});
            } else if (is_lifted(e)) {
                collect_card(held);
            }
            return true;
        };
}

// Up to where the album's button is. The others close ranks before the shine.
void card_packet::collect_card(const held_card& held) {
    piece_card& card = *held.card;
    card.touch = nullptr;
    // The growing would otherwise work against the flight, which shrinks the card.
    card.cancel_transition("grow");
    sounds::play_sound("cards_select_card");
    if (held.is_duplicate) tell_duplicate();
    // Taken out first, so that the fan is laid out again for those that remain.
    std::erase_if(cards_, [&card](const held_card& each) { return each.card == &card; });
    // Divided as a float, unlike in `open`, so an even number is centred too: two cards get -0.5
    // and 0.5.
    float offset = -float(cards_.size() - 1) / 2;
    for (const auto& left : cards_) {
        left.card->create_transition("fly", *left.card, {.x = 5 * offset, .y = 57 - offset, .rotation = 14 * offset,
                                                         .time = 250, .shape = out_sine});
        ++offset;
    }
    const auto arrived = [this, &card] {
        card.destroy();
        on_card_home();
        // Cards can be in flight together; `on_collect` waits until none is left, and follows the
        // last `on_card_home`.
        if (--to_come_ == 0) on_collect();
    };
    card.create_transition("fly", card, {.x = 0, .y = -engine::screen::play_area().height() / 2,
                                         .rotation = card.rotation + 360, .x_scale = 0.25f, .y_scale = 0.25f,
                                         .time = 400, .shape = in_sine, .on_complete = arrived});
}

// Below the cards, and once, however fast they are collected.
void card_packet::tell_duplicate() {
    // An earlier notice goes first, so two duplicates in quick succession don't write over each
    // other.
    destroy_item("notice");
    osd::show({.text = utils::get_text("duplicate", "album"), .size = 15, .y = 96, .fixed = true, .fadeout_delay = 1000,
               .group = add_item<engine::group>("notice", *this)});
}
