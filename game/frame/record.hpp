// A record is a plain struct that lists the fields which files know: `RECORD_FIELDS(x, y);` as its last line. With that it
// is read from JSON and written to it, by itself or inside of others, and a field can be set by its name.
#pragma once

#include <cmath>
#include <limits>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/events.hpp"

// Calls visit("x", x) for each. Where a file calls a field something else, a record writes its `each_field` itself.
#define RECORD_FIELDS(...)                                                                          \
    void each_field(auto visit) { record::visit_fields(visit, #__VA_ARGS__, __VA_ARGS__); }         \
    void each_field(auto visit) const { record::visit_fields(visit, #__VA_ARGS__, __VA_ARGS__); }

namespace record {

using engine::json;

template <class Visit, class... Fields>
void visit_fields(Visit& visit, std::string_view names, Fields&... fields) {
    auto next_name = [&] {
        const auto end = names.find(',');
        const auto name = names.substr(0, end);
        names.remove_prefix(end == names.npos ? names.size() : names.find_first_not_of(' ', end + 1));
        return name;
    };
    (visit(next_name(), fields), ...);
}

template <class T>
concept with_fields = requires(T& record) { record.each_field([](auto, auto&) {}); };

// Not one that has a `from_json` of its own.
template <class T>
concept plain = with_fields<T> && !requires(const json& from, T& record) { from_json(from, record); };

template <class T>
bool read(T& record, const json& from);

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
    if constexpr (plain<T>) {
        return read(field, value);
    } else {
        if (!fits<T>(value)) return false;
        try {
            field = value.get<T>();
            return true;
        } catch (const std::exception&) {
            return false;
        }
    }
}

template <class T>
bool read_field(std::optional<T>& field, const json& value) {
    if (value.is_null()) return field.reset(), true;
    T present{};
    return read_field(present, value) && (field = std::move(present), true);
}

// Fields that `from` lacks keep their values. Answers whether it had nothing of another kind.
template <class T>
bool read(T& record, const json& from) {
    bool fit = from.is_object();
    record.each_field([&](auto name, auto& field) {
        if (auto found = from.find(name); found != from.end()) fit &= read_field(field, *found);
    });
    return fit;
}

// The same; answers what is left over: entries that name no field or don't fit it.
template <class T>
json take(T& record, json from) {
    record.each_field([&](auto name, auto& field) {
        if (auto found = from.find(name); found != from.end() && read_field(field, *found)) from.erase(found);
    });
    return from;
}

template <class T>
bool has_field(const T& record, std::string_view wanted) {
    bool found = false;
    record.each_field([&](auto name, const auto&) { found = found || name == wanted; });
    return found;
}

// Absent optional fields are left out.
template <class T>
json write(T&& record) {
    json to = json::object();
    record.each_field([&](auto name, const auto& field) {
        if constexpr (requires { field.has_value(); }) {
            if (field) to[name] = *field;
        } else {
            to[name] = field;
        }
    });
    return to;
}

}  // namespace record

// `value.get<T>()` takes records, too. There a value of another kind is an error.
template <record::plain T>
struct nlohmann::adl_serializer<T> {
    static void from_json(const engine::json& from, T& to) {
        if (!record::read(to, from)) throw std::invalid_argument("not as it should be: " + from.dump());
    }
    static void to_json(engine::json& to, const T& from) { to = record::write(from); }
};
