#pragma once

#include <optional>

#include "features/battle/records/FightResultItem.h"

// How a fight opens, goes from round to round, and ends.
namespace vuro {

namespace TCombat {

struct Opening {
    BattleBegin begin;
    bool replay = false;
    std::optional<int> teachingFight;
};

void Show(const Opening& opening);  // leaves the map; in place of a fight that shows
void rebuild();                     // the same fight on an empty field, for the server to fill again
void Close();                       // only the scene and its state: the map stays away

void setBeginBout(int bout);
void waittime(const result::WaitTime& wait);

}  // namespace TCombat

void endFightAfterPlayback();  // when the queue has played, but within 3 s
bool reportLeaving();          // of a watched fight that asks for it; false when this one doesn't
void EndFightNow();
void breakOffFight();  // the server has ended it, so a watcher doesn't report that he leaves

void showTeachingFight(std::optional<int> id);

inline bool g_LSZBVideo = false;  // the league's window comes back after the fight

}  // namespace vuro
