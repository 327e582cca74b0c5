#include "engine/render/texture.hpp"

#include <GLES3/gl3.h>

#include <algorithm>
#include <bit>

namespace engine {

namespace {

std::size_t bytes_of_all = 0;

// Makes each pixel the average of four, in place. Without a graphics card this is quicker than asking OpenGL for it.
void halve(std::uint32_t* pixels, int width, int height) {
    const int columns = std::max(1, width / 2), rows = std::max(1, height / 2);
    const int right = width > 1, below = height > 1 ? width : 0;
    std::uint32_t* to = pixels;
    for (int y = 0; y < rows; ++y) {
        const std::uint32_t* from = pixels + std::size_t(2) * y * width;
        for (int x = 0; x < columns; ++x, from += 2) {
            const std::uint32_t four[] = {from[0], from[right], from[below], from[below + right]};
            std::uint32_t even = 0x00020002, odd = 0x00020002;  // two parts of the colour each, rounded
            for (const std::uint32_t one : four) even += one & 0x00ff00ff, odd += one >> 8 & 0x00ff00ff;
            *to++ = (even >> 2 & 0x00ff00ff) | (odd >> 2 & 0x00ff00ff) << 8;
        }
    }
}

}  // namespace

std::size_t texture_bytes() { return bytes_of_all; }

texture::~texture() {
    glDeleteTextures(1, &id_);
    bytes_of_all -= bytes_;
}

unsigned texture::id() {
    if (!id_) load();
    unused_ = 0;
    return id_;
}

void texture::make(kind as, void* pixels) {
    const bool scaled = as == kind::picture || as == kind::repeating, coverage = as == kind::coverage;
    // Two halvings: what is spread around the pictures of a page is four pixels wide.
    levels_ = scaled ? std::min<int>(3, std::bit_width(unsigned(std::max(width_, height_)))) : 1;
    const GLint wrap = as == kind::repeating ? GL_REPEAT : GL_CLAMP_TO_EDGE;

    if (!id_) glGenTextures(1, &id_);
    glBindTexture(GL_TEXTURE_2D, id_);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, scaled ? GL_LINEAR_MIPMAP_LINEAR : GL_LINEAR);
    if (coverage)
        for (auto channel : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);

    glTexStorage2D(GL_TEXTURE_2D, levels_, coverage ? GL_R8 : GL_RGBA8, width_, height_);
    for (int level = 0; level < levels_; ++level)
        bytes_ += std::size_t(coverage ? 1 : 4) * std::max(1, width_ >> level) * std::max(1, height_ >> level);
    bytes_of_all += bytes_;
    if (!pixels) return;
    if (!coverage) return write(0, 0, width_, height_, static_cast<std::uint32_t*>(pixels));
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    glTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, width_, height_, GL_RED, GL_UNSIGNED_BYTE, pixels);
}

void texture::write(int x, int y, int width, int height, std::uint32_t* pixels) {
    glBindTexture(GL_TEXTURE_2D, id_);
    for (int level = 0; level < levels_; ++level) {
        glTexSubImage2D(GL_TEXTURE_2D, level, x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
        if (level + 1 < levels_) halve(pixels, width, height);
        x /= 2, y /= 2;
        width = std::max(1, width / 2), height = std::max(1, height / 2);
    }
}

std::vector<std::uint32_t> texture::read_back(int x, int y, int width, int height) {
    std::vector<std::uint32_t> pixels(std::size_t(width) * height);
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    GLuint framebuffer = 0;
    glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, id(), 0);
    glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    glBindFramebuffer(GL_FRAMEBUFFER, before);
    glDeleteFramebuffers(1, &framebuffer);
    return pixels;
}

texture& white() {
    struct white_pixel : texture {
        white_pixel() : texture(1, 1) {}
        void load() override {
            std::uint32_t pixel = 0xffffffff;
            make(kind::plain, &pixel);
        }
    };
    static white_pixel instance;
    return instance;
}

}  // namespace engine
