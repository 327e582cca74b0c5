#include <algorithm>

#include "game/items/gym/gym.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/room_object.hpp"

namespace gym {

namespace {

constexpr engine::point slope_end{60, 31}, foot{65, 26};

// Takes two heroes: one slides down and rests at its foot, the next one waits at the top until that one is taken away.
class slide {
public:
    explicit slide(room_item& item) : item_(item) {
        item.is_empty = [this] { return heroes().size() < 2; };
        item.before_insert = [this](room_item& hero, bool as_before) {
            if (!as_before) plan_place(*hero.as_hero());
            else if (hero.p_x == foot.x) hero.as_hero()->character.set_sitting(false);
        };
        item.after_insert = [this](room_item& hero, bool as_before) {
            if (hero.x == foot.x) stay_at_foot(*hero.as_hero());
            else if (as_before && !sliding_) item_.create_timer("seat", 0, [this] { seat_at_once(); });
            else arrived(*hero.as_hero());
        };
        item.after_remove = [this](room_item& hero) { left(*hero.as_hero()); };
    }

private:
    std::vector<hero_item*> heroes() const {
        std::vector<hero_item*> all;
        for (auto& [name, part] : item_.items)
            if (auto* hero = dynamic_cast<hero_item*>(part.get())) all.push_back(hero);
        return all;
    }

    // What is remembered of him is where he will end.
    void plan_place(hero_item& hero) {
        if (item_.timers["next"].running()) let_next_go();
        const auto& top = *item_.control_data.insert_bounds;
        const bool waits = !heroes().empty();
        hero.forced_p_x = waits ? top.char_x : foot.x, hero.forced_p_y = waits ? top.char_y : foot.y;
        hero.can_hold_item_in.clear();
    }

    void arrived(hero_item& hero) {
        if (!sliding_) return go_down(hero);
        waiting_to_slide_ = hero;
        hero.character.set_animation_mode("gym_slide_waiting");
    }

    void go_down(hero_item& hero) {
        sliding_ = hero;
        hero.character.set_sitting(true);
        hero.character.set_animation_mode("gym_slide");
        auto land = [this, &hero] {
            item_.create_transition("bounce1", hero, {.x = foot.x, .time = 250});
            item_.create_transition("bounce2", hero, {.y = foot.y, .time = 250, .shape = engine::easings::out_bounce});
            stand_up(hero);
        };
        item_.create_transition("slide_down", hero,
                                {.x = slope_end.x, .y = slope_end.y, .time = 500, .on_complete = land});
    }

    void stand_up(hero_item& hero) {
        hero.character.set_sitting(false);
        hero.character.show_shadow(true);
        hero.can_hold_item_in = item_.idx;
    }

    void left(const hero_item& hero) {
        if (waiting_to_slide_ == &hero) waiting_to_slide_ = nullptr;
        if (sliding_ != &hero) return;
        for (auto motion : {"slide_down", "bounce1", "bounce2"}) item_.cancel_transition(motion);
        item_.create_timer("next", 0, [this] { let_next_go(); }, 0);
    }

    // Who is only lifted a little comes back to the foot.
    void let_next_go() {
        if (sliding_ && (sliding_->parent_obj == &item_ || item_.room_ref->drag.may_come_back(*sliding_))) return;
        item_.cancel_timer("next");
        hero_item* first = std::exchange(sliding_, {}).get();
        if (!waiting_to_slide_) return;
        if (first) item_.room_ref->drag.forget_place(*first);
        hero_item& next = *std::exchange(waiting_to_slide_, {});
        next.p_x = foot.x, next.p_y = foot.y;
        next.save();
        go_down(next);
    }

    void stay_at_foot(hero_item& hero) {
        item_.cancel_timer("next");
        sliding_ = hero;
        stand_up(hero);
        hero.character.set_animation_mode();
        if (waiting_to_slide_) waiting_to_slide_->to_front();
    }

    // After a restart, or in another look: who sits lower has slid, the other one waits at the top, also when he was in
    // the player's hand while that one came down.
    void seat_at_once() {
        const auto& top = *item_.control_data.insert_bounds;
        auto all = heroes();
        std::ranges::sort(all, std::greater(), &hero_item::x);
        sliding_ = waiting_to_slide_ = nullptr;
        for (hero_item* hero : all) {
            if (sliding_) {
                hero->p_x = hero->x = top.char_x, hero->p_y = hero->y = top.char_y;
                arrived(*hero);
                continue;
            }
            hero->x = foot.x, hero->y = foot.y;
            stay_at_foot(*hero);
        }
    }

    room_item& item_;
    engine::ref<hero_item> sliding_, waiting_to_slide_;
};

}  // namespace

void add_slide_functions(room_item& item) { item.own<slide>(item); }

}  // namespace gym
