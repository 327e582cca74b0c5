// The cream pot: a finger takes a blob out of it and spreads it on pets. Once one is white all over, every further
// stroke rubs the cream in, and its spots with it.
#include "engine/clock.hpp"
#include "engine/held_touch.hpp"
#include "game/frame/services/particles.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/minis/nursery/care.hpp"
#include "game/minis/nursery/nursery.hpp"
#include "game/rooms/room_object.hpp"

namespace nursery {

namespace {

constexpr auto drops = "biology_cream_particles";
constexpr float cream_a_move = 0.01f, cream_reach = 57;

class cream_pot {
public:
    explicit cream_pot(room_item& pot) : pot_(pot), blob_(pot.part("cream_particle")) {
        pot.touch = [this](const engine::touch_event& event) { return touch(event); };
        pot.post_create_next_frame = [this] {
            pot_.room_ref->layer("front")->insert(*blob_);
            blob_->visible = blob_->touchable = false;
        };
        pot.on_destroy = [this] {
            end_effect(drops);
            if (blob_) blob_->remove();
        };
    }

private:
    // One blob is for one pet: rubbed in, or left behind on it, it is used up.
    bool touch(const engine::touch_event& event) {
        if (!pot_.heeds_fingers()) return false;
        if (!is_held(event)) return true;
        place(event);
        if (event.phase == engine::touch_phase::began) return take_out(), true;
        const incubator* under = nullptr;
        for (incubator* pet : incubator::all(*pot_.room_ref))
            if (spread(*pet, {event.x, event.y}, is_lifted(event))) under = pet;
        if (!is_lifted(event) && (!used_on_ || used_on_ == under)) return true;
        give_up(event);
        put_away();
        return true;
    }

    void place(const engine::touch_event& event) const {
        const engine::point at = blob_->parent()->to_local({event.x, event.y});
        blob_->x = at.x, blob_->y = at.y;
    }

    void take_out() {
        used_on_ = nullptr;
        blob_->to_front();
        blob_->set_scale(0.01f);
        blob_->visible = true;
        pot_.create_transition("scale_cream", *blob_, {.x_scale = 1, .y_scale = 1, .time = 750,
                                                       .shape = engine::easings::out_elastic});
        services::lib_particles.preset(drops, services::preset_options{.play = true, .group = blob_->parent(),
                                                                       .target = *blob_});
        sounds::play_sound("balm_pickup");
    }

    void put_away() {
        shrink();
        sounds::play_sound("balm_drop");
    }

    void shrink() {
        services::lib_particles.preset(drops, services::preset_options{.stop = true});
        pot_.create_transition("scale_cream", *blob_, {.x_scale = 0.01f, .y_scale = 0.01f, .time = 200,
                                                       .shape = engine::easings::out_sine,
                                                       .on_complete = [this] { blob_->visible = false; }});
    }

    // False: it isn't there, or there is no cream left on the pet.
    bool spread(incubator& place, engine::point at, bool released) {
        mini* pet = place.pet();
        if (!pet) return false;
        const engine::point head = care::head_of(place);
        const bool near = !released && std::hypot(at.x - head.x, at.y - head.y) < cream_reach &&
                          care::is_free(*pet, "medical", "measles");
        if (near) {
            sounds::play_full_sound(sound_, "balm_use_" + std::to_string(engine::random_int(1, 2)));
            stroke_over(place);
        } else if (pet->animation() == "cleaning_cream") {
            care::leave_alone(*pet);
        }
        care::refuse(place, at, released, {}, true);
        const bool on_it = near && pet->worn("cream") > 0;
        place.care.gets = on_it ? "cream" : "";
        return on_it;
    }

    void stroke_over(incubator& place) {
        mini& pet = *place.pet();
        auto is_white = [&pet] { return pet.thickest("cream") >= 1; };
        if (used_on_) {
            care::rub_cream(place, cream_a_move);
        } else if (!is_white()) {
            if (pet.animation() != "cleaning_cream") pet.set_animation("cleaning_cream");
            pet.thicken("cream", cream_a_move);
        }
        if (!used_on_ && is_white()) used_on_ = &place, shrink();
    }

    room_item& pot_;
    const engine::ref<engine::display_object> blob_;
    engine::play_id sound_;
    const incubator* used_on_ = nullptr;   // this blob: a pet that is white all over
};

}  // namespace

void add_biology_cream_functions(room_item& pot) { pot.own<cream_pot>(pot); }

}  // namespace nursery
