#include "features/battle/panel/FirstHints.h"

#include <algorithm>

#include "core/constants/Objects.h"
#include "core/func/UserSettings.h"
#include "features/battle/commands/CommandState.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/popups/PopUps.h"
#include "features/guide/Guide.h"
#include "features/home/Home.h"

namespace vuro {

namespace {

constexpr double kSeconds = 6;
// From the edge of what is explained to the bubble's middle.
constexpr Vec2 kAbove{0, 30}, kBelow{0, -46}, kAsideOfFoes{265, -18};

bool fightsOnMySide(bool (*wanted)(const TFighter&)) {
    return std::ranges::any_of(TFighter::all(),
                               [wanted](const TFighter* one) { return one->nDir == MY_SIDE && wanted(*one); });
}

bool explain(const Node* widget, std::string_view text, Vec2 distance) {
    if (!widget || !widget->isOnScreen()) return false;
    const std::string key = "fightHint_" + widget->name();
    if (!getUserString(key).empty()) return false;
    setUserString(key, "1");
    const Rect box = widget->worldBox();
    const Vec2 edge(box.center().x, distance.y > 0 ? box.top() : box.y);
    TCombatUI::ShowTips(text, combatUI().Layer->toLocal(edge + distance), kSeconds);
    return true;
}

}  // namespace

void TCombatUI::explainNext() {
    if (!combatUI().Layer || !takesCommands() || !Guide::fightHints(false, combat().bout).empty()) return;
    const bool hasGeneral =
        fightsOnMySide([](const TFighter& one) { return one.objectType == g_FIGHTEROBJECT_HELPER; });
    const bool hasPeerless = fightsOnMySide([](const TFighter& one) { return one.wushuang > 0; });
    (hasGeneral && explain(Home::getChild("PanelHead__btnStarFight"), "点助战再选对手，星将先打他", kAsideOfFoes)) ||
        (hasPeerless && explain(combatUI().mews, "攒够无双值，就能放无双技", kAbove)) ||
        (!combat().m_bSPEEDUP && explain(combatUI().Layer->find("btnSpeedUp"), "嫌打得慢？点这里加速表演", kBelow));
}

}  // namespace vuro
