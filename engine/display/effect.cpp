/*
 * Keeps the effects by name and the parameter values of each use. An effect looks up its
 * definition once, when it is made, and holds a pointer to it. Its values lie in one flat list in
 * the order of the definition's parameters; value() finds a place in it, and both forms of set()
 * write through that.
 */
#include "engine/display/effect.hpp"

#include <algorithm>
#include <map>

#include "engine/guard.hpp"

namespace engine {

namespace {

std::map<std::string, effect_definition, std::less<>> built_in() {
    std::map<std::string, effect_definition, std::less<>> list;
    const auto add = [&](effect_definition definition) { list.emplace(definition.name, std::move(definition)); };
    // The weights add up to 1, so white stays white, and alpha is kept.
    add({"filter.grayscale", {}, R"(
vec4 kernel(vec2 t) {
    vec4 c = texel(t);
    return vec4(vec3(dot(c.rgb, vec3(0.299, 0.587, 0.114))), c.a);
})"});
    // Each step of 1 doubles the light. Premultiplied colours may not exceed alpha: 0.3 at alpha
    // 0.5 would become 0.6 and is held at 0.5.
    add({"filter.exposure", {{"exposure"}}, R"(
vec4 kernel(vec2 t) {
    vec4 c = texel(t);
    return vec4(min(c.rgb * exp2(exposure), c.a), c.a);
})"});
    // The intensity is scaled by alpha to suit premultiplied colours: 0.2 adds 0.1 at alpha 0.5.
    add({"filter.brightness", {{"intensity"}}, R"(
vec4 kernel(vec2 t) {
    vec4 c = texel(t);
    return vec4(clamp(c.rgb + intensity * c.a, 0.0, c.a), c.a);
})"});
    // The matrix works on plain colours, so alpha is divided out before and multiplied in after.
    // Fully transparent texels return early, as there is nothing to divide by. The initial values
    // change nothing.
    add({"filter.colorMatrix",
         {{"coefficients", 16, {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1}}, {"bias", 4}}, R"(
vec4 kernel(vec2 t) {
    vec4 c = texel(t);
    if (c.a == 0.0) return c;
    c = clamp(coefficients * vec4(c.rgb / c.a, c.a) + bias, 0.0, 1.0);
    return vec4(c.rgb * c.a, c.a);
})"});
    // Eleven by eleven places across the block, weighted by their distance; the wider apart, the coarser they are read.
    add({"filter.blurGaussian", {{"horizontal", 2, {8, 128}}, {"vertical", 2, {8, 128}}}, R"(
vec4 kernel(vec2 t) {
    vec2 block = vec2(horizontal.x, vertical.x), sigma = vec2(horizontal.y, vertical.y);
    vec2 a_texel = 1.0 / (picture.zw * vec2(textureSize(page, 0)));
    level = max(level, log2(max(block.x, block.y) / 10.0));
    vec4 sum = vec4(0.0);
    float weights = 0.0;
    for (int i = -5; i <= 5; ++i) {
        for (int j = -5; j <= 5; ++j) {
            vec2 away = vec2(i, j) / 10.0 * block;
            float weight = exp(-0.5 * dot(away / sigma, away / sigma));
            sum += weight * texel(t + away * a_texel);
            weights += weight;
        }
    }
    return sum / weights;
})"});
    return list;
}

// Built at first use, so it is ready whenever the first effect is defined or sought. Entries are
// neither replaced nor erased, and a map doesn't move them, so the pointers held by effects stay
// good.
std::map<std::string, effect_definition, std::less<>>& definitions() {
    static auto list = built_in();
    return list;
}

}  // namespace

void define_effect(effect_definition definition) {
    auto name = definition.name;
    definitions().try_emplace(std::move(name), std::move(definition));
}

const effect_definition* find_effect(std::string_view name) {
    const auto found = definitions().find(name);
    return found == definitions().end() ? nullptr : &found->second;
}

effect::effect(std::string_view name) : definition_(find_effect(name)) {
    if (!definition_) {
        report_error("There is no effect \"" + std::string(name) + "\"");
        return;
    }
    for (const auto& parameter : definition_->parameters) {
        auto initial = parameter.initial;
        // Fills up with zeros or cuts, so that each parameter takes exactly its number of
        // components; value() counts on that.
        initial.resize(parameter.components);
        values_.insert(values_.end(), initial.begin(), initial.end());
    }
}

// Sums the components of the parameters before it: in the Gaussian blur, part 1 of "vertical" is
// at 2 + 1 = 3. The component must not be negative. The pointer leads into values_ and ends with
// the effect or when another is assigned.
float* effect::value(std::string_view parameter, int component) {
    if (!definition_) return nullptr;
    int first = 0;
    for (const auto& [name, components, initial] : definition_->parameters) {
        if (name == parameter) return component < components ? &values_[first + component] : nullptr;
        first += components;
    }
    return nullptr;
}

void effect::set(std::string_view parameter, float value, int component) {
    if (float* place = this->value(parameter, component))
        *place = value;
    else
        report_error("The effect " + (definition_ ? definition_->name : "\"\"") + " has no parameter \"" +
                     std::string(parameter) + "\" of " + std::to_string(component + 1) + " parts");
}

void effect::set(std::string_view parameter, const std::vector<float>& values) {
    // Fewer values leave the remaining parts as they were; each one too many is reported by
    // itself.
    for (std::size_t i = 0; i < values.size(); ++i) set(parameter, values[i], int(i));
}

}  // namespace engine
