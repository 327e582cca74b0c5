/*
 * Runs the open notebook: it lays out desk and pages, turns from one spread to another and deals
 * with missing ingredients. Pages and rows report touches through callbacks, which end in
 * turn_page and offer. A turn is a chain of two animations, one page folding and another opening,
 * and is_turning_ stays set until the second is done. The spread turned to is also kept outside
 * the scene, where the next notebook finds it.
 */
#include "game/minigames/notebook/notebook_game.hpp"

#include <algorithm>
#include <utility>

#include "engine/clock.hpp"
#include "engine/stage.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/game_scene.hpp"
#include "game/frame/services/popups.hpp"
#include "game/minigames/common/lab_purchase.hpp"
#include "game/minigames/notebook/turning_page.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/lib_ui.hpp"

using namespace notebook;

namespace {

int last_spread = 1;                           // that the player has turned to, for when he comes back from a game

}  // namespace

// It opens with a turn, so that a child sees what pages do.
notebook_game::notebook_game() {
    if (game_scenes::is_room(engine::scenes::current())) last_spread = 1;
    // The book starts on a spread other than the one shown() will turn to, since turn_page does
    // nothing when both are the same. For 2 it starts on 3, for the others on 2.
    spread_ = last_spread == 2 ? 3 : 2;
    for (const char* name : {"back", "pages", "turning"}) {
        auto& made = add_layer(name);
        made.x = engine::content_width / 2 - 7, made.y = engine::content_height / 2;
    }
    add_desk();
    add_pages();
    take_interface();
    economy::after_shop(*this, [this] { take_interface(); });  // the shop had it meanwhile
}

// It keeps the coins, and the way home leads to the lab.
void notebook_game::take_interface() {
    lib_interface::create_interface({.room = "chemistry"}).button("home_button").params.scene = "scene_chemistryroom";
}

void notebook_game::on_back_key() { lib_interface::interface->button("home_button").press(); }

void notebook_game::add_desk() {
    auto& back = *layer("back");
    back.add<engine::image>(dirs_def::geometry + "bg_desk.png", 704.f, 360.f).x = 7;
    back.add<engine::image>(pictures + "notebook.png");
    for (auto prop : table("props").get<std::vector<image_def>>()) {
        prop.image = pictures + prop.image;
        add_image(prop, back);
    }
}

void notebook_game::add_pages() {
    const auto layout = page_layout();
    for (const page_def& def : layout) {
        // Pages 1 and 2 give spread 1, pages 3 and 4 give spread 2. Odd pages lie on the left.
        const int number = int(pages_.size()) + 1, spread = (number + 1) / 2;
        page& made = layer("pages")->add<page>(number, def);
        pages_.push_back(made);
        made.visible = spread == spread_;
        // The first and the last page get no callback, which is how a page knows that it can't be
        // turned. The others lead one spread back from the left and one on from the right.
        if (number > 1 && number < int(layout.size()))
            made.turned = [this, by = made.is_left ? -1 : 1] { turn_page(spread_ + by); };
        // The reference goes to the recipe itself and not to the layout, which is gone when this
        // function returns.
        for (const auto& row : made.rows())
            row->missing_touched = [this, &recipe = row->recipe](int ingredient) { offer(recipe, ingredient); };
    }
}

void notebook_game::shown() {
    constexpr double uncovered = 450;          // ms until the loading picture is gone, and a moment more
    create_timer("turn_delay", uncovered, [this] { turn_page(last_spread); });
}

// ---- turning -------------------------------------------------------------------------------------------------------

// One page folds up and shows the next one below it; its back opens over the page on the other side.
void notebook_game::turn_page(int to) {
    // A request made during a turn waits, and a later one replaces it. It is clamped because
    // spread_ already holds the target: with 8 pages, a 5 becomes 4 and a 0 becomes 1, so a
    // waiting request is never mistaken for none. Outside a turn the caller must name a spread
    // that exists.
    if (is_turning_) return void(next_spread_ = std::clamp(to, 1, int(pages_.size()) / 2));
    if (to == spread_) return;
    is_turning_ = true;
    play_sound("show_recipes");
    const int from = std::exchange(spread_, to);
    last_spread = to;
    const bool forward = to > from;
    // From spread 1 to 2, page 2 leaves and page 4 appears below it, then page 3 arrives and
    // covers page 1. Backwards the sides are swapped.
    page &leaving = forward ? right(from) : left(from), &below = forward ? right(to) : left(to);
    page &arriving = forward ? left(to) : right(to), &covered = forward ? left(from) : right(from);
    below.visible = true;

    auto& pages = *layer("pages");
    auto& turning = *layer("turning");
    auto& leaf = turning.add<turning_page>(leaving);
    leaf.fold([this, &pages, &turning, &leaf, &leaving, &arriving, &covered] {
        // The page goes back among the others before it is hidden, so that it is in its place when
        // it is next needed. The covered page stays visible until the arriving one lies flat over
        // it.
        leaf.put_back(pages);
        leaving.visible = false;
        auto& back = turning.add<turning_page>(arriving);
        back.open([this, &pages, &back, &covered] {
            back.put_back(pages);
            covered.visible = false;
            // This must be cleared before the waiting turn starts, or turn_page would only store
            // the request again. The exchange empties next_spread_ first, so the request runs
            // once.
            is_turning_ = false;
            if (next_spread_) turn_page(std::exchange(next_spread_, 0));
        });
    });
    hint_potion_button();
}

void notebook_game::hint_potion_button() {
    // The rows are gathered when the timer fires, so they belong to the spread shown by then and
    // to the stock of that moment.
    create_timer("cook_button_timer", 4000, [this] {
        if (lib_popups::open_popup()) return;
        std::vector<recipe_row*> complete;
        for (const page* shown : {&left(spread_), &right(spread_)})
            for (const auto& row : shown->rows())
                if (row->is_complete()) complete.push_back(row.get());
        // Without this test an empty list would ask for a random index between 0 and -1.
        if (!complete.empty()) complete[std::size_t(engine::random_int(0, int(complete.size()) - 1))]->hint();
    }, 0);
}

// ---- what is missing -----------------------------------------------------------------------------------------------

void notebook_game::offer(const recipe_def& recipe, int ingredient) {
    const auto& wanted = def_ingredients::get(ingredient);
    engine::json icon = wanted.large_icon();
    icon.update({{"x", wanted.popup.value("offset_x", 0.f)}, {"y", wanted.popup.value("offset_y", 0.f)},
                 {"scale", wanted.popup.value("scale", 1.f)}, {"outline", true}, {"ignore_holes", true}});
    // There are two ways to the ingredient: callback takes the recipe's ingredients along to the
    // ingredients scene, and pay_callback buys the one that was touched without leaving the
    // notebook.
    services::lib_popups.show_popup("ingredient_missing", services::popup_params{
        .price = def_constants.ingredient_price, .data = {{"icon", icon}}, .owner = *this,
        .callback = [&recipe](int) {
            engine::scenes::set_variable("ingredient_id_tab", recipe.ingredients);
            lib_ui::gotoScene_with_loading("scene_chemistry_ingredients");
        },
        .pay_callback = [this, ingredient] { buy(ingredient); }});
}

void notebook_game::buy(int ingredient) {
    if (!lab_purchase::buy(def_ingredients::get(ingredient))) return;
    // Rows on hidden pages are refreshed too, since other recipes may need the same ingredient.
    for (const auto& each : pages_)
        for (const auto& row : each->rows()) row->refresh();
}
