#include "features/friends/FriendsAdd.h"

#include "features/friends/SocialTabs.h"
#include "model/player/OwnPlayer.h"
#include "model/social/FriendData.h"
#include "ui/notice/Tell.h"
#include "ui/page/WidgetHelpers.h"

namespace vuro {

namespace {

void reject(int64_t charId) {
    FriendData::c2s_rejectFriend(charId);
    FriendData::getInstance().removeMsgDataByCharid(charId);
}

}  // namespace

FriendsAdd::FriendsAdd() : Page("FriendsAdd") {
    setStackPage();
    button("btnAsk", [this] { askByNumber(); });
}

void FriendsAdd::showSample() {
    FriendData::getInstance().initCsData();
    Show();
}

void FriendsAdd::AfterCreate() {
    SocialTabs::attach(*this);
    setText("txtOwnNumber", valueToString("我的编号：", OwnPlayer::getInstance().charId()));
    list_ = EntryList::fill(get("invitations"), "暂时没有好友申请");
    watch(FriendData::getInstance().changed, [this] { upDateAddFriend(); });
    upDateAddFriend();
}

// An accepted invitation goes when the friend comes.
void FriendsAdd::upDateAddFriend() {
    std::vector<ListEntry> entries;
    for (const auto& [charId, asker] : FriendData::getInstance().msgData) {
        entries.push_back({.job = asker.job,
                           .hd = asker.hd,
                           .title = asker.name,
                           .detail = levelAndJob(asker.level, asker.job, asker.pm) + "  " + asker.faction,
                           .note = "想与你结为好友",
                           .actions = {{"btnAccept", "同意", std::bind_front(FriendData::c2s_addFriend, charId)},
                                       {"btnReject", "拒绝", std::bind_front(reject, charId)}}});
    }
    list_->show(std::move(entries));
}

void FriendsAdd::askByNumber() {
    const int64_t charId = Value(GetWidgetText(bg(), "editNumber")).toInt64();
    if (charId <= 0) return tell("请输入对方的编号");
    FriendData::c2s_addFriend(charId);
}

}  // namespace vuro
