/*
 * Lets the player write into sand and rake it smooth, and counts a reward for both. Finger touches
 * and the rake's callback are converted to the sand's coordinates and share begin_stroke() and
 * draw_line(). Where a stroke meets the sand, mark() paints it, hides the hint, throws grains and
 * calls earn(). The desk has to be built before the hint, which takes its place from the sand. A
 * finished finger stroke brings down the rake.
 */
#include "game/minigames/writing/writing_game.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/items/common/effects.hpp"
#include "game/minigames/common/hint_hand.hpp"
#include "game/minigames/writing/letter_row.hpp"
#include "game/minigames/writing/rake.hpp"
#include "game/particles/lib_pyrrix.hpp"

using namespace writing;
using engine::json, engine::point;

namespace {

constexpr auto grains = "sand_grains";
const json& game_table() { return engine::files::data("data/minigames/classroom/writing.json"); }

}  // namespace

// ---- the desk ------------------------------------------------------------------------------------------------------

writing_game::writing_game() {
    const point centre = engine::screen::play_area().centre();
    for (const char* name : {"back", "front", "interface"}) add_layer(name);
    // Both layers get the same origin, the middle of the screen, so places on one also hold on the
    // other.
    for (const char* name : {"back", "front"}) layers[name]->x = centre.x, layers[name]->y = centre.y;
    add_desk();
    add_alphabeth();
    add_leave_button(*layers["interface"], {.room = "scene_classroom", .leaving = [this] {
        hand_over_reward(game_rewards::writing, accumulated_, 0.9);
    }});
    remind();
    on_destroy = [] { end_effect(grains); };
}

void writing_game::add_desk() {
    auto& back = *layers["back"];
    for (const json& part : game_table().at("scene")) {
        const point place{part.at("x"), part.at("y")};
        const std::string name = part.value("part", ""), picture = part.at("image");
        if (name == "rake") {
            add_rake(place);
        } else if (name == "canvas") {
            sand_ = add_item<sand>("sand", back);
            sand_->x = place.x, sand_->y = place.y;
        } else {
            auto& made = back.add<engine::image>("images/minigames/classroom/" + picture + ".png");
            made.x = place.x, made.y = place.y;
        }
    }
    const auto screen = engine::screen::play_area();
    auto& area = add_item<engine::rectangle>("area", back, screen.width(), screen.height());
    // Unseen, but it takes touches on the whole screen: a stroke may begin beside the sand and run
    // into it.
    area.visible = false, area.hit_testable = true;
    area.touch = [this](const engine::touch_event& e) { return on_touch(e); };
}

void writing_game::add_alphabeth() {
    add_item<letter_row>("letters", *layers["front"]).y = game_table().at("carousel").at("y");
}

void writing_game::add_rake(point place) {
    constexpr float out_of_sight = 70;
    auto& front = *layers["front"];
    // The front layer's own offset is taken off, so that the rake starts 70 above the screen's
    // upper edge.
    rake_ = add_item<rake>("rake", front, place, engine::screen::play_area().y_min - front.y - out_of_sight);
    rake_->rakes = [this](bool begins) {
        // The teeth draw, not the finger that holds the rake.
        const point at = sand_->to_local(rake_->teeth());
        if (begins) begin_stroke(at, tool::rake);
        else draw_line(at, tool::rake);
    };
}

// Until something is written one is shown how: an L, in one stroke from the top.
void writing_game::remind() {
    std::vector<point> way;
    for (const point corner : {point{-35, -60}, point{-35, 50}, point{35, 50}})
        way.push_back({sand_->x + corner.x, sand_->y + corner.y});
    add_item<hint_hand>("hand", *layers["front"]).keep_showing(std::move(way), 1500, 4000);
}

// ---- strokes -------------------------------------------------------------------------------------------------------

bool writing_game::on_touch(const engine::touch_event& e) {
    if (!is_held(e)) return true;
    const point at = sand_->to_local({e.x, e.y});
    if (e.phase == engine::touch_phase::began) {
        begin_stroke(at, tool::finger);
    } else if (!is_lifted(e)) {
        // Until the touch is lifted it goes on drawing. A touch that is lifted without the phase
        // `ended` neither closes the groove nor brings the rake, and nor does a mere dot.
        draw_line(at, tool::finger);
    } else if (is_stroke_ && e.phase == engine::touch_phase::ended) {
        sand_->lift(finger_);
        rake_->fall();
    }
    return true;
}

void writing_game::begin_stroke(point at, tool with) {
    finger_ = at;
    is_stroke_ = false;
    // What a single stroke can earn is limited, so the count starts anew here.
    stroke_earned_ = 0;
    sand_->put_down(at);
    if (sand_->is_touched(at, at)) mark(at, with);
}

// A fast finger may be beyond the rim at once.
void writing_game::draw_line(point to, tool with) {
    constexpr float shortest = 5;
    // `finger_` stays where it was on short moves, so slow ones add up: 3 and 3 to the right are
    // drawn as one line of 6.
    if (std::abs(to.x - finger_.x) + std::abs(to.y - finger_.y) < shortest) return;
    const point from = std::exchange(finger_, to);
    is_stroke_ = true;
    // Beside the sand the stroke is set down anew, so that no line leads from its old place when
    // it comes back.
    if (!sand_->is_touched(from, to)) return sand_->put_down(to);
    mark(to, with);
    const char* sound = with == tool::finger ? "write_on_sand_" : "write_rake_raking_";
    sounds::play_full_sound(sound_, sound + std::to_string(engine::random_int(1, 2)));
}

void writing_game::mark(point to, tool with) {
    sand_->draw_line(to, with);
    // Near the rim a stroke may touch the sand while its end lies outside: it is painted and
    // earns, but no grain flies.
    if (sand_->contains(to)) {
        item<hint_hand>("hand")->hide();
        spray(to);
    }
    earn();
}

// The more of them fly, the fewer join them.
void writing_game::spray(point at) {
    // With fewer than 10 particles in the air every mark throws one; with 25 it is every third.
    if (++pieces_ % (lib_pyrrix::CountParticles() / 10 + 1) != 0) return;
    services::lib_particles.preset(grains, services::preset_options{
        .play = true, .x = sand_->x + at.x, .y = sand_->y + at.y, .group = *layers["back"]});
}

void writing_game::earn() {
    // Checked before adding, so the last part may pass the limit by up to 0.01.
    if (stroke_earned_ >= 0.02) return;
    // The time since the last part counts: 1 second gives 0.002. Up to 50 ms give the least,
    // 0.0001, and from 5 seconds on it stays at 0.01.
    const double now = engine::clock::game_ms(), earned = std::clamp((now - last_earned_) / 500'000, 0.0001, 0.01);
    stroke_earned_ += earned, accumulated_ += earned * weight_;
    // Parts lose worth slowly: after 1000 of them the weight is about 0.61.
    weight_ *= 0.9995;
    last_earned_ = now;
    hand_over_reward(game_rewards::writing, accumulated_, 0.9);
}

// What the graphics card had may be lost meanwhile.
void writing_game::on_application_event(std::string_view kind) {
    if (kind == "resume" && tavrin_settings.targetPlatform != "itunes") sand_->smooth();
}
