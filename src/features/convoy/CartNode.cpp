#include "features/convoy/CartNode.h"

#include <algorithm>
#include <cmath>

#include "ui/cells/RoleHead.h"
#include "ui/kit/Seconds.h"

namespace vuro {

namespace {

constexpr float kPressedScale = 0.9f, kFlagLift = 25;
constexpr Vec2 kCargoPlace{8, 62}, kBadgePlace{56, 54};
constexpr Size kHeadSize{30, 30};
constexpr double kMarkerStep = 32;
constexpr int kFrontOrder = 1000;

Vec2 pointOf(MapPoint point) { return {float(point.x), float(point.y)}; }

double distance(MapPoint from, MapPoint to) { return std::hypot(to.x - from.x, to.y - from.y); }

std::string escortImage(std::string_view stem, const Value& number) {
    return valueToString("newui/escort/", stem, number, ".png");
}

void createPath(Node& layer, std::string_view image, Vec2 place, double distanceFromStart) {
    ImageView* marker = layer.add(make<ImageView>(image));
    marker->setPosition(place);
    marker->data() = distanceFromStart;
}

}  // namespace

Vec2 caculatePlayerPos(const EscortLine& route, double travelled) {
    for (size_t i = 1; i < route.path.size(); ++i) {
        const double length = distance(route.path[i - 1], route.path[i]);
        const Vec2 from = pointOf(route.path[i - 1]), to = pointOf(route.path[i]);
        if (travelled <= length) return from + (to - from) * float(travelled / length);
        travelled -= length;
    }
    return pointOf(route.path.back());
}

CartNode::CartNode(std::function<void(CartNode&)> tapped)
    : cargo_(add(make<ImageView>())),
      head_(add(make<ImageView>())),
      badge_(add(make<ImageView>(), 0, std::string("status"))) {
    cargo_->setPosition(kCargoPlace);
    head_->setPosition(kCargoPlace);
    head_->setSize(kHeadSize);
    badge_->setPosition(kBadgePlace);
    const auto touched = [this, tapped = std::move(tapped)](Widget&, TouchPhase phase) {
        setScale(phase == TouchPhase::Began || phase == TouchPhase::Moved ? kPressedScale : 1);
        if (phase == TouchPhase::Ended) tapped(*this);
    };
    onTouch(touched);
    cargo_->onTouch(touched);
}

void CartNode::start(const ConvoyCart& record) {
    cart = record;
    route = EscortMapConf::getMapLinePosArrById(cart.pathid).value();
    load(escortImage("car", cart.quality));
    cargo_->load(escortImage("tou", cart.quality));
    RoleHead::create(head_, cart.body, cart.hd);
    updatePlayerStatus();
    elapsed_ = std::clamp<int64_t>(cart.age(), 0, cart.duration());
    locationPlayer();
    everySecond(*this, [this, first = elapsed_](int64_t passed) { return tick(first + passed); });
}

bool CartNode::tick(int64_t elapsed) {
    if (secondsLeft() == 0) {
        if (arrived) arrived();
        remove();
        return false;
    }
    elapsed_ = std::min(elapsed, cart.duration());
    if (!cart.standsStill()) locationPlayer();
    if (status == CartStatus::Protected) updatePlayerStatus();
    if (moved) moved();
    return true;
}

void CartNode::locationPlayer() {
    setPosition(caculatePlayerPos(route, travelled()));
    setOrder(kFrontOrder - int(std::floor(position().y)));
}

void CartNode::updatePlayerStatus() {
    status = cart.status();
    badge_->setVisible(status != CartStatus::None && badge_->load(escortImage("icon", status)));
}

void createLines(Node& layer, const EscortLine& route, double travelled) {
    layer.removeChildren();
    double before = 0;
    for (size_t i = 1; i < route.path.size(); ++i) {
        const double length = distance(route.path[i - 1], route.path[i]);
        for (double along = kMarkerStep; along <= length; along += kMarkerStep) {
            const double at = before + along;
            if (at > travelled) createPath(layer, "newui/escort/dian.png", caculatePlayerPos(route, at), at);
        }
        before += length;
    }
    createPath(layer, "newui/escort/finish.png", pointOf(route.path.back()) + Vec2(0, kFlagLift), route.distance - 1);
}

void removePassedMarkers(Node& layer, double travelled) {
    for (Node* marker : layer.children()) {
        if (marker->data().toNumber() <= travelled) marker->remove();
    }
}

}  // namespace vuro
