/*
 * Checks a JSON value against a shape written as text, drops or repairs what doesn't fit, then
 * fills the gaps. The constructor turns the description into records and choices, which stay as
 * they are afterwards. `mend` runs `clean`, which follows the shape down through lists, names and
 * records and collects a sentence for each mistake. If there were mistakes, `complete` goes down
 * the same way and gives needed things a value. Both let `choose` pick one of several shapes, and
 * a chain of `place` objects on the stack tells where a mistake is.
 */
#include "game/tables/table_shapes.hpp"

#include <algorithm>
#include <numeric>
#include <regex>
#include <sstream>
#include <utility>

using json = nlohmann::json;

// What an entry of a list is called, or null.
static auto* name_of(auto& entry) {
    // A plain text is its own name. Otherwise the keys are tried in this order, so an entry with
    // both "name" and "id" goes by "name". The answer points into the entry, so writing through it
    // renames the entry.
    if (entry.is_string()) return &entry;
    for (const char* key : {"name", "idx", "id", "part", "item"})
        if (const auto own = entry.find(key); own != entry.end() && own->is_string()) return &*own;
    // The null needs the same pointer type as the returns above, const or not, or `auto` couldn't
    // be deduced.
    return decltype(&entry)();
}

// Where in a table a value stands. Its text is only made for a mistake.
struct table_shapes::place {
    std::vector<std::string>& mistakes;
    // The place around this one, on the stack of a caller, so a place mustn't outlive the call it
    // is made for. Null for the table itself.
    const place* in;
    std::string_view name;
    // Whether entries in here keep their position or key even when their value is of no use. Lists
    // and names hand it on to what they hold; in a record it comes from the key.
    bool needed = false;
    const json* entry = nullptr;  // of a list: told by its name, or else by its number
    std::size_t number = 0;
    std::string_view shape = {};  // of the whole table

    const place& table() const { return in ? in->table() : *this; }
    // Built from the outside in: the third entry of "heroes" in "a.json" gives "a.json: heroes: 3:
    // " if it has no name. An entry that is no record adds nothing, so a wrong number is told of
    // its list.
    std::string text() const {
        const std::string around = in ? in->text() : "";
        if (!entry) return around + std::string(name) + ": ";
        if (!entry->is_object()) return around;
        const json* const own = name_of(*entry);
        return around + (own ? own->get<std::string>() : std::to_string(number)) + ": ";
    }
    void tell(const std::string& mistake) const { mistakes.push_back(text() + mistake); }
};

namespace {

// Of "[3 number]" and "{scene:number}" what stands before the space or colon, if anything, and what comes inside.
std::pair<std::string_view, std::string_view> opened(std::string_view shape) {
    const std::string_view all = shape.substr(1, shape.size() - 2);
    const auto end = all.find(shape.front() == '[' ? ' ' : ':');
    // A space or colon counts only before the first inner bracket. In "[[3 number]]" the space
    // belongs to the inner list, so the outer one has no count, and "[3 number]" is what comes
    // inside.
    const bool has_both = end < all.find_first_of("[{");
    return has_both ? std::pair(all.substr(0, end), all.substr(end + 1)) : std::pair(std::string_view(), all);
}

std::string_view inside(std::string_view shape) { return opened(shape).second; }
bool is_range(std::string_view word) { return !word.empty() && word.front() >= '0' && word.front() <= '9'; }

// How many entries a list needs, and how many are of use.
std::pair<std::size_t, std::size_t> counts(std::string_view list) {
    // "[1-5 number]" gives 1 and 5, "[3 number]" gives 3 and npos, which is no upper bound. A
    // first part without a leading digit, such as the name of a choice, sets no bounds.
    const std::string count(opened(list).first);
    if (!is_range(count)) return {0, count.npos};
    const auto to = count.find('-');
    return {std::stoul(count), to == count.npos ? to : std::stoul(count.substr(to + 1))};
}
bool is_list(std::string_view shape) { return shape.front() == '['; }
bool is_names(std::string_view shape) { return shape.front() == '{'; }

// Of several shapes the first; `shapes` then has the others.
std::string_view next(std::string_view& shapes) {
    // A bar inside brackets belongs to the inner shape: "[number|text]|nothing" is cut into
    // "[number|text]" and "nothing".
    int depth = 0;
    const auto end = std::ranges::find_if(shapes, [&depth](char c) {
        depth += (c == '[' || c == '{') - (c == ']' || c == '}');
        return c == '|' && depth == 0;
    });
    const std::string_view first(shapes.begin(), end);
    // Takes the bar along with the shape. Behind the last shape there is no bar, so the length is
    // capped and `shapes` becomes empty, which ends the callers' loops.
    shapes.remove_prefix(std::min(first.size() + 1, shapes.size()));
    return first;
}

bool is_place(const json& value) {
    return value.is_array() && value.size() == 2 && value[0].is_number() && value[1].is_number();
}

bool is_colour(const json& value) {
    return value.is_array() && (value.size() == 3 || value.size() == 4) &&
           std::ranges::all_of(value, [](const json& part) { return part.is_number() && part >= 0 && part <= 255; });
}

// A month and a day, or "" for none.
bool is_date(const json& value) {
    static const std::regex form("((0[1-9]|1[0-2])-(0[1-9]|[12][0-9]|3[01]))?");
    return value.is_string() && std::regex_match(value.get_ref<const std::string&>(), form);
}

std::string outside(const std::string& range, const json& value) {
    // "0.3-2" allows 0.3, 2 and what lies between. Without a hyphen `to` is npos and `to + 1`
    // wraps to 0, so both ends are the whole text and "5" allows just 5.
    const auto to = range.find('-');
    const std::string least = range.substr(0, to), most = range.substr(to + 1);
    if (value.is_number() && value >= std::stod(least) && value <= std::stod(most)) return "";
    return value.dump() + " is no number from " + least + " to " + most;
}

auto value_that(auto is_right, const char* complaint) {
    return [=](const json& value) { return is_right(value) ? "" : value.dump() + complaint; };
}

table_shapes::words plain_words() {
    return {
        {"any", [](const json&) { return ""; }},
        {"nothing", value_that([](const json& value) { return value.is_null(); }, " is not null")},
        {"yes/no", value_that([](const json& value) { return value.is_boolean(); }, " is neither true nor false")},
        {"number", value_that([](const json& value) { return value.is_number(); }, " is no number")},
        {"text", value_that([](const json& value) { return value.is_string(); }, " is no text")},
        {"place", value_that(is_place, " is no pair of numbers")},
        {"date", value_that(is_date, " is no month and day, such as \"12-01\"")},
        {"colour", value_that(is_colour, " is no colour: [red, green, blue], each from 0 to 255")},
    };
}

// How many letters are wrong.
std::size_t difference(std::string_view a, std::string_view b) {
    // Counts the fewest letters to change, add or drop, with one row instead of a whole grid:
    // row[j] is the distance from the letters of `a` so far to the first j of `b`.
    std::vector<std::size_t> row(b.size() + 1);
    std::iota(row.begin(), row.end(), 0);
    for (std::size_t i = 0; i < a.size(); ++i) {
        // `corner` keeps the value up and to the left, which the row has already overwritten when
        // it is needed.
        std::size_t corner = std::exchange(row[0], i + 1);
        for (std::size_t j = 0; j < b.size(); ++j)
            corner = std::exchange(row[j + 1], std::min({row[j] + 1, row[j + 1] + 1, corner + (a[i] != b[j])}));
    }
    return row.back();
}

// The one that is written nearly so, or "".
std::string nearest(const std::string& name, const auto& known) {
    std::string meant;
    // The first distance that is too far: names of up to four letters may have one letter wrong,
    // longer ones two. Among equally near names the first stays, as a later one must be nearer.
    std::size_t least = name.size() < 5 ? 2 : 3;
    for (const std::string& each : known)
        if (const auto wrong = difference(name, each); wrong < least) meant = each, least = wrong;
    return meant;
}

std::string did_you_mean(const std::string& meant) { return meant.empty() ? "" : "; did you mean " + meant + "?"; }

}  // namespace

table_shapes::table_shapes(const json& described, words words) : words_(plain_words()) {
    // `merge` leaves out keys that are there already, so a plain word such as "number" can't be
    // replaced by the caller.
    words_.merge(words);
    for (const auto& [name, what] : described.items()) {
        // A list in the description is a choice of names; what isn't a list is read as a record.
        if (what.is_array()) {
            choices_[name] = what;
            continue;
        }
        // One line may describe several keys, divided by spaces, that share shape and default.
        for (const auto& [keys, shape] : what.items()) {
            const std::string of = shape;
            // "number!5" is a needed number that is 5 by default, "number!" is needed without a
            // default, and "number" may be absent. The default is read as JSON, so a text needs
            // its quotes there.
            const auto end = of.find('!');
            const bool needed = end != of.npos;
            const json otherwise = needed && end + 1 < of.size() ? json::parse(of.substr(end + 1)) : json();
            std::istringstream each(keys);
            for (std::string key; each >> key;) records_[name][key] = {of.substr(0, end), needed, otherwise};
        }
    }
}

std::vector<std::string> table_shapes::mend(json& table, std::string_view shape, std::string_view file) const {
    std::vector<std::string> mistakes;
    // The outermost place counts as needed. A table of no use at all becomes null, from which
    // `complete` makes the plainest one.
    if (!clean(table, shape, {mistakes, nullptr, file, true, nullptr, 0, shape})) table = nullptr;
    // A table without mistakes is left as it was.
    if (!mistakes.empty()) complete(table, shape, nullptr);
    return mistakes;
}

// ---- what fits ----

const table_shapes::record* table_shapes::find_record(std::string_view shape) const {
    const auto found = records_.find(shape);
    return found == records_.end() ? nullptr : &found->second;
}

// What is neither list, names nor record: besides the known words also ranges, choices and picture
// files. The shape mustn't be empty, as its first letter is looked at.
bool table_shapes::is_word(std::string_view shape) const {
    return !is_list(shape) && !is_names(shape) && !find_record(shape);
}

std::string table_shapes::problem(const json& value, std::string_view word) const {
    // The order decides: a known word comes before a range, and both before a choice. So a choice
    // that is named like a word would not be asked.
    if (const auto known = words_.find(word); known != words_.end()) return known->second(value);
    if (is_range(word)) return outside(std::string(word), value);
    if (!value.is_string()) return value.dump() + " is no name";
    const std::string& name = value.get_ref<const std::string&>();
    if (name.empty()) return "";  // stands for none
    if (const auto choice = choices_.find(word); choice != choices_.end())
        return choice->second.contains(name) ? "" : "there is no " + std::string(word) + " " + name;
    std::string picture(word);
    return words_.at("picture")(picture.replace(picture.find('*'), 1, name));
}

// Of lists and records just the outer kind is compared, so `choose` can't tell two records apart;
// what they hold is judged by `clean`.
bool table_shapes::fits(const json& value, std::string_view shape) const {
    if (is_word(shape)) return problem(value, shape).empty();
    return is_list(shape) ? value.is_array() : value.is_object();
}

// The first that fits; when none does, the first of all.
std::string_view table_shapes::choose(const json& value, std::string_view shapes) const {
    // A single shape is handed back untested, so callers can't take it that the value fits. For
    // "number|text" and true the answer is "number", and that is what the mistake then speaks of.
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
    if (is_list(shape)) return clean_list(value, shape, at);
    // Names and records stay of use however much is taken out of them; a list may be given up as a
    // whole.
    if (is_names(shape)) clean_values(value, shape, at);
    else clean_record(value, *find_record(shape), at);
    return true;
}

bool table_shapes::clean_word(json& value, std::string_view word, const place& at) const {
    const std::string why = problem(value, word);
    if (why.empty()) return true;
    const auto choice = choices_.find(word);
    const bool may_be_meant = choice != choices_.end() && value.is_string();
    const std::string meant = may_be_meant ? nearest(value, choice->second) : "";
    at.tell(why + did_you_mean(meant));
    // The mistake is told even if the value can be saved, by its nearest name or without its
    // quotes.
    if (meant.empty()) return unquote(value, word);
    value = meant;
    return true;
}

// "10" in quotes still says 10.
bool table_shapes::unquote(json& value, std::string_view word) const {
    if (!value.is_string()) return false;
    // With these arguments `parse` marks bad text as discarded instead of throwing. The result
    // must also fit the word: "true" in quotes is still no number.
    json inner = json::parse(value.get_ref<const std::string&>(), nullptr, false);
    if (inner.is_discarded() || !problem(inner, word).empty()) return false;
    value = std::move(inner);
    return true;
}

// In a list that must be there each entry counts: others know it by its number.
bool table_shapes::clean_list(json& list, std::string_view shape, const place& at) const {
    const std::string_view of = inside(shape);
    const bool was_empty = list.empty();
    // `i` stays where it is when an entry is erased, while `number` goes on, so a mistake names
    // the position that the entry has in the file.
    for (std::size_t i = 0, number = 1; i < list.size(); ++number) {
        const bool is_of_use = clean(list[i], of, {at.mistakes, &at, "", at.needed, &list[i], number});
        // A needed list keeps the position with null, which `complete` fills later. An optional
        // list of numbers or places is given up at the first bad one.
        if (!is_of_use && at.needed) list[i] = nullptr;
        else if (!is_of_use && (of == "number" || of == "place")) return false;  // they belong together
        if (is_of_use || at.needed) ++i;
        else list.erase(i);
    }
    // A list that was written empty is fine; one that lost its last entry here says nothing any
    // more.
    if (list.empty() && !was_empty) return false;
    if (const auto names = choices_.find(opened(shape).first); names != choices_.end()) call_each(list, names->second, at);
    const auto [least, most] = counts(shape);
    // For "[1-5 number]" seven entries become five and the list is kept. For "[3 number]" two
    // entries grow to three with a null, which is kept if the list is needed and otherwise makes
    // it of no use.
    const std::size_t right = std::clamp(list.size(), least, most);
    if (list.size() == right) return true;
    at.tell("there are " + std::to_string(list.size()) + " instead of " + std::to_string(right));
    list.get_ref<json::array_t&>().resize(right);
    return at.needed || right == most;
}

// The game asks for an entry of each name. Where one is missing, another that is called nearly so is meant, or the only one that
// nobody asks for; else it looks like the first.
void table_shapes::call_each(json& list, names missing, const place& at) const {
    // `missing` is a copy, from which each name found is struck. A second entry with the same name
    // finds nothing to strike and so lands among the others. The pointers hold because the list
    // grows only at the end.
    std::vector<json*> others;
    for (json& entry : list)
        if (json* const name = name_of(entry); name && !missing.erase(*name)) others.push_back(name);
    // With enough missing names for all the others, one without a near name takes the first that
    // is missing; with too few it keeps its own.
    const bool are_all_meant = others.size() <= missing.size();
    for (json* const name : others) {
        const std::string near = nearest(*name, missing), meant = near.empty() && are_all_meant ? *missing.begin() : near;
        if (meant.empty()) continue;
        at.tell("nobody asks for " + name->get<std::string>() + did_you_mean(meant));
        missing.erase(meant), *name = meant;
    }
    for (const std::string& name : missing) at.tell(name + " is missing");
    const auto pattern = std::ranges::find_if(list, [](json& entry) { return name_of(entry); });
    if (pattern == list.end()) return;
    // The pattern is copied first, since `push_back` may move the entries and leave the iterator
    // dangling. With base, lid and rim asked for and a list of base and "lidd", "lidd" becomes lid
    // and rim is a copy of base.
    for (json made = *pattern; const std::string& name : missing) *name_of(made) = name, list.push_back(made);
}

void table_shapes::clean_values(json& names, std::string_view shape, const place& at) const {
    const auto [kind, of] = opened(shape);
    for (auto entry = names.begin(); entry != names.end();) {
        const place in{at.mistakes, &at, entry.key(), at.needed};
        json name = entry.key();
        // Keys are always text, so a kind such as a number is first looked for inside the text:
        // "3" counts as 3 without a mistake.
        const bool is_known = kind.empty() || unquote(name, kind) || clean_word(name, kind, at);
        const bool is_of_use = is_known && clean(entry.value(), of, in);
        // A known name in needed surroundings stays with null for `complete`; an unknown name goes
        // in either case.
        if (is_known && !is_of_use && at.needed) entry.value() = nullptr;
        if (is_of_use || (is_known && at.needed)) ++entry;
        else entry = names.erase(entry);
    }
}

void table_shapes::clean_record(json& value, const record& keys, const place& at) const {
    // Must come first: it removes the keys that the record doesn't list, and `keys.at` would throw
    // on them. A needed key with a useless value is erased below too, and `complete` brings it
    // back.
    clean_names(value, keys, at);
    for (auto entry = value.begin(); entry != value.end();) {
        const key& known = keys.at(entry.key());
        if (clean(entry.value(), known.shape, {at.mistakes, &at, entry.key(), known.needed})) ++entry;
        else entry = value.erase(entry);
    }
}

void table_shapes::clean_names(json& value, const record& keys, const place& at) const {
    // Gathered beforehand, since renaming and erasing would disturb the walk over the value.
    std::vector<std::string> unknown;
    for (const auto& [name, of] : value.items())
        if (!keys.contains(name)) unknown.push_back(name);
    std::set<const record*> all;
    if (!unknown.empty()) collect(at.table().shape, all);
    for (const std::string& name : unknown) {
        // A name that some record of this table lists is taken as put in the wrong place, not as
        // misspelt, so no other is guessed.
        const bool is_misplaced = std::ranges::any_of(all, [&](const record* other) { return other->contains(name); });
        const std::string meant = is_misplaced ? "" : meant_by(name, value[name], keys, value);
        place{at.mistakes, &at, name}.tell("data/tables.json doesn't list it" + did_you_mean(meant));
        if (!meant.empty()) value[meant] = value[name];
        value.erase(name);
    }
    // Comes after the renaming, so a needed key that was only misspelt isn't told as missing as
    // well.
    for (const auto& [name, key] : keys)
        if (key.needed && !value.contains(name)) at.tell(name + " is missing");
}

// All that a table of that shape may have somewhere.
void table_shapes::collect(std::string_view shapes, std::set<const record*>& all) const {
    while (!shapes.empty()) {
        const std::string_view shape = next(shapes);
        const record* const keys = find_record(shape);
        if (!keys && !is_word(shape)) collect(inside(shape), all);
        // A record seen before isn't entered again; without this, records that hold themselves
        // would never end.
        if (!keys || !all.insert(keys).second) continue;
        for (const auto& [name, key] : *keys) collect(key.shape, all);
    }
}

// The key that isn't there yet, is written nearly so, and may have that value; or "".
std::string table_shapes::meant_by(const std::string& name, const json& of, const record& keys, const json& in) const {
    names possible;
    for (const auto& [known, key] : keys)
        if (!in.contains(known) && fits(of, choose(of, key.shape))) possible.insert(known);
    return nearest(name, possible);
}

// ---- what is missing then ----

bool table_shapes::is_whole(const json& value, std::string_view shapes) const {
    // Whole means that nothing needed is missing further down. An empty list or set of names
    // passes, and the number of entries isn't looked at again.
    const std::string_view shape = choose(value, shapes);
    if (value.is_null() || is_word(shape)) return fits(value, shape);
    if (const record* const keys = find_record(shape))
        return std::ranges::all_of(*keys, [&](const auto& each) {
            const auto found = value.find(each.first);
            return found == value.end() ? !each.second.needed : is_whole(*found, each.second.shape);
        });
    return std::ranges::all_of(value, [&](const json& entry) { return is_whole(entry, inside(shape)); });
}

// `like`: a whole one of the same shape, or null.
void table_shapes::complete(json& value, std::string_view shapes, const json* like) const {
    const std::string_view shape = choose(value, shapes);
    // Null stays where the shape allows it, as "nothing" and "any" do.
    if (value.is_null() && !fits(value, shape)) value = like ? *like : plain(shape);
    if (is_word(shape)) return;
    if (const record* const keys = find_record(shape)) {
        for (const auto& [name, key] : *keys) {
            // Optional keys that are absent stay absent; those that are there are still searched
            // for gaps inside.
            if (!value.contains(name) && !key.needed) continue;
            const json* const pattern = like && like->contains(name) ? &like->at(name) : nullptr;
            // The neighbour's value goes before the default of the description. If that default is
            // null, the call below turns it into the plainest value.
            if (!value.contains(name)) value[name] = pattern ? *pattern : key.otherwise;
            complete(value[name], key.shape, pattern);
        }
        return;
    }
    // The first whole entry is the pattern for the rest: if one hero has the price 5 and the next
    // lacks a needed price, that one gets 5 too. With no whole entry, the first of `like` serves.
    // No entries are added here, so the pointer holds.
    const auto whole = std::ranges::find_if(value, [&](const json& entry) { return is_whole(entry, inside(shape)); });
    const json* const pattern = whole != value.end() ? &*whole : like && !like->empty() ? &*like->begin() : nullptr;
    for (json& entry : value) complete(entry, inside(shape), pattern);
}

// The least that has such a shape.
json table_shapes::plain(std::string_view shapes) const {
    const std::string_view shape = next(shapes);
    // Has at least one entry, even if the shape asks for none: "[3 number]" gives [1, 1, 1] and
    // "[text]" gives [""].
    if (is_list(shape)) return json(std::max<std::size_t>(counts(shape).first, 1), plain(inside(shape)));
    if (!is_word(shape)) {
        json made = json::object();
        if (!is_names(shape)) complete(made, shape, nullptr);
        return made;
    }
    if (const auto choice = choices_.find(shape); choice != choices_.end()) return *choice->second.begin();
    // The first that has no problem is taken: 1 for "0.3-2", false for "yes/no", "" for names and
    // dates. Null comes back if none fits.
    for (const json& each : {json(1), json(false), json(""), json::array({0, 0}), json::array({255, 255, 255})})
        if (problem(each, shape).empty()) return each;
    return {};
}
