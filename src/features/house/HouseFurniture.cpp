#include "features/house/HouseFurniture.h"

#include <utility>

#include "config/world/house/FornitureConf.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "world/house/HouseMObject.h"
#include "world/house/HouseManager.h"
#include "world/map/MapDecorations.h"
#include "world/registry/ClientObjects.h"

namespace vuro::HouseFurniture {
namespace {

constexpr float kUnitsAPixel = 1000;
constexpr Vec2 kBesidePlayer{150, 0};

std::map<int64_t, Value> owned;

HouseManager& house() { return HouseManager::getInstance(); }

bool isOnThisFloor(const Value& record) { return house().GetFloor() > 1 && record["fr"].toInt() == house().GetFloor(); }

void keep(const Value& record) {
    const int64_t oid = record["oid"].toInt64();
    if (oid > 0 && fornitureConf::getInfo(record["id"].toInt())) owned[oid] = record;
}

void removeObject(int64_t oid) {
    BaseObject* const object = ObjectMng::getObject(oid);
    if (object && object->m_bHouseObj) ObjectMng::destroyObject(object);
}

void endDragging() {
    HouseMObject::movedOid = 0;
    HouseMObject::events().released();
    MapManager::ShowHouseWall(false);
}

void showAsRecorded(const Value& record) {
    const int64_t oid = record["oid"].toInt64();
    if (oid == HouseMObject::movedOid) endDragging();
    isOnThisFloor(record) ? ObjectMng::onAddHouseObject(record) : removeObject(oid);
}

Value withPlace(Value record, Vec2 pixel) {
    return record.set("pa", int(pixel.x * kUnitsAPixel)).set("pb", int(pixel.y * kUnitsAPixel));
}

}  // namespace

const std::map<int64_t, Value>& pieces() { return owned; }

std::string getNameByOid(int64_t oid) {
    return owned.contains(oid) ? std::string(fornitureConf::getInfo(owned[oid]["id"].toInt())->name) : "";
}

Signal<>& changed() {
    static Signal<> signal;
    return signal;
}

void reset() {
    owned.clear();
    HouseMObject::movedOid = 0;
}

void s2cHouseJiajuList(const Value& records) {
    const bool own = records.isTable() && (house().IsMyHouse() == 1 || house().GetFloor() <= 0);
    if (own) owned.clear();
    for (const auto& [key, record] : records.entries()) {
        if (own) keep(record);
        if (isOnThisFloor(record) && record["mhid"].toInt64() == house().GetEnterHouseId()) showAsRecorded(record);
    }
    changed()();
    if (const auto waiting = std::exchange(house().callback, nullptr)) waiting();
}

void s2cHouseJiajuAdd(const Value& record) {
    if (house().IsMyHouse() == 1) keep(record);
    const bool takenUpAgain = record["oid"].toInt64() == HouseMObject::movedOid;  // since the request that this answers
    if (!takenUpAgain) showAsRecorded(record);
    changed()();
}

void s2cHouseJiajuDel(const Value& record) {
    const int64_t oid = record["oid"].toInt64();
    if (house().IsMyHouse() == 1 && owned.contains(oid)) {
        tell(valueToString("你收起了", getNameByOid(oid), ",已放入背包"));
        owned.erase(oid);
        putBack();
        changed()();
    }
    removeObject(oid);
}

// The objects are made anew, since a rug hears touches only while the room is arranged. What is put down now follows
// with its answer.
void setArranging(bool on) {
    const int64_t inHand = HouseMObject::movedOid;
    if (inHand != 0) putDown();
    if (HouseMObject::movedOid != 0) return;  // it can't stand there, as he has been told
    house().SetMoveFlag(on);
    for (const auto& [oid, record] : owned) {
        if (oid != inHand) showAsRecorded(record);
    }
    changed()();
}

void takeOut(int64_t oid) {
    if (HouseMObject::movedOid != 0) return tell("请先完成当前家具布置");
    const BaseObject* const me = ObjectMng::getSelfObject();
    if (!me || !owned.contains(oid)) return;
    if (!house().GetMoveFlag()) setArranging(true);
    ObjectMng::onAddHouseObject(withPlace(owned[oid], me->position() + kBesidePlayer));
    if (BaseObject* piece = ObjectMng::getObject(oid)) {
        HouseMObject::of(*piece).SetMoveFlag(true);
        HouseMObject::of(*piece).CheckBlock();
    }
}

void putDown() {
    BaseObject* const piece = ObjectMng::getObject(HouseMObject::movedOid);
    if (!piece) return endDragging();
    HouseMObject& furniture = HouseMObject::of(*piece);
    if (furniture.GetMBlock()) return tell(furniture.mSide == 1 ? "这件家具只能挂在墙上" : "这里放不下，换个位置吧");
    NetSendScript("c2s_house_place", withPlace(Value::table({{"oid", piece->m_ullOid}}), piece->position()));
    furniture.SetMoveFlag(false);
}

void putBack() {
    const int64_t oid = HouseMObject::movedOid;
    endDragging();
    if (owned.contains(oid)) showAsRecorded(owned[oid]);
}

void packAway() {
    const int64_t oid = HouseMObject::movedOid;
    putBack();
    if (owned.contains(oid) && isOnThisFloor(owned[oid])) NetSendScript("c2s_house_pack", Value::table({{"oid", oid}}));
}

}  // namespace vuro::HouseFurniture
