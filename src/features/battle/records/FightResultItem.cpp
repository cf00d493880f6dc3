/*
 * Turns the result of a round into ordered steps of typed items, and a status message into its
 * damage. readRoundResult takes the numbered entries as steps, and readItem decides from the
 * fields present which kind each item is. The damage itself is read by the helpers for hurt lists,
 * which several kinds share.
 */
#include "features/battle/records/FightResultItem.h"

#include <algorithm>

#include "core/constants/BattleKeys.h"

namespace vuro {

namespace {

constexpr double kLongestWait = 10;  // seconds; a wild number must not hold the round

AttackRecord readAttack(const Value& from) {
    AttackRecord attack;
    attack.cmd = static_cast<AttackCommand>(from[g_ATK_CMD].toInt());
    attack.skillId = from[g_ATK_SK].toInt64();
    attack.skp = from[g_ATK_SKP].toInt();
    attack.attacker = from[g_ATK_ID].toInt();
    attack.target = from[g_ATK_TID].toInt();
    attack.furtherTargets = readIndexes(from[g_ATK_TIDS]);
    attack.followers = readIndexes(from[g_ATK_FIDS]);
    attack.hpCost = from[g_ATK_HP].maybeInt64();
    attack.spCost = from[g_ATK_SP].maybeInt64();
    attack.itemId = from[g_ATK_IID].toInt64();
    // Keeps the wait within 0 to 10 seconds: 25 becomes 10 and -1 becomes 0.
    attack.t = std::clamp(from["t"].toNumber(), 0.0, kLongestWait);
    return attack;
}

result::StatusEffectDamage readStatusEffectDamage(const Value& from) {
    const Value& cause = from["status_hurt"];
    return {cause["id"].toInt(), cause["status_id"].toInt64(), readHurtList(from["hurt"])};
}

result::PlainDamage readPlainDamage(const Value& list) {
    result::PlainDamage damage;
    for (const Value& from : list.items()) {
        // An entry with its own cause stays one piece, with its nested hurt list inside. Both
        // sorts go into the same list, so they keep the order in which they were sent.
        if (from.has("status_hurt")) {
            damage.hurt.emplace_back(readStatusEffectDamage(from));
            continue;
        }
        // The single entry is wrapped in a list to reuse readHurtList, which gives back one entry,
        // or none if it has no id.
        for (HurtEntry& entry : readHurtList(Value::list({from}))) damage.hurt.emplace_back(std::move(entry));
    }
    return damage;
}

// The order of the tests decides the kind, because several share the field hurt: those with a
// further field must come before the bare one, or they would all end as plain damage. An item with
// callup and hurt but no atk becomes a CallUp, and its hurt is not read.
std::optional<FightResultItem> readItem(const Value& from) {
    const bool hurts = from.has("hurt");
    if (hurts && from.has("atk")) return result::Attack{readAttack(from["atk"]), readHurtList(from["hurt"])};
    if (const Value& call = from["callup"]; call.isTable())
        return result::CallUp{call["oldpetid"].maybeInt(), readIndexes(call["newpetid"])};
    if (hurts && from.has("status")) return result::StatusDamage{readHurtList(from["hurt"])};
    if (hurts && from.has("status_hurt")) return readStatusEffectDamage(from);
    if (hurts) return readPlainDamage(from["hurt"]);
    if (const Value& escape = from["escape"]; escape.isTable())
        return result::Escape{escape["id"].maybeInt(), escape["succ"].maybeInt()};
    if (const Value& talk = from["talk"]; talk.has("msg"))
        return result::Talk{talk["id"].toInt(), talk["msg"].toText()};
    if (const Value& item = from["item"]; item.has("code") && item.has("id"))
        return result::ItemFailure{item["code"].toInt(), item["id"].toInt()};
    if (const Value& notice = from["notice"]; notice.has("code") && notice.has("id"))
        return result::Notice{notice["code"].toInt(), notice["id"].toInt()};
    if (const Value& caught = from["catch"]; caught.isTable())
        return result::Catch{caught["id"].toInt(), caught["target_id"].toInt(), caught["code"].toInt(-1)};
    // An item of no known kind gives nothing, and the caller leaves it out.
    return std::nullopt;
}

}  // namespace

RoundResult readRoundResult(const Value& message) {
    RoundResult round{message[g_RR_PINDEX].maybeInt(), message[g_RR_DID].maybeInt64(), {}};
    for (const Value& items : numberedEntries(message)) {
        // The step is added before its items are read, so one without readable items remains as an
        // empty step and the later ones keep their places.
        FightStep& step = round.steps.emplace_back();
        for (const Value& from : items.items()) {
            if (auto item = readItem(from)) step.push_back(std::move(*item));
        }
    }
    return round;
}

StatusResult readStatusResult(const Value& message) {
    StatusResult status{message[g_BS_PINDEX].maybeInt(), message["DrawdoneID"].maybeInt64(), {}};
    // Without the field, the damage stays empty and the two ids are still returned.
    if (message.has("hurt")) status.hurt = readPlainDamage(message["hurt"]);
    return status;
}

}  // namespace vuro
