#include "features/arena/ChallengeBestRecordReward.h"

namespace vuro {

ChallengeBestRecordReward::ChallengeBestRecordReward() : Page("ChallengeBestRecordReward") {
    button("okBtn", [this] { Close(); });
}

void ChallengeBestRecordReward::setInfo(const Value& message) {
    coin_ = message["coin"].toInt();
    bestBefore_ = message["hst"].toInt();
    rank_ = message["rank"].toInt();
}

void ChallengeBestRecordReward::showSample() {
    setInfo(Value::table({{"coin", 20}, {"hst", 120}, {"rank", 100}}));
    Show();
}

void ChallengeBestRecordReward::AfterCreate() {
    setText("diamondTxt", coin_);
    setText("bestRecordTxt", bestBefore_);
    setText("curRankTxt", rank_);
    setText("upTxt", int64_t{bestBefore_} - rank_);
}

}  // namespace vuro
