#include "game/minigames/mathematics/definitions.hpp"

#include <stdexcept>

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/minigames/common/read_places.hpp"

namespace mathematics {

using engine::json;

namespace {

range read_range(const json& from) { return {from.at(0), from.at(1)}; }

}  // namespace

int range::any() const { return engine::random_int(low, high); }

std::string picture(const std::string& name) { return "images/minigames/classroom/mg_math/" + name + ".png"; }

const definitions& definitions::get() {
    static const definitions all;
    return all;
}

definitions::definitions() {
    constexpr auto file = "data/minigames/classroom/math.json";
    const json& from = engine::files::data(file);
    for (const json& each : from.at("levels"))
        levels.push_back({each.at("min"), each.at("max"), read_range(each.at("sums")), read_range(each.at("products")),
                          read_range(each.at("extra_sums")), read_range(each.at("extra_products")),
                          read_range(each.at("extra_quotients"))});
    for (const json& each : from.at("operations"))
        operations.push_back({each.at("name"), each.at("sign"), each.at("place"), int(operations.size()) + 1});
    for (const json& each : from.at("balloon")) balloon.push_back({each.at("part"), read_place(each)});
    balloon_y = from.at("balloon_on_shelf").at("y"), weight_y = from.at("balloon_on_shelf").at("base_y");
    for (const json& each : from.at("cards")) cards.push_back({read_place(each), each.at("tilt")});
    for (const json& each : from.at("card_colors")) card_colors.push_back(utils::rgb2lua(each));
    text_color = utils::rgb2lua(from.at("text_color"));
    for (const json& each : from.at("stickers")) stickers.push_back(picture(each.at("image")));
    if (levels.empty() || operations.empty() || cards.size() < cards_of_a_game || card_colors.size() < cards_of_a_game)
        throw std::runtime_error(std::string(file) + ": a game needs a level, an operation, five cards and five colours");
}

}  // namespace mathematics
