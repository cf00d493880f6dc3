/*
 * Declares the page for the guild boss damage ranking, which is redrawn whole whenever that
 * ranking changes.
 */
#pragma once

#include "features/guild/frame/RankList.h"
#include "ui/page/BasePage.h"

namespace vuro {

class FactionBossRank final : public Page<FactionBossRank> {
public:
    FactionBossRank();
    void showSample() override;

private:
    void AfterCreate() override;
    void CreateListView();

    RankList list_;
};

}  // namespace vuro
