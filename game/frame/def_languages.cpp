/*
 * Reads the language list once and translates between its places, counted from 1, and device
 * locales.
 */
#include "game/frame/def_languages.hpp"

#include <algorithm>

#include "engine/files.hpp"
#include "engine/names.hpp"

const std::vector<language_def>& def_languages() {
    static const auto list = engine::files::data("data/languages.json").get<std::vector<language_def>>();
    return list;
}

const language_def* find_language(int index) {
    const auto& list = def_languages();
    return index >= 1 && index <= static_cast<int>(list.size()) ? &list[index - 1] : nullptr;
}

int language_of(std::string_view locale) {
    // "de-AT" gives the whole "de-at" and the code "de"; without a separator both are the same.
    const auto whole = engine::lower_case(std::string(locale)), code = whole.substr(0, whole.find_first_of("-_"));
    const auto& list = def_languages();
    const auto found = std::ranges::find_if(list, [&](const language_def& language) {
        if (language.locale_identifier) return engine::lower_case(language.code) == whole;
        // Compared as it stands with a lower-case code, so these codes must be lower case in the
        // data. The first match wins.
        return language.code == code || std::ranges::count(language.other_codes, code) > 0;
    });
    return found == list.end() ? 0 : static_cast<int>(found - list.begin()) + 1;
}
