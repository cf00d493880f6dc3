#pragma once

#include "world/object/BaseObject.h"

// The meshes of models and their bounding boxes, written to the log.
namespace vuro::viewer {

// Tells the third of three presses that follow each other quickly, and then counts anew.
class QuickPresses {
public:
    bool isThird();

private:
    std::optional<double> secondLast_, last_;
};

void dumpModel(const BaseObject& avatar);  // nothing without a body sprite
void dumpAllModels(BaseObject& avatar);    // it wears each in turn, and keeps the one of the lowest id

}  // namespace vuro::viewer
