#include "tools/bake/data.hpp"

#include <map>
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
    json table = json::object();
    for (const auto& [file, sheet] : sheets)
        for (const auto& [group, keys] : sheet.items())
            for (const auto& [key, translations] : keys.items())
                within(file.string() + ": " + key, [&] {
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
    for (const auto& language : read_json(data / "languages.json"))
        resources.put_text("languages/" + language.at("file").get<std::string>() + ".json",
                           table_of(language.at("code"), sheets).dump());
}

}  // namespace bake
