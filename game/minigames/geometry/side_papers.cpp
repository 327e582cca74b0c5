/*
 * Lays the papers out in a column, lets them pop up one after the other and reports the number of
 * a tapped one. That number, from 1, sets a paper's place, its tilt and the name of its timer.
 * put_away slides them all to the left and uses the same names to call off those still to come.
 */
#include "game/minigames/geometry/side_papers.hpp"

#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/geometry/definitions.hpp"
#include "game/ui/ui_effects.hpp"

namespace geometry {

side_papers::side_papers() {
    constexpr float above = 70;
    const auto screen = engine::screen::play_area();
    const auto& papers = definitions::get().papers;
    // In a play area 670 high, six papers stand 100 apart: the first 170 below the top, the last
    // on the lower edge.
    const float apart = (screen.height() - above) / float(papers.size());
    for (int number = 1; number <= int(papers.size()); ++number) {
        const float side = number % 2 ? -1 : 1;
        const std::string name = "side_paper_" + definitions::paper_of(number).name + ".png";
        auto& paper = add_item<engine::image>("paper_" + std::to_string(number), *this, dirs_def::geometry + name);
        paper.x = -23 + 2 * side, paper.y = screen.y_min + above + float(number) * apart;
        paper.rotation = 3 * side;
        paper.touch = [this, &paper, number](const engine::touch_event& e) {
            if (e.phase != engine::touch_phase::began) return true;
            ui_effects::bounce(paper, {.times = {80, 100, 80}, .scales = {0.9f, 1.05f, 1}});
            sounds::play_sound("geometry_switch_paper");
            chosen(number);
            return true;
        };
        enter(paper, number);
    }
}

void side_papers::enter(engine::display_object& paper, int number) {
    paper.set_scale(0.0001f);
    // The first comes after 750 ms, the second after 900.
    create_timer("paper_" + std::to_string(number), 750 + (number - 1) * 150, [&paper] {
        sounds::play_sound("geometry_switch_paper");
        ui_effects::bounce(paper, {.times = {150, 100, 80}, .scales = {1.05f, 0.95f, 1}});
    });
}

void side_papers::put_away() {
    double delay = 0;
    for (int number = 1; const auto& paper : children()) {
        // Relies on the children being in the order of their numbers. Without the cancelling, a
        // late paper would still pop up with its sound while it slides away.
        cancel_timer("paper_" + std::to_string(number++));  // it may not have come yet
        engine::start_transition(*paper, {.x = paper->x - 200, .time = 400, .delay = delay,
                                          .shape = engine::easings::out_sine});
        delay += 25;
    }
}

}  // namespace geometry
