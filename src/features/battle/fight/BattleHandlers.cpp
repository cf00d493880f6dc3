#include "features/battle/fight/BattleHandlers.h"

#include <utility>

#include "base/Clock.h"
#include "base/Find.h"
#include "base/Json.h"
#include "base/Log.h"
#include "core/constants/BattleKeys.h"
#include "core/func/Excerpt.h"
#include "core/state/TesterFlags.h"
#include "features/battle/fight/CombatEvents.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightResultQueue.h"
#include "features/battle/fight/Lifecycle.h"
#include "features/battle/fighter/EffectPreload.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/results/FightData.h"
#include "features/battle/scene/TCombat.h"
#include "network/NetSend.h"
#include "network/Protocol.h"

namespace vuro {

namespace {

void queue(FightResultItem item) {
    fightResults().append({std::move(item)});
    fightResults().ParseResut();
}

// False, and the server is asked for the whole fight, when a message before this one went missing.
bool continuesSequence(std::optional<int> pindex) {
    CombatState& state = combat();
    if (!pindex || !state.isLive()) return true;
    if (state.pindex && int64_t{*state.pindex} + 1 != *pindex) {
        cclogex("battle message ", *pindex, " came after ", *state.pindex);
        state.pindex.reset();
        NetSend(C2S_QUERY_FIGHT_INFO);
        return false;
    }
    state.pindex = pindex;
    return true;
}

void acceptRound(RoundResult round) {
    combatEvents().HideWaitFightTips();
    if (!continuesSequence(round.pindex)) return;
    FightResultQueue& results = fightResults();
    if (combat().isLive() && results.CheckOldResult() >= g_RESULT_ERROR_RESET) {
        combat().nowResult = std::move(round);
        return NetSend(C2S_QUERY_FIGHT_INFO);
    }
    if (results.CheckResult()) combatEvents().CloseOptUI();
    preloadEffects(round.steps);
    results.append({result::RoundBegin{}});
    for (FightStep& step : round.steps) results.append(std::move(step));
    queue(result::RoundEnd{round.DrawdoneID});
}

void S103(const Value& message) { TCombat::Show({.begin = readBattleBegin(message)}); }

void S105(const Value& message) { acceptRound(readRoundResult(message)); }

void S106(const Value& message) {
    StatusResult status = readStatusResult(message);
    if (!continuesSequence(status.pindex)) return;
    FightStep step;
    if (status.hurt) step.emplace_back(std::move(*status.hurt));
    step.emplace_back(result::StatusEnd{status.DrawdoneID});
    fightResults().append(std::move(step));
    fightResults().ParseResut();
}

void S107(const Value& message) {
    const FighterList list = readFighterList(message);
    combat().MeIndex = combat().PetIndex = std::nullopt;
    combat().mTeamId = list.teamId;
    FightData::getInstance().pushFighter(fighterRecordsOf(message));
    if (list.formations) combatEvents().SetZhenFaInfo(*list.formations);
    combatEvents().fightersListed();
    for (const FighterRecord& record : list.fighters) {
        TCombat::AddFighterLayer(record, true);
        if (!testerFlags().g_testerCombatLog) continue;
        cclogex("战斗 : [", record.name, ":", record.index, "] ", record.side == MY_SIDE ? "己方" : "敌人", " ",
                record.slot(), " ", record.hp);
    }
}

void S108(const Value& message) {
    const auto delay = message[g_ADDF_DELAY].maybeInt();
    for (const FighterRecord& record : readFighterList(message).fighters) {
        if (delay == 1) combat().newFighter[record.index] = record;
        if (delay == 0) TCombat::AddFighterLayer(record);
    }
}

void S10(const Value& message) {
    TCombat::clearDeadFighters();
    queue(result::BeginBout{message["bout"].toInt()});
}

void S11(const Value& message) {
    result::WaitTime wait{message["t"].toInt(), static_cast<int64_t>(Clock::wall()), {}};
    if (message.has("auto")) wait.autoTeams = readIds(message["auto"]);
    if (wait.t > 0) queue(std::move(wait));
}

void S12(const Value& message) {
    cclogex("S12 ", toJson(excerpt(message)));
    const auto index = message["index"].maybeInt();
    if (!index) return;
    if (index == combat().MeIndex) combat().MeReadyOK = true;
    if (TFighter* fighter = TFighter::Get(*index)) fighter->bars.hideTimer(false);
}

void WSState(const Value& message) {
    combatEvents().WSState(message["state"].toInt());
    if (combat().isLive()) NetSend(C2S_OPEN_WS);
}

void delFighter(const Value& message) {
    cclogex("delFighter ", toJson(excerpt(message)));
    const auto id = message["id"].maybeInt();
    if (id && message["delay"].toNumber() == 0) TCombat::RemoveFighter(*id);
}

void restartBout(const Value& message) {
    combat().bout = message["bout"].toInt();
    combatEvents().SetBoutValue(combat().bout, true);
}

void sendFightStatus(const Value& message) {
    for (const Value& entry : message["allstatus"].items()) {
        const DamageRecord record = readDamageRecord(entry);
        TFighter* fighter = record.owner ? TFighter::Get(*record.owner) : nullptr;
        if (fighter && record.status) fighter->statuses.apply(record);
    }
}

void rf_begin(const Value& message) {
    cclog("rf_begin");
    TCombat::rebuild();
    if (const auto bout = message["bout"].maybeInt()) TCombat::setBeginBout(*bout);
}

void rf_end(const Value&) {
    cclog("rf_end");
    TCombat::setRate(TCombat::DefaultRate);
    if (auto kept = std::exchange(combat().nowResult, std::nullopt)) acceptRound(std::move(*kept));
}

void endFight(const Value& message) {
    if (message["ctn"].toInt() == 1) return cclog("no exit fightui");
    message["delay"].toNumber() > 0 ? endFightAfterPlayback() : EndFightNow();
}

void onGauge(const Value& message) { combatEvents().SetWSValue(readGaugeChange(message)); }

constexpr BattleHandler kHandlers[] = {
    {"S103", S103},
    {"S105", S105},
    {"S106", S106},
    {"S107", S107},
    {"S108", S108},
    {"S10", S10},
    {"openSlot", [](const Value& message) { queue(result::OpenSlot{readCommandSlots(message)}); }},
    {"S11", S11},
    {"S12", S12},
    {"S13", [](const Value& message) { combatEvents().SetCalledPet(readIds(message["petOids"])); }},
    {"S104", [](const Value& message) { combatEvents().SetAutoFight(readAutoFightState(message)); }},
    {"auto", [](const Value& message) { combatEvents().ShowTimes(message["t"].toInt()); }},
    {"delwaittime", [](const Value&) { combatEvents().ClearTimes(); }},
    {"wushuangValue", onGauge},
    {"wushuangChg", onGauge},
    {"WSState", WSState},
    {"delFighter", delFighter},
    {"restartBout", restartBout},
    {"sendFightStatus", sendFightStatus},
    {"rf_begin", rf_begin},
    {"rf_end", rf_end},
    {"endFight", endFight},
};

}  // namespace

std::span<const BattleHandler> battleHandlers() { return kHandlers; }

const BattleHandler* findBattleHandler(std::string_view name) {
    return findEntry(kHandlers, name, &BattleHandler::name);
}

}  // namespace vuro
