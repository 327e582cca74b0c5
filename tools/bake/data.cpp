/*
 * Writes the designers' JSON into the resources, without its white space, and turns the text
 * sheets into a table for each language. The first loop has to be through before the second
 * begins, since every table is put together from all the sheets. Only files directly in data/texts
 * count as sheets.
 */
#include "tools/bake/data.hpp"

#include <map>
#include <set>
#include <stdexcept>
#include <string>

#include "tools/bake/files.hpp"

namespace bake {

namespace fs = std::filesystem;

namespace {

const fs::path data = "data", texts = data / "texts";

// {group: {key: {language: text}}} becomes {group: {key: text}}; the keys of group "" stand at the top.
// What isn't translated yet stays English.
json table_of(const std::string& language, const std::map<fs::path, json>& sheets) {
    // With {"menu": {"play": {"en": "Play", "de": "Spielen"}}}, "de" gets "Spielen" and "fr" gets
    // "Play". Sheets are merged in the order of their paths, so a key that comes twice in a group
    // keeps the later text.
    json table = json::object();
    for (const auto& [file, sheet] : sheets)
        for (const auto& [group, keys] : sheet.items())
            for (const auto& [key, translations] : keys.items())
                within(file.string() + ": " + key, [&] {
                    // Checked even where the wanted language has its own text, because at("en") is
                    // evaluated in either case.
                    if (!translations.contains("en")) throw std::runtime_error("the English text, en, is missing");
                    (group.empty() ? table : table[group])[key] = translations.value(language, translations.at("en"));
                });
    return table;
}

}  // namespace

void bake_data(resource_folder& resources) {
    std::map<fs::path, json> sheets;
    for (const auto& entry : fs::recursive_directory_iterator(data)) {
        if (entry.path().extension() != ".json") continue;
        if (entry.path().parent_path() == texts)
            sheets[entry.path()] = read_json(entry.path());
        else
            resources.put_text(entry.path(), read_json(entry.path()).dump());
    }
    std::set<std::string> codes;
    for (const auto& language : read_json(data / "languages.json")) {
        const std::string table = table_of(language.value("code", ""), sheets).dump();
        within("data/languages.json: " + language.value("name", ""), [&] {
            // Here at throws if code or file is missing, while value above let the table be built
            // without a code.
            const std::string code = language.at("code"), file = language.at("file");
            if (!codes.insert(code).second) throw std::runtime_error("there is another language with the code " + code);
            resources.put_text("languages/" + file + ".json", table);
        });
    }
}

}  // namespace bake
