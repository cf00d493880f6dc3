#include "core/Features.h"
#include "core/func/RichEscape.h"
#include "features/guild/members/FactionApproval.h"
#include "features/guild/members/FactionCommission.h"
#include "features/guild/members/FactionImpeachPresidentUI.h"
#include "features/guild/members/FactionInfo.h"
#include "features/guild/members/FactionMember.h"
#include "features/guild/members/FactionMsg.h"
#include "model/guild/Guild.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

MemberList membersIn(const Value& list) {
    MemberList members;
    for (const Value& record : list.items()) {
        if (record.has("1")) members.push_back(FactionMemberRecord::from(record));
    }
    return members;
}

void S44(const Value& data) {
    if (!data["2"].has("1")) return;
    const std::string command = data["1"].toText();
    const auto member = FactionMemberRecord::from(data["2"]);
    if (command == "add") Guild::AddMember(member);
    if (command == "upd") Guild::UpdateMember(member);
    if (command == "del") Guild::RemoveMember(member.id);
    if (member.id == OwnPlayer::getInstance().charId()) NetSendScript("c2s_getFactionContri");
}

void changeApplicants(const Value& command, const Value& data) {
    if (command.isNothing()) return Guild::setApplicants(membersIn(data["list"]));
    if (!data["info"].has("1")) return;
    const auto applicant = FactionMemberRecord::from(data["info"]);
    if (command == "add") Guild::addApplicant(applicant);
    if (command == "del") Guild::removeApplicant(applicant.id);
}

}  // namespace

void registerGuildMembers(Features& features) {
    features.window<FactionInfo>("FactionInfo");
    features.window<FactionMember>("FactionMember");
    features.window<FactionCommission>("FactionCommission");
    features.window<FactionApproval>("FactionApproval");
    features.window<FactionMsg>("FactionMsg").method("SetData", &FactionMsg::SetData);
    features.window<FactionImpeachPresidentUI>("FactionImpeachPresidentUI")
        .method("setInfo", &FactionImpeachPresidentUI::setInfo);

    features.script("S43", [](const Value& data) { Guild::setMembers(membersIn(data["1"])); });
    features.script("S44", S44);
    features.script("s2c_faction_set_post",
                    [](const Value& data) { tell(escapeRichText(data["name"].toText()) + " 任命成功"); });
    features.script("s2c_faction_applier_list", [](const Value& data) { changeApplicants(data["1"], data); });
    features.script("s2c_faction_applier", [](const Value& data) { changeApplicants(data["cmd"], data); });
    features.script("s2c_fct_log", "FactionMsg", "SetData");
    features.script("s2c_faction_impch_info", "FactionImpeachPresidentUI", "setInfo");
    features.script("s2c_faction_impch_rslt", [](const Value&) {});
}

}  // namespace vuro
