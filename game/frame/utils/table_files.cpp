/*
 * Converts records to JSON text and back, and passes both conversions to the engine's file
 * functions under a name in the documents folder.
 */
#include "game/frame/utils/table_files.hpp"

#include <stdexcept>

namespace utils {

using engine::json;
namespace files = engine::files;

std::optional<json> decode(std::string_view text) {
    constexpr int deepest = 100;  // copies of a record take stack for each level
    try {
        return json::parse(text, [](int depth, json::parse_event_t, json&) {
            // Throwing ends the parsing at once, while returning false would just drop the value
            // and read on. The catch below turns it into none, like a syntax error.
            if (depth > deepest) throw std::length_error("a record in a record in a record …");
            return true;
        });
    } catch (const std::exception&) {
        return {};
    }
}

// Bytes that aren't valid UTF-8 are replaced; by default dump would throw and the record would be
// lost.
std::string encode(const json& record) { return record.dump(-1, ' ', false, json::error_handler_t::replace); }

json loadTable(std::string_view name) { return files::recall(name, decode).value_or(nullptr); }

void saveTable(const json& record, std::string_view name) { files::keep(name, encode(record)); }

bool fileExists(std::string_view name) { return files::exists(files::folder::documents, name); }

}  // namespace utils
