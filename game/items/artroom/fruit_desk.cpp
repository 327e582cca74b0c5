/*
 * Puts the player's decorated fruits on the desk, one per dish, and makes them jump when touched.
 * The saved table gives the parts of each creation, and the numbers in those parts are looked up
 * in the fruit definitions; whatever can't be found is left out. The desk listens for touches on
 * itself and on the fruits, so a single handler serves both. A jump is a chain of transitions,
 * each started by the end of the one before.
 */
#include <algorithm>
#include <cmath>

#include "engine/files.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/items/artroom/artroom.hpp"
#include "game/items/common/fruit_parts.hpp"
#include "game/items/common/game_reward.hpp"
#include "game/items/common/hint.hpp"
#include "game/rooms/room_item.hpp"
#include "game/ui/lib_easings.hpp"

namespace artroom {

using engine::json;

namespace {

constexpr int dishes = 3;
constexpr float size_on_desk = 0.25f;

// Null when the list is shorter; files may name anything.
const json* entry(const json& list, const json& number) {
    // Numbers count from 1: in a list of four, 4 gives index 3, while 0, 5, a fraction or a
    // missing number gives null.
    if (!number.is_number_integer()) return nullptr;
    const auto n = number.get<std::int64_t>();
    return n >= 1 && n <= std::int64_t(list.size()) ? &list[std::size_t(n) - 1] : nullptr;
}

// A fruit as it was decorated. It stands on its origin.
class fruit_creation : public game_object {
public:
    explicit fruit_creation(const json& parts);
    void jump_animation();
    const char* kind() const override { return "fruit_creation"; }

private:
    void add_fruit(const json& fruit);
    void add_addon(const json& addon, float x, float y);
    void fly(float scale);

    // Size of the fruit's image, zero until add_fruit has run; add_addon measures against it.
    float width_ = 0, height_ = 0;
    // True from the first squash until the last landing, so that touches in between don't start a
    // second jump.
    bool anim_active_ = false;
    engine::play_id sound_;
};

// The parts are taken in their stored order, and the fruit has to come before its addons, since
// these are placed by its size.
fruit_creation::fruit_creation(const json& parts) {
    const json& all = engine::files::data("data/minigames/artroom/fruits.json");
    add_layer("fruit"), add_layer("addons");
    for (const json& part : parts) {
        if (!part.is_object()) continue;
        const json id = part.value("id", json());
        if (part.value("name", json()) == "fruit") {
            if (const json* fruit = entry(all.at("fruits"), id)) add_fruit(*fruit);
            continue;
        }
        // An addon needs two lookups: type_id picks the set, then id picks the entry in its def
        // list.
        const json* set = entry(all.at("addons"), part.value("type_id", json()));
        const json* addon = set ? entry(set->at("def"), id) : nullptr;
        const json x = part.value("x", json()), y = part.value("y", json());
        if (addon && x.is_number() && y.is_number()) add_addon(*addon, x, y);
    }
}

void fruit_creation::add_fruit(const json& fruit) {
    const std::string file = dirs_def::mg_fruits + fruit.at("image").get_ref<const std::string&>();
    auto& image = add_item<engine::image>("fruit", *layer("fruit"), file);
    // Anchored at its bottom edge, the image rises from the origin, so the squash in a jump keeps
    // the fruit on its dish.
    image.anchor_y = 1;
    width_ = image.w, height_ = image.h;
}

void fruit_creation::add_addon(const json& addon, float x, float y) {
    // Drops what lies a full width or height away; before a fruit is there both are zero, so every
    // addon is dropped.
    if (std::abs(x) >= width_ || std::abs(y) >= height_) return;
    image_def def = fruit_addon(addon);
    // The stored y counts from the middle of the fruit, the layer's from its base: with a height
    // of 200, 30 becomes -70.
    def.x = x, def.y = y - height_ / 2;
    add_image(def, *layer("addons"));
}

void fruit_creation::jump_animation() {
    if (std::exchange(anim_active_, true)) return;
    sounds::stop_play_sound(sound_, "touch_on_table");
    // Kept before the squash so that fly can restore it: 0.25 goes to 0.35 wide and 0.15 high,
    // then back.
    const float scale = x_scale;
    create_transition("jump", *this, {.x_scale = scale + 0.1f, .y_scale = scale - 0.1f, .time = 200,
                                      .shape = engine::easings::in_sine, .on_complete = [this, scale] { fly(scale); }});
}

void fruit_creation::fly(float scale) {
    const float height = 30;
    auto landed = [](int landing) {
        sounds::play_sound("all_fruit_drop", {.factor = landing == 0 ? 1 : 0.5f});
        return landing == 0;
    };
    // The ground is noted before the rise begins: from y 3 the fruit goes up to -27 and falls back
    // to 3.
    auto fall = [this, ground = y, landed] {
        create_transition("jump", *this, {.y = ground, .time = 500,
                                          .shape = lib_easings::with_landings(landed, engine::easings::out_bounce),
                                          .on_complete = [this] { anim_active_ = false; }});
    };
    create_transition("squeze", *this, {.x_scale = scale, .y_scale = scale, .time = 500,
                                        .shape = engine::easings::out_elastic});
    create_transition("jump", *this, {.y = y - height, .time = 200, .shape = engine::easings::out_sine,
                                      .on_complete = fall});
}

}  // namespace

void add_fruit_desk_container_functions(room_item& desk) {
    const json creations = utils::loadTable("art_fruits_data");
    // Data that is not an array puts nothing on the desk, and creations beyond the third are
    // ignored.
    for (int n = 1; creations.is_array() && n <= std::min(dishes, int(creations.size())); ++n) {
        const std::string number = std::to_string(n), place = "fruit_" + number;
        auto& fruit = desk.add_item<fruit_creation>("creation_" + number, *desk.layer(place), creations[n - 1]);
        fruit.x = 1, fruit.y = 3;
        fruit.set_scale(size_on_desk);
        desk.listen_on(fruit);
        desk.part("mark" + number).to_front();
    }
    desk.listen_on(desk);
    desk.on_touch = [&desk](const item_event& event) {
        if (!event.began()) return;
        hint_at_button(desk);
        // If the desk itself was touched the cast gives null, and only the hint is shown.
        if (auto* fruit = dynamic_cast<fruit_creation*>(desk.is_focus.get())) fruit->jump_animation();
    };
    desk.post_create_next_frame = [] { game_rewards::fruits.pay(); };
}

}  // namespace artroom
