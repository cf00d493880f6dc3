#pragma once

#include <deque>
#include <set>

#include "config/items/ItemRecord.h"
#include "config/items/ItemsConf.h"

namespace vuro {

// A record of the bag with its row.
struct BagItem {
    ItemRecord record;
    const ItemRow* row = nullptr;

    static std::optional<BagItem> of(int64_t oid);
    bool isUsable() const;   // with a single tap
    bool isOutdone() const;  // by what is worn now
};

// What waits for the quick-use pop-up, by oid. Treasure maps come first, then what is worn, then what is used.
class Offers {
public:
    void consider(const BagItem& item, bool treasure);  // queues it when it is worth offering, but only once
    bool hasItems() const { return !itemDataEx_.empty() || !equipData_.empty() || !itemData_.empty(); }
    std::optional<int64_t> take();
    void dropItems();  // the guides stay

    bool makeWayForMap();                    // when one waits, puts the item that was taken last back
    void dropOutdone(const BagItem& piece);  // the gear that is no better than this, which is being put on
    const std::deque<int64_t>& getEquipInfo() const { return equipData_; }

    std::deque<int> libaoData;  // guides, by their index in LibaoGuideConf

private:
    enum class Queue { None, Maps, Equipment, Usables };

    bool checkEquipCache(const BagItem& piece);
    std::optional<int64_t> takeEquipment();

    std::deque<int64_t> itemDataEx_, equipData_, itemData_;
    std::set<int64_t> checkItemOidData_;
    int64_t lastItemOid_ = 0;
    Queue lastItemType_ = Queue::None;
};

Offers& offers();

std::optional<BagItem> gearWorthWearing();  // of the bag

}  // namespace vuro
