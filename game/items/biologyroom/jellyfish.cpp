#include <cmath>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/biologyroom/terrarium.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/common/rising_bubble.hpp"

namespace biologyroom {

using engine::point;
namespace easings = engine::easings;

namespace {

// What comes off the top of the pile of discs, and the disc below that goes with it.
struct disc {
    const char* becomes;
    float x, turn;
    const char* gone;
};
constexpr disc discs[] = {{"jellyfish", 30, 180, "strobila_middle_2"},
                          {"jellyfish_2", -30, -180, "strobila_middle_1"},
                          {"jellyfish_3", 0, 180, "strobila_bottom"}};
constexpr const char* pile[] = {"strobila_bottom", "strobila_middle_1", "strobila_middle_2", "strobila_back_shadow",
                                "strobila_back"};
constexpr const char* polyp_parts[] = {"polyp_back", "polyp_front"};

float between(int low, int high) { return float(engine::random_int(low, high)); }

// A larva settles and grows into a polyp, then into a pile of discs; three of them swim away as jellyfish.
class jellyfish_life : public terrarium {
public:
    using terrarium::terrarium;

private:
    enum { polyp = 2, strobila, first_jellyfish, last_jellyfish = 6, leaving };

    void begin() override {
        swimmers_ = {"planula"};
        swim();
        next_bubble();
    }

    void evolve(int stage) override {
        if (stage == polyp) sit_down();
        else if (stage == strobila) pile_up();
        else if (stage <= last_jellyfish) break_off(discs[stage - first_jellyfish], stage == last_jellyfish);
        else leave();
    }

    // Whoever arrives first sends all of them elsewhere.
    void swim() {
        for (const char* one : swimmers_) {
            const auto& swimmer = item_.part(one);
            const point to{between(-50, 50), between(-80, -35)};
            move(one, {.x = to.x, .y = to.y, .time = 160 * std::hypot(to.x - swimmer.x, to.y - swimmer.y),
                       .shape = easings::in_out_sine, .on_complete = [this] { swim(); }});
        }
    }
    void stop_swimming() {
        for (const char* one : swimmers_) item_.cancel_transition(std::string(one) + " way");
        swimmers_.clear();
    }

    void sit_down() {
        sounds::play_sound("aquarium_star_touch");
        stop_swimming();
        const float there = std::clamp(item_.part("planula").x, -40.0f, 15.0f);
        const float aside = there - item_.part("polyp_back").x;
        for (const char* part : polyp_parts) item_.part(part).x += aside;
        for (const char* part : pile) item_.part(part).x += aside;
        move("planula", {.x = there, .y = -55, .time = 500, .shape = easings::in_sine});
        auto take_root = [this] {
            item_.part("planula").alpha = 0;
            for (const char* part : polyp_parts) fade(part, 1, [this] { settle(); });
        };
        change("planula", {.x_scale = 0.3f, .y_scale = 0.3f, .time = 500, .shape = easings::in_sine,
                           .on_complete = take_root});
    }

    void pile_up() {
        sounds::play_sound("aquarium_coral_touch");
        for (const char* part : polyp_parts) fade(part, 0);
        for (const char* part : pile) fade(part, 1);
        after(500, "stage", [this] { settle(); });
    }

    void break_off(const disc& off, bool last) {
        sounds::play_sound(off.becomes == discs[0].becomes ? "aquarium_coral_touch_medusa" : "aquarium_medusa_touch");
        fade("strobila_back_shadow", 0);
        change("strobila_back", {.x = off.x, .rotation = off.turn, .alpha = 1, .time = 1000,
                                 .shape = easings::out_sine});
        auto come_off = [this, off, last] {
            set_free(off);
            change("strobila_back", {.alpha = 0, .x_scale = 0.8f, .y_scale = 0.8f, .time = 500,
                                     .on_complete = [this, off, last] { next_disc(off, last); }});
        };
        move("strobila_back", {.y = -70, .time = 1000, .shape = easings::in_sine, .on_complete = come_off});
    }

    void set_free(const disc& off) {
        const auto& top = item_.part("strobila_back");
        put(off.becomes, {top.x, top.y});
        item_.part(off.becomes).set_scale(0.6f);
        change(off.becomes, {.alpha = 1, .x_scale = 0.75f, .y_scale = 0.75f, .time = 500, .on_complete = [this, off] {
                                 swimmers_.push_back(off.becomes);
                                 swim();
                                 settle();
                             }});
    }

    void next_disc(const disc& off, bool last) {
        const auto& below = item_.part(off.gone);
        auto& top = item_.part("strobila_back");
        put("strobila_back", {below.x, below.y - 5});
        top.rotation = 0;
        top.set_scale(1);
        if (!last) fade("strobila_back", 1);
        fade(off.gone, 0);
    }

    void leave() {
        sounds::play_sound("aquarium_medusa_leave");
        const auto& mother = item_.part("jellyfish");
        put("planula", {mother.x, mother.y});
        move("planula", {.y = 20, .time = 500, .shape = easings::in_sine, .relative = true});
        change("planula", {.alpha = 1, .x_scale = 1, .y_scale = 1, .time = 500, .shape = easings::in_sine,
                           .on_complete = [this] { swim_under_stone(); }});
    }

    void swim_under_stone() {
        stop_swimming();
        swimmers_ = {"planula"};
        swim();
        hidden_ = 0;
        for (int n = 0; n < 3; ++n) {
            const char* one = discs[n].becomes;
            const auto& swimmer = item_.part(one);
            const point to{between(15, 25), between(-85, -75)};
            const double time = 150 * std::hypot(to.x - swimmer.x, to.y - swimmer.y);
            change(one, {.x_scale = 0.5f, .y_scale = 0.5f, .time = time, .delay = 200.0 * (n + 1)});
            move(one, {.x = to.x, .y = to.y, .time = time, .delay = 200.0 * (n + 1), .shape = easings::out_sine,
                       .on_complete = [this, one] { slip_under(one); }});
        }
    }

    void slip_under(const char* one) {
        auto& swimmer = item_.part(one);
        item_.layer("under_big_stone")->insert(swimmer);
        move(one, {.x = 40, .y = -70, .rotation = 25, .x_scale = 0.3f, .y_scale = 0.4f,
                   .time = 80 * std::hypot(40 - swimmer.x, -80 - swimmer.y), .shape = easings::in_sine,
                   .on_complete = [this] { if (++hidden_ == 3) leave_to_young(); }});
    }

    void leave_to_young() {
        const auto& young = item_.part("planula");
        const point there{young.x, young.y};
        begin_anew();
        put("planula", there);
        swim();
    }

    // ---- air ----

    void next_bubble() {
        after(between(1000, 2500), "bubble", [this] {
            rise({between(-42, 42), between(-70, -30)});
            next_bubble();
        });
    }

    void rise(point from) {
        constexpr float top = -88;             // where the water ends
        auto& bubble = add_bubble(*item_.layer("middle"), {.from = from, .top = top,
                                                           .time = 1000 * (from.y - top) / between(10, 20),
                                                           .size = between(50, 75) / 100,
                                                           .on_top = [this](engine::image& b) { burst(b); }});
        bubble.alpha = 0.8f;
    }

    void burst(engine::image& bubble) {
        for (int n = 0; n < 3; ++n) ripple({bubble.x, bubble.y}, 444.0 * n);
        item_.play_sound("aquarium_air_bubble_" + std::to_string(engine::random_int(1, 3)));
        engine::start_transition(bubble, {.x_scale = 0.001f, .y_scale = 0.001f, .time = 250,
                                          .on_complete = [&bubble] { bubble.remove(); }});
    }

    void ripple(point at, double delay) {
        auto& wave = item_.layer("middle")->add<engine::image>("images/rooms/biologyroom/wave.png", 40, 8);
        wave.x = at.x, wave.y = at.y;
        wave.set_scale(0.2f);
        wave.visible = false;
        auto vanish = [&wave] {
            engine::start_transition(wave, {.alpha = 0, .x_scale = 1.1f, .y_scale = 1.1f, .time = 500,
                                            .shape = easings::out_sine, .on_complete = [&wave] { wave.remove(); }});
        };
        engine::start_transition(wave, {.x_scale = 1, .y_scale = 1, .time = 1000, .delay = delay,
                                        .shape = easings::out_sine, .on_start = [&wave] { wave.visible = true; },
                                        .on_complete = vanish});
    }

    std::vector<const char*> swimmers_;
    int hidden_ = 0;                           // jellyfish that are under the stone
};

}  // namespace

void add_jellyfish(room_item& item) { item.own<jellyfish_life>(item); }

}  // namespace biologyroom
