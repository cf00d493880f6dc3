#include "features/entry/FirstRequests.h"

#include "base/Log.h"
#include "core/errors/ErrorReports.h"
#include "core/state/RoleFlags.h"
#include "features/chat/StripFilter.h"
#include "features/chat/input/SentHistory.h"
#include "features/home/Home.h"
#include "features/settings/SetUpInfo.h"
#include "model/guild/GuildLeague.h"
#include "model/social/FriendData.h"
#include "model/social/GeRenKongJianData.h"
#include "model/tasks/TaskData.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "network/http/JournalHttp.h"
#include "ui/page/UIManager.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

void loadSettings() {
    initSetUpInfo();
    StripFilter::initSetUpInfo();
    callUIFunction("ConsignmentTips", "initSetTipsInfo");
    callUIFunction("ConsignmentGzTips", "initSetTipsInfo");
}

void askForRoleData() {
    NetSendScript("c2s_zhenfa_list");
    NetSendScript("c2s_guidelevel_get");
    taskData().dailySignInfo();
    FriendData::askGroupName();
    FriendData::getInstance().initGetFriendData();
    NetSendScript("c2s_mountList");
    NetSendScript("c2s_lilian_info");
    GeRenKongJianData::askNewKongJianNewsFlag();
}

void reportDevice() {
    const Value device = JournalHttp::buildPhoneInfo();
    if (device.empty()) return cclog("=====无机器信息=====");
    cclog("=====登陆手机信息=====");
    NetSend(C2S_CLIENT_INFO, device);
    cclog("=====登陆手机信息=====");
}

}  // namespace

void firstSendScript() {
    loadSettings();
    RoleFlags& flags = roleFlags();
    if (flags.g_mTeachFightId != ObjectManager::myCharid()) flags.g_mTeachFight = false;
    flags.g_NotCanLevelUp = 0;
    askForRoleData();
    Home::updateHomeUITime();
    GuildLeague::ClearData();
    reportDevice();
    nameRunInCrashes();
    Home::ShowPanelHead(true);
    SentHistory::getHistoryMsg();
    NetSendScript("L_C2S_M_9_1", Value::table({{"code", 0}}));
    callUIFunction("MallUI", "checkFirstLoginFlag");
}

}  // namespace vuro
