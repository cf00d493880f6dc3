// The column of weekly banners, and the pages that are one picture.
#include <algorithm>

#include "config/rewards/RewardConf.h"
#include "engine/widget/ImageView.h"
#include "features/gifts/Pages.h"
#include "features/gifts/weekly/WeeklyPicks.h"
#include "features/rewards/HubPage.h"
#include "ui/list/ReusingGrid.h"

namespace vuro {

namespace {

constexpr float kTapBox = 100;

std::string pictureOf(const Value& name) { return "res/godui/award/weekly/" + name.toText() + ".png"; }

// A tap, as long as the finger's whole way fits into a small box.
void onSteadyTap(Widget& widget, std::function<void()> tap) {
    widget.onTouch([tap, box = std::make_shared<std::pair<Vec2, Vec2>>()](Widget& touched, TouchPhase phase) {
        auto& [low, high] = *box;
        if (phase == TouchPhase::Began) low = high = touched.touchBeganPoint();
        if (phase != TouchPhase::Moved && phase != TouchPhase::Ended) return;
        const Vec2 point = phase == TouchPhase::Moved ? touched.touchMovePoint() : touched.touchEndPoint();
        low = {std::min(low.x, point.x), std::min(low.y, point.y)};
        high = {std::max(high.x, point.x), std::max(high.y, point.y)};
        if (phase == TouchPhase::Ended && high.x - low.x < kTapBox && high.y - low.y < kTapBox) tap();
    });
    widget.setSwallowTouches(false);
}

void createWeeklyItem(Widget& banner, int index) {
    const WeeklyPick& pick = WeeklyPicks::mWeeklyData()[index];
    banner.setName(valueToString("banner", index + 1));
    ImageView& picture = *banner.find<ImageView>("ImageBar");
    if (!picture.load(pictureOf(pick.rewardType))) picture.load(pictureOf("plain"));
    onSteadyTap(banner, [pick] { WeeklyPicks::onTouchWeeklyAndAlone(pick); });
}

class WeeklyPage final : public HubPage {
public:
    WeeklyPage() : HubPage("RewardWeekly") {}

private:
    bool hasData() const override { return !WeeklyPicks::mWeeklyData().empty(); }

    void AfterCreate() override {
        const Ref<Node> pattern = get("PanelItem").detach();
        list_ = InitGrid(
            get("listPanel"), &WeeklyPicks::mWeeklyData(), pattern->size(),
            [pattern] { return pattern->cloneAs<Widget>(); }, createWeeklyItem);
    }

    void refresh() override { list_->Update(); }

    Weak<TableViewWrap> list_;
};

class AlonePage final : public HubPage {
public:
    explicit AlonePage(std::string_view picture) : HubPage("RewardAlone"), picture_(pictureOf(picture)) {}

private:
    bool hasData() const override { return WeeklyPicks::aloneOf(key().type) != nullptr; }

    void refresh() override {
        get<ImageView>("ImageBar").load(picture_);
        button("ImageBar", [pick = *WeeklyPicks::aloneOf(key().type)] { WeeklyPicks::onTouchWeeklyAndAlone(pick); });
    }

    std::string picture_;
};

}  // namespace

void addWeeklyPages() {
    HubPage::add<WeeklyPage>(RewardType::mBtnIndexWeekly);
    for (const RewardConf::Row& row : RewardConf::getData()) {
        if (!row.img.empty()) HubPage::add<AlonePage>(row.index, row.img);
    }
}

}  // namespace vuro
