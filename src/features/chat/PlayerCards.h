#pragma once

#include <functional>
#include <optional>
#include <string>

#include "base/Signal.h"
#include "base/Value.h"
#include "core/constants/Chat.h"

namespace vuro {

// A short profile of another player.
struct PlayerCard {
    int64_t charid = 0;
    std::string name;  // as typed: escape it
    int level = 0, body = 0, job = 0;
    int64_t degree = 0;
    int vip = 0;
    int64_t fctid = 0;
    std::string faction;  // the guild's name, as typed
    int fpos = 0, hd = 0, pm = 0;
    int online = 1;
    int fd = 0, ft = 0;  // degree and kind of friendship

    static PlayerCard from(const Value& reply);
};

namespace PlayerCards {

using Callback = std::function<void(const PlayerCard&)>;

// The card goes to the callback, or else to the screen that `kind` names (g_CHAT_PLAYER_OP_UI …). A new request takes
// the place of the one before, whose answer reaches neither its own callback nor the new one.
void C2S_PLAYER_CARD(int kind, int64_t charId, std::optional<int> listIndex = {}, Callback callback = {});
void setPlayerCard(const Value& reply);
Signal<int, const PlayerCard&>& arrived();  // a card without a callback, with its kind
void Reset();

}  // namespace PlayerCards

}  // namespace vuro
