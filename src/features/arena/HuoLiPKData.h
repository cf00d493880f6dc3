#pragma once

#include <functional>
#include <vector>

#include "base/Value.h"

namespace vuro {

// The random-match arena: the player's standing, the ranking, the fight reports and the time that is left.
class HuoLiPKData {
public:
    static constexpr int UIFlag = 0, EventFlag = 1;  // what an event is about

    struct Standing {
        int paiMing = 0, jiFen = 0, lianSheng = 0, maxLianSheng = 0;
        int64_t yinLiang = 10000;
        int64_t leftTime = 0;
    };

    static HuoLiPKData& getInstance();

    void sendPKRandomInfo(std::function<void()> callback = {});
    static void setLineupInfo();
    static void joinPKRandom(int op);
    static void sendFightReport();

    void s2cPKRandomInfo(const Value& reply);
    static void s2cJoinPKRandom(const Value& reply);
    static void s2cSetTeamInfo(const Value& reply);
    void s2cFightReport(const Value& reply);

    static std::vector<int> getAllPet();  // the ids of those that may fight here
    void setHuoLiPKLeftTime(int64_t seconds) { data.leftTime = seconds; }
    void runHuoLiPKLeftTime();
    void showHuoLiPKRecordList() const;
    void addHuoLiEvent(const Value& event);
    void delHuoLiEvent(const Value& event);
    static void setHomeUiBtnV(bool visible);
    void reset();

    Standing data;
    Value pmData = Value::list(), recordData = Value::table();

private:
    void tick();

    std::function<void()> callbackFn;
    double lastTickAt_ = 0;
};

}  // namespace vuro
