#pragma once

#include <map>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"
#include "model/gates/HomeShortcutButton.h"

namespace vuro {

class Node;

// The home screen's strip of timed offers and events. Each feature has a group, which decides place and tap:
//
//     HomeShortcuts::clearGroup(57);
//     HomeShortcuts::setHomeBtnData(57, {.btnType = 60});
//     HomeShortcuts::ShowHomeBtnData();
namespace HomeShortcuts {

inline constexpr int64_t indexRate = 1'000'000;  // a unit's tag is group * indexRate + its place in the group, from 1
inline constexpr int kCarnivalGroup = 50, kTowerGroup = 52, kPermanentRechargeGroup = 54;

const std::map<int, std::vector<HomeShortcutButton>>& mBtnData();
bool isHomeBtnDataExist(int group, int btnType);

// None of these draws, unless it is asked to.
void setHomeBtnData(int group, HomeShortcutButton button);         // appends
bool delHomeBtnData(int group, int btnType, bool redraw = false);  // the first of that type
void clearGroup(int group);

void ShowHomeBtnData();                              // makes every unit anew, so without its badge
Node* unit(int group, int place = 1);                // null when it isn't drawn
void glow(Node& unit);                               // sparks that run around it
void HomeBtnChickCall(int64_t tag, int64_t id = 0);  // what a tap does

inline Signal<> drawn;  // the time to put badges on the units

// The server's record of the second day's star general, for group 56.
inline Value g_yuanShiTianZunData;

void reset();

}  // namespace HomeShortcuts

}  // namespace vuro
