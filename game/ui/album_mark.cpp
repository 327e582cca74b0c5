/*
 * Keeps a mark beside the album button in step with two hooks, what_waits and packet_due_in.
 * Construction, a resumed application, a timer that has run out and "recheck" events from
 * elsewhere all lead to check(). It either shows the mark or takes it away and sets the timer for
 * the next packet.
 */
#include "game/ui/album_mark.hpp"

#include "game/frame/dirs_def.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace {

void ask_for_check() { engine::events::dispatch({"album_event", {{"action", "recheck"}, {"with_trans", true}}}); }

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

void album_mark::check(bool with_trans) {
    // A timer from an earlier check may hold an outdated time; a new one is set below only if
    // nothing waits and the packet is still to come.
    next_packet_.cancel();
    const std::string waits = what_waits();
    utils::print_debug("LIB INTERFACE", "mark it:", !waits.empty(), waits);
    if (!waits.empty()) return show(with_trans);
    hud_.destroy_item("album_button_mark");
    if (const auto seconds = packet_due_in(); seconds > 0)
        next_packet_ = engine::start_timer(*this, 1000.0 * double(seconds), ask_for_check);
}

void album_mark::show(bool with_trans) {
    if (hud_.item("album_button_mark")) return;
    auto& button = hud_.button("album_button");
    auto& mark =
        hud_.add_item<engine::image>("album_button_mark", *button.parent(), dirs_def::buttons + "exclamation_mark.png");
    const auto* disc = button.item("unactive");
    // Lines up the right and lower edges of mark and disc: with a disc 60 wide and a mark of 20,
    // the offset is 20.
    mark.x = button.x + disc->width() / 2 - mark.w / 2, mark.y = button.y + disc->height() / 2 - mark.h / 2;
    if (!with_trans) return;
    mark.set_scale(0.5f);
    hud_.create_transition("album_button_mark", mark,
                           {.x_scale = 1, .y_scale = 1, .time = 750, .shape = engine::easings::out_elastic});
}
