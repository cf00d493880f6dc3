#pragma once

#include <map>
#include <string>

#include "base/Signal.h"
#include "base/Value.h"

// The furniture that the player owns, and the objects of the floor on which he stands.
namespace vuro::HouseFurniture {

// The server's records {oid, id, fr, mhid, pa, pb, pc}, by object id. A piece on floor 0 is packed away.
const std::map<int64_t, Value>& pieces();
std::string getNameByOid(int64_t oid);
Signal<>& changed();  // the pieces, or whether they are being arranged
void reset();

void s2cHouseJiajuList(const Value& records);
void s2cHouseJiajuAdd(const Value& record);  // or moved
void s2cHouseJiajuDel(const Value& record);

// Arranging. Nothing counts until the server has answered.
void setArranging(bool on);  // puts down what he holds, and goes on while that has no room
void takeOut(int64_t oid);   // a packed piece appears beside the player, to be dragged
void putDown();
void putBack();  // to where it was
void packAway();

}  // namespace vuro::HouseFurniture
