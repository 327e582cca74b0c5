#include "engine/clock.hpp"
#include "engine/display/sprite.hpp"
#include "game/items/biologyroom/projector_screen.hpp"
#include "game/items/common/chain.hpp"
#include "game/items/common/effects.hpp"

namespace biologyroom {

namespace easings = engine::easings;

namespace {

constexpr int clouds = 5;

// Clouds gather, rain fills lake and river, the sky clears, and the sun lifts the water up again.
class water_cycle : public lesson {
public:
    explicit water_cycle(room_item& item) : lesson(item), rain_(item.add_group("rain")) {
        picture_.insert(rain_, &item.part("cloud1"));
        item.on_destroy = [] {
            end_effect("biology_evaporation_particles");
            for (int n = 1; n <= clouds; ++n) end_effect("biology_rain_particles", n);
        };
    }

private:
    enum { gathering = 1, raining, clearing, sunny };

    static std::string cloud(int n) { return "cloud" + std::to_string(n); }

    void show(int stage, bool first) override {
        if (!first) {
            item_.fade_sound(250);
            sound_after("sound", 260, [this, stage] {
                item_.play_sound("projector_waterfall_touch_" + std::to_string(stage), {.loops = -1});
                item_.create_timer("silence", 5000, [this] { item_.fade_sound(1000); });
            });
        }
        constexpr float flow[] = {0.5f, 0.75f, 1, 0.75f}, lake[] = {0.7f, 0.85f, 1, 0.85f};
        constexpr double lake_time[] = {1000, 1000, 2000, 2000}, lake_delay[] = {0, 1000, 0, 2000};
        auto& fall = item_.part<engine::sprite>("waterfall");
        fall.time_scale = flow[stage - 1];
        fall.play();
        grow("lake", lake[stage - 1], 1, lake_time[stage - 1], lake_delay[stage - 1]);

        if (stage == gathering) gather();
        if (stage == raining) rain();
        if (stage == clearing) clear();
        if (stage == sunny) shine();
    }

    void gather() {
        services::lib_particles.preset("biology_evaporation_particles", services::preset_options{.stop = true});
        for (auto part : {"sun", "sun_shine"}) grow(part, 0.01f, 0, 1000);
        for (int n = 1; n <= clouds; ++n) {
            grow(cloud(n), 1, 1, 1000);
            if (!item_.transitions[cloud(n) + " sways"].running()) hover(n);
        }
    }

    void hover(int n) {
        auto& drawn = item_.part(cloud(n));
        const float aside = float(engine::random_int(-5, 5)), up = drawn.y;
        item_.create_transition(cloud(n) + " sways", drawn, {.x = drawn.x + aside, .time = 5000,
                                                             .delay = double(engine::random_int(100, 1000)),
                                                             .shape = easings::continuous_loop, .iterations = 0});
        create_chain(item_, cloud(n) + " bobs", drawn,
                     {{.y = up - 4, .time = 3000, .shape = easings::in_out_sine},
                      {.y = up + 4, .time = 3000, .shape = easings::in_out_sine}}, true);
    }

    void rain() {
        for (int n = 1; n <= clouds; ++n)
            services::lib_particles.preset("biology_rain_particles", services::preset_options{
                .play = true, .group = rain_, .target = item_.part(cloud(n)), .id = n});
    }

    void clear() {
        for (int n = 1; n <= clouds; ++n) {
            grow(cloud(n), 0.01f, 0, 2000);
            services::lib_particles.preset("biology_rain_particles", services::preset_options{.stop = true, .id = n});
        }
    }

    void shine() {
        grow("sun", 0.35f, 1, 1000);
        constexpr float glow = 0.65f;
        item_.create_transition("sun_shine", item_.part("sun_shine"),
                                {.alpha = 1, .x_scale = glow, .y_scale = glow, .time = 1000,
                                 .shape = easings::out_sine,
                                 .on_complete = [this] { pulse("sun_shine", 1.5f * glow, 1000); }});
        play_effect("biology_evaporation_particles", picture_, {-15, 23});
    }

    engine::group& rain_;                      // behind the clouds
};

}  // namespace

void add_water_cycle(room_item& item) { item.own<water_cycle>(item); }

}  // namespace biologyroom
