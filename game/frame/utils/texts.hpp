// The game's texts in the player's language: `utils::get_text("title", "settings")`.
// The engine places text alike on every device, so nothing is moved afterwards.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/events.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace utils {

int get_device_language();            // an index of `def_languages`, from 1
void set_language(int index = 0);     // 0: the player's choice, the first time the device's
const engine::json& language_table(int index);  // texts by key, and by group and key

std::string find_text(std::string_view key, std::string_view group, const std::vector<std::string>& values);

// Each "%s" of the text takes the next value. A missing text is "", in debug builds "-- key --".
template <class... Values>
std::string get_text(std::string_view key, std::string_view group = {}, const Values&... values) {
    return find_text(key, group, {as_text(values)...});
}

}  // namespace utils
