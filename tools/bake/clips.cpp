#include "tools/bake/clips.hpp"

#include <map>
#include <sstream>

#include "tools/bake/command.hpp"
#include "tools/bake/cores.hpp"

namespace bake {

namespace fs = std::filesystem;

namespace {

// A book, and the one that it begins with.
void add_book(digest& key, const fs::path& book) {
    key.add_file(book);
    std::istringstream lines(read(book));
    for (std::string line; std::getline(lines, line);)
        if (line.starts_with("use ")) add_book(key, book.parent_path() / line.substr(4, line.find_first_of(" #", 4) - 4));
}

}  // namespace

std::vector<json> bake_clips(const cache& cache, resource_folder& resources) {
    std::map<fs::path, fs::path> books;
    for (const auto& entry : fs::directory_iterator("art/motion"))
        if (entry.path().extension() == ".clips") books[entry.path()];
    on_all_cores(books, [&](auto& item) {
        auto& [book, made] = item;
        digest key = tool_digest("tools/clips");
        add_book(key, book);
        made = cache.get(key.text(), [&book = book](const fs::path& folder) { run({"/usr/bin/python3", "tools/clips/bake.py", book, folder}); });
    });
    std::vector<json> rigs;
    for (const auto& [book, made] : books) {
        resources.put_all("", made / "resources");
        rigs.push_back(read_json(made / "rig.json"));
    }
    return rigs;
}

}  // namespace bake
