#pragma once

#include "engine/widget/Widget.h"

namespace vuro {

struct SkillTipOptions {
    float pressedScale = 1;
    float x = 0;  // of the tip, from the middle of the window
};

// Shows a skill in the cell's "imgIcon"; a tap tells its name and effect. An unknown skill has neither.
void showSkillWithTip(Widget& cell, int skillId, SkillTipOptions options);

}  // namespace vuro
