#include "base/Log.h"
#include "config/combat/SkillsConf.h"
#include "config/shop/VipConf.h"
#include "core/constants/NodeTags.h"
#include "engine/Director.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Away.h"
#include "engine/sprite/ColorLayer.h"
#include "engine/widget/ImageView.h"
#include "model/player/OwnPlayer.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/GuideSignals.h"
#include "ui/page/HomeSignals.h"
#include "ui/page/WidgetHelpers.h"
#include "ui/page/uisys.h"

namespace vuro {

namespace {

constexpr Node::Tag kSkillOverlayTag = 95885556, kButtonIconTag = 10001;
constexpr Color kOverlayColor{6, 14, 35, 128};

Vec2 middle() { return Director::windowSize().center(); }

Widget* homeButton(std::string_view name) { return seekWidgetByName(uisys::home::getUiWithKey("HomeUI"), name); }

void setButtonOpacity(Widget& button, int opacity) {
    button.setOpacity(opacity);
    for (const Node::Tag tag : {kButtonIconTag, Func::kRedCircleTag}) {
        if (Node* part = button.child(tag)) part->setOpacity(opacity);
    }
}

void revealButton(std::string_view name) {
    Widget* button = homeButton(name);
    if (!button) return;
    button->setTouchEnabled(true);
    button->setVisible(true);
    setButtonOpacity(*button, 255);
}

// Swallows every touch. Its plaque fades after a while.
Ref<Node> makeOverlay(bool dims, std::string_view plaque, double plaqueSeconds) {
    const auto overlay = make<ColorLayer>(dims ? kOverlayColor : kTransparent, Director::windowSize());
    overlay->addTouchListener({.began =
                                   [](Touch&) {
                                       cclog("fnTouchBegan=============1");
                                       return true;
                                   },
                               .ended = [](Touch&) { cclog("fnTouchEnded=============1"); }});
    Node& picture = *overlay->add(make<ImageView>(plaque));
    picture.setPosition(middle());
    picture.runAction(act::sequence({act::delay(plaqueSeconds), act::fadeOut(0.2)}));
    return overlay;
}

// The long leg is eased; the short one swings around a point on the right.
Action swingTo(Vec2 from, Vec2 target) {
    const Vec2 swing(100, -20);
    if (from.y < target.y) {
        return act::sequence({act::moveTo(0.9, target + swing).eased(ease::sineOut), act::moveTo(0.2, target)});
    }
    return act::sequence({act::moveTo(0.2, from + swing), act::moveTo(0.9, target).eased(ease::sineOut)});
}

Ref<Widget> makeSkillCell(const SkillRow& skill) {
    const auto cell = loadLayout("SkillsUint");
    if (!cell) return nullptr;
    for (const char* name : {"imgSel", "imgLock"}) SetChildNodeVisible(cell.get(), name, false);
    SetWidgetText(cell.get(), "txtLevel", 1);
    SetWidgetText(cell.get(), "txtName", valueToString(skill.ws > 0 ? "无双 " : "", skill.name));
    if (Node* plate = cell->find("Panel_7"); plate && skill.ws > 0) {
        plate->setSize({140, 30});
        plate->setX(plate->position().x - 20);
    }
    SetImg(cell.get(), "imgIcon", valueToString("skillIcon/", skill.icon, ".png"));
    return cell;
}

}  // namespace

void TipsLayer::showOpenBtn(const std::string& buttonName, std::string_view iconPath, int mode) {
    const Weak<Widget> button = homeButton(buttonName);
    if (!button) return;
    if (mode == 1) homeSignals.rowWanted();
    if (mode == 2) homeSignals.mapButtonsWanted();
    if (!button) return;

    Node& overlay = *add(makeOverlay(!child(OPENOVERLAY_TAG), "newui/home/openIconBg.png", 1), 0, OPENOVERLAY_TAG);
    overlay.data() = buttonName;
    updateFlights();
    showOpenBtnFlag = true;
    newsComes();
    Node& icon = *overlay.add(make<ImageView>(iconPath));
    icon.setPosition(middle() - Vec2(118, 0));

    const auto arrive = [this, &overlay, buttonName] {
        revealButton(buttonName);
        overlay.remove();
        showOpenBtnFlag = child(OPENOVERLAY_TAG) != nullptr;
        resumeNotice();
        guideSignals.stepWanted();
    };
    // The button is aimed at only now, when its panel has unfolded.
    icon.after(1.2, [&icon, button, arrive] {
        const Vec2 target = button ? button->worldBox().center() : icon.position();
        icon.runActionNow(act::sequence({swingTo(icon.position(), target), act::call(arrive)}));
    });
}

// It would lie over a banner, and over what he reads. A lesson waits for flights itself.
void TipsLayer::updateFlights() {
    const bool waits = showEffect_ != Effect::None || reading_ == Reading::Window || reading_ == Reading::Fight;
    for (Node* node : children()) {
        if (node->tag() != OPENOVERLAY_TAG) continue;
        setAway(*node, waits);
        if (Widget* button = homeButton(node->data().toText())) setButtonOpacity(*button, waits ? 255 : 1);
    }
}

void TipsLayer::showSkillBtn(int skillId) {
    const Widget* button = homeButton("btnSkill");
    const auto cell = button ? makeSkillCell(SkillsConf::getSkillById(skillId)) : nullptr;
    if (!cell) return;
    Node& overlay = *add(makeOverlay(true, "newui/home/openIconSkill.png", 0.3), 0, kSkillOverlayTag);
    overlay.add(cell)->setPosition(middle() - Vec2(170, 60));
    const auto arrive = [&overlay] {
        revealButton("btnSkill");
        overlay.remove();
    };
    const Vec2 target = button->worldBox().center() - cell->size().center();
    cell->runAction(act::sequence({act::delay(0.5), act::moveTo(0.3, target), act::call(arrive)}));
}

void TipsLayer::endFlights() {
    for (Node* node : children()) {
        if (node->tag() == OPENOVERLAY_TAG || node->tag() == kSkillOverlayTag) node->remove();
    }
    showOpenBtnFlag = false;
    resumeNotice();
}

void TipsLayer::showVipNote(int vipKey, std::string text, std::string rechargeButton, const Callback& onAllowed) {
    if (VipConf::getVipInfo(OwnPlayer::getInstance().mMeInfo.mVip, vipKey) != 0) {
        if (onAllowed) onAllowed();
        return;
    }
    if (rechargeButton.empty()) rechargeButton = "btnRecharge";
    showWarning(std::move(text), [rechargeButton] { homeSignals.buttonPressed(rechargeButton); });
}

}  // namespace vuro
