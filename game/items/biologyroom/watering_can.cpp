#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/biologyroom/biologyroom.hpp"
#include "game/items/biologyroom/watered.hpp"
#include "game/items/common/effects.hpp"
#include "game/items/common/soak_in.hpp"
#include "game/particles/lib_pyrrix.hpp"
#include "game/rooms/room_object.hpp"

namespace biologyroom {

namespace easings = engine::easings;

namespace {

constexpr float pours_right_from = 1700;       // x: further right the plants are beyond the hand
constexpr double tilt_time = 100, sound_after = 150, dry_after = 100;  // ms

struct manner {
    const char *pouring, *resting;             // parts
    float tilt;                                // degrees, to the left
    engine::point spout_left, spout_right;     // from the item's origin
    const char *effect, *drops;                // preset; how the names of its particles begin
    bool effect_has_sides;                     // number 1 flies to the left, 2 to the right
    std::vector<const char*> sounds;
    double fade;                               // ms
};

// Where the drops are caught, above the middle of each plant.
struct catching {
    const char* plant;
    float y, width;
};
constexpr catching plants[] = {{"pot", -100, 60}, {"plant", -47, 42}};
constexpr float catch_height = 15;
constexpr int only_tells = 6;                  // mode of the field

void fall_on(room_item& plant, const fx_field& field, particle& drop) {
    soak_in(drop, field);
    watered& hears = *plant.owned<watered>();
    hears.water(true);
    plant.create_timer("dry", dry_after, [&hears] { hears.water(false); });
}

// While it is held it tilts towards the middle of the room and pours.
class watering : public engine::mortal {
public:
    watering(room_item& item, manner how) : item_(item), how_(std::move(how)) {
        item.on_touch = [this](const item_event& event) {
            if (event.began()) start();
            else if (event.ended()) stop();
        };
    }
    ~watering() override {
        for (int id : {1, 2}) end_effect(how_.effect, id);
        forget_plants();
    }

private:
    void start() {
        watch_plants();
        to_right_ = item_.x > pours_right_from;
        tilt();
        engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] {
            if (to_right_ != (item_.x > pours_right_from)) to_right_ = !to_right_, tilt();
        });
        item_.create_timer("sound", sound_after, [this] {
            const int one = engine::random_int(0, int(how_.sounds.size()) - 1);
            item_.fade_sound(how_.fade);
            item_.sound_channel = sounds::play_sound(how_.sounds[std::size_t(one)], {.loops = -1});
        });
    }

    void tilt() {
        auto& pouring = item_.part(how_.pouring);
        pouring.visible = true;
        item_.part(how_.resting).visible = false;
        pouring.x_scale = to_right_ ? -1 : 1;
        item_.create_transition("tilt", pouring, {.rotation = how_.tilt * pouring.x_scale, .time = tilt_time,
                                                  .shape = easings::out_sine, .on_complete = [this] { flow(); }});
    }

    void flow() {
        stop_flow();
        const engine::point spout = to_right_ ? how_.spout_right : how_.spout_left;
        services::lib_particles.preset(how_.effect, services::preset_options{
            .play = true, .group = item_.room_ref->layer("front"), .target = item_, .target_offset_x = spout.x,
            .target_offset_y = spout.y, .id = to_right_ && how_.effect_has_sides ? 2 : 1});
    }

    void stop_flow() {
        for (int id : {1, 2})
            services::lib_particles.preset(how_.effect, services::preset_options{.stop = true, .id = id});
    }

    void stop() {
        engine::events::stop_each_frame(*this, engine::events::moment::enter_frame);
        item_.cancel_timer("sound");
        stop_flow();
        item_.fade_sound(how_.fade);
        auto &pouring = item_.part(how_.pouring), &resting = item_.part(how_.resting);
        item_.cancel_transition("tilt");
        resting.rotation = std::exchange(pouring.rotation, 0.0f);
        pouring.visible = false, resting.visible = true;
        item_.create_transition("tilt", resting, {.rotation = 0, .time = tilt_time, .shape = easings::out_sine});
    }

    // Each pour begins with new fields: the plants may stand elsewhere since.
    void watch_plants() {
        forget_plants();
        for (const catching& one : plants) {
            room_item* plant = item_.room_ref->find(one.plant);
            if (!plant) continue;
            const engine::point at = item_.room_ref->layer("front")->to_local(plant->to_content({0, one.y}));
            fx_field field{.x = at.x, .y = at.y, .mode = only_tells, .size = engine::point{one.width, catch_height}};
            field.Listener = [this, plant = engine::ref<room_item>(plant)](fx_field::phase what, fx_field& in,
                                                                           particle& drop) {
                if (plant && what == fx_field::phase::enter && drop.typeName().starts_with(how_.drops))
                    fall_on(*plant, in, drop);
            };
            fields_.push_back(item_.idx + " over " + plant->idx);
            lib_pyrrix::CreateFXField(fields_.back(), field);
        }
    }

    void forget_plants() {
        for (const std::string& field : std::exchange(fields_, {})) lib_pyrrix::DeleteFXField(field);
    }

    room_item& item_;
    const manner how_;
    bool to_right_ = false;
    std::vector<std::string> fields_;
};

}  // namespace

void add_watering_can_functions(room_item& can) {
    can.own<watering>(can, manner{.pouring = "watering_can_on", .resting = "watering_can_off", .tilt = -50,
                                  .spout_left = {-55, -10}, .spout_right = {23, -10},
                                  .effect = "watering_from_can_particles", .drops = "P_WATERING_FROM_CAN",
                                  .sounds = {"watering_can_flow"}, .fade = 250});
}

void add_fertilizer_functions(room_item& bag) {
    bag.own<watering>(bag, manner{.pouring = "fertilizer_on", .resting = "fertilizer_off", .tilt = -100,
                                  .spout_left = {-26, 4}, .spout_right = {23, 4},
                                  .effect = "fertilizer_particles", .drops = "P_FERTILIZER", .effect_has_sides = true,
                                  .sounds = {"seed_bag_seeds_out_1", "seed_bag_seeds_out_2", "seed_bag_seeds_out_3"},
                                  .fade = 200});
}

}  // namespace biologyroom
