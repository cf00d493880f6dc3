#include "features/merchant/ShopData.h"

#include "base/Log.h"
#include "core/constants/Activities.h"
#include "network/NetSend.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "ui/page/uisys.h"

namespace vuro::ShopData {
namespace {

std::map<int, Merchant> atStart() {
    return {{g_SHOP_KEY_MID, {.status = 0}},
            {g_SHOP_KEY_MAX, {.status = 0}},
            {g_SHOP_KEY_MIN,
             {.updatetime = {9, 12, 18, 21}, .updateContent = {"9点", "12点", "下午6点", "今晚9点", "明天9点"}}},
            {4, {}},
            {5, {}}};
}

std::map<int, Merchant> merchants = atStart();

Merchant* namedBy(const Value& key) {
    const auto found = merchants.find(key.toInt());
    if (found != merchants.end()) return &found->second;
    cclog("merchant dropped: unknown key " + key.toText());
    return nullptr;
}

Goods goodsOf(const Value& row, int type) {
    return {row[1].toInt(),   row[2].toInt(), row[3].toInt(),   row[4].toInt(),
            row[5].toInt64(), row[6].toInt(), row[7].toInt64(), type};
}

Value about(int type) { return Value::table({{"businessManType", type}}); }

}  // namespace

const Merchant* merchant(int type) { return merchants.contains(type) ? &merchants.at(type) : nullptr; }

void showShop(int type) {
    getAllShopStatus();
    NetSendScript("sendBusinessManItemList", about(type));
}

void getAllShopStatus() { NetSendScript("sendBusinessManStatus"); }
void playerRreshBusinessManItem(int type) { NetSendScript("playerRreshBusinessManItem", about(type)); }
void buyBusinessManForever(int type) { NetSendScript("buyBusinessManForever", about(type)); }

void buyBusinessManItem(int type, int64_t buyId) {
    NetSendScript("buyBusinessManItem", about(type).set("buyId", buyId));
}

void update(const Value& reply) {
    Merchant* seller = namedBy(reply["type"]);
    if (!seller) return;
    const int type = reply["type"].toInt();
    seller->times = reply["times"].toInt();
    seller->lst = std::map<int, Goods>();
    for (const auto& [key, row] : reply["value"].entries()) {
        if (key.maybeInt() && row.isTable()) (*seller->lst)[key.toInt()] = goodsOf(row, type);
    }
    const std::string name = valueToString("shop_", type);
    if (uisys::winUI::isShowUI("Shop")) {
        UIManager::callUIFunction("Shop", "updateShop", name);
    } else {
        uisys::winUI::showUI("Shop", name);
    }
}

void updateStatus(const Value& reply) {
    for (const auto& [key, state] : reply.entries()) {
        Merchant* seller = state.isTable() ? namedBy(key) : nullptr;
        if (!seller) continue;
        seller->status = state["status"].toInt();
        seller->nexttime = state["lifetime"].toInt64();
    }
}

void openShopByTime(int type) {
    if (type != g_SHOP_KEY_MID && type != g_SHOP_KEY_MAX) return;
    TipsLayer::Instance().showWarning(
        type == g_SHOP_KEY_MID ? "云游商人开启，是否立即前往" : "神秘商人开启，是否立即前往",
        [type] { showShop(type); });
}

void Reset() { merchants = atStart(); }

}  // namespace vuro::ShopData
