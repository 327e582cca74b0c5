/*
 * Collects three products and then runs the cooking up to the finished bottle. Each fill raises
 * and recolours the liquid; the third sends the pot to the middle, where the lit candle starts the
 * cooking show. The show comes back through emerge() and end_boiling(), and the game learns of the
 * result through two callbacks, first cooked, then landed. The bottle exists from the start,
 * hidden in the pot until it emerges.
 */
#include "game/minigames/potion_making/pot.hpp"

#include "game/frame/sounds.hpp"
#include "game/minigames/potion_making/bottle.hpp"
#include "game/minigames/potion_making/candle.hpp"
#include "game/minigames/potion_making/cooking_show.hpp"
#include "game/minigames/potion_making/definitions.hpp"
#include "game/minigames/potion_making/liquid.hpp"
#include "game/particles/lib_particles.hpp"
#include "game/ui/lib_easings.hpp"

namespace potion_making {

namespace easings = engine::easings;

namespace {
constexpr int products = 3;
constexpr float mouth_x = -22;
constexpr float seen_from_the_side = 37.f / 59;        // round surfaces
}  // namespace

pot::pot(lab_table& table) : potion(def_potions::get(table.recipe.potion)), table_(table) {
    // The order is the depth, from back to front: what is put into "middle" is seen behind the
    // pot's front wall.
    for (const char* name : {"back", "back_pot", "back_middle", "middle", "candle", "middle2", "bubble_front", "front",
                             "front2"})
        add_layer(name);
    furnish(*this, "pot");
    // The layer is squeezed and not the liquid, so the liquid can spin and still look like a level
    // surface. Heights in this layer shrink too: -89.3 is seen at -56.
    layers["back_pot"]->y_scale = seen_from_the_side;
    liquid_ = add_item<potion_making::liquid>("pot_potion", *layers["back_pot"], potion.liquid_picture(),
                                               potion.pot_potion.width);
    liquid_->x = mouth_x, liquid_->y = -30;
    candle_ = add_item<candle>("candle", *layers["candle"]);
    candle_->beckons = [this] { table_.hint.show_tap(*candle_); };

    auto& waiting = add_item<bottle>("finish_potion", *layers["middle"], potion, *layers["back"]);
    waiting.x = mouth_x, waiting.y = -17;
    waiting.set_scale(0.355f);
    bottles_.emplace_back(waiting);
}

// ---- filling -------------------------------------------------------------------------------------------------------

void pot::fill(double time, int device) {
    constexpr float empty = -51, full = -89.3f;
    const auto& looks = potion_making::table("pot_color_steps");
    // Recipes and devices count from 1, the lists from 0. A recipe without an entry gets null,
    // which leaves the liquid in its own colours.
    const auto recipe = std::size_t(table_.recipe.recipe_id - 1);
    liquid_->change_look(recipe < looks.size() ? looks[recipe].at(std::size_t(device - 1)) : engine::json(), time);
    ++poured_;
    // From -51 to -89.3 in three equal steps: about -63.8, -76.5 and -89.3.
    create_transition("fill", *liquid_, {.y = empty + (full - empty) * float(poured_) / products, .time = time,
                                         .on_complete = [this, device] {
        // The mortar's fill ends at 2400 ms of its pouring, but it is lifted away only at 3300.
        // With 1750 ms of delay the pot starts at 4150, when it has gone.
        if (poured_ == products) move_to_middle(device == 1 ? 1750 : 750);   // the mortar still hangs over it
    }});
}

// The bubble first flies over the mouth in front of everything, then goes behind the front wall
// and sinks while the liquid rises, both in 1500 ms. The pot stays busy until the bubble is
// destroyed.
void pot::take_gas(game_object& bubble) {
    table_.busy = true;
    layers["front"]->insert_in_place(bubble);
    items["gas"] = bubble;
    create_transition("gas", bubble, {.x = mouth_x, .y = -82, .x_scale = 0.9f, .y_scale = 0.9f, .time = 300,
                                      .on_complete = [this, &bubble] {
        layers["middle"]->insert(bubble);
        fill(1500, 3);
        create_transition("gas", bubble, {.y = -32, .x_scale = 0.7f, .y_scale = 0.7f, .time = 1500,
                                          .shape = easings::in_sine, .on_complete = [this] {
            destroy_item("gas");
            table_.busy = false;
        }});
    }});
}

void pot::move_to_middle(double delay) {
    create_transition("move", *this, {.x = 50, .time = 1200, .delay = delay, .shape = easings::in_out_sine,
                                      .on_start = [] { sounds::play_sound("pot_move"); },
                                      .on_complete = [this] {
        // The table's steps are over. The candle can still beckon, since show_tap() works after
        // the end.
        table_.hint.end();
        candle_->wait_for_light([this] { select_potion(); });
    }});
}

// ---- cooking -------------------------------------------------------------------------------------------------------

void pot::select_potion() {
    liquid_->change_look({}, 2500);          // the potion's own
    // It turns until end_cooking() cancels it by this name.
    create_transition("pot_potion_spin", *liquid_, {.rotation = -360, .time = 10000, .iterations = 0});
    create_timer("cook", 100, [this] {
        play_sound("pot_boiling", {.loops = -1});
        add_item<cooking_show>("show", *this, *this);
    });
}

void pot::end_boiling() {
    candle_->put_out();
    cancel_sound();
}

// `delay` is the moment when the potion becomes the player's, and the steps count from there. It
// should be at least 1200, as the sound comes that much earlier.
void pot::emerge(double delay, const engine::json& steps) {
    create_timer("delay_potion_sound", delay - 1200, [] { sounds::play_sound("potion_out"); });
    create_timer("delay_database_entry", delay, [this] { cooked(); });
    create_transition("sink", *liquid_, {.y = liquid_->y + 40, .time = 1000 + delay, .shape = easings::in_sine});
    // Here and in end_cooking() this name means the bottle and hides the member with the
    // definition.
    auto& potion = *bottles_.front();
    int number = 0;
    double end = 0;
    for (const auto& step : steps) {
        auto how = motion(step);
        how.delay += delay;
        if (const std::string sound = step.value("lands", ""); !sound.empty())
            how.shape = lib_easings::with_landings([sound](int) { return sounds::play_sound(sound), true; },
                                                   std::move(how.shape));
        // Steps may overlap, so the latest end counts: with a delay of 3000, a step that waits 500
        // and takes 800 ends at 4300.
        end = std::max(end, how.delay + how.time);
        create_transition("emerge_potion_" + std::to_string(++number), potion, std::move(how));
    }
    create_timer("end_cooking", end, [this] { end_cooking(); });
}

void pot::end_cooking() {
    cancel_transition("pot_potion_spin");
    item("pot_front_front")->visible = false;
    auto& potion = *bottles_.front();
    layers["front"]->insert(potion);
    potion.shine();
    // Repeats every 4 seconds until the game cancels "hint" when the player leaves.
    create_timer("hint", 4000, [this, &potion] {
        hints::bounce(*potion.item("potion"));
        table_.hint.show_tap(potion);
    }, 0);
    // It comes last, because the game then sets the bottle's touch and may show its offer at once.
    landed();
}

// The second bottle starts exactly over the first and then they part, ending 90 apart. It copies
// the first one's touch, so it must not be made before the game has set that in its landed
// callback.
void pot::give_second_potion() {
    auto& first = *bottles_.front();
    auto& second = add_item<bottle>("finish_potion_2", *layers["front"], potion, *layers["back"]);
    second.x = first.x, second.y = first.y;
    second.set_scale(first.x_scale);
    second.touch = first.touch;
    bottles_.emplace_back(second);
    create_timer("part", 300, [this, &first, &second] {
        second.shine();
        lib_particles::preset("potion_dust_particles", {.play = true, .x = first.x, .y = 26,
                                                        .group = layers["front2"]});
        create_transition("first_aside", first, {.x = first.x - 65, .time = 500, .shape = easings::out_sine});
        create_transition("second_aside", second, {.x = second.x + 25, .time = 500, .shape = easings::out_sine});
    });
}

}  // namespace potion_making
