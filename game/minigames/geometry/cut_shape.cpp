/*
 * Leads the player through cutting out a solid: the sheet falls, the scissors take their place
 * before a line of dots, and touches near the next dot send them on. Touches run ahead of the
 * scissors: cut_at() advances next_dot_ at once, while the scissors work through their queue and
 * report through caught_up, which alone moves on to the next line. When line_ has passed the last
 * path, a tap on the net calls fold(), which swaps the sheet for the solid. fold() may also come
 * earlier, when lines are still uncut.
 */
#include "game/minigames/geometry/cut_shape.hpp"

#include <cmath>

#include "engine/display/shapes.hpp"
#include "engine/held_touch.hpp"
#include "engine/stage.hpp"
#include "game/frame/heading.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/minigames/geometry/solid_picture.hpp"
#include "game/ui/ui_effects.hpp"

namespace geometry {

namespace easings = engine::easings;
using engine::point, engine::touch_phase;

namespace {

constexpr point middle{engine::content_width / 2, engine::content_height / 2};

// Before the first dot, on its line.
point lead_in(const std::vector<point>& dots) {
    // Mirrors the second dot in the first: dots at (100, 50) and (110, 50) give (90, 50). Each
    // path therefore needs at least two dots.
    return {2 * dots[0].x - dots[1].x, 2 * dots[0].y - dots[1].y};
}
float lead_in_heading(const std::vector<point>& dots) {
    return heading_of({dots[1].x - dots[0].x, dots[1].y - dots[0].y});
}

// Where the scissors come from: off the screen, on the line that leads through `to`.
point off_screen(point to, float degrees) {
    constexpr float away = 100;
    const auto screen = engine::screen::play_area();
    const point back = heading(degrees + 180);
    const auto way_out = [](float from, float step, float low, float high) {
        // Measures the way along the line until this axis is 100 beyond the edge. From x = 100
        // with the left edge at 0 and a step of -0.5 that is (100 + 100) / 0.5 = 400. A step of 0
        // gives infinity, so the other axis decides.
        return ((step < 0 ? from - low : high - from) + away) / std::abs(step);
    };
    // Being out on one axis is enough, hence the shorter of the two ways.
    const float way = std::min(way_out(to.x, back.x, screen.x_min, screen.x_max),
                               way_out(to.y, back.y, screen.y_min, screen.y_max));
    return {to.x + way * back.x, to.y + way * back.y};
}

}  // namespace

cut_shape::cut_shape(int solid, int color) : solid(solid), color(color), def_(definitions::solid_of(solid)) {
    add_papers();
    sheet_ = add_item<sheet>("sheet", *this, def_, color);
    add_scissors();
    add_faces();
    hand_ = add_item<hint_hand>("hand", *this);
    enter();
}

void cut_shape::add_papers() {
    papers_ = add_item<side_papers>("papers", *this);
    // The sheet and the scissors are made after the papers, so this may run only once the
    // constructor has got past both.
    papers_->chosen = [this](int chosen) {
        color = chosen;
        sheet_->take_color(color);
        sheet_->puff();
        scissors_->snippets = definitions::paper_of(color).dots;
    };
}

void cut_shape::add_scissors() {
    auto& area = add_item<engine::rectangle>("touch", *this, 360, 280);
    area.x = middle.x, area.y = middle.y;
    // Not drawn, yet still found by touches.
    area.visible = false, area.hit_testable = true;
    area.touch = [this](const engine::touch_event& e) { return touch_sheet(e); };

    // The start lies on the extension of the first line, so the scissors fly in already facing the
    // way they will cut.
    const float way = lead_in_heading(dots());
    const point start = off_screen(lead_in(dots()), way);
    scissors_ = add_item<scissors>("scissors", *this);
    scissors_->x = start.x, scissors_->y = start.y;
    scissors_->look(way);
    scissors_->snippets = definitions::paper_of(color).dots;
    scissors_->caught_up = [this] {
        // The finger may be dots ahead, so next_dot_, not the dot just cut, tells whether the line
        // is finished. If it isn't, the scissors turn to where the finger has to go next.
        if (next_dot_ == dots().size()) next_line();
        else scissors_->turn_to(dots()[next_dot_]);
    };
}

// What the last tap has to hit.
void cut_shape::add_faces() {
    auto& faces = add_group("faces");
    faces.x = def_.middle.x, faces.y = def_.middle.y;
    for (const auto& corners : def_.areas) {
        auto& face = faces.add<engine::polygon>(corners);
        face.visible = false, face.hit_testable = true;
    }
    faces.touch = [this](const engine::touch_event& e) {
        // Once line_ equals the number of paths, dots() has nothing to return; from here on only
        // taps on the net count.
        const bool is_cut = line_ == def_.paths.size();
        if (is_cut && !is_folded_ && e.phase == touch_phase::began) fold();
        return is_cut;
    };
}

// The sheet falls onto the desk; once the papers lie beside it, the first dots appear.
void cut_shape::enter() {
    sheet_->y -= 200;
    create_transition("sheet", *sheet_, {.y = def_.middle.y, .shape = easings::out_sine, .on_complete = [this] {
        ui_effects::bounce(*sheet_, {.times = {200, 150, 100}, .scales_x = {1.02f, 0.99f, 1},
                                     .scales_y = {0.98f, 1.01f, 1}});
    }});
    // fold() cancels this timer by its name, so that no line opens on a sheet that is already
    // being folded.
    create_timer("first_line", 1900, [this] { open_line(); });
}

// ---- cutting -------------------------------------------------------------------------------------------------------

void cut_shape::open_line() {
    sheet_->show_dots(line_);
    const point start = lead_in(dots());
    const float way = lead_in_heading(dots()), length = distance({scissors_->x, scissors_->y}, start);
    if (line_ > 0)
        return scissors_->go_to(start, way, {.time = 200 + 3 * length, .delay = 250,
                                             .on_complete = [this] { let_cut(); }});
    // They arrive with the last dot, and show what they can do.
    const double time = 200 + length;
    // The longer the way, the earlier they set out: with 10 dots and a way of 300 the time is 500
    // and the delay 1150 - 125 = 1025. The bound keeps the delay from turning negative on a long
    // way with few dots.
    scissors_->go_to(start, way, {.time = time, .delay = std::max(0.0, double(dots().size()) * 100 + 150 - time / 4),
                                  .shape = easings::out_sine, .on_complete = [this] {
        let_cut();
        scissors_->snip();
    }});
}

// Whoever waits is shown the way.
void cut_shape::let_cut() {
    is_open_ = true;
    create_timer("show_way", 3000, [this] {
        if (engine::touch::untouched_ms() == 0) return;  // he is cutting
        std::vector<point> way{{scissors_->x, scissors_->y}};
        const auto next = dots().begin() + std::ptrdiff_t(next_dot_);
        // Shows at most five dots, fewer near the end of the line, so that the range stays inside
        // the path.
        way.insert(way.end(), next, next + std::min<std::ptrdiff_t>(5, dots().end() - next));
        hand_->show(way, 1000);
    }, 0);
}

void cut_shape::close_line() {
    is_open_ = false;
    cancel_timer("show_way");
    hand_->hide();
}

// A quick finger is far from where it was, and yet has passed all that lies between.
bool cut_shape::touch_sheet(const engine::touch_event& e) {
    constexpr float step = 5;
    const point to{e.x, e.y}, from = e.phase == touch_phase::began ? to : finger_.value_or(to);
    // Points at most 5 apart are tried, well within the reach of 15, so no dot on the way is
    // jumped over. A move of 23 gives 5 steps: four points between, 4.6 apart, and then the end
    // itself. Without movement only the end is tried.
    const float steps = std::ceil(distance(from, to) / step);
    for (float i = 1; i < steps; ++i)
        cut_at({from.x + (to.x - from.x) * i / steps, from.y + (to.y - from.y) * i / steps});
    cut_at(to);
    finger_ = to;
    // The next touch must not be joined to this one by a line across the sheet.
    if (is_lifted(e)) finger_.reset();
    return true;
}

void cut_shape::cut_at(point finger) {
    constexpr float reach = 15;
    // Besides the time before the scissors arrive, this covers the time after the last dot, when
    // next_dot_ is past the end and must not be used as an index.
    if (!is_open_) return;
    const point next = dots()[next_dot_];
    if (distance(next, finger) >= reach) return;
    close_line();
    sheet_->fill_dot(line_, next_dot_);
    // After the last dot the line stays closed until the scissors have caught up and the next one
    // opens. The count is raised before cut_to(), because caught_up judges by it.
    if (++next_dot_ < dots().size()) let_cut();
    scissors_->cut_to(next);
}

void cut_shape::next_line() {
    // The piece belongs to the line just cut, so it goes before line_ is raised.
    sheet_->cut_off(line_);
    next_dot_ = 0;
    if (++line_ < def_.paths.size()) open_line();
    else wait_for_tap();
}

void cut_shape::wait_for_tap() {
    scissors_->leave(500);
    create_timer("finish_hint", 4000, [this] {
        ui_effects::bounce(*sheet_, {.times = {150, 130, 110, 90}, .scales = {1.1f, 0.95f, 1.05f, 1}});
        hand_->show({def_.middle, def_.middle}, 200);
    }, 0);
}

// ---- the solid -----------------------------------------------------------------------------------------------------

void cut_shape::fold(bool skipped) {
    // Set first, so that a second tap or the skip button can't fold again.
    is_folded_ = true;
    papers_->touchable = false;
    // The listener reads solid and color here; the papers were locked just before, so the colour
    // can't be changed by them afterwards.
    folding();
    close_line();
    cancel_timer("finish_hint");
    cancel_timer("first_line");
    // Only a fold before the last cut gets here; otherwise the scissors were sent off by
    // wait_for_tap() and no dots are left to hide.
    if (line_ < def_.paths.size()) {
        scissors_->leave();
        sheet_->hide_dots(line_, 5);
    }
    sounds::play_sound("geometry_object_complete");
    // The hint's bounce scales the sheet too and would work against the shrinking.
    engine::cancel_transitions(*sheet_, "bounce");
    create_transition("sheet", *sheet_, {.x_scale = 0.5f, .y_scale = 0.5f, .time = 200, .shape = easings::in_sine,
                                         .on_complete = [this, skipped] { show_solid(skipped); }});
}

void cut_shape::show_solid(bool skipped) {
    sheet_->visible = false;
    auto& made = add_group("final_shape");
    made.x = middle.x, made.y = middle.y;
    add_solid_layer(made, solid, "shadow", 1.2f);
    made.add<solid_picture>(solid, color, 1.2f);
    // Takes over at the half size to which the sheet has just shrunk, so the change looks like one
    // movement.
    made.set_scale(0.5f);
    create_transition("final_shape", made, {.x_scale = 1, .y_scale = 1, .shape = easings::out_elastic});
    create_timer("folded", skipped ? 500 : 2000, [this] { folded(); });
    if (!skipped) play_effect("big_stars", middle);
}

}  // namespace geometry
