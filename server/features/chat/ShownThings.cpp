// The items and pets that players have shown in chat. Nobody gets to see any other.

#include <deque>

#include "config/items/ItemsConf.h"
#include "core/constants/Chat.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/Pets.h"
#include "server/features/baby/Baby.h"
#include "server/features/chat/Parts.h"
#include "server/features/items/Items.h"

namespace vuro::server {

namespace {

constexpr size_t kMostShown = 2000;

struct Showcase {
    struct Entry {
        int64_t oid = 0, owner = 0;
        SAVED_FIELDS(oid, owner)
        bool operator==(const Entry&) const = default;
    };
    std::deque<Entry> entries;  // the newest first
    SAVED_AS("shownThings", entries)

    void add(Entry entry) {
        std::erase(entries, entry);
        entries.push_front(entry);
        if (entries.size() > kMostShown) entries.pop_back();
    }
};

const ItemRecord* ownedItem(const Role& role, int64_t oid) { return findValue(role.state<Belongings>().items, oid); }

std::optional<ChatShowRecord> trueRecord(const Role& role, ChatShowRecord record) {
    if (const ItemRecord* item = record.funcType == g_CHAT_ITEM_TIPS ? ownedItem(role, record.oid) : nullptr) {
        const ItemRow* row = ItemsConf::getItemsDataByItemId(item->id);
        if (!row) return std::nullopt;
        record.name = row->name;
        if (row->type == g_ITEM_TYPE_ZHUANG_BEI) record.quality = item->quality;
    } else if (const Pet* pet = record.funcType == g_CHAT_PET_TIPS ? findPet(role, record.oid) : nullptr) {
        record.name = pet->name();
    } else if (const Baby* baby = record.funcType == g_CHAT_BABY_TIPS ? babyOf(role) : nullptr;
               baby && record.oid == role.oid()) {
        record.name = baby->name;
    } else {
        return std::nullopt;
    }
    return record;
}

void onObjectTips(Player& viewer, const Value& request) {
    const int64_t oid = request["oid"].toInt64();
    const auto* entry = findEntry(viewer.server.state<Showcase>().entries, oid, &Showcase::Entry::oid);
    const Role* owner = entry ? viewer.server.accounts.findRole(entry->owner) : nullptr;
    const ItemRecord* item = owner ? ownedItem(*owner, oid) : nullptr;
    const Pet* pet = owner ? findPet(*owner, oid) : nullptr;
    if (!item && !pet) return viewer.notice("展示的物品已经不存在了");
    Value detail = item ? wireRecord(*item) : petRecord(*owner, *pet);
    detail.set("SFROM", g_SFROM_CHAT).set("OTYPE", item ? g_OBJECTTYPE_ITEM : g_OBJECTTYPE_PET);
    viewer.send(S2C_OBJECT_TIPS, detail);
}

}  // namespace

std::optional<ChatShowRecord> putOnShow(Player& speaker, const ChatShowRecord& claimed) {
    const auto record = trueRecord(speaker.role, claimed);
    if (record) speaker.server.state<Showcase>().add({record->oid, speaker.role.charid});
    return record;
}

void registerShownThings(Server& server) { server.onFrame(C2S_GET_OBJECT_TIPS, onObjectTips); }

}  // namespace vuro::server
