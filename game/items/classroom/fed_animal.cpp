/*
 * Each pellet that arrives starts the eating and keeps it up for a while; the picture goes back to
 * idling only at the end of a loop, so no bite is cut short.
 */
#include "game/items/classroom/fed_animal.hpp"

#include "game/frame/sounds.hpp"
#include "game/items/common/poured_on.hpp"

namespace classroom {

fed_animal::fed_animal(room_item& home, std::string_view animal, engine::point eats_at)
    : home_(home), animal_(home.part<engine::sprite>(animal)), rests_at_{animal_.x, animal_.y}, eats_at_(eats_at) {
    animal_.on_sprite = [this](engine::sprite::phase phase) {
        if (phase == engine::sprite::phase::loop && !fed_) play("idle");
    };
    home.own<poured_on>(home, "food", [this](engine::point) { feed(); });
}

void fed_animal::feed() {
    // Paid for the pellet that ends the idling, not for those that fall while it eats.
    if (animal_.sequence() == "idle") reward_.pay();
    play("food");
    sounds::play_full_sound(sound_, home_.properties.value("feeding_sound", ""));
    fed_ = true;
    home_.create_timer("fed", 250, [this] { fed_ = false; });
}

void fed_animal::play(const char* sequence) {
    if (animal_.sequence() == sequence) return;
    animal_.set_sequence(sequence);
    animal_.play();
    const bool eats = animal_.sequence() == "food";
    // Counted from the place of rest and not from the present one, so changes of sequence don't
    // add up.
    animal_.x = rests_at_.x + (eats ? eats_at_.x : 0);
    animal_.y = rests_at_.y + (eats ? eats_at_.y : 0);
}

}  // namespace classroom
