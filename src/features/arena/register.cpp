#include "core/Features.h"
#include "features/arena/ChallengeBestRecordReward.h"
#include "features/arena/ChallengeUI.h"
#include "features/arena/HuoLiPKData.h"
#include "features/home/Home.h"
#include "ui/page/UIManager.h"
#include "ui/tips/tips.h"

namespace vuro {

namespace {

using Frame = const NetMessage&;

Arena& arena() { return Arena::getInstance(); }
HuoLiPKData& randomMatch() { return HuoLiPKData::getInstance(); }

void breakHighestRank(Frame frame) {
    ChallengeBestRecordReward::getInstance().setInfo(frame.msg);
    tips::whenFree([] { ChallengeBestRecordReward::getInstance().Show(); });
}

void registerLadder(Features& features) {
    features.window<ChallengeUI>("ChallengeUI");
    features.window<ChallengeBestRecordReward>("ChallengeBestRecordReward");
    features.frame("updateChanllengeData", [](Frame frame) { arena().updateStanding(frame.msg); });
    features.frame("updateChanllengeBattleArray", [](Frame frame) { arena().updateBattleArrayInfo(frame.msg); });
    features.frame("updateChanllengeTimes", [](Frame frame) { arena().updateChanllengeTimes(frame.msg); });
    features.frame("updateChanllengeRecord", [](Frame frame) { arena().updateReports(frame.msg); });
    features.frame("updateChanllengeRecordIndex",
                   [](Frame frame) { arena().g_ChallengeRecordIndex = frame.msg["index"].toInt(); });
    features.frame("updateChanllengeResult", [](Frame) {});
    features.frame("breakHighestRank", breakHighestRank);
    features.frame("showChallengeRankChange",
                   [](Frame frame) { arena().updateChanllengeRankChange(frame.msg["state"].toInt()); });
    Home::events().built.connect([] { arena().markHomeButton(); });
}

void registerRandomMatch(Features& features) {
    features.script("s2cPKRandomInfo", [](const Value& reply) { randomMatch().s2cPKRandomInfo(reply); });
    features.script("s2cJoinPKRandom", HuoLiPKData::s2cJoinPKRandom);
    features.script("s2cSetTeamInfo", HuoLiPKData::s2cSetTeamInfo);
    features.script("s2cFightReport", [](const Value& reply) { randomMatch().s2cFightReport(reply); });
}

}  // namespace

void registerArena(Features& features) {
    registerLadder(features);
    registerRandomMatch(features);
    features.reset(ResetStage::Models, [] {
        arena().reset();
        randomMatch().reset();
    });
}

}  // namespace vuro
