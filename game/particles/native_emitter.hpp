// An emitter that runs by itself: it throws pictures as its description says, moves and fades them, and goes when its
// time is over and the last one has vanished.
#pragma once

#include "engine/display/picture.hpp"
#include "game/frame/record.hpp"

// The layout that particle designers write. Angles are counter-clockwise from the right, times in seconds, and y
// points up.
struct emitter_description {
    float duration = -1;                             // negative: without end
    float maxParticles = 10;                         // at a time
    float particleLifespan = 1, particleLifespanVariance = 0;
    float sourcePositionx = 0, sourcePositiony = 0, sourcePositionVariancex = 0, sourcePositionVariancey = 0;
    float angle = 0, angleVariance = 0, speed = 0, speedVariance = 0;
    float gravityx = 0, gravityy = 0;
    int emitterType = 0;                             // 1: from `maxRadius` to `minRadius` within its life, at no other speed
    float minRadius = 0, minRadiusVariance = 0, maxRadius = 0, maxRadiusVariance = 0;
    float startParticleSize = 10, startParticleSizeVariance = 0;
    float finishParticleSize = 10, finishParticleSizeVariance = 0;
    float rotationStart = 0, rotationStartVariance = 0, rotationEnd = 0, rotationEndVariance = 0;
    float startColorRed = 1, startColorGreen = 1, startColorBlue = 1, startColorAlpha = 1;
    float finishColorRed = 1, finishColorGreen = 1, finishColorBlue = 1, finishColorAlpha = 1;

    RECORD_FIELDS(duration, maxParticles, particleLifespan, particleLifespanVariance, sourcePositionx, sourcePositiony,
                  sourcePositionVariancex, sourcePositionVariancey, angle, angleVariance, speed, speedVariance, gravityx,
                  gravityy, emitterType, minRadius, minRadiusVariance, maxRadius, maxRadiusVariance, startParticleSize,
                  startParticleSizeVariance, finishParticleSize, finishParticleSizeVariance, rotationStart,
                  rotationStartVariance, rotationEnd, rotationEndVariance, startColorRed, startColorGreen,
                  startColorBlue, startColorAlpha, finishColorRed, finishColorGreen, finishColorBlue, finishColorAlpha);

    void scale(float factor);                        // sizes, distances and speeds
};

class native_emitter : public engine::group {
public:
    native_emitter(const emitter_description& description, std::string picture);

    engine::ref<engine::group> drawn_in;             // its pictures stay there when it moves; empty: they are in it
    bool paused = false;

private:
    struct flake {
        engine::ref<engine::image> picture;
        engine::point speed;
        float age = 0, life = 1;                     // seconds
        float from_size, to_size, from_rotation, to_rotation;
    };
    void advance(float seconds);
    void emit();
    void move(flake& one, float seconds) const;

    emitter_description description_;
    std::string picture_;
    std::vector<flake> flakes_;
    float age_ = 0, owed_ = 1;                       // the first comes at once
};
