/*
 * Lets a field work on one particle at a time. First it is settled whether the particle is inside,
 * and the listener hears of its coming or going; then the field's mode ends it, fades it or
 * changes its speed. The particle itself remembers the field it is in, so the field keeps no list.
 */
#include "game/particles/fx_field.hpp"

#include "engine/stage.hpp"
#include "game/frame/heading.hpp"
#include "game/particles/marker.hpp"

void fx_field::act(particle& on, double now, float step) {
    if (!enabled || fxID != on.PType->fxID) return;
    const float dx = on.object->x - x, dy = on.object->y - y, distance = std::hypot(dx, dy);
    const bool inside = size ? std::abs(dx) <= size->x / 2 && std::abs(dy) <= size->y / 2 : distance <= radius;
    if (!inside) {
        // Only the field that the particle remembers reports its leaving.
        if (on.currFXField != uniqueID || !Listener) return;
        on.currFXField = 0;
        Listener(phase::leave, *this, on);
        return;
    }
    // Coming is told only for a particle that was in no field before, which 0 stands for.
    if (Listener && std::exchange(on.currFXField, uniqueID) == 0) Listener(phase::enter, *this, on);
    // The listener may have taken the particle away.
    if (!on.object) return;
    if (mode == 2) on.killTime = now;
    else if (!size) push(on, step, distance);
    else if (mode == 5 && !std::exchange(on.fx_scale_out, true)) on.scaleOutTime = on.fadeOutTime = now;
}

void fx_field::push(particle& on, float step, float distance) {
    constexpr float too_near = 16, softness = 1500;
    // Strongest in the centre and nothing at the rim: with radius 100 and strength 300, a particle
    // 50 away gets 0.5 * 300 / 1500 = 0.1.
    const float dx = x - on.object->x, dy = y - on.object->y, force = (1 - distance / radius) * strength / softness;
    const engine::point way = heading(rotation);
    if (mode == 0 && distance > too_near) {
        on.xSpeed += dx * force, on.ySpeed += dy * force;
    } else if (mode == 1) {
        // Turns both speeds outward and keeps their size but for the bounciness, whatever the
        // distance.
        const engine::point away = heading(heading_of({-dx, -dy}));
        on.xSpeed = away.x * std::abs(on.xSpeed) * on.PType->bounciness;
        on.ySpeed = away.y * std::abs(on.ySpeed) * on.PType->bounciness;
    } else if (mode == 3) {
        // Closes part of the gap to the heading, so the speed bends gradually.
        on.xSpeed += (way.x - on.xSpeed) * force, on.ySpeed += (way.y - on.ySpeed) * force;
    } else if (mode == 4) {
        on.xSpeed = way.x * strength / 1000, on.ySpeed = way.y * strength / 1000;
    }
    // Reckoned from the last place, so this step's move is replaced by one at the new speed and
    // not added to it.
    on.object->x = on.lastX + on.xSpeed * step, on.object->y = on.lastY + on.ySpeed * step;
}

void fx_field::draw(engine::colour in) {
    auto& group = engine::create<engine::group>();
    group.name = name;
    group.x = x, group.y = y, group.rotation = rotation;
    engine::shape* edge = nullptr;
    if (size) edge = &group.add<engine::rounded_rectangle>(size->x, size->y, 0);
    else edge = &group.add<engine::circle>(radius);
    edge->stroke = edge->fill = in;
    edge->fill.a = 0.25f, edge->stroke_width = 2;
    // Only these two modes use the heading.
    if (!size && (mode == 3 || mode == 4)) add_arrow(group, in);
    outline = group;
}
