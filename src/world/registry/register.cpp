#include "world/registry/register.h"

#include "core/Features.h"
#include "network/TGameSocket.h"
#include "world/registry/AutoRelease.h"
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

// After each of these the members that the map lacks are asked for.
constexpr std::pair<const char*, void (Team::*)(const Value&)> kTeamMessages[] = {
    {"s2c_team_info", &Team::setTeamInfo},          {"s2c_team_member", &Team::setTeamMember},
    {"s2c_team_member_info", &Team::addTeamMember}, {"s2c_del_team_member", &Team::deleteTeamMember},
    {"s2c_team_helper", &Team::addTeamAssisters},
};

void registerTeam(Features& features) {
    for (const auto& message : kTeamMessages) {
        features.script(message.first, [take = message.second](const Value& record) {
            (Team::getInstance().*take)(record);
            ObjectMng::checkTeamMapObject();
        });
    }
    features.script("s2c_del_team", [](const Value&) { Team::getInstance().deleteTeam(); });
    features.script("s2c_team_auto_join",
                    [](const Value& record) { Team::getInstance().setAutoJoin(record["autoJoin"].toInt()); });
}

void start() {
    TGameSocket::getInstance().isProcOid = ObjectMng::isProcOid;
    TGameSocket::getInstance().addSocketCmd = ObjectMng::addSocketCmd;
    ObjectMng::initCmd();
    ObjectMng::listenToWalks();
    ObjectMng::listenToTouches();
    KMBaseObject::registerObjectNotify<ObjectEvent::AnimationLoop>("ObjectMng.onAnimationLoop",
                                                                   ObjectMng::onAnimationLoop);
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
    features.start(start);
    features.reset(ResetStage::World, forgetRole);
}

}  // namespace vuro
