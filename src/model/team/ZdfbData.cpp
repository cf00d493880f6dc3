/*
 * Keeps the rooms and the members of the player's own room in step with the server's messages, and
 * signals changes to the windows. resetData() derives tagdata from data, and the order of tagdata
 * defines the places that roomChanged and roomRemoved carry. The list, add and delete handlers
 * therefore rebuild it before they signal. Member records are found by oid or seat through
 * placeOfMember(), while mypos caches the player's seat.
 */
#include "model/team/ZdfbData.h"

#include <algorithm>

#include "config/tasks/ZdfbConf.h"
#include "core/func/KeyedRows.h"
#include "model/player/OwnPlayer.h"

namespace vuro {

namespace {

bool isMe(const Value& member) { return member["oid"].maybeInt64() == ownOid; }

// Overwrites only the fields that the part brings; the others keep their values.
void merge(Value& record, const Value& part) {
    for (const auto& [key, value] : part.fields()) record.set(key, value);
}

}  // namespace

ZdfbData& ZdfbData::getInstance() {
    static ZdfbData instance;
    return instance;
}

void ZdfbData::init() {
    data.clear();
    tagdata.clear();
    myHouseData.clear();
    index = mypos = opentab = std::nullopt;
    isdz = false;
}

bool ZdfbData::checkLevel(int dungeon, int dungeonLevel) {
    const ZdfbConf::Row* row = ZdfbConf::getInfo(dungeon, dungeonLevel);
    return row && OwnPlayer::getInstance().getSelfLevel() >= row->level;
}

// The map is walked in ascending order of room number, which keeps tagdata sorted. With rooms 4, 7
// and 9, of which 7 asks for too high a level, tagdata becomes {4, 9} and room 9 has place 2.
void ZdfbData::resetData() {
    tagdata.clear();
    for (const auto& [number, room] : data) {
        if (checkLevel(room["dg_id"].toInt(), room["dg_lv"].toInt())) tagdata.push_back(number);
    }
}

std::optional<int> ZdfbData::getTagByIndex(int64_t room) const {
    const auto found = std::ranges::find(tagdata, room);
    if (found == tagdata.end()) return std::nullopt;
    return static_cast<int>(found - tagdata.begin()) + 1;
}

int64_t ZdfbData::getOidByPos(int seat) const {
    const int place = getTBindexByPos(seat);
    // Place 0 means that nobody has this seat, so it must not reach the subtraction.
    return place > 0 ? myHouseData[place - 1]["oid"].toInt64() : 0;
}

int ZdfbData::getMyHouseNum() const {
    // Records without an oid take up an element but don't count as members.
    return static_cast<int>(std::ranges::count_if(myHouseData, [](const Value& member) { return member.has("oid"); }));
}

int ZdfbData::placeOfMember(std::string_view field, int64_t value) const {
    const auto found =
        std::ranges::find_if(myHouseData, [&](const Value& one) { return one[field].maybeInt64() == value; });
    return found == myHouseData.end() ? 0 : static_cast<int>(found - myHouseData.begin()) + 1;
}

void ZdfbData::s2c_TDHouseList(const Value& rooms) {
    data = Func::recordsByField(rooms["key"], rooms["value"], "index");
    resetData();
    listChanged();
}

void ZdfbData::s2c_TDHouseAdd(const Value& room) {
    if (const auto number = room["index"].maybeInt64()) data[*number] = room;
    resetData();
    listChanged();
}

void ZdfbData::s2c_TDHouseUpd(const Value& part) {
    const auto number = part["index"].maybeInt64();
    if (!number) return;
    merge(data[*number], part);
    // tagdata isn't rebuilt here, so places stay as they are. A room outside it is updated without
    // a signal.
    if (const auto place = getTagByIndex(*number)) roomChanged(*place);
}

void ZdfbData::s2c_TDHouseDel(const Value& room) {
    const auto number = room["index"].maybeInt64();
    if (!number) return;
    // The place has to be read before the room goes, as resetData() drops it from tagdata. With
    // tagdata {4, 9}, deleting room 4 signals place 1, although room 9 holds that place by then.
    const int place = getMyPosByIndex(*number);
    data.erase(*number);
    resetData();
    roomRemoved(place);
}

void ZdfbData::s2c_TDHouseIndex(const Value& room) { index = room["index"].maybeInt64(); }

void ZdfbData::s2c_TDMyHouse(const Value& members) {
    myHouseData = Func::parseValueByKey(members["key"], members["value"]);
    const auto me = std::ranges::find_if(myHouseData, isMe);
    if (me != myHouseData.end()) mypos = (*me)["pos"].maybeInt();
    isdz = me != myHouseData.end() && (*me)["cp"].toInt() == 1;
    myHouseChanged();
}

void ZdfbData::s2c_TDMyHouseAdd(const Value& member) {
    if (isMe(member)) mypos = member["pos"].maybeInt();
    myHouseData.push_back(member);
    myHouseChanged();
}

void ZdfbData::s2c_TDMyHouseUpd(const Value& part) {
    if (isMe(part)) {
        if (part.has("pos")) mypos = part["pos"].maybeInt();
        isdz = part["cp"].toInt() == 1;
    }
    if (const int place = getTBindexByOid(part["oid"].toInt64())) merge(myHouseData[place - 1], part);
    myHouseChanged();
}

void ZdfbData::s2c_TDRmFromHouse(const Value& member) {
    const auto seat = member["pos"].maybeInt();
    if (!seat) return;
    // seat holds a value at this point, so an unset mypos can't match it.
    const bool own = seat == mypos;
    if (own) {
        // When the player leaves, the whole room is forgotten, not just one member.
        myHouseData.clear();
        index = mypos = std::nullopt;
        isdz = false;
    } else if (const int place = getTBindexByPos(*seat)) {
        myHouseData.erase(myHouseData.begin() + place - 1);
    }
    seatFreed(own);
}

void ZdfbData::s2c_TDMemberOids(const Value& seating) {
    if (!seating["oid"].isTable()) return;
    for (int seat = 0; seat < std::ssize(seating["oid"].items()); ++seat) {
        // The position in the array is the seat, and an oid of 0 or less marks one to skip. From
        // {0, 55}, the member 55 gets pos 1, and mypos becomes 1 if 55 is the player.
        const int64_t oid = seating["oid"].items()[seat].toInt64();
        if (oid <= 0) continue;
        if (const int place = getTBindexByOid(oid)) myHouseData[place - 1].set("pos", seat);
        if (oid == ownOid) mypos = seat;
    }
    myHouseChanged();
}

}  // namespace vuro
