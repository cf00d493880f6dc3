#pragma once

#include <epoxy/gl.h>

#include <string>

// For the engine's own source files only. The OpenGL context, once made, lives as long as the process.
namespace vuro::gl {

// 0, and a line in the log, when it can't be built.
GLuint buildProgram(const std::string& vertexSource, const std::string& fragmentSource);

// Left bound. Without pixels its content is undefined.
GLuint makeTexture(int width, int height, const void* rgba);

}  // namespace vuro::gl
