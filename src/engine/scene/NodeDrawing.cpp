/*
 * Draws a node and its subtree: works out the transform and tint, sets the clip and colour matrix
 * around both, then goes through inner parts, itself and children in drawing order.
 */
#include "engine/render/Renderer.h"
#include "engine/scene/NodeParts.h"

namespace vuro {

void Node::visit(Renderer& renderer, const Transform& parentToWindow, Color inherited) {
    if (!look_.visible) return;
    const Transform toWindow = parentToWindow * toParent();
    const Color tint = tinted(inherited, look_.tint);
    const Color passedDown = look_.passesColorDown ? tint : kWhite;
    Transform flipped = toWindow;
    // Maps x to width - x: in a box 100 wide, 10 lands on 90.
    if (look_.flippedX) flipped = flipped * Transform{-1, 0, 0, 1, width(), 0};
    if (look_.flippedY) flipped = flipped * Transform{1, 0, 0, -1, 0, height()};

    const bool clips = look_.clipping, recolors = look_.colorMatrix.has_value();
    if (clips) renderer.pushClip(toWindow.apply(Rect({}, size())));
    if (recolors) renderer.pushColorMatrix(*look_.colorMatrix);
    inDrawingOrder(
        [&] {
            // A fully transparent node skips only its own drawing; its children may still get
            // kWhite and show.
            if (tint.a > 0) guarded("drawing a node", [&] { draw(renderer, flipped, tint); });
        },
        [&](Node& child, bool inner) { child.visit(renderer, inner ? flipped : toWindow, inner ? tint : passedDown); });
    if (recolors) renderer.popColorMatrix();
    if (clips) renderer.popClip();
}

}  // namespace vuro
