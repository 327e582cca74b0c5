/*
 * Does an emitter's small chores: finding an attached type by name, keeping up with a followed
 * object and playing the delayed sound.
 */
#include "game/particles/emitter.hpp"

#include <algorithm>

attachment* emitter::attached(std::string_view type) const {
    const auto found = std::ranges::find_if(PTypes, [&](const auto& entry) { return entry->type->name == type; });
    return found == PTypes.end() ? nullptr : found->get();
}

// Goes by way of content coordinates, because the two may have different parents. Does nothing
// once either has left the display.
void emitter::follow() {
    if (!FollowObject || !FollowObject->parent() || !group || !group->parent()) return;
    const engine::point target{FollowObject->x + followXOff, FollowObject->y + followYOff};
    const engine::point place = group->parent()->to_local(FollowObject->parent()->to_content(target));
    group->x = place.x, group->y = place.y;
    if (followRotation) group->rotation = FollowObject->rotation + followRotationOffset;
}

void emitter::play_sound(double now) {
    if (Sound.name.empty() || !sound_waits || now - startTime <= Sound.delay) return;
    // Cleared before playing, so one start sounds once.
    sound_waits = false;
    soundChannel = sounds::play_sound(Sound.name, Sound.how);
}
