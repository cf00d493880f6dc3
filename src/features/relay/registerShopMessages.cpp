// The mall, the exchange shops and idle hunting.

#include "core/Features.h"
#include "features/relay/ExchangeShops.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

void s2c_sc_buy_success(const Value& purchase) {
    callUIFunction("MallUI", "showPurchaseSuccessed", purchase);
    UIManager::callShownUIFunction("KJ_SongLiWuUI", "InitItems", true);
    callUIFunction("BangYuanSCUI", "setBuyTipsPanel", true, purchase);
}

void s2c_can_use_double(const Value& data) {
    if (!data.isNothing()) callUIFunction("GuaJiUI", "setCanUseDoubleData", data["use_double"].toInt());
}

void S19(const Value& list) {
    if (list.length() == 3) callUIFunction("GuaJiUI", "SetQianData", list[2], list[1], list[3]);
}

}  // namespace

void registerShopMessages(Features& features) {
    features.script("s2c_sc_buy_success", s2c_sc_buy_success);
    features.script("s2c_echgshop_items", s2c_echgshop_items);
    features.script("s2c_echgshop_update", s2c_echgshop_update);
    features.script("ZYTZ_jifen", ZYTZ_jifen);
    features.script("s2c_can_use_double", s2c_can_use_double);
    features.script("S19", S19);
    features.reset(ResetStage::Models, [] { g_ExchangeUI_SCORE = 0; });
}

}  // namespace vuro
