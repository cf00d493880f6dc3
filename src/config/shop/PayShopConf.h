#pragma once

#include <string_view>
#include <vector>

#include "config/Table.h"
#include "config/world/RowText.h"

// The goods of the recharge shop.
namespace vuro::PayShopConf {

inline constexpr int kGoldPerYuan = 10, kMonthCardGold = 120;  // a day

struct Row {
    int id;
    RowText name, description;
    int price, gold, goldAward, vipPointAward;
    int payType, limit;  // both 1 on goods that are sold once
    int mutex;           // on those, the ordinary goods of the same price
    std::string_view hotspot, icon;
    int onSale, sort;
};

constexpr Row goods(int id, int price, int bonus, std::string_view icon, int insteadOf = 0) {
    const int gold = kGoldPerYuan * price, once = insteadOf != 0;
    const RowText description = bonus ? RowText("另赠送", bonus, once ? "元宝（限购一次）" : "元宝") : RowText();
    return {id,   {"", gold, "元宝"}, description,      price, gold, bonus, gold, once,
            once, insteadOf,          once ? "1" : "0", icon,  1,    id};
}

inline constexpr Row data[] = {
    goods(1, 648, 1620, "7"), goods(2, 648, 6480, "7", 1), goods(3, 328, 600, "6"),
    goods(4, 198, 240, "5"),  goods(5, 198, 1980, "5", 4), goods(6, 98, 80, "4"),
    goods(7, 30, 15, "3"),    goods(8, 30, 300, "3", 7),   goods(9, 6, 0, "2"),
};
static_assert(Table::isNumbered(data));

constexpr const Row* getDataById(int id) { return Table::numbered(data, id); }

inline std::vector<const Row*> getOnSaleData() {
    return Table::select(data, [](const Row& row) { return row.onSale == 1; });
}

}  // namespace vuro::PayShopConf
