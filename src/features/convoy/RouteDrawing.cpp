#include "features/convoy/RouteDrawing.h"

#include <cmath>
#include <numbers>

#include "engine/widget/ImageView.h"

namespace vuro::RouteDrawing {

namespace {

constexpr float kLineHeight = 8;

std::string nameOf(int x, int y) { return valueToString(x, "_", y); }

}  // namespace

Node* createPlace(Node& posLayer, int x, int y) {
    ImageView* place = posLayer.add(make<ImageView>("ui/escort/place.png"), 0, nameOf(x, y));
    place->setPosition(float(x), float(y));
    place->setTouchEnabled(true);
    return place;
}

Node* getPathPos(const Node& posLayer, int x, int y) { return posLayer.child(nameOf(x, y)); }

float createLine(Node& lineLayer, Vec2 from, Vec2 to) {
    const Vec2 span = to - from;
    ImageView* line = lineLayer.add(make<ImageView>("ui/escort/line.png"));
    line->setCaps({{5, 3}, {1, 1}});
    line->setSize({std::hypot(span.x, span.y), kLineHeight});
    line->setPosition(from + span * 0.5f);
    line->setRotation(-std::atan2(span.y, span.x) * 180 / std::numbers::pi_v<float>);
    return line->width();
}

void setLine(const Node& posLayer, Node& lineLayer, int x1, int y1, int x2, int y2) {
    const Node *from = getPathPos(posLayer, x1, y1), *to = getPathPos(posLayer, x2, y2);
    if (from && to) createLine(lineLayer, from->position(), to->position());
}

}  // namespace vuro::RouteDrawing
