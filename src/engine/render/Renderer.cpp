#include "engine/render/Renderer.h"

#include <cstring>
#include <utility>

#include "engine/render/Atlas.h"
#include "engine/render/Batch.h"
#include "engine/render/Gl.h"

namespace vuro {
namespace {

constexpr int kDepthSlices = 512;  // leaves a model 15 of the depth buffer's 24 bits

// Centred pictures often lie exactly between two pixels: rounding noise must not decide their side.
float snap(float pixels) { return std::floor(pixels + 0.51f); }

bool isAbout(float a, float b) { return std::abs(a - b) < 0.01f; }
bool isUpright(const Transform& transform) { return std::abs(transform.b) + std::abs(transform.c) < 1e-5f; }

uint8_t times(uint8_t a, uint8_t b) { return uint8_t((a * b + 127) / 255); }

// Adding is blending with an alpha of 0, so both kinds share a batch.
Color premultiplied(Color color, Blend blend) {
    return {times(color.r, color.a), times(color.g, color.a), times(color.b, color.a),
            blend == Blend::Additive ? uint8_t(0) : color.a};
}

ColorMatrix chained(const ColorMatrix& outer, const ColorMatrix& inner) {
    ColorMatrix product{{}};
    for (size_t cell = 0; cell < 9; ++cell) {
        for (size_t k = 0; k < 3; ++k)
            product.rows[cell] += outer.rows[cell / 3 * 3 + k] * inner.rows[k * 3 + cell % 3];
    }
    return product;
}

// One axis of a piece of a picture.
struct Span {
    float from, to, texelFrom, texelTo;

    bool hitsWholeTexels() const {
        return isAbout(texelFrom, std::round(texelFrom)) && isAbout(std::abs(to - from), std::abs(texelTo - texelFrom));
    }
};

// Cuts an axis where it leaves the texture; the outer pieces show the edge.
void cutAtEdges(const Span& span, float extent, std::array<float, 4>& places, std::array<float, 4>& texels) {
    const float first = std::clamp(span.texelFrom, 0.f, extent), last = std::clamp(span.texelTo, 0.f, extent);
    const auto placeOf = [&](float texel) {
        const float share = (texel - span.texelFrom) / (span.texelTo - span.texelFrom);
        return std::lerp(span.from, span.to, std::clamp(share, 0.f, 1.f));
    };
    places = {span.from, placeOf(first), placeOf(last), span.to};
    texels = {first, first, last, last};
}

bool isInMiddleThird(const Span& span, float extent) {
    const float third = std::floor(extent / 3);
    return std::min(span.texelFrom, span.texelTo) >= third && std::max(span.texelFrom, span.texelTo) <= extent - third;
}

// The window's picture, or a texture that is being drawn into.
struct Target {
    GLuint framebuffer = 0, depthBuffer = 0;
    Size units{1, 1};
    Rect viewport{0, 0, 1, 1};
    std::vector<Rect> clips;  // in pixels of the viewport
    std::vector<ColorMatrix> matrices;
    int slicesLeft = 0;

    Vec2 scale() const { return {viewport.width / units.width, viewport.height / units.height}; }
    Rect clip() const { return clips.empty() ? Rect(Vec2(), viewport.size()) : clips.back(); }
    Transform toPixels(const Transform& t) const {
        const Vec2 by = scale();
        return {t.a * by.x, t.b * by.y, t.c * by.x, t.d * by.y, t.tx * by.x, t.ty * by.y};
    }
    Vec2 toDevice(Vec2 pixel) const { return {pixel.x * 2 / viewport.width - 1, pixel.y * 2 / viewport.height - 1}; }
};

}  // namespace

Color tinted(Color color, Color tint) {
    return {times(color.r, tint.r), times(color.g, tint.g), times(color.b, tint.b), times(color.a, tint.a)};
}

struct Renderer::State {
    std::optional<Batch> batch;  // none on a display that doesn't draw
    Texture white{Image(1, 1, kWhite)};
    Size surface{1, 1};
    Target target;

    void bindTarget() {
        glBindFramebuffer(GL_FRAMEBUFFER, target.framebuffer);
        const Rect& port = target.viewport;
        glViewport(int(port.x), int(port.y), int(port.width), int(port.height));
        applyClip();
        applyMatrix();
    }

    void applyClip() {
        if (!batch) return;
        batch->flush();
        const Rect shown = target.clip();
        batch->mix(&shown, sizeof shown);
        if (target.clips.empty()) return glDisable(GL_SCISSOR_TEST);
        const Rect& clip = target.clips.back();
        glEnable(GL_SCISSOR_TEST);
        glScissor(int(target.viewport.x + clip.x), int(target.viewport.y + clip.y), int(clip.width), int(clip.height));
    }

    void applyMatrix() {
        if (batch)
            batch->setColorMatrix(target.matrices.empty() ? std::nullopt : std::optional(target.matrices.back()));
    }

    void clearDepth() {
        if (target.framebuffer && !target.depthBuffer) {
            glGenRenderbuffers(1, &target.depthBuffer);
            glBindRenderbuffer(GL_RENDERBUFFER, target.depthBuffer);
            glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, int(target.viewport.width),
                                  int(target.viewport.height));
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, target.depthBuffer);
        }
        glDisable(GL_SCISSOR_TEST);
        glClear(GL_DEPTH_BUFFER_BIT);
        applyClip();
        target.slicesLeft = kDepthSlices;
    }

    // `toPixels` leads from the spans to the viewport; `color` is premultiplied. A plain piece is of one solid colour.
    void addQuad(const Texture& texture, const Span& x, const Span& y, const Transform& toPixels, Color color,
                 bool onWholeTexels, bool plain = false) {
        const Rect covered = toPixels.apply(Rect(x.from, y.from, x.to - x.from, y.to - y.from));
        const Rect shown = covered.intersection(target.clip());
        if (shown.empty()) return;

        const TextureSlot& slot = texture.slot();
        const auto corner = [&](float atX, float atY, float texelX, float texelY) {
            return Batch::Point{target.toDevice(toPixels.apply(Vec2(atX, atY))), slot.coordinates({texelX, texelY}),
                                color};
        };
        Batch::Needs needed = needs(texture, onWholeTexels || plain, color.a == 255, shown.width * shown.height);
        needed.opaque |= plain && color.a == 255;
        Batch::Point* points = batch->add(needed, 6);
        points[0] = corner(x.from, y.from, x.texelFrom, y.texelFrom);
        points[1] = points[4] = corner(x.to, y.from, x.texelTo, y.texelFrom);
        points[2] = points[3] = corner(x.from, y.to, x.texelFrom, y.texelTo);
        points[5] = corner(x.to, y.to, x.texelTo, y.texelTo);
    }

    Batch::Needs needs(const Texture& texture, bool onWholeTexels, bool solid, float pixels) const {
        using enum Batch::Sampling;
        const auto sampling = onWholeTexels || &texture == &white ? Either : texture.isSmooth() ? Smooth : Nearest;
        return {texture.slot().name, sampling, solid && texture.isOpaque(), pixels};
    }
};

Renderer::Renderer(bool draws) : state_(std::make_unique<State>()) {
    if (draws) state_->batch.emplace();
}

Renderer::~Renderer() = default;

bool Renderer::draws() const { return state_->batch.has_value(); }
void Renderer::setSurfaceSize(Size pixels) { state_->surface = pixels; }
Size Renderer::windowUnits() const { return state_->target.units; }
float Renderer::pixelsPerUnit() const { return state_->target.scale().y; }
int Renderer::drawCalls() const { return draws() ? state_->batch->drawCalls : 0; }

Rect Renderer::visibleRect() const {
    const Vec2 scale = state_->target.scale();
    return Transform{1 / scale.x, 0, 0, 1 / scale.y}.apply(state_->target.clip());
}

void Renderer::beginFrame(Size windowUnits) {
    state_->target = {.units = windowUnits, .viewport = letterbox(windowUnits, state_->surface)};
    if (!draws()) return;
    state_->bindTarget();
    state_->batch->drawCalls = 0;
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
}

void Renderer::endFrame() {
    if (!draws()) return;
    state_->batch->flush();
    glFlush();  // off screen nothing else starts the drawing
    Atlas::collect();
}

void Renderer::startToCompare() {
    state_->batch->flush();
    state_->batch->fingerprint = 0;
}

bool Renderer::repeats(const std::function<void()>& paint) {
    Batch& batch = *state_->batch;
    const uint32_t drawn = batch.fingerprint;
    startToCompare();
    batch.onlyCompares = true;
    paint();
    batch.flush();
    batch.onlyCompares = false;
    return batch.fingerprint == drawn;
}

bool Renderer::onlyCompares() const { return draws() && state_->batch->onlyCompares; }

void Renderer::drawTexture(const Texture& texture, const Rect& source, const Rect& target, const Transform& toWindow,
                           Color color, Blend blend) {
    if (!draws() || color.a == 0 || source.width == 0 || source.height == 0) return;
    Span x{target.x, target.right(), source.x, source.right()}, y{target.y, target.top(), source.top(), source.y};
    if (!texture.bounds().contains(source.origin()) || !texture.bounds().contains({source.right(), source.top()})) {
        SliceGrid grid;
        cutAtEdges(x, texture.size().width, grid.x, grid.texelX);
        cutAtEdges(y, texture.size().height, grid.y, grid.texelY);
        return drawSlices(texture, grid, toWindow, color, blend);
    }

    Transform toPixels = state_->target.toPixels(toWindow);
    const bool unscaled = isUpright(toPixels) &&
                          Span{0, target.width * toPixels.a, x.texelFrom, x.texelTo}.hitsWholeTexels() &&
                          Span{0, target.height * toPixels.d, y.texelFrom, y.texelTo}.hitsWholeTexels();
    if (unscaled) {
        const Vec2 corner = toPixels.apply(target.origin());
        toPixels.tx += snap(corner.x) - corner.x;
        toPixels.ty += snap(corner.y) - corner.y;
    }
    state_->addQuad(texture, x, y, toPixels, premultiplied(color, blend), unscaled);
}

void Renderer::drawSlices(const Texture& texture, const SliceGrid& slices, const Transform& toWindow, Color color,
                          Blend blend) {
    if (!draws() || color.a == 0) return;
    SliceGrid grid = slices;
    Transform toPixels = state_->target.toPixels(toWindow);
    const bool upright = isUpright(toPixels);
    if (upright) {
        for (float& x : grid.x) x = snap(x * toPixels.a + toPixels.tx);
        for (float& y : grid.y) y = snap(y * toPixels.d + toPixels.ty);
        toPixels = {};
    }
    for (size_t row = 0; row < 3; ++row) {
        const Span y{grid.y[row], grid.y[row + 1], grid.texelY[row], grid.texelY[row + 1]};
        for (size_t column = 0; column < 3; ++column) {
            const Span x{grid.x[column], grid.x[column + 1], grid.texelX[column], grid.texelX[column + 1]};
            if (x.from == x.to || y.from == y.to) continue;
            const bool plain = texture.slot().hasPlainMiddle && isInMiddleThird(x, texture.size().width) &&
                               isInMiddleThird(y, texture.size().height);
            state_->addQuad(texture, x, y, toPixels, premultiplied(color, blend),
                            upright && x.hitsWholeTexels() && y.hitsWholeTexels(), plain);
        }
    }
}

void Renderer::fillRect(const Rect& target, const Transform& toWindow, Color color, Blend blend) {
    if (!draws() || color.a == 0) return;
    state_->addQuad(state_->white, {target.x, target.right(), 0.5f, 0.5f}, {target.y, target.top(), 0.5f, 0.5f},
                    state_->target.toPixels(toWindow), premultiplied(color, blend), true);
}

void Renderer::drawTriangles(const Texture* texture, std::span<const Vertex> vertices, const Transform& toWindow,
                             Color tint, Blend blend) {
    vertices = vertices.first(vertices.size() / 3 * 3);
    if (!draws() || tint.a == 0 || vertices.empty()) return;
    const Texture& shown = texture ? *texture : state_->white;
    const TextureSlot& slot = shown.slot();
    const Transform toPixels = state_->target.toPixels(toWindow);
    Batch::Point* point = state_->batch->add(state_->needs(shown, false, false, 0), vertices.size());
    for (const auto& [position, texel, own] : vertices) {
        const Vec2 inside{std::clamp(texel.x, 0.f, shown.size().width), std::clamp(texel.y, 0.f, shown.size().height)};
        *point++ = {state_->target.toDevice(toPixels.apply(position)), slot.coordinates(inside),
                    premultiplied(tinted(own, tint), blend)};
    }
}

void Renderer::pushClip(const Rect& windowUnits) {
    Target& target = state_->target;
    const Rect exact = target.toPixels({}).apply(windowUnits);
    const Vec2 low{snap(exact.x), snap(exact.y)};
    const Rect whole(low, Size(snap(exact.right()) - low.x, snap(exact.top()) - low.y));
    const Rect clip = target.clip().intersection(whole);
    target.clips.push_back(clip.empty() ? Rect() : clip);
    state_->applyClip();
}

void Renderer::popClip() {
    if (!state_->target.clips.empty()) state_->target.clips.pop_back();
    state_->applyClip();
}

void Renderer::pushColorMatrix(const ColorMatrix& matrix) {
    auto& matrices = state_->target.matrices;
    matrices.push_back(matrices.empty() ? matrix : chained(matrices.back(), matrix));
    state_->applyMatrix();
}

void Renderer::popColorMatrix() {
    if (!state_->target.matrices.empty()) state_->target.matrices.pop_back();
    state_->applyMatrix();
}

void Renderer::drawModel(const std::function<void(const ModelPass&)>& paint, int drawCalls) {
    Target& target = state_->target;
    if (!draws() || target.clip().empty()) return;
    state_->batch->flush();
    if (onlyCompares()) return void(++state_->batch->fingerprint);
    glDepthMask(GL_TRUE);
    if (target.slicesLeft == 0) state_->clearDepth();
    glEnable(GL_DEPTH_TEST);
    glDepthFunc(GL_LEQUAL);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glBindSampler(0, 0);
    state_->batch->drawCalls += drawCalls;

    constexpr float kRadius = 1.f / kDepthSlices;
    const float center = float(2 * target.slicesLeft-- - 1) * kRadius - 1;
    paint({target.units, center, kRadius, target.matrices.empty() ? nullptr : &target.matrices.back()});
    glActiveTexture(GL_TEXTURE0);
}

TexturePtr Renderer::renderToTexture(Size size, const std::function<void()>& paint) {
    const auto side = [](float units) {
        return units > 1 ? int(std::min<float>(std::ceil(units), Image::kMaxSide)) : 1;
    };
    const int width = side(size.width), height = side(size.height);
    size = Size(width, height);
    if (!draws()) return std::make_shared<Texture>(Image(width, height));

    // Returns to the outer target also when `paint` throws.
    struct Detour {
        State& state;
        Target outer;
        uint32_t fingerprint = state.batch->fingerprint;
        ~Detour() {
            state.batch->flush();
            glDeleteRenderbuffers(1, &state.target.depthBuffer);
            glDeleteFramebuffers(1, &state.target.framebuffer);
            state.target = std::move(outer);
            state.bindTarget();
            state.batch->fingerprint = fingerprint;
        }
    };

    state_->batch->flush();
    // OpenGL's rows run upwards.
    const TextureSlot slot{gl::makeTexture(width, height, nullptr), {0, 1}, {1 / size.width, -1 / size.height}};
    const auto texture = std::make_shared<Texture>(size, std::make_unique<TextureSlot>(slot));
    const Detour detour{*state_, std::exchange(state_->target, {.units = size, .viewport = {Vec2(), size}})};
    glGenFramebuffers(1, &state_->target.framebuffer);
    state_->bindTarget();
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, slot.name, 0);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    paint();
    return texture;
}

Image Renderer::readPixels() {
    if (!draws()) return {};
    state_->batch->flush();
    const Rect& port = state_->target.viewport;
    Image image(int(port.width), int(port.height));
    glReadPixels(int(port.x), int(port.y), image.width, image.height, GL_RGBA, GL_UNSIGNED_BYTE, image.pixels.data());
    std::vector<Color> row(size_t(image.width));
    const size_t rowBytes = row.size() * sizeof(Color);
    for (int y = 0; y < image.height / 2; ++y) {
        Color *upper = &image.at(0, y), *lower = &image.at(0, image.height - 1 - y);
        std::memcpy(row.data(), upper, rowBytes);
        std::memcpy(upper, lower, rowBytes);
        std::memcpy(lower, row.data(), rowBytes);
    }
    return image;
}

Rect letterbox(Size picture, Size surface) {
    const float scale = std::min(surface.width / picture.width, surface.height / picture.height);
    const Size size(std::max(1.f, std::round(picture.width * scale)),
                    std::max(1.f, std::round(picture.height * scale)));
    return {Vec2(std::floor((surface.width - size.width) / 2), std::floor((surface.height - size.height) / 2)), size};
}

}  // namespace vuro
