/*
 * Turns the table of redecorable things into one map of links per room, built at the first call of
 * room() and kept for the run, so the pointers that master_of() hands out stay good. Loading
 * rewrites followers to name their master, and master_of() goes that one step back.
 */
#include "game/rooms/def_shop_item_links.hpp"

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "game/frame/tavrin_settings.hpp"

namespace def_shop_item_links {

namespace {

room_links load_room(const engine::json& records) {
    const bool christmas = tavrin_settings.pack("christmas");
    room_links written, links;
    for (const auto& [name, record] : records.items()) {
        shop_item_link& link = written[name];
        record::read(link, record);
        if (christmas && record.contains("christmas")) record::read(link, record["christmas"]);
        if (link.direction.empty()) link.direction = engine::random_int(0, 1) ? "down" : "up";
    }
    links = written;
    for (const auto& [name, link] : written) {
        // This replaces the follower's whole record, whatever the table says about it. The loop
        // reads the untouched copy meanwhile. Clearing the list below leaves linked_to in place,
        // so the choice is still the master's.
        for (const std::string& follower : link.linked) links[follower] = {.linked_to = name};
        if (link.remove_linked) links[name].linked.clear();
    }
    return links;
}

}  // namespace

const room_links& room(std::string_view room_name) {
    static const auto rooms = [] {
        std::map<std::string, room_links, std::less<>> result;
        for (const auto& [name, records] : engine::files::data("data/shop_item_links.json").items())
            result[name] = load_room(records);
        return result;
    }();
    static const room_links nothing;
    auto found = rooms.find(room_name);
    return found == rooms.end() ? nothing : found->second;
}

master master_of(std::string_view room_name, const std::string& item) {
    const room_links& links = room(room_name);
    auto link = links.find(item);
    if (link == links.end()) return {item};
    if (link->second.linked_to.empty()) return {item, &link->second};
    // Needs no check: linked_to is set by load_room() alone, to a name that is in the same map.
    auto followed = links.find(link->second.linked_to);
    return {followed->first, &followed->second};
}

}  // namespace def_shop_item_links
