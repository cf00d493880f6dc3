#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <optional>

#include "base/Value.h"

namespace vuro {

// The inner-demon trial: a run of entries through which the player's fighters keep their wounds.
class DemonData {
public:
    using Callback = std::function<void()>;
    static constexpr int maxId = 30;

    static DemonData& getInstance();

    // A callback runs once, with the reply; at once when the answer is known already.
    void getGetDemonInfo();
    void getFightInfoByEntry(int entryId, Callback callback);
    void getReward(int entryId, Callback callback);
    void getEntryRewardConf(int entryId, Callback callback);

    void demon_FightInfo(const Value& reply);
    void demon_Reward(const Value& reply);
    void demon_RewardConf(const Value& reply);
    void demon_result(const Value& reply);
    void demon_DeadList(const Value& reply);
    void demon_LineUp(const Value& reply);

    Value getDemonByIndex(int entryId) const;  // nothing when it isn't known
    Value getRewardConfByIndex(int entryId) const;
    bool isInDeadList(int64_t fighter) const;
    double getPetHP(int64_t fighter) const;  // as a share

    void clear() { *this = {}; }

private:
    struct Health {
        std::optional<double> hp, maxhp;
    };

    std::map<int, Value> data, rewardConfig;
    std::map<int64_t, Health> deadList;
    Callback callbackFightInfo, callbackReward, callbackRewardConf;
};

}  // namespace vuro
