/*
 * Makes a particle from an emitter and a type, then carries its place, size, colour and opacity
 * through the steps. `new_particle` draws the random values once and turns delays into points in
 * engine time; the methods then read the type anew at each step and change the particle's own
 * state. None of them removes the object: they end a particle by setting `killTime` to a moment
 * that has come. `move` has to run before `stay_inside`, which puts a bouncing particle back to
 * the place that `move` noted.
 */
#include "game/particles/particle.hpp"

#include "engine/clock.hpp"
#include "engine/display/text.hpp"
#include "engine/stage.hpp"
#include "game/display/image_def.hpp"
#include "game/frame/heading.hpp"
#include "game/frame/sounds.hpp"
#include "game/particles/emitter.hpp"
#include "game/particles/lib_pyrrix.hpp"

namespace {

using engine::point;
using engine::random_float;

constexpr float gone = 0.01f;                        // an opacity or a scale that nobody sees

// `list` must not be empty. Both ends of the range can be drawn, hence the - 1.
template <class List>
const auto& any_of(const List& list) { return list[engine::random_int(0, int(list.size()) - 1)]; }

// A sheet goes before a text, and a text before single pictures. With `frames` the particle shows
// one of them at random and stands still; without, its sequence plays.
engine::display_object& new_object(particle_type& type, engine::group& parent) {
    if (!type.ImageSheet.empty()) {
        const bool still = !type.frames.empty();
        const image_def def{.sprite_data = type.ImageSheet, .image = type.imagePath.front(),
                            .sequence = type.animSequence, .frame = still ? any_of(type.frames) : 0,
                            .no_autoplay = still};
        auto& object = add_image(def, parent, type.sheet);
        // Kept in the type and handed to `add_image` for the next particle.
        if (auto* sprite = dynamic_cast<engine::sprite*>(&object)) type.sheet = sprite->sheet();
        return object;
    }
    if (type.text) {
        const auto [r, g, b] = type.textColor;
        return parent.add<engine::text>(*type.text, engine::text_style{.font = type.font, .size = type.fontSize,
                                                                       .tint = {r / 255, g / 255, b / 255}});
    }
    return parent.add<engine::image>(any_of(type.imagePath), type.imageWidth, type.imageHeight);
}

// Where the next particle starts, seen from its emitter.
point start_place(particle_type& type, float radius, float rotation) {
    // With a step the places follow one another around the range: 90 in 360 gives 0, 90, 180, 270
    // and 0 again. The position is kept in the type, so emitters that share it continue each
    // other's round. A range of 0 must not reach `fmod`, which would give no number.
    const auto next = [&](float range) {
        if (!type.emissionStep || range <= 0) return random_float(0, range);
        return std::exchange(type.lastEmissionStep, std::fmod(type.lastEmissionStep + *type.emissionStep, range));
    };
    const auto at = [](float distance, float degrees) {
        const point way = heading(degrees);
        return point{way.x * distance, way.y * distance};
    };
    switch (type.emissionShape) {
        // A line through the emitter, across its heading: with a radius of 50 it runs from 50 on
        // one side to 50 on the other.
        case 1: return at(radius - next(2 * radius), rotation - 90);
        case 2: return at(radius, next(360) + rotation);
        // Inside the circle. The distance is drawn evenly, so particles lie denser towards the
        // middle.
        case 3: return at(random_float(0, radius), next(360) + rotation);
        default: return {};
    }
}

// Changes the direction and keeps the speed.
void turn(particle& p, float degrees) {
    const float speed = std::hypot(p.xSpeed, p.ySpeed);
    const point way = heading(degrees);
    p.xSpeed = way.x * speed, p.ySpeed = way.y * speed;
}

}  // namespace

// Goes by the object's middle, and by left and right alone: beyond the sides it sounds at a fifth.
float loudness(const engine::display_object& object) {
    const float x = object.content_bounds().centre().x;
    const engine::box screen = engine::screen::play_area();
    return x < screen.x_min || x > screen.x_max ? 0.2f : 1;
}

std::shared_ptr<particle> new_particle(const std::shared_ptr<emitter>& from, const std::shared_ptr<particle_type>& type,
                                       double now) {
    const engine::group* place = from->group.get();
    engine::group* beside = place ? place->parent() : nullptr;
    // Nothing comes from an emitter whose group is gone or has no parent, nor from a type with
    // neither picture nor text, so callers must expect null.
    if (!beside || (type->imagePath.empty() && !type->text)) return nullptr;
    // Particles lie beside the emitter's group, not in it, so they don't follow when it moves.
    engine::group& parent = type->DrawParent ? *type->DrawParent : *beside;
    auto made = std::make_shared<particle>();
    particle& p = *made;
    engine::display_object& object = new_object(*type, parent);
    p.object = object, p.PType = type, p.from = from, p.announced = bool(from->Listener);
    if (auto* picture = dynamic_cast<engine::picture*>(&object)) {
        picture->anchor_x = type->xReference, picture->anchor_y = type->yReference;
        picture->blend = type->blend;
        p.picture = picture;
        p.colour(type->next_colour());
    }
    if (type->spawnToBack) object.to_back();
    object.touchable = type->popsWhenTouched;  // else a finger means what is behind
    if (type->popsWhenTouched) {
        // Holds the particle weakly, so the handler doesn't keep it alive. A kill time of 0 is
        // already past and marks it as due to end.
        object.touch = [born = std::weak_ptr(made)](const engine::touch_event& event) {
            const auto touched = born.lock();
            if (touched && event.phase == engine::touch_phase::began) touched->killTime = 0;
            return true;
        };
    }

    float base = place->rotation;
    point start{place->x, place->y};
    // The point is given within the emitter's group, so the group's place, rotation and scale
    // apply to it; its turn adds to the heading.
    if (from->Shape) {
        const auto [on_shape, turn] = from->Shape->any();
        start = beside->to_local(place->to_content(on_shape)), base += turn;
    }
    const point out = start_place(*type, type->emissionRadius * from->scale, base);
    start.x += out.x, start.y += out.y;
    // Up to here the place is in the coordinates of `beside`; another parent has its own.
    if (&parent != beside) start = parent.to_local(beside->to_content(start));
    object.x = p.lastX = start.x, object.y = p.lastY = start.y;
    // Has to wait until the object is in place, since the loudness depends on where it is.
    if (!type->sounds.empty()) sounds::play_sound(any_of(type->sounds), {.factor = loudness(object)});

    p.alfa = type->alphaStart + random_float() * type->alphaVariation;
    p.scale = type->scaleStart + random_float() * type->scaleVariation;
    p.emitterAlpha = place->alpha, p.emitterScale = from->scale;

    // True faces back to the middle it was thrown from, false away from it. `base` changes too, so
    // the flight follows: one that starts to the right, at heading 90, faces and flies at -90 when
    // true.
    if (type->faceEmitter) {
        base = object.rotation = heading_of(out) - (*type->faceEmitter ? 180 : 0);
    } else {
        object.rotation = type->rotationStart + std::ceil(random_float() * type->rotationVariation) +
                          (type->useEmitterRotation ? base : 0);
    }

    p.startTime = now;
    p.killTime = now + type->lifeTime + std::ceil(random_float() * type->lifeTimeVariation.value_or(0));
    p.fadeOutTime = now + type->fadeOutDelay, p.scaleOutTime = now + type->scaleOutDelay;
    // Without a stop of its own, growth may last the whole life.
    p.scaleInStopTime = p.killTime;
    if (type->scaleInStop) {
        p.scaleInStopTime = now + *type->scaleInStop;
    } else if (type->scaleInVariation.value_or(false) && type->scaleInSpeed != 0) {
        // They grow for the same time and by the same amount, and the largest just reaches
        // `scaleMax`. From 0.5 with a variation of 0.2 to 1.5, at 0.4 a second: (1.5 - 0.7) / 0.4
        // makes 2000 ms, and one born at 0.6 stops at 1.5 - 0.2 + 0.1 = 1.4.
        const float largest = type->scaleStart + type->scaleVariation;
        p.scaleInStopTime = now + (type->scaleMax - largest) / type->scaleInSpeed * 1000;
        p.scaleMax = type->scaleMax - type->scaleVariation + (p.scale - type->scaleStart);
    }

    // A variation of 30 spreads them by up to 15 to either side.
    p.direction_angle = base + (random_float() - 0.5f) * type->directionVariation;
    const point way = heading(p.direction_angle);
    p.xSpeed = way.x * (type->vs + random_float() * type->vv);
    p.ySpeed = way.y * (type->vs + random_float() * type->vv);
    p.weight = type->we * lib_pyrrix::gGravity;
    // Far enough back that an interval below 1000 is over at the first step.
    p.lastRandomMotion = -1000, p.nextRandomDir = p.currRandomDir = p.direction_angle;
    return made;
}

const std::string& particle::emitterName() const { return from->name; }

// `currColor` stays on the scale of 0 to 255 in which `fade` reckons; the tint wants 0 to 1.
void particle::colour(const colour_channels& channels) {
    currColor = channels;
    if (picture) picture->tint = {channels[0] / 255, channels[1] / 255, channels[2] / 255};
}

// Moves by the speed from before this step, then changes the speed for the next. The old place is
// noted first, because the orientation and `stay_inside` need it.
void particle::move(double now, float step) {
    const particle_type& type = *PType;
    engine::display_object& at = *object;
    lastX = at.x, lastY = at.y;
    at.x += step * xSpeed * emitterScale, at.y += step * ySpeed * emitterScale;
    if (type.vc != 0) {
        xSpeed += step * xSpeed * type.vc, ySpeed += step * ySpeed * type.vc;
        if (type.minimumVelocity) {
            const point way = heading(direction_angle);
            const auto hold = [&](float& speed, float part) {
                // Each axis is held by its share of the direction at birth, sign included. With
                // 100 a second at heading 90, an x speed of 0.08 is raised to 0.1 per ms; at
                // heading -90, -0.05 becomes -0.1.
                const float least = part * *type.minimumVelocity / 1000;
                if (least > 0 ? speed < least : least < 0 && speed > least) speed = least;
            };
            hold(xSpeed, way.x), hold(ySpeed, way.y);
        }
    }
    if (type.randomMotionMode != 0) turn_at_random(now);
    ySpeed += step * weight;
    grow(now, step);
    if (!type.autoOrientation) at.rotation += step * type.rc;
    else if (at.x != lastX || at.y != lastY) at.rotation = heading_of({at.x - lastX, at.y - lastY});
}

// Mode 1 jumps to a new direction after each interval. Other modes pick a goal then, and close an
// eighth of the gap at each call: from 0 towards 40 that is 5, then 9.375.
void particle::turn_at_random(double now) {
    const particle_type& type = *PType;
    const bool at_once = type.randomMotionMode == 1;
    if (now - lastRandomMotion > type.randomMotionInterval) {
        lastRandomMotion = now;
        nextRandomDir = (at_once ? nextRandomDir : currRandomDir) + (random_float() - 0.5f) * type.randomMotionAmount;
        if (at_once) turn(*this, nextRandomDir);
    }
    if (at_once) return;
    currRandomDir += (nextRandomDir - currRandomDir) / 8;
    turn(*this, currRandomDir);
}

void particle::grow(double now, float step) {
    const particle_type& type = *PType;
    const bool loops = type.scaleLoop.value_or(false);
    // First `si` works until the stop time, later `so`. With a loop, falling below the start size
    // sets a new delay and so goes back to the first phase; without one, a size that nobody sees
    // ends the particle.
    if (now < scaleOutTime + 100 || type.so == 0) {
        if (now < scaleInStopTime) scale += step * type.si;
    } else {
        scale += step * type.so;
        if (loops && scale < type.scaleStart) scale = type.scaleStart, scaleOutTime = now + type.scaleOutDelay;
        else if (!loops && scale < gone) killTime = now;
    }
    // Its own limit first, then that of the type, where 0 means none.
    if (scaleMax) scale = std::min(scale, *scaleMax);
    if (type.scaleMax > 0) scale = std::min(scale, type.scaleMax);
    object->set_scale(emitterScale * scale);
}

void particle::fade(double now, float step) {
    const particle_type& type = *PType;
    const bool loops = type.fadeLoop.value_or(false);
    if (now < fadeOutTime || type.fo == 0) {
        alfa += step * type.fi;
    } else {
        // The end is judged by `alfa` and not by what is shown, so a transparent emitter doesn't
        // end its particles early.
        alfa += step * type.fo;
        if (loops && alfa < type.alphaStart) alfa = type.alphaStart, fadeOutTime = now + type.fadeOutDelay;
        else if (!loops && alfa < gone) killTime = now;
    }
    alfa = std::min(alfa, type.alphaMax);
    const float shown = emitterAlpha * alfa;
    object->alpha = shown > gone ? shown : 0;
    if (!type.colorChange) return;
    colour_channels changed = currColor;
    // `colorChange` counts per second: -50 over a step of 16 takes 0.8 off a channel.
    for (int i = 0; i < 3; ++i) changed[i] = std::clamp(changed[i] + step * (*type.colorChange)[i] / 1000, 0.f, 255.f);
    colour(changed);
}

void particle::stay_inside(double now, engine::point on_screen, const engine::box& area) {
    const particle_type& type = *PType;
    // A bounce goes before a kill. With a bounciness of 0.5 a speed of 0.2 becomes -0.1, and the
    // particle returns to its place before the step; left outside, it could turn round again at
    // the next one.
    const auto leave = [&](bool bounces, float& speed, float& place, float last) {
        if (bounces) speed *= -type.bounciness, place = last;
        else if (type.killOutsideScreen) killTime = now;
    };
    // The sides go first; one that is also beyond the top or bottom has its y handled in a later
    // step, if it is still out there.
    if (on_screen.x < area.x_min || on_screen.x > area.x_max) leave(type.bounceX, xSpeed, object->x, lastX);
    else if (on_screen.y < area.y_min || on_screen.y > area.y_max) leave(type.bounceY, ySpeed, object->y, lastY);
}
