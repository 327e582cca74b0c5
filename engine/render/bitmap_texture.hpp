// A single picture as a texture of its own, which takes its pixels along to the graphics card.
#pragma once

#include <utility>

#include "engine/render/bitmap.hpp"
#include "engine/render/texture.hpp"

namespace engine {

class bitmap_texture : public texture {
public:
    explicit bitmap_texture(bitmap picture, bool repeats = false)
        : texture(picture.width, picture.height), picture_(std::move(picture)), repeats_(repeats) {}

private:
    void load() override {
        make(repeats_ ? kind::repeating : kind::picture, picture_.pixels.data());
        picture_ = {};
    }
    bitmap picture_;
    const bool repeats_;
};

}  // namespace engine
