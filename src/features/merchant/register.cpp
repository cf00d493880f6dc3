#include "core/Features.h"
#include "features/merchant/LuckyData.h"
#include "features/merchant/SHBuyUI.h"
#include "features/merchant/ShopData.h"

namespace vuro {

void registerMerchants(Features& features) {
    features.window<SHBuyUI>("SHBuyUI").opener("setSelectItem", &SHBuyUI::setSelectItem);
    features.script("s2c_sh_buy", [](const Value& data) {
        SHBuyUI::getInstance().bought(data["id"].toInt(), data["count"].toInt());
    });

    features.script("ss2c_businessman_item_list", ShopData::update);
    features.script("s2c_shop_set_status", ShopData::updateStatus);
    features.script("s2c_shop_open", [](const Value& key) { ShopData::openShopByTime(key.toInt()); });
    features.reset(ResetStage::Models, ShopData::Reset);

    features.script("s2c_vip_buy_money", LuckyData::update);
    features.script("s2c_buymoney_10times", LuckyData::boughtTen);
    features.script("s2c_zhao_cai_guan", [](const Value& data) {
        LuckyData::update(Value::table({{"buyTimes", data["buyTimes"]}}));
    });
    features.reset(ResetStage::Models, LuckyData::Reset);
    // Timed events are announced too, but have no entry of their own.
    for (const char* ignored : {"s2c_addEvent", "s2c_delEvent"}) features.script(ignored, [](const Value&) {});
}

}  // namespace vuro
