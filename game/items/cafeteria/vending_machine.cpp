/*
 * Takes a token at its slot, remembers the credit, and turns the next touch on a picture into a
 * real snack that falls into the tray. The credit is one flag: it is set when the token has slid
 * in, saved with the item, and cleared as soon as a sale begins. The pictures stand for the stock
 * and are shown or hidden by asking whether one more of their kind may be added. That is asked at
 * the start, after a sale and at the event "check_food".
 */
#include "game/items/cafeteria/vending_machine.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/cafeteria/coin_bowl.hpp"
#include "game/items/cafeteria/food.hpp"
#include "game/items/common/chain.hpp"
#include "game/rooms/in_reach.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/lib_easings.hpp"

namespace cafeteria {

using engine::point;
namespace easings = engine::easings;

namespace {

constexpr point slot{73, -115};
constexpr float slot_reach = 50;
constexpr float tray_left = -65, tray_right = 35, tray_bottom = -16, middle_column = -15;

}  // namespace

vending_machine::vending_machine(room_item& item) : item_(item) {
    // Plain pointers to parts of the item, so these parts must not be replaced while the machine
    // lives.
    for (const auto& [name, data] : item.part_data())
        if (data.value("kind", "") == "food") snacks_.push_back(&item.part(name));
    item.on_touch = [this](const item_event& event) { if (event.began()) touched(event); };
    restock(true);
    arm(item.saved_param("can_buy", false));
    engine::events::listen(*this, "check_food", [this](const engine::event&) { restock(false); });
}

// ---- tokens ----

bool vending_machine::take(room_item& token) {
    const point at = item_.to_local(token.to_content({}));
    if (std::hypot(at.x - slot.x, at.y - slot.y) >= slot_reach) return false;
    // Stays set for the two moves of 250 ms until the token is swallowed. Meanwhile there is no
    // credit yet, and a touch must not hint at coins.
    takes_token_ = true;
    token.busy = true;
    token.cancel_transition("drop");
    const float half = token.content_bounds().width() / 2;
    // Half a token to the right of the slot, in the coordinates of the token's present parent. One
    // 40 wide goes to 73 + 20 = 93 and later slides 60 to the left.
    const point beside = token.parent()->to_local(item_.to_content({slot.x + half, slot.y}));
    auto at_slot = while_alive(*this, token, [this, &token] { slide_in(token); });
    token.create_transition("drop", token, {.x = beside.x, .y = beside.y, .time = 250, .on_complete = at_slot});
    return true;
}

void vending_machine::slide_in(room_item& token) {
    sounds::play_sound("token_in_vendor");
    // Must come before the slide is made: the token's x is read below and has to count in its new
    // layer.
    item_.layer("coin")->insert_in_place(token);
    auto swallowed = while_alive(*this, token, [this, &token] {
        item_.create_timer("armed", 1000, [] { sounds::play_sound("vendor_armed"); });
        arm(true);
        takes_token_ = false;
        item_.room_ref->destroy_and_remove_item(token);
    });
    token.create_transition("drop", token, {.x = token.x - 1.5f * token.content_bounds().width(), .x_scale = 0.7f,
                                            .y_scale = 0.7f, .time = 250, .on_complete = swallowed});
}

void vending_machine::arm(bool on) {
    // Without a change nothing is saved and the pulse doesn't start anew. At the start the flag is
    // false, so a saved false ends here, while a saved true lights the lamp.
    if (can_buy_ == on) return;
    can_buy_ = on;
    item_.save_param("can_buy", on);
    auto& light = item_.part("light");
    auto shine = [this, &light](engine::transition_params how) { item_.create_transition("light", light, how); };
    if (!on) return shine({.alpha = 0, .time = 500, .shape = easings::in_sine});
    // The lambda is copied into the callback, which runs 500 ms later, when this method has long
    // returned.
    shine({.alpha = 0.55f, .time = 500, .shape = easings::out_sine, .on_complete = [shine] {
               shine({.alpha = 0.4f, .time = 1100, .shape = easings::continuous_loop, .iterations = 0});
           }});
}

// ---- snacks ----

void vending_machine::touched(const item_event& event) {
    auto* picture = std::ranges::find(snacks_, event.part) != snacks_.end() ? event.part : nullptr;
    if (can_buy_ && picture) return sell(*picture);
    room_item* bowl = item_.room_ref->find("coin_bowl");
    if (!can_buy_ && !takes_token_ && bowl) hint_at_coins(*bowl);
}

void vending_machine::sell(engine::display_object& picture) {
    // First of all, so that one token buys one snack: the next touch finds no credit.
    arm(false);
    sounds::play_sound("vendor_select_item");
    // The key is the one under which restock lets a picture grow. Ending that transition gives the
    // full scale, which is copied to the snack below.
    auto& growing = item_.transitions[picture.name];
    growing.advance(growing.time());       // what just grows back is sold whole
    item_placement snack;
    snack.name = item_.room_ref->get_unique_idx(picture.name);
    snack.id = picture.name;
    snack.x = picture.x, snack.y = picture.y;
    snack.scale_x = snack.scale_y = picture.x_scale;
    snack.default_parent = {item_.idx, "inside"};
    room_item& sold = *item_.room_ref->add_item(snack);
    sold.busy = true;
    if (item_.part_data(picture.name).value("rotate_straight", false)) lean(sold, picture);
    let_fall(sold, picture);
    // Asked after the snack has been added, since it may have been the last one allowed.
    picture.visible = can_spawn_new(item_, picture.name);
}

// As its picture does, which stood askew.
void vending_machine::lean(room_item& snack, const engine::display_object& picture) {
    snack.rotate_group->rotation = picture.rotation;
    // Turning the group can shift what is drawn. Both centres are taken in the parent's
    // coordinates and the snack moves by the difference: shown at 40, now at 46, it goes 6 to the
    // left.
    const point shown = snack.parent()->to_local(picture.content_bounds().centre());
    const point now = snack.parent()->to_local(snack.content_bounds().centre());
    snack.x += shown.x - now.x, snack.y += shown.y - now.y;
}

// Into the tray, where it lies on the side that has room for it, beside who sits before it.
void vending_machine::let_fall(room_item& snack, const engine::display_object& picture) {
    const engine::box drawn = picture.content_bounds();
    const engine::json& described = item_.part_data(picture.name);
    const bool stands = described.value("dont_rotate", false) || described.value("rotate_straight", false);
    const float off = picture.x - middle_column;
    // Falls towards the middle: a picture at -40 is left of the column at -15 and turns by 90, one
    // at 10 turns by -90. In the column itself chance decides.
    const float angle = stands ? 0 : off == 0 ? 90 * float(utils::random_sign()) : off < 0 ? 90 : -90;
    // Room needed on either side of the foot. Something 30 wide and 50 high needs 15 and 15
    // standing, but 0 and 50 when turned by 90.
    const float left = angle == 0 ? drawn.width() / 2 : angle < 0 ? drawn.height() : 0;
    const float right = angle == 0 ? drawn.width() / 2 : angle > 0 ? drawn.height() : 0;
    // For that snack x may run from -50 to 20 standing, and from -65 to -15 turned by 90. The
    // clamp needs first <= last, so a snack may take up at most the 100 of the tray.
    const float first = tray_left + left, last = tray_right - right;
    float x = std::clamp(picture.x + float(engine::random_int(-5, 5)), first, last);
    const float height = angle == 0 ? drawn.height() : drawn.width();
    const auto can_be_seen = [&](float there) {
        const point foot = item_.to_content({there, tray_bottom});
        return !is_behind_hero(*item_.room_ref, {foot.x - left, foot.y - height, foot.x + right, foot.y}, item_);
    };
    // The left end is tried next; the right end is taken without another look.
    if (!can_be_seen(x)) x = can_be_seen(first) ? first : last;
    // Lying on its side, it rests on half its width: 30 wide, its origin stops at -31.
    const float y = tray_bottom - (angle == 0 ? 0 : drawn.width() / 2);
    const double time = 3 * std::abs(y - picture.y) + 100.0;
    snack.set_shadow(false);
    auto turn = [&snack, angle, time] {
        snack.create_transition("rotate", *snack.rotate_group, {.rotation = angle, .time = time});
    };
    // A short hop, then the fall. The turn starts as the hop ends and lasts as long as the fall,
    // so both finish together; until then the snack is busy and has no shadow.
    create_chain(snack, "drop", snack, {{.y = snack.y - 10, .time = 100, .on_complete = turn},
                                        {.x = x, .y = y, .time = time, .on_complete = [&snack] {
                                             snack.busy = false;
                                             snack.set_shadow(true);
                                         }}});
}

void vending_machine::restock(bool at_first) {
    for (auto* picture : snacks_) {
        const bool has = can_spawn_new(item_, picture->name);
        // What comes back later grows from a tenth to the scale it had; at the start it simply
        // stands there.
        if (has && !picture->visible && !at_first) {
            const float size = picture->x_scale;
            picture->set_scale(0.1f);
            item_.create_transition(picture->name, *picture, {.x_scale = size, .y_scale = size, .time = 250,
                                                              .shape = lib_easings::myOutBounceSandwich});
        }
        picture->visible = has;
    }
}

// What is drunk tips in the hand.
void add_vending_food_functions(room_item& snack) {
    if (!snack.properties.value("rotate_on_pick", false)) return;
    // The resting x is captured once, so repeated tips don't add up.
    snack.super_on_touch = [&snack, &drawn = snack.part("item"), x = snack.part("item").x](const item_event& event) {
        const auto tip = [&](float aside, float angle, double time) {
            snack.create_transition("item", drawn, {.x = x + aside, .rotation = angle, .time = time});
        };
        // What has been eaten by the end of the touch isn't tipped back.
        if (event.began()) tip(24.5f, -74, 250);
        else if (event.ended() && !snack.is_eaten) tip(0, 0, 150);
    };
}

void add_vending_machine_functions(room_item& machine) { machine.own<vending_machine>(machine); }

}  // namespace cafeteria
