#include "engine/render/surface.hpp"

#include <GLES3/gl3.h>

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

std::string drawn_texture::pixels() {
    const std::int32_t size[] = {width(), height()};
    const auto read = read_back(0, 0, width(), height());
    std::string all(reinterpret_cast<const char*>(size), sizeof size);
    return all.append(reinterpret_cast<const char*>(read.data()), read.size() * sizeof read[0]);
}

}  // namespace engine
