#pragma once

#include "core/constants/Activities.h"
#include "server/Goods.h"
#include "server/Player.h"

// The ways into the calendar's own activities, for the NPCs who offer them.
namespace vuro::server {

struct FightSetup;

inline constexpr int kTownErrands = 1001, kSwordArray = 1010, kOutlawHunt = 1017, kWinePool = 1019, kOtherRealm = 1022,
                     kGeneralsGauntlet = 1027, kStarFiends = Activities::diShaXingYunId,
                     kGuildBandits = Activities::kGuildBandits;

void startErrand(Player& player, int activityId, int64_t roamer = 0);  // one fight of one of these
// Whom the leader takes along for nothing: once in a team both read why.
void tellWhoIsUnpaid(Player& leader, int activityId);
// Has the fight pay a run to each of the leader's band who may have another today, and count it.
void payRuns(FightSetup& setup, Player& leader, int activityId);
void finishQuiz(Player& player, int activityId);  // pays and counts a run that was no fight
// Tells what a won run has brought and how many are left, and asks whether to do the next, if one is given.
void endRun(Player& player, int activityId, std::string_view verdict, const Goods& gains,
            std::function<void(Player&)> next = {});
void openSweep(Player& player);
void enterAcademy(Player& player);  // for the team quiz
void openPictureQuiz(Player& player);

// For that many further runs. The one that completes the day's count, or the day's first where there is no such count,
// brings the items of the activity's row.
Goods rewardForRuns(const Role& role, int activityId, int runs);

}  // namespace vuro::server
