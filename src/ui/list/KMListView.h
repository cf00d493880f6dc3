#pragma once

#include "engine/widget/ScrollView.h"

namespace vuro {

// Scrolls a long list of which only a window of items exists: the numbers from `startchildid` to `startchildid` +
// `showNum`. The items are children of the container, tagged with their numbers from 1; the list itself only catches
// touches, and swallows none.
class KMListView : public Node {
public:
    // Is also asked for numbers above the count, and answers null where there is no item.
    using Factory = std::function<Ref<Node>(int number)>;

    static KMListView* create(Node& container, Size itemSize, ScrollDirection scrollType, std::optional<float> gap,
                              Factory factory);
    KMListView(Size size, ScrollDirection scrollType, float step, Factory factory);

    const ScrollDirection scrolltype;
    const float moveDis;  // from one item to the next
    const int showNum;
    std::optional<int> startchildid;  // none until it is first shown
    int maxid = 0;

    void initData(int count, std::optional<int> startId = {});
    void resetData(int count, std::optional<int> changedId = {});  // starts anew at 1 when that item is in the window

    Node* getChildByMyTag(int number) const;
    void removeOldChildByTag(int number);
    void removeOldChild();
    void addNewChildByTag(int number);
    void showNewChild();

    // The steps of a drag. "Forward" is up, or to the left: towards the higher numbers.
    enum class Way { Forward = 1, Back = 2 };
    void moveChild(Vec2 ownPoint);
    void moveAllChild(float way);
    void TouchEnd(Vec2 windowPoint);
    void resetList(Way way);
    void moveTagToBegin();

protected:
    void onEnterScene() override;
    void onRemoved() override { listener = 0; }

private:
    Vec2 forward() const { return scrolltype == ScrollDirection::Vertical ? Vec2(0, 1) : Vec2(-1, 0); }
    float forwardPart(Vec2 way) const { return way.x * forward().x + way.y * forward().y; }
    Vec2 slot(int number) const;
    std::vector<Node*> window() const;
    void showFrom(int number);
    bool reachesPastEnd() const;

    Factory addfun;
    Vec2 starPos, oldMovePos;
    std::optional<Vec2> beginTouch;
    bool canMove = false;
    ListenerId listener = 0;
};

}  // namespace vuro
