#pragma once

#include "config/items/ItemRecord.h"
#include "features/baby/BabyPage.h"

namespace vuro {

class TableViewWrap;

// Merges all secret books of one kind, pair by pair.
class BabyPiLiangMiJiHeChengUI final : public BabyPage, public Single<BabyPiLiangMiJiHeChengUI> {
public:
    BabyPiLiangMiJiHeChengUI();

    void updateUI();  // reads the bag anew and drops the choice
    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;

    void showList(std::vector<ItemRecord> groups);
    void fillCell(Widget& unit, int group);
    void merge();

    std::vector<ItemRecord> listData;
    std::optional<int> selectedIdx;
    TableViewWrap* grid_ = nullptr;
};

}  // namespace vuro
