#include "game/rooms/item_properties.hpp"

#include "engine/clock.hpp"

std::string sound_names::any() const {
    return names.empty() ? std::string() : names[engine::random_int(0, int(names.size()) - 1)];
}

static void from_json(const engine::json& value, sound_names& sounds) {
    if (value.is_string()) sounds.names = {value.get<std::string>()};
    else value.get_to(sounds.names);
}

static void from_json(const engine::json& value, char_facing& facing) {
    facing = value == "auto" ? char_facing::as_it_looks : value.get<int>() < 0 ? char_facing::right : char_facing::left;
}

void item_properties::read(const engine::json& table) {
    record::read(*this, table);
    stack_kind = table.value("kind", stack_kind);
    if (const auto doors = table.find("is_opened"); doors != table.end() && doors->is_array()) doors->get_to(opened_doors);
}
