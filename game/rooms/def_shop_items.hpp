// The catalogue of what is sold for coins one by one: clothes, fish, and the looks of the things that stand in the
// rooms. Designers keep it in data/shop_items.json; it is read once.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/events.hpp"
#include "game/frame/record.hpp"

namespace def_shop_items {

struct shop_item {
    float sort_index = 0;
    int price = 0;                        // coins; 0: free, and owned without being bought
    bool is_reward = false;               // never sold: only who has won it owns it
    std::string name;                     // for analytics
    std::string pack;                     // seasonal; empty: always there
    int item_id = 0;                      // of room things: the definition's variant
    std::string slider;                   // "hue", else shades of grey
    engine::json outline_icon;            // {image, width, height} in the rental popup

    // clothes
    bool not_in_wardrobe = false, hide_ears = false, head_only = false, cant_have_hat = false, add_char_id = false;
    bool fix_holes = false, is_propeller = false;
    bool cuts_glasses = false;            // its hood leaves room for the skin "glasses_…_cut" alone
    float x_offset = 0, y_offset = 0, rotation = 0;

    RECORD_FIELDS(sort_index, price, is_reward, name, pack, slider, outline_icon, not_in_wardrobe, hide_ears, head_only,
                  cant_have_hat, add_char_id, fix_holes, is_propeller, cuts_glasses, x_offset, y_offset, rotation);

    bool is_free() const { return price <= 0 && !is_reward; }
};

// Clothes ("clothes", "hats") by their number, room things ("hall", "door") by their place in the shop; both from 1.
const std::vector<shop_item>& list(std::string_view section, std::string_view name);
const shop_item* find(std::string_view section, std::string_view name, int id);
const shop_item* fish(int id);

// Whether a seasonal pack is on now; no pack always is.
bool is_active(const std::string& pack);
// Whether everybody keeps what a pack brought when it was on.
bool stays_unlocked(const std::string& pack);

}  // namespace def_shop_items
