// One figure: a pose of its skeleton data, dressed in a skin. Clips and the game write its values,
// `updateWorldTransform` turns them into places on the screen.
#pragma once

#include <array>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "skeleton/skeleton_data.hpp"

namespace skeletal {

class skeleton {
public:
    struct bone {
        std::array<float, places> own;  // the pose's values as constraints have left them
        transform world;                // after `updateWorldTransform`: where the figure is drawn
        bool active = true;
    };
    struct slot {
        std::string name;                                       // what it is asked to show; empty: nothing
        std::shared_ptr<const skeletal::attachment> attachment; // what its skins have under that name
        std::vector<vec2> bent;                                 // offsets of the attachment's outline; empty: none
    };

    explicit skeleton(std::shared_ptr<skeleton_data> data);

    const std::shared_ptr<skeleton_data> data;
    std::vector<float> values;  // the pose: a row like `data->setup`
    std::vector<bone> bones;
    std::vector<slot> slots;
    std::vector<std::uint16_t> draw_order;  // slots from back to front

    float x = 0, y = 0, x_scale = 1, y_scale = 1;  // outside of all bones: mirrors and sizes the whole figure
    colour tint;

    float& value(int bone, place::bone what) { return values[data->bone_places(bone) + what]; }
    float& value(int slot, place::slot what) { return values[data->slot_places(slot) + what]; }
    colour slot_tint(int slot) const;

    // Slots look for their attachment in the skin, then in the default skin. A skin that was changed is set again.
    void set_skin(std::shared_ptr<const skin> worn);
    const std::shared_ptr<const skin>& worn() const { return skin_; }
    void attach(int slot, std::string_view name);

    void setToSetupPose();
    void updateWorldTransform();

    // Calls `put(index, place)` for every vertex of what the slot shows.
    template <class Put>
    void place_vertices(int slot, const attachment& shown, Put&& put) const;

    // For constraints: places a bone in its parent by its `own` values, and the other way round.
    void place_bone(int bone);
    void read_back(int bone);
    // The way from a bone to a point, as the bone's own values measure it.
    vec2 way_to(int bone, vec2 point) const;

private:
    const transform& parent_of(int bone) const;
    transform frame(int bone) const;
    void find_attachment(int slot);

    std::shared_ptr<const skin> skin_;
    std::vector<bool> works_;  // for each constraint
};

template <class Put>
void skeleton::place_vertices(int index, const attachment& shown, Put&& put) const {
    const outline& shape = *shown.outline;
    const std::vector<vec2>& bent = slots[index].bent;
    if (!shape.weighted()) {
        const transform& world = bones[data->slots[index].bone].world;
        for (std::size_t i = 0; i < shape.points.size(); ++i)
            put(i, world(bent.empty() ? shape.points[i] : shape.points[i] + bent[i]));
        return;
    }
    std::size_t next = 0;
    for (std::size_t i = 0; i < shape.bones.size(); ++i) {
        vec2 sum;
        for (int n = shape.bones[i]; n > 0; --n, ++next) {
            const influence& part = shape.influences[next];
            sum += bones[part.bone].world(bent.empty() ? part.place : part.place + bent[next]) * part.weight;
        }
        put(i, sum);
    }
}

}  // namespace skeletal
