#include "game/services/promotion/store_page.hpp"

#include <algorithm>

#include "game/frame/alerts.hpp"
#include "game/popups/parental_gate.hpp"

void open_store_page(const std::string& address, std::function<void()> opened) {
    parental_gate::show_dialog({.success_callback = [address, opened = std::move(opened)] {
        constexpr const char* allowed[] = {"https://", "market://", "itms-apps://", "amzn://", "appmarket://", "zune:"};
        if (std::ranges::any_of(allowed, [&](const char* start) { return address.starts_with(start); }))
            alerts::open_page(address);
        if (opened) opened();
    }});
}
