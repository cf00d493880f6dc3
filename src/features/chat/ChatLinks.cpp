#include "features/chat/ChatLinks.h"

#include "base/Clock.h"
#include "core/constants/Chat.h"
#include "core/constants/Items.h"
#include "core/func/ChatLink.h"
#include "model/gates/GameFunctionOpen.h"
#include "model/links/Links.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/notice/Tell.h"
#include "ui/page/BasePage.h"
#include "ui/page/OpenBy.h"
#include "ui/tips/SourceTip.h"
#include "world/click/GuidedWalk.h"
#include "world/map/MapClass.h"
#include "world/map/MapManager.h"
#include "world/walk/OwnWalk.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

constexpr int64_t clickLinkOffTime = 500;
constexpr int kBabyDetails = 200, kSharedPost = 8;

std::optional<int64_t> clickLinkTime;

void applyTo(std::string_view request, std::optional<int64_t> id) {
    if (id) NetSendScript(request, Value::table({{"id", *id}}));
}

void askForDetails(std::optional<int64_t> oid) {
    if (oid) NetSend(C2S_GET_OBJECT_TIPS, Value::table({{"oid", *oid}}));
}

void showItemKind(const ChatLink& link) {
    if (!link.oid) return;
    SourceTip{.itemId = int(*link.oid), .tipsType = g_ITEM_TIPS_NO_BUTTON_TYPE, .bind = link.bind}.show();
}

void showSharedPost(const ChatLink& link) {
    if (!GameFunctionOpen::checkOpenGeRenKongJian(true)) return;
    NetSendScript("L_C2S_M_28",
                  Value::table({{"code", kSharedPost}, {"news_id", link.newsId}, {"charid", link.charId}}));
}

void followObject(const ChatLink& link, LinkSurface surface) {
    switch (link.type) {
        case g_TEAM_YI_JIAN_HAN_HUA: return applyTo("c2s_apply_team", link.id);
        case g_FACTION_XUAN_CHUAN: return applyTo("c2s_apply_faction", link.id);
        case g_CHAT_CONSIGNMENT_TIPS: return openBy("Market", "chatShowItem", link.id, 0);
        case g_CHAT_ITEM_TIPS: return askForDetails(link.oid);
        case g_CHAT_BABY_TIPS:
            return NetSendScript("L_C2S_M_47", Value::table({{"code", kBabyDetails}, {"1", link.oid}}));
        case g_CHAT_PET_TIPS:
            if (surface == LinkSurface::Ticker) BasePage::closeOwn();
            return askForDetails(link.oid);
        case g_CHAT_MCARD: return void(FuncKey::goTo(valueToString("ui_MallUI_", g_ITEM_YUE_KA)));
        case g_CHAT_YCARD: return void(FuncKey::goTo(valueToString("ui_MallUI_", g_ITEM_BAN_NIAN_KA)));
        case g_CHAT_ITEM_ID_TIPS: return showItemKind(link);
        case g_GERENKONGJIAN_FEN_XIANG:
            if (surface == LinkSurface::ChatCell) showSharedPost(link);
            return;
        default: return;
    }
}

void followFields(std::string_view key, const Value& value) {
    if (key == "soundInput") return;
    if (key == "fct_jn") return applyTo("c2s_apply_faction", value.maybeInt64());
    if (!ObjectMng::needsNoLeader() || !needsNoFight("战斗不能使用此功能") || !needsOrdinaryMap()) return;

    const auto id = value.maybeInt();
    if (key == "map" && id == MapManager::mMapId) return tell("你已在目标地图");
    if (key == "map" && id) StoryTaskData::taskTransfer(*id);
    if (key == "npc" && id > 0) FuncKey::goTo(valueToString("npc_", *id));
}

}  // namespace

void OnClickLink(std::string_view payload, LinkSurface surface) {
    if (surface == LinkSurface::Ticker) clickLinkTime = Clock::monotonicMs();
    const ChatLink link = ChatLink::read(payload);
    link.fields.size() >= 2 ? followFields(link.fields[0], link.fields[1]) : followObject(link, surface);
}

bool checkClickLinkTime() { return !clickLinkTime || Clock::monotonicMs() - *clickLinkTime > clickLinkOffTime; }

}  // namespace vuro
