#include "engine/model/ModelPainter.h"

#include <cstddef>
#include <map>
#include <optional>
#include <utility>

#include "base/Text.h"
#include "engine/Director.h"
#include "engine/render/Atlas.h"
#include "engine/render/Gl.h"
#include "engine/render/HueMatrix.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Stage.h"

namespace vuro {

struct MeshBuffers {
    GLuint array = 0, buffers[2] = {};

    explicit MeshBuffers(const Mesh& mesh) {
        glGenVertexArrays(1, &array);
        glGenBuffers(2, buffers);
        glBindVertexArray(array);
        glBindBuffer(GL_ARRAY_BUFFER, buffers[0]);
        glBufferData(GL_ARRAY_BUFFER, std::span(mesh.vertices).size_bytes(), mesh.vertices.data(), GL_STATIC_DRAW);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffers[1]);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, std::span(mesh.indices).size_bytes(), mesh.indices.data(),
                     GL_STATIC_DRAW);
        GLuint location = 0;
        const auto attribute = [&](int size, GLenum type, bool normalized, size_t offset) {
            glEnableVertexAttribArray(location);
            glVertexAttribPointer(location++, size, type, normalized, sizeof(MeshVertex),
                                  reinterpret_cast<void*>(offset));
        };
        attribute(3, GL_FLOAT, false, offsetof(MeshVertex, position));
        attribute(3, GL_FLOAT, false, offsetof(MeshVertex, normal));
        attribute(2, GL_FLOAT, false, offsetof(MeshVertex, uv));
        attribute(3, GL_UNSIGNED_BYTE, true, offsetof(MeshVertex, color));
        attribute(4, GL_UNSIGNED_BYTE, false, offsetof(MeshVertex, joints));
        attribute(4, GL_FLOAT, false, offsetof(MeshVertex, weights));
    }
    MeshBuffers(const MeshBuffers&) = delete;
    ~MeshBuffers() {
        glDeleteBuffers(2, buffers);
        glDeleteVertexArrays(1, &array);
    }
};

namespace {

constexpr float kDepthReach = 1000;  // points before and behind the feet that fit into a depth slice
constexpr float kOutlineWidth = 1.15f, kCloseUpOutlineWidth = 0.85f;
constexpr int kMostOutlined = 36, kMostSmooth = 12;  // models in a frame
constexpr float kCloseUpScale = 1.1f;
constexpr float kCloseUpBulge = 4;                 // points by which a finer mesh may stand out of the plain one
constexpr float kLargestSmoothArea = 1200 * 1200;  // pixels
constexpr float kLargestColorTable = 128 * 32;     // texels

constexpr const char* kVertexShader = R"(
layout(location = 0) in vec3 position;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 uv;
layout(location = 3) in vec3 color;
layout(location = 4) in vec4 joint;
layout(location = 5) in vec4 weight;
uniform vec4 rows[3 * MAX_JOINTS];
uniform vec3 toClip[3];
uniform float outline;
uniform vec3 ambient;
uniform int beams;
uniform vec3 beamWays[MAX_BEAMS], beamColors[MAX_BEAMS];
uniform vec3 tint;
uniform vec4 slot;
out float sunward;
out vec3 shade;
out vec2 texel;

vec4 row(int n) {
    ivec4 at = ivec4(joint) * 3 + n;
#if BLENDS_JOINTS
    return rows[at.x] * weight.x + rows[at.y] * weight.y + rows[at.z] * weight.z + rows[at.w] * weight.w;
#else
    return rows[at.x];
#endif
}

void main() {
    mat3x4 toView = mat3x4(row(0), row(1), row(2));
    vec3 facing = normalize(vec4(normal, 0.0) * toView);
    vec3 point = vec4(position, 1.0) * toView + vec3(facing.xy, -1.5) * outline;
    vec3 onPlane = vec3(point.xy, 1.0);
    float depth = toClip[2].x - clamp(point.z * toClip[2].z, -1.0, 1.0) * toClip[2].y;
    gl_Position = vec4(dot(toClip[0], onPlane), dot(toClip[1], onPlane), depth, 1.0);

    vec3 light = ambient;
    for (int i = 0; i < beams; ++i) light += beamColors[i] * (0.5 + 0.5 * dot(facing, beamWays[i]));
    shade = color * min(light, 1.0) * tint;
    sunward = dot(facing, vec3(-0.36, 0.5, 0.79));
#if REPEATS
    texel = uv;
#else
    texel = slot.xy + uv * slot.zw;
#endif
}
)";

constexpr const char* kFragmentShader = R"(
uniform sampler2D picture;
uniform float outline, opacity;
uniform mat3 recolor;
uniform vec4 slot;
in float sunward;
in vec3 shade;
in vec2 texel;
out vec4 result;

void main() {
#if REPEATS
    vec4 paint = texture(picture, slot.xy + fract(texel) * slot.zw);
#else
    vec2 end = slot.xy + slot.zw;
    vec4 paint = texture(picture, clamp(texel, min(slot.xy, end), max(slot.xy, end)));
#endif
#if CUTS_OUT
    if (paint.a < 0.5) discard;
    paint.rgb /= paint.a;
#endif
    float lit = smoothstep(-0.05, 0.4, gl_FrontFacing ? sunward : -sunward);
    vec3 tone = outline > 0.0 ? vec3(0.36, 0.26, 0.28) : mix(vec3(0.76, 0.70, 0.80), vec3(1.0), lit);
    vec3 color = paint.rgb * shade * tone;
#if RECOLORS
    color = clamp(color * recolor, 0.0, 1.0);
#endif
    result = vec4(color, 1.0) * opacity;
}
)";

struct Program {
    GLuint name;
    GLint rows = at("rows"), toClip = at("toClip"), slot = at("slot"), outline = at("outline"), ambient = at("ambient"),
          beams = at("beams"), beamWays = at("beamWays"), beamColors = at("beamColors"), tint = at("tint"),
          opacity = at("opacity"), recolor = at("recolor");

    GLint at(const char* uniform) const { return name ? glGetUniformLocation(name, uniform) : -1; }
};

const Program& programFor(bool blendsJoints, bool cutsOut, bool repeats, bool recolors) {
    static std::optional<Program> programs[2][2][2][2];
    auto& program = programs[blendsJoints][cutsOut][repeats][recolors];
    if (!program) {
        const std::string head = strformat(
            "#version 300 es\nprecision highp float;\n#define MAX_JOINTS %zu\n#define MAX_BEAMS %d\n"
            "#define BLENDS_JOINTS %d\n#define CUTS_OUT %d\n#define REPEATS %d\n#define RECOLORS %d\n",
            Mesh::kMaxJoints, Light::Sum::kMaxBeams, blendsJoints, cutsOut, repeats, recolors);
        program = Program{gl::buildProgram(head + kVertexShader, head + kFragmentShader)};
    }
    return *program;
}

// A small texture holds plain colours, which need no smoothing but from close by.
bool isColorTable(const Texture& texture) { return texture.size().width * texture.size().height <= kLargestColorTable; }

GLuint nearestSampler() {
    static const GLuint name = [] {
        GLuint sampler = 0;
        glGenSamplers(1, &sampler);
        glSamplerParameteri(sampler, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
        glSamplerParameteri(sampler, GL_TEXTURE_MAG_FILTER, GL_NEAREST);
        return sampler;
    }();
    return name;
}

const Texture& plainTexture() {
    static const auto* white = new Texture(Image(2, 2, kWhite));
    return *white;
}

// Tells whether too many models are drawn for some luxury. It goes by the frame before, so that all models of a frame
// look alike, and a crowd must thin out well before it ends.
class CrowdMeter {
public:
    explicit CrowdMeter(int most) : most_(most) {}

    bool admitsOneMore() {
        if (frame_ != Director::frameCount()) {
            frame_ = Director::frameCount();
            crowded_ = models_ > (crowded_ ? most_ * 3 / 4 : most_);
            models_ = 0;
        }
        // A crowd that comes all at once must not cost even one frame.
        return ++models_ <= 2 * most_ && !crowded_;
    }

private:
    int most_, models_ = 0;
    uint64_t frame_ = 0;
    bool crowded_ = false;
};

struct Finish {
    bool outlined, smooth, closeUp = false;
};

bool isEnlarged(const Transform& toWindow) { return Vec2(toWindow.a, toWindow.b).length() >= kCloseUpScale; }

// Enlarged figures, as windows show them, don't suffer from the crowd on the map behind them.
Finish finishOfNext(const Transform& toWindow) {
    static CrowdMeter outlines(kMostOutlined), smoothing(kMostSmooth), closeUps(kMostSmooth);
    if (isEnlarged(toWindow) && closeUps.admitsOneMore()) return {true, true, true};
    return {outlines.admitsOneMore(), smoothing.admitsOneMore()};
}

Transform3 asTransform(const ColorMatrix& matrix) {
    const auto& m = matrix.rows;
    return {{m[0], m[1], m[2], 0, m[3], m[4], m[5], 0, m[6], m[7], m[8], 0}};
}

Transform3 jointToView(const PosedMesh& posed, const Mesh::Joint& joint) {
    return posed.toView * posed.bones[joint.bone] * joint.inverseBind;
}

// In the points of the model's node; never too small.
Rect coveredBy(std::span<const PosedMesh> meshes, float margin) {
    Box3 box;
    for (const PosedMesh& posed : meshes) {
        for (const Mesh::Joint& joint : posed.mesh->joints) {
            const Transform3 toView = jointToView(posed, joint);
            for (int corner = 0; corner < 8; ++corner) box.include(toView.apply(joint.reach.corner(corner)));
        }
    }
    return Rect(box.min.x, box.min.y, box.max.x - box.min.x, box.max.y - box.min.y).grown(margin);
}

class Painter {
public:
    Painter(const ModelPass& pass, const Transform& toWindow, Vec2 feet)
        : pass_(pass), toWindow_(toWindow), feet_(feet) {
        glFrontFace(toWindow.a * toWindow.d < toWindow.b * toWindow.c ? GL_CW : GL_CCW);
        glActiveTexture(GL_TEXTURE0);
    }
    ~Painter() {
        glFrontFace(GL_CCW);
        glDisable(GL_CULL_FACE);
    }

    void draw(PosedMesh posed, Finish finish) const {
        if (finish.closeUp) posed.mesh = &posed.model->seenClose(*posed.mesh);
        const Mesh& mesh = *posed.mesh;
        const Texture& texture = posed.texture ? *posed.texture : plainTexture();
        const auto colorSwitch = matrixOfColorMode(posed.colorMode, posed.hue);
        const Program& program =
            programFor(mesh.blendsJoints, !texture.isOpaque(), mesh.repeatsTexture, colorSwitch || pass_.colorMatrix);
        if (!program.name) return;
        glUseProgram(program.name);
        setPlace(program, posed);
        setColors(program, posed, colorSwitch);
        setTexture(program, texture);
        glBindSampler(0, isColorTable(texture) && !finish.closeUp ? nearestSampler() : 0);
        if (!mesh.buffers) mesh.buffers = std::make_shared<MeshBuffers>(mesh);
        glBindVertexArray(mesh.buffers->array);

        const bool culls = posed.cullsBackFaces && !mesh.doubleSided;
        drawFaces(program, mesh, culls ? GL_BACK : GL_NONE, 0);
        // The outline is the inside of the mesh, blown up a little.
        if (finish.outlined && culls)
            drawFaces(program, mesh, GL_FRONT, finish.closeUp ? kCloseUpOutlineWidth : kOutlineWidth);
    }

private:
    static void drawFaces(const Program& program, const Mesh& mesh, GLenum culled, float outline) {
        if (culled == GL_NONE) {
            glDisable(GL_CULL_FACE);
        } else {
            glEnable(GL_CULL_FACE);
            glCullFace(culled);
        }
        glUniform1f(program.outline, outline);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(mesh.indices.size()), GL_UNSIGNED_INT, nullptr);
    }

    void setPlace(const Program& program, const PosedMesh& posed) const {
        static std::array<Transform3, Mesh::kMaxJoints> joints;
        GLsizei count = 0;
        for (const auto& joint : posed.mesh->joints) joints[count++] = jointToView(posed, joint);
        glUniform4fv(program.rows, 3 * count, joints[0].m);

        const Transform clip =
            Transform{2 / pass_.windowUnits.width, 0, 0, 2 / pass_.windowUnits.height, -1, -1} * toWindow_;
        const float toClip[] = {
            clip.a, clip.c, clip.tx, clip.b, clip.d, clip.ty, pass_.depthCenter, pass_.depthRadius, 1 / kDepthReach};
        glUniform3fv(program.toClip, 3, toClip);
    }

    void setColors(const Program& program, const PosedMesh& posed,
                   const std::optional<ColorMatrix>& colorSwitch) const {
        Vec3 tint = Vec3(posed.tint.r, posed.tint.g, posed.tint.b) * (1 / 255.f);
        if (colorSwitch || pass_.colorMatrix) {
            Transform3 recolor = Transform3::of({}, {}, std::exchange(tint, {1, 1, 1}));
            if (colorSwitch) recolor = recolor * asTransform(*colorSwitch);
            if (pass_.colorMatrix) recolor = asTransform(*pass_.colorMatrix) * recolor;
            const float* m = recolor.m;
            const float rows[] = {m[0], m[1], m[2], m[4], m[5], m[6], m[8], m[9], m[10]};
            glUniformMatrix3fv(program.recolor, 1, false, rows);
        }
        glUniform3f(program.tint, tint.x, tint.y, tint.z);
        glUniform1f(program.opacity, posed.tint.a / 255.f);
        posed.tint.a < 255 ? glEnable(GL_BLEND) : glDisable(GL_BLEND);

        const Light::Sum light = Light::reaching(feet_, posed.lightMask);
        glUniform3f(program.ambient, light.ambient.x, light.ambient.y, light.ambient.z);
        glUniform1i(program.beams, light.beams);
        if (light.beams == 0) return;
        glUniform3fv(program.beamWays, light.beams, &light.towardsLight[0].x);
        glUniform3fv(program.beamColors, light.beams, &light.colors[0].x);
    }

    static void setTexture(const Program& program, const Texture& texture) {
        const TextureSlot& slot = texture.slot();
        glBindTexture(GL_TEXTURE_2D, slot.name);
        glUniform4f(program.slot, slot.origin.x, slot.origin.y, slot.step.x * texture.size().width,
                    slot.step.y * texture.size().height);
    }

    const ModelPass& pass_;
    const Transform& toWindow_;
    Vec2 feet_;
};

// `feet` is the place in the window where the lights meet the model.
void paint(Renderer& renderer, const Transform& toTarget, Vec2 feet, std::span<const PosedMesh> meshes, Finish finish) {
    const bool seeThrough = std::ranges::any_of(meshes, [](const PosedMesh& posed) { return posed.tint.a < 255; });
    const auto drawAll = [&](const ModelPass& pass) {
        const Painter painter(pass, toTarget, feet);
        // Depth first, or a fading figure would show its insides.
        if (seeThrough) {
            glColorMask(false, false, false, false);
            for (const PosedMesh& posed : meshes) painter.draw(posed, finish);
            glColorMask(true, true, true, true);
        }
        for (const PosedMesh& posed : meshes) painter.draw(posed, finish);
    };
    renderer.drawModel(drawAll, static_cast<int>(meshes.size()) * (finish.outlined ? 2 : 1) * (seeThrough ? 2 : 1));
}

// A smooth figure's picture serves two frames: the figure moves on in each, its limbs in every other one.
class SmoothPicture {
public:
    static SmoothPicture& of(int64_t figure) {
        static std::map<int64_t, SmoothPicture> pictures;
        static size_t turns = 0;
        std::erase_if(pictures, [](const auto& entry) { return entry.second.frame_ + 2 < Director::frameCount(); });
        const auto found = pictures.find(figure);
        if (found != pictures.end()) return found->second;
        SmoothPicture& added = pictures[figure];
        added.turn_ = ++turns;
        return added;
    }

    // False when it is time to paint anew.
    bool showAgain(Renderer& renderer, const Transform& toWindow) const {
        const Transform now = toPixels(renderer, toWindow), &then = toPixels_;
        if (Stage::drawsExactly || !texture_ || frame_ + 1 != Director::frameCount() || (frame_ + turn_) % 2 == 1 ||
            then.a != now.a || then.b != now.b || then.c != now.c || then.d != now.d)
            return false;
        const auto half = [](float pixels) { return std::round(2 * pixels) / 2; };
        show(renderer, {half(now.tx - then.tx), half(now.ty - then.ty)});
        return true;
    }

    // `shown` is the part of the figure that can be seen; one that is cut off doesn't serve again.
    void paintNew(Renderer& renderer, const Transform& toWindow, const Rect& shown, bool isWhole,
                  std::span<const PosedMesh> meshes, Finish finish) {
        const float scale = renderer.pixelsPerUnit();
        const Vec2 feet(toWindow.tx, toWindow.ty), corner(std::floor(shown.x * scale), std::floor(shown.y * scale));
        const Size pixels(std::ceil(shown.right() * scale) - corner.x, std::ceil(shown.top() * scale) - corner.y);
        texture_ = nullptr;
        frame_ = Director::frameCount();
        if (pixels.width * pixels.height > kLargestSmoothArea) return paint(renderer, toWindow, feet, meshes, finish);

        toPixels_ = toPixels(renderer, toWindow);
        place_ = {corner, pixels};
        const Transform toPicture = Transform{2, 0, 0, 2, -2 * corner.x, -2 * corner.y} * toPixels_;
        texture_ = renderer.renderToTexture(pixels * 2, [&] { paint(renderer, toPicture, feet, meshes, finish); });
        show(renderer, {});
        if (!isWhole) texture_ = nullptr;
    }

private:
    static Transform toPixels(const Renderer& renderer, const Transform& toWindow) {
        return Transform{renderer.pixelsPerUnit(), 0, 0, renderer.pixelsPerUnit()} * toWindow;
    }

    // Twice the size of its place, and on whole or half pixels: each is then the mean of four.
    void show(Renderer& renderer, Vec2 shift) const {
        const float unit = 1 / renderer.pixelsPerUnit();
        renderer.drawTexture(*texture_, texture_->bounds(), {place_.origin() + shift, place_.size()},
                             Transform{unit, 0, 0, unit});
    }

    TexturePtr texture_;
    Rect place_;          // in the window's pixels
    Transform toPixels_;  // of the figure
    uint64_t frame_ = 0;
    size_t turn_ = 0;  // spreads the work over both frames
};

}  // namespace

void paintModel(Renderer& renderer, const Transform& toWindow, std::span<const PosedMesh> meshes, int64_t figure) {
    const float margin = kOutlineWidth + (isEnlarged(toWindow) ? kCloseUpBulge : 0);
    const Rect whole = toWindow.apply(coveredBy(meshes, margin)), visible = renderer.visibleRect();
    const Rect shown = whole.intersection(visible);
    if (shown.empty()) return;
    if (renderer.onlyCompares()) {
        if (!SmoothPicture::of(figure).showAgain(renderer, toWindow)) renderer.drawModel({});
        return;
    }
    const Finish finish = finishOfNext(toWindow);
    if (!finish.smooth) return paint(renderer, toWindow, {toWindow.tx, toWindow.ty}, meshes, finish);
    SmoothPicture& picture = SmoothPicture::of(figure);
    if (picture.showAgain(renderer, toWindow)) return;
    const bool isWhole = visible.contains(whole.origin()) && visible.contains({whole.right(), whole.top()});
    picture.paintNew(renderer, toWindow, shown, isWhole, meshes, finish);
}

}  // namespace vuro
