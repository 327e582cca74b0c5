// Rules that move bones after the clips have: reach for a target, follow another bone, line up on a path.
// A rule's mixes stand in the pose, where clips change them; 0 switches it off.
#pragma once

#include <array>
#include <string>
#include <variant>
#include <vector>

namespace skeletal {

class skeleton;

// One or two bones point at a bone.
struct ik_rule {
    bool uniform = false;  // what stretches or shrinks does so in both directions
};

// Bones take over what a target bone does.
struct transform_rule {
    bool local = false;     // compares the bones' own values instead of what is seen
    bool relative = false;  // adds to the pose instead of replacing it
    std::array<float, 7> offset = {};
};

// Bones line up on the path that a slot holds.
struct path_rule {
    enum class spacing_mode { length, fixed, percent };  // length: each bone's own, and the spacing
    enum class rotate_mode { tangent, chain, chain_scale };
    bool percent_position = true;
    spacing_mode spacing = spacing_mode::length;
    rotate_mode rotate = rotate_mode::tangent;
    float rotation = 0;  // added to the path's
};

struct constraint {
    std::string name;
    int order = 0;
    bool needs_skin = false;  // works only while a skin lists it
    std::vector<int> bones;
    int target = 0;           // a bone; for paths a slot
    std::variant<ik_rule, transform_rule, path_rule> rule;
    std::vector<int> followers;  // the bones that have to be placed anew afterwards, parents first
};

// Each answers whether it has moved anything. `values` are the constraint's places in the pose.
bool apply(const ik_rule& rule, const constraint& of, const float* values, skeleton& pose);
bool apply(const transform_rule& rule, const constraint& of, const float* values, skeleton& pose);
bool apply(const path_rule& rule, const constraint& of, const float* values, skeleton& pose);

}  // namespace skeletal
