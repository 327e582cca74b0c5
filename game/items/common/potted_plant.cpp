/*
 * Runs a plant's swaying from taps and water. One sway goes on to the end of its sequence, and
 * only there is it decided whether another follows.
 */
#include "game/items/common/potted_plant.hpp"

#include "game/frame/sounds.hpp"

std::string potted_plant::rustle() { return "plant_shake_" + std::to_string(engine::random_int(1, 2)); }

potted_plant::potted_plant(room_item& item, std::function<std::string()> sound_of_a_tap)
    : leaves_(item.part<engine::sprite>("plant")) {
    leaves_.on_sprite = [this](engine::sprite::phase phase) { if (phase == engine::sprite::phase::loop) swayed(); };
    item.on_touch = [this, sound_of_a_tap = std::move(sound_of_a_tap)](const item_event& event) {
        if (event.ended() && !leaves_.playing()) sway("touch", sound_of_a_tap());
    };
}

void potted_plant::water(bool on) {
    watered_ = on;
    // In the middle of a sway from a tap this neither starts anew nor pays, but watered_ keeps the
    // sway going when swayed() comes.
    if (on && !leaves_.playing()) sway("water", rustle()), reward_.pay();
}

void potted_plant::sway(const char* how, const std::string& sound) {
    leaves_.set_sequence(how);
    leaves_.play();
    sounds::stop_play_sound(sound_, sound);
}

void potted_plant::swayed() {
    // Still watered: the sequence runs on, and only the sound is started again.
    if (watered_) return sounds::stop_play_sound(sound_, rustle()), void();
    leaves_.pause();
    leaves_.set_sequence("touch");             // which begins at rest
}
