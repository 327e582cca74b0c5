/*
 * Checks that a key goes to its newest living owner, and that a key this owner declines becomes a
 * "key" event.
 */
#include "engine/keys.hpp"

#include "engine/events.hpp"
#include "tests/engine/stepping.hpp"

using namespace engine;

namespace {

struct thing : mortal {};

TEST_F(stepping, keys_go_to_their_newest_owner_and_on_when_declined) {
    auto popup = std::make_unique<thing>();
    thing game, listener;
    std::string told;
    events::listen(listener, "key", [&](const event& e) { told += "!" + e.fields["phase"].get<std::string>(); });
    keys::own(game, [&](const key_event& key) { return told += "g", key.key == "back"; });
    keys::own(*popup, [&](const key_event& key) {
        told += "p";
        if (key.key == "back") bury(std::move(popup));
        return key.key == "back";
    });
    EXPECT_TRUE(keys::owned_by_another(game));
    // The popup takes the press ("p") and dies of it, so the release goes to the game ("g"). The
    // game declines "q" ("g"), which leaves it to the listener ("!down").
    keys::press({"back"});
    keys::press({"back", false});
    keys::press({"q"});
    step();
    EXPECT_EQ(told, "pgg!down");
    EXPECT_FALSE(keys::owned_by_another(game));
}

}  // namespace
