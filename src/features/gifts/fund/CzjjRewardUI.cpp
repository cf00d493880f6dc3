#include "config/rewards/GrowthFundConf.h"
#include "features/gifts/fund/GrowthFund.h"
#include "features/pay/PayOrders.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/parts/RewardList.h"
#include "features/rewards/parts/ShopGoodsListRequest.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenPages.h"

namespace vuro {

namespace {

void requestCzjjGoods() {
    static constexpr char kNoGoods[] = "请求成长基金数据返回的信息错误";
    requestShopGoods({"KMGetGoodTimerout1", "请求成长基金数据失败", "请求成长基金数据失败,请稍后再试!", kNoGoods},
                     [isAwaited = stillAwaited()](const ShopGoods& goods) {
                         if (!isAwaited()) return;
                         const std::vector<Value> funds = goods.group(ShopGoods::GrowthFund);
                         funds.empty() ? tell(kNoGoods) : payForGoods(funds.front());
                     });
}

class CzjjRewardUI final : public HubPage {
public:
    CzjjRewardUI() : HubPage("CzjjRewardUI") {}

private:
    void AfterCreate() override {
        list_.attach(get("listPanel"), get("unitPanel"));
        button("ljgmBtn", requestCzjjGoods);
        setText("ljgmBtn", valueToString(GrowthFundConf::kPrice, "元购买"));
    }

    void refresh() override {
        get("ljgmBtn").setVisible(!GrowthFund::isBought());
        std::vector<RewardRow> rows;
        int total = 0, claimed = 0;
        for (const auto [level, count] : GrowthFundConf::kRows) {
            rows.push_back({.title = valueToString("达到", level, "级可领取"),
                            .note = valueToString("当前等级：", OwnPlayer::getInstance().getSelfLevel()),
                            .items = {{GrowthFundConf::kItem, count}},
                            .state = GrowthFund::stateOf(level),
                            .claim = [level = level] { GrowthFund::claim(level); },
                            .finish =
                                [count = count](Widget& unit) {
                                    unit.find<Widget>("rebateTxt")->setText(valueToString("返还", count, "绑定元宝"));
                                }});
            total += count;
            if (rows.back().state == ClaimState::Claimed) claimed += count;
        }
        setText("txtTime", GrowthFund::isBought() ? valueToString("已领取", claimed, "/", total, "绑定元宝")
                                                  : valueToString("累计返还", total, "绑定元宝"));
        std::ranges::stable_partition(rows, [](const RewardRow& row) { return row.state != ClaimState::Claimed; });
        list_.setRows(std::move(rows));
        list_.scrollToRow(0);
    }

    RewardList list_;
};

}  // namespace

void addGrowthFundPage() { HubPage::add<CzjjRewardUI>(RewardType::czjjIndex); }

}  // namespace vuro
