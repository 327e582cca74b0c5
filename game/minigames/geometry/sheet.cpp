/*
 * Draws the paper as trims with a faint net and lines of dots, and animates its cutting. For a
 * line, show_dots brings in the dots, fill_dot marks them one at a time, and cut_off sends a trim
 * away and hides the dots. The count trims_ falls with each cut, and puff uses it to skip the
 * pieces that have gone. The colour is kept in paper_, so dots filled later match the sheet.
 */
#include "game/minigames/geometry/sheet.hpp"

#include <cmath>

#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/ui/ui_effects.hpp"

namespace geometry {

namespace easings = engine::easings;

namespace {
std::string piece(const std::string& name) { return dirs_def::geometry + "shapes_2d/" + name + ".png"; }
}  // namespace

sheet::sheet(const definitions::solid& solid, int color) : solid_(solid), trims_(solid.trims.size()) {
    x = solid.middle.x, y = solid.middle.y;
    for (std::size_t i = 0; i < trims_; ++i)
        add_item<engine::image>("trim_" + std::to_string(i), *this, piece(solid.trims[i]));
    auto& net = add_item<engine::image>("net", *this, piece(solid.net));
    net.alpha = 0.2f, net.blend = engine::blend_mode::multiply;
    puffs_ = add_item<colour_puffs>("puffs", *this);
    add_dots();
    // Comes last, since it tints the trims and the net, which must exist by then.
    take_color(color);
}

// ---- colours -------------------------------------------------------------------------------------------------------

void sheet::take_color(int color) {
    paper_ = &definitions::paper_of(color);
    // Runs over all trims, not just those left, so a piece that is still flying away changes
    // colour too.
    for (std::size_t i = 0; i < solid_.trims.size(); ++i) trim(i).tint = paper_->sheet;
    item<engine::image>("net")->tint = paper_->dots;
    for (const auto& dot : filled_) dot->tint = paper_->dots;
}

void sheet::puff() {
    for (std::size_t i = 0; i < trims_; ++i) puffs_->rise(solid_.puffs[i], {trim(i).w, trim(i).h}, paper_->dots);
}

// ---- dots ----------------------------------------------------------------------------------------------------------

void sheet::add_dots() {
    constexpr float size = 8.4f;
    for (std::size_t line = 0; line < solid_.paths.size(); ++line)
        for (std::size_t i = 0; i < solid_.paths[line].size(); ++i) {
            auto& made = add_item<engine::image>("dot_" + std::to_string(line) + "_" + std::to_string(i), *this,
                                                 piece("spot"), size, size);
            // Paths and middle share one system of coordinates; taking the middle away makes the
            // dot local to the sheet. With the middle at x 400, a dot at 430 gets 30.
            made.x = solid_.paths[line][i].x - x, made.y = solid_.paths[line][i].y - y;
            made.alpha = 0;
        }
}

engine::image& sheet::dot(std::size_t line, std::size_t number) const {
    return *item<engine::image>("dot_" + std::to_string(line) + "_" + std::to_string(number));
}

// One after the other, each higher than the last.
void sheet::show_dots(std::size_t line) {
    for (std::size_t i = 0; i < solid_.paths[line].size(); ++i)
        engine::start_transition(dot(line, i), {.name = "show", .alpha = 1, .time = 250, .delay = double(i) * 100,
                                                .shape = easings::out_sine, .on_start = [i] {
            // The first dot sounds at pitch 16/15, the fifth at 20/15.
            sounds::setPitch(sounds::play_sound("geometry_show_dot"), 1 + float(i + 1) / 15);
        }});
}

void sheet::fill_dot(std::size_t line, std::size_t number) {
    filled_.emplace_back(dot(line, number));
    filled_.back()->tint = paper_->dots;
}

void sheet::hide_dots(std::size_t line, double apart) {
    filled_.clear();
    for (std::size_t i = 0; i < solid_.paths[line].size(); ++i)
        engine::start_transition(dot(line, i), {.name = "show", .alpha = 0, .time = 150, .delay = double(i) * apart,
                                                .shape = easings::out_sine});
}

// The piece flies away from the middle, to the side on which its line lay.
void sheet::cut_off(std::size_t line) {
    constexpr float away = 500;
    engine::point side{};
    for (std::size_t i = 0; i < solid_.paths[line].size(); ++i) side.x += dot(line, i).x, side.y += dot(line, i).y;
    // At least 1, so that dots whose places cancel out don't lead to a division by zero. A sum of
    // (30, 40) has length 50 and sends the piece to (300, 400).
    const float length = std::max(1.0f, std::hypot(side.x, side.y));
    // Trims go from the last to the first, so the first cut takes the last one. One must be left,
    // as the count is unsigned.
    auto& gone = trim(--trims_);
    sounds::play_sound("geometry_paper_away");
    engine::start_transition(gone, {.x = away * side.x / length, .y = away * side.y / length, .time = 1000,
                                    .shape = easings::in_sine, .on_complete = [&gone] { gone.visible = false; }});
    ui_effects::bounce(gone, {.times = {250, 750}, .scales = {1.1f, 0.9f}});
    hide_dots(line, 25);
}

}  // namespace geometry
