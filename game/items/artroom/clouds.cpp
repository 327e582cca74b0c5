#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/artroom/artroom.hpp"
#include "game/rooms/room_item.hpp"

namespace artroom {

namespace {

constexpr float slant = 25;                    // degrees of the bar
constexpr float lift = 15;                     // points that a cloud goes up and down by it
constexpr double swing_time = 2000;            // ms

// Two clouds on a bar, each with three drops: a tap lowers the higher one.
class mobile {
public:
    explicit mobile(room_item& item);

private:
    struct cloud {
        engine::display_object& picture;
        float middle;                          // y on a level bar
        std::vector<engine::display_object*> drops;
        std::vector<float> drops_y;
    };
    cloud hang(const std::string& picture, const std::string& drop, float lower = 0);

    void swing(bool at_once);
    void swing(cloud& one, float up, float stretch, bool at_once);
    void move(const std::string& name, engine::display_object& part, engine::transition_params to, bool at_once);

    room_item& item_;
    cloud left_, right_;
    int next_ = 1;                             // the side that comes up with the next swing: -1 or 1
    engine::play_id sound_;
};

mobile::mobile(room_item& item) : item_(item), left_(hang("cloud1", "l_drop")), right_(hang("cloud2", "r_drop", 5)) {
    item.replays["swing_to"] = replay::from([this](int side) {
        next_ = side < 0 ? 1 : -1;
        swing(true);
    });
    item.on_touch = [this](const item_event& event) {
        if (!event.ended()) return;
        sounds::stop_play_sound(sound_, "cloud_toy_move_" + std::to_string(engine::random_int(1, 2)));
        swing(false);
    };
    next_ = -1;
    swing(true);
}

// Its drops are drawn so much lower than they hang.
mobile::cloud mobile::hang(const std::string& picture, const std::string& drop, float lower) {
    engine::display_object& cloud = item_.part(picture);
    mobile::cloud one{cloud, cloud.y};
    for (int k = 1; k <= 3; ++k) {
        one.drops.push_back(&item_.part(drop + std::to_string(k)));
        one.drops_y.push_back(one.drops.back()->y - lower);
    }
    return one;
}

void mobile::swing(bool at_once) {
    const float side = float(next_);
    move("plank", item_.part("plank"), {.rotation = slant * side}, at_once);
    for (auto wire : {"wire2", "wire3"}) move(wire, item_.part(wire), {.rotation = -slant * side}, at_once);
    swing(left_, lift * side, 0.3f * side, at_once);
    swing(right_, -lift * side, -0.2f * side, at_once);
    next_ = -next_;
    item_.remember("swing_to", next_);
}

// The drops stretch on the way up, and soon have their shape again.
void mobile::swing(cloud& one, float up, float stretch, bool at_once) {
    move(one.picture.name, one.picture, {.y = one.middle - up}, at_once);
    for (std::size_t k = 0; k < one.drops.size(); ++k) {
        engine::display_object& drop = *one.drops[k];
        move(drop.name, drop, {.y = one.drops_y[k] - up, .y_scale = 1 + stretch}, at_once);
        move(drop.name + "_shape", drop, {.y_scale = 1, .delay = at_once ? 0 : swing_time / 7}, at_once);
    }
}

void mobile::move(const std::string& name, engine::display_object& part, engine::transition_params to, bool at_once) {
    to.time = at_once ? 0 : swing_time;
    to.shape = engine::easings::out_elastic;
    item_.create_transition(name, part, std::move(to));
}

}  // namespace

void add_clouds_functions(room_item& clouds) { clouds.own<mobile>(clouds); }

}  // namespace artroom
