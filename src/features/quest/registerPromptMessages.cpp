// The server has the client say, offer or play something.

#include "base/Log.h"
#include "config/items/ItemsConf.h"
#include "core/Features.h"
#include "core/func/Numbers.h"
#include "core/func/RichEscape.h"
#include "features/home/Home.h"
#include "features/purchase/Purchase.h"
#include "features/quest/MiniGames.h"
#include "features/quest/StoryTaskNpcUI.h"
#include "model/activities/Activities.h"
#include "model/links/Links.h"
#include "network/NetSend.h"
#include "ui/notice/Tell.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "ui/tips/SourceTip.h"
#include "ui/tips/tips.h"
#include "world/map/MapClass.h"
#include "world/registry/ObjectMng.h"
#include "world/walk/OwnWalk.h"

namespace vuro {

namespace {

using UIManager::callUIFunction;

constexpr int kFireKeeper = 200660, kQuizMaster = 200687, kDicePlayer = 200689, kMoraPlayer = 200690;
constexpr int kLoneTipOffset = 165;

void showLine(const Value& data) {
    StoryTaskNpcUI::getInstance().setTalkData(data["2"].toText(), data["3"].toText(), data["1"].toInt());
}

void offerMissingItem(const Value& itemIds) {
    for (const Value& id : itemIds.items()) {
        if (const ItemRow* item = ItemsConf::getItemsDataByItemId(id.toInt())) {
            return TipsLayer::Instance().showWarning(valueToString(item->name, "不足，是否立即购买？"),
                                                     [item] { Purchase::showStarGeneralBuyById(item->id, 1); });
        }
        cclogex("L_S2C_28 : item (", id, ") not found");
    }
}

void buyThenOpen(const Value& data) {
    const Value request = Value::table({{"p1", data["2"]}, {"p2", data["3"]}});
    Purchase::aotoBuyItemById(data["1"].toInt(), 1, [request] { NetSendScript("CBX_Open", request); });
}

void showItemSource(const Value& data) {
    const ItemRow* item = ItemsConf::getItemsDataByItemId(data["1"].toInt());
    UIManager::closeUI("ItemSourceTips");
    if (!item) return;
    SourceTip tip{.itemId = item->id, .tipsType = g_ITEM_TIPS_NO_BUTTON_TYPE, .withSources = !item->source.empty()};
    if (!tip.withSources) tip.offsetX = kLoneTipOffset;
    tip.show();
}

// One time in three nothing follows.
void playAfterLighting(const char* request) {
    tell("点燃成功");
    const auto done = [request](std::optional<int>) { NetSendScript(request, Value::table({{"p1", 1}})); };
    const int draw = Func::mathRandom(1, 3);
    if (draw == 1) TaskPuzzleUI::getInstance().showUIByData(done);
    if (draw == 2) TaskMoraUI::getInstance().showByNpcId(kFireKeeper, done);
}

void playWithNpc(const Value& data) {
    const auto done = [p1 = data["1"].toInt64()](std::optional<int> result) {
        NetSendScript("QMJ_C2S_1", Value::table({{"p1", p1}, {"p2", result.value_or(0)}}));
    };
    const int npcId = data["2"].toInt();
    if (npcId == kQuizMaster) TaskPuzzleUI::getInstance().showUIByData(done);
    if (npcId == kDicePlayer) TaskDiceUI::getInstance().showByNpcId(npcId, done);
    if (npcId == kMoraPlayer) TaskMoraUI::getInstance().showByNpcId(npcId, done);
}

void s2c_zh_goto_rwd(const Value& data) {
    if (ObjectMng::meIsMember() || !checkIsNormalMap()) return;
    const std::optional<ActivityRow> festival = Activities::buildJrHdConfById(data["1"].toInt());
    const std::string link(festival ? festival->dumpUrl : "");
    if (link.empty()) return;
    tips::ask({.text = "你已被玩家" + escapeRichText(data["3"].toText()) + "选定为召回推荐人，可前往推荐员处领取奖励",
               .onSure = [link] { FuncKey::goTo(link); },
               .sureText = "前往"});
}

}  // namespace

void registerPromptMessages(Features& features) {
    features.script("S31", showLine);
    features.script("InstanceLeave", [](const Value&) { Home::setTaskInfo(true); });
    features.script("L_S2C_28", offerMissingItem);
    features.script("S59", buyThenOpen);
    features.script("L_S2C_M_3_1", showItemSource);
    features.script("S57", [](const Value&) { playAfterLighting("CGQ_Client_Op_4"); });
    features.script("CXC_S2C_1", [](const Value&) { playAfterLighting("CXC_C2S_2"); });
    features.script("QMJ_S2C_1", playWithNpc);
    features.script("s2c_zh_goto_rwd", s2c_zh_goto_rwd);
}

}  // namespace vuro
