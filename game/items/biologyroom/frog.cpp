/*
 * Plays the life of a frog in the terrarium, from spawn to the leap out of the window. evolve
 * starts the change for each stage; the water stages cross-fade between parts that swim about,
 * while the grown frog moves by leaps. A leap animates the point at_, in the terrarium's
 * coordinates, and stand turns it into the sprite's position on each step. That lets the frog
 * change its parent in mid-air without a visible jump. The way out is a chain of leaps and short
 * rests, and ends by handing over to the young.
 */
#include <cmath>

#include "engine/clock.hpp"
#include "engine/display/sprite.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/biologyroom/terrarium.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/window.hpp"

namespace biologyroom {

using engine::point;
namespace easings = engine::easings;

namespace {

// One leap: where it lands, how high it goes and which way the frog faces. Heights are negative
// upwards, so top must be less than to.y.
struct leap {
    point to;                                  // in the terrarium's coordinates, like `top`
    float top;
    bool to_left = false;
};
constexpr leap onto_stone{{17, -68}, -120};
constexpr leap onto_desk{{112, -18}, -120}, onto_chair{{122, -84}, -130}, onto_sill{{80, -187}, -225, true};
// In the order they are taken; leap_away uses its counter as the index here.
constexpr leap through_room[] = {onto_desk, onto_chair, onto_sill};

// Spawn, a tadpole, one with legs, and a frog that lays spawn before it leaps out of the window.
class frog_life : public terrarium {
public:
    explicit frog_life(room_item& item)
        : terrarium(item), frog_(item.part<engine::sprite>("frog_jump_no_moving")) {
        item.on_destroy = [] { end_effect("terrarium_drop_particles"); };
    }

private:
    // Starts at 2 for the tadpole; leaving, 5, is what evolve's last branch handles.
    enum { tadpole = 2, froglet, frog, leaving };

    void begin() override {
        // The waves start 2000 ms apart, at 1, 2001 and 4001 ms, so they don't drift in step.
        for (int n = 1; n <= 3; ++n)
            after(2000 * (n - 1) + 1, "wave" + std::to_string(n), [this, n] { ripple("wave" + std::to_string(n)); });
    }

    void ripple(const std::string& wave) {
        move(wave, {.x = -30, .x_scale = 0.75f, .y_scale = 0.5f, .time = 4000, .iterations = 0});
        // The two fades last 250 + 3750 = 4000 ms, the same as one drift, so a wave is invisible
        // when it goes back to its start.
        create_chain(item_, wave, item_.part(wave), {{.alpha = 1, .time = 250}, {.alpha = 0, .time = 3750}}, true);
    }

    void evolve(int stage) override {
        if (stage == tadpole) grow("frogspawn", "tadpole", "terarium_eggs_touch");
        else if (stage == froglet) grow("tadpole", "froglet", "terarium_tadpole_touch");
        else if (stage == frog) leave_water();
        else lay_spawn();
    }

    // The new shape appears where the old one was and swims at once, while the two cross-fade. The
    // stage is settled only when the new one is fully visible.
    void grow(const char* from, const char* to, const char* sound) {
        sounds::play_sound(sound);
        const auto& before = item_.part(from);
        put(to, {before.x, before.y});
        fade(from, 0);
        fade(to, 1, [this] { settle(); });
        swim(to);
    }

    void swim(const char* part) {
        const point to{float(engine::random_int(-50, -25)), float(engine::random_int(-70, -35))};
        const auto& swimmer = item_.part(part);
        // Takes 120 ms per point, so 25 points last 3000 ms, and then picks the next goal; the
        // swimming has no end of its own.
        move(part, {.x = to.x, .y = to.y, .time = 120 * std::hypot(to.x - swimmer.x, to.y - swimmer.y),
                    .shape = easings::in_out_sine, .on_complete = [this, part] { swim(part); }});
    }

    void leave_water() {
        const auto& swimmer = item_.part("froglet");
        sounds::play_sound("terarium_big_tadpole_touch");
        fade("froglet", 0);
        // Must be set before stand, which places the sprite by it; the frog then grows out of the
        // spot where the froglet was.
        at_ = {swimmer.x, swimmer.y};
        stand();
        frog_.set_scale(0.01f);
        change("frog_jump_no_moving", {.alpha = 1, .x_scale = 1, .y_scale = 1, .time = 500, .on_complete = [this] {
            sounds::play_sound("terarium_frog_off_water");
            play_effect("terrarium_drop_particles", item_, {at_.x, at_.y - 20});
            jump(onto_stone, [this] { sit_down(); });
        }});
    }

    void sit_down() {
        // The sprite for leaps gives way to the sitting one, and the shadow comes only now that it
        // is on the stone.
        frog_.alpha = 0;
        item_.part("frog_idle").alpha = 1;
        fade("frog_shadow", 1);
        settle();
    }

    void lay_spawn() {
        const auto &sitting = item_.part("frog_idle"), &spawn = item_.part("frogspawn");
        // Copied before put moves the spawn, as the reference would then give the new place
        // instead of the one to sink to.
        const point home{spawn.x, spawn.y};
        sounds::play_sound("terarium_frog_touch");
        put("frogspawn", {sitting.x - 13, sitting.y + 9});
        item_.part("frogspawn").set_scale(0.01f);
        change("frogspawn", {.alpha = 0.5f, .x_scale = 0.5f, .y_scale = 0.5f, .time = 500, .shape = easings::out_sine,
                             .on_complete = [this, home] { let_sink(home); }});
    }

    // The spawn is half grown and half transparent when it leaves the frog; it gets its full size
    // at the bottom, and only then does the frog go.
    void let_sink(point home) {
        move("frogspawn", {.x = home.x, .y = home.y, .time = 1000, .shape = easings::in_sine, .on_complete = [this] {
            change("frogspawn", {.alpha = 1, .x_scale = 1, .y_scale = 1, .time = 1000, .shape = easings::out_sine,
                                 .on_complete = [this] { leap_away(0); }});
        }});
    }

    // Called again after each rest with the next n: 0 to 2 lead over desk, chair and sill, and 3
    // goes through the window.
    void leap_away(std::size_t n) {
        window& out = way_out();
        item_.part("frog_shadow").alpha = 0;
        if (n == 0) {
            out.make_way();
            item_.part("frog_idle").alpha = 0;
            // The first leap starts from the stone, whatever at_ held before.
            at_ = onto_stone.to;
        }
        sounds::play_sound("terarium_frog_jump");
        if (n < std::size(through_room)) return jump(through_room[n], [this, n] { crouch(n); });
        sounds::play_sound("terarium_frog_window_jump");
        const point there = place_of(out);
        // At the top of the arc, 5 above the window's point, the frog passes to the outside and
        // then falls behind the sill to 100 below that point.
        jump({.to = {there.x, there.y + 100}, .top = there.y - 5}, [this] { leave_to_young(); }, [this, &out] {
            out.empty_sill();
            out.outside().insert(frog_);
        });
    }

    void crouch(std::size_t n) {
        constexpr point shadow{9, 7};          // from the frog, as on the stone
        const leap& landed = through_room[n];
        // The offset is mirrored with the frog: on the sill it faces left, so the shadow lies at
        // 80 - 9 = 71 and -187 + 7 = -180.
        put("frog_shadow", {landed.to.x + (landed.to_left ? -shadow.x : shadow.x), landed.to.y + shadow.y});
        item_.part("frog_shadow").alpha = 1;
        after(100, "leap", [this, n] { leap_away(n + 1); });
    }

    // The frog was moved into the window's outside and the shadow into the room, so both have to
    // be put back before the next round.
    void leave_to_young() {
        for (const char* part : {"frog_jump_no_moving", "frog_shadow"}) put_back(part);
        gone();
    }

    // Runs two transitions side by side: one carries at_.x for the whole 800 ms, the other takes
    // at_.y up and then down, 400 ms each. at_top is called between the halves.
    void jump(const leap& way, std::function<void()> landed, std::function<void()> at_top = {}) {
        frog_.alpha = 1;
        frog_.x_scale = way.to_left ? -1 : 1;
        frog_.time_scale = 3.25f;
        frog_.set_frame(1);
        frog_.play();
        // Copies what it needs from way, since that may be a temporary that is gone by the time
        // the fall begins.
        auto fall = [this, to = way.to.y, landed, at_top] {
            if (at_top) at_top();
            rise_to(to, easings::in_quart, landed);
        };
        item_.create_transition("length", item_, {.numbers = {{&at_.x, way.to.x}}, .time = 800});
        rise_to(way.top, easings::out_quart, fall);
    }

    void rise_to(float y, engine::easing shape, std::function<void()> then) {
        // Serves the rise as well as the fall. Its steps also show the sideways movement, because
        // stand reads both coordinates.
        item_.create_transition("height", item_, {.numbers = {{&at_.y, y}}, .time = 400, .shape = std::move(shape),
                                                  .on_step = [this] { stand(); }, .on_complete = std::move(then)});
    }

    // Where it is, also when that is outside the window.
    void stand() {
        // Goes through content coordinates to whatever the frog's parent is at the moment, so the
        // same at_ holds on both sides of the window.
        const point there = frog_.parent()->to_local(item_.to_content(at_));
        frog_.x = there.x, frog_.y = there.y;
    }

    engine::sprite& frog_;
    point at_;                                 // in the terrarium's coordinates
};

}  // namespace

void add_frog(room_item& item) { item.own<frog_life>(item); }

}  // namespace biologyroom
