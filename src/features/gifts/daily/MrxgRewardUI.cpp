#include <algorithm>

#include "base/PlainName.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ScrollView.h"
#include "features/gifts/daily/FreeGift.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/parts/RewardCells.h"
#include "features/rewards/parts/ShopGoodsListRequest.h"
#include "model/player/OwnPlayer.h"
#include "ui/notice/Tell.h"
#include "ui/page/BasePage.h"
#include "ui/page/OnTap.h"
#include "ui/page/UIManager.h"
#include "ui/text/RichItems.h"
#include "ui/text/RichMarkup.h"

namespace vuro {

namespace {

constexpr size_t kMostGoods = 30;
constexpr float kTextSize = 20;

void showCentred(Node& panel, std::string_view markup) {
    const std::string tags = ToNewRichStr(valueToString("<color=0x7A6444FF>", markup, "</color>"), allFaces());
    const Ref<RichText2> text = CreateRichItemEx(panel.width(), 0, tags, kTextSize);
    const bool oneLine = text->height() < 2 * kTextSize;
    panel.add(text)->setPosition(oneLine ? text->getLeftSpaceWidth() / 2 : 0, (panel.height() - text->height()) / 2);
}

class MrxgRewardUI final : public HubPage {
public:
    MrxgRewardUI() : HubPage("MrxgRewardUI") {}

private:
    void AfterCreate() override {
        getGoodData();
        watch(OwnPlayer::getInstance().numbersChanged, [this] {
            requestShopGoods({.timerId = "MrxgRewardUI_renew"},  // a purchase may have arrived
                             [this](const ShopGoods& goods) { takeGoods(goods); });
        });
    }

    void refresh() override { showFreeGift(*this, DailyPacks::kFreeLimitedGift); }

    void BeforeClose() override {
        goodList.clear();
        buyItemId.reset();
    }

    // A purchase asks again, so that it goes by the present price.
    void getGoodData() {
        setLoading(true);
        requestShopGoods({.timerId = "KMGetGoodTimerout2",
                          .failureText = "请求商城数据失败",
                          .encodingText = "请求商城数据返回失败,请稍后再试!",
                          .contentText = "请求商城数据返回的信息错误",
                          .onEnd = [this] { endRequest(); }},
                         [this](const ShopGoods& goods) {
                             takeGoods(goods);
                             offerWanted();
                         });
    }

    void takeGoods(const ShopGoods& shop) {
        if (!bg()) return;
        std::vector<Value> goods = shop.group(ShopGoods::DailyLimited);
        std::ranges::stable_sort(goods, {}, [](const Value& record) { return record["weight"].toNumber(); });
        goods.resize(std::min(goods.size(), kMostGoods));
        if (std::exchange(goodList, std::move(goods)) != goodList) buildList();
    }

    void offerWanted() const {
        const auto isWanted = [this](const Value& record) { return record["item_id"].toText() == buyItemId; };
        const auto wanted = std::find_if(goodList.rbegin(), goodList.rend(), isWanted);
        if (wanted == goodList.rend()) return;
        UIManager::callUIFunction("RechargeGoodInfoUI", "setData", *wanted);
        UIManager::showUI("RechargeGoodInfoUI");
    }

    void endRequest() {
        buyItemId.reset();
        if (bg()) setLoading(false);
    }

    void setLoading(bool loading) const {
        Node& wheel = get("imgLoading");
        wheel.stopAllActions();
        wheel.setVisible(loading);
        if (loading) wheel.runAction(act::forever(act::rotateBy(1, 360)));
        get("noGoods").setVisible(!loading && goodList.empty());
    }

    void buildList() {
        ScrollView& view = get<ScrollView>("listPanel");
        const Widget& pattern = get("unitPanel");
        const float length = pattern.width() * float(goodList.size());
        view.content().removeChildren();
        view.setInnerSize({std::max(length, view.width()), view.height()});
        float x = std::max(0.f, (view.width() - length) / 2);
        for (int place = 1; const Value& goods : goodList) {
            Widget& cell = *view.content().add(pattern.cloneAs<Widget>());
            cell.setName(valueToString("goods", place++));
            cell.setVisible(true);
            cell.setPosition(std::exchange(x, x + cell.width()), 0);
            fill(cell, goods);
        }
    }

    void fill(Widget& cell, const Value& goods) {
        cell.find<Widget>("titleTxt")->setText(goods["name"].toText());
        showCentred(*cell.find("TopInfo"), goods["desc"].toText());
        const int limit = goods["limit"].toInt();
        const bool soldOut = goods["limit"].maybeInt() == 0;
        cell.find<Widget>("btnTxt")->setText(soldOut ? "已购买" : goods["price"].toText() + "元购买");
        showCentred(*cell.find("BottomInfo"), valueToString("每日限购", limit, "/", std::max(1, limit)));

        ImageView& icon = *cell.find<ImageView>("iconImg");
        if (const std::string name = goods["pic"].toText(); isPlainName(name))
            icon.load("godui/award/" + name + ".png");
        icon.onClick([id = goods["game_items"]["itemid"].toInt()] {
            if (id > 0) showItemTip({id});
        });
        cell.find<Widget>("gmBtn")->setEnabled(!soldOut);
        onTap(*cell.find<Widget>("gmBtn"), [this, id = goods["item_id"].toText()] { buy(id); });
    }

    void buy(const std::string& itemId) {
        if (IsPageShow("RechargeGoodInfoUI")) return;
        if (isBuying()) return tell("正在购买中....");
        buyItemId = itemId;
        getGoodData();
    }

    bool isBuying() const { return buyItemId.has_value(); }

    std::vector<Value> goodList;
    std::optional<std::string> buyItemId;
};

}  // namespace

void addDailyLimitedPage() { HubPage::add<MrxgRewardUI>(RewardType::mrxgIndex); }

}  // namespace vuro
