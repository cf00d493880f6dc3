#include "ui/list/KMListView.h"

namespace vuro {

namespace {
constexpr float kDefaultGap = 5;
constexpr double kSnapSeconds = 0.1;
constexpr Node::Tag kSnapAction = 0x534E4150;
}  // namespace

KMListView* KMListView::create(Node& container, Size itemSize, ScrollDirection scrollType, std::optional<float> gap,
                               Factory factory) {
    const float item = scrollType == ScrollDirection::Vertical ? itemSize.height : itemSize.width;
    const float step = std::max(1.f, item + gap.value_or(kDefaultGap));
    return container.add(make<KMListView>(container.boundingBox().size(), scrollType, step, std::move(factory)), 1);
}

KMListView::KMListView(Size size, ScrollDirection scrollType, float step, Factory factory)
    : Node(size),
      scrolltype(scrollType),
      moveDis(step),
      showNum(static_cast<int>((scrollType == ScrollDirection::Vertical ? size.height : size.width) / step) + 2),
      addfun(std::move(factory)) {}

void KMListView::onEnterScene() {
    if (listener != 0) return;
    const auto began = [this](Touch& touch) {
        stopAllActions();
        if (!contains(touch.location)) return true;
        beginTouch = touch.location;
        starPos = oldMovePos = toLocal(touch.location);
        canMove = true;
        return true;
    };
    const auto moved = [this](Touch& touch) {
        if (canMove && contains(touch.location)) moveChild(toLocal(touch.location));
    };
    const auto ended = [this](Touch& touch) {
        canMove = false;
        TouchEnd(touch.location);
        beginTouch.reset();
    };
    listener = addTouchListener({began, moved, ended, ended, /*swallow=*/false});
}

void KMListView::initData(int count, std::optional<int> startId) {
    maxid = count;
    if (startId) {
        if (*startId <= count) showFrom(std::max(1, *startId));
    } else if (count <= showNum || !startchildid) {
        showFrom(1);
    }
}

void KMListView::resetData(int count, std::optional<int> changedId) {
    maxid = count;
    if (changedId && startchildid && *changedId >= *startchildid && *changedId <= *startchildid + showNum) showFrom(1);
}

void KMListView::showFrom(int number) {
    removeOldChild();
    startchildid = number;
    showNewChild();
}

Node* KMListView::getChildByMyTag(int number) const { return parent() ? parent()->child(Tag{number}) : nullptr; }

std::vector<Node*> KMListView::window() const {
    std::vector<Node*> items;
    for (int step = 0; startchildid && step <= showNum; ++step) {
        if (Node* item = getChildByMyTag(*startchildid + step)) items.push_back(item);
    }
    return items;
}

void KMListView::removeOldChildByTag(int number) {
    if (Node* item = getChildByMyTag(number)) item->remove();
}

void KMListView::removeOldChild() {
    for (Node* item : window()) item->remove();
}

Vec2 KMListView::slot(int number) const {
    const float distance = moveDis * static_cast<float>(number - startchildid.value_or(1));
    return scrolltype == ScrollDirection::Vertical ? Vec2(0, height() - moveDis - distance) : Vec2(distance, 0);
}

void KMListView::addNewChildByTag(int number) {
    const Ref<Node> item = addfun ? addfun(number) : nullptr;
    if (!item || !parent()) return;
    const bool inFront = number <= startchildid.value_or(1);
    const Node* neighbour = getChildByMyTag(inFront ? number + 1 : number - 1);
    item->setPosition(neighbour ? neighbour->position() + forward() * (inFront ? moveDis : -moveDis) : slot(number));
    parent()->add(item, item->order(), Tag{number});
}

void KMListView::showNewChild() {
    for (int step = 0; startchildid && step <= showNum; ++step) addNewChildByTag(*startchildid + step);
}

void KMListView::moveChild(Vec2 ownPoint) {
    if (!startchildid) return;
    int& first = *startchildid;
    const float drag = forwardPart(ownPoint - starPos);
    if (drag >= moveDis && first + showNum < maxid) {
        addNewChildByTag(first + showNum + 1);
        removeOldChildByTag(first++);
        starPos = ownPoint;
    } else if (-drag >= moveDis && first > 1) {
        addNewChildByTag(first - 1);
        removeOldChildByTag(first-- + showNum);
        starPos = ownPoint;
    }
    moveAllChild(forwardPart(ownPoint - oldMovePos));
    oldMovePos = ownPoint;
}

void KMListView::moveAllChild(float way) {
    for (Node* item : window()) item->setPosition(item->position() + forward() * way);
}

void KMListView::TouchEnd(Vec2 windowPoint) {
    if (beginTouch) resetList(forwardPart(windowPoint - *beginTouch) > 0 ? Way::Forward : Way::Back);
}

// Only the last five places of the window count.
bool KMListView::reachesPastEnd() const {
    return std::ranges::any_of(window(), [this](const Node* item) {
        const Vec2 at = item->position();
        const bool past = scrolltype == ScrollDirection::Vertical ? at.y < 0 : at.x + moveDis > width();
        return past && item->tag() >= *startchildid + showNum - 4;
    });
}

void KMListView::resetList(Way way) {
    if (!startchildid) return;
    const Node* first = getChildByMyTag(*startchildid);
    const bool leavesGap = first && forwardPart(first->position() - slot(*startchildid)) < 0;
    if (way == Way::Forward ? !reachesPastEnd() : leavesGap) moveTagToBegin();
}

// The last window is longer than the view: snapped to its start, it would hide the last items for good.
void KMListView::moveTagToBegin() {
    if (!startchildid) return;
    const Node* first = getChildByMyTag(*startchildid);
    const bool pulledPastEnd = *startchildid > 1 && first && forwardPart(first->position() - slot(*startchildid)) > 0;
    const float filled = moveDis * static_cast<float>(std::min(maxid - *startchildid, showNum) + 1);
    const float view = scrolltype == ScrollDirection::Vertical ? height() : width();
    const Vec2 shift = forward() * (pulledPastEnd ? std::max(0.f, filled - view) : 0);
    for (Node* item : window()) {
        item->stopActionsByTag(kSnapAction);
        item->runAction(act::moveTo(kSnapSeconds, slot(static_cast<int>(item->tag())) + shift), kSnapAction);
    }
}

}  // namespace vuro
