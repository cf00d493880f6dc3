// The styles of speech bubble that a role owns, and the one that he uses.

#include "config/items/ItemsConf.h"
#include "config/rewards/ChatQiPaoConf.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/chat/Parts.h"
#include "server/features/items/Items.h"
#include "server/features/rewards/Cards.h"

namespace vuro::server {

namespace {

constexpr int kPlainBubble = 1, kCardBubble = 2;
constexpr int64_t kForGood = -1;
constexpr int kSampleLevel = 40, kSampleItem = 25002;

struct Bubbles {
    int current = kPlainBubble;
    std::map<int, int64_t> ends{{kPlainBubble, kForGood}};  // by type
    SAVED_AS("chatBubbles", current, ends)
};

int64_t endOf(const Role& role, int type) {
    if (type == kCardBubble) return cardsEnd(role);
    return valueAt(role.state<Bubbles>().ends, type);
}

bool owns(const Role& role, int type) {
    const int64_t end = endOf(role, type);
    return end == kForGood || end > wallSeconds();
}

void sendBubbles(const Player& player) {
    Value ends = Value::table();
    for (const ChatQiPaoConf::Row& row : ChatQiPaoConf::getDataTb()) {
        if (owns(player.role, row.sType)) ends.set(std::to_string(row.sType), endOf(player.role, row.sType));
    }
    player.script("L_S2C_M_8_1", Value::table({{"1", chatBubbleOf(player.role)}, {"2", ends}}));
}

void onChoose(Player& player, const Value& request) {
    const int type = request["type"].toInt();
    if (!owns(player.role, type)) return player.notice("请先进行解锁才可以使用");
    player.role.state<Bubbles>().current = type;
    sendBubbles(player);
}

void unlockBubble(Player& player, const ChatQiPaoConf::Unlock& unlock, int count) {
    grantChatBubble(player, unlock.bubble->sType,
                    unlock.days ? std::optional(*unlock.days * kDay * count) : std::nullopt);
}

void onUnlock(Player& player, const Value& request) {
    const ItemRecord* item = itemOf(player.role, request["item_oid"].toInt64());
    const auto unlock = item ? ChatQiPaoConf::unlockOf(item->id) : std::nullopt;
    if (!unlock) return player.notice("请选择需要使用的道具");
    if (refuse(player, objectionToBubble(player.role, item->id))) return;
    if (takeItem(player, item->oid)) unlockBubble(player, *unlock, 1);
}

bool useFromBag(Player& player, const ItemUse& use) {
    const auto unlock = ChatQiPaoConf::unlockOf(use.row.id);
    if (refuse(player, objectionToBubble(player.role, use.row.id))) return false;
    if (!unlock->days && use.count > 1) return player.notice("一次只能使用一个"), false;
    unlockBubble(player, *unlock, use.count);
    return true;
}

void handSample(Role& role) {
    if (role.level < kSampleLevel) return;
    Belongings& own = role.state<Belongings>();
    const ItemRow& row = *ItemsConf::getItemsDataByItemId(kSampleItem);
    own.receive(own.make(role, row, row.quality));
}

}  // namespace

int chatBubbleOf(const Role& role) {
    const int current = role.state<Bubbles>().current;
    return owns(role, current) ? current : kPlainBubble;
}

std::string objectionToBubble(const Role& role, int itemId) {
    const auto unlock = ChatQiPaoConf::unlockOf(itemId);
    return unlock && endOf(role, unlock->bubble->sType) == kForGood ? "你已永久拥有该聊天气泡" : "";
}

void grantChatBubble(Player& player, int type, std::optional<int64_t> seconds) {
    enum UnlockType { kLasting = 1, kExtended, kNew };
    const int64_t end = endOf(player.role, type);
    if (end == kForGood) return;
    const bool owned = owns(player.role, type);
    const int64_t from = owned ? end : wallSeconds();
    player.role.state<Bubbles>().ends[type] = seconds ? from + *seconds : kForGood;
    const UnlockType how = !seconds ? kLasting : owned ? kExtended : kNew;
    player.script("L_S2C_M_8_2", Value::table({{"type", type}, {"unlock_type", how}}));
    sendBubbles(player);
}

void registerChatBubbles(Server& server) {
    server.onScript("L_C2S_M_65", [](Player& player, const Value&) { sendBubbles(player); });
    server.onScript("L_C2S_M_64", onChoose);
    server.onScript("L_C2S_M_63", onUnlock);
    onItemUse(
        server, [](const ItemRow& row) { return ChatQiPaoConf::unlockOf(row.id).has_value(); }, useFromBag);
    server.roleCreated.connect(handSample);
}

}  // namespace vuro::server
