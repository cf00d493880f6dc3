#include "features/chat/PlayerCards.h"

#include "network/NetSend.h"
#include "ui/page/UIManager.h"

namespace vuro {

PlayerCard PlayerCard::from(const Value& reply) {
    return {.charid = reply["cid"].toInt64(),
            .name = reply["name"].toText(),
            .level = reply["level"].toInt(),
            .body = reply["body"].toInt(),
            .job = reply["job"].toInt(),
            .degree = reply["degree"].toInt64(),
            .vip = reply["vip"].toInt(),
            .fctid = reply["fctid"].toInt64(),
            .faction = reply["fct"].toText(),
            .fpos = reply["fpos"].toInt(),
            .hd = reply["hd"].toInt(),
            .pm = reply["pm"].toInt(),
            .fd = reply["fdegree"].toInt(),
            .ft = reply["ftype"].toInt()};
}

Value PlayerCard::toValue() const {
    Value card = Value::table({{"charid", charid}, {"name", name}, {"level", level}, {"body", body}, {"job", job}});
    card.set("degree", degree).set("vip", vip).set("fctid", fctid).set("faction", faction).set("fpos", fpos);
    return card.set("hd", hd).set("pm", pm).set("online", online).set("fd", fd).set("ft", ft);
}

namespace PlayerCards {

namespace {

using UIManager::callUIFunction;

struct Request {
    int64_t charId = 0;
    std::optional<int> playerOpIndex;
    Callback playerOpCallFun;
};
Request pending;

}  // namespace

void C2S_PLAYER_CARD(int kind, int64_t charId, std::optional<int> listIndex, Callback callback) {
    pending = {charId, listIndex, std::move(callback)};
    NetSend(vuro::C2S_PLAYER_CARD, Value::table({{"ui", kind}, {"cid", charId}}));
}

void setPlayerCard(const Value& reply) {
    const PlayerCard card = PlayerCard::from(reply);
    if (card.charid <= 0) return;
    const Request request = card.charid == pending.charId ? std::exchange(pending, {}) : Request();
    if (request.playerOpCallFun) return request.playerOpCallFun(card);

    const int kind = reply["ui"].toInt();
    if (kind == g_CHAT_PLAYER_OP_UI || kind == g_FRIEND_PLAYER_OP_UI) {
        callUIFunction("FriendsOpPanel", "setFriendData", card.toValue(), request.playerOpIndex);
        callUIFunction("FriendsOpPanel", "Show");
    } else if (kind == g_PRIVATE_CHAT_UI || kind == g_KUAFU_UI) {
        callUIFunction("FriendsContact", "Show");
        callUIFunction("FriendsContact", "addListData", Value::list({card.toValue()}));
        callUIFunction("FriendsContact", "setPrivateChatByCharid", card.charid);
    }
}

void Reset() { pending = {}; }

}  // namespace PlayerCards

}  // namespace vuro
