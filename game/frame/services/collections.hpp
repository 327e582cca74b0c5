// What the frame calls in game/collections.
#pragma once

#include "game/frame/hook.hpp"

namespace services {

struct exit_shop_ad_service {
    hook<void()> load;                               // paces the ad after the shop
};
inline exit_shop_ad_service lib_exit_shop_ad;

}  // namespace services
