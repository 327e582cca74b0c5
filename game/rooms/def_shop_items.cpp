/*
 * Loads the catalogue at the first call of list() and keeps it for the run, so references and
 * pointers into it stay good. find() and fish() go through list() and count places from 1. The
 * seasonal order is fixed on loading, while the two questions about packs ask the settings at each
 * call.
 */
#include "game/rooms/def_shop_items.hpp"

#include <algorithm>
#include <map>

#include "engine/files.hpp"
#include "game/frame/tavrin_settings.hpp"

namespace def_shop_items {

namespace {

using lists = std::map<std::string, std::vector<shop_item>, std::less<>>;

shop_item row(const engine::json& record, bool christmas) {
    shop_item item;
    record::read(item, record);
    if (christmas) item.sort_index = record.value("christmas_sort_index", item.sort_index);
    return item;
}

// The order of the season holds for the whole run, so that a variant keeps its number.
std::map<std::string, lists, std::less<>> load() {
    const bool christmas = tavrin_settings.pack("christmas");
    std::map<std::string, lists, std::less<>> sections;
    for (const auto& [section, named_lists] : engine::files::data("data/shop_items.json").items()) {
        for (const auto& [name, rows] : named_lists.items()) {
            auto& list = sections[section][name];
            for (const auto& record : rows) list.push_back(row(record, christmas));
            // Their id is the place in the table, so sorting here would make find() return
            // something else. Their item_id stays 0.
            if (section == "clothes" || section == "fish") continue;  // known by their numbers, sorted when shown
            // Numbered before sorting, so item_id keeps the place in the table while find() goes
            // by the place in the shop. Sort indices 3, 1, 2 give the variants 2, 3, 1, and find()
            // with id 1 returns variant 2. Equal indices stay in table order.
            for (std::size_t i = 0; i < list.size(); ++i) list[i].item_id = int(i) + 1;
            std::ranges::stable_sort(list, {}, &shop_item::sort_index);
        }
    }
    return sections;
}

}  // namespace

const std::vector<shop_item>& list(std::string_view section, std::string_view name) {
    static const auto sections = load();
    static const std::vector<shop_item> nothing;
    auto lists = sections.find(section);
    if (lists == sections.end()) return nothing;
    auto found = lists->second.find(name);
    return found == lists->second.end() ? nothing : found->second;
}

const shop_item* find(std::string_view section, std::string_view name, int id) {
    const auto& items = list(section, name);
    return id >= 1 && id <= int(items.size()) ? &items[id - 1] : nullptr;
}

const shop_item* fish(int id) { return find("fish", "fish", id); }

bool is_active(const std::string& pack) { return pack.empty() || tavrin_settings.pack(pack); }

bool stays_unlocked(const std::string& pack) {
    // Looked up without inserting: a pack that isn't listed counts as not having been on.
    const auto before = tavrin_settings.prev_active_packs.find(pack);
    return tavrin_settings.leave_special_packs_unlocked && before != tavrin_settings.prev_active_packs.end() &&
           before->second;
}

}  // namespace def_shop_items
