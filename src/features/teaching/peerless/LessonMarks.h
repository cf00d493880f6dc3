#pragma once

#include <string>

#include "engine/scene/Node.h"

// What the lessons of the peerless skills draw on the command layer.
namespace vuro::ShowNodouble {

struct Mark {
    const Node* target = nullptr;  // a frame closes in on it; without one the screen is dimmed
    std::string tip;
    bool finger = false;
    bool pulse = true;
    float margin = 0;
};

Node* showMark(const Mark& mark);  // in place of the last; answers its tip bubble, which may be null
void clearMarks();

Node* overlayPart(std::string_view path);  // of the peerless overlay; null while it is closed

}  // namespace vuro::ShowNodouble
