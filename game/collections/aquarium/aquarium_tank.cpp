#include "game/collections/aquarium/aquarium_tank.hpp"

#include "engine/clock.hpp"
#include "game/collections/aquarium/def_aquarium.hpp"
#include "game/collections/aquarium/food_can.hpp"
#include "game/collections/aquarium/garden_eel.hpp"
#include "game/collections/tank_stock.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/particles/lib_pyrrix.hpp"

using engine::random_int;

namespace {

std::vector<int> stocked_fish() {
    std::vector<int> found;
    for (const auto& [place, id] : tank_stock::load()) found.push_back(id);
    return utils::shuffle_array(found);
}

}  // namespace

aquarium_tank::aquarium_tank() {
    utils::print_debug("LIB AQUARIUM", "CREATE AQUARIUM");
    on_destroy = [] { utils::print_debug("LIB AQUARIUM", "DESTROY AQUARIUM"); };
    add_fish();
    next_fish_bubbles();
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { swim(); });
    inside().touch = [this](const engine::touch_event& e) {
        if (e.phase == engine::touch_phase::began) attract(to_local({e.x, e.y}));
        return false;                            // the room scrolls under the same finger
    };
}

engine::group& aquarium_tank::band(int number) const { return *layer("fish_" + std::to_string(number)); }

void aquarium_tank::add_fish() {
    std::vector<const char*> holes(std::begin(aquarium::eel_holes), std::end(aquarium::eel_holes));
    std::erase_if(holes, [this](const char* hole) { return !item(hole); });
    utils::shuffle_array(holes);
    int number = 0;
    for (const int id : stocked_fish()) {
        const std::string name = "fish_" + std::to_string(++number);
        if (!def_fish::find(id)->is_eel) {
            const int depth = random_int(1, aquarium::bands);
            fishies_.push_back(add_item<swimming_fish>(name, band(depth), id, *this, depth));
        } else if (!holes.empty()) {
            add_item<garden_eel>(name, *item(holes.back())->parent(), id);
            holes.pop_back();
        }
    }
}

void aquarium_tank::swim() {
    fish_food food = food_in_water();
    for (const auto& fish : fishies_) fish->swim(food);
    speed_multiplier_ = swimming_fish::calmed(speed_multiplier_, 0.99f);
}

// What falls in front of all fish, outside their depths, is out of their reach.
fish_food aquarium_tank::food_in_water() const {
    fish_food found;
    for (int slot = 1; slot <= lib_pyrrix::GetMaxParticles(); ++slot) {
        auto piece = lib_pyrrix::GetParticle(slot);
        if (!piece || piece->typeName() != food_can::food || !piece->object) continue;
        const auto* depth = piece->object->parent();
        if (depth != &inside() && depth->parent() == &inside()) found.push_back(std::move(piece));
    }
    return found;
}

void aquarium_tank::attract(engine::point finger) {
    for (const auto& fish : fishies_)
        fish->swim_to({finger.x + float(random_int(-10, 10)), finger.y + float(random_int(-10, 10))});
    speed_multiplier_ = 2.5f;
    sounds::play_sound("fish_tank_touch_" + std::to_string(random_int(1, 2)));
}

// Behind the rock's front nobody would see them.
void aquarium_tank::next_fish_bubbles() {
    constexpr int behind_rock = 4;
    create_timer("fish_bubbles", random_int(2000, 3000), [this] {
        next_fish_bubbles();
        if (fishies_.empty()) return;
        const auto& fish = *fishies_[std::size_t(random_int(0, int(fishies_.size()) - 1))];
        if (fish.band() == behind_rock) return;
        const int count = random_int(2, 4);
        for (int i = 0; i < count; ++i) add_bubble_at(*fish.parent(), fish.mouth(3), 100 * i, 40, 60);
    });
}
