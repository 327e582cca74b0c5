/*
 * Decides when a pet wishes, what for, and what follows when it gets it. step waits until the
 * place is due, ask picks a kind, and show writes it into the record, changes the pet and hangs up
 * the cloud. come_true counts the wish, clears it through forget and fills the progress cloud, or
 * goes on to finish with the fourth. The places share their turns: a counted wish shown or
 * fulfilled in one restarts the waiting of the others. Counts and the current wish live in the
 * record, the timing and the cloud only in this object.
 */
#include "game/minis/nursery/mini_wishes.hpp"

#include <algorithm>
#include <array>

#include "engine/clock.hpp"
#include "engine/display/picture.hpp"
#include "engine/scenes.hpp"
#include "game/frame/tavrin_settings.hpp"
#include "game/minis/nursery/incubator.hpp"
#include "game/minis/nursery/progress_cloud.hpp"
#include "game/ui/lib_easings.hpp"

namespace nursery {

using engine::easings::in_sine;
using engine::easings::out_sine;

namespace {

// Its cloud's picture, how the pet shows it, and where its fulfilments are counted.
struct wish {
    std::string_view kind;
    const char* cloud;
    // Null leaves the animation alone; for "medical" the illness brings its own.
    const char* family;
    // Null for the two states that are no real wishes: they are neither counted nor drawn by ask,
    // and make nobody wait.
    int minis_data::*count;
};
constexpr std::array kinds{
    wish{"medical", "34", nullptr, &minis_data::medical},
    wish{"beauty", "35", "idle_sad", &minis_data::beauty},
    wish{"food", "18_pets", "hungry_wish", &minis_data::food},
    wish{"toy", "33", "idle_sad", &minis_data::toy},
    wish{"ready_to_hatch", "38", nullptr, nullptr},
    wish{"ready_to_go_in_world", "43", "idle", nullptr},
};

// Gives a pointer into the constant table, good for as long as the program runs. An empty or
// unknown kind gives null, which come_true checks; show relies on a known one.
const wish* find(std::string_view kind) {
    const auto found = std::ranges::find(kinds, kind, &wish::kind);
    return found == kinds.end() ? nullptr : &*found;
}

// What can ail a pet, how it shows, and the coat that the chameleon has then.
struct illness {
    const char *name, *family, *skin;
    int coat;
};
constexpr std::array illnesses{illness{"heating_pad", "sick_cold_idle", "cold", 2},
                               illness{"thermometer", "sick_hot_idle", "hot", 3},
                               illness{"measles", "idle_sad", "measles", 3}};

// "cold_pad" is the second step of a fever and has no row of its own. A pet left at that step
// therefore starts again with "thermometer" on the next visit. A name that isn't in the table also
// leads to a random illness.
const illness& choose_illness(std::string_view known) {  // empty: any
    const std::string_view name = known == "cold_pad" ? "thermometer" : known;
    const auto found = std::ranges::find_if(illnesses, [&](const illness& each) { return each.name == name; });
    return found != illnesses.end() ? *found : illnesses[std::size_t(engine::random_int(0, int(illnesses.size()) - 1))];
}

// An illness shows the thing that cures it.
std::string cloud_picture(const wish& shown, const std::string& medical) {
    const std::string illness = medical.empty() ? "" : "_" + medical;
    return std::string("images/spine/clouds/cloud") + shown.cloud + illness + ".png";
}

constexpr int enough = 4, most_of_a_kind = 2;
constexpr double usual_wait = 15000, wait_beside_one = 30000;  // ms

}  // namespace

int mini_wishes::counted() const {
    const minis_data& data = *place_.data;
    return data.medical + data.beauty + data.food + data.toy;
}

// Needs 4 * 2 = 8, though four wishes are enough to grow up: finish raises each of the four
// counters to 2, so a grown pet is known by the sum.
bool mini_wishes::all_came_true() const { return counted() >= enough * most_of_a_kind; }

// ---- whose turn it is ----

void mini_wishes::wait(double more) { waits_since_ = engine::clock::game_ms() + more; }

void mini_wishes::everybody_waits() {
    for (incubator* other : incubator::all(*place_.item.room_ref)) other->wishes.wait();
}

// A wish left over from the last visit is shown again at once, and so is the cloud of a grown pet;
// otherwise the waiting begins.
void mini_wishes::begin() { place_.data->current_wish.empty() && !all_came_true() ? wait() : ask(); }

void mini_wishes::step() {
    const auto all = incubator::all(*place_.item.room_ref);
    const auto wishing = std::ranges::count_if(all, [](const incubator* other) {
        return other->pet() && !other->pet()->needed_need.empty();  // who has grown up waits for nobody
    });
    // While two or more pets wish, the waiting starts over with each frame, so the full time runs
    // from the moment when fewer do.
    if (wishing > 1) return wait();
    // One wishing neighbour doubles the wait from 15 to 30 seconds.
    const double needed = wishing ? wait_beside_one : usual_wait;
    if (!is_due(needed)) return;
    // Of several at once the one whose last wish is the longest ago.
    if (std::ranges::none_of(all, [&](const incubator* other) {
            // With last wishes at 40000 and 90000 and both due, the second pet holds back and the
            // first asks. Equal times block neither: whichever steps first asks, and show then
            // makes the other wait.
            return other->wishes.last_wish_ < last_wish_ && other->wishes.is_due(needed);
        }))
        ask();
}

// Developers may choose one of the places; then only that one's pet wishes by itself, or obeys them.
bool mini_wishes::is_kept_quiet() const {
    const engine::json selected = engine::scenes::variable("debug_selected_mini");
    return tavrin_settings.debug && selected.is_number() && selected != place_.place;
}

bool mini_wishes::is_due(double wait) const {
    const mini* pet = place_.pet();
    // A pet that sleeps, eats or is patted isn't due, but nothing here resets waits_since_, so the
    // time goes on counting meanwhile.
    return pet && !all_came_true() && !is_kept_quiet() && !pet->has_wish && !pet->is_patted && !pet->is_sleeping() &&
           !pet->mouth_open() && engine::clock::game_ms() - waits_since_ >= wait;
}

// What it wished before goes on; else something that it hasn't had enough of yet, and not the same twice in a row.
void mini_wishes::ask() {
    const minis_data& data = *place_.data;
    std::vector<std::string_view> open;
    for (const wish& each : kinds)
        if (each.count && data.*each.count < most_of_a_kind) open.push_back(each.kind);
    // Comes first, so that even a forced need can't hold back a pet whose four kinds are used up.
    if (open.empty()) return show("ready_to_go_in_world");
    if (!forced_need_.empty()) return show(forced_need_);
    // Passed as a copy, because show takes a view and writes to current_wish itself.
    if (std::ranges::find(open, data.current_wish) != open.end()) return show(std::string(data.current_wish));
    // The last kind is dropped only if another remains. With medical at 2, beauty at 1, food and
    // toy at 0 and beauty wished last, the choice is between food and toy.
    if (open.size() > 1) std::erase(open, data.previous_wish_type);
    show(open[std::size_t(engine::random_int(0, int(open.size()) - 1))]);
}

void mini_wishes::obey_developers() {
    auto content = [this] {                // false: there is nobody, or another one is meant
        if (!place_.pet() || is_kept_quiet()) return false;
        place_.pet()->paws.empty();
        forget();
        place_.heal();
        place_.pet()->set_animation("idle");
        return true;
    };
    engine::events::listen(place_, "debug_force_remove_needs", [this, content](const engine::event&) {
        if (content()) is_counted_ = false;
    });
    engine::events::listen(place_, "debug_force_mini_needs", [this, content](const engine::event& event) {
        if (!content()) return;
        const int need = event.fields.value("type_of_need", -1), ill = event.fields.value("type_of_medical_need", 0);
        // The menu counts from 1, so 3 means kinds.at(2), food. Zero, less or a missing field
        // lifts the force, and a number beyond the table makes at throw.
        forced_need_ = need > 0 ? kinds.at(std::size_t(need - 1)).kind : "";
        if (ill > 0) forced_illness_ = illnesses.at(std::size_t(ill - 1)).name;
        ask();
    });
}

// ---- a wish ----

void mini_wishes::show(std::string_view kind) {
    const wish& shown = *find(kind);
    // One cloud at a time: until forget has let go of the old one, a new wish changes nothing.
    if (cloud_) return;
    if (shown.count) everybody_waits(), last_wish_ = engine::clock::game_ms();
    // An egg has no pet, yet shows its cloud and has its wish stored.
    if (mini* pet = place_.pet()) {
        pet->has_wish = true;
        pet->paws.put_down();
        if (shown.count) need(kind);
        if (shown.family) pet->set_animation(shown.family);
    }
    place_.data->current_wish = place_.data->previous_wish_type = kind;
    place_.store();

    // Built after need has run, since that sets the needed_medical which becomes part of the file
    // name.
    const std::string picture = cloud_picture(shown, place_.pet() ? place_.pet()->needed_medical : "");
    auto& cloud = place_.item.add_item<engine::image>("cloud", *place_.item.layer("inside"), picture, 50.f, 55.f);
    cloud.anchor_y = 1;
    cloud.x = -6, cloud.y = -110;
    if (kind == "ready_to_hatch") cloud.x = -1, cloud.y = -120;
    cloud.set_scale(0.01f);
    place_.item.create_transition("wish", cloud, {.x_scale = 1, .y_scale = 1, .time = 250,
                                                  .shape = lib_easings::myOutBounceSandwich});
    hang(cloud);
}

void mini_wishes::need(std::string_view kind) {
    mini& pet = *place_.pet();
    pet.needed_need = kind;
    if (kind != "medical") return;
    const auto& kept = place_.data->medical_wish_type;
    // A forced illness goes first, then the one in the record, and only then chance. The result
    // refers to the constant table, so overwriting the record in the next statement doesn't touch
    // it.
    const illness& ill = choose_illness(!forced_illness_.empty() ? forced_illness_ : kept ? kept->name : "");
    place_.data->medical_wish_type = {ill.name, ill.family, std::string("_") + ill.skin};
    pet.needed_medical = ill.name;
    pet.wear(ill.skin);
    // Stops the changing before the coat of the illness is set; forget turns it on again.
    pet.coat.keep_changing(false);
    pet.coat.change_to(ill.coat);
    pet.set_animation(ill.family);
}

void mini_wishes::cure_with(const std::string& medicine) {
    // The record must already hold an illness, as need leaves it. The name is changed in both
    // places, so that pet and record agree on the next medicine.
    place_.pet()->needed_medical = place_.data->medical_wish_type->name = medicine;
    place_.store();
    // Without a cloud the cast gives null and there is no picture to change.
    if (auto* cloud = dynamic_cast<engine::image*>(cloud_.get()))
        cloud->set_picture(cloud_picture(*find("medical"), medicine));
}

void mini_wishes::hang(engine::display_object& cloud) {
    cloud_ = cloud;
    cloud.touch = [this](const engine::touch_event& event) { return place_.finger.touch(event); };
    float_up(cloud);
}

void mini_wishes::float_up(engine::display_object& cloud) {
    // Up by 1.5 and down by 1.5, both relative, so the cloud doesn't drift. One round takes
    // between 700 + 150 + 550 = 1400 ms and 900 + 150 + 750 = 1800 ms, then starts the next.
    // Cancelling "wish_up" is what ends the chain.
    place_.item.create_transition(
        "wish_up", cloud, {.y = -1.5f, .time = double(engine::random_int(700, 900)), .shape = in_sine, .relative = true,
                           .on_complete = [this, &cloud] {
                               place_.item.create_transition(
                                   "wish_up", cloud, {.y = 1.5f, .time = double(engine::random_int(550, 750)),
                                                      .delay = 150, .shape = out_sine, .relative = true,
                                                      .on_complete = [this, &cloud] { float_up(cloud); }});
                           }});
}

void mini_wishes::forget() {
    place_.data->current_wish.clear();
    place_.data->medical_wish_type.reset();
    place_.store();
    if (mini* pet = place_.pet()) {
        // Has to look at needed_medical before the next line empties it: just a pet that was ill
        // gets coat 1 and its changing colours back.
        if (!pet->needed_medical.empty()) pet->coat.change_to(1), pet->coat.keep_changing(true);
        pet->needed_need.clear(), pet->needed_medical.clear();
        pet->has_wish = false;
    }
    // cloud_ is emptied at once, so a new cloud can be hung while the old one still shrinks. The
    // pointer kept here serves the fading and the removal at its end.
    engine::display_object* cloud = std::exchange(cloud_, nullptr).get();
    if (!cloud) return;
    cloud->touch = nullptr;
    // Ends the floating, which would otherwise go on starting transitions on a cloud that is about
    // to be removed.
    place_.item.cancel_transition("wish_up");
    place_.puff({cloud->x, cloud->y - 27});
    place_.item.create_transition("wish", *cloud, {.alpha = 0, .x_scale = 0.8f, .y_scale = 0.8f, .time = 250,
                                                   .shape = out_sine, .on_complete = [cloud] { cloud->remove(); }});
}

void mini_wishes::come_true() {
    // Points into the table and not into the record, so it outlives the clearing of current_wish.
    const wish* wished = find(place_.data->current_wish);
    if (!wished || !wished->count) return;
    const int before = counted();
    // Counted before forget, which stores the record and so saves the new number with it.
    if (is_counted_) ++(place_.data.operator*().*wished->count);
    forget();
    everybody_waits();
    // Has to follow everybody_waits, which sets this place's start to now as well. The start lies
    // 2 seconds ahead, so the next wish is due after 17 seconds at the earliest.
    wait(2000);
    if (before + 1 >= enough) finish();
    else fill_cloud(before, before + 1);
}

void mini_wishes::finish() {
    minis_data& data = *place_.data;
    // Taken before the counters are raised, and held to 3 so that there is always a quarter left
    // to fill. After the fourth wish the cloud goes from 3 to 4; a potion after one wish takes it
    // from 1 to 4.
    const int before = std::min(counted(), enough - 1);
    // Before the new current_wish is written, since forget would clear it again.
    forget();
    data.medical = data.beauty = data.food = data.toy = most_of_a_kind;
    data.current_wish = data.previous_wish_type = "ready_to_go_in_world";
    place_.store();
    place_.pet()->has_wish = true;
    filling_ = true;
    fill_cloud(before, enough);
}

void mini_wishes::fill_cloud(int before, int after) {
    auto& cloud = place_.item.add_item<progress_cloud>("progress", *place_.item.layer("front"), place_.place);
    cloud.x = -6, cloud.y = -140;
    // set_out reaches just the cloud that exists when decorating starts or ends, so one made in
    // between must look for itself.
    cloud.visible = !place_.edit_mode();
    // Until this callback runs, is_filling holds after finish; then the filled cloud takes the
    // place of a wish's cloud, floating and open to taps.
    cloud.fill(before, after, [this, &cloud] {
        filling_ = false;
        hang(cloud);
    });
}

}  // namespace nursery
