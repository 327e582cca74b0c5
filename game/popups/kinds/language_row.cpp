/*
 * Builds one row from two button pictures in the same place, a flag and the language's name, and
 * turns its touches into calls of on_choice. The constructor dereferences what find_language
 * returns, so the number must be one it knows. The row keeps a reference to its list, which has to
 * outlive it.
 */
#include "game/popups/kinds/language_row.hpp"

#include "engine/display/text.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/def_languages.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/meant_taps.hpp"

language_row::language_row(int language, engine::scroll_view& list, std::function<void(language_row&)> on_choice)
    : language_index(language), list_(list), on_choice_(std::move(on_choice)) {
    name = "button_change_language_" + std::to_string(language);
    add_item<engine::image>("inactive", *this, "images/ui/popups/language_button.png", 179.f, 31.f);
    add_item<engine::image>("active", *this, "images/ui/popups/language_button_active.png", 179.f, 31.f);
    auto& flag = add_item<engine::image>("flag", *this, "images/languages/" + find_language(language)->icon, 26.4f, 19.2f);
    flag.x = -66, flag.y = -2;
    auto& words = add_item<engine::text>("name", *this, find_language(language)->name, popup_looks::button.style());
    words.anchor_x = 0;
    words.x = -44, words.y = -2;
    words.fit(122);
    highlight(false);
    touch = [this](const engine::touch_event& e) { return on_touch(e); };
}

void language_row::highlight(bool flag) { item("active")->visible = flag, item("inactive")->visible = !flag; }

bool language_row::on_touch(const engine::touch_event& e) {
    // The list is asked before the tap is judged, so a drag that it takes over chooses nothing.
    if (is_held(e) && !list_.takes_over(e) && is_tap(e)) was_there(e) ? on_choice_(*this) : hop(*this);
    return true;
}
