/*
 * Finds keys in the rooms' tables that no code mentions. The code under game/ is first split into
 * words, kept apart by the folder under items/ they come from. Each key is then looked up among
 * the common words and those of its own room, so a word that only another room's code uses doesn't
 * count. It compares text alone: a word in quotes counts as read, whatever the code does with it.
 */
#include "tools/bake/unread_keys.hpp"

#include <algorithm>
#include <cctype>
#include <map>
#include <set>
#include <string_view>

#include "tools/bake/files.hpp"

namespace bake {

namespace fs = std::filesystem;

namespace {

using words = std::set<std::string, std::less<>>;

// Digits and '_' belong to words, too. The cast is needed because isalnum is undefined for
// negative values.
bool is_letter(char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; }

// Those in quotes, and the fields that records list.
void add_words(std::string_view code, words& to) {
    bool in_fields = false;
    for (std::size_t at = 0; at < code.size(); ++at) {
        // Skips a comment up to the line's end, or to the end of the code when no line follows,
        // which the next check catches.
        if (code.substr(at, 2) == "//") at = std::min(code.find('\n', at), code.size());
        else if (code[at] == ')') in_fields = false;
        if (at == code.size() || !is_letter(code[at])) continue;
        const std::size_t begin = at;
        while (at < code.size() && is_letter(code[at])) ++at;
        const std::string_view word = code.substr(begin, at - begin);
        // The quotes must enclose just this word: "size" counts, while "full size" adds neither of
        // its words.
        if (in_fields || (begin > 0 && code[begin - 1] == '"' && code.substr(at, 1) == "\"")) to.emplace(word);
        // Set after the test above, so the macro's own name isn't added; the words up to the next
        // ')' are.
        if (word == "RECORD_FIELDS" || word.starts_with("NLOHMANN_DEFINE_")) in_fields = true;
        --at;  // what ends a word may end the fields, too
    }
}

// The words of the code that is read for one room's things alone, by the room; those of all the rest under "common".
std::map<std::string, words> words_of_code(const fs::path& game) {
    std::map<std::string, words> known;
    for (const auto& entry : fs::recursive_directory_iterator(game)) {
        if (!entry.is_regular_file()) continue;
        const fs::path in_items = entry.path().lexically_relative(game / "items");
        // "items/kitchen/lamp.cpp" goes to "kitchen"; "main.cpp" is "../main.cpp" as seen from
        // items, and goes to "common".
        add_words(read(entry.path()), known[*in_items.begin() == ".." ? "common" : in_items.begin()->string()]);
    }
    return known;
}

// Holds references only, so the words and the list must outlive it.
class reader {
public:
    reader(const words& common, const words& own, std::vector<std::string>& unread)
        : common_(common), own_(own), unread_(unread) {}

    void check(const std::string& name, const std::string& in) {
        if (!common_.contains(name) && !own_.contains(name)) unread_.push_back(in + name + ": nobody reads it");
    }
    void check_keys(const json& record, const std::string& in) {
        for (const auto& [key, value] : record.items()) check(key, in);
    }
    // An entry of items.json, one of its variants, or a placement.
    void check_item(const json& item, const std::string& in) {
        check_keys(item, in);
        for (const char* key : {"properties", "controls"})
            if (item.contains(key)) check_keys(item[key], in + key + ": ");
        // Here the values count, not the keys: a callback is named by its string, and the code
        // must mention that name.
        for (const json& callback : item.value("callbacks", json::object()))
            if (callback.is_string()) check(callback, in + "callbacks: ");
        for (const json& part : item.value("parts", json::array())) check_keys(part, in + "parts: ");
        // Variants are checked like whole items, at any depth, and reported under the item's own
        // place.
        for (const json& variant : item.value("variants", json::array())) check_item(variant, in);
    }

private:
    const words &common_, &own_;
    std::vector<std::string>& unread_;
};

}  // namespace

std::vector<std::string> unread_keys(const fs::path& project) {
    auto known = words_of_code(project / "game");
    std::vector<std::string> unread;
    for (const auto& room : fs::directory_iterator(project / "data/rooms")) {
        const std::string name = room.path().filename();
        // A room without code of its own gets an empty set here. Adding to a map leaves references
        // to its other entries valid.
        reader reads(known["common"], known[name], unread);
        for (const char* file : {"items.json", "layout.json"}) {
            if (!fs::exists(room.path() / file)) continue;
            // Without "room_items_def" the table maps ids to items, and the ids themselves aren't
            // checked. With it, the table's own keys are checked and then each placement; the last
            // loop does nothing when it is null.
            const json table = read_json(room.path() / file), placements = table.value("room_items_def", json());
            const std::string in = "data/rooms/" + name + "/" + file + ": ";
            if (placements.is_null())
                for (const auto& [id, kind] : table.items()) reads.check_item(kind, in + id + ": ");
            else reads.check_keys(table, in);
            for (const json& item : placements) reads.check_item(item, in + item.value("name", "") + ": ");
        }
    }
    return unread;
}

}  // namespace bake
