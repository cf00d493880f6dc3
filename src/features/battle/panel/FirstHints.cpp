/*
 * Picks at most one unexplained part of the fight screen and shows a bubble beside it.
 * explainNext() tries the candidates in order, and explain() refuses those that are off screen or
 * already noted in the user settings. A shown hint is noted at once, so later rounds move on to
 * the next.
 */
#include "features/battle/panel/FirstHints.h"

#include <algorithm>

#include "core/constants/Objects.h"
#include "core/func/UserSettings.h"
#include "core/state/MyInfo.h"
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
constexpr double kGainSeconds = 1.5;                 // what a round adds to the gauge rises from it first
constexpr float kOverWidget = 20, kOverPrompt = 17;  // to the bubble's middle
constexpr float kAsideOfFoes = 305;

bool fightsOnMySide(bool (*wanted)(const TFighter&)) {
    return std::ranges::any_of(TFighter::all(),
                               [wanted](const TFighter* one) { return one->nDir == MY_SIDE && wanted(*one); });
}

// Returns true only if the bubble was shown, which is what lets the caller stop or go on. The
// state gives one widget several hints: "Fast" on btnSpeedUp is noted under
// fightHint_btnSpeedUpFast plus role and server.
bool explain(const Node* widget, std::string_view text, float aside = 0, std::string_view state = "") {
    const Node* prompt = combatUI().Layer->find("seltips");
    if (!prompt || !widget || !widget->isOnScreen()) return false;
    const std::string ofAllRoles = valueToString("fightHint_", widget->name(), state);  // as older versions noted it
    const std::string key = valueToString(ofAllRoles, "_", MyInfo.charid, "_", MyInfo.serverid);
    if (!getUserString(key).empty() || !getUserString(ofAllRoles).empty()) return false;
    setUserString(key, "1");
    const Rect box = widget->worldBox();
    // What stands at the top is explained between it and the line that asks for a target.
    const float promptTop = prompt->worldBox().top();
    // World y grows upward, so this holds when the widget's lower edge is above the prompt's top.
    // The bubble's middle then goes 17 scaled units above the prompt, otherwise 20 above the
    // widget.
    const bool isAtTop = box.y > promptTop;
    const Vec2 way(aside, isAtTop ? kOverPrompt : kOverWidget);
    const Vec2 place = Vec2(box.center().x, isAtTop ? promptTop : box.top()) + way * fightScale();
    TCombatUI::ShowTips(text, combatUI().Layer->toLocal(place), kSeconds, isAtTop ? 0 : kGainSeconds);
    return true;
}

}  // namespace

void TCombatUI::explainNext() {
    if (!combatUI().Layer || !takesCommands() || !Guide::fightHints(false, combat().bout).empty()) return;
    const bool hasGeneral =
        fightsOnMySide([](const TFighter& one) { return one.objectType == g_FIGHTEROBJECT_HELPER; });
    const bool hasPeerless = fightsOnMySide([](const TFighter& one) { return one.wushuang > 0; });
    // The chain below stops at the first hint that was shown. The speed button has one text for
    // each state, and the fast one is left out once chosenSpeedUp() holds.
    const Node* speed = combatUI().Layer->find("btnSpeedUp");
    (hasGeneral && explain(Home::getChild("PanelHead__btnStarFight"), "点助战再选对手，星将先打他", kAsideOfFoes)) ||
        (hasPeerless && explain(combatUI().mews, "攒够无双值，就能放无双技")) ||
        (combat().m_bSPEEDUP ? !chosenSpeedUp() && explain(speed, "已自动加速，点这里恢复常速", 0, "Fast")
                             : explain(speed, "现在是常速，点这里就能加速"));
}

}  // namespace vuro
