/*
 * Enters the baby feature in the registry: each window under its class name, the extra ways to
 * open some of them, three script handlers and the reset of the baby's record.
 */
#include "core/Features.h"
#include "features/baby/BabyProperty.h"
#include "features/baby/ShareBabyUI.h"
#include "features/baby/points/BabyPointAutoSetUI.h"
#include "features/baby/points/BabyPointSetUI.h"
#include "features/baby/raising/BabyEnergy.h"
#include "features/baby/raising/BabyFeed.h"
#include "features/baby/raising/BabyMake.h"
#include "features/baby/raising/BabyTrain.h"
#include "features/baby/school/BabyLearnMe.h"
#include "features/baby/school/BabyLearnPlan.h"
#include "features/baby/skills/BabyMiJiHeChengUI.h"
#include "features/baby/skills/BabyPiLiangMiJiHeChengUI.h"
#include "features/baby/skills/BabySkill.h"
#include "features/baby/skills/SummonUpSuperSkillUI.h"

namespace vuro {

// The names are plain strings, so renaming a class leaves them unchanged and the compiler does not
// catch a mismatch.
void registerBaby(Features& features) {
    features.window<BabyProperty>("BabyProperty");
    features.window<BabyFeed>("BabyFeed");
    features.window<BabyTrain>("BabyTrain");
    features.window<BabyEnergy>("BabyEnergy");
    // Opening through showIfGrown checks the baby's growth first and gives a notice instead of the
    // window if it is too young.
    features.window<BabyMake>("BabyMake").opener("showIfGrown", &BabyMake::showIfGrown);
    features.window<BabyLearnMe>("BabyLearnMe").opener("showUIByYiwangShouCe", &BabyLearnMe::showUIByYiwangShouCe);
    features.window<BabyLearnPlan>("BabyLearnPlan");
    features.window<BabyPointSetUI>("BabyPointSetUI");
    features.window<BabyPointAutoSetUI>("BabyPointAutoSetUI");
    features.window<BabySkill>("BabySkill");
    features.window<ShareBabyUI>("ShareBabyUI").opener("SelTab", &ShareBabyUI::SelTab);
    features.window<BabyMiJiHeChengUI>("BabyMiJiHeChengUI");
    features.window<BabyPiLiangMiJiHeChengUI>("BabyPiLiangMiJiHeChengUI");
    features.window<SummonUpSuperSkillUI>("SummonUpSuperSkillUI");

    // S240 passes its value on to the record. S241 and S243 ignore theirs and just have their
    // window update itself.
    features.script("S240", BabyData::SetData);
    features.script("S241", [](const Value&) { BabyMiJiHeChengUI::getInstance().updateUI(); });
    features.script("S243", [](const Value&) { BabyPiLiangMiJiHeChengUI::getInstance().updateUI(); });
    // Making spends the house's vitality.
    features.reset(ResetStage::Models, BabyData::Reset);
}

}  // namespace vuro
