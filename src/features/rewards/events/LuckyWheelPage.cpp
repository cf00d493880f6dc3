#include "features/rewards/HubPage.h"
#include "features/rewards/events/LuckyWheels.h"
#include "features/rewards/parts/EventText.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

// The wheel itself is a window of its own, which stands over the hub for as long as this page is selected.
class LuckyWheelPage final : public HubPage {
public:
    LuckyWheelPage() : HubPage("LotteryReward") {}

private:
    const LuckyWheel* wheel() const { return LuckyWheels::find(dataId()); }
    bool hasData() const override { return wheel() != nullptr; }

    void refresh() override {
        showEventText(get("descPanel"), wheel()->desc + "\n" + wheel()->aboutTxt, 5);
        UIManager::callShownUIFunction("LotteryUI", "updateMoneyAndType");
    }

    void afterOpening() override {
        if (!wheel()->isItem()) RewardHub::saveFirstLoginFlag(key(), wheel()->endTime);
        UIManager::closeUI("LotteryUI");
        UIManager::showUI("LotteryUI");
    }

    void BeforeClose() override {
        if (!UIManager::isShow("KFHDBaseUI")) UIManager::closeUI("LotteryUI");
    }
};

}  // namespace

void addLuckyWheelPage() { HubPage::add<LuckyWheelPage>(RewardType::lotteryIndex); }

}  // namespace vuro
