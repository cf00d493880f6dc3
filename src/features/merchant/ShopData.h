#pragma once

#include <map>
#include <optional>
#include <vector>

#include "base/Value.h"

// The five merchants, by their type (g_SHOP_KEY_…). The first two come and go.
namespace vuro::ShopData {

struct Goods {
    int itemId = 0, itemType = 0, itemCount = 0, priceType = 0;
    int64_t price = 0;
    int itemStatus = 0;
    int64_t buyId = 0;
    int type = 0;  // the merchant's
};

struct Merchant {
    int status = 1;
    int64_t nexttime = 0;  // of the next change of status
    int times = 0;
    std::optional<std::map<int, Goods>> lst;  // by position

    std::vector<int> updatetime{21};                                    // the hours at which the goods change
    std::vector<std::string_view> updateContent{"今晚9点", "明晚9点"};  // their names, then that of tomorrow's first
};

const Merchant* merchant(int type);  // null for any other type

void showShop(int type);  // the answer opens the window
void getAllShopStatus();
void playerRreshBusinessManItem(int type);
void buyBusinessManItem(int type, int64_t buyId);
void buyBusinessManForever(int type);

// What the server says.
void update(const Value& reply);
void updateStatus(const Value& reply);
void openShopByTime(int type);

void Reset();

}  // namespace vuro::ShopData
