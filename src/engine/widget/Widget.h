#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Node.h"

namespace vuro {

enum class TouchPhase { Began, Moved, Ended, Cancelled };

// A node that windows are made of. While it is enabled and its touch is on, it claims a finger that comes down inside
// its box. A release outside the box, or a drag that scrolls the list around it, is Cancelled.
class Widget : public Node {
public:
    using TouchHandler = std::function<void(Widget&, TouchPhase)>;

    Widget();
    Widget(const Widget& other);

    // Each replaces its earlier handler and turns touch on. Clones share the handlers, and only `onTouch` tells which
    // of them was touched.
    void onTouch(TouchHandler handler);
    void onClick(std::function<void()> handler);  // at Ended, after the touch handler
    void fire(TouchPhase phase);                  // calls the handlers, whatever the switches say

    // Window points of the running or last touch.
    Vec2 touchBeganPoint() const { return began_; }
    Vec2 touchMovePoint() const { return moved_; }
    Vec2 touchEndPoint() const { return ended_; }
    bool isPressed() const { return finger_.has_value(); }

    bool isEnabled() const { return switches_.enabled; }
    void setEnabled(bool on);  // off: no touches, and the disabled look
    bool isBright() const { return switches_.bright; }
    void setBright(bool on);  // off: the disabled look alone
    bool isHighlighted() const { return highlighted_; }
    void setHighlighted(bool on);  // the pressed look; a touch sets and clears it
    bool isTouchEnabled() const { return switches_.touch; }
    void setTouchEnabled(bool on);
    bool swallowsTouches() const { return switches_.swallow; }
    void setSwallowTouches(bool on);
    void setTouchMargin(float margin) { switches_.touchMargin = margin; }  // widens the box on all sides

    // The text of a label, the title of a button … A widget without text ignores it and answers "".
    virtual void setText(std::string_view /*text*/) {}
    virtual std::string text() const { return {}; }

    // True while the widget needs the running drag for itself, so that a list around it keeps still.
    virtual bool keepsDrag() const { return false; }

protected:
    bool looksDisabled() const { return !isEnabled() || !isBright(); }
    virtual void refreshLook() {}                                        // a switch has changed
    virtual void handleTouch(TouchPhase /*phase*/, Touch& /*touch*/) {}  // before the handlers
    virtual bool hearsChildren() const { return false; }

    Ref<Node> cloneSelf() const override;
    void onEnterScene() override;
    void onLeaveScene() override;
    void onRemoved() override;

private:
    struct Switches {
        bool enabled = true, bright = true, touch = false, swallow = true;
        float touchMargin = 0;
    };

    void listen();
    bool takesTouchAt(Vec2 point) const;
    bool press(Touch& touch);
    void drag(Touch& touch);
    void release(Touch& touch, TouchPhase phase);

    Switches switches_;
    TouchHandler touchHandler_;
    std::function<void()> clickHandler_;
    ListenerId listener_ = 0;
    std::optional<int> finger_;
    Vec2 began_, moved_, ended_;
    bool highlighted_ = false;
};

}  // namespace vuro
