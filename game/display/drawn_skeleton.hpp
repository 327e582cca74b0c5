// A skeleton on screen: its pose drawn as a few textured meshes, with a hue or an exposure for each attachment.
// Whoever makes one keeps it by its `shared_ptr` and calls `update` once a frame.
#pragma once

#include <map>
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/display/mesh.hpp"
#include "skeleton/animation_state.hpp"
#include "skeleton/vertex_effect.hpp"

class drawn_skeleton;

// The display of a skeleton; all its meshes lie in it.
class skeleton_group : public engine::group {
public:
    std::weak_ptr<const drawn_skeleton> skeleton;

    const char* kind() const override { return "skeleton"; }
};

class drawn_skeleton : public skeletal::skeleton, public std::enable_shared_from_this<drawn_skeleton> {
public:
    // Drawn in a group of its own, on top of what `parent` holds.
    static std::shared_ptr<drawn_skeleton> make(std::shared_ptr<skeletal::skeleton_data> data, engine::group& parent);

    engine::ref<skeleton_group> group;
    std::shared_ptr<skeletal::animation_state> state;
    int batches = 0;  // meshes of the latest drawing

    // Attachments are known by their own names, not by their slots'. An exposure of 0 is none.
    std::set<std::string, std::less<>> hue_list;
    float hue_angle = 0, hue_intensity = 0.5f;
    std::map<std::string, std::optional<float>, std::less<>> exposure_list;  // in place of the global one
    float global_exposure = 0;
    bool pale = false;  // all that has no effect of its own
    bool premultipliedAlpha = false;
    std::shared_ptr<skeletal::vertex_effect> vertexEffect;
    int light_slot = -1;  // a shine around it: touches go through

    // What it wears: further skins are merged into this one.
    std::shared_ptr<skeletal::skin> combined_skin;
    using skeletal::skeleton::set_skin;
    void set_skin(std::string_view name, bool no_pose = false);  // then takes the setup pose, unless `no_pose`
    void remove_skin(std::string_view name);

    void update(float seconds);                    // all of one frame
    void update_without_transform(float seconds);  // the clips go on, the picture stays
    void updateWorldTransform();                   // the picture follows the pose

    // Places what lies beside the skeleton's layer in the middle of what a slot shows; if it shows nothing, it stays.
    void take_along(engine::display_object& thing, int slot) const;

private:
    explicit drawn_skeleton(std::shared_ptr<skeletal::skeleton_data> data);

    // What one mesh can have only one of.
    struct look {
        const skeletal::atlas_page* page;
        skeletal::colour colour;
        skeletal::blend_mode blend;
        float exposure;
        bool pale, hue, touchable;
        bool operator==(const look&) const = default;
    };
    look look_of(int slot, const skeletal::attachment& shown) const;

    void draw();
    engine::mesh& open_batch(const look& next);
    void batch(engine::mesh& into, int slot, const skeletal::attachment& shown);
    void flush(const look& done);

    struct drawn_mesh {
        engine::ref<engine::mesh> mesh;
        const skeletal::atlas_page* page;
    };
    std::vector<drawn_mesh> meshes_;  // kept from frame to frame
    skeletal::skeleton_clipping clipper_;
};
