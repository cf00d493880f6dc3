/*
 * Shows and closes the small windows over the fight: text bubbles, and pop-ups with skill details
 * or a choice of fighters. ShowTips and showPopUp close what is there before they open something
 * new, so there is one bubble and one pop-up at most. A pop-up comes with a catcher panel over the
 * whole window that closes it on a click. ShowSkillTipsInfo and ShowItemTipsInfo tie such windows
 * to a press on a cell.
 */
#include "features/battle/popups/PopUps.h"

#include <algorithm>

#include "config/combat/AbilityTexts.h"
#include "config/combat/SkillsConf.h"
#include "engine/Director.h"
#include "engine/widget/Panel.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/panel/CombatWidgets.h"
#include "ui/kit/Pointers.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

namespace {

// With these tags the closing functions find their nodes on the layer, so no pointers to them have
// to be kept.
constexpr Node::Tag tipstag = 9001, kCatcherTag = 55567, kPopUpTag = 55568;
constexpr float kWidestBubble = 400;
constexpr Vec2 kPressGaugePlace{80, 80};

void showSkillTip(int64_t skillId, int level) {
    if (!combatUI().Layer) return;
    const SkillRow& row = SkillsConf::getSkillById(skillId);
    PeerlessTipInfo info{row.icon, std::string(row.name), {}, level, Func::parseAddtionDesc(row.desc, level)};
    // The additional description goes on a line of its own, and an empty one adds no blank line.
    if (const std::string more = Func::parseAddtionDesc(row.addtionDesc, level); !more.empty())
        info.desc += "\n" + more;
    const Vec2 place(fromBottomRight({-766, 0}).x, Director::windowSize().height / 2 + 218 * fightScale());
    TCombatUI::showPopUp(place).CreateWsTips(info);
}

}  // namespace

void TCombatUI::ShowTips(std::string_view text, Vec2 place, std::optional<double> seconds, double wait) {
    // Removes the old bubble at once: with a delayed removal, two nodes would share the tag for a
    // while.
    CloseTips(true);
    const Ref<Node> bubble = combatUI().Layer ? TipsLayer::createTipsSprite(text, kWidestBubble).first : nullptr;
    if (!bubble) return;
    bubble->setScale(0.1f);
    bubble->setPosition(place);
    bubble->setVisible(wait == 0);
    combatUI()
        .Layer->add(bubble, 0, tipstag)
        ->runAction(act::sequence({act::delay(wait), act::show(), act::scaleTo(0.1, fightScale())}));
    // The time counts from the end of the growing: a wait of 1 and 4 seconds remove the bubble
    // after 5.1.
    if (seconds) bubble->runAction(act::sequence({act::delay(wait + 0.1 + *seconds), act::removeSelf()}));
}

// Unless it has to go now, the bubble stays another 0.3 seconds, so a short touch still lets it be
// seen. Does nothing without a bubble.
void TCombatUI::CloseTips(bool now) {
    Node* bubble = combatUI().Layer ? combatUI().Layer->child(tipstag) : nullptr;
    if (bubble) now ? bubble->remove() : void(bubble->runAction(act::sequence({act::delay(0.3), act::removeSelf()})));
}

// The layer must exist, which callers check beforehand. The returned pop-up is empty, belongs to
// the layer and is valid until DelTipsInfo.
fighterTips& TCombatUI::showPopUp(Vec2 place, bool swallow) {
    DelTipsInfo();
    Node& layer = *combatUI().Layer;
    Panel& catcher = *layer.add(make<Panel>(Director::windowSize()), 0, kCatcherTag);
    // If touches aren't swallowed, a tap beside the pop-up closes it and still reaches what lies
    // below.
    catcher.setSwallowTouches(swallow);
    catcher.onClick(DelTipsInfo);
    fighterTips& popUp = *layer.add(make<fighterTips>(), 0, kPopUpTag);
    popUp.setPosition(place);
    return popUp;
}

void TCombatUI::ShowFightBtn(const std::vector<TouchedFighter>& fighters, Vec2 place) {
    if (!combatUI().Layer) return;
    fighterTips& chooser = showPopUp(place, false);  // a tap beside it picks another fighter
    chooser.CreateButton(fighters);
    const Rect box = chooser.bg->worldBox();
    // Shifts the chooser back into the window: a box that begins at -20 moves up by 20, and one
    // that ends 30 above the window's height moves down by 30.
    chooser.setY(place.y + std::max(-box.y, 0.f) - std::max(box.top() - Director::windowSize().height, 0.f));
}

// The fighters on the touch list get their sign back first, so this happens even when the layer is
// gone. Calling it without an open pop-up is fine, and showPopUp does so.
void TCombatUI::DelTipsInfo() {
    for (const int index : combat().TouchList) {
        if (TFighter* fighter = TFighter::Get(index)) fighter->marks.showBtnSelect(true);
    }
    if (!combatUI().Layer) return;
    combatUI().Layer->removeChild(kPopUpTag);
    combatUI().Layer->removeChild(kCatcherTag);
}

// held runs before the tip opens, so whatever it closes can't be the new pop-up. A missing level
// counts as 1.
void ShowSkillTipsInfo(Node& cell, std::function<void()> held, int64_t skillId, std::optional<int> level) {
    AddTouchProc(cell, kPressGaugePlace, [=] {
        held();
        showSkillTip(skillId, level.value_or(1));
    });
}

void ShowItemTipsInfo(Node& cell, std::function<void()> held) { AddTouchProc(cell, kPressGaugePlace, std::move(held)); }

}  // namespace vuro
