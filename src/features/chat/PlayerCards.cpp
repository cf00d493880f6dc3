#include "features/chat/PlayerCards.h"

#include <utility>

#include "network/NetSend.h"
#include "network/Protocol.h"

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

namespace PlayerCards {

namespace {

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
    arrived()(reply["ui"].toInt(), card);
}

Signal<int, const PlayerCard&>& arrived() {
    static Signal<int, const PlayerCard&> signal;
    return signal;
}

void Reset() { pending = {}; }

}  // namespace PlayerCards

}  // namespace vuro
