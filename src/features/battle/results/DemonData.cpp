#include "features/battle/results/DemonData.h"

#include <algorithm>
#include <utility>

#include "core/constants/Battle.h"
#include "features/battle/results/BattleResults.h"
#include "model/pets/PetInfoData.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

using Callback = DemonData::Callback;

void ask(std::string_view request, int entryId, Callback& pending, Callback callback) {
    NetSendScript(request, Value::table({{"entryid", entryId}}));
    if (callback) pending = std::move(callback);
}

void runOnce(Callback& pending) {
    if (const Callback callback = std::exchange(pending, nullptr)) callback();
}

void keep(std::map<int, Value>& byEntry, const Value& reply) {
    if (reply["entryid"].isNumber()) byEntry[reply["entryid"].toInt()] = reply;
}

Value entryOf(const std::map<int, Value>& byEntry, int entryId) {
    return byEntry.contains(entryId) ? byEntry.at(entryId) : Value();
}

}  // namespace

DemonData& DemonData::getInstance() {
    static DemonData instance;
    return instance;
}

void DemonData::getGetDemonInfo() {
    NetSendScript("xinmo_getXinmoTimes");
    NetSendScript("xinmo_getCurrInfo");
}

void DemonData::getFightInfoByEntry(int entryId, Callback callback) {
    if (data.contains(entryId)) return runOnce(callback);
    ask("xinmo_getEntryInfo", entryId, callbackFightInfo, std::move(callback));
}

void DemonData::getReward(int entryId, Callback callback) {
    ask("xinmo_getReward", entryId, callbackReward, std::move(callback));
}

void DemonData::getEntryRewardConf(int entryId, Callback callback) {
    if (rewardConfig.contains(entryId)) return runOnce(callback);
    ask("xinmo_getRewardConfig", entryId, callbackRewardConf, std::move(callback));
}

void DemonData::demon_FightInfo(const Value& reply) {
    if (reply.empty()) {
        callbackFightInfo = nullptr;
        return tell("没有数据");
    }
    keep(data, reply);
    runOnce(callbackFightInfo);
}

void DemonData::demon_Reward(const Value&) { runOnce(callbackReward); }

void DemonData::demon_RewardConf(const Value& reply) {
    keep(rewardConfig, reply);
    runOnce(callbackRewardConf);
}

void DemonData::demon_result(const Value& reply) {
    s2c_showBattleResultUI(g_BATTLE_TYPE_DEMON, Value::table({{"status", std::min(reply.toInt(), 1)}}));
}

void DemonData::demon_DeadList(const Value& reply) {
    deadList.clear();
    for (const auto& [fighter, health] : reply["fighterinfo"]["HP"].entries())
        deadList[fighter.toInt64()] = {health["hp"].maybeNumber(), health["maxhp"].maybeNumber()};
}

void DemonData::demon_LineUp(const Value& reply) {
    PetInfoData::getInstance().petUpFightList(
        Value(reply).set("type", g_PETCHANGE_DEMON).set("value", reply["lineup"]));
}

Value DemonData::getDemonByIndex(int entryId) const { return entryOf(data, entryId); }

Value DemonData::getRewardConfByIndex(int entryId) const { return entryOf(rewardConfig, entryId); }

bool DemonData::isInDeadList(int64_t fighter) const {
    return deadList.contains(fighter) && deadList.at(fighter).hp == 0;
}

double DemonData::getPetHP(int64_t fighter) const {
    if (!deadList.contains(fighter)) return 1;
    const auto& [hp, maxhp] = deadList.at(fighter);
    return hp && maxhp > 0 ? std::min(*hp / *maxhp, 1.0) : 1;
}

}  // namespace vuro
