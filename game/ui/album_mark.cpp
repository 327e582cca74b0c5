#include "game/ui/album_mark.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/utils/debug_log.hpp"

using engine::json;

namespace {

constexpr int characters = 9, pages = 3, cards_of_a_page = 9;

void ask_for_check() { engine::events::dispatch({"album_event", {{"action", "recheck"}, {"with_trans", true}}}); }

json saved(const char* key) {
    json found = lib_database::get_data("album", key);
    return found.is_object() ? found : json::object();
}

// `see` is called with each page that has cards: a record from card number to {s}.
template <class See>
void each_page(const json& pieces, See see) {
    for (auto& character : pieces)
        for (auto& page : character) see(page);
}

bool unplaced(const json& card) { return card.value("s", 0) == 1; }

}  // namespace

album_mark::album_mark(heads_up_display& hud) : hud_(hud) {
    check(false);
    engine::events::listen(*this, "album_event", [this](const engine::event& e) {
        if (e.fields.value("action", "") == "recheck") check(e.fields.value("with_trans", false));
    });
    engine::events::listen(*this, "system", [](const engine::event& e) {
        if (e.fields.value("type", "") == "applicationResume") ask_for_check();
    });
}

double album_mark::packet_due_in() const {
    const json last = lib_database::get_data("album", "last_time");
    return def_constants.album_free_packet_time - double(engine::clock::calendar() - last.get<std::int64_t>());
}

const char* album_mark::reason() const {
    const json pieces = saved("pieces");
    int full_pages = 0;
    bool waiting = false;
    each_page(pieces, [&](const json& page) {
        full_pages += page.size() >= cards_of_a_page;
        waiting |= std::ranges::any_of(page, unplaced);
    });
    if (full_pages == characters * pages) return nullptr;
    if (packet_due_in() <= 0) return "new packet";
    if (waiting) return "unplaced tiles";
    return std::ranges::any_of(saved("new_fish"), [](const json& fish) { return fish == 1; }) ? "new fish" : nullptr;
}

void album_mark::check(bool with_trans) {
    if (!lib_database::get_data("album", "last_time").is_number())  // a new player's first packet comes soon
        lib_database::set_data("album", "last_time", engine::clock::calendar() - def_constants.album_free_packet_time +
                                                         def_constants.album_first_free_packet_time);
    next_packet_.cancel();
    const char* found = reason();
    utils::print_debug("LIB INTERFACE", "mark it:", found != nullptr, found ? found : "");
    if (found) return show(with_trans);
    hud_.destroy_item("album_button_mark");
    if (packet_due_in() > 0) next_packet_ = engine::start_timer(*this, packet_due_in() * 1000, ask_for_check);
}

void album_mark::show(bool with_trans) {
    if (hud_.item("album_button_mark")) return;
    auto& button = hud_.button("album_button");
    auto& mark =
        hud_.add_item<engine::image>("album_button_mark", *button.parent(), dirs_def::buttons + "exclamation_mark.png");
    const auto* disc = button.item("unactive");
    mark.x = button.x + disc->width() / 2 - mark.w / 2, mark.y = button.y + disc->height() / 2 - mark.h / 2;
    if (!with_trans) return;
    mark.set_scale(0.5f);
    hud_.create_transition("album_button_mark", mark,
                           {.x_scale = 1, .y_scale = 1, .time = 750, .shape = engine::easings::out_elastic});
}
