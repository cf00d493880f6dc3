// Experience, level, money, energy, skills and VIP of the own player and his pets.

#include <utility>

#include "core/Features.h"
#include "core/KMTimer.h"
#include "core/constants/Objects.h"
#include "core/func/RichEscape.h"
#include "core/platform/JavaGameInterface.h"
#include "features/entry/RoleReport.h"
#include "features/gifts/fund/GrowthFund.h"
#include "features/quickuse/QuickUse.h"
#include "model/gates/OpenFunctions.h"
#include "model/pets/ObjInfoData.h"
#include "model/player/OwnPlayer.h"
#include "network/KeyChange.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

constexpr char kLevelCheckTimer[] = "playerLVUP_delayCheck";
constexpr double kLevelCheckSeconds = 0.8;

const KeyMap kGrowthKeys =
    numberedKeys({"oid", "level", "exp", "potential"}, {{"41", "usePointPlanId"}, {"42", "buyPointPlanCnt"}});

std::optional<int> levelBeforeRises;  // since the last check

OwnPlayer& player() { return OwnPlayer::getInstance(); }

// Rises that still wait to be read are told as one.
void tellPetRise(const PetRecord& pet, int level) {
    static struct {
        int64_t oid = 0;
        int from = 0;
        std::string text;
    } last;
    const bool goesOn = last.oid == pet.oid && TipsLayer::Instance().takeBackNotice(last.text);
    const int from = goesOn ? last.from : *pet.level;
    last = {pet.oid, from, valueToString(escapeRichText(*pet.name), "从", from, "升到", level, "级了")};
    TipsLayer::Instance().showNoticeMsg(last.text, {.isNews = true});
}

// 1 when it has announced a rise.
int checkUpdatePetInfo(const Value& record) {
    const PetRecord* known = ObjInfoData::getInstance().getInfoByOid(record["oid"].toInt64());
    const int level = record["level"].toInt();
    if (!known || !known->name || known->level.value_or(level) >= level) return 0;
    tellPetRise(*known, level);
    TipsLayer::Instance().playFanfare();
    return 1;
}

void takePointPlans(const Value& record) {
    if (record.has("usePointPlanId"))
        callUIFunction("RoleAddPropertyUI", "setUsePointPlanId", record["usePointPlanId"]);
    if (record.has("buyPointPlanCnt"))
        callUIFunction("RoleAddPropertyUI", "setBuyPointPlanCnt", record["buyPointPlanCnt"]);
}

void updateObjData(const NetMessage& message) {
    const Value record = NetKeyChange(kGrowthKeys, message.msg);
    const int64_t oid = record["oid"].toInt64();
    const bool own = ObjectManager::checkMe(oid);
    own ? takePointPlans(record) : void(checkUpdatePetInfo(record));
    ObjInfoData::getInstance().addObjInfo(record);
    ObjectManager::updateObjData(record);
    player().improvementsChanged();
}

// For every level gained since the last time, since quick rises share one check.
void checkNewLevel() {
    const int level = player().getSelfLevel();
    const std::optional<int> before = std::exchange(levelBeforeRises, std::nullopt);
    const auto isReached = [&](int threshold) {
        return threshold == level || (before && *before < threshold && threshold < level);
    };
    QuickUse::checkBackpackItem(before);
    for (const auto& [threshold, function] : OpenFunctions::kByLevel) {
        if (isReached(threshold)) openFunctions().open(function);
    }
    if (const auto tower = callUIFunction("LingLongTaUI", "getOpenLevel").maybeInt(); tower && isReached(*tower))
        callUIFunction("LingLongTaUI", "checkIsOpen");
    GrowthFund::askData();
    player().levelUpShown();
}

void playerLevelUp(const NetMessage& message) {
    const std::optional<int64_t> oid = message.msg["oid"].maybeInt64();
    if (!oid) return;
    if (ObjectManager::checkMe(*oid)) {
        TipsLayer::Instance().showMyLevelUp();
        TipsLayer::Instance().playFanfare();  // with it
        TipsLayer::Instance().showNoticeMsg("恭喜你，升级啦", {.isNews = true});
        KMTimer::delayCall(kLevelCheckTimer, kLevelCheckSeconds, checkNewLevel);
    } else {
        ObjectManager::addObjectEffect(*oid, g_Effect_LEVEL_UP);
    }
    player().improvementsChanged();
}

void updatePlayerCoins(const NetMessage& message) {
    ObjectManager::updatePlayerCoins(message.msg);
    player().improvementsChanged();
}

void updateDegree(const NetMessage& message) {
    ObjectManager::updateDegree(message.msg);
    ObjInfoData::getInstance().addObjInfo(message.msg);
}

void updateSkillPoint(const NetMessage& message) {
    player().g_petSKPoint = message.msg["skillPoint"].toInt(player().g_petSKPoint);
    player().g_petSKAddTime = message.msg["skillPointLastUpdate"].toInt64(player().g_petSKAddTime);
    player().improvementsChanged();
}

void setSkillPurchases(const Value& count) { player().g_buySkillCount = count.toInt(player().g_buySkillCount); }

void registerPoints(Features& features) {
    features.frame("updateSkillPoint", updateSkillPoint);
    features.script("s2c_skill_buycount", setSkillPurchases);
    features.script("s2c_skill_addpoint", [](const Value& data) { setSkillPurchases(data["buyTimes"]); });
}

}  // namespace

void registerPlayerNumbers(Features& features) {
    features.frame("updateObjData", updateObjData);
    features.frame("playerLevelUp", playerLevelUp);
    features.frame("updatePlayerCoins", updatePlayerCoins);
    features.frame("updateDegree", updateDegree);
    features.frame("updateEnergy", [](const NetMessage& message) { ObjectManager::setMyEnergy(message.msg); });
    features.script("s2c_energy_buycount", [](const Value& count) { player().setSelfEnergyBuyCount(count.toInt()); });
    features.script("updateVipInfo", ObjectManager::updateMyVipInfo);
    features.script("updateMonthCardInfo", ObjectManager::updateMyMonthCardInfo);
    features.script("updateLimitRecargeCards", "RechargeUIPanel", "updateRecargeCards");
    features.script("SDK_submitRoleLevelup", [](const Value& record) {
        JavaGameInterface::callJavaGameInterface("submitRoleLevelup", roleReport(record));
    });
    registerPoints(features);

    player().levelRose.connect([](int before, int) { levelBeforeRises = levelBeforeRises.value_or(before); });
    features.reset(ResetStage::Models, [] {
        KMTimer::killTimer(kLevelCheckTimer);
        levelBeforeRises.reset();
    });
}

}  // namespace vuro
