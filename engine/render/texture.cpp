#include "engine/render/texture.hpp"

#include <GLES3/gl3.h>

namespace engine {

texture::~texture() { unload(); }

unsigned texture::id() {
    if (!id_) load();
    unused_ = 0;
    return id_;
}

void texture::age(int patience) {
    if (id_ && ++unused_ > patience) unload();
}

void texture::unload() {
    glDeleteTextures(1, &id_);
    id_ = 0;
}

void texture::make(kind as, const void* pixels) {
    if (!id_) glGenTextures(1, &id_);
    glBindTexture(GL_TEXTURE_2D, id_);
    const GLint wrap = as == kind::repeating ? GL_REPEAT : GL_CLAMP_TO_EDGE;
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, wrap);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    if (as == kind::coverage) {
        for (auto channel : {GL_TEXTURE_SWIZZLE_R, GL_TEXTURE_SWIZZLE_G, GL_TEXTURE_SWIZZLE_B, GL_TEXTURE_SWIZZLE_A})
            glTexParameteri(GL_TEXTURE_2D, channel, GL_RED);
        glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, width_, height_, 0, GL_RED, GL_UNSIGNED_BYTE, pixels);
        glPixelStorei(GL_UNPACK_ALIGNMENT, 4);
    } else {
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width_, height_, 0, GL_RGBA, GL_UNSIGNED_BYTE, pixels);
    }
    if (as == kind::picture || as == kind::repeating) {
        // Two halvings: what is spread around the pictures of a page is four pixels wide.
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 2);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
        glGenerateMipmap(GL_TEXTURE_2D);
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
            const std::uint32_t pixel = 0xffffffff;
            make(kind::plain, &pixel);
        }
    };
    static white_pixel instance;
    return instance;
}

}  // namespace engine
