#pragma once

#include "features/guild/frame/RankList.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The scores of the guild gauntlet, over its map.
class PointStaticsUI final : public Page<PointStaticsUI> {
public:
    PointStaticsUI();

    void setData(const Value& record);
    void requestShow();
    void forget();
    void showSample() override;

private:
    struct Scores {
        int64_t ts = 0, ms = 0, sc = 0;  // the guild's, the target, the own
    };

    void AfterCreate() override;
    void redraw();
    void showDetails(bool shown) const;
    void slideRanking(bool out);
    void watchTouches();

    std::optional<Scores> pointData;
    std::vector<RankLine> cellData;
    RankList list_;
    bool rankingIsOut_ = false;
};

}  // namespace vuro
