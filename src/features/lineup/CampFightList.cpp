#include "features/lineup/CampFightList.h"

#include "config/combat/fight/ZhenfaConf.h"
#include "features/lineup/ZhenFaTipsUI.h"
#include "network/NetSend.h"
#include "network/Protocol.h"

namespace vuro {

CampFightList::CampFightList() : LineUpEditor("CampFightList", Kind::Camp) {
    button("btnZhenFa", [this] { ZhenFaTipsUI::getInstance().ShowUIByData(fightList, kLineUpType, zhenId); });
}

void CampFightList::AfterCreate() {
    LineUpEditor::AfterCreate();
    watch(ZhenFaTipsUI::getInstance().chosen, [this](int id) { SetZhenFa(id); });
    SetZhenFa();
}

void CampFightList::Reset() {
    zhenId = 0;
    LineUpEditor::Reset();
}

void CampFightList::SetData(const Value& lineUp) {
    SetZhenFa(lineUp["4"].toInt());
    receive(lineUp["2"], lineUp["3"]);
    ZhenFaTipsUI& formations = ZhenFaTipsUI::getInstance();
    if (formations.IsShow() && std::exchange(formations.initPos, false)) formations.SetTeamPos(zhenId);
}

void CampFightList::SetZhenFa(std::optional<int> id) {
    zhenId = id.value_or(zhenId);
    const ZhenfaRow* formation = ZhenfaConf::getInfo(zhenId);
    setText("txtZF", formation ? formation->name : "无阵法");
}

void CampFightList::request() { NetSend(C2S_GET_SPEC_LINEUP, Value::table({{"1", kLineUpType}})); }

void CampFightList::save(const std::string& slotsJson, int64_t pet) {
    NetSend(C2S_SET_SPEC_LINEUP, valueToString(R"({"3":)", slotsJson, R"(,"2":)", pet, R"(,"1":)", kLineUpType, "}"),
            kEachTapCounts);
    NetSend(C2S_GET_SPEC_LINEUP, Value::table({{"1", kLineUpType}}), kEachTapCounts);  // one on its way tells the old
}

}  // namespace vuro
