/*
 * Reads and writes whole files and names the file in what it throws. read_json() does its work
 * inside within(), which hands any problem to blame(), so failures of reading, of the parser and
 * of the check for repeated keys all leave in one form.
 */
#include "tools/bake/files.hpp"

#include <fstream>
#include <iterator>
#include <set>
#include <stdexcept>
#include <vector>

namespace bake {

namespace fs = std::filesystem;

std::string read(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) throw std::runtime_error(file.string() + ": can't be read");
    return {std::istreambuf_iterator<char>(in), {}};
}

namespace {

// One for each object that the parser is inside, outermost first; arrays open none.
struct open_record {
    std::string name, key;  // its own, if it has told it already; the one being read
    std::set<std::string> keys;
};

std::string place(const std::vector<open_record>& around) {
    std::string text;
    for (const open_record& record : around)
        text += ": " + (record.name.empty() ? "" : record.name + ": ") + record.key;
    return text;
}

}  // namespace

json read_json(const fs::path& file) {
    std::vector<open_record> around;
    const auto look = [&](int, json::parse_event_t event, const json& parsed) {
        if (event == json::parse_event_t::object_start) around.emplace_back();
        if (event == json::parse_event_t::object_end) around.pop_back();
        if (event == json::parse_event_t::value && parsed.is_string() && !around.empty() && around.back().key == "name")
            around.back().name = parsed;
        // The parser itself would accept a repeated key. If an object named "walk" in the list
        // "clips" has "speed" twice, the message says "clips: walk: speed"; the name appears only
        // if it was read before the repeated key.
        if (event == json::parse_event_t::key && !around.back().keys.insert(around.back().key = parsed).second)
            throw std::runtime_error(file.string() + place(around) + " stands there twice");
        return true;
    };
    return within(file, [&] { return json::parse(read(file), look); });
}

void blame(const fs::path& file, const std::exception& problem) {
    std::string message = problem.what();
    const std::string where = file.string() + ": ";
    // This goes first, since the next check looks at the start: "[json.exception.parse_error.101]
    // parse error at" becomes "parse error at".
    if (message.starts_with("[json.")) message.erase(0, message.find("] ") + 2);  // its number
    if (message.starts_with("parse error"))
        message += "; before it a comma, bracket or quotation mark is missing or one too many";
    throw std::runtime_error(message.starts_with(where) ? message : where + message);
}

void write(const fs::path& file, std::string_view content) {
    if (file.has_parent_path()) fs::create_directories(file.parent_path());
    std::ofstream out(file, std::ios::binary);
    // The flush brings a full disk to light here, as the destructor would keep silent. A file that
    // couldn't be opened fails here too.
    if (!out.write(content.data(), std::ssize(content)).flush()) throw std::runtime_error(file.string() + ": can't be written");
}

}  // namespace bake
