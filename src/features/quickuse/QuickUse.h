#pragma once

#include <cstdint>
#include <optional>

// What other features ask of the pop-up that offers new gear, gift packs and treasure maps.
namespace vuro::QuickUse {

// Queues a bag item that is worth offering; a treasure map only with the flag. True when that opened the pop-up (with
// `noShow`: would have), or a map has cut in.
bool checkItem(int64_t oid, bool treasure = false, bool noShow = false);
bool showInfo(bool noShow = false);

// After a level-up, for every level gained since `levelBefore`: the whole bag at each tenth, and the gift guides.
void checkBackpackItem(std::optional<int> levelBefore = {});
void checkLBGuideLevel(int firstLevel, int lastLevel);
void addLiBaoGuide(int index);

// A reward that is offered once it lies in the bag; 0 for none.
void setRechargeGameItemId(int itemId);
void checkRechargeGameItemId();

}  // namespace vuro::QuickUse
