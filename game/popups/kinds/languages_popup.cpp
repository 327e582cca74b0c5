/*
 * Fills a scroll view with a row per language and keeps the chosen one lit and near the middle of
 * the window. The popup's hooks share one language_list: add_picture builds the rows, on_create
 * lights and centres the current one, so it needs them built, and on_destroy logs the last change.
 * In between, a tapped row goes to choose, which passes the press to lib_popups and scrolls once
 * the tapping has stopped.
 */
#include "game/popups/kinds/languages_popup.hpp"

#include <algorithm>
#include <cmath>
#include <memory>

#include "engine/display/text.hpp"
#include "engine/tap_run.hpp"
#include "game/frame/def_languages.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils.hpp"
#include "game/popups/kinds/language_row.hpp"
#include "game/popups/lib_popups.hpp"

namespace {

constexpr float view = 200, row_height = 31, between = 5, margin = 10;

struct language_list {
    popup& made;
    engine::scroll_view* scroller = nullptr;
    std::vector<language_row*> rows;
    int selected = 0;
    std::string lang_to_log;                   // the last one chosen that was another than the one before
    float sounded_at = 0;

    void add();
    void refresh(int language);
    void center_selected(bool first);
    void choose(language_row& row);
    void tick();                               // the list rattles as it moves
};

void language_list::add() {
    const engine::scroll_view_params window{.width = view, .height = view};
    scroller = &made.add_item<engine::scroll_view>("scroller", made.content, window);
    const auto on_choice = [this](language_row& touched) { choose(touched); };
    float y = margin + row_height / 2;
    // Numbers run from 1 until find_language returns null, so language n stands at rows[n - 1];
    // center_selected counts on that.
    for (int language = 1; find_language(language); ++language) {
        auto& row = scroller->content().add<language_row>(language, *scroller, on_choice);
        row.x = view / 2, row.y = y;
        rows.push_back(&row);
        y += row_height + between;
    }
    // After the loop y is one step past the last row's centre. With ten rows it is 25.5 + 360 =
    // 385.5, and the height becomes 375: ten rows, nine gaps and two margins.
    scroller->content_height = y - row_height / 2 - between + margin;
    made.place(*scroller);
    for (float side : {-1.f, 1.f}) {            // the rows fade out at both ends
        auto& strip = made.content.add<engine::image>("images/ui/popups/language_gradient.png", 202.f, 19.f);
        strip.y = scroller->y + side * (view - strip.h) / 2;
        strip.y_scale = side;
        strip.touchable = false;
    }
    scroller->on_scroll = [this] { tick(); };
}

void language_list::tick() {
    const float now = scroller->content().y;
    if (std::abs(now - sounded_at) <= 50) return;
    sounded_at = now;
    sounds::play_sound("language_menu_navigate");
}

void language_list::refresh(int language) {
    selected = language;
    for (auto* row : rows) row->highlight(row->language_index == language);
}

// At first the list glides into place from a little way off.
void language_list::center_selected(bool first) {
    if (selected < 1 || selected > int(rows.size())) return;
    const float end = scroller->content_height - view, place = std::clamp(rows[selected - 1]->y - view / 2, 0.f, end);
    // The glide starts one window height from its goal. Row 5 of ten has y 169.5, so place is
    // 69.5, below half of end (87.5): the content starts at -269.5 and runs to -69.5.
    if (first) scroller->content().y = view * (place > end / 2 ? 1.f : -1.f) - place;
    sounded_at = scroller->content().y;
    scroller->scroll_to({0, -place}, first ? 750 : 500);
}

void language_list::choose(language_row& row) {
    if (row.language_index == selected || !lib_popups::is_enabled()) return;
    lib_popups::bounce(row);
    sounds::buttonSound();
    // Compared before the press goes out, while the session still holds the language to be left.
    if (row.language_index != session.language_index.value_or(1))
        lang_to_log = find_language(row.language_index)->name_english;
    refresh(row.language_index);
    lib_popups::button_handler({.name = "button_change_language", .callback = [this] {
        auto& title = *made.item<engine::text>("title");
        title.set(utils::get_text("title", "languages"));
        title.fit(made.def.width - 60);
        engine::tap_run::when_over(*scroller, [this] { center_selected(false); });
    }, .language_index = row.language_index});
}

}  // namespace

bool languages_popup(popup& made) {
    // The hooks share ownership, because the row and scroll handlers hold a bare pointer to this
    // list.
    auto list = std::make_shared<language_list>(language_list{made});
    made.add_picture = [list] { list->add(); };
    made.on_create = [list] {
        list->refresh(session.language_index.value_or(1));
        list->center_selected(true);
    };
    made.on_destroy = [list] {
        if (!list->lang_to_log.empty())
            utils::logEvent("select_content", {{"content_type", "language"}, {"item_id", list->lang_to_log}});
    };
    return true;
}
