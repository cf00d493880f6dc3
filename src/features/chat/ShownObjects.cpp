#include "features/chat/ShownObjects.h"

#include <map>

#include "base/Find.h"
#include "base/Log.h"
#include "core/constants/Items.h"
#include "core/func/KeyedRows.h"
#include "ui/page/UIManager.h"
#include "ui/tips/PieceTip.h"

namespace vuro::ShownObjects {

namespace {

using UIManager::callUIFunction;

std::map<int64_t, ItemRecord> chatShowItemDetailTb;

void showPet(Value record) {
    if (record.has("skkey") && record.has("skval")) {
        Value skills = Value::list();
        for (Value& skill : Func::parseValueByKey(record["skkey"], record["skval"])) skills.append(std::move(skill));
        record.set("skill", skills);
    }
    callUIFunction("PetInfoUI", "setData", record.set("skkey", {}).set("skval", {}));
}

void showItem(const ItemRecord& item) {
    chatShowItemDetailTb[item.oid] = item;
    for (const char* tip : {"EquipTips", "PiFengTips"}) UIManager::closeUI(tip);
    PieceTip{.oid = item.oid, .itemType = item.type, .tipsType = g_ITEM_TIPS_CHAT_SHOW_ITEM_TYPE}.show();
}

}  // namespace

void s2cObjectTips(const Value& detail) {
    const int asker = detail["SFROM"].toInt(), kind = detail["OTYPE"].toInt();
    if (asker != g_SFROM_CHAT && asker != G_SFROM_RANK) return;
    if (asker == G_SFROM_RANK) {
        for (const Value::Entry& field : detail.entries()) cclogex("key = ", field.key);
    }
    if (kind == g_OBJECTTYPE_PET) showPet(detail);
    if (const auto item = kind == g_OBJECTTYPE_ITEM ? ItemRecord::from(detail) : std::nullopt) showItem(*item);
}

const ItemRecord* getChatShowItemDetail(int64_t oid) { return findValue(chatShowItemDetailTb, oid); }

void Reset() { chatShowItemDetailTb.clear(); }

}  // namespace vuro::ShownObjects
