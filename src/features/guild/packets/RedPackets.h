#pragma once

#include <set>

#include "base/Value.h"

// The red packets that the player can still grab, and the home screen's buttons for them.
namespace vuro::RedPackets {

const std::set<int64_t>& canData();
inline bool CheckCanQHB() { return !canData().empty(); }

void announce(const Value& packet);  // in the guild channel
void offer(const Value& packetIds);
void grab(int64_t packetId);  // its answer withdraws the packet
bool isGrabAwaited();         // asked by the answer, whether to open its window
void withdraw(int64_t packetId);
void Reset();

}  // namespace vuro::RedPackets
