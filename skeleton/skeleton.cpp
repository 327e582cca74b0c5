/*
 * Holds a figure's pose and works out where its bones are. The pose lives in `values`;
 * `updateWorldTransform` copies it to each active bone's `own`, places the bones from parent to
 * child, lets the constraints change them, and finally applies the figure's own position and
 * scale. `place_bone` and `read_back` are opposites, so a change to how one treats inheritance
 * needs the same change in the other. The skin decides which bones and constraints take part and
 * what the slots show.
 */
#include "skeleton/skeleton.hpp"

#include <algorithm>

namespace skeletal {

namespace {

bool without_scale(inherit how) { return how == inherit::no_scale || how == inherit::no_scale_or_reflection; }

// A parent's stretch without its turn: what lies along its x axis grows like the axis, what lies across it
// like the area, and nothing is mirrored.
transform stretch_of(const transform& parent) {
    float along = length(parent.x_axis);
    // Area divided by length gives the size across: axes (0, 2) and (-3, 0) have area 6, so 2
    // along and 3 across, and the result is (3, 0) and (0, 2). If the x axis has no length, its
    // direction is taken from the y axis, and the small minimum avoids dividing by zero when both
    // are gone.
    float across = along > 0 ? std::abs(parent.determinant()) / along : length(parent.y_axis);
    vec2 axis = along > 0 ? parent.x_axis * (1 / along) : left_of(parent.y_axis) * (-1 / std::max(across, 1e-9f));
    auto stretched = [&](vec2 v) { return axis * (along * dot(axis, v)) + left_of(axis) * (across * cross(axis, v)); };
    return {stretched({1, 0}), stretched({0, 1}), {}};
}

// A bone's axes before its parent adds anything; `rotation` apart, since some bones take it over alone.
transform axes_of(const std::array<float, places>& own, float turn) {
    using enum place::bone;
    // Each shear turns one axis: with a turn of 30 and a `shear_y` of 10, x points to 30 degrees
    // and y to 130. Equal shears keep the axes at a right angle.
    vec2 along = direction(turn + own[shear_x]);
    vec2 across = own[shear_x] == own[shear_y] ? left_of(along) : left_of(direction(turn + own[shear_y]));
    return {along * own[scale_x], across * own[scale_y], {}};
}

// The axes of a bone that points along `way` but keeps its own size.
transform unscaled(vec2 way, const transform& parent, inherit how) {
    float size = length(way);
    // A way of no length has no direction, so the x axis stands in for it.
    way = size > 0 ? way * (1 / size) : vec2{1, 0};
    bool mirror = how == inherit::no_scale && parent.mirrored();
    return {way, mirror ? left_of(way) * -1 : left_of(way), {}};
}

}  // namespace

skeleton::skeleton(std::shared_ptr<skeleton_data> of)
    : data(std::move(of)), values(data->setup), bones(data->bones.size()), slots(data->slots.size()),
      works_(data->constraints.size()) {
    // The slots have no names yet, so this settles which bones and constraints take part; the
    // setup pose then names the attachments, which are looked up in the default skin.
    set_skin(nullptr);
    setToSetupPose();
}

colour skeleton::slot_tint(int slot) const {
    const float* v = &values[data->slot_places(slot)];
    return {v[place::r], v[place::g], v[place::b], v[place::a]};
}

void skeleton::set_skin(std::shared_ptr<const skin> worn) {
    skin_ = std::move(worn);
    for (std::size_t i = 0; i < bones.size(); ++i) bones[i].active = !data->bones[i].needs_skin;
    for (std::size_t i = 0; i < works_.size(); ++i) works_[i] = !data->constraints[i].needs_skin;
    for (const skin* listing : {skin_.get(), data->defaultSkin.get()}) {
        if (!listing) continue;
        // A listed bone wakes its whole line of parents, since it can't be placed without them.
        for (int listed : listing->bones)
            for (int bone = listed; bone >= 0; bone = data->bones[bone].parent) bones[bone].active = true;
        for (int constraint : listing->constraints) works_[constraint] = true;
    }
    // One pass is enough as long as parents stand before their children. A bone that needs no skin
    // still rests when its parent does.
    for (std::size_t i = 0; i < bones.size(); ++i)
        if (int parent = data->bones[i].parent; parent >= 0 && !bones[parent].active) bones[i].active = false;
    for (std::size_t i = 0; i < slots.size(); ++i) find_attachment(static_cast<int>(i));
}

void skeleton::attach(int index, std::string_view name) {
    // The same name leaves the slot alone, bent offsets included. A new skin therefore goes
    // through `find_attachment` directly.
    if (slots[index].name == name) return;
    slots[index].name = name;
    find_attachment(index);
}

void skeleton::find_attachment(int index) {
    slot& at = slots[index];
    std::shared_ptr<const skeletal::attachment> shown;
    for (const skin* in : {skin_.get(), data->defaultSkin.get()}) {
        if (const auto* found = in && !at.name.empty() ? in->find(index, at.name) : nullptr) {
            shown = *found;
            break;
        }
    }
    // Offsets fit the vertices of one outline, so they survive just when the old and the new
    // attachment share it. The old attachment is needed for this, so it is replaced afterwards.
    if (!shown || !at.attachment || shown->outline != at.attachment->outline) at.bent.clear();
    at.attachment = std::move(shown);
}

void skeleton::setToSetupPose() {
    values = data->setup;
    draw_order.resize(slots.size());
    for (std::size_t i = 0; i < slots.size(); ++i) {
        draw_order[i] = static_cast<std::uint16_t>(i);
        attach(static_cast<int>(i), data->slots[i].attachment);
        // `attach` returns early when the name hasn't changed, which would leave old offsets in
        // place.
        slots[i].bent.clear();
    }
}

void skeleton::updateWorldTransform() {
    for (std::size_t i = 0; i < bones.size(); ++i) {
        if (!bones[i].active) continue;
        // Constraints work on this copy, so the pose in `values` stays as it was set and the next
        // update starts from it again.
        std::copy_n(values.begin() + data->bone_places(static_cast<int>(i)), places, bones[i].own.begin());
        place_bone(static_cast<int>(i));
    }
    for (std::size_t i = 0; i < works_.size(); ++i) {
        if (!works_[i]) continue;
        const constraint& next = data->constraints[i];
        const float* settings = &values[data->constraint_places(static_cast<int>(i))];
        // Constraints run in the order of the data, each seeing what earlier ones left. When
        // `apply` returns false, the followers keep their places.
        if (!std::visit([&](const auto& rule) { return apply(rule, next, settings, *this); }, next.rule)) continue;
        for (int bone : next.followers)
            if (bones[bone].active) place_bone(bone);
    }
    // Applied once at the end, so up to here bones and constraints work in the skeleton's own
    // space.
    transform placed{{x_scale, 0}, {0, y_scale}, {x, y}};
    for (bone& each : bones)
        if (each.active) each.world = placed * each.world;
}

const transform& skeleton::parent_of(int index) const {
    static const transform none;
    int parent = data->bones[index].parent;
    return parent < 0 ? none : bones[parent].world;
}

// What a bone's own axes are seen through; not for bones that keep their size.
transform skeleton::frame(int index) const {
    switch (data->bones[index].inherit) {
        case inherit::only_place: return {};
        case inherit::no_rotation_or_reflection: return stretch_of(parent_of(index));
        default: return parent_of(index);
    }
}

void skeleton::place_bone(int index) {
    using enum place::bone;
    bone& at = bones[index];
    const transform& parent = parent_of(index);
    // The rotation goes through the parent as a direction and comes back with length 1, so
    // `axes_of` gets a turn of 0; otherwise the bone would turn twice.
    if (inherit how = data->bones[index].inherit; without_scale(how)) {
        at.world = unscaled(parent.turn(direction(at.own[rotation])), parent, how) * axes_of(at.own, 0);
    } else {
        at.world = frame(index) * axes_of(at.own, at.own[rotation]);
    }
    // The place goes through the whole parent for every kind of inheritance: under a parent scaled
    // by 2, a bone at x = 10 sits 20 away even if it keeps its own size.
    at.world.origin = parent({at.own[x], at.own[y]});
}

void skeleton::read_back(int index) {
    using enum place::bone;
    bone& at = bones[index];
    const transform& parent = parent_of(index);
    inherit how = data->bones[index].inherit;
    transform seen = without_scale(how) ? unscaled(at.world.x_axis, parent, how) : frame(index);
    vec2 origin = parent.inverse(at.world.origin);
    vec2 along = seen.turn_back(at.world.x_axis), across = seen.turn_back(at.world.y_axis);
    float side = cross(along, across) < 0 ? -1 : 1;
    // The order is that of `place::bone`. Mirroring goes into the y scale and all skew into
    // `shear_y`: axes at 30 and -60 degrees give a rotation of 30, a negative y scale and no
    // shear. The numbers may differ from the posed ones yet place the bone the same.
    at.own = {origin.x, origin.y, angle(without_scale(how) ? parent.turn_back(at.world.x_axis) : along),
              length(along), length(across) * side, 0, shorter_way(angle(across * side) - 90 - angle(along))};
}

vec2 skeleton::way_to(int index, vec2 point) const {
    vec2 way = point - bones[index].world.origin;
    if (!without_scale(data->bones[index].inherit)) return frame(index).turn_back(way);
    // Just the direction is turned back. Under a parent scaled by 2, a way of 20 measures 10 for
    // an ordinary bone but stays 20 for one that doesn't take over scale.
    return direction(angle(parent_of(index).turn_back(way))) * length(way);
}

}  // namespace skeletal
