#include "core/Features.h"
#include "core/state/RoleFlags.h"
#include "features/chat/Chat.h"
#include "features/gifts/daily/DailyPacks.h"
#include "features/home/Home.h"
#include "model/player/GameData.h"
#include "model/player/OwnPlayer.h"
#include "model/skills/JobSkills.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "world/player/ObjectManager.h"

// Single values of the player's state, and the bundle of settings that follows the entry into the world.
namespace vuro {

namespace {

using UIManager::callUIFunction;

constexpr int kCelebration = 111495, kRankCelebration = 111496;

void onSExp(const Value& data) {
    if (!data.has("sexp")) return;
    OwnPlayer& me = OwnPlayer::getInstance();
    me.mMeInfo.mSExp = data["sexp"].toInt64();
    me.numbersChanged();
}

void onHead(const Value& data) {
    OwnPlayer& me = OwnPlayer::getInstance();
    if (data.has("1")) me.setRoleHead(me.body(), data["1"].toInt());
}

void onLevelBlock(const Value& data) {
    RoleFlags& flags = roleFlags();
    flags.g_NotCanLevelUp = data["1"].toInt();
    flags.g_NotCanlevelTaskId = data["2"].toInt64(flags.g_NotCanlevelTaskId);
}

void onRank(const Value& data) {
    const auto pm = data["pm"].maybeInt();
    if (!pm) return;
    ObjectManager::mPm = *pm;
    if (pm == 1 || pm == 2) TipsLayer::Instance().showHuoDongYiEffect(kRankCelebration);
}

void onWorldBonus(const Value& data) {
    if (!data.has("1")) return;
    roleFlags().g_XBFL = data["1"].toInt64();
    Home::SetWorldIcon();
}

void s2c_mate_info(const Value& data) {
    RoleFlags& flags = roleFlags();
    flags.g_isMate = data["1"].toInt() == 1;
    flags.g_MateId = data["2"].toInt64(flags.g_MateId);
}

void applyWorldLevel(const Value& record) {
    GameData::SetWorldDataInfo(record);
    Home::SetWorldIcon();
    callUIFunction("BuffListUI", "updateXingShenBuffData", record);
}

void onSettingsBundle(const Value& bundle) {
    if (bundle.has("1")) applyWorldLevel(bundle["1"]);
    if (bundle.has("2")) JobSkills::setAutoSkills(bundle["2"]);
    if (bundle.has("3")) roleFlags().selectedPlanNumber = bundle["3"].toInt();
    if (bundle.has("10001")) DailyPacks::setMrlbData(bundle["10001"]);
    if (bundle.has("10002")) DailyPacks::setMrlbCnfData(bundle["10002"]);
    if (const auto icon = bundle["10000"].maybeInt()) {
        Home::setOpenBtnIcon(icon);
        if (bundle["10004"].toInt() == 1) callUIFunction("FunctionInfo", "setRewardId", icon);
    }
    Chat::closeBullet(bundle["10005"].maybeInt());
}

void onFeatureReward(const Value& data) {
    if (data.has("notice_id")) callUIFunction("FunctionInfo", "setRewardId", data["notice_id"]);
}

void onWeaponSoul(const Value& record) {
    callUIFunction("QiHunUI", "updateData", record);
    Value info = Home::myQiHunInfo();
    for (const auto& [key, value] : record.entries()) info.set(key, value);
    Home::setMyQiHunInfo(info);
    Home::updateIsCanImprove();
}

void forgetRole() {
    RoleFlags& flags = roleFlags();
    flags.g_isMate = false;
    flags.g_NotCanlevelTaskId = flags.g_XBFL = flags.g_MateId = flags.selectedPlanNumber = 0;
}

}  // namespace

void registerPlayerState(Features& features) {
    features.script("S16", onSExp);
    features.script("S109", onHead);
    features.script("S52", onLevelBlock);
    features.script("S54", [](const Value&) { TipsLayer::Instance().showHuoDongYiEffect(kCelebration); });
    features.script("S201", onRank);
    features.script("S203", onWorldBonus);
    features.script("s2c_mate_info", s2c_mate_info);
    features.script("L_S2C_M_1_2", onSettingsBundle);
    features.script("GS3", onFeatureReward);
    features.script("GS1", onWeaponSoul);
    features.reset(ResetStage::Models, forgetRole);
}

}  // namespace vuro
