#include "features/chat/bullets/BulletLanes.h"

#include <algorithm>

#include "base/Random.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

constexpr float mScreenLineHeight = 48, mMsgSpeed = 100, mMsgMiniSpace = 16;
constexpr float kBackScale = 0.8f, kBackDrop = 16, kSmallestSize = 8, kUsualSize = 25;
constexpr int kFrontOrder = 100, kBackOrder = 50;

int drawFrom(std::vector<int>& lanes) {
    const auto drawn = lanes.begin() + Random::between(0, static_cast<int>(lanes.size()) - 1);
    const int lane = *drawn;
    lanes.erase(drawn);
    return lane;
}

}  // namespace

std::vector<int> BulletLanes::freeLanes(Layer layer) const {
    const auto blocks = [this](const Node* label) {
        return label && label->boundingBox().right() > width() - mMsgMiniSpace;
    };
    std::vector<int> lanes;
    for (int lane = 0; lane < mScreenLineNumber; ++lane) {
        if (std::ranges::none_of(flying_[layer][lane], blocks)) lanes.push_back(lane);
    }
    return lanes;
}

void BulletLanes::procScreenBullet(std::span<const BulletComment> due) {
    if (due.empty()) return;
    std::vector<int> front = freeLanes(kFront), back = freeLanes(kBack);
    for (const BulletComment& comment : due) {
        if (!front.empty()) {
            launch(comment, drawFrom(front), kFront, 0);
        } else if (!back.empty()) {
            launch(comment, drawFrom(back), kBack, kBackDrop);
        } else if (comment.forceshow) {
            launch(comment, Random::between(0, mScreenLineNumber - 1), kBack, 2 * kBackDrop);
        }
    }
}

void BulletLanes::launch(const BulletComment& comment, int lane, Layer layer, float drop) {
    const auto size = static_cast<float>(comment.msgSize);
    const float fontSize = layer == kFront ? size : size * kBackScale;
    const std::string markup = colored(Color::rgb(comment.msgColor & 0xFFFFFF),
                                       "<shadow>" + ToNewRichStr(comment.strInfo, allFaces()) + "</shadow>");
    Node* label = add(CreateRichItem2(0, 0, markup, fontSize < kSmallestSize ? kUsualSize : fontSize),
                      layer == kFront ? kFrontOrder : kBackOrder);
    const float laneBottom = height() - 2 - static_cast<float>(lane + 1) * mScreenLineHeight;
    label->setPosition(width(), laneBottom + (mScreenLineHeight - size) / 2 - drop);
    const float way = width() + label->width() + 10;
    label->runAction(act::sequence({act::moveBy(way / mMsgSpeed, {-way, 0}), act::removeSelf()}));

    std::erase_if(flying_[layer][lane], [](const Node* gone) { return gone == nullptr; });
    flying_[layer][lane].emplace_back(label);
}

}  // namespace vuro
