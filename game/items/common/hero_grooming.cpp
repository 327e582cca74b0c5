#include "game/items/common/hero_grooming.hpp"

#include <map>

#include "engine/clock.hpp"
#include "game/frame/economy.hpp"

namespace {

constexpr double rest = 15'000;                // ms until a hero pays again for the same

struct groomed {
    std::map<std::string, double> pays_again;  // ms since launch, by kind of tool
};

void pay(hero_item& hero, const std::string& kind) {
    groomed* before = hero.owned<groomed>();
    double& again = (before ? *before : hero.own<groomed>()).pays_again[kind];
    const double now = engine::clock::game_ms();
    if (now < again) return;
    again = now + rest;
    economy::earn(0.01);
}

}  // namespace

void hero_grooming::treat(hero_item* hero) {
    if (hero) pay(*hero, kind_);
    if (model_ == hero) return;
    if (hero_item* before = std::exchange(model_, {}).get()) before->character.end_reaction("makeup_touch");
    if (!hero || hero->busy || hero->is_playing_instrument) return;  // he goes on with that
    hero->character.set_animation_mode("makeup_touch");
    model_ = hero;
}
