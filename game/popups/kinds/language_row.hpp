// One language in the list, by its own name. A drag across it scrolls the list instead of choosing it.
#pragma once

#include "engine/display/scroll_view.hpp"
#include "game/display/game_object.hpp"

class language_row : public game_object {
public:
    language_row(int language, engine::scroll_view& list, std::function<void(language_row&)> on_choice);

    const int language_index;
    void highlight(bool flag);
    const char* kind() const override { return "language_row"; }

private:
    bool on_touch(const engine::touch_event& e);
    engine::scroll_view& list_;
    std::function<void(language_row&)> on_choice_;
};
