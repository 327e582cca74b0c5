// The small button that opens the screen of other games. The remote configuration shows and hides it; a mark on it says that
// there are games which the player hasn't seen there yet.
#pragma once

#include "game/services/promotion/configured_button.hpp"
#include "game/services/promotion/more_games_list.hpp"

class more_games_button : public configured_button {
public:
    enum class size { standard, mini, micro };
    more_games_button(size size, more_games_list& list, std::function<void()> open);
    const char* kind() const override { return "more_games_button"; }

private:
    void follow_configuration();
    void mark(bool flag);

    const size size_;
    more_games_list& list_;
};
