/*
 * Turns touches and keys into hops, keeps the hero on the ground or raft under him, and handles
 * his mishaps. A hop changes row and column, look_down asks the lane what is there, stand applies
 * the answer, and the picture glides after. update() carries a rider along with his raft, then
 * tests for traffic and for leaving the screen. Mishaps meet in player_death, which either revives
 * him further on or shows his end. Row and hearts live in the run_state that the lanes read as
 * well.
 */
#include "game/minigames/crossy/player.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "engine/device.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/crossy/floating_obstacle.hpp"
#include "game/minigames/crossy/pickup.hpp"
#include "game/particles/lib_pyrrix.hpp"

namespace crossy {

using engine::easings::in_out_sine;

player::player(run_state& run, world& world)
    : run_(run), world_(world), column_(run.middle_column()) {
    add_figure();
    add_stars();
    idle_animation();
    update();
    world.item("background")->touch = [this](const engine::touch_event& event) { return on_touch(event); };
    if (engine::device::simulator())
        engine::events::listen(*this, "key", [this](const engine::event& event) {
            on_key(event.fields.value("key", ""), event.fields.value("phase", "") == "down");
        });
}

player::~player() {
    lib_pyrrix::ClearParticles("StarPickupEmmiter");
    lib_pyrrix::DeleteEmitter("StarPickupEmmiter");
    lib_pyrrix::DeleteParticleType("StarPickup");
}

// ---- his looks -----------------------------------------------------------------------------------------------------

void player::add_figure() {
    const std::string& folder = run_.def.folder;
    const auto reader = skeleton_files::reader(folder + "animal_atlas");
    figure_ = add_group("figure");
    auto data = skeleton_files::read_skeleton(*reader, folder + "animal_skeleton");
    skeleton_ = drawn_skeleton::make(std::move(data), *figure_);
    skeleton_->y_scale = -1;
    skeleton_->y = 6;                            // he turns about the middle of his cell
    skeleton_files::read_clips_from(*skeleton_, reader, folder + "anim_");
    skeleton_->set_skin(run_.def.christmas ? "christmas" : "default");
}

// They burst where he finds something.
void player::add_stars() {
    lib_pyrrix::CreateParticleType("StarPickup", run_.def.particles.at("StarPickup"));
    lib_pyrrix::CreateEmitter("StarPickupEmmiter");
    lib_pyrrix::AttachParticleType("StarPickupEmmiter", "StarPickup", 20, 300, 0);
    insert(*lib_pyrrix::GetEmitter("StarPickupEmmiter")->group);
}

void player::idle_animation() {
    destroy_item("splash_sprite");
    skeleton_->state->setAnimationByName(1, "e_idle_tail", true);
    schedule_blink(3000);
}

// Each blink orders the next one, so cancelling the pending "blink" timer, as show_death does,
// ends the chain.
void player::schedule_blink(double delay) {
    constexpr int track = 5;
    create_timer("blink", delay, [this] {
        skeleton_->state->setAnimationByName(track, "e_idle_blink");
        create_timer("blink_timer", 300, [this] { skeleton_->state->clear(track); });
        schedule_blink(engine::random_int(2000, 3000));
    });
}

void player::jump_scales(bool pressed) {
    const auto scale = [this](float to, double time, std::function<void()> then = {}) {
        create_transition("jump", *figure_, {.x_scale = to, .y_scale = to, .time = time, .shape = in_out_sine,
                                             .on_complete = std::move(then)});
    };
    if (pressed) scale(0.95f, 100);
    else scale(1.1f, 50, [scale] { scale(1, 50); });
}

// ---- fingers and keys ----------------------------------------------------------------------------------------------

// A swipe counts as soon as it is long enough, a tap when the finger leaves.
bool player::on_touch(const engine::touch_event& event) {
    using engine::touch_phase;
    if (event.phase == touch_phase::began) {
        if (!is_listening_) return true;
        is_pressed_ = is_held(event);
        jump_scales(true);
        return true;
    }
    // Ignores the rest of a touch whose swipe has already counted, or that began while he wasn't
    // listening. player_death clears the flag too, so a finger held through a mishap can't make
    // him hop.
    if (!is_pressed_) return true;
    constexpr float swipe = 15;
    const float right = event.x - event.x_start, down = event.y - event.y_start;
    auto way = direction::front;
    // Up and down win over sideways: 20 points down and 40 to the right is a hop back. Within 15
    // points both ways a lifted finger is a tap, which keeps the default, front.
    if (std::abs(down) > swipe) way = down > 0 ? direction::back : direction::front;
    else if (std::abs(right) > swipe) way = right > 0 ? direction::right : direction::left;
    else if (event.phase == touch_phase::moved) return true;

    is_pressed_ = false;
    jump_scales(false);
    // A cancelled touch lets him spring back to his size but doesn't move him.
    if (event.phase != touch_phase::cancelled) jump(way);
    return true;
}

void player::on_key(const std::string& key, bool down) {
    static const std::map<std::string, direction> keys = {
        {"up", direction::front}, {"w", direction::front}, {"down", direction::back}, {"s", direction::back},
        {"left", direction::left}, {"a", direction::left}, {"right", direction::right}, {"d", direction::right}};
    const auto found = keys.find(key);
    if (found == keys.end() || !is_listening_) return;
    // Pressing only squeezes him; the hop comes when the key is let go, as with a tap.
    jump_scales(down);
    if (!down) jump(found->second);
}

// ---- hops ----------------------------------------------------------------------------------------------------------

void player::jump(direction way) {
    const auto [rows, columns, rotation] = hops[static_cast<int>(way)];
    const int row_before = run_.player_row, column_before = column_;
    const engine::point before{x, y};

    run_.is_scrolling = true;
    run_.waits_for_player = false;
    const int column = column_ + columns;
    // On firm ground a sideways hop past the outer column changes neither place nor rotation, yet
    // the rest still runs: he lands on his own square again, with the sound. A rider may hop past
    // it, as his place is found from x.
    if (drift_ != 0 || (column >= 1 && column <= run_.column_count)) {
        figure_->rotation = rotation;
        run_.player_row += rows;
        column_ = column;
        x += float(columns) * run_.cell_width;
    }
    foothold at = look_down();
    const bool is_vain = at.outcome == foothold::blocked;
    // Counts blocked hops in a row; one that isn't blocked sets it back to 0. stuck() comes with
    // the second and with each further one.
    vain_hops_ = is_vain ? vain_hops_ + 1 : 0;
    if (is_vain) {
        run_.player_row = row_before, column_ = column_before;
        // His old x goes along because stand would otherwise put him in the middle of his column.
        at = {.x = before.x};
    }
    // Before player_death, since both reviving and dying start from the row and x he has landed
    // on.
    stand(at);
    glide_from(before);
    if (at.outcome == foothold::drowned) player_death(cause::water);

    const std::string season = run_.def.christmas ? "froggy_christmas_" : "froggy_move_";
    sounds::play_sound(season + (columns != 0 ? "sideways" : "forward"));
    if (vain_hops_ >= 2) stuck();
    else if (way == direction::front && run_.player_row > run_.top_row) advanced();
    else strayed();
}

direction player::way_on() const {
    const auto* lane = world_.lane_at(run_.player_row);
    return lane ? lane->way_on(run_.player_row - lane->lane_count_start, column_) : direction::front;
}

foothold player::look_down() {
    // drift_ still belongs to the place he is leaving. While he rides, x moves and column_
    // doesn't, so the column has to be found again from x.
    if (drift_ != 0) column_ = run_.column_at(x);
    const auto* lane = world_.lane_at(run_.player_row);
    return lane ? lane->land(run_.player_row - lane->lane_count_start, column_, x) : foothold{};
}

void player::stand(const foothold& at) {
    // A foothold without an x of its own centres him on his column.
    x = at.x.value_or(run_.column_x(column_));
    y = run_.row_y(run_.player_row);
    drift_ = at.drift;
    world_.hear_from_player();
    if (at.raft) at.raft->squash();
    if (!at.found) return;
    // Just hidden here, because the found hook is still to be handed it.
    at.found->visible = false;
    lib_pyrrix::StartEmitter("StarPickupEmmiter");
    sounds::play_sound("froggy_pickup_bonus");
    found(*at.found);
}

// He is where he is at once; his picture follows.
void player::glide_from(engine::point before) {
    // The picture starts at the old place as seen from the new one: after a hop from y 300 to 252
    // it begins at +48 and slides to 0. Hits are tested against x, never against the picture.
    figure_->x = before.x - x, figure_->y = before.y - y;
    create_transition("glide", *figure_, {.x = 0, .y = 0, .time = 80, .shape = engine::easings::out_sine});
}

void player::update() {
    skeleton_->update(engine::step_ms / 1000);
    const auto* lane = world_.lane_at(run_.player_row);
    const int row = lane ? run_.player_row - lane->lane_count_start : 0;
    // Drift is positive to the left, as a row's speed is, hence the minus. y is worked out anew in
    // each step because scrolling moves the rows.
    x -= drift_;
    y = run_.row_y(run_.player_row);
    // Without hearts he is still animated and carried by the water, but can't die a second time.
    if (run_.hearts_left == 0) return;

    constexpr float out_of_sight = 40;
    const bool left_behind = run_.is_scrolling && y > run_.screen.y_max + out_of_sight;
    // On a screen 480 points wide the edge is at 240, so a raft takes him out of play beyond 280
    // on either side.
    if (left_behind || std::abs(x) > run_.edge() + out_of_sight) player_death(cause::out_of_screen);
    else if (lane && lane->collision_check(row, x)) player_death(cause::traffic);
}

// ---- mishaps -------------------------------------------------------------------------------------------------------

void player::player_death(cause why) {
    // In the order of cause, whose value is the index; a new cause needs its sound at the same
    // place.
    constexpr const char* sound[] = {"froggy_hitby_car", "froggy_jumpto_water", "froggy_fall_behind"};
    sounds::play_sound(sound[static_cast<int>(why)]);
    is_pressed_ = false;
    is_listening_ = false;
    // The hook has to lower hearts_left before the next line reads it, for nothing in this class
    // does.
    lost_heart();
    if (run_.hearts_left > 0) {
        // Must come before revive, which may switch the scrolling on again.
        if (why == cause::out_of_screen) run_.is_scrolling = false;
        return revive();
    }
    run_.is_scrolling = false;
    show_death(why);
    died();
}

void player::show_death(cause why) {
    // Out of sight there is nothing to show, and he may have been on plain meadow, where lane_at
    // gives null. The other two causes are reported by a lane, which is used below without a test.
    if (why == cause::out_of_screen) return;
    cancel_timer("blink");
    auto& state = *skeleton_->state;
    auto& lane = *world_.lane_at(run_.player_row);
    const int row = run_.player_row - lane.lane_count_start;
    if (why == cause::traffic) {
        lane.spare(row, x);
        state.setAnimationByName(1, "e_car_start");
        state.addAnimationByName(1, "e_car_quicker", true);
        return;
    }
    drift_ = lane.speed(row);                // the water carries him away
    state.setAnimationByName(1, "e_water", true);
    const std::string splash = run_.def.folder + "splash_1";
    items["splash_sprite"] = add_image({.sprite_data = splash + ".json", .image = splash + ".png", .scale = 0.6f},
                                       *this);
    items["splash_sprite"]->to_back();
}

void player::revive() {
    idle_animation();
    jump_to_safety();
    figure_->rotation = 0;
    alpha = 0;
    create_transition("revive_player", *this, {.alpha = 1, .time = 1000, .on_complete = [this] {
        // Ends the scrolling that jump_to_safety began, or that was still going on when he was
        // hit. It starts again with his next hop.
        run_.is_scrolling = false;
        is_listening_ = true;
    }});
}

// High on the screen the field brings him down first.
void player::jump_to_safety() {
    const bool at_edge = std::abs(x) > run_.edge() - run_state::player_half_width;
    // Near the edge he comes back in the middle; elsewhere he keeps the column nearest to where he
    // was.
    column_ = at_edge ? run_.middle_column() : run_.column_at(x);
    // Goes on from safe place to safe place until he stands at least one row height above the
    // lower edge of the screen. The first one is taken in any case, so he never returns to the row
    // of his mishap.
    do run_.player_row = next_safe_row();
    while (run_.row_y(run_.player_row) > run_.screen.y_max - run_state::row_height);
    // Before look_down, which would otherwise take the column from the old x again and undo the
    // choice above.
    drift_ = 0;
    stand(look_down());
    run_.waits_for_player = true;
    if (y < run_.screen.centre().y) run_.is_scrolling = true;
    vain_hops_ = 0;
    strayed();
}

// The free ground before the next lane but one; from a strip of meadow, which has one row, the next strip.
int player::next_safe_row() const {
    const int row = run_.player_row;
    const auto* lane = world_.lane_at(row);
    // From the meadow at the start, rows 1 to 4 all lead to row 5, the first that can belong to a
    // lane.
    if (!lane) return std::max(row + 1, run_state::first_lane_row);
    if (lane->lane_size > 1) return lane->lane_count_end() + 2;
    const auto* next = world_.lane_at(row + 1);
    return next ? next->lane_count_end() + 1 : row + 1;
}

}  // namespace crossy
