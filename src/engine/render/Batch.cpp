#include "engine/render/Batch.h"

#include <bit>
#include <cstddef>
#include <stdexcept>

#include "engine/render/Gl.h"

namespace vuro {
namespace {

// From this many pixels on, a cheaper state saves more than a draw call of its own costs.
constexpr float kWorthADrawCall = 256 * 256;

constexpr const char* kVertexShader = R"(#version 300 es
layout(location = 0) in vec2 position;
layout(location = 1) in vec2 coordinates;
layout(location = 2) in vec4 color;
out vec2 at;
out vec4 tint;
void main() {
    at = coordinates;
    tint = color;
    gl_Position = vec4(position, 0.0, 1.0);
})";

GLuint buildProgram(bool withMatrix) {
    std::string fragment = R"(#version 300 es
precision highp float;
uniform highp sampler2D picture;
uniform mat3 matrix;
in vec2 at;
in vec4 tint;
out vec4 result;
void main() {
    result = texture(picture, at) * tint;
)";
    if (withMatrix) fragment += "result.rgb = matrix * result.rgb;";
    return gl::buildProgram(kVertexShader, fragment + "}");
}

// Built when first needed and kept, like the context. 0 when that failed.
template <bool withMatrix>
GLuint program() {
    static const GLuint name = buildProgram(withMatrix);
    return name;
}

GLuint makeSampler(GLint filter) {
    GLuint sampler = 0;
    glGenSamplers(1, &sampler);
    glSamplerParameteri(sampler, GL_TEXTURE_MIN_FILTER, filter);
    glSamplerParameteri(sampler, GL_TEXTURE_MAG_FILTER, filter);
    glSamplerParameteri(sampler, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glSamplerParameteri(sampler, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    return sampler;
}

void setAttribute(GLuint index, GLint count, GLenum type, size_t offset) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, count, type, type != GL_FLOAT, sizeof(Batch::Point), reinterpret_cast<void*>(offset));
}

}  // namespace

Batch::Batch() {
    if (!program<false>()) throw std::runtime_error("the graphics driver can't build the drawing program");
    smoothSampler_ = makeSampler(GL_LINEAR);
    nearestSampler_ = makeSampler(GL_NEAREST);
    glGenVertexArrays(1, &vertexArray_);
    glBindVertexArray(vertexArray_);
    glGenBuffers(1, &buffer_);
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    setAttribute(0, 2, GL_FLOAT, offsetof(Point, position));
    setAttribute(1, 2, GL_FLOAT, offsetof(Point, coordinates));
    setAttribute(2, 4, GL_UNSIGNED_BYTE, offsetof(Point, color));
    glBindVertexArray(0);
}

Batch::~Batch() {
    glDeleteSamplers(1, &smoothSampler_);
    glDeleteSamplers(1, &nearestSampler_);
    glDeleteBuffers(1, &buffer_);
    glDeleteVertexArrays(1, &vertexArray_);
}

bool Batch::joins(const Needs& needs) const {
    if (needs.texture != gathered_.texture) return false;
    const bool smooth = needs.sampling == Sampling::Smooth, gatheredSmooth = gathered_.sampling == Sampling::Smooth;
    if (smooth != gatheredSmooth) {
        const Needs& cheaper = smooth ? gathered_ : needs;
        if (cheaper.sampling == Sampling::Nearest || cheaper.pixels >= kWorthADrawCall) return false;
    }
    return needs.opaque == gathered_.opaque || (needs.opaque ? needs : gathered_).pixels < kWorthADrawCall;
}

Batch::Point* Batch::add(const Needs& needs, size_t count) {
    if (used_ > 0 && !joins(needs)) flush();
    if (used_ == 0) {
        gathered_ = needs;
    } else {
        if (needs.sampling != Sampling::Either) gathered_.sampling = needs.sampling;
        gathered_.opaque &= needs.opaque;
        gathered_.pixels += needs.pixels;
    }
    used_ += count;
    if (points_.size() < used_) points_.resize(used_ * 2);
    return &points_[used_ - count];
}

void Batch::setColorMatrix(const std::optional<ColorMatrix>& matrix) {
    if (matrix != matrix_) flush();
    matrix_ = matrix;
}

void Batch::useProgram() {
    if (!matrix_ || !program<true>()) return glUseProgram(program<false>());
    glUseProgram(program<true>());
    glUniformMatrix3fv(glGetUniformLocation(program<true>(), "matrix"), 1, GL_TRUE, matrix_->rows.data());
}

void Batch::mix(const void* data, size_t bytes) {
    for (const auto *word = static_cast<const uint32_t*>(data), *end = word + bytes / 4; word != end; ++word)
        fingerprint = (std::rotl(fingerprint, 5) ^ *word) * 0x9E3779B1;
}

void Batch::flush() {
    if (used_ == 0) return;
    mix(&gathered_.texture, sizeof gathered_.texture);
    if (matrix_) mix(&matrix_->rows, sizeof matrix_->rows);
    mix(points_.data(), used_ * sizeof(Point));
    if (onlyCompares) used_ = 0;
    if (onlyCompares) return;
    useProgram();
    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    if (gathered_.opaque && gathered_.pixels >= kWorthADrawCall) {
        glDisable(GL_BLEND);
    } else {
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    }
    glBindTexture(GL_TEXTURE_2D, gathered_.texture);
    glBindSampler(0, gathered_.sampling == Sampling::Smooth ? smoothSampler_ : nearestSampler_);
    glBindVertexArray(vertexArray_);
    glBindBuffer(GL_ARRAY_BUFFER, buffer_);
    glBufferData(GL_ARRAY_BUFFER, GLsizeiptr(used_ * sizeof(Point)), points_.data(), GL_STREAM_DRAW);
    glDrawArrays(GL_TRIANGLES, 0, GLsizei(used_));
    glBindVertexArray(0);
    used_ = 0;
    ++drawCalls;
}

}  // namespace vuro
