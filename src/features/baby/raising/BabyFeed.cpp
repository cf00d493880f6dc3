/*
 * Feeds the baby one or ten items per tap and shows its satiety as a bar. When the bag holds too
 * few, only the shortfall is bought, with the request as the purchase's callback.
 */
#include "features/baby/raising/BabyFeed.h"

#include "config/items/ItemsConf.h"
#include "features/purchase/Purchase.h"
#include "model/baby/BabyRequests.h"
#include "model/items/BackpackData.h"
#include "ui/notice/Tell.h"

namespace vuro {

constexpr int kHelpText = 65;

BabyFeed::BabyFeed() : BabyItemPage("BabyFeed", {BabyRules::kFood}, kHelpText) {
    setCellTip(CellTip::Source);
    button("btnUse1", [this] { feed(1); });
    button("btnUse10", [this] { feed(10); });
}

void BabyFeed::showInformation() {
    showChosenItem();
    const auto satiety = BabyData::GetData().satiety;
    if (satiety) showProgress(valueToString(*satiety, "/", g_BABY_MAXBSD), double(*satiety) / g_BABY_MAXBSD);
    for (const char* name : {"btnUse1", "btnUse10"}) get(name).setBright(satiety.value_or(0) < g_BABY_MAXBSD);
}

void BabyFeed::feed(int count) {
    const auto satiety = BabyData::GetData().satiety;
    // An empty optional compares below any number, so an unknown satiety passes here and counts as
    // 0 below.
    if (satiety >= g_BABY_MAXBSD) return tell("宝贝已吃饱喝足，不需要喂食");
    const int needed = std::min(count, BabyRules::foodFor(satiety.value_or(0)));
    const int64_t held = BackpackData::getCountByItemId(mItemId);
    if (held >= needed) return BabyRequests::feed(count);
    tell(valueToString(ItemsConf::getItemsDataByItemId(mItemId)->name, "数量不足"));
    // If ten are asked for, four would fill the baby and one is held, three are bought.
    Purchase::aotoBuyItemById(mItemId, int(needed - held), [count] { BabyRequests::feed(count); });
}

}  // namespace vuro
