#pragma once

#include <deque>

#include "base/Signal.h"
#include "features/chat/ChatMessage.h"

namespace vuro {

// The guild and team lines since the login that name the own player.
class Mentions {
public:
    static constexpr size_t kMostKept = 50;

    struct Mention {
        ChatMessage line;
        double sendTime;  // the server's
    };

    static Mentions& getInstance();

    void checkCallMsg(const ChatMessage& line);
    const std::deque<Mention>& all() const { return mentions_; }  // the newest first
    bool isPending() const { return factionCallMsgFlag_ || teamCallMsgFlag_; }
    void markSeen();
    void Reset();

    static void setHomeChatBtnRedCircle(bool on);

    Signal<> added;
    Signal<> pendingChanged;

private:
    void addCallMsgData(const ChatMessage& line);

    std::deque<Mention> mentions_;
    bool factionCallMsgFlag_ = false, teamCallMsgFlag_ = false;
};

}  // namespace vuro
