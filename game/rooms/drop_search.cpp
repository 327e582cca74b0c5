#include "game/rooms/drop_search.hpp"

#include <algorithm>
#include <cmath>

#include "game/rooms/debug_draw.hpp"
#include "game/rooms/drop_floor.hpp"
#include "game/rooms/free_floor.hpp"

using engine::point;

namespace {

void fall(dropped_item& dropped, std::vector<drop_candidate>& candidates, drop_taker& taker) {
    drop_floor floor(dropped, candidates, taker);
    for (std::size_t next = 0; next < candidates.size(); ++next) {
        const drop_candidate& c = candidates[next];
        if (dropped.y < c.top) {  // it passes behind
            dropped.found.on_floor = true;
        } else if (is_in_way(*c.object, dropped.item) || c.object->control_data.insert_bounds) {
            if (taker.catches(c)) return;
            floor.fall_behind(next);
        }
    }
    floor.keep_on_screen();
}

landed let_fall(room_object& room, room_item& item, const drop_options& options) {
    dropped_item dropped(room, item, options);
    std::vector<drop_candidate> candidates = candidates_below(dropped);
    drop_taker taker(dropped, candidates);
    landing& found = dropped.found;
    found.on_floor = candidates.empty();
    if (room_item* meant = taker.aimed_at(); !meant || !taker.insert_into(*meant)) fall(dropped, candidates, taker);
    found.y = std::clamp(dropped.y, dropped.top_limit, std::max(dropped.top_limit, dropped.bottom_limit));
    const bool is_put_later = found.on_floor && !options.no_anim;
    if (is_put_later) found.x = std::clamp(dropped.x, dropped.left, dropped.right) + dropped.origin;
    if (!options.no_debug_draw)
        debug_draw::landing(dropped.footprint, {dropped.x, dropped.reference.y},
                            {found.x.value_or(dropped.x), found.y});
    if (options.check_only || is_put_later) item.x = dropped.unshifted;
    return {found, dropped.at_rest()};
}

}  // namespace

landing calc_drop_point(room_object& room, room_item& item, const drop_options& options) {
    const landed first = let_fall(room, item, options);
    if (!first.place.on_floor || options.snap_to_nearest_possible || options.may_be_hidden) return first.place;
    return free_floor(room, item, first, [&](point way) {
        const point let_go{item.x, item.y};
        item.x += way.x, item.y += way.y;
        const landed found = let_fall(room, item, {.check_only = true, .no_debug_draw = true});
        item.x = let_go.x, item.y = let_go.y;
        return found;
    });
}

room_item* aimed_at(room_object& room, room_item& item) {
    dropped_item dropped(room, item, {});
    const std::vector<drop_candidate> candidates = candidates_below(dropped);
    room_item* meant = drop_taker(dropped, candidates).aimed_at();
    item.x = dropped.unshifted;
    return meant;
}

bool check_is_floor(room_object& room, float x, float y, float width, float height, float anchor_y) {
    room_item& probe = room.floor_probe();
    auto* shape = probe.item<engine::rectangle>("probe");
    shape->w = width, shape->h = height, shape->anchor_y = anchor_y;
    probe.x = x, probe.y = y;
    const point here = probe.to_content({});
    const landing place =
        calc_drop_point(room, probe, {.check_only = true, .no_debug_draw = true, .may_be_hidden = true});
    return place.on_floor && std::abs(place.x.value_or(here.x) - here.x) < 2 && std::abs(place.y - here.y) < 2;
}
