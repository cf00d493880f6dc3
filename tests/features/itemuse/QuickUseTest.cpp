#include "config/world/BodyIds.h"
#include "core/state/FightState.h"
#include "features/bag/BagGame.h"
#include "features/home/Home.h"
#include "features/quickuse/QuickUse.h"
#include "features/quickuse/QuickUseTipsUI.h"
#include "features/rewards/HubGame.h"
#include "features/treasuremap/TreasureMap.h"
#include "model/items/ItemRequests.h"
#include "network/Protocol.h"
#include "server/features/battle/Fights.h"
#include "server/features/items/Items.h"
#include "ui/page/UIManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

constexpr int kShirt = 100100, kStaff = 102100, kGiftPack = 3001, kRedPacket = 3006, kMap = 5100;

void givePiece(BagGame& game, int itemId, int quality) {
    ASSERT_TRUE(server::grant(game.server.player(), {.items = {{.id = itemId, .quality = quality}}}));
    game.settle();
}

TEST(QuickUse, ASwordIsOfferedAndThenWornOnTheMapAndOnTheDoll) {
    BagGame game(1, {.draw = true});
    game.give(kStaff);
    EXPECT_FALSE(game.sees("opBtn")) << "it is another class's";
    game.give(kSword);
    EXPECT_EQ(game.textOf("PanelItem__nameLabel"), "普通的铁剑");
    EXPECT_EQ(game.textOf("opTxt"), "装 备");
    game.wait(1);
    game.shot("itemuse/quick-use");
    game.click("opBtn");
    EXPECT_FALSE(game.sees("opBtn"));
    EXPECT_EQ(game.textOf("txtChange"), "攻击力  +22");
    game.wait(0.7);
    game.shot("itemuse/gains");
    game.wait(5);
    EXPECT_FALSE(game.sees("txtChange"));
    const int sword = roleWeaponModel(game.role().job);
    EXPECT_EQ(ObjectMng::getSelfObject()->GetBodyPartId(OBJECTBODY_WEAPON), sword);

    game.give(kSword);
    EXPECT_FALSE(game.sees("opBtn")) << "it is no better";
    game.click("btnBackpack");
    EXPECT_EQ(game.shownAt("zbPanel_2"), stack(kSword));
    EXPECT_EQ(figureIn(*Hands::findOnScreen("rolePanel"))->GetBodyPartId(OBJECTBODY_WEAPON), sword);

    game.click("zbPanel_2");
    game.click("btnTakeOff");
    EXPECT_FALSE(game.sees("txtChange"));
    game.click("PanelList__cell2");
    game.click("btnWear");
    EXPECT_EQ(game.textOf("txtChange"), "攻击力  +22");
    game.wait(0.5);
    game.shot("itemuse/gains-in-bag");
}

TEST(QuickUse, AnOfferCoversNoButtonAndWaitsOutWindowsAndFights) {
    BagGame game(1);
    game.give(kSword);
    ASSERT_TRUE(game.sees("PanelItem"));
    Home::setTempBackBtnStatus(true);
    const Rect offer = Hands::findOnScreen("PanelItem")->worldBox();
    for (const char* button : {"btnTempBack", "btnTask", "btnBackpack", "btnSetUp"}) {
        ASSERT_TRUE(game.waitFor(button)) << button;
        EXPECT_FALSE(offer.intersects(Hands::findOnScreen(button)->worldBox())) << button;
    }

    game.tap("btnSetUp");
    game.wait(0.5);
    EXPECT_FALSE(game.sees("opBtn"));
    UIManager::closeUI("SystemSetUp");
    ASSERT_TRUE(game.waitFor("opBtn"));

    UIManager::showUI("NpcTalkUI");
    game.wait(0.5);
    EXPECT_FALSE(game.sees("opBtn"));
    UIManager::closeUI("NpcTalkUI");
    ASSERT_TRUE(game.waitFor("opBtn"));

    server::fightMonsters(game.server.player(), {10001});
    ASSERT_TRUE(game.waitFor("cmd10"));
    EXPECT_FALSE(game.sees("opBtn"));
    game.tap("cmd10");
    ASSERT_TRUE(game.waitFor("opBtn", 60));
    EXPECT_FALSE(game.sees("cmd10"));
}

TEST(QuickUse, OnlyTheBestOfASlotWaitsAndWeaponsComeBeforeClothesAndGifts) {
    BagGame game;
    game.give(kGiftPack);
    game.give(kRedPacket, 7);
    game.give(kShirt);
    for (const int quality : {1, 3, 2}) givePiece(game, kSword, quality);
    for (const auto& [oid, record] : BackpackData::getBackPackData()) QuickUse::checkItem(oid);

    const Vec2 button = Hands::findOnScreen("opBtn")->worldBox().center();
    for (const char* offer : {"新手礼包", "传说的铁剑", "普通的粗布短衫", "红包"}) {
        EXPECT_EQ(game.textOf("PanelItem__nameLabel"), offer);
        game.touch(button), game.touchAtOnce(button);  // a double tap takes one
        game.wait(0.5);
    }
    EXPECT_FALSE(game.sees("opBtn"));
    EXPECT_EQ(game.server.received(C2S_ITEM_USE).back()["count"], 7);
    EXPECT_EQ(BackpackData::getEquipData().size(), 2u);
}

TEST(QuickUse, APieceIsOfferedNoLongerOnceABetterOneIsWorn) {
    BagGame game;
    for (const int quality : {1, 2, 3}) givePiece(game, kSword, quality);
    ASSERT_TRUE(game.sees("opBtn"));
    const ItemList swords = BackpackData::getItemListByItemType(g_ITEM_TYPE_ZHUANG_BEI);
    ItemRequests::wear(*std::ranges::find(swords, 3, &ItemRecord::quality));
    game.settle();
    EXPECT_FALSE(game.sees("opBtn"));
}

TEST(QuickUse, AMapCutsInCountsDownAndIsDugUp) {
    BagGame game;
    game.give(kMap);
    EXPECT_FALSE(game.sees("opBtn"));
    game.give(kGiftPack);
    TreasureMap::useItemById(kMap);
    ASSERT_TRUE(game.waitUntil([&] { return game.textOf("opTxt") == "使用（9）"; }));
    game.tap("btnSetUp");
    game.wait(20);
    EXPECT_EQ(BackpackData::getCountByItemId(kMap), 1) << "dug up unseen";
    UIManager::closeUI("SystemSetUp");
    game.wait(8.5);
    EXPECT_EQ(game.textOf("opTxt"), "使用（1）");
    game.wait(1);
    EXPECT_EQ(game.textOf("PanelItem__nameLabel"), "新手礼包");
    EXPECT_TRUE(game.waitUntil([] { return BackpackData::getCountByItemId(kMap) == 0; }));
}

TEST(TreasureMaps, TheServerLeadsToASiteWhereATrapMayEndTheDigging) {
    BagGame game;
    game.give(kMap, 11);
    const Vec2 start = ObjectMng::getSelfObject()->position();
    const Value site = Value::table({{"oid", BackpackData::getItemOidByIdPos(kMap, g_ITEM_POSITION_POCKET)},
                                     {"mapid", game.role().place.mapId},
                                     {"x", int(start.x / 16) + 14},
                                     {"y", int(start.y / 16)}});
    game.server.player().script("S2", site);
    ASSERT_TRUE(game.waitUntil([&] { return game.seesText("挖宝中"); }));
    EXPECT_GT(ObjectMng::getSelfObject()->position().x, start.x + 60);
    game.server.player().script("s2cWBjiguan");
    game.wait(4);
    EXPECT_EQ(BackpackData::getCountByItemId(kMap), 11);

    game.server.player().script("S2", site);
    ASSERT_TRUE(game.waitUntil([&] { return game.seesText("是否用10张藏宝图兑换"); }));
    game.click("btn_sure");
    EXPECT_EQ(BackpackData::getCountByItemId(kMap), 0);
    EXPECT_EQ(BackpackData::getCountByItemId(kMap + 1), 1);
}

TEST(TreasureMaps, AGreatMapLeadsToItsHoardAndEveryFourthSiteIsGuarded) {
    constexpr int kAncientMap = 18002;
    BagGame game;
    for (const int map : {kMap + 1, kAncientMap}) {
        game.give(map);
        TreasureMap::useItem(BackpackData::getItemOidByIdPos(map, g_ITEM_POSITION_POCKET));
        EXPECT_TRUE(game.waitUntil([&] { return game.seesText("图上画的是"); }, 10));
        EXPECT_TRUE(game.waitUntil([&] { return BackpackData::getCountByItemId(map) == 0; }, 120));
        EXPECT_TRUE(game.waitUntil([&] { return game.seesText("挖到了"); }, 10));
    }

    game.give(kMap, 4);
    for (int digs = 1; digs <= 4; ++digs) {
        EXPECT_FALSE(fightState().inFight);
        const Vec2 start = ObjectMng::getSelfObject()->position();
        TreasureMap::useItem(BackpackData::getItemOidByIdPos(kMap, g_ITEM_POSITION_POCKET));
        EXPECT_TRUE(game.waitUntil([&] { return BackpackData::getCountByItemId(kMap) == 4 - digs; }, 10));
        EXPECT_NE(ObjectMng::getSelfObject()->position(), start) << "dug where he stood";
    }
    EXPECT_TRUE(game.waitUntil([] { return fightState().inFight; }));
}

TEST(QuickUse, EveryLevelThatWasPassedBringsItsScanAndItsGuide) {
    BagGame game(21, {.draw = true});
    game.give(kGiftPack);
    game.click("PanelItem__btnClose");
    QuickUse::checkBackpackItem(20);
    EXPECT_FALSE(game.sees("PanelItem"));

    QuickUse::checkBackpackItem(19);
    game.give(kSword);
    EXPECT_TRUE(game.sees("PanelItem"));
    game.click("PanelItem__btnClose");
    EXPECT_EQ(game.textOf("txtLBTitle"), "领取升级礼包");
    game.shot("itemuse/gift-guide");
    ASSERT_TRUE(server::pay(game.server.player(), server::Goods::item(kGiftPack)));
    game.settle();
    EXPECT_TRUE(game.sees("PanelLibao")) << "it went with the item that was offered before";
    game.wait(60);
    EXPECT_FALSE(game.sees("PanelLibao") || game.sees("PanelItem")) << "what was closed away came back";
}

TEST(QuickUse, AGiftThatWasTakenBringsItsGearInPlaceOfItsGuide) {
    HubGame game(20);
    QuickUse::addLiBaoGuide(1);
    ASSERT_TRUE(game.waitFor("PanelLibao"));
    game.open(RewardType::djlbIndex);
    game.claim("10__lqBtn");
    game.claim("20__lqBtn");
    UIManager::closeUI("RewardUI");
    ASSERT_TRUE(game.waitFor("PanelItem"));
    EXPECT_EQ(game.textOf("opTxt"), "装 备");
    game.tap("PanelItem__btnClose");
    QuickUse::addLiBaoGuide(1);
    game.wait(0.5);
    EXPECT_FALSE(game.sees("PanelLibao"));
}

TEST(QuickUse, WhatComesWhileAGuideStandsIsOfferedAfterIt) {
    BagGame game(21);
    for (const bool closes : {true, false}) {
        QuickUse::addLiBaoGuide(1);
        ASSERT_TRUE(game.waitFor("PanelLibao"));
        game.give(kGiftPack);
        EXPECT_TRUE(game.sees("PanelLibao"));
        closes ? game.tap("btnLBClose") : game.wait(60);
        EXPECT_TRUE(game.waitFor("PanelItem"));
        EXPECT_EQ(game.textOf("opTxt"), "使 用");
        game.wait(1);  // or it counts as the second of a double tap
        game.tap("PanelItem__btnClose");
    }
}

TEST(QuickUse, AnOfferToSellGoesWithItsTreasure) {
    constexpr int kTreasures[] = {4004, 4005, 4006};
    BagGame game;
    for (const int treasure : kTreasures) game.give(treasure);
    for (const int treasure : {kTreasures[1], kTreasures[0]}) {
        EXPECT_EQ(game.textOf("nameLabel"), ItemsConf::getItemsDataByItemId(kTreasures[0])->name);
        ASSERT_TRUE(server::pay(game.server.player(), server::Goods::item(treasure)));
        game.settle();
    }
    EXPECT_EQ(game.textOf("nameLabel"), ItemsConf::getItemsDataByItemId(kTreasures[2])->name);
}

TEST(QuickUse, OffersToSellGiveWayToTheLevelsGiftAndGoTogetherAfterAWhile) {
    BagGame game(21, {.draw = true});
    for (const int treasure : {4005, 4006}) game.give(treasure);
    ASSERT_TRUE(game.seesText("出 售"));
    game.shot("itemuse/sale");
    QuickUse::addLiBaoGuide(1);
    game.wait(20);
    EXPECT_TRUE(game.sees("PanelLibao"));
    EXPECT_FALSE(game.seesText("出 售"));
    game.tap("btnLBClose");
    game.wait(1);
    EXPECT_TRUE(game.seesText("出 售")) << "its time ran while nobody saw it";
    game.wait(15);
    EXPECT_FALSE(game.seesText("出 售"));

    for (const int treasure : {4004, 4007}) game.give(treasure);
    ASSERT_TRUE(game.waitFor("btnClose"));
    game.tap("btnClose");
    QuickUseTipsUI::getInstance().addData("a", "res/itemsIcon/2000116.png", "好", {});
    game.wait(0.5);
    EXPECT_EQ(game.textOf("nameLabel"), "a") << "one that was closed away came back";
}

TEST(QuickUse, QueuedActionsRunInOrderAndOutliveAClosing) {
    Game game;
    std::string ran;
    const auto offer = [&](const char* name) {
        QuickUseTipsUI::getInstance().addData(name, "res/itemsIcon/2000116.png", "好", [&ran, name] { ran += name; });
    };
    offer("a"), offer("b");
    game.tap("btnClose");
    offer("c");
    game.doubleTap("opBtn");
    EXPECT_EQ(ran, "b") << "the second half of a double tap was for the same offer";
    game.tap("opBtn");
    EXPECT_EQ(ran, "bc");
    EXPECT_FALSE(game.sees("opBtn"));
}

}  // namespace
}  // namespace vuro
