#include "game/rooms/room_feeding.hpp"

#include <algorithm>
#include <cmath>

#include "engine/clock.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/rooms/debug_draw.hpp"
#include "game/rooms/drop_search.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/mini_character.hpp"
#include "game/rooms/mouth_of.hpp"
#include "game/rooms/room_object.hpp"

using engine::point;

namespace {

constexpr float mini_reach = 40, refusals = 0.3f;
constexpr float bite = 0.4f;  // the size at which food is gone
constexpr point above_mini{15, -30};

// What a hero does with the item in his hand, and in which hand.
std::string hold_mode(const room_item& item, bool front) {
    if (!item.hold_animation.empty()) return item.hold_animation;
    if (!item.random_hold_animation.empty() && engine::random_int(1, 100) < 50) return item.random_hold_animation;
    return front ? "hold_front" : "hold_back";
}

const std::string& hold_skin(const room_item& item, const hero_item& hero) {
    if (item.hold_skin_name_left.empty()) return item.hold_skin_name;
    return hero.get_char_direction() < 0 ? item.hold_skin_name_left : item.hold_skin_name_right;
}

// The figure itself: a hero, or the mini in its incubator; null: it has left.
const game_object* character_of(room_item& eater) {
    if (hero_item* hero = eater.as_hero()) return &hero->character;
    return mini_in(eater);
}

}  // namespace

// ---- hands ----

room_heroes::hand room_feeding::hand_for(room_item& item, point finger) {
    const bool can_be_held = !item.hold_skin_name.empty() || !item.hold_skin_name_left.empty();
    if (!can_be_held || !item.may_be_taken() || (item.is_empty.present() && !item.is_empty())) return {};
    const room_heroes::hand hand = room_.heroes.point_in_character_hand(finger.x, finger.y);
    if (!hand.hero || is_laid_before(*hand.hero, item)) return {};
    const room_item* seat = hand.hero->parent_obj.get();
    if (seat && seat->cant_hold_items && hand.hero->can_hold_item_in != seat->idx) return {};
    const hero_character& character = hand.hero->character;
    return character.animation_mode == "open_mouth" || !character.potion_mode.empty() ? room_heroes::hand() : hand;
}

bool room_feeding::give_to_hand(room_item& item, const item_event& event) {
    if (item.in_bin || event.is_back) return false;
    const auto [hero, front] = hand_for(item, {event.x, event.y});
    if (!hero) return false;
    hero_character& character = hero->character;
    character.drop_object();
    character.touch_instrument(event);
    if (item.eat_instead_of_hold()) return item.force_eat_char = hero, false;
    if (item.on_touch_before_hold) item.on_touch(event);

    const std::string mode = hold_mode(item, front);
    character.set_animation_mode(mode, false, true);
    character.holding_hand = mode == "hold_front" ? "front" : "back";
    character.set_skin(hold_skin(item, *hero));
    character.last_hold_item = item;
    item.visible = false;
    item.is_in_hand = hero;
    return item.on_touch_before_hold;
}

// ---- mouths ----

// A mini decides once for each approach whether it likes what it is offered.
room_item* room_feeding::point_in_mini(float x, float y, bool released, room_item& food) {
    const point at = room_.to_local({x, y});
    for (room_item* incubator : room_.heroes.incubators.all()) {
        mini_character* mini = mini_in(*incubator);
        if (!mini) continue;
        const bool hungry = mini->needed_need.empty() || mini->needed_need == "food" || food.is_biology_potion;
        const bool eligible = !mini->playing_with_toy && hungry && mini->egg_hatched &&
                              !(food.is_biology_potion && mini->is_mini_finished());
        bool wants = false, near = false;
        if (eligible) {
            const point face = mini->parent()->to_content({mini->x, mini->y});
            const point mouth = room_.to_local({face.x + above_mini.x, face.y + above_mini.y});
            near = std::hypot(mouth.x - at.x, mouth.y - at.y) < mini_reach;
            if (near && !std::exchange(mini->checked_for_food, true)) {
                mini->mini_doesnt_want_this_food = !food.is_biology_potion && engine::random_float() < refusals;
                if (mini->mini_doesnt_want_this_food) mini->set_animation("no", false);
            }
            wants = near && !mini->mini_doesnt_want_this_food;
        }
        if ((eligible && !near) || released) mini->checked_for_food = mini->mini_doesnt_want_this_food = false;
        mini->smell(point{x, y}, released);
        if (near) return wants ? incubator : nullptr;
    }
    return nullptr;
}

room_item* room_feeding::eater_at(const item_event& event, room_item& food, bool released) {
    const float extra = last_food_char_ ? 5 : 0;
    hero_item* hero =
        food.is_biology_potion ? nullptr : room_.heroes.point_in_character(event.x, event.y, "mouth", extra);
    if (hero && is_laid_before(*hero, food)) hero = nullptr;
    if (!hero && released) hero = event.character ? event.character : food.force_eat_char.get();
    return hero ? hero : point_in_mini(event.x, event.y, released, food);
}

void room_feeding::open_mouth(room_item* eater, bool open) {
    if (!eater) return;
    if (hero_item* hero = eater->as_hero()) hero->character.open_mouth(open);
    else if (mini_character* mini = mini_in(*eater)) mini->open_mouth(open, open, !open);
}

hero_item* room_feeding::who_waits() const { return last_food_char_ ? last_food_char_->as_hero() : nullptr; }

void room_feeding::food_touch(const item_event& event) {
    room_item& food = *event.item;
    if (food.is_full == false && !food.has_ice) return;
    if (event.began()) {
        food.is_food_focus = bool(food.is_focus);
        last_food_char_ = nullptr;
        return;
    }
    if (!food.is_focus && !food.is_food_focus) return;

    room_item* eater = eater_at(event, food, event.ended());
    if (!food.may_be_taken() || event.is_back) eater = nullptr;
    if (last_food_char_ != eater) {
        open_mouth(last_food_char_.get(), false);
        open_mouth(eater, true);
    }
    last_food_char_ = event.ended() ? nullptr : eater;
    if (!event.ended()) return;
    food.is_food_focus = false;
    food.force_eat_char = nullptr;
    if (eater) eat(*eater, food);
}

void room_feeding::eat(room_item& eater, room_item& food) {
    food.is_eaten = true;
    if (!food.eat_this.present()) swallow(eater, food);
    else if (!food.eat_this(eater)) open_mouth(&eater, false);

    const room_item* seat = eater.parent_obj.get();
    if (room_item* table = seat ? room_.find(seat->at_table) : nullptr) table->set_dirty(seat->table_side);
    debug_draw::clear();
}

// There may be more at its mouth, when a whole plate was brought to it.
void room_feeding::finished(room_item& eater, room_item& food) {
    food.busy = false;
    const auto is_eaten = [](const auto& child) {
        const auto* more = dynamic_cast<const room_item*>(child.get());
        return more && more->busy;
    };
    const game_object* who = character_of(eater);
    eater.busy = who && std::ranges::any_of(mouth_of(*who).children(), is_eaten);
}

// It flies into the mouth, which may move meanwhile, gets small there and is gone.
void room_feeding::swallow(room_item& eater, room_item& food) {
    for (auto name : {"drop", "drop_x", "scale", "touch_inflate"}) food.cancel_transition(name);
    room_.remove_from_state(food);         // with all that lies on it
    food.touch = nullptr;
    food.busy = eater.busy = true;
    engine::group& mouth = mouth_of(*character_of(eater));
    mouth.insert_in_place(food);
    const point drawn = food.content_bounds().centre(), centre = mouth.to_local(drawn);
    const point foot{food.x - centre.x, food.y - centre.y};  // seen from its middle, which is what goes into the mouth
    auto swallowed = [this, &food, eater = engine::ref<room_item>(eater)] {
        if (!eater) return room_.destroy_and_remove_item(food);
        finished(*eater, food);
        const std::string potion = food.is_potion ? food.potion_name : "";
        const auto on_eat = food.on_eat;
        if (hero_item* hero = eater->as_hero()) hero->character.start_chewing();
        else if (mini_character* mini = mini_in(*eater)) mini->start_chewing(food);
        room_.destroy_and_remove_item(food);
        if (hero_item* hero = eater->as_hero(); hero && !potion.empty()) {
            hero->character.set_potion(potion);
            utils::logEvent("potion_used", {{"potion_name", potion}});
        }
        on_eat(*eater);
    };
    auto shrink = [&food, foot, swallowed] {
        const float small = bite / food.y_scale;
        food.create_transition("scale", food,
                               {.x = foot.x * small,
                                .y = foot.y * small,
                                .x_scale = std::copysign(bite, food.x_scale),
                                .y_scale = bite,
                                .time = 400,
                                .shape = engine::easings::out_sine,
                                .on_complete = swallowed});
    };
    food.create_transition(
        "drop", food,
        {.x = foot.x, .y = foot.y, .time = 200, .shape = engine::easings::out_sine, .on_complete = shrink});
}
