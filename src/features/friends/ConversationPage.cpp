#include "features/friends/ConversationPage.h"

#include "base/Text.h"
#include "core/func/Strings.h"
#include "features/chat/ChatLines.h"
#include "features/chat/cells/ChatList.h"
#include "features/chat/input/ChatComposer.h"
#include "features/chat/input/MessageBuilder.h"
#include "features/friends/SocialTabs.h"
#include "features/voice/Recording.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

FriendData& friends() { return FriendData::getInstance(); }

std::string describe(const FriendRecord& person) {
    if (person.charid == PrivateChats::systemId) return "系统消息";
    const FriendRecord* known = friends().getFriendDataByCharId(person.charid);
    const std::string standing = person.level > 0 ? levelAndJob(person.level, person.job, person.pm) + "  " : "";
    return valueToString(standing, known ? known->relation() : "陌生人");
}

}  // namespace

ConversationPage::ConversationPage(std::string className, std::string textWhenEmpty)
    : BasePage(std::move(className)), textWhenEmpty_(std::move(textWhenEmpty)) {
    setLayout("Conversations");
    setStackPage();
    button("sendBtn", [this] { send(); });
    button("faceBtn", [this] { composer_->openFacePanel(); });
    button("btnPartner",
           [this] { PlayerCards::C2S_PLAYER_CARD(g_FRIEND_PLAYER_OP_UI, curPrivateChatId_.value_or(0)); });
}

void ConversationPage::AfterCreate() {
    SocialTabs::attach(*this);
    list_ = EntryList::fill(get("people"), textWhenEmpty_);
    lines_ = ChatList::fill(get("lines"));
    composer_ = ChatComposer::fill(get("composer"));
    composer_->onEnter = [this] { send(); };
    get("yuYinBtn").onTouch([this](Widget& voiceButton, TouchPhase phase) { onVoiceTouch(voiceButton, phase); });
    watch(friends().changed, [this] { updateData(); });
    watch(PrivateChats::changed(), [this](int64_t partner) {
        if (partner == curPrivateChatId_) drawLines();
        updateData();
    });
    choose(std::exchange(curPrivateChatId_, std::nullopt));
}

void ConversationPage::BeforeClose() {
    if (std::exchange(recording_, false)) SoundRecMng::endRecordSound(true);
    if (!composer_) return;
    keepDraft();
    composer_->closeFacePanel();
    friends().curPrivateChatId.reset();
}

void ConversationPage::setPrivateChatByCharid(int64_t charId) {
    if (IsShow()) return choose(charId);
    curPrivateChatId_ = charId;
    Show();
}

PrivateChats::Conversation* ConversationPage::conversation() const {
    return curPrivateChatId_ ? PrivateChats::find(*curPrivateChatId_) : nullptr;
}

void ConversationPage::keepDraft() {
    if (conversation()) conversation()->draft = composer_->sendMsg();
}

void ConversationPage::choose(std::optional<int64_t> charId) {
    keepDraft();
    if (const FriendRecord* known = friends().getFriendDataByCharId(charId.value_or(0))) PrivateChats::with(*known);
    friends().curPrivateChatId = curPrivateChatId_ = charId && PrivateChats::find(*charId) ? charId : std::nullopt;
    if (conversation()) {
        composer_->setInputPanel(conversation()->draft);
        PrivateChats::markRead(*curPrivateChatId_);
    }
    drawLines();
    updateData();
}

ListEntry ConversationPage::entryOf(const FriendRecord& person) {
    const int64_t id = person.charid;
    const PrivateChats::Conversation* talk = PrivateChats::find(id);
    const bool offline = friends().checkIsFriend(id) && !friends().checkFriendOnLneByCharid(id);
    return {.job = person.job,
            .hd = person.hd,
            .icon = id == PrivateChats::systemId ? "social/system.png" : "",
            .title = person.name,
            .detail = describe(person),
            .note = talk && talk->unread > 0 ? valueToString(talk->unread, "条")
                    : offline                ? "离线"
                                             : "",
            .dimmed = offline,
            .selected = id == curPrivateChatId_,
            .dotted = friends().privateTipsData.contains(id),
            .onTap = [this, id] { choose(id); }};
}

void ConversationPage::updateData() {
    list_->show(entries());
    setText("txtSummary", summary());
    const PrivateChats::Conversation* talk = conversation();
    const bool withPlayer = talk && talk->partner.charid != PrivateChats::systemId;
    setText("txtPartner", talk ? talk->partner.name : "私聊");
    get("txtChoose").setVisible(!talk);
    get("btnPartner").setVisible(withPlayer);
    get("inputRow").setVisible(withPlayer);
}

void ConversationPage::drawLines() {
    lines_->setLines(conversation() ? conversation()->lines : std::deque<ChatMessage>());
    lines_->jumpToBottom();
}

void ConversationPage::send() {
    const std::string typed = composer_->sendMsg();
    if (trim(typed).empty() || !conversation()) return;
    const int64_t partner = *curPrivateChatId_;
    if (Func::getGBKCharNumber(typed) > ChatLines::maxInputCount) return tell("输入内容不得超过50个汉字");
    if (friends().checkIsFriend(partner) && !friends().checkFriendOnLneByCharid(partner)) return tell("对方不在线");

    const BuiltMessage built = MessageBuilder::buildChatShowSameItem(typed);
    NetSend(C2S_SAY, built.request(friendChatChannel).set("id", partner), kEachTapCounts);
    SentHistory::addHistoryMsg({typed, built.msg});
    composer_->clear();
}

void ConversationPage::onVoiceTouch(Widget& voiceButton, TouchPhase phase) {
    if (phase == TouchPhase::Began) {
        recording_ =
            conversation() && SoundRecMng::startSoundRecord(Value(friendChatChannel).toInt(), *curPrivateChatId_);
    } else if (phase == TouchPhase::Moved) {
        if (recording_) SoundRecMng::recordCheckTouchMoved(voiceButton);
    } else if (std::exchange(recording_, false)) {
        SoundRecMng::endRecordSound(phase == TouchPhase::Cancelled);
    }
}

void ConversationPage::showSampleChat() {
    friends().initCsData();
    for (const auto& [charId, text] :
         {std::pair(7, "少侠留步"), {4, "明日再战"}, {2, "在吗？#13"}, {2, "一起去昆仑山降妖吧"}}) {
        const FriendRecord& sender = friends().listData.at(charId);
        PrivateChats::with(sender).lines.push_back(
            {.type = std::string(friendChatChannel),
             .msg = text,
             .info = ChatSender{.id = charId, .name = sender.name, .job = sender.job}});
        friends().privateTipsData.insert(charId);
    }
    setPrivateChatByCharid(2);
}

}  // namespace vuro
