// What a skeleton is made of: bones, slots, constraints and events, and the skins and clips read so far. Those who wear
// a skin or play a clip hold it too: one that is dropped here meanwhile lives on.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "skeleton/clip.hpp"
#include "skeleton/constraint.hpp"
#include "skeleton/skin.hpp"

namespace skeletal {

// What a bone takes over from its parent, besides its place.
enum class inherit { all, only_place, no_rotation_or_reflection, no_scale, no_scale_or_reflection };

struct bone_data {
    std::string name;
    int parent = -1;  // always before its children
    float length = 0;
    skeletal::inherit inherit = inherit::all;
    bool needs_skin = false;  // works only while a skin lists it
};

enum class blend_mode { normal, additive, multiply, screen };

struct slot_data {
    std::string name;
    int bone = 0;
    std::string attachment;  // shown at rest; empty: none
    blend_mode blend = blend_mode::normal;
};

// Everything that clips can change by degrees stands in one row of numbers, `places` of them for each bone, slot and
// constraint. `setup` is the row at rest; a pose is another row like it.
namespace place {
enum bone { x, y, rotation, scale_x, scale_y, shear_x, shear_y };
enum slot { r, g, b, a, dark_r, dark_g, dark_b };
enum ik { ik_mix, softness, bend, compress, stretch };  // bend: 1 or -1; compress, stretch: 1 or 0
enum transform { rotate_mix, translate_mix, scale_mix, shear_mix };
enum path { path_rotate_mix, path_translate_mix, position, spacing };
}  // namespace place
constexpr int places = 7;

class skeleton_data {
public:
    std::string name;  // where it was read from, for error messages
    float x = 0, y = 0, width = 0, height = 0, fps = 30;

    std::vector<bone_data> bones;
    std::vector<slot_data> slots;  // from back to front
    std::vector<constraint> constraints;  // in the order in which they work
    std::vector<event_data> events;
    std::vector<float> setup;

    std::vector<std::shared_ptr<const skin>> skins;
    std::shared_ptr<const skin> defaultSkin;
    std::vector<std::shared_ptr<const clip>> animations;

    // After a lazy reading: builds the skin of that name and adds it to `skins`; nothing for an unknown name.
    void load_skin(std::string_view name) { if (build_skin) build_skin(*this, name); }
    std::function<void(skeleton_data&, std::string_view name)> build_skin;

    // -1 or null when there is none.
    int findBone(std::string_view name) const;
    int findSlot(std::string_view name) const;
    std::shared_ptr<const skin> findSkin(std::string_view name) const;
    std::shared_ptr<const clip> findAnimation(std::string_view name) const;

    int bone_places(int bone) const { return bone * places; }
    int slot_places(int slot) const { return static_cast<int>(bones.size() + slot) * places; }
    int constraint_places(int index) const { return static_cast<int>(bones.size() + slots.size() + index) * places; }
};

}  // namespace skeletal
