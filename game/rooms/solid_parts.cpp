/*
 * Gathers the boxes of a thing's visible, opaque parts and joins them into one. The walk goes down
 * through groups without a clip size and takes one box from what is left, placed by `at`; a caller
 * can thus ask how things would lie elsewhere, for instance after the turn that turned_to
 * computes.
 */
#include "game/rooms/solid_parts.hpp"

#include "engine/display/picture.hpp"
#include "game/rooms/hero_item.hpp"
#include "game/rooms/unlock_shine.hpp"

using engine::box;
using engine::display_object;

std::vector<box> solid_parts(const display_object& thing, const part_places& at, bool with_heroes) {
    std::vector<box> solid;
    const std::function<void(const display_object&)> add = [&](const display_object& part) {
        // The root is exempt, so a hero who is himself the thing still yields his parts.
        if (!with_heroes && &part != &thing && dynamic_cast<const hero_item*>(&part)) return;
        const bool is_light = dynamic_cast<const unlock_shine*>(&part);
        if (!part.visible || part.alpha < 0.5f || part.name.starts_with("shadow") || is_light) return;
        if (const auto* group = dynamic_cast<const engine::group*>(&part); group && !group->clip_size) {
            for (const auto& child : group->children()) add(*child);
        } else if (const auto* drawn = dynamic_cast<const engine::picture*>(&part);
                   !drawn || drawn->blend == engine::blend_mode::normal) {
            part.add_bounds(solid.emplace_back(engine::nowhere), at(part));
        }
    };
    add(thing);
    // Without this seen_bounds would return engine::nowhere for a thing that shows nothing.
    if (solid.empty()) solid.push_back(thing.content_bounds());
    return solid;
}

box seen_bounds(const display_object& thing, const part_places& at, bool with_heroes) {
    box all = engine::nowhere;
    for (const box& part : solid_parts(thing, at, with_heroes))
        all.include({part.x_min, part.y_min}), all.include({part.x_max, part.y_max});
    return all;
}

engine::transform turned_to(const engine::group& turning, float angle) {
    // Undoing the local transform leaves that of the parent, under which the group is placed anew.
    const engine::transform now = turning.content_transform(), around = now * turning.local_transform().inverse();
    return around * engine::placed(turning.x, turning.y, angle, turning.x_scale, turning.y_scale) * now.inverse();
}
