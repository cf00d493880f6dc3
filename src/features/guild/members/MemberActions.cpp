#include "features/guild/members/MemberActions.h"

#include "core/constants/Chat.h"
#include "features/guild/frame/Rows.h"
#include "features/guild/members/FactionCommission.h"
#include "model/guild/Guild.h"
#include "model/player/OwnPlayer.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"

namespace vuro::MemberActions {

void leave() {
    if (Guild::GetMyPost() == GuildPosts::kLeader) return tell("帮主不能离开帮派哦！");
    TipsLayer::Instance().showWarning(
        {"确定要离开帮派吗？\n#"
         "red（离帮后2小时之内不能申请入帮，同时一半帮贡将被冻结，冻结帮贡会在入帮后获得帮贡时返还）",
         [] { NetSendScript("c2s_faction_quit"); }});
}

void recruit() { NetSend(C2S_MSG_FUN, Value::table({{"type", g_FACTION_XUAN_CHUAN}})); }

void appoint(int64_t charId) {
    const FactionMemberRecord* member = Guild::GetInfoById(charId);
    if (!member) return;
    if (charId == OwnPlayer::getInstance().charId()) return tell("不能任命自己");
    if (GuildPosts::offered(Guild::GetMyPost(), member->post).empty()) return tell("当前职权不够");
    FactionCommission::getInstance().ShowByPost(*member);
}

}  // namespace vuro::MemberActions
