/*
 * Reads the songs from the JSON data, turns key names into the numbers the keyboard uses, and
 * joins the phrases of each song into one list of notes, in the order of the buttons.
 */
#include "game/minigames/piano/songs.hpp"

#include "engine/files.hpp"

namespace piano {

using engine::json;

namespace {

note read_note(const json& from) {
    note read{from.at(0)};
    // ["400 ms", then names] in numbers: 400, "w0", "b1" become a delay of 400 and the keys 0 and
    // 12; unknown names are dropped.
    for (std::size_t i = 1; i < from.size(); ++i)
        if (const auto key = find_key(from[i])) read.keys.push_back(*key);
    return read;
}

}  // namespace

std::optional<int> find_key(const std::string& name) {
    for (int white = 0; white < white_keys; ++white)
        if (name == "w" + std::to_string(white)) return white;
    for (int black = 1; black <= black_keys; ++black)
        if (name == "b" + std::to_string(black)) return white_keys + black - 1;
    return {};
}

const std::vector<song>& songs() {
    // Built once, at the first call, and kept, since the teacher holds a pointer into it.
    static const std::vector<song> all = [] {
        const json& from = engine::files::data("data/minigames/musicroom/piano.json");
        std::vector<song> read;
        for (const json& id : from.at("buttons")) {
            auto& song = read.emplace_back();
            for (const json& phrase : from.at("songs").at(std::to_string(id.get<int>())))
                for (const json& note : phrase) song.push_back(read_note(note));
        }
        return read;
    }();
    return all;
}

}  // namespace piano
