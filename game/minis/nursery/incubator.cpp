/*
 * Runs one hatching place from its saved record. The constructor seeds and reads the record, then
 * lays an egg or builds the pet in its basket; an empty place gets its touch area and nothing
 * more. A tap on a ripe egg leads through hatch to the same build_pet. From then on step drives
 * the wishes, the shampoo and the shadow with each frame, while food and potions come in through
 * the callbacks of the pet. Whatever changes the record must store it again.
 */
#include "game/minis/nursery/incubator.hpp"

#include <array>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "engine/display/shapes.hpp"
#include "game/frame/lib_database.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/frame/utils/analytics.hpp"
#include "game/items/common/effects.hpp"
#include "game/minis/nursery/care.hpp"
#include "game/minis/nursery/eggshell.hpp"
#include "game/minis/nursery/nursery.hpp"
#include "game/rooms/room_object.hpp"
#include "game/rooms/room_wrapper.hpp"

namespace nursery {

using engine::easings::out_sine;
using engine::point;

namespace {
constexpr point cushion{-16, -35}, shadow_place{0, -38};
constexpr float pet_size = 0.5f;
constexpr float running = 0.01f;           // of shampoo, a frame
constexpr std::array covers{"shampoo", "cream"};
}  // namespace

void add_incubator_functions(room_item& item) { item.own<incubator>(item); }

incubator::incubator(room_item& item) : item(item), place(item.properties.value("incubator_index", 1)) {
    // Must come before the read below, which then finds an egg that has just been placed.
    seed_first_eggs();
    data = hatching_places::read(place);
    item.room_ref->heroes.incubators.add(item);
    item.on_edit = [this](bool on) { set_out(on); };
    item.before_edit_destroy = [this] { hand_over(); };
    item.on_destroy = [this, &item] {
        for (auto preset : {"big_shampoo_particles", "small_stars", "big_dust_particles"}) end_effect(preset, item);
        end_effect("incubator_particles", place);
    };
    build_touch();
    if (!data) return;
    if (data->egg_hatched) {
        show_basket();
        // The shell lies in the basket until the first wish has been counted.
        if (wishes.counted() == 0) add_shell(item, *item.layer("inside"), *def_minis::find(data->mini_id));
        build_pet();
        wishes.begin();
        pet_->go_ahead();
    } else {
        egg_.lay();
    }
    set_out(edit_mode());
    if (tavrin_settings.debug) wishes.obey_developers();
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this] { step(); });
}

std::vector<incubator*> incubator::all(room_object& room) {
    std::vector<incubator*> found;
    // An item can be listed before its incubator is owned, as the constructor adds it to the
    // heroes' list early; such items are passed over.
    for (room_item* item : room.heroes.incubators.all())
        if (auto* place = item->owned<incubator>()) found.push_back(place);
    return found;
}

// The first two eggs lie there when the nursery is seen for the first time.
void incubator::seed_first_eggs() {
    constexpr int seconds[] = {60, 600};
    const std::string seen = "first_time_see_incubator_" + std::to_string(place);
    // Places beyond the table, such as 3, get no first egg. The mark is set even if the place is
    // already taken, so the egg isn't offered again later. Place 1 gets the first of
    // minis_sequence with 60 seconds, place 2 the second with 600.
    if (place > int(std::size(seconds)) || !lib_database::get_data(seen, seen).is_null()) return;
    lib_database::set_data(seen, seen, true);
    if (!hatching_places::read(place))
        hatching_places::place_egg(place, def_minis::minis_sequence()[std::size_t(place - 1)], seconds[place - 1]);
}

void incubator::store() { hatching_places::store(place, *data); }

bool incubator::edit_mode() const { return item.room_ref->wrapper_ref.edit_mode; }

void incubator::build_touch() {
    auto& circle = item.add_item<engine::circle>("touch_rect", *item.layer("front"), 57.f);
    circle.y = -65;
    // Invisible things take no touches by themselves, hence hit_testable below.
    circle.alpha = 0;
    circle.hit_testable = true;
    circle.touch = [this](const engine::touch_event& event) { return finger.touch(event); };
}

// While the room is decorated only the incubator itself is seen.
void incubator::set_out(bool decorating) {
    item.layer("inside")->visible = !decorating;
    if (auto* cloud = item.item("progress")) cloud->visible = !decorating;
    egg_.show(!decorating);
}

void incubator::puff(point at) { play_effect("big_dust_particles", *item.layer("front"), at); }

// ---- the pet ----

void incubator::show_basket() {
    for (auto part : {"incubator", "incubator_front", "incubator_add", "incubator_multiply"}) item.part(part).alpha = 0;
    for (auto part : {"basket", "basket_front"}) item.part(part).set_scale(1), item.part(part).alpha = 1;
}

void incubator::build_pet() {
    engine::group& inside = *item.layer("inside");
    auto& shadow = item.add_item<engine::image>("char_shadow", inside, "images/rooms/chemistryroom/beaker_shadow.png",
                                                64.5f, 27.f);
    shadow.x = shadow_place.x, shadow.y = shadow_place.y;
    shadow_ = shadow;
    mini& pet = item.add_item<mini>("char", inside, data->mini_id);
    pet.x = cushion.x, pet.y = cushion.y;
    // The negative x scale mirrors the pet; hatch ends its transition on the same values.
    pet.x_scale = -pet_size, pet.y_scale = pet_size;
    pet.mouth_pos = {-16, -50};
    pet.egg_hatched = true;
    pet.is_mini_finished = [this] { return wishes.all_came_true(); };
    pet.smell = [this](point at, bool released) { care::refuse(*this, at, released, {}); };
    pet.on_eat = [this](room_item& food) { eat(food); };
    pet.paws.lost_thermometer = [this] { wishes.cure_with("thermometer"); };
    pet.stop_patting = [this] { finger.let_go(); };
    pet.set_animation("idle");
    // Has to be set before take_over, which reaches the pet through pet().
    pet_ = pet;
    take_over();
}

// To the same nest in another look: its pet is built anew, as clean or as foamy as it was.
void incubator::hand_over() {
    if (!pet()) return;
    item.layer("inside")->visible = true;  // things fall before a pet, not behind an empty nest
    pet()->paws.empty();
    // A cover of 0 isn't saved, so take_over meets just those that were really worn. Shampoo at
    // 0.4 is saved as 0.4, worn again by the new pet and then cleared with null.
    for (auto cover : covers)
        if (pet()->worn(cover) > 0) item.save_param(cover, pet()->worn(cover));
}

void incubator::take_over() {
    for (auto cover : covers) {
        if (!item.save_params.contains(cover)) continue;
        pet()->wear(cover, item.saved_param(cover, 0.0f));
        item.save_param(cover, nullptr);
    }
}

void incubator::tap_egg() { data->is_ripe() ? hatch() : egg_.offer_speed_up(); }

void incubator::hatch() {
    // The record in memory is changed along with the stored one, since later calls of store write
    // it as a whole.
    data->egg_hatched = true;
    hatching_places::store(place, play_time{.hatched_time = engine::clock::game_ms()});
    egg_.hatch();
    // Drops the egg's own wish and its cloud while there is no pet yet. If current_wish were still
    // set, begin below would ask at once instead of letting the new pet wait.
    wishes.forget();
    build_pet();
    pet_->set_animation("random");         // looks about
    pet_->set_scale(0.01f);
    pet_->alpha = 0;
    item.create_transition("char", *pet_, {.alpha = 1, .x_scale = -pet_size, .y_scale = pet_size, .time = 250,
                                           .shape = out_sine});
    wishes.begin();
    utils::logEvent("mini_hatched", {{"mini_name", def_minis::get_log_name(data->mini_id)}});
}

void incubator::eat(room_item& food) {
    // The potion works whatever the pet wishes for, so it is looked at before the need.
    if (food.is_biology_potion) return finish_mini_with_potion();
    if (pet()->needed_need != "food") return;
    // The limit is drawn anew with each bite: the first is enough one time in three, the second
    // two times in three, and the third always.
    if (++bites_ < engine::random_int(1, 3)) return;
    bites_ = 0;
    wishes.come_true();
}

void incubator::finish_mini_with_potion() {
    // Logged before finish, which sets all the counters to their highest value.
    utils::logEvent("mini_potion_finish",
                    {{"tasks_done", {{"value", std::to_string(wishes.counted())}, {"kind", "string"}}}});
    data->finished_mini_with_potion = true;
    heal();
    wishes.finish();
}

void incubator::heal() {
    // Shampoo isn't among these, so a pet that is healed keeps its foam.
    for (auto trace : {"measles", "hot", "cold", "cream"}) pet()->wear(trace, 0);
}

void incubator::step() {
    mini* pet = this->pet();
    // With the room being decorated, wishes, shampoo and fading all stand still.
    if (!pet || edit_mode()) return;
    wishes.step();
    if (care.gets == "shampoo") pet->thicken("shampoo", running);
    lose_traces();
    const float height = shadow_place.y - item.layer("inside")->to_local(pet->place_of("root")).y;
    // Full up to a height of 3, gone from 43 on. With the root at -61 the height is -38 + 61 = 23,
    // and the shadow has 1 - 20 / 40 = 0.5.
    if (shadow_) shadow_->alpha = std::clamp(1 - (height - 3) / 40, 0.0f, 1.0f);
}

// What was only carried past a pet that is content leaves nothing on it.
void incubator::lose_traces() {
    constexpr float trace = 0.3f, a_frame = 0.005f;
    if (!pet()->needed_need.empty()) return;
    // A cover of 0.3 or more stays, and so does the one that is being put on right now. Anything
    // thinner goes by 0.005 a frame.
    for (std::string_view cover : covers)
        if (cover != care.gets && pet()->thickest(cover) < trace) pet()->fade(cover, a_frame);
}

}  // namespace nursery
