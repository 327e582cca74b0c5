// Pictures that the player has made: written as PNG files, and shown again.
#pragma once

#include <memory>
#include <string>

#include "engine/display/picture.hpp"
#include "engine/render/write_png.hpp"

namespace engine {

class texture;

// An object with its children, as large as its bounds and as sharp as the screen. `write_png` makes a file of it, which
// may happen in the background: files::keep(name, print(object), write_png).
std::string print(display_object& object);

class saved_image : public picture {
public:
    saved_image(const std::string& content, float width, float height);  // of a PNG file, or what `print` gave
    ~saved_image() override;
    bool readable() const { return texture_ != nullptr; }  // else it shows nothing
    void draw(painter& to) override;
    const char* kind() const override { return "saved_image"; }

private:
    std::unique_ptr<texture> texture_;
};

}  // namespace engine
