/*
 * Dresses the hero inside the tube in the suit whose button was touched, or takes it off if
 * already worn. A press lights the button and sends a glow down; the change itself comes at 200
 * ms, under the glow, and at 300 ms the lights are set to what is worn in the end. One flag keeps
 * out touches in between. Entering and leaving set the lights too.
 */
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/common/common.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/rooms/hero_item.hpp"

namespace chemistryroom {

namespace {

constexpr auto puff = "dust_particles";

struct suit {
    const char *colour, *light;            // of its button
    int dress, glasses;

    // Dress and glasses must both fit: 24 with 14 is the red suit, 24 with 0 is none. The hat
    // doesn't count, and a hero who is undressed for a while wears no suit.
    bool worn_by(const hero_character& hero) const {
        return !hero.temporary_undressed && hero.current_dress == dress && hero.current_glasses == glasses;
    }
};
// The order matters: the touch handler falls back on the third.
constexpr suit suits[] = {{"red", "tube_button1_shine", 24, 14},
                          {"green", "tube_button2_shine", 23, 14},
                          {"yellow", "tube_button3_shine", 22, 0}};

// The button of a suit puts it on the hero who stands inside, and takes it off again.
class changing_tube {
public:
    explicit changing_tube(room_item& item);

private:
    void add_glow();
    void press(const suit& chosen);
    void change(const suit& chosen);
    void light(const suit* shown);
    const suit* worn() const;

    room_item& item_;
    engine::ref<engine::image> glow_;
    // From the press until the glow has reached the bottom; the timer of the change falls within
    // that time.
    bool changing_ = false;
};

changing_tube::changing_tube(room_item& item) : item_(item) {
    add_glow();
    show_if_drawn(item, "christmas", tavrin_settings.pack("christmas"));
    if (tavrin_settings.pack("christmas")) add_xmas_light_right_functions(item);

    item.on_touch = [this](const item_event& event) {
        if (!event.ended() || changing_ || !event.part) return;
        const std::string colour = item_.part_data(event.part->name).value("color", "");
        const auto* chosen = std::ranges::find(suits, colour, &suit::colour);
        press(chosen == std::end(suits) ? suits[2] : *chosen);  // what is neither red nor green is yellow
    };
    item.before_insert = [](room_item& held) {
        hero_character& hero = held.as_hero()->character;
        if (hero.animation_mode == "potion_ice_freeze") hero.update(10);  // already frozen through
    };
    item.after_insert = [this](room_item& held) {
        hero_character& hero = held.as_hero()->character;
        // The item and its character each hold a flag; they are set and cleared together.
        held.as_hero()->is_in_changing_tube = hero.in_tube = true;
        if (!hero.potion_tube_animation_mode.empty()) hero.set_animation_mode(hero.potion_tube_animation_mode);
        // Who comes in already wearing a suit finds its button lit.
        light(worn());
    };
    item.on_remove = [this](room_item& held) {
        held.as_hero()->is_in_changing_tube = held.as_hero()->character.in_tube = false;
        light(nullptr);
    };
    item.on_destroy = [] { end_effect(puff); };
}

void changing_tube::add_glow() {
    auto& glow = item_.add_item<engine::image>("glow", *item_.layer("inside"),
                                               "images/rooms/chemistryroom/grid_glow.png", 20.0f, 100.0f);
    glow.x = 30;
    glow.x_scale = 3.5f, glow.y_scale = 3;
    glow.rotation = 65;
    glow.blend = engine::blend_mode::add;
    glow.visible = false;
    glow_ = glow;
}

void changing_tube::press(const suit& chosen) {
    constexpr float top = -150, bottom = 60;
    sounds::play_sound("outfit_machine");
    light(&chosen);
    changing_ = true;
    // The one image serves for all presses, so it has to go back to the top first.
    glow_->y = top;
    glow_->visible = true;
    glow_->to_front();
    // By now the change is done. The button stays lit if its suit was put on, and goes dark if it
    // was taken off or nobody is inside.
    item_.create_transition("glow", *glow_, {.y = bottom, .time = 300, .on_complete = [this] {
                                                 light(worn());
                                                 changing_ = glow_->visible = false;
                                             }});
    // The reference outlives this call, as it points into the constant table.
    item_.create_timer("change", 200, [this, &chosen] { change(chosen); });
}

void changing_tube::change(const suit& chosen) {
    // Looked up now and not at the press, as the hero may have left in those 200 ms.
    hero_item* inside = item_.get_character();
    if (!inside) return;
    play_effect(puff, *item_.layer("inside"), {0, -34.81f});
    hero_character& hero = inside->character;
    // A hero in ice changes without animation, whether the suit goes on or off.
    const bool with_anim = hero.potion_mode != "potion_ice";
    if (chosen.worn_by(hero)) return hero.remove_hazmat_suit(with_anim);
    hero.set_dress(chosen.dress, {.with_anim = with_anim});
    hero.set_glasses(chosen.glasses, {.with_anim = with_anim});
    hero.set_hat(0, {.with_anim = with_anim});
}

// Compares addresses, so shown must point into suits; a copy would light nothing. Null turns all
// the lights off.
void changing_tube::light(const suit* shown) {
    for (const suit& one : suits) item_.part(one.light).visible = &one == shown;
}

const suit* changing_tube::worn() const {
    const hero_item* inside = item_.get_character();
    const auto* found =
        inside ? std::ranges::find_if(suits, [&](const suit& one) { return one.worn_by(inside->character); })
               : std::end(suits);
    // The end of the table stands for an empty tube as well as for clothes that are no suit.
    return found == std::end(suits) ? nullptr : found;
}

}  // namespace

void add_changing_tube_functions(room_item& tube) { tube.own<changing_tube>(tube); }

}  // namespace chemistryroom
