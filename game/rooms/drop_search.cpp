#include "game/rooms/drop_search.hpp"

#include <algorithm>
#include <cmath>
#include <set>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "engine/stage.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/rooms/containers.hpp"
#include "game/rooms/debug_draw.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/in_reach.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/room_wrapper.hpp"

using engine::box;
using engine::point;

namespace {

constexpr float floor_begins = 15;         // below the middle of the screen
constexpr float aim = 12;                  // what is let go so near its place in a taker is meant for it
constexpr float beyond_wall = 300;         // what reaches a wall counts as going on behind it
constexpr float hovered_bin_top = -500;    // before every other candidate
constexpr box hero_feet{-35, -90, 40, 0};  // what of a hero needs room
constexpr float hero_reach = 40;           // of his body, to both sides and above his obstacle bounds
constexpr float hero_head = 50;            // above this he is known
constexpr float hero_middle = 75;          // above his feet, of the tallest

// What of it hides others: neither its shadow and lights nor what it doesn't show now.
void add_solid(const engine::display_object& part, std::vector<box>& solid) {
    if (!part.visible || part.alpha < 0.5f || part.name.starts_with("shadow")) return;
    if (const auto* group = dynamic_cast<const engine::group*>(&part); group && !group->clip_size) {
        for (const auto& child : group->children()) add_solid(*child, solid);
    } else if (const auto* drawn = dynamic_cast<const engine::picture*>(&part);
               !drawn || drawn->blend == engine::blend_mode::normal) {
        solid.push_back(engine::nowhere);
        part.add_bounds(solid.back(), part.content_transform());
    }
}

// As high as it is before the middle half of a thing of that width at x: beside what stands on a desk, the desk alone.
box solid_bounds(const room_item& object, float x, float width) {
    std::vector<box> solid;
    add_solid(object, solid);
    if (solid.empty()) solid.push_back(object.content_bounds());
    const float foot = object.to_content({}).y + 1;  // in front of it is lower than that
    box all{solid[0].x_min, foot, solid[0].x_max, foot};
    for (const box& part : solid) {
        all.x_min = std::min(all.x_min, part.x_min), all.x_max = std::max(all.x_max, part.x_max);
        all.y_max = std::max(all.y_max, part.y_max);
        if (x + width / 4 >= part.x_min && x - width / 4 <= part.x_max) all.y_min = std::min(all.y_min, part.y_min);
    }
    return all;
}

// As it is carried, however far it has turned.
box in_hand(room_item& item) { return item.lies_down() ? item.turned_bounds(0) : item.content_bounds(); }

class drop_search {
public:
    drop_search(room_object& room, room_item& item, const drop_options& options);
    landing result();
    room_item* taker();
    box at_rest() const;                   // on the floor, as the result says

private:
    // Something below the item, or in its way.
    struct candidate {
        room_item* object;
        std::string parent_idx;            // its nearest holder that isn't full
        float top, bottom;
        box obstacle;                      // nothing stands behind this
        area snap;                         // a release here is meant for it
    };
    enum class step { go_on, done };

    void find_walls();
    bool is_in_way(const room_item& object) const;
    std::optional<candidate> measure(room_item& object) const;
    area catching(const room_item& object) const;
    box obstacle_box(room_item& object, float dx) const;
    box hiding(box solid) const;           // where too little of the item looks out from behind that
    bool goes_before(const candidate& fresh, const candidate& listed) const;
    void list_candidates();

    std::optional<point> way_to_its_place(room_item& taker);
    room_item* aimed_at();

    step try_candidate(std::size_t number);
    bool is_inside(const candidate& c) const;
    bool another_is_nearer(const candidate& c) const;
    bool rests_on_item(const room_item& object) const;
    bool insert_into(room_item& object);
    void fall();
    void fall_behind(std::size_t number);
    void stand_beside(const candidate& c);
    bool rise_into(room_item& object);
    void keep_on_screen();
    void step_aside(const candidate& last);

    room_object& room_;
    room_item& item_;
    drop_options options_;
    room_wrapper& wrapper_;
    bool is_hero_, lies_;
    box footprint_;
    point resting_;                        // how wide and high it is on the floor
    float below_ = 0;                      // how far it reaches below where it lies
    float aside_ = 0;                      // from its middle in the hand to where that lies
    point reference_;                      // the item's foot
    float x_, y_;                          // the middle of the item, and where it lands
    float origin_;                         // from the middle to its origin
    float left_ = 0, right_ = 0;           // of its middle, between the walls
    float floor_top_, top_limit_, bottom_limit_;
    float unshifted_;                      // the item's x
    landing found_;
    std::vector<candidate> candidates_;    // the highest first, contents before their holders
    std::optional<std::size_t> in_front_of_;  // the last of them that it must not be behind
    float feet_ = 0;                       // the lowest foot of those
};

drop_search::drop_search(room_object& room, room_item& item, const drop_options& options)
    : room_(room), item_(item), options_(options), wrapper_(room.wrapper_ref), is_hero_(item.as_hero()),
      lies_(item.lies_down()),
      footprint_(item.control_data.object_bounds ? item.measure(*item.control_data.object_bounds).box
                                                 : in_hand(item)),
      reference_(item.to_content({0, item.calc_drop_point_y_offset})), unshifted_(item.x) {
    const box screen = engine::screen::play_area();
    const float raised = wrapper_.y - engine::content_height / 2, offset = room.layout.floor_offset;
    floor_top_ = wrapper_.y + floor_begins + offset;
    top_limit_ = screen.y_min + raised + offset;
    bottom_limit_ = std::min(screen.y_max, item.limit_y_max.value_or(screen.y_max)) + raised;

    x_ = is_hero_ ? reference_.x : footprint_.centre().x;
    origin_ = is_hero_ ? 0 : item.get_origin_offset(footprint_).x;
    if (is_hero_)
        footprint_ = {reference_.x + hero_feet.x_min, reference_.y + hero_feet.y_min, reference_.x + hero_feet.x_max,
                      reference_.y};
    const box rests = lies_ ? item.turned_bounds(item.lying_angle()) : footprint_;
    resting_ = {rests.width(), rests.height()};
    if (lies_) below_ = rests.y_max - reference_.y, aside_ = rests.centre().x - x_;
    y_ = std::max(reference_.y, floor_top_);
    find_walls();
}

// The side walls run towards the viewer, so the room is wider at the front.
void drop_search::find_walls() {
    float to_left = is_hero_ ? -hero_feet.x_min : in_hand(item_).width() / 2, to_right = to_left;
    if (lies_) to_left = resting_.x / 2 - aside_, to_right = resting_.x / 2 + aside_;
    const float depth = y_ + engine::content_height / 2 - wrapper_.y;
    auto inset = [&](const wall_line& wall) {
        return edge_x_at(depth, wall.far.x, wall.far.y, wall.near.x, wall.near.y);
    };
    const float left = inset(room_.layout.left_wall) + to_left + item_.left_wall_offset;
    const float right = room_.layout.room_max_x - inset(room_.layout.right_wall) - to_right + item_.right_wall_offset;
    left_ = room_.to_content({left, 0}).x;
    right_ = std::max(left_, room_.to_content({right, 0}).x);
    item_.x += std::clamp(x_, left_, right_) - x_;  // containers measure it where it can be
}

// ---- what is below ----

// What a hero takes into his hand lands in front of him, where the next visit finds it.
bool drop_search::is_in_way(const room_item& object) const {
    return object.is_obstacle || item_.is_in_hand.get() == &object;
}

box drop_search::obstacle_box(room_item& object, float dx) const {
    const item_controls& controls = object.control_data;
    if (!controls.obstacle_bounds) return solid_bounds(object, std::clamp(x_, left_, right_) + aside_, resting_.x);
    const auto& special = is_hero_ ? controls.obstacle_bounds_char : controls.obstacle_bounds_items;
    const area shape = object.measure(special ? *special : *controls.obstacle_bounds, dx);
    return {shape.left_at(y_), shape.box.y_min, shape.right_at(y_), shape.box.y_max};
}

// Half of the item over it, or three quarters beside it: so half is left between two of them.
box drop_search::hiding(box solid) const {
    if (is_hero_) return solid.y_min += hero_head, solid;
    solid.y_min += resting_.y / 2 - below_;
    solid.x_min -= resting_.x / 4, solid.x_max += resting_.x / 4;
    return solid;
}

// A release here is meant for it. A hero also takes his place at what he is held before, middle to middle.
area drop_search::catching(const room_item& object) const {
    const item_controls& controls = object.control_data;
    area snap = controls.snap_bounds ? object.measure(*controls.snap_bounds) : area(object.content_bounds());
    if (!is_hero_ || !object.is_char_container || object.dont_sit) return snap;
    snap.box.y_max = std::max(snap.box.y_max, object.content_bounds().centre().y + hero_middle);
    snap.bottom_left.y = snap.bottom_right.y = snap.box.y_max;
    return snap;
}

std::optional<drop_search::candidate> drop_search::measure(room_item& object) const {
    const hero_item* hero = object.as_hero();
    if (&object == &item_ || object.container_is_full ||
        (hero && (hero->in_inventory || !is_in_way(object) || object.in_container)))
        return {};
    const float dx = x_ - object.to_content({}).x;
    const area snap = catching(object);
    box obstacle = obstacle_box(object, dx);
    if (hero) {
        const float middle = obstacle.centre().x, reach = hero_reach + resting_.x / 2;
        obstacle = {middle - reach, obstacle.y_min - hero_reach, middle + reach, obstacle.y_max};
    }
    if (object.calc_char_container_obstacle_bounds.present() && !object.dont_calc_obstacle_bounds)
        obstacle = object.calc_char_container_obstacle_bounds(obstacle);
    if (object.get_obstacle_bounds.present())
        obstacle = object.get_obstacle_bounds(obstacle, dx, dx / object.content_bounds().width(), item_);
    else if (!object.control_data.obstacle_bounds)
        obstacle = hiding(obstacle);
    obstacle.x_min -= aside_, obstacle.x_max -= aside_;  // x_ is compared with it
    if (x_ < left_ && obstacle.x_min < left_) obstacle.x_min -= beyond_wall;
    if (x_ > right_ && obstacle.x_max > right_) obstacle.x_max += beyond_wall;

    box all = obstacle;
    all.include({snap.box.x_min, snap.box.y_min});
    all.include({snap.box.x_max, snap.box.y_max});
    auto covers = [&](float x) { return x >= all.x_min && x <= all.x_max; };
    if (!covers(footprint_.centre().x) && !covers(footprint_.x_max) && !covers(footprint_.x_min)) return {};
    const float lowest = options_.also_check_top ? footprint_.y_min : reference_.y;
    if (options_.snap_to_nearest_possible && lowest > all.y_max) return {};

    const float top = item_.in_bin == &object ? hovered_bin_top : all.y_min;
    candidate found{&object, object.parent_idx, top, all.y_max, obstacle, snap};
    for (const room_item* holder = object.parent_obj.get(); holder && holder->container_is_full;
         holder = holder->parent_obj.get())
        found.parent_idx = holder->parent_idx;
    return found;
}

bool drop_search::goes_before(const candidate& fresh, const candidate& listed) const {
    auto names = [](const candidate& c, const candidate& other) {
        return std::ranges::find(c.object->check_before, other.object->idx) != c.object->check_before.end();
    };
    auto refuses = [&](const candidate& c) {
        return c.object->check_before_if_insertable && !c.object->control_data.accepts(item_.id);
    };
    if (names(listed, fresh) && !refuses(listed)) return true;
    if (names(fresh, listed) && refuses(fresh)) return false;
    if (listed.parent_idx == fresh.object->idx && !listed.object->dont_check_before_parent) return false;
    if (!fresh.parent_idx.empty() && listed.object->idx == fresh.parent_idx && !fresh.object->dont_check_before_parent)
        return true;
    return fresh.top < listed.top;
}

void drop_search::list_candidates() {
    for (room_item* object : room_.obstacle_objects.all())
        if (auto fresh = measure(*object))
            candidates_.insert(
                std::ranges::find_if(candidates_, [&](const candidate& c) { return goes_before(*fresh, c); }), *fresh);
}

// ---- what it was meant for ----

// From its middle to where that would be in there.
std::optional<point> drop_search::way_to_its_place(room_item& taker) {
    if (item_.not_insertable || !taker.insert_item.present() || rests_on_item(taker)) return {};
    const insert_answer answer = taker.insert_item(item_, insert_request{.check_only = true});
    if (answer.result != insert_answer::inserted) return {};
    const auto turned = angle_in(taker, item_, taker.on_insert(item_, true));
    const point held = in_hand(item_).centre(), rests = turned ? item_.turned_bounds(*turned).centre() : held;
    return point{answer.place.x + rests.x - held.x - reference_.x, answer.place.y + rests.y - held.y - reference_.y};
}

// Children let go when it looks right, also a little too low or beside the area that catches things. Then the nearest
// place is meant; but what stands in a taker, under the thing, and takes it, too, comes before that.
room_item* drop_search::aimed_at() {
    struct place {
        room_item* taker;
        float off, aside;
    };
    std::vector<place> places;
    for (const candidate& c : candidates_)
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

// ---- the way down ----

bool drop_search::is_inside(const candidate& c) const {
    if (item_.not_insertable) return false;
    const area& s = c.snap;
    if (s.top_left.y == s.top_right.y && s.bottom_left.y == s.bottom_right.y)
        return x_ >= s.left_at(y_) && x_ <= s.right_at(y_) && reference_.y <= s.box.y_max && s.box.y_min <= y_;
    return s.contains({x_, reference_.y});
}

bool drop_search::another_is_nearer(const candidate& c) const {
    const point here = item_.to_content({});
    auto distance = [&](const room_item& object) {
        const point there = object.to_content({});
        return std::hypot(there.x - here.x, there.y - here.y);
    };
    return std::ranges::any_of(c.object->check_others, [&](const std::string& name) {
        room_item* other = room_.find(name);
        return other && distance(*other) < distance(*c.object) &&
               other->insert_item(item_, insert_request{.check_only = true});
    });
}

// A stack is never put onto itself.
bool drop_search::rests_on_item(const room_item& object) const {
    if (!object.multi_stack_insert || object.stack_kind != item_.stack_kind) return false;
    std::set<const room_item*> seen;
    for (const room_item* below = object.parent_obj.get(); below; below = below->parent_obj.get()) {
        if (below == &item_) return true;
        if (!seen.insert(below).second) return utils::print_debug("LIB ITEMS", "ERROR: multistack loop"), false;
    }
    return false;
}

bool drop_search::insert_into(room_item& object) {
    if (object.is_bin && !item_.may_be_taken()) return false;  // from a hand it falls beside it
    const bool is_awaited = item_.in_bin == &object;
    if (!is_hero_ && !is_awaited && is_behind_hero(room_, in_hand(item_), object)) return false;
    const insert_answer answer =
        object.insert_item(item_, insert_request{.no_anim = options_.no_anim, .check_only = options_.check_only});
    if (!answer) return false;
    found_.on_floor = answer.result == insert_answer::to_floor;
    const point place = answer.place;
    if (found_.on_floor || options_.check_only) found_.x = place.x, y_ = place.y;
    if (found_.on_floor) x_ = place.x - origin_;
    else if (!options_.check_only) room_.items.erase(item_.idx);
    return true;
}

drop_search::step drop_search::try_candidate(std::size_t number) {
    const candidate& c = candidates_[number];
    if (y_ < c.top) return found_.on_floor = true, step::go_on;  // it passes behind
    if (!is_in_way(*c.object) && !c.object->control_data.insert_bounds) return step::go_on;
    if (is_inside(c) && c.object->insert_item.present() && !another_is_nearer(c) && !rests_on_item(*c.object) &&
        insert_into(*c.object))
        return step::done;
    fall_behind(number);
    return step::go_on;
}

void drop_search::fall_behind(std::size_t number) {
    candidate& c = candidates_[number];
    const room_item& object = *c.object;
    found_.on_floor = true;
    const bool covered = x_ >= c.obstacle.x_min && x_ <= c.obstacle.x_max;
    const bool hero_line =
        is_hero_ && object.characters_dont_go_behind && c.obstacle.y_max - *object.characters_dont_go_behind <= y_;
    const bool never_behind = object.objects_dont_go_behind && !(is_hero_ && object.characters_dont_go_behind);
    if (!is_in_way(object) || c.obstacle.y_min > y_ || !(covered || never_behind || hero_line)) return;
    if (!covered && hero_line) c.obstacle.y_min = c.obstacle.y_max - *object.characters_dont_go_behind;

    if (!options_.no_debug_draw) debug_draw::obstacle(object.idx, c.obstacle);
    if (options_.snap_to_nearest_possible) {
        stand_beside(c);
    } else {
        y_ = std::max(y_, c.obstacle.y_max);
        if (!found_.x) found_.x = x_ + origin_;
    }
    in_front_of_ = number;
    feet_ = std::max(feet_, c.obstacle.y_max);
}

void drop_search::stand_beside(const candidate& c) {
    const point centre = c.obstacle.centre();
    const float dx = x_ - centre.x, dy = reference_.y - centre.y;
    if (std::abs(dx) > std::abs(dy)) {
        found_.side = dx < 0 ? landing::side::left : landing::side::right;
        found_.x = dx < 0 ? c.obstacle.x_min : c.obstacle.x_max;
    } else {
        found_.side = dy < 0 ? landing::side::up : landing::side::down;
        found_.x = x_;
        y_ = dy < 0 ? c.obstacle.y_min : c.obstacle.y_max;
    }
}

// Nothing jumps farther up than it is high.
bool drop_search::rise_into(room_item& object) {
    const insert_answer answer = object.insert_item(item_, insert_request{.check_only = true});
    return answer && reference_.y - answer.place.y <= in_hand(item_).height() && insert_into(object);
}

// In front of the last obstacle is below the screen: the item goes into that or something before it, behind it, onto
// it, or beside it.
void drop_search::keep_on_screen() {
    const std::size_t number = *in_front_of_;
    const candidate& last = candidates_[number];
    if (!is_hero_ && rise_into(*last.object)) return;
    y_ = last.obstacle.y_max <= bottom_limit_ ? last.obstacle.y_max : std::min(bottom_limit_, last.obstacle.y_min);
    bool found = number == 0;
    box front = last.obstacle;
    for (std::size_t i = number; i-- > 0;) {
        const candidate& c = candidates_[i];
        if (c.object->as_hero()) continue;
        const box& around = c.obstacle;
        if (y_ > around.y_min && y_ < around.y_max && rise_into(*c.object)) return;
        const float x = found_.x.value_or(x_);
        if (around.y_max > front.y_min) {
            found = true;
            if (y_ < around.y_max && x > around.x_min && x < around.x_max) y_ = std::min(y_, around.y_min);
            break;
        }
        if (i == 0 && around.y_max > y_ && x > front.x_min && x < front.x_max) {
            y_ = std::min(y_, front.y_min);
            found = true;
            break;
        }
        front = around;
    }
    if (found && y_ >= floor_top_) return;
    if (!last.object->is_surface || !insert_into(*last.object)) step_aside(last);
}

void drop_search::fall() {
    for (std::size_t next = 0; next < candidates_.size(); ++next)
        if (try_candidate(next) == step::done) return;
    if (std::min(y_, feet_) > bottom_limit_ + 0.1f) keep_on_screen();
}

// To the nearer side, unless that is behind a wall or off the screen.
void drop_search::step_aside(const candidate& last) {
    const box &around = last.obstacle, screen = engine::screen::play_area();
    const float away = footprint_.width() / 2 + 2 * float(engine::random_int(0, 10));
    const float left = around.x_min - away, right = around.x_max + away;
    bool to_right = x_ - around.x_min > around.x_max - x_;
    for (auto [from, to] : {std::pair(screen.x_min, screen.x_max), {left_, right_}}) {
        const bool fits_left = left > from && left < to, fits_right = right > from && right < to;
        if (fits_left != fits_right) to_right = fits_right;
    }
    if (last.object->force_drop_right) to_right = true;
    else if (last.object->force_drop_left) to_right = false;
    y_ = bottom_limit_;
    x_ = to_right ? right : left;
    found_.x = x_ + origin_;
    found_.side = to_right ? landing::side::right : landing::side::left;
}

landing drop_search::result() {
    list_candidates();
    found_.on_floor = candidates_.empty();
    if (room_item* taker = aimed_at(); !taker || !insert_into(*taker)) fall();
    found_.y = std::clamp(y_, top_limit_, std::max(top_limit_, bottom_limit_));
    if (found_.on_floor && !options_.no_anim) found_.x = std::clamp(x_, left_, right_) + origin_;
    if (!options_.no_debug_draw) debug_draw::landing(footprint_, {x_, reference_.y}, {found_.x.value_or(x_), found_.y});
    if (options_.check_only || (found_.on_floor && !options_.no_anim)) item_.x = unshifted_;
    return found_;
}

room_item* drop_search::taker() {
    list_candidates();
    room_item* found = aimed_at();
    item_.x = unshifted_;
    return found;
}

box drop_search::at_rest() const {
    const float x = (found_.x ? *found_.x - origin_ : x_) + aside_;
    const float foot = found_.y + below_;
    return {x - resting_.x / 2, foot - resting_.y, x + resting_.x / 2, foot};
}

}  // namespace

// What a button or another thing would hide comes down in front of that, or in the nearest free place beside it;
// so does what has stepped aside, if something stands there, too, and a hero where another stands already.
landing calc_drop_point(room_object& room, room_item& item, const drop_options& options) {
    drop_search search(room, item, options);
    const landing first = search.result();
    if (!first.on_floor || options.snap_to_nearest_possible || options.may_be_hidden) return first;
    const hero_item* hero = item.as_hero();
    const std::optional<float> cover = hero ? std::nullopt : depth_of_cover(room, item, search.at_rest(), first.y);
    const bool evades = !hero && first.side != landing::side::none;
    const bool is_taken = hero ? is_on_somebody(room, *hero, search.at_rest()) : is_under_button(room, search.at_rest());
    if (!cover && !evades && !is_taken) return first;

    const point let_go{item.x, item.y}, foot = item.to_content({0, item.calc_drop_point_y_offset});
    std::vector<point> ways;
    if (evades) ways.push_back({*first.x - foot.x, first.y - foot.y});
    if (cover) ways.push_back({0, *cover - foot.y});
    for (float aside = 15; aside <= 180; aside += 15) ways.insert(ways.end(), {{aside, 0}, {-aside, 0}});
    for (const point way : ways) {
        item.x = let_go.x + way.x, item.y = let_go.y + way.y;
        drop_search again(room, item, {.check_only = true, .no_debug_draw = true});
        const landing found = again.result();
        item.x = let_go.x, item.y = let_go.y;
        const box there = again.at_rest();
        const bool is_free = hero ? !is_on_somebody(room, *hero, there)
                                  : !depth_of_cover(room, item, there, found.y) && !is_under_button(room, there);
        if (found.on_floor && found.side == landing::side::none && is_free) return found;
    }
    return first;
}

room_item* aimed_at(room_object& room, room_item& item) { return drop_search(room, item, {}).taker(); }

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
