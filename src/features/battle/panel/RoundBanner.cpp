/*
 * Keeps the banner's round number, prompt, rounds left and formation buttons in step with the
 * fight. The widgets already exist in the layout and are only filled, shown or hidden, while
 * formation tips and ground pictures are added as new nodes. SetZhenFaInfo() stores the formations
 * in commands().ZhenData and hooks up the buttons that open a tip through btnZhen().
 */
#include "features/battle/panel/RoundBanner.h"

#include <algorithm>

#include "base/Text.h"
#include "config/combat/fight/ZhenfaConf.h"
#include "engine/Director.h"
#include "engine/sprite/KMResourceManager.h"
#include "engine/sprite/Sprite.h"
#include "engine/widget/ImageView.h"
#include "features/battle/commands/CommandState.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/popups/fighterTips.h"
#include "features/battle/scene/TCombat.h"
#include "ui/cells/CellImages.h"

namespace vuro::TCombatUI {

namespace {

constexpr std::string_view kDigits[] = {"roundNum1", "roundNum2", "roundNum3"};
constexpr float kDigitsCentre = 188, kDigitStep = 20, kNarrowDigitStep = 14, kPromptMargin = 20;
constexpr int kHighestRound = 999, kFewRounds = 5, kGroundSlot = 2;
constexpr Node::Tag kFormationTipTag = 55569;

void btnZhen(int side) {
    // An open tip goes first, so one at most is up, whichever side was pressed.
    DelZhenTipsInfo();
    fighterTips& tip = *combatUI().Layer->add(make<fighterTips>(), 0, kFormationTipTag);
    const float height = tip.CreateZhenTips(side);
    const Size window = Director::windowSize();
    // Half the tip's height is taken off as well, so that its upper edge keeps the same distance
    // from the window's top however tall it is.
    tip.setPosition(window.width / 2 + (side == OTHER_SIDE ? -150 : 150), window.height - 130 - height / 2);
}

void showFormationButton(int side, const ZhenfaRow& row) {
    auto* button = combatUI().boutui ? combatUI().boutui->child<ImageView>(valueToString("btnZhen", side)) : nullptr;
    if (!button) return;
    button->setVisible(true);
    button->setTag(side);
    button->onClick([side] { btnZhen(side); });
    loadNumbered(*button, "itemsIcon/", row.icon, 1);
}

void addGround(const Formation& formation) {
    // The picture lies under slot kGroundSlot of the formation's side and is turned upside down
    // for the other side. Without a picture or a background layer nothing is added.
    const auto ground = KMResourceManager::getUiSprite(numberedImage("fight/zhenfabg/", formation.id));
    if (!ground || !combat().bgLayer) return;
    ground->setPosition(TCombat::GetXYByPos(vuro::slotOf(formation.side, kGroundSlot)));
    ground->setFlippedY(formation.side == OTHER_SIDE);
    ground->setScale(fightScale());
    combat().bgLayer->add(ground);
}

}  // namespace

void showRound(int round) {
    if (!combatUI().boutui) return;
    // The clamp keeps the number within the three digit widgets and free of a minus sign.
    const std::string number = std::to_string(std::clamp(round, 0, kHighestRound));
    const float step = number.size() == std::size(kDigits) ? kNarrowDigitStep : kDigitStep;
    for (size_t place = 0; place < std::size(kDigits); ++place) {
        auto& digit = *combatUI().boutui->child<ImageView>(kDigits[place]);
        digit.setVisible(place < number.size());
        if (!digit.isVisible()) continue;
        digit.load(valueToString("godui/base/digits/fight/", number.substr(place, 1), ".png"));
        // Centres the digits in use on 188: round 12 puts them at 178 and 198, round 123 with its
        // narrower step at 174, 188 and 202.
        digit.setX(kDigitsCentre + step * (float(place) - float(number.size() - 1) / 2));
        // A shrink still running from the last round would otherwise work against the new one.
        digit.stopAllActions();
        digit.setScale(3);
        digit.runAction(act::scaleTo(0.5, 1));
    }
}

void SetSelTips(std::string_view text) {
    if (!combatUI().boutui) return;
    auto& prompt = *combatUI().boutui->child<Widget>("seltips");
    auto& plate = *combatUI().boutui->child<Widget>("seltipsPlate");
    prompt.setText(text);
    plate.setVisible(!text.empty());
    // The text has to be set before this, since the plate is measured from it: a prompt 300 wide
    // gets a plate of 340.
    plate.setSize({prompt.width() + 2 * kPromptMargin, plate.height()});
}

void showWaitFightTips(bool shown) {
    if (combatUI().boutui) combatUI().boutui->child("tips")->setVisible(shown);
}

void HideZhenTips() {
    if (combatUI().boutui) combatUI().boutui->child("PanelTips")->setVisible(false);
}

void SetLeftBout(std::optional<int> count) {
    if (!combatUI().boutui) return;
    Node& counter = *combatUI().boutui->child("PanelLeft");
    counter.setVisible(count.has_value());
    if (count) counter.find<ImageView>("imgCount")->load(numberedImage("godui/base/digits/fightred/", *count));
}

void CheckRound() {
    // A missing or zero limit means no counter. With a limit of 30, round 24 leaves 6 and hides
    // it, round 25 shows 5, and rounds past the limit show 0.
    const int64_t limit = combat().begin.maxRound.value_or(0), left = std::max<int64_t>(limit - combat().bout, 0);
    SetLeftBout(limit > 0 && left <= kFewRounds ? std::optional<int>(left) : std::nullopt);
}

void SetZhenFaInfo(const std::vector<Formation>& formations) {
    commands().ZhenData.clear();
    for (const Formation& formation : formations) {
        if (formation.id <= 0) continue;
        // A formation that the table doesn't know gets no button and isn't stored, but its ground
        // is still laid below.
        if (const ZhenfaRow* row = ZhenfaConf::getInfo(formation.id)) {
            commands().ZhenData[formation.side] = formation;
            showFormationButton(formation.side, *row);
        }
        addGround(formation);
    }
}

void DelZhenTipsInfo() {
    if (combatUI().Layer) combatUI().Layer->removeChild(kFormationTipTag);
}

}  // namespace vuro::TCombatUI
