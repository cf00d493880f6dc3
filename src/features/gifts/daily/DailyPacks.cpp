#include "features/gifts/daily/DailyPacks.h"

#include <map>

#include "model/rewards/RewardHub.h"
#include "network/NetSend.h"

namespace vuro::DailyPacks {

namespace {

struct State {
    std::vector<DailyPack> packs;
    std::map<int, int> takenToday;  // by number
} state;

void checkMrlbData() {
    constexpr HubKey kEntry{RewardType::mrlbIndex};
    state.packs.empty() ? RewardHub::dropEntry(kEntry) : RewardHub::keepEntry(kEntry, !isTaken(kFreePack));
}

void setMrxgData() { RewardHub::keepEntry({RewardType::mrxgIndex}, !isTaken(kFreeLimitedGift)); }

}  // namespace

const std::vector<DailyPack>& packs() { return state.packs; }

int64_t remaining(const DailyPack& pack) {
    const auto bought = state.takenToday.find(pack.index);
    return bought == state.takenToday.end() ? 1 : int64_t{pack.limit} - bought->second;
}

bool isTaken(int freeGift) {
    const auto taken = state.takenToday.find(freeGift);
    return taken != state.takenToday.end() && taken->second > 0;
}

void order(int index) { NetSendScript("L_C2S_M_1004", Value::table({{"code", 1}, {"index", index}})); }

void setMrlbData(const Value& counts) {
    state.takenToday.clear();
    for (int index = kFreePack; index <= kFreeLimitedGift; ++index) {
        if (const auto count = counts[valueToString(index)].maybeInt()) state.takenToday[index] = *count;
    }
    checkMrlbData();
    setMrxgData();
}

void setMrlbCnfData(const Value& definitions) {
    state.packs.clear();
    for (int index = 1; index <= maxLiBaoCnt; ++index) {
        if (const Value& pack = definitions[index]; pack.isTable())
            state.packs.push_back(
                {index, pack["1"].toText(), pack["2"].toInt64(), pack["3"].toInt(), pack["4"].toInt()});
    }
    checkMrlbData();
}

void reset() { state = {}; }

}  // namespace vuro::DailyPacks
