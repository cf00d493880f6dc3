/*
 * Sorts the hub's entries into tabs by their type number alone. Lists, selection and red marks are
 * worked out from the hub's state at each call, so no tab has a state of its own to keep in step.
 */
#include "model/rewards/HubTabs.h"

#include <algorithm>

#include "base/Log.h"

namespace vuro::RewardHub {

using namespace RewardType;

std::optional<int> getDataIdTabExist(int type) {
    constexpr int kDiscounts[] = {sclbIndex,  lcjlIndex, xsthIndex, lotteryIndex, ljxfIndex, dbczIndex, mrczIndex,
                                  czhlsIndex, nktqIndex, xslbIndex, mrlbIndex,    mrxgIndex, czjjIndex};
    if (type < mrqdIndex || type > mFestivalGiftIndex) {
        cclogex("RewardUI tab dataid not found:", type);
        return std::nullopt;
    }
    if (type == yghdIndex || (type >= mBtnIndexWeekly && type <= mBtnIndexAloneMax)) return kRecommendTab;
    // Type 65 has already gone to the recommended tab; of the rest, 7 is a discount and 6 is
    // welfare.
    return std::ranges::count(kDiscounts, type) > 0 ? kDiscountTab : kWelfareTab;
}

int getDataIdTab(int type) { return getDataIdTabExist(type).value_or(kWelfareTab); }

int getSelTabIndex() { return shownEntry() ? getDataIdTab(shownEntry()->type) : kWelfareTab; }

std::vector<HubEntry> entriesOfTab(int tab) {
    std::vector<HubEntry> entries = btnListData();
    // An empty optional differs from each tab number, which keeps a type without a tab out of the
    // result.
    std::erase_if(entries, [tab](const HubEntry& entry) { return getDataIdTabExist(entry.type) != tab; });
    return entries;
}

bool isTabRed(int tab) {
    const auto marksIt = [tab](const HubEntry& entry) { return entry.red && getDataIdTab(entry.type) == tab; };
    // A hub with a single entry marks no tab.
    return btnListData().size() > 1 && std::ranges::any_of(btnListData(), marksIt);
}

}  // namespace vuro::RewardHub
