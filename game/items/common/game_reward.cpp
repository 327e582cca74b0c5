#include "game/items/common/game_reward.hpp"

#include "engine/scenes.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/lib_database.hpp"

namespace {

constexpr auto unpaid = "game_rewards";

engine::json reward_in(std::string_view variable) {
    const engine::json told = engine::scenes::variable(variable);
    return told.is_null() ? lib_database::get_data(unpaid, variable) : told;
}

}  // namespace

void game_reward::add(double fraction) const {
    if (const engine::json before = reward_in(variable); before.is_number()) fraction += before.get<double>();
    engine::scenes::set_variable(variable, fraction);
    lib_database::set_data(unpaid, variable, fraction, {.skip_event = true});
}

void game_reward::pay() const {
    const engine::json fraction = reward_in(variable);
    if (!fraction.is_number()) return;
    engine::scenes::set_variable(variable, false);
    lib_database::in_one_write([&] {
        economy::earn(fraction, true);
        lib_database::set_data(unpaid, variable, nullptr, {.skip_event = true});
    });
}
