// Where particles come from: a named place in the display tree with the types of particles that it emits.
// Particles are drawn beside it, not in it, so it can move or go without taking them along.
#pragma once

#include "game/frame/sounds.hpp"
#include "game/particles/emission_shape.hpp"
#include "game/particles/particle.hpp"

struct attachment {
    std::shared_ptr<particle_type> type;
    double emissionRate = 0;                         // particles per ms
    double delay = 0, duration = 0;                  // ms, from the emitter's start
    double startTime = 0, endTime = 0;               // engine time
    double particlesToEmit = 0;                      // owed
    bool active = false;
};

struct emitter_sound {
    std::string name;                                // empty: none
    double delay = 0;                                // ms after each start
    bool auto_stop = false;                          // with the emitter
    sounds::play_params how = {};
};

struct emitter {
    std::string name;
    engine::ref<engine::group> group;                // its place; empty once it has vanished with its parent
    bool loop = false, autoDestroy = false, active = false, oneShot = false;
    double startTime = 0;
    float scale = 1;
    std::vector<std::shared_ptr<attachment>> PTypes; // in the order in which they emit
    engine::callback<void(particle&)> Listener, SpawnListener;  // of every emitter's particles
    std::optional<emission_shape> Shape;             // absent: they start in its middle
    engine::ref<engine::shape> Arrow;                // of a visible one

    emitter_sound Sound;
    bool sound_waits = false;                        // since the last start
    engine::play_id soundChannel;

    engine::ref<engine::display_object> FollowObject;
    bool followRotation = false;
    float followRotationOffset = 0, followXOff = 0, followYOff = 0;

    attachment* attached(std::string_view type) const;
    void follow();
    void play_sound(double now);
};
