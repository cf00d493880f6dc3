/*
 * Shows one record of goods and starts its payment. setData() keeps the record even while the
 * window is hidden, and it is drawn when the window is created.
 */
#include "features/recharge/RechargeGoodInfoUI.h"

#include "engine/widget/ImageView.h"
#include "engine/widget/ScrollView.h"
#include "features/pay/PayOrders.h"
#include "features/recharge/RechargeParts.h"
#include "ui/text/RichItems.h"

namespace vuro {

namespace {

// Joins the gold, the gift and the record's own text. Amounts of 0 or less are left out, and the
// line break comes only after an amount. The sample has gold 300 and no gift, so one sentence
// stands above its text.
std::string describe(const Value& record) {
    std::string text;
    if (const int gold = record["gold"].toInt(); gold > 0) text += valueToString("立即获得", gold, "元宝。");
    if (const int gift = record["gift"].toInt(); gift > 0) text += valueToString("另赠", gift, "元宝。");
    return text + (text.empty() ? "" : "<br>") + record["desc"].toText();
}

}  // namespace

RechargeGoodInfoUI::RechargeGoodInfoUI() : Page("RechargeGoodInfoUI") {
    // record_ is read at the press, so the order is for the goods set last.
    button("btnBuyGoods", [this] { JavaGameInterface::payProcess(PayGoods::from(record_), [this] { Close(); }); });
}

void RechargeGoodInfoUI::setData(const Value& goodsRecord) {
    record_ = goodsRecord;
    if (IsShow()) redraw();
}

void RechargeGoodInfoUI::showSample() {
    setData(Value::table({{"name", "月卡"},
                          {"price", 30},
                          {"gold", 300},
                          {"pic", "card_month"},
                          {"desc", "30天内，每日可领30绑定元宝，每周另可领100绑定元宝。"}}));
    Show();
}

void RechargeGoodInfoUI::redraw() {
    get<ImageView>("goodsPicture").loadOrStandIn(pictureOfGoods(record_));
    setText("txtGoodsName", record_["name"]);
    setText("txtGoodsPrice", valueToString("售价：", record_["price"].toNumber(), "元"));
    SetScrollViewRichText(&get<ScrollView>("goodsDesc"), describe(record_));
}

}  // namespace vuro
