/*
 * Builds one scrolling row of clothes and turns touches on it into scrolling, hints or a piece in
 * the hand. The constructor asks the list for the pieces once and makes a slot for each; later
 * changes only move these slots and renew their tags. A paid tag reports to the rack, then to the
 * list, and then has the row sorted again. A table with one entry for each kind holds the
 * measures, so the same code serves rows that lie and rows that stand.
 */
#include "game/items/wardrobe/rack_slider.hpp"

#include <algorithm>
#include <cmath>

#include "engine/display/picture.hpp"
#include "engine/files.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/hint.hpp"
#include "game/items/common/price_button.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/room_object.hpp"

namespace wardrobe {

using engine::point;

// Drawings of the rack are those of the room: their origins are where the piece hangs or stands.
struct rack_slider::look {
    float x, y, width, height;             // of the window, from the rack
    bool vertical;
    float pitch, first;                    // between pieces, and the offset of the first
    float across;                          // their place the other way; with several rows that of the first
    int rows;
    const char *behind, *before;           // what a piece hangs on or stands in
    float behind_y;
    const char* pole;
    float piece_y, piece_anchor, room, tall, tag_y;  // the piece's place, and how wide and tall it may be
    float low;                             // what is less tall lies higher in its box
    const char* sound;
    std::optional<float> shared_constants::*scale;
};

namespace {

constexpr float click_every = 100;         // points
constexpr float row_height = 10, shade_height = 68;

// These must stay in the order of clothes::all, because the constructor finds the entry by the
// position of the kind in that array.
const rack_slider::look looks[] = {
    {-0.25f, -40, 214, 95, false, 57, 5, 41, 3, "clothes_hanger", nullptr, -24.5f, nullptr, -22, 0, 62, 52, -25, 0,
     "clothes_browse", &shared_constants::dress_scale},
    {-0.25f, 41, 214, 73, false, 73, 0, 38, 1, "box_hats_back", "box_hats_front", 0, nullptr, 12, 1, 70, 50, 15, 33,
     "hats_browse", &shared_constants::hat_scale},
    {283, -2, 107, 122, true, 64, 0, 54, 1, "box_glasses_back", "box_glasses_front", 0, "closet_pole", 11, 1, 56, 50,
     15, 0, "glasses_browse", &shared_constants::glasses_scale},
};

// A whole drawing of the wardrobe, on its origin.
void add_drawing(engine::group& to, const char* name) {
    for (const engine::json& part : engine::files::data("data/parts.json").at("rooms/wardrobe/" + std::string(name)))
        add_image(part, to);
}

}  // namespace

// The kind has to be an element of clothes::all itself, not a copy, since its address gives the
// index into looks.
rack_slider::rack_slider(room_item& rack, const clothes& kind, rack_list& list, taken taken)
    : rack_(rack), kind_(kind), look_(looks[&kind - clothes::all]), list_(list), taken_(std::move(taken)) {
    view_ = &add_item<engine::scroll_view>("view", *this, engine::scroll_view_params{
        .width = look_.width, .height = look_.height, .horizontal = !look_.vertical, .vertical = look_.vertical});
    view_->x = look_.x, view_->y = look_.y;
    view_->on_scroll = [this] { browse(); };
    view_->has_left = [this](point finger) {
        return rack_.room_ref->heroes.point_in_character(finger.x, finger.y, kind_.kind) != nullptr;
    };
    const std::vector<int> pieces = list_.pieces(kind);
    // Ten dresses make 10 * 57 + 5 = 575 points.
    const float length = float(pieces.size()) * look_.pitch + look_.first;
    (look_.vertical ? view_->content_height : view_->content_width) = length;
    for (int row = 0; row < look_.rows; ++row) {
        // Children are drawn in the order they are added, so each shade lies over the rows before
        // it and under its own.
        if (row > 0) add_shade(length);
        rows_.push_back(&view_->content().add<engine::group>());
    }
    for (int piece : pieces) add_slot(piece);
}

// The rows behind lie in the dark of the wardrobe; the rail of the next one runs across.
void rack_slider::add_shade(float length) {
    auto& shade = view_->content().add<engine::image>("rooms/wardrobe/shade/shade.png", length + 700, shade_height);
    shade.x = length / 2, shade.y = shade_height / 2 - 2;
}

// Gives the coordinate in the direction of scrolling by reference, so that callers can read and
// set it without asking which way the row runs.
float& rack_slider::along(engine::display_object& object) const { return look_.vertical ? object.y : object.x; }

void rack_slider::add_slot(int piece) {
    slots_.push_back({.piece = piece});
    // The handlers below keep this reference. A deque leaves references to its elements valid when
    // more are added at the end; a vector would not.
    slot& slot = slots_.back();
    // The middle of the piece's share of the row: the first dress is at 0.5 * 57 + 5 = 33.5, the
    // second at 90.5.
    const float place = (float(slots_.size()) - 0.5f) * look_.pitch + look_.first;
    for (int row = 0; row < look_.rows; ++row) {
        auto& group = rows_[row]->add<engine::group>();
        slot.groups.push_back(&group);
        // The three rows of dresses lie at 41, 51 and 61.
        const float across = look_.across + row_height * float(row);
        group.x = look_.vertical ? across : place, group.y = look_.vertical ? place : across;
        if (look_.pole) add_drawing(group.add<engine::group>(), look_.pole), group.children().back()->y = -21;
        add_drawing(group.add<engine::group>(), look_.behind);
        group.children().back()->y = look_.behind_y;
        // Each row gets its own picture of the piece, but the last one, in front, is what stays in
        // the slot; touches and the tag belong to that row too.
        slot.picture = &add_piece(group, piece);
        if (look_.before) add_drawing(group, look_.before);
    }
    engine::group& front = *slot.groups.back();
    front.name = std::string(kind_.kind) + "_" + std::to_string(piece);
    front.touch = [this, &slot](const engine::touch_event& event) { return on_touch(slot, event); };
    view_->let_out(front, [this, &slot](const auto& event, bool) { return pull_out(slot, event), true; });
    add_tag(slot);
}

engine::display_object& rack_slider::add_piece(engine::group& holder, int piece) {
    auto& picture = holder.add<engine::image>(kind_.picture(piece));
    const auto& place = *def_shop_items::find("clothes", kind_.list, piece);
    picture.anchor_y = look_.piece_anchor;
    picture.x = place.x_offset, picture.y = look_.piece_y + place.y_offset;
    picture.rotation = place.rotation;
    // Shrinks to fit but never enlarges: a hat of 140 by 40 gets min(1, 70 / 140, 50 / 40) = 0.5.
    // A scale set in the constants goes before this.
    const float fitting = std::min({1.0f, look_.room / picture.w, look_.tall / picture.h});
    const float scale = (def_constants.*look_.scale).value_or(fitting);
    picture.set_scale(scale);
    // That hat is then 20 tall, and as low is 33 for hats, it moves up by 13.
    picture.y -= std::max(0.0f, look_.low - scale * picture.h);
    return picture;
}

void rack_slider::add_tag(slot& slot) {
    if (slot.tag) slot.tag->destroy();
    if (kind_.is_owned(slot.piece)) return;
    auto& tag = slot.groups.back()->add<rack_tag>(rack_, *view_, kind_, slot.piece, slot.piece == list_.offered(kind_));
    tag.y = look_.tag_y;
    // The order matters: the rack first lets the heroes keep what was paid for, then the list
    // stamps the piece and draws a new offer, and only then can reorder show both. on_paid is
    // called unchecked, so it must be set before anything is paid.
    tag.changed = [this, &slot] {
        on_paid();
        list_.bought(kind_, slot.piece);
        reorder();
    };
    slot.tag = tag;
}

void rack_slider::renew_tags() {
    for (slot& slot : slots_) add_tag(slot);
}

// The pieces change places; what is new on offer shows it.
void rack_slider::reorder() {
    const std::vector<int> order = list_.pieces(kind_);
    for (slot& slot : slots_) {
        // Uses the same formula as add_slot, with the index in the new order. Only the groups
        // move; slots_ keeps its order, so the references held by the handlers still fit.
        const auto place = float(std::ranges::find(order, slot.piece) - order.begin()) + 0.5f;
        for (engine::group* group : slot.groups) along(*group) = place * look_.pitch + look_.first;
    }
    renew_tags();
}

void rack_slider::show(int piece) {
    // A number that isn't here does nothing; 0, which the rack passes when there is no gift of
    // this kind, is such a number.
    const auto found = std::ranges::find(slots_, piece, &slot::piece);
    if (found == slots_.end()) return;
    const float window = look_.vertical ? look_.height : look_.width;
    const float length = look_.vertical ? view_->content_height : view_->content_width;
    // Brings the piece to the middle as far as the ends allow. With ten dresses the range is 214 -
    // 575 = -361 to 0: the fifth, at 261.5, gives 107 - 261.5 = -154.5, while the first would give
    // 73.5 and stays at 0. The inner min keeps the range valid when the row is shorter than its
    // window.
    const float to = std::clamp(window / 2 - along(*found->groups.back()), std::min(window - length, 0.0f), 0.0f);
    view_->scroll_to(look_.vertical ? point{0, to} : point{to, 0}, 1200);
}

void rack_slider::lock(bool on) { view_->locked = on; }

void rack_slider::browse() {
    const float now = along(view_->content());
    // Measured from the place of the last sound, so small moves to and fro stay silent.
    if (std::abs(now - last_click_) <= click_every) return;
    last_click_ = now;
    sounds::play_sound(look_.sound);
}

bool rack_slider::on_touch(slot& slot, const engine::touch_event& event) {
    // The view is asked before the lift is, so that it sees every held touch and not just the end
    // of one.
    if (!rack_.enabled || !is_held(event) || view_->takes_over(event) || !is_lifted(event)) return true;
    if (slot.tag && slot.picture->content_bounds().contains({event.x, event.y})) hint_at(*slot.tag);
    hint_at_heroes(*rack_.room_ref);
    return true;
}

void rack_slider::pull_out(slot& slot, const engine::touch_event& event) {
    engine::display_object& picture = *slot.picture;
    // Only the height shrinks. x_scale stays as it was, because it is the goal of the growth and
    // the rack reads it for the size of the piece in the hand.
    picture.y_scale = 0.2f;
    engine::start_transition(picture, {.name = "grow", .y_scale = picture.x_scale, .time = 250});
    taken_(slot.piece, event, picture);
}

}  // namespace wardrobe
