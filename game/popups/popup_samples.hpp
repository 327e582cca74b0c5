// A popup of each kind with made-up offers, for debug builds and for looking at all of them: "data/popup_samples.json".
#pragma once

#include <string_view>

#include "engine/events.hpp"

namespace popup_samples {

const engine::json& all();                  // {title, kind, params}
bool show(std::string_view title_or_kind);  // false: there is none

}  // namespace popup_samples
