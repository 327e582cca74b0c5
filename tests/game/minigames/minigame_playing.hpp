// The whole game with its small games, and what many of them ask of the player: an answer to a popup, a video.
#pragma once

#include "engine/keys.hpp"
#include "game/frame/game_scene.hpp"
#include "game/frame/services/lib_ads.hpp"
#include "game/frame/session.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/minigames/load.hpp"
#include "game/particles/load.hpp"
#include "game/popups/lib_popups.hpp"
#include "game/popups/popup_button.hpp"
#include "tests/game/playing.hpp"

class minigame_playing : public playing {
protected:
    explicit minigame_playing(int width = 1136, int height = 640) : playing(width, height) {
        lib_popups::load();
        particles::load();
        minigames::load();
    }
    ~minigame_playing() override { services::lib_ads.is_video_ready.clear(); }

    // As its button in the room does it.
    template <class Game>
    Game& open_game(const std::string& scene) {
        enter(scene);
        return dynamic_cast<Game&>(*dynamic_cast<game_scene&>(*engine::scenes::find(scene)).game);
    }
    static void press_back() {
        engine::keys::press({"back", true});
        engine::keys::press({"back", false});
    }

    static std::string open_popup() {        // its kind; empty: there is none
        const auto* open = lib_popups::open_popup();
        return open ? open->popup_kind : "";
    }
    static void answer(const char* button) {
        ASSERT_TRUE(lib_popups::open_popup()) << button;
        lib_popups::open_popup()->item<popup_button>(button)->push();
        run(800);
    }

    static void offer_videos() {
        tavrin_settings.rewarded_videos_disabled = false;
        session.video_ads = true;
        services::lib_ads.is_video_ready = [](std::string_view, bool) { return true; };
    }
    static void end_video(bool success) {    // watched to its end, or not
        engine::events::dispatch({"rewarded_video_event", {{"action", "playback_ended"}, {"success", success}}});
        run(1000);
    }
};
