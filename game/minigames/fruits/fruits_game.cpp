#include "game/minigames/fruits/fruits_game.hpp"

#include "engine/stage.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/table_files.hpp"
#include "game/minigames/common/hint_hand.hpp"
#include "game/minigames/fruits/addon_box.hpp"
#include "game/minigames/fruits/addon_row.hpp"
#include "game/minigames/fruits/fruits_menu.hpp"

using namespace fruits;
using engine::json;
namespace easings = engine::easings;

namespace {

constexpr auto file = "art_fruits_data";
constexpr std::size_t most = 3;                          // creations that are kept
constexpr float plate_y = 50, ground = plate_y + 20;     // below the screen's middle
constexpr int order_of_fall[] = {3, 1, 2, 4};            // of the boxes; the first one is opened

std::string box_name(int number) { return "box_" + std::to_string(number); }
std::string row_name(int set) { return "row_" + std::to_string(set); }

json fruit_record(const fruit_def& fruit) { return {{"name", "fruit"}, {"id", fruit.id}}; }

// It was free, and wears nothing.
bool is_plain(const json& creation) {
    return std::ranges::any_of(definitions::get().fruits, [&](const fruit_def& fruit) {
        return !fruit.locked && creation == json::array({fruit_record(fruit)});
    });
}

}  // namespace

// ---- the table -----------------------------------------------------------------------------------------------------

fruits_game::fruits_game() {
    for (const char* name : {"background", "back", "middle", "addons", "front"}) add_layer(name);
    creations_ = utils::loadTable(file);
    if (!creations_.is_array()) creations_ = json::array();
    while (creations_.size() > most) creations_.erase(0);

    add_table();
    add_boxes();
    auto& front = *layers["front"];
    add_leave_button(front, {.name = "home_button", .icon = "done", .room = "scene_artroom", .leaving = [this] {
        if (chosen_) save();
    }});
    auto& menu = add_item<fruits_menu>("menu", front);
    menu.chosen = [this, &menu](const fruit_def& fruit) {
        menu.go_out();
        choose_fruit(fruit);
    };
    add_item<hint_hand>("hand", front);
}

void fruits_game::add_table() {
    const auto centre = engine::screen::play_area().centre();
    auto& table = layers["background"]->add<engine::image>(dirs_def::mg_fruits + "bg_fruit.png");
    auto& plate = layers["back"]->add<engine::image>(dirs_def::mg_fruits + "wooden_plate_big.png");
    table.x = plate.x = centre.x;
    table.y = centre.y, plate.y = centre.y + plate_y;
}

void fruits_game::add_boxes() {
    for (int number = 1; const box_def& def : definitions::get().boxes) {
        auto& box = add_item<addon_box>(box_name(number++), *layers["back"], def);
        box.chosen = [this, &box] { if (current_box_) select_box(box); };
    }
}

void fruits_game::choose_fruit(const fruit_def& fruit) {
    chosen_ = &fruit;
    const auto centre = engine::screen::play_area().centre();
    fruit_ = add_item<engine::image>("fruit", *layers["middle"], fruit.picture);
    fruit_->anchor_y = 1;
    fruit_->x = centre.x, fruit_->y = engine::screen::play_area().y_min - fruit_->h;
    create_transition("fall", *fruit_, {.y = centre.y + ground, .time = 500, .shape = easings::in_sine,
                                        .on_complete = [this] { land(); }});
    save();                                      // it may have been paid for
}

// It is squashed, and hops once.
void fruits_game::land() {
    sounds::play_sound("vegetables_drop");
    drop_boxes();
    const auto hop = [this, height = fruit_->y] {
        create_transition("squash", *fruit_, {.x_scale = 1, .y_scale = 1, .shape = easings::out_elastic});
        create_transition("fall", *fruit_, {.y = height - 3, .time = 200, .shape = easings::in_sine,
                                            .on_complete = [this, height] {
            create_transition("fall", *fruit_, {.y = height + 3, .time = 200, .shape = easings::out_bounce});
        }});
    };
    create_transition("squash", *fruit_, {.x_scale = 1.1f, .y_scale = 0.9f, .time = 200, .shape = easings::out_sine,
                                          .on_complete = hop});
}

void fruits_game::drop_boxes() {
    for (int turn = 1; const int number : order_of_fall) {
        const bool is_last = turn == int(std::size(order_of_fall));
        const auto landed = [this, is_last] {
            if (is_last) select_box(*item<addon_box>(box_name(order_of_fall[0])));
        };
        item<addon_box>(box_name(number))->fall(turn * 400 - 200, "fruits_show_bowls_" + std::to_string(turn), landed);
        ++turn;
    }
}

// ---- decorating ----------------------------------------------------------------------------------------------------

void fruits_game::select_box(addon_box& box) {
    if (current_box_ == &box) return;
    if (current_box_) {
        sounds::play_sound("fruits_holders_select");
        current_box_->deselect();
    }
    current_box_ = box;
    box.select();
    show_addon_scroll(box.set);
    remind();
}

void fruits_game::show_addon_scroll(int set) {
    if (current_scroll_) current_scroll_->show(false);
    auto* row = item<addon_row>(row_name(set));
    current_scroll_ = row ? *row : new_addon_scroll(set);
    current_scroll_->show(true);
    current_scroll_->to_front();
    item("hand")->to_front();
}

addon_row& fruits_game::new_addon_scroll(int set) {
    auto& front = *layers["front"];
    const bool is_first = !item("shelf");
    if (is_first) {
        auto& shelf = add_item<engine::image>("shelf", front, dirs_def::ui + "shelf.png");
        shelf.anchor_y = 1;
        shelf.x = engine::screen::play_area().centre().x, shelf.y = 435;
        sounds::play_sound("button_expand_sound");
        create_transition("shelf", shelf, {.y = 340, .time = 250, .shape = easings::out_sine});
    }
    auto& row = add_item<addon_row>(row_name(set), front, set, is_first ? 200 : 1);
    row.needed = [this, set] {
        for (int number = 1; number <= int(definitions::get().boxes.size()); ++number)
            if (auto& box = *item<addon_box>(box_name(number)); box.set == set) select_box(box);
    };
    row.place_on_fruit = [this](const addon& part) { return place_on_fruit(part); };
    row.put_on = [this](addon& part) {
        layers["addons"]->insert_in_place(part);
        changed();
    };
    row.taken = [this] { changed(); };
    return row;
}

// What only just misses the fruit is moved onto it.
std::optional<engine::point> fruits_game::place_on_fruit(const addon& part) const {
    const engine::point held = part.held_by();
    const engine::point from{part.x + held.x - fruit_->x, part.y + held.y - fruit_->y + fruit_->h / 2};
    const float to_right = from.x < 0 ? 1 : -1, down = from.y < 0 ? 1 : -1;
    for (float way = 0; way < 12; ++way)
        if (chosen_->contains({from.x + way * to_right, from.y + way * down}))
            return engine::point{part.x + way * to_right, part.y + way * down};
    return {};
}

// A hand carries something to the fruit, as long as it wears nothing.
void fruits_game::remind() {
    auto& hand = *item<hint_hand>("hand");
    hand.hide();
    cancel_timer("remind");
    if (!layers["addons"]->children().empty()) return;
    create_timer("remind", 3000, [this, &hand] {
        if (engine::touch::focus()) return;      // he carries something himself
        hand.show({current_scroll_->middle().to_content({}), fruit_->to_content({0, -fruit_->h / 2})}, 1200);
    }, 0);
}

// ---- what becomes of it --------------------------------------------------------------------------------------------

json fruits_game::creation() const {
    json parts = json::array({fruit_record(*chosen_)});
    for (const auto& child : layer("addons")->children()) {
        const auto& part = dynamic_cast<const addon&>(*child);
        parts.push_back({{"type_id", part.set}, {"id", part.number}, {"x", part.x - fruit_->x},
                         {"y", part.y - fruit_->y + fruit_->h / 2}});
    }
    return parts;
}

// The app may never come back.
void fruits_game::changed() {
    save();
    remind();
}

void fruits_game::save() {
    json all = creations_;
    all.push_back(creation());
    if (all.size() > most) {
        const auto plain = std::ranges::find_if(all, is_plain);
        all.erase(plain == all.end() ? all.begin() : plain);
    }
    utils::saveTable(all, file);
    hand_over_reward(game_rewards::fruits, 0.01 * double(all.size()), 0.1);
}
