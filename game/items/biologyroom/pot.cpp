#include "game/items/biologyroom/pot.hpp"

#include "engine/clock.hpp"
#include "engine/guard.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/common/fruit.hpp"
#include "game/items/common/potted_plant.hpp"
#include "game/items/common/poured_on.hpp"
#include "game/rooms/keep_latest.hpp"
#include "game/rooms/room_object.hpp"
#include "game/ui/ui_effects.hpp"

namespace biologyroom {

namespace {

constexpr int drops_between_steps = 10;
constexpr std::size_t most_of_a_kind = 4;      // picked ones in the room
constexpr double wither_time = 1500, stands_dry = 500, sprout_time = 500;  // ms

// Things that fall from far above land beside the rim only where they would touch it.
engine::box catching_area(engine::box around, room_item& dropped, engine::point at) {
    if (at.y >= around.y_max - 70) return around;
    const float inset = 0.45f * dropped.insert_width.value_or(dropped.content_bounds().width()) - 5;
    return {around.x_min + inset, around.y_min, around.x_max - inset, around.y_max};
}

}  // namespace

pot::pot(room_item& item, plant what)
    : item_(item), growth_(item.part<engine::sprite>("sprite_sheet")), what_(std::move(what)),
      fruits_(what_.places.size()) {
    item.own<poured_on>(item, "water", [this](engine::point) { water(true); }, [this] { water(false); });
    item.on_touch = [this](const item_event& event) { if (event.ended()) touched(); };
    item.on_remove = [this](room_item& fruit) { pick(fruit); };
    item.on_edit = [this](bool on) { decorating_ = on, let_pick(!on && !busy_); };
    item.get_obstacle_bounds = [](engine::box around, float, float, room_item& dropped, engine::point at) {
        return catching_area(around, dropped, at);
    };
    item.post_create_next_frame = [this] { restore(); };
    growth_.on_sprite = [this](engine::sprite::phase what) {
        if (what == engine::sprite::phase::ended) grown_ = true, save();
    };
}

// ---- growing ----

void pot::water(bool on) {
    if (busy_) return;
    if (!grown_) sounds::play_full_sound(sound_, growing_sound());
    if (!on) {
        growth_.pause();
        save();
    } else if (grown_) {
        next_step();
    } else {
        growth_.play();
        grow(float(growth_.frame()) / float(growth_.frame_count()));
    }
}

void pot::next_step() {
    if (step_ == what_.ripe) return;
    if (step_ > 0 && drops_++ < drops_between_steps) {
        for (const auto& fruit : fruits_) wiggle(*fruit, 1, 0, 100);
        return;
    }
    if (step_ == 0) {
        std::vector<int> all;
        for (int n = 0; n < places(); ++n) all.push_back(n);
        hang_fruits(all);
    }
    drops_ = 0;
    busy_ = true;
    const double time = bear(++step_, false);
    save();
    item_.create_timer("step", time, [this] { busy_ = false, let_pick(true); });
}

void pot::hang_fruits(const std::vector<int>& numbers) {
    for (int n : numbers) {
        const place& where = place_of(n);
        item_placement placement;
        placement.name = placement.id = where.fruit;
        placement.x = where.at.x, placement.y = where.at.y;
        placement.scale_x = where.scale, placement.scale_y = std::abs(where.scale);
        placement.default_parent.layer = what_.layer;
        room_item& fruit = hang_fruit(item_, placement);
        fruit.rotate_group->rotation = where.angle;
        fruit.dont_save_me = true;             // the pot sees to it until it is picked
        fruit.touchable = false;
        fruits_[std::size_t(n)] = fruit;
    }
}

// ---- as it was left ----

void pot::save() {
    std::vector<int> hanging;
    for (int n = 0; n < places(); ++n)
        if (fruit(n)) hanging.push_back(n);
    item_.save_param(what_.name,
                     {{"frame", growth_.frame()}, {"grown", grown_}, {"step", step_}, {"fruits", hanging}});
}

void pot::restore() {
    const engine::json kept = item_.saved_param(what_.name, engine::json::object());
    engine::guarded("restoring a plant", [&] {
        growth_.set_frame(std::clamp(kept.value("frame", 1), 1, growth_.frame_count()));
        grown_ = kept.value("grown", false);
        step_ = grown_ ? std::clamp(kept.value("step", 0), 0, what_.ripe) : 0;
        if (growth_.frame() > 1) grow(float(growth_.frame()) / float(growth_.frame_count()));
        if (step_ == 0) return;
        auto hanging = kept.value("fruits", std::vector<int>());
        std::erase_if(hanging, [this](int n) { return n < 0 || n >= places(); });
        hang_fruits(hanging);
        bear(step_, true);
        let_pick(true);
    });
}

// ---- harvest ----

int pot::left() const {
    return int(std::ranges::count_if(fruits_, [](const auto& fruit) { return bool(fruit); }));
}

void pot::let_pick(bool on) {
    for (const auto& fruit : fruits_)
        if (fruit) fruit->touchable = on && !decorating_ && step_ == what_.ripe;
}

void pot::pick(room_item& fruit) {
    const auto found = std::ranges::find_if(fruits_, [&](const auto& one) { return one.get() == &fruit; });
    if (found == fruits_.end()) return;
    *found = nullptr;
    fruit.cancel_transition("wiggle");
    fruit.rotate_group->set_scale(1);
    fruit.dont_save_me = false;
    fruit.on_drop = [&fruit, lower = 10.0f * float(what_.spreads ? left() : 1)](landing& to, const item_event&) mutable {
        const float by = std::exchange(lower, 0);
        if (to.on_floor) to.y = std::max(to.y, std::min(to.y + by, *fruit.limit_y_max));
    };
    if (keep_latest(fruit, what_.harvest, most_of_a_kind)) sounds::play_sound("plant_to_dust");
    picked(fruit);
    save();
}

void pot::touched() {
    if (busy_) return;
    if (step_ < what_.ripe) return wobble();
    if (left() == 0) return turn_to_dust();
    show_ripe();
}

void pot::wave(waving how) {
    if (item_.timers["wave"].running()) return;
    item_.create_timer("wave", how.time, [] {});
    std::vector<int> order;
    for (int n = 0; n < places(); ++n) order.push_back(n);
    if (how.mixed) utils::shuffle_array(order);
    for (int n = 0; n < places(); ++n)
        if (fruit(n)) wiggle(*fruit(n), 3, 0.05f, 500, how.apart * order[std::size_t(n)]);
    sounds::play_full_sound(sound_, "plant_touch_crops");
}

// There is nothing to pick yet.
void pot::wobble() {
    ui_effects::shake(*item_.rotate_group, {.angle = 3, .time_min = 300, .loops = 2, .angle_decrease_factor = 0.4f});
    sounds::play_full_sound(sound_, potted_plant::rustle());
}

// To one side and to the other.
void pot::wiggle(room_item& fruit, float angle, float shrink, double time, double delay) {
    if (fruit.transitions["wiggle"].running()) return;
    const float still = fruit.rotate_group->rotation;
    create_chain(fruit, "wiggle", *fruit.rotate_group,
                 {{.rotation = still + angle, .x_scale = 1 - shrink, .y_scale = 1 - shrink, .time = time,
                   .delay = delay, .shape = engine::easings::continuous_loop},
                  {.rotation = still - angle, .time = time, .shape = engine::easings::continuous_loop}});
}

// ---- and again ----

void pot::turn_to_dust() {
    auto& dust = item_.part<engine::sprite>("sprite_sheet_disentigration");
    busy_ = true;
    sounds::play_sound("plant_touch");
    begin_to_wither();
    dust.visible = true, dust.alpha = 0;
    dust.set_frame(1);
    auto crumble = [this, &dust] {
        sounds::play_sound("plant_to_dust");
        item_.create_timer("crumble", stands_dry, [this, &dust] {
            dust.play();
            from_seed();
        });
    };
    item_.create_transition("dust", dust, {.alpha = 1, .time = wither_time, .shape = engine::easings::in_sine,
                                           .on_complete = crumble});
}

void pot::from_seed() {
    busy_ = grown_ = false;
    step_ = drops_ = 0;
    wither();
    growth_.pause();
    growth_.set_frame(1);
    growth_.alpha = 0;
    item_.create_transition("growth", growth_,
                            {.alpha = 1, .time = sprout_time, .shape = engine::easings::in_sine});
    save();
}

}  // namespace biologyroom
