// A record is a plain struct that lists its fields once, in `each_field`, by the names that files give them.
// With that it is read from JSON, written to JSON, and a field can be set by its name.
#pragma once

#include <cmath>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/events.hpp"

// In `template <class Visit> void each_field(Visit visit)`: calls visit("name", name) for each.
#define RECORD_FIELDS(visit, ...) record::visit_fields(visit, #__VA_ARGS__, __VA_ARGS__)

namespace record {

using engine::json;

template <class Visit, class... Fields>
void visit_fields(Visit& visit, std::string_view names, Fields&... fields) {
    auto next_name = [&] {
        const auto end = names.find(',');
        const std::string name(names.substr(0, end));
        names.remove_prefix(end == names.npos ? names.size() : names.find_first_not_of(" \n", end + 1));
        return name;
    };
    (visit(next_name(), fields), ...);
}

// A number that a whole one can't hold isn't one.
template <class T>
bool fits(const json& value) {
    if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>)
        if (value.is_number()) {
            const double number = value.get<double>(), end = std::ldexp(1.0, std::numeric_limits<T>::digits);
            return number >= -end && number < end;
        }
    return true;
}

// Answers false when the value is of another kind; the field then keeps what it has.
template <class T>
bool read_field(T& field, const json& value) {
    if (!fits<T>(value)) return false;
    try {
        field = value.get<T>();
        return true;
    } catch (const json::exception&) {
        return false;
    }
}

template <class T>
bool read_field(std::optional<T>& field, const json& value) {
    if (value.is_null()) return field.reset(), true;
    T present{};
    return read_field(present, value) && (field = std::move(present), true);
}

// Fields that `from` lacks keep their values.
template <class T>
void read(T& record, const json& from) {
    record.each_field([&](const auto& name, auto& field) {
        if (auto found = from.find(name); found != from.end()) read_field(field, *found);
    });
}

// The same; answers what is left over: entries that name no field or don't fit it.
template <class T>
json take(T& record, json from) {
    record.each_field([&](const auto& name, auto& field) {
        if (auto found = from.find(name); found != from.end() && read_field(field, *found)) from.erase(found);
    });
    return from;
}

template <class T>
bool has_field(T& record, std::string_view wanted) {
    bool found = false;
    record.each_field([&](const auto& name, const auto&) { found = found || name == wanted; });
    return found;
}

// Absent optional fields are left out.
template <class T>
json write(T& record) {
    json to = json::object();
    record.each_field([&](const auto& name, const auto& field) {
        if constexpr (requires { field.has_value(); }) {
            if (field) to[name] = *field;
        } else {
            to[name] = field;
        }
    });
    return to;
}

}  // namespace record
