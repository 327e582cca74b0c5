// A texture of the graphics card: white, a page of baked pictures, a page of glyphs, or something drawn by the game.
// Colours in it are premultiplied, its first row is the upper one.
#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace engine {

class texture {
public:
    texture(int width, int height) : width_(width), height_(height) {}
    virtual ~texture();
    texture(const texture&) = delete;
    texture& operator=(const texture&) = delete;

    int width() const { return width_; }
    int height() const { return height_; }

    unsigned id();  // for OpenGL; read into memory now if it isn't there
    bool loaded() const { return id_ != 0; }
    void age(int patience);  // unloads it when it wasn't used since so many calls
    std::vector<std::uint32_t> read_back(int x, int y, int width, int height);  // premultiplied RGBA

protected:
    enum class kind {
        plain,
        picture,    // also stored smaller, to look right when it is shown small
        repeating,  // the same, without end in both directions
        coverage,   // one byte a pixel, drawn as white of that alpha
    };
    void make(kind as, void* pixels);  // which are worked on, and worth nothing afterwards

private:
    virtual void load() = 0;
    void unload();

    int width_, height_;
    unsigned id_ = 0;
    int unused_ = 0;
};

// One white pixel, for plain colours.
texture& white();

}  // namespace engine
