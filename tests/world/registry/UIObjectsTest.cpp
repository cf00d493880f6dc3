/*
 * Puts figures into window panels and checks their bodies and placement. The fixture draws the
 * field and adds each panel to the scene; the test fills four of them by way of ObjectMng and
 * baseFunc, begins a fight, and asks whether the three figures it kept still have their bodies.
 */
#include "world/registry/UIObjects.h"

#include "config/world/BodyIds.h"
#include "engine/widget/Panel.h"
#include "support/OpenField.h"
#include "ui/figure/Figure.h"
#include "ui/kit/baseFunc.h"
#include "world/object/Object3D.h"

namespace vuro {
namespace {

class UIObjects : public OpenField {
protected:
    UIObjects() : OpenField({.draw = true}) {}

    Panel& panel(float x, Size size) {
        Panel& made = *game.scene().add(make<Panel>(size, Color{200, 190, 160}), 100000);
        made.setPosition(x, 150);
        return made;
    }
};

TEST_F(UIObjects, WindowsShowRealBodiesThatOutlastTheMap) {
    BaseObject* const clipped = ObjectMng::createUIObject(&panel(10, {300, 200}), 3);
    ASSERT_NE(clipped, nullptr);
    // The box of 512 starts at -106, so its middle falls on 150, half the panel's width; the
    // offset of 106, 100 cancels the box's corner.
    EXPECT_EQ(clipped->parent()->position(), (Vec2{106, 100}));
    EXPECT_EQ(clipped->parent()->parent()->boundingBox(), Rect({-106, -100}, {512, 512}));
    // Half the body's height above its position is its middle, wanted within 30 of the panel's.
    EXPECT_NEAR(clipped->position().y + clipped->getObjectTopPos() / 2, 100, 30);
    EXPECT_EQ(ObjectMng::cObjectToScriptObject(*clipped), nullptr);
    EXPECT_EQ(ObjectMng::createUIObject(nullptr, 3), nullptr);

    BaseObject* const fighter = panel(330, {200, 300}).add(ObjectMng::createFightUIObject(4));
    fighter->setPosition(100, 30);
    EXPECT_EQ(fighter->m_iBodyId, roleBodyModel(4));

    const Figure* const own = baseFunc::setPanelObject(&panel(550, {340, 420}), "", 0, false);
    ASSERT_NE(own, nullptr);
    BaseObject* const model = BaseObject::of(own->children().front());
    ASSERT_NE(model, nullptr);
    EXPECT_EQ(model->m_iBodyId, me().m_iBodyId);
    EXPECT_EQ(model->GetBodyPartId(OBJECTBODY_WEAPON), me().weaponbody);
    baseFunc::setPanelObject(&panel(910, {340, 420}), "", 6, false);

    ObjectMng::beginFight();
    game.wait(0.5);
    game.shot("window_figures");
    for (const BaseObject* object : {clipped, fighter, model}) EXPECT_TRUE(object->body3D()->exists());
}

}  // namespace
}  // namespace vuro
