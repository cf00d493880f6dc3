#pragma once

#include <string>

#include "model/rewards/RewardItem.h"

namespace vuro {

// Goods that are sold for gold until a time: a pack with a page of its own, or a row of the offers page.
struct LimitedPack {
    Value id, secondKey, order;  // go back with the purchase as they came
    std::optional<int64_t> price, end;
    RewardItems items;
    std::string tip, discount;

    // Of a pack only.
    int64_t group = 0;  // its entry's data id
    std::string name, background, titleImage;
    int icon = 0;  // of its home shortcut; 0: none
    bool opensHub = false;

    static LimitedPack from(const Value& record);

    void buy() const;  // or offers to recharge
};

namespace LimitedPacks {

const LimitedPack* find(int64_t group);
void replaceAll(const Value& list);
void checkXslbEndTime();  // ended packs leave, but not before the player's eyes

const std::vector<LimitedPack>& XRechargeData();
void ProcXRecharge(std::vector<LimitedPack> offers, int64_t id, std::string name);  // none: the entry goes

void reset();

}  // namespace LimitedPacks

}  // namespace vuro
