/*
 * Drives the particle engine through functions that look records up by name in the lists of one
 * shared `particle_engine`. Emitters and types are created first, `AttachParticleType` joins them,
 * and `StartEmitter` works out the times for emitting. `Update` then passes the time and the
 * length of the step to `advance`, once a frame after `StartAutoUpdate`. Time comes from `now()`,
 * which stands still while the engine is frozen. A record that leaves its list lives on as long as
 * a particle or a running call holds it.
 */
#include "game/particles/lib_pyrrix.hpp"

#include <iostream>

#include "engine/clock.hpp"
#include "engine/events.hpp"
#include "engine/stage.hpp"
#include "game/particles/marker.hpp"
#include "game/particles/particle_engine.hpp"

namespace lib_pyrrix {
namespace {

// The engine that everything here works on. `all()` called on one of its lists is something else:
// the records in that list.
particle_engine& all() { return particle_engine::only(); }

// Printed whether or not `debug` is set. The views are used up before it returns, so a caller may
// pass a string put together on the spot.
void complain(std::string_view before, std::string_view name = {}, std::string_view after = {}) {
    std::cerr << before << name << after << '\n';
}

// The default `after` closes the quote that `before` opened; messages without a name pass an empty
// one.
void notice(std::string_view before, std::string_view name = {}, std::string_view after = "'") {
    if (debug) std::cerr << "--> Particles." << before << name << after << '\n';
}

// The record of that name; without one the complaint.
template <class T>
std::shared_ptr<T> find(const named_records<T>& in, std::string_view name, std::string_view before,
                        std::string_view after = "'") {
    // The shared pointer keeps the record alive for the caller even if it leaves the list
    // meanwhile, so the lines after a removal may still read its name.
    auto found = in.find(name);
    if (!found) complain(before, name, after);
    return found;
}

// Suspend and resume are passed on as `by_system`, so that `WakeUp` can tell them from a pause
// that the game asked for. An event without a `type` does neither.
void wake_with_game() {
    engine::events::listen(all(), "system", [](const engine::event& system) {
        const std::string type = system.fields.value("type", "");
        if (type == "applicationSuspend") Freeze(true);
        if (type == "applicationResume") WakeUp(true);
    });
}

}  // namespace

// Frozen at 5000 and woken at 8000, with nothing lost before, it reads 5000 all the while; then
// 3000 is lost, and 8000 - 3000 goes on from 5000 without a jump.
double now() {
    const bool runs = all().state == particle_engine::state::running;
    return (runs ? engine::clock::game_ms() : all().frozen_since) - gLostTime;
}

// ---- emitters ----

void CreateEmitter(std::string name, const emitter_place& place) {
    // Checked before the group is created, or a refused call would leave an empty group behind.
    if (all().emitters.find(name))
        return complain("!!! Particles.CreateEmitter(): EMITTER '", name,
                        "' NOT CREATED - (ALREADY EXISTS)! NAME MUST BE UNIQUE.");
    auto& group = engine::create<engine::group>();
    group.name = name;
    group.x = place.x, group.y = place.y, group.rotation = place.rotation;
    auto made = std::make_shared<emitter>(
        emitter{.name = std::move(name), .group = group, .loop = place.loop, .autoDestroy = place.autoDestroy});
    // The arrow is in the group, so it moves, turns and scales with the emitter and goes with it.
    if (place.visible) made->Arrow = add_arrow(group, {gEmitterColorR, gEmitterColorG, gEmitterColorB});
    notice("CreateEmitter(): ADDED EMITTER '", made->name);
    all().emitters.add(std::move(made));
}

// Out of the list first, then emptied. A living particle still holds the record and asks it for
// its name, so the name stays.
void DeleteEmitter(std::string_view name) {
    const auto gone = find(all().emitters, name,
                           "!!! Particles.DeleteEmitter(): COULD NOT DELETE EMITTER '", "' (NOT FOUND)");
    if (!gone) return;
    all().emitters.remove(gone);
    gone->active = false;
    for (const auto& entry : gone->PTypes) entry->active = false;
    gone->PTypes.clear();
    gone->Listener = gone->SpawnListener = nullptr;
    gone->Sound = {};
    if (gone->group) gone->group->remove();
    notice("DeleteEmitter(): DELETED EMITTER '", gone->name);
}

std::shared_ptr<emitter> GetEmitter(std::string_view name) { return all().emitters.find(name); }

// Starting again is allowed and sets the times anew. With a start at 1000, a delay of 200 and a
// duration of 500, a type runs from 1200 to 1700.
void StartEmitter(std::string_view name, bool one_shot, bool keep_owed) {
    if (all().state != particle_engine::state::running)
        return complain("!!! Particles.StartEmitter(): CANNOT START EMITTER WHILE SYSTEM IS FROZEN. RESUME FIRST!");
    const auto started = find(all().emitters, name, "!!! Particles.StartEmitter(): EMITTER '", "' NOT FOUND!");
    if (!started) return;
    started->active = true, started->oneShot = one_shot, started->startTime = now();
    started->sound_waits = true, started->soundChannel = {};
    for (const auto& entry : started->PTypes) {
        entry->startTime = started->startTime + entry->delay, entry->endTime = entry->startTime + entry->duration;
        // What was still due from an earlier run is dropped unless the caller keeps it.
        if (!keep_owed) entry->particlesToEmit = 0;
        entry->active = true;
    }
    notice("StartEmitter(): STARTED EMITTER '", started->name);
    // The step of 0 goes straight to `advance`, because `Update` would make a 1 of it.
    if (one_shot) all().advance(now(), 0);           // it shows in this frame, and costs the others no time
}

// Ends the emission alone; particles in the air live out their time.
void StopEmitter(std::string_view name) {
    const auto stopped = find(all().emitters, name, "!!! Particles.StopEmitter(): EMITTER '", "' NOT FOUND!");
    if (!stopped) return;
    stopped->active = false;
    for (const auto& entry : stopped->PTypes) entry->active = false;
    // The channel is handed over and emptied in one go, so a second stop doesn't reach for it
    // again.
    if (stopped->Sound.auto_stop) engine::audio::stop(std::exchange(stopped->soundChannel, {}));
    notice("StopEmitter(): STOPPED EMITTER '", stopped->name);
}

// An unknown name counts as not active, after the complaint.
bool EmitterIsActive(std::string_view name) {
    const auto found = find(all().emitters, name, "!!! Particles.EmitterIsActive(): COULD NOT FIND EMITTER '");
    return found && found->active;
}

// Particles lie outside the group, so the number is kept beside the group's own scale:
// `new_particle` reads it for radius, size and speed and copies it at birth. The group's scale
// serves the arrow and the emission shape.
void SetEmitterScale(std::string_view name, float scale) {
    const auto scaled = find(all().emitters, name, "!!! Particles.SetEmitterScale(): COULD NOT FIND EMITTER '");
    if (!scaled) return;
    scaled->scale = scale;
    if (scaled->group) scaled->group->set_scale(scale);
}

// 0 for an unknown name, which is also what an emitter scaled to 0 gives.
float GetEmitterScale(std::string_view name) {
    const auto found = find(all().emitters, name, "!!! Particles.GetEmitterScale(): COULD NOT FIND EMITTER '");
    return found ? found->scale : 0;
}

// A null target ends the following, and the turning with it, whatever `place` says.
void SetEmitterTarget(std::string_view name, engine::display_object* target, const target_place& place) {
    const auto follower = find(all().emitters, name, "!!! Particles.FollowTarget(): EMITTER '", "' NOT FOUND.");
    if (!follower) return;
    follower->FollowObject = target;
    follower->followRotation = target && place.rotation;
    follower->followRotationOffset = place.rotation_offset;
    follower->followXOff = place.x, follower->followYOff = place.y;
}

// A new callback takes the place of the old one, and an empty one ends the telling.
void SetEmitterListener(std::string_view name, engine::callback<void(particle&)> killed) {
    if (const auto told = find(all().emitters, name, "!!! Particles.SetEmitterListener(): COULD NOT FIND EMITTER '"))
        told->Listener = std::move(killed);
}

void SetSpawnEmitterListener(std::string_view name, engine::callback<void(particle&)> spawned) {
    if (const auto told = find(all().emitters, name,
                               "!!! Particles.SetSpawnEmitterListener(): COULD NOT FIND EMITTER '"))
        told->SpawnListener = std::move(spawned);
}

// Rates come per second and are kept per millisecond, the unit of engine time: 50 becomes 0.05. A
// type that isn't attached is reported under `debug` alone, unlike an unknown emitter.
void ChangeEmissionRate(std::string_view name, std::string_view type, double per_second) {
    const auto changed = find(all().emitters, name, "!!! Particles.SetEmissionRate(): EMITTER '", "' NOT FOUND.");
    if (!changed) return;
    if (attachment* entry = changed->attached(type)) entry->emissionRate = per_second / 1000;
    else if (debug)
        complain("!!! Particles.SetEmissionRate(): PARTICLE TYPE '", type,
                 "' NOT ATTACHED TO EMITTER '" + changed->name + "'.");
}

// Nothing is played here: `StartEmitter` marks the sound as waiting, and `StopEmitter` reads
// `auto_stop` from what is stored.
void SetEmitterSound(std::string_view name, emitter_sound sound) {
    const auto heard = find(all().emitters, name, "!!! Particles.SetEmitterSound(): COULD NOT FIND EMITTER '",
                            "' OR MISSING SOUND ID.");
    if (!heard) return;
    heard->Sound = std::move(sound);
    notice("SetEmitterSound(): SET SOUND OF EMITTER '", name);
}

// A shape without segments is ignored without a word, and the old one stays.
void DefineEmissionShape(std::string_view name, emission_shape shape, bool show_lines) {
    const auto shaped = find(all().emitters, name,
                             "!!! Particles.AddCustomEmissionShape(): EMITTER '", "' NOT FOUND!");
    if (!shaped || shape.segments.empty()) return;
    // The old shape goes first, because its lines are reached through it and would stay on show
    // once it is overwritten.
    DeleteEmissionShape(name);
    shaped->Shape = std::move(shape);
    if (show_lines && shaped->group) shaped->Shape->draw(*shaped->group);
    notice("AddCustomEmissionShape(): ADDED SHAPE TO EMITTER '", name);
}

// Having no shape is no error, so `DefineEmissionShape` can call this in any case.
void DeleteEmissionShape(std::string_view name) {
    const auto shaped = find(all().emitters, name, "!!! Particles.DeleteEmissionShape(): EMITTER '", "' NOT FOUND!");
    if (!shaped || !shaped->Shape) return;
    if (shaped->Shape->lines) shaped->Shape->lines->remove();
    shaped->Shape.reset();
    notice("DeleteEmissionShape(): DELETED SHAPE OF EMITTER '", name);
}

// Kept for arrows still to come, while those on show are repainted.
void SetEmitterColor(float r, float g, float b) {
    gEmitterColorR = r, gEmitterColorG = g, gEmitterColorB = b;
    for (const auto& one : all().emitters.all())
        if (one->Arrow) one->Arrow->stroke = {r, g, b};
}

// Inactive ones count too unless `active_only` is set.
int CountEmitters(bool active_only) {
    const auto counts = [&](const auto& one) { return one->active || !active_only; };
    return int(std::ranges::count_if(all().emitters.all(), counts));
}

void ListEmitters() {
    std::cerr << all().types.all().size() << " PARTICLE TYPES:\n";
    for (const auto& type : all().types.all()) std::cerr << "  " << type->name << '\n';
    std::cerr << all().emitters.all().size() << " EMITTERS:\n";
    for (const auto& one : all().emitters.all()) {
        std::cerr << "  " << one->name << ':';
        for (const auto& entry : one->PTypes) std::cerr << ' ' << entry->type->name;
        std::cerr << '\n';
    }
}

// ---- types ----

void CreateParticleType(std::string name, const engine::json& properties) {
    if (all().types.find(name))
        return complain("!!! Particles.CreateParticleType(): PARTICLE TYPE '", name,
                        "' NOT CREATED - (ALREADY EXISTS)! NAME MUST BE UNIQUE.");
    // Refused before the record is made, so the name stays free for another try.
    if (!properties.is_object())
        return complain("!!! Particles.CreateParticleType(): '", name,
                        "' NOT CREATED - PLEASE SPECIFY A PROPERTIES TABLE AS PARAMETER!");
    auto type = std::make_shared<particle_type>();
    type->name = std::move(name);
    type->read(properties);
    notice("CreateParticleType(): ADDED PARTICLE TYPE '", type->name);
    all().types.add(std::move(type));
}

// Emitters let go of the type before it leaves the list. `DetachParticleTypes` stops every holder,
// also for its other types, and takes its sound. Living particles hold the type themselves and go
// on with it.
void DeleteParticleType(std::string_view name) {
    const auto gone = find(all().types, name,
                           "!!! Particles.DeleteEmitter(): COULD NOT DELETE PARTICLE TYPE '", "' (NOT FOUND)");
    if (!gone) return;
    // Runs over a copy, so the loop doesn't depend on the list staying as it is during the
    // detaching.
    for (const auto& holder : std::vector(all().emitters.all()))
        if (holder->attached(name)) DetachParticleTypes(holder->name, name);
    all().types.remove(gone);
    notice("DeleteParticleType(): DELETED PARTICLE TYPE '", gone->name);
}

std::shared_ptr<particle_type> GetParticleType(std::string_view name) { return all().types.find(name); }

// This reaches living particles too, since `move`, `grow` and `fade` read the type at each step.
// What `new_particle` worked out at birth, such as speed, weight and life time, stays.
void SetParticleProperty(std::string_view name, std::string_view property, const engine::json& value) {
    const auto type = find(all().types, name, "!!! Particles.SetParticleProperty(): COULD NOT FIND PARTICLE TYPE '");
    if (!type) return;
    if (type->set(property, value)) notice("SetParticleProperty(): CHANGED PARTICLE TYPE '", name);
    else complain("!!! Particles.SetParticleProperty(): YOU TRIED TO SET AN UNKNOWN PROPERTY: \n", property);
}

// A type goes to an emitter once, since later calls find the entry by the type's name. `delay` and
// `duration` become points in time in `StartEmitter`.
void AttachParticleType(std::string_view name, std::string_view type_name, double per_second, double duration,
                        double delay) {
    const auto holder = find(all().emitters, name, "!!! Particles.AddParticleType(): EMITTER '", "' NOT FOUND.");
    if (!holder) return;
    const auto type = find(all().types, type_name, "!!! Particles.AddParticleType(): PARTICLE TYPE '", "' NOT FOUND.");
    if (!type) return;
    if (holder->attached(type_name))
        return complain("!!! Particles.AddParticleType(): PARTICLE TYPE '", type_name,
                        "' ALREADY ATTACHED TO EMITTER '" + holder->name + "'.");
    holder->PTypes.push_back(std::make_shared<attachment>(
        attachment{.type = type, .emissionRate = per_second / 1000, .delay = delay, .duration = duration}));
    notice("AddParticleType(): ATTACHED PARTICLE TYPE '", type_name);
}

// The whole emitter stops even when one type of several goes; the others stay attached for the
// next start.
void DetachParticleTypes(std::string_view name, std::string_view type, bool keep_sound) {
    const auto holder = find(all().emitters, name, "!!! Particles.RemoveParticleType(): EMITTER '", "' NOT FOUND.");
    if (!holder) return;
    // Must come before the sound and the types go: `StopEmitter` reads `Sound.auto_stop` and marks
    // the entries inactive while they are still in the list.
    StopEmitter(holder->name);
    if (!keep_sound) holder->Sound = {};
    std::erase_if(holder->PTypes, [&](const auto& entry) { return type.empty() || entry->type->name == type; });
    notice("RemoveParticleType(): DETACHED PARTICLE TYPES OF EMITTER '", holder->name);
}

// ---- particles ----

void ClearParticles(std::string_view emitter) {
    // Goes by the emitter's name, which a particle can give even after its emitter was deleted.
    // Particles of an earlier emitter with the same name go too.
    for (std::size_t slot = 0; slot < all().slots.size(); ++slot) {
        const auto& found = all().slots[slot];
        if (found && (emitter.empty() || found->emitterName() == emitter)) all().remove(slot);
    }
    // In mid-update the slots are emptied but kept, as the engine may still be going through them.
    // Clearing one emitter keeps them as well, so the other particles hold their numbers.
    if (emitter.empty() && !all().updating()) all().slots.clear();
    notice("ClearParticles(): CLEARED PARTICLES OF EMITTER '", emitter);
}

// Callers count slots from 1, the vector from 0: slot 3 is `slots[2]`.
void DeleteParticle(int slot) { all().remove(std::size_t(slot - 1)); }
int CountParticles() { return all().rendered; }
int GetMaxParticles() { return int(all().slots.size()); }

// Null for a number out of range, and also for a slot that is empty at the moment.
std::shared_ptr<particle> GetParticle(int slot) {
    return slot >= 1 && slot <= GetMaxParticles() ? all().slots[std::size_t(slot - 1)] : nullptr;
}

// ---- fields ----

void CreateFXField(std::string name, fx_field field) {
    if (all().fields.find(name))
        return complain("!!! Particles.CreateFXField(): FX FIELD '", name,
                        "' NOT CREATED - (ALREADY EXISTS)! NAME MUST BE UNIQUE.");
    // `CleanUp` doesn't set the counter back, so a field made later under an old name still gets a
    // new id.
    field.name = std::move(name), field.uniqueID = ++all().last_field;
    if (field.visible) field.draw({gFXFieldColorR, gFXFieldColorG, gFXFieldColorB});
    notice("CreateFXField(): ADDED FX FIELD '", field.name);
    all().fields.add(std::make_shared<fx_field>(std::move(field)));
}

std::shared_ptr<fx_field> GetFXField(std::string_view name) { return all().fields.find(name); }

// A disabled field keeps its place in the list, its listener and its outline.
void EnableFXField(std::string_view name, bool on) {
    if (const auto field = find(all().fields, name,
                                "--> Particles.EnableFXField(): SPECIFIED FX FIELD '", "' DOES NOT EXIST."))
        field->enabled = on;
}

// A field has one listener; a new one replaces it.
void AddFXListener(std::string_view name, decltype(fx_field::Listener) listener) {
    if (const auto field = find(all().fields, name,
                                "--> Particles.AddFXListener(): SPECIFIED FX FIELD '", "' DOES NOT EXIST."))
        field->Listener = std::move(listener);
}

void RemoveFXListener(std::string_view name) {
    if (const auto field = find(all().fields, name,
                                "--> Particles.RemoveFXListener(): SPECIFIED FX FIELD '", "' DOES NOT EXIST."))
        field->Listener = nullptr;
}

void DeleteFXField(std::string_view name) {
    const auto gone = find(all().fields, name,
                           "!!! Particles.DeleteFXField(): COULD NOT DELETE FX FIELD '", "' (NOT FOUND)");
    if (!gone) return;
    gone->enabled = false;                           // it may be acting at this moment
    if (gone->outline) gone->outline->remove();
    all().fields.remove(gone);
    notice("DeleteFXField(): DELETED FX FIELD '", gone->name);
}

// ---- engine ----

void Update() {
    // A listener that calls this in mid-step is turned away, or a step would begin inside another.
    if (all().updating() || all().state != particle_engine::state::running) return;
    const double time = now();
    // Measured from itself, the first update doesn't take all the time so far as one huge step.
    if (gLastTime == 0) gLastTime = time;
    // Milliseconds times `timeScale`: from 1000 to 1016 at 0.5 gives 8.
    const double step = (time - std::exchange(gLastTime, time)) * timeScale;
    // A step of 0, as in the first update, is passed on as 1.
    all().advance(time, step == 0 ? 1 : float(step));
}

// The engine owns the frame call; `StopAutoUpdate` has to name the same owner and moment to end
// it.
void StartAutoUpdate() {
    engine::events::each_frame(all(), engine::events::moment::enter_frame, Update);
    wake_with_game();
}

void StopAutoUpdate() { engine::events::stop_each_frame(all(), engine::events::moment::enter_frame); }

// The first freeze counts: until the engine wakes, another one changes neither its moment nor who
// may end it.
void Freeze(bool by_system) {
    if (all().state != particle_engine::state::running) return;
    all().state = by_system ? particle_engine::state::frozen_by_system : particle_engine::state::frozen_by_call;
    all().frozen_since = engine::clock::game_ms();
    notice("Freeze() - PARTICLE SYSTEM FROZEN.", {}, {});
}

void WakeUp(bool by_system) {
    if (all().state == particle_engine::state::running) return;
    if (by_system && all().state == particle_engine::state::frozen_by_call) return;
    all().state = particle_engine::state::running;
    // Pauses add up: 3000 and later 500 make 3500 that `now()` leaves out.
    gLostTime += engine::clock::game_ms() - all().frozen_since;
    notice("WakeUp() - PARTICLE SYSTEM RESUMED.", {}, {});
}

// Stops the update, so it has to be started again afterwards. The engine ends up running even if
// it was frozen before.
void CleanUp() {
    StopAutoUpdate();
    ClearParticles();
    // The loops run over copies, because each call takes a record out of the list itself. The
    // copied pointers also keep the names alive during the calls.
    for (const auto& field : std::vector(all().fields.all())) DeleteFXField(field->name);
    for (const auto& type : std::vector(all().types.all())) DeleteParticleType(type->name);
    for (const auto& one : std::vector(all().emitters.all())) DeleteEmitter(one->name);
    all().state = particle_engine::state::running, all().rendered = 0;
    // Forgetting the lost time makes `now()` jump, which does no harm here: the particles and
    // emitters with times from before are gone.
    gLostTime = gLastTime = 0;
    notice("CleanUp() - PARTICLE SYSTEM EMPTIED.", {}, {});
}

void EnableDebug(bool on) { debug = on; }

}  // namespace lib_pyrrix
