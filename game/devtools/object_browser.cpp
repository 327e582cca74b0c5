/*
 * Keeps the visible rows in one flat list and makes a tree of it by their depths. A touch either
 * inserts the contents of a row below it or erases the deeper rows that follow, and list_rows()
 * then builds all titles from scratch. The roots read their data through a function each time they
 * open, and the rows beneath point into that reading.
 */
#include "game/devtools/object_browser.hpp"

#include "engine/event_listeners.hpp"
#include "engine/scenes.hpp"
#include "engine/stage.hpp"
#include "game/devtools/driver/object_records.hpp"
#include "game/frame/lib_database.hpp"

using engine::json;

namespace {

constexpr float row_height = 14, indent = 20;
constexpr std::size_t most = 100;        // rows that open at once

// Places and sizes are read at a glance.
bool opens(const json& value) { return value.is_structured() && !(value.is_array() && !value.empty() && value[0].is_number()); }

// An object of the stage says itself what it is; anything else has its key.
std::string title_of(const std::string& key, const json& value) {
    // A closed value shows its JSON in the title, such as "bounds: [0.0,0.0,10.5,20.0]". One that
    // opens shows the number of its entries in brackets.
    if (!opens(value)) return key + ": " + value.dump();
    const std::string title = value.contains("kind") ? value["kind"].get<std::string>() + " " + value.value("name", "") : key;
    return title + "  (" + std::to_string(value.size()) + ")";
}

}  // namespace

object_browser::object_browser()
    : side_panel({.tint = {0.3f, 0.4f, 1}, .width = engine::screen::play_area().width() - 40, .handle_y = 60,
                  .pace = 4 / 3.f}) {
    name = "object_browser";
    rows_ = {{.title = "event listeners", .read = engine::events::all_listeners},
             {.title = "stage", .read = [] { return object_records::tree(1000); }},
             {.title = "scene variables", .read = [] { return engine::scenes::variables(); }},
             {.title = "saved game", .read = [] { return lib_database::data(); }}};
    list_rows();
}

void object_browser::touch_row(std::size_t number) {
    // The deeper rows directly after a row are what is open inside it. With depths 0, 1, 2, 1, 0 a
    // touch on the first row erases the next three. If no deeper row follows, it is closed or
    // empty and gets opened.
    const auto first = rows_.begin() + std::ptrdiff_t(number) + 1;
    const auto last = std::find_if(first, rows_.end(), [depth = rows_[number].depth](const row& next) { return next.depth <= depth; });
    if (first != last) rows_.erase(first, last);
    else open(number);
    list_rows();
}

void object_browser::open(std::size_t number) {
    row& parent = rows_[number];
    if (parent.read) parent.value = std::make_shared<json>(parent.read());
    std::vector<row> inside;
    for (const auto& [key, value] : parent.value->items()) {
        // Each keeps the whole tree that it is a part of.
        inside.push_back({.title = title_of(key, value), .value = {parent.value, &value}, .depth = parent.depth + 1});
        if (inside.size() < most) continue;
        inside.back().title += "  ... continues ...";
        break;
    }
    // The new rows are gathered apart and inserted last, because insertion can move the rows in
    // memory and leave `parent` dangling.
    rows_.insert(rows_.begin() + std::ptrdiff_t(number) + 1, inside.begin(), inside.end());
}

void object_browser::list_rows() {
    constexpr engine::colour yellow{1, 1, 0}, white{1, 1, 1};
    list().content().remove_children();
    for (std::size_t i = 0; i < rows_.size(); ++i) {
        // `read` is tested first: a root that hasn't been read has no value to look into.
        const bool is_branch = rows_[i].read || opens(*rows_[i].value);
        auto& title = list().content().add<engine::text>(
            rows_[i].title, engine::text_style{.size = 10, .tint = is_branch ? yellow : white});
        title.anchor_x = title.anchor_y = 0;
        title.x = indent * float(rows_[i].depth), title.y = row_height * float(i);
        // The captured index stays right because the titles are rebuilt after each change of
        // rows_.
        if (is_branch) title.touch = tap_in(list(), [this, i] { touch_row(i); });
    }
    list().content_height = row_height * float(rows_.size() + 1);
}
