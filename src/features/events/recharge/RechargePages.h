#pragma once

#include "features/rewards/HubPage.h"
#include "features/rewards/parts/RewardList.h"
#include "model/rewards/RechargeActivities.h"

// The pages of the events that count recharged or spent gold. The hub keeps their records and entries.
namespace vuro {

class RechargeEventPage : public HubPage {
protected:
    using HubPage::HubPage;

    bool hasData() const final { return rechargeActivities().find(key()) != nullptr; }
    const RechargeActivity& activity() const { return *rechargeActivities().find(key()); }
    const RechargeTier& firstTier() const;  // an empty one when there is none
    void showTitle() const;
    void claim(size_t tierIndex) const;
};

class SpendingPage final : public RechargeEventPage {
public:
    SpendingPage() : RechargeEventPage("ljxfRewardUI") {}

private:
    void AfterCreate() override;
    void refresh() override;
    std::string endText() const;

    RewardList list_;
};

class SingleRechargePage final : public RechargeEventPage {
public:
    SingleRechargePage() : RechargeEventPage("DbczReward") {}

private:
    void AfterCreate() override;
    void refresh() override;
    void setDbczList() const;
    bool isClaimable() const { return CheckRecharge(firstTier()) == ClaimState::Claimable; }
};

// Each tier is a day.
class DailyRechargePage final : public RechargeEventPage {
public:
    DailyRechargePage() : RechargeEventPage("MrczReward") {}

    static std::vector<size_t> getMrczSortListData(const std::vector<RechargeTier>& days);  // their indices

private:
    void AfterCreate() override;
    void refresh() override;
    RewardRow rowOf(size_t index) const;

    RewardList list_;
};

class RechargeBonusPage final : public RechargeEventPage {
public:
    RechargeBonusPage() : RechargeEventPage("CzhlsReward") {}

private:
    void AfterCreate() override;
    void refresh() override;
    void setCzhlsList() const;
};

}  // namespace vuro
