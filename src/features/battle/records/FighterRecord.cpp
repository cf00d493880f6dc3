/*
 * Turns a loosely typed message about fighters into plain records. readFighterList walks the
 * entries and adds the formations if the message has them; readFighter fills one record per entry
 * and leaves to readLook and readBars the fields that depend on one another. Sides and places are
 * brought into range on the way in, so that slot() can compute with them.
 */
#include "features/battle/records/FighterRecord.h"

#include <algorithm>

#include "core/constants/BattleKeys.h"
#include "core/constants/ObjectKeys.h"
#include "core/constants/Objects.h"
#include "ui/figure/EquipShapes.h"

namespace vuro {

namespace {

constexpr int kBabyType = 8;
constexpr int64_t kBabyBodyOfSex0 = 20005, kOtherBabyBody = 20004;
constexpr int kFarthestPlace = 1000;

int sideOf(const Value& side) { return side.toInt() == OTHER_SIDE ? OTHER_SIDE : MY_SIDE; }

// Anything below 0 becomes -1, for which slot() gives 0 on the own side, just before its first
// place. The upper limit keeps the sums in slotOf far from overflow.
int placeOf(const Value& place) { return std::clamp(place.toInt(), -1, kFarthestPlace); }

void readLook(const Value& from, FighterRecord& record) {
    record.type = from[g_FI_TYPE].maybeInt();
    record.body = from[g_FI_BODY].toInt64();
    // Body is read before this because it picks the replacement: type 8 with body 0 becomes a pet
    // with body 20005, with any other body one with 20004.
    if (record.type == kBabyType) {
        record.type = g_OBJECT_PET;
        record.body = record.body == 0 ? kBabyBodyOfSex0 : kOtherBabyBody;
    }
    record.scaling = from[g_FI_SCALING].maybeInt();
    record.cl = from[g_FI_CL].maybeInt();
    const Value& feature = from[g_FI_FEATURE];
    if (feature.isTable()) record.feature = {feature["cc"].toInt64(), feature["hc"].toInt64(), feature["wq"].toInt64()};
    // Comes last, as it needs the type and body after the replacement above; body 20005 is passed
    // on as 1020005.
    record.weapon =
        GetEquipWeaponShape(Value::table({{g_OBJ_FEATURE, feature}, {g_OBJ_BODY, record.raisedBody()}}), record.type);
}

void readBars(const Value& from, FighterRecord& record) {
    record.hideHp = from[g_FI_HIDEHP].isTruthy();
    record.maxHp = from["MHP"].toInt64();
    record.maxSp = from["MJN"].toInt64();
    // A current value sent without a maximum above 0 is dropped, so whoever divides by the maximum
    // can go by hp being set.
    if (record.maxHp > 0) record.hp = from["HP"].maybeInt64();
    if (record.maxSp > 0) record.sp = from["JN"].maybeInt64();
}

FighterRecord readFighter(const Value& from) {
    FighterRecord record;
    record.index = from[g_FI_INDEX].toInt();
    record.teamId = from[g_FI_TEAMID].maybeInt64();
    record.side = sideOf(from[g_FI_SIDE]);
    record.loc = placeOf(from[g_FI_LOC]);
    if (from.has(g_FI_FIGHTERINITPOS)) record.initPos = placeOf(from[g_FI_FIGHTERINITPOS]);
    record.name = from[g_FI_NAME].toText();
    record.stat = from[g_FI_STAT].toInt();
    record.monsterId = from[g_FI_BOSS].toInt64();
    record.charId = from[g_FI_CHARID].toInt64();
    record.job = from[g_FI_JOB].maybeInt();
    record.pm = from[g_FI_PM].toInt();
    record.level = from[g_FI_LEVEL].toInt(1);
    record.wushuang = from["wushuang"].toInt();
    record.wushuanglv = from["wushuanglv"].toInt();
    record.entranceEffect = from[g_FI_NOTEFFECT].toInt() == 1;
    record.addHide = from["addhide"].toInt() == 1;
    readLook(from, record);
    readBars(from, record);
    return record;
}

}  // namespace

const Value& fighterRecordsOf(const Value& message) { return message.isList() ? message : message[g_ADDF_LIST]; }

FighterList readFighterList(const Value& message) {
    FighterList list;
    for (const Value& from : fighterRecordsOf(message).items()) {
        if (from[g_FI_INDEX].maybeInt()) list.fighters.push_back(readFighter(from));
    }
    // A bare list carries neither team nor formations: teamId stays 0 and formations unset.
    if (message.isList()) return list;
    list.teamId = message[g_ADDF_TEAMID].toInt64();
    if (!message.has(g_ADDF_ZF)) return list;
    // Made before the loop, so that a list sent empty still differs from one not sent.
    list.formations.emplace();
    for (const Value& from : message[g_ADDF_ZF].items())
        list.formations->push_back(
            {sideOf(from[g_ADDFZF_SIDE]), from[g_ADDFZF_ID].toInt(), from[g_ADDFZF_LEVEL].toInt()});
    return list;
}

}  // namespace vuro
