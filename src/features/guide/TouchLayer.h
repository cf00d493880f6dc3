#pragma once

#include <optional>

#include "engine/scene/Node.h"

// The tutorial sees every touch first: it holds back what a step forbids, and moves the guide on after the rest.
namespace vuro::Guide {

struct TouchRules {
    bool TouchEnable = false;
    std::optional<Rect> guideRect;  // a touch that ends there takes the highlight away at once
    std::optional<Rect> cRect;      // only touches inside it pass,
    Weak<Node> twin;                // or on another button for the same
    bool moveDisable = false;
    bool TouchGuide = false;  // an advance is pending
};
TouchRules& touchRules();

bool isAsked();  // a question stands, which comes before any step
void LayoutListener(bool on);
void enableTouchLayer(bool on);
void procNoTouchLayout(bool on);
void dropPendingAdvance();
void releaseUnmarkedHole();  // one whose highlight has gone would block the screen without a sign

}  // namespace vuro::Guide
