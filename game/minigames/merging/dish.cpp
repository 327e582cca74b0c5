/*
 * Keeps the dish's cells and turns touches into drags, merges and points. In each unpaused frame
 * the finger leads the dragged cell and the camera, cells repel each other, the physics world
 * advances, the cells follow their bodies, and touching pairs are offered to merge(). A merge then
 * finishes by two timers, one making the next level's cell, one removing the old pair.
 * create_cell() and remove_cell() keep `cells_` in step with what is displayed, and a one-second
 * timer decides when the hint hand helps.
 */
#include "game/minigames/merging/dish.hpp"

#include <cmath>
#include <numbers>

#include "engine/clock.hpp"
#include "engine/display/physics_outlines.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/heading.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/effects.hpp"
#include "game/minigames/common/hint_hand.hpp"

namespace merging {

using engine::point, engine::random_int, engine::touch_phase;

namespace {

// Where cells may appear: on rings round the middle, one beside the other.
std::vector<point> places_within(float radius) {
    // `way` is a length along the ring, so way / ring is its angle. The first ring, 36 out, is
    // some 226 round and gets 7 places, from 0 to 216. The middle itself is no place, and a radius
    // under 36 gives none.
    constexpr float apart = 36;
    std::vector<point> places;
    for (float ring = apart; ring <= radius; ring += apart)
        for (float way = 0; way < 2 * std::numbers::pi_v<float> * ring; way += apart)
            places.push_back({ring * std::cos(way / ring), ring * std::sin(way / ring)});
    return places;
}

constexpr float whole_dish = 576, middle_of_dish = 180;

std::vector<point> rim() {
    constexpr float across = 675, down = 661;
    std::vector<point> corners;
    for (int i = 0; i < 36; ++i) {
        // 36 corners, 10 degrees apart, make a slightly flattened ring.
        const float angle = float(i) * std::numbers::pi_v<float> / 18;
        corners.push_back({across * std::cos(angle), down * std::sin(angle)});
    }
    return corners;
}

}  // namespace

dish::dish() {
    // First of all, since what follows looks the layers up by name.
    for (const char* name : {"back", "middle", "front"}) add_layer(name);
    add_medium();
    for (const auto& quarter : definitions::get().rim) add_image(quarter, *layers["middle"]);
    add_specks();
    world_.add_wall(rim());
    add<engine::physics_outlines>(world_);
    fill();
    add_item<hint_hand>("hand", *layers["front"]);
    create_timer("remind", 1000, [this] { remind(); }, 0);
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] {
        if (!is_paused()) step();
    });
    // burst() starts its effects with the level's number as their id, so they are ended level by
    // level.
    on_destroy = [] {
        for (const auto& level : definitions::get().levels)
            for (const char* effect : {"cell_merge_particles", "small_stars_for_cell_merge"})
                end_effect(effect, level.level);
    };
}

// ---- what it is made of --------------------------------------------------------------------------------------------

// Rows that overlap like the bricks of a wall, seen at an angle.
void dish::add_medium() {
    constexpr int rows = 15, tiles = 5;
    constexpr float wide = 396, half = wide / 2, high = 101.76f;
    auto& medium = add_group("medium", "back");
    medium.rotation = 30;
    const auto& looks = definitions::get().medium;
    for (int row = 1; row <= rows; ++row)
        for (int tile = 0; tile < tiles; ++tile) {
            auto& made = add_image(looks[std::size_t(row) % looks.size()], medium);
            // Even rows are shifted by half a tile, 198, which makes the brick pattern.
            made.x = -781 - half + wide * float(tile) + (row % 2 ? 0 : half);
            made.y = -312.4f + high * float(row - 5);
        }
}

namespace {

void float_about(engine::display_object& speck) {
    // Each leg starts where the last one ended and calls for the next, so a speck wanders on
    // without a fixed home.
    engine::start_transition(speck, {
        .x = speck.x + float(random_int(-10, 10)), .y = speck.y + float(random_int(-10, 10)),
        .rotation = float(random_int(50, 150)), .time = 1500, .delay = double(random_int(100, 1000)),
        .on_complete = [&speck] { float_about(speck); }});
}

}  // namespace

void dish::add_specks() {
    const auto& looks = definitions::get().specks;
    for (const point at : places_within(whole_dish)) {
        // About one place in six gets a speck.
        if (random_int(1, 6) > 1) continue;
        auto& speck = add_image(looks[std::size_t(random_int(0, int(looks.size()) - 1))], *layers["back"]);
        speck.x = at.x + float(random_int(-100, 100)), speck.y = at.y + float(random_int(-100, 100));
        float_about(speck);
    }
}

void dish::fill() {
    constexpr std::size_t in_the_middle = 2;
    // The first two cells land within 180 of the middle, the others anywhere. Each pass adds one
    // to `cells_`, which ends the loop at 35.
    while (size() < full)
        create_cell(choose(places_within(size() < in_the_middle ? middle_of_dish : whole_dish)), 1, origin::start);
}

// ---- cells come and go ---------------------------------------------------------------------------------------------

void dish::create_cell(point at, int level, origin from) {
    // Called before the new cell is in `cells_`, so size() and count() don't include it yet.
    adding();
    const auto& def = definitions::get().levels[std::size_t(level - 1)];
    auto& sheet = sprites[def.sheet.image];
    auto& made = layers["front"]->add<cell>(def, at, world_, sheet);
    // The first cell of a level is made without a sheet; the one its face then has is kept for the
    // next cells of that level.
    if (!sheet) sheet = made.item<engine::sprite>("face")->sheet();
    made.touch = [this, &made](const engine::touch_event& e) { return touch_cell(made, e); };
    cells_.emplace_back(made);
    // Merged and evolved cells get no protection, so they can merge again at once and chains are
    // possible.
    if (from == origin::start || from == origin::spawned) made.protect();
    if (from != origin::start) {
        if (!def.sound.empty()) sounds::play_sound(def.sound);
        burst(made, from == origin::merged);
    }
}

void dish::burst(const cell& around, bool with_stars) {
    const services::preset_options here{.play = true, .x = around.x, .y = around.y, .group = layers["front"],
                                        .id = around.level.level};
    services::lib_particles.preset("cell_merge_particles", here);
    if (with_stars) services::lib_particles.preset("small_stars_for_cell_merge", here);
}

void dish::remove_cell(cell& gone) {
    // Off the list first, so that no later loop over `cells_` meets a destroyed cell.
    std::erase(cells_, engine::ref(gone));
    gone.destroy();
}

int dish::count(int level) const {
    return int(std::ranges::count_if(cells_, [level](const auto& each) { return each->level.level == level; }));
}

// At random, and where no other cell is if there is such a place.
point dish::choose(std::vector<point> places) const {
    utils::shuffle_array(places);
    // Two cells of the first level, side by side. `places` must not be empty: when all are taken,
    // the first of the shuffled ones is used.
    const float apart = 2 * definitions::get().levels.front().radius;
    const auto free = std::ranges::find_if(places, [&](point at) {
        return std::ranges::none_of(cells_, [&](const auto& each) { return distance(each->place(), at) < apart; });
    });
    return free == places.end() ? places.front() : *free;
}

void dish::spawn(point from, bool near) {
    constexpr float around = 150;
    auto places = places_within(whole_dish);
    // With `near`, places 150 or more away go; without it, those closer than that.
    std::erase_if(places, [&](point at) { return (distance(at, from) < around) != near; });
    if (!places.empty()) create_cell(choose(std::move(places)), 1, origin::spawned);
}

// ---- every step ----------------------------------------------------------------------------------------------------

void dish::step() {
    // Asked in every frame, not just when the finger moves, so a finger held far out keeps the
    // dish sliding. It comes before the camera's step, which uses the target set here.
    if (dragged_) dragged_->drag_to(camera_.reach(finger_));
    camera_.step();
    push_apart();
    world_.step();
    for (const auto& each : cells_) each->step();
    for (const auto& [one, other] : world_.touching()) merge(dynamic_cast<cell&>(one), dynamic_cast<cell&>(other));
}

void dish::push_apart() {
    constexpr float reach = 100, force = 0.2f;
    for (const auto& each : cells_)
        for (const auto& other : cells_) {
            // Each pair comes up twice, once for either cell, so both are pushed, in opposite
            // directions. A cell paired with itself gets a push of zero. The push grows with the
            // distance: 50 apart gives 10, and from 100 on there is none.
            const point away{each->x - other->x, each->y - other->y};
            if (away.x * away.x + away.y * away.y < reach * reach) each->push({force * away.x, force * away.y});
        }
}

void dish::merge(cell& one, cell& other) {
    // Also turns away a cell that began to merge earlier in the same step, so one that touches two
    // of its kind joins just one.
    if (!one.can_merge_with(other)) return;
    // Before merge_into() takes the bodies: step() would otherwise go on dragging a cell that has
    // none.
    if (one.is_dragged() || other.is_dragged()) drop(), has_merged_ = true;
    const point middle{(one.x + other.x) / 2, (one.y + other.y) / 2};
    for (cell* each : {&one, &other}) each->merge_into(middle);
    one.create_timer("become", 75, [this, &one, middle] {
        scored(one.level.points);
        // There is a next level, since can_merge_with() refuses kings.
        create_cell(middle, one.level.level + 1, origin::merged);
        while (size() < full) spawn(middle, false);
    });
    // 300 ms is when the transitions of merge_into() end. merged() comes last, so that its
    // listener counts without the old pair.
    one.create_timer("end", 300, [this, &one, other = engine::ref(other)] {
        remove_cell(*other);
        remove_cell(one);
        merged();
    });
}

// ---- fingers -------------------------------------------------------------------------------------------------------

// A hand carries a cell to its like until the player has done so. Where no two of a kind are seen it pulls the dish.
void dish::remind() {
    constexpr int patience = 4;                // seconds, however much he taps about meanwhile
    auto way = nearest_pair(true);
    const bool needs_help = way.empty() || !has_merged_;
    // Runs once a second. Without a pair in view it returns at 1, 2 and 3 and shows the hand at 4,
    // then counts afresh. During a zoom or a touch the count goes on, and the hand comes at the
    // first free second.
    helpless_ = needs_help ? helpless_ + 1 : 0;
    if (helpless_ < patience || camera_.is_zooming() || engine::touch::focus()) return;
    helpless_ = 0;
    if (way.empty()) way = way_to_pull();
    // No two cells anywhere can merge at the moment, so there is nothing to show.
    if (way.empty()) return;
    auto& hand = *item<hint_hand>("hand");
    hand.to_front();
    hand.show(way, 1200);
}

// Of a kind: near the middle of the view, and near each other. Empty: there are no such two.
std::vector<point> dish::nearest_pair(bool in_view) const {
    const point middle = camera_.seen_middle();
    std::vector<point> pair;
    float least = 4 * whole_dish;
    for (const auto& one : cells_)
        for (const auto& other : cells_) {
            if (one == other || !one->can_merge_with(*other)) continue;
            const point a = one->place(), b = other->place();
            if (in_view && !(camera_.sees(a) && camera_.sees(b))) continue;
            // The lower sum wins: a pair 100 from the middle and 60 apart, 160, beats one 50 from
            // it and 150 apart, 200.
            const float away = distance({(a.x + b.x) / 2, (a.y + b.y) / 2}, middle) + distance(a, b);
            if (away < least) pair = {a, b}, least = away;
        }
    return pair;
}

// Towards the nearest two of a kind, through the middle of the view or beside it: it begins where no cell is in the way.
std::vector<point> dish::way_to_pull() const {
    constexpr float longest = 220, clear = 45;
    const auto pair = nearest_pair(false);
    if (pair.empty()) return {};
    // From here on it reckons on the screen, and turns the result back into the dish's own places
    // at the end.
    const point from = to_content({(pair[0].x + pair[1].x) / 2, (pair[0].y + pair[1].y) / 2}), middle = camera::middle;
    // With the near look a pair 120 away needs a pull of 120 / 0.75 = 160; 220 is the most. At
    // least 1 for `away` avoids dividing by zero when the pair lies in the middle.
    const float away = std::max(1.0f, distance(from, middle)), length = std::min(longest, camera_.pull_to(away));
    const point ahead{(middle.x - from.x) / away, (middle.y - from.y) / away};
    const auto start = [&](float aside) {
        // Half the length before the middle, so the stroke is centred on it; `aside` shifts it at
        // right angles.
        return point{middle.x - ahead.x * length / 2 - ahead.y * aside,
                     middle.y - ahead.y * length / 2 + ahead.x * aside};
    };
    const auto is_free = [&](float aside) {
        return std::ranges::none_of(cells_, [&](const auto& each) {
            return distance(each->to_content({}), start(aside)) < clear;
        });
    };
    constexpr float asides[] = {0, 25, -25, 50, -50, 75, -75, 100, -100};
    // The smallest shift that is free wins, trying both sides in turn; if none is, the stroke goes
    // through the middle after all.
    const auto* free = std::ranges::find_if(asides, is_free);
    const point begin = start(free == std::end(asides) ? 0 : *free);
    return {to_local(begin), to_local({begin.x + ahead.x * length, begin.y + ahead.y * length})};
}

bool dish::touch_cell(cell& touched, const engine::touch_event& e) {
    if (camera_.is_zooming()) return true;
    if (is_paused() || touched.is_merging()) return false;
    item<hint_hand>("hand")->make_way();
    if (e.phase == touch_phase::began) {
        // cash_in() destroys the cell, so `touched` must not be used after it.
        if (touched.is_king()) return cash_in(touched), true;
        sounds::play_sound("virus_pickup");
        touched.grab();
        dragged_ = touched;
    }
    // Once drop() has cleared `dragged_`, as after a merge, further moves of the same touch end
    // here.
    if (!is_held(e) || dragged_ != &touched) return true;
    finger_ = {e.x, e.y};
    if (is_lifted(e)) {
        sounds::play_sound("virus_drop");
        drop();
    }
    return true;
}

// The rest of the touch does nothing.
void dish::drop() {
    // Callers needn't know whether a cell is held: pausing and zooming in call this regardless.
    if (!dragged_) return;
    dragged_->release();
    dragged_ = nullptr;
}

void dish::cash_in(cell& king) {
    scored(king.level.points);
    burst(king, true);
    sounds::play_sound("virus_end_touch");
    // The king goes last, because its place is still needed here. One comes and one goes, so the
    // number of cells stays the same.
    spawn(king.place(), false);
    remove_cell(king);
}

bool dish::touch_ground(const engine::touch_event& e) {
    if (is_paused() || !is_held(e)) return true;
    item<hint_hand>("hand")->make_way();
    if (e.phase == touch_phase::moved) camera_.drag({e.x, e.y});
    if (e.phase != touch_phase::began) return true;
    // Later moves are measured from this spot, so the dish doesn't jump to the finger.
    camera_.grab({e.x, e.y});
    sounds::play_full_sound(moving_sound_, "camera_move");
    return true;
}

void dish::let_drift() {
    for (const auto& each : cells_) each->let_drift(true);
}

// ---- boosters ------------------------------------------------------------------------------------------------------

void dish::zoom_out(bool on) {
    if (!on) drop();
    sounds::play_sound(on ? "zoom_out" : "zoom_in");
    camera_.zoom_out(on);
}

void dish::attract(bool on) {
    cancel_timer("attract");
    if (!on) return let_drift();
    sounds::play_sound("magnet_on");
    create_timer("attract", 200, [this] {
        constexpr float force = 1.5f;
        const point middle = camera_.seen_middle();
        for (const auto& each : cells_) {
            // Repeated at each tick, so that cells which appeared or ended their rest since the
            // last one are held as well.
            each->let_drift(false);
            // The pull grows with the distance: 100 away gives 150.
            each->push({force * (middle.x - each->x), force * (middle.y - each->y)});
        }
    }, 0);
}

void dish::multiply(bool on) {
    constexpr std::size_t crowded = 50;
    cancel_timer("multiply");
    if (!on) return;
    sounds::play_sound("speed_up");
    // One try every two seconds, up to 50 cells, which is beyond the 35 that merging refills to.
    create_timer("multiply", 2000, [this] { if (size() < crowded) spawn(camera_.seen_middle(), true); }, 0);
}

void dish::evolve() {
    sounds::play_sound("evolve_on");
    // A copy, since removing and creating cells changes `cells_` during the loop.
    for (const auto& each : std::vector(cells_)) {
        // Merging cells are left to the timers that will remove them.
        if (each->level.level > 1 || each->is_merging()) continue;
        // Read before the cell is removed; its successor takes the same place.
        const point at = each->place();
        remove_cell(*each);
        create_cell(at, 2, origin::evolved);
    }
}

void dish::pause(bool flag) {
    // While paused, touch_cell() ignores the lifting of the finger, so the cell has to be let go
    // now.
    if (flag) drop();
    game_object::pause(flag);
    for (const auto& each : cells_) each->pause(flag);
}

}  // namespace merging
