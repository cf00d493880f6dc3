#include "world/registry/ObjectRecord.h"

#include <algorithm>

#include "core/constants/ObjectKeys.h"

namespace vuro {

namespace {

constexpr int kFarCell = 4 * BlockGrid::kMaxSide;

// A speed that is none would nail the object to the ground.
int readSpeed(const Value& percent) { return percent.toInt() > 0 ? percent.toInt() : 100; }

void readLook(ObjectRecord& object, const Value& record) {
    object.body = record[g_OBJ_BODY].toInt();
    object.hue = record[g_OBJ_CL].toInt();
    object.shapeBody = record[OBJECT_CHANGESHAPE_BODY].toInt();
    object.shapePos = record[OBJECT_CHANGESHAPE_POS].toInt();
    object.feature = FeatureRecord::read(record[g_OBJ_FEATURE]);
    object.head = record[g_OBJ_HD].maybeInt();
    object.mount = record[g_OBJ_MOUNT].maybeInt();
    object.wing = record[g_OBJ_WID].maybeInt();
    object.npcMount = record[g_OBJ_NPCMOUNT].toInt();
    object.npcWing = record[g_OBJ_NPCWIND].toInt();
    object.driverSeat = record[AO_K_3_5];
    object.passengerSeat = record[AO_K_3_6];
    object.viewPet = record[g_OBJ_PET];
}

void readLabels(ObjectRecord& object, const Value& record) {
    object.name = record[g_OBJ_NAME].maybeText();
    object.ownerName = record["ownerName"].maybeText();
    object.guildName = record[g_OBJ_PFX].maybeText();
    object.nameType = record[g_OBJ_NTP].toInt();
    object.nameColor = record[g_OBJ_NC].maybeInt();
    object.functionImage = record[g_OBJ_FI].maybeInt();
    object.fightStat = record[g_OBJ_FIGHTSTAT].maybeInt();
    object.raceBuff = record[g_OBJ_NPCBUFFID].maybeInt();
    if (record.has(g_OBJ_TEAMLEADER)) object.teamLeader = record[g_OBJ_TEAMLEADER].toInt() == 1;
    object.title = record[g_OBJ_TITLE];
    if (record.has(g_OBJ_KFDLD_WIN)) {
        object.melee = {record[g_OBJ_KFDLD_WIN].toInt(), record[g_OBJ_KFDLD_LOSE].toInt(),
                        record[g_OBJ_KFDLD_PROTECT_TIME].toInt64()};
    }
}

}  // namespace

std::optional<Cell> readCell(const Value& x, const Value& y) {
    const auto column = x.maybeInt(), row = y.maybeInt();
    if (!column || !row) return std::nullopt;
    return Cell{std::clamp(*column, -kFarCell, kFarCell), std::clamp(*row, -kFarCell, kFarCell)};
}

std::optional<int> readDirection(const Value& value) {
    const int dir = value.toInt(-1);
    return dir >= 0 && dir <= 7 ? std::optional(dir) : std::nullopt;
}

std::optional<FeatureRecord> FeatureRecord::read(const Value& feature) {
    if (!feature.isTable()) return std::nullopt;
    FeatureRecord look;
    look.weapon = {feature["w"].maybeInt64(), feature["wbody"].maybeInt64()};
    look.wq = feature["wq"].maybeInt();
    look.hc = feature["hc"].maybeInt64();
    look.cc = feature["cc"].maybeInt64();
    if (const int choice = feature["sc"].toInt(); choice > 0) look.sc = choice;
    look.ck = feature["ck"].maybeInt();
    return look;
}

ObjectRecord ObjectRecord::read(const Value& record) {
    ObjectRecord object;
    object.oid = std::max<int64_t>(record[g_OBJ_OID].toInt64(), 0);
    object.type = record[g_OBJ_TYPE].toInt();
    object.id = record[g_OBJ_ID].toInt();
    object.charId = record[g_OBJ_CID].toInt64();
    object.ownerOid = record["owneroid"].toInt64();
    object.job = record[g_OBJ_JOB].toInt();
    object.level = record[g_OBJ_LEVEL].toInt();
    object.quality = record["quality"].toInt();
    object.tx = record["tx"].toInt();
    object.ty = record["ty"].toInt();
    object.noTouch = record[g_OBJ_NT].toInt() != 0;
    object.walk = {.from = readCell(record[g_OBJ_X], record[g_OBJ_Y]),
                   .to = readCell(record[g_OBJ_EX], record[g_OBJ_EY]),
                   .timed = record[g_OBJ_WT].toInt() == 1,
                   .endTime = record[g_OBJ_ET].toInt64()};
    object.dir = readDirection(record[g_OBJ_DIR]);
    object.speed = readSpeed(record[g_OBJ_SPEED]);
    object.flying = record[g_OBJ_FLY].toInt() == 1;
    readLook(object, record);
    readLabels(object, record);
    return object;
}

LoginRecord LoginRecord::read(const Value& record) {
    return {.body = record["body"].maybeInt(),
            .job = record["job"].maybeInt(),
            .level = record["level"].maybeInt(),
            .speed = readSpeed(record["speed"]),
            .cid = record["cid"].maybeInt64(),
            .pm = record["pm"].maybeInt64(),
            .t = record["t"].maybeInt64(),
            .name = record["name"].maybeText(),
            .feature = FeatureRecord::read(record["feature"]),
            .fly = record["fly"].toInt() == 1};
}

}  // namespace vuro
