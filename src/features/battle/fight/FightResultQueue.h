#pragma once

#include <deque>

#include "base/Signal.h"
#include "features/battle/records/FightResultItem.h"

namespace vuro {

class QuickFightBatch;

// All that happens on the field, in the order of its arrival. One step is handed to the fighters, the time of its
// animations passes on the fight's layer, and the next one follows.
class FightResultQueue {
public:
    void append(FightStep step) { steps_.push_back(std::move(step)); }
    void ParseResut();  // starts the playback unless it runs, or there is no scene
    void clear();       // the wait that is under way ends with the scene

    bool CheckResult() const { return steps_.empty() && !handingOut_; }  // idle
    int CheckOldResult() const;                                          // rounds that haven't played to their end
    bool isPlaying() const { return runFightResult; }

    // Stops the playback, and puts every fighter on its slot.
    void runAllResultNoAction();

    Signal<> roundPlayed;  // at the end of a round: replays and teaching fights go on from here

private:
    void ParseResutCB();
    double playHead(QuickFightBatch& batch);
    double getAllResult(QuickFightBatch& batch);

    std::deque<FightStep> steps_;
    bool runFightResult = false, handingOut_ = false;
    uint64_t run_ = 0;  // changes when an item closes the fight under the playback's hands
};

FightResultQueue& fightResults();

}  // namespace vuro
