// What a painter draws on: the window, or a texture that is then drawn as a picture or read back.
#pragma once

#include <string>

#include "engine/render/texture.hpp"

namespace engine {

struct surface {
    unsigned framebuffer = 0;
    int width = 0, height = 0;
    bool bottom_up = false;  // the window's first row is its lowest
    bool unseen = false;     // the card gets its orders and leaves out the pixels
};

// Empty and transparent at first.
class drawn_texture : public texture {
public:
    using texture::texture;
    ~drawn_texture() override;

    const surface& as_surface();
    void clear();
    std::string pixels();               // with their number, for `write_png`

private:
    void load() override;
    surface surface_;
};

}  // namespace engine
