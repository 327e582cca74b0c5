#include "game/frame/utils/table_files.hpp"

#include <stdexcept>

namespace utils {

using engine::json;
namespace files = engine::files;

std::optional<json> decode(std::string_view text) {
    constexpr int deepest = 100;  // copies of a record take stack for each level
    try {
        return json::parse(text, [](int depth, json::parse_event_t, json&) {
            if (depth > deepest) throw std::length_error("a record in a record in a record …");
            return true;
        });
    } catch (const std::exception&) {
        return {};
    }
}

std::string encode(const json& record) { return record.dump(-1, ' ', false, json::error_handler_t::replace); }

json loadTable(std::string_view name, files::folder in) {
    if (const auto content = files::read(in, name))
        if (auto record = decode(*content)) return *std::move(record);
    if (in == files::folder::documents) files::set_aside(in, name);  // also one that may not be read
    return nullptr;
}

bool saveTable(const json& record, std::string_view name) {
    return files::write(files::folder::documents, name, encode(record));
}

void saveTable_soon(const json& record, std::string_view name) {
    files::write_soon(files::folder::documents, name, encode(record));
}

bool fileExists(std::string_view name, files::folder in) { return files::exists(in, name); }

}  // namespace utils
