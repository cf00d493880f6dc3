/*
 * Builds the requests of the team feature and hands them to the network layer. Nothing is kept
 * here and no answer is returned. Apart from recruit(), each request is a script message whose fn
 * names the server function. All leave eachTapCounts at its default of false.
 */
#include "model/team/TeamRequests.h"

#include "core/constants/Chat.h"
#include "network/NetSend.h"
#include "network/Protocol.h"

namespace vuro {

std::string_view TeamTarget::name() const {
    const TeamConf::Row* row = TeamConf::getTeamInfo(type, subType);
    // The fallback also serves a default TeamTarget or a pair that TeamConf has no row for.
    return row ? row->subName : "无";
}

namespace TeamRequests {

namespace {

Value recordOf(TeamTarget target) { return Value::table({{"type", target.type}, {"sub_type", target.subType}}); }

}  // namespace

void create(TeamTarget target) { NetSendScript("c2s_team_create", recordOf(target)); }
void list(TeamTarget target) { NetSendScript("c2s_team_list", recordOf(target)); }
void match(bool on, TeamTarget target) { NetSendScript("c2s_team_match", recordOf(target).set("flag", on ? 1 : 0)); }
void apply(int64_t teamId) { NetSendScript("c2s_apply_team", Value::table({{"id", teamId}})); }

void sendInvateTeam(int type, int64_t charId) {
    // Any type other than 0 goes out with subtype 1, so type 3 gives {type 3, subtype 1}. The key
    // is spelled subtype here and sub_type in recordOf().
    NetSendScript("c2s_invite_join_team",
                  Value::table({{"char_id", charId}, {"type", type}, {"subtype", type ? 1 : 0}}));
}

void answerInvitation(int64_t charId, bool yes) {
    NetSendScript("c2s_team_invite_reply", Value::table({{"char_id", charId}, {"ok", yes ? 1 : 0}}));
}

void quit() { NetSendScript("c2s_team_quit"); }
void stepAway(bool away) { NetSendScript("c2s_team_leave", Value::table({{"flag", away ? 1 : 0}})); }
void ride(int action, int64_t oid) { NetSendScript("c2s_ride_member", Value::table({{"type", action}, {"oid", oid}})); }

void answerApplier(int64_t oid, bool yes) {
    NetSendScript("c2s_team_reply", Value::table({{"oid", oid}, {"ok", yes ? 1 : 0}}));
}

// The same message as answerApplier() sends, but without an oid: that absence is what makes it
// mean every applier.
void refuseAllAppliers() { NetSendScript("c2s_team_reply", Value::table({{"ok", 0}})); }
void kick(int64_t oid) { NetSendScript("c2s_team_kick", Value::table({{"oid", oid}})); }
void makeLeader(int64_t oid) { NetSendScript("c2s_team_leader", Value::table({{"oid", oid}})); }
void setTarget(TeamTarget target) { NetSendScript("c2s_team_target", recordOf(target)); }
void recruit() { NetSend(C2S_MSG_FUN, Value::table({{"type", g_TEAM_YI_JIAN_HAN_HUA}})); }

}  // namespace TeamRequests

}  // namespace vuro
