/*
 * Translates one set of notification calls into the operations of two different plug-ins, chosen
 * by targetPlatform at each call. Everything goes through call, which prints a debug line and
 * returns null when it finds no plug-in. The recorders that record puts in also return null.
 */
#include "game/services/phone_notifications.hpp"

#include "engine/recorder.hpp"
#include "game/frame/plugins.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace {

using engine::json;

constexpr auto tavrin = "plugin.tavrin.notifications_v2", itunes = "plugin.itunes.notifications";

class recorder final : public plugins::plugin {
    bool has(std::string_view operation) const override { return operation != "SetDebugMode"; }
    json call(std::string_view operation, const json& arguments, plugins::listener) override {
        engine::record("global", operation, arguments);
        return {};
    }
};

bool is_itunes() { return tavrin_settings.targetPlatform == "itunes"; }

json call(std::string_view operation, const json& arguments = json::object()) {
    auto* const plugin = is_itunes() ? plugins::find(itunes) : plugins::find_service(tavrin);
    if (plugin) return plugin->call(operation, arguments);
    utils::print_debug("LIB_NOTIFICATION", "Native lib not available");
    return {};
}

}  // namespace

void phone_notifications::record() {
    // Both names are filled whatever the platform is; a plug-in that is already there stays.
    for (const char* name : {tavrin, itunes})
        if (!plugins::find(name)) plugins::provide(name, std::make_unique<recorder>());
}

json phone_notifications::schedule(const notification& what) {
    // Here the text travels as the "alert" option and the delay as seconds. Group and tag are not
    // passed on, and the result is null whatever the plug-in returns.
    if (is_itunes()) {
        json options = what.options;
        options["alert"] = what.text;
        call("scheduleNotification", {{"seconds", what.delay}, {"options", options}});
        return {};
    }
    json given = {{"text", what.text}, {"delay", what.delay}};
    if (!what.group.empty()) given["group"] = what.group;
    if (!what.tag.empty()) given["tag"] = what.tag;
    return call("schedule_notification", given);
}

void phone_notifications::clear(const json& which) {
    // Since no group or tag was passed on there, an "itunes" build does nothing here; cancel_all
    // works on both.
    if (!is_itunes()) call("clear_notifications", which);
}

void phone_notifications::cancel_all() { call(is_itunes() ? "cancelNotification" : "cancel_all"); }

void phone_notifications::begin() {
    if (is_itunes()) clear_badge();
    else call("set_exact_mode", {{"on", false}});
}

void phone_notifications::clear_badge() {
    if (is_itunes()) call("set_badge", {{"number", 0}});
}
