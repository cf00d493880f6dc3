#include "features/chat/Mentions.h"

#include "core/func/ChatLink.h"
#include "core/state/ServerClock.h"
#include "features/home/Home.h"
#include "model/player/OwnPlayer.h"
#include "ui/kit/RedCircle.h"
#include "ui/page/UIManager.h"

namespace vuro {

Mentions& Mentions::getInstance() {
    static Mentions instance;
    return instance;
}

void Mentions::checkCallMsg(const ChatMessage& line) {
    const OwnPlayer& own = OwnPlayer::getInstance();
    if (line.msg.empty() || !line.info || line.info->id == own.charId() || own.name().empty()) return;
    const bool inGuild = line.type == factionChannel;
    if ((inGuild || line.type == teamChatChannel) && line.msg.find(mentionMark(own.name())) != std::string::npos) {
        (inGuild ? factionCallMsgFlag_ : teamCallMsgFlag_) = true;
        addCallMsgData(line);
        pendingChanged();
    }
    if (isPending() && !UIManager::isShow("ChatPanel")) setHomeChatBtnRedCircle(true);
}

void Mentions::addCallMsgData(const ChatMessage& line) {
    mentions_.push_front({line, serverClock().now()});
    if (mentions_.size() > kMostKept) mentions_.pop_back();
    added();
}

void Mentions::markSeen() {
    factionCallMsgFlag_ = teamCallMsgFlag_ = false;
    pendingChanged();
}

void Mentions::Reset() {
    mentions_.clear();
    markSeen();
    setHomeChatBtnRedCircle(false);
}

void Mentions::setHomeChatBtnRedCircle(bool on) {
    Func::SetRedCircle(Home::getChild("PanelChat__clippingChatPanel__chatPanel__btnChat"), on);
}

}  // namespace vuro
