// Teams and contests in which the players of several servers meet.

#include "core/Features.h"
#include "core/func/RichEscape.h"
#include "core/state/CrossServer.h"
#include "features/battle/fight/Lifecycle.h"
#include "features/home/Home.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/page/OpenBy.h"
#include "ui/tips/tips.h"
#include "world/player/ObjectManager.h"

namespace vuro {

namespace {

constexpr int kJoinTeam = 2;

void onInvitation(const Value& invitation) {
    if (!invitation.has("1")) return;
    const auto join = [leader = invitation["0"]] {
        NetSendScript("L_C2S_M_40", Value::table({{"code", kJoinTeam}, {"leader_charid", leader}}));
    };
    tips::ask({.text = valueToString("#green", escapeRichText(invitation["1"].toText()), "</color>邀请你加入#green",
                                     escapeRichText(invitation["2"].toText()), "</color>跨服战队，是否确认？"),
               .onSure = join});
}

void onMembership(const Value& result) {
    enum Code { kLeft = 1, kRemoved, kJoined };
    const int code = result["code"].toInt();
    if (code == kLeft) tell("成功离开战队");
    if (code == kLeft || code == kRemoved) UIManager::closeUI("KuaFuZhanDui");
    if (code != kJoined) return;
    UIManager::closeUI("KuaFuTeamList");
    UIManager::showUI("KuaFuZhanDui");
}

void onFightOver(const Value& data) {
    enum Reason { kLadder = 1, kLeague };
    const int reason = data["reason"].toInt();
    if (reason != kLadder && reason != kLeague) return;
    breakOffFight();
    reason == kLadder ? openBy("KuaFuTTSUI", "Show") : openBy("KuaFuLSZBUI", "ShowByFight");
}

void onLeagueInfo(const Value& info) {
    if (info.has("0")) UIManager::callUIFunction("KuaFuTeamUI", "UpdateLSZBInfo", info);
}

void onTournamentOpens(const Value&) {
    crossServer().g_KuaFuJbsBtn = true;
    UIManager::showUI("KuaFuJBSUI");
}

}  // namespace

void registerCrossServerMessages(Features& features) {
    features.script("S301", onInvitation);
    features.script("S303", onMembership);
    features.script("S306", onFightOver);
    features.script("S311", onLeagueInfo);
    features.script("S324", onTournamentOpens);
    features.script("S325", [](const Value& data) { ObjectManager::setMyJbsjf(data["1"]); });
    features.script("S329", Home::showKuaFuDLDStatus);
}

}  // namespace vuro
