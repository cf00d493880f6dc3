#include "features/friends/FriendsOpPanel.h"

#include "core/func/RichEscape.h"
#include "engine/widget/ImageView.h"
#include "features/friends/PrivateChats.h"
#include "features/photo/RolePhoto.h"
#include "model/team/TeamRequests.h"
#include "network/NetSend.h"
#include "ui/cells/RoleHead.h"
#include "ui/list/EntryList.h"
#include "ui/notice/TipsLayer.h"
#include "world/registry/ObjectMng.h"
#include "world/team/Team.h"

namespace vuro {

namespace {

void addOrRemove(const PlayerCard& card) {
    if (!FriendData::getInstance().checkIsFriend(card.charid)) return FriendData::c2s_addFriend(card.charid);
    TipsLayer::Instance().showWarning("确定要与" + escapeRichText(card.name) + "解除好友关系吗？",
                                      [charId = card.charid] { FriendData::c2s_delFriend(charId); });
}

void duel(const PlayerCard& card) { NetSendScript("c2s_fight_pk", Value::table({{"cid", card.charid}, {"flag", 0}})); }
void lookOn(const PlayerCard& card) { NetSendScript("c2s_fight_view", Value::table({{"cid", card.charid}})); }

}  // namespace

FriendsOpPanel::FriendsOpPanel() : Page("FriendsOpPanel") {
    offer("btnPrivateChat", PrivateChats::open);
    offer("btnBefriend", addOrRemove);
    offer("btnInvite", [](const PlayerCard& card) { TeamRequests::sendInvateTeam(0, card.charid); });
    offer("btnDuel", duel);
    offer("btnWatch", lookOn);
}

void FriendsOpPanel::offer(std::string name, std::function<void(const PlayerCard&)> action) {
    button(std::move(name), [this, action = std::move(action)] {
        Close();
        action(card_);
    });
}

void FriendsOpPanel::showSample() {
    card_ = {.charid = 1024,
             .name = "乾元山金光洞太乙真人门下",
             .level = 42,
             .job = 3,
             .degree = 12800,
             .faction = "云溪剑派"};
    Show();
}

void FriendsOpPanel::AfterCreate() {
    AddMask(true);
    const FriendRecord* known = FriendData::getInstance().getFriendDataByCharId(card_.charid);
    RoleHead::create(&get<ImageView>("imgHead"), std::max(card_.job, 1), std::max(card_.hd, 1));
    showRolePhoto(get("imgHead"), card_.charid);
    setText("txtName", card_.name);
    setText("txtLevel", levelAndJob(card_.level, card_.job, card_.pm));
    setText("txtNumber", card_.charid);
    setText("txtDegree", card_.degree);
    setText("txtGuild", card_.faction.empty() ? "无" : card_.faction);
    setText("txtRelation", known ? valueToString(known->relation(), "（好友度", known->fd, "）") : "陌生人");
    setText("btnBefriend", known ? "删除好友" : "加为好友");

    const BaseObject* inSight = ObjectMng::getCharIdObject(card_.charid);
    const bool isMate = Team::getInstance().getTeamInfoByCharId(card_.charid) != nullptr;
    const bool fights = inSight && inSight->mFightStat == 1;
    get("btnInvite").setEnabled(!isMate);
    get("btnDuel").setEnabled(!isMate);
    get("btnDuel").setVisible(!fights);
    get("btnWatch").setVisible(fights);
}

}  // namespace vuro
