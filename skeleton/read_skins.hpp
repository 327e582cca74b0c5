// Builds skins and their attachments from the published layout. Linked meshes borrow the outline of another mesh,
// perhaps of a skin that is read later: `link` gives it to them once all are there.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "skeleton/skeleton_json.hpp"

namespace skeletal {

class skin_reader {
public:
    skin_reader(const atlas& images, float scale, skeleton_data& into) : images_(images), scale_(scale), into_(into) {}

    void read(const json& record);  // adds the skin to the skeleton
    void link();

private:
    struct linked_mesh {
        std::shared_ptr<attachment> mesh;
        const atlas_region* region;
        int slot;
        std::string skin, parent;
        bool bends_along;
    };

    std::shared_ptr<const attachment> read_attachment(const json& record, const std::string& key, int slot);
    const atlas_region& find_region(const json& record, attachment& made) const;
    void read_region(const json& record, attachment& made) const;
    void read_mesh(const json& record, attachment& made) const;
    outline read_vertices(const json& record, std::size_t count) const;

    const atlas& images_;
    float scale_;
    skeleton_data& into_;
    std::vector<linked_mesh> linked_;
};

}  // namespace skeletal
