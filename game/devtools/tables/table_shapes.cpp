/*
 * Checks a JSON table against shapes written as short strings and repairs it in place, with a
 * message for each mistake. mend() makes two passes: clean() walks down the value and takes out
 * what doesn't fit, then complete() puts in the needed keys that are missing, copied from a whole
 * neighbour or else made by plain(). The second pass runs only after a mistake, so a table that
 * fits isn't changed. Both passes use choose() to settle which of several shapes a value is held
 * to.
 */
#include "game/devtools/tables/table_shapes.hpp"

#include <algorithm>
#include <sstream>

using json = nlohmann::json;

// Where in a table a value stands. Its text is only made for a mistake.
struct table_shapes::place {
    // All places of one run share this list, and each points to the place around it on the
    // caller's stack, so none may outlive the call that made it.
    std::vector<std::string>& mistakes;
    const place* in;
    std::string_view name;
    const json* entry = nullptr;  // of a list: known by its name, or else by its number
    std::size_t number = 0;

    // Builds the path from the outside in. In file "cars", the key "speed" in the second entry of
    // the list "parts" gives "cars: parts: 2: speed: ", or the entry's name in place of the 2 if
    // it has one. Entries that aren't objects add nothing.
    std::string text() const {
        const std::string around = in ? in->text() : "";
        if (!entry) return around + std::string(name) + ": ";
        if (!entry->is_object()) return around;
        const auto own = entry->find("name");
        const bool is_named = own != entry->end() && own->is_string();
        return around + (is_named ? own->get<std::string>() : std::to_string(number)) + ": ";
    }
    void tell(const std::string& mistake) const { mistakes.push_back(text() + mistake); }
};

namespace {

std::string_view inside(std::string_view shape) { return shape.substr(1, shape.size() - 2); }
bool is_list(std::string_view shape) { return shape.front() == '['; }
bool is_names(std::string_view shape) { return shape.front() == '{'; }

// Of several shapes the first; `shapes` then has the others.
std::string_view next(std::string_view& shapes) {
    // Only a bar outside all brackets separates shapes: "[number|text]|sound" gives
    // "[number|text]" and leaves "sound".
    int depth = 0;
    const auto end = std::ranges::find_if(shapes, [&depth](char c) {
        depth += (c == '[' || c == '{') - (c == ']' || c == '}');
        return c == '|' && depth == 0;
    });
    const std::string_view first(shapes.begin(), end);
    // The bar goes too. After the last shape there is none, and the limit keeps the cut within the
    // text.
    shapes.remove_prefix(std::min(first.size() + 1, shapes.size()));
    return first;
}

}  // namespace

table_shapes::table_shapes(const json& described, words words) : words_(std::move(words)) {
    for (const auto& [name, what] : described.items()) {
        // An array lists the names that are allowed for a word; an object describes a record.
        if (what.is_array()) {
            choices_[name] = what;
            continue;
        }
        for (const auto& [keys, shape] : what.items()) {
            std::string of = shape;
            const bool needed = of.ends_with('!');
            if (needed) of.pop_back();
            // One entry can describe several keys: "x y" with "number!" makes x and y two needed
            // numbers.
            std::istringstream each(keys);
            for (std::string key; each >> key;) records_[name][key] = {of, needed};
        }
    }
}

std::vector<std::string> table_shapes::mend(json& table, std::string_view shape, std::string_view file) const {
    std::vector<std::string> mistakes;
    if (!clean(table, shape, {mistakes, nullptr, file})) table = plain(shape);
    // A missing needed key is itself a mistake, so an empty list means there is nothing to
    // complete.
    if (!mistakes.empty()) complete(table, shape, nullptr);
    return mistakes;
}

// ---- what fits ----

const table_shapes::record* table_shapes::find_record(std::string_view shape) const {
    const auto found = records_.find(shape);
    return found == records_.end() ? nullptr : &found->second;
}

bool table_shapes::is_word(std::string_view shape) const {
    return !is_list(shape) && !is_names(shape) && !find_record(shape);
}

std::string table_shapes::problem(const json& value, std::string_view word) const {
    // The checks in words_ come first and decide alone, also about an empty string.
    if (const auto known = words_.find(word); known != words_.end()) return known->second(value);
    if (!value.is_string()) return value.dump() + " is no name";
    const std::string& name = value.get_ref<const std::string&>();
    if (name.empty()) return "";  // stands for none
    if (const auto choice = choices_.find(word); choice != choices_.end())
        return choice->second.contains(name) ? "" : "there is no " + std::string(word) + " " + name;
    std::string picture(word);
    return words_.at("picture")(picture.replace(picture.find('*'), 1, name));
}

bool table_shapes::fits(const json& value, std::string_view shape) const {
    if (is_word(shape)) return problem(value, shape).empty();
    // Lists and records are told apart by their kind only, not by what they contain. In
    // "[number]|[text]" a list therefore always gets the first shape.
    return is_list(shape) ? value.is_array() : value.is_object();
}

// The first that fits; when none does, the first of all.
std::string_view table_shapes::choose(const json& value, std::string_view shapes) const {
    const std::string_view first = next(shapes);
    if (shapes.empty() || fits(value, first)) return first;
    while (!shapes.empty())
        if (const std::string_view shape = next(shapes); fits(value, shape)) return shape;
    return first;
}

// ---- what is wrong is left out ----

// False: nothing of the value is of use.
bool table_shapes::clean(json& value, std::string_view shapes, const place& at) const {
    const std::string_view shape = choose(value, shapes);
    if (is_word(shape)) return clean_word(value, shape, at);
    if (!fits(value, shape)) {
        at.tell(value.dump() + (is_list(shape) ? " is no list" : " is no record"));
        return false;
    }
    if (is_list(shape)) return clean_list(value, inside(shape), at);
    clean_record(value, shape, at);
    return true;
}

// "10" in quotes still says 10.
bool table_shapes::clean_word(json& value, std::string_view word, const place& at) const {
    const std::string why = problem(value, word);
    if (why.empty()) return true;
    // The mistake is reported even when the value can be saved below.
    at.tell(why);
    if (!value.is_string()) return false;
    // Parsing without exceptions: text that isn't JSON comes back as discarded.
    json unquoted = json::parse(value.get_ref<const std::string&>(), nullptr, false);
    if (unquoted.is_discarded() || !problem(unquoted, word).empty()) return false;
    value = std::move(unquoted);
    return true;
}

bool table_shapes::clean_list(json& list, std::string_view of, const place& at) const {
    // A list that was empty from the start is fine, but one that has lost all its entries is of no
    // use.
    const bool was_empty = list.empty();
    // An empty object isn't whole only if the shape is a record with needed keys. In such lists a
    // bad entry becomes an empty object, which complete() fills later, so the third entry stays
    // the third. From other lists it is erased.
    const bool is_numbered = !is_whole(json::object(), of);  // others know the entries by their numbers
    // The number counts from 1 and goes on when an entry is erased, so messages give the entry's
    // position in the table as it was written.
    for (std::size_t i = 0, number = 1; i < list.size(); ++number) {
        const bool is_of_use = clean(list[i], of, {at.mistakes, &at, "", &list[i], number});
        // One bad value spoils the whole list: [1, "x", 3] is dropped, not shortened to [1, 3].
        if (!is_of_use && (of == "number" || of == "place")) return false;  // they belong together
        if (!is_of_use && is_numbered) list[i] = json::object();
        if (is_of_use || is_numbered) ++i;
        else list.erase(i);
    }
    return was_empty || !list.empty();
}

void table_shapes::clean_record(json& value, std::string_view shape, const place& at) const {
    const record* const keys = find_record(shape);  // null: any
    const auto is_right = [&](const std::string& name, json& of) {
        const place in{at.mistakes, &at, name};
        if (!keys) return clean(of, inside(shape), in);
        if (const auto known = keys->find(name); known != keys->end()) return clean(of, known->second.shape, in);
        in.tell("nobody reads it");
        return false;
    };
    // Looked for before anything is erased, so a key with a wrong value is reported once, for that
    // value, and not as missing too.
    if (keys)
        for (const auto& [name, key] : *keys)
            if (key.needed && !value.contains(name)) at.tell(name + " is missing");
    // erase() returns the entry after the erased one, so the loop must not step on by itself then.
    for (auto entry = value.begin(); entry != value.end();)
        if (is_right(entry.key(), entry.value())) ++entry;
        else entry = value.erase(entry);
}

// ---- what is missing then ----

bool table_shapes::is_whole(const json& value, std::string_view shapes) const {
    const std::string_view shape = choose(value, shapes);
    // Words aren't checked again; clean() has already taken out the wrong ones.
    if (is_word(shape)) return true;
    if (const record* const keys = find_record(shape))
        return std::ranges::all_of(*keys, [&](const auto& each) {
            const auto found = value.find(each.first);
            // A missing key matters only if it is needed, but one that is there must be whole
            // itself.
            return found == value.end() ? !each.second.needed : is_whole(*found, each.second.shape);
        });
    return std::ranges::all_of(value, [&](const json& entry) { return is_whole(entry, inside(shape)); });
}

// `like`: a whole one of the same shape, or null.
void table_shapes::complete(json& value, std::string_view shapes, const json* like) const {
    const std::string_view shape = choose(value, shapes);
    if (is_word(shape)) return;
    if (const record* const keys = find_record(shape)) {
        for (const auto& [name, key] : *keys) {
            // The pattern goes down along with the value, so a gap deep inside is filled from the
            // same key of the neighbour.
            const json* const pattern = like && like->contains(name) ? &like->at(name) : nullptr;
            if (value.contains(name)) complete(value[name], key.shape, pattern);
            else if (key.needed) value[name] = pattern ? *pattern : plain(key.shape);
        }
        return;
    }
    // The first whole entry serves the others: in [{"x": 1, "y": 2}, {"x": 5}] with y needed, the
    // second gets y = 2. Without one, the first entry of `like` is used.
    const auto whole = std::ranges::find_if(value, [&](const json& entry) { return is_whole(entry, inside(shape)); });
    const json* const pattern = whole != value.end() ? &*whole : like && !like->empty() ? &*like->begin() : nullptr;
    // The pattern may point into this very value. That holds, because the loop adds no entries to
    // it and a whole entry is left as it is.
    for (json& entry : value) complete(entry, inside(shape), pattern);
}

// Makes the smallest value of the first shape: a list gets one entry, names with values none, a
// record its needed keys. Those must not lead back to the same record, or this never ends.
json table_shapes::plain(std::string_view shapes) const {
    const std::string_view shape = next(shapes);
    if (is_list(shape)) return json::array({plain(inside(shape))});
    if (!is_word(shape)) {
        json made = json::object();
        if (!is_names(shape)) complete(made, shape, nullptr);
        return made;
    }
    if (const auto choice = choices_.find(shape); choice != choices_.end()) return *choice->second.begin();
    // Tried in this order until the word's check accepts one. A picture pattern refuses 1 and
    // false and takes "", which stands for none; if nothing passes, the result is null.
    for (const json& each : {json(1), json(false), json(""), json::array({0, 0}), json::array({255, 255, 255})})
        if (problem(each, shape).empty()) return each;
    return {};
}
