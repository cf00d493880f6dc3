#pragma once

#include "features/events/score/ScoreEvents.h"
#include "features/rewards/HubPage.h"
#include "features/rewards/parts/RewardList.h"

namespace vuro {

// The tiers of a liveness, exchange or helping event.
class ScorePage final : public HubPage {
public:
    explicit ScorePage(ScoreEvents& events) : HubPage(events.kind.layout), events_(events) {}

private:
    bool hasData() const override { return events_.find(dataId()).has_value(); }
    void AfterCreate() override;
    void refresh() override;

    RewardRow rowOf(const ScoreTier& tier) const;
    void helpBtn() const;

    ScoreEvents& events_;
    RewardList list_;
};

}  // namespace vuro
