#pragma once

#include "features/chat/cells/ChatList.h"
#include "features/chat/input/ChatComposer.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The chat window: one channel's lines, the newest at the top, and the line that the player writes.
class ChatPanel final : public Page<ChatPanel> {
public:
    ChatPanel();

    // These open the window when it is closed.
    void setChannelByType(std::string_view channel);
    void setCallPlayerInput(std::string_view name);
    void callMsgDingWei(const ChatMessage& line);  // scrolls to it
    void callMsgHuiFu(const ChatMessage& line);    // starts an answer

    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override;
    void Reset() override { chatTxt_.clear(); }

    void resetPosition();
    void pressTab(std::string_view channel);
    void changeChannel(const ChatChannel& channel);
    void initShowCurChannelMsg();
    void onLine(const ChatMessage& line);
    void onMoved(float way, float beyond);
    void lock();
    void setLocked(bool locked);
    void setLockTipsPanelVisible(bool shown);
    void setCallTipsPanelVisible();
    void send();
    void onVoiceTouch(Widget& voiceButton, TouchPhase phase);
    void slideAway();

    Weak<ChatComposer> composer_;
    Weak<ChatList> chatView_;
    std::string chatTxt_;  // what was being written when the window closed
    bool isLock_ = false, recording_ = false;
    int lockTipsCnt_ = 0;
};

}  // namespace vuro
