/*
 * Lets a hero pose while a tool is at his head, and pays for it at intervals. Each call of treat
 * finds the hero, hands the pose over when he has changed, and then looks at his own waiting time;
 * end gives the last one his former animation back.
 */
#include "game/items/musicroom/makeup.hpp"

#include "engine/clock.hpp"
#include "game/frame/economy.hpp"
#include "game/items/common/two_looks.hpp"
#include "game/rooms/room_object.hpp"

namespace musicroom {

namespace {
constexpr double rest = 15'000, in_hand_after = 150;  // ms
}

hero_item* makeup::treat(engine::point head) {
    hero_item* hero = tool_.room_ref->heroes.point_in_character(head.x, head.y, "head");
    if (hero != model_.get()) pose(hero);
    const double now = engine::clock::game_ms();
    // A hero not yet in the map reads as 0 and so pays at once. Paid at 20,000 ms, he pays again
    // from 35,000 ms on.
    if (hero && pays_again_[hero->hero_id] <= now) {
        economy::earn(0.01);
        pays_again_[hero->hero_id] = now + rest;
    }
    return hero;
}

void makeup::end() { pose(nullptr); }

// Who plays an instrument goes on playing.
void makeup::pose(hero_item* hero) {
    // The saved mode is cleared only after it has been set again, as it is read from there.
    if (hero_item* before = std::exchange(model_, {}).get()) {
        before->character.set_animation_mode(before->character.last_animation_mode, true);
        before->character.last_animation_mode.clear();
    }
    if (!hero || hero->is_playing_instrument) return;
    hero->character.save_last_animation_mode();
    hero->character.set_animation_mode("makeup_touch");
    model_ = hero;
}

void makeup::hold(bool on) {
    // Letting go within 150 ms must also stop the pending change, or the brush would look held
    // afterwards.
    tool_.cancel_timer("began_delay");
    if (on) tool_.create_timer("began_delay", in_hand_after, [this] { show_either(tool_, true, "on", "off"); });
    else show_either(tool_, false, "on", "off");
}

}  // namespace musicroom
