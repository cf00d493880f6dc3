#include "features/gifts/fund/GrowthFund.h"

#include <algorithm>
#include <map>

#include "config/rewards/GrowthFundConf.h"
#include "model/player/OwnPlayer.h"
#include "model/rewards/RewardHub.h"
#include "network/NetSend.h"

namespace vuro::GrowthFund {

namespace {

using GrowthFundConf::czjjId;
using GrowthFundConf::kRows;

constexpr HubKey kEntry{RewardType::czjjIndex};

struct State {
    bool known = false, bought = false;
    std::map<int, ClaimState> reached;  // by level
} state;

void setData(const Value& record) {
    state = {.known = !record.isNothing(), .bought = record.isTable()};
    for (const GrowthFundConf::Row& row : kRows) {
        const int status = record[valueToString(row.level)].toInt();
        if (status == 1 || status == 2) state.reached[row.level] = ClaimState(status);
    }
}

size_t countOf(ClaimState wanted) {
    return std::ranges::count_if(kRows, [wanted](const auto& row) { return stateOf(row.level) == wanted; });
}

}  // namespace

bool isBought() { return state.bought; }

ClaimState stateOf(int level) {
    const auto found = state.reached.find(level);
    return found == state.reached.end() ? ClaimState::NotReached : found->second;
}

bool checkRedCircle() { return countOf(ClaimState::Claimable) > 0; }

bool checkIsCloseCzjj() { return countOf(ClaimState::Claimed) == std::size(kRows); }

void askData() {
    if (state.known) NetSendScript("CZJJ_C2S_1", Value::table({{"p1", czjjId}}));
}

void claim(int level) {
    if (level > OwnPlayer::getInstance().getSelfLevel()) return;
    NetSendScript("CZJJ_C2S_2", Value::table({{"p1", czjjId}, {"p2", level}}));
}

void CZJJ_S2C_1(const Value& funds) {
    if (funds.isNothing()) return;
    setData(funds[valueToString(czjjId)]);
    if (state.known && OwnPlayer::getInstance().getSelfLevel() >= GrowthFundConf::kOfferLevel)
        return RewardHub::keepEntry(kEntry, checkRedCircle());
    RewardHub::updateRewardUI(kEntry);
}

void leaveHubWhenDone() {
    if (checkIsCloseCzjj()) RewardHub::delAwardType(kEntry.type);
}

void reset() { state = {}; }

}  // namespace vuro::GrowthFund
