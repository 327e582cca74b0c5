// The player's coins where there is no heads-up display: beside popups of such screens, and in the coin shop.
#pragma once

#include "engine/display/text.hpp"
#include "game/display/game_object.hpp"
#include "game/frame/dirs_def.hpp"

class coin_plate : public game_object {
public:
    explicit coin_plate(dirs_def::folder pictures);  // the folder with its frame

    void appear_in_corner();               // of the screen, in whose middle its parent stands
    const char* kind() const override { return "coin_plate"; }

private:
    void show(int coins);
    engine::text* number_;
};
