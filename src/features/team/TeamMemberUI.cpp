#include "features/team/TeamMemberUI.h"

#include "core/func/RichEscape.h"
#include "features/chat/PlayerCards.h"
#include "features/team/TeamApplyUI.h"
#include "features/team/TeamChangeTargetUI.h"
#include "features/team/TeamCreateUI.h"
#include "features/team/TeamFriendsInviteUI.h"
#include "model/player/OwnOid.h"
#include "network/Protocol.h"
#include "ui/kit/RedCircle.h"
#include "ui/kit/baseFunc.h"
#include "ui/notice/TipsLayer.h"
#include "world/looks/MultiRiderMng.h"

namespace vuro {

namespace {

constexpr float kFigureScale = 0.72f;
constexpr uint8_t kAwayOpacity = 120;

Team& team() { return Team::getInstance(); }

void confirmPromotion(const TeamMember& member) {
    TipsLayer::Instance().showWarning("确定要让" + escapeRichText(member.name) + "当队长吗？",
                                      std::bind_front(TeamRequests::makeLeader, member.oid));
}

void confirmKick(const TeamMember& member) {
    TipsLayer::Instance().showWarning("确定要把" + escapeRichText(member.name) + "请离队伍吗？",
                                      std::bind_front(TeamRequests::kick, member.oid));
}

void confirmQuit() { TipsLayer::Instance().showWarning("确定要退出队伍吗？", TeamRequests::quit); }

}  // namespace

TeamMemberUI::TeamMemberUI() : Page("TeamMemberUI") {
    button("btnTarget", [] { TeamChangeTargetUI::getInstance().showTeamChangeTargetUI(ownTeamTarget()); });
    button("btnAutoJoin", [] { TeamRequests::match(team().autoJoin() != 1); });
    button("btnRecruit", TeamRequests::recruit);
    button("btnAppliers", [] { TeamApplyUI::getInstance().Show(); });
    button("btnAway", [] { TeamRequests::stepAway(!team().isTmpleaveTeamMemberOid(ownOid)); });
    button("btnQuit", confirmQuit);
    button("btnFound", [] { TeamRequests::create({}); });
    button("btnSeek", [this] {
        Close();
        TeamCreateUI::getInstance().Show();
    });
}

void TeamMemberUI::showSample() {
    const auto member = [](int64_t oid, const char* name, int job) {
        return Value::table({{"oid", oid}, {"name", name}, {"job", job}, {"level", 40 + job}});
    };
    const Value members =
        Value::list({member(ownOid ? ownOid : 1, "程远山", 1).set("leader", 1),
                     member(2, "乾元山金光洞太乙真人门下", 8), member(3, "云游四海客", 11).set("leave", 1)});
    team().setTeamInfo(Value::table({{"type", 2}, {"sub_type", 1}, {"members", members}}));
    Show();
}

void TeamMemberUI::AfterCreate() {
    watch(team().changed, [this] { showTeamMember(); });
    watch(TeamBoard::getInstance().changed, [this] { checkShowNotcie(); });
    showTeamMember();
    checkShowNotcie();
}

void TeamMemberUI::showTeamMember() {
    const std::vector<TeamMember>& members = team().teamMember();
    for (int place = 0; place < TeamBoard::kSeats; ++place)
        drawSeat(get(valueToString("seat", place + 1)), place < std::ssize(members) ? &members[place] : nullptr);
    drawButtons();
}

void TeamMemberUI::drawSeat(Widget& seat, const TeamMember* member) {
    const bool mayInvite = !team().isInTeam() || team().checkIsCaptain();
    seat.find("taken")->setVisible(member != nullptr);
    seat.find("btnFreeSeat")->setVisible(!member && mayInvite);
    seat.find("txtFreeSeat")->setVisible(!member && !mayInvite);
    seat.find<Widget>("btnFreeSeat")->onClick([] { TeamFriendsInviteUI::getInstance().Show(); });
    if (!member) return;

    seat.find<Widget>("txtSeatName")->setText(member->name);
    seat.find<Widget>("txtSeatLevel")->setText(levelAndJob(member->level, member->job));
    seat.find("imgLeads")->setVisible(member->leader);
    seat.find("imgAway")->setVisible(member->leave);
    if (Figure* figure = baseFunc::setPanelObject(seat.find<Widget>("figure"), "", std::max(member->job, 1))) {
        figure->setScale(kFigureScale);
        figure->setOpacity(member->leave ? kAwayOpacity : 255);
    }
    drawOffers(seat, *member);
}

void TeamMemberUI::drawOffers(Widget& seat, const TeamMember& member) {
    const auto offer = [&seat](std::string_view name, bool shown, std::function<void()> action) {
        Widget& offered = *seat.find<Widget>(name);
        offered.setVisible(shown);
        offered.onClick(std::move(action));
    };
    const bool isOther = member.oid != ownOid, leads = team().checkIsCaptain();
    const auto ride = MultiRiderMng::getObjectRideType(member.oid);
    offer("btnCard", isOther, [id = member.char_id] { PlayerCards::C2S_PLAYER_CARD(g_FRIEND_PLAYER_OP_UI, id); });
    offer("btnPromote", isOther && leads, std::bind_front(confirmPromotion, member));
    offer("btnKick", isOther && leads, std::bind_front(confirmKick, member));
    offer("btnRide", isOther && ride.kind != MultiRiderMng::RideAction::None,
          std::bind_front(TeamRequests::ride, ride.kind, ride.oid));
    seat.find<Widget>("btnRide")->setText(ride.label);
}

void TeamMemberUI::drawButtons() {
    const bool inTeam = team().isInTeam(), leads = team().checkIsCaptain();
    setText("txtTarget", inTeam ? valueToString("队伍目标：", ownTeamTarget().name()) : "尚未加入队伍");
    setText("btnAutoJoin", team().autoJoin() == 1 ? "取消匹配" : "自动匹配");
    setText("btnAway", team().isTmpleaveTeamMemberOid(ownOid) ? "回归队伍" : "暂时离队");
    get("txtSeeking").setVisible(team().autoJoin() == 1);
    get("btnTarget").setVisible(leads);
    get("leaderButtons").setVisible(leads);
    get("btnAway").setVisible(inTeam && !leads);
    get("btnQuit").setVisible(inTeam);
    get("loneButtons").setVisible(!inTeam);
}

void TeamMemberUI::checkShowNotcie() {
    Func::SetRedCircle(&get("btnAppliers"), !TeamBoard::getInstance().appliers.empty());
}

}  // namespace vuro
