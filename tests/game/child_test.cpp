// A child plays in all rooms: it taps and drags at random, but it has eyes and an aim, too. Half of what it carries it
// takes to a hero, a pet or a place that may want it, and some of its taps come in quick pairs. Every room must be in order
// when it leaves, and as it was left when it comes back. Another child plays with each seed:
//     test_game --gtest_filter='a_child.*' --gtest_shuffle --gtest_random_seed=42
#include <gtest/gtest.h>

#include "engine/stage.hpp"
#include "game/minis/nursery/incubator.hpp"
#include "game/ui/lib_interface.hpp"
#include "tests/game/astray.hpp"
#include "tests/game/visiting.hpp"

namespace {

using engine::point;
using engine::touch_phase;

class a_child : public visiting {
protected:
    bool chance(float part) { return any(0, 1) < part; }
    float any(float low, float high) { return std::uniform_real_distribution<float>(low, high)(random_); }
    template <class T>
    T& one_of(std::vector<T>& list) { return list[random_() % list.size()]; }
    point anywhere() { return {any(-70, 550), any(0, 320)}; }
    point in(const engine::box& box) {
        const point middle = box.centre();
        return {middle.x + any(-0.3f, 0.3f) * box.width(), middle.y + any(-0.3f, 0.3f) * box.height()};
    }

    void play(int gestures);
    // Once the button has taken note of the last tap.
    static void stop_decorating() { run(500), tap(lib_interface::interface->button("edit_button").to_content({})), run(500); }
    void tap_twice();
    void carry_to_somebody();
    room_item* something();
    engine::display_object* somebody();
    void visit(const std::string& name);
    static std::map<std::string, std::string> places();

    std::mt19937 random_{unsigned(7 + testing::UnitTest::GetInstance()->random_seed())};
    std::vector<std::string> done_;            // lately, for whom a fault puzzles
};

room_item* a_child::something() {
    std::vector<room_item*> seen;
    const bool loose = chance(0.7f);
    for (auto& [name, item] : room().items_array)
        if (item && item->shown() && item->touch && !item->busy && (item->is_moveable || !loose) &&
            !(item->as_hero() && item->as_hero()->in_inventory))
            seen.push_back(item.get());
    return seen.empty() ? nullptr : one_of(seen);
}

// Who may want it: a hero, a pet, or a thing that takes others.
engine::display_object* a_child::somebody() {
    std::vector<engine::display_object*> found;
    for (hero_item* hero : room().heroes.character_objects.all())
        if (!hero->in_inventory) found.insert(found.end(), 6, hero);
    for (nursery::incubator* place : nursery::incubator::all(room()))
        if (place->pet()) found.insert(found.end(), 6, place->pet());
    for (auto& list : {room().container_objects, room().bin_objects})
        for (room_item* place : list.all())
            if (place->shown()) found.push_back(place);
    return found.empty() ? nullptr : one_of(found);
}

void a_child::carry_to_somebody() {
    room_item* thing = something();
    const engine::display_object* to = somebody();
    if (!thing || !to || to == thing) return;
    done_.push_back(thing->idx + " to " + to->name);
    see(*thing);
    const point from = in(thing->bounds_without_shadow());
    finger(touch_phase::began, from);
    run(any(0, 100));
    for (int step = 1; step <= 5; ++step) finger(touch_phase::moved, {from.x, from.y - float(3 * step)});
    const engine::ref<const engine::display_object> aim(to);
    if (rooms::current() && aim) {             // the room scrolls under the finger
        see(*aim);
        const point there = in(aim->content_bounds());
        for (int step = 1; step <= 12; ++step)
            finger(touch_phase::moved, {from.x + (there.x - from.x) * float(step) / 12,
                                        from.y - 15 + (there.y - from.y + 15) * float(step) / 12});
        run(any(0, 300));
        finger(touch_phase::ended, there);
    } else {
        finger(touch_phase::ended, from);
    }
}

void a_child::tap_twice() {
    const room_item *one = something(), *other = something();
    if (!one || !other) return;
    done_.push_back("taps " + one->idx + " and " + other->idx);
    see(*one);
    const point first = in(one->content_bounds()), second = in(other->content_bounds());
    finger(touch_phase::began, first), finger(touch_phase::ended, first);
    run(any(0, 250));
    const point next = chance(0.5f) ? first : second;
    finger(touch_phase::began, next), finger(touch_phase::ended, next);
}

void a_child::play(int gestures) {
    const std::string scene = engine::scenes::current();
    for (int done = 0; done < gestures; ++done) {
        if (engine::scenes::current() != scene) {
            if (chance(0.5f)) tap(anywhere()), run(any(0, 400));
            else enter(scene);
            continue;
        }
        if (room().wrapper_ref.edit_mode && chance(0.3f)) stop_decorating();
        const float mood = any(0, 1);
        if (mood < 0.45f) {
            carry_to_somebody();
        } else if (mood < 0.6f) {
            tap_twice();
        } else if (mood < 0.7f) {
            tap(anywhere());
        } else if (mood < 0.98f) {
            drag(anywhere(), anywhere(), any(50, 900));
        } else {
            engine::loop::suspend();
            engine::loop::resume(60);
        }
        run(any(0, 600));
    }
    run(3000);                                 // who touched a way out last has left
    if (engine::scenes::current() != scene) enter(scene);
    if (room().wrapper_ref.edit_mode) stop_decorating();
}

// For the first time, but three heroes are there already.
void a_child::visit(const std::string& name) {
    enter(name == "hall" ? "scene_wardrobe" : "scene_hall");
    engine::json heroes;
    for (int id : {1, 2, 3}) {
        services::lib_inventory.find(id)->current_room = name;
        heroes["character_" + std::to_string(id)] = {{"char_table", {{"id", id}}},
                                                     {"position", {{"x", any(100, 900)}, {"y", 120}}}};
    }
    remember(name, engine::json{{"items", heroes}}.dump());
    enter("scene_" + name);
}

// Who has each thing; what the next visit makes anew isn't told. Hands and paws have let go by then, musicians haven't.
std::map<std::string, std::string> a_child::places() {
    std::map<std::string, std::string> found;
    auto is_in_paws = [](const room_item& item) {
        return std::ranges::any_of(nursery::incubator::all(room()), [&](const nursery::incubator* place) {
            return place->pet() && place->pet()->paws.hold(item.idx);
        });
    };
    for (const room_item* item : room().moveable_objects.all())
        if (!item->is_food && !item->was_food && !item->dont_save_me && !item->busy)
            found[item->idx] = item->parent_idx + (item->visible || item->is_in_hand || is_in_paws(*item) ? "" : ", hidden");
    return found;
}

TEST_F(a_child, leaves_nothing_astray) {
    enter("scene_hall");
    for (int place : {1, 2, 3}) {
        minis_data pet;
        pet.mini_id = place;
        pet.egg_hatched = true, pet.first_time = false;
        hatching_places::store(place, pet);
    }
    for (const std::string& name : room_layout::rooms()) {
        visit(name);
        done_.clear();
        play(40);
        run(6000);
        const std::vector<std::string> wrong = astray(room());
        const auto left = places();
        come_back();
        run(3000);
        const auto found = places();
        std::vector<std::string> moved;
        for (const auto& [idx, place] : left) {
            const auto now = found.find(idx);
            if (now == found.end()) moved.push_back(idx + " is gone");
            else if (now->second != place) moved.push_back(idx + ": was in " + place + ", is in " + now->second);
        }
        EXPECT_EQ(wrong, std::vector<std::string>()) << name << ": " << testing::PrintToString(done_);
        EXPECT_EQ(moved, std::vector<std::string>()) << name << ": " << testing::PrintToString(done_);
    }
    EXPECT_EQ(errors, std::vector<std::string>());
}

}  // namespace
