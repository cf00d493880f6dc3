/*
 * Converts battle messages from loosely typed values into plain structures, without keeping state.
 * Optional fields stay empty when the message lacks them, while others fall back to a number, so
 * callers can tell absence from zero only for the former.
 */
#include "features/battle/records/BattleMessages.h"

#include <map>

#include "core/constants/BattleKeys.h"
#include "core/constants/Objects.h"

namespace vuro {

BattleBegin readBattleBegin(const Value& message) {
    BattleBegin begin;
    begin.id = message[g_BF_ID].toInt64();
    // Negative numbers become 0, which means no talk lines here and no mere watching for mView
    // below.
    begin.group = std::max(message[g_BF_MONIDX].toInt(), 0);
    begin.mTeam = message[g_BF_TEAM].toInt() == 1;
    begin.maxRound = message[g_BF_MR].maybeInt();
    begin.mView = std::max(message[g_BF_VIEW].toInt(), 0);
    begin.mFightType = message[g_BF_FIGHTTYPE].maybeInt();
    begin.mFightExtType = message[g_BF_FIGHTEXTTYPE].maybeInt();
    begin.mFightJiHuo = message[g_BF_FIGHTJIHUO].maybeInt();
    // Only a positive number replaces the default of 5, so a batch cannot end up with no steps.
    if (const int most = message[g_BF_MAXCOUNT].toInt(); most > 0) begin.mMaxCount = most;
    begin.mFightSpeedUpFlag = message[g_BF_FIGHTSPEEDUP].toInt();
    return begin;
}

AutoFightState readAutoFightState(const Value& message) {
    return {message[g_AF_FLAG].toInt() != 0, message[g_AF_SKILLID].maybeInt64(), message[g_AF_PETSKILLID].maybeInt64()};
}

CommandSlots readCommandSlots(const Value& message) {
    constexpr int kBabyType = 8;
    CommandSlots slots;
    for (const Value& from : message["key"].items()) {
        const auto type = from["type"].maybeInt();
        // A slot without a type is left out, together with its skills.
        if (!type) continue;
        CommandSlot& slot = slots.emplace_back();
        slot.type = *type == kBabyType ? OBJECT_SUMMONER : *type;
        slot.index = from["index"].toInt();
        slot.cmdlist = from["cmdlist"].toInt();
        slot.read = from["read"].toInt() == 1;
        for (const Value& skill : from["value"].items())
            slot.value.push_back({skill["id"].toInt64(), skill["cd"].toInt(), skill["level"].maybeInt()});
    }
    return slots;
}

GaugeChange readGaugeChange(const Value& message) {
    return {message["side"].toInt(), message["value"].toInt(), message["delta"].toInt(), message["key"].toText()};
}

std::vector<int64_t> readIds(const Value& list) {
    std::vector<int64_t> ids;
    for (const Value& id : list.items()) ids.push_back(id.toInt64());
    return ids;
}

std::vector<Value> numberedEntries(const Value& table) {
    // The map sorts by number, not by spelling: keys 10, 2 and "x" give the entries of 2 and then
    // 10. Keys that are no number drop out, and if two keys give the same number, the later one
    // wins.
    std::map<int64_t, Value> byPosition;
    for (const auto& [key, value] : table.entries()) {
        if (const auto position = key.maybeInt64()) byPosition[*position] = value;
    }
    std::vector<Value> values;
    for (auto& entry : byPosition) values.push_back(std::move(entry.second));
    return values;
}

}  // namespace vuro
