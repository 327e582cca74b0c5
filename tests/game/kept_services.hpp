// What a test puts into the services' hooks ends with the test, since its closures use what the test owned.
#pragma once

#include <tuple>

#include "game/frame/services/analytics.hpp"
#include "game/frame/services/collections.hpp"
#include "game/frame/services/consent.hpp"
#include "game/frame/services/crosspromo.hpp"
#include "game/frame/services/devtools.hpp"
#include "game/frame/services/display.hpp"
#include "game/frame/services/heroes.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/services/minis.hpp"
#include "game/frame/services/notifications.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/services/remote_config.hpp"
#include "game/frame/services/rooms.hpp"
#include "game/frame/services/ui.hpp"

namespace services {
// Binds references, so a copy made later sees what the services hold at that moment. A service
// left out of this list is neither copied nor put back, and what a test hooks into it would
// outlive that test.
inline const auto all =
    std::tie(display, lib_loading_screen, restored_game, lib_overlay, coin_counter, osd, room, heroes_roster, lib_popups,
             lib_particles, def_minis, lib_minis_log_times, lib_exit_shop_ad, lib_ads, lib_remote_config, lib_firebase,
             lib_singular, lib_notification, lib_cmp, lib_gdpr_notice, firebase_analytics, lib_crosspromo_v3,
             lib_crosspromo_icon, devtools);
}

class kept_services {
    // The conversion on return copies each service out of the tuple of references.
    template <class... Service>
    static std::tuple<Service...> copy(const std::tuple<Service&...>& services) { return services; }

    // Taken at construction, so the object has to exist before a test changes any hook.
    const decltype(copy(services::all)) before_ = copy(services::all);

public:
    void put_back() const {
        // This non-const copy still consists of references, so assigning to it writes into the
        // services themselves.
        auto now = services::all;
        now = before_;
    }
};
