/*
 * Writes a map as one line of pairs and reads it back through parse. A text that breaks the format
 * anywhere is refused as a whole, so no half-read list comes out.
 */
#include "game/frame/utils/key_value_files.hpp"

#include "engine/files.hpp"

namespace utils {
namespace {

namespace files = engine::files;

constexpr std::string_view between = "<=>";

std::optional<key_values> parse(std::string_view text) {
    key_values values;
    while (!text.empty()) {
        const auto end = text.find('~');
        const auto middle = text.find(between);
        // Refuses a pair without its closing "~", with an empty key or without "<=>" before the
        // "~".
        if (end == text.npos || middle == 0 || middle >= end) return {};
        // In "a<=>1~" the separator is at 1 and the end at 5, so the value has 5 - 1 - 3 = 1
        // character. Of equal keys the first one wins.
        values.emplace(text.substr(0, middle), text.substr(middle + between.size(), end - middle - between.size()));
        text.remove_prefix(end + 1);
    }
    return values;
}

}  // namespace

void save_key_values(const key_values& values, std::string_view name) {
    std::string text;
    for (const auto& [key, value] : values) text.append(key).append(between).append(value) += '~';
    files::keep(name, std::move(text));
}

std::optional<key_values> load_key_values(std::string_view name) { return files::recall(name, parse); }

}  // namespace utils
