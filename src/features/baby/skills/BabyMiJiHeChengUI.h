#pragma once

#include "config/items/ItemRecord.h"
#include "features/baby/BabyPage.h"

namespace vuro {

// Merges two secret books of one tier.
class BabyMiJiHeChengUI final : public BabyPage, public Single<BabyMiJiHeChengUI> {
public:
    BabyMiJiHeChengUI();

    void updateUI();  // reads the bag anew and empties the slots
    void showSample() override;

private:
    void AfterCreate() override { updateUI(); }

    void showList(std::vector<ItemRecord> groups);
    void place(size_t group);
    void takeBack(size_t group);
    void setSelectedItemData();
    void merge();
    int placedOf(size_t group) const { return int(std::ranges::count(slots_, std::optional(group))); }

    std::vector<ItemRecord> listData;
    std::array<std::optional<size_t>, 2> slots_;  // places in the list
};

}  // namespace vuro
