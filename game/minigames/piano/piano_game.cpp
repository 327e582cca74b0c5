/*
 * Puts the piano's screen together and turns what the player does on it into reward. A touch on a
 * song button picks or drops a song, lights the button and starts or stops the teacher, which
 * works on the same keyboard as the player. Keyboard and teacher report back through callbacks
 * that end in earn(). The keyboard has to be added before the teacher, which is given *keys_.
 */
#include "game/minigames/piano/piano_game.hpp"

#include "engine/clock.hpp"
#include "engine/files.hpp"
#include "engine/stage.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/common/effects.hpp"
#include "game/minigames/piano/teacher.hpp"

using namespace piano;

namespace {

const std::string pictures = "images/minigames/musicroom/mg_piano/";

std::string button_name(int number) { return "button_" + std::to_string(number); }

}  // namespace

piano_game::piano_game() {
    for (const char* name : {"back", "middle", "front", "interface"}) add_layer(name);
    engine::touch::set_several_fingers(true);
    add_keyboard();
    add_teacher();
    add_song_buttons();
    add_leave_button(*layers["interface"], {.room = "scene_musicroom", .leaving = [this] { earn(0); }});
    // Several fingers are a setting of the engine, not of this object, so it is undone here or it
    // would outlast the piano.
    on_destroy = [] {
        engine::touch::set_several_fingers(false);
        end_effect("big_stars");
    };
}

void piano_game::add_keyboard() {
    const auto screen = engine::screen::play_area();
    const auto centre = screen.centre();
    auto& wall = layers["back"]->add<engine::rectangle>(screen.width() + 10, screen.height() + 10);
    auto& body = layers["middle"]->add<engine::image>(pictures + "piano_fg.png");
    wall.x = body.x = centre.x, wall.y = body.y = centre.y;
    wall.tint = utils::rgb2lua(engine::files::data("data/minigames/musicroom/piano.json").at("background"));

    keys_ = add_item<keyboard>("keyboard", *layers["back"]);
    keys_->x = centre.x, keys_->y = centre.y + 71.5f;
    keys_->struck = [this] {
        const double now = engine::clock::game_ms();
        // Pays by the time since the last key, so hammering gains little: 25 ms or less give
        // 0.0001, 75 ms give 0.0003, and 125 ms or more 0.0005.
        earn(std::clamp((now - last_pressed_) / 250'000, 0.0001, 0.0005));
        last_pressed_ = now;
    };
}

void piano_game::earn(double fraction) {
    accumulated_ += fraction;
    hand_over_reward(game_rewards::piano, accumulated_, 0.9);
}

void piano_game::add_teacher() {
    teacher_ = add_item<teacher>("teacher", *this, *keys_);
    teacher_->asked = [this] { earn(0.0012); };
    teacher_->finished = [this] {
        earn(0.1);
        // With song_ back at 0, the next touch on the same button starts its song again instead of
        // stopping it.
        light(song_ = 0);
        play_effect("big_stars", engine::screen::play_area().centre());
    };
}

// ---- the songs -----------------------------------------------------------------------------------------------------

void piano_game::add_song_buttons() {
    const auto centre = engine::screen::play_area().centre();
    for (int number = 1; number <= int(songs().size()); ++number) {
        auto& button = add_group(button_name(number), "front");
        button.x = centre.x + float(number - 3) * 75 - 1, button.y = centre.y - 99;
        for (const char* look : {"_unactive", "_active"})
            add_item<engine::image>(button_name(number) + look, button, pictures + button_name(number) + look + ".png");
        button.touch = [this, number](const engine::touch_event& e) {
            if (e.phase == engine::touch_phase::began) touch_song(number);
            return true;
        };
    }
    light(0);
}

// Numbers count from 1, so 0 or a number past the last song matches none and leaves every button
// dark.
void piano_game::light(int button) {
    for (int number = 1; number <= int(songs().size()); ++number) {
        item(button_name(number) + "_active")->visible = number == button;
        item(button_name(number) + "_unactive")->visible = number != button;
    }
}

void piano_game::start_hint_buttons() {
    light(1);
    // The first is lit already, so each tick moves on by one; with five songs the last tick asks
    // for 6 and puts the light out.
    create_timer("hint_buttons", 200, [this, lit = 1]() mutable { light(++lit); }, int(songs().size()));
}

void piano_game::touch_song(int button) {
    sounds::play_sound("button_sound");
    // A tick still to come would move the light off the chosen button.
    cancel_timer("hint_buttons");
    song_ = song_ == button ? 0 : button;
    light(song_);
    if (song_) teacher_->start(songs()[std::size_t(song_ - 1)]);
    else teacher_->stop();
}
