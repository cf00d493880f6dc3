/*
 * Places nodes in the window, or in the part of it inside the safe margins. The placing functions
 * choose a scale, turn the position type into a fraction per axis, and give that fraction of the
 * leftover room to placeCorner as the lower left corner. The scale has to be set before that,
 * since placeCorner reads it. The other functions convert or test points.
 */
#include "ui/kit/Placement.h"

#include "core/state/SafeArea.h"
#include "core/state/Startup.h"
#include "engine/Director.h"
#include "engine/sprite/KMResourceManager.h"

namespace vuro {

void setSafeAreaByUIType() {
    const int kind = startup().g_iScreenUIType;
    const int side = kind == 1 ? 65 : kind == 2 ? 32 : 0;
    // Replaces the whole struct, so margins set earlier don't outlast this call.
    safeArea() = {.g_LEFT_EMPTY_WIDTH = side, .g_RIGHT_EMPTY_WIDTH = side};
}

Vec2 alignmentOf(int posType) {
    switch (posType) {
        case g_UIPOSTYPE_TOP: return {0.5, 1};
        case g_UIPOSTYPE_RIGHT: return {1, 0.5};
        case g_UIPOSTYPE_BOTTOM: return {0.5, 0};
        case g_UIPOSTYPE_LEFT: return {0, 0.5};
        case g_UIPOSTYPE_TOPRIGHT: return {1, 1};
        case g_UIPOSTYPE_TOPLEFT: return {0, 1};
        case g_UIPOSTYPE_BOTTOMRIGHT: return {1, 0};
        case g_UIPOSTYPE_BOTTOMLEFT: return {0, 0};
        default: return {0.5, 0.5};
    }
}

// The smaller ratio wins, so neither side overflows: room 2 times as wide but 1.5 times as high as
// the design gives 1.5.
float fitScale(Size room) { return std::min(room.width / g_BASE_WIDTH, room.height / g_BASE_HEIGHT); }

void placeCorner(Node& node, Vec2 lowerLeft) {
    // A position is where the anchor sits, so the anchor's share of the scaled size is added:
    // corner 10, width 200, scale 0.5 and anchor 0.5 give 60.
    node.setPosition(lowerLeft + Vec2(node.width() * node.scale().x * node.anchor().x,
                                      node.height() * node.scale().y * node.anchor().y));
}

void Func::setWinUiPosition(Node& node, int posType, bool fit) {
    const Size window = Director::windowSize();
    const float scale = fit ? fitScale(window) : 1;
    const Vec2 alignment = alignmentOf(posType);
    node.setScale(scale);
    // The leftover is counted from the design size, not the node's own. With 200 to spare across,
    // left adds 0, the middle 100 and right 200.
    placeCorner(node, {(window.width - g_BASE_WIDTH * scale) * alignment.x,
                       (window.height - g_BASE_HEIGHT * scale) * alignment.y});
}

void Func::setWindowPosBySafeArea(Node* widget, int posType, bool fit) {
    if (!widget) return;
    const Size window = Director::windowSize();
    const auto [left, right, top, bottom] = safeArea();
    const Size safe(window.width - float(left + right), window.height - float(top + bottom));
    if (fit) widget->setScale(fitScale(safe));

    // Without fitting, the middle is that of the whole window, shifted by the first margin.
    const auto along = [fit](float alignment, float safeLength, float wholeLength, float shown) {
        // Window 1000, margins 65 on both sides, node 400: the middle is (1000 - 400) / 2 + 65 =
        // 365 without fitting, and (870 - 400) / 2 + 65 = 300 with it.
        return ((alignment == 0.5f && !fit ? wholeLength : safeLength) - shown) * alignment;
    };
    const Vec2 alignment = alignmentOf(posType);
    // The x scale serves both directions, so the node must be scaled evenly.
    const Size shown = widget->size() * widget->scale().x;
    placeCorner(*widget, Vec2(left, bottom) + Vec2(along(alignment.x, safe.width, window.width, shown.width),
                                                   along(alignment.y, safe.height, window.height, shown.height)));
}

Vec2 Func::change_p(Vec2 point) {
    const Size window = Director::windowSize();
    // Each axis has its own ratio, so distances may stretch unevenly, but a point halfway across
    // stays halfway.
    return {point.x / g_BASE_WIDTH * window.width, point.y / g_BASE_HEIGHT * window.height};
}

void Func::widthToFullScreen(Node& widget) {
    widget.setPosition({});
    widget.setSize({Director::windowSize().width, widget.height()});
}

bool Func::checkPosOutUI(Vec2 point, const Node& widget, float scale) {
    // A position is in the parent's coordinates, so it's the parent that converts it.
    const Vec2 start = widget.parent() ? widget.parent()->toWorld(widget.position()) : widget.position();
    return Rect(start, widget.boundingBox().size() * scale).contains(point);
}

bool Func::isClickSprite(const Node* sprite, Vec2 point) {
    return sprite && KMResourceManager::isClickSprite(*sprite, point);
}

}  // namespace vuro
