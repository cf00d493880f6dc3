#include "features/lineup/StarFightUI.h"

#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/notice/Tell.h"

namespace vuro {

StarFightUI::StarFightUI() : LineUpEditor("StarFightUI", Kind::Arena) {
    button("btnZhenFa", [] { tell("竞技场玩法不能设置阵法"); });
}

void StarFightUI::request() { NetSend(C2S_PKRANKING_GET_LINEUP); }

void StarFightUI::save(const std::string& slotsJson, int64_t pet) {
    NetSend(C2S_PKRANKING_SET_LINEUP, valueToString(R"({"2":)", slotsJson, R"(,"1":)", pet, "}"));
}

}  // namespace vuro
