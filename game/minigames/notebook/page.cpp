/*
 * Builds a page from its definition and decides whether a finger turns it. A touch that begins on
 * a recipe comes to the page only once it moves sideways, when the catches callback hands it on.
 * From then on on_touch compares the finger with its starting point and calls turned for a long
 * enough pull or for a tap on the margin.
 */
#include "game/minigames/notebook/page.hpp"

#include <cmath>

#include "engine/display/text.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/utils.hpp"
#include "game/minigames/common/read_places.hpp"

namespace notebook {

namespace {

engine::point home_of(bool is_left) { return read_place(table("pages").at(is_left ? "left" : "right")); }

}  // namespace

// home is worked out from is_left, which works because is_left is declared before it in the class.
page::page(int number, const page_def& def) : is_left(number % 2 == 1), home(home_of(is_left)) {
    name = "page" + std::to_string(number);
    x = home.x, y = home.y;
    add_paper();
    if (def.title) add_title(def.title);
    for (const doodle& each : def.drawings)
        add_drawing(*this, each.id, {each.x, each.y}).x_scale = each.flipped ? -1 : 1;
    add_recipes(def.recipes);
}

// The finger may also take it from the desk beside it.
void page::add_paper() {
    constexpr float beyond = 210;
    // The surface is 435 wide and shifted by 105 outwards. On a left page it spans -322.5 to
    // 112.5, so it ends with the paper at the spine and doesn't reach over the other page.
    auto& surface = add<engine::rectangle>(width + beyond, 400.f);
    surface.x = is_left ? -beyond / 2 : beyond / 2;
    surface.visible = false, surface.hit_testable = true;
    touch = [this](const engine::touch_event& e) { return on_touch(e); };
    catches = [this](const engine::touch_event& e, const engine::display_object&) {
        const bool over_recipe = e.phase == engine::touch_phase::moved && is_sideways(e);
        if (over_recipe) engine::touch::hand_on(e, *this);
        return over_recipe;
    };
    add<engine::image>(pictures + "notebook_page.png", width, height * 0.99f).x_scale = is_left ? -1 : 1;
}

void page::add_title(int beside) {
    auto& title = add<engine::text>(utils::get_text("recipes", "notebook"), engine::text_style{
        .font = "riffic-bold", .size = 16, .tint = utils::rgb2lua(247, 171, 57)});
    title.x = -6, title.y = -120;
    auto& drawing = add_drawing(*this, beside, {title.x + title.width() / 2 + 5, title.y});
    // The width is known only once the picture is made; half of it moves the drawing clear of the
    // title, leaving a gap of 5.
    drawing.x += drawing.w / 2;
}

void page::add_recipes(const std::vector<const recipe_def*>& recipes) {
    for (const recipe_def* recipe : recipes) {
        auto& row = add<recipe_row>(*recipe);
        row.x = is_left ? 0 : table("rows").at("right_of_binding").get<float>();
        // rows_.size() is the index of the row being placed, so the row may be stored only
        // afterwards.
        row.y = table("rows").at("y").at(rows_.size());
        rows_.push_back(row);
    }
}

// ---- the finger ----------------------------------------------------------------------------------------------------

bool page::is_on_margin(engine::point at) const {
    constexpr float recipes_x = 105, recipes_y = 95;
    // Left and right count only on the outer side: on a left page x = -110 is margin and x = 110
    // is not.
    return std::abs(at.y) > recipes_y || (is_left ? -at.x : at.x) > recipes_x;
}

bool page::on_touch(const engine::touch_event& e) {
    constexpr float turns = 25, strays = 40;
    if (!turned) return false;
    if (!is_held(e)) return true;
    // A left page is pulled to the right and a right page to the left: from 100 to 126 turns a
    // left page, to 125 doesn't yet.
    const bool pulled = (is_left ? e.x - e.x_start : e.x_start - e.x) > turns;
    // What counts is where the finger came down, not where it was lifted.
    const bool tapped = e.phase == engine::touch_phase::ended && is_on_margin(to_local({e.x_start, e.y_start}));
    // The touch is let go before turned() runs, because that takes the page out of the book.
    // Straying more than 40 up or down ends the touch as well, but is no pull.
    if (pulled || std::abs(e.y - e.y_start) > strays) give_up(e);
    if (pulled || tapped) turned();
    return true;
}

}  // namespace notebook
