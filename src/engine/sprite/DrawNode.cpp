/*
 * Breaks polygons into coloured triangles as they are added, and draws them all in one call with
 * the node's tint. The fill is added before the border, so the border covers the edge of its fill.
 */
#include "engine/sprite/DrawNode.h"

namespace vuro {
namespace {

Vec2 normalOf(Vec2 from, Vec2 to) {
    const Vec2 along = to - from;
    return along == Vec2() ? Vec2() : Vec2(-along.y, along.x) / along.length();
}

// From a corner to where the two edges meet when each is moved out by 1; cut short at very sharp corners.
Vec2 mitre(Vec2 before, Vec2 corner, Vec2 after) {
    const Vec2 first = normalOf(before, corner), second = normalOf(corner, after);
    // At a right angle the normals (0, 1) and (-1, 0) give (-1, 1), about 1.41 long. The floor of
    // 0.1 bounds the length where the second edge nearly turns back.
    return (first + second) / std::max(0.1f, 1 + first.x * second.x + first.y * second.y);
}

}  // namespace

void DrawNode::addFan(const std::vector<Vec2>& corners, Color color) {
    if (color.a == 0) return;
    for (size_t i = 2; i < corners.size(); ++i) {
        for (const Vec2 corner : {corners[0], corners[i - 1], corners[i]}) vertices_.push_back({corner, {}, color});
    }
}

void DrawNode::drawPolygon(const std::vector<Vec2>& corners, Color fill, float borderWidth, Color border) {
    addFan(corners, fill);
    if (borderWidth <= 0) return;
    const auto at = [&](size_t index) { return corners[index % corners.size()]; };
    for (size_t i = 0; i < corners.size(); ++i) {
        const Vec2 from = at(i + 1), to = at(i + 2);
        // Half the width goes to either side, so the winding of the corners doesn't matter.
        // Neighbouring edges work out the same mitre at their shared corner and meet without a
        // gap.
        const Vec2 outFrom = mitre(at(i), from, to) * (borderWidth / 2);
        const Vec2 outTo = mitre(from, to, at(i + 3)) * (borderWidth / 2);
        addFan({from - outFrom, from + outFrom, to + outTo, to - outTo}, border);
    }
}

void DrawNode::drawRect(const Rect& rect, Color fill, float borderWidth, Color border) {
    drawPolygon({rect.origin(), {rect.right(), rect.y}, {rect.right(), rect.top()}, {rect.x, rect.top()}}, fill,
                borderWidth, border);
}

Ref<Node> DrawNode::cloneSelf() const { return make<DrawNode>(*this); }

void DrawNode::draw(Renderer& renderer, const Transform& toWindow, Color tint) {
    renderer.drawTriangles(nullptr, vertices_, toWindow, tint);
}

}  // namespace vuro
