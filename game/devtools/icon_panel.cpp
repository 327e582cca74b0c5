/*
 * Two buttons pass an icon's name to a native plug-in, which is looked up anew at each press.
 */
#include "game/devtools/icon_panel.hpp"

#include "game/frame/plugins.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"

namespace {

plugins::plugin* nativeutils() {
    // On other platforms this is null without a lookup, and set_icon() then writes a line to the
    // log in place of the call.
    return tavrin_settings.targetPlatform == "itunes" ? plugins::find_service("plugin.tavrin.nativeutils.1") : nullptr;
}

void set_icon(const std::string& name) {
    utils::log_line("QD_IOS", "Set Icon: " + name);
    if (auto* const plugin = nativeutils()) plugin->call("set_app_icon", engine::json::array({name}));
    else utils::log_line("QD_IOS", "plugin not ready");
}

}  // namespace

icon_panel::icon_panel() : side_panel({.tint = {1, 0, 1}, .width = 200, .handle_y = 60}) {
    name = "icon_panel";
    button_look look = this->look();
    look.columns = 1;
    add_buttons(list(), {{"icon_0", "Default icon", [] { set_icon("Default"); }},
                         {"icon_1", "AppIcon_sad", [] { set_icon("AppIcon_sad"); }}}, look);
}
