#include "game/items/common/game_reward.hpp"

#include "engine/scenes.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/lib_database.hpp"

namespace {
constexpr auto unpaid = "game_rewards";
}

void keep_game_reward(std::string_view variable, double fraction) {
    engine::scenes::set_variable(variable, fraction);
    lib_database::set_data(unpaid, variable, fraction, {.skip_event = true});
}

void pay_game_reward(std::string_view variable) {
    engine::json fraction = engine::scenes::variable(variable);
    if (fraction.is_null()) fraction = lib_database::get_data(unpaid, variable);
    if (!fraction.is_number()) return;
    engine::scenes::set_variable(variable, false);
    lib_database::in_one_write([&] {
        economy::earn(fraction, true);
        lib_database::set_data(unpaid, variable, nullptr, {.skip_event = true});
    });
}
