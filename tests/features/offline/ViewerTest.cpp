/*
 * Drives the offline viewer through its buttons, lists and text boxes, and compares the labels
 * with the avatar's real state. A test opens a panel, picks a line and presses the button that
 * applies it. use() is taken where a press may start loading, tap() where the result must be seen
 * at once or presses must follow quickly. The last test goes past the panels and walks through the
 * viewer's own lists to find entries without art.
 */
#include <set>

#include "config/world/effects/EffectConf.h"
#include "config/world/maps/MapInfoConf.h"
#include "engine/world/SceneManager.h"
#include "features/offline/OfflineGame.h"
#include "features/offline/localtest.h"
#include "ui/effects/ResData.h"
#include "world/object/PartSprite.h"

namespace vuro {
namespace {

using testing::HasSubstr;
using testing::Not;

// Gives the weapon node's place within the body model, so it changes with the pose but not when
// the avatar walks. That makes it a probe for whether an animation is running or held.
Vec3 handOf(BaseObject& figure) {
    return figure.body3D()->partSprite(OBJECTBODY_BODY)->getAttachNode("weapon")->placeInModel().origin();
}

TEST(Viewer, ShowsOnePanelAtATimeAndGoesToEveryMapFile) {
    OfflineGame game(true);
    game.use("btnShow3DSprite");
    // Opening a second panel has to close the first.
    game.use("btnShowMap");
    EXPECT_FALSE(game.sees("ListView3DSprite"));
    const auto lines = game.linesOf("ListViewMap");
    EXPECT_EQ(lines.front(), "[1001]西岐城(xiqicheng)");
    EXPECT_THAT(lines.back(), Not(HasSubstr("9001")));

    EXPECT_EQ(game.textOf("btnSwitchBlock"), "设有阻挡");
    // Stays switched over all the map loads below, where m_ucPathBlock is expected to be 255 each
    // time.
    game.use("btnSwitchBlock");
    EXPECT_EQ(game.textOf("btnSwitchBlock"), "设无阻挡");

    std::set<std::string_view> visited;
    for (const viewer::MapEntry& map : viewer::mapEntries()) {
        // Several entries can share one map file. insert() reports false for a key seen before, so
        // each file is loaded once.
        if (!visited.insert(MapInfoConf::getMapInfoDataById(map.mMapId)->mapkey).second) continue;
        game.pick("ListViewMap", map.text);
        game.use("btnSwitchMap");
        EXPECT_EQ(MapManager::mMapId, map.mMapId);
        EXPECT_EQ(MapManager::plate().name, game.textOf("LabelSelMap"));
        EXPECT_EQ(game.avatar().m_ucPathBlock, 255);
        EXPECT_FALSE(SceneManager::IsBlock(game.avatar().GetPosX(), game.avatar().GetPosY())) << map.text;
    }
    game.wait(2);
    game.shot("viewer_maps");
    // The button that opened the panel also closes it.
    game.use("btnShowMap");
    EXPECT_FALSE(game.sees("ListViewMap"));
}

TEST(Viewer, DressesTheAvatarAndStepsThroughAnAction) {
    OfflineGame game(true);
    BaseObject& avatar = game.avatar();
    game.use("btnShow3DSprite");
    game.pick("ListView3DSprite", "[1000005-1003200-1005200]射手男(res/res3d/body/1000005)");
    game.use("btnSwitch3DSprite");
    EXPECT_EQ(avatar.body3D()->shownPartId(OBJECTBODY_BODY), 1000005);
    EXPECT_EQ(avatar.body3D()->shownPartId(OBJECTBODY_WEAPON), 1003200);

    // Each row holds the start of the line to pick, the slot it stands for and the model to put
    // on. The wings go on before the mount, so the rider is seen with both.
    const std::tuple<const char*, int, int> parts[] = {{"背饰(2)", OBJECTBODY_WING1, 1000730},
                                                       {"坐骑(1)", OBJECTBODY_MOUNT, 1000406}};
    for (const auto& [line, slot, id] : parts) {
        game.pick("ListViewBodyPart", line);
        game.pick("ListView3DSprite", valueToString("[", id));
        game.use("btnSetBodyPart");
        EXPECT_EQ(avatar.body3D()->shownPartId(slot), id);
    }
    game.shot("viewer_rider");
    game.pick("ListViewBodyPart", "背饰");
    game.use("btnDelBodyPart");
    game.pick("ListViewBodyPart", "坐骑");
    // Puts a mount on again right after the wings were removed, which could bring them back if the
    // earlier look were restored as a whole.
    game.use("btnSetBodyPart");
    EXPECT_EQ(avatar.body3D()->shownPartId(OBJECTBODY_WING1), 0) << "a mount brings no wings back";
    game.use("btnDelBodyPart");
    EXPECT_FALSE(avatar.body3D()->isRiding());

    game.pick("ListViewAction", "attack");
    game.use("btnSwitchKeyFrame");
    EXPECT_FALSE(objectSurroundings().isForceActionId()) << "not before an action was played";
    game.use("btnViewAction");
    EXPECT_THAT(avatar.body3D()->mSprite3DActPath(), HasSubstr("attack"));
    game.use("btnSwitchKeyFrame");
    // Frames count from 0, so stepping back from the first wraps to the highest. With 20 frames
    // the label would show 19, and the next step forward returns to 0.
    const int last = objectSurroundings().mForceFrameNumber - 1;
    game.use("btnViewPrevFrame");
    EXPECT_EQ(game.textOf("LabelFrameIndex"), std::to_string(last));
    game.use("btnViewNextFrame");
    EXPECT_EQ(game.textOf("LabelFrameIndex"), "0");
    const Vec3 atStart = handOf(avatar);
    // Goes eight frames on, far enough for the hand to have moved visibly from the first frame.
    for (int step = 0; step < 8; ++step) game.tap("btnViewNextFrame");
    const Vec3 held = handOf(avatar);
    EXPECT_NE(held, atStart);
    // While a frame is held, a new action must not move the pose, not even after 0.3 seconds.
    avatar.setActionId(EAction_RUN);
    game.wait(0.3);
    EXPECT_EQ(handOf(avatar), held);
    game.shot("viewer_bodies");

    // The second press lets go of the frame, and the figure animates again.
    game.use("btnSwitchKeyFrame");
    EXPECT_NE(handOf(avatar), held);
}

TEST(Viewer, ZoomsFromTheLabelAndTurnsFullCircle) {
    OfflineGame game;
    game.use("btnShow3DSprite");
    // Each step multiplies the rounded label by 1.05, not the exact scale. The third is 1.10 *
    // 1.05 = 1.155, shown as 1.16, whereas exact steps would have given 1.157625.
    for (const char* const shown : {"1.05", "1.10", "1.16"}) {
        game.tap("btnZoomLarger");
        EXPECT_EQ(game.textOf("LabelZoomSize"), shown);
    }
    EXPECT_FLOAT_EQ(game.avatar().scale().x, 1.155f);
    // A further step from 9.6 would give 10.08. The zoom is expected at 1.00 instead.
    localtest::setPlayerScale(9.6);
    game.use("btnLoadPlayerInfo");
    game.tap("btnZoomLarger");
    EXPECT_EQ(game.textOf("LabelZoomSize"), "1.00");

    // The avatar faces 2 at the start. Eight turns pass from 7 to 0 and end at 2 again.
    for (const int dir : {3, 4, 5, 6, 7, 0, 1, 2}) {
        game.tap("btnTurnFaceAngle");
        EXPECT_EQ(game.avatar().m_iFaceDir, dir);
    }
}

TEST(Viewer, PreviewsEffectsAndTheBarAtTheTypedOffsets) {
    OfflineGame game(true);
    const auto preview = [&](EffectSeat seat) {
        // Takes the first configured effect with this seat. The result is used unchecked, so the
        // table must hold at least one for each seat tested.
        const EffectRow& row = *std::ranges::find(EffectConf::data(), seat, &EffectRow::seat);
        game.pick("ListViewFightSprite", valueToString("[", row.id, "]"));
        game.tap("btnSwitchEffectSprite");
    };
    // A missing node yields (-1, -1), which no expectation below uses, so a preview that was not
    // added fails the comparison.
    const auto placeOf = [&](Node::Tag tag) {
        const Node* const node = game.avatar().child(tag);
        return node ? node->position() : Vec2(-1, -1);
    };
    // A typed value counts only once Enter confirms it.
    const auto enter = [&](std::string_view box, std::string_view text) {
        game.type(box, text);
        game.press(Key::Enter);
    };
    game.use("btnShowFightSprite");
    game.tap("btnShowHP");
    preview(EffectSeat::Head);
    EXPECT_THAT(game.textOf("txtTips"), testing::StartsWith("位置:头顶 前层"));
    EXPECT_EQ(placeOf(localtestUI::m_effectTag), Vec2(0, 175));
    game.wait(0.2);
    game.shot("viewer_effects");

    // One height serves both the effect at the head and the bar, so both have to move from it.
    enter("txtH", "120");
    EXPECT_EQ(placeOf(localtestUI::m_effectTag), Vec2(0, 120));
    EXPECT_EQ(placeOf(localtestUI::m_hpTag).y, 120);
    preview(EffectSeat::Heart);
    enter("txtX", "-15");
    // "nan" parses as a float in many readers, but must end up as 0 here. The typed height of 120
    // plays no part for an effect at the heart, hence a y of 0.
    enter("txtY", "nan");
    EXPECT_EQ(placeOf(localtestUI::m_effectTag), Vec2(-15, 0));

    // The bar was shown by the first press, so this one removes it.
    game.tap("btnShowHP");
    EXPECT_FALSE(game.avatar().child(localtestUI::m_hpTag));
    game.tap("btnSetDefault");
    EXPECT_EQ(game.textOf("txtH"), "0") << "no body is selected";
}

TEST(Viewer, ClonesAndRebuildsTheAvatar) {
    OfflineGame game;
    game.use("btnShow3DSprite");
    game.tap("btnTurnFaceAngle");
    game.tap("btnZoomLarger");
    game.use("btnCloneObject");
    // Kept as an id, not a pointer, because the object is removed by the next press.
    const int64_t former = game.avatar().m_ullOid;
    game.tap("btnUpdateObject");
    // The old avatar goes at once, while the new one comes after a pause that settle() waits out.
    EXPECT_FALSE(ObjectMng::getObject(former));
    game.settle();
    EXPECT_EQ(SceneManager::GetControlObjectId(), game.avatar().m_ullOid);
    EXPECT_EQ(ObjectMng::allObjects().size(), 2);
    // Holds for the clone and the rebuilt avatar alike: both carry the hair, the cell, the one
    // turn from 2 to 3 and the one zoom step.
    for (const auto& copy : ObjectMng::allObjects()) {
        EXPECT_EQ(copy->body3D()->shownPartId(OBJECTBODY_HAIR), 1005650);
        EXPECT_EQ(copy->getPos(), (Cell{64, 72}));
        EXPECT_EQ(copy->m_iFaceDir, 3);
        EXPECT_FLOAT_EQ(copy->scale().x, 1.05f);
    }

    game.tap("btnUpdateObject");
    // Simulates a map load that finishes while the rebuild is still pending. The load clears the
    // clone and makes an avatar of its own, so the rebuild must not add a second.
    localtest::afterLoadMapCallback();
    game.settle();
    EXPECT_EQ(ObjectMng::allObjects().size(), 1) << "a map load within the pause leaves one avatar";
}

TEST(Viewer, AThirdQuickPressLogsTheModels) {
    OfflineGame game;
    const auto pressThrice = [&](std::string_view button) {
        for (int press = 0; press < 3; ++press) game.tap(button);
    };
    game.use("btnShow3DSprite");
    // use() waits half a second after each press, so these three are too slow to count as quick
    // ones. The taps below follow one another directly.
    for (int press = 0; press < 3; ++press) game.use("btnSwitchKeyFrame");
    EXPECT_THAT(Log::collected(), Not(HasSubstr(">>>>")));
    pressThrice("btnSwitchKeyFrame");
    EXPECT_THAT(Log::collected(),
                HasSubstr(">>>> : 当前模型信息：\n阴阳师女\n  : res/res3d/body/1000014\n  : mesh name : [\""));

    // This button logs on a third quick press too, with its text on a single line and a dump of
    // the models' bounds at the end.
    pressThrice("btnLoadPlayerInfo");
    EXPECT_THAT(Log::collected(), HasSubstr(">>>> : 剑客男 : res/res3d/body/1000001  : mesh name : [\""));
    EXPECT_THAT(Log::collected(), HasSubstr(">>>> : dump all sprite3d aabb end"));
    EXPECT_EQ(game.avatar().m_iBodyId, 1000001);
    EXPECT_EQ(game.avatar().m_iLoadAniType, ELoadAni_Async);
}

TEST(Viewer, EveryBodyActionAndEffectOfItsListsHasArt) {
    OfflineGame game;
    BaseObject& avatar = game.avatar();
    // Loading at once lets the shown part be checked right after setBodyId(), without waiting for
    // each body.
    avatar.m_iLoadAniType = ELoadAni_Sync;
    for (const BodyRow* row : viewer::modelRows()) {
        avatar.setBodyId(row->id);
        ASSERT_EQ(avatar.body3D()->shownPartId(OBJECTBODY_BODY), row->id);
        for (const viewer::ActionListEntry& action : viewer::actionEntries(row->id)) {
            EXPECT_TRUE(avatar.body3D()->setObjectAction(action.text, 0)) << row->id << " " << action.text;
        }
        game.frames();
    }
    for (const viewer::EffectEntry& effect : viewer::effectEntries()) {
        // The list itself marks an effect without resources in its text. The running time below
        // checks the same from the loaded data, in case the mark is missing.
        EXPECT_THAT(effect.text, Not(HasSubstr("无资源")));
        EXPECT_GT(ResCreate({.id = effect.mObjId}).totalTime, 0) << effect.text;
    }
}

}  // namespace
}  // namespace vuro
