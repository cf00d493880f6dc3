#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "model/rewards/RewardTypes.h"

namespace vuro {

// What tells an entry from all others. Its place in the list doesn't: that changes with every addition.
struct HubKey {
    int type = 0;
    int64_t dataId = 0;  // the event's or pack's id; 0 where a type has one entry
    bool operator==(const HubKey&) const = default;
};

struct HubEntry {
    int type = 0;
    std::string title;
    bool red = false;
    int64_t dataId = 0;

    HubKey key() const { return {type, dataId}; }
};

// The list of rewards and events on offer, which handlers keep whether or not the window "RewardUI" is open.
namespace RewardHub {

struct Events {
    Signal<> changed;                // an entry, the order, or the award button's badge
    Signal<> shownChanged;           // the record behind the shown entry, or the entry has gone
    Signal<> closed;                 // the window
    Signal<HubKey> selectionWanted;  // it is listed
};
Events& events();

// The entries

const std::vector<HubEntry>& btnListData();
const HubEntry* getAwardTypeByIdx(int type, int64_t dataId = 0);
inline bool checkAwardTypeByIdx(int type, int64_t dataId = 0) { return getAwardTypeByIdx(type, dataId) != nullptr; }
const HubEntry* findEntry(int type, int64_t dataId = 0);  // here 0 stands for any
inline bool isDataIdInBtnList(int type) { return findEntry(type) != nullptr; }

// A listed entry stays as it is. Without a title it has its type's name.
void addAwardType(int type, bool red, int64_t dataId = 0, std::string title = {});
void delAwardType(int type, int64_t dataId = 0);
void updateAwardTypeRed(int type, bool red, int64_t dataId = 0);
void setTitle(HubKey key, std::string title);

// What only sells something is red until the role has looked at it, in whatever login. The end tells a sale from the
// next one of the same key.
bool getFirstLoginFlag(HubKey key, int64_t end);
void saveFirstLoginFlag(HubKey key, int64_t end);

void setSortKey(int type, int key);  // until the next login

// All that most handlers need once they have stored their record. The first adds the entry or sets its flag.
// Both end with updateRewardUI.
void keepEntry(HubKey key, bool red, std::string title = {});
void dropEntry(HubKey key);

// The open window

std::optional<HubKey> shownEntry();  // nothing while it is closed
void setShownEntry(std::optional<HubKey> key);
// If this is the shown entry its page is drawn again, or the first entry's when it has gone. Other pages stay
// untouched.
void updateRewardUI(HubKey key);
bool onSwitchToSubPage(int type);  // turns to the last entry of that type; false when there is none

// The award button of the home screen

bool isAwardBtnLit();
void checkAwardBtnRedCircle();
constexpr bool checkOneTimeRedCircleByIdx(int type) { return type == RewardType::jzhdIndex; }
void setOneTimeFlag();             // the player has opened the hub: a one-time red has done its work
void setMenuRed(bool red);         // the older reward menu lights the same button
void setItemDraw(int64_t dataId);  // the lucky wheel that takes items: its red arms the one-time red again

void reset();

}  // namespace RewardHub

}  // namespace vuro
