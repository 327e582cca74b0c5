/*
 * Turns what lies on the two pans into one of three positions of the scale. Putting a thing on a
 * pan or taking it off calls the free weigh, which finds the room's scale and lets its balance add
 * up and compare both pans. Only the sign of the difference counts, so a heavy thing tilts it no
 * further than a light one. The balance keeps the last position, and moves and sounds only when
 * that changes.
 */
#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/common/free_side.hpp"
#include "game/rooms/room_object.hpp"

namespace chemistryroom {

namespace {

enum lower_side { left = -1, neither = 0, right = 1 };
struct pan {
    const char* name;
    lower_side side;
};
constexpr pan pans[] = {{"balance_scale_left", left}, {"balance_scale_right", right}};

// A pan that isn't in the room weighs 0, and so does a thing without a weight. The one that is
// leaving is skipped, so the sum is right even if it is still in the layer.
float weight_on(const room_item* pan, const room_item* leaving) {
    float sum = 0;
    if (!pan) return sum;
    for (const auto& child : pan->layer("inside")->children())
        if (auto* thing = dynamic_cast<room_item*>(child.get()); thing && thing != leaving)
            sum += thing->properties.value("weight", 0.0f);
    return sum;
}

// Beam, needle and pans; where they stand follows from what lies on the pans.
class balance {
public:
    explicit balance(room_item& scale) : scale_(scale) {}
    void weigh(const room_item* leaving, bool at_once);

private:
    void tilt(bool at_once);
    void move(std::string_view name, engine::display_object& part, engine::transition_params to, bool at_once);

    room_item& scale_;
    lower_side lower_ = neither;
};

void balance::weigh(const room_item* leaving, bool at_once) {
    float difference = 0;
    // Left counts as negative: 3 on the left and 5 on the right give 2, so the right pan is the
    // lower one.
    for (auto [name, side] : pans) difference += float(side) * weight_on(scale_.room_ref->find(name), leaving);
    const lower_side lower = difference < 0 ? left : difference > 0 ? right : neither;
    // The new position must be stored before tilt, which reads it from lower_.
    if (lower == std::exchange(lower_, lower)) return;
    tilt(at_once);
    if (at_once) return;
    sounds::play_sound(lower == neither ? "scale_middle" : "scale_move_" + std::to_string(engine::random_int(1, 2)));
}

void balance::tilt(bool at_once) {
    constexpr float level = -100, depth = 20, beam = 20, needle = -15;
    const float to = float(lower_);
    move("beam", scale_.part("balance_scale_tilt"), {.rotation = beam * to}, at_once);
    move("needle", scale_.part("balance_scale_indicator"), {.rotation = needle * to}, at_once);
    // With the right pan lower, that one goes to -100 + 20 = -80 and the left one to -120.
    for (auto [name, side] : pans)
        if (room_item* pan = scale_.room_ref->find(name)) move(name, *pan, {.y = level + depth * to * float(side)}, at_once);
}

void balance::move(std::string_view name, engine::display_object& part, engine::transition_params to, bool at_once) {
    to.time = at_once ? 0 : 1200;
    to.shape = engine::easings::out_bounce;
    scale_.create_transition(name, part, std::move(to));
}

void weigh(const room_item& pan, const room_item* leaving = nullptr, bool at_once = false) {
    if (room_item* scale = pan.room_ref->find("scale")) scale->state<balance>().weigh(leaving, at_once);
}

}  // namespace

void add_scale_functions(room_item& scale) { scale.own<balance>(scale); }

void add_balance_scale_functions(room_item& pan) {
    pan.on_insert = [&pan](room_item& thing, bool, float, float, engine::point at) {
        constexpr float side = 14;
        return insert_place{
            .x = free_side(pan, thing, side, at), .drop_easing = engine::easings::linear, .drop_time = 200};
    };
    pan.before_insert = [](room_item& thing) { thing.x_scale = thing.y_scale = 0.85f; };
    // When the thing is being restored, the scale takes its position without movement or sound.
    pan.after_insert = [&pan](room_item&, bool restoring) { weigh(pan, nullptr, restoring); };
    pan.after_remove = [&pan](room_item& thing) { weigh(pan, &thing); };
}

}  // namespace chemistryroom
