/*
 * Turns the rows of the particle data into effects, once, at the first search. Each row is first
 * completed from the row it is like, then read into an effect with at least one type. The pointers
 * handed out stay valid, as the map is never changed afterwards.
 */
#include "game/particles/effect.hpp"

#include "engine/files.hpp"

namespace {

using engine::json;

// Follows `like` through as many rows as there are, so they must not form a circle. What the row
// itself gives wins.
json row(const json& all, const std::string& name) {
    json own = all.at(name);
    if (!own.contains("like")) return own;
    json whole = row(all, own["like"]);
    if (own.contains("types")) whole.erase("types");
    // Not inherited, so that a row without a `type` is named after its emitter.
    whole.erase("type");
    whole.merge_patch(own);
    return whole;
}

// What stands beside the types holds for each of them.
effect read(const json& from) {
    effect made;
    record::read(made, from);
    effect_type common;
    record::read(common, from);
    // "E_fire" gives "P_fire".
    common.name = from.value("type", made.emitter.empty() ? "" : "P" + made.emitter.substr(1));
    const json own = from.value("types", json::array());
    for (const json& entry : own) {
        effect_type type = common;
        type.name += "_" + std::to_string(made.types.size() + 1);
        record::read(type, entry);
        // Reading the entry may have replaced the common properties, so they are put back and the
        // entry's own laid over them one by one.
        type.properties = common.properties;
        type.properties.merge_patch(entry.value("properties", json::object()));
        made.types.push_back(std::move(type));
    }
    if (own.empty()) made.types.push_back(std::move(common));
    return made;
}

}  // namespace

const effect* effect::find(std::string_view name) {
    static const auto all = [] {
        std::map<std::string, effect, std::less<>> effects;
        const json& rows = engine::files::data("data/particles.json");
        for (const auto& [key, ignored] : rows.items()) effects.emplace(key, read(row(rows, key)));
        return effects;
    }();
    const auto found = all.find(name);
    return found == all.end() ? nullptr : &found->second;
}
