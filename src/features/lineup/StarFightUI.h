#pragma once

#include "features/lineup/LineUpEditor.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/notice/Tell.h"

namespace vuro {

// The line-up of the arena.
class StarFightUI final : public LineUpEditor, public Single<StarFightUI> {
public:
    StarFightUI() : LineUpEditor("StarFightUI", Kind::Arena) {
        button("btnZhenFa", [] { tell("竞技场玩法不能设置阵法"); });
    }

    void SetData(const Value& lineUp) { receive(lineUp["1"], lineUp["2"]); }

private:
    void request() override { NetSend(C2S_PKRANKING_GET_LINEUP); }

    void save(const std::string& slotsJson, int64_t pet) override {
        NetSend(C2S_PKRANKING_SET_LINEUP, valueToString(R"({"2":)", slotsJson, R"(,"1":)", pet, "}"), kEachTapCounts);
    }
};

}  // namespace vuro
