// A filter on what fills an object: a kernel registered by name, with parameters set by name.
// A kernel sees coordinates 0 to 1 of its own picture, premultiplied colours and the running time.
#pragma once

#include <array>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct effect_parameter {
    std::string name;
    int components = 1;                  // 1 to 4
    std::array<float, 4> initial = {};
};

struct effect_definition {
    std::string name;                    // "filter.custom.grayscale"
    std::vector<effect_parameter> parameters;  // at most four
    std::string kernel;                  // GLSL ES 3: vec4 kernel(vec2 t), using texel(vec2), colour_scale, time, p0 … p3
};

// Built in: filter.grayscale, filter.exposure {exposure}, filter.brightness {intensity},
// filter.colorMatrix {coefficients, bias}, filter.blurGaussian {horizontal, vertical} (block size, sigma)
void define_effect(effect_definition definition);
const effect_definition* find_effect(std::string_view name);

class effect {
public:
    effect() = default;                     // none
    explicit effect(std::string_view name); // an unknown name is reported and gives none

    explicit operator bool() const { return definition_ != nullptr; }
    const effect_definition* definition() const { return definition_; }

    void set(std::string_view parameter, float value, int component = 0);
    void set(std::string_view parameter, std::array<float, 4> value);
    float* value(std::string_view parameter, int component = 0);  // for transitions; null when there is none
    const std::array<std::array<float, 4>, 4>& values() const { return values_; }
    bool operator==(const effect&) const = default;

private:
    const effect_definition* definition_ = nullptr;
    std::array<std::array<float, 4>, 4> values_ = {};
};

}  // namespace engine
