// Servers and phones write a number as such, or as a text.
#pragma once

#include <optional>
#include <string>

#include "engine/events.hpp"

namespace utils {

// None: the value is of another kind, or a text that doesn't read as a number.
inline std::optional<double> as_number(const engine::json& value) {
    const engine::json number = value.is_string() ? engine::json::parse(value.get<std::string>(), nullptr, false) : value;
    return number.is_number() ? std::optional(number.get<double>()) : std::nullopt;
}

}  // namespace utils
