/*
 * Builds the interface once from a layout file and then adapts it to each screen. `create` makes
 * the containers first, fills them and wires the buttons; `set_mode` later replaces `params` and
 * resets what the last screen left behind. The callbacks read `params` when they run, so they act
 * for the current screen without being wired again. Transitions have names, and some of these are
 * shared between methods that fade the same button.
 */
#include "game/ui/heads_up_display.hpp"

#include "engine/files.hpp"
#include "engine/stage.hpp"
#include "game/display/screen_cover.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/game_scene.hpp"
#include "game/frame/services/crosspromo.hpp"
#include "game/frame/services/popups.hpp"
#include "game/frame/services/rooms.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/ui/album_mark.hpp"
#include "game/ui/coin_counter.hpp"
#include "game/ui/coin_rv_button.hpp"
#include "game/ui/edge_place.hpp"
#include "game/ui/magic_broom.hpp"
#include "game/ui/osd.hpp"
#include "game/ui/progress_banner.hpp"
#include "game/ui/send_button.hpp"

using namespace engine::easings;

namespace {

const engine::json& layout() { return engine::files::data("data/interface.json"); }

// The point is worked out from the screen as it is at this moment and then kept in the object.
void put(engine::display_object& object, const engine::json& place) {
    const auto at = place.get<edge_place>().point();
    object.x = at.x, object.y = at.y;
}

// A screen that is no room keeps the coins, and beside them the way home.
void show_buttons_of(heads_up_display& hud, bool is_room) {
    const auto fade = [&](const char* transition, engine::display_object& object) {
        hud.create_transition(transition, object, {.alpha = is_room ? 1 : 0, .time = 250, .shape = in_sine});
    };
    fade("menu_buttons", *hud.groups["menu_buttons"]);
    // `set_edit_mode` uses the same transition name, as it fades this button too.
    fade("char", hud.button("char_button"));
    fade("coins_rv_button", hud.button("coins_rv_button"));
    auto& home = hud.button("home_button");
    // The place is set anew each time, because a screen that is no room moves the button to the
    // height of the coins, and a room that follows would inherit that.
    put(home, layout().at("buttons").at("home_button").at("place"));
    if (!is_room) home.y = hud.item("coin_counter")->y;
}

}  // namespace

heads_up_display::heads_up_display() { name = "interface"; }
// The destructor stands here because the header only declares `album_mark`, and the unique_ptr
// needs the complete type to delete it.
heads_up_display::~heads_up_display() = default;

void heads_up_display::create() {
    // The containers come before their contents: the layout names a group for each button, and
    // cross promotion goes into "menu_buttons".
    add_layer("buttons");
    add_group("bottom_buttons", "buttons");
    add_group("menu_buttons", "buttons");
    add_buttons();
    add_crosspromo();
    add_coins();
    // This comes before the touch blocker, which has to lie above the popups.
    services::lib_popups.init(*this, engine::screen::play_area().centre());
    add_touch_blocker();
    if (tavrin_settings.debug) add_send_button();
    // An event without "mode" counts as false and hides the buttons.
    engine::events::listen(*this, "show_ui",
                           [this](const engine::event& e) { show_ui(e.fields.value("mode", false)); });
    // This needs the album button with its visibility already decided, so it comes after
    // `add_buttons`.
    start_album_check(true);
}

void heads_up_display::add_buttons() {
    for (const auto& [name, def] : layout().at("buttons").items()) {
        auto& made = add_item<round_button>(name, *groups[def.at("group")], def.get<button_params>());
        put(made, def.at("place"));
        // A button that leads to a scene which isn't defined stays hidden; one that names no scene
        // is shown.
        made.visible = made.params.scene.empty() || engine::scenes::defined(made.params.scene);
    }

    // The layout must contain every button that is wired from here on, since `button` dereferences
    // the item without asking whether it was found.
    button("settings_button").params.callback = [] {
        services::lib_popups.show_popup("settings", services::popup_params());
    };
    button("clean_button").params.callback = [this] { magic_broom::offer(*this); };
    // The hook is looked up at the press and not copied here, so the one from the latest
    // `set_mode` is called.
    button("edit_button").params.callback = [this] { params.edit_callback(); };
    button("edit_button").params.before_bounce = [this] { params.edit_before_bounce(); };
    button("char_button").params.began_callback = [this](bool open) {
        // Without a room there is no inventory to open, and the bottom buttons stay where they
        // are.
        if (!params.room_ref) return;
        services::room.open_inventory(open);
        bottom_buttons_up(open);
    };
}

void heads_up_display::add_coins() {
    auto& counter = add_item<coin_counter>("coin_counter", *layers["buttons"]);
    put(counter, layout().at("coin_counter"));

    auto& video = add_item<coin_rv_button>("coins_rv_button", *layers["buttons"], button_params());
    put(video, layout().at("coins_rv_button"));
    // It goes behind everything else in its layer, the counter included.
    video.to_back();
    // Counter and button are wired in a circle: the button hands its coins over through
    // `collect_coin`, and the counter reports back through `video_coins_arrived`. The callbacks
    // hold plain references, so neither object may go while the other can still call it.
    counter.video_button = video;
    counter.video_coins_arrived = [&video] { video.coins_arrived(); };
    video.collect_coin = [&counter](int remaining) { counter.collect_coin(remaining, true); };
    // A press only opens the question; the video starts from the popup's own callback.
    video.params.callback = [this, &video] {
        services::lib_popups.show_popup("watch_video", services::popup_params{
            .video_name = video.name, .reward = def_constants.shop_video_reward_amount, .owner = *this,
            .video_callback = [&video] { video.show_video(); }});
    };
}

// Both show and hide themselves.
void heads_up_display::add_crosspromo() {
    const auto& build = tavrin_settings;
    if (build.hide_crosspromo) return;
    auto add = [this](const char* name, game_object* made) {
        // A service may have no button to give; then nothing is placed.
        if (!made) return;
        groups["menu_buttons"]->insert(*made);
        // Being listed in `items` lets `button`, `item` and the reset in `set_mode` find it like
        // the others.
        items[name] = *made;
        put(*made, layout().at(name));
    };
    if (build.showAds) add("crosspromo", services::lib_crosspromo_v3.new_crosspromo_button(true));
    if (build.showAds || build.force_show_crosspromo_icon)
        add("button_crosspromo", services::lib_crosspromo_icon.new_crosspromo_button(false));
}

void heads_up_display::add_touch_blocker() {
    auto& blocker = add_item<screen_cover>("disable_touch", *this, engine::screen::visible_area());
    // It draws nothing but still has to receive touches, hence invisible and yet hit-testable.
    blocker.visible = false, blocker.hit_testable = true;
    blocker.touch = [this](const engine::touch_event&) {
        // While touch is allowed, false passes the event on to whatever lies below.
        if (!touch_disabled) return false;
        utils::print_debug("LIB INTERFACE", "TOUCH DISABLED");
        if (tavrin_settings.debug && engine::scenes::variable("dbg_interface_visibility") != false)
            osd::show({.text = "TOUCH DISABLED", .size = 15, .color = {1, 0, 0}, .x = engine::content_width / 2,
                       .y = 200, .distance = 160, .fadeout_delay = 6000});
        return true;
    };
}

// When touch stays blocked for long in a debug build, the developers want to know why.
void heads_up_display::add_send_button() {
    // It is added after the blocker so that it lies above it and can be pressed while touch is
    // disabled.
    auto& send = add_item<send_button>("send_button", *this);
    const auto centre = engine::screen::play_area().centre();
    send.x = centre.x, send.y = centre.y;
    send.visible = false;
}

// Each call starts over by stopping the timer and hiding the button, so a block that ends within
// five seconds never brings it up.
void heads_up_display::offer_send_button(bool flag) {
    auto* send = item("send_button");
    cancel_timer("show_send_button");
    send->visible = false;
    if (flag) create_timer("show_send_button", 5000, [send] {
        send->visible = true;
        auto* focus = engine::touch::focus();
        utils::print_debug("LIB INTERFACE", "FOCUS WAS SET TO", focus ? focus->name : "nothing");
        // `wait_for_scene` directs all touches to the blocker; unless that ends, this button would
        // get none.
        engine::touch::give_all_to(nullptr);
    });
}

void heads_up_display::set_mode(interface_params mode) {
    // The parameters are replaced first, because everything below that asks for the room must see
    // the new one.
    params = std::move(mode);
    // The display outlives the screens, so buttons that the last one disabled or lit are put back
    // to normal.
    for (auto& [name, item] : items)
        if (auto* button = dynamic_cast<round_button*>(item.get())) button->disable(false), button->set_active(false);
    economy::forget_video(*this);  // the room that it would clean is left
    set_edit_mode(false);          // so is the one that was decorated
    button("edit_button").snow(tavrin_settings.pack("christmas"));

    auto& home = button("home_button");
    home.visible = params.room != "hall";
    home.params.scene = "scene_hall";
    // A room called "classroom" is looked up as "scene_classroom".
    const bool is_room = game_scenes::is_room("scene_" + params.room);
    // The wardrobe gets the buttons of a room, but its home button doesn't treat it as one.
    home.is_in_room = is_room && params.room != "wardrobe";
    show_buttons_of(*this, is_room);
    if (!tavrin_settings.show_class_popups) return;
    // The callback of the previous screen must not survive when none is set below.
    home.leave_room_callback.clear();
    if (tavrin_settings.showAds)
        home.leave_room_callback = [this] {
            services::lib_popups.show_popup("class_end", services::popup_params{.room_name = params.room});
        };
}

void heads_up_display::set_edit_mode(bool flag) {
    // The fade runs only on a real change, so the reset in `set_mode` doesn't start one
    // needlessly. The button's active state below is set in any case.
    if (flag != edit_mode) {
        cancel_transition("char");
        // The hero button vanishes at once but comes back gradually; the cancelled transition
        // could otherwise bring it back during decoration.
        if (flag) button("char_button").alpha = 0;
        else create_transition("char", button("char_button"), {.alpha = 1, .time = 150});
    }
    button("edit_button").set_active(flag);
    edit_mode = flag;
}

void heads_up_display::bottom_buttons_up(bool flag) {
    constexpr float over_the_heads = -118;  // of the heroes on the shelf
    // Home fades out while the other bottom buttons slide up by 118 points, in 600 ms; the way
    // back takes 400 ms.
    create_transition("bottom_home", button("home_button"), {.alpha = flag ? 0 : 1, .time = 200, .shape = out_cubic});
    create_transition("bottom_buttons", *groups["bottom_buttons"],
                      {.y = flag ? over_the_heads : 0, .time = flag ? 600. : 400., .shape = out_cubic});
}

void heads_up_display::show_ui(bool flag) {
    create_transition("show_ui", *layers["buttons"], {.alpha = flag ? 1 : 0, .time = 250, .shape = in_sine});
}

void heads_up_display::disable_touch(bool flag) {
    touch_disabled = flag;
    engine::events::dispatch({"interface_disable", {{"mode", flag}}});
    // The button exists in debug builds only, so its presence decides.
    if (item("send_button")) offer_send_button(flag);
}

void heads_up_display::start_album_check(bool flag) {
    // The old mark is gone before a new one is made, so there are never two; a hidden album button
    // gets none.
    album_mark_.reset();
    if (flag && button("album_button").visible) album_mark_ = std::make_unique<album_mark>(*this);
}

void heads_up_display::new_progress_update(const std::string& kind, int id, int count, std::optional<int> next_count) {
    const progress_update update{kind, id, count};
    // A banner that is still there is reused, otherwise one is made with this update. With count 3
    // and next count 4 it is told 3 first and then 4.
    auto* banner = item<progress_banner>("progress_bar");
    if (banner) banner->update(update);
    else banner = &add_item<progress_banner>("progress_bar", *layers["buttons"], update);
    if (next_count) banner->update({kind, id, *next_count});
}
