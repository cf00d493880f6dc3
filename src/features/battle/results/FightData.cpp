#include "features/battle/results/FightData.h"

#include "core/constants/BattleKeys.h"

namespace vuro {

FightData& FightData::getInstance() {
    static FightData instance;
    return instance;
}

void FightData::pushFighter(const Value& records) {
    data.clear();
    for (const Value& record : records.items()) {
        if (const auto index = record[g_FI_INDEX].maybeInt()) data[*index] = record;
    }
}

void FightData::pushOutputResult(const Value& records) {
    for (const Value& record : records.items()) {
        const auto index = record[g_FI_INDEX].maybeInt();
        if (!index || !data.contains(*index)) continue;
        for (const auto& [key, value] : record.entries()) {
            if (key.toText() != g_FI_SIDE) data[*index].set(key, value);
        }
    }
}

}  // namespace vuro
