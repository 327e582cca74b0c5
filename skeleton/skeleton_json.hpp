// Reads skeletons and clips in the published 3.8 JSON layout, with attachments drawn from one atlas.
// A skeleton read lazily builds its skins when they are first asked for; clips can be added one by one.
#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "skeleton/atlas.hpp"
#include "skeleton/error.hpp"
#include "skeleton/skeleton_data.hpp"

namespace skeletal {

// Held by `std::make_shared`: skeletons read lazily keep their reader.
class skeleton_json : public std::enable_shared_from_this<skeleton_json> {
public:
    explicit skeleton_json(std::shared_ptr<const skeletal::atlas> atlas) : atlas(std::move(atlas)) {}

    std::shared_ptr<const skeletal::atlas> atlas;
    float scale = 1;  // of lengths and places; also of what is read into a skeleton later

    // By their files, for whoever shares them among skeletons of one kind.
    std::map<std::string, std::shared_ptr<const clip>, std::less<>> clips;

    // The record, or its JSON text. What can't be read stops with a `skeletal::error`.
    std::shared_ptr<skeleton_data> readSkeletonData(std::shared_ptr<const json> record, bool lazy = false);

    // Adds a clip at the end of the skeleton's animations; after an error nothing has been added.
    void readAnimation(const json& record, std::string_view name, skeleton_data& into) const;
};

}  // namespace skeletal
