#include "features/quickuse/Offers.h"

#include <algorithm>

#include "config/combat/generals/StarGeneralConf.h"
#include "core/constants/Items.h"
#include "core/constants/Player.h"
#include "features/treasuremap/TreasureMap.h"
#include "model/items/BackpackData.h"
#include "model/pets/StarGeneralData.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

constexpr int kCloakLevel = 60, kNeverOffered = 6083;

constexpr int sortEquipUseTb[] = {g_ITEM_SUBTYPE_WU_QI,   g_ITEM_SUBTYPE_YI_FU,  g_ITEM_SUBTYPE_TOU_KUI,
                                  g_ITEM_SUBTYPE_YAO_DAI, g_ITEM_SUBTYPE_HU_WAN, g_ITEM_SUBTYPE_XIE_ZI};

constexpr int kUsableTypes[] = {g_ITEM_TYPE_LI_BAO,         g_ITEM_TYPE_SKILL_POINT,     g_ITEM_TYPE_46,
                                g_ITEM_TYPE_UNLOCK_HELPER,  g_ITEM_TYPE_AWARD_PET,       g_ITEM_TYPE_UNLOCK_MOUNT,
                                g_ITEM_TYPE_XING_WEI_SHI,   g_ITEM_TYPE_LING_QI,         g_ITEM_TYPE_UNLOCK_WING,
                                g_ITEM_TYPE_GIVE_SOMETHING, g_ITEM_TYPE_CHONGZHIBAO_ITEM};

bool shareSlot(const BagItem& a, const BagItem& b) {
    return a.row->type == b.row->type && a.row->subType == b.row->subType;
}

double scoreOf(const BagItem& piece) { return piece.record.d2.value_or(0); }

bool beats(const BagItem& piece, const BagItem& worn) {
    if (piece.row->type == g_ITEM_TYPE_CLOAK) return piece.record.degree.value_or(0) > worn.record.degree.value_or(0);
    return scoreOf(piece) > scoreOf(worn) && piece.row->level >= worn.row->level;
}

bool beatsWhatIsWorn(const BagItem& piece) {
    for (const auto& [oid, record] : BackpackData::getEquipData()) {
        const BagItem worn{record, ItemsConf::getItemsDataByItemId(record.id)};
        if (worn.row && shareSlot(piece, worn)) return beats(piece, worn);
    }
    return true;
}

bool suitsPlayer(const ItemRow& row) { return row.job == g_ITEM_TONG_YONG || row.job == ObjectManager::myJobNoSex(); }

// Star souls bring nobody to whom all generals serve for good.
bool isOfUse(const ItemRow& row) {
    const auto servesForGood = [](const StarGeneralRow& general) {
        const StarGeneralRecord* record = StarGeneralData::getInstance().getInfoByIndex(general.id);
        return record && record->endtime == StarGeneralRecord::kForGood;
    };
    return row.type != g_ITEM_TYPE_UNLOCK_HELPER || !std::ranges::all_of(StarGeneralConf::data(), servesForGood);
}

int64_t takeFirst(std::deque<int64_t>& queue) {
    const int64_t oid = queue.front();
    queue.pop_front();
    return oid;
}

}  // namespace

std::optional<BagItem> BagItem::of(int64_t oid) {
    const ItemRecord* record = BackpackData::checkItemByOidPos(oid);
    const ItemRow* row = record ? ItemsConf::getItemsDataByItemId(record->id) : nullptr;
    return row ? std::optional(BagItem{*record, row}) : std::nullopt;
}

bool BagItem::isUsable() const { return std::ranges::count(kUsableTypes, row->type) > 0; }

// Accessories are offered whatever is worn.
bool BagItem::isOutdone() const { return row->type != g_ITEM_TYPE_SHIPIN && !beatsWhatIsWorn(*this); }

void Offers::consider(const BagItem& item, bool treasure) {
    if (checkItemOidData_.contains(item.record.oid)) return;
    const auto queueIf = [&](bool wanted, std::deque<int64_t>& queue) {
        if (!wanted) return;
        queue.push_back(item.record.oid);
        checkItemOidData_.insert(item.record.oid);
    };
    const int level = ObjectManager::myLevel();
    switch (item.row->type) {
        case g_ITEM_TYPE_ZHUANG_BEI:
            return queueIf(suitsPlayer(*item.row) && beatsWhatIsWorn(item) && checkEquipCache(item), equipData_);
        case g_ITEM_TYPE_SHIPIN: return queueIf(level >= g_ShiPinOpen, equipData_);
        case g_ITEM_TYPE_CLOAK: return queueIf(level >= kCloakLevel && beatsWhatIsWorn(item), equipData_);
        default:
            if (item.isUsable()) return queueIf(item.row->id != kNeverOffered && isOfUse(*item.row), itemData_);
            return queueIf(treasure && TreasureMap::isMap(*item.row), itemDataEx_);
    }
}

void Offers::dropItems() {
    std::deque<int> guides = std::move(libaoData);
    *this = {};
    libaoData = std::move(guides);
}

// One piece waits for each slot; of two equals, the newer.
bool Offers::checkEquipCache(const BagItem& piece) {
    for (auto entry = equipData_.begin(); entry != equipData_.end(); ++entry) {
        const auto waiting = BagItem::of(*entry);
        if (!waiting || !shareSlot(piece, *waiting)) continue;
        if (scoreOf(piece) < scoreOf(*waiting) || piece.row->level < waiting->row->level) return false;
        equipData_.erase(entry);
        break;
    }
    return true;
}

std::optional<int64_t> Offers::takeEquipment() {
    std::erase_if(equipData_, [](int64_t oid) {
        const auto piece = BagItem::of(oid);
        return !piece || piece->isOutdone();
    });
    if (equipData_.empty()) return std::nullopt;
    const auto first = std::ranges::min_element(
        equipData_, {}, [](int64_t oid) { return std::ranges::find(sortEquipUseTb, BagItem::of(oid)->row->subType); });
    const int64_t oid = *first;
    equipData_.erase(first);
    return oid;
}

std::optional<int64_t> Offers::take() {
    const auto note = [this](Queue queue, int64_t oid) { return lastItemType_ = queue, lastItemOid_ = oid; };
    if (!itemDataEx_.empty()) return note(Queue::Maps, takeFirst(itemDataEx_));
    if (const auto oid = takeEquipment()) return note(Queue::Equipment, *oid);
    if (!itemData_.empty()) return note(Queue::Usables, takeFirst(itemData_));
    return std::nullopt;
}

bool Offers::makeWayForMap() {
    if (itemDataEx_.empty() || lastItemType_ == Queue::None || lastItemType_ == Queue::Maps) return false;
    (lastItemType_ == Queue::Equipment ? equipData_ : itemData_).push_front(lastItemOid_);
    return true;
}

void Offers::dropOutdone(const BagItem& piece) {
    std::erase_if(equipData_, [&](int64_t oid) {
        const auto waiting = BagItem::of(oid);
        return waiting && shareSlot(*waiting, piece) && !beats(*waiting, piece);
    });
}

Offers& offers() {
    static Offers instance;
    return instance;
}

std::optional<BagItem> gearWorthWearing() {
    for (const ItemRecord& record : BackpackData::getItemListByItemType(g_ITEM_TYPE_ZHUANG_BEI)) {
        const auto piece = BagItem::of(record.oid);
        if (piece && piece->row->level <= ObjectManager::myLevel() && suitsPlayer(*piece->row) &&
            beatsWhatIsWorn(*piece))
            return piece;
    }
    return std::nullopt;
}

}  // namespace vuro
