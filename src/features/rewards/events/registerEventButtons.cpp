// Events that have a home shortcut, but no entry in the hub.
#include "core/Features.h"
#include "core/func/Times.h"
#include "features/chat/input/TesterCommands.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenBy.h"

namespace vuro {

namespace {

using HomeShortcuts::g_yuanShiTianZunData;
using UIManager::callUIFunction;

constexpr int kCrossServerGroup = 7, kRedPacketGroup = 9, kCouplesGroup = 11, kQuizGroup = 55, kStarGeneralGroup = 56;
constexpr int kCrossServerIcon = 9, kRedPacketIcon = 10, kCouplesIcon = 12, kQuizIcon = 54, kStarGeneralIcon = 55;

void showOnly(int group, bool shown, const HomeShortcutButton& button = {}) {
    HomeShortcuts::clearGroup(group);
    if (shown) HomeShortcuts::setHomeBtnData(group, button);
    HomeShortcuts::ShowHomeBtnData();
}

void S312(const Value& data) {
    const auto start = data["time"]["101"].maybeInt64(), end = data["time"]["23"].maybeInt64();
    const int64_t now = Func::getCurServerTime();
    const bool runs = start && end && *start <= now && now <= *end;
    showOnly(kCrossServerGroup, runs, {.btnType = kCrossServerIcon, .endTime = 0, .effect = true});
    if (runs) callUIFunction("KuaFuTips", "SetData", data);
}

void S315(const Value& data) {
    enum Code { Ready = 1, Opened, TooEarly, Waiting };
    const int code = data["1"].toInt();
    showOnly(kRedPacketGroup, code == Ready || code == Waiting,
             {kRedPacketIcon, code == Waiting ? std::optional(data["2"].toInt64()) : std::nullopt, code == Ready});
    if (code == Opened) openBy("YiyHbUI", "showUI", data);
    if (code == TooEarly) tell("还没到领取红包时间");
    if (code == Waiting) callUIFunction("YiyUI", "setData", data);
}

void s2c_520_time(const Value& data) {
    const int64_t end = data["1"].toInt64();
    showOnly(kCouplesGroup, end > 0, {kCouplesIcon, end, true});
}

void SJDT_S2C_7(const Value& data) {
    const int status = data["status"].toInt();
    showOnly(kQuizGroup, status == 1 || status == 2, {.btnType = kQuizIcon, .effect = true});
}

void L_S2C_M_12_1(const Value& record) {
    if (record.isNothing()) return;
    g_yuanShiTianZunData = record;
    const std::optional<int> state = record["4"].maybeInt();
    const bool tomorrow = state == 0;
    showOnly(kStarGeneralGroup, tomorrow || state == 1,
             {kStarGeneralIcon, tomorrow ? record["1"].toInt64() : 0, true, 0, tomorrow ? "次日领取" : "可领取"});
}

void updateYuanShiTianZunBtnRed() {
    Func::SetRedCircle(HomeShortcuts::unit(kStarGeneralGroup), g_yuanShiTianZunData["4"].toInt() == 1);
}

}  // namespace

void registerEventButtons(Features& features) {
    features.script("S312", S312);
    features.script("S315", S315);
    features.script("s2c_520_time", s2c_520_time);
    features.script("SJDT_S2C_7", SJDT_S2C_7);
    features.script("L_S2C_M_12_1", L_S2C_M_12_1);
    redPacketEventFaked.connect(S315);
    HomeShortcuts::drawn.connect(updateYuanShiTianZunBtnRed);
}

}  // namespace vuro
