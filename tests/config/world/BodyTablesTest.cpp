/*
 * Checks the tables that describe figures: bodies with their actions, mounts, wings, cloaks,
 * heads, dyes and the paths of their files. Some tests compare chosen rows with known values, one
 * feeds hand-made entries to ActionMap, and one follows the model ids in other tables to the body
 * table. That table is the common target, so a new id in a creation, weapon, mount or wing row
 * needs a body row as well.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "config/world/ActionFrameRateConf.h"
#include "config/world/BodyIds.h"
#include "config/world/CloakBodyOffConf.h"
#include "config/world/MountConf.h"
#include "config/world/Object3DBodyConf.h"
#include "config/world/ObjectBoneInfoConf.h"
#include "config/world/WeaponConf.h"
#include "config/world/WingFitInfoConf.h"
#include "config/world/effects/InitLoadCacheConf.h"
#include "config/world/maps/DuplicationFileConf.h"
#include "config/world/roles/ColorSwitchTextureConf.h"
#include "config/world/roles/CreateBodyConf.h"
#include "config/world/roles/RanseConf.h"
#include "config/world/roles/RoleHeadConf.h"

namespace vuro {
namespace {

using testing::ElementsAre;

TEST(BodyTables, ARidingPostureReplacesEntriesAndMissingActionsAreDropped) {
    const ActionMap role = Object3DBodyConf::getConfig(1000001)->actions();
    EXPECT_EQ(role.find("ride_horse_run")->speed, 1.5f);
    EXPECT_FALSE(role.find("action1"));
    EXPECT_EQ(role.find("parry")->quality, 0);
    EXPECT_TRUE(role.find("ride_horse_attack"));
    EXPECT_THAT(role.find("attack")->attacks, ElementsAre(16));

    const auto clonedSwing = Object3DBodyConf::getConfig(1003003)->actions().find("attack");
    EXPECT_EQ(clonedSwing->number, 3);
    EXPECT_THAT(clonedSwing->attacks, ElementsAre(2));
}

TEST(BodyTables, IdleIsRepairedWhereverThereAreActions) {
    // The same three entries give different maps. As an action row only idle survives; as a riding
    // posture attack survives too, under the posture's prefix, while idle keeps its plain name.
    // The quality of idle also tells the two apart: 2 for the row, 1 for the posture.
    constexpr NamedAction kBroken[] = {{"idle", {7, -1}}, {"run", {1, -1}}, {"attack", {0, 1}}};
    const ActionRow row{1, "", kBroken};
    const RidingPostureRow posture{"ride_horse_", 1, "", kBroken};
    EXPECT_THAT(ActionMap(&row, nullptr).names(), ElementsAre("idle"));
    EXPECT_EQ(ActionMap(&row, nullptr).find("idle")->quality, 2);
    EXPECT_EQ(ActionMap(&row, nullptr).find("idle")->speed, 0);
    EXPECT_THAT(ActionMap(nullptr, &posture).names(), ElementsAre("idle", "ride_horse_attack"));
    EXPECT_EQ(ActionMap(nullptr, &posture).find("idle")->quality, 1);
    // With neither a row nor a posture there is nothing to repair, so no idle is added.
    EXPECT_TRUE(ActionMap().names().empty());
}

TEST(BodyTables, EveryModelThatARowNamesHasABodyRow) {
    const auto expectRow = [](int id) { EXPECT_TRUE(Object3DBodyConf::getConfig(id)) << id; };
    for (const BodyRow& row : Object3DBodyConf::data()) EXPECT_TRUE(row.actions().find("idle")) << row.id;
    for (const CreateBodyRow& row : CreateBodyConf::data()) {
        for (int id : {row.bodyId, row.hairId, row.weaponId}) expectRow(id);
        // The weapon model depends on the body that carries it, so each weapon number is tried
        // with each body of the creation table.
        for (int weapons = 1; weapons <= 6; ++weapons) expectRow(weaponConf::getBody(weapons, row.bodyId));
    }
    for (const MountRow& row : MountConf::data()) {
        expectRow(row.body[0]);
        // The entries of onmountbody are offsets from kBody3DBase, whereas body[0] is a full model
        // id already.
        for (int seated : row.onmountbody) expectRow(kBody3DBase + seated);
    }
    // Positions count up from 1 without gaps; the first one that has no row ends the loop.
    for (int position = 1; const WingFitRow* row = WingFitInfoConf::getConfig(position); ++position) expectRow(row->id);
}

TEST(BodyTables, PathsAreBuiltAsTheFilesAreNamed) {
    const auto preloads = InitLoadCacheConf::data();
    std::set<std::string> paths;
    for (const PreloadRow& row : preloads) paths.insert(row.loadpath.str());
    // The set drops repeats, so this counts different paths, not rows.
    EXPECT_EQ(paths.size(), 170u);
    EXPECT_EQ(preloads[14].loadpath.view(), "res/res3d/body/1000010/ds_girl__body.a16");
    EXPECT_EQ(preloads[30].loadpath.view(), "res/res3d/body/1000003/idle.c3b");
    EXPECT_EQ(preloads[169].loadpath.view(), "res/res3d/hair/1005650/ride_horse_run.c3b");
    EXPECT_EQ(ColorSwitchTextureConf::getColorTexturePath(1005100, 3)->bodyTexPath.view(),
              "res/res3d/hair/1005100/fs_boy_hair_03.a16");
    // Of these two clips of body 1000225 only rush is taken from 1000224. The path of dead comes
    // back unchanged, so callers can pass a path through without knowing whether it has a
    // substitute.
    EXPECT_EQ(DuplicationFileConf::getRealPath("res/res3d/body/1000225/rush.c3b"), "res/res3d/body/1000224/rush.c3b");
    EXPECT_EQ(DuplicationFileConf::getRealPath("res/res3d/body/1000225/dead.c3b"), "res/res3d/body/1000225/dead.c3b");
    EXPECT_TRUE(ActionFrameRateConf::getInfo("res/res3d/wing/1000763/ride_horse_run.c3b"));
    // ElementsAre checks the order of the layers as well as their names. For role 1 and index 4
    // the f and j layers carry 0104, the b and h layers 0101.
    EXPECT_THAT(RoleHeadConf::getInfo(1, 4)->layers(), ElementsAre("res/roleHead/b0101.png", "res/roleHead/f0104.png",
                                                                   "res/roleHead/h0101.png", "res/roleHead/j0104.png"));
}

TEST(BodyTables, LooksAreFoundByTheirKeys) {
    // The second key takes part in the match: 1000405 turns 1000700 into 1000703, while 0 finds
    // nothing at all.
    EXPECT_EQ(WingFitInfoConf::getRealWingId(1000003, 1000405, 1000700), 1000703);
    EXPECT_FALSE(WingFitInfoConf::getRealWingId(1000003, 0, 1000700));
    EXPECT_EQ(CloakBodyOffConf::getDataByBody(1000008)->deepOffset[0], 3020);
    EXPECT_FALSE(CloakBodyOffConf::getDataByBody(15));
    EXPECT_EQ(RoleHeadConf::getInfo(11, 6)->face, 1106);
    EXPECT_FALSE(RoleHeadConf::getInfo(1, 6));
    EXPECT_EQ(ObjectBoneInfoConf::getConfig(2000001)->actions.run, 8);
    EXPECT_EQ(ranseConf::getInfo(7, 3, 1)->name.view(), "转职方案3");
    EXPECT_EQ(ranseConf::getInfo(7, 8, 2)->index, 33);
    EXPECT_THAT(ranseConf::getInfo(6, 5)->item1, ElementsAre(32005, 20));
}

TEST(BodyTables, MountLevelsFollowTheirRules) {
    const MountRow& fox = *MountConf::getDataById(101);
    EXPECT_EQ(fox.unlockItemNum.size(), 52u);
    // Positions count from 0, so these are the tenth and eleventh entries.
    EXPECT_THAT(fox.unlockRoleLv.subspan(9, 2), ElementsAre(25, 35));
    EXPECT_THAT(fox.shuXing_3.first(6), ElementsAre(18, 1, 3, 4, 6, 7));
    EXPECT_EQ(fox.shuXing_1.back(), 100);

    EXPECT_THAT(MountRidingConf::getDataByLevel(19)->shuXing_2, ElementsAre(1, 14));
    EXPECT_THAT(MountRidingConf::getDataByLevel(20)->shuXing_1, ElementsAre(0, 30));
    EXPECT_EQ(MountRidingConf::getDataByLevel(29)->needLevel, 70);
    // Level 30 is the last one: its upExp is 0, and level 31 has no row.
    EXPECT_EQ(MountRidingConf::getDataByLevel(30)->upExp, 0);
    EXPECT_FALSE(MountRidingConf::getDataByLevel(31));
}

}  // namespace
}  // namespace vuro
