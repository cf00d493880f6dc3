#pragma once

#include "base/Signal.h"

// The dot on the home screen's skill button.
namespace vuro::SkillReminder {

bool getRedCircleFlag();  // a job skill can be raised
void setHomeUiSkillBtnStatus();

// Another page of skills, such as the guild's cultivation, sets the flag when it wants the dot too.
inline Signal<bool&> asking;

}  // namespace vuro::SkillReminder
