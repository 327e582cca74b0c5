#include "game/devtools/tables/table_shapes.hpp"

#include <algorithm>
#include <stdexcept>

#include "engine/guard.hpp"

using engine::json;

namespace {

std::string_view inside(std::string_view shape) { return shape.substr(1, shape.size() - 2); }

bool is_needed(std::string_view shape) { return shape.ends_with('!'); }

// How an author finds it in its list.
std::string name_of(const json& entry, std::size_t number) {
    if (!entry.is_object()) return "";
    const auto name = entry.find("name");
    return (name != entry.end() && name->is_string() ? name->get<std::string>() : std::to_string(number)) + ": ";
}

}  // namespace

bool table_shapes::fits(const json& value, std::string_view shape) const {
    if (const auto word = words_.find(shape); word != words_.end()) return word->second(value).empty();
    return shape.front() == '[' ? value.is_array() : value.is_object();
}

// The first that fits; when none does, the first of all.
std::string_view table_shapes::choose(const json& value, std::string_view shapes) const {
    for (std::string_view rest = shapes; !rest.empty();) {
        const std::string_view shape = rest.substr(0, rest.find('|'));
        if (fits(value, shape)) return shape;
        rest.remove_prefix(std::min(shape.size() + 1, rest.size()));
    }
    return shapes.substr(0, shapes.find('|'));
}

bool table_shapes::mend(json& value, std::string_view shapes, const std::string& where) const {
    const std::string_view shape = choose(value, shapes);
    if (const auto word = words_.find(shape); word != words_.end()) {
        const std::string why = word->second(value);
        if (!why.empty()) engine::report_error(where + why);
        return why.empty();
    }
    if (!fits(value, shape)) {
        engine::report_error(where + value.dump() + (shape.front() == '[' ? " is no list" : " is no record"));
        return false;
    }
    if (shape.front() == '[') return mend_list(value, inside(shape), where);
    mend_record(value, shape, where);
    return true;
}

bool table_shapes::mend_list(json& list, std::string_view of, const std::string& where) const {
    const bool was_empty = list.empty();
    for (std::size_t i = 0, number = 1; i < list.size(); ++number) {
        if (mend(list[i], of, where + name_of(list[i], number))) ++i;
        else if (of == "number" || of == "place") return false;  // they belong together
        else list.erase(i);
    }
    return was_empty || !list.empty();
}

void table_shapes::mend_record(json& record, std::string_view shape, const std::string& where) const {
    const json* const keys = shape.front() == '{' ? nullptr : &records_.at(std::string(shape));  // null: any
    const auto is_right = [&](const std::string& key, json& value) {
        const std::string in = where + key + ": ";
        if (!keys) return mend(value, inside(shape), in);
        if (keys->contains(key)) {
            const std::string_view of = keys->at(key).get_ref<const std::string&>();
            return mend(value, of.substr(0, of.size() - is_needed(of)), in);
        }
        engine::report_error(in + "nobody reads it");
        return false;
    };
    for (auto entry = record.begin(); entry != record.end();)
        if (is_right(entry.key(), entry.value())) ++entry;
        else entry = record.erase(entry);
    if (!keys) return;
    for (const auto& [key, of] : keys->items())
        if (is_needed(of.get_ref<const std::string&>()) && !record.contains(key))
            throw std::runtime_error(where + key + " is missing");
}
