#include "game/items/common/paper.hpp"

#include <algorithm>

#include "engine/stage.hpp"
#include "game/items/common/common.hpp"
#include "game/items/common/corners.hpp"
#include "game/rooms/room_object.hpp"

namespace {

constexpr engine::corners flat{}, lying{.x3 = -10, .y3 = -2, .x4 = -10, .y4 = 2},
    on_table{.x1 = 15, .x2 = 15, .x3 = -10, .y3 = -3, .x4 = -10, .y4 = 3},  // seen nearly from the side
    tilted{.x3 = -24, .y3 = -2, .x4 = -24, .y4 = 2},
    bent{.x1 = 3, .y1 = 3, .x2 = 3, .y2 = -3, .x3 = -3, .y3 = -3, .x4 = -3, .y4 = 3};

// How it lies in a container, by the container's property "sheet".
constexpr std::pair<std::string_view, engine::corners> poses[] = {{"flat", flat}, {"tilted", tilted}, {"bent", bent}};

constexpr float sinking = 22, screen_margin = 10;  // points
constexpr auto under_all = "back3";

void bend(room_item& owner, const char* name, engine::picture& part, const engine::corners& to, double ms,
          engine::easing way) {
    if (ms == 0) return owner.cancel_transition(name), void(part.corners = to);
    owner.create_transition(name, part,
                            {.numbers = corners_to(part.corners, to), .time = ms, .shape = std::move(way)});
}

}  // namespace

paper::paper(room_item& item)
    : item_(item), sheet_(item.part<engine::picture>("item")), shadow_(item.part<engine::picture>("shadow")) {
    pose(lying, 0);
    item.on_touch = [this](const item_event& event) { touched(event); };
    item.on_drop = [this](landing& place, const item_event& event) { choose_place(place, event); };
    item.after_drop = [this](bool restoring) { if (!restoring) sink(item_.is_in_hand != nullptr); };
    item.before_insert_into = [this](room_item& container, bool no_anim) {
        const std::string wanted = container.properties.value("sheet", "");
        const auto* found = std::ranges::find(poses, wanted, [](const auto& each) { return each.first; });
        pose(found != std::end(poses) ? found->second : container.is_surface ? on_table : lying, no_anim ? 0 : 400);
        squezed_ = true;
    };
    item.on_restore = [this] { if (!item_.parent_obj) pose(lying, 0); };
    item.post_restore = [this] { if (!item_.parent_obj) sink(true); };  // all that may be in its way is there again
}

void paper::pose(const engine::corners& shape, double ms, engine::easing way) {
    bend(item_, "squeze", sheet_, shape, ms, way);
    bend(item_, "squeze_shadow", shadow_, shape, ms, way);
}

void paper::touched(const item_event& event) {
    if (event.began()) {
        squezed_ = false;
        pose(flat, 200, engine::easings::in_sine);
        item_.floor_layer = "floor";
    } else if (event.ended() && !squezed_ && !shreding) {
        pose(lying, 400);
    }
}

// Where it comes to lie when it is let go there.
landing paper::fall_from(engine::point place, drop_options options) {
    const engine::point now = item_.to_content({});
    options.beside = {place.x - now.x, place.y - now.y};
    return calc_drop_point(*item_.room_ref, item_, options);
}

// Behind all that stands it is seen only where it reaches out below their feet: so much lower does it lie, and in front
// of what would hide it there.
void paper::choose_place(landing& place, const item_event& event) {
    sinks_.reset();
    if (!place.on_floor) return;
    const float x = place.x.value_or(item_.to_content({}).x);
    const float lowest = engine::screen::play_area().y_max - screen_margin;
    landing next = place;
    do {
        place = next;
        next = fall_from({x, place.y - sinking}, {.no_anim = event.no_anim});  // to the feet above it
        if (next.on_floor) next = fall_from({x, std::max(place.y, next.y + sinking)}, {.no_anim = event.no_anim});
    } while (next.on_floor && next.y > place.y + 1 && next.y < lowest);
    if (!next.on_floor) place = next;
}

// Unless feet are in its way.
bool paper::may_sink() {
    const engine::point place = item_.to_content({});
    return fall_from({place.x, place.y - sinking}, {.check_only = true}).y <= place.y - sinking + 1;
}

// Where it lay in front of others its picture stays behind for a moment, so that it seems to sink.
void paper::sink(bool at_once) {
    if (!sinks_) sinks_ = may_sink();
    if (!*sinks_) return;
    engine::group& floor = *item_.parent();
    item_.floor_layer = under_all;
    if (!at_once) {
        auto& seen = floor.add<engine::image>(sheet_.path(), sheet_.w, sheet_.h);
        floor.insert_at(seen, floor.index_of(item_));
        seen.x = item_.x, seen.y = item_.y;
        seen.rotation = item_.rotate_group->rotation;
        seen.corners = sheet_.corners;
        engine::start_transition(seen, {.alpha = 0, .time = 200, .on_complete = [&seen] { seen.remove(); }});
    }
    engine::group& under = *item_.room_ref->layer(under_all);
    under.insert_in_place(item_);
    for (const auto& child : under.children())  // of several the latest lies on top
        if (auto* other = dynamic_cast<room_item*>(child.get()); other && other->pos > item_.pos)
            return under.insert(item_, other);
}

void add_paper_functions(room_item& sheet) { sheet.own<paper>(sheet); }
