#include "game/frame/economy.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/common.hpp"
#include "game/items/common/dirt.hpp"
#include "game/rooms/room_object.hpp"

namespace {

// The pour, in ms from its start: it flies over the dirt, tips, empties itself, and goes home.
class pouring_bucket {
public:
    explicit pouring_bucket(room_item& item) : item_(item) {
        item.on_touch = [this](const item_event& event) { if (event.moved()) look_for_dirt(); };
    }

private:
    void look_for_dirt() {
        const dirt* patch = dirt::in(*item_.room_ref);
        if (patch && item_.part("water").visible && patch->takes_water() && patch->within_reach(item_, {2, -20}))
            pour_over(*item_.room_ref->find("dirt"));
    }

    void pour_over(room_item& patch) {
        item_.busy = true;
        engine::touch::set_focus(nullptr);
        item_.room_ref->heroes.eyes_follow_object = nullptr;
        for (auto name : {"raise", "water", "pour", "rotate", "park"}) item_.cancel_transition(name);
        const engine::point above = item_.parent()->to_local(patch.to_content({22, -75}));
        item_.create_transition("raise", item_, {.x = above.x, .y = above.y, .time = 200,
                                                 .on_complete = while_alive(item_, patch, [this, &patch] {
                                                     stand_before(patch);
                                                 })});
        item_.create_timer("tip", 150, [this] { tip(-135, engine::easings::in_sine); });
        item_.create_timer("pour", 200, [this] { pour(); });
        item_.create_timer("home", 650, [this] { stop_pouring(); });
    }

    void stand_before(room_item& patch) {
        engine::group& floor = *item_.room_ref->layer("floor");
        floor.insert_in_place(item_);
        item_.room_ref->reorder_items(item_.idx, floor.to_local(patch.to_content({})).y);
    }

    void tip(float angle, engine::easing shape = engine::easings::linear) {
        item_.create_transition("rotate", *item_.layer("rotating"), {.rotation = angle, .time = 150, .shape = shape});
    }

    void pour() {
        auto &water = item_.part("water"), &stream = item_.part("pour");
        item_.create_transition("water", water, {.alpha = 0, .time = 100, .on_complete = [&water] {
                                                     water.visible = false, water.alpha = 1;
                                                 }});
        stream.visible = true;
        stream.alpha = 0;
        item_.create_transition("pour", stream, {.alpha = 0.7f, .time = 50});
        item_.create_timer("splash", 60, [this, frame = 0]() mutable { show_splash(frame++ % 3 + 1); }, 0);
        economy::earn(0.01);
        sounds::play_sound("bucket_splash");
        dirt::in(*item_.room_ref)->spawn_water(275);
    }

    void show_splash(int frame) {
        for (int k = 1; k <= 3; ++k) item_.part("pour_" + std::to_string(k)).visible = k == frame;
    }

    void stop_pouring() {
        item_.create_transition("pour", item_.part("pour"),
                                {.alpha = 0, .time = 100, .on_complete = [this] { go_home(); }});
    }

    void go_home() {
        item_.cancel_timer("splash");
        tip(0);
        room_item* home = item_.room_ref->find(item_.params.default_parent.idx);
        const engine::point at =
            home ? item_.parent()->to_local(home->to_content({})) : engine::point{item_.x, item_.y};
        item_.create_transition("park", item_, {.x = at.x, .y = at.y, .time = 250, .on_complete = [this] {
                                                    item_.busy = false;
                                                    item_.let_go();
                                                    item_.is_focus = nullptr;
                                                }});
    }

    room_item& item_;
};

}  // namespace

void add_bucket_functions(room_item& bucket) { bucket.own<pouring_bucket>(bucket); }
