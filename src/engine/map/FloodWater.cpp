/*
 * Draws water as a single rectangle over the visible part of the node. The vertex shader makes the
 * corners itself, and the fragment shader samples one repeating picture twice, at offsets that
 * drift with the clock. The picture is loaded at the first visible draw and the GL objects are
 * created once, inside the first render pass.
 */
#include "engine/map/FloodWater.h"

#include "base/Clock.h"
#include "engine/render/Atlas.h"
#include "engine/render/Gl.h"
#include "engine/render/Renderer.h"
#include "engine/render/TextureCache.h"

namespace vuro {
namespace {

constexpr char kPicture[] = "map/flood.png";

// Vertex numbers 0 to 3 become the corners (0, 0), (1, 0), (0, 1) and (1, 1), in the order a
// triangle strip needs, so there is no vertex buffer.
constexpr const char* kVertexShader = R"(#version 300 es
uniform vec4 onScreen, onMap;
out vec2 place;
void main() {
    vec2 corner = vec2(gl_VertexID & 1, gl_VertexID >> 1);
    place = onMap.xy + corner * onMap.zw;
    gl_Position = vec4(onScreen.xy + corner * onScreen.zw, 0.0, 1.0);
})";

// Two swells of one picture cross each other. Light lies where they are equally high, so its lines wander, join and
// part, and never come again.
constexpr const char* kFragmentShader = R"(#version 300 es
precision highp float;
uniform highp sampler2D heights;
uniform vec4 drift;
uniform float opacity;
in vec2 place;
out vec4 result;
void main() {
    vec2 at = place * vec2(1.0, 2.2);
    float one = texture(heights, at * 0.81 + drift.xy).r;
    float other = texture(heights, mat2(0.64, 0.21, -0.21, 0.64) * at + drift.zw).r;
    float height = (one + other) / 2.0, apart = abs(one - other);

    float sheen = 0.6 * smoothstep(0.2, 0.8, height) + 0.4 * smoothstep(0.3, 0.0, apart);
    float glint = 0.8 * smoothstep(0.065, 0.02, apart) * smoothstep(0.42, 0.62, height);
    vec3 color = mix(mix(vec3(0.12, 0.38, 0.5), vec3(0.27, 0.62, 0.68), sheen), vec3(0.85, 0.97, 0.97), glint);
    result = vec4(color, 1.0) * (0.82 - 0.16 * height) * opacity;
})";

// Must be constructed with a current GL context. The vertex array stays empty, since the shader
// has no attributes. The sampler overrides the texture's own filter and wrap settings, and
// GL_REPEAT is needed because places on the map go beyond 1.
struct Program {
    GLuint name = gl::buildProgram(kVertexShader, kFragmentShader), corners = 0, sampler = 0;

    Program() {
        glGenVertexArrays(1, &corners);
        glGenSamplers(1, &sampler);
        for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glSamplerParameteri(sampler, filter, GL_LINEAR);
        for (const GLenum wrap : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glSamplerParameteri(sampler, wrap, GL_REPEAT);
    }

    void set(const char* uniform, float x, float y, float z, float w) const {
        glUniform4f(glGetUniformLocation(name, uniform), x, y, z, w);
    }
};

// Of the picture's side, at so many sides a second. Stays small, and thus exact.
float drifted(double speed) {
    // At 0.012 a second, 100 seconds make 1.2, which gives 0.2. A negative speed works too: -0.9
    // gives 0.1. Dropping whole sides causes no jump, because the picture repeats.
    const double way = Clock::monotonic() * speed;
    return static_cast<float>(way - std::floor(way));
}

}  // namespace

void FloodWater::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    const Rect shown = toWindow.apply(Rect({}, size())).intersection(renderer.visibleRect());
    if (!renderer.draws() || shown.empty()) return;
    if (!heights_) heights_ = TextureCache::loadOrStandIn(kPicture);
    renderer.drawModel([&](const ModelPass& pass) {
        static const Program program;
        // The static is built only once, so after a failed build the water stays undrawn.
        if (!program.name) return;
        const Size window = pass.windowUnits, picture = heights_->size();
        const Rect onMap = toWindow.inverse().apply(shown);
        glUseProgram(program.name);
        // From window units to GL's range of -1 to 1: in a window 800 wide, a part from 200 with
        // width 400 starts at -0.5 and is 1 wide.
        program.set("onScreen", shown.x * 2 / window.width - 1, shown.y * 2 / window.height - 1,
                    shown.width * 2 / window.width, shown.height * 2 / window.height);
        // In sides of the picture, counted from the map's origin, so the water stays fixed to the
        // ground when the view moves.
        program.set("onMap", onMap.x / picture.width, onMap.y / picture.height, onMap.width / picture.width,
                    onMap.height / picture.height);
        program.set("drift", drifted(0.012), drifted(0.007), drifted(-0.009), drifted(0.011));
        // Of the tint only alpha has an effect here.
        glUniform1f(glGetUniformLocation(program.name, "opacity"), static_cast<float>(tint.a) / 255);
        glDisable(GL_DEPTH_TEST);
        glBindTexture(GL_TEXTURE_2D, heights_->slot().name);
        // Unit 0, because the uniform "heights" is not set here and so keeps its initial value 0.
        glBindSampler(0, program.sampler);
        glBindVertexArray(program.corners);
        glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    });
}

}  // namespace vuro
