#include "world/registry/register.h"

#include "core/Features.h"
#include "network/TGameSocket.h"
#include "ui/page/UIManager.h"
#include "world/registry/ClientObjects.h"
#include "world/registry/ObjectFrames.h"
#include "world/registry/ObjectQueue.h"
#include "world/registry/ServerObjects.h"
#include "world/registry/WorldFigure.h"
#include "world/team/Team.h"
#include "world/walk/MapTouches.h"
#include "world/walk/OwnWalk.h"

namespace vuro {

namespace {

void registerTeam(Features& features) {
    constexpr char kName[] = "TeamMemberUI";
    features.module<Team>(kName)
        .method("setTeamInfo", &Team::setTeamInfo)
        .method("setTeamMember", &Team::setTeamMember)
        .method("addTeamMember", &Team::addTeamMember)
        .method("deleteTeamMember", &Team::deleteTeamMember)
        .method("addTeamAssisters", &Team::addTeamAssisters)
        .method("deleteTeam", &Team::deleteTeam)
        .method("isInTeam", &Team::isInTeam)
        .method("checkIsCaptain", &Team::checkIsCaptain);
    features.script("s2c_team_info", kName, "setTeamInfo");
    features.script("s2c_team_member", kName, "setTeamMember");
    features.script("s2c_team_member_info", kName, "addTeamMember");
    features.script("s2c_del_team_member", kName, "deleteTeamMember");
    features.script("s2c_team_helper", kName, "addTeamAssisters");
    features.script("s2c_del_team", kName, "deleteTeam");
    features.script("s2c_team_auto_join",
                    [](const Value& record) { Team::getInstance().setAutoJoin(record["autoJoin"].toInt()); });
    
}

void start() {
    TGameSocket::getInstance().isProcOid = ObjectMng::isProcOid;
    TGameSocket::getInstance().addSocketCmd = ObjectMng::addSocketCmd;
    ObjectMng::initCmd();
    ObjectMng::listenToWalks();
    ObjectMng::listenToTouches();
    supplyFigures();
}

void forgetRole() {
    using namespace ObjectMng;
    resetCmd();
    DelAllTaskNpcs();
    removeAllObject();
    MarrayHideAllObject(false);
    Team::getInstance().deleteTeam();
    resetOwnWalk();
    resetTouches();
    reqireObject.clear();
    sxtbBuffId = g_ITEM_NO_SXTB_BUFF;
    m_addMeLogon = false;
}

}  // namespace

void registerObjectRegistry(Features& features) {
    registerObjectFrames(features);
    registerTeam(features);
    features.module("ObjectMng")
        .function("SetLoginGame", ObjectMng::SetLoginGame)
        .function("resetCmd", ObjectMng::resetCmd);
    features.start(start);
    features.reset(ResetStage::World, forgetRole);
}

}  // namespace vuro
