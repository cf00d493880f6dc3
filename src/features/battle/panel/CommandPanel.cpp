/*
 * Draws the command buttons at the bottom right and ties them to their click handlers. drawPanel()
 * empties PanelIcon and rebuilds it from commands().content, so other buttons are had by changing
 * the content and drawing again, not by editing nodes. Places are positions inside PanelIcon, with
 * a row running left and a column running up from the first place. The corner button shows just
 * when the panel is covered or has no content.
 */
#include "features/battle/panel/CommandPanel.h"

#include "config/combat/SkillsConf.h"
#include "core/constants/Objects.h"
#include "engine/Director.h"
#include "engine/widget/Button.h"
#include "engine/widget/ImageView.h"
#include "features/battle/commands/AutoFight.h"
#include "features/battle/commands/CommandFlow.h"
#include "features/battle/commands/RememberedSkills.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightTeacher.h"
#include "features/battle/fight/Lifecycle.h"
#include "features/battle/panel/CombatWidgets.h"
#include "features/battle/panel/GuidePointers.h"
#include "features/battle/scene/TCombat.h"
#include "features/home/Home.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/effects/TargetAnimate.h"
#include "ui/effects/particleEffect.h"
#include "ui/kit/ColorTheme.h"
#include "ui/kit/Pointers.h"
#include "ui/kit/Seconds.h"

namespace vuro::TCombatUI {

namespace {

constexpr Vec2 kFirstPlace{-30, 50}, kAboveFirst{-30, 140}, kLastSkillPlace{-30, 405};
constexpr float kGridStep = 85, kPressedScale = 0.9f, kRingRadius = 50, kRingSpeed = 150;
constexpr Node::Tag kPointerTag = 1001, kAutoSecTag = 999999999, kRingTag = 1999952;
constexpr int64_t kFirstRealSkill = 1000;
constexpr char kCancelImage[] = "godui/fight/btn_quxiao.png";

// Both count from 0.
Vec2 rowPlace(int index) { return kFirstPlace - Vec2(kGridStep * float(index), 0); }
// The column starts one step up because the row's first button holds the corner: column index 0 is
// at (-30, 135), while row index 2 is at (-200, 50).
Vec2 columnPlace(int index) { return kFirstPlace + Vec2(0, kGridStep * float(index + 1)); }

// What is placed here becomes a child of PanelIcon, which must exist, and so is removed by the
// next drawPanel(). Don't keep the reference beyond that.
template <class T>
T& put(const Ref<T>& node, Vec2 place, std::string name) {
    node->setPosition(place);
    return *combatUI().PanelIcon->add(node, 0, std::move(name));
}

Button& addButton(std::string_view image, Vec2 place, std::string name, std::function<void()> action) {
    Button& button = put(make<Button>(image), place, std::move(name));
    button.setPressedScale(kPressedScale);
    button.setTouchMargin(2);
    button.onClick(std::move(action));
    return button;
}

void addCommand(int kind, int code, Vec2 place) {
    const FightButtonInfo info = g_FightBtnInfo(code);
    // The press is attached whether or not the command is usable. Only the image differs, so the
    // handler also gets presses on a disabled button.
    const auto press = [=] { kind == OBJECT_HUMAN ? PlayerBtnChick(code) : PetBtnChick(code); };
    addButton(isUsable(kind, code) ? info.icon : info.disableicon, place, valueToString("cmd", code), press)
        .setTag(code);
}

void addLastSkill(int kind) {
    const auto id = RememberedSkills::lastOf(kind);
    if (!id) return;
    Widget& cell = put(getUnitWidget(), kLastSkillPlace, "lastSkill");
    cell.setTag(FightTeacher::kLastSkillButton);
    showSkill(cell, kind, {*id, GetCDBySkillId(kind, *id), GetLevelBySkillId(kind, *id)});
    Widget& icon = *cell.find<Widget>("icon");
    // The icon takes the touch but the whole cell shrinks. The cell can be held by reference
    // because the icon lives inside it.
    icon.onTouch([&cell](Widget& touched, TouchPhase) { cell.setScale(touched.isPressed() ? kPressedScale : 1); });
    icon.onClick(kind == OBJECT_HUMAN ? LastPlayerSkBtnChick : LastPetSkBtnChick);
}

void addCommands(int kind) {
    const ButtonSet buttons = buttonsOf(kind);
    for (int index = 0; const int code : buttons.row) addCommand(kind, code, rowPlace(index++));
    for (int index = 0; const int code : buttons.column) addCommand(kind, code, columnPlace(index++));
    if (buttons.lastSkill) addLastSkill(kind);
    // The mark stands where the row's next button would, and 24 further left: after three buttons
    // that is (-309, 50).
    if (kind == OBJECT_SUMMONER)
        put(make<ImageView>("godui/fight/petTurn.png"), rowPlace(std::ssize(buttons.row)) - Vec2(24, 0), "petTurn");
}

void SetPlayerCacelBtn() {
    addButton(kCancelImage, kFirstPlace, "btnCancelCommand", PlayerCacelBtnChick);
    const int64_t skillId = combat().choice->SkillId.value_or(0);
    // With no skill chosen the id is 0, which like other ids under 1000 leaves just the cancel
    // button. Level and cool-down aren't passed, so they keep SlotSkill's defaults.
    if (skillId >= kFirstRealSkill)
        showSkill(put(getUnitWidget(), kAboveFirst, "pendingSkill"), OBJECT_HUMAN, {skillId});
}

void SetPetCacelBtn() { addButton(kCancelImage, kFirstPlace, "btnCancelCommand", PetCacelBtnChick); }

Widget& addCell(Node::Tag tag, Vec2 place, std::string name, std::function<void()> action) {
    Widget& cell = put(requireLayout("FightBtnUnit"), place, std::move(name));
    cell.setTag(tag);
    cell.onClick(std::move(action));
    return cell;
}

Widget& addAutoCell(AutoCell cell, Vec2 place, std::string name) {
    return addCell(cell, place, std::move(name), [cell] { AutoBtnChick(cell); });
}

// A part is made visible only once its image has loaded; after a failed load its visibility stays
// as it was.
void showPart(Widget& cell, std::string_view part, std::string_view image) {
    auto& view = *cell.find<ImageView>(part);
    if (view.load(image)) view.setVisible(true);
}

// No action at all leaves the badge alone, unlike kAutoNothing, which gets a disabled picture. The
// two special values are sorted out before the skill table is asked, so they don't reach
// getSkillById().
void showAction(Widget& cell, std::string_view badge, std::optional<int64_t> action) {
    showPart(cell, "right", badge);
    if (!action) return;
    if (action == kAutoNothing) return showPart(cell, "imgBg", g_FightBtnInfo(E_CALLUP).disableicon);
    if (action == kAutoDefend) return showPart(cell, "imgBg", g_FightBtnInfo(E_DEFENCE).icon);
    const SkillRow& skill = SkillsConf::getSkillById(*action);
    // An action of 0 and a skill whose mtype is 0 both show as the plain attack. Other skills put
    // their own picture in "icon" instead of "imgBg".
    if (action == 0 || skill.mtype == 0) return showPart(cell, "imgBg", g_FightBtnInfo(E_ATTACK).icon);
    showPart(cell, "icon", skillIconPath(skill.icon));
}

void addAutoPanel() {
    showPart(addAutoCell(kCancelAuto, rowPlace(0), "btnCancelAuto"), "imgBg", "godui/fight/btn_quxiaozd.png");
    showAction(addAutoCell(kPetAction, rowPlace(1), "btnPetAction"), "godui/fight/btnPet.png",
               commands().pet_skill_id.value_or(kAutoNothing));
    showAction(addAutoCell(kRoleAction, rowPlace(2), "btnRoleAction"), "godui/fight/btnPlayer.png",
               commands().skill_id);
    if (offersAutoSetUp())
        showPart(addAutoCell(kSetUp, columnPlace(0), "btnAutoSetUp"), "imgBg", "godui/fight/btnSetUp.png");
}

void ViewCacelBtnChick() {
    if (!reportLeaving()) NetSend(C2S_QUIT_VIEW);
}

void VideoPlayCacelBtnChick() {
    TCombat::setRate(TCombat::DefaultRate);
    EndFightNow();
}

void addContent(PanelContent content) {
    using enum PanelContent;
    switch (content) {
        case Nothing: return;
        case RoleButtons: return addCommands(OBJECT_HUMAN);
        case PetButtons: return addCommands(OBJECT_SUMMONER);
        case RoleCancel: return SetPlayerCacelBtn();
        case PetCancel: return SetPetCacelBtn();
        case Auto: return addAutoPanel();
        case Waiting:
            return showPart(addCell(1, kFirstPlace, "btnWaitAuto", SelBtnChick), "imgBg", g_FightBtnInfo(E_AUTO).icon);
        case Spectator:
            return void(
                addButton("godui/fight/btn_tuichuguanzhan.png", kFirstPlace, "btnLeaveView", ViewCacelBtnChick));
        case Replay: addButton(kCancelImage, kFirstPlace, "btnLeaveReplay", VideoPlayCacelBtnChick);
    }
}

void showCornerWhenFree() {
    const CombatWidgets& ui = combatUI();
    // A covered panel keeps its content, so the content alone doesn't tell whether buttons can be
    // seen. Both widgets must exist here.
    ui.fightbtn->setVisible(!ui.PanelIcon->isVisible() || commands().content == PanelContent::Nothing);
}

void moveBannerAside(Widget& banner) {
    // Touch goes off first so that a second tap can't start another move. The goal is reckoned in
    // window coordinates and then turned into the parent's: a banner 300 wide in a window 1136
    // wide goes to x 736.
    banner.setTouchEnabled(false);
    const Vec2 corner(Director::windowSize().width - banner.worldBox().width - 100, 2);
    banner.runAction(act::moveTo(0.5, banner.parent()->toLocal(corner)));
}

}  // namespace

void drawPanel() {
    if (!combatUI().PanelIcon) return;
    // A running countdown goes too, as its digit is a child of PanelIcon, so SetAutoSec() has to
    // come after the drawing.
    combatUI().PanelIcon->removeChildren();
    addContent(commands().content);
    showCornerWhenFree();
    ChangeNewColorTmp(combatUI().Layer);
}

void InitPanelIcon() { show(PanelContent::Nothing); }

void setPanelCovered(bool covered) {
    if (!combatUI().PanelIcon) return;
    combatUI().PanelIcon->setVisible(!covered);
    combat().choice.setCovered(covered);
    showCornerWhenFree();
}

void SetAutoSec(int seconds) {
    if (!combatUI().PanelIcon || !takesCommands()) return;
    // Without this a second call would leave two digits on the same place with the same tag.
    ClearAutoSec();
    ImageView& digit = put(make<ImageView>(), kAboveFirst, "autoSec");
    digit.setTag(kAutoSecTag);
    countDown(digit, seconds, [&digit](int auto_sec) {
        // Each number has a picture of its own, 5 being 5.png, and at 0 the digit removes itself.
        // The cast gives both branches the type void.
        auto_sec > 0 ? void(digit.load(valueToString("godui/base/digits/fight2/", auto_sec, ".png"))) : digit.remove();
    });
}

void ClearAutoSec() {
    if (combatUI().PanelIcon) combatUI().PanelIcon->removeChild(kAutoSecTag);
}

void SetAutoFightLock(bool open) {
    const Widget* corner = combatUI().fightbtn;
    if (!corner) return;
    commands().autoFightFlag = open;
    corner->child("lock")->setVisible(!open);
    corner->child<Widget>("auto")->setTouchEnabled(open);
}

void AutoGuide(bool shown) {
    if (!combatUI().fightbtn) return;
    Node* button = combatUI().fightbtn->child("auto");
    // The old pointer goes on every call, so showing twice still leaves one and hiding needs
    // nothing more.
    button->removeChild(kPointerTag);
    fightTeacher->ClearSkillGuide();
    if (shown) addGuideEffect(*button, *button, "点击选择自动战斗", kPointerTag);
}

void SetViewCacelBtn(bool watching) {
    if (!combatUI().boutui) return;
    Widget& banner = *combatUI().boutui->child<Widget>("PanelView");
    banner.setVisible(watching);
    asyncSetTargetAnimate(banner.child("AnimateSprite"), "res/resdata/effect/111585.pg2", !watching);
    if (!watching) return;
    show(PanelContent::Spectator);
    banner.onClick([&banner] { moveBannerAside(banner); });
}

void SetVideoPlayCacelBtn() { show(PanelContent::Replay); }

void showHelperIdle() {
    Node* button = Home::getChild("PanelHead__btnStarFight");
    if (!button) return;
    Home::getChild("PanelHead__imgFightTips")->setVisible(false);
    // The old ring goes before the layer is checked, so a repeated call in a fight leaves one ring
    // and a call without a layer leaves none.
    button->removeChild(kRingTag);
    if (!combatUI().Layer) return;
    Node* ring = button->add(make(), 0, kRingTag);
    particleEffect::runParticleRound(ring, 1, button->size().center(), kRingRadius, kRingSpeed, true, 0, 2);
}

}  // namespace vuro::TCombatUI
