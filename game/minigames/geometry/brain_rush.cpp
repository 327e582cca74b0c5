#include "game/minigames/geometry/brain_rush.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/display/screen_cover.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/effects.hpp"
#include "game/minigames/common/hint_hand.hpp"
#include "game/minigames/geometry/definitions.hpp"

namespace geometry {

namespace easings = engine::easings;
using engine::touch_phase;

namespace {

constexpr float track_y = engine::content_height / 2, solid_scale = 0.672f;
constexpr auto understood = "shapes_hold_understood";  // in the player's progress

float player_x() { return engine::screen::play_area().x_max - 100; }

}  // namespace

brain_rush::brain_rush() {
    for (const char* name : {"back", "shapes", "front", "effects", "interface"}) add_layer(name);
    add_space();
}

void brain_rush::add_space() {
    const auto screen = engine::screen::play_area();
    auto& back = *layers["back"];
    auto& space = add_item<engine::image>("space", back, dirs_def::geometry + "bg_space.png");
    space.x = screen.centre().x, space.y = track_y;
    auto& planets = add_group("planets", "back");
    for (const image_def& each : definitions::get().planets) add_image(each, planets);
    const std::string lane = dirs_def::geometry + "space_track_add.png";
    auto& track = add_item<engine::image>("track", back, lane, screen.width(), 80);
    track.x = screen.centre().x, track.y = track_y;
    track.blend = engine::blend_mode::add, track.alpha = 0.3f;
}

void brain_rush::prepare(int solid, int color, int best_score) {
    const auto& def = definitions::get();
    solids_ = {solid, utils::different_random(int(def.solids.size()), solid)};
    color_ = color, second_color_ = utils::different_random(int(def.papers.size()), color);
    record_.score = best_before_ = best_score;

    // It stays where it was folded while the run slides up behind it.
    player_ = add_item<solid_picture>("player", *layers["front"], solid, color, solid_scale);
    const auto centre = player_->parent()->to_local(engine::screen::play_area().centre());
    constexpr float folded = 1.2f / solid_scale;
    player_->x = centre.x, player_->y = centre.y;
    player_->set_scale(folded);
    create_transition("player", *player_, {.y = track_y, .x_scale = 1, .y_scale = 1, .shape = easings::out_sine});
}

void brain_rush::start() {
    create_transition("player", *player_, {.x = player_x(), .shape = easings::out_sine});
    auto& interface = *layers["interface"];
    hearts_ = add_item<hearts>("hearts", interface, hearts_left_);
    medal_ = add_item<running_score>("medal", interface, record_);

    auto& area = add_item<screen_cover>("touch", *layers["front"]);
    area.visible = false, area.hit_testable = true;
    area.touch = [this](const engine::touch_event& e) { return touch_space(e); };
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { step(); });
    if (lib_database::get_stats_data(understood) == true) return;
    hand_ = add_item<hint_hand>("hand", *layers["front"]);
    hand_->pressed = [this](bool down) {
        hand_holds_ = down;
        reshape();
    };
    lessons_ = 3;
}

void brain_rush::stop() { engine::events::stop_each_frame(*this, engine::events::moment::enter_frame); }

void brain_rush::continue_playing() {
    hearts_->refresh(hearts_left_ = 1);
    holds_ = false;                              // also when a finger is still down
    reshape();
}

// ---- the finger ----------------------------------------------------------------------------------------------------

bool brain_rush::touch_space(const engine::touch_event& e) {
    if (!is_held(e) || e.phase == touch_phase::moved || hearts_left_ == 0) return true;
    holds_ = e.phase == touch_phase::began;
    is_played_ |= holds_;
    reshape();
    return true;
}

// To those who have never met a solid of the second form themselves. The hand holds until that has passed, early enough
// to join in.
void brain_rush::show_how(arriving& next) {
    constexpr double appears = 400, early = 1100, passes = 500;
    const double comes_in = way_to(next) / speed_ * engine::step_ms;
    if (lessons_ == 0 || holds_ || next.kind != second || next.is_shown) return;
    if (comes_in < appears || comes_in > appears + early) return;
    next.is_shown = true;
    --lessons_;
    const engine::point foot{player_x(), track_y + 35};
    hand_->show({foot, foot}, comes_in - appears + passes);
}

// Who only copies the hand hasn't understood yet.
void brain_rush::learn_from(const arriving& met) {
    constexpr int enough = 3;                    // in a row
    if (!hand_) return;
    hand_->make_way();
    if (met.is_shown || ++held_alone_ < enough) return;
    lessons_ = 0;
    hand_ = nullptr;
    lib_database::set_stats_data(understood, true);
}

// As long as a finger is down, the player's or that of the hand, it has the second form.
void brain_rush::reshape() {
    const kind_of_solid form = holds_ || hand_holds_ ? second : own;
    if (form != form_) sounds::play_sound(form == second ? "geometry_game_hold" : "geometry_game_letgo");
    form_ = form;
    player_->show(solids_[form], color_);
}

// ---- every step ----------------------------------------------------------------------------------------------------

void brain_rush::step() {
    drift();
    if (hearts_left_ == 0 || hearts_->is_losing()) return;
    move_solids();
    spawn_when_due();
}

void brain_rush::drift() {
    constexpr float speed = 0.1f, beyond = 50;
    const auto screen = engine::screen::play_area();
    for (const auto& planet : groups["planets"]->children()) {
        planet->x -= speed;
        if (planet->x < screen.x_min - beyond) planet->x = screen.x_max + beyond;
    }
}

void brain_rush::move_solids() {
    for (arriving& each : track_) each.picture->x += speed_;
    constexpr float beyond = 60;
    // The oldest is the first to meet the player's, and the first to leave the screen.
    const auto next = std::ranges::find_if(track_, [](const arriving& each) { return !each.has_met; });
    if (next != track_.end()) show_how(*next);
    if (next != track_.end() && way_to(*next) < 0) {
        next->has_met = true;
        if (next->kind == form_) match(*next);
        else miss();
    }
    if (!track_.empty() && track_.front().has_met &&
        track_.front().picture->x > engine::screen::play_area().x_max + beyond) {
        recycle(track_.front());
        track_.erase(track_.begin());
    }
}

// Points until it meets the player's.
float brain_rush::way_to(const arriving& each) const {
    const auto width = [this](kind_of_solid kind) { return definitions::solid_of(solids_[kind]).collision_width; };
    return player_->x - each.picture->x - (width(own) + width(each.kind)) / 2;
}

void brain_rush::match(const arriving& met) {
    sounds::play_sound("geometry_game_hit");
    const bool by_the_hand = met.kind == second && !holds_;
    if (met.kind == second && holds_) learn_from(met);
    if (!is_played_ || by_the_hand) return play_effect("small_stars", player_->to_content({}));
    medal_->add_score(1);
    scored();
    const bool beats_record = score() == best_before_ + 1 && score() > 1;
    play_effect(beats_record ? "big_stars" : "small_stars", player_->to_content({}));
}

void brain_rush::miss() {
    sounds::play_sound("geometry_game_fail");
    ++hearts_lost_;
    hearts_->lose(--hearts_left_);
    flash();
    clean_stage();
    if (hand_) lessons_ = 2;
    held_alone_ = 0;
    if (hearts_left_ == 0) died();
}

// One soft glow: quick, bright flashes can harm children who are sensitive to light.
void brain_rush::flash() {
    auto& light = add_item<screen_cover>("flash", *layers["effects"]);
    light.blend = engine::blend_mode::add, light.alpha = 0;
    engine::start_transition(light, {.alpha = 0.25f, .time = 600, .shape = easings::continuous_loop});
}

void brain_rush::clean_stage() {
    for (const arriving& each : track_) {
        services::lib_particles.preset("big_dust_particles", services::preset_options{
            .play = true, .x = each.picture->x, .y = each.picture->y, .group = layers["shapes"]});
        recycle(each);
    }
    track_.clear();
}

// ---- who comes next ------------------------------------------------------------------------------------------------

// The more have come, the faster and closer they follow.
void brain_rush::spawn_when_due() {
    const float border = engine::screen::play_area().x_min, count = float(spawned_), rise = std::pow(count, 0.9f);
    if (!track_.empty() && track_.back().picture->x <= border + 60) return;
    const float gap = std::max(75.0f, 300 - 2 * rise - std::min(2 * count, 100.0f));
    spawn_new_shape(border - 60 - (track_.empty() ? 0 : gap));
}

// Never more than four of a kind in a row.
brain_rush::kind_of_solid brain_rush::next_kind() {
    const bool repeat = engine::random_int(1, 100) > 50 + streak_ * streak_ * streak_;
    streak_ = repeat ? streak_ + 1 : 1;
    return last_kind_ = repeat ? last_kind_ : last_kind_ == own ? second : own;
}

void brain_rush::spawn_new_shape(float x) {
    const kind_of_solid kind = next_kind();
    auto& spare = spare_[kind];
    auto& layer = *layers["shapes"];
    if (spare.empty()) spare.emplace_back(layer.add<solid_picture>(solids_[kind], second_color_, solid_scale));
    solid_picture& made = *spare.back();
    spare.pop_back();
    made.x = x, made.y = track_y;
    made.visible = true;
    made.to_front();
    track_.push_back({made, kind});

    const float count = float(++spawned_);
    speed_ = std::min(2 + 0.02f * std::pow(count, 0.9f) + std::min(count / 10, 1.0f), 5.0f);
}

void brain_rush::recycle(const arriving& gone) {
    gone.picture->visible = false;
    spare_[gone.kind].push_back(gone.picture);
}

}  // namespace geometry
