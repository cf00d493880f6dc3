#pragma once

// The ids and flags of the server's records of timed events.
namespace vuro::EventEntryData {

inline constexpr int unOpenBtnLv = 200;  // as the arena button's level it keeps the button locked

inline constexpr int freeEnergyTaskEventId = 1, huoLiPKEventId = 10000, peakPKEventId = 10001;

inline constexpr int UIFlag = 0;     // the record opens or closes the home screen's button
inline constexpr int EventFlag = 1;  // it tells of the running event, with its `end`

}  // namespace vuro::EventEntryData
