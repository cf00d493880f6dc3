#include "features/events/recharge/YearCardDescUI.h"

#include "config/help/FactionDescConf.h"
#include "engine/widget/ScrollView.h"
#include "features/rewards/parts/ShopGoodsListRequest.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenPages.h"
#include "ui/page/UIManager.h"
#include "ui/text/RichItems.h"

namespace vuro {

namespace {

constexpr int kPrivilegesText = 79;

ShopGoodsListRequest requestFor(ShopGoods::Kind kind) {
    constexpr char kTimer[] = "KMGetGoodTimerout3";
    if (kind == ShopGoods::MonthCard)
        return {kTimer, "请求月卡数据失败", "请求月卡数据失败,请稍后再试!", "请求月卡数据返回的信息错误"};
    return {kTimer, "请求年卡数据失败", "请求年卡数据失败,请稍后再试!", "请求年卡数据返回的信息错误"};
}

void requestCardInfoByType(ShopGoods::Kind kind) {
    requestShopGoods(requestFor(kind), [kind, isAwaited = stillAwaited()](const ShopGoods& goods) {
        if (!isAwaited()) return;
        const std::vector<Value> cards = goods.group(kind);
        if (cards.empty()) return tell(requestFor(kind).contentText);
        UIManager::callUIFunction("RechargeGoodInfoUI", "setData", cards.front());
        UIManager::showUI("RechargeGoodInfoUI");
    });
}

}  // namespace

void YearCardDescUI::AfterCreate() {
    button("czykBtn", [] { requestCardInfoByType(ShopGoods::MonthCard); });
    button("czbnkBtn", [] { requestCardInfoByType(ShopGoods::YearCard); });
}

void YearCardDescUI::refresh() {
    SetScrollViewRichText(&get<ScrollView>("descPanel"), FactionDescConf::getDataById(kPrivilegesText).value_or(""));
}

}  // namespace vuro
