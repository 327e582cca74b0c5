/*
 * Sells one ingredient or potion for coins. Both forms of buy pass through buy_one, which gives
 * economy::buy the gain as a callback: one more in the database, and an event for analytics.
 */
#include "game/minigames/common/lab_purchase.hpp"

#include "game/frame/def_constants.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/utils/analytics.hpp"

namespace {

bool buy_one(const std::string& database_name, int price, const std::string& kind, const std::string& name) {
    return economy::buy("coins", price, name, [&] {
        lib_database::inc_potions_qty(database_name);
        utils::logEvent("buy_" + kind, {{kind + "_name", name}, {"currency", "coins"}});
    });
}

}  // namespace

bool lab_purchase::buy(const ingredient_def& ingredient) {
    const std::string name = ingredient.database_name();
    // The database name serves as the logged name too, whereas a potion has a separate one.
    return buy_one(name, def_constants.ingredient_price, "ingredient", name);
}

bool lab_purchase::buy(const potion_def& potion) {
    return buy_one(potion.database_name, def_constants.potion_price, "potion", potion.potion_name);
}
