/*
 * Draws a still picture of a figure in software, without perspective. Each triangle is turned to
 * the view, scaled to pixels and filled under a depth test, where a greater z is nearer. Body and
 * face are drawn first and then both again as outlines, all against the same depths, so the
 * outlines appear only where nothing nearer was drawn. The work is done at three times the size
 * and scaled down at the end, which smooths the edges.
 */
#include "art/figures/Portrait.h"

#include <cairo.h>

#include <array>
#include <functional>

namespace vuro::art {
namespace {

constexpr int kOversampling = 3;
constexpr float kOutlineWidth = 0.75f;

float crossOf(Vec3 a, Vec3 b, Vec3 c) { return (b.x - a.x) * (c.y - a.y) - (b.y - a.y) * (c.x - a.x); }

class Camera {
public:
    // `span` units of the figure fill the picture's side, so it must not be 0. The starting depth
    // lies behind whatever is drawn.
    Camera(Vec3 center, float span, int side)
        : picture(side, side), center_(center), zoom_(side / span), depths_(size_t(side) * side, -1e9f) {}

    // The outline is the inside of the surface, blown up a little. What isn't shown still hides what lies behind it.
    void draw(const Surface& surface, const Picture& texture, bool outline,
              const std::function<bool(int bone)>& shows) {
        for (size_t first = 0; first < surface.indices.size(); first += 3) {
            std::array<Surface::Vertex, 3> corners;
            for (size_t i = 0; i < 3; ++i)
                corners[i] = projected(surface.vertices[surface.indices[first + i]], outline);
            fill(corners, texture, outline, shows(corners[0].bone));
        }
    }

    Picture picture;

private:
    Surface::Vertex projected(Surface::Vertex vertex, bool outline) const {
        vertex.normal = view_.apply(vertex.normal);
        Vec3 point = view_.apply(vertex.position - center_);
        // Pushes the point out along its normal and back in depth, so that only a rim shows around
        // the surface. A normal of (1, 0) moves it 0.75 to the right and 1.125 back, before the
        // zoom.
        if (outline) point = point + Vec3(vertex.normal.x, vertex.normal.y, -1.5f) * kOutlineWidth;
        vertex.position = point.times({zoom_, -zoom_, 1}) + Vec3(picture.width(), picture.height(), 0) * 0.5f;
        return vertex;
    }

    static Pixel shaded(const Picture& texture, Vec2 uv, Vec3 normal, bool outline) {
        const auto column = std::clamp(int(uv.x * texture.width()), 0, texture.width() - 1);
        const auto row = std::clamp(int(uv.y * texture.height()), 0, texture.height() - 1);
        const Pixel paint = texture.pixels()[size_t(row) * texture.width() + column];
        // Light comes from the upper left front. A dot product of 0.4 or more is fully lit, -0.05
        // or less is fully in shade, and 0.175 is halfway.
        const float lit = std::clamp((normal.dot({-0.36f, 0.5f, 0.79f}) + 0.05f) / 0.45f, 0.f, 1.f);
        const Vec3 tone =
            outline ? Vec3(0.36f, 0.26f, 0.28f) : Vec3(0.76f, 0.7f, 0.8f) * (1 - lit) + Vec3(lit, lit, lit);
        return {uint8_t(paint.b * tone.z), uint8_t(paint.g * tone.y), uint8_t(paint.r * tone.x), 255};
    }

    void fill(const std::array<Surface::Vertex, 3>& corners, const Picture& texture, bool outline, bool shown) {
        const auto& [a, b, c] = corners;
        const float area = crossOf(a.position, b.position, c.position);
        // The sign of the area tells which way a triangle faces. Surfaces keep the negative ones
        // and outlines the positive ones. Triangles of no area drop out in both cases, so the
        // divisions by `area` below never meet 0.
        if (outline ? area <= 0 : area >= 0) return;
        Box3 box;
        for (const auto& corner : corners) box.include(corner.position);
        const int last = picture.width() - 1;
        const auto pixels = picture.pixels();
        for (int y = std::max(0, int(box.min.y)); y <= std::min(last, int(box.max.y)); ++y) {
            for (int x = std::max(0, int(box.min.x)); x <= std::min(last, int(box.max.x)); ++x) {
                const Vec3 point(x + 0.5f, y + 0.5f, 0);
                // The corners' weights at the pixel's centre. They share the sign of `area`, so
                // inside the triangle they are at least 0 for both windings.
                const float u = crossOf(point, b.position, c.position) / area,
                            v = crossOf(a.position, point, c.position) / area, w = 1 - u - v;
                const float depth = a.position.z * u + b.position.z * v + c.position.z * w;
                const size_t at = size_t(y) * picture.width() + x;
                if (u < 0 || v < 0 || w < 0 || depth <= depths_[at]) continue;
                depths_[at] = depth;
                // A hidden part still sets the depth and wipes what was drawn farther back, so a
                // face cuts its shape out of the hair behind it.
                pixels[at] = shown ? shaded(texture, a.uv * u + b.uv * v + c.uv * w,
                                            a.normal * u + b.normal * v + c.normal * w, outline)
                                   : Pixel{};
            }
        }
    }

    Transform3 view_ = Transform3::of({}, Quaternion::ofAngles({5, 0, 0}) * Quaternion::ofAngles({0, 17, 0}));
    Vec3 center_;
    float zoom_;
    std::vector<float> depths_;
};

}  // namespace

Picture portrait(const Figure& figure, const Picture& bodyTexture, const Picture& faceTexture, const Shot& shot) {
    using enum Shot::Shows;
    const int head = figure.findBone("head"), sway = figure.findBone("sway");
    const auto showsBody = [&](int bone) {
        return shot.shows == All || (shot.shows == Hair && (bone == head || bone == sway));
    };
    Camera camera(shot.center, shot.span, shot.side * kOversampling);
    for (bool outline : {false, true}) {
        camera.draw(figure.body, bodyTexture, outline, showsBody);
        camera.draw(figure.face, faceTexture, outline, [&](int) { return shot.shows != Hair; });
    }
    // Cairo has to be told that the pixels were written directly, before the surface is used as a
    // source.
    cairo_surface_mark_dirty(camera.picture.surface());
    Picture result(shot.side, shot.side);
    result.draw(camera.picture, 0, 0, 1.0 / kOversampling);
    return result;
}

}  // namespace vuro::art
