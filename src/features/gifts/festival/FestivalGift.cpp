#include "base/Clock.h"
#include "config/rewards/FestivalGiftConf.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ScrollView.h"
#include "features/gifts/festival/FestivalGifts.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/parts/ClaimButton.h"
#include "ui/kit/RedCircle.h"
#include "ui/list/ReusingGrid.h"
#include "ui/text/RichItems.h"

namespace vuro {

namespace {

constexpr float kBlessingSize = 22;

std::string dateText(int64_t time) {
    const std::tm date = Clock::localTime(double(time));
    return valueToString(date.tm_mon + 1, "月", date.tm_mday, "日", Clock::formatLocalTime("%H:%M", double(time)));
}

void showBlessing(ScrollView& view, std::string_view blessing) {
    const Ref<RichText2> text =
        CreateRichItemEx(view.width(), 0, valueToString("<color=0x641000ff>", blessing, "</color>"), kBlessingSize);
    const float height = std::max(view.height(), text->height());
    view.content().removeChildren();
    view.setInnerSize({view.width(), height});
    view.content().add(text)->setPosition(0, height - text->height());
}

class FestivalGift final : public HubPage {
public:
    FestivalGift() : HubPage("FestivalGift") {}

private:
    bool hasData() const override { return !FestivalGifts::mListData().empty(); }

    void AfterCreate() override {
        gifts_.clear();
        list_ = InitGrid(get("PanelList"), &gifts_, *get("PanelItem").detach(),
                         [this](Widget& cell, int index) { fill(cell, gifts_[index]); });
    }

    // A festival that the table lacks leaves no gap.
    void refresh() override {
        gifts_ = FestivalGifts::mListData();
        std::erase_if(gifts_, [](const auto& gift) { return !FestivalGiftConf::getData(gift.activityId); });
        list_->Update();
    }

    void fill(Widget& cell, const FestivalGiftRecord& gift) {
        const FestivalGiftConf::Row& row = *FestivalGiftConf::getData(gift.activityId);
        cell.setName(valueToString("festival", gift.activityId));
        cell.find<Widget>("LabelTitle")->setText(row.title);
        cell.find<ImageView>("PanelItemIcon")->load(valueToString("res/godui/activity/icon/", row.iconKey, ".png"));
        showBlessing(*cell.find<ScrollView>("PanelDesc"), row.desc);
        cell.find<Widget>("LabelTimeInfo")->setText(dateText(gift.begtime) + "-" + dateText(gift.endtime));

        Widget& button = *cell.find<Widget>("ButtonGet");
        showClaimButton(button, nullptr, gift.isClaimable() ? ClaimState::Claimable : ClaimState::NotReached,
                        [id = gift.activityId] { FestivalGifts::claim(id); });
        Func::SetRedCircle(&button, gift.isClaimable());
        cell.find("BitmapLabelGet")->setVisible(gift.isClaimable());
        cell.find("BitmapLabelWait")->setVisible(!gift.isClaimable());
    }

    std::vector<FestivalGiftRecord> gifts_;
    Weak<TableViewWrap> list_;
};

}  // namespace

void addFestivalGiftPage() { HubPage::add<FestivalGift>(RewardType::mFestivalGiftIndex); }

}  // namespace vuro
