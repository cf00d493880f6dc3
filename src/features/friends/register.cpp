#include "core/Features.h"
#include "core/func/RichEscape.h"
#include "features/chat/ChatLines.h"
#include "features/chat/input/SentHistory.h"
#include "features/friends/FriendsAdd.h"
#include "features/friends/FriendsContact.h"
#include "features/friends/FriendsList.h"
#include "features/friends/FriendsOpPanel.h"
#include "model/player/OwnPlayer.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

using UIManager::callShownUIFunction;

FriendData& friends() { return FriendData::getInstance(); }

void onCard(int kind, const PlayerCard& card) {
    if (kind == g_PRIVATE_CHAT_UI || kind == g_KUAFU_UI) return PrivateChats::open(card);
    if (kind != g_CHAT_PLAYER_OP_UI && kind != g_FRIEND_PLAYER_OP_UI) return;
    FriendsOpPanel::getInstance().setFriendData(card);
    FriendsOpPanel::getInstance().Show();
}

void connectModel() {
    friends().flagChanged.connect(Func::checkSocialityUIRedCircle);
    friends().recordsCame.connect(PrivateChats::addListData);
    friends().accountSwitched.connect(PrivateChats::clear);
    OwnPlayer::getInstance().enteredWorld.connect(PrivateChats::remindOfUnread);
    friends().cameOnline.connect([](const FriendRecord& record) {
        TipsLayer::Instance().showNoticeMsg("你的好友" + escapeRichText(record.name) + "已经上线",
                                            {.allowDuplicate = true});
    });
    friends().changed.connect([] { callShownUIFunction("KJ_LiuYanBanUI", "setFriendLabel"); });
    friends().groupsChanged.connect([] { callShownUIFunction("FriendsGroupEditUI", "updateGroupListData"); });
}

void connectChat() {
    PlayerCards::arrived().connect(onCard);
    SentHistory::privateChatWiped().connect(PrivateChats::wipe);
    ChatLines::getInstance().stored.connect([](const ChatMessage& line) {
        if (line.type == friendChatChannel) PrivateChats::addPrivateMsgData(line);
    });
}

}  // namespace

void registerFriends(Features& features) {
    connectModel();
    connectChat();
    features.window<FriendsList>("FriendsList");
    features.window<FriendsContact>("FriendsContact");
    features.window<FriendsAdd>("FriendsAdd");
    features.window<FriendsOpPanel>("FriendsOpPanel");
    features.alias("SocialityUI", "FriendsList");
    features.alias("FriendUI", "FriendsList");

    features.script("s2c_addFriend", [](const Value& entries) { friends().s2c_addFriend(entries); });
    features.script("s2c_delFriend", [](const Value& entry) { friends().s2c_delFriend(entry); });
    features.script("s2c_inviteFriend", [](const Value& entries) { friends().s2c_inviteFriend(entries); });
    features.script("S120", [](const Value& names) { friends().S120(names); });
    features.reset(ResetStage::Models, [] { friends().Reset(); });
}

}  // namespace vuro
