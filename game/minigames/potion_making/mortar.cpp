/*
 * Runs the mortar's part of the work as a chain of callbacks. The pestle reports its strokes,
 * which turn the ingredient into powder, and when it is let go after the last one it is put away
 * and the mortar itself can be carried. Once the pot takes it, timers run the pouring, and the
 * table's busy flag keeps other products out until that is over. At the end the mortar is put away
 * as well.
 */
#include "game/minigames/potion_making/mortar.hpp"

#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/minigames/potion_making/carrying.hpp"
#include "game/minigames/potion_making/pestle.hpp"
#include "game/minigames/potion_making/pot.hpp"
#include "game/particles/lib_particles.hpp"

namespace potion_making {

namespace easings = engine::easings;

namespace {

// Crushed, it is paler.
engine::json crumbs_of(engine::json colours) {
    // Each part goes halfway to white: 100 becomes 177, and 255 stays. The list is a copy, so
    // look_.puff keeps the full colours for the pouring.
    for (auto& each : colours)
        for (auto& part : each["colorStart"]) part = (part.get<int>() + 255) / 2;
    return colours;
}

}  // namespace

mortar::mortar(lab_table& table) : device(table, 1, {.y_over = -35, .scale_over = 0.75f, .layer = "back",
                                                     .y_inside = -10, .scale_inside = 0.75f}) {
    for (const char* name : {"shadow", "back", "front", "front_pour", "front_particles"}) add_layer(name);
    furnish(*this, "mortar", look_.letter);
    stick_ = add_item<pestle>("stick", *layers["back"], *layers["back"], *layers["front"], table.hint);
    stick_->pummel = [this](int strokes) { pummel(strokes); };
    stick_->finished = [this] {
        // The stick leaves the mortar for the table's layers, so its name moves to the table's
        // items too. The mortar can be carried only when the stick has been lifted out of the way.
        items.erase("stick");
        table_.items["stick"] = stick_;
        table_.put_away(*stick_, "stick", [this] { let_carry_it(); });
    };
    table.hint.show_by("stick", *stick_);
    // This only prepares the effect; pummel() plays it at each stroke.
    lib_particles::preset("pummel_particles", {.y = -20, .group = layers["front"],
                                               .data = {{"colors", crumbs_of(look_.puff)}}});
    on_destroy = [] {
        for (const char* effect : {"pummel_particles", "pummel_pour_particles"}) end_effect(effect);
    };
}

// The pestle opens its own hint once it stands ready.
void mortar::let_in() { stick_->get_ready(); }

// Powder and ingredient cross-fade with the strokes, which run from 1 to 4. After the second both
// are at alpha 0.5, the powder at y -13.5 and the ingredient at -18; after the fourth only the
// powder is left.
void mortar::pummel(int strokes) {
    const float part = float(strokes) / pestle::strokes;
    create_transition("powder", *item("fill_dust"), {.y = -10 - 7 * part, .alpha = part, .time = 200});
    create_transition("ingredient", *ingredient_, {.y = -10 - 4.f * float(strokes), .alpha = 1 - part, .time = 200});
    lib_particles::preset("pummel_particles", {.play = true});
}

void mortar::let_carry_it() {
    table_.hint.open("device_1");
    table_.hint.next();
    let_carry(*this, table_.hint, {
        .picked_up = [this] {
            sounds::stop_play_sound(pickup_sound_, "mortar_pickup");
            table_.layers["front_desk_layer"]->insert_in_place(*this);
            layers["shadow"]->visible = false;
            hints::bounce(table_.pot());
        },
        .taken = [this](bool released) {
            // While it is still being dragged, only the drop point near the pot counts; when it is
            // let go, anywhere on the pot will do. A busy pot refuses it in either case.
            const auto at = table_.place_of(*this);
            if (table_.busy || !(table_.is_at(at, "device_1") || (released && table_.is_on_pot(at)))) return false;
            pour_dust();
            return true;
        },
        .put_back = [this] { layers["shadow"]->visible = true; },
        .drop_sound = "mortar_drop"});
}

// ---- into the pot --------------------------------------------------------------------------------------------------

void mortar::pour_dust() {
    // Set before anything moves and cleared only by "poured", so that no second product gets in
    // between.
    table_.busy = true;
    table_.hint.close("device_1");
    table_.hint.next();
    sounds::play_sound("mortar_use");
    table_.pot().layers["middle"]->insert_in_place(*this);   // behind its front wall
    const float tipped = 135;
    layers["front_particles"]->rotation = -tipped;           // the powder falls straight down
    // Counted from here, the mortar is tipped at 200 ms, the pot fills from 900 to 2400, the
    // stream fades from 2300 to 2600, and at 3300 the mortar is cleared away. These times depend
    // on each other: change one and check the rest.
    create_transition("tip", *this, {.x = -42, .y = -115, .rotation = tipped, .time = 200, .shape = easings::out_sine,
                                     .on_complete = [this] {
        item("fill_dust")->visible = false;
        auto& stream = *item("pour_dust");
        stream.visible = true;
        create_transition("powder", stream, {.alpha = 0, .time = 300, .delay = 2100});
        lib_particles::preset("pummel_pour_particles", {.play = true, .x = -25, .y = 5,
                                                        .group = layers["front_particles"],
                                                        .data = {{"colors", look_.puff}}});
        pummel_pour_emission_change(0);
    }});
    create_timer("fill", 900, [this] { table_.pot().fill(1500, 1); });
    create_timer("poured", 3300, [this] {
        lib_particles::preset("pummel_pour_particles", {.stop = true});
        layers["front_particles"]->visible = false;
        // The pot is free again before the mortar has gone, so the next product needn't wait for
        // that.
        table_.busy = false;
        table_.hint.next();
        table_.put_away(*this, "device_1");
    });
}

// Calls itself through a timer for each step, so the stream swells and then dies down. The rate
// reaches 0 after 2300 ms, which is 2500 ms into the pouring and well before "poured" stops the
// effect.
void mortar::pummel_pour_emission_change(std::size_t step) {
    constexpr std::pair<double, double> steps[] = {{10, 300}, {12, 300}, {14, 300}, {40, 500},   // particles/s, ms
                                                   {20, 300}, {15, 300}, {10, 300}, {0, 300}};
    if (step == std::size(steps)) return;
    // Each entry of the puff has its own emitter, and they are numbered from 1.
    for (int colour = 1; colour <= int(look_.puff.size()); ++colour)
        lib_particles::change_emission_rate("pummel_pour_particles", colour, steps[step].first);
    create_timer("emission", steps[step].second, [this, step] { pummel_pour_emission_change(step + 1); });
}

}  // namespace potion_making
