/*
 * Fills a flask drop by drop, lets the player carry it, and plays its emptying into the pot.
 * catch_drop() moves the liquid's surface up until the count is full, after which the owner calls
 * let_carry_it(). A drop on the right spot leads to pour(), which tips the flask, and then to
 * drain(), which runs the stream. The table's busy flag is held from the start of pouring to its
 * end, so that nothing else that checks it goes into the pot meanwhile.
 */
#include "game/minigames/potion_making/flask.hpp"

#include "game/frame/dirs_def.hpp"
#include "game/frame/heading.hpp"
#include "game/frame/sounds.hpp"
#include "game/minigames/potion_making/carrying.hpp"
#include "game/minigames/potion_making/pot.hpp"
#include "game/particles/lib_particles.hpp"

namespace potion_making {

namespace easings = engine::easings;

namespace {
constexpr int covered = 3, max_drops = 11;   // drops: the ground, the whole flask
constexpr double pouring = 2700;             // ms
}  // namespace

flask::flask(lab_table& table, const ingredient_look& look) : table_(table), look_(look) {
    for (const char* name : {"back", "fill", "pour", "front"}) add_layer(name);
    furnish(*this, "flask", look.letter);
    fill_ = items["flask_fill"], top_ = items["flask_fill_top"];
    add_group("pour2").rotation = -135;        // level while the flask is tipped
    for (const char* name : {"flask_fill", "flask_pour"}) item<engine::picture>(name)->tint = look.liquid;
    layers["pour"]->visible = false;
}

// ---- filling -------------------------------------------------------------------------------------------------------

float flask::surface() const { return std::min(18.f, fill_->y - fill_->height() / 2); }
bool flask::is_full() const { return num_drops_ == max_drops; }

// The first ones spread over its ground, the others raise what is there. One that falls into a rise isn't counted.
void flask::catch_drop() {
    // The steps below start from the current position and scale, so a rise must have ended before
    // the next is worked out.
    if (is_full() || transitions["rise"].running()) return;
    ++num_drops_;
    top_->visible = true;
    if (num_drops_ <= covered) {
        // Drops 1, 2 and 3 widen the surface to 1/3, 2/3 and 1; the body of the liquid appears
        // when the third has spread.
        const float wide = float(num_drops_) / covered;
        create_transition("rise", *top_, {.x_scale = wide, .y_scale = wide, .time = 150, .shape = easings::out_sine,
                                          .on_complete = [this] { fill_->visible = num_drops_ >= covered; }});
        return;
    }
    // Drops 4 to 11 make eight such steps: the scale goes from 1 to 0.4 and the surface rises by 8
    // × 3.61 = 28.88.
    const float narrower = top_->x_scale - 0.075f;
    create_transition("rise", *top_, {.y = top_->y - 3.61f, .x_scale = narrower, .y_scale = narrower, .time = 80});
    create_transition("fill", *fill_, {.y = fill_->y - 3.7f, .time = 80});
}

// ---- to the pot ----------------------------------------------------------------------------------------------------

void flask::let_carry_it() {
    let_carry(*this, table_.hint, {
        .picked_up = [this] {
            sounds::stop_play_sound(pickup_sound_, "flask_pickup");
            table_.layers["front_desk_layer"]->insert_in_place(*this);
            item("device_shadow")->visible = false;
            hints::bounce(table_.pot());
            // The callback is emptied as it is taken out, so picking the flask up again doesn't
            // repeat what follows the first lifting.
            std::exchange(lifted, {})();
        },
        .taken = [this](bool released) {
            // While the table is busy the flask is refused, even right over the pot.
            if (table_.busy || !is_over_pot(released)) return false;
            pour();
            return true;
        },
        .put_back = [this] { item("device_shadow")->visible = true; },
        .drop_sound = "flask_drop"});
}

// Let go it may also be a little beside it.
bool flask::is_over_pot(bool released) const {
    const auto at = table_.place_of(*this);
    // A band to one side of the pot, cut to a circle of radius 70: (100, -150) is about 17 from
    // the centre and counts, (60, -160) is only 54 away but lies outside the band.
    const bool beside = at.x > 63 && at.x < 106 && distance(at, {114, -160}) < 70;
    return table_.is_at(at, "flask") || (released && (beside || table_.is_on_pot(at)));
}

void flask::pour() {
    table_.busy = true;
    table_.hint.close("flask");
    table_.hint.next();
    sounds::play_sound("flask_use");
    table_.pot().layers["middle"]->insert_in_place(*this);   // behind its front wall
    layers["fill"]->visible = false;
    layers["pour"]->visible = true;
    create_transition("tip", *this, {.x = -52, .y = -100, .rotation = 135, .time = 200, .shape = easings::out_sine,
                                     .on_complete = [this] { drain(); }});
}

void flask::drain() {
    table_.pot().fill(2500, 2);
    auto& pot = *table_.pot().layers["middle"];
    // Worked out after the tipping has ended, since the stream hangs in the pot's layer and
    // wouldn't follow the flask. At full scale, the point 40 above the flask's origin then lies
    // near (-24, -72) in that layer.
    const auto mouth = pot.to_local(to_content({0, -40}));
    lib_particles::preset("potion_pour_particles", {.play = true, .x = mouth.x, .y = mouth.y, .group = pot,
                                                    .data = {{"color", look_.drop}}});
    auto& stream = add_item<engine::image>("stream", pot, dirs_def::potion_making + "flask_particle.png");
    stream.tint = look_.liquid;
    // Anchored at its top, the stream grows downwards from the mouth.
    stream.x = mouth.x, stream.y = mouth.y - 4, stream.anchor_y = 0;
    stream.x_scale = 0.6f, stream.y_scale = 0.1f;
    create_transition("stream", stream, {.y_scale = 2, .time = 200});

    // The liquid slides out; its surface widens towards the belly and narrows in the neck.
    auto &liquid = *item("flask_pour"), &top = *item("flask_pour_top");
    // These run side by side under separate names. Sinking lasts the whole 2700 ms; sliding
    // changes pace at 1600, the second part taking the remaining 1100; widening turns into
    // narrowing at 1030 and is over at 1710.
    create_transition("drain", liquid, {.x = liquid.x + 36, .y = liquid.y - 36, .time = pouring});
    create_transition("sink", top, {.y = 23.5f, .time = pouring});
    create_transition("slide", top, {.x = 8.8f, .time = 1600});
    create_transition("slide_on", top, {.x = 33.8f, .time = pouring - 1600, .delay = 1600});
    create_transition("widen", top, {.x_scale = 1, .time = 1030});
    create_transition("narrow", top, {.x_scale = 0.34f, .y_scale = 0.27f, .time = 680, .delay = 1030});
    create_timer("poured", pouring, [this] {
        destroy_item("stream");
        lib_particles::preset("potion_pour_particles", {.stop = true});
        layers["pour"]->visible = false;
        // The table is released before the flask is handed over, and nothing here uses the flask
        // after that.
        table_.busy = false;
        table_.put_away(*this, "flask");
    });
}

}  // namespace potion_making
