// The 25 languages of the game; everywhere one is known by its place in this list, from 1.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "game/frame/record.hpp"

struct language_def {
    std::string name_english, code, name, file, icon;  // the icon: a flag in "images/languages/", 22 x 16
    std::vector<std::string> other_codes;              // that devices give for it, too
    bool locale_identifier = false;                    // `code` is a whole one: "pt-BR"
    RECORD_FIELDS(name_english, code, other_codes, locale_identifier, name, file, icon);
};

const std::vector<language_def>& def_languages();
const language_def* find_language(int index);  // null: there is none
int language_of(std::string_view locale);      // of "de" or "de-AT"; 0: none of them
