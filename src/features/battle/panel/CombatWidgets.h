#pragma once

#include "engine/widget/Widget.h"
#include "features/battle/records/BattleMessages.h"

namespace vuro {

// The parts of the layout "CombatUI"; all null while no fight shows.
struct CombatWidgets {
    Weak<Widget> Layer, otherws, mews, fightbtn, boutui, PanelIcon;
    Weak<Node> nodoublelayer;  // under the layout, for the peerless overlay
};

CombatWidgets& combatUI();

float fightScale();
Vec2 fromBottomRight(Vec2 offset);  // from the safe area's corner; the offset is in design units and gets the scale

// Of a command code from E_ATTACK to E_AUTO.
struct FightButtonInfo {
    std::string icon, disableicon;
    int cmd = 0;
};
FightButtonInfo g_FightBtnInfo(int code);

std::string skillIconPath(int icon);
std::string portraitPath(int64_t body, int fallback);

// The layout "FightSkillsUint", and a skill of the round on it, with its cool-down and whether it can be paid.
Ref<Widget> getUnitWidget();
void showSkill(Widget& cell, int kind, const SlotSkill& skill);

// For a layout that the client can't do without.
Ref<Widget> requireLayout(std::string_view name);

}  // namespace vuro
