// A solid as it looks once it is made: drawn in white, in the colour of its paper. It can turn into another one.
#pragma once

#include <string_view>

#include "engine/display/picture.hpp"

namespace geometry {

class solid_picture : public engine::group {
public:
    solid_picture(int solid, int paper, float scale, float anchor_y = 0.5f);
    void show(int solid, int paper);
    const char* kind() const override { return "solid_picture"; }

private:
    engine::ref<engine::image> body_, shine_, red_shine_, shade_;
};

// One of its layers alone: "shadow" or "wire".
engine::image& add_solid_layer(engine::group& parent, int solid, std::string_view layer, float scale,
                               float anchor_y = 0.5f);

inline constexpr float foot = 0.95f;         // where it stands on the ground, in parts of its height

}  // namespace geometry
