// The kinds of popups: their rows in "data/popups.json", and for those that need more than a row, a builder.
#pragma once

#include "game/popups/popup.hpp"

namespace popup_kinds {

const popup_def* find(std::string_view kind);  // null: there is no such kind
bool build(popup& made);                       // false: it has nothing to show

// A builder sets up what the layout takes, and may decline.
using builder = bool (*)(popup& made);

}  // namespace popup_kinds
