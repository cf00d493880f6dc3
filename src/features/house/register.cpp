#include "core/Features.h"
#include "features/house/HouseFurniture.h"
#include "features/house/HouseJiaJuMove.h"
#include "features/house/HouseZCList.h"
#include "ui/page/UIManager.h"
#include "world/house/HouseMObject.h"
#include "world/house/HouseManager.h"

namespace vuro {
namespace {

void s2cHouseBaseInfo(const Value& house) {
    HouseManager::getInstance().SetData(house);
    UIManager::callShownUIFunction("DrugExtractionUI", "updateRoomEnergy");
    UIManager::callShownUIFunction("EquipForging", "updateRoomEnergy");
}

void s2cHouseFloor(const Value& floor) {
    HouseManager& house = HouseManager::getInstance();
    house.SetFloorData(floor);
    if (house.IsMyHouse() != 1 || house.GetFloor() <= 1) return;
    house.SetMoveFlag(floor["arrange"].toInt() == 1);
    HouseZCList::getInstance().Show();
}

void showBar(int64_t oid, int) {
    HouseJiaJuMove& bar = HouseJiaJuMove::getInstance();
    if (bar.IsShow() || bar.Show()) bar.SetMoveOid(oid);
}

void moveBlockAlong(KMBaseObject& moved, const ObjectEvent::Move&) {
    const BaseObject* const object = BaseObject::of(&moved);
    if (!object || !object->m_bHouseObj) return;
    if (auto* piece = object->findComponent<HouseMObject>()) piece->followPiece();
}

}  // namespace

void registerHouse(Features& features) {
    features.window<HouseJiaJuMove>("HouseJiaJuMove");
    features.window<HouseZCList>("HouseZCList");

    const auto frame = [&features](const char* name, void (*handle)(const Value&)) {
        features.frame(name, [handle](const NetMessage& message) {
            if (message.msg.isTable()) handle(message.msg);
        });
    };
    frame("s2cHouseBaseInfo", s2cHouseBaseInfo);
    frame("s2cHouseFloor", s2cHouseFloor);
    frame("s2cHouseJiajuAdd", HouseFurniture::s2cHouseJiajuAdd);
    frame("s2cHouseJiajuMove", HouseFurniture::s2cHouseJiajuAdd);
    frame("s2cHouseJiajuDel", HouseFurniture::s2cHouseJiajuDel);
    features.frame("s2cHouseJiajuList", [](const NetMessage& list) { HouseFurniture::s2cHouseJiajuList(list.msg); });

    features.start([] {
        HouseMObject::events().picked.connect(showBar);
        HouseMObject::events().used.connect(HouseZCList::UseJJ);
        KMBaseObject::registerObjectNotify<ObjectEvent::Move>("HouseMObject.onMove", moveBlockAlong);
    });
    features.reset(ResetStage::Models, HouseFurniture::reset);
}

}  // namespace vuro
