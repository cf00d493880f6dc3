#include "features/rewards/HubPage.h"
#include "features/rewards/parts/RewardList.h"
#include "model/rewards/GiftStates.h"
#include "ui/cells/ItemGrid.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

const Rect kSixItems(136, 19, 438, 68);  // the short titles leave room for a whole gift

void lqLevelGiftsBtnClick(int level) {
    switch (levelGiftsData().stateOf(level)) {
        case ClaimState::NotReached: return tell("还没达到领取条件");
        case ClaimState::Claimed: return tell("已经领取过了");
        case ClaimState::Claimable: return LevelGiftsData::claim(level);
    }
}

void finishRow(Widget& unit, int level) {
    unit.setName(valueToString(level));
    unit.find("conditionLabel")->setVisible(false);
    for (Node* node : unit.find("itemPanel")->children()) {
        if (auto* cell = dynamic_cast<ItemGrid*>(node)) cell->itemQuality.reset();  // the tip shows the item's own
    }
    if (levelGiftsData().knows(level)) return;
    Widget& button = *unit.find<Widget>("lqBtn");
    button.setEnabled(true);
    button.setTouchEnabled(false);
}

class LevelGiftsPage final : public HubPage {
public:
    LevelGiftsPage() : HubPage("LevelGiftsReward") {}

private:
    void AfterCreate() override {
        Widget& items = get("levelGiftsUnitPanel__itemPanel");
        get("levelGiftsUnitPanel__titleLabel").setY(kSixItems.center().y);  // nothing stands below it
        items.setPosition(kSixItems.x, kSixItems.y);
        items.setSize(kSixItems.size());
        list_.attach(get("levelGiftsListPanel"), get("levelGiftsUnitPanel"));
        watch(levelGiftsData().changed, [this] { setLevelGiftsListView(); });
    }

    void refresh() override { setLevelGiftsListView(); }

    void setLevelGiftsListView() {
        std::vector<RewardRow> rows;
        for (const LevelGiftsConf::Row* gift : levelGiftsData().getLevelGiftsConfListData()) {
            const int level = gift->key;
            rows.push_back({.title = std::string(gift->title),
                            .note = std::string(gift->condition),
                            .items = ownGiftItems(gift->items),
                            .state = levelGiftsData().stateOf(level),
                            .buttonText = valueToString(level, "级领取"),
                            .claim = [level] { lqLevelGiftsBtnClick(level); },
                            .finish = [level](Widget& unit) { finishRow(unit, level); }});
        }
        list_.setRows(std::move(rows));
        list_.scrollToClaimable();
    }

    RewardList list_;
};

}  // namespace

void addLevelGiftsPage() { HubPage::add<LevelGiftsPage>(RewardType::djlbIndex); }

}  // namespace vuro
