#pragma once

#include "ui/tips/BaseUI.h"

namespace vuro {

// A pop-up of the tips host (tips.h). A unit takes its data in the constructor and fills its layout in `initView`.
class BaseTip : public BaseUI {
public:
    // What a touch beside the unit's own widgets does.
    enum class Outside {
        Closes,           // and goes on to what lies below
        ClosesOnRelease,  // and is swallowed
        Blocked,          // a dialog: all below is dimmed
    };

    bool init() override;
    void initPos(std::optional<Vec2> point);  // beside the point, or in the middle

    virtual void close();                                 // by a touch outside
    virtual void closedByHost() {}                        // in whatever way; it has left the screen
    virtual bool standsAtTouch() const { return false; }  // in window points, neither scaled nor centred

protected:
    explicit BaseTip(std::string name, Outside outside = Outside::Closes)
        : BaseUI(std::move(name)), outside_(outside) {}

    virtual void initView() {}
    void closeAfter(double seconds);
    void coverWindow(Node& node) const;  // a child of the unit or of its layout
    void dimBackground();

private:
    void iniBg();

    Outside outside_;
};

}  // namespace vuro
