/*
 * Plays the queued steps one after another: ParseResut hands out the first, and a timer on the
 * fight's layer calls ParseResutCB, which goes on with the next. Under speed-up, following steps
 * that the batch admits start at the same moment and share one wait. Playing an item can clear the
 * queue or open another fight, which playHead and ParseResut notice by a changed run_.
 */
#include "features/battle/fight/FightResultQueue.h"

#include <algorithm>

#include "base/Log.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/QuickFight.h"
#include "features/battle/fight/StepPlayback.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/scene/PeerlessCamera.h"

namespace vuro {

FightResultQueue& fightResults() {
    static FightResultQueue queue;
    return queue;
}

void FightResultQueue::ParseResut() {
    if (runFightResult || steps_.empty()) return;
    if (!combat().Layer) return cclog("ParseResut: no fight is shown");
    runFightResult = true;
    const uint64_t run = run_;
    QuickFightBatch mQuickFight;
    double wait = playHead(mQuickFight);
    // clear() has already reset runFightResult, and the layer may be gone or belong to a new
    // fight, so no timer may be set here.
    if (run != run_) return;
    if (!mQuickFight.empty()) wait = std::max(wait, getAllResult(mQuickFight));
    combat().Layer->after(wait, [this] { ParseResutCB(); });
}

void FightResultQueue::ParseResutCB() {
    runFightResult = false;
    ParseResut();
}

// The step leaves the queue first: its items may append to the queue, close the fight or open another.
double FightResultQueue::playHead(QuickFightBatch& batch) {
    const FightStep step = std::move(steps_.front());
    steps_.pop_front();
    // Done before the items play, because the batch looks both fighters up on the field and an
    // item may remove them.
    if (TCombat::CheckFightSpeedUp()) batch.AddFightQuick(step);
    const uint64_t run = run_;
    const StepContext context(step, steps_.empty() ? nullptr : &steps_.front());
    double wait = 0;
    handingOut_ = true;
    for (const FightResultItem& item : step) {
        guarded("a battle result", [&] { wait = playItem(item, context, wait); });
        // The remaining items belong to a fight that is gone; clear() has reset handingOut_ as
        // well.
        if (run != run_) return 0;
    }
    handingOut_ = false;
    return wait;
}

double FightResultQueue::getAllResult(QuickFightBatch& batch) {
    const int most = combat().begin.mMaxCount;
    double longest = 0;
    int joined = 0;
    for (; joined < most && !steps_.empty() && batch.admits(steps_.front()); ++joined)
        longest = std::max(longest, playHead(batch));
    return longest + QuickFightBatch::stagger(joined, most);
}

void FightResultQueue::clear() {
    steps_.clear();
    runFightResult = handingOut_ = false;
    ++run_;
}

int FightResultQueue::CheckOldResult() const {
    return static_cast<int>(std::ranges::count_if(steps_, [](const FightStep& step) {
        return !step.empty() && std::holds_alternative<result::RoundEnd>(step.back());
    }));
}

void FightResultQueue::runAllResultNoAction() {
    if (!combat().Layer) return;
    TCombat::endWushuang();
    combat().Layer->stopAllActions();
    // Once the layer's actions stop, ParseResutCB can't be relied on to reset this, and ParseResut
    // refuses to start while it is set.
    runFightResult = false;
    for (TFighter* fighter : TFighter::all()) {
        fighter->actList.clear();
        fighter->moves.standAtHome();
    }
    TFighter::settleAll();
}

}  // namespace vuro
