// Where particles come from: a named place in the display tree with the types of particles that it emits.
// Particles are drawn beside it, not in it, so it can move or go without taking them along.
#pragma once

#include "game/particles/particle.hpp"

struct attachment {
    std::shared_ptr<particle_type> type;
    double emissionRate = 0;                         // particles per ms
    double delay = 0, duration = 0;                  // ms, from the emitter's start
    double startTime = 0, endTime = 0;               // engine time
    double particlesToEmit = 0;                      // owed
    bool active = false;
};

struct emitter {
    std::string name;
    engine::ref<engine::group> group;                // its place; empty once it has vanished with its parent
    bool loop = false, autoDestroy = false, active = false, oneShot = false;
    double startTime = 0;
    float scale = 1;
    std::vector<std::shared_ptr<attachment>> PTypes; // in the order in which they emit
    engine::callback<void(particle&)> Listener, SpawnListener;

    engine::ref<engine::display_object> FollowObject;
    bool followRotation = false;
    float followRotationOffset = 0, followXOff = 0, followYOff = 0;

    attachment* attached(std::string_view type) const;
    void follow();
};
