#include "core/Features.h"
#include "features/activities/Joining.h"
#include "features/home/Home.h"
#include "features/team/TeamApplyUI.h"
#include "features/team/TeamChangeTargetUI.h"
#include "features/team/TeamCreateUI.h"
#include "features/team/TeamFriendsInviteUI.h"
#include "features/team/TeamMemberUI.h"
#include "model/activities/Activities.h"
#include "network/NetSend.h"
#include "ui/kit/RedCircle.h"
#include "ui/notice/Tell.h"
#include "ui/page/UIManager.h"
#include "world/walk/OwnWalk.h"

namespace vuro {

void registerDungeonRooms(Features& features);  // a part of it

namespace {

using UIManager::callShownUIFunction;

constexpr int kMatchingStatus = 4;

Team& team() { return Team::getInstance(); }
TeamBoard& board() { return TeamBoard::getInstance(); }

void markHomeScreen() {
    Func::SetRedCircle(Home::getChild("tabTeam"), !board().appliers.empty());
    Home::showPlayerStatus(board().autoMatch || team().autoJoin() == 1, kMatchingStatus);
}

// Who has looked for a team sees the one that he has found, but who founds one to fight star fiends is led to them.
void s2c_team_info(const Value& record) {
    team().setTeamInfo(record);
    if (TeamCreateUI& search = TeamCreateUI::getInstance(); search.IsShow()) {
        if (search.isForStarFiends() && team().checkIsCaptain()) {
            BasePage::closeOwn();  // other windows would hide the way
            goToActivity(*ActivityConf::getDataById(Activities::diShaXingYunId));
        } else {
            search.Close();
            TeamMemberUI::getInstance().Show();
        }
    }
    callShownUIFunction("WuXianTiaoZhanUI", "setZhenFaData");
}

void s2c_team_member_info(const Value& record) {
    team().addTeamMember(record);
    callShownUIFunction("KuaFuTeamUI", "ChangeMember", record);
    callShownUIFunction("XycmTipsUI", "checkGotoHouse");
}

void s2c_del_team_member(const Value& record) {
    team().deleteTeamMember(record);
    callShownUIFunction("KuaFuTeamUI", "ChangeMember", record);
}

void s2c_del_team(const Value&) {
    team().deleteTeam();
    NetSendScript("c2s_zhenfa_list");
    for (const char* window : {"TeamMemberUI", "TeamApplyUI", "TeamChangeTargetUI"}) UIManager::closeUI(window);
    TeamCreateUI::getInstance().Show();
    Home::setMountFlyBtnStatus();
}

void s2c_invite_join_team(const Value& invitation) {
    if (Home::mapType() != g_KAVREMOR_ZHI_LU_MAP_TYPE) TeamFriendsInviteUI::showInviteDialog(invitation);
}

void s2c_team_auto_join(const Value& record) {
    const int autoJoin = record["autoJoin"].toInt();
    if (autoJoin == 1) tell("你的队伍已经进入自动匹配，系统会自动为你寻找合适的战斗伙伴！");
    team().setAutoJoin(autoJoin);
}

void s2c_quick_team_info(const Value& record) {
    const TeamTarget target{record["type"].toInt(), record["sub_type"].toInt()};
    if (record["is_team"].toInt() != 1) return TeamCreateUI::getInstance().setTypeData(target.type, target.subType);
    TeamMemberUI::getInstance().Show();
    TeamChangeTargetUI::getInstance().showTeamChangeTargetUI(target);
}

void s2c_team_instance_list(const Value& record) {
    UIManager::callUIFunction("TeamCopySelectUI", "setData", record["list"]);
    UIManager::showUI("TeamCopySelectUI");
}

void s2c_tmpk_info(const Value& record) {
    UIManager::callUIFunction("HeroConventionUI", "setData", record);
    callShownUIFunction("HeroConventionUI", "updateHeroData");
}

// After each of these the members that the map lacks are asked for.
void registerMembership(Features& features) {
    const auto withObjects = [&features](std::string name, void (*handler)(const Value&)) {
        features.script(std::move(name), [handler](const Value& record) {
            handler(record);
            ObjectMng::checkTeamMapObject();
        });
    };
    withObjects("s2c_team_info", s2c_team_info);
    withObjects("s2c_team_list", [](const Value& rows) { board().setTeamList(rows); });
    withObjects("s2c_team_member", [](const Value& records) { team().setTeamMember(records); });
    withObjects("s2c_team_member_info", s2c_team_member_info);
    withObjects("s2c_team_helper", [](const Value& records) { team().addTeamAssisters(records); });
    withObjects("s2c_del_team_member", s2c_del_team_member);
    features.script("s2c_del_team", s2c_del_team);
}

void registerJoining(Features& features) {
    features.script("s2c_add_team_applier", [](const Value& record) { board().addApplier(record); });
    features.script("s2c_del_team_applier",
                    [](const Value& record) { board().deleteApplier(record["oid"].toInt64()); });
    features.script("s2c_clear_team_applier", [](const Value&) { board().clearAllApplier(); });
    features.script("s2c_invite_join_team", s2c_invite_join_team);
    features.script("s2c_team_auto_join", s2c_team_auto_join);
    features.script("s2c_quick_join_team",
                    [](const Value& record) { board().setAutoMatch(record["flag"].toInt() == 1); });
    features.script("s2c_quick_team_info", s2c_quick_team_info);
    features.script("L_S2C_M_4_1", [](const Value& record) { board().UpdateApply(record["1"].toInt64()); });
}

}  // namespace

void registerTeams(Features& features) {
    features.window<TeamMemberUI>("TeamMemberUI");
    features.window<TeamCreateUI>("TeamCreateUI").opener("setTypeData", &TeamCreateUI::setTypeData);
    features.window<TeamChangeTargetUI>("TeamChangeTargetUI");
    features.window<TeamApplyUI>("TeamApplyUI");
    features.window<TeamFriendsInviteUI>("TeamFriendsInviteUI");

    registerMembership(features);
    registerJoining(features);
    registerDungeonRooms(features);
    features.script("s2c_team_instance_list", s2c_team_instance_list);
    features.script("s2c_team_instance_trace", Home::SetTeamInstInfo);
    features.script("s2c_tmpk_info", s2c_tmpk_info);

    team().changed.connect([] { team().isInTeam() ? markHomeScreen() : board().clearAllApplier(); });
    board().changed.connect(markHomeScreen);
    Home::events().built.connect(markHomeScreen);
    features.reset(ResetStage::Models, [] { board().Reset(); });
}

}  // namespace vuro
