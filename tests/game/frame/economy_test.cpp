/*
 * Checks that the end of a video pays the latest request, once, and only if it succeeded.
 */
#include "game/frame/economy.hpp"

#include <gtest/gtest.h>

#include "engine/events.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/session.hpp"

namespace {

TEST(rewarded_videos, pay_only_who_asked_for_them) {
    session.video_ads = true;
    services::lib_ads.is_video_ready = [] { return true; };
    const auto end = [](bool success) {
        engine::events::dispatch({"rewarded_video_event", {{"action", "playback_ended"}, {"success", success}}});
    };
    engine::mortal potion, cake;
    int potions = 0, cakes = 0;
    economy::watch_video(potion, "potion_video", [&] { ++potions; });  // its end is never reported
    // Replaces the potion's request, so the first end pays for the cake and the second finds
    // nobody waiting.
    economy::watch_video(cake, "cake_video", [&] { ++cakes; });
    end(true);
    end(true);
    EXPECT_EQ(potions, 0);
    EXPECT_EQ(cakes, 1);

    economy::watch_video(potion, "potion_video", [&] { ++potions; });
    // A failed end uses up the request too, so the later success pays nothing.
    end(false);
    end(true);
    EXPECT_EQ(potions, 0) << "it was closed early";
    services::lib_ads.is_video_ready.clear();
}

}  // namespace
