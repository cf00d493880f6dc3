#pragma once

#include "features/battle/popups/fighterTips.h"

// What pops up on the command layer.
namespace vuro {

namespace TCombatUI {

// A bubble, after a wait.
void ShowTips(std::string_view text, Vec2 place = {300, 300}, std::optional<double> seconds = {}, double wait = 0);
void CloseTips(bool now);

// An empty one, which a tap beside it closes; the layer must stand. `swallow`: that tap does nothing else.
fighterTips& showPopUp(Vec2 place, bool swallow = true);
void ShowFightBtn(const std::vector<TouchedFighter>& fighters, Vec2 place);
void DelTipsInfo();

}  // namespace TCombatUI

// These start the long press on a picker's cell, and call `held` when it is complete.
void ShowSkillTipsInfo(Node& cell, std::function<void()> held, int64_t skillId, std::optional<int> level);
void ShowItemTipsInfo(Node& cell, std::function<void()> held);

}  // namespace vuro
