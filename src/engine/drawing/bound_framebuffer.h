#pragma once
// Drawing goes to a framebuffer as long as one of these lives, then back to where it went before.

#include <GLES3/gl3.h>

namespace Engine {

class BoundFramebuffer {
public:
    explicit BoundFramebuffer(GLuint framebuffer) {
        glGetIntegerv(GL_FRAMEBUFFER_BINDING, &before);
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    }
    ~BoundFramebuffer() { glBindFramebuffer(GL_FRAMEBUFFER, GLuint(before)); }
    BoundFramebuffer(const BoundFramebuffer&) = delete;
    BoundFramebuffer& operator=(const BoundFramebuffer&) = delete;

private:
    GLint before = 0;
};

} // namespace Engine
