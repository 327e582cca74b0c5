// A solid as it looks once it is made: drawn in white, in the colour of its paper, with a face and lights that keep their
// own colours. It can turn into another one.
#pragma once

#include <map>
#include <string>
#include <string_view>

#include "engine/display/picture.hpp"

namespace geometry {

class solid_picture : public engine::group {
public:
    solid_picture(int solid, int paper, float scale, float anchor_y = 0.5f);
    void show(int solid, int paper);
    const char* kind() const override { return "solid_picture"; }

private:
    std::map<std::string, engine::ref<engine::image>> layers_;
};

// One of its layers alone: "shadow" or "wire".
engine::image& add_solid_layer(engine::group& parent, int solid, std::string_view layer, float scale,
                               float anchor_y = 0.5f);

inline constexpr float foot = 0.95f;         // where it stands on the ground, in parts of its height

}  // namespace geometry
