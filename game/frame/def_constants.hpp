// Prices, durations and a few looks that several parts of the game share; designers set them in "data/constants.json".
#pragma once

#include <optional>
#include <vector>

#include "game/frame/record.hpp"

struct value_range {
    float from = 0, to = 0;
    RECORD_FIELDS(from, to);
};

struct shared_constants {
    // coins
    int cake_coins_price, magic_broom_coins_price, shop_video_reward_amount, continue_minigame_price;
    int fruits_price, colors_price, biologyroom_potion_price, potion_price, ingredient_price, chemistry_rv_price;
    int double_ingredients_price, double_potion_price, mini_price, album_packet_price;
    float coins_progress_multiplier;         // of every fraction of a coin that play earns
    bool decrease_shop_video_reward;

    // hours
    int clothes_rent_duration, character_rent_duration, toybox_rent_duration;
    // seconds
    int potion_effect_duration, album_free_packet_time, album_free_packet_time_ads_free;
    int album_first_free_packet_time, album_free_packet_video_reward;

    int max_stains_count;                    // of one kind in a room
    int album_duplicates_needed;             // for one packet
    float mg_ingredients_fill_amount;        // part of the tube that one ingredient fills

    int winning_dress;                       // on a minigame's last screen …
    std::optional<int> winning_hat, winning_glasses;  // … without hat and glasses

    std::optional<float> dress_scale, hat_scale, glasses_scale;  // in the wardrobe; absent: as large as they fit

    std::vector<value_range> mini_progress_ranges, mini_star_ranges;  // progress points

    bool debug_scaling = false;              // the developer tools switch the rooms' zoom buttons on

    RECORD_FIELDS(cake_coins_price, magic_broom_coins_price, shop_video_reward_amount, continue_minigame_price,
                  fruits_price, colors_price, biologyroom_potion_price, potion_price, ingredient_price,
                  chemistry_rv_price, double_ingredients_price, double_potion_price, mini_price, album_packet_price,
                  coins_progress_multiplier, decrease_shop_video_reward, clothes_rent_duration, character_rent_duration,
                  toybox_rent_duration, potion_effect_duration, album_free_packet_time, album_free_packet_time_ads_free,
                  album_first_free_packet_time, album_free_packet_video_reward, max_stains_count,
                  album_duplicates_needed, mg_ingredients_fill_amount, winning_dress, winning_hat, winning_glasses,
                  dress_scale, hat_scale, glasses_scale, mini_progress_ranges, mini_star_ranges);
};

inline shared_constants def_constants{};

void load_constants();  // after the settings
