#include "engine/display/sprite.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/classroom/care_reward.hpp"
#include "game/items/classroom/classroom.hpp"
#include "game/items/common/can.hpp"
#include "game/rooms/room_item.hpp"

namespace classroom {

namespace {

constexpr int christmas_look = 4;

// It enjoys being watered, and rustles when it is touched.
class ficus {
public:
    explicit ficus(room_item& item);

private:
    void water();                              // a drop
    void sway(const char* how, const std::string& sound);
    void swayed();                             // there and back
    static std::string rustle() { return "plant_shake_" + std::to_string(engine::random_int(1, 2)); }

    room_item& item_;
    engine::sprite& plant_;
    bool watered_ = false;
    care_reward reward_;
    engine::play_id sound_;
};

ficus::ficus(room_item& item) : item_(item), plant_(item.part<engine::sprite>("plant")) {
    plant_.on_sprite = [this](engine::sprite::phase phase) { if (phase == engine::sprite::phase::loop) swayed(); };
    item.own<poured_on>("P_WATER_PARTICLES", [this](engine::point) { water(); });
    item.on_touch = [this](const item_event& event) {
        if (event.ended() && !plant_.playing())
            sway("touch", item_.current_id == christmas_look ? "christmas_tree_shake_1" : rustle());
    };
}

void ficus::water() {
    if (!plant_.playing()) sway("water", rustle()), reward_.pay();
    watered_ = true;
    item_.create_timer("dry", 100, [this] { watered_ = false; });
}

void ficus::sway(const char* how, const std::string& sound) {
    plant_.set_sequence(how);
    plant_.play();
    sounds::stop_play_sound(sound_, sound);
}

void ficus::swayed() {
    if (watered_) return sounds::stop_play_sound(sound_, rustle()), void();
    plant_.pause();
    plant_.set_sequence("touch");              // which begins at rest
}

}  // namespace

void add_ficus_functions(room_item& item) { item.own<ficus>(item); }

}  // namespace classroom
