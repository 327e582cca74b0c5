// A filter on what fills an object: a kernel registered by name, with parameters set by name.
// Built in: filter.grayscale, filter.exposure {exposure}, filter.brightness {intensity},
// filter.colorMatrix {coefficients (rows), bias}, filter.blurGaussian {horizontal, vertical}: texels and sigma each.
#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

struct effect_parameter {
    std::string name;             // also its name in the kernel, as a float, vec2, vec3, vec4 or mat4
    int components = 1;           // 1 to 4, or 16
    std::vector<float> initial = {};  // what is missing is 0
};

struct effect_definition {
    std::string name;             // "filter.custom.grayscale"
    std::vector<effect_parameter> parameters;

    // GLSL ES 3: `vec4 kernel(vec2 t)`, t from 0 to 1 across the object's own picture. It may read the picture anywhere
    // by `texel(vec2)` and use `time` in seconds. Colours are premultiplied; tint and alpha are applied to the result.
    std::string kernel;
    bool moves() const { return kernel.find("time") != std::string::npos; }
};

void define_effect(effect_definition definition);  // the first of a name stays
const effect_definition* find_effect(std::string_view name);

class effect {
public:
    effect() = default;                     // none
    explicit effect(std::string_view name); // an unknown name is reported and gives none

    explicit operator bool() const { return definition_ != nullptr; }
    const effect_definition* definition() const { return definition_; }

    // An unknown parameter is reported and changes nothing.
    void set(std::string_view parameter, float value, int component = 0);
    void set(std::string_view parameter, const std::vector<float>& values);
    float* value(std::string_view parameter, int component = 0);  // for transitions; null when there is none
    const std::vector<float>& values() const { return values_; }  // of all parameters, in their order
    bool operator==(const effect&) const = default;

private:
    const effect_definition* definition_ = nullptr;
    std::vector<float> values_;
};

}  // namespace engine
