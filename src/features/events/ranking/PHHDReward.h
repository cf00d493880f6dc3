#pragma once

#include "features/events/ranking/RankEvents.h"
#include "features/rewards/HubPage.h"

namespace vuro {

class TableViewWrap;

// A ranking event: the list, which comes page by page, the player's own line and the rewards.
class PHHDReward final : public HubPage {
public:
    PHHDReward() : HubPage("PHHDReward") {}

private:
    static constexpr int m_RankMax = 100, m_RankLoadSize = 8;

    bool hasData() const override { return rankEvents().allData.contains(dataId()); }
    void AfterCreate() override;
    void refresh() override;

    const RankEventRecord& data() const { return rankEvents().allData.at(dataId()); }
    RankEvents::Ranking& ranking() const { return rankEvents().rankings[selectedRankIdx]; }
    int storedRows() const;  // without a gap from the first
    void createRankList();
    void showHeader() const;
    void showRanks(int topRow);
    void requireRank() const;
    void setRankInfo(const RankReply& reply);
    void jlBtn() const;

    int selectedRankIdx = 0;
    Weak<TableViewWrap> view_;
};

}  // namespace vuro
