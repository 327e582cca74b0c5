// What the readers of skeletons, skins and clips share: defaults, colours, and names that must exist.
#pragma once

#include <array>
#include <charconv>
#include <string>
#include <string_view>

#include "skeleton/error.hpp"
#include "skeleton/skeleton_data.hpp"

namespace skeletal {

inline float number(const json& from, const char* key, float otherwise = 0) { return from.value(key, otherwise); }

// How an IK constraint bends and reaches, as `place::bend`, `compress` and `stretch` hold it.
inline std::array<float, 3> read_reach(const json& from) {
    return {from.value("bendPositive", true) ? 1.f : -1.f, from.value("compress", false) ? 1.f : 0.f,
            from.value("stretch", false) ? 1.f : 0.f};
}

inline const json& part(const json& from, const char* key) {
    static const json none;
    auto found = from.find(key);
    return found == from.end() ? none : *found;
}

// "rrggbbaa" or "rrggbb"
inline colour read_colour(const std::string& text) {
    float parts[4] = {1, 1, 1, 1};
    for (std::size_t i = 0; i < 4 && i * 2 < text.size(); ++i) {
        int value = 0;
        const char* digits = text.data() + i * 2;
        if (i * 2 + 2 > text.size() || std::from_chars(digits, digits + 2, value, 16).ptr != digits + 2)
            throw error("Invalid colour: " + text);
        parts[i] = value / 255.f;
    }
    return {parts[0], parts[1], parts[2], parts[3]};
}

// Names that a table must hold; `what` begins the message when it doesn't.
inline int need(int found, const char* what, const std::string& name) {
    if (found < 0) throw error(what + name);
    return found;
}

// `kind` is the place of its rule among the kinds of constraints.
inline int find_constraint(const skeleton_data& data, const std::string& name, std::size_t kind) {
    for (std::size_t i = 0; i < data.constraints.size(); ++i)
        if (data.constraints[i].name == name && data.constraints[i].rule.index() == kind) return static_cast<int>(i);
    return -1;
}

template <class Choice>
struct choice {
    const char* name;
    Choice value;
};

template <class Choice, std::size_t N>
Choice choose(const json& from, const char* key, const choice<Choice> (&choices)[N]) {
    auto found = from.find(key);
    if (found == from.end()) return choices[0].value;
    for (const auto& each : choices)
        if (*found == each.name) return each.value;
    throw error("Unknown " + std::string(key) + ": " + found->dump());
}

}  // namespace skeletal
