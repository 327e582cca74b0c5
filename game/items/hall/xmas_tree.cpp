/*
 * Routes a finished touch by the part it hit: the box opens or closes, the tree jumps, or the gift
 * turns into food on the floor. The record decides at creation whether a gift is shown, and learns
 * of it when the gift is opened. One frame after creation, things in the way of the tree, and of a
 * new gift, are moved aside and the room is sorted again. The handlers hold a pointer to the
 * tree's object, which the room item owns.
 */
#include <algorithm>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/hall/hall.hpp"
#include "game/items/hall/xmas_decorations.hpp"
#include "game/rooms/in_reach.hpp"
#include "game/rooms/move_aside.hpp"
#include "game/rooms/room_object.hpp"

namespace hall {

namespace {

constexpr auto sweets = {"food_xmas_candy_1",   "food_xmas_candy_2",   "food_xmas_candy_3",
                         "food_xmas_bag_1",     "food_xmas_bag_2",     "food_xmas_bag_3",
                         "food_cupcake_xmas_1", "food_cupcake_xmas_2", "food_cupcake_xmas_3"};

// The jump, in ms from its start.
struct squash {
    double from, time;
    float width, height;
};
// The steps follow one another without a gap, each starting where the last one ends: 0 + 50 = 50,
// 50 + 150 = 200, and so on to 470 + 30 = 500, which is jump_time. The last one brings the scale
// back to 1.
constexpr squash squashes[] = {{0, 50, 1.2f, 0.8f},   {50, 150, 0.8f, 1.2f},   {200, 120, 1, 1},
                               {320, 90, 1.1f, 0.9f}, {410, 60, 1.05f, 0.95f}, {470, 30, 1, 1}};
struct hop {
    double from, time;
    float y, shadow;
};
// The tree is highest at 100 + 150 = 250 ms and back at y 0 at 250 + 150 = 400 ms, which is when
// the landing sound is due. Changing these times means changing lands too.
constexpr hop hops[] = {{100, 150, -10, 0.8f}, {250, 150, 0, 1}, {400, 100, -1, 0.9f}, {500, 50, 0, 1}};
constexpr double lands = 400, jump_time = 500;

// It jumps under the finger, has a box of decorations beside it, and every few minutes a gift with something sweet.
class xmas_tree {
public:
    explicit xmas_tree(room_item& item);

private:
    void touched(const item_event& event);
    void jump();
    void open_gift();
    void drop_food();
    void clear_place(bool new_gift);

    room_item& item_;
    xmas_record record_{item_};
    xmas_box box_{item_};
    // Must stay below the record and the box, since it is built from both and members are built in
    // the order of declaration.
    xmas_decorations decorations_{item_, record_, box_};
    engine::display_object* gift_ = nullptr;  // the one to open
};

xmas_tree::xmas_tree(room_item& item) : item_(item) {
    // Asked before gift(), so that a gift which first turns up in that call counts as new for
    // clear_place().
    const bool lay_there = record_.has_gift();
    if (const int gift = record_.gift()) {
        gift_ = &item.part("gift_" + std::to_string(gift));
        gift_->visible = true;
        item.listen_on(*gift_);
    }
    item.on_touch = [this](const item_event& event) { if (event.ended()) touched(event); };
    item.post_create_next_frame = [this, lay_there] {
        clear_place(gift_ && !lay_there);
        item_.room_ref->reorder_items();
    };
    item.on_destroy = [] {
        end_smoke();
        end_effect("tree_particles");
    };
}

void xmas_tree::touched(const item_event& event) {
    if (event.part == item_.item("box_closed")) box_.open(true);
    else if (event.part == item_.item("box_opened")) box_.open(false);
    else if (event.part == item_.item("tree_touch")) jump();
    else if (event.part == gift_) open_gift();
}

void xmas_tree::jump() {
    // The timer named jump serves as the lock: its callback is empty, and only its running keeps a
    // second jump from starting.
    if (!box_.closed() || item_.timers["jump"].running()) return;
    sounds::play_sound("christmas_tree_touch_1");
    services::lib_particles.preset(
        "tree_particles",
        services::preset_options{.play = true, .x = 0, .y = -90, .group = item_, .emission_radius = 50});
    engine::display_object &tree = *item_.layer("tree"), &shadow = item_.part("shadow");
    int part = 0;
    // All steps are created at once and wait out their delays. Each gets a name of its own, jump_1
    // to jump_6 for the squashes and jump_7 to jump_14 for the hops of tree and shadow.
    auto move = [&](engine::display_object& object, const engine::transition_params& how) {
        item_.create_transition("jump_" + std::to_string(++part), object, how);
    };
    for (const squash& s : squashes)
        move(tree, {.x_scale = s.width, .y_scale = s.height, .time = s.time, .delay = s.from});
    for (const hop& h : hops) {
        move(tree, {.y = h.y, .time = h.time, .delay = h.from});
        move(shadow, {.x_scale = h.shadow, .y_scale = h.shadow, .time = h.time, .delay = h.from});
    }
    item_.create_timer("land", lands, [] { sounds::play_sound("christmas_tree_land"); });
    item_.create_timer("jump", jump_time, [] {});
}

void xmas_tree::open_gift() {
    sounds::play_sound("present_to_candy");
    // Set before the shrinking starts, so that a second touch within those 150 ms can't open the
    // gift again.
    gift_->touchable = false;
    record_.gift_opened();
    item_.create_transition("gift", *gift_, {.x_scale = 0.5f, .y_scale = 0.5f, .time = 150, .on_complete = [this] {
                                                 drop_food();
                                                 item_.create_transition("gift", *gift_, {.alpha = 0, .time = 50});
                                             }});
}

void xmas_tree::drop_food() {
    room_object& room = *item_.room_ref;
    smoke(item_, {gift_->x, gift_->y - 5});
    // Measured when the gift has shrunk to half, before it fades. The middle of its lower edge
    // becomes the place of the food, in the coordinates of the floor layer.
    const engine::box drawn = gift_->content_bounds();
    const engine::point at = room.layer("floor")->to_local({drawn.centre().x, drawn.y_max});
    item_placement placement;
    placement.id = *(sweets.begin() + engine::random_int(0, int(sweets.size()) - 1));
    placement.name = room.get_unique_idx(placement.id);
    placement.def = "cafeteria";
    placement.layer = "floor";
    placement.x = at.x, placement.y = at.y;
    placement.data = {{"properties", {{"destroy_on_eat", true}}}};
    if (room_item* food = room.add_item(placement)) food->let_go();
}

// What lies where the tree now stands, or a new gift where the last one's sweets may still be, makes room.
void xmas_tree::clear_place(bool new_gift) {
    const engine::box foot = item_.measure(*item_.control_data.obstacle_bounds).box;
    // The gift has to come last: with a new gift, is_in_way() takes the back of this list to be
    // the gift's box.
    std::vector<engine::box> kept_free = {item_.part("box_closed").content_bounds()};
    if (gift_) kept_free.push_back(gift_->content_bounds());
    const auto is_in_way = [&](room_item& thing) {
        const engine::box drawn = thing.bounds_without_shadow();
        const float x = drawn.centre().x, y = thing.to_content({}).y;
        // With a foot from x 100 to 200 and y_max 300, a thing at x 150 and y 280 is in the way,
        // while one at y 299.5 stands in front and may stay. A new gift also displaces what
        // overlaps it by a fifth or more, except heroes.
        return (x > foot.x_min && x < foot.x_max && y < foot.y_max - 1) ||
               (new_gift && !thing.as_hero() && hidden_part(kept_free.back(), drawn) >= 0.2f);
    };
    auto things = item_.room_ref->moveable_objects.all();
    std::erase_if(things, [&](room_item* thing) { return thing->parent() != item_.parent() || !is_in_way(*thing); });
    // Heroes are handed to move_aside() first; the rest keep their order.
    std::ranges::stable_partition(things, [](room_item* thing) { return thing->as_hero(); });
    move_aside(things, kept_free);
}

}  // namespace

void add_xmas_tree_functions(room_item& tree) { tree.own<xmas_tree>(tree); }

}  // namespace hall
