// The rooms of the team dungeons. Their windows are reached by name.

#include "core/Features.h"
#include "model/team/ZdfbData.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"

namespace vuro {

namespace {

using UIManager::callShownUIFunction;

constexpr std::pair<const char*, void (ZdfbData::*)(const Value&)> kMessages[] = {
    {"s2c_TDHouseList", &ZdfbData::s2c_TDHouseList},     {"s2c_TDHouseAdd", &ZdfbData::s2c_TDHouseAdd},
    {"s2c_TDHouseUpd", &ZdfbData::s2c_TDHouseUpd},       {"s2c_TDHouseDel", &ZdfbData::s2c_TDHouseDel},
    {"s2c_TDHouseIndex", &ZdfbData::s2c_TDHouseIndex},   {"s2c_TDMyHouse", &ZdfbData::s2c_TDMyHouse},
    {"s2c_TDMyHouseAdd", &ZdfbData::s2c_TDMyHouseAdd},   {"s2c_TDMyHouseUpd", &ZdfbData::s2c_TDMyHouseUpd},
    {"s2c_TDRmFromHouse", &ZdfbData::s2c_TDRmFromHouse}, {"s2c_TDMemberOids", &ZdfbData::s2c_TDMemberOids},
};

ZdfbData& rooms() { return ZdfbData::getInstance(); }

// False when the room window isn't shown; it will then open on its first tab.
bool reachesRoomWindow() {
    if (!UIManager::isShow("zdfb_dwlb")) rooms().opentab = 1;
    return UIManager::isShow("zdfb_dwlb");
}

void onSeatFreed(bool own) {
    if (!reachesRoomWindow()) return;
    if (!own) return rooms().myHouseChanged();
    callShownUIFunction("zdfb_dwlb", "resetMyHouseInfo");
    callShownUIFunction("zdfb_dwlb", "updateTabBtn", 1);
}

void connectRoomWindow() {
    rooms().listChanged.connect([] {
        callShownUIFunction("zdfb_dwlb", "initData", rooms().tagdata.size());
        callShownUIFunction("zdfb_dwlb", "updateAllInfo");
    });
    rooms().roomChanged.connect([](int place) { callShownUIFunction("zdfb_dwlb", "updateInfoByTag", place); });
    rooms().roomRemoved.connect([](int place) {
        if (reachesRoomWindow()) callShownUIFunction("zdfb_dwlb", "resetData", rooms().tagdata.size(), place);
    });
    rooms().myHouseChanged.connect([] { callShownUIFunction("zdfb_dwlb", "openMyHouse"); });
    rooms().seatFreed.connect(onSeatFreed);
}

}  // namespace

void registerDungeonRooms(Features& features) {
    connectRoomWindow();
    for (const auto& message : kMessages)
        features.script(message.first, [take = message.second](const Value& data) { (rooms().*take)(data); });
    features.script("s2c_TDEnterOK",
                    [](const Value& data) { uisys::winUI::showUI("zdfb_dwlb", std::max(data["id"].toInt(), 1)); });
    features.script("s2cTDListInfo", [](const Value& data) { callShownUIFunction("zdfb_rkui", "callBack", data); });
    features.reset(ResetStage::Models, [] { rooms().init(); });
}

}  // namespace vuro
