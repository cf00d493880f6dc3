#pragma once

#include "config/world/activities/EscortMapConf.h"
#include "engine/widget/ImageView.h"
#include "features/convoy/Convoy.h"

namespace vuro {

Vec2 caculatePlayerPos(const EscortLine& route, double travelled);

// A cart on the map. It moves on once a second.
class CartNode final : public ImageView {
public:
    explicit CartNode(std::function<void(CartNode&)> tapped);

    // Places it where the record's times say, and starts it from there. The route must exist.
    void start(const ConvoyCart& record);

    int64_t secondsLeft() const { return cart.duration() - elapsed_; }
    double travelled() const { return route.distance * double(elapsed_) / double(cart.duration()); }

    ConvoyCart cart;
    CartStatus status = CartStatus::None;
    EscortLine route;
    std::function<void()> moved, arrived;

private:
    bool tick(int64_t elapsed);
    void locationPlayer();
    void updatePlayerStatus();

    ImageView *cargo_, *head_, *badge_;
    int64_t elapsed_ = 0;
};

// The dots on the way that the own cart has yet to go, and the flag at its end.
void createLines(Node& layer, const EscortLine& route, double travelled);
void removePassedMarkers(Node& layer, double travelled);

}  // namespace vuro
