#pragma once

#include <map>
#include <optional>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro {

// The rooms in which teams gather for a dungeon; the server calls them houses. Records stay as they came, since parts
// of them are merged in and most fields are the room window's. Places count from 1, seats from 0.
class ZdfbData {
public:
    static ZdfbData& getInstance();

    void init();
    static bool checkLevel(int dungeon, int dungeonLevel);
    void resetData();
    std::optional<int> getTagByIndex(int64_t room) const;
    int getMyPosByIndex(int64_t room) const { return getTagByIndex(room).value_or(0); }
    int64_t getOidByPos(int seat) const;
    int getTBindexByPos(int seat) const { return placeOfMember("pos", seat); }
    int getTBindexByOid(int64_t oid) const { return placeOfMember("oid", oid); }
    int getMyHouseNum() const;

    void s2c_TDHouseList(const Value& rooms);
    void s2c_TDHouseAdd(const Value& room);
    void s2c_TDHouseUpd(const Value& part);
    void s2c_TDHouseDel(const Value& room);
    void s2c_TDHouseIndex(const Value& room);
    void s2c_TDMyHouse(const Value& members);
    void s2c_TDMyHouseAdd(const Value& member);
    void s2c_TDMyHouseUpd(const Value& part);
    void s2c_TDRmFromHouse(const Value& member);
    void s2c_TDMemberOids(const Value& seating);

    std::map<int64_t, Value> data;  // every room, by its index
    std::vector<int64_t> tagdata;   // the indexes of those that the player's level allows, ascending
    std::vector<Value> myHouseData;
    std::optional<int64_t> index;  // of the own room
    std::optional<int> mypos;
    bool isdz = false;           // the player leads it
    std::optional<int> opentab;  // on which the room window is to open

    Signal<> listChanged, myHouseChanged;
    Signal<int> roomChanged, roomRemoved;  // with its place; 0 for a removed one that had none
    Signal<bool> seatFreed;                // whether it was the own one

private:
    int placeOfMember(std::string_view field, int64_t value) const;
};

}  // namespace vuro
