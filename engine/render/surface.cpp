#include "engine/render/surface.hpp"

#include <GLES3/gl3.h>
#include <png.h>

#include <algorithm>
#include <filesystem>

namespace engine {

drawn_texture::~drawn_texture() { glDeleteFramebuffers(1, &surface_.framebuffer); }

const surface& drawn_texture::as_surface() {
    id();
    return surface_;
}

void drawn_texture::load() {
    make(kind::plain, nullptr);
    surface_ = {.width = width(), .height = height()};
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glGenFramebuffers(1, &surface_.framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, surface_.framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, id(), 0);
    glBindFramebuffer(GL_FRAMEBUFFER, before);
    clear();
}

void drawn_texture::clear() {
    GLint before = 0;
    glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
    glBindFramebuffer(GL_FRAMEBUFFER, as_surface().framebuffer);
    glDisable(GL_SCISSOR_TEST);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    glBindFramebuffer(GL_FRAMEBUFFER, before);
}

bool drawn_texture::save(const std::string& png) {
    auto pixels = read_back(0, 0, width(), height());
    for (auto& pixel : pixels) {  // a PNG's colours aren't multiplied by their alpha
        auto* part = reinterpret_cast<std::uint8_t*>(&pixel);
        const int alpha = part[3];
        for (int i = 0; i < 3 && alpha; ++i) part[i] = std::min(255, (part[i] * 255 + alpha / 2) / alpha);
    }
    png_image image = {.version = PNG_IMAGE_VERSION, .width = png_uint_32(width()), .height = png_uint_32(height()),
                       .format = PNG_FORMAT_RGBA};
    const std::string unfinished = png + ".new";
    std::error_code error;
    if (png_image_write_to_file(&image, unfinished.c_str(), 0, pixels.data(), 0, nullptr)) {
        std::filesystem::rename(unfinished, png, error);
        if (!error) return true;
    }
    std::filesystem::remove(unfinished, error);
    return false;
}

}  // namespace engine
