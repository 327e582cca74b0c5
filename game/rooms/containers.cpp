/*
 * Puts items into containers and heroes onto seats, and finds where they come to rest. For a
 * container, insert first asks refusal, then builds a resting_place, whose constructor does the
 * whole calculation; only then is the item moved and either laid down at once or sent falling. A
 * seat has a fixed place, so sit_down is shorter and has no search. Falls end in callbacks wrapped
 * in while_alive, and there the hooks for a finished insertion run. The two add functions near the
 * end connect these paths to the hooks of a room_item.
 */
#include "game/rooms/containers.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/rooms/falls.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/in_reach.hpp"
#include "game/rooms/room_log.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/side_by_side.hpp"
#include "game/rooms/solid_parts.hpp"
#include "game/ui/lib_easings.hpp"

using engine::point;

// The first lid that is shut, from the container outwards, shuts all that is inside it.
bool is_closed(const room_item& box) {
    // Where this hook is present it decides alone: neither the box's own lid nor one around it is
    // looked at.
    if (box.takes_items.present()) return !box.takes_items();
    // enable_closed_insert excuses only its own level. The walk goes on, and a shut lid farther
    // out still closes the box.
    for (const room_item* around = &box; around; around = around->parent_obj.get())
        if (!around->enable_closed_insert && around->is_opened == false) return true;
    return false;
}

static bool lies_in(const room_item& box, const room_item& item) {
    return (box.is_surface && item.always_rotate) || (box.is_floor && item.lies_down());
}

// Absent: as it is held. `wishes` are the answer of the container's on_insert.
static std::optional<float> angle_in(const room_item& box, const room_item& item, const insert_place& wishes) {
    // The order of precedence: a lying item's own angle, then the answer of on_insert, then the
    // angle of the insert bounds.
    if (lies_in(box, item)) return item.lying_angle();
    const auto& bounds = box.control_data.insert_bounds;
    return wishes.r || !bounds ? wishes.r : bounds->r;
}

namespace {

constexpr float scatter_from = 0.5f;   // points that the resting place had to move
// The container's wishes.drop_time replaces drop_time, and turn_time too unless the item lies
// down; glide is the same for all.
constexpr double glide = 200, drop_time = 750, turn_time = 400;

// ---- may it go in? ----

point let_go_at(const room_item& item, const insert_request& request) {
    // The item's origin, shifted by request.beside. stand_in_sight uses the shift to ask about
    // another depth without moving the hero first.
    const point origin = item.to_content({});
    return {origin.x + request.beside.x, origin.y + request.beside.y};
}

// Gives the reason for the log, or null if the item may go in. The early tests also protect insert
// and resting_place, which use the inside layer and the bounds without asking again.
const char* refusal(room_item& box, room_item& item, const insert_request& request) {
    if (!request.layer && !box.layer("inside")) return "ERROR: No inside layer";
    if (item.as_hero() && !box.is_char_container) return "WARNING: Cant insert character to this container";
    if (!box.control_data.insert_bounds) return "WARNING: This container has no insert bounds";
    if (!box.accepts(item)) return "WARNING: Cant insert this item to this container";
    if (box.cant_insert_from_hand && (item.is_in_hand || item.dropping_holded_item)) return "held in a hand";
    // A lid or the cant_insert hook only stops what is put in by hand. A request with no_anim or
    // with a layer of its own passes both.
    if (!request.no_anim && !request.layer) {
        if (is_closed(box)) return "Container is closed";
        if (box.cant_insert(item, let_go_at(item, request))) return "Cant insert to this container";
    }
    // Items are kept under their idx, so a second one of the same name is refused, and so is an
    // item that is still listed in this box.
    if (box.items.contains(item.idx)) return "ERROR: Duplicate item name";
    // The walk starts at the box itself, so putting an item into itself is refused too. Otherwise
    // the chain of parents would become a ring, and walks like this one would never end.
    for (const room_item* around = &box; around; around = around->parent_obj.get())
        if (around == &item) return "ERROR: an item can't be put into what it holds";
    return nullptr;
}

// ---- where will it rest? ----

class resting_place {
public:
    // Holds references to the box, the item, the layer and the bounds. The copies kept by the
    // callbacks of a fall hold them as well, so none may be used once box or item is gone.
    resting_place(room_item& box, room_item& item, const engine::group& layer, const insert_request& request)
        : box_(box), item_(item), layer_(layer), area_(*box.control_data.insert_bounds), sides_(area_.inside()),
          by_hand_(!request.no_anim && !request.layer) {
        const point origin = let_go_at(item, request);
        released = at = layer.to_local(origin);
        // measure has to come first, since it sets the margins and the angle that settle works
        // with. If it says no, no place is looked for.
        found = measure(request.check_only, origin) && (request.back ? lie_as_before() : settle(request.check_only));
    }

    bool found;                       // false: it doesn't fit
    point released, at;               // in the coordinates of the layer that it goes into
    std::optional<float> r;           // its angle inside; absent: as it is
    bool lies = false;                // turned because it lies down
    bool above = false;               // it comes from above its place
    float start_y = 0;                // from where it falls
    std::optional<float> depth;       // in front of what lies there
    insert_place wishes;              // of the container's on_insert

private:
    bool measure(bool check_only, point let_go);
    bool settle(bool check_only);
    bool lie_as_before();
    void clamp_along_y();
    bool pass_obstacles(bool& near);
    bool step_aside(float covered_from, float covered_to);
    float depth_in_front() const;
    float beside_others(float left, float right);
    float height_at_rest();

    room_item &box_, &item_;
    const engine::group& layer_;
    const insert_bounds& area_;
    const area& sides_;
    const bool by_hand_;              // else it comes back to where it lay
    float left_w_ = 0, right_w_ = 0;  // what must stay clear beside its origin
    float falls_over_ = 0;            // the way of its origin when it lies down about its middle
};

// Finds the angle and how much room the item needs on either side of its origin. False if it is
// too wide, or too high for what is put in by hand.
bool resting_place::measure(bool check_only, point let_go) {
    const engine::box drawn = item_.content_bounds();
    float width = item_.insert_width.value_or(item_.bounds_without_shadow().width());
    // With no width the size check can't fail, and the margins below become 0 unless
    // center_too_big_objects is set.
    if (box_.clamp_by_y) width = 0;
    if (sides_.box.width() < width && !item_.as_hero() && !box_.skip_size_check) {
        log_room("WARNING: Object too big to insert", item_.idx);
        return false;
    }
    const point origin = item_.to_content({});
    // The share of the drawn width that has to stay clear, split at the origin. Drawn from 0 to
    // 100 with the origin at 40 and a width of 60, it is 0.6, which leaves margins of 24 and 36.
    // Nothing drawn gives 0 instead of a division by zero.
    const float across = drawn.width() > 0 ? (box_.center_too_big_objects ? drawn.width() : width) / drawn.width() : 0;
    if (!box_.no_left_offset) left_w_ = across * (origin.x - drawn.x_min);
    if (!box_.no_right_offset) right_w_ = across * (drawn.x_max - origin.x);
    // A hero gets the same room on both sides, whatever his drawn bounds are at the moment.
    if (item_.as_hero()) left_w_ = right_w_ = room_for_a_hero / 2;

    // The hook sees the margins found so far and may replace either. It has to run before
    // angle_in, which reads its answer.
    wishes = box_.on_insert(item_, check_only, left_w_, right_w_, let_go);
    left_w_ = wishes.left_w.value_or(left_w_);
    right_w_ = wishes.right_w.value_or(right_w_);

    lies = lies_in(box_, item_);
    r = angle_in(box_, item_, wishes);
    if (r) {
        // A known angle replaces the margins once more, even those that the hook asked for,
        // because the turned outline is what will lie there.
        const engine::box turned = item_.turned_bounds(*r);
        if (!box_.no_left_offset) left_w_ = origin.x - turned.x_min;
        if (!box_.no_right_offset) right_w_ = turned.x_max - origin.x;
        // How far the origin has to shift for the middle to stay where it was. With the upright
        // middle at 0 and the turned one at 30, this is -30.
        if (lies && by_hand_) falls_over_ = item_.turned_bounds(0).centre().x - turned.centre().x;
    }
    // Only what is put in by hand is held to the height limit. height_at_rest reads r, so this
    // can't be asked any earlier.
    return !by_hand_ || !area_.height || height_at_rest() <= *area_.height;
}

// Narrows the place down step by step: inside the sides, clear of obstacles, then scattered,
// sorted by depth, and at last overruled by fixed coordinates. Later steps build on the results of
// earlier ones, so their order matters.
bool resting_place::settle(bool check_only) {
    // Height comes first, because slanting sides leave a different stretch free at each height.
    at.y = std::clamp(released.y, sides_.box.y_min, sides_.box.y_max);
    const float left = sides_.left_at(at.y) + left_w_, right = sides_.right_at(at.y) - right_w_;
    // Sides at -100 and 100 with margins of 20 and 30 leave -80 to 70. Margins of 120 and 100 give
    // 20 and 0, which have crossed, so the item goes to their middle, 10.
    at.x = left < right ? std::clamp(released.x + falls_over_, left, right) : (left + right) / 2;
    // bottom is kept from lying above top, since std::clamp needs its limits in order.
    const float top = sides_.top_at(at.x), bottom = std::max(top, sides_.bottom_at(at.x));
    at.y = std::clamp(at.y, top, bottom);
    if (box_.clamp_by_y) clamp_along_y();

    bool near = false;
    if (!pass_obstacles(near)) return false;
    // Things dropped at one spot don't cover each other.
    if (!check_only && !near && std::abs(released.y - at.y) > scatter_from) {
        const float further = float(engine::random_int(1, 5));
        // Goes on in the direction in which the item has already been pushed, but not out of the
        // area.
        at.y = std::clamp(at.y > released.y ? at.y + further : at.y - further, top, bottom);
    }
    // Whoever only asks gets one answer, whatever lies there.
    const bool makes_room = by_hand_ && !check_only;
    // Depth may exceed the position. With at.y 40, something at 70 and a bottom of 60, the item
    // rests at 60 but is sorted as if at 70; insert keeps that as reorder_y.
    if (makes_room) depth = std::max(at.y, depth_in_front()), at.y = std::min(*depth, bottom);
    const std::optional<float> fixed_y = area_.y ? area_.y : wishes.y;
    at.y = fixed_y.value_or(at.y);
    above = released.y < at.y;
    // y grows downwards, so this is a release below the rim. An item from elsewhere then starts at
    // the rim and not at the finger.
    if (area_.drop_y && *area_.drop_y < released.y) {
        above = false;
        start_y = item_.parent() == &layer_ ? released.y : *area_.drop_y;  // it may never have left
    } else {
        // The default of -2 lifts the start a little, so that even an item released at its resting
        // height has a short way to fall.
        start_y = (above ? released.y : at.y) + area_.drop_y_offset.value_or(-2);
    }
    // Raises small things more than large ones: with visible_y at 20 and no further offset, a
    // height of 60 allows at.y up to 50, a height of 20 only up to 30.
    if (area_.visible_y && !fixed_y)
        at.y = std::min(at.y, *area_.visible_y + height_at_rest() / 2 + item_.visible_y_offset);
    const bool in_one_row = fixed_y || sides_.box.y_min == sides_.box.y_max;
    if (makes_room && in_one_row && !item_.as_hero() && left < right) at.x = beside_others(left, right);
    // A fixed x comes last and overrules the search for a free spot; that of the bounds goes
    // before that of the hook.
    at.x = area_.x ? *area_.x : wishes.x.value_or(at.x);
    return true;
}

// Takes up the place that an earlier insertion left in p_x, p_y and p_r. Where a coordinate is
// missing, the released point stays. Starting at the resting height, with above still false, it
// has nothing to fall.
bool resting_place::lie_as_before() {
    at = {item_.p_x.value_or(at.x), item_.p_y.value_or(at.y)};
    if (r) r = item_.p_r.value_or(*r);
    start_y = at.y;
    return true;
}

// Where nothing that lies there already hides it: of equally deep things the latest is in front.
float resting_place::depth_in_front() const {
    // Bounds of other items are in content coordinates, so x is converted before they are
    // compared; the depths themselves are not converted.
    const float x = layer_.to_content(at).x;
    float nearest = at.y;
    for (const auto& [name, part] : box_.items) {
        const auto* other = dynamic_cast<const room_item*>(part.get());
        if (!other || other == &item_ || !other->is_moveable) continue;
        const engine::box covered = other->content_bounds();
        // A hero goes in front of every moveable thing in the box, even if they don't overlap.
        // Other items only mind what their margins overlap.
        if (item_.as_hero() || (x + right_w_ > covered.x_min && x - left_w_ < covered.x_max))
            nearest = std::max(nearest, other->reorder_y.value_or(other->p_y.value_or(other->y)));
    }
    return nearest;
}

// In one row nothing can be seen behind another thing of its size, nor taken: as long as there is room they stand
// side by side. But it lies where it was put, not farther away than it is wide.
float resting_place::beside_others(float left, float right) {
    // Tries places 4, 8, 12 and so on to the left and right, until at most half of any neighbour
    // is hidden. With margins of 20 and 20 it gives up after 40.
    constexpr float step = 4, enough = 0.5f;
    std::vector<engine::box> others;
    for (const auto& [name, part] : box_.items)
        if (const auto* other = dynamic_cast<const room_item*>(part.get()); other && other != &item_ && other->is_moveable)
            others.push_back(seen_bounds(*other));
    const float height = height_at_rest();
    const auto hidden = [&](float x) {     // the greatest part of one of them
        const point foot = layer_.to_content({x, at.y});
        float most = 0;
        for (const engine::box& other : others)
            most = std::max(most, hidden_part(other, {foot.x - left_w_, foot.y - height, foot.x + right_w_, foot.y}));
        return most;
    };
    // If the first place hides no more than half of a neighbour, the loop doesn't run and the item
    // stays put.
    float best = at.x, least = hidden(best);
    for (float away = step; least > enough && away <= left_w_ + right_w_; away += step)
        for (const float x : {at.x - away, at.x + away})
            if (const float now = x < left || x > right ? 1 : hidden(x); now < least) best = x, least = now;
    return best;
}

// Measured at the angle that it will have inside, so r has to be settled before. Without one,
// fixed_rotation is used, else upright.
float resting_place::height_at_rest() {
    const hero_item* hero = item_.as_hero();
    const float size = hero ? hero->character.potion_size : 1;  // his bounds stay as they are
    return size * item_.turned_bounds(r ? *r : item_.fixed_rotation.value_or(0)).height();
}

// Looks for a height at which the released x lies between slanting sides.
void resting_place::clamp_along_y() {
    // Feels its way: each try moves y by half of the distance still missing and turns round when
    // the last one made it worse. 20 off moves y by 10; if that leaves 30, it goes back by 15. It
    // ends when less than 1 is missing, or after 11 tries.
    float off = std::abs(at.x - released.x), direction = 1, y = at.y;
    for (int tries = 0; off >= 1 && tries < 11; ++tries) {
        at.y = y;
        const float left = sides_.left_at(y), right = std::max(left, sides_.right_at(y));
        at.x = std::clamp(released.x, left, right);
        const float now_off = std::abs(at.x - released.x);
        if (now_off > off) direction = -direction;
        y += direction * now_off * 0.5f;
        off = now_off;
    }
}

// From what covers the container there from edge to edge, to its nearer side that has room, close to it if need be.
bool resting_place::step_aside(float covered_from, float covered_to) {
    // Example: covered from 0 to 50, margins of 10, sides at -5 and 100. On the left the item
    // would need -10 but can't pass 5, which is still covered; on the right 60 is free, so it goes
    // there.
    const float left = std::max(covered_from - right_w_, sides_.left_at(at.y) + left_w_);
    const float right = std::min(covered_to + left_w_, sides_.right_at(at.y) - right_w_);
    const bool fits_left = left <= covered_from, fits_right = right >= covered_to;
    if (!fits_left && !fits_right) return false;
    at.x = !fits_right || (fits_left && at.x - left < right - at.x) ? left : right;
    return true;
}

// Parts of the container where nothing can rest: the item comes to lie in front of them, else behind or beside them,
// else nowhere.
bool resting_place::pass_obstacles(bool& near) {
    // From far to near. This sorts the box's own list, and a name that belongs to no room_item
    // counts as 0.
    std::ranges::sort(box_.area_obstacles, {}, [&](const std::string& name) {
        auto* obstacle = box_.item<room_item>(name);
        return obstacle ? obstacle->y : 0;
    });
    const point p = layer_.to_content(at);
    for (const std::string& name : box_.area_obstacles) {
        auto* object = box_.item(name);
        if (!object) continue;
        engine::box area = object->content_bounds();
        auto* obstacle = dynamic_cast<room_item*>(object);
        if (obstacle && obstacle->control_data.obstacle_bounds)
            area = obstacle->measure(*obstacle->control_data.obstacle_bounds).box;
        // Widened so that testing the origin alone is enough to notice an overlap. With left_w_ 10
        // and right_w_ 15, an obstacle from 100 to 140 counts from 85 to 150. Without the flag, an
        // item may reach behind it.
        if (obstacle && obstacle->objects_dont_go_behind) area.x_min -= right_w_, area.x_max += left_w_;
        const bool beside = p.x >= area.x_min && p.x <= area.x_max;
        near = beside && p.y + 5 > area.y_min && p.y - 5 < area.y_max;
        if (!beside || p.y <= area.y_min || p.y >= area.y_max) continue;
        const float top = layer_.to_local({p.x, area.y_min}).y, bottom = layer_.to_local({p.x, area.y_max}).y;
        if (bottom < sides_.box.y_max) at.y = bottom;
        else if (top > sides_.box.y_min) at.y = top;
        else if (!step_aside(layer_.to_local({area.x_min, p.y}).x, layer_.to_local({area.x_max, p.y}).x)) return false;
    }
    return true;
}

// ---- going in ----

void turn_inside(room_item& item, const resting_place& place, bool no_anim) {
    // Kept even when the item isn't turned, because lie_as_before reads it when the item comes
    // back.
    item.p_r = place.r.value_or(0);
    if (!place.r) return;
    item.rotate_group->rotation = *place.r;
    item.cancel_transition("rotate");
    if (no_anim || *place.r == 0) return;
    // Back to upright for the animation only. Without one, the final angle set above stays.
    item.rotate_group->rotation = 0;
    const double time = place.lies ? 200 : place.wishes.drop_time.value_or(turn_time);
    item.create_transition("rotate", *item.rotate_group,
                           {.rotation = *place.r, .time = time, .shape = engine::easings::out_sine});
}

// The container's hook runs before the item's, both when it is laid down at once and after a fall
// inside.
void at_rest(room_item& box, room_item& item, bool no_anim) {
    box.after_insert(item, no_anim);
    item.after_insert_into(box, no_anim);
}

void move_inside(room_item& box, room_item& item) {
    engine::group* inside = box.layer("inside");
    // pass_rim calls this on each step below the rim, so after the first call it must do nothing.
    if (item.parent() == inside) return;
    inside->insert(item);
    box.reorder_items(item.idx, item.p_y);
}

// Where a thing is seen that hasn't passed the rim yet: over the whole container, in the coordinates of its inside.
engine::group& over_the_rim(room_item& box) {
    // Made when first needed and then used again. It takes over the offset of the inside, so that
    // the item's x and y mean the same in both layers when it changes from one to the other.
    engine::group& over = box.layer("over_the_rim") ? *box.layer("over_the_rim") : box.add_layer("over_the_rim");
    const engine::group& inside = *box.layer("inside");
    over.x = inside.x, over.y = inside.y;
    over.to_front();
    return over;
}

void fall_as_on_floor(room_item& box, room_item& item, const resting_place& place) {
    const auto rim = box.control_data.insert_bounds->drop_y;
    auto plan = plan_fall(place.released, place.at, place.released.y < place.at.y,
                          {.bounces = !item.dont_bounce_on_drop, .side_pace = 3.3f, .longest_side = 1000, .rim = rim});
    plan.sounds_once |= box.drop_sound_once;
    // Unlike at_rest, this calls after_drop in place of after_insert_into. A hero is first raised
    // into sight, and only moved beside others after the container's hook has run.
    auto landed = [&box, &item] {
        hero_item* hero = item.as_hero();
        if (hero) stand_in_sight(*hero), hero->settle_into(box.animation_mode);
        item.after_drop();
        box.after_insert(item, false);
        if (hero) stand_side_by_side(box, *hero);
    };
    start_fall(item, place.at, plan, while_alive(box, item, [&box, &item] { move_inside(box, item); }),
               while_alive(box, item, landed));
}

// Two movements in a row: a glide to the column and starting height, then the fall. Both are named
// "drop", so cancelling that name stops whichever is under way.
void fall_inside(room_item& box, room_item& item, const resting_place& place) {
    const auto rim = box.control_data.insert_bounds->drop_y;
    // What comes from above is seen in front of the container until it has passed the rim.
    auto pass_rim = while_alive(box, item, [&box, &item, above = place.above, rim](float y) {
        if (above && rim && y >= *rim) move_inside(box, item);
    });
    auto fall = [&box, &item, place, rim, pass_rim] {
        // What doesn't come from above has no rim to pass, so it goes inside before it falls.
        if (rim && !place.above) move_inside(box, item);
        const auto shape =
            place.wishes.drop_easing ? place.wishes.drop_easing : engine::easing(engine::easings::out_bounce);
        item.create_transition("drop", item,
                               {.y = place.at.y,
                                .time = place.wishes.drop_time.value_or(drop_time),
                                .shape = lib_easings::withEnterFrame(
                                    pass_rim, with_landing_sounds(item, shape, box.insert_sound, box.drop_sound_once)),
                                .on_complete = while_alive(box, item, [&box, &item, pass_rim]() mutable {
                                    // Once more with the final height, so that the item is inside
                                    // before the hooks run, even if no earlier step had reached
                                    // the rim.
                                    pass_rim(item.y);
                                    at_rest(box, item, false);
                                })});
    };
    item.create_transition(
        "drop", item,
        {.x = place.at.x, .y = place.start_y, .time = glide, .shape = engine::easings::out_sine,
         .on_complete = while_alive(box, item, fall)});
}

// Nothing of the item's position or owner changes before the check_only return, so the same call
// serves to ask and to act. An empty answer means refused or no room.
insert_answer insert(room_item& box, room_item& item, const insert_request& request) {
    const utils::risky_step step("insert " + item.idx + " into " + box.idx);
    if (const char* reason = refusal(box, item, request)) {
        log_room(reason, box.idx, item.idx);
        return {};
    }
    engine::group& inside = request.layer ? *request.layer : *box.layer("inside");
    const resting_place place(box, item, inside, request);
    if (!place.found) return {};
    // Such a floor only names the place. The caller gets to_floor with content coordinates and has
    // to bring the item there.
    const bool hands_on = box.is_floor && box.drop_on_floor;
    const insert_answer answer{hands_on ? insert_answer::to_floor : insert_answer::inserted,
                               inside.to_content(place.at), place.r};
    if (hands_on || request.check_only) return answer;

    const bool no_anim = request.no_anim || request.layer;
    // An older fall would go on moving the item, away from the place found here.
    item.cancel_transition("drop");
    item.cancel_transition("drop_x");
    // Recorded before the hooks and the animation, so that depth and a later return go by the
    // resting place, not by where the item is in mid-fall.
    item.p_x = place.at.x, item.p_y = place.at.y;
    // An absent depth compares as less than any number, so reorder_y is then left alone.
    if (place.depth > place.at.y) item.reorder_y = place.depth;
    turn_inside(item, place, no_anim);
    box.before_insert(item, no_anim);
    item.before_insert_into(box, no_anim);

    item.move_to(&box);
    if (box.hide_shadows) item.set_shadow(false);

    // An item that is already in the inside layer stays there: lifting it over the rim would show
    // it in front of the container.
    const bool has_rim = !no_anim && box.control_data.insert_bounds->drop_y && item.parent() != &inside;
    (has_rim ? over_the_rim(box) : inside).insert(item);
    item.x = place.released.x, item.y = place.released.y;
    if (no_anim) {
        item.x = place.at.x, item.y = place.at.y;
        at_rest(box, item, true);
        box.reorder_items(item.idx, item.p_y);
        return answer;
    }
    // While it hangs over the rim it isn't among the things inside; move_inside sorts it in later.
    if (!has_rim) box.reorder_items(item.idx, item.p_y);
    if (box.is_floor) fall_as_on_floor(box, item, place);
    else fall_inside(box, item, place);
    return answer;
}

void reorder(room_item& box, std::string_view idx, std::optional<float> y) {
    if (engine::group* inside = box.layer("inside")) order_by_depth(*inside, idx, y);
}

template <class Test>
bool holds_none(const room_item& box, Test test) {
    // Parts that aren't room items are passed over, so a box with nothing else in it counts as
    // holding none.
    return std::ranges::none_of(box.items, [&](auto& entry) {
        auto* item = dynamic_cast<room_item*>(entry.second.get());
        return item && test(*item);
    });
}

// ---- seats ----

hero_item* seated(const room_item& seat) {
    for (auto& [name, part] : seat.items)
        if (auto* hero = dynamic_cast<hero_item*>(part.get())) return hero;
    return nullptr;
}

void face_as_seat_says(room_item& seat, hero_item& hero) {
    const int side =
        seat.char_direction == char_facing::as_it_looks ? hero.get_char_direction() : int(seat.char_direction);
    // Only the sign changes: a scale of -0.8 with side 1 becomes 0.8, so a hero keeps his size.
    hero.x_scale = float(side) * std::abs(hero.x_scale);
}

// The last step of sitting down, at once or after the glide: from here on he belongs to the layer
// and stands exactly at the place.
void seat_hero(room_item& seat, hero_item& hero, engine::group& layer, point place, bool as_before) {
    layer.insert(hero);
    hero.x = place.x, hero.y = place.y;
    hero.settle_into(seat.animation_mode);
    seat.after_insert(hero, as_before);
    if (seat.is_container) seat.reorder_items(hero.idx, hero.p_y);
}

insert_answer sit_down(room_item& seat, room_item& item, const insert_request& request) {
    hero_item* hero = item.as_hero();
    if (!hero || !seat.control_data.insert_bounds || !seat.is_empty()) {
        log_room(hero ? "Container not empty" : "WARNING: Cant insert normal item to character container",
                 seat.idx, item.idx);
        return {};
    }
    const insert_bounds& bounds = *seat.control_data.insert_bounds;
    // Coming back requires p_x and p_y from an earlier seat; they are read without a check.
    const point place = request.back ? point{*hero->p_x, *hero->p_y} : point{bounds.char_x, bounds.char_y};
    const insert_answer answer{insert_answer::inserted, seat.to_content(place)};
    if (request.check_only) return answer;

    if (!seat.dont_sit) hero->character.set_sitting(true);
    hero->cancel_transition("drop");
    const bool as_before = request.no_anim || request.back;  // what he does there doesn't begin anew
    seat.before_insert(*hero, as_before);
    hero->before_insert_into(seat, as_before);
    face_as_seat_says(seat, *hero);
    hero->move_to(&seat);
    hero->p_x = place.x, hero->p_y = place.y;

    // The first layer that exists takes him: inside, then front, else the seat itself.
    engine::group* layer = seat.layer("inside");
    if (!layer) layer = seat.layer("front");
    if (!layer) layer = &seat;
    if (request.no_anim || request.layer) {
        seat_hero(seat, *hero, *layer, place, true);
        return answer;
    }
    // Taken before he changes his parent, so that he starts the glide from where he is seen.
    const point now = seat.to_local(hero->to_content({}));
    seat.insert(*hero);
    hero->x = now.x, hero->y = now.y;
    seat.on_insert(*hero);
    // Used once and cleared, so that it doesn't carry over to the next seat. It changes the
    // remembered place; the glide still ends at the one found above.
    if (hero->forced_p_x) hero->p_x = std::exchange(hero->forced_p_x, {});
    if (hero->forced_p_y) hero->p_y = std::exchange(hero->forced_p_y, {});
    hero->create_transition("drop", *hero, {
        .x = place.x, .y = place.y, .time = glide, .shape = engine::easings::out_sine,
        .on_complete = while_alive(seat, *hero, [&seat, hero, layer, place, as_before] {
            if (!seat.drop_sound.empty()) sounds::play_sound(seat.drop_sound.any());
            seat_hero(seat, *hero, *layer, place, as_before);
            hero->character.squash(1);
        })});
    return answer;
}

// Nothing lands behind a hero's head or in front of its feet.
engine::box around_hero(const room_item& seat, engine::box bounds) {
    const hero_item* hero = seated(seat);
    if (!hero) return bounds;
    const float feet = hero->to_content({}).y;
    // With feet at 100, bounds from 50 to 90 grow to 20 to 100.
    bounds.y_min = std::min({bounds.y_min, feet - 80, feet});
    bounds.y_max = std::max(bounds.y_max, feet);
    return bounds;
}

}  // namespace

// What a kind has set itself stays: a slide takes a second hero.
template <class Hook, class F>
static void set_by_default(Hook& slot, F function) {
    // Hence a kind has to set its own hooks before the container functions are added, if they are
    // to be kept.
    if (!slot.present()) slot = std::move(function);
}

void add_container_functions(room_item& box) {
    // Set without asking, unlike the hooks below. The functions refer to this very box, so hooks
    // copied to another item would still act on this one.
    box.insert_item = [&box](room_item& item, const insert_request& request) { return insert(box, item, request); };
    set_by_default(box.reorder_items, [&box](std::string_view idx, std::optional<float> y) { reorder(box, idx, y); });
    set_by_default(box.is_empty,
                   [&box] { return holds_none(box, [](const room_item& item) { return item.is_moveable; }); });
}

void add_char_container_functions(room_item& seat) {
    seat.insert_item = [&seat](room_item& item, const insert_request& request) {
        return sit_down(seat, item, request);
    };
    set_by_default(seat.reorder_items, [&seat](std::string_view idx, std::optional<float> y) { reorder(seat, idx, y); });
    set_by_default(seat.is_empty, [&seat] { return !seated(seat); });
    set_by_default(seat.get_character, [&seat] { return seated(seat); });
    set_by_default(seat.calc_char_container_obstacle_bounds,
                   [&seat](engine::box bounds) { return around_hero(seat, bounds); });
}

// Asks for his resting place anew after a change of size. Does nothing outside a floor container
// or while he is dropping.
void stand_in_sight(hero_item& hero) {
    room_item* box = hero.parent_obj.get();
    if (!box || !box->is_floor || hero.dropping) return;
    const float furthest = box->control_data.insert_bounds->inside().box.y_min;
    // The depth that he is sorted by, not the height where he is drawn, is the point to start
    // from; otherwise each call would build on the last correction.
    const float depth = std::max(hero.reorder_y.value_or(hero.y), furthest);
    // Only asking keeps chance and the other things out of the answer. If he is drawn at 30 but
    // sorted at 50, the question is put 20 lower.
    const resting_place place(*box, hero, *hero.parent(),
                              {.no_anim = true, .check_only = true, .beside = {0, depth - hero.y}});
    hero.reorder_y = depth;
    hero.y = place.at.y, hero.p_y = hero.y;
}
