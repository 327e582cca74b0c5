// One live particle: an object of the display tree and what moves it. Game code may read it, let it end sooner
// (`killTime`, `fadeOutTime`, `scaleOutTime`) and move its object into another group, where it goes on moving.
#pragma once

#include "game/particles/particle_type.hpp"

struct emitter;

// Times are engine time in ms, speeds points per ms.
struct particle {
    engine::ref<engine::display_object> object;
    engine::ref<engine::picture> picture;            // the same, when it takes a colour
    std::shared_ptr<particle_type> PType;
    std::shared_ptr<emitter> from;
    bool announced = false;                          // when it ends: its emitter had a listener when it was born

    float xSpeed = 0, ySpeed = 0, weight = 0, direction_angle = 0;
    float lastX = 0, lastY = 0;
    float alfa = 1, scale = 1, emitterAlpha = 1, emitterScale = 1;
    std::optional<float> scaleMax;
    colour_channels currColor{};
    double startTime = 0, killTime = 0, fadeOutTime = 0, scaleOutTime = 0, scaleInStopTime = 0;

    int currFXField = 0;                             // the field that it was last found inside; 0: none
    bool fx_scale_out = false;
    double lastRandomMotion = 0;
    float nextRandomDir = 0, currRandomDir = 0;

    const std::string& typeName() const { return PType->name; }
    const std::string& emitterName() const;

    void colour(const colour_channels& channels);
    void move(double now, float step);
    void fade(double now, float step);
    void stay_inside(double now, engine::point on_screen, const engine::box& area);

private:
    void turn_at_random(double now);
    void grow(double now, float step);
};

// The particle that `from` emits now, in its place on the tree; null when the emitter is in no group.
std::shared_ptr<particle> new_particle(const std::shared_ptr<emitter>& from, const std::shared_ptr<particle_type>& type,
                                       double now);

float loudness(const engine::display_object& object);  // a sound beside the screen is faint
