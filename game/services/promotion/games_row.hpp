// A row of games' icons that is drawn and flung sideways. The largest stands in the middle of the screen, where the row's own
// coordinates begin.
#pragma once

#include <functional>
#include <vector>

#include "engine/display/picture.hpp"
#include "game/display/game_object.hpp"
#include "game/services/promotion/more_games_list.hpp"

struct games_row_params {
    engine::point icon_size{96, 130};
    float start_x = 0;                                // of the first icon
    std::function<void(const more_game& game, std::size_t position)> tapped;  // in the list
    std::function<bool()> enabled = [] { return true; };
};

class games_row : public game_object {
public:
    static constexpr float foot = 0.72f;              // the part of an icon's height that lies above the row's line

    games_row(const more_games_list& list, games_row_params params);
    const char* kind() const override { return "games_row"; }

private:
    void fit_size(engine::display_object& icon) const;
    bool touch_icon(std::size_t index, const engine::touch_event& e);
    void fling();                                     // each frame
    void place(std::size_t index, float x);           // and the others beside it
    int stop_at_ends();                               // none is drawn past the middle; else the way back: -1 or 1

    const games_row_params params_;
    const std::vector<more_game> games_;              // as they were listed
    std::vector<engine::ref<engine::picture>> icons_;
    std::size_t leader_ = 0;                          // whom the others follow
    float speed_ = 0;                                 // points a millisecond
    float grip_ = 0;                                  // from the icon's middle to the finger
    double start_time_ = 0;
};
