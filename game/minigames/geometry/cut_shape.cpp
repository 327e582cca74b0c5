#include "game/minigames/geometry/cut_shape.hpp"

#include <cmath>
#include <numbers>

#include "engine/display/shapes.hpp"
#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/services.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/geometry/solid_picture.hpp"
#include "game/ui/ui_effects.hpp"

namespace geometry {

namespace easings = engine::easings;
using engine::point, engine::touch_phase;

namespace {

constexpr point middle{engine::content_width / 2, engine::content_height / 2};

std::string piece(const std::string& name) { return dirs_def::geometry + "shapes_2d/" + name + ".png"; }

// Before the first dot, on its line.
point lead_in(const std::vector<point>& dots) {
    return {2 * dots[0].x - dots[1].x, 2 * dots[0].y - dots[1].y};
}

// Where they come from: off the screen, on the line that leads through `to`.
point off_screen(point to, float heading) {
    constexpr float away = 100;
    const auto screen = engine::screen::play_area();
    const float angle = heading * std::numbers::pi_v<float> / 180;
    const point back{-std::cos(angle), -std::sin(angle)};
    const auto way_out = [](float from, float step, float low, float high) {
        return ((step < 0 ? from - low : high - from) + away) / std::abs(step);
    };
    const float way = std::min(way_out(to.x, back.x, screen.x_min, screen.x_max),
                               way_out(to.y, back.y, screen.y_min, screen.y_max));
    return {to.x + way * back.x, to.y + way * back.y};
}

}  // namespace

cut_shape::cut_shape(int solid, int color) : solid(solid), color(color), def_(definitions::solid_of(solid)) {
    for (const char* name : {"back", "trims", "dots", "front"}) add_layer(name);
    add_papers();
    add_sheet();
    add_dots();
    add_scissors();
    add_faces();
    recolor();
    enter();
}

// ---- what it is made of --------------------------------------------------------------------------------------------

void cut_shape::add_papers() {
    const auto screen = engine::screen::play_area();
    const auto& papers = definitions::get().papers;
    constexpr float above = 70;
    const float apart = (screen.height() - above) / float(papers.size());
    for (int number = 1; number <= int(papers.size()); ++number) {
        const float side = number % 2 ? -1 : 1;
        auto& paper = add_item<engine::image>("paper_" + std::to_string(number), *layers["back"],
                                              dirs_def::geometry + "side_paper_" + papers[number - 1].name + ".png");
        paper.x = -23 + 2 * side, paper.y = screen.y_min + above + float(number) * apart;
        paper.rotation = 3 * side;
        paper.set_scale(0.0001f);
        paper.touch = [this, &paper, number](const engine::touch_event& e) { return touch_paper(paper, number, e); };
    }
}

void cut_shape::add_sheet() {
    auto& sheet = *layers["trims"];
    sheet.x = def_.middle.x, sheet.y = def_.middle.y;
    for (std::size_t i = 0; i < def_.trims.size(); ++i)
        add_item<engine::image>("trim_" + std::to_string(i), sheet, piece(def_.trims[i]));
    auto& net = add_item<engine::image>("net", sheet, piece(def_.net));
    net.alpha = 0.2f, net.blend = engine::blend_mode::multiply;
    puffs_ = add_item<colour_puffs>("puffs", sheet);
}

engine::image& cut_shape::dot(std::size_t path, std::size_t number) const {
    return *item<engine::image>("dot_" + std::to_string(path) + "_" + std::to_string(number));
}

void cut_shape::add_dots() {
    constexpr float size = 8.4f;
    for (std::size_t path = 0; path < def_.paths.size(); ++path)
        for (std::size_t i = 0; i < def_.paths[path].size(); ++i) {
            auto& made = add_item<engine::image>("dot_" + std::to_string(path) + "_" + std::to_string(i),
                                                 *layers["dots"], piece("spot"), size, size);
            made.x = def_.paths[path][i].x, made.y = def_.paths[path][i].y;
            made.alpha = 0;
        }
}

void cut_shape::add_scissors() {
    auto& front = *layers["front"];
    auto& area = add_item<engine::rectangle>("touch", front, 360, 280);
    area.x = middle.x, area.y = middle.y;
    area.visible = false, area.hit_testable = true;
    area.touch = [this](const engine::touch_event& e) { return touch_sheet(e); };

    const float way = heading(dots()[0], dots()[1]);
    const point start = off_screen(lead_in(dots()), way);
    scissors_ = add_item<scissors>("scissors", front);
    scissors_->x = start.x, scissors_->y = start.y;
    scissors_->look(way);
    scissors_->caught_up = [this] {
        if (next_dot_ == dots().size()) return next_path();
        scissors_->turn_to(dots()[next_dot_]);
    };
}

// What the last tap has to hit.
void cut_shape::add_faces() {
    auto& faces = add_group("faces", "front");
    faces.x = def_.middle.x, faces.y = def_.middle.y;
    for (const auto& corners : def_.areas) {
        auto& face = faces.add<engine::polygon>(corners);
        face.visible = false, face.hit_testable = true;
    }
    faces.touch = [this](const engine::touch_event& e) {
        if (is_cut_ && !is_folded_ && e.phase == touch_phase::began) fold();
        return is_cut_;
    };
    hand_ = add_item<hint_hand>("hand", *layers["front"]);
}

// The sheet falls onto the desk, the papers pop up beside it, and the first dots appear.
void cut_shape::enter() {
    auto& sheet = *layers["trims"];
    sheet.y -= 200;
    create_transition("sheet", sheet, {.y = def_.middle.y, .shape = easings::out_sine, .on_complete = [&sheet] {
        ui_effects::bounce(sheet, {.times = {200, 150, 100}, .scales_x = {1.02f, 0.99f, 1},
                                   .scales_y = {0.98f, 1.01f, 1}});
    }});
    const int papers = int(definitions::get().papers.size());
    for (int number = 1; number <= papers; ++number) {
        const std::string name = "paper_" + std::to_string(number);
        create_timer(name, 750 + (number - 1) * 150, [paper = item(name)] {
            sounds::play_sound("geometry_switch_paper");
            ui_effects::bounce(*paper, {.times = {150, 100, 80}, .scales = {1.05f, 0.95f, 1}});
        });
    }
    create_timer("first_step", 1900, [this] { open_path(); });
}

// ---- colours -------------------------------------------------------------------------------------------------------

bool cut_shape::touch_paper(engine::image& paper, int number, const engine::touch_event& e) {
    if (e.phase != touch_phase::began || is_folded_) return true;
    color = number;
    recolor();
    puff();
    ui_effects::bounce(paper, {.times = {80, 100, 80}, .scales = {0.9f, 1.05f, 1}});
    sounds::play_sound("geometry_switch_paper");
    return true;
}

void cut_shape::recolor() {
    const auto& paper = definitions::paper_of(color);
    for (std::size_t i = 0; i < def_.trims.size(); ++i)
        item<engine::image>("trim_" + std::to_string(i))->tint = paper.sheet;
    item<engine::image>("net")->tint = paper.dots;
    for (std::size_t i = 0; i < next_dot_; ++i) dot(path_, i).tint = paper.dots;
    scissors_->snippets = paper.dots;
}

void cut_shape::puff() {
    for (std::size_t i = 0; i < def_.trims.size() - path_; ++i) {
        const auto& trim = *item<engine::image>("trim_" + std::to_string(i));
        puffs_->rise(def_.puffs[i], {trim.w, trim.h}, definitions::paper_of(color).dots);
    }
}

// ---- cutting -------------------------------------------------------------------------------------------------------

void cut_shape::open_path() {
    show_dots();
    const point start = lead_in(dots());
    const float way = heading(dots()[0], dots()[1]), length = distance({scissors_->x, scissors_->y}, start);
    if (path_ > 0)
        return scissors_->go_to(start, way, {.time = 200 + 3 * length, .delay = 250, .on_complete = [this] { let_cut(); }});
    // They arrive with the last dot, and show what they can do.
    const double time = 200 + length;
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
        std::vector<point> way{{scissors_->x, scissors_->y}};
        const auto next = dots().begin() + std::ptrdiff_t(next_dot_);
        way.insert(way.end(), next, next + std::min<std::ptrdiff_t>(5, dots().end() - next));
        hand_->show(way, 1000);
    }, 0);
}

// One after the other, each higher than the last.
void cut_shape::show_dots() {
    for (std::size_t i = 0; i < dots().size(); ++i)
        engine::start_transition(dot(path_, i), {.alpha = 1, .time = 250, .delay = double(i) * 100,
                                                 .shape = easings::out_sine, .on_start = [i] {
            sounds::setPitch(sounds::play_sound("geometry_show_dot"), 1 + float(i + 1) / 15);
        }});
}

void cut_shape::hide_dots(double apart) {
    for (std::size_t i = 0; i < dots().size(); ++i) {
        engine::cancel_transitions(dot(path_, i));
        engine::start_transition(dot(path_, i), {.alpha = 0, .time = 150, .delay = double(i) * apart,
                                                 .shape = easings::out_sine});
    }
}

bool cut_shape::touch_sheet(const engine::touch_event& e) {
    constexpr float reach = 15;
    if (!is_open_) return true;
    const auto near = std::ranges::find_if(dots(), [&e](point dot) { return distance(dot, {e.x, e.y}) < reach; });
    if (near != dots().begin() + std::ptrdiff_t(next_dot_) || near == dots().end()) return true;
    dot(path_, next_dot_).tint = definitions::paper_of(color).dots;
    hand_->hide();
    if (++next_dot_ < dots().size()) let_cut();
    else close_path();
    scissors_->cut_to(*near);
    return true;
}

void cut_shape::close_path() {
    is_open_ = false;
    cancel_timer("show_way");
}

void cut_shape::next_path() {
    hide_dots(25);
    cut_off_trim();
    next_dot_ = 0;
    if (++path_ < def_.paths.size()) open_path();
    else wait_for_tap();
}

// It flies away from the middle, to the side on which it lay.
void cut_shape::cut_off_trim() {
    constexpr float away = 500;
    point centre{};
    for (const point each : dots()) {
        centre.x += (each.x - def_.middle.x) / float(dots().size());
        centre.y += (each.y - def_.middle.y) / float(dots().size());
    }
    const float length = std::max(1.0f, distance({}, centre));
    auto& trim = *item("trim_" + std::to_string(trim_of(path_)));
    sounds::play_sound("geometry_paper_away");
    engine::start_transition(trim, {.x = away * centre.x / length, .y = away * centre.y / length, .time = 1000,
                                    .shape = easings::in_sine, .on_complete = [&trim] { trim.visible = false; }});
    ui_effects::bounce(trim, {.times = {250, 750}, .scales = {1.1f, 0.9f}});
}

void cut_shape::wait_for_tap() {
    is_cut_ = true;
    scissors_->leave(500);
    create_timer("finish_hint", 4000, [this] {
        ui_effects::bounce(*layers["trims"], {.times = {150, 130, 110, 90}, .scales = {1.1f, 0.95f, 1.05f, 1}});
        hand_->show({def_.middle, def_.middle}, 200);
    }, 0);
}

// ---- the solid -----------------------------------------------------------------------------------------------------

void cut_shape::fold(bool skipped) {
    is_folded_ = true;
    folding();
    close_path();
    hand_->hide();
    cancel_timer("finish_hint");
    cancel_timer("first_step");
    if (!is_cut_) {
        scissors_->leave();
        hide_dots(5);
    }
    sounds::play_sound("geometry_object_complete");

    auto& made = add_group("final_shape", "front");
    made.x = middle.x, made.y = middle.y;
    add_solid_layer(made, solid, "shadow", 1.2f);
    made.add<solid_picture>(solid, color, 1.2f);
    made.visible = false;
    auto& sheet = *layers["trims"];
    create_transition("sheet", sheet, {.x_scale = 0.5f, .y_scale = 0.5f, .time = 200, .shape = easings::in_sine,
                                       .on_complete = [this, skipped, &sheet, &made] {
        if (!skipped)
            services::lib_particles.preset("big_stars", services::preset_options{.play = true, .x = middle.x,
                                                                                 .y = middle.y});
        sheet.visible = false;
        made.visible = true;
        made.set_scale(0.5f);
        create_transition("final_shape", made, {.x_scale = 1, .y_scale = 1, .shape = easings::out_elastic});
        create_timer("folded", skipped ? 500 : 2000, [this] { folded(); });
    }});
}

void cut_shape::put_papers_away() {
    for (int number = 1; auto* paper = item("paper_" + std::to_string(number)); ++number)
        create_transition("paper_" + std::to_string(number), *paper,
                          {.x = paper->x - 200, .time = 400, .delay = (number - 1) * 25.0, .shape = easings::out_sine});
}

}  // namespace geometry
