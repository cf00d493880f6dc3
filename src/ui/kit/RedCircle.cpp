/*
 * Marks buttons with a red dot and, where wanted, a looping highlight. The dot is a child with a
 * fixed tag, so the tree itself remembers whether it's shown, and repeated calls don't stack dots.
 * SetTargetRedAnimate handles dot and highlight independently; the two check functions look up
 * their buttons on the home screen and do nothing while that screen is absent.
 */
#include "ui/kit/RedCircle.h"

#include "engine/widget/ImageView.h"
#include "model/social/FriendData.h"
#include "model/social/GeRenKongJianData.h"
#include "model/social/MailData.h"
#include "ui/effects/TargetAnimate.h"
#include "ui/page/HomeSignals.h"
#include "ui/page/uisys.h"

namespace vuro::Func {

namespace {

float alignedShift(int digit, float length, float anchor) {
    switch (digit) {
        case 1: return length * anchor;
        // Leads from the anchor point to the middle, and digit 3 to the far edge: length 200 with
        // anchor 0.25 gives 50 and 150.
        case 2: return length / 2 - length * anchor;
        case 3: return length - length * anchor;
        default: return 0;
    }
}

}  // namespace

void AddRedCircle(Node* widget, Vec2 offset) {
    if (!widget || widget->child(kRedCircleTag)) return;
    Node* dot = widget->add(make<ImageView>("newui/base/circle.png"), 0, kRedCircleTag);
    // Half the dot's size is taken off, so it sits inside the corner: a 20 x 20 dot on a 100 x 40
    // widget is put at (90, 30).
    dot->setPosition(Vec2(widget->width(), widget->height()) - dot->size().center() + offset);
    // Copied once; a later change of the widget's opacity isn't followed here.
    dot->setOpacity(widget->opacity());
}

void SetRedCircle(Node* widget, bool show, Vec2 offset) {
    if (show) return AddRedCircle(widget, offset);
    if (widget) widget->removeChild(kRedCircleTag);
}

void SetTargetRedAnimate(Node* widget, std::optional<bool> removeAnimation, std::optional<bool> removeBadge,
                         const RedAnimateOptions& options) {
    if (!widget) return;
    // Comes before the return below, so a call can change the dot and leave the highlight alone.
    if (removeBadge) SetRedCircle(widget, !*removeBadge, {options.redCircleX, options.redCircleY});
    if (!removeAnimation) return;
    asyncSetTargetAnimate(widget, options.animationPath.empty() ? "res/godui/home/redbar.pg2" : options.animationPath,
                          *removeAnimation,
                          {.x = options.x + alignedShift(options.alignType % 10, widget->width(), widget->anchor().x),
                           .y = options.y + alignedShift(options.alignType / 10, widget->height(), widget->anchor().y),
                           .locZOrder = options.locZOrder});
}

void checkSocialityUIRedCircle() {
    const Node* home = uisys::home::getUiWithKey("HomeUI");
    Node* button = home ? home->find("PanelChat__clippingChatPanel__chatPanel__btnFriend") : nullptr;
    if (!button) return;
    // One dot stands for three sources, so it goes only when all three flags are down. Call this
    // after changing one of them.
    SetRedCircle(button, MailData::getInstance().newMailFlag || FriendData::getInstance().friendNewMsgFlag ||
                             GeRenKongJianData::newKongJianNewsFlag);
}

void checkActivityUIRedCircle(bool show) {
    const Node* home = uisys::home::getUiWithKey("HomeUI");
    if (!home) return;
    // The options say what to remove, hence the negation. 22 is the middle both ways, then 3 to
    // the left.
    SetTargetRedAnimate(home->find("PanelMap__PanelTopBtn__btnActivity"), !show, !show, {.x = -3, .alignType = 22});
    // Sent even if the button wasn't found, as a null widget is passed over above.
    homeSignals.activityMarked(show);
}

}  // namespace vuro::Func
