/*
 * Throws pictures at a steady rate, moves them itself and takes itself off the stage at the end.
 * The frame call leads to `advance`, which emits what is due, moves the flakes and drops those
 * whose picture is gone. `emit` draws a flake's values at random once, and `move` blends from its
 * start to its finish values by the share of its life that has passed. Angles and y are converted
 * from the description's layout to the screen's on the way.
 */
#include "game/particles/native_emitter.hpp"

#include "engine/clock.hpp"
#include "engine/events.hpp"
#include "game/frame/heading.hpp"

namespace {

// 10 with a variance of 2 lies between 8 and 12.
float about(float value, float variance) { return value + engine::random_float(-variance, variance); }

}  // namespace

void emitter_description::scale(float factor) {
    // Variances change with their values, so the spread keeps its proportion. An emitter holds its
    // own copy of the description, so scale before making one.
    for (float* size : {&startParticleSize, &startParticleSizeVariance, &finishParticleSize,
                        &finishParticleSizeVariance, &sourcePositionx, &sourcePositiony, &minRadius, &minRadiusVariance,
                        &maxRadius, &maxRadiusVariance, &sourcePositionVariancex, &sourcePositionVariancey, &speed,
                        &speedVariance})
        *size *= factor;
}

native_emitter::native_emitter(const emitter_description& description, std::string picture)
    : description_(description), picture_(std::move(picture)) {
    engine::events::each_frame(*this, engine::events::moment::motion, [this] {
        // While paused its age stands still too, so the duration isn't used up.
        if (!paused) advance(float(engine::step_ms / 1000));
    });
}

void native_emitter::advance(float seconds) {
    age_ += seconds;
    const bool emits = description_.duration < 0 || age_ <= description_.duration;
    // As many at a time as the description allows, or all of them within a shorter duration.
    const float life = description_.particleLifespan;
    // Ten at a time that live 2 seconds make 5 a second; with a duration of 0.5 they have to come
    // within it, at 20 a second.
    const float span = description_.duration > 0 ? std::min(description_.duration, life) : life;
    if (emits) owed_ += seconds * description_.maxParticles / std::max(span, 0.001f);
    // Counts down even when the emitter is full, so no backlog bursts out later.
    for (; emits && owed_ >= 1; --owed_)
        if (float(flakes_.size()) < description_.maxParticles) emit();
    for (flake& one : flakes_) move(one, seconds);
    std::erase_if(flakes_, [](const flake& one) { return !one.picture; });
    if (!emits && flakes_.empty()) remove();
}

void native_emitter::emit() {
    engine::group& in = drawn_in ? *drawn_in : *this;
    const emitter_description& d = description_;
    // Made 1 by 1, so that the scale set in `move` is the size itself.
    auto& picture = in.add<engine::image>(picture_, 1, 1);
    const engine::point source{about(d.sourcePositionx, d.sourcePositionVariancex),
                               about(-d.sourcePositiony, d.sourcePositionVariancey)};
    // From counter-clockwise from the right to clockwise from up: 0 becomes 90, and 90 becomes 0.
    const engine::point way = heading(90 - about(d.angle, d.angleVariance));
    const bool between_radii = d.emitterType == 1;
    const float radius = between_radii ? about(d.maxRadius, d.maxRadiusVariance) : 0;
    const float distance = between_radii ? about(d.minRadius, d.minRadiusVariance) - radius : 0;
    const float speed = between_radii ? 0 : about(d.speed, d.speedVariance);
    const float life = std::max(about(d.particleLifespan, d.particleLifespanVariance), 0.01f);
    // From radius 100 to 20 in a life of 2 seconds is (20 - 100) / 2 = -40 a second, inwards. The
    // other kind has a distance of 0 and keeps its speed.
    const float pace = speed + distance / life;
    const engine::point start{source.x + way.x * radius, source.y + way.y * radius};
    const engine::point place = drawn_in ? drawn_in->to_local(to_content(start)) : start;
    picture.x = place.x, picture.y = place.y;
    flakes_.push_back({.picture = picture,
                       .speed = {way.x * pace, way.y * pace},
                       .life = life,
                       .from_size = about(d.startParticleSize, d.startParticleSizeVariance),
                       .to_size = about(d.finishParticleSize, d.finishParticleSizeVariance),
                       .from_rotation = about(d.rotationStart, d.rotationStartVariance),
                       .to_rotation = about(d.rotationEnd, d.rotationEndVariance)});
}

void native_emitter::move(flake& one, float seconds) const {
    // The picture may have gone by another way; `advance` drops the flake right after this.
    if (!one.picture) return;
    one.age += seconds;
    if (one.age >= one.life) return one.picture->remove();
    engine::image& picture = *one.picture;
    const float part = one.age / one.life;
    const auto between = [part](float from, float to) { return from + (to - from) * part; };
    // Minus for y, because it points up in the description and down here.
    one.speed.x += description_.gravityx * seconds, one.speed.y -= description_.gravityy * seconds;
    picture.x += one.speed.x * seconds, picture.y += one.speed.y * seconds;
    picture.rotation = between(one.from_rotation, one.to_rotation);
    picture.set_scale(std::max(between(one.from_size, one.to_size), 0.f));
    const emitter_description& d = description_;
    picture.tint = {between(d.startColorRed, d.finishColorRed), between(d.startColorGreen, d.finishColorGreen),
                    between(d.startColorBlue, d.finishColorBlue)};
    picture.alpha = between(d.startColorAlpha, d.finishColorAlpha);
}
