#include "engine/display/sprite.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/care_reward.hpp"
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/pouring.hpp"
#include "game/rooms/hero_item.hpp"

namespace classroom {

namespace {

// Somebody lives in it and eats while food falls in.
class terrarium {
public:
    explicit terrarium(room_item& item);

private:
    void feed();                               // a pellet
    void eat(bool on);

    room_item& item_;
    engine::sprite& animal_;
    const engine::point eats_at_;              // from its place; the snail stretches
    bool fed_ = false;
    care_reward reward_;
    engine::play_id sound_;
};

terrarium::terrarium(room_item& item)
    : item_(item),
      animal_(item.part<engine::sprite>("animal")),
      eats_at_(item.properties.at("animal") == "snail" ? engine::point{-7.5f, 4.5f} : engine::point{}) {
    animal_.on_sprite = [this](engine::sprite::phase phase) {
        if (phase == engine::sprite::phase::loop && animal_.sequence() == "food" && !fed_) eat(false);
    };
    item.own<poured_on>("food", [this](engine::point) { feed(); });
    // What lies on its lid lies a little further back.
    item.get_obstacle_bounds = [](engine::box top, float, float, room_item& dropped) {
        const engine::box drawn = dropped.content_bounds();
        const bool lies = dropped.floor_rotate || dropped.always_rotate;
        top.y_min += dropped.as_hero() ? 50 : (lies ? drawn.width() : drawn.height()) / 2;
        return top;
    };
}

void terrarium::feed() {
    if (animal_.sequence() == "idle") eat(true), reward_.pay();
    sounds::play_full_sound(sound_, item_.properties.at("feeding_sound").get<std::string>());
    fed_ = true;
    item_.create_timer("fed", 250, [this] { fed_ = false; });
}

void terrarium::eat(bool on) {
    animal_.set_sequence(on ? "food" : "idle");
    animal_.play();
    animal_.x += on ? eats_at_.x : -eats_at_.x;
    animal_.y += on ? eats_at_.y : -eats_at_.y;
}

}  // namespace

void add_terrarium_functions(room_item& item) { item.own<terrarium>(item); }

}  // namespace classroom
