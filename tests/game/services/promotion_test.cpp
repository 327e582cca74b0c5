// What servers promote inside the game: the house's ads, the pager and the grid of other games, with a server on this machine
// that is honest, wrong or hostile.
#include <fstream>
#include <mutex>

#include "engine/cipher.hpp"
#include "engine/display/text.hpp"
#include "engine/keys.hpp"
#include "engine/recorder.hpp"
#include "engine/stage.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils.hpp"
#include "game/frame/utils/base64.hpp"
#include "game/services/gdpr_notice.hpp"
#include "game/services/promotion/ad_server.hpp"
#include "game/services/promotion/crosspromo_pager.hpp"
#include "game/services/promotion/lib_ads_tavrin.hpp"
#include "game/services/promotion/more_games_button.hpp"
#include "game/services/promotion/crosspromo.hpp"
#include "game/services/promotion/games_row.hpp"
#include "game/services/promotion/more_games_carousel.hpp"
#include "game/services/promotion/more_games_grid.hpp"
#include "game/services/promotion/rating_widget.hpp"
#include "tests/engine/small_server.hpp"
#include "tests/game/scripted_plugin.hpp"
#include "tests/game/windowless.hpp"

#include <gmock/gmock.h>

namespace {

using engine::json;
using testing::Contains, testing::ElementsAre, testing::HasSubstr, testing::IsEmpty, testing::Not;

// One pixel.
const std::string png = utils::base64_decode("iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9"
                                             "awAAAABJRU5ErkJggg==").value();

// What the tests of ads, pager and other games share: one server for all three services, whose
// replies a test sets with answer, and lists of what was asked, told and opened. The mutex turn
// guards answers and asked_, as both the server's handler and the test use them.
class promotion : public windowless {
protected:
    promotion() {
        start_engine({.calendar = now});
        load_settings({.store = "play"});
        tavrin_settings.network_mode = "http://";
        for (const char* service : {"ads", "crosspromo", "more_games"}) tavrin_settings.hosts[service] = server.host;
        engine::events::listen(ears, "interstitial_event", [this](const engine::event& e) {
            // The reason given in info comes first; without one, a success reads "yes" and
            // anything else stays empty.
            const std::string info = e.fields.value("info", e.fields.value("success", false) ? "yes" : "");
            ads_heard.push_back(e.fields.value("action", "") + ": " + info);
        });
        // Tests learn from the recorder where a tap has led, by the address of each open_address
        // record.
        engine::set_recorder([this](std::string_view, std::string_view name, const json& fields) {
            if (name == "open_address") opened.push_back(fields["address"]);
        });
    }
    ~promotion() override {
        // The recorder refers to this object and must be gone before its members are.
        engine::set_recorder({});
        // Each test of this fixture thereby also demands that no error was reported, however odd
        // the server's replies were.
        EXPECT_THAT(errors, IsEmpty());
        load_settings({});
    }

    // The first key that an address contains decides; pictures are always there.
    void answer(std::vector<std::pair<std::string, std::string>> with) {
        const std::lock_guard one(turn);
        answers = std::move(with);
    }
    // Empties the list as well, so each call tells only what was asked since the one before.
    std::vector<std::string> asked() {
        const std::lock_guard one(turn);
        return std::exchange(asked_, {});
    }
    std::string reply(const std::string& address) {
        const std::lock_guard one(turn);
        asked_.push_back(address);
        // The order matters: an empty key is found in each address and can only stand last. A body
        // that begins with HTTP goes out as it is, which lets a test choose the status, the type
        // or a wrong length.
        for (const auto& [key, body] : answers)
            if (address.find(key) != address.npos) return body.starts_with("HTTP") ? body : small_server::ok(body);
        return address.find(".png") != address.npos ? small_server::ok(png, "image/png") : small_server::ok("{}");
    }

    static void tap_on(const engine::display_object& object) { tap(object.content_bounds().centre()); }
    template <class T>
    static T* shown(std::string_view name) {
        // Looks only among the direct children of the stage. The result is null when nothing has
        // the name, and also when the first one that has it is of another type.
        for (const auto& child : engine::stage().children())
            if (child->name == name) return dynamic_cast<T*>(child.get());
        return nullptr;
    }

    // The calendar stands still at this date when a test starts, so that ages can be given as now
    // minus some seconds.
    static constexpr std::int64_t now = 1'700'000'000;
    std::mutex turn;
    std::vector<std::pair<std::string, std::string>> answers;
    std::vector<std::string> asked_;
    // Stands after the members that its handler uses, so they exist before the first request and
    // are still there when the server ends.
    small_server server{[this](const std::string& address) { return reply(address); }};
    engine::mortal ears;
    std::vector<std::string> ads_heard, opened;
};

// House ads ------------------------------------------------------------------------------------------------------

constexpr auto creative = R"({"success": true, "request_id": 7, "assets": {"template": "poster", "tpl_version": 1,
    "assets": {"kite": "example.com/kite.png"}, "url": "https://store.example/kite", "sku": "example.kite"}})";
// The least that makes an ad clickable: one item that shows the picture kite and whose touch_id is
// action.
constexpr auto poster = R"({"success": true, "template": {"version": 1,
    "layout": {"items": {"a": {"asset": "kite", "touch_id": "action"}}}}})";

struct house_ads : promotion {
    house_ads() { hook.ids = {{"pid", "school"}}; }
    // Plays one whole loading of an ad with the given creative and template, and returns after a
    // second of the game's time.
    void load(const std::string& with_creative, const std::string& with_template = poster) {
        std::string here = with_creative;
        // Puts the server's own host wherever the text names example.com, which is 11 characters
        // long. The loop ends because the host put in doesn't contain that name.
        for (std::size_t at; (at = here.find("example.com")) != here.npos;) here.replace(at, 11, server.host);
        // The empty key at the end gives the creative to any request that the keys before it don't
        // match. Pictures need a key of their own here, or they would be answered with the
        // creative too.
        answer({{"ref=", R"({"success": true})"}, {"tpl=", with_template}, {"cn=", "{}"},
                {".png", small_server::ok(png, "image/png")}, {"", here}});
        network.init({hook});
        network.load(hook);
        run(1000);
    }
    ad_hook hook;
    lib_ads_tavrin network;
};

TEST_F(house_ads, go_from_request_to_click) {
    load(creative);
    EXPECT_TRUE(network.is_ready(hook));
    // A second load of an ad that is ready asks for nothing and only tells "already loaded".
    network.load(hook);
    network.show(hook);
    run(100);
    auto* const view = shown<creative_view>("creative_view");
    ASSERT_TRUE(view);
    // The taps come 350 ms apart. The last one falls about 1.5 seconds after show and still
    // doesn't count, so the age of the ad alone is not enough.
    for (int i = 0; i < 5; ++i) tap(engine::screen::play_area().centre()), run(350);
    EXPECT_THAT(opened, IsEmpty()) << "a child who taps on hasn't asked for it";
    // With the 350 ms after the last tap this makes 1050 ms of quiet, after which a tap is taken
    // as meant.
    run(700);
    tap(engine::screen::play_area().centre());
    run(500);
    EXPECT_THAT(opened, ElementsAre("https://store.example/kite"));
    EXPECT_THAT(ads_heard, ElementsAre("preload: yes", "preload: already loaded", "displayed: ", "clicked: ", "closed: "));
    EXPECT_FALSE(shown<creative_view>("creative_view"));
    // The install of the other game asks with the same text.
    EXPECT_THAT(asked(), Contains(HasSubstr("cn=clicked&rid=7&asku=" + ad_server::encoded_sku("example.kite"))));
}

TEST_F(house_ads, a_server_names_no_file_outside_their_folder) {
    // Stands for the player's saved game, in the folder that the names below try to reach; its
    // content is compared at the end.
    std::ofstream(folder / "school.db") << "saved";
    const auto with = [](std::string from, std::string to) {
        std::string text = creative;
        // Only the first occurrence is replaced. A text that doesn't occur makes replace throw, so
        // a mistyped case can't pass unnoticed.
        return text.replace(text.find(from), from.size(), to);
    };
    // The names try a path upwards, a name with an ending, a file that is no picture and an
    // escaped slash; the other cases have replies that are incomplete, failed or no JSON. Each
    // must end in exactly one event with its reason, and no ad ready.
    const struct {
        std::string creative, info;
        std::string layout = poster;
    } cases[] = {{with("poster", "../school.db"), "preload: Error: template failed"},
                 {with("poster", "a.png"), "preload: Error: template failed"},
                 {with("/kite.png", "/school.db"), "preload: Error: bad asset data" + server.host + "/school.db"},
                 {with("/kite.png", "/..%2Fschool.png"), "preload: Error: bad asset data" + server.host + "/..%2Fschool.png"},
                 {with(R"({"kite": "example.com/kite.png"})", "3"), "preload: Error: missing assets data"},
                 {with("poster", "other"), "preload: Error: layout template failed", R"({"success": true, "template": "x"})"},
                 {with("poster", "other"), "preload: template status: 500", "HTTP/1.1 500 Oh\r\nContent-Length: 0\r\n\r\n"},
                 {R"({"success": false, "info": "none"})", "preload: Creative request failed"},
                 {"<html>", "preload: Creative request failed"}};
    for (const auto& [given, info, layout] : cases) {
        ads_heard.clear();
        load(given, layout);
        EXPECT_THAT(ads_heard, ElementsAre(info));
        EXPECT_FALSE(network.is_ready(hook));
    }
    EXPECT_EQ(engine::files::read(engine::files::folder::documents, "school.db"), "saved");
}

TEST_F(house_ads, what_is_no_picture_is_not_kept) {
    downloaded_pictures::chain pictures;
    const std::string address = "http://" + server.host + "/kite.png";
    std::string problem;
    // Fetches the same address each time, so the last, good reply also shows that the failures
    // before it don't stand in the way.
    const auto fetch = [&](const std::string& reply) {
        answer({{".png", reply}});
        pictures.fetch({address}, [&](const downloaded_pictures::outcome& all) { problem = all.problem; });
        run(300);
    };
    fetch(small_server::ok("<html>", "text/html"));
    EXPECT_EQ(problem, "asset content_type error: text/html");
    // The header promises 500 bytes, more than the one pixel has, and the connection closes early.
    fetch("HTTP/1.1 200 OK\r\nContent-Type: image/png\r\nContent-Length: 500\r\nConnection: close\r\n\r\n" + png);  // cut off
    EXPECT_NE(problem, "");
    // A part that was kept would count as downloaded from then on, and the picture would stay
    // broken.
    EXPECT_FALSE(downloaded_pictures::is_there(address));
    fetch(small_server::ok(png, "image/png"));
    EXPECT_EQ(problem, "");
    EXPECT_TRUE(downloaded_pictures::is_there(address));
}

TEST_F(house_ads, no_layout_locks_the_player_in) {
    // The layouts have no way to close, or spoil it: sizes of 1e300, a cross far outside, one that
    // is transparent and can't be touched, values of the wrong type and references to nothing.
    const char* layouts[] = {
        "{}",
        R"({"items": {"a": {"type": "rect", "touch_id": "block", "w": 1e300, "h": -1e300, "z": "9", "color": ["x"]}}})",
        R"({"items": {"a": {"type": "rect", "touch_id": "close", "x": 1e9}}, "blocks": [3, {"w": -1}, null], "type": 5})",
        R"({"items": {"a": {"type": "rect", "touch_id": "close", "custom_params": {"alpha": -3, "touchable": false, "name": 3}}}})",
        R"({"items": {"a": {"type": "control", "object": "items", "object_id": "1"}, "b": {"type": "image", "asset": "none"}, "c": 3,
            "d": {"type": "rect", "effect": {"name": "filter.none", "params": []}, "blur": "much", "layer": "", "group": "g"}}})"};
    for (const char* layout : layouts) {
        SCOPED_TRACE(layout);
        int closed = 0;
        // A click would add 100 and a plain closing adds 1, so a sum of 1 means closed once and
        // without a click.
        auto& view = engine::create<creative_view>(json::parse(layout), creative_record{.assets = json::object()},
                                                   [&](bool clicked) { closed += clicked ? 100 : 1; });
        run(50);
        // There must be an item called close whatever the layout says, and a tap at its centre
        // must reach it.
        auto* const cross = view.item("close");
        ASSERT_TRUE(cross);
        tap_on(*cross);
        run(1100);
        EXPECT_EQ(closed, 1);
    }
}

TEST_F(house_ads, close_by_the_back_key_after_a_second) {
    int closed = 0;
    engine::create<creative_view>(json::object(), creative_record{}, [&](bool) { ++closed; });
    // Pressed at once, the key is ignored and not remembered either: after 1100 ms the ad is still
    // open, and only the second press closes it.
    engine::keys::press({"back"});
    run(1100);
    EXPECT_EQ(closed, 0);
    engine::keys::press({"back"});
    run(100);
    EXPECT_EQ(closed, 1);
}

TEST_F(house_ads, elements_keep_to_their_bands) {
    const engine::box area{-240, -160, 240, 160};
    // The area is 320 high. The first block takes 100, from -160 to -60, and the remaining 220
    // make a single band down to 160, although two more blocks are listed.
    const auto bands = layout_template::bands(json::parse(R"({"blocks": [{"h": 100}, {"h": 0}, {"h": 50}]})"), area);
    EXPECT_THAT(bands, ElementsAre(engine::box{-240, -160, 240, -60}, engine::box{-240, -60, 240, 160}));

    // The element is 40 by 20, so at an edge its middle lies 20 or 10 inside: left and bottom in
    // the first band give -240 + 20 and -60 - 10. With align_x 0 the middle itself sits on the
    // edge, at -240, but in the mode space the element stays within, at -220. Band 9 doesn't exist
    // and the whole area serves instead. fix_coords brings 400 back to 220.
    const struct {
        const char* item;
        engine::point middle;
    } cases[] = {{R"({"x": 10, "y": 20, "offset_x": 5})", {15, 20}},
                 {R"({"position": "relative", "block": 1})", {0, 0}},
                 {R"({"position": "relative", "block": 1, "left": true, "bottom": true})", {-220, -70}},
                 {R"({"position": "relative", "block": 1, "block_align": true, "align_x": 0})", {-240, -110}},
                 {R"({"position": "relative", "block": 2, "block_align": true, "align_mode": "space",
                      "align_x": 0, "align_y": 1})", {-220, 150}},
                 {R"({"position": "relative", "block": 9, "right": true, "top": true})", {220, -150}},
                 {R"({"x": 400, "y": -155, "fix_coords": true})", {220, -150}}};
    for (const auto& [item, middle] : cases) {
        const auto entries = layout_template::items({{"items", {{"a", json::parse(item)}}}});
        auto& element = engine::create<engine::rectangle>(40.f, 20.f);
        layout_template::place(element, entries.at(0).item, area, bands);
        // Measured in the coordinates of the parent, as the expected points are.
        const auto at = element.local_transform()(element.bounds()).centre();
        EXPECT_EQ(at, middle) << item << at.x << ", " << at.y;
        element.remove();
    }
}

TEST_F(house_ads, stars_fill_by_tenths) {
    // Frame 1 is an empty star and 11 a full one, with a frame for each tenth between. 4.25 fills
    // four, and the 2.5 tenths left come out as 3, which is frame 4. 0.96 comes out as ten tenths,
    // a full star. Ratings beyond 0 and 5 are cut to these ends.
    const struct {
        double rating;
        std::vector<int> frames;
    } cases[] = {{4.25, {11, 11, 11, 11, 4}}, {7, {11, 11, 11, 11, 11}}, {-1, {1, 1, 1, 1, 1}}, {0.96, {11, 1, 1, 1, 1}}};
    for (const auto& [rating, frames] : cases) {
        auto& strip = engine::create<rating_widget>(rating_params{.rating_value = rating, .users_value = 1234567});
        std::vector<int> seen;
        for (int i = 1; i <= 5; ++i) seen.push_back(strip.item<engine::sprite>("star_" + std::to_string(i))->frame());
        EXPECT_EQ(seen, frames) << rating;
        // Thousands are parted by spaces.
        EXPECT_EQ(strip.item<engine::text>("users")->content(), "1 234 567");
        strip.destroy();
    }
}

TEST(cipher, agrees_with_other_programs) {  // openssl enc -aes-256-cbc -K (SHA-256 of "secret") -iv 0
    EXPECT_EQ(utils::base64_encode(engine::encrypt("kite", "secret")), "6C1utufkSYIu6cv8Ap8Xzp==");
}

// Other games ----------------------------------------------------------------------------------------------------

struct more_games : promotion {
    std::string listed(std::vector<std::string> ids) const {
        json games = json::array();
        for (const auto& id : ids) {
            const std::string icon = server.host + "/icons/" + id + ".png";
            games.push_back({{"app_id", id}, {"app_name", id}, {"url_icon", icon}, {"url_icon_hd", icon},
                             {"url_store", "store.example/" + id}});
        }
        return json{{"version", 3}, {"games", games}}.dump();
    }
    // Loads the list and gives the names in its order, with an exclamation mark behind those
    // marked as new.
    std::vector<std::string> load() {
        std::vector<std::string> names;
        bool loaded = false;
        list.load([&] { loaded = true; });
        run(1500);
        EXPECT_TRUE(loaded);
        for (const auto& game : list.games()) names.push_back(game.app_id + (game.is_new ? "!" : ""));
        return names;
    }
    more_games_list list;
};

TEST_F(more_games, new_ones_are_marked_until_they_have_been_seen) {
    answer({{"list.php", listed({"kite", "boat"})}});
    // The very first list has nothing to be compared with, so none of its games is new.
    EXPECT_THAT(load(), ElementsAre("kite", "boat"));
    // The icon was listed under /icons/ but is asked for under /new_icons/.
    EXPECT_THAT(asked(), Contains("/new_icons/kite.png"));
    EXPECT_THAT(load(), ElementsAre("kite", "boat"));
    EXPECT_THAT(asked(), IsEmpty());                  // once a day

    // 90000 seconds are 25 hours, so the kept list is more than a day old and the next load asks
    // again.
    utils::saveTable({{"version", 3}, {"last_update", now - 90000}}, "crosspromo_v3_version_local.json");
    answer({{"list.php", listed({"ball", "kite"})}});
    EXPECT_THAT(load(), ElementsAre("ball!", "kite"));
    EXPECT_THAT(asked(), Contains("/cooking_games/list.php?store=play&app=zenkoschool&version=3"));
    // The mark is gone after the next load as well, not only in the list at hand.
    list.mark_as_seen();
    EXPECT_THAT(load(), ElementsAre("ball", "kite"));
}

TEST_F(more_games, the_button_follows_the_configuration_and_tells_of_new_ones) {
    // The configuration may arrive before the button is made or after it; the button has to come
    // out the same.
    for (const bool comes_first : {true, false}) {
        // Forgets the list of the round before, so that kite is again the first known game and
        // ball the new one.
        engine::files::remove(engine::files::folder::documents, "crosspromo_v3.json");
        answer({{"list.php", listed({"kite"})}});
        load();
        answer({{"list.php", listed({"kite", "ball"})}});
        utils::saveTable({{"version", 3}, {"last_update", now - 90000}}, "crosspromo_v3_version_local.json");

        const auto configure = [](bool shown) {
            // The event carries no fields: the button is expected to look at the setting, which
            // therefore has to be set first.
            tavrin_settings.more_tavrin_games = shown;
            engine::events::dispatch({"remote_config_event"});
            run(500);
        };
        configure(comes_first);
        auto& button = engine::create<more_games_button>(more_games_button::size::micro, list, [] {});
        EXPECT_EQ(button.visible, comes_first);
        configure(true);
        EXPECT_TRUE(button.visible);
        // The sign is there because ball has come since the last list.
        EXPECT_TRUE(button.item("exclamation"));
        configure(false);
        EXPECT_FALSE(button.visible);
        button.destroy();
    }
}

TEST_F(more_games, without_a_server_nobody_waits) {
    tavrin_settings.hosts.clear();
    auto& grid = engine::create<more_games_grid>(list);
    // 50 ms are enough, as there is no request to wait for; the sign of loading must be gone by
    // then.
    run(50);
    EXPECT_TRUE(grid.item("no_games"));
    EXPECT_FALSE(grid.item("loading_image"));
}

TEST_F(more_games, a_tap_leads_to_the_store_and_a_drag_only_scrolls) {
    answer({{"list.php", listed({"a", "b", "c", "d", "e", "f", "g", "h", "i", "j", "k", "l", "m"})}});
    auto& grid = engine::create<more_games_grid>(list);
    run(2000);
    auto* const icon = grid.item("icon_1");
    ASSERT_TRUE(icon);
    const auto before = icon->content_bounds().centre();
    // The drag begins on an icon and would open its store if it were taken for a tap.
    drag(before, {before.x, before.y - 40}, 400);
    run(300);
    EXPECT_LT(icon->content_bounds().centre().y, before.y - 20);
    EXPECT_THAT(opened, IsEmpty());
    // Icons are numbered from 1, so the eighth is h.
    tap_on(*grid.item("icon_8"));
    run(500);
    EXPECT_THAT(opened, ElementsAre("https://store.example/h"));
    engine::keys::press({"back"});
    run(500);
    EXPECT_FALSE(shown<more_games_grid>("more_games_grid"));
}

TEST_F(more_games, the_carousel_is_flung_between_its_ends_and_a_tap_leads_to_the_store) {
    // The list is of version 3 while the server announces 4, which matters at the end of the test.
    answer({{"list.php", listed({"a", "b", "c", "d", "e"})}, {"version.php", R"({"version": 4})"}});
    auto& carousel = engine::create<more_games_carousel>(list);
    run(2000);
    const auto& icons = carousel.item<games_row>("row")->children();
    ASSERT_EQ(icons.size(), 5u);
    const auto& first = *icons.front();
    EXPECT_EQ(first.x, 0);
    // Measured between the drawn edges, so the scale of the icons is included and the gaps must be
    // equal although the outer icons are smaller.
    const auto gap = [&](int i) { return icons[i + 1]->content_bounds().x_min - icons[i]->content_bounds().x_max; };
    const engine::point middle = first.content_bounds().centre();

    drag(middle, {middle.x + 100, middle.y});         // past the end; it comes to rest a little further back
    // Right after the drag the first icon has not moved: the row doesn't follow a finger beyond
    // its end.
    EXPECT_EQ(first.x, 0);
    run(1000);
    EXPECT_NEAR(first.x, -57, 2);
    for (int i = 0; i < 4; ++i) EXPECT_NEAR(gap(i), 10, 0.1) << i;
    EXPECT_LT(icons[4]->x_scale, icons[1]->x_scale);
    EXPECT_THAT(opened, IsEmpty());

    tap_on(*icons[1]);
    run(500);
    EXPECT_THAT(opened, ElementsAre("https://store.example/b"));
    EXPECT_THAT(asked(), Contains("/cooking_games/version.php?store=play"));
    // The kept list is less than a day old, yet it is asked for again because 4 is above 3.
    // asked() was emptied one line earlier, so this request belongs to this load.
    load();                                           // the server has announced a newer list
    EXPECT_THAT(asked(), Contains("/cooking_games/list.php?store=play&app=zenkoschool&version=3"));
}

TEST_F(more_games, a_host_has_the_row_in_a_place_of_his_own_and_hears_of_taps) {
    answer({{"list.php", listed({"a", "b", "c"})}, {"version.php", R"({"version": 4})"}});
    auto& shelf = engine::create<engine::group>();
    shelf.x = 40, shelf.y = 100;
    std::vector<int> taps;
    EXPECT_TRUE(crosspromo::newAppsExist());          // there is no list yet
    run(1000);
    crosspromo::init({.parent_group = shelf, .size_x = 48, .size_y = 65, .item_callback = [&](int at) { taps.push_back(at); }, .start_y = 30});
    run(2000);
    const auto& icons = dynamic_cast<game_object&>(*shelf.children().at(0)).item<games_row>("row")->children();
    ASSERT_EQ(icons.size(), 3u);
    // The row is centred on the screen and not on the shelf, although the shelf is moved by 40.
    EXPECT_NEAR(icons[0]->content_bounds().centre().x, engine::screen::play_area().centre().x, 0.1);
    // Downwards the shelf does count: its 100 and the start_y of 30 make 130.
    EXPECT_NEAR(icons[0]->to_content({}).y, 130, 0.1);
    tap_on(*icons[1]);
    run(500);
    // The host hears the position counted from 1, so the icon with index 1 gives 2.
    // openDownloadURL takes the same number.
    EXPECT_THAT(taps, ElementsAre(2));
    EXPECT_THAT(opened, IsEmpty());                   // that is the host's matter
    crosspromo::openDownloadURL(2);
    run(500);
    EXPECT_THAT(opened, ElementsAre("https://store.example/b"));
    EXPECT_TRUE(crosspromo::newAppsExist());          // version 4 is announced, 3 is here
    crosspromo::destroy();
    // Only the row is taken away; the shelf belongs to the host and stays.
    EXPECT_TRUE(shelf.children().empty());
}

// The pager ------------------------------------------------------------------------------------------------------

struct pager : promotion {
    // Four games, each with a view_url of its own by which the server can tell which page was
    // seen. The app_url is no web address on purpose.
    std::vector<crosspromo_creative> games() const {
        std::vector<crosspromo_creative> all;
        for (const char* name : {"a", "b", "c", "d"})
            all.push_back({.app_sku = name, .app_url = "file:///etc", .view_url = "http://" + server.host + "/seen_" + name});
        return all;
    }
    // Reads the page from the dots: the first lit one counts, and 0 means that none is lit.
    static int page(const game_object& pager) {
        for (int i = 1; i <= 4; ++i)
            if (pager.item<game_object>("dots")->item("dot_on_" + std::to_string(i))->visible) return i;
        return 0;
    }
};

TEST_F(pager, turns_round_and_round) {
    // The pager opens at the game named by its second argument, here the fourth.
    auto& pager = engine::create<crosspromo_pager>(games(), "d");
    run(300);
    EXPECT_EQ(page(pager), 4);
    // Does something and tells the page 700 ms later, when the pager has had time to turn.
    const auto turn = [&](auto act) {
        act();
        run(700);
        return page(pager);
    };
    EXPECT_EQ(turn([&] { tap_on(*pager.item("arrow_right")); }), 1);
    EXPECT_EQ(turn([&] { tap_on(*pager.item("arrow_left")); }), 4);
    // 60 to the left within 150 ms turns from the last page on to the first. The same way in 400
    // ms does nothing, nor does a stroke that goes 20 across and 60 down. A slow drag turns only
    // because 330 is more than half the width.
    EXPECT_EQ(turn([] { drag({300, 100}, {240, 100}, 150); }), 1);   // a quick stroke
    EXPECT_EQ(turn([] { drag({300, 100}, {240, 100}, 400); }), 1);   // too slow
    EXPECT_EQ(turn([] { drag({300, 100}, {280, 160}, 150); }), 1);   // too steep
    EXPECT_EQ(turn([] { drag({100, 100}, {430, 100}, 600); }), 4);   // past the half
    std::vector<std::string> seen;
    // The reports of seen pages may come late, so they are gathered for up to 10 seconds, piece by
    // piece because asked() empties its list. The two strokes that turned nothing add no report.
    for (int i = 0; i < 200 && seen.size() < 5; ++i) {
        run(50);
        std::ranges::move(asked(), std::back_inserter(seen));
    }
    EXPECT_THAT(seen, ElementsAre("/seen_d", "/seen_a", "/seen_d", "/seen_a", "/seen_d"));

    tap_on(*pager.item<game_object>("creative_4")->item("download_button"));
    run(500);
    EXPECT_THAT(opened, IsEmpty());                   // a server opens no files
    engine::keys::press({"back"});
    run(500);
    EXPECT_FALSE(shown<crosspromo_pager>("crosspromo_pager"));
}

TEST_F(pager, leads_out_of_the_game_only_who_has_asked_for_it) {
    auto all = games();
    for (auto& game : all) game.app_url = "https://store.example/" + game.app_sku;
    // A pager that has appeared by itself must not take hasty taps for a wish; one that the player
    // has opened may follow each tap.
    for (const bool by_itself : {false, true}) {
        auto& pager = engine::create<crosspromo_pager>(all, "a", by_itself);
        run(300);
        // Taps every 350 ms and gives the number of addresses opened meanwhile, clearing them for
        // the next count.
        const auto taps = [&, button = pager.item<game_object>("creative_1")->item("download_button")](int count) {
            for (; count; --count) tap_on(*button), run(350);
            return std::exchange(opened, {}).size();
        };
        EXPECT_EQ(taps(4), by_itself ? 0 : 4);
        // Together with the 350 ms after the last tap this is over a second of quiet, after which
        // a tap counts in either pager.
        run(700);
        EXPECT_EQ(taps(1), 1);
        pager.destroy();
    }
}

TEST_F(pager, can_be_left_without_any_game) {
    auto& pager = engine::create<crosspromo_pager>(std::vector<crosspromo_creative>(), "");
    run(300);
    tap_on(*pager.item("close"));
    run(700);
    EXPECT_FALSE(shown<crosspromo_pager>("crosspromo_pager"));
}

TEST_F(pager, covers_the_privacy_notice) {
    auto& notice = engine::create<gdpr_notice>(gdpr_notice_params{.text = "We care"});
    auto& pager = engine::create<crosspromo_pager>(games(), "a");
    run(300);
    // The last child of the stage lies on top, so the pager covers the notice until it is closed
    // and the notice is last again.
    EXPECT_EQ(engine::stage().children().back().get(), &pager);
    tap_on(*pager.item("close"));
    run(700);
    EXPECT_EQ(engine::stage().children().back().get(), &notice);
}

TEST_F(pager, promotes_what_the_device_lacks) {
    json list = {{"assets_data", json::array()}};
    for (const std::string sku : {"c", "b", "own"}) {
        const std::string address = "http://" + server.host + "/" + sku + ".png";
        const json picture = {{"image", address}, {"image_hd", address}, {"width", 704}, {"height", 360}};
        // The server's order is c, b, own, but b has the smaller position and has to come first.
        list["assets_data"].push_back({{"app_sku", sku}, {"position", sku == "b" ? 1 : 2}, {"icon", picture},
                                       {"image_landscape", picture}});
    }
    // The third game in the list is the one that is running, and it is never expected among the
    // promoted.
    tavrin_settings.sku = "own";
    auto& device = scripted_plugin::provide("tavrinLib");
    const struct {
        const char* installed;
        std::vector<std::string> promoted;
    } cases[] = {{"", {"b", "c"}}, {"c;x", {"b"}}, {"b;c", {"b", "c"}}};
    for (const auto& [installed, promoted] : cases) {
        // Without this the list kept from the case before could be used instead of the new reply.
        engine::files::remove(engine::files::folder::documents, "crosspromo_icon.json");
        device.answers["Packages"] = installed;
        answer({{"igxp", list.dump()}});
        crosspromo_list games;
        games.init();
        run(7000);
        std::vector<std::string> skus;
        for (const auto& game : games.games()) skus.push_back(game.app_sku);
        EXPECT_EQ(skus, promoted) << installed;
    }
    // The fixture's destructor doesn't withdraw this plug-in, so the test has to.
    plugins::provide("tavrinLib", nullptr);

    engine::files::remove(engine::files::folder::documents, "crosspromo_icon.json");
    // Neither a wrong shape nor wrong entries may bring in a game: one entry has a number as its
    // sku, the other has no pictures.
    for (const char* wrong : {"[1]", "<html>", R"({"assets_data": 3})", R"({"assets_data": [{"app_sku": 3}, {"app_sku": "b"}]})"}) {
        answer({{"igxp", wrong}});
        crosspromo_list games;
        games.init();
        run(7000);
        EXPECT_THAT(games.games(), IsEmpty()) << wrong;
    }
}

}  // namespace
