#include "game/frame/sounds.hpp"
#include "game/items/chemistryroom/candle.hpp"
#include "game/items/chemistryroom/chemistryroom.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/game_reward.hpp"

namespace chemistryroom {

namespace {

constexpr auto bubbles = "cooking_set_particles";

class cooking_set {
public:
    explicit cooking_set(room_item& item);

private:
    void toggle();
    void boil();

    room_item& item_;
    engine::sprite& liquid_;
    engine::play_id sound_;
};

cooking_set::cooking_set(room_item& item) : item_(item), liquid_(item.part<engine::sprite>("color_cooking")) {
    item.on_touch = [this](const item_event& event) { if (event.ended()) toggle(); };
    liquid_.on_sprite = [this](engine::sprite::phase phase) {
        if (phase == engine::sprite::phase::ended && item_.is_on) liquid_.play();
    };
    item.post_create_next_frame = [] { game_rewards::potion_making.pay(); };
    item.on_destroy = [] { end_effect(bubbles); };
}

void cooking_set::toggle() {
    item_.is_on = !item_.is_on;
    light_candle(item_, item_.is_on, 0.5f);
    sounds::stop_play_sound(sound_, "light_candle");
    item_.report();
    if (item_.is_on) return item_.create_timer("boil", 400, [this] { boil(); });
    item_.cancel_timer("boil");
    services::lib_particles.preset(bubbles, services::preset_options{.stop = true});
}

void cooking_set::boil() {
    sounds::stop_play_sound(sound_, "chemistry_set_touch");
    liquid_.play();
    play_effect(bubbles, item_, {41, -35});
}

}  // namespace

void add_cooking_set_functions(room_item& set) { set.own<cooking_set>(set); }

}  // namespace chemistryroom
