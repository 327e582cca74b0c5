#include "game/frame/def_constants.hpp"

#include <stdexcept>

#include "engine/files.hpp"
#include "game/frame/record.hpp"
#include "game/frame/tavrin_settings.hpp"

NLOHMANN_DEFINE_TYPE_NON_INTRUSIVE(value_range, from, to)

template <class Visit>
void shared_constants::each_field(Visit visit) {
    RECORD_FIELDS(visit,
        cake_coins_price, magic_broom_coins_price, shop_video_reward_amount, continue_minigame_price, fruits_price,
        colors_price, biologyroom_potion_price, potion_price, ingredient_price, chemistry_rv_price,
        double_ingredients_price, double_potion_price, mini_price, album_packet_price, coins_progress_multiplier,
        decrease_shop_video_reward, clothes_rent_duration, character_rent_duration, toybox_rent_duration,
        potion_effect_duration, album_free_packet_time, album_free_packet_time_ads_free,
        album_first_free_packet_time, album_free_packet_video_reward, max_stains_count, album_duplicates_needed,
        mg_ingredients_fill_amount, dress_scale, hat_scale, glasses_scale, winning_dress, winning_hat,
        winning_glasses, mini_progress_ranges, mini_star_ranges);
}

void load_constants() {
    def_constants = {};
    const auto left = record::take(def_constants, engine::files::data("data/constants.json"));
    if (!left.empty()) throw std::invalid_argument("no such constants: " + left.dump());
    if (tavrin_settings.ads_free) def_constants.album_free_packet_time = def_constants.album_free_packet_time_ads_free;
}
