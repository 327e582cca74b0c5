// The rack of the wardrobe: what is tried on there, paid for and lent.
#include "game/frame/lib_database.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/items/wardrobe/rack_tag.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/rooms/clothes.hpp"
#include "game/rooms/wardrobe_item.hpp"
#include "tests/game/visiting.hpp"

namespace {

// Each test starts with videos ready and wanted. These switches are globals, so they are set again
// every time, and before the wardrobe is entered. The destructor adds a check for logged errors to
// every test.
class wardrobe_rack : public visiting {
protected:
    wardrobe_rack() {
        lib_popups::load();
        enter("scene_hall");                   // the session begins
        services::lib_ads.is_video_ready = [] { return true; };
        tavrin_settings.rewarded_videos_disabled = false;
        session.video_ads = true;
        enter("scene_wardrobe");
    }
    ~wardrobe_rack() override { EXPECT_EQ(errors, std::vector<std::string>()); }

    // From left to right: the first is on offer for a video.
    static std::vector<wardrobe::rack_tag*> tags(engine::group& in) {
        // Tags may sit at any depth, so groups are searched recursively. The sort uses screen
        // positions because x within different groups can't be compared; the outermost call
        // settles the final order.
        std::vector<wardrobe::rack_tag*> found;
        for (const auto& child : in.children()) {
            if (auto* tag = dynamic_cast<wardrobe::rack_tag*>(child.get())) found.push_back(tag);
            else if (auto* group = dynamic_cast<engine::group*>(child.get())) std::ranges::copy(tags(*group), std::back_inserter(found));
        }
        std::ranges::sort(found, {}, [](const auto* tag) { return tag->to_content({}).x; });
        return found;
    }
    std::vector<wardrobe::rack_tag*> dresses() const { return tags(*dynamic_cast<engine::group*>(thing("clothes").item("slider_dresses"))); }
};

TEST_F(wardrobe_rack, lends_a_piece_for_its_video_whatever_ends_meanwhile) {
    const auto* offered = dresses().front();
    // The number follows the prefix: sizeof counts the closing zero, so 7 - 1 = 6 characters are
    // cut and "dress_12" gives 12.
    const int piece = std::stoi(offered->parent()->name.substr(sizeof("dress_") - 1));
    see(*offered), run(100);
    tap(offered->content_bounds().centre()), run(1000);
    ASSERT_TRUE(lib_popups::open_popup());
    // The end of some other rent is announced twice, before the video is asked for and while it is
    // awaited. Neither may lose the piece on offer, which is lent once playback ends with success.
    engine::events::dispatch({"rented_item_event"});
    tap(lib_popups::open_popup()->item("button_watch_video")->content_bounds().centre()), run(600);
    engine::events::dispatch({"rented_item_event"});
    engine::events::dispatch({"rewarded_video_event", {{"action", "playback_ended"}, {"success", true}}});
    EXPECT_TRUE(lib_database::is_item_rented("clothes", "dresses", piece));
}

TEST_F(wardrobe_rack, shows_prices_once_the_player_wants_no_videos) {
    const auto is_price = [](const auto* tag) { return !tag->label.empty(); };
    EXPECT_FALSE(std::ranges::all_of(dresses(), is_price));
    // The flag changes before the event goes out, so whoever handles it reads the new value.
    // dresses() collects the tags afresh for the last check.
    session.video_ads = false;
    engine::events::dispatch({"settings_event", {{"action", "video_ads_state_change"}}});
    EXPECT_TRUE(std::ranges::all_of(dresses(), is_price));
}

TEST_F(wardrobe_rack, a_try_is_forgotten_by_a_kill_and_a_dress_of_his_own_is_not) {
    const clothes& dress = clothes::of("dress");
    hero_item& hero = invite(1, thing("clothes").x + 250, 60);
    // The piece to try must have a picture and be neither owned nor rented; his own must differ
    // from it and from what he wears. If 1 is worn and owned and 2 can be tried, own becomes 3.
    int own = 1, tried = 1;
    while (dress.is_owned_or_rented(tried) || dress.picture(tried).empty()) ++tried;
    while (own == tried || own == hero.character.current_dress) ++own;
    lib_database::save_owned_item("clothes", "dresses", own);
    hero.character.set_dress(own, {});

    const engine::point at = see(hero), held = room().layer("front")->to_local(at);
    auto& piece = room().layer("front")->add<wardrobe_item>(room(), dress, tried, held.x, held.y);
    engine::touch::finger(engine::touch_phase::began, 1, 5, 200), run(20);
    // The finger is already down when the piece is handed to it, so the moves that follow carry
    // the piece to the hero.
    piece.take_from({.phase = engine::touch_phase::moved, .x = at.x, .y = at.y});
    engine::touch::finger(engine::touch_phase::moved, 1, at.x, at.y), run(200);
    engine::touch::finger(engine::touch_phase::ended, 1, at.x, at.y), run(600);
    EXPECT_EQ(hero.character.current_dress, tried);
    // He wears the tried dress, but the record still names his own, and the record is what a kill
    // leaves.
    EXPECT_EQ(services::lib_inventory.find(1)->current_dress, own) << "what is written";
}

TEST_F(wardrobe_rack, a_hat_changes_heads_also_when_its_rent_is_over) {
    const clothes& hats = clothes::of("hat");
    hero_item &one = invite(1, thing("clothes").x + 200, 60), &two = invite(2, thing("clothes").x + 350, 60);
    // The hat is put on without being owned or any rent being entered here, which stands for a
    // rent that has run out.
    int lent = 1;
    while (hats.is_owned(lent) || hats.picture(lent).empty()) ++lent;
    one.character.set_hat(lent, {});
    const auto pull = [&](hero_item& from, hero_item& to) {
        see(from);
        const engine::point hat = from.character.item("hat_polygon")->content_bounds().centre();
        const engine::point head = to.content_bounds().centre();
        finger(engine::touch_phase::began, hat);
        run(500);                          // who rests there first means the hat, not him
        // Ten even steps lead from hat to head, 10 points above the hat's height: from x 200 to
        // 350 the first is at 215, the last at 350.
        for (int part = 1; part <= 10; ++part)
            finger(engine::touch_phase::moved, engine::point{std::lerp(hat.x, head.x, part / 10.0f), hat.y - 10});
        finger(engine::touch_phase::ended, {head.x, hat.y - 10});
        run(1000);
    };
    const auto kept = [](int hero) { return services::lib_inventory.find(hero)->current_hat; };
    pull(one, two);
    // 0 stands for no hat: the record of the first hero is emptied as that of the second is
    // filled.
    EXPECT_EQ(std::pair(kept(1), kept(2)), std::pair(0, lent));
    pull(two, two);
    EXPECT_EQ(kept(2), lent) << "back on his own";
}

}  // namespace
