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

    unsigned id();  // for OpenGL; made now if it isn't there
    bool unused_for(int drawings) { return ++unused_ > drawings; }  // called once in each
    std::vector<std::uint32_t> read_back(int x, int y, int width, int height);  // premultiplied RGBA

protected:
    enum class kind {
        plain,
        picture,    // also stored smaller, to look right when it is shown small
        repeating,  // the same, without end in both directions
        coverage,   // one byte a pixel, drawn as white of that alpha
    };
    // The pixels are worked on, and worth nothing afterwards; without any, `write` brings them.
    void make(kind as, void* pixels);
    void write(int x, int y, int width, int height, std::uint32_t* pixels);  // places and sizes in fours

private:
    virtual void load() = 0;

    int width_, height_;
    unsigned id_ = 0;
    int levels_ = 1;
    std::size_t bytes_ = 0;
    int unused_ = 0;
};

// One white pixel, for plain colours.
texture& white();

std::size_t texture_bytes();  // that all of them take now

}  // namespace engine
