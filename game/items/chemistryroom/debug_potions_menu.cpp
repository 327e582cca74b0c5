#include "engine/display/text.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

namespace chemistryroom {

namespace {

constexpr auto potions = {"hickup", "smile", "fart", "ice", "itching", "dance", "sneeze", "color", "baby", "love",
                          "old", "hipnose", "zombie", "fire", "glow", "turtle", "fish", "invisible", "clean"};
constexpr int in_first_row = 9;

engine::rectangle& add_box(engine::group& in, float width, float height, engine::colour tint) {
    auto& box = in.add<engine::rectangle>(width, height);
    box.tint = tint;
    return box;
}

// Answers its width.
float add_button(room_item& menu, engine::group& in, const std::string& potion) {
    auto& name = in.add<engine::text>(potion, engine::text_style{.font = "riffic-bold", .size = 12, .tint = {0, 0, 1}});
    in.name = "potion_" + potion;
    name.anchor_x = 0;
    name.x = 1, name.y = -1;
    auto& box = add_box(in, name.width() + 2, name.height() + 2, {0.8f, 0.8f, 0.8f});
    box.anchor_x = 0;
    box.to_back();
    in.touch = [&menu, &in](const engine::touch_event& event) {
        if (event.phase == engine::touch_phase::began)
            for (hero_item* hero : menu.room_ref->heroes.character_objects.all())
                if (!hero->in_inventory) hero->character.set_potion(in.name);
        return true;
    };
    return box.w;
}

}  // namespace

void add_debug_potions_menu_functions(room_item& menu) {
    engine::group& buttons = menu.add_layer("buttons");
    auto& ground = add_box(buttons, 400, 50, {0.7f, 0.7f, 1});
    ground.x = 196, ground.y = 12;
    ground.alpha = 0.7f;

    constexpr float gap = 4, second_row = 24;
    float x = 0;
    int number = 0;
    for (const char* potion : potions) {
        if (number++ == in_first_row) x = 0;
        auto& button = buttons.add<engine::group>();
        button.x = x, button.y = number > in_first_row ? second_row : 0;
        x += gap + add_button(menu, button, potion);
    }
}

}  // namespace chemistryroom
