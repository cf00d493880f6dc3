#include "engine/sprite/Sprite.h"
#include "engine/widget/Panel.h"
#include "model/social/FriendData.h"
#include "model/social/GeRenKongJianData.h"
#include "model/social/MailData.h"
#include "support/OpenField.h"
#include "ui/effects/TargetAnimate.h"
#include "ui/kit/RedCircle.h"
#include "ui/kit/baseFunc.h"
#include "ui/page/HomeSignals.h"
#include "ui/page/uisys.h"

namespace vuro {
namespace {

using testing::ElementsAre;

class KitInWorld : public OpenField {
protected:
    KitInWorld() : OpenField({.draw = true}) {}

    static Node& homeButton(std::string_view name) { return *uisys::home::getUiWithKey("HomeUI")->find(name); }
};

TEST_F(KitInWorld, TheActivityButtonIsRingedAndDottedUntilItIsCleared) {
    std::vector<bool> announced;
    const auto listener = homeSignals.activityMarked.subscribe([&](bool red) { announced.push_back(red); });
    const Node& button = homeButton("btnActivity");
    Func::checkActivityUIRedCircle(true);
    ASSERT_TRUE(game.waitUntil([&] { return button.child(kTargetAnimateTag) != nullptr; }));
    game.frames(3);
    game.shot("activity_badge");
    EXPECT_NE(button.child(Func::kRedCircleTag), nullptr);
    const Sprite& ring = *button.child<Sprite>(kTargetAnimateTag);
    const Vec2 drawnAround = ring.toWorld(ring.frame().margin + ring.frame().rect.size().center());
    EXPECT_LT((drawnAround - button.worldBox().center()).length(), 12);

    Func::checkActivityUIRedCircle(false);
    EXPECT_EQ(button.child(Func::kRedCircleTag), nullptr);
    EXPECT_EQ(button.child(kTargetAnimateTag), nullptr);
    EXPECT_THAT(announced, ElementsAre(true, false));
}

TEST_F(KitInWorld, TheFriendsButtonShowsNewsOfEachKind) {
    const auto dottedWith = [](bool mail, bool message, bool space) {
        MailData::getInstance().newMailFlag = mail;
        FriendData::getInstance().friendNewMsgFlag = message;
        GeRenKongJianData::newKongJianNewsFlag = space;
        Func::checkSocialityUIRedCircle();
        return homeButton("btnFriend").child(Func::kRedCircleTag) != nullptr;
    };
    EXPECT_TRUE(dottedWith(false, true, false));
    EXPECT_TRUE(dottedWith(false, false, true));
    EXPECT_FALSE(dottedWith(false, false, false));
    EXPECT_TRUE(dottedWith(true, false, false));
}

TEST_F(KitInWorld, AFigureInAPanelTurnsUnderTheFingerAndGivesWayToTheNext) {
    Panel& panel = *game.scene().add(make<Panel>(Size(300, 400)), 100000);
    Figure* figure = baseFunc::setPanelObject(&panel, "");
    figure->setFaceAngle(350);
    game.drag({100, 200}, {130, 200});
    EXPECT_NEAR(figure->faceAngle(), 20, 0.01);
    game.drag({130, 200}, {80, 200});
    EXPECT_NEAR(figure->faceAngle(), 330, 0.01);

    EXPECT_NE(baseFunc::setPanelObject(&panel, "", 987654321), nullptr) << "an unknown body has a stand-in";
    game.frames(3);
    EXPECT_EQ(panel.childCount(), 1u);
    figureSource().ownLook = [] { return std::nullopt; };
    EXPECT_EQ(baseFunc::setPanelObject(&panel, ""), nullptr);
    EXPECT_EQ(panel.childCount(), 0u);
}

}  // namespace
}  // namespace vuro
