// What a table may say, as "data/tables.json" describes it. The shape of a value is one of these, or several ("number|text"):
// - a word ("number", "sound"), or the name of a record or of a choice there
// - a number from the one to the other ("0.3-2")
// - a picture's file, with "*" for what the table says of it
// - a list ("[number]"), perhaps of at least so many ("[3 number]"), and at most ("[1-5 number]"), or with an entry of each name
//   of a choice ("[pot_part drawn]")
// - names with values ("{sound}"), perhaps names of a kind ("{scene:sound}")
// What a record can't do without ends in "!"; behind that may stand what it has when nothing better is found.
#pragma once

#include <functional>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <string>
#include <string_view>
#include <vector>

class table_shapes {
public:
    using json = nlohmann::json;

    // For each word what is wrong with a value, or "". "number", "text" and their like are known; "picture" is asked for all
    // pictures.
    using words = std::map<std::string, std::function<std::string(const json&)>, std::less<>>;

    table_shapes(const json& described, words words);

    // Leaves out what is wrong, and answers it by file, entry and key. What a record can't do without, it then has from one
    // beside it, or as plain as can be.
    std::vector<std::string> mend(json& table, std::string_view shape, std::string_view file) const;

private:
    struct key {
        std::string shape;
        bool needed;
        json otherwise;
    };
    using record = std::map<std::string, key, std::less<>>;
    using names = std::set<std::string, std::less<>>;
    struct place;

    const record* find_record(std::string_view shape) const;
    bool is_word(std::string_view shape) const;
    std::string problem(const json& value, std::string_view word) const;
    bool fits(const json& value, std::string_view shape) const;
    std::string_view choose(const json& value, std::string_view shapes) const;

    bool clean(json& value, std::string_view shapes, const place& at) const;
    bool clean_word(json& value, std::string_view word, const place& at) const;
    bool unquote(json& value, std::string_view word) const;
    bool clean_list(json& list, std::string_view of, const place& at) const;
    void call_each(json& list, names missing, const place& at) const;
    void clean_values(json& names, std::string_view of, const place& at) const;
    void clean_record(json& value, const record& keys, const place& at) const;
    void clean_names(json& value, const record& keys, const place& at) const;
    void collect(std::string_view shapes, std::set<const record*>& all) const;
    std::string meant_by(const std::string& name, const json& of, const record& keys, const json& in) const;

    bool is_whole(const json& value, std::string_view shapes) const;
    void complete(json& value, std::string_view shapes, const json* like) const;
    json plain(std::string_view shapes) const;

    std::map<std::string, record, std::less<>> records_;
    std::map<std::string, names, std::less<>> choices_;
    words words_;
};
