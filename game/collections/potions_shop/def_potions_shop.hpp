// The potions shop as designers describe it in "data/potions_shop.json": where its shelves, tabs, bag and doors are.
#pragma once

#include <string>

#include "engine/files.hpp"

namespace potions_shop {

inline const std::string pictures = "images/potions_shop/";

inline const engine::json& table(std::string_view section) {
    return engine::files::data("data/potions_shop.json").at(section);
}

}  // namespace potions_shop
