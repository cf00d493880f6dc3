#pragma once

#include "features/guild/frame/RankList.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Who has passed a level of the guild challenge: by class, and by date, speed or combat power.
class FactionChallengeRank final : public Page<FactionChallengeRank> {
public:
    FactionChallengeRank();

    void showRank(int levelId, std::optional<int> rankType = {}, std::optional<int> jobClass = {});
    void recvData(const Value& reply);  // of another ranking than the chosen one: dropped
    void showSample() override;

private:
    struct Pass {
        int rank = 0;
        int64_t charid = 0;
        std::string name;
        int64_t info = 0;
        std::string faction;
        int64_t combatid = 0;

        static Pass from(const Value& row);
    };

    void AfterCreate() override;
    void Reset() override { mRankData.clear(), mSelfRankData.reset(); }
    int rankingType() const;
    void showRankTab();
    void requestRank() const;
    void updateRank();
    RankLine lineOf(const Pass& pass) const;
    void setItemRankInfo(Widget& row, const Pass& pass);
    void updateRedCircle() const;
    void showPrizes();

    int mRankLevelId = 1, mRankType = 1, mRankJobType = 2;
    std::vector<Pass> mRankData;
    std::optional<Pass> mSelfRankData;
    int heldType_ = 0;  // the ranking that those are of
    std::optional<double> mTouchPriseTime;
    RankList list_;
};

}  // namespace vuro
