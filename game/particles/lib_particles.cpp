/*
 * Plays the effects of the data table by name. A call finds the row, works out which instance is
 * meant and from that the emitter's name; then it destroys that emitter, or builds what is lacking
 * and applies the caller's options to it. Emitters and types live in lib_pyrrix and are found by
 * name at each call, so repeated calls reuse them. Where an effect has sparks, splashes or sounds,
 * a listener set at building fires them when a particle ends, and sparks come back through the
 * same entry as an effect of their own.
 */
#include "game/particles/lib_particles.hpp"

#include "engine/clock.hpp"
#include "game/frame/sounds.hpp"
#include "game/frame/utils/debug_log.hpp"
#include "game/particles/effect.hpp"
#include "game/particles/lib_kardon_particles.hpp"
#include "game/particles/lib_pyrrix.hpp"
#include "game/rooms/loudness.hpp"

namespace lib_particles {
namespace {

using engine::json;

constexpr auto tag = "LIB_PARTICLES";

// What keeps several emitters of one effect apart: the number of a hero, a colour, a name.
std::string instance_of(const effect& row, const preset_options& options) {
    if (row.instance == "name") return options.name;
    // An id of 0 counts as 1, as does an option that the caller leaves out further down.
    if (row.instance == "id") return std::to_string(options.id ? options.id : 1);
    return options.data.contains(row.instance) ? utils::as_text(options.data[row.instance]) : "1";
}

// "E_fire_<id>" with "2" gives "E_fire_2". The instance must not contain <id> itself, or the loop
// would not end.
std::string filled(std::string name, const std::string& instance) {
    for (auto at = name.find("<id>"); at != name.npos; at = name.find("<id>")) name.replace(at, 4, instance);
    return name;
}

// What a list has for the first, second … id.
template <class T>
const T* of_id(const std::vector<T>& list, const std::string& instance) {
    // Text that is no number gives 0 and so finds nothing, for the list counts from 1.
    const int number = std::atoi(instance.c_str());
    return number >= 1 && number <= int(list.size()) ? &list[std::size_t(number - 1)] : nullptr;
}

// With its particles and its types, which belong to it alone.
void destroy(const std::string& name) {
    const auto gone = lib_pyrrix::GetEmitter(name);
    if (!gone) return;
    lib_pyrrix::ClearParticles(name);
    // Copied, since the types are deleted after the emitter and their names are needed until then.
    const auto types = gone->PTypes;
    lib_pyrrix::DeleteEmitter(name);
    for (const auto& entry : types) lib_pyrrix::DeleteParticleType(entry->type->name);
}

void destroy(const effect& row, const std::string& instance) {
    // The sparks must name an effect that exists. Their emitter is shared by all instances.
    if (!row.sparks.empty()) destroy(effect::find(row.sparks)->emitter);
    // With `destroys` at 0 only this instance goes. With 3 the ids 1 to 3 go, whichever was asked
    // for.
    if (row.destroys == 0) destroy(filled(row.emitter, instance));
    for (int id = 1; id <= row.destroys; ++id) destroy(filled(row.emitter, std::to_string(id)));
}

// One emitter serves everybody: who asked for it last has it.
bool is_elsewhere(const std::string& name, const engine::group& place) {
    // False as well when there is no such emitter or its place has vanished, so that the remains
    // can still be destroyed.
    const auto found = lib_pyrrix::GetEmitter(name);
    return found && found->group && !found->group->is_inside(place);
}

// Where a particle of the effect ends.
void pop(const effect& row, const particle& ended) {
    const engine::display_object& place = *ended.object;
    const auto size = place.x_scale;
    const float volume = loudness(place.content_bounds(), 400);
    // With pops_once_in at 5, an end among 10 particles sounds and one among 12 does not. It must
    // not be 0.
    if (!row.pop_sounds.empty() && volume > 0 && lib_pyrrix::CountParticles() % row.pops_once_in == 0) {
        const int any = engine::random_int(0, int(row.pop_sounds.size()) - 1);
        sounds::play_sound(row.pop_sounds[std::size_t(any)], {.factor = volume});
    }
    if (!row.splash.empty()) {
        // Drawn in the particle's own parent, so the splash appears where the particle was, in
        // proportion to its size.
        lib_kardon_particles::new_emitter({.file = row.splash, .image = row.splash_image, .parent = place.parent(),
                                           .absolute = true, .x = place.x, .y = place.y, .scale = size * 0.35f});
    }
    if (row.sparks.empty()) return;
    // One sparks emitter serves every end: it is moved here, scaled to the particle and then fired
    // as a burst. It has to be built before the other two calls can find it.
    preset(row.sparks, {.x = place.x, .y = place.y, .group = place.parent()});
    const std::string sparks = effect::find(row.sparks)->emitter;
    lib_pyrrix::SetEmitterScale(sparks, size);
    lib_pyrrix::StartEmitter(sparks, true);
}

// What a caller may choose for a new type.
json properties_of(const effect_type& type, const std::string& instance, const preset_options& options) {
    // Later steps win: the type's properties, then those of the id, then the caller's path and
    // colour.
    json properties = type.properties;
    if (const json* own = of_id(type.by_id, instance)) properties.update(*own);
    if (options.data.contains("path")) properties["imagePath"] = options.data["path"];
    // Only an array is a colour here; another value under that name leaves the type's own colour
    // alone.
    if (const json color = options.data.value("color", json()); color.is_array()) properties["colorStart"] = color;
    return properties;
}

void add_type(const effect_type& type, emitter& to, const std::string& instance, const preset_options& options) {
    const std::string name = filled(type.name, instance);
    // Lets build offer all types again without doubling those that are there.
    if (to.attached(name)) return;
    const json properties = properties_of(type, instance, options);
    // A type that already exists under this name is taken as it is, without the new properties.
    if (!lib_pyrrix::GetParticleType(name)) lib_pyrrix::CreateParticleType(name, properties);
    // The caller's rate comes first, then one among the properties, then that of the type.
    const float rate = options.emission_rate.value_or(properties.value("rate", float(type.rate)));
    lib_pyrrix::AttachParticleType(to.name, name, rate,
                                   options.duration.value_or(type.duration), type.delay);
}

// The caller's colours: a type for each, or one type that takes them in turn.
std::vector<effect_type> types_of(const effect& row, const preset_options& options) {
    std::vector<effect_type> types = row.types;
    // The caller can only ask for fewer types than the row has, not for more.
    types.resize(std::min(types.size(), options.data.value("num_particle_types", types.size())));
    const json colors = options.data.value("colors", json::array());
    if (row.type_for_each_color) {
        types.clear();
        // Without colours there is still one type, in the row's own colour. All are copies of the
        // first type, told apart by _1, _2 and so on.
        for (std::size_t i = 0; i < std::max<std::size_t>(colors.size(), 1); ++i) {
            effect_type type = row.types.front();
            type.name += "_" + std::to_string(i + 1);
            if (i < colors.size()) type.properties["colorStart"] = colors[i].at("colorStart");
            if (i < colors.size() && row.one_shot) type.rate = colors[i].value("num_of_particles", type.rate);
            types.push_back(std::move(type));
        }
    } else if (!colors.empty()) {
        // Every type gets the whole list, so the number of types stays the same.
        json list = json::array();
        for (const json& color : colors) list.push_back(color.at("colorStart"));
        for (effect_type& type : types) type.properties["spawnColors"] = list;
    }
    return types;
}

// Makes the emitter if need be, adds missing types, then lays the caller's wishes over every
// attached type. That order lets the wishes reach old and new types alike.
void build(const effect& row, const std::string& name, const std::string& instance, const preset_options& options) {
    auto built = lib_pyrrix::GetEmitter(name);
    // The place has gone with its parent, so the emitter is cleared away under its name and made
    // afresh.
    if (built && !built->group) {
        utils::print_debug(tag, "ERROR: emitter not valid because you didn't destroy it properly", name);
        destroy(name);
        built = nullptr;
    }
    // Place, rotation and loop are given here only to a new emitter; apply changes them on an old
    // one.
    if (!built) {
        const float* rotation = of_id(row.rotations, instance);
        lib_pyrrix::CreateEmitter(name, {.x = options.x.value_or(0), .y = options.y.value_or(0),
                                         .rotation = rotation ? *rotation : row.rotation,
                                         .loop = row.loop.value_or(options.loop)});
        built = lib_pyrrix::GetEmitter(name);
        // The listener keeps a reference to the row, which holds because effect::find never drops
        // its rows.
        if (!row.sparks.empty() || !row.splash.empty() || !row.pop_sounds.empty())
            lib_pyrrix::SetEmitterListener(name, [&row, name](const particle& ended) {
                // Listeners hear of the particles of all emitters.
                if (ended.emitterName() == name) pop(row, ended);
            });
    }
    // Looks again while types are lacking, for instance after a call that wanted 1 of 3. With a
    // type for each colour it looks every time, as the colours may be new.
    if (row.type_for_each_color || built->PTypes.size() < row.types.size())
        for (const effect_type& type : types_of(row, options)) add_type(type, *built, instance, options);
    const auto palette = row.palettes.find(options.data.value("type", ""));
    for (const auto& entry : built->PTypes) {
        particle_type& type = *entry->type;
        if (palette != row.palettes.end()) type.set("spawnColors", palette->second);  // of those that have some
        if (options.data.contains("images")) type.set("imagePath", options.data["images"]);
        // The first parent given stays.
        if (!type.DrawParent) type.DrawParent = options.draw_parent;
        if (options.emission_radius) type.emissionRadius = *options.emission_radius;
        for (const auto& [property, value] : options.properties.items())
            lib_pyrrix::SetParticleProperty(type.name, property, value);
        // Types attached by an earlier call still have the old duration.
        if (options.duration) entry->duration = *options.duration;
    }
}

// Null when the emitter was never built or its place has vanished, as may happen on a stop.
engine::display_object* apply(const effect& row, const std::string& name, const preset_options& options) {
    const auto found = lib_pyrrix::GetEmitter(name);
    if (!found || !found->group) return nullptr;
    engine::group& place = *found->group;
    if (options.stop && found->active) lib_pyrrix::StopEmitter(name);
    if (options.clear) lib_pyrrix::ClearParticles(name);
    if (options.x) place.x = *options.x;
    if (options.y) place.y = *options.y;
    // The first of these that is given decides; with none of them the place keeps its rotation.
    if (options.override_direction) place.rotation = *options.override_direction;
    else if (options.rotation) place.rotation = *options.rotation;
    else if (row.turns_back) place.rotation = row.rotation;
    if (options.group) options.group->insert(place);
    if (options.target || options.x) {               // at a place of its own it follows nobody any more
        lib_pyrrix::SetEmitterTarget(name, options.target.get(),
                                     {.rotation = options.target_rotation,
                                      .rotation_offset = options.target_rotation_offset,
                                      .x = options.target_offset_x, .y = options.target_offset_y});
    }
    // An emitter that is still running is not started again, but the changes above have reached
    // it. A stop earlier in the same call makes a new start possible.
    if (options.play && !found->active) {
        if (row.loop) found->loop = *row.loop && !options.one_shot;  // a burst is one, also of what else flows on
        lib_pyrrix::StartEmitter(name, row.one_shot.value_or(options.one_shot),
                                 row.continue_particles || options.continue_particles);
    }
    return &place;
}

}  // namespace

engine::display_object* preset(std::string_view name, const preset_options& options) {
    const effect* row = effect::find(name);
    if (!row) {
        utils::print_debug(tag, "no effect", name);
        return nullptr;
    }
    // Each part gets the same options. There is no single emitter to return, hence null.
    for (const std::string& part : row->plays) preset(part, options);
    if (!row->plays.empty()) return nullptr;
    const std::string instance = instance_of(*row, options), emitter = filled(row->emitter, instance);
    if (options.destroy) {
        // With a group, only an emitter inside it goes, so a room that closes does not take one
        // that has since moved to another.
        if (!options.group || !is_elsewhere(emitter, *options.group)) destroy(*row, instance);
        return nullptr;
    }
    // Stopping builds nothing, so an effect that never ran stays unmade.
    if (!options.stop) build(*row, emitter, instance, options);
    return apply(*row, emitter, options);
}

void change_emission_rate(std::string_view name, int n, double rate) {
    const effect* row = effect::find(name);
    const auto emitter = row ? lib_pyrrix::GetEmitter(row->emitter) : nullptr;
    // n counts from 1, and an unknown effect, emitter or n changes nothing. The rate comes per
    // second and is kept per ms: 50 becomes 0.05.
    if (emitter && n >= 1 && n <= int(emitter->PTypes.size()))
        emitter->PTypes[std::size_t(n - 1)]->emissionRate = rate / 1000;
}

}  // namespace lib_particles
