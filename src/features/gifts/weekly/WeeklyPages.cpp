// The column of weekly banners, and the pages that are one picture.
#include <algorithm>

#include "config/rewards/RewardConf.h"
#include "engine/widget/ImageView.h"
#include "features/gifts/weekly/WeeklyPicks.h"
#include "features/rewards/HubPage.h"
#include "ui/list/ReusingGrid.h"

namespace vuro {

namespace {

constexpr float kTapBox = 100;

std::string pictureOf(const Value& name) { return "res/godui/award/weekly/" + name.toText() + ".png"; }

// A touch is a tap as long as the finger's whole way fits into a small box. An upright drag scrolls the list instead.
class Banner final : public Widget {
public:
    explicit Banner(const Widget& pattern) {
        setSize(pattern.size());
        setSwallowTouches(false);
        Widget* face = add(pattern.cloneAs<Widget>());
        face->setPosition({});
        face->setVisible(true);
    }

    void onTap(std::function<void()> tap) {
        onClick([this, tap = std::move(tap)] {
            if (high_.x - low_.x < kTapBox && high_.y - low_.y < kTapBox) tap();
        });
    }

    bool keepsDrag() const override { return isPressed() && high_.x - low_.x > high_.y - low_.y; }

private:
    void handleTouch(TouchPhase phase, Touch& touch) override {
        const Vec2 point = touch.location;
        if (phase == TouchPhase::Began) low_ = high_ = point;
        low_ = {std::min(low_.x, point.x), std::min(low_.y, point.y)};
        high_ = {std::max(high_.x, point.x), std::max(high_.y, point.y)};
    }

    Vec2 low_, high_;
};

void createWeeklyItem(Banner& banner, int index) {
    const WeeklyPick& pick = WeeklyPicks::mWeeklyData()[index];
    banner.setName(valueToString("banner", index + 1));
    ImageView& picture = *banner.find<ImageView>("ImageBar");
    if (!picture.load(pictureOf(pick.rewardType))) picture.load(pictureOf("plain"));
    banner.onTap([pick] { WeeklyPicks::onTouchWeeklyAndAlone(pick); });
}

class WeeklyPage final : public HubPage {
public:
    WeeklyPage() : HubPage("RewardWeekly") {}

private:
    bool hasData() const override { return !WeeklyPicks::mWeeklyData().empty(); }

    void AfterCreate() override {
        const Ref<Widget> pattern = std::static_pointer_cast<Widget>(get("PanelItem").detach());
        list_ = InitGrid(
            get("listPanel"), &WeeklyPicks::mWeeklyData(), pattern->size(),
            [pattern] { return make<Banner>(*pattern); }, createWeeklyItem);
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
