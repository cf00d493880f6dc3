#include "features/guild/members/FactionInfo.h"

#include "base/Utf8.h"
#include "config/guild/GuildRules.h"
#include "config/words/FilterFontConf.h"
#include "core/constants/Chat.h"
#include "core/constants/Objects.h"
#include "engine/widget/EditBox.h"
#include "engine/widget/ImageView.h"
#include "features/chat/PlayerCards.h"
#include "features/friends/PrivateChats.h"
#include "features/guild/members/FactionCommission.h"
#include "model/guild/Guild.h"
#include "model/player/OwnPlayer.h"
#include "model/team/TeamRequests.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/cells/RoleHead.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"
#include "world/map/MapClass.h"

namespace vuro {

namespace {

constexpr int kHelpText = 1;

void submitNotice(const std::string& text) {
    if (!utf8::isValid(text) || utf8::length(text) > GuildRules::kLongestNotice)
        return tell("帮派宗旨内容过长，请重新输入");
    if (text.empty()) return;
    if (!Guild::CheckNotceCondition()) return tell("没有权限发帮派宗旨");
    NetSendScript("c2s_faction_notice", Value::table({{"notice", FilterFontConf::replaceFilterByWordEx(text)}}));
    tell("成功设置帮派宗旨");
}

void openRename() {
    if (!Guild::CheckRenameCondition()) return tell("只有帮主和副帮主才能改名");
    UIManager::showUI("FactionRename");
}

}  // namespace

FactionInfo::FactionInfo() : GuildTab("FactionInfo", "帮派信息", "btnFacInfo") {
    button("btnHelp", [] { showHelpText(kHelpText); });
    button("btnEditName", openRename);
    button("btnEdit", [this] {
        if (isWidgetVisible("PanelEdit")) return takeNotice();
        Guild::CheckNotceCondition() ? editNotice() : tell("没有权限发帮派公告");
    });
    button("PanelNotice", [this] { editNotice(); });
    button("btnBackFac", [this] { goToGuildMap(); });
    button("ctrlLayer", [](Widget& layer) { layer.setVisible(false); });
}

void FactionInfo::fill() {
    selectCharId = 0;
    online_.build(*bg(), "arrowPanel_", [this](const FactionMemberRecord& member) { askForCard(member.id); });
    watch(Guild::events().recordChanged, [this] { SetInfo(); });
    watch(Guild::events().noticeChanged, [this] { SetInfo(); });
    watch(Guild::events().membersChanged, [this] { SetOnlineMember(); });
    SetInfo();
    SetOnlineMember();
}

void FactionInfo::SetInfo() const {
    const FactionRecord& guild = Guild::record();
    if (guild.id != 0) {
        setText("txtId", guild.id);
        setFitted(*bg(), "txtFacName", guild.name);
        setFitted(*bg(), "txtManName", guild.c_name);
        setText("txtLevel", fraction(guild.level, guild.maxlevel));
    }
    if (guild.rq) setFitted(*bg(), "txtRq", fraction(*guild.rq, guild.max_rq));
    setFitted(*bg(), "txtExp", guild.max_exp == 0 ? "已满级" : fraction(guild.exp, guild.max_exp));
    setFitted(*bg(), "txtAct", fraction(guild.liveness, guild.max_liveness));
    setText("txtCount", fraction(guild.count, guild.max_cnt));
    setText("txtBPInfo", Guild::notice());
}

void FactionInfo::SetOnlineMember() {
    MemberList online = Guild::GetOnLineMember();
    setText("txtOnline", online.size());
    online_.show(std::move(online));
    get("btnEditName").setBright(Guild::CheckRenameCondition());
    get("btnEdit").setBright(Guild::CheckNotceCondition());
}

// The notice that is shown changes only when the server sends the new one.
void FactionInfo::editNotice() {
    auto& box = get<EditBox>("editNotice");
    if (!isWidgetVisible("PanelEdit")) box.setText(Guild::notice());
    get("PanelEdit").setVisible(true);
    box.onEdit([this, &box](EditEvent event, bool byKey) {
        if (event != EditEvent::Return) return;
        if (byKey) return takeNotice();
        // What was typed waits for the button.
        get("PanelEdit").setVisible(box.text() != Guild::notice());
    });
    box.open();
}

void FactionInfo::takeNotice() {
    get("PanelEdit").setVisible(false);
    submitNotice(get("editNotice").text());
}

void FactionInfo::askForCard(int64_t charId) {
    selectCharId = charId;
    if (charId == OwnPlayer::getInstance().charId()) return;
    PlayerCards::C2S_PLAYER_CARD(g_FACTION_PLAYER_OP_UI, charId, {}, [this](const PlayerCard& card) {
        if (IsShow() && card.charid == selectCharId) showMenu(card);
    });
}

void FactionInfo::showMenu(const PlayerCard& card) {
    const int64_t id = card.charid;
    const FactionMemberRecord* member = Guild::GetInfoById(id);
    RoleHead::create(&get<ImageView>("ctrlLayer__icon"), std::max(card.job, 1));
    setText("lvTxt", valueToString(card.level, "级"));
    setFitted(*bg(), "nameTxt", card.name);
    get("btnRM").setVisible(member && !GuildPosts::offered(Guild::GetMyPost(), member->post).empty());
    get("friendBtn").setEnabled(!FriendData::getInstance().checkIsFriend(id));
    get("ctrlLayer").setVisible(true);

    const auto closing = [this](std::string name, std::function<void()> action) {
        button(std::move(name), [this, action = std::move(action)] {
            get("ctrlLayer").setVisible(false);
            action();
        });
    };
    closing("chatBtn", [card] { PrivateChats::open(card); });
    closing("friendBtn", [id] { FriendData::c2s_addFriend(id); });
    closing("teamBtn", [id] { TeamRequests::sendInvateTeam(0, id); });
    closing("btnRM", [id] { FactionCommission::getInstance().appoint(id); });
    button("btnInfo", [id] { NetSend(C2S_ABILITY, Value::table({{"type", g_OBJECT_HUMAN}, {"id", id}})); });
}

void FactionInfo::goToGuildMap() {
    if (!needsNoFight() || !needsOrdinaryMap()) return;
    NetSendScript("c2s_faction_map_in");
    Close();
}

}  // namespace vuro
