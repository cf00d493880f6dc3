#pragma once

#include <set>

#include "features/battle/records/FightResultItem.h"

namespace vuro {

namespace TCombat {

bool CheckFightQuick();
bool CheckFightSpeedUp();  // a quick fight with its switch on

}  // namespace TCombat

// The attacks that play at the same moment under speed-up.
class QuickFightBatch {
public:
    void AddFightQuick(const FightStep& step);
    bool empty() const { return attackers_.empty(); }
    bool admits(const FightStep& step) const;

    // What the batch adds to its longest step, after `joined` of at most `most` steps have followed the first.
    static double stagger(int joined, int most);

private:
    void add(const AttackRecord& attack);
    bool CheckQuickFightStatus(int index) const { return attackers_.contains(index) || targets_.contains(index); }
    bool CheckQuickFightHurt(const HurtList& hurt) const;
    bool CheckQuickFightUseItem(const AttackRecord& attack) const;

    std::set<int> attackers_, targets_;
};

}  // namespace vuro
