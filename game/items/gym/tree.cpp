#include "game/items/gym/tree.hpp"

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/fall_off.hpp"
#include "game/items/common/fruit.hpp"
#include "game/items/common/sway.hpp"
#include "game/rooms/room_object.hpp"

namespace gym {

using engine::json;
using engine::point;

namespace {

class fruit_tree {
public:
    explicit fruit_tree(room_item& item)
        : item_(item), fruit_(item.properties.value("fruit", "")),
          burst_(tavrin_settings.pack("christmas") ? "tree_snow_particles"
                                                   : item.properties.value("leaves", "tree_particles")) {
        item.post_create_next_frame = [this] { hang_fruit(); };
        item.on_touch = [this](const item_event& event) {
            const std::string sound = item_.part_data(event.part->name).value("touch_sound", "");
            if (event.ended() && !sound.empty()) shake(*event.part->parent(), sound);
        };
        item.on_destroy = [this] { end_effect(burst_); };
    }

private:
    void hang_fruit();
    void hang(int place, const json& at);
    void shake(engine::group& crown, const std::string& sound);
    void drop(room_item& fruit);

    room_item& item_;
    const std::string fruit_, burst_;
    engine::play_id sound_;
};

void fruit_tree::hang_fruit() {
    const json places = item_.properties.value("places", json::array());
    for (int n = item_.room_ref->counters[fruit_]; n < int(places.size()); ++n) hang(n + 1, places[n]);
}

void fruit_tree::hang(int place, const json& at) {
    const int aside = at.at("aside"), up = at.at("up");
    item_placement fruit;
    fruit.id = fruit_;
    fruit.name = fruit_ + "_" + std::to_string(place);
    fruit.x = at.at("x").get<float>() + float(engine::random_int(-aside, aside));
    fruit.y = at.at("y").get<float>() + float(engine::random_int(-up, up));
    fruit.default_parent.layer = at.at("crown");
    room_item& made = ::hang_fruit(item_, fruit);
    if (item_.properties.value("fruit_under_leaves", false)) made.to_back();
}

void fruit_tree::shake(engine::group& crown, const std::string& sound) {
    const engine::box leaves = crown.content_bounds();
    sounds::stop_play_sound(sound_, sound);
    const point middle = item_.to_local(leaves.centre());
    services::lib_particles.preset(
        burst_, services::preset_options{.play = true, .x = middle.x, .y = middle.y, .group = item_,
                                         .emission_radius = 0.4f * leaves.width()});
    sway(item_, crown, [this, &crown] {
        std::vector<room_item*> loose;
        for (const auto& child : crown.children())
            if (auto* fruit = dynamic_cast<room_item*>(child.get())) loose.push_back(fruit);
        for (room_item* fruit : loose) drop(*fruit);
    });
}

// Its place is looked for at the foot of the tree, not as high as it hangs.
void fruit_tree::drop(room_item& fruit) {
    const float ground = item_.to_content({0, float(engine::random_int(-20, 25))}).y;
    fruit.calc_drop_point_y_offset = ground - fruit.to_content({}).y;
    fall_off(fruit);
    fruit.calc_drop_point_y_offset = 0;
    if (!fruit.parent_obj || !fruit.parent_obj->hide_shadows) fruit.set_shadow(true, true);
}

}  // namespace

void add_fruit_tree(room_item& tree) { tree.own<fruit_tree>(tree); }

}  // namespace gym
