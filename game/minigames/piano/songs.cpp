#include "game/minigames/piano/songs.hpp"

#include "engine/files.hpp"

namespace piano {

using engine::json;

namespace {

// "w0" is the first white key, "b1" the first black one.
int key_of(const std::string& name) {
    const int number = std::stoi(name.substr(1));
    return name[0] == 'w' ? number : white_keys + number - 1;
}

note read_note(const json& from) {
    note read{from.at(0)};
    for (std::size_t i = 1; i < from.size(); ++i)
        if (from[i] != "-") read.keys.push_back(key_of(from[i]));
    return read;
}

}  // namespace

const std::vector<song>& songs() {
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
