#pragma once

#include <optional>
#include <vector>

#include "base/Signal.h"
#include "model/rewards/RewardItem.h"

// The levels of the guild challenge, and the prizes for the members who have passed them.
namespace vuro::GuildChallenge {

struct Level {
    static constexpr int kOpen = 1, kChallenged = 2;

    int levelId = 0;
    int levelstate = 0, prisestate = 0;
    RewardItems itemList;

    bool isDone() const { return prisestate == 1 || prisestate == 2; }
};

struct Prize {
    static constexpr int kWaiting = 0, kClaimable = 1;  // any other status: claimed

    int levelId = 0, taskId = 0;
    int status = kWaiting;
    int neednum = 0, maxnum = 0;  // reached, and asked for
    RewardItems itemList;
};

struct Events {
    Signal<bool> levelsChanged;  // true: the list came unasked
    Signal<> prizesChanged;
    Signal<> claimableChanged;
};
Events& events();

const std::vector<Level>& levels();  // by id
const std::vector<Prize>& prizes();  // of the latest reply: the claimable, then the waiting, then the claimed
// Of all prizes that were ever told.
bool checkRedCircle(std::optional<int> levelId = {});

void requstChallenge();
void requestPrizes(const Value& levelId);
void challenge(int levelId);
void claim(const Prize& prize);

void setLevels(const Value& byLevel);
void setPrizes(const Value& byLevelAndTask);
void setProgress(const Value& countByLevel);
void Reset();

}  // namespace vuro::GuildChallenge
