/*
 * Lays out two columns of panels, language on the left and switches on the right, with optional
 * rows below, then hangs tabs and the version text around the frame. Each switch is described by a
 * constant switch_row that says when it is shown and how to read its state from the session. A
 * touch sends the row's action through lib_popups::button_handler and then shows what the session
 * holds, so the session and not the switch is the truth. The tabs are placed by the frame's size
 * and therefore wait for on_create.
 */
#include "game/popups/kinds/settings_popup.hpp"

#include "engine/device.hpp"
#include "engine/display/text.hpp"
#include "engine/stage.hpp"
#include "game/frame/def_languages.hpp"
#include "game/frame/services/consent.hpp"
#include "game/frame/session.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/popups/image_button.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/ui/send_button.hpp"

namespace {

// The language panel is as tall as two switches and the gap between them, 2 * 38 + 11 = 87, so
// both columns end level.
constexpr float column = 163, from_middle = 7, setting_height = 38, setting_gap = 11,
                panel_height = 2 * setting_height + setting_gap;

// The action serves as the button's name, its key in the popup's items and the name of the press,
// so it must be unique among the rows. add_row doesn't look at shown; the caller has to ask.
struct switch_row {
    const char *action, *label;
    bool (*shown)();
    bool (*state)();
};

// Where a build shows no rewarded videos, a switch for them would do nothing.
bool has_videos() {
    const auto& build = tavrin_settings;
    return (build.showAds || build.force_show_rewarded) && !build.rewarded_videos_disabled;
}

constexpr switch_row sound{"button_sfx", "sounds", [] { return true; }, [] { return session.sound; }};
constexpr switch_row music{"button_music", "music", [] { return true; }, [] { return session.music; }};
constexpr switch_row notifications{"button_notifications", "notifications",
                                   [] { return tavrin_settings.push_notifications; },
                                   [] { return session.notifications; }};
constexpr switch_row videos{"button_video_ads", "video_ads", has_videos, [] { return session.video_ads; }};
constexpr switch_row christmas{"button_xmas_theme", "christmas_theme", [] { return session.christmas_enabled; },
                               [] { return !session.christmas_disabled_by_user; }};

engine::text& add_label(engine::group& in, std::string words, float max_width) {
    auto& label = in.add<engine::text>(std::move(words), popup_looks::button.style());
    label.fit(max_width);
    return label;
}

engine::group& add_panel(popup& made, const char* image, float side, float top, float height) {
    auto& panel = made.content.add<engine::group>();
    // Panels are placed by their centres: side -1 or 1 gives x -88.5 or 88.5, which leaves 7 free
    // on either side of the middle.
    panel.x = side * (from_middle + column / 2), panel.y = top + height / 2;
    panel.add<engine::image>(image, column, height);
    return panel;
}

// The switch shows what the session says, also after a touch that was cancelled.
void add_row(popup& made, const switch_row& row, float side, float top) {
    auto& panel = add_panel(made, "images/ui/popups/settings_sounds_music_etc.png", side, top, setting_height);
    auto& label = add_label(panel, utils::get_text(row.label, "settings"), 91);
    label.anchor_x = 0;
    label.x = 15 - column / 2;

    // The switch ends 10 before the panel's right edge: 81.5 - 10 - 21 = 50.5, where 21 is half
    // its width.
    image_button_params toggle{.defaultFile = {.image = "images/ui/popups/settings_off.png"},
                               .overFile = {.image = "images/ui/popups/settings_on.png"},
                               .width = 42, .height = 20, .is_toggle = true, .state = row.state(),
                               .x = column / 2 - 10 - 21, .name = row.action};
    // The row is held by reference beyond this call, so it must be one of the constants above and
    // not a local.
    toggle.onEvent = [&made, &row](const engine::touch_event& e) {
        if (e.phase == engine::touch_phase::began || e.phase == engine::touch_phase::moved) return;
        auto& touched = *made.item<image_button>(row.action);
        if (e.phase == engine::touch_phase::ended) {
            sounds::play_sound("settings_slider_on_off");
            lib_popups::button_handler({.name = row.action, .state = touched.get_toggle_state()});
        }
        // Runs after an ended touch and after a cancelled one. If button_handler drops the press
        // because popups are disabled, the switch springs back here.
        touched.set_toggle_state(row.state());
    };
    made.items[row.action] = panel.add<image_button>(std::move(toggle));
}

// A long one of two words stands in two lines.
void add_language_name(engine::group& button, std::string words) {
    constexpr float width = 77;
    engine::text_style style = popup_looks::button.style();
    const auto blank = words.find(' ');
    // Names wider than 100.1 are broken at their first blank and set at 0.8 of the size. Others,
    // and long ones without a blank, stay on one line and are just shrunk by fit.
    if (blank != words.npos && engine::text(words, style).width() > 1.3f * width) {
        words[blank] = '\n';
        style.size *= 0.8f;
    }
    auto& name = button.add<engine::text>(words, style);
    name.fit(width);
    name.x = -11, name.y = -2.5f;
}

void add_languages(popup& made, float top) {
    auto& panel = add_panel(made, "images/ui/popups/settings_language.png", -1, top, panel_height);
    // The heading sits in the middle of the panel's upper 38: (38 - 87) / 2 = -24.5 from the
    // centre.
    add_label(panel, utils::get_text("title", "languages"), 133).y = (setting_height - panel_height) / 2;

    constexpr float height = 33;
    auto& button = made.add_item<popup_button>("button_languages", panel, button_press{.name = "button_languages"},
                                               "images/ui/popups/settings_language_inside.png", 129.f, height);
    button.no_touch_effect = true;
    // This puts the button at 26, with its lower edge at 42.5, 1 above that of the panel.
    button.y = (panel_height - height) / 2 - 1;
    const auto* language = find_language(session.language_index.value_or(1));
    add_language_name(button, language ? language->name : "");
}

void add_columns(popup& made) {
    made.skip(2);
    // The second block starts at top + 98, below the language panel and the two switches beside
    // it.
    const float top = made.line(), second = top + panel_height + setting_gap;
    add_languages(made, top);
    add_row(made, sound, 1, top);
    add_row(made, music, 1, top + setting_height + setting_gap);
    made.skip(panel_height);

    // Rows that aren't shown take no place, so the Christmas switch moves up when notifications
    // are missing.
    float left = second;  // the place of the next row in the left column
    for (const auto* row : {&notifications, &christmas}) {
        if (!row->shown()) continue;
        add_row(made, *row, -1, left);
        left += setting_height + setting_gap;
    }
    if (videos.shown()) add_row(made, videos, 1, second);
    // The right column has one row at most here, so the left one sets the height if it has any.
    // Two rows on the left give 98, videos alone 49, nothing 0; the gap after the last row is
    // counted too.
    const float rows = left > second ? left - second : videos.shown() ? setting_height + setting_gap : 0;
    made.skip(rows);
}

void add_version(popup& made) {
    const auto& build = tavrin_settings;
    // Version 1.2 on a platform named "android" would read v.1.2.a; front needs a platform name
    // that isn't empty.
    std::string version = "v." + build.app_version + "." + build.targetPlatform.front();
    if (build.debug && !build.build_time.empty()) version += " - Build time: " + build.build_time;
    auto& text = made.add_item<engine::text>("version_text", made, version, engine::text_style{.size = 6});
    const auto screen = engine::screen::play_area();
    text.anchor_x = 0, text.anchor_y = 1;
    // Measured from the middle of the screen, the text stands in the lower left corner, moved in
    // by the safe offset.
    text.x = 2 + utils::get_safe_offset() - screen.width() / 2, text.y = screen.height() / 2 - 1;
}

// Both hang from the frame's lower edge, behind it.
void add_tabs(popup& made) {
    const float edge = made.frame_size().y / 2;
    auto hang = [&](const char* name, const char* image, float x, float covered, float width, float height) -> auto& {
        auto& tab = made.add_item<popup_button>(name, made, button_press{.name = name}, image, width, height);
        // covered is how much of the tab stays behind the frame. Of the privacy tab's 37, 15 are
        // hidden and 22 hang out, which puts its centre 3.5 below the edge.
        tab.x = x, tab.y = edge - covered + height / 2;
        tab.to_back();
        return tab;
    };
    auto& privacy = hang("button_privacy_policy", "images/ui/popups/privacy_policy.png", 0, 15, 95, 37);
    add_label(privacy, utils::get_text("privacy_policy_title", "settings"), 75).y = 4;
    // The simulator shows this tab wherever show_cmp is set, whatever the consent service says.
    // Its x, -148, lines up its left edge with that of the left column, at -170.
    if (tavrin_settings.show_cmp && (services::lib_cmp.is_subject_to_gdpr() || engine::device::simulator()))
        hang("button_gdpr_settings", "images/ui/popups/gdpr/gdpr_school.png", 22 - from_middle - column, 16, 44, 33);
}

void add_send_button(popup& made) {
    made.add_item<send_button>("send_button", made).y = -made.frame_size().y / 2 - 20;
}

}  // namespace

bool settings_popup(popup& made) {
    made.add_picture = [&made] { add_columns(made); };
    made.on_create = [&made] {
        add_tabs(made);
        add_version(made);
        if (tavrin_settings.debug) add_send_button(made);
    };
    // The system may refuse what the player has switched on.
    engine::events::listen(made, "lib_notification_event", [&made](const engine::event& e) {
        if (e.fields.value("action", "") != "permission_request") return;
        auto* toggle = made.item<image_button>(notifications.action);
        // The toggle is null in builds that don't show the notifications row.
        if (toggle) toggle->set_toggle_state(session.notifications);
    });
    return true;
}
