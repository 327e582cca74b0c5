#include "game/items/gym/bearing.hpp"

#include <algorithm>

#include "game/frame/lib_database.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/fruit.hpp"
#include "game/rooms/def_shop_item_links.hpp"
#include "game/rooms/def_shop_items.hpp"
#include "game/rooms/room_object.hpp"

namespace gym {

using engine::json;

bearing::bearing(room_item& item, int flowers, int most) : item_(item), most_(most), fruits_(flowers) {
    item.post_create_next_frame = [this] { begin_visit(); };
    item.on_remove = [this](room_item& picked) {
        std::ranges::replace(fruits_, engine::ref(picked), engine::ref<room_item>());
        save();
    };
    item.before_edit_destroy = [this] { put_aside(); };
    item.on_edit = [this](bool on, bool replaced, bool owned) {
        if (replaced) return try_on(owned);
        if (!on) save();
    };
}

int bearing::count_parts(const room_item& item, const std::string& prefix) {
    int n = 0;
    while (item.item(prefix + std::to_string(n + 1))) ++n;
    return n;
}

void bearing::begin_visit() {
    crop kept;
    record::read(kept, item_.saved_param("crop", json::object()));
    show(add_new(kept, false));
    save();
}

// ---- looks ----

void bearing::put_aside() {
    item_.params.data["crops"][std::to_string(item_.current_id)] = record::write(now());  // goes on to the next look
    for (auto& fruit : fruits_)
        if (fruit) item_.room_ref->destroy_and_remove_item(*fruit);
}

void bearing::try_on(bool owned) {
    item_.cancel_timer("post_create_delay");
    const json crops = item_.params.data.value("crops", json::object());
    const auto known = crops.find(std::to_string(item_.current_id));
    if (known == crops.end()) return show(add_new({}, !owned));
    crop kept;
    record::read(kept, *known);
    show(kept);
}

// ---- what it bears ----

int bearing::cap() const {
    const auto* link = def_shop_item_links::master_of(item_.room_ref->room_name, item_.idx).link;
    if (!link) return most_;
    const auto& looks = def_shop_items::list(link->def, link->item_id);
    int owned = 0;
    for (int n = 1; n <= int(looks.size()); ++n)
        owned += looks[n - 1].is_free() || lib_database::is_item_owned(link->def, link->item_id, n);
    return most_ * (1 + owned);
}

bearing::crop bearing::add_new(crop kept, bool all) {
    auto among = [](const numbers& list, int n) { return std::ranges::find(list, n) != list.end(); };
    numbers free;
    for (int n = 1; n <= flowers(); ++n)
        if (!among(kept.fruits, n) && !among(kept.buds, n)) free.push_back(n);
    const int there = item_.room_ref->counters[item_.properties.at("fruit_count_idx")];
    const int count = all ? int(free.size()) : new_ones(kept, int(free.size()), cap() - there);
    utils::shuffle_array(free);
    numbers& grown = young(kept);
    grown.insert(grown.end(), free.begin(), free.begin() + std::clamp(count, 0, int(free.size())));
    return kept;
}

void bearing::show(const crop& borne) {
    auto exists = [this](int n) { return n >= 1 && n <= flowers(); };
    for (int n : borne.fruits)
        if (exists(n) && !fruits_[n - 1]) show_fruit(n);
    for (int n : borne.buds)
        if (exists(n) && !fruits_[n - 1]) show_bud(n);
}

bearing::crop bearing::now() const {
    crop result;
    for (int n = 1; n <= flowers(); ++n) {
        if (fruits_[n - 1]) result.fruits.push_back(n);
        else if (has_bud(n)) result.buds.push_back(n);
    }
    return result;
}

void bearing::save() const {
    item_.save_param("crop", record::write(now()));
}

room_item& bearing::hang(int flower, item_placement fruit) {
    fruit.name = fruit.id + std::to_string(flower);
    room_item& made = hang_fruit(item_, fruit);
    fruits_[flower - 1] = made;
    return made;
}

}  // namespace gym
