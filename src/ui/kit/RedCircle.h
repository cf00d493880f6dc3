#pragma once

#include <optional>
#include <string>

#include "engine/scene/Node.h"

// The red dot that says that something waits behind a button. A null widget is ignored.
namespace vuro::Func {

inline constexpr Node::Tag kRedCircleTag = 10996001;

// In the upper right corner, shifted by `offset`. A dot that is there already stays as it is.
void AddRedCircle(Node* widget, Vec2 offset = {});
void SetRedCircle(Node* widget, bool show, Vec2 offset = {});

struct RedAnimateOptions {
    float x = 0, y = 0;
    int locZOrder = 0;
    int alignType = 0;  // units digit across, tens digit up; each 1, 2 or 3
    std::string animationPath;
    float redCircleX = 0, redCircleY = 0;
};

// Adds (false), removes (true) or leaves alone (nothing) the looping highlight and the dot.
void SetTargetRedAnimate(Node* widget, std::optional<bool> removeAnimation, std::optional<bool> removeBadge = {},
                         const RedAnimateOptions& options = {});

// The two dots of the home screen that belong to no single feature.
void checkSocialityUIRedCircle();
void checkActivityUIRedCircle(bool show);

}  // namespace vuro::Func
