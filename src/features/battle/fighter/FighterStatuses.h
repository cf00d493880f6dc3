#pragma once

#include <array>

#include "features/battle/records/DamageRecord.h"

namespace vuro {

class ActionStep;
class TFighter;

// The statuses on a fighter, and their looping effects, of which each seat shows the weightiest.
class FighterStatuses {
public:
    static constexpr int kSeats = 3, statusTag = 10001;

    explicit FighterStatuses(TFighter& fighter) : fighter_(fighter) {}

    void OnStatus(ActionStep& step, const DamageRecord& record);  // adds or removes when the step plays
    void apply(const DamageRecord& record);                       // now
    void RoundCheckStatus();
    void resetStatusEffect();  // anew, for the present body

    DamageList status;                      // in the order added
    std::array<int, kSeats> statusid = {};  // what head, body and feet show; 0 for nothing

private:
    void AddStatusInfo(DamageRecord record);
    void DeleteStatusInfo(int id);
    void AddShowId(int id);
    void AddStatusEffectById(int id);
    void AddStatusFont(int id);
    void forgetEnded(int id);
    void GetLastStatus(int seat);
    void AddStatusEffect(int id);
    void placeEffect(int effectId, int seat, int tag);
    void DeleteStatusEffect(int seat);
    bool has(int64_t id) const;

    TFighter& fighter_;
};

}  // namespace vuro
