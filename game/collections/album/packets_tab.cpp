#include "game/collections/album/packets_tab.hpp"

#include "engine/held_touch.hpp"
#include "game/collections/album/album_widgets.hpp"
#include "game/collections/album/card_packet.hpp"
#include "game/frame/def_constants.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/popups/image_button.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/popups/time_text.hpp"
#include "game/ui/lib_interface.hpp"
#include "game/ui/payment.hpp"

using namespace album;
using namespace engine::easings;

namespace {

constexpr const char* video = "packet_video";
constexpr float hidden_behind = 23;      // points that the video's button moves up

const packet_kind& free_packet() { return packet_kinds().front(); }

// Hours and minutes, in the last minute minutes and seconds.
std::string wait_text(std::int64_t seconds) {
    return seconds >= 60 ? time_text({seconds / 3600, seconds / 60 % 60}) : time_text({0, seconds});
}

}  // namespace

packets_tab::packets_tab(album_game& game) : album_tab(game, "packets") {
    set_background("packets");
    add_layer("packets"), add_layer("opening");
    add_group("shines", "packets");
    for (const auto& kind : packet_kinds()) add_packet(kind);
    add_video_button(free_packet());
    for (const auto& kind : packet_kinds()) add_button(kind);
    engine::events::listen(*this, "interface_event", [this](const engine::event&) { check_enabled_packets(); });
}

void packets_tab::add_packet(const packet_kind& kind) {
    auto& packet = add_item<card_packet>(kind.name, *layer("packets"), kind.cards);
    packet.x = kind.x, packet.y = kind.y, packet.rotation = 5;
    packet.touch = [this, &kind](const engine::touch_event& e) {
        if (!can_open_packet(kind)) return false;
        if (is_held(e) && is_paid(e, *item(kind.button), *this)) on_packet_click(kind);
        return true;
    };
}

void packets_tab::add_button(const packet_kind& kind) {
    image_button_params params{
        .defaultFile = {pictures + "album_price_button.png"}, .overFile = {pictures + "album_price_button_active.png"},
        .width = 85, .height = 35, .label = "", .fontSize = 14, .x = kind.x - 3, .y = kind.y + 100,
        .onRelease = [this, &kind](const engine::touch_event& e) { press(kind, e); }};
    if (kind.name == "packet_time") {
        params.default_icon = {{.image = pictures + "stopwatch.png", .y = -1}};
        params.label_params = {.align_icon = "right"};
    } else if (kind.name == "packet_coin") {
        params.label = std::to_string(def_constants.album_packet_price);
        params.default_icon = {{.image = "images/ui/popups/popups_coin.png", .width = 18, .height = 18}};
        params.label_params = {.align_icon = "left"};
    }
    add_item<image_button>(kind.button, *layer("packets"), std::move(params)).name = kind.button;
}

void packets_tab::add_video_button(const packet_kind& kind) {
    auto& button = add_item<image_button>("button_ad", *layer("packets"), image_button_params{
        .defaultFile = {pictures + "album_video_button.png"}, .width = 60, .height = 32,
        .label = "-" + std::to_string(def_constants.album_free_packet_video_reward / 3600) + "h",
        .label_params = {.x_offset = 8}, .fontSize = 12, .x = kind.x - 3, .y = kind.y + 100,
        .onRelease = [this, &kind](const engine::touch_event& e) { press(kind, e); }});
    button.name = "button_ad";
    button.visible = false;
    engine::events::listen(button, "rewarded_video_event", [this](const engine::event& e) {
        if (e.fields.value("action", "") == "preload") check_video_button(false);
    });
}

void packets_tab::press(const packet_kind& kind, const engine::touch_event& e) {
    pay_after_bounce(e, *item(kind.button), *this, [this, &kind] {
        if (shown()) on_packet_click(kind);  // he may have gone to another tab
    });
}

void packets_tab::on_packet_click(const packet_kind& kind) {
    sounds::buttonSound();
    if (is_album_finished() || is_busy()) return;
    if (!can_open_packet(kind)) return say_what_is_missing(kind);
    if (const auto cards = open_packet(kind); !cards.empty()) start_opening(kind, cards);
}

void packets_tab::say_what_is_missing(const packet_kind& kind) {
    if (kind.name == "packet_same") lib_popups::show_osd_info("not_enough_duplicates", "album");
    else if (kind.name == "packet_coin") lib_popups::show_popup("out_of_coins");
    else offer_video();
}

void packets_tab::offer_video() {
    if (!lib_popups::is_video_ready(video)) {
        if (tavrin_settings.showAds || tavrin_settings.force_show_rewarded) lib_popups::video_not_ready();
        return check_video_button(false);
    }
    const auto reward = [this] {
        const auto hours_left = std::to_string((packet_due_in() + 1800) / 3600);
        shorten_packet_time(def_constants.album_free_packet_video_reward);
        utils::logEvent("rewarded_video", {{"video_kind", "Album packet"}});
        utils::logEvent("album_watch_video", {{"hours_left", {{"value", hours_left}, {"kind", "string"}}}});
        economy::log_spending("video", 1, "Album packet");
        refresh();
    };
    const auto watch = [this, reward] {
        economy::watch_video(*this, video, reward);
        check_video_button(true);
    };
    lib_popups::show_popup("packet_video", {
        .video_name = video, .reward = def_constants.album_free_packet_video_reward / 3600, .owner = *this,
        .video_callback = watch});
    if (auto* open = lib_popups::open_popup()) offer_ = *open;
}

// The packet leaves the shelf for the middle of the screen, which is its own until the last card is collected.
void packets_tab::start_opening(const packet_kind& kind, const std::vector<packet_card>& cards) {
    auto& packet = add_item<card_packet>("opening_packet", *layer("opening"), kind.cards);
    packet.open(cards);
    packet.x = kind.x, packet.y = kind.y, packet.rotation = 5;
    packet.on_card_home = [this] { catch_card(); };
    packet.on_collect = [this] { end_opening(); };
    packet.touchable = false;
    create_transition("opening", packet, {.x = 0, .y = 0, .rotation = 0, .x_scale = 1.2f, .y_scale = 1.2f, .time = 500,
                                          .shape = out_sine, .on_complete = [&packet] { packet.touchable = true; }});
    item(kind.name)->visible = false;
    give_screen(true);
}

void packets_tab::end_opening() {
    if (!item("opening_packet")) return;
    destroy_item("opening_packet");
    for (const auto& kind : packet_kinds()) item(kind.name)->visible = true;
    refresh();
    give_screen(false);
}

void packets_tab::give_screen(bool flag) {
    auto &shelf = *layer("packets"), &hud = *lib_interface::interface->layer("buttons");
    hud.touchable = game.tabs().touchable = shelf.touchable = !flag;
    create_transition("shelf", shelf, {.alpha = flag ? 0 : 1, .time = 250, .shape = out_sine});
    create_transition("interface", hud, {.alpha = flag ? 0 : 1, .time = 250, .shape = out_sine});
    refresh_tab_marks();
}

void packets_tab::catch_card() {
    auto& album = *game.tabs().item<image_button>("button_album");
    const auto spring_back = [&album] {
        album.create_transition("catch_card", album, {.y_scale = 1, .time = 750, .shape = out_elastic});
    };
    album.create_transition("catch_card", album,
                            {.y_scale = 0.75f, .time = 50, .shape = out_sine, .on_complete = spring_back});
    auto& icon = *album.item<engine::picture>("ic_default");
    icon.effect = engine::effect("filter.exposure");
    icon.effect.set("exposure", 2);
    album.create_transition("exposure", icon, {.numbers = {{icon.effect.value("exposure"), 0}}, .time = 500,
                                               .shape = out_sine, .on_complete = [&icon] { icon.effect = {}; }});
}

void packets_tab::on_show() {
    album_tab::on_show();
    sounds::play_sound("album_cards");
    refresh();
}

void packets_tab::on_hide() {
    album_tab::on_hide();
    end_opening();
}

void packets_tab::refresh() {
    item<image_button>("button_same")->set_label(std::to_string(album_duplicates()) + "/" +
                                                 std::to_string(def_constants.album_duplicates_needed));
    create_timer("countdown", 1000, [this] { tick(); }, 0);
    tick();
    check_enabled_packets();
    check_video_button(true);
    if (!is_album_finished()) return;
    for (const auto& kind : packet_kinds()) {
        item(kind.button)->visible = false;
        lib_popups::set_grayscale(*item(kind.name), true);
    }
}

void packets_tab::tick() {
    const auto left = packet_due_in();
    item<image_button>("button_time")->set_label(wait_text(left));
    if (left > 0) return;
    cancel_timer("countdown");
    if (offer_) lib_popups::close_popup();   // nobody waits any more
    check_enabled_packets();
    check_video_button(false);
    refresh_tab_marks();
}

// What can be opened now shines.
void packets_tab::check_enabled_packets() {
    for (const auto& kind : packet_kinds()) {
        const std::string name = "shine_" + kind.name;
        if (!can_open_packet(kind)) {
            destroy_item(name);
        } else if (!item(name)) {
            auto& made = add_item<shine>(name, *groups["shines"]);
            made.x = kind.x, made.y = kind.y - 10;
            made.grow(250);
        }
    }
}

// It slides out from behind the button that it belongs to.
void packets_tab::check_video_button(bool instant) {
    const bool show = !is_album_finished() && packet_due_in() > 0 && lib_popups::is_video_ready(video);
    auto& button = *item("button_ad");
    if (show == video_shown_ && !instant) return;
    video_shown_ = show;
    const float out = free_packet().y + 100 + hidden_behind, y = show ? out : out - hidden_behind;
    if (show) button.visible = true;
    create_transition("button_ad", button, {.y = y, .time = instant ? 0. : 500., .shape = out_sine,
                                            .on_complete = [&button, show] { button.visible = show; }});
}
