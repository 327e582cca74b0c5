#include <array>

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/helpers.hpp"
#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/biologyroom/projector_screen.hpp"
#include "game/items/biologyroom/swarm.hpp"
#include "game/items/common/effects.hpp"

namespace biologyroom {

using engine::start_transition;
namespace easings = engine::easings;

namespace {

const std::string pictures = "images/rooms/biologyroom/", flakes = "images/rooms/gym/snow/snowflake";

// What hangs on the tree; of apples there are two.
struct season {
    std::string name;
    const char* fruit;
    int looks;
    const char* sound;
};
const season seasons[] = {{"winter", "", 0, ""},
                          {"spring", "spring_flower", 1, "projector_tree_touch_flowers"},
                          {"summer", "summer_apple", 2, "projector_tree_touch_apples"},
                          {"autumn", "autumn_apple", 2, "projector_tree_touch_apples_red"}};
constexpr engine::point twigs[] = {{-26, -42}, {-5, -36}, {27, -46}, {38, -30}, {-30, -20}, {-28, 2}, {17, -5}};
constexpr std::size_t fruits = std::size(twigs);

swarm::manner leaves(const char* picture, float height) {
    return {.pictures = {pictures + picture}, .size = {9, height}, .count = 5, .from = {{-40, -50, 40, 0}},
            .to = {{0, 35, 0, 36}}, .rest = 1000, .apart = 750, .random_delay = 1, .falls = true};
}

// A tree under drifting clouds, through the year.
class seasons_lesson : public lesson {
public:
    explicit seasons_lesson(room_item& item) : lesson(item) {
        for (engine::group* layer : {&rain_, &sky_}) picture_.insert(*layer, &item.part("winter"));
    }
    ~seasons_lesson() override {
        for (const cloud& one : sky_clouds_) end_effect("biology_season_rain_particles", one.number);
    }

private:
    enum { winter = 1, spring, summer, autumn };

    struct cloud {
        engine::ref<engine::group> body;
        std::array<engine::image*, 4> looks;
        int number;
    };

    double settles(int stage) const override {
        constexpr double times[] = {1000, 2600, 2600, 4200};
        return times[stage - 1];
    }

    // ---- the year ----

    void begin() override {
        for (int n = 0; n < 5; ++n) new_cloud(float(engine::random_int(-110, 100)));
        next_cloud();
    }

    void show(int stage, bool first) override {
        const int before = std::exchange(now_, stage);
        const double time = first ? 0 : 1000;
        if (!first) sounds::play_sound("projector_tree_touch_1");
        if (!first) falling(before).stop();
        change_scenery(stage, first ? 0 : before, time);
        for (const cloud& one : sky_clouds_) dress(one, 500);
        if (stage == winter) drop_fruits(), rain();
        item_.create_timer("season", time, [this, stage] { arrive(stage); });
    }

    void arrive(int stage) {
        if (stage == autumn) rain();
        if (stage == winter) return snow_.start();
        bear(seasons[stage - 1]);
        item_.create_timer("leaves", 1600, [this, stage] {
            falling(stage).start();
            if (stage == autumn) let_fall();
        });
    }

    swarm& falling(int stage) { return *std::array{&snow_, &petals_, &green_, &brown_}[std::size_t(stage - 1)]; }

    // The new one comes in front of the old one, which is then put away.
    void change_scenery(int stage, int before, double time) {
        const std::string& name = seasons[stage - 1].name;
        auto &tree = item_.part(name), &back = item_.part(name + "_back");
        picture_.insert(back, &rain_);
        for (auto* one : {&tree, &back}) one->visible = true, one->alpha = 0;
        item_.create_transition(name, tree, {.alpha = 1, .time = time, .shape = easings::out_sine});
        engine::display_object* old = before ? &item_.part(seasons[before - 1].name) : nullptr;
        engine::display_object* behind = before ? &item_.part(seasons[before - 1].name + "_back") : nullptr;
        if (old) item_.create_transition(seasons[before - 1].name, *old, {.alpha = 0, .time = time, .delay = 100,
                                                                          .shape = easings::out_sine});
        auto put_away = [behind] { if (behind) behind->visible = false; };
        item_.create_transition(name + "_back", back, {.alpha = 1, .time = time, .shape = easings::out_sine,
                                                       .on_complete = put_away});
    }

    // ---- flowers and apples ----

    std::vector<double> in_any_order() const {  // ms after which each has its turn
        std::vector<double> turns;
        for (std::size_t n = 1; n <= fruits; ++n) turns.push_back(200.0 * double(n));
        return utils::shuffle_array(turns);
    }

    void bear(const season& now) {
        const auto turns = in_any_order();
        const bool reddens = now_ == autumn;     // what hangs there, in its place
        sound_after("fruits", 300, [&now] { sounds::play_sound(now.sound); });
        for (std::size_t n = 0; n < fruits; ++n) {
            const std::string look = now.looks > 1 ? std::to_string(engine::random_int(1, now.looks)) : "";
            replace(shadows_[n], std::string(now.fruit) + "_shadow", {twigs[n].x, twigs[n].y + 1}, turns[n], reddens);
            replace(fruits_[n], now.fruit + look, twigs[n], turns[n], reddens);
        }
    }

    void replace(engine::ref<engine::image>& held, const std::string& picture, engine::point at, double delay,
                 bool fades) {
        if (held) put_away(*held, delay, fades);
        held = tree_.add<engine::image>(pictures + picture + ".png", 14, 14);
        held->x = at.x, held->y = at.y;
        if (fades) held->alpha = 0;
        else held->set_scale(unseen);
        start_transition(*held, {.alpha = 1, .x_scale = 1, .y_scale = 1, .time = 500, .delay = delay,
                                 .shape = easings::out_bounce});
    }

    static void put_away(engine::image& old, double delay, bool fades) {
        const float size = fades ? 1 : unseen;
        start_transition(old, {.alpha = fades ? 0.0f : 1, .x_scale = size, .y_scale = size, .time = 150,
                               .delay = delay, .on_complete = [&old] { old.remove(); }});
    }

    void let_fall() {
        const auto turns = in_any_order();
        for (std::size_t n = 0; n < fruits; ++n) {
            start_transition(*shadows_[n], {.alpha = 0, .time = 130, .delay = turns[n]});
            start_transition(*fruits_[n], {.y = float(engine::random_int(32, 36)), .time = 1500, .delay = turns[n],
                                           .shape = easings::out_bounce});
            sound_after("apple" + std::to_string(n), turns[n] + 450, [] {
                sounds::play_sound("projector_tree_apples_fall_" + std::to_string(engine::random_int(1, 4)));
            });
        }
    }

    void drop_fruits() {
        for (auto* all : {&fruits_, &shadows_})
            for (auto& one : *all) if (one) put_away(*one, 0, false), one = nullptr;
    }

    // ---- clouds ----

    void next_cloud() {
        item_.create_timer("cloud", engine::random_int(2000, 4000), [this] {
            new_cloud(-110);
            next_cloud();
        });
    }

    void new_cloud(float x) {
        constexpr engine::point sizes[] = {{34, 21}, {30, 20}, {32, 20}};
        const int shape = engine::random_int(1, 3);
        const engine::point size = sizes[shape - 1];
        cloud made{.body = sky_.add<engine::group>(), .looks = {}, .number = ++clouds_made_};
        for (std::size_t n = 0; n < made.looks.size(); ++n)
            made.looks[n] = &made.body->add<engine::image>(
                pictures + seasons[n].name + "_cloud" + std::to_string(shape) + ".png", size.x, size.y);
        made.body->x = x, made.body->y = float(engine::random_int(-65, -20));
        dress(made, 0);
        rain(made);
        start_transition(*made.body, {.x = 110, .time = engine::random_int(50, 100) * (110 - x),
                                      .on_complete = [this, number = made.number] { gone(number); }});
        start_transition(*made.body, {.y = 10, .time = 10'000, .shape = easings::continuous_loop, .iterations = 0,
                                      .relative = true});
        sky_clouds_.push_back(std::move(made));
    }

    void dress(const cloud& one, double time) {
        for (std::size_t n = 0; n < one.looks.size(); ++n)
            start_transition(*one.looks[n],
                             {.name = "season", .alpha = int(n) + 1 == now_ ? 1.0f : 0.0f, .time = time});
    }

    void rain() {
        for (const cloud& one : sky_clouds_) rain(one);
    }

    void rain(const cloud& one) {
        const bool on = now_ == autumn;
        services::lib_particles.preset("biology_season_rain_particles", services::preset_options{
            .play = on, .stop = !on, .group = rain_, .target = *one.body, .id = one.number});
    }

    void gone(int number) {
        end_effect("biology_season_rain_particles", number);
        const auto found = std::ranges::find(sky_clouds_, number, &cloud::number);
        found->body->remove();
        sky_clouds_.erase(found);
    }

    int now_ = winter;
    engine::group &rain_ = picture_.add<engine::group>(), &sky_ = picture_.add<engine::group>(),
                  &tree_ = picture_.add<engine::group>(), &air_ = picture_.add<engine::group>();
    swarm snow_{air_, {.pictures = {flakes + "1.png", flakes + "2.png", flakes + "3.png"}, .size = {9.6f, 9.6f},
                       .count = 15, .from = {{-90, -75, 90, -70}}, .to = {{0, 55, 0, 56}}, .apart = 750,
                       .random_delay = 1, .falls = true}};
    swarm petals_{air_, leaves("spring_petal.png", 8)}, green_{air_, leaves("summer_leaf.png", 13)},
        brown_{air_, leaves("autumn_leaf.png", 13)};
    std::array<engine::ref<engine::image>, fruits> fruits_, shadows_;
    std::vector<cloud> sky_clouds_;
    int clouds_made_ = 0;
};

}  // namespace

void add_seasons(room_item& item) { item.own<seasons_lesson>(item); }

}  // namespace biologyroom
