#include "features/chat/windows/ChatPanel.h"

#include "core/constants/Screen.h"
#include "engine/widget/Button.h"
#include "features/chat/ChatLines.h"
#include "features/chat/Mentions.h"
#include "features/chat/cells/SampleLines.h"
#include "features/chat/input/Sending.h"
#include "features/chat/input/TesterCommands.h"
#include "features/chat/windows/CallPlayerUI.h"
#include "features/voice/Recording.h"
#include "ui/kit/Placement.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

constexpr Node::Tag kReloadTag = 1;
constexpr float kPeek = 100;  // of new lines, after a pull past the top

std::string& curChannel() { return ChatLines::getInstance().curChannel; }
bool allowsMentions(std::string_view channel) { return channel == factionChannel || channel == teamChatChannel; }

}  // namespace

ChatPanel::ChatPanel() : Page("ChatPanel") {
    setOverlay();
    setReopenedAfterFight();
    for (const ChatChannel& channel : chatChannels()) {
        if (!channel.tab.empty()) button(std::string(channel.tab), [this, &channel] { pressTab(channel.id); });
    }
    button("sendBtn", [this] { send(); });
    button("faceBtn", [this] { composer_->openFacePanel(); });
    button("callBtn", [] {
        const bool inGuild = curChannel() == factionChannel;
        CallPlayerUI::getInstance().showUIByType(inGuild ? CallPlayerUI::factionType : CallPlayerUI::teamType);
    });
    button("stBtn", [this] { isLock_ ? setLocked(false) : lock(); });
    button("lockTipsPanel", [this] {
        setLockTipsPanelVisible(false);
        initShowCurChannelMsg();
    });
    button("callTipsImg", [] {
        Mentions::getInstance().markSeen();
        UIManager::showUI("CallMsgUI");
    });
    button("callCloseBtn", [] { Mentions::getInstance().markSeen(); });
    button("hideBtn", [this] { slideAway(); });
}

void ChatPanel::AfterCreate() {
    RemoveMask();
    resetPosition();
    get("yuYinBtn").onTouch([this](Widget& voiceButton, TouchPhase phase) { onVoiceTouch(voiceButton, phase); });
    composer_ = ChatComposer::fill(get("Panel_25"));
    composer_->setInputPanel(chatTxt_);
    composer_->onEnter = [this] { send(); };

    chatView_ = ChatList::fill(get("chatMsgPanel"));
    chatView_->onHeadHeld = [this](const ChatSender& sender) {
        if (allowsMentions(curChannel())) setCallPlayerInput(sender.name);
        return allowsMentions(curChannel());
    };
    chatView_->onMoved([this](float way, float beyond) { onMoved(way, beyond); });

    const ChatChannel* channel = findChatChannel(curChannel());
    changeChannel(channel ? *channel : chatChannels().front());
    setCallTipsPanelVisible();
    Mentions::setHomeChatBtnRedCircle(false);
    watch(ChatLines::getInstance().stored, [this](const ChatMessage& line) { onLine(line); });
    watch(Mentions::getInstance().pendingChanged, [this] { setCallTipsPanelVisible(); });
}

void ChatPanel::BeforeClose() {
    if (std::exchange(recording_, false)) SoundRecMng::endRecordSound(true);
    if (!composer_) return;
    composer_->closeFacePanel();
    chatTxt_ = composer_->sendMsg();
}

void ChatPanel::showSample() {
    for (const ChatMessage& line : sampleChatLines(curChannel())) ChatLines::getInstance().addMsgData(line);
    Show();
}

void ChatPanel::resetPosition() { Func::setWindowPosBySafeArea(bg(), g_UIPOSTYPE_BOTTOMLEFT, true); }

void ChatPanel::slideAway() {
    get("Panel_17").runAction(act::sequence({act::moveBy(0.2, {-570, 0}), act::call([this] { Close(); })}));
}

void ChatPanel::pressTab(std::string_view id) {
    const ChatChannel* channel = findChatChannel(id);
    if (channel && !channel->tab.empty() && id != curChannel() && Sending::mayEnter(id)) changeChannel(*channel);
}

void ChatPanel::changeChannel(const ChatChannel& channel) {
    curChannel() = channel.id;
    for (const ChatChannel& other : chatChannels()) {
        if (!other.tab.empty()) get<Button>(other.tab).setSelected(other.id == channel.id);
    }
    get("Panel_12").setVisible(channel.input);
    get("Panel_28").setVisible(!channel.input);
    get("yuYinBtn").setVisible(channel.voice);
    get("callBtn").setEnabled(allowsMentions(channel.id));
    if (!channel.input) composer_->closeFacePanel();
    composer_->setCallPlayerInput("");
    setLocked(false);
    setLockTipsPanelVisible(false);
    initShowCurChannelMsg();
}

void ChatPanel::setChannelByType(std::string_view channel) {
    if (IsShow()) return pressTab(channel);
    curChannel() = channel;
    Show();
}

void ChatPanel::initShowCurChannelMsg() {
    chatView_->stopActionsByTag(kReloadTag);
    chatView_->setLines(ChatLines::getInstance().history(curChannel()));
}

// The list is laid out once a frame, however many lines have come.
void ChatPanel::onLine(const ChatMessage& line) {
    if (line.type != curChannel() && curChannel() != allChannel) return;
    if (isLock_) {
        ++lockTipsCnt_;
        setLockTipsPanelVisible(true);
    } else if (!chatView_->hasActionWithTag(kReloadTag)) {
        chatView_->after(
            0, [this] { initShowCurChannelMsg(); }, kReloadTag);
    }
}

void ChatPanel::onMoved(float way, float beyond) {
    if (way > 0) return lock();
    if (beyond <= 0) return;
    setLocked(false);
    setLockTipsPanelVisible(false);
    const float before = chatView_->innerSize().height;
    initShowCurChannelMsg();
    if (chatView_->innerSize().height > before + kPeek)
        chatView_->setContentOffset({0, std::min(chatView_->height() - before - kPeek, 0.f)});
}

void ChatPanel::lock() {
    setLocked(true);
    setLockTipsPanelVisible(true);
}

void ChatPanel::setLocked(bool locked) {
    isLock_ = locked;
    get<Button>("stBtn").setImage(locked ? "godui/chat/ban7.png" : "godui/chat/ban8.png");
}

void ChatPanel::setLockTipsPanelVisible(bool shown) {
    if (!shown) lockTipsCnt_ = 0;
    get("lockTipsPanel").setVisible(shown);
    setText("tipsCntLabel", lockTipsCnt_ > 0 ? valueToString(lockTipsCnt_, "条未读消息") : "返回最新消息");
}

void ChatPanel::setCallTipsPanelVisible() { get("callTipsPanel").setVisible(Mentions::getInstance().isPending()); }

void ChatPanel::setCallPlayerInput(std::string_view name) {
    if (!name.empty() && (IsShow() || Show())) composer_->setCallPlayerInput(name);
}

void ChatPanel::callMsgDingWei(const ChatMessage& line) {
    setChannelByType(line.type);
    if (!IsShow()) return;
    // A locked list may not have got as far as the line.
    const auto& history = ChatLines::getInstance().history(curChannel());
    if (std::ranges::count(history, line.msgIdx, &ChatMessage::msgIdx) > 0) initShowCurChannelMsg();
    if (!line.msgIdx || !chatView_->scrollTo(*line.msgIdx))
        return tell("这条信息已经淹没在聊天的海洋里了，暂时无法定位");
    lock();  // or the next line would take it out of sight
}

void ChatPanel::callMsgHuiFu(const ChatMessage& line) {
    setChannelByType(line.type);
    if (!IsShow() || !line.info || curChannel() != line.type) return;
    setCallPlayerInput(line.info->name);
    composer_->openKeyboard();
}

void ChatPanel::send() {
    const std::string text = composer_->sendMsg();
    if (testerLocalCmd(text) || testerLocalCmd2(text)) return;
    if (Sending::say(curChannel(), text, composer_->callPlayerMsg())) composer_->clear();
}

void ChatPanel::onVoiceTouch(Widget& voiceButton, TouchPhase phase) {
    if (phase == TouchPhase::Began) {
        recording_ = Sending::mayRecord(curChannel());
        if (recording_) SoundRecMng::startSoundRecord(Value(curChannel()).toInt());
    } else if (phase == TouchPhase::Moved) {
        if (recording_) SoundRecMng::recordCheckTouchMoved(voiceButton);
    } else if (std::exchange(recording_, false)) {
        SoundRecMng::endRecordSound(phase == TouchPhase::Cancelled);
    }
}

}  // namespace vuro
