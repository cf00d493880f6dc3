#pragma once

#include <memory>

#include "model/rewards/RewardHub.h"
#include "ui/page/PageParts.h"

namespace vuro {

// What the reward hub shows beside its list, in a layout of 740 × 580. The tree is built at each selection and goes
// with the next; the object stays, and keeps nothing of the role.
//
//     class GiftPage final : public HubPage {
//     public:
//         GiftPage() : HubPage("GiftReward") {}
//     private:
//         bool hasData() const override { return gifts().contains(dataId()); }
//         void refresh() override { … }
//     };
//
//     HubPage::add<GiftPage>(RewardType::xslbIndex);  // in the feature's registration
class HubPage : public PageParts {
public:
    template <class Page, class... Arguments>
    static void add(int type, Arguments&&... arguments) {
        adopt(type, std::make_unique<Page>(std::forward<Arguments>(arguments)...));
    }
    static HubPage* ofType(int type);

    bool open(Node& area, HubKey key);  // false when there is nothing to show
    bool redraw();                      // the same
    void close();

protected:
    explicit HubPage(std::string layout) : PageParts(std::move(layout)) {}

    HubKey key() const { return key_; }
    int64_t dataId() const { return key_.dataId; }
    void button(std::string_view name, std::function<void()> handler) const;  // with the click sound

    // In this order, with AfterCreate after the first. RewardHub::updateRewardUI repeats the first two.
    virtual bool hasData() const { return true; }
    virtual void refresh() = 0;
    virtual void afterOpening() {}  // the time to scroll to what matters

private:
    static void adopt(int type, std::unique_ptr<HubPage> page);

    HubKey key_;
};

}  // namespace vuro
