/*
 * Plays the life of a butterfly in the terrarium, one stage at a time. evolve picks the change for
 * a stage; the first three call settle when the change is over, the last leads through egg laying
 * and the flight out of the window to begin_anew. The caterpillar is a skeleton made on first
 * need, while eggs, pupa and butterfly are parts of the item that are faded and scaled. Delays and
 * transitions are chained by callbacks, so their order carries the story.
 */
#include <cmath>

#include "engine/clock.hpp"
#include "engine/display/sprite.hpp"
#include "game/display/lib_object_spine.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/biologyroom/terrarium.hpp"
#include "game/items/common/window.hpp"

namespace biologyroom {

using engine::point;
namespace easings = engine::easings;

namespace {

// Eggs, a caterpillar, a pupa, and a butterfly that lays eggs before it flies out of the window.
class butterfly_life : public terrarium {
public:
    explicit butterfly_life(room_item& item) : terrarium(item), butterfly_(item.part<engine::sprite>("butterfly")) {
        butterfly_.on_sprite = [this](engine::sprite::phase what) {
            // The wing sound is started anew with each loop of the sprite, but only while the
            // butterfly can be seen.
            if (what == engine::sprite::phase::loop && butterfly_.alpha > 0) item_.play_sound("terarium_butterfly_fly");
        };
    }

private:
    // Numbered from 2, the first stage that evolve handles; leaving is 5 and falls to its last
    // branch.
    enum { caterpillar = 2, pupa, butterfly, leaving };

    void evolve(int stage) override {
        if (stage == caterpillar) hatch();
        else if (stage == pupa) spin_in();
        else if (stage == butterfly) come_out();
        else lay_eggs();
    }

    // In a second round the caterpillar of the first still exists and has to be hidden; in the
    // first there is none yet.
    void begin() override { if (caterpillar_) caterpillar_->alpha = 0; }

    void hatch() {
        sounds::play_sound("terarium_butterfly_grow_1");
        change("butterfly_eggs", {.alpha = 0, .x_scale = 0, .y_scale = 0, .time = 250, .shape = easings::out_sine});
        if (!caterpillar_) make_caterpillar();
        caterpillar_->setAnimationByName(0, "caterpillar_loop", true);
        // Done while it is still unseen, so the jump ahead in its crawl doesn't show.
        caterpillar_->skeleton->update(5);     // seconds: it is already on its way
        caterpillar_->alpha = 0;
        item_.create_transition("caterpillar", *caterpillar_, {.alpha = 1, .time = 250, .shape = easings::out_sine});
        item_.play_sound("terarium_butterfly_move", {.loops = -1});
        after(500, "stage", [this] { settle(); });
    }

    void make_caterpillar() {
        const std::string folder = "images/rooms/biologyroom/caterpillar/";
        caterpillar_ = lib_object_spine::new_spine_object(
            {.json_filename = folder + "ctplr_skeleton", .atlas_filename = folder + "ctplr_atlas", .x = 36.5f, .y = -40,
             .group = item_.layer("back"), .autocreate = true, .autostart = true});
        skeleton_files::read_clips_from(*caterpillar_->skeleton, skeleton_files::reader(folder + "ctplr_atlas"), folder);
    }

    // Where it has crawled to by now.
    void spin_in() {
        const auto clip = caterpillar_->get_animation_data();
        // Time within the current loop: if a clip lasts 14 seconds, 19 becomes 5 and the pupa
        // hangs on the left, at -35. Up to 3 or from 11 on, or without a clip, it hangs on the
        // right, at 30.
        const double time = clip ? std::fmod(clip->time, clip->duration) : 0;
        put("pupa", time <= 3 || time >= 11 ? point{30, -52} : point{-35, -60});
        sounds::play_sound("terarium_butterfly_grow_2");
        item_.fade_sound(100);
        item_.create_transition("caterpillar", *caterpillar_, {.alpha = 0, .time = 250, .shape = easings::out_sine});
        change("pupa", {.alpha = 1, .x_scale = 1, .y_scale = 1, .time = 500, .shape = easings::out_sine});
        after(500, "stage", [this] { settle(); });
    }

    void come_out() {
        const auto& pupa = item_.part("pupa");
        sounds::play_sound("terarium_butterfly_grow_3");
        // The butterfly starts exactly where the pupa hangs, and grows while that shrinks away.
        put("butterfly", {pupa.x, pupa.y});
        butterfly_.set_scale(0);
        change("pupa", {.alpha = 0, .x_scale = 0, .y_scale = 0, .time = 500, .shape = easings::out_sine});
        // Grows to -1 across, which is the pose for facing right in fly_to. Only when it is full
        // size does it settle and set off.
        change("butterfly", {.alpha = 1, .x_scale = -1, .y_scale = 1, .time = 500, .on_complete = [this] {
                                 settle();
                                 flutter();
                             }});
    }

    // The pace is in ms per point, so the speed is the same for any distance: 60 points at 50 take
    // 3000 ms.
    void fly_to(point to, double pace, engine::easing shape, std::function<void()> then) {
        // The sprite faces left as drawn, and is mirrored for flights to the right.
        butterfly_.x_scale = to.x <= butterfly_.x ? 1 : -1;
        move("butterfly", {.x = to.x, .y = to.y, .time = pace * std::hypot(to.x - butterfly_.x, to.y - butterfly_.y),
                           .shape = std::move(shape), .on_complete = std::move(then)});
    }

    void flutter() {
        const point to{float(engine::random_int(-60, 60)), float(engine::random_int(-170, -100))};
        // Each flight starts the next from its end, so the wandering has no end of its own.
        fly_to(to, 50, easings::in_out_sine, [this] { flutter(); });
    }

    void lay_eggs() {
        const auto& eggs = item_.part("butterfly_eggs");
        // Lands a little right of and above the eggs' place. The eggs appear only on arrival, and
        // the flight to the window waits until they are full size.
        fly_to({eggs.x + 10, eggs.y - 20}, 20, easings::linear, [this] {
            after(250, "sound", [] { sounds::play_sound("terarium_butterfly_letgo"); });
            change("butterfly_eggs", {.alpha = 1, .x_scale = 1, .y_scale = 1, .time = 500, .shape = easings::in_sine,
                                      .on_complete = [this] { fly_away(); }});
        });
    }

    void fly_away() {
        window& out = way_out();
        // The window is told first, and its sill is emptied after 1100 ms, well before the
        // butterfly arrives at 2000.
        out.make_way();
        after(1100, "sill", [&out] { out.empty_sill(); });
        const point there = place_of(out);
        butterfly_.x_scale = -1;
        auto vanish = [this, &out] {
            // From here on it belongs to the window's outside, so the last stretch is given
            // relative to where it is; the new round begins when that is flown.
            out.outside().insert_in_place(butterfly_);
            move("butterfly", {.x = 100, .y = -100, .time = 1350, .relative = true,
                               .on_complete = [this] { begin_anew(); }});
        };
        move("butterfly", {.x = there.x, .y = there.y, .time = 2000, .shape = easings::in_sine, .on_complete = vanish});
    }

    engine::sprite& butterfly_;
    // Empty until the first hatch, then kept for later rounds.
    engine::ref<spine_object> caterpillar_;
};

}  // namespace

void add_butterfly(room_item& item) { item.own<butterfly_life>(item); }

}  // namespace biologyroom
