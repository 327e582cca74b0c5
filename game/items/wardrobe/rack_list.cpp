/*
 * Decides which pieces of a kind are shown and sorts them by a single number, smallest first. A
 * running rent counts as minus the seconds it has left, a gift as 0 and other pieces as their sort
 * index. The offers are shared by all lists, while the stamps of what was bought from them belong
 * to one list.
 */
#include "game/items/wardrobe/rack_list.hpp"

#include <algorithm>

#include "engine/clock.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/session.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/rooms/def_shop_items.hpp"

namespace wardrobe {

namespace {

// The offers last for the whole run, until their piece is bought or rented.
std::map<std::string_view, int> offers;

double rent_seconds() { return def_constants.clothes_rent_duration * 3600.0; }

bool is_owned(const clothes& kind, int id) { return lib_database::is_item_owned("clothes", kind.list, id); }

// A gift shows only once it is owned. Other pieces need an active pack, unless they are owned or
// their pack stays unlocked.
bool is_shown(const clothes& kind, int id, const def_shop_items::shop_item& item) {
    if (item.not_in_wardrobe || kind.picture(id).empty() || (item.is_reward && !is_owned(kind, id))) return false;
    return def_shop_items::is_active(item.pack) || is_owned(kind, id) || def_shop_items::stays_unlocked(item.pack);
}

// Draws among pieces that have a price and a picture and are neither owned nor rented; 0 if there
// are none. Numbers begin at 1, so piece 1 is items[0].
int pick(const clothes& kind) {
    std::vector<int> candidates;
    const auto& items = def_shop_items::list("clothes", kind.list);
    for (int id = 1; id <= int(items.size()); ++id) {
        const auto& item = items[id - 1];
        if (item.price > 0 && !item.is_reward && !kind.picture(id).empty() && def_shop_items::is_active(item.pack) &&
            !is_owned(kind, id) && !lib_database::is_item_rented("clothes", kind.list, id))
            candidates.push_back(id);
    }
    return candidates.empty() ? 0 : candidates[engine::random_int(0, int(candidates.size()) - 1)];
}

}  // namespace

int rack_list::offered(const clothes& kind) {
    if (!session.video_ads) return 0;
    // A 0 is never kept as an answer: each call draws again until some piece can be offered.
    if (!offers[kind.list]) renew_offer(kind);
    return offers[kind.list];
}

void rack_list::renew_offer(const clothes& kind) {
    offers[kind.list] = pick(kind);
    utils::print_debug("WARDROBE FUNCTIONS", "Set new rentable item", kind.list, "to", offers[kind.list]);
}

// The piece must be saved as owned or rented before this call, or pick could draw it again. One
// that wasn't on offer changes nothing here.
void rack_list::bought(const clothes& kind, int id) {
    if (id != offers[kind.list]) return;
    stamps_[kind.list][id] = double(engine::clock::calendar()) + rent_seconds();
    renew_offer(kind);
}

std::vector<int> rack_list::pieces(const clothes& kind) {
    const double now = double(engine::clock::calendar());
    const int offer = offered(kind);
    const auto& items = def_shop_items::list("clothes", kind.list);
    std::vector<std::pair<double, int>> order;
    for (int id = 1; id <= int(items.size()); ++id) {
        if (!is_shown(kind, id, items[id - 1])) continue;
        double place = items[id - 1].is_reward ? 0 : items[id - 1].sort_index;
        if (const auto end = lib_database::rented_item_end_time("clothes", kind.list, id); end > 0)
            place = now - double(end);
        // With a rent of 2 hours the offer gets -7201, just ahead of a piece rented this second at
        // -7200. The stamp is looked up last and overrides the rest, so a piece bought outright
        // from the offer still lies among the rented ones at first.
        if (id == offer) place = -rent_seconds() - 1;
        if (auto stamp = stamps_[kind.list].find(id); stamp != stamps_[kind.list].end()) place = now - stamp->second;
        order.emplace_back(place, id);
    }
    std::ranges::sort(order);
    std::vector<int> ids;
    for (const auto& [place, id] : order) ids.push_back(id);
    return ids;
}

}  // namespace wardrobe
