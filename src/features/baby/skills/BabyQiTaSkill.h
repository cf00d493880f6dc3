#pragma once

#include "config/items/ItemRecord.h"
#include "features/baby/skills/BabySkillPage.h"

namespace vuro {

class TableViewWrap;

// The pet skills that the baby learns from star-energy cards.
class BabyQiTaSkill final : public BabySkillPage, public Single<BabyQiTaSkill> {
public:
    BabyQiTaSkill();

private:
    void prepare() override;
    void updateUI() override;

    void fillSlot(Widget& slot, int index);
    void fillCard(Widget& row, int index);
    void select(std::optional<ItemRecord> card);
    void learn();
    void advance();

    std::vector<int> skills_;
    std::vector<ItemRecord> cards_;
    std::optional<ItemRecord> selected_;
    TableViewWrap *skillGrid_ = nullptr, *cardList_ = nullptr;  // of the present tree
};

}  // namespace vuro
