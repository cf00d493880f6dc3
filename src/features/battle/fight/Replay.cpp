/*
 * Feeds a recording's messages to the same handlers that serve live fights. videoPlay fills the
 * queue, and runVideo plays it up to and including the next round result, so it has to be called
 * again for each further round. Ending the fight drops what remains.
 */
#include "features/battle/fight/Replay.h"

#include <deque>

#include "base/Guard.h"
#include "features/battle/fight/BattleHandlers.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/Lifecycle.h"
#include "features/battle/scene/TCombat.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

struct RecordedCall {
    std::string fn;
    Value data;
};

using FightReplay = std::deque<RecordedCall>;

FightReplay VideoResult;

void openReplayedFight(const Value& message) {
    BattleBegin begin = readBattleBegin(message);
    // With 0, Show would rule speed-up out; with 1 the player's stored choice decides.
    if (begin.mFightSpeedUpFlag == 0) begin.mFightSpeedUpFlag = 1;
    TCombat::Show({.begin = begin, .replay = true});
}

void play(const RecordedCall& call) {
    if (call.fn == "S103") return openReplayedFight(call.data);
    const BattleHandler* handler = findBattleHandler(call.fn);
    // Messages that come before the opening one, or after the replay has closed, are skipped.
    if (!handler || !combat().videoPlay) return;
    handler->handle(call.data);
    if (call.fn != "endFight") return;
    // Show carries the rate over from one replayed fight to the next, so it is reset here.
    TCombat::setRate(TCombat::DefaultRate);
}

}  // namespace

void videoPlay(const Value& replay) {
    Func::removeWaitEnterGame();
    dropReplay();
    for (const Value& call : numberedEntries(replay["video"]))
        VideoResult.push_back({call["fn"].toText(), call["data"]});
    runVideo();
}

void runVideo() {
    while (!VideoResult.empty()) {
        const RecordedCall call = std::move(VideoResult.front());
        // Taken out before it plays, because playing it may empty the queue.
        VideoResult.pop_front();
        guarded("a replayed message", [&] { play(call); });
        if (call.fn == "S105" && combat().videoPlay) return;
    }
}

void dropReplay() { VideoResult.clear(); }

}  // namespace vuro
