// The login record, the first ability records, and the stages that the server leads the client through.

#include <map>
#include <utility>

#include "base/Log.h"
#include "core/Features.h"
#include "core/KMTimer.h"
#include "core/state/RoleFlags.h"
#include "core/state/Session.h"
#include "features/entry/FirstRequests.h"
#include "features/guide/Guide.h"
#include "features/home/Home.h"
#include "features/login/reconnectLogin.h"
#include "features/quickuse/QuickUse.h"
#include "model/activities/Activities.h"
#include "model/pets/ObjInfoData.h"
#include "model/player/OwnPlayer.h"
#include "network/NetInfoNotice.h"
#include "ui/page/UIManager.h"
#include "world/map/MapManager.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectFrames.h"
#include "world/registry/ServerObjects.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

constexpr int kWelcomeStage = 1, kActivityStage = 4, kFinalStage = 100;

struct Wait {
    const char* timer;
    double period;
    int periods;
};
constexpr Wait kLoginWait{"playerLogin_LoginOk", 0.15, 99}, kAbilityWait{"playerAbilityOk", 0.05, 999};

std::map<int64_t, Value> waitingAbilities;  // the newest of each object

// Runs when the first map is reported, or when the time is up. It replaces what waits on the same timer.
void afterFirstMap(Wait wait, std::function<void()> then) {
    if (MapManager::bInit || wait.periods-- == 0) {
        KMTimer::killTimer(wait.timer);
        return then();
    }
    KMTimer::delayCall(wait.timer, wait.period, [wait, then] { afterFirstMap(wait, then); });
}

void stopWaiting() {
    KMTimer::killTimer(kLoginWait.timer);
    KMTimer::killTimer(kAbilityWait.timer);
    waitingAbilities.clear();
}

void logIn(const Value& record) {
    ObjectMng::SetLoginGame(true);
    if (record.isNothing()) {
        cclog("ObjectManager:setLoginData data is nill !");
    } else {
        ObjectMng::setLoginData(LoginRecord::read(record));
    }
    firstSendScript();
    OwnPlayer::getInstance().enteredWorld();
}

void playerLogin(const NetMessage& message) {
    afterFirstMap(kLoginWait, [record = message.msg] { logIn(record); });
}

void storeAbility(const Value& record) {
    if (isInspected(record["oid"].toInt64())) return;
    ObjectManager::setPlayerAbility(record);
    ObjInfoData::getInstance().addObjInfo(record);
}

void playerAbility(const NetMessage& message) {
    waitingAbilities[message.msg["oid"].toInt64()] = message.msg;
    afterFirstMap(kAbilityWait, [] {
        for (const auto& [oid, record] : std::exchange(waitingAbilities, {})) storeAbility(record);
    });
}

void runStage(int stage) {
    RoleFlags& flags = roleFlags();
    if (stage == kWelcomeStage && !flags.g_GUOBAO && std::exchange(flags.g_newPlayer, false))
        callUIFunction("WelcomeUI", "ShowById");
    if (stage == kActivityStage) {
        Activities::c2s_getDailyEventList();
        Activities::c2s_getEventList();
        Activities::c2s_getLiveness();
    }
}

// What a lesson's step points at may have come after its task, or be hidden by the team's tab.
void resumeLesson() {
    if (Guide::state().currTaskId != 0 || Guide::ShowTaskGuide()) return;
    const Home::Tab chosen = Home::taskTabSel();
    if (chosen == Home::Tab::Task) return;
    Home::selectTab(Home::Tab::Task);
    if (!Guide::ShowTaskGuide()) Home::selectTab(chosen);
}

void enterGameEnd(const NetMessage& message) {
    const std::optional<int> stage = message.msg["type"].maybeInt();
    if (stage && *stage < session().g_MAX_CLIENT_STAT) {
        runStage(*stage);
        return MapManager::SendStateInfo(*stage + 1);
    }
    if (stage == kFinalStage) {
        resumeLesson();
        QuickUse::checkRechargeGameItemId();
        OwnPlayer::getInstance().entryFinished();
    }
    reconnectLogin::resetReconnect();
    if (stage && *stage < kFinalStage) MapManager::SendStateInfo(kFinalStage);
}

void ShowFight(const Value& id) {
    cclogex("ShowFight--------------------------------id:", id);
    if (id.toInt() == 1) roleFlags().g_newPlayer = true;
}

}  // namespace

void registerStagedStart(Features& features) {
    features.frame("playerLogin", playerLogin);
    features.frame("playerAbility", playerAbility);
    features.frame("enterGameEnd", enterGameEnd);
    features.script("ShowFight", ShowFight);
    features.script("guobao_config", [](const Value& data) { roleFlags().g_GUOBAO |= !data.isNothing(); });

    NetInfoNotice& link = NetInfoNotice::getInstance();
    link.isInWorld = ObjectMng::IsLoginGame;
    link.linkLost.connect(stopWaiting);
    link.linkUp.connect(stopWaiting);  // a new connect drops the old link without a notice
}

}  // namespace vuro
