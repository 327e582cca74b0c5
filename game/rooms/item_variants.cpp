/*
 * Turns a placement into a variant number and, for items linked to the shop, into the variant of
 * the definition found there. Reading goes through the name of the item's master, so that items
 * with one master share one stored number. An item without a link uses its number for both.
 */
#include "game/rooms/item_variants.hpp"

#include <algorithm>

#include "game/frame/lib_database.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/rooms/def_shop_item_links.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/item_records.hpp"

namespace item_variants {

namespace {

int at_first(const item_placement& placement) { return std::max(placement.item_id, 1); }

int stored_under(std::string_view room, const std::string& name, const item_placement& placement) {
    // Anything but a number, such as null, falls back to the placement; an item_id of 0 or less
    // then becomes 1.
    const engine::json variant = lib_database::get_room_data(room, name);
    return variant.is_number() ? variant.get<int>() : at_first(placement);
}

}  // namespace

int stored(std::string_view room, const item_placement& placement) {
    return stored_under(room, def_shop_item_links::master_of(room, placement.name).name, placement);
}

bool follows(std::string_view room, const std::string& item, const std::string& master) {
    const auto& links = def_shop_item_links::room(room);
    auto link = links.find(item);
    return link != links.end() && !master.empty() && link->second.linked_to == master;
}

choice choose(std::string_view room, const item_placement& placement, const std::string& parent_id, int wanted) {
    auto master = def_shop_item_links::master_of(room, placement.name);
    if (!master.link && !parent_id.empty()) master = def_shop_item_links::master_of(room, parent_id);
    const int id = wanted ? wanted : stored_under(room, master.name, placement);
    if (!master.link) return {id, id};

    auto row = [&](int variant) { return def_shop_items::find(master.link->def, master.link->item_id, variant); };
    const auto* item = row(id);
    if (item && (!tavrin_settings.lock_inactive_special_packs || def_shop_items::is_active(item->pack)))
        return {id, item->item_id};
    // Stored 7 in an inactive pack with a placement of 2 gives row 2, whose pack isn't checked
    // again; a wanted 7 stays 7.
    const int instead = wanted ? wanted : at_first(placement);
    item = row(instead);
    return {instead, item ? item->item_id : instead};
}

}  // namespace item_variants
