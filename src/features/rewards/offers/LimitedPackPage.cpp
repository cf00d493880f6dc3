#include "engine/widget/ImageView.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/offers/LimitedPacks.h"
#include "features/rewards/parts/Countdown.h"
#include "features/rewards/parts/Digits.h"
#include "features/rewards/parts/RewardCells.h"

namespace vuro {

namespace {

std::string pictureOf(std::string_view name) { return valueToString("godui/award/xianShi/", name, ".png"); }

class LimitedPackPage final : public HubPage {
public:
    LimitedPackPage() : HubPage("XslbReward") {}

private:
    const LimitedPack* pack() const { return LimitedPacks::find(dataId()); }
    bool hasData() const override { return pack() != nullptr; }

    void AfterCreate() override {
        button("buyBtn", [this] { pack()->buy(); });
    }

    void refresh() override {
        RewardHub::saveFirstLoginFlag(key(), pack()->end.value_or(0));
        setXslbInfo(*pack());
    }

    void setXslbInfo(const LimitedPack& pack) const {
        get<ImageView>("bgImg").load(pictureOf(pack.background));
        ImageView& title = get<ImageView>("txtImg");
        title.setVisible(title.load(pictureOf(pack.titleImage)));
        get("discountPanel").setVisible(!pack.discount.empty());
        showDigits(get("discountDigits"), pack.discount, "godui/award/NO/02no_0", "discountImg_");
        showDigits(get("costDigits"), valueToString(pack.price), "godui/award/NO/03no_0", "costImg_");
        showRewardStrip(get("itemListPanel"), pack.items, StripAlign::Centre);

        setOnSale(true);
        stopCountdown(get("timeTxt"));
        if (pack.end) runCountdown(get("timeTxt"), {.end = *pack.end, .onEnd = [this] { setOnSale(false); }});
    }

    void setOnSale(bool onSale) const {
        get("buyBtn").setVisible(onSale);
        get("endedTxt").setVisible(!onSale);
    }
};

}  // namespace

void addLimitedPackPage() { HubPage::add<LimitedPackPage>(RewardType::xslbIndex); }

}  // namespace vuro
