#include "features/guild/members/FactionMember.h"

#include "features/guild/members/FactionCommission.h"
#include "model/guild/Guild.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/tips/SummonBeastConfirmUI.h"

namespace vuro {

namespace {

void dissolve() {
    if (Guild::GetMyPost() != GuildPosts::kLeader) return tell("你不是帮主，不能解散帮派");
    SummonBeastConfirmUI::getInstance().showByFaction(Guild::GetFacName(), "faction",
                                                      [] { NetSendScript("c2s_faction_dismiss"); });
}

}  // namespace

FactionMember::FactionMember() : MemberSection("FactionMember", "btnList1") {
    button("btnAssign", [this] { assign(); });
    button("btnKick", [this] { kick(); });
    button("btnDissolve", dissolve);
}

void FactionMember::fill() {
    table_.build(*bg(), "sortPanel_");
    watch(Guild::events().membersChanged, [this] { refresh(); });
    refresh();
}

void FactionMember::refresh() {
    const int post = Guild::GetMyPost();
    table_.show(Guild::GetMemberList());
    get("btnAssign").setVisible(GuildPosts::isOfficer(post));
    get("btnKick").setVisible(GuildPosts::mayKick(post));
    get("btnDissolve").setVisible(post == GuildPosts::kLeader);
}

void FactionMember::assign() const {
    const FactionMemberRecord* member = table_.selected();
    member ? FactionCommission::getInstance().appoint(member->id) : tell("请选择需要任命的成员");
}

void FactionMember::kick() const {
    const FactionMemberRecord* member = table_.selected();
    const int post = Guild::GetMyPost();
    if (!member) return tell("请选择需要操作的对象");
    if (!GuildPosts::mayKick(post)) return tell("当前职权不够");
    if (member->id == OwnPlayer::getInstance().charId()) return tell("不能将自己踢出帮派哦");
    if (!GuildPosts::outranks(post, member->post)) return tell("当前职权不够");
    TipsLayer::Instance().showWarning({"确定踢出帮派？", [id = member->id] {
                                           NetSendScript("c2s_faction_kick", Value::table({{"id", id}}));
                                       }});
}

}  // namespace vuro
