#include "game/frame/def_languages.hpp"

#include "engine/files.hpp"

const std::vector<language_def>& def_languages() {
    static const auto list = engine::files::data("data/languages.json").get<std::vector<language_def>>();
    return list;
}

const language_def* find_language(int index) {
    const auto& list = def_languages();
    return index >= 1 && index <= static_cast<int>(list.size()) ? &list[index - 1] : nullptr;
}
