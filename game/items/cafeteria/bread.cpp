#include <algorithm>

#include "engine/clock.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/rooms/containers.hpp"
#include "game/rooms/falls.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/lib_easings.hpp"

namespace cafeteria {

using engine::point;

namespace {

constexpr float caught_above = 50;         // points over the pile
constexpr auto pile_height = "last_item_y";

float jitter(int most) { return float(engine::random_int(-most, most)) / 10; }

// A slice on which fillings pile up, and other slices with all that lies on them. They go where it goes.
class bread {
public:
    explicit bread(room_item& slice);

private:
    const char* refusal(const room_item& item, const insert_request& request) const;
    insert_answer pile_up(room_item& item, const insert_request& request);
    void fall(room_item& item, point to);
    void order();
    void settle_pile();
    void catch_drops(float bottom);

    room_item& slice_;
    float top_;                            // of the pile; it grows upwards
    const float bottom_;                   // of the area that catches drops, as in the table
    float catches_until_ = bottom_;
};

bread::bread(room_item& slice)
    : slice_(slice), top_(slice.saved_param(pile_height, 0.0f)),
      bottom_(slice.control_data.snap_bounds->shape->box.y_max) {
    catch_drops(bottom_);
    slice.insert_item = [this](room_item& item, const insert_request& request) { return pile_up(item, request); };
    slice.is_empty = [this] { return top_ == 0; };  // no hand can hold a sandwich
    slice.reorder_items = [this] { order(); };
    slice.post_restore = [this] { settle_pile(); };

    // On a plate it also catches what is dropped over the rim.
    slice.before_insert_into = [this](room_item& holder) {
        if (holder.stack_kind != "plate") return;
        holder.child_bounds_recalc = engine::while_alive(holder, slice_, [this, &holder] {
            catch_drops(holder.control_data.snap_bounds->shape->box.y_max - slice_.p_y.value_or(0));
        });
        holder.child_bounds_recalc();
    };
    slice.after_remove_from = [this](room_item& holder) {
        if (holder.stack_kind != "plate") return;
        holder.child_bounds_recalc.clear();
        catch_drops(bottom_);
    };
}

void bread::catch_drops(float bottom) {
    catches_until_ = bottom;
    area& snap = *slice_.control_data.snap_bounds->shape;
    snap = area(engine::box{snap.box.x_min, top_ - caught_above, snap.box.x_max, bottom});
}

const char* bread::refusal(const room_item& item, const insert_request& request) const {
    if (!item.is_food || !item.properties.value("can_make_sandwich", false)) return "Cant insert this item to sandwich";
    if (item.is_in_hand || item.dropping_holded_item) return "held in a hand";
    if (slice_.items.contains(item.idx)) return "ERROR: Duplicate item name";
    if (request.no_anim) return nullptr;
    if (slice_.parent_obj && slice_.parent_obj->id == "fridge_shelf") return "CANT MAKE SANDWICH IN FRIDGE";
    return is_closed(slice_) ? "Container is closed" : nullptr;
}

insert_answer bread::pile_up(room_item& item, const insert_request& request) {
    if (const char* reason = refusal(item, request)) {
        utils::print_debug("CAFETERIA FUNCTIONS", reason, slice_.idx, item.idx);
        return {};
    }
    const point to{jitter(15), top_ - item.properties.value("thickness", 7.0f) + jitter(10)};
    const insert_answer answer{insert_answer::inserted, slice_.to_content(to)};
    if (request.check_only) return answer;

    item.p_x = to.x, item.p_y = to.y, item.p_r = 0;
    item.cancel_transition("rotate");
    item.rotate_group->rotation = 0;
    item.move_to(&slice_);
    item.busy = true;
    item.touch = nullptr;  // a finger on it takes the whole sandwich
    slice_.insert_in_place(item);
    if (request.no_anim) {
        item.x = to.x, item.y = to.y;      // the saved height counts it already
        return answer;
    }
    slice_.room_ref->remove_item_from_arrays(item);
    fall(item, to);
    const bread* other = item.owned<bread>();
    top_ = to.y + (other ? other->top_ : 0);
    slice_.save_param(pile_height, top_);
    catch_drops(catches_until_);
    return answer;
}

void bread::fall(room_item& item, point to) {
    item.drop_sound_once = true;
    const engine::easing shape = item.y < to.y ? lib_easings::myOutBounceSandwich : engine::easings::linear;
    item.create_transition("drop_x", item, {.x = to.x, .time = 200, .shape = engine::easings::out_sine});
    item.create_transition("drop", item, {.y = to.y, .time = 500, .shape = with_landing_sounds(item, shape)});
}

std::vector<room_item*> pile_of(const room_item& slice) {
    std::vector<room_item*> pile;
    for (const auto& [name, part] : slice.items)
        if (auto* item = dynamic_cast<room_item*>(part.get())) pile.push_back(item);
    std::ranges::sort(pile, std::greater(), [](const room_item* item) { return item->p_y.value_or(item->y); });
    return pile;
}

void bread::order() {
    for (room_item* item : pile_of(slice_)) item->to_front();
}

void bread::settle_pile() {
    order();
    for (room_item* item : pile_of(slice_)) {
        slice_.room_ref->remove_item_from_arrays(*item);
        item->set_shadow(false);
        if (bread* other = item->owned<bread>()) other->settle_pile();
    }
}

}  // namespace

void add_bread_food_functions(room_item& slice) { slice.own<bread>(slice); }

// What lay on a sandwich goes with it, also out of the room's memory.
void add_sandwich_food_functions(room_item& food) {
    food.on_destroy = [&food] { food.room_ref->set_state(food.idx, nullptr); };
}

}  // namespace cafeteria
