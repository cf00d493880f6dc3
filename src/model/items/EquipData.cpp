/*
 * Tracks the star equipment and the badge of the player and of his pets, and decides whether a
 * piece can go up a step. Both are kept by owner, with ownOid standing for the player himself.
 * Pieces hold just an id and a star level; type, quality and costs are looked up in EquipConf each
 * time. The upgrade check joins these rows with the owner's level, badge, money and the items in
 * the bag.
 */
#include "model/items/EquipData.h"

#include <algorithm>
#include <map>

#include "base/Log.h"
#include "config/items/equipment/BadgeConf.h"
#include "model/items/BackpackData.h"
#include "model/items/Materials.h"
#include "model/pets/ObjInfoData.h"
#include "model/player/OwnPlayer.h"

namespace vuro {
namespace {

constexpr int kBadgeQualities = 5;

std::map<int64_t, std::vector<StarPiece>> piecesByOwner;
std::map<int64_t, int> badgeByOwner;

// Null when the configuration has no such id and star level, so each use has to check it.
const EquipRow* rowOf(StarPiece piece) { return EquipConf::getEquipDataById(piece.id, piece.starlv); }

// An unknown pet, or one whose level has not been told, counts as level 0, which fails any step
// that asks for a higher one.
int levelOf(int64_t owner) {
    if (owner == ownOid) return OwnPlayer::getInstance().getSelfLevel();
    const PetRecord* record = ObjInfoData::getInstance().getInfoByOid(owner);
    return record ? record->level.value_or(0) : 0;
}

// Equipment may be one quality ahead of the badge.
int nextBadgeQuality(int64_t owner) {
    const BadgeRow* badge = BadgeConf::getBadgeInfo(BadgeData::getBadgeInfo(owner));
    // Without a badge row the result is 0, not 1.
    return badge ? badge->quality + 1 : 0;
}

}  // namespace

namespace EquipData {

// Replaces the owner's whole set, and unlike updateSingleEquip takes pieces without a row too.
void addEquipData(int64_t owner, std::vector<StarPiece> pieces) { piecesByOwner[owner] = std::move(pieces); }

void updateSingleEquip(int64_t owner, StarPiece piece) {
    const EquipRow* row = rowOf(piece);
    if (!row) return cclogex("star equipment dropped: no row ", piece.id, "_", piece.starlv);
    // Looked up only after the row is known, so a dropped piece leaves no empty entry for its
    // owner.
    std::vector<StarPiece>& pieces = piecesByOwner[owner];
    // An owner wears one piece per type, so a new one takes the spot of the old one with its type.
    // Held pieces without a row match nothing and stay.
    const auto old =
        std::ranges::find_if(pieces, [&](StarPiece worn) { return rowOf(worn) && rowOf(worn)->type == row->type; });
    if (old == pieces.end()) {
        pieces.push_back(piece);
    } else {
        // The logged key counts from 1.
        cclogex("replace equip type:", row->type, " key", old - pieces.begin() + 1);
        *old = piece;
    }
}

void Reset() {
    piecesByOwner.clear();
    badgeByOwner.clear();
}

// A view of the stored pieces, good only until that owner's set changes. Asking for an unknown
// owner gives an empty view and creates no entry.
std::span<const StarPiece> getEquipData(int64_t owner) {
    const auto found = piecesByOwner.find(owner);
    return found == piecesByOwner.end() ? std::span<const StarPiece>() : found->second;
}

int getEquipCount(int64_t owner, int leastQuality) {
    return int(std::ranges::count_if(getEquipData(owner), [&](StarPiece piece) {
        // Pieces without stars don't count, whatever their quality.
        return piece.starlv > 0 && rowOf(piece) && rowOf(piece)->quality >= leastQuality;
    }));
}

const StarPiece* getEquipInfoById(int64_t owner, int id) {
    const auto pieces = getEquipData(owner);
    // Matches by id alone, at whatever star level the piece has.
    const auto found = std::ranges::find(pieces, id, &StarPiece::id);
    return found == pieces.end() ? nullptr : &*found;
}

const StarPiece* getMyEquipInfoById(int id) { return getEquipInfoById(ownOid, id); }

const EquipRow* getNextStarEquipInfo(int id, int star) { return EquipConf::nextStep(id, star); }

bool checkInlayAbled(int id, int star, int stoneSubType) {
    const EquipRow* row = rowOf({id, star});
    return row && std::ranges::count(row->stoneType, stoneSubType) > 0;
}

// The first obstacle found is the one reported, so the order of the checks decides what the player
// is told.
Upgrade checkUpgradeAble(int64_t owner, int id, int star) {
    const EquipRow* row = rowOf({id, star});
    const EquipRow* next = row ? getNextStarEquipInfo(id, star) : nullptr;
    if (!next) return {Upgrade::AtTop};
    if (next->level > levelOf(owner)) return {Upgrade::LowLevel, next->level};
    // With a badge of quality 2 the limit is 3: a step to quality 3 passes, one to 4 is refused
    // and reports 3. Once the limit reaches kBadgeQualities the badge no longer holds anything
    // back.
    if (const int badge = nextBadgeQuality(owner); badge < next->quality && badge < kBadgeQualities)
        return {Upgrade::LowBadge, badge};
    // Money and materials come from the row of the present step, while level and quality were
    // those of the next.
    if (OwnPlayer::getInstance().getSelfMoney() < row->cost) return {Upgrade::ShortOfMoney, row->cost};
    for (const auto& [itemId, count] : row->materials) {
        // Only the bag counts. If 10 are needed and 7 are there, the remaining 3 must come from
        // combining other materials.
        const int64_t missing = count - BackpackData::getCountByItemId(itemId);
        if (missing <= 0) continue;
        const Func::MaterialCheck check = Func::checkMaterialCombinAble2(itemId, int(missing));
        // The first material that can't be covered ends the check; the value is 0 if it is
        // obtainable and 1 if not.
        if (!check.enough) return {Upgrade::ShortOfMaterials, check.obtainable ? 0 : 1};
    }
    return {};
}

}  // namespace EquipData

void BadgeData::updateBadgeInfo(int64_t owner, int badgeId) { badgeByOwner[owner] = badgeId; }

// An owner without a badge gives 0 and gets no entry by being asked about.
int BadgeData::getBadgeInfo(int64_t owner) { return badgeByOwner.contains(owner) ? badgeByOwner.at(owner) : 0; }

}  // namespace vuro
