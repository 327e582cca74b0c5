#include "game/rooms/drop_taker.hpp"

#include <algorithm>
#include <cmath>
#include <set>

#include "game/frame/utils/debug_log.hpp"
#include "game/rooms/containers.hpp"
#include "game/rooms/in_reach.hpp"

using engine::point;

namespace {
constexpr float aim = 12;  // what is let go so near its place in a taker is meant for it
}

// ---- what it was meant for ----

// From its middle to where that would be in there.
std::optional<point> drop_taker::way_to_its_place(room_item& taker) const {
    if (item_.not_insertable || !taker.insert_item.present() || rests_on_item(taker)) return {};
    const insert_answer answer = taker.insert_item(item_, insert_request{.check_only = true});
    if (answer.result != insert_answer::inserted) return {};
    const auto turned = angle_in(taker, item_, taker.on_insert(item_, true));
    const point held = in_hand(item_).centre(), rests = turned ? item_.turned_bounds(*turned).centre() : held;
    const point& foot = dropped_.reference;
    return point{answer.place.x + rests.x - held.x - foot.x, answer.place.y + rests.y - held.y - foot.y};
}

// Children let go when it looks right, also a little too low or beside the area that catches things. Then the nearest
// place is meant; but what stands in a taker, under the thing, and takes it, too, comes before that.
room_item* drop_taker::aimed_at() const {
    struct place {
        room_item* taker;
        float off, aside;
    };
    std::vector<place> places;
    for (const drop_candidate& c : candidates_)
        if (const auto way = way_to_its_place(*c.object))
            if (const float off = std::hypot(way->x, way->y); off <= aim || is_inside(c))
                places.push_back({c.object, off, std::abs(way->x)});
    const place* nearest = nullptr;
    for (const place& one : places) {
        const bool holds_another = std::ranges::any_of(places, [&](const place& other) {
            return other.taker != one.taker && other.aside <= aim && other.taker->is_inside(*one.taker);
        });
        if (one.off <= (nearest ? nearest->off : aim) && !holds_another) nearest = &one;
    }
    return nearest ? nearest->taker : nullptr;
}

// ---- what it falls into ----

bool drop_taker::catches(const drop_candidate& c) {
    return is_inside(c) && c.object->insert_item.present() && !another_is_nearer(c) && !rests_on_item(*c.object) &&
           insert_into(*c.object);
}

bool drop_taker::is_inside(const drop_candidate& c) const {
    if (item_.not_insertable) return false;
    const area& s = c.snap;
    const auto& [x, y, foot] = std::tie(dropped_.x, dropped_.y, dropped_.reference.y);
    if (s.top_left.y == s.top_right.y && s.bottom_left.y == s.bottom_right.y)
        return x >= s.left_at(y) && x <= s.right_at(y) && foot <= s.box.y_max && s.box.y_min <= y;
    return s.contains({x, foot});
}

bool drop_taker::another_is_nearer(const drop_candidate& c) const {
    const point here = item_.to_content({});
    auto distance = [&](const room_item& object) {
        const point there = object.to_content({});
        return std::hypot(there.x - here.x, there.y - here.y);
    };
    return std::ranges::any_of(c.object->check_others, [&](const std::string& name) {
        room_item* other = dropped_.room.find(name);
        return other && distance(*other) < distance(*c.object) &&
               other->insert_item(item_, insert_request{.check_only = true});
    });
}

// A stack is never put onto itself.
bool drop_taker::rests_on_item(const room_item& object) const {
    if (!object.multi_stack_insert || object.stack_kind != item_.stack_kind) return false;
    std::set<const room_item*> seen;
    for (const room_item* below = object.parent_obj.get(); below; below = below->parent_obj.get()) {
        if (below == &item_) return true;
        if (!seen.insert(below).second) return utils::print_debug("LIB ITEMS", "ERROR: multistack loop"), false;
    }
    return false;
}

bool drop_taker::insert_into(room_item& object) {
    if (object.is_bin && !item_.may_be_taken()) return false;  // from a hand it falls beside it
    const bool is_awaited = item_.in_bin == &object;
    if (!dropped_.is_hero && !is_awaited && is_behind_hero(dropped_.room, in_hand(item_), object)) return false;
    const bool check_only = dropped_.options.check_only;
    const insert_answer answer =
        object.insert_item(item_, insert_request{.no_anim = dropped_.options.no_anim, .check_only = check_only});
    if (!answer) return false;
    landing& found = dropped_.found;
    found.on_floor = answer.result == insert_answer::to_floor;
    const point place = answer.place;
    if (found.on_floor || check_only) found.x = place.x, dropped_.y = place.y;
    if (found.on_floor) dropped_.x = place.x - dropped_.origin;
    else if (!check_only) dropped_.room.items.erase(item_.idx);
    return true;
}

// Nothing jumps farther up than it is high.
bool drop_taker::rise_into(room_item& object) {
    const insert_answer answer = object.insert_item(item_, insert_request{.check_only = true});
    return answer && dropped_.reference.y - answer.place.y <= in_hand(item_).height() && insert_into(object);
}
