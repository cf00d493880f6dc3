#include "features/guild/members/MemberSection.h"

#include "core/constants/Chat.h"
#include "model/guild/Guild.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"

namespace vuro {

namespace {

void leaveGuild() {
    if (Guild::GetMyPost() == GuildPosts::kLeader) return tell("帮主不能离开帮派哦！");
    TipsLayer::Instance().showWarning(
        {"确定要离开帮派吗？\n#"
         "red（离帮后2小时之内不能申请入帮，同时一半帮贡将被冻结，冻结帮贡会在入帮后获得帮贡时返还）",
         [] { NetSendScript("c2s_faction_quit"); }});
}

}  // namespace

MemberSection::MemberSection(std::string className, std::string subTabButton)
    : GuildTab(std::move(className), "帮派成员", "btnFacMember", std::move(subTabButton)) {
    button("btnLeave", leaveGuild);
    button("btnXuanChuan", [] { NetSend(C2S_MSG_FUN, Value::table({{"type", g_FACTION_XUAN_CHUAN}})); });
    button("impeachPresidentBtn", [] { UIManager::showUI("FactionImpeachPresidentUI"); });
    button("btnBackFacInfo", [this] { switchTo("FactionList"); });
}

}  // namespace vuro
