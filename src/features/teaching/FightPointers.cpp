/*
 * Places and removes the tutorial's highlight on command buttons and fighters. The guide has one
 * shared highlight, so the leave functions check where it sits before they remove it.
 */
#include "features/teaching/FightPointers.h"

#include <algorithm>

#include "features/battle/fighter/TFighter.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/guide/Guide.h"
#include "features/guide/Highlight.h"

namespace vuro::FightPointers {

namespace {

constexpr float kRoundName = 10;  // the frame would cross the button's name otherwise
constexpr Size kLeastFigure{100, 150};

}  // namespace

Node* commandButton(Node::Tag tag) { return combatUI().PanelIcon ? combatUI().PanelIcon->child(tag) : nullptr; }

void pointAtButton(Node& button, std::string_view message) {
    Guide::AddEffect(button, {.size = Size(button.width() + kRoundName, button.height() + kRoundName),
                              .message = message,
                              .position = button.size().center(),
                              .frame = true});
}

void pointAtFighter(int index, int side, std::string_view message) {
    TFighter* fighter = TFighter::Get(index);
    if (!fighter || !fighter->life.isAlive()) return;
    // The frame grows with the fighter but never shrinks below 100 by 150. A shown height of 300
    // gives 200 by 300, centred at 125; a height of 120 keeps 100 by 150, centred at 50.
    const Size figure = kLeastFigure * std::max(fighter->body.shownHeight() / kLeastFigure.height, 1.f);
    Guide::AddEffect(fighter->auraSprite, {.size = figure,
                                           .side = side,
                                           .message = message,
                                           .position = Vec2(0, figure.height / 2 - 25),
                                           .frame = true,
                                           .onTop = true});
}

void leaveButtons() {
    const Node* mark = Guide::GetOldGuideByIdStep();
    // A mark outside the panel, such as one on a fighter, is left alone. Without a mark or a panel
    // there is nothing to tell apart, and the effect is removed.
    if (!mark || !combatUI().PanelIcon || mark->isInside(*combatUI().PanelIcon)) Guide::RemoveEffect();
}

void leaveFighters() {
    for (const TFighter* fighter : TFighter::all()) {
        // Only a highlight on a fighter's own aura counts, so one on a button stays.
        if (Guide::isHighlighted(&fighter->auraSprite)) Guide::RemoveEffect();
    }
}

}  // namespace vuro::FightPointers
