/*
 * Runs one step of the particle system. `advance` first lets the active emitters release what is
 * due and then moves the particles, so one born in a step also makes its first move in it. `emit`
 * and `place` fill the slots; `move_particles` empties them when a particle's time is over or its
 * object has left the tree.
 */
#include "game/particles/particle_engine.hpp"

#include "engine/guard.hpp"
#include "game/particles/lib_pyrrix.hpp"

particle_engine& particle_engine::only() {
    static particle_engine all;
    return all;
}

void particle_engine::advance(double now, float step) {
    if (updating_ || state != state::running) return;
    // Clears the flag on every way out, an exception included; left set, it would make each later
    // call return at once.
    struct guard {
        bool& flag;
        explicit guard(bool& f) : flag(f) { flag = true; }
        ~guard() { flag = false; }
    } running(updating_);
    for (const auto& from : std::vector(emitters.all()))
        if (from->active) serve(from, now, step);
    move_particles(now, step);
}

void particle_engine::serve(const std::shared_ptr<emitter>& from, double now, float step) {
    if (!from->group) return lib_pyrrix::StopEmitter(from->name);
    from->follow();
    from->play_sound(now);
    for (const auto& entry : std::vector(from->PTypes)) {
        // A burst fires in the step of its start; what flows begins with the step after it.
        const bool due = from->oneShot ? entry->startTime <= now : entry->startTime < now;
        if (entry->active && due) emit(from, *entry, now, step);
    }
    // With no active entry left, as with an empty list, the emitter has run out: it starts again
    // if it loops, otherwise it stops.
    if (!from->active || std::ranges::any_of(from->PTypes, &attachment::active)) return;
    if (from->loop) return lib_pyrrix::StartEmitter(from->name, from->oneShot);
    lib_pyrrix::StopEmitter(from->name);
    if (from->autoDestroy) lib_pyrrix::DeleteEmitter(from->name);
}

// Whole particles are released and the fraction is carried over: at 0.003 per ms, steps of 16 ms
// add 0.048 each, so the first comes in step 21 (1.008) and 0.008 stays. A burst releases a
// second's worth at once.
void particle_engine::emit(const std::shared_ptr<emitter>& from, attachment& entry, double now, float step) {
    if (from->oneShot) entry.particlesToEmit = entry.emissionRate * 1000;
    else entry.particlesToEmit += step * entry.emissionRate;
    constexpr double whole = 1 - 1e-9;               // a rate of 3 a second is a little less than 3 thousandths
    while (entry.active && entry.particlesToEmit >= whole) {
        // Counted down before the birth, so that a null from `new_particle` can't keep the loop
        // going for ever.
        --entry.particlesToEmit;
        auto born = new_particle(from, entry.type, now);
        if (!born) continue;
        place(born);
        tell(&emitter::SpawnListener, *born);
    }
    if (entry.endTime < now || from->oneShot) entry.active = false;
}

void particle_engine::place(std::shared_ptr<particle> born) {
    lowest_free_ = std::min(lowest_free_, slots.size());
    while (lowest_free_ < slots.size() && slots[lowest_free_]) ++lowest_free_;
    if (lowest_free_ == slots.size()) slots.emplace_back();
    slots[lowest_free_] = std::move(born);
}

void particle_engine::remove(std::size_t slot) {
    if (slot >= slots.size() || !slots[slot]) return;
    // The slot is empty before the object leaves the tree, so nothing set off by that can remove
    // the particle twice.
    const auto gone = std::move(slots[slot]);
    lowest_free_ = std::min(lowest_free_, slot);
    if (gone->object) gone->object->remove();
}

void particle_engine::move_particles(double now, float step) {
    const engine::group* group = nullptr;            // of the last particle, which most share
    engine::transform to_screen;
    rendered = 0;
    for (std::size_t slot = 0; slot < slots.size(); ++slot) {
        const auto moving = slots[slot];
        if (!moving) continue;
        particle& p = *moving;
        const auto vanished = [&] { return !p.object || !p.object->parent(); };
        if (vanished()) {
            remove(slot);
            continue;
        }
        ++rendered;
        p.move(now, step);
        p.fade(now, step);
        if (!fields.all().empty()) {
            for (const auto& field : std::vector(fields.all()))
                if (!vanished()) engine::guarded("particle field", [&] { field->act(p, now, step); });
            // If a field took it off the tree, it ends without a call of `Listener`; a slot still
            // filled is emptied in the next step.
            if (vanished()) continue;
        }
        const particle_type& type = *p.PType;
        if (type.killOutsideScreen || type.bounceX || type.bounceY) {
            if (group != p.object->parent()) group = p.object->parent(), to_screen = group->content_transform();
            p.stay_inside(now, to_screen(engine::point{p.object->x, p.object->y}), type.bounds());
        }
        if (p.killTime > now) continue;
        if (p.announced) tell(&emitter::Listener, p);
        // The listener may have removed it already, so the slot is emptied only if it still holds
        // this particle.
        if (slot < slots.size() && slots[slot] == moving) remove(slot);
    }
    while (slots.size() > 1 && !slots.back()) slots.pop_back();
}

// Every listener hears of the particles of all emitters and picks its own.
void particle_engine::tell(engine::callback<void(particle&)> emitter::*listener, particle& about) const {
    for (const auto& one : std::vector(emitters.all()))
        engine::guarded("particle listener", [&] { ((*one).*listener)(about); });
}
