/*
 * Shows one hero beside two scrolling lists: one plays a clip on him, the other puts another hero
 * in his place. Both lists are tables of buttons whose actions look the hero up when they are
 * pressed, or call show() with a number. He is moved on by this scene, once each frame. So a hero
 * must be there before the first frame and before any button can be pressed.
 */
#include "game/devtools/character_test.hpp"

#include "engine/clock.hpp"
#include "engine/display/text.hpp"
#include "engine/stage.hpp"
#include "game/devtools/button_list.hpp"
#include "game/display/screen_cover.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/heroes/hero.hpp"

character_test::character_test() {
    tavrin_settings.debug_osd = true;    // from now on clips and sounds are named on the screen

    add<screen_cover>().tint = {0.5f, 0.4f, 0.6f};

    // Comes before the frame listener and the lists, since both reach for the hero through
    // chosen().
    show(1);
    // update() gets the step in seconds, so the milliseconds are divided by 1000.
    engine::events::each_frame(*this, engine::events::moment::enter_frame,
                               [this] { chosen().update(engine::step_ms / 1000); });

    const float middle = engine::screen::play_area().centre().x;
    // The clips take from 140 to 20 left of the middle and the heroes from 225 to 145, which
    // leaves 5 between the lists and the right half for the hero.
    add_list("ANIMATIONS", middle - 80, 120, clips());
    add_list("SKINS", middle - 185, 80, heroes());
    add_leave_button(*this, {.room = "scene_hall"});
}

// Looked up by name at each use and never kept, as show() puts another object under the same name.
hero& character_test::chosen() const { return *item<hero>("character"); }

void character_test::show(int number) {
    const engine::point centre = engine::screen::play_area().centre();
    auto& made = add_item<hero>("character", *this, number, hero_params{.is_minigame = true});
    made.x = centre.x + 100, made.y = centre.y + 110;
    made.x_scale = -1;
    made.clear_animation_mode();         // he does nothing of his own accord
}

void character_test::add_list(const char* title, float x, float width, const std::vector<list_button>& buttons) {
    constexpr float height = 270;
    const float middle = engine::screen::play_area().centre().y + 10;
    auto& list = add<engine::scroll_view>(engine::scroll_view_params{.width = width, .height = height});
    list.x = x, list.y = middle;
    // Buttons are 2 narrower than the list, which leaves 1 on either side: in a list of 120 they
    // are 118 wide and stand at x = 60.
    add_buttons(list, buttons, {.fill = {1, 1, 1}, .ink = {21 / 255.f, 0, 117 / 255.f}, .columns = 1, .width = width - 2, .height = 20});
    auto& words = add<engine::text>(title, engine::text_style{.size = 11});
    words.x = x, words.y = middle - height / 2 - 10;
}

// The names are string literals, so an action may keep the bare pointer. The hero is looked up at
// the press, and a clip plays on whoever is shown then.
std::vector<list_button> character_test::clips() {
    std::vector<list_button> all;
    for (const char* name : {
             "SITTING", "blink", "bravo", "classroom_geometry", "classroom_table1", "classroom_table2", "classroom_toys1",
             "classroom_toys2", "drink", "drink_end", "food1", "food_end", "gym1", "gym2", "gym3", "gym4", "gym_idle1",
             "gym_idle2", "hanging", "idle1", "idle2", "idle3", "instrument1", "instrument2", "instrument3", "instrument4",
             "instrument5", "instrument6", "instrument7", "instrument8", "instrument9", "jump", "mmm", "new_dress1",
             "new_dress2", "new_dress3", "new_dress4", "new_dress5", "no_no", "party", "sitting_chat_agree1",
             "sitting_chat_agree2", "sitting_chat_angry", "sitting_chat_chat1", "sitting_chat_chat2", "sitting_chat_idle1",
             "sitting_chat_idle2", "sitting_chat_iknow", "sitting_chat_laugh1", "sitting_chat_laugh2", "sitting_chat_talking",
             "sitting_push1", "sitting_push2", "sitting_push3", "smells_good", "tickle"})
        all.push_back({name, name, [this, name] { chosen().play_clip(0, name); }});
    return all;
}

std::vector<list_button> character_test::heroes() {
    std::vector<list_button> all;
    // Heroes are numbered from 1 in the order of def_heroes::list(). The size is read before the
    // row is added, so the first row gets "animal_1" and calls show(1).
    for (const hero_def& def : def_heroes::list())
        all.push_back({"animal_" + std::to_string(all.size() + 1), def.start.name, [this, number = int(all.size()) + 1] { show(number); }});
    return all;
}
