#include "engine/render/Snapshot.h"

#include "engine/render/Gl.h"
#include "engine/render/Renderer.h"

namespace vuro {

namespace {

std::array<GLint, 4> currentViewport() {
    std::array<GLint, 4> viewport{};
    glGetIntegerv(GL_VIEWPORT, viewport.data());
    return viewport;
}

}  // namespace

void Snapshot::take(Renderer& renderer) {
    renderer.drawModel([this](const ModelPass&) {
        const auto viewport = currentViewport();
        const auto [x, y, width, height] = viewport;
        if (viewport != viewport_) drop();
        viewport_ = viewport;
        if (!texture_) {
            glGenTextures(1, &texture_);
            glBindTexture(GL_TEXTURE_2D, texture_);
            glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGB8, width, height);
            glGenFramebuffers(1, &framebuffer_);
            glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer_);
            glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture_, 0);
            glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
        }
        glBindTexture(GL_TEXTURE_2D, texture_);
        glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, x, y, width, height);
    });
}

bool Snapshot::show(Renderer& renderer) const {
    bool fits = false;
    renderer.drawModel([&](const ModelPass&) {
        fits = currentViewport() == viewport_;
        if (!fits) return;
        const auto [x, y, width, height] = viewport_;
        glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer_);
        glBlitFramebuffer(0, 0, width, height, x, y, x + width, y + height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
    });
    return fits;
}

void Snapshot::drop() {
    if (!isTaken()) return;
    glDeleteFramebuffers(1, &framebuffer_);
    glDeleteTextures(1, &texture_);
    framebuffer_ = texture_ = 0;
}

}  // namespace vuro
