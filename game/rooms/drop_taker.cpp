/*
 * Chooses which candidate catches the thing and puts it in. find() collects an offer from each
 * candidate, strikes out those that must wait for another, and prefers the shortest way; up to
 * then everything is asked with check_only, so nothing moves. take() then inserts for real, and
 * asks again without the one that refused. Position and result are kept in the dropped_item, which
 * drop_floor shares.
 */
#include "game/rooms/drop_taker.hpp"

#include <algorithm>
#include <cmath>
#include <set>

#include "game/frame/heading.hpp"
#include "game/rooms/debug_draw.hpp"
#include "game/rooms/in_reach.hpp"
#include "game/rooms/room_log.hpp"

using engine::box;
using engine::point;

namespace {

constexpr float aim = 12;  // so much too low or beside what takes it one may let go
constexpr float about_as_near = 8;
constexpr float half_a_hero = 68;
constexpr float uphill = 2;  // a point up is as far as so many down
constexpr float next_seat = 210;

// What stands in or on another is reached first, and what that one's table names.
bool comes_before(const room_item& one, const room_item& other) {
    return (one.is_inside(other) && one.is_moveable && !one.dont_check_before_parent) ||
           std::ranges::find(other.check_before, one.idx) != other.check_before.end();
}

// Of a seat that somebody has.
point place_on(room_item& seat) {
    const insert_bounds& bounds = *seat.control_data.insert_bounds;
    return seat.to_content({bounds.char_x, bounds.char_y});
}

}  // namespace

insert_answer drop_taker::try_place(room_item& object) const {
    const bool no_anim = dropped_.options.no_anim;
    return object.insert_item(item_, insert_request{.no_anim = no_anim, .check_only = true, .beside = dropped_.beside});
}

// Once the thing has passed something, whatever stands at that depth or behind it is out. At first
// passed is minus infinity, which excludes nothing.
bool drop_taker::may_ask(const drop_candidate& c) const {
    const room_item& taker = *c.object;
    return !dropped_.options.nobody_takes && !item_.not_insertable && taker.insert_item.present() &&
           !rests_on_item(taker) && !another_is_nearer(c) &&
           (!taker.is_bin || item_.may_be_taken()) &&  // from a hand it falls beside it
           floor_depth(dropped_.room, taker) > dropped_.passed && !std::ranges::count(refused_, &taker);
}

// Children let go when it looks right, also a little too low or beside the area that catches things: so what it all but
// lies in already takes it as well. Where in a row there is room for it doesn't count.
std::optional<drop_taker::offer> drop_taker::ask(const drop_candidate& c) const {
    room_item& taker = *c.object;
    if (!may_ask(c)) return {};
    insert_answer answer = try_place(taker);
    // A hero over an occupied seat gets an offer although the seat refuses him, so that find() can
    // look for a free one like it.
    const bool is_taken = !answer && dropped_.is_hero && taker.get_character();
    if (is_taken) answer = {insert_answer::inserted, place_on(taker)};
    if (!answer) return {};

    const box held = in_hand(item_), rests = answer.r ? item_.turned_bounds(*answer.r) : held;
    const point origin = item_.to_content({}), to = answer.place, foot = dropped_.reference;
    // Middles are compared, not origins, because a turned thing has its middle elsewhere. With the
    // place 10 to the right of the foot and the middle 5 further left at rest, aside is 5.
    const float aside = to.x - foot.x + rests.centre().x - held.centre().x;  // from its middle to where that will be
    const float down = to.y - foot.y + rests.centre().y - held.centre().y;
    // A thing 40 wide may be 32 aside: half its width and the aim of 12.
    const bool at_edge = is_over(c) && std::abs(aside) <= held.width() / 2 + aim;
    const bool falls_in = falls_into(c) || (at_edge && std::abs(down) <= aim);
    // What doesn't fall in is still accepted within 12 points, but only by a taker that would
    // really insert it, not by one that sends it to the floor.
    if (!falls_in && (answer.result != insert_answer::inserted || std::hypot(aside, down) > aim)) return {};
    // The nearer of two points counts: with a seat 68 above his feet and straight over them, the
    // feet are 68 away but the middle is 0, so the way is 0.
    if (dropped_.is_hero)  // his feet are held over it, or his middle
        return offer{.taker = &taker,
                     .falls_in = falls_in,
                     .way = std::min(std::hypot(aside, down), std::hypot(aside, down + half_a_hero)),
                     .is_taken = is_taken};
    // The box is moved to where it would rest, since it is there that the hero must not cover it.
    if (is_behind_hero(dropped_.room, moved(rests, {to.x - origin.x, to.y - origin.y}), taker)) return {};

    // For a moveable taker the way down ends at its rim, so a deep one isn't put at a
    // disadvantage. Foot at 100, rim at 120, place at 150: 20 counts, not 50.
    const float rim = std::max(0.0f, taker.content_bounds().y_min - foot.y);  // of what else can be lifted
    const float falls = taker.is_moveable ? std::min(down, rim) : down;
    // A thing 40 wide that is 15 aside travels 0; at 30 aside it travels 10.
    const float travels = std::max(0.0f, std::abs(aside) - held.width() / 2);  // more than from an edge inwards
    return offer{.taker = &taker,
                 .falls_in = falls_in,
                 .way = std::hypot(travels, falls < 0 ? uphill * falls : falls),
                 .came_from_there = taker.idx == item_.prev_parent && std::abs(down) <= aim};
}

room_item* drop_taker::find() const {
    std::vector<offer> offers;
    for (const drop_candidate& c : candidates_)
        if (const auto made = ask(c)) offers.push_back(*made);
    // Compared with a full copy, because erase_if shifts the elements while it works, and an offer
    // that is struck out must still strike out others.
    const std::vector<offer> all = offers;
    std::erase_if(offers, [&](const offer& one) {
        return std::ranges::any_of(all, [&](const offer& other) {
            return other.falls_in && other.taker != one.taker && comes_before(*other.taker, *one.taker);
        });
    });
    if (offers.empty()) return nullptr;
    // What it came from and all but lies in again wins, even if another is nearer.
    if (const auto home = std::ranges::find(offers, true, &offer::came_from_there); home != offers.end())
        return home->taker;
    const offer* best = &*std::ranges::min_element(offers, {}, &offer::way);
    // The margin is fixed from the nearest offer and doesn't move on with best. For ways of 10, 16
    // and 20 it ends at 18: the second can win by being drawn over the first, the third can't.
    const float near = best->way + about_as_near;
    for (const offer& other : offers)
        if (other.way <= near && is_drawn_over(*other.taker, *best->taker)) best = &other;
    // If no similar seat is free, the answer is nobody.
    return best->is_taken ? free_seat_like(*best->taker) : best->taker;
}

// An empty animation_mode matches nothing, otherwise all seats without one would be alike.
static bool are_alike(const room_item& seat, const room_item& other) {
    const bool same_to_do = !seat.animation_mode.empty() && other.animation_mode == seat.animation_mode;
    return other.idx == seat.other_chair || other.id == seat.id || same_to_do;
}

room_item* drop_taker::free_seat_like(room_item& seat) const {
    room_item* found = nullptr;
    // Serves as the limit at first, then as the best so far: a seat exactly 210 away is already
    // too far.
    float least = next_seat;
    for (room_item* other : dropped_.room.container_objects.all()) {
        const bool may_ask =
            !other->container_is_full && are_alike(seat, *other) && !std::ranges::count(refused_, other);
        const insert_answer answer = may_ask ? try_place(*other) : insert_answer{};
        if (!answer) continue;
        if (const float way = distance(place_on(seat), answer.place); way < least) found = other, least = way;
    }
    return found;
}

// Each refusal takes one object out of both find() and free_seat_like(), so the loop comes to an
// end. The list outlives the call: after a step forward they aren't asked again.
bool drop_taker::take() {
    while (room_item* found = find()) {
        if (insert_into(*found)) return true;
        refused_.push_back(found);
    }
    return false;
}

// The edges are taken at the landing height, because the sides of the area may slant.
bool drop_taker::is_over(const drop_candidate& c) const {
    return dropped_.x >= c.snap.left_at(dropped_.y) && dropped_.x <= c.snap.right_at(dropped_.y);
}

bool drop_taker::falls_into(const drop_candidate& c) const {
    const area& s = c.snap;
    const float foot = dropped_.reference.y;
    const bool is_level = s.top_left.y == s.top_right.y && s.bottom_left.y == s.bottom_right.y;
    if (c.object->is_bin || !is_level) return s.contains({dropped_.x, foot});  // a lid opens only for what is over it
    // The foot may still be above the area, as long as the fall crosses it. Foot at 100, landing
    // at 300, area from 200 to 250: it falls in. With the foot at 260 it is already past.
    return is_over(c) && foot <= s.box.y_max && s.box.y_min <= dropped_.y;
}

bool drop_taker::another_is_nearer(const drop_candidate& c) const {
    const point here = dropped_.let_go_at();
    auto distance = [&](const room_item& object) {
        const point there = object.to_content({});
        return std::hypot(there.x - here.x, there.y - here.y);
    };
    // The other one must also accept the thing; a nearer one that refuses doesn't stand in the
    // way.
    return std::ranges::any_of(c.object->check_others, [&](const std::string& name) {
        room_item* other = dropped_.room.find(name);
        return other && distance(*other) < distance(*c.object) && try_place(*other);
    });
}

// A stack is never put onto itself.
bool drop_taker::rests_on_item(const room_item& object) const {
    if (!object.multi_stack_insert || object.stack_kind != item_.stack_kind) return false;
    std::set<const room_item*> seen;
    // Goes down through whatever carries the object. The set ends the walk if the parents form a
    // ring, which would otherwise go round for ever.
    for (const room_item* below = object.parent_obj.get(); below; below = below->parent_obj.get()) {
        if (below == &item_) return true;
        if (!seen.insert(below).second) return log_room("ERROR: multistack loop"), false;
    }
    return false;
}

bool drop_taker::insert_into(room_item& object) {
    const drop_options& how = dropped_.options;
    const insert_answer answer = object.insert_item(
        item_, insert_request{.no_anim = how.no_anim, .check_only = how.check_only, .beside = dropped_.beside});
    if (!answer) return false;
    landing& found = dropped_.found;
    found.on_floor = answer.result == insert_answer::to_floor;
    // A check moves nothing, so the place is handed on here. After a real insertion x stays empty,
    // and let_fall() fills in where it was let go.
    if (found.on_floor || how.check_only) found.x = answer.place.x, dropped_.y = answer.place.y;
    if (how.check_only && !how.no_debug_draw) debug_draw::taker(object);
    // dropped_.x is a middle and the place an origin: place 230 with origin -10 gives 240, and
    // let_fall() adds the origin again.
    if (found.on_floor) dropped_.x = answer.place.x - dropped_.origin;
    return true;
}

// Where it comes down between the walls.
bool drop_taker::is_before(const drop_candidate& c) const {
    const float x = std::clamp(dropped_.x, dropped_.left, dropped_.right);
    return x >= c.snap.left_at(dropped_.y) - aim && x <= c.snap.right_at(dropped_.y) + aim;
}

// Nothing jumps farther up than it is high.
bool drop_taker::rise_into(const drop_candidate& c) {
    if (!c.object->insert_item.present() || !is_before(c)) return false;
    // The height is checked on a trial first, since a real insertion would already have moved it.
    // A thing 40 high with its foot at 300 gets up to 260, not to 259.
    const insert_answer answer = try_place(*c.object);
    return answer && dropped_.reference.y - answer.place.y <= in_hand(item_).height() && insert_into(*c.object);
}

bool drop_taker::lie_on(const drop_candidate& c) {
    return c.object->is_surface && is_before(c) && insert_into(*c.object);
}
