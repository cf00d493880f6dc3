#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace vuro {

struct EquipRow;

// One step of a line of star equipment, as a fighter wears it.
struct StarPiece {
    int id = 0, starlv = 0;
    bool operator==(const StarPiece&) const = default;
};

// The star equipment of the player, his pets and star generals, by their oids.
namespace EquipData {

void addEquipData(int64_t owner, std::vector<StarPiece> pieces);  // replaces all
void updateSingleEquip(int64_t owner, StarPiece piece);           // replaces the one of its type
void Reset();                                                     // with the badges

std::span<const StarPiece> getEquipData(int64_t owner);
int getEquipCount(int64_t owner, int leastQuality);  // pieces with a star
const StarPiece* getEquipInfoById(int64_t owner, int id);
const StarPiece* getMyEquipInfoById(int id);

const EquipRow* getNextStarEquipInfo(int id, int star);  // null at the top
bool checkInlayAbled(int id, int star, int stoneSubType);

struct Upgrade {
    enum Verdict { Able = -1, AtTop, LowLevel, LowBadge, ShortOfMoney, ShortOfMaterials };

    Verdict verdict = Able;
    // The level, badge quality or silver that is needed; for materials 0 when an open mission drops them, else 1.
    int64_t value = 0;
    bool operator==(const Upgrade&) const = default;
};
Upgrade checkUpgradeAble(int64_t owner, int id, int star);

}  // namespace EquipData

namespace BadgeData {

void updateBadgeInfo(int64_t owner, int badgeId);
int getBadgeInfo(int64_t owner);  // the badge's id; 0 for none

}  // namespace BadgeData

}  // namespace vuro
