#pragma once

#include "engine/widget/Panel.h"

namespace vuro {

enum class ScrollDirection { Vertical, Horizontal };

// Whether a scroll view, list view or table view stands around the node.
bool isInsideList(const Node& node);

// Shows a part of its content, which follows finger and wheel. Its own size is the view's. What scrolls goes into
// `content()`; a child of the view itself stands still.
//
// The offset is the place of the content's lower left corner. With a view V and content C, a vertical one runs from
// V − C (the top) to 0 (the end), a horizontal one from 0 to V − C. Content smaller than the view stands at the top.
class ScrollView : public Panel {
public:
    static constexpr float kDragThreshold = 10;

    explicit ScrollView(Size view = {}, ScrollDirection direction = ScrollDirection::Vertical);
    ScrollView(const ScrollView& other);

    Node& content() const;
    Size innerSize() const { return innerSize_; }
    // The view stays as far from the start as the player or the offset has moved it last, as nearly as the new size
    // allows. So a list that is emptied and filled again keeps its place; with other things it needs `jumpToTop`.
    void setInnerSize(Size size);
    void setSize(Size view) override;

    bool isVertical() const { return direction_ == ScrollDirection::Vertical; }
    virtual void setDirection(ScrollDirection direction);
    void setBounce(bool on) { bounces_ = on; }  // on from the start
    void setBarImage(std::string_view path);    // shown while there is something to scroll; "" for no bar

    Vec2 getContentOffset() const { return alongAxis(offset_); }
    void setContentOffset(Vec2 offset, bool animated = false);  // outside the range it stays until the next touch
    Vec2 minOffset() const { return alongAxis(lowest()); }
    Vec2 maxOffset() const { return alongAxis(highest()); }
    void jumpToTop();     // the left of a horizontal view
    void jumpToBottom();  // its right

    void onScroll(std::function<void()> handler) { scrollHandler_ = std::move(handler); }  // every change of offset

    // The player moves the view, by finger or wheel: how far away from its start since the finger came down, and how
    // far beyond its start (positive) or end (negative) he has let it go.
    using MoveHandler = std::function<void(float way, float beyond)>;
    void onMoved(MoveHandler handler) { moveHandler_ = std::move(handler); }

    bool keepsDrag() const override { return isPressed() && gesture_ == Gesture::Drag; }

protected:
    virtual void scrolled() {}                 // the offset or a size has changed
    virtual void tapped(Vec2 /*ownPoint*/) {}  // no drag, and no widget inside has swallowed the touch
    void settle() { place_ = distanceFromStart(); }
    float along(Vec2 vector) const { return isVertical() ? vector.y : vector.x; }
    float along(Size size) const { return isVertical() ? size.height : size.width; }
    Vec2 alongAxis(float length) const { return isVertical() ? Vec2(0, length) : Vec2(length, 0); }
    float distanceFromStart() const { return distanceAt(offset_); }

    Ref<Node> cloneSelf() const override;
    bool hearsChildren() const override { return true; }
    void handleTouch(TouchPhase phase, Touch& touch) override;
    bool onInput(const InputEvent& event) override;
    void update(double delta) override;

private:
    enum class Gesture { Tap, Press, Drag, Foreign };  // Press: a tap that belongs to a widget inside

    float lowest() const;
    float highest() const;
    float clamped(float offset) const;
    float distanceAt(float offset) const { return isVertical() ? offset - lowest() : -offset; }
    float chosenOffset() const { return clamped(isVertical() ? lowest() + place_ : -place_); }
    void moveTo(float offset);
    void showAt(float offset);
    void tellMoved(float way, float beyond);
    void stop();
    void beginGesture(Touch& touch);
    void decideGesture(Touch& touch);
    void follow(float step);
    void coast(float seconds);
    void placeBar();

    ScrollDirection direction_;
    Size innerSize_;
    float place_ = 0;  // the distance from the start that was chosen last
    float offset_ = 0, velocity_ = 0, draggedThisFrame_ = 0;
    Gesture gesture_ = Gesture::Foreign;
    bool bounces_ = true, justReleased_ = false, glides_ = false;  // to the chosen place
    std::function<void()> scrollHandler_;
    MoveHandler moveHandler_;
    mutable Weak<Node> content_;
    ImageView* bar_ = nullptr;
};

}  // namespace vuro
