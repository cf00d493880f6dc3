#include "features/notices/ServerNotices.h"

#include "config/ServerNotesConf.h"
#include "features/chat/ChatMessage.h"
#include "features/friends/PrivateChats.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

enum SystemType { kFloating = 0, kBottomBar = 1, kChatOnly = 2, kDecorated = 4, kLeftColumn = 6 };
enum GlobalType { kGlobalMarquee = 1, kGlobalChatOnly = 2, kGlobalDecorated = 3 };

constexpr int kNoType = -1;

TipsLayer& layer() { return TipsLayer::Instance(); }

}  // namespace

void onNumberedNotice(const NetMessage& message) {
    if (const auto id = message.msg["id"].maybeInt64()) layer().showNoticeMsg(ServerNotesConf::noticeText(*id));
}

void showSystemMsg(const NetMessage& message) {
    if (!message.msg.has("data")) return;
    const std::string text = message.msg["data"].toText();
    switch (message.msg["type"].toInt(kNoType)) {
        case kFloating: return layer().showNoticeMsg(text);
        case kBottomBar: layer().showMoveingNoticeMsg(text, message.msg["1"].maybeInt()); break;
        case kDecorated: layer().showMoveingLeftEffectGlobalNoticeMsg(text); break;
        case kChatOnly: break;
        default: return;
    }
    TipsLayer::echo(ChatEcho::kSystem, text);
}

void showSysMsgPersonal(const NetMessage& message) {
    if (!message.msg.has("data")) return;
    const std::string text = message.msg["data"].toText();
    switch (message.msg["type"].toInt(kNoType)) {
        case kFloating: return layer().showNoticeMsg(text, {.allowDuplicate = true});
        case kLeftColumn: return layer().showNoticeMsg_1(text, {.allowDuplicate = true});
        case kBottomBar: layer().showMoveingNoticeMsg(text); break;
        case kChatOnly: break;
        default: return;
    }
    TipsLayer::echo(ChatEcho::kPersonal, text);
}

void s2cGlobalNotice(const NetMessage& message) {
    if (!message.msg.has("tiptype") || !message.msg.has("text")) return;
    const std::string text = message.msg["text"].toText();
    switch (message.msg["showtype"].toInt(kNoType)) {
        case kGlobalMarquee: return layer().showMoveingLeftGlobalNoticeMsg(text);
        case kGlobalChatOnly: return TipsLayer::echo(ChatEcho::kSystem, text);
        case kGlobalDecorated: return layer().showMoveingLeftEffectGlobalNoticeMsg(text);
        default: return layer().showMoveingNoticeMsg(text);
    }
}

void s2cGMFriendMsg(const NetMessage& message) {
    if (!message.msg.has("1")) return;
    const ChatSender system{.id = PrivateChats::systemId, .name = "系统", .job = 1};
    PrivateChats::addPrivateMsgData(
        {.type = std::string(friendChatChannel), .msg = message.msg["1"].toText(), .info = system}, system.id);
}

}  // namespace vuro
