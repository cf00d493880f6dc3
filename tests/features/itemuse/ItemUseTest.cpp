#include "config/items/ChosenGifts.h"
#include "features/bag/BagGame.h"
#include "features/itempicker/CommitTaskItemUI.h"
#include "features/itemuse/DXYGiftUI.h"
#include "features/itemuse/PetAddExp.h"
#include "features/merchant/TradingHouse.h"
#include "model/items/ItemRequests.h"
#include "model/links/Links.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "server/features/Pets.h"
#include "server/features/items/Gear.h"
#include "server/features/items/Items.h"
#include "ui/page/UIManager.h"

namespace vuro {
namespace {

using namespace testing;
using BackpackData::getCountByItemId;

constexpr int kGift = 3013, kPetFood = 106, kShard = 609, kShirt = 100100;

void givePieces(BagGame& game, int itemId, std::initializer_list<int> qualities) {
    for (const int quality : qualities)
        ASSERT_TRUE(server::grant(game.server.player(), {.items = {{.id = itemId, .quality = quality}}}));
    game.settle();
    UIManager::closeUI("QuickUseUI");
}

void pick(BagGame& game, std::string_view cell) {
    game.click(cell);
    UIManager::closeUI("EquipTips");
}

bool told(BagGame& game, std::string_view text) {
    return game.waitUntil([&] { return game.seesText(text); });
}

TEST(HandIn, EachFilterListsItsItemsAndSendsItsRequest) {
    BagGame game(1, {.draw = true});
    for (const char* request : {"c2s_task_paid_item", "c2s_task_paid_equip"})
        game.server.replaceScript(request, [](server::Player&, const Value&) {});
    givePieces(game, kSword, {2, 3});
    givePieces(game, kShirt, {3});
    CommitTaskItemUI& window = CommitTaskItemUI::getInstance();
    const struct {
        std::function<void()> open;
        int listed;
        const char* request;
    } cases[] = {
        {[&] { window.showCommitTaskItemUI(7, kSword, 3); }, 1, "c2s_task_paid_equip"},
        {[&] { window.showCommitTaskItemUI(7, kSword); }, 2, "c2s_task_paid_equip"},
        {[&] { window.showCommitTaskByType(7, g_ITEM_TYPE_ZHUANG_BEI); }, 3, "c2s_task_paid_item"},
        {[&] { window.showCommitTaskByBW(7, g_ITEM_SUBTYPE_YI_FU, -1); }, 1, "c2s_task_paid_equip"},
        {[&] { window.showCommitTaskByLevel(7, 1, 3); }, 2, "c2s_task_paid_equip"},
    };
    for (const auto& [open, listed, request] : cases) {
        open();
        const std::string last = valueToString("cell", listed);
        ASSERT_TRUE(game.cellAt(last));
        EXPECT_FALSE(game.cellAt(valueToString("cell", listed + 1)));
        const int64_t oid = game.cellAt(last)->itemOid;
        if (listed > 1) {  // a single one is picked already
            game.click("tiJiaoBtn");
            EXPECT_TRUE(window.IsShow()) << "nothing is picked yet";
            game.click(last);
            if (listed == 3) game.shot("itemuse/hand-in");
            UIManager::closeUI("EquipTips");
        }
        game.click("tiJiaoBtn");
        EXPECT_EQ(game.server.receivedScripts(request).back(), Value::table({{"id", 7}, {"oid", oid}}));
        EXPECT_FALSE(window.IsShow());
        game.wait(0.5);
    }
}

TEST(HandIn, APreciousItemIsConfirmedAndOnlyForTheOpeningThatAsked) {
    BagGame game(1, {.draw = true});
    game.server.replaceScript("c2s_task_paid_equip", [](server::Player&, const Value&) {});
    givePieces(game, kSword, {g_ITEM_QUALITY_SHEN_GONG});
    for (const bool reopened : {true, false}) {
        CommitTaskItemUI::getInstance().showCommitTaskItemUI(7, kSword);
        pick(game, "cell1");
        game.click("tiJiaoBtn");
        reopened ? CommitTaskItemUI::getInstance().showCommitTaskItemUI(8, kSword)
                 : void(game.shot("itemuse/precious"));
        dynamic_cast<Widget&>(*Hands::findOnScreen("btnSure")).fire(TouchPhase::Ended);
        game.settle();
        EXPECT_THAT(game.server.receivedScripts("c2s_task_paid_equip"), SizeIs(reopened ? 0 : 1));
    }
}

TEST(BreakingDown, TheConfirmActsOnThePieceThatWasAskedAbout) {
    BagGame game(1, {.draw = true});
    givePieces(game, kSword, {4, 3});
    givePieces(game, kShirt, {4});
    game.server.player().script("s2cShowUiFn", Value::table({{"uikey", "ResolveEquipUI"}}));
    game.click("tiJiaoBtn");
    EXPECT_TRUE(told(game, "请先选择一件神工装备"));
    EXPECT_EQ(game.shownAt("cell3"), kNothing);
    pick(game, "cell1");
    game.click("tiJiaoBtn");
    game.shot("itemuse/break-down");
    dynamic_cast<Widget&>(*Hands::findOnScreen("cell2")).fire(TouchPhase::Ended);
    UIManager::closeUI("EquipTips");
    game.click("btnSure");
    EXPECT_EQ(game.shownAt("cell1"), stack(kShirt));
    EXPECT_EQ(game.shownAt("cell2"), kNothing);
    EXPECT_EQ(getCountByItemId(kShard, 1), 3);
}

TEST(BreakingDown, APieceWithStarsIsNamedAndSparedByARun) {
    BagGame game;
    givePieces(game, kSword, {2, 2, 2});
    const int64_t best = BackpackData::getItemOidById(kSword);
    server::changeItems(game.server.player(), [best](server::Belongings& own) {
        ItemRecord& piece = own.items.at(best);
        piece.esra = 9;
        piece.tr = server::preciousMark(piece);
        return "";
    });
    game.settle();
    EXPECT_EQ(ItemRequests::countResolvableLike(*BackpackData::getItemDataByOid(best)), 2u);
    ItemRequests::aotoResolveEquip(2);
    game.settle();
    EXPECT_EQ(getCountByItemId(kSword), 1);
    CommitTaskItemUI::getInstance().showCommitTaskItemUI(7, kSword);
    game.click("tiJiaoBtn");
    EXPECT_THAT(game.textOf("txtQuestion"), HasSubstr(" +9】是贵重物品"));
}

TEST(BreakingDown, TheSmithMakesThePiecesAndJoinsTheirShards) {
    constexpr int kStone = 605;
    BagGame game(60);
    server::Player& player = game.server.player();
    server::forgeDivineEquipment(player);
    EXPECT_TRUE(told(game, "神工石不足"));
    server::joinDivineShards(player);
    EXPECT_TRUE(told(game, "神工石碎片不足，需要10个"));
    game.give(server::Goods::item(kShard, 10));
    server::joinDivineShards(player);
    game.settle();
    EXPECT_EQ(getCountByItemId(kStone), 1);
    server::forgeDivineEquipment(player);
    game.settle();
    EXPECT_EQ(getCountByItemId(kStone), 0);

    const auto isDivine = [](const auto& held) {
        return held.second.type == g_ITEM_TYPE_ZHUANG_BEI && held.second.quality == g_ITEM_QUALITY_SHEN_GONG;
    };
    const auto& bag = BackpackData::getItemDataByPos(g_ITEM_POSITION_POCKET);
    ASSERT_EQ(std::ranges::count_if(bag, isDivine), 1);
    EXPECT_TRUE(UIManager::isShow("QuickUseUI")) << "it is better than what the role wears";
    ItemRequests::aotoResolveEquip({}, std::ranges::find_if(bag, isDivine)->first);
    game.settle();
    EXPECT_FALSE(UIManager::isShow("QuickUseUI")) << "it is gone";
}

TEST(BreakingDown, AnAccessoryLeavesNoPetFood) {
    BagGame game(60);
    for (const ItemRow& row : ItemsConf::data()) {
        if (row.name != "沉香念珠") continue;
        game.give(row.id);
        const auto& bag = BackpackData::getItemDataByPos(g_ITEM_POSITION_POCKET);
        const auto bead = std::ranges::find(bag, row.id, [](const auto& held) { return held.second.id; });
        ASSERT_NE(bead, bag.end());
        const int food = getCountByItemId(kPetFood);
        ItemRequests::aotoResolveEquip({}, bead->first);
        game.settle();
        EXPECT_EQ(getCountByItemId(row.id), 0);
        EXPECT_EQ(getCountByItemId(kPetFood), food);
        return;
    }
    FAIL();
}

TEST(BreakingDown, ARunEndsAtAFailureAndALaterSuccessDoesNotWakeIt) {
    BagGame game;
    givePieces(game, kSword, {2, 2, 2});
    int asked = 0;
    game.server.replaceFrame(C2S_EQUIP_DECOMPOSE, [&](server::Player& player, const Value& request) {
        const bool done = ++asked != 2 && server::takeItem(player, request["oid"].toInt64());
        player.script("S68", Value::table({{"ret", int{done}}}));
    });
    ItemRequests::aotoResolveEquip(2);
    game.settle();
    game.server.player().script("S68", Value::table({{"ret", 1}}));
    game.settle();
    EXPECT_EQ(asked, 2);
    EXPECT_EQ(getCountByItemId(kSword), 2);
}

TEST(ChosenGift, ThreeOfFiveBecomeTheTickedReward) {
    BagGame game(1, {.draw = true});
    game.give(kGift, 5);
    game.click("opBtn");
    EXPECT_EQ(game.textOf("descLabel"), "（获得所选全部奖励）");
    game.click("option2__gouBtn");
    game.shot("itemuse/gift");
    game.click("getBtn");
    EXPECT_TRUE(game.seesText("【神工石】"));
    game.click("addBtn");
    game.click("addBtn");
    game.click("btnSure");
    EXPECT_EQ(getCountByItemId(kGift), 2);
    EXPECT_EQ(getCountByItemId(605), 3);

    const int64_t oid = BackpackData::getItemOidById(kGift);
    for (const auto& [choice, count] : {std::pair(1, 3), {1, -1}, {9, 1}})
        NetSendScript("L_C2S_M_61", Value::table({{"item_oid", oid}, {"rand_id", choice}, {"count", count}}));
    game.settle();
    EXPECT_EQ(getCountByItemId(kGift), 2);
}

TEST(PetFood, ATapFeedsOnceAndAHoldGoesOnUntilTheFoodIsGone) {
    BagGame game(60, {.draw = true});
    const int64_t pet = server::grantPet(game.server.player(), 102)->oid;
    game.give({.items = {{.id = kPetFood, .count = 3, .bound = true}, {.id = kPetFood, .count = 3}}});
    PetAddExp::getInstance().Show();
    PetAddExp::getInstance().InitData(BackpackData::getItemOidById(kPetFood));
    const std::string entry = valueToString("pet", pet);
    const int64_t food = getCountByItemId(kPetFood);
    game.click(entry);
    EXPECT_EQ(game.textOf(entry + "__num"), "X1");
    EXPECT_EQ(game.server.received(C2S_ITEM_USE).back()["targetOid"], pet);

    const Vec2 point = Hands::findOnScreen(entry)->worldBox().center();
    game.drag(point, point, 32);
    game.settle();
    game.shot("itemuse/pet-food");
    EXPECT_EQ(getCountByItemId(kPetFood), food - 5);
    EXPECT_EQ(game.textOf(entry + "__num"), "X5");
    game.drag(point, point, 32);
    EXPECT_TRUE(told(game, "经验道具已经用完了"));
    game.wait(1.2);
    EXPECT_EQ(game.textOf(entry + "__num"), "");
}

TEST(TradingHouse, SellsTheLinkedItemOnceToTheIdleDriverAndChecksRequests) {
    BagGame game(1, {.draw = true});
    const int64_t silver = game.role().coinsOf(g_COINS_MONEY);
    FuncKey::goTo("ui_SHBuyItem_301");
    game.shot("itemuse/trading-house");
    const auto goods = TradingHouse::selecItemInfoData().value();
    EXPECT_EQ(goods.itemid, kPotion);
    TradingHouse::gmItemBtn();
    TradingHouse::gmItemBtn();
    game.click("addBtn");
    game.click("gmItemBtn");
    for (const auto& [id, count] : {std::pair(kSword, 1), {kPotion, -1}, {kPotion, 99}})
        NetSendScript("c2s_sh_buy", Value::table({{"id", id}, {"count", count}}));
    game.settle();
    EXPECT_EQ(getCountByItemId(kPotion), 3);
    EXPECT_EQ(game.textOf("txtMoney"), std::to_string(silver - 3 * goods.price));

    game.type("editSearch", "藏宝图");
    game.click("btnSearch");
    EXPECT_TRUE(game.sees("goods5100"));
    EXPECT_FALSE(game.sees("goods301"));
}

TEST(ItemUses, WhateverHasAUseButtonCanBeUsed) {
    OnlineGame game;
    game.server.options.startLevel = 80;
    game.enterWorld();
    for (const ItemRow& item : ItemsConf::data()) {
        if (item.use == 0 || !item.useUrl.empty() || !item.fight.empty() || isChosenGift(item)) continue;
        server::Player& player = game.server.player();
        player.role.state<server::Belongings>() = {};
        ASSERT_TRUE(server::grant(player, server::Goods::item(item.id))) << item.id;
        NetSend(C2S_ITEM_USE,
                Value::table({{"oid", player.role.state<server::Belongings>().items.begin()->first}, {"count", 1}}));
        game.frames(2);
        EXPECT_FALSE(game.seesText("这件物品现在无法使用")) << item.id << " " << item.name;
    }
}

TEST(BadgeStone, AStageThatIsNotReachedRefuses) {
    BagGame game;
    FuncKey::goTo(ItemsConf::getItemsDataByItemId(1526)->useUrl);
    ASSERT_TRUE(game.waitFor("source100019__name"));
    EXPECT_THAT(game.textOf("source100019__name"), EndsWith("(未开放)"));
    game.click("source100019");
    EXPECT_TRUE(told(game, "该关卡尚未开放!"));
    EXPECT_TRUE(game.sees("levelLayer"));
}

}  // namespace
}  // namespace vuro
