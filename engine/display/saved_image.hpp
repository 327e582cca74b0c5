// Shows a PNG that the game has written itself, as `save_png` does: what the player has drawn.
#pragma once

#include <memory>
#include <string>

#include "engine/display/picture.hpp"

namespace engine {

class texture;

class saved_image : public picture {
public:
    saved_image(const std::string& file, float width, float height);
    ~saved_image() override;
    bool readable() const { return texture_ != nullptr; }  // else it shows nothing
    void draw(painter& to) override;
    const char* kind() const override { return "saved_image"; }

private:
    std::unique_ptr<texture> texture_;
};

}  // namespace engine
