#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The player has beaten his best rank in the arena.
class ChallengeBestRecordReward final : public Page<ChallengeBestRecordReward> {
public:
    ChallengeBestRecordReward() : Page("ChallengeBestRecordReward") {
        button("okBtn", [this] { Close(); });
    }

    void setInfo(const Value& message) {  // for the next Show
        coin_ = message["coin"].toInt();
        bestBefore_ = message["hst"].toInt();
        rank_ = message["rank"].toInt();
    }

    void showSample() override {
        setInfo(Value::table({{"coin", 20}, {"hst", 120}, {"rank", 100}}));
        Show();
    }

private:
    void AfterCreate() override {
        setText("diamondTxt", coin_);
        setText("bestRecordTxt", bestBefore_);
        setText("curRankTxt", rank_);
        setText("upTxt", int64_t{bestBefore_} - rank_);
    }

    void Reset() override { setInfo({}); }

    int coin_ = 0, bestBefore_ = 0, rank_ = 0;
};

}  // namespace vuro
