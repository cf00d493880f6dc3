#pragma once

#include <span>
#include <string_view>

#include "config/SmallList.h"

namespace vuro {

// A step of a guide: the widget that it points at, and how.
struct GuidestepRow {
    enum Constraint { kFree, kForced, kNoDrag };
    enum Side { kLeft, kRight, kAbove, kBelow };

    int id = 0;  // of the set
    int step = 0;
    std::string_view ui;  // "HomeUI", "tips" or a window
    int newui = 0;        // 1: any shown page; 0: the top of the window stack
    std::string_view panel, control;
    int targetid = 0;  // a tag; on some screens the id of a pet, mount, formation or item
    int constraint = kFree;
    int pos = kLeft;  // of the finger
    std::string_view msg;
    SmallList<int, 2> msgSize;    // shifts the message from the middle of the screen
    SmallList<int, 5> resetSize;  // unused, wider, higher, to the right, up
    SmallList<int, 2> validTask;  // the highlight goes when none of them is held
    SmallList<int, 1> sound;
    int talkClose = 1;  // and when a talk is open
};

namespace GuidestepConf {

inline constexpr int kMostSteps = 20;

std::span<const GuidestepRow> data();
const GuidestepRow* getGuidestepInfo(int id, int step);
int getMaxStep(int id);  // up to the first gap

}  // namespace GuidestepConf

}  // namespace vuro
