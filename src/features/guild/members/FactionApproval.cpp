#include "features/guild/members/FactionApproval.h"

#include "model/guild/Guild.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

namespace {

constexpr int kRejectAll = 1, kAgreeToAll = 2;

bool mayAnswer() {
    if (GuildPosts::isOfficer(Guild::GetMyPost())) return true;
    tell("堂主或以上才有权限操作申请列表");
    return false;
}

void answerAll(int answer) {
    if (mayAnswer()) NetSendScript("c2s_faction_process", Value::table({{"1", answer}}));
}

}  // namespace

FactionApproval::FactionApproval() : GuildTab("FactionApproval", "帮派成员", "btnFacMember", "btnList2") {
    button("btnAgree", [this] { agree(); });
    button("btnReject", [this] {
        if (const auto request = requestForSelected()) NetSendScript("c2s_faction_reject", *request);
    });
    button("btnAutoAgree", [] { answerAll(kAgreeToAll); });
    button("btnAutoReject", [] { answerAll(kRejectAll); });
}

void FactionApproval::fill() {
    table_.build(*bg(), "sortPanel_");
    watch(Guild::events().applicantsChanged, [this] { ShowPage(); });
    watch(Guild::events().membersChanged, [this] { showRights(); });
    showRights();
    ShowPage();
}

void FactionApproval::showRights() const {
    for (const char* answer : {"btnAgree", "btnReject", "btnAutoAgree", "btnAutoReject"})
        get(answer).setBright(GuildPosts::isOfficer(Guild::GetMyPost()));
}

void FactionApproval::ShowPage() {
    table_.show(Guild::applicants());
    if (!table_.selected() && Guild::checkHasApproval()) table_.select(Guild::applicants().front().id);
}

std::optional<Value> FactionApproval::requestForSelected() const {
    if (!mayAnswer()) return std::nullopt;
    if (const FactionMemberRecord* applicant = table_.selected()) return Value::table({{"id", applicant->id}});
    tell("请选择需要审批的申请人");
    return std::nullopt;
}

void FactionApproval::agree() const {
    const auto request = requestForSelected();
    if (!request) return;
    if (Guild::record().count >= Guild::record().max_cnt) return tell("帮派已经人满为患");
    TipsLayer::Instance().showWarning(
        {"是否通过入帮申请？", [request] { NetSendScript("c2s_faction_agree", *request); }});
}

}  // namespace vuro
