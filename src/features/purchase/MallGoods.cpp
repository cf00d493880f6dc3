#include "features/purchase/MallGoods.h"

#include <map>
#include <utility>

#include "base/Log.h"
#include "features/purchase/Purchase.h"
#include "network/NetSend.h"
#include "ui/page/OpenPages.h"

namespace vuro {
namespace {

constexpr int kAllTabs = 0;

std::optional<std::map<int, Purchase::Product>> productsByItem;
std::vector<std::function<void()>> waiting;

void store(const Value& record) {
    const Purchase::Product product{record["id"].toInt(), record["itemid"].toInt(), record["price"].toInt()};
    if (product.id > 0 && product.price > 0) {
        (*productsByItem)[product.itemid] = product;
    } else {
        cclogex("product dropped: no id or price for item ", product.itemid);
    }
}

}  // namespace

void MallGoods::setGoodsData(const Value& products) {
    productsByItem.emplace();
    for (const Value& record : products.items()) store(record);
    for (const auto& answer : std::exchange(waiting, {})) answer();
}

void MallGoods::updateGoodsData(const Value& product) {
    if (productsByItem) store(product);
}

void MallGoods::forget() {
    productsByItem.reset();
    waiting.clear();
}

void Purchase::requestProductInfoByItemId(int itemId, std::function<void(std::optional<Product>)> answer) {
    const auto lookUp = [itemId, answer = std::move(answer)] {
        answer(productsByItem->contains(itemId) ? std::optional(productsByItem->at(itemId)) : std::nullopt);
    };
    if (productsByItem) return lookUp();
    waiting.push_back(unlessAnotherOpens(lookUp));
    NetSendScript("c2s_sc_goods", Value::table({{"type", kAllTabs}}));
}

}  // namespace vuro
