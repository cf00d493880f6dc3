#pragma once

#include "model/items/BackpackData.h"

// The candidates of the screens that develop equipment: first what the player wears, then the bag.
namespace vuro::BackpackData {

std::string titleOf(const ItemRecord& piece);  // with its stars

struct Candidate : ItemRecord {
    bool selme = false;  // the piece that the caller has selected
    int itemLevel = 0;   // of its row
};
using CandidateList = std::vector<Candidate>;

// Within each source, the pieces that can take the step come first.
struct Candidates {
    CandidateList list;
    bool anyAble = false;
};

CandidateList getInlayEquipList();
CandidateList getUpQualityEquipList();
Candidates getUpStarEquipList();
Candidates getDownStarEquipList();
Candidates getEquipListByQualityLv(int lowestQuality, int lowestLevel, int highestQuality = 100,
                                   int highestLevel = 1000, bool withWorn = false);
// Modes 2 and 3 list only infused pieces. `shortList` leaves out those whose level or quality is too low.
Candidates getZhuLingEquipList(int64_t selectedOid = 0, int mode = 0, int64_t excludedOid = 0, bool shortList = false);
Candidates getShiPinList(int64_t selectedOid = 0);  // the selected one ahead of all

// The different infusion skills of a set that are worn on other slots, not counting `skillId`.
int GetZLTZNumber(int setId, int subType, int skillId = 0);

// Star stones, of the bag.
CandidateList getOpStoneListTb(std::span<const int> subTypes, int highestItemLevel);  // heaviest first
CandidateList getStoneListTb();
CandidateList getStoneListByType(std::span<const int> subTypes);

}  // namespace vuro::BackpackData
