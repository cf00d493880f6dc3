#pragma once

#include <array>
#include <functional>
#include <memory>
#include <span>

#include "base/Color.h"
#include "base/Geometry.h"
#include "engine/render/ColorMatrix.h"
#include "engine/render/Texture.h"

namespace vuro {

enum class Blend : uint8_t { Normal, Additive };

// Channel by channel, alpha too.
Color tinted(Color color, Color tint);

struct Vertex {
    Vec2 position;
    Vec2 texel;  // in pixels of the texture, from its upper left
    Color color;
};

// A picture cut into three by three pieces. Columns run from left to right, rows from the bottom up.
struct SliceGrid {
    std::array<float, 4> x, y;            // in the node
    std::array<float, 4> texelX, texelY;  // in the texture, from its upper left
};

// What a vertex shader needs to put a 3D model into the picture:
//   gl_Position = vec4(windowPoint * 2.0 / windowUnits - 1.0, depthCenter + z * depthRadius, 1.0)
// with z from -1 (near) to 1 (far). Each pass has a slice of the depth range before all earlier ones.
struct ModelPass {
    Size windowUnits;
    float depthCenter = 0, depthRadius = 0;
    const ColorMatrix* colorMatrix = nullptr;  // of the tree that is being drawn, if any
};

// Draws in the order of the calls, gathering them into few draw calls. Colours are given with plain alpha. On a
// display that doesn't draw, every call is allowed and does nothing.
class Renderer {
public:
    explicit Renderer(bool draws);
    ~Renderer();

    bool draws() const;

    // The picture keeps its proportions inside the surface; the rest stays black.
    void setSurfaceSize(Size pixels);
    void beginFrame(Size windowUnits);
    void endFrame();

    // Tells whether `paint` would draw the same as was drawn since `startToCompare`. It then must draw no model itself.
    void startToCompare();
    bool repeats(const std::function<void()>& paint);
    bool onlyCompares() const;

    Size windowUnits() const;
    float pixelsPerUnit() const;
    Rect visibleRect() const;  // in window units: what the clips leave

    // `source` is in pixels from the texture's upper left. A negative width or height mirrors; beyond the texture
    // its edge pixels stretch. A picture that is neither scaled nor turned lands on whole pixels.
    void drawTexture(const Texture& texture, const Rect& source, const Rect& target, const Transform& toWindow,
                     Color color = kWhite, Blend blend = Blend::Normal);
    void drawSlices(const Texture& texture, const SliceGrid& grid, const Transform& toWindow, Color color = kWhite,
                    Blend blend = Blend::Normal);
    void fillRect(const Rect& target, const Transform& toWindow, Color color, Blend blend = Blend::Normal);
    // Three vertices a triangle; plain colours without a texture.
    void drawTriangles(const Texture* texture, std::span<const Vertex> vertices, const Transform& toWindow,
                       Color tint = kWhite, Blend blend = Blend::Normal);

    // Both nest: clips intersect, and the inner matrix works first.
    void pushClip(const Rect& windowUnits);
    void popClip();
    void pushColorMatrix(const ColorMatrix& matrix);
    void popColorMatrix();

    // Hands OpenGL to `paint`, with viewport and clip set, depth test and depth writes on, and blending for
    // premultiplied colours. It may change program, vertex array, buffers, textures, culling, blending and depth
    // state and need not restore them. It must not call the renderer.
    void drawModel(const std::function<void(const ModelPass&)>& paint, int drawCalls = 1);

    // What `paint` draws between (0, 0) and `size`, on a clear ground. Works inside and outside a frame.
    TexturePtr renderToTexture(Size size, const std::function<void()>& paint);

    // The picture without the black bars; empty when nothing is drawn. In a window, call it before present().
    Image readPixels();

    int drawCalls() const;  // since beginFrame

private:
    struct State;
    std::unique_ptr<State> state_;
};

// The largest rectangle of whole pixels with the picture's proportions, centred in the surface.
Rect letterbox(Size picture, Size surface);

}  // namespace vuro
