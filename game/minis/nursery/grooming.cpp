#include "game/minis/nursery/grooming.hpp"

#include "engine/clock.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

namespace nursery {

namespace {
constexpr double rest = 15000;             // ms until a hero pays again for the same
struct groomed_hero {
    std::map<std::string, double> pays_again;
};
}  // namespace

grooming::grooming(room_item& tool, care::treatment how) : tool_(tool), how_(how) {
    works_at = {tool.properties.value("grooming_offset_x", 0.0f), tool.properties.value("grooming_offset_y", 0.0f)};
}

void grooming::touch(const item_event& event) {
    if (event.began()) return;
    const engine::point at = tool_.to_content(works_at);
    if (incubator* place = care::groom(event, at, how_)) {
        if (on_pet) on_pet(*place);
        if (!std::exchange(logged_, true))
            utils::logEvent("mini_use_beauty", {{"name", tool_.properties.value("log_name", "")}});
    }
    hero_item* hero = event.ended() ? nullptr : tool_.room_ref->heroes.point_in_character(at.x, at.y, hero_part);
    if (hero && on_hero) on_hero(*hero);
    please(hero);
    if (event.ended()) logged_ = false;
}

void grooming::please(hero_item* hero) {
    if (hero) pay(*hero);
    if (hero_ == hero) return;
    if (hero_) {
        hero_character& before = hero_->character;
        before.set_animation_mode(std::exchange(before.last_animation_mode, {}), true);
    }
    hero_ = hero && !hero->character.instrument_id ? hero : nullptr;
    if (!hero_) return;
    hero_->character.save_last_animation_mode();
    hero_->character.set_animation_mode("makeup_touch");
}

void grooming::pay(hero_item& hero) const {
    auto* state = hero.owned<groomed_hero>();
    double& again = (state ? *state : hero.own<groomed_hero>()).pays_again[pays_as];
    if (engine::clock::game_ms() < again) return;
    again = engine::clock::game_ms() + rest;
    economy::earn(0.01);
}

}  // namespace nursery
