/*
 * Plays the show that the JSON data describe for the pot's potion. The constructor goes through
 * the definition, skips optional parts whose key is absent, and plans the rest with at(), whose
 * timers later start particles, sounds and the steps of props. Their actions keep references into
 * the JSON, so that data must stay loaded while the show runs. effects_ gathers the names of the
 * particle effects, for end() to stop them and for on_destroy to end them.
 */
#include "game/minigames/potion_making/cooking_show.hpp"

#include "engine/files.hpp"
#include "game/frame/dirs_def.hpp"
#include "game/frame/sounds.hpp"
#include "game/items/common/effects.hpp"
#include "game/minigames/potion_making/bottle.hpp"
#include "game/minigames/potion_making/definitions.hpp"
#include "game/minigames/potion_making/foam.hpp"
#include "game/minigames/potion_making/liquid.hpp"
#include "game/minigames/potion_making/pot.hpp"
#include "game/particles/effect.hpp"
#include "game/particles/lib_particles.hpp"
#include "game/particles/lib_pyrrix.hpp"

namespace potion_making {

namespace easings = engine::easings;
using engine::json;

namespace {

const json& shows() { return engine::files::data("data/minigames/chemistry/cooking_shows.json"); }

// The particles of an effect: its name, and which of them.
std::string effect_of(const json& type) { return type.at(0); }
// Counts from 1: ["smoke", 2] means the second type, and ["smoke"] alone the first.
int number_of(const json& type) { return type.size() > 1 ? type.at(1).get<int>() : 1; }

}  // namespace

cooking_show::cooking_show(pot& in) : pot_(in) {
    const json& def = shows().at("shows").at(in.potion.image_name());
    if (def.value("potion_behind", false)) in.layers["back"]->insert(*in.bottles().front());
    in.item("pot_front_front")->visible = def.value("rim", false);
    add_emitters(def.at("emitters"));
    const json& sound = def.at("sound");
    at(sound.value("delay", sound.value("after", 0.)),
       [&sound] { sounds::play_sound(sound.at("name").get<std::string>()); });
    in.emerge(def.value("emerge", 6600.), shows().at("emergence"));

    if (const auto found = def.find("schedule"); found != def.end())
        at(found->value("at", 0.), [this, found] { emit(*found, 0); });
    // A schedule calls end() itself after its last step; "candle_out" calls it at a fixed time.
    if (const auto found = def.find("candle_out"); found != def.end()) at(*found, [this] { end(); });
    if (const auto found = def.find("crossing"); found != def.end())
        let_cross_rim(found->at("type"), found->at("line"));
    if (const auto found = def.find("spin"); found != def.end())
        in.create_transition("pot_potion_spin", in.liquid(), motion(*found));
    if (const auto found = def.find("props"); found != def.end())
        for (const json& prop : *found) add_prop(prop);
    if (const auto found = def.find("foam"); found != def.end()) add_foam(in, *this, *found, shows().at("foam"));
    if (const auto found = def.find("brighten"); found != def.end()) brighten(*found);
    // The effects play in the pot's layers, not in this object, so they are ended by name.
    on_destroy = [this] {
        for (const std::string& effect : effects_) end_effect(effect);
    };
}

void cooking_show::at(double time, std::function<void()> action) {
    // The count gives each timer a name of its own, which keeps the planned steps apart.
    create_timer("step_" + std::to_string(++timers_), time, std::move(action));
}

// ---- particles -----------------------------------------------------------------------------------------------------

void cooking_show::add_emitters(const json& list) {
    for (const json& each : list) {
        // Noted now and not when it starts, so the list also holds effects still to come.
        effects_.push_back(each.at("preset"));
        at(each.value("at", 0.), [this, &each] {
            lib_particles::preset(each.at("preset").get<std::string>(),
                                  {.play = true, .x = each.at("x"), .y = each.at("y"), .group = pot_.layers["middle"],
                                   .data = {{"type", each.value("type", "")}}});
        });
    }
}

// Each step: how long it holds, and a rate for each type.
void cooking_show::emit(const json& schedule, std::size_t step) {
    const json& steps = schedule.at("steps");
    // The last step has been held for its time, so the show is over.
    if (step == steps.size()) return end();
    // Entry 0 is the time, so the rates begin at 1: with two types, [2000, 5, 0] sets the first to
    // 5 and the second to 0, and the next step follows after 2000 ms.
    std::size_t rate = 0;
    for (const json& type : schedule.at("types"))
        lib_particles::change_emission_rate(effect_of(type), number_of(type), steps[step].at(++rate));
    at(steps[step].at(0), [this, &schedule, step] { emit(schedule, step + 1); });
}

void cooking_show::end() {
    for (const std::string& effect : effects_) lib_particles::preset(effect, {.stop = true});
    pot_.end_boiling();
}

// What rises over the rim comes before the pot's wall, behind everything else there.
void cooking_show::let_cross_rim(const json& particles, float line) {
    const std::string type = effect::find(effect_of(particles))->types.at(std::size_t(number_of(particles) - 1)).name;
    engine::events::each_frame(*this, engine::events::moment::enter_frame, [this, type, line] {
        auto& front = *pot_.layers["front"];
        for (int slot = 1; slot <= lib_pyrrix::GetMaxParticles(); ++slot) {
            const auto each = lib_pyrrix::GetParticle(slot);
            // Passes over empty slots, other types, and particles that lie in the front layer
            // already and need no second move.
            if (!each || each->typeName() != type || !each->object || each->object->parent() == &front) continue;
            // y grows downwards: with a line of -50, a particle at -40 is still in the pot and one
            // at -60 has crossed.
            if (pot_.to_local(each->object->to_content({})).y > line) continue;
            front.insert_in_place(*each->object);
            // The line before changes the layer, this one the depth: directly after the wall.
            front.insert_at(*each->object, front.index_of(*pot_.item("pot_front")) + 1);
        }
    });
}

// ---- props ---------------------------------------------------------------------------------------------------------

void cooking_show::add_prop(const json& def) {
    auto picture = def.get<image_def>();
    if (def.contains("sheet")) {
        const std::string sheet = dirs_def::potion_making + def.at("sheet").get<std::string>();
        // The sheet stands still until a step with "play" starts it.
        picture.sprite_data = sheet + ".json", picture.image = sheet + ".png", picture.no_autoplay = true;
    } else {
        picture.image = dirs_def::potion_making + picture.image;
    }
    auto& layer = *pot_.layers[def.at("layer")];
    auto& prop = add_image(picture, layer);
    // Entered among the pot's items, where the "under" of a later step can find it by name.
    pot_.items[def.at("name").get<std::string>()] = prop;
    // The data count from 1, so 1 becomes 0; the number is unsigned and must not be 0.
    if (def.contains("index")) layer.insert_at(prop, def.at("index").get<std::size_t>() - 1);

    for (const json& pulse : def.value("pulses", json::array())) {
        auto how = motion(pulse);
        // Without "dx" the pulse aims at the prop's own x, so it doesn't move sideways.
        how.x = prop.x + pulse.value("dx", 0.f), how.shape = easings::continuous_loop;
        how.iterations = pulse.value("times", 0);
        engine::start_transition(prop, std::move(how));
    }
    if (const auto turn = def.find("turn"); turn != def.end()) {
        auto how = motion(*turn);
        how.iterations = 0;
        engine::start_transition(prop, std::move(how));
    }
    for (const json& step : def.at("steps")) at(step.at("at"), [this, &prop, &step] { act(prop, step); });
}

void cooking_show::act(engine::display_object& prop, const json& step) {
    // This comes before "under", which works in the parent the prop has by then; the item named
    // there has to be in the same layer.
    if (step.contains("layer")) pot_.layers[step.at("layer")]->insert_in_place(prop);
    if (step.contains("under")) prop.parent()->insert(prop, pot_.item(step.at("under").get<std::string>()));
    if (auto* sprite = dynamic_cast<engine::sprite*>(&prop); sprite && step.value("play", false)) sprite->play();
    if (step.value("hide", false)) prop.visible = false;
    // The particles start where the prop is now, before this step's motion carries it on.
    if (const auto found = step.find("particles"); found != step.end()) {
        const std::string effect = found->at("preset");
        effects_.push_back(effect);
        lib_particles::preset(effect, {.play = true, .x = prop.x, .y = prop.y + found->at("y").get<float>(),
                                       .group = pot_.layers[found->at("layer")]});
    }
    engine::start_transition(prop, motion(step));
}

// The liquid and the glow over it grow lighter and darker, in the end a little darker than they were.
void cooking_show::brighten(double stop) {
    constexpr float most = 0.1f;
    constexpr double time = 1333;
    const auto pulse = [&](const std::string& name, engine::picture& picture) {
        picture.effect = engine::effect("filter.brightness");
        picture.effect.set("intensity", -most);
        // Whole loops, one more than fit into stop: 6000 / 1333 gives 4, so there are 5, and the
        // picture ends at -0.1 rather than in mid-swing.
        create_transition(name, picture, {.numbers = {{picture.effect.value("intensity"), most}}, .time = time,
                                          .shape = easings::continuous_loop, .iterations = int(stop / time) + 1});
        // The loop climbs from -0.1 to 0.1 and returns; a quarter of the way in it passes 0, the
        // picture's own brightness.
        transitions[name].advance(time / 4);     // it begins as it is
    };
    pulse("brighten_liquid", pot_.liquid().surface());
    for (const std::string glow : {"pot_shine_1", "pot_shine_2"})
        pulse("brighten_" + glow, *pot_.item<engine::picture>(glow));
}

}  // namespace potion_making
