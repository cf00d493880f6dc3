#include "features/itemtips/ItemTips.h"

#include "core/constants/Items.h"
#include "features/chat/ShownObjects.h"
#include "features/itemtips/HellRuleUI.h"
#include "model/items/BackpackData.h"
#include "model/links/Links.h"
#include "model/tasks/MissionData.h"
#include "network/Protocol.h"
#include "support/CallLog.h"
#include "support/OnlineGame.h"
#include "ui/kit/ScreenHelpers.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

using Texts = std::vector<std::string>;
using testing::ElementsAre;

constexpr int kBag = g_ITEM_POSITION_POCKET;

void hold(ItemRecord record) {
    record.oid = 7;
    record.count = record.grid = 1;
    record.type = ItemsConf::getItemsDataByItemId(record.id) ? ItemsConf::getItemsDataByItemId(record.id)->type : 0;
    BackpackData::Reset();
    BackpackData::updateItemInfoData(record);
}

void openPiece(const ItemRecord& record, int tipsType = 0) {
    hold(record);
    ItemTips::getInstance().setItemOid(7, tipsType);
    ItemTips::getInstance().Show();
    CallLog::take();
}

Texts buttonsOf(const BasePage& tip) {
    Texts names;
    for (const Node* button : tip.get("actions").children()) names.push_back(button->name());
    return names;
}

TEST(ItemTips, ButtonsDependOnKindPlaceAndTipsType) {
    Game game;
    const struct {
        int id, pos, tipsType;
        Texts buttons;
    } cases[] = {
        {101100, kBag, 0, {"btnWear", "btnSell", "btnResolve"}},
        {101100, g_ITEM_POSITION_WILD, 0, {"btnTakeOff"}},
        {101206, g_ITEM_POSITION_WILD, 0, {"btnTakeOff", "btnRaiseStar"}},
        {108000, kBag, 0, {"btnWear", "btnSell"}},
        {301, kBag, 0, {"btnUse", "btnSell"}},
        {301, g_ITEM_POSITION_TASK, 0, {"btnUse"}},
        {999999, kBag, 0, {}},
        {301, kBag, g_ITEM_TIPS_STORE_TYPE, {"btnMove"}},
        {301, kBag, g_ITEM_TIPS_SHELVES_TYPE, {}},
        {101100, kBag, g_ITEM_TIPS_UP_QUALITY_TYPE, {}},
    };
    for (const auto& each : cases) {
        openPiece({.id = each.id, .pos = each.pos, .quality = 2}, each.tipsType);
        EXPECT_EQ(buttonsOf(ItemTips::getInstance()), each.buttons) << &each - cases;
    }
}

TEST(ItemTips, AButtonClosesTheTipAndAsksTheRightFeature) {
    Game game;
    CallLog::listen("PetAddExp", "InitData");
    CallLog::listen("DXYGiftUI", "showUIByData");
    const struct {
        int id, pos, tipsType;
        const char* button;
        Texts calls;
    } cases[] = {
        {106, kBag, 0, "btnUse", {"PetAddExp.InitData(7)"}},
        {3013, kBag, 0, "btnUse", {"DXYGiftUI.showUIByData(7)"}},
    };
    for (const auto& each : cases) {
        openPiece({.id = each.id, .pos = each.pos}, each.tipsType);
        game.tap(each.button);
        EXPECT_EQ(CallLog::take(), each.calls) << &each - cases;
        EXPECT_FALSE(ItemTips::getInstance().IsShow());
    }

    std::string followed;
    FuncKey::dispatcher = [&](std::string_view key, auto, auto) { return followed = key, true; };
    for (const auto& [id, screen] : {std::pair(103, "ui_StarGeneralUI_2_1"), {613, "ui_EquipUpStarUI"}}) {
        openPiece({.id = id, .pos = kBag});
        game.tap("btnUse");
        EXPECT_EQ(followed, screen);
    }
}

TEST(ItemTips, UsingWearingAndBreakingDownReachTheServer) {
    OnlineGame game;
    game.enterWorld();
    for (const auto& [id, button] : {std::pair(301, "btnUse"), {2194, "btnWear"}, {108000, "btnWear"}}) {
        openPiece({.id = id, .count = 5, .pos = kBag});
        game.tap(button);
        game.wait(0.5);
    }
    openPiece({.id = 101100, .pos = kBag});
    game.tap("btnResolve");
    game.tap("btn_sure");
    game.frames(3);
    EXPECT_THAT(game.server.received(C2S_EQUIP_DECOMPOSE), ElementsAre(Value::table({{"oid", 7}})));
    EXPECT_THAT(game.server.received(C2S_ITEM_USE), ElementsAre(Value::table({{"oid", 7}, {"count", 1}})));
    EXPECT_THAT(game.server.receivedScripts("L_C2S_M_29"), ElementsAre(Value::table({{"oid", 7}, {"code", 1}})));
    EXPECT_THAT(game.server.receivedScripts("L_C2S_M_58"), ElementsAre(Value::table({{"code", 1}, {"cloak_oid", 7}})));
}

TEST(ItemTips, ShowsThePieceOfAnotherPlayerAndNothingForAnUnknownOid) {
    Game game;
    EquipTips& tip = EquipTips::getInstance();
    const ItemRecord piece{
        .oid = 9, .id = 101203, .type = g_ITEM_TYPE_ZHUANG_BEI, .pos = kBag, .quality = 4, .esra = 3, .d2 = 880};
    ShownObjects::s2cObjectTips(piece.toValue().set("SFROM", g_SFROM_CHAT).set("OTYPE", g_OBJECTTYPE_ITEM));
    EXPECT_EQ(tip.get("txtName").text(), "鱼肠剑 +3");
    EXPECT_EQ(tip.get("txtKind").text(), "神工 · 装备 · 天兵");
    EXPECT_TRUE(game.seesText("评分：880"));
    EXPECT_THAT(buttonsOf(tip), testing::IsEmpty());

    tip.setEquipOid(9);
    tip.Show();
    tip.setTipsPosition(1, 1);
    EXPECT_FALSE(tip.IsShow());
}

TEST(ItemTips, StaysInsideTheWindowListsSourcesAndClosesAtATapOutside) {
    Game game({.draw = true});
    std::string followed;
    FuncKey::dispatcher = [&](std::string_view key, auto, auto) { return followed = key, true; };
    ItemSourceTips& tip = ItemSourceTips::getInstance();
    tip.setItemId(104, g_ITEM_TIPS_NO_BUTTON_TYPE);
    tip.Show();
    EXPECT_FALSE(game.sees("btnSource1"));
    tip.setTipsPosition(720, 540);
    tip.setItemBind(g_BIND_ITEM);
    EXPECT_NEAR(tip.bg()->worldBox().x, 720, 0.01);
    EXPECT_NEAR(tip.bg()->worldBox().top(), 540, 0.01);
    EXPECT_TRUE(game.sees("imgBind"));
    tip.showSourceLayour();
    tip.setTipsPosition(1270, 10);
    EXPECT_LE(tip.bg()->worldBox().right(), 1280);
    EXPECT_GE(tip.bg()->worldBox().y, 0);
    game.tap("btnSource2");
    EXPECT_EQ(followed, "ui_MallUI_104");

    MissionData::state().maxNormalIndex = 100006;
    tip.setItemId(1000);
    tip.Show();
    EXPECT_TRUE(game.seesText("英灵问世·酒肉和尚(精英)"));
    EXPECT_EQ(tip.get("btnSource1").find<Widget>("txtGo")->text(), "已开启");
    EXPECT_EQ(tip.get("btnSource2").find<Widget>("txtGo")->text(), "未开启");
    game.shot("item-stages");
    game.tap("txtDesc");
    game.wait(0.3);
    EXPECT_TRUE(tip.IsShow());
    game.touch({20, 20});
    game.wait(0.3);
    EXPECT_FALSE(tip.IsShow());
}

TEST(HellRuleUI, ShowsTheRulesOfAKeyOrAGivenText) {
    Game game;
    Func::showHelpDescByKey("WashDesc");
    EXPECT_EQ(game.textOf("windowTitle"), "驯养");
    EXPECT_TRUE(game.seesText("洗髓会让召唤兽回到1级"));
    HellRuleUI::getInstance().setDesc("每日一次");
    EXPECT_EQ(game.textOf("windowTitle"), "规则说明");
    EXPECT_TRUE(game.seesText("每日一次") && !game.seesText("洗髓"));
    UIManager::callUIFunction("HellRuleUI", "setDesc", nullptr);
    EXPECT_TRUE(HellRuleUI::getInstance().IsShow() && !game.seesText("每日一次"));
}

}  // namespace
}  // namespace vuro
