#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// A gift whose reward the player chooses.
class DXYGiftUI final : public Page<DXYGiftUI> {
public:
    DXYGiftUI();

    void showUIByData(int64_t oid);
    void setListData(const Value& data);
    void showSample() override;

private:
    struct Reward {
        int id = 0, bind = 0, count = 1, quality = 0;
    };
    struct Option {
        int64_t rewardId = 0;
        std::vector<Reward> itemList;
        int rewardType = 0;  // how many of them are drawn; 0 for all
    };

    void BeforeClose() override;
    void addRow(size_t index);
    void addReward(Node& strip, const Reward& reward, float x);
    void tick(size_t index);
    std::string promptFor(const Option& option, int giftId) const;
    void claim();

    int64_t useItemOid_ = 0;
    std::vector<Option> listData_;
    size_t selectedIndex_ = 0;
};

}  // namespace vuro
