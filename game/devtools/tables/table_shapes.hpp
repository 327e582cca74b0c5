// What a table may say, as "data/tables.json" describes it. The shape of a value is a word ("number", "sound"), the name of a
// record there, a list ("[number]"), names with values ("{sound}"), or one of several ("number|text"). What a record can't do
// without ends in "!".
#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

#include "engine/events.hpp"

class table_shapes {
public:
    // For each word what is wrong with a value, or "".
    using words = std::map<std::string, std::function<std::string(const engine::json&)>, std::less<>>;

    table_shapes(const engine::json& records, words words) : records_(records), words_(std::move(words)) {}

    // Takes out what is wrong and reports it behind `where`. False: nothing of the value is of use. Throws when the game
    // can't do without what is missing then.
    bool mend(engine::json& value, std::string_view shape, const std::string& where) const;

private:
    bool fits(const engine::json& value, std::string_view shape) const;
    std::string_view choose(const engine::json& value, std::string_view shapes) const;
    bool mend_list(engine::json& list, std::string_view of, const std::string& where) const;
    void mend_record(engine::json& record, std::string_view shape, const std::string& where) const;

    const engine::json& records_;
    words words_;
};
