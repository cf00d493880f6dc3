#include "features/team/TeamFriendsInviteUI.h"

#include "core/func/RichEscape.h"
#include "features/team/TeamBoard.h"
#include "model/social/FriendData.h"
#include "ui/tips/tips.h"
#include "world/registry/ObjectMng.h"

namespace vuro {

namespace {

constexpr int kSecondsToAnswer = 30;

std::vector<FriendRecord> candidates() {
    const FriendData& friends = FriendData::getInstance();
    std::vector<FriendRecord> people;
    for (const auto& [charId, record] : friends.listData) {
        if (record.online == FriendData::isOnLine) people.push_back(record);
    }
    for (const Ref<BaseObject>& object : ObjectMng::allObjects()) {
        if (object->mObjType != OBJECT_HUMAN || object->isOwnPlayer() || friends.checkIsFriend(object->mCharId))
            continue;
        people.push_back(
            {.name = object->mShowName, .job = object->mJob, .charid = object->mCharId, .level = object->mLevel});
    }
    std::erase_if(people, [](const FriendRecord& one) { return Team::getInstance().getTeamInfoByCharId(one.charid); });
    return people;
}

}  // namespace

void TeamFriendsInviteUI::showInviteDialog(const Value& invitation) {
    const int64_t inviter = invitation["char_id"].toInt64();
    if (inviter <= 0) return;
    const TeamTarget target{invitation["type"].toInt(), invitation["subtype"].toInt()};
    const std::string purpose = target.name() == TeamTarget().name() ? "" : valueToString("（", target.name(), "）");
    tips::ask({.text = escapeRichText(invitation["name"].toText()) + "邀请你加入队伍" + purpose + "，是否同意？",
               .onSure = std::bind_front(TeamRequests::answerInvitation, inviter, true),
               .sureText = "同意",
               .onCancel = std::bind_front(TeamRequests::answerInvitation, inviter, false),
               .cancelText = "拒绝",
               .timeout = kSecondsToAnswer,
               .about = valueToString("player", inviter)});
}

void TeamFriendsInviteUI::showSample() {
    FriendData::getInstance().initCsData();
    Show();
}

void TeamFriendsInviteUI::AfterCreate() {
    invited_.clear();
    list_ = EntryList::fill(get("candidates"), "附近没有侠士，也没有好友在线");
    watch(FriendData::getInstance().changed, [this] { redraw(); });
    watch(Team::getInstance().changed, [this] { redraw(); });
    redraw();
}

void TeamFriendsInviteUI::redraw() {
    std::vector<ListEntry> entries;
    for (const FriendRecord& person : candidates()) {
        const auto invite = [this, charId = person.charid] {
            TeamRequests::sendInvateTeam(0, charId);
            invited_.insert(charId);
            redraw();
        };
        entries.push_back({.job = person.job,
                           .hd = person.hd,
                           .title = person.name,
                           .detail = levelAndJob(person.level, person.job, person.pm),
                           .note = FriendData::getInstance().checkIsFriend(person.charid) ? "好友" : "附近",
                           .actions = {{"btnInvite", invited_.contains(person.charid) ? "再次邀请" : "邀请", invite}}});
    }
    list_->show(std::move(entries));
}

}  // namespace vuro
