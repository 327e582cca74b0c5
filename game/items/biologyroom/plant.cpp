#include "engine/clock.hpp"
#include "engine/display/sprite.hpp"
#include "game/frame/economy.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/biologyroom/watered.hpp"
#include "game/rooms/room_item.hpp"

namespace biologyroom {

namespace {

constexpr double pays_every = 15'000;          // ms

// The plant in the corner sways as long as it is watered, and once for each tap.
class potted_plant : public engine::mortal {
public:
    explicit potted_plant(room_item& item) : leaves_(item.part<engine::sprite>("plant")) {
        item.own<watered>().water = [this](bool on) { water(on); };
        item.on_touch = [this](const item_event& event) {
            if (event.ended() && !leaves_.playing()) sway("touch");
        };
        leaves_.on_sprite = [this](engine::sprite::phase what) {
            if (what != engine::sprite::phase::loop) return;
            if (watering_) rustle();
            else leaves_.pause();
        };
    }

private:
    void water(bool on) {
        watering_ = on;
        if (!on || leaves_.playing()) return;
        sway("water");
        const double now = engine::clock::game_ms();
        if (now - last_paid_ <= pays_every) return;
        economy::earn(0.01);
        last_paid_ = now;
    }
    void sway(const char* how) {
        leaves_.set_sequence(how);
        leaves_.play();
        rustle();
    }
    void rustle() { sounds::stop_play_sound(sound_, "plant_shake_" + std::to_string(engine::random_int(1, 2))); }

    engine::sprite& leaves_;
    bool watering_ = false;
    double last_paid_ = 0;
    engine::play_id sound_;
};

}  // namespace

void add_plant_functions(room_item& plant) { plant.own<potted_plant>(plant); }

}  // namespace biologyroom
