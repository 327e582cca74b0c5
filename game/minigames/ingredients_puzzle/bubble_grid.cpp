/*
 * Keeps a grid of bubbles, pops groups of one colour and then refills or mixes it. columns_ holds
 * each column from below, and the column and row in each bubble must agree with it; lay_out and
 * refill see to both. A pop starts two timers: the first refills the columns, the later one
 * shuffles if no group is left. While bubbles shrink or mix, is_busy makes tap do nothing. The
 * hint timer starts anew with each pop or shuffle.
 */
#include "game/minigames/ingredients_puzzle/bubble_grid.hpp"

#include <cmath>

#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "engine/scenes.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/minigames/ingredients_puzzle/definitions.hpp"

namespace ingredients_puzzle {

using engine::point;

namespace {
constexpr std::size_t enough = 3;              // bubbles that touch each other
}

bubble_grid::bubble_grid(std::vector<int> colors)
    : colors_(std::move(colors)), pitch_(table("grid").at("pitch")), rows_(table("grid").at("rows")),
      columns_(table("grid").at("columns").get<std::size_t>()) {
    put(*this, table("grid"));
    group all;
    while (all.size() < columns_.size() * std::size_t(rows_)) {
        // All bubbles after the first take over its image sheet.
        auto& made = add<bubble>(all.empty() ? bubble::sheet() : all.front()->drawn());
        made.touch = [this, &made](const engine::touch_event& e) { return touch_bubble(made, e); };
        all.push_back(&made);
    }
    // Gives each bubble its cell first, since the places below are worked out from it.
    lay_out(all);
    until_some_touch([&] {
        for (bubble* each : all) each->renew(any_colour(), place_of(each->column, each->row));
    });
    hint();
    if (tavrin_settings.debug) play_by_itself();
}

// y grows downwards, so higher rows are negative: with a pitch of 40, column 2 and row 3 lie at
// (80, -120).
point bubble_grid::place_of(int column, int row) const { return {float(column) * pitch_, float(-row) * pitch_}; }

int bubble_grid::any_colour() const { return colors_[std::size_t(engine::random_int(0, int(colors_.size()) - 1))]; }

void bubble_grid::lay_out(const group& all) {
    auto next = all.begin();
    for (std::size_t column = 0; column < columns_.size(); ++column) {
        columns_[column].assign(next, next + rows_);
        for (int row = 0; row < rows_; ++row, ++next) (*next)->column = int(column), (*next)->row = row;
    }
}

// In a very small grid they may never do.
void bubble_grid::until_some_touch(const std::function<void()>& mix) {
    // mix runs at least once, and the first look for a group comes after it; when 1000 tries are
    // used up, the last result stays.
    constexpr int most = 1000;
    for (int tries = 0; tries == 0 || (tries < most && first_group().empty()); ++tries) mix();
}

// ---- fingers -------------------------------------------------------------------------------------------------------

// A finger that slides on pops what it leaves the screen on.
bool bubble_grid::touch_bubble(bubble& touched, const engine::touch_event& e) {
    constexpr float reach = 25;
    const point at = touched.to_content({});
    if (e.phase == engine::touch_phase::ended) tap(touched);
    else if (is_held(e) && std::hypot(e.x - at.x, e.y - at.y) > reach) give_up(e);
    return true;
}

void bubble_grid::tap(bubble& touched) {
    if (is_finished_ || is_busy()) return;
    if (const group touching = group_of(touched); touching.size() >= enough) pop(touching);
}

bool bubble_grid::is_busy() { return timers["refill"].running() || timers["mixing"].running(); }

bubble_grid::group bubble_grid::group_of(bubble& one) const {
    // The list grows while it is walked, hence the index: push_back may move the storage. Cells
    // side by side or one above the other are 1 apart, diagonal ones 2. Looking each bubble up
    // before it is added makes the search end.
    group found{&one};
    for (std::size_t i = 0; i < found.size(); ++i)
        for (const auto& column : columns_)
            for (bubble* other : column) {
                const int apart = std::abs(other->column - found[i]->column) + std::abs(other->row - found[i]->row);
                const bool joins = apart == 1 && other->ingredient() == one.ingredient();
                if (joins && std::ranges::find(found, other) == found.end()) found.push_back(other);
            }
    return found;
}

bubble_grid::group bubble_grid::first_group() const {
    for (int row = 0; row < rows_; ++row)
        for (const auto& column : columns_)
            if (group found = group_of(*column[std::size_t(row)]); found.size() >= enough) return found;
    return {};
}

// ---- popping -------------------------------------------------------------------------------------------------------

void bubble_grid::pop(const group& touching) {
    std::vector<point> places;
    for (bubble* each : touching) {
        places.push_back(each->to_content({}));
        each->pop();
    }
    popped(touching.front()->ingredient(), places);
    sounds::play_sound("token_complete");
    hint();
    // The group is copied, as the caller's is gone before the timer fires. The popped bubbles stay
    // in columns_ until then, hence the busy check in tap.
    create_timer("refill", bubble::popping, [this, touching] { refill(touching); });
    // Late enough for the refill to have put in the new colours.
    create_timer("shuffle_delay", 300, [this] { if (first_group().empty()) shuffle(); });
}

// What has popped comes back on top of its column, in a new colour.
void bubble_grid::refill(const group& gone) {
    for (bubble* each : gone) {
        auto& column = columns_[std::size_t(each->column)];
        std::erase(column, each);
        const point above = place_of(each->column, rows_);
        // With a pitch of 40 and 8 rows, the first new bubble starts at -320, a second one in the
        // same column at -360. It also queues above a top bubble that is still falling.
        each->renew(any_colour(), {above.x, column.empty() ? above.y : std::min(above.y, column.back()->y - pitch_)});
        column.push_back(each);
    }
    for (auto& column : columns_)
        for (int row = 0; row < rows_; ++row) {
            bubble& each = *column[std::size_t(row)];
            // exchange stands first so that the row is stored in any case. A renewed top bubble
            // can get its old row back, yet it waits above the grid, so it is looked up in gone as
            // well.
            if (std::exchange(each.row, row) != row || std::ranges::find(gone, &each) != gone.end())
                each.fall_to(place_of(each.column, row).y);
        }
}

void bubble_grid::shuffle() {
    constexpr float knot = 0.03f;              // as small they gather in the middle
    sounds::play_sound("mix_tokens");
    group all;
    for (const auto& column : columns_) all.insert(all.end(), column.begin(), column.end());
    // Only the cells change here; x and y stay as they were until mix moves the bubbles, so the
    // lines below still start from the old places.
    until_some_touch([&] { lay_out(utils::shuffle_array(all)); });

    const point corner = place_of(int(columns_.size()) - 1, rows_ - 1), middle{corner.x / 2, corner.y / 2};
    double longest = 0;
    for (bubble* each : all) {
        const point gathered{lerp(middle.x, each->x, knot), lerp(middle.y, each->y, knot)};
        longest = std::max(longest, each->mix(gathered, place_of(each->column, each->row)));
    }
    // Does nothing when it fires; it runs only so that is_busy holds until the slowest bubble has
    // arrived.
    create_timer("mixing", longest, [] {});
    hint();
}

// ---- help ----------------------------------------------------------------------------------------------------------

// For a player who waits; the next pop puts it off.
void bubble_grid::hint() {
    create_timer("hint_delay", 4500, [this] {
        const group shown = first_group();
        if (shown.empty()) return;
        sounds::play_sound("game_suggestion");
        hint_grid();
        hinted((*std::ranges::max_element(shown, {}, &bubble::row))->to_content({}));
    }, 0);
}

void bubble_grid::hint_grid() {
    for (bubble* each : first_group()) each->hint();
}

void bubble_grid::finish() {
    is_finished_ = true;
    // The refill isn't cancelled, so bubbles that have just popped still come back.
    for (const char* name : {"hint_delay", "shuffle_delay", "auto_shuffle"}) cancel_timer(name);
}

// As long as a developer has switched it on.
void bubble_grid::play_by_itself() {
    const auto is_on = [](const char* what) { return engine::scenes::variable(what) == true; };
    create_timer("auto_play", engine::step_ms, [this, is_on] {
        const group& column = columns_[std::size_t(engine::random_int(0, int(columns_.size()) - 1))];
        // tap itself turns down small groups and busy moments, so a random bubble will do.
        if (is_on("debug_mg_autoplay")) tap(*column[std::size_t(engine::random_int(0, rows_ - 1))]);
    }, 0);
    create_timer("auto_shuffle", 5000, [this, is_on] {
        if (is_on("debug_mg_shuffle") && !is_busy()) shuffle();
    }, 0);
}

}  // namespace ingredients_puzzle
