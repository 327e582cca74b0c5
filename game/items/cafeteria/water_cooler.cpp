/*
 * Fills the glass on the stand from the tap that was touched and lowers the water in the tank. A
 * finished touch goes to tapped, which refills the tank, picks a drink or starts to pour. The
 * timer "busy" locks out further touches during a filling or refill. The count of glasses picks
 * the scale of the water, and a listener that runs each frame removes bubbles that have risen
 * above it.
 */
#include "game/frame/sounds.hpp"
#include "game/items/cafeteria/cafeteria.hpp"
#include "game/items/cafeteria/glass.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/particles/lib_pyrrix.hpp"
#include "game/rooms/room_object.hpp"

namespace cafeteria {

namespace {

constexpr auto bubbles = "water_tank_bubbles", bubbles_emitter = "E_WATER_TANK_BUBBLES";
constexpr float tank_bottom = 30;          // in the bubbles' layer
constexpr double refill_time = 1000, last_bubble = 1000;  // ms

// What is left in the tank after each glass.
struct tank_step {
    float x_scale, y_scale;
};
// Indexed by the glasses poured since the last refill: 0 is full, 3 leaves a height of 0.55, and
// from 4 on it narrows too. The last index, 6, is the empty tank.
constexpr tank_step steps[] = {{1, 1}, {1, 0.85f}, {1, 0.7f}, {1, 0.55f}, {0.9f, 0.4f}, {0.6f, 0.2f}, {0.4f, 0.001f}};
constexpr int empty_tank = int(std::size(steps)) - 1;
constexpr auto shared_tap = "touch_rect_3";

// Pours four drinks. Two of them come from one tap: the button that was pressed last chooses.
class water_cooler : public engine::mortal {
public:
    explicit water_cooler(room_item& item);

private:
    void tapped(const std::string& part);
    void choose(const std::string& button);
    void pour(room_item& glass, const engine::json& tap);
    void set_level(int glasses, double time);
    void burst_bubbles();

    room_item& item_;
    std::string button_;                   // that one; none yet: ""
    int glasses_ = 0;                      // since the tank was full
};

water_cooler::water_cooler(room_item& item) : item_(item) {
    add_glass_stand(item);
    item.on_touch = [this](const item_event& event) {
        const bool busy = item_.timers["busy"].running();
        if (event.ended() && !busy && event.part) tapped(event.part->name);
    };
    item.on_destroy = [] { end_effect(bubbles); };
}

void water_cooler::tapped(const std::string& part) {
    if (part == "bottle") {
        // A tank that still holds something can't be refilled.
        if (glasses_ < empty_tank) return;
        set_level(0, refill_time);
        return item_.create_timer("busy", refill_time, [] {});
    }
    if (glasses_ == empty_tank && item_.item("bottle")) return;  // without one nobody could fill it up
    const engine::json& tap = item_.part_data(part);
    // Comes before the look at the glass, so a drink can be chosen with none on the stand. With
    // one there, the button pours at once as well.
    if (tap.value("is_button", false)) choose(part);
    room_item* held = glass_in(item_);
    if (!held || !held->state<glass>().stands()) return;
    if (tap.contains("on") && tap.contains("off")) {
        const std::string on = tap["on"], off = tap["off"];
        show_either(item_, true, on, off);
        item_.create_timer("knob", glass::fill_time, [this, on, off] { show_either(item_, false, on, off); });
    }
    // The shared tap borrows the whole description of the chosen button, its flow as well as its
    // kind. Before a button has been pressed it uses its own.
    pour(*held, part == shared_tap && !button_.empty() ? item_.part_data(button_) : tap);
}

void water_cooler::choose(const std::string& button) {
    button_ = button;
    const std::string drink = item_.part_data(button).value("kind", "");
    // Lights one drink and darkens the other; a kind that is neither darkens both.
    for (const std::string one : {"tea", "chocolate"}) {
        item_.part(one + "_on").alpha = one == drink ? 1 : 0;
        item_.part(one + "_off").alpha = one == drink ? 0 : 1;
        item_.part(one + "_shine").alpha = one == drink ? 0.5f : 0;
    }
}

void water_cooler::pour(room_item& held, const engine::json& tap) {
    sounds::play_sound("click_water_fill");
    const std::string flow = tap.value("flow", "");
    held.state<glass>().fill(tap.value("kind", "tea"),
                             {item_.item<engine::sprite>(flow), item_.part_data(flow).value("offset_y", 0.0f)});
    item_.create_timer("busy", glass::fill_time, [] {});
    // A cooler without a bottle still pours when empty. Stopping here keeps the count at 6, and
    // set_level within its table.
    if (!item_.properties.value("has_water_animation", false) || glasses_ == empty_tank) return;
    set_level(glasses_ + 1, glass::fill_time);
    if (!item_.layer("bubble")) return;
    play_effect(bubbles, *item_.layer("bubble"), {0, tank_bottom});
    engine::events::each_frame(*this, engine::events::moment::exit_frame, [this] { burst_bubbles(); });
    // Goes on for a second after the glass is full, for bubbles still on their way up.
    item_.create_timer("bubbles", glass::fill_time + last_bubble,
                       [this] { engine::events::stop_each_frame(*this, engine::events::moment::exit_frame); });
}

void water_cooler::set_level(int glasses, double time) {
    // Must be an index into steps, from 0 to empty_tank. It is stored at once, while the water
    // takes its time to follow.
    glasses_ = glasses;
    item_.create_transition("water", item_.part("water"),
                            {.x_scale = steps[glasses].x_scale, .y_scale = steps[glasses].y_scale, .time = time});
}

// At the surface, which sinks.
void water_cooler::burst_bubbles() {
    const float surface = item_.part("water").content_bounds().y_min;
    // Walks the slots of the particle library from the highest down to 1. They may hold particles
    // of other emitters, hence the check of the name.
    for (int slot = lib_pyrrix::GetMaxParticles(); slot > 0; --slot) {
        const auto bubble = lib_pyrrix::GetParticle(slot);
        // Smaller y is higher up, so this catches what has its top above the water. The surface is
        // measured anew at each frame, as the level is still moving.
        if (bubble && bubble->object && bubble->emitterName() == bubbles_emitter &&
            bubble->object->content_bounds().y_min < surface)
            bubble->killTime = 0;
    }
}

}  // namespace

void add_water_cooler_functions(room_item& cooler) { cooler.own<water_cooler>(cooler); }

}  // namespace cafeteria
