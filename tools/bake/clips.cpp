/*
 * Bakes the clip books through a Python tool and later checks the events that their rigs name.
 * bake_clips works in two passes: the folders are made on all cores through the cache, then one
 * thread hands over their resources and reads the rigs. The rigs go on to check_events, which
 * reads the baked sounds.json and so has to run after the sounds.
 */
#include "tools/bake/clips.hpp"

#include <algorithm>
#include <map>
#include <set>
#include <sstream>
#include <stdexcept>

#include "tools/bake/command.hpp"
#include "tools/bake/cores.hpp"

namespace bake {

namespace fs = std::filesystem;

namespace {

// A book, and the one that it begins with.
void add_book(digest& key, const fs::path& book) {
    // The key takes in the books named by "use" lines, at any depth, so a change in one of them
    // bakes this book anew. "use base.clips # shared" gives "base.clips", looked up beside the
    // book that names it.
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
    // The map is complete before the threads start and each writes only its own value; its order
    // keeps the rigs sorted by path.
    on_all_cores(books, [&](auto& item) {
        auto& [book, made] = item;
        digest key = tool_digest("tools/clips");
        add_book(key, book);
        made = cache.get(key.text(), [&book = book](const fs::path& folder) { run({"/usr/bin/python3", "tools/clips/bake.py", book, folder}); });
    });
    std::vector<json> rigs;
    for (const auto& [book, made] : books) {
        within(book.string(), [&] { resources.put_all(made / "resources"); });
        rigs.push_back(read_json(made / "rig.json"));
    }
    return rigs;
}

void check_events(const std::vector<json>& rigs, const fs::path& resources) {
    const json sounds = read_json(resources / "sfx/sounds.json").at("events");
    const std::set<std::string> others = {"drop_object", "drop_sound", "particles", "event"};
    // "animal_laugh" and a pet's "yes" are said by each with his own voice: "a_laugh".
    const auto is_said = [&sounds](std::string word) {
        // "animal_laugh" becomes "laugh", which "a_laugh" fits: 7 letters are 5 + 2. The size test
        // keeps out longer beginnings, such as "big_laugh".
        if (word.starts_with("animal_")) word = word.substr(7);
        return std::ranges::any_of(sounds.items(), [&](const auto& sound) {
            return sound.key().size() == word.size() + 2 && sound.key().ends_with("_" + word);
        });
    };
    std::string unknown;
    for (const json& rig : rigs)
        for (const auto& [event, line] : rig["events"].items())
            if (!others.contains(event) && !sounds.contains(event) && !is_said(event))
                unknown += line.get<std::string>() + ": there is no sound '" + event + "'\n";
    if (unknown.empty()) return;
    unknown.pop_back();
    throw std::runtime_error(unknown);
}

}  // namespace bake
