/*
 * Keeps the sorted list of hub entries, the entry the open window shows and whether the award
 * button is lit. All of it lives in one State, and handlers change it through the functions here.
 * Changes to the entries or their red flags run through checkAwardBtnRedCircle, which recomputes
 * the badge and then fires changed. The shown page is told separately, by updateRewardUI, and only
 * if its key matches.
 */
#include "model/rewards/RewardHub.h"

#include <algorithm>
#include <limits>
#include <map>
#include <utility>

#include "config/rewards/RewardConf.h"
#include "core/func/UserSettings.h"
#include "core/state/MyInfo.h"

namespace vuro::RewardHub {

namespace {

using namespace RewardType;

// Armed can still light the button, Shown does so now, and Acknowledged stays dark until the item
// draw arms it again.
enum class OneTimeRed { Armed, Shown, Acknowledged };

std::string nameOf(int type) {
    const RewardConf::Row* row = RewardConf::getDataByIndex(type);
    return row ? std::string(row->name) : "";
}

HubEntry permanent(int type) { return {type, nameOf(type)}; }

struct State {
    // These entries are there from the start and again after reset().
    std::vector<HubEntry> entries{permanent(mrqdIndex), permanent(nktqIndex), permanent(lbmdhIndex)};
    std::map<int, int> rewardSortTb;  // keys in place of the table's
    std::optional<HubKey> shown;
    OneTimeRed oneTimeFlag = OneTimeRed::Armed;
    int64_t itemDraw = 0;
    bool lit = false, menuRed = false;
};

State& state() {
    static State hub;
    return hub;
}

// The pointer leads into the vector: adding, deleting or sorting entries makes it stale.
HubEntry* entryOf(HubKey key) {
    const auto found = std::ranges::find(state().entries, key, &HubEntry::key);
    return found == state().entries.end() ? nullptr : &*found;
}

// Types without a key follow all others, by their number.
std::pair<int, int> rankOf(const HubEntry& entry) {
    // A key that was set takes the place of the table's sortIdx and is compared with the other
    // types' sortIdx. On a tie the lower type comes first.
    if (const auto own = state().rewardSortTb.find(entry.type); own != state().rewardSortTb.end())
        return {own->second, entry.type};
    const RewardConf::Row* row = RewardConf::getDataByIndex(entry.type);
    return {row ? row->sortIdx : std::numeric_limits<int>::max(), entry.type};
}

void sortEntries() {
    // Entries of one type rank equal, and the stable sort keeps them in the order they were added.
    std::ranges::stable_sort(state().entries, {}, rankOf);
    checkAwardBtnRedCircle();
}

// The charid keeps roles apart, and the "_" keeps type 3 with id 12 distinct from type 31 with id
// 2.
std::string seenKey(HubKey key) { return valueToString(MyInfo.charid, "hubSeen", key.type, "_", key.dataId); }

bool isOneTimeRed(const HubEntry& entry) { return entry.red && checkOneTimeRedCircleByIdx(entry.type); }
bool isLastingRed(const HubEntry& entry) { return entry.red && !checkOneTimeRedCircleByIdx(entry.type); }

}  // namespace

Events& events() {
    static Events signals;
    return signals;
}

const std::vector<HubEntry>& btnListData() { return state().entries; }

const HubEntry* getAwardTypeByIdx(int type, int64_t dataId) { return entryOf({type, dataId}); }

const HubEntry* findEntry(int type, int64_t dataId) {
    if (dataId != 0) return entryOf({type, dataId});
    // The first in list order, while onSwitchToSubPage takes the last.
    const auto found = std::ranges::find(state().entries, type, &HubEntry::type);
    return found == state().entries.end() ? nullptr : &*found;
}

void addAwardType(int type, bool red, int64_t dataId, std::string title) {
    if (checkAwardTypeByIdx(type, dataId)) return;
    state().entries.push_back({type, title.empty() ? nameOf(type) : std::move(title), red, dataId});
    sortEntries();
}

void delAwardType(int type, int64_t dataId) {
    const auto isIt = [&](const HubEntry& entry) { return entry.key() == HubKey{type, dataId}; };
    // Erasing keeps the order, so no sort is needed, but the entry may have been what lit the
    // button.
    if (std::erase_if(state().entries, isIt) > 0) checkAwardBtnRedCircle();
}

void updateAwardTypeRed(int type, bool red, int64_t dataId) {
    HubEntry* entry = entryOf({type, dataId});
    // An unchanged flag stops here and fires no signal.
    if (!entry || entry->red == red) return;
    entry->red = red;
    checkAwardBtnRedCircle();
}

void setTitle(HubKey key, std::string title) {
    HubEntry* entry = entryOf(key);
    if (!entry || title.empty() || entry->title == title) return;
    entry->title = std::move(title);
    events().changed();
}

// A sale seen with end 1000 is new again once its end is 2000.
bool getFirstLoginFlag(HubKey key, int64_t end) { return getUserString(seenKey(key)) != std::to_string(end); }

void saveFirstLoginFlag(HubKey key, int64_t end) {
    if (getFirstLoginFlag(key, end)) setUserString(seenKey(key), std::to_string(end));
    // The red goes even if this end was saved before.
    updateAwardTypeRed(key.type, false, key.dataId);
}

void setSortKey(int type, int key) {
    state().rewardSortTb[type] = key;
    sortEntries();
}

void keepEntry(HubKey key, bool red, std::string title) {
    addAwardType(key.type, red, key.dataId, std::move(title));
    // Adding leaves a listed entry alone, so its flag is set here; for a new entry this does
    // nothing. A listed entry also keeps its title.
    updateAwardTypeRed(key.type, red, key.dataId);
    updateRewardUI(key);
}

void dropEntry(HubKey key) {
    // Deleted first, so that listeners of shownChanged no longer find the entry.
    delAwardType(key.type, key.dataId);
    updateRewardUI(key);
}

std::optional<HubKey> shownEntry() { return state().shown; }

void setShownEntry(std::optional<HubKey> key) {
    // The new value is stored before closed fires, so listeners already see nothing shown.
    // Clearing it twice fires once.
    if (std::exchange(state().shown, key) && !key) events().closed();
}

void updateRewardUI(HubKey key) {
    if (state().shown == key) events().shownChanged();
}

bool onSwitchToSubPage(int type) {
    const std::vector<HubEntry>& entries = state().entries;
    const auto entry = std::ranges::find(entries.rbegin(), entries.rend(), type, &HubEntry::type);
    // A closed window also gives false, and no selection is asked for.
    if (entry == entries.rend() || !state().shown) return false;
    events().selectionWanted(entry->key());
    return true;
}

bool isAwardBtnLit() { return state().lit || state().menuRed; }

// A one-time red keeps the button lit until the hub has been opened, and lights it no more after that.
void checkAwardBtnRedCircle() {
    State& hub = state();
    // While the draw is red the flag stays Armed, and the button is lit by the draw's own lasting
    // red. Once that has gone, a one-time red can light it again.
    if (const HubEntry* draw = entryOf({lotteryIndex, hub.itemDraw}); draw && draw->red) {
        hub.oneTimeFlag = OneTimeRed::Armed;
    } else if (hub.oneTimeFlag == OneTimeRed::Armed && std::ranges::any_of(hub.entries, isOneTimeRed)) {
        hub.oneTimeFlag = OneTimeRed::Shown;
    }
    // Shown counts by itself, so the button stays lit even if the one-time entry loses its red
    // before the hub is opened.
    hub.lit = hub.oneTimeFlag == OneTimeRed::Shown || std::ranges::any_of(hub.entries, isLastingRed);
    events().changed();
}

void setOneTimeFlag() {
    // Opening the hub while Armed uses nothing up: a later one-time red still lights the button.
    if (state().oneTimeFlag != OneTimeRed::Shown) return;
    state().oneTimeFlag = OneTimeRed::Acknowledged;
    checkAwardBtnRedCircle();
}

void setMenuRed(bool red) {
    state().menuRed = red;
    events().changed();
}

// Takes effect at the next checkAwardBtnRedCircle.
void setItemDraw(int64_t dataId) { state().itemDraw = dataId; }

void reset() {
    // Sort keys, the shown entry and the one-time flag go too.
    state() = {};
    events().changed();
}

}  // namespace vuro::RewardHub
