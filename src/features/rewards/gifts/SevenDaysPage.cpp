#include "features/rewards/gifts/SevenDaysPage.h"

#include "engine/widget/ImageView.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/parts/RewardList.h"
#include "model/rewards/GiftStates.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

namespace {

void createSevenDaysListUnit(Widget& unit, int day) {
    ImageView& picture = *unit.find<ImageView>("dayImg");
    if (!picture.load(valueToString("godui/award/text_day_", day, ".png"))) picture.load("res/skillIcon/0.png");
    const bool next = sevenDaysData().comesNext(day);
    unit.find("mtzlImg")->setVisible(next);
    if (next) unit.find("lqBtn")->setVisible(false);
}

class SevenDaysPage final : public HubPage {
public:
    SevenDaysPage() : HubPage("SevenDaysReward") {}

private:
    void AfterCreate() override {
        list_.attach(get("sevenDaysListPanel"), get("sevenDaysUnitPanel"));
        watch(sevenDaysData().changed, [this] { setSevenDaysListView(); });
    }

    void refresh() override { setSevenDaysListView(); }

    void setSevenDaysListView() {
        const SevenDaysData& gifts = sevenDaysData();
        get<ImageView>("qiTianTxtImg").load(valueToString("godui/award/text_day", gifts.firstUnclaimedDay(), ".png"));
        std::vector<RewardRow> rows;
        for (const SevenDaysGiftsConf::Row* gift : gifts.getSevenDaysConfListData()) {
            rows.push_back({.note = std::string(gift->desc),
                            .items = ownGiftItems(gift->items),
                            .state = gifts.stateOf(gift->day),
                            .claim = [gift] { claimSevenDaysGift(gift->day); },
                            .finish = [gift](Widget& unit) { createSevenDaysListUnit(unit, gift->day); }});
        }
        list_.setRows(std::move(rows));
        list_.scrollToClaimable();
    }

    RewardList list_;
};

}  // namespace

void claimSevenDaysGift(int day) {
    TipsLayer& tips = TipsLayer::Instance();
    if (!sevenDaysData().knows(day)) return tips.showNoticeMsg("还没达到领取条件");
    switch (sevenDaysData().stateOf(day)) {
        case ClaimState::Claimed: return tips.showNoticeMsg("已经领取过了");
        case ClaimState::NotReached: return tips.showNoticeMsg("无法领取");
        case ClaimState::Claimable: return SevenDaysData::claim(day);
    }
}

void addSevenDaysPage() { HubPage::add<SevenDaysPage>(RewardType::qtlbIndex); }

}  // namespace vuro
