#include "features/arena/HuoLiPKData.h"

#include <algorithm>
#include <utility>

#include "base/Clock.h"
#include "base/Log.h"
#include "config/combat/PetsConf.h"
#include "core/KMTimer.h"
#include "core/constants/Functions.h"
#include "core/func/Times.h"
#include "features/home/Home.h"
#include "model/pets/PetInfoData.h"
#include "network/NetSend.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

using UIManager::callShownUIFunction;

constexpr char kTimer[] = "HuoLiPK";
constexpr int kSentPositions = 6, kLastRoleId = 100, unOpenBtnLv = 200;

}  // namespace

HuoLiPKData& HuoLiPKData::getInstance() {
    static HuoLiPKData instance;
    return instance;
}

void HuoLiPKData::sendPKRandomInfo(std::function<void()> callback) {
    callbackFn = std::move(callback);
    NetSendScript("sendPKRandomInfo");
}

void HuoLiPKData::setLineupInfo() {
    std::string team;
    for (int position = 1; position <= kSentPositions; ++position) {
        team += valueToString(position > 1 ? "," : "",
                              PetInfoData::getInstance().getFightOidByPos(position, g_PETCHANGE_HUOLI_PK));
    }
    cclog("petIdStr=" + team);
    NetSendScript("setLineupInfo", Value::table({{"team", team}}));
}

void HuoLiPKData::joinPKRandom(int op) { NetSendScript("joinPKRandom", Value::table({{"op", op}})); }

void HuoLiPKData::sendFightReport() { NetSendScript("sendFightReport"); }

void HuoLiPKData::s2cPKRandomInfo(const Value& reply) {
    const Value& me = reply["me"];
    pmData = reply["ranking"];
    data.paiMing = me["ranking"].toInt();
    data.jiFen = me["score"].toInt();
    data.lianSheng = me["winTimes"].toInt();
    data.maxLianSheng = me["maxWinTimes"].toInt();
    data.yinLiang = me["prize"].toInt64();
    if (const auto callback = std::exchange(callbackFn, nullptr)) return callback();
    callShownUIFunction("HuoLiPK", "initData");
}

void HuoLiPKData::s2cJoinPKRandom(const Value& reply) { cclog(reply.toNumber() > 0 ? "匹配成功" : "匹配失败"); }

void HuoLiPKData::s2cSetTeamInfo(const Value& reply) {
    cclog(reply.toNumber() > 0 ? "设置助战阵容成功" : "设置助战阵容失败");
}

void HuoLiPKData::s2cFightReport(const Value& reply) {
    recordData = reply;
    showHuoLiPKRecordList();
}

void HuoLiPKData::showHuoLiPKRecordList() const { callShownUIFunction("HuoLiPK", "showRecordList", recordData); }

std::vector<int> HuoLiPKData::getAllPet() {
    std::vector<int> allPet;
    for (const PetRow& pet : PetsConf::data()) {
        if (pet.id > kLastRoleId && pet.lockPK == 1) allPet.push_back(pet.id);
    }
    std::ranges::sort(allPet);
    return allPet;
}

void HuoLiPKData::runHuoLiPKLeftTime() {
    lastTickAt_ = Clock::monotonic();
    KMTimer::setTimer(kTimer, 1, KMTimer::kEndless, [this] { tick(); });
    tick();
}

void HuoLiPKData::tick() {
    const double before = std::exchange(lastTickAt_, Clock::monotonic());
    const int64_t passed = std::max<int64_t>(std::llround(lastTickAt_ - before), 1);  // more after a suspension
    if (data.leftTime > 0) {
        data.leftTime -= std::min(passed, data.leftTime);
    } else {
        KMTimer::killTimer(kTimer);
    }
    callShownUIFunction("HuoLiPK", "setTime");
}

void HuoLiPKData::addHuoLiEvent(const Value& event) {
    const auto flag = event["flag"].maybeInt();
    if (flag == UIFlag) setHomeUiBtnV(true);
    if (flag != EventFlag) return;
    const int64_t now = Func::getCurServerTime();
    setHuoLiPKLeftTime(std::max(event["end"].toInt64(), now) - now);
    runHuoLiPKLeftTime();
    callShownUIFunction("HuoLiPK", "resetBtnState");
}

void HuoLiPKData::delHuoLiEvent(const Value& event) {
    const auto flag = event["flag"].maybeInt();
    if (flag == UIFlag) {
        setHomeUiBtnV(false);
        UIManager::closeUI("HuoLiPK");
    } else if (flag == EventFlag) {
        setHuoLiPKLeftTime(0);
        runHuoLiPKLeftTime();
    }
}

void HuoLiPKData::setHomeUiBtnV(bool visible) {
    Home::setBtnInfoByKey("btnPk", visible ? g_LevelFunction_Pk : unOpenBtnLv);
}

void HuoLiPKData::reset() {
    KMTimer::killTimer(kTimer);
    *this = {};
}

}  // namespace vuro
