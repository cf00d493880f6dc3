#include <algorithm>

#include "features/shortcuts/HomeShortcuts.h"
#include "model/gates/OpenFunctions.h"
#include "network/NetSend.h"
#include "network/http/JournalHttp.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenBy.h"

namespace vuro::HomeShortcuts {

namespace {

struct Tap {
    int64_t place, id;
};
using Action = std::function<void(Tap)>;

constexpr int kFirstRechargeType = 2;
constexpr int kCarnivalIcon = 52;
constexpr int kGiftStarGeneral = 20001, kGiftDay = 2;

Action hubPage(int type) {
    return [type](Tap tap) { openBy("RewardUI", "showRewardByType", type, tap.id); };
}

Action firstOnly(Action action) {
    return [action = std::move(action)](Tap tap) {
        if (tap.place == 1) action(tap);
    };
}

void openFirstRecharge(Tap tap) {
    hubPage(kFirstRechargeType)(tap);
    JournalHttp::caoZuoLog(Value::table({{"caozuo", "首充UI按钮（外界面）"}}));
}

// Once it has been seen, its button stops calling for attention.
void openCarnival(Tap) {
    openBy("KFHDBaseUI", "Show");
    const auto end = UIManager::callUIFunction("KFHDBaseUI", "getKfhdEndTime").maybeInt64();
    clearGroup(kCarnivalGroup);
    setHomeBtnData(kCarnivalGroup, {.btnType = kCarnivalIcon, .endTime = end});
    ShowHomeBtnData();
}

void openPermanentRecharge(Tap tap) {
    tap.id == 1 ? openBy("YjlcOneRewardUI", "Show") : openBy("YjlcTwoRewardUI", "Show");
}

void openStarGeneralGift(Tap) {
    if (g_yuanShiTianZunData["4"].toInt() == 1) return NetSendScript("SDA_get_award", Value::table({{"p1", kGiftDay}}));
    if (!openFunctions().GetOpenFun(g_OpenFunXJ)) return tell("星将助战在16级开放");
    openBy("StarGeneralInfoUI", "showByTab", 1, 1, kGiftStarGeneral);
}

struct Row {
    int lastGroup;  // it serves those after the row before
    Action action;
};

const Row kTaps[] = {
    {1, openFirstRecharge},
    {2, hubPage(30)},  // limited-time packs
    {3, hubPage(11)},  // limited-time login
    {4, firstOnly(opening("HongBaoQHB", "Show"))},
    {5, hubPage(20)},  // single recharge
    {6, hubPage(21)},  // daily recharge
    {7, firstOnly(opening("KuaFuTips", "Show"))},
    {8, hubPage(22)},  // ranking event
    {9, opening("YiyUI", "showUI")},
    {10, opening("QingRenJie_HBUI", "Show")},
    {11, opening("QingLvHBUI", "Show")},
    {kCarnivalGroup, openCarnival},
    {51, opening("KavremorZhiLuUI", "clickHomeBtn")},
    {kTowerGroup, opening("LingLongTaUI", "Show")},
    {53, opening("KFHDQTPHHDUI", "Show")},
    {kPermanentRechargeGroup, openPermanentRecharge},
    {55, opening("ShiJieDaTiJoinUI", "SJDT_C2S_1")},
    {56, openStarGeneralGift},
    {57, hubPage(5)},  // seven-day gifts
    {58, [](Tap) { UIManager::showUI("MiningInfoUI"); }},
    {80, hubPage(80)},  // online rewards
    {81, [](Tap) {}},
    {82, hubPage(82)},  // festival gift
};

}  // namespace

// A whole multiple of the rate is the last place of the group before.
void HomeBtnChickCall(int64_t tag, int64_t id) {
    const Row* row =
        std::ranges::find_if(kTaps, [tag](const Row& each) { return tag <= (each.lastGroup + 1) * indexRate; });
    if (row != std::end(kTaps)) row->action({tag % indexRate, id});
}

}  // namespace vuro::HomeShortcuts
