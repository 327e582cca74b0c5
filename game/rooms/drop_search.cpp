/*
 * Works out who catches a released thing or where it lands. Each trial measures it afresh, gathers
 * what is below, and lets drop_taker and drop_floor take turns on one shared dropped_item until it
 * is taken or has come far enough forward. calc_drop_point() runs a trial with the caller's
 * options; if that ends on the floor, free_floor() may run more of them, which move nothing.
 */
#include "game/rooms/drop_search.hpp"

#include <algorithm>
#include <cmath>

#include "game/rooms/debug_draw.hpp"
#include "game/rooms/drop_floor.hpp"
#include "game/rooms/free_floor.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/in_reach.hpp"

using engine::point;

namespace {

// Each time it has to come further forward there may be something else that takes it.
void fall(dropped_item& dropped, std::vector<drop_candidate>& candidates) {
    drop_taker taker(dropped, candidates);
    drop_floor floor(dropped, candidates, taker);
    do {
        if (taker.take()) return;
    } while (floor.come_forward());
    // Reached when nobody took it; otherwise insert_into() has set on_floor already.
    dropped.found.on_floor = true;
    floor.keep_on_screen();
}

landed let_fall(room_object& room, room_item& item, const drop_options& options) {
    if (!options.no_debug_draw) debug_draw::clear();
    dropped_item dropped(room, item, options);
    std::vector<drop_candidate> candidates = candidates_below(dropped);
    // Read before the fall, which can move dropped.y.
    const float held_at = dropped.y;
    fall(dropped, candidates);
    landing& found = dropped.found;
    // If the limits cross, say top 100 and bottom 80, std::clamp would be undefined; the maximum
    // makes both 100.
    found.y = std::clamp(dropped.y, dropped.top_limit, std::max(dropped.top_limit, dropped.bottom_limit));
    // On the floor the middle is kept between the walls, then turned back into an origin. With
    // no_anim, an x that a taker gave stays as it is.
    if (found.on_floor && !options.no_anim)
        found.x = std::clamp(dropped.x, dropped.left, dropped.right) + dropped.origin;
    else if (!found.x) found.x = dropped.let_go_at().x;
    if (!options.no_debug_draw)
        debug_draw::landing(dropped.footprint, {dropped.x, dropped.reference.y}, {*found.x, found.y});
    return {found, dropped.at_rest(), dropped.reference, held_at};
}

}  // namespace

landing calc_drop_point(room_object& room, room_item& item, const drop_options& options) {
    const landed first = let_fall(room, item, options);
    if (!first.place.on_floor || options.snap_to_nearest_possible || options.may_be_hidden) return first.place;
    // Each way counts from the caller's own beside, not from the last trial. no_debug_draw keeps
    // what the first trial drew.
    return free_floor(room, item, first, [&](point way) {
        const point beside{options.beside.x + way.x, options.beside.y + way.y};
        return let_fall(room, item,
                        {.check_only = true,
                         .no_debug_draw = true,
                         .nobody_takes = options.nobody_takes,
                         .beside = beside,
                         .ground = options.ground});
    });
}

room_item* would_take(room_object& room, room_item& item) {
    dropped_item dropped(room, item, {});
    const std::vector<drop_candidate> candidates = candidates_below(dropped);
    return drop_taker(dropped, candidates).find();
}

bool is_laid_before(hero_item& hero, room_item& item) {
    constexpr float just_above = 12;
    if (item.parent_obj) return false;  // what lies on a plate goes with it
    const room_item* taker = would_take(*item.room_ref, item);
    if (!taker || !taker->is_food || !is_drawn_over(*taker, hero)) return false;
    const engine::box held = item.content_bounds();
    engine::box below = taker->content_bounds();
    // y grows downwards: a top at 200 becomes 188, so a foot at 190 still counts.
    below.y_min -= just_above;
    return below.contains({held.centre().x, held.y_max});
}

bool check_is_floor(room_object& room, float x, float y, float width, float height, float anchor_y) {
    room_item& probe = room.floor_probe();
    auto* shape = probe.item<engine::rectangle>("probe");
    shape->w = width, shape->h = height, shape->anchor_y = anchor_y;
    probe.x = x, probe.y = y;
    // Read once the probe is placed, because the landing is compared with it: 1.5 points off still
    // counts as staying, 2 doesn't.
    const point here = probe.to_content({});
    const landing place =
        calc_drop_point(room, probe, {.check_only = true, .no_debug_draw = true, .may_be_hidden = true});
    return place.on_floor && std::abs(place.x.value_or(here.x) - here.x) < 2 && std::abs(place.y - here.y) < 2;
}
