#include "game/heroes/def_heroes.hpp"

#include "engine/files.hpp"

namespace {

hero_def read(const engine::json& from, int number) {
    hero_def hero;
    hero.start.current_animal = number;
    hero.start.name = from.value("name", "");
    hero.start.sort_index = from.value("sort_index", float(number));
    hero.start.current_dress = from.value("current_dress", 1);
    hero.start.current_hat = from.value("current_hat", 0);
    hero.start.current_glasses = from.value("current_glasses", 0);
    hero.start.current_room = from.value("current_room", "");
    hero.start.price = from.value("price", 0);
    hero.start.dont_show = from.value("dont_show", false);
    hero.pack = from.value("pack", "");
    hero.voice = from.value("voice", "");
    hero.song = from.value("song", "");
    hero.colour_intensity = from.value("colour_intensity", hero.colour_intensity);
    hero.zombie_intensity = from.value("zombie_intensity", hero.zombie_intensity);
    hero.zombie_hue = from.value("zombie_hue", hero.zombie_hue);
    hero.baby_outfits = from.value("baby_outfits", std::vector{1, 2, 3, 4, 5, 6});
    return hero;
}

}  // namespace

const std::vector<hero_def>& def_heroes::list() {
    static const std::vector<hero_def> all = [] {
        std::vector<hero_def> made;
        for (const auto& record : engine::files::data("data/heroes/heroes.json"))
            made.push_back(read(record, int(made.size()) + 1));
        return made;
    }();
    return all;
}

const hero_def& def_heroes::of(int number) { return list().at(number - 1); }
