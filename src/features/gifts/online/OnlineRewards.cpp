#include <algorithm>

#include "config/items/ItemsConf.h"
#include "core/func/Times.h"
#include "features/gifts/online/OnlineTime.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/parts/RewardCells.h"
#include "ui/effects/particleEffect.h"
#include "ui/kit/RedCircle.h"
#include "ui/kit/Seconds.h"
#include "ui/text/RichItems.h"

namespace vuro {

namespace {

using OnlineTime::rewards;

constexpr Node::Tag kCheckAction = 3210112;
constexpr int kServerLag = 3;  // seconds by which its count may trail ours
constexpr float kSparkSpeed = 150;
constexpr Vec2 kDotOffset{12, 12};  // off the sign in the corner

// 0 when all are reached.
int nextSlotAt(int64_t seconds) {
    const auto next = std::ranges::find_if(rewards(), [=](const auto& slot) { return slot.second.endTime > seconds; });
    return next == rewards().end() ? 0 : next->first;
}

int slotsSurelyPassed() {
    const int64_t seconds = OnlineTime::secondsOnline() - kServerLag;
    return int(std::ranges::count_if(rewards(), [=](const auto& slot) { return slot.second.endTime <= seconds; }));
}

class OnlineRewards final : public HubPage {
public:
    OnlineRewards() : HubPage("OnlineRewards") {}

private:
    Widget& panelOf(int slot) const { return get(valueToString("PanelItem", slot)); }

    void AfterCreate() override {
        OnlineTime::askData();
        checkNextSecond();
    }

    void refresh() override {
        for (int slot = 1; slot <= OnlineTime::mMaxItemNum; ++slot) {
            const auto found = rewards().find(slot);
            panelOf(slot).setVisible(found != rewards().end());
            if (found != rewards().end()) drawSlot(slot, found->second);
        }
        passed_ = slotsSurelyPassed();
        shownCountdown_ = {};
        drawTime();
    }

    void drawSlot(int slot, const OnlineReward& reward) {
        Widget& panel = panelOf(slot);
        const ItemRow* item = ItemsConf::getItemsDataByItemId(reward.item.id);
        panel.find<Widget>("nameTxt")->setText(item ? item->name : "");
        panel.find<Widget>("minutesTxt")->setText(valueToString(reward.endTime / 60, "分钟"));
        panel.find("ImageMask")->setVisible(reward.state == ClaimState::NotReached);
        panel.find("ImageGet")->setVisible(reward.state == ClaimState::Claimed);

        const bool claimable = reward.state == ClaimState::Claimable;
        panel.find("claimTxt")->setVisible(claimable);
        panel.setTouchEnabled(claimable);
        panel.onClick([slot] { OnlineTime::claim(slot); });
        ItemGrid* cell = showRewardCell(*panel.find("itemIconPanel"), reward.item);
        Func::SetRedCircle(cell, claimable, kDotOffset);
        if (claimable) particleEffect::runParticleRect(cell, 1, Rect({}, cell->size()), kSparkSpeed, true, 0, 2);
        cell->onTouch([item = reward.item](Widget&, TouchPhase phase) {
            if (phase == TouchPhase::Ended) showItemTip(item);
        });
        cell->setTouchEnabled(!claimable);  // the panel takes the tap
    }

    void checkNextSecond() {
        bg()->after(
            untilNextSecond(),
            [this] {
                if (const int before = std::exchange(passed_, slotsSurelyPassed()); passed_ > before)
                    OnlineTime::askData();
                drawTime();
                checkNextSecond();
            },
            kCheckAction);
    }

    void drawTime() {
        const int64_t seconds = OnlineTime::secondsOnline();
        setText("onlineTxt", Func::second2HouMinSec(double(seconds)));
        drawCountdown(seconds);
        drawBar(seconds);
    }

    void drawCountdown(int64_t seconds) {
        const int next = nextSlotAt(seconds);
        for (int slot = 1; slot <= OnlineTime::mMaxItemNum; ++slot)
            panelOf(slot).find("PanelMsg")->setVisible(slot == next);
        get("allReachedTxt").setVisible(next == 0 && !rewards().empty());
        if (next == 0) return;

        const std::string text =
            "还剩" + OnlineTime::timeLeftText(rewards().at(next).endTime - seconds) + "就可以领取奖励啦！";
        if (std::exchange(shownCountdown_, {next, text}) == shownCountdown_) return;
        Node& holder = *panelOf(next).find("msgText");
        holder.removeChildren();
        Node* lines = holder.add(CreateRichItemEx(holder.width(), 0, "<color=0x3A2A1AFF>" + text + "</color>", 19));
        lines->setPosition(0, (holder.height() - lines->height()) / 2);
    }

    void drawBar(int64_t seconds) const {
        const auto [segment, fraction] = OnlineTime::placeOnBar(seconds);
        const Node& stretch = get(valueToString("PanelRateBar", segment));
        Node& marker = get("ImageRateBarIcon");
        marker.setVisible(OnlineTime::isKnown());
        marker.setPosition(stretch.position().x + stretch.width() * float(fraction), marker.position().y);

        const Size full = get("ImageRateBar").size();
        const float width = std::min(marker.position().x - get("PanelRateBar1").position().x, full.width);
        get("PanelRateBar").setSize({width, full.height});
        get("PanelRateBar").setVisible(width >= 1);
    }

    int passed_ = 0;                              // thresholds, at the last look
    std::pair<int, std::string> shownCountdown_;  // slot and text
};

}  // namespace

void addOnlineRewardsPage() { HubPage::add<OnlineRewards>(RewardType::mBtnIndexOnline); }

}  // namespace vuro
