// What the particles of one kind have in common: their picture, how they start, and how they move, grow and fade.
// Live particles read it in every step, so a changed value acts on them at once.
#pragma once

#include <array>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/display/picture.hpp"
#include "engine/display/sprite.hpp"
#include "game/frame/record.hpp"

using colour_channels = std::array<float, 3>;  // 0 to 255

// Speeds, spins, fades and growth are given per second; headings in degrees, 0 up and 90 right.
struct particle_type {
    std::string name;

    // Its picture: a text, or one of `imagePath`. That of a sheet shows one of `frames`, or plays its sequence.
    std::vector<std::string> imagePath;
    float imageWidth = 16, imageHeight = 16, xReference = 0.5f, yReference = 0.5f;
    std::string ImageSheet, animSequence;            // "images/…/name.json"
    std::vector<int> frames;
    std::optional<std::string> text;
    std::string font;
    float fontSize = 12;
    colour_channels textColor{255, 255, 255};
    std::string blendMode = "normal";
    colour_channels colorStart{255, 255, 255};
    std::optional<colour_channels> colorChange;      // per second
    std::vector<colour_channels> spawnColors;        // one of them for each, at random in place of `colorStart` …
    int spawnColorSteps = 0;                         // … or in turn, blended into each other in so many steps
    bool spawnToBack = false;                        // behind the others in their group

    float velocityStart = 0, velocityVariation = 0;
    float velocityChange = 0;                        // in parts of the speed
    std::optional<float> minimumVelocity;            // it isn't slowed below that along its first heading
    float weight = 0;                                // 1: 980 points per second² downwards
    float directionVariation = 0;
    int randomMotionMode = 0;                        // 0: none, 1: turns at once, other: turns smoothly
    double randomMotionInterval = 0;
    float randomMotionAmount = 0;

    float rotationStart = 0, rotationVariation = 0, rotationChange = 0;
    bool autoOrientation = false;                    // faces the way it moves
    bool useEmitterRotation = true;
    std::optional<bool> faceEmitter;                 // sent, and turned, to its emitter; false: away

    float alphaStart = 1, alphaVariation = 0, alphaMax = 1;
    float fadeInSpeed = 0, fadeOutSpeed = 0;         // the second is negative, or 0: it doesn't fade
    double fadeOutDelay = 0;
    std::optional<bool> fadeLoop;

    float scaleStart = 1, scaleVariation = 0, scaleInSpeed = 0, scaleMax = 0, scaleOutSpeed = 0;
    double scaleOutDelay = 0;
    std::optional<bool> scaleInVariation;            // each keeps its variation at full size
    std::optional<double> scaleInStop;
    std::optional<bool> scaleLoop;

    int emissionShape = 0;                           // 0: point, 1: line, 2: ring, 3: disc
    float emissionRadius = 0;
    std::optional<float> emissionStep;               // placed at even steps (degrees, points) instead of at random
    float lastEmissionStep = 0;

    double lifeTime = 1000;
    std::optional<double> lifeTimeVariation;

    bool killOutsideScreen = true;
    std::optional<std::array<float, 4>> drawArea;    // left, top, right, bottom; absent: the screen
    float drawAreaMargin = 0;                        // around it
    bool bounceX = false, bounceY = false;
    float bounciness = 1;
    int fxID = 0;                                    // only fields of the same number act on it

    std::vector<std::string> sounds;                 // one at random for each
    bool popsWhenTouched = false;

    engine::ref<engine::group> DrawParent;           // they are drawn in it, not beside their emitter

    // Per millisecond, derived by `prepare`.
    float vs = 0, vv = 0, vc = 0, rc = 0, fi = 0, fo = 0, si = 0, so = 0, we = 0;
    engine::blend_mode blend = engine::blend_mode::normal;
    std::shared_ptr<const engine::image_sheet> sheet;  // shared by those that are alive
    int coloured = 0;                                // how many have taken one of `spawnColors`

    RECORD_FIELDS(imagePath, imageWidth, imageHeight, xReference, yReference, ImageSheet, animSequence, frames, text,
                  font, fontSize, textColor, blendMode, colorStart, colorChange, spawnColors, spawnColorSteps,
                  spawnToBack, popsWhenTouched, velocityStart, velocityVariation, velocityChange, minimumVelocity,
                  weight, directionVariation, randomMotionMode, randomMotionInterval, randomMotionAmount, rotationStart,
                  rotationVariation, rotationChange, autoOrientation, useEmitterRotation, faceEmitter, alphaStart,
                  alphaVariation, alphaMax, fadeInSpeed, fadeOutSpeed, fadeOutDelay, fadeLoop, scaleStart,
                  scaleVariation, scaleInSpeed, scaleMax, scaleOutSpeed, scaleOutDelay, scaleInVariation, scaleInStop,
                  scaleLoop, emissionShape, emissionRadius, emissionStep, lastEmissionStep, lifeTime, lifeTimeVariation,
                  killOutsideScreen, drawArea, drawAreaMargin, bounceX, bounceY, bounciness, fxID, sounds);

    void read(engine::json properties);
    bool set(std::string_view property, engine::json value);  // false: it has no such property, or it has no value
    void prepare();
    colour_channels next_colour();
    engine::box bounds() const;                      // where its particles may be, content coordinates
};
