/*
 * Stands in for a page during its turn: the page is moved into a snapshot, whose corners and tint
 * are animated instead. The caller starts fold or open and calls put_back when that has ended,
 * which returns the page to its group and removes the snapshot.
 */
#include "game/minigames/notebook/turning_page.hpp"

#include "game/items/common/corners.hpp"

namespace notebook {

namespace {
constexpr float shade = 0.75f;                 // on paper that stands upright
}

turning_page::turning_page(page& turned) : snapshot(page::width, page::height), page_(turned) {
    x = page_.home.x, y = page_.home.y;
    content().mask.picture = pictures + "notebook_page_mask.png";
    content().insert(page_);
    // The snapshot already stands at the page's home, so inside it the page belongs at the origin.
    page_.x = page_.y = 0;
    page_.visible = true;
}

void turning_page::fold(std::function<void()> then) { bend(folded(), shade, std::move(then)); }

void turning_page::open(std::function<void()> then) {
    // Opening is the fold played backwards: it starts shaded at the folded corners and ends
    // without offsets, in full light.
    corners = folded();
    tint = {shade, shade, shade};
    bend({}, 1, std::move(then));
}

void turning_page::put_back(engine::group& in) {
    // The page must be out of the snapshot before that is removed.
    in.insert(page_);
    page_.x = page_.home.x, page_.y = page_.home.y;
    remove();
}

// An upright line beside the spine; the outer edge comes towards the eye.
engine::corners turning_page::folded() const {
    constexpr float spine = 0.05f * page::width, outer = 0.95f * page::width, nearer = 10;
    // These are offsets of the corners. On a left page the outer edge moves from -112.5 by 213.75
    // and the inner one from 112.5 by -11.25, so both meet at 101.25.
    if (page_.is_left) return {outer, -nearer, outer, nearer, -spine, 0, -spine, 0};
    return {spine, 0, spine, 0, -outer, nearer, -outer, -nearer};
}

void turning_page::bend(const engine::corners& to, float light, std::function<void()> then) {
    auto numbers = corners_to(corners, to);
    for (float* part : {&tint.r, &tint.g, &tint.b}) numbers.push_back({part, light});
    engine::start_transition(*this, {.numbers = std::move(numbers), .time = 200,
                                     .shape = engine::easings::in_out_quad, .on_complete = std::move(then)});
}

}  // namespace notebook
