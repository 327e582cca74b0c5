// The way to everything skeletal that lies in the resources: atlases, skeletons and clips, each named by the path of
// its file without ".json". An atlas is read once and shared by all who use it.
#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "game/display/drawn_skeleton.hpp"
#include "skeleton/skeleton_json.hpp"

namespace skeleton_files {

// Of a baked table at `module_path`, or of a text atlas at `file_path`, whose pages `load` turns into pictures.
// An atlas that can't be read stops with a `skeletal::error`.
std::shared_ptr<const skeletal::atlas> texture_atlas(const std::string& module_path,
                                                     const skeletal::atlas::image_loader& load = {},
                                                     const std::string& file_path = {});

// One for each baked atlas, shared by all figures that are drawn from it. Lengths in the files are multiplied by `scale`.
std::shared_ptr<skeletal::skeleton_json> reader(const std::string& atlas, float scale = 0.25f);

// The skeleton at `path`, with errors that name its file. Figures of a kind share the reader and each have their data.
std::shared_ptr<skeletal::skeleton_data> read_skeleton(skeletal::skeleton_json& reader, const std::string& path,
                                                       bool lazy = false);

// Has the skeleton read a clip that it lacks from `folder` + its name. At most `store` clips are kept, the latest ones.
// Skeletons of one reader share them: each file is read once. A clip that can't be read is reported, and nothing plays.
void read_clips_from(drawn_skeleton& of, std::shared_ptr<skeletal::skeleton_json> reader, std::string folder,
                     std::size_t store = 5);

}  // namespace skeleton_files
