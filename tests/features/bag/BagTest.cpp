#include "config/combat/ExpConf.h"
#include "config/world/BodyIds.h"
#include "core/audio/DRAudioEngine.h"
#include "core/state/CrossServer.h"
#include "features/bag/Bag.h"
#include "features/bag/BagGame.h"
#include "features/bag/ItemSellUI.h"
#include "features/login/LoginFlow.h"
#include "model/items/ItemRequests.h"
#include "network/Protocol.h"
#include "server/features/Pets.h"
#include "server/features/tasks/Ledger.h"
#include "support/Peer.h"
#include "ui/notice/TipsLayer.h"
#include "ui/page/UIManager.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

using namespace testing;
using server::Goods;

bool isHeard(std::string_view file) {
    bool found = false;
    DRAudioEngine::forEachChannel(DRAudioEngine::ChannelType::EFFECT,
                                  [&](const DRAudioEngine::Channel& channel) { found |= channel.soundFile == file; });
    return found;
}

BaseObject& doll() { return *figureIn(*Hands::findOnScreen("rolePanel")); }

void scrollToEnd(BagGame& game, std::string_view grid) {
    const Vec2 middle = Hands::findOnScreen(grid)->worldBox().center();
    for (int drag = 0; drag < 12; ++drag) game.drag(middle - Vec2(0, 180), middle + Vec2(0, 180));
    game.wait(2);
}

TEST(Bag, ASwordIsWornOnTheDollAndOnTheMapAndOthersSeeIt) {
    BagGame game(1, {.draw = true});
    Peer other(game.server, "路人甲");
    other.enter();
    const int64_t powerBefore = OwnPlayer::getInstance().getSelfDegree();
    game.give(kSword);
    EXPECT_TRUE(game.seesText("铁剑"));
    game.click("btnBackpack");
    EXPECT_EQ(doll().GetBodyPartId(OBJECTBODY_WEAPON), 0);
    game.click("PanelList__cell1");
    game.shot("bag/tip");
    game.click("btnWear");
    const int sword = roleWeaponModel(game.role().job);
    EXPECT_EQ(game.shownAt("zbPanel_2"), stack(kSword));
    EXPECT_EQ(game.shownAt("PanelList__cell1"), kNothing);
    EXPECT_EQ(doll().GetBodyPartId(OBJECTBODY_WEAPON), sword);
    EXPECT_EQ(ObjectMng::getSelfObject()->GetBodyPartId(OBJECTBODY_WEAPON), sword);
    EXPECT_EQ(other.received(S2C_FEATURE).back()["feature"]["w"], firstWeaponShape(game.role().job));
    EXPECT_GT(Value(game.textOf("degreeLabel")).toInt64(), powerBefore);

    game.wait(4);  // until the notices are gone
    game.click("degreeLabel");
    EXPECT_EQ(game.textOf("rootPanel__degree"), game.textOf("degreeLabel"));
    EXPECT_EQ(Value(game.textOf("rootPanel__gear")).toInt64(), Value(game.textOf("degree")).toInt64() - powerBefore);
    game.shot("bag/power");
    game.click("Image_5");  // covered: it closes what lies over it
    EXPECT_FALSE(UIManager::isShow("FightingPowerUI"));

    game.click("zbPanel_2");
    game.click("btnTakeOff");
    EXPECT_EQ(game.shownAt("PanelList__cell1"), stack(kSword));
    EXPECT_EQ(ObjectMng::getSelfObject()->GetBodyPartId(OBJECTBODY_WEAPON), 0);
    EXPECT_EQ(game.textOf("degreeLabel"), std::to_string(powerBefore));
    EXPECT_TRUE(game.agrees());
}

TEST(Bag, APotionGoesToTheWarehouseComesBackAndIsSold) {
    BagGame game(1, {.draw = true});
    game.give(kPotion, 12);
    game.click("btnBackpack");
    game.click("ckBtn");
    game.click("addBtn");
    game.click("addBtn");
    EXPECT_EQ(game.textOf("pageLabel"), "2/2");
    game.click("backListPanel__cell1");
    game.click("btnMove");
    EXPECT_EQ(game.shownAt("storeListPanel__cell1"), stack(kPotion, 12));
    EXPECT_EQ(BackpackData::getStoreData().begin()->second.grid, 26);
    EXPECT_EQ(game.shownAt("backListPanel__cell1"), kNothing);

    game.click("btnQuick");
    EXPECT_TRUE(game.seesText("点击物品可以快捷存取"));
    game.click("storeListPanel__cell1");
    EXPECT_EQ(game.shownAt("storeListPanel__cell1"), kNothing);
    EXPECT_FALSE(game.server.received(C2S_ITEM_PUT).back().has("to_sub_pos"));

    game.click("bbBtn");
    game.click("PanelList__cell1");
    game.click("btnSell");
    EXPECT_EQ(game.textOf("totalImgLabel"), "1200");
    game.click("cntBg");
    for (const auto& [key, shown] : {std::pair("btnDigit0", "1"),
                                     {"btnDigit9", "12"},
                                     {"btnDelete", "1"},
                                     {"btnDelete", "1"},
                                     {"btnDigit5", "5"}}) {
        game.click(key);
        EXPECT_EQ(game.textOf("cntLabel"), shown) << key;
    }
    game.wait(4);
    game.shot("bag/sell");
    game.click("btnDone");
    game.click("sellBtn");
    EXPECT_EQ(game.shownAt("PanelList__cell1"), stack(kPotion, 7));
    game.click("PanelChickYL");
    EXPECT_EQ(game.textOf("ylLabel"), "10500");
    EXPECT_FALSE(game.sees("jbPanel"));
    EXPECT_TRUE(game.agrees());
}

TEST(Bag, WhatAnErrandHasThePlayerUseLiesAmongTheTaskItems) {
    constexpr int kFormationErrand = 30016, kBanner = 5058;
    BagGame game(45, {.draw = true});
    server::tasks::accept(game.server.player(), *server::tasks::planOf(kFormationErrand));
    game.settle();
    game.click("btnBackpack");
    game.click("rwBtn");
    EXPECT_EQ(game.shownAt("Paneltask__cell1"), stack(kBanner));
    game.shot("bag/task-items");
    game.click("zlBtn");
    EXPECT_EQ(game.shownAt("Paneltask__cell1"), stack(kBanner));
    server::tasks::reachGoal(game.server.player(), *server::tasks::planOf(kFormationErrand));
    game.settle();
    EXPECT_EQ(game.shownAt("Paneltask__cell1"), kNothing);
    EXPECT_TRUE(game.agrees());
}

TEST(Bag, AFullBagSpillsIntoTheTemporaryOne) {
    BagGame game;
    game.give(kSword, 100);
    EXPECT_FALSE(game.sees("btnTempBack"));
    game.give(Goods::item(kPotion, 3) + Goods::item(kIron, 2));
    game.click("PanelItem__btnClose");  // quick use offers a sword
    game.click("btnTempBack");
    game.click("listPanel__cell2");
    EXPECT_EQ(game.shownAt("listPanel__cell2"), stack(kIron, 2));

    const ItemList swords = BackpackData::sort();
    ItemRequests::sell(swords[0].oid, 1);
    game.wait(0.5);
    game.click("listPanel__cell2");
    EXPECT_EQ(game.shownAt("listPanel__cell2"), kNothing);
    ItemRequests::sell(swords[1].oid, 1);
    game.click("yjqhBtn");
    EXPECT_EQ(BackpackData::getCountByItemId(kPotion), 3);
    EXPECT_FALSE(game.sees("btnTempBack"));
    EXPECT_TRUE(game.agrees());
}

TEST(Bag, ALinkThatBreaksBeforeTheAnswerLosesAndDoublesNothing) {
    BagGame game;
    game.give(Goods::item(kPotion, 5) + Goods::item(kSword) + Goods::item(kIron, 4));
    game.click("btnBackpack");
    const auto oidOf = [](int itemId) { return BackpackData::getItemOidById(itemId); };
    const std::function<void()> requests[] = {
        [&] { ItemRequests::itemPut(g_ITEM_POSITION_POCKET, g_ITEM_POSITION_STORE, oidOf(kPotion), 1); },
        [&] { ItemRequests::itemPut(g_ITEM_POSITION_STORE, g_ITEM_POSITION_POCKET, oidOf(kPotion)); },
        [&] { ItemRequests::wear(*BackpackData::getItemDataByOid(oidOf(kSword))); },
        [&] { ItemRequests::sell(oidOf(kIron), 4); },
    };
    const Subscription losingAnswers = game.server.requestCame.subscribe([&](int64_t, MessageCode code, const Value&) {
        if (code == C2S_ITEM_PUT || code == C2S_ITEM_SELL) game.server.setSilent(true);
    });
    for (const auto& request : requests) {
        request();
        game.settle();
        game.server.cut();
        game.server.setSilent(false);
        EXPECT_FALSE(game.agrees()) << &request - requests;
        EXPECT_TRUE(game.waitUntil([&] { return game.agrees(); }, 30)) << &request - requests;
        game.wait(5);
    }
    EXPECT_EQ(BackpackData::getCountByItemId(kPotion), 5);
    EXPECT_EQ(BackpackData::getCountByItemId(kIron), 0);
    EXPECT_EQ(OwnPlayer::getInstance().getSelfMoney(),
              10'000 + 4 * ItemsConf::getItemsDataByItemId(kIron)->recoveryPrice);
    EXPECT_NE(BackpackData::getRoleWeapon(), nullptr);
}

TEST(Bag, TheNextRoleSeesNothingOfTheLastOne) {
    BagGame game(60);
    game.give(kSword, 101);
    game.click("btnBackpack");
    game.click("flBtn");
    game.click("btnCategory3");
    game.click("ckBtn");
    game.click("addBtn");
    game.click("backListPanel__cell1");
    game.click("btnMove");

    setLoginWin();
    game.wait(35);
    game.server.options.startLevel = 1;
    game.enterWorld("沈青禾");
    game.settle();
    EXPECT_THAT(game.role().state<server::Belongings>().items, IsEmpty());
    EXPECT_TRUE(game.agrees());
    EXPECT_FALSE(game.sees("btnTempBack"));
    game.click("btnBackpack");
    EXPECT_EQ(game.textOf("flLabel"), "全部");
    EXPECT_EQ(game.shownAt("zbPanel_2"), kNothing);
    game.click("ckBtn");
    EXPECT_EQ(game.textOf("pageLabel"), "1/2");
}

TEST(Bag, CategoriesPackTheirItemsAndKeepTheirPlaces) {
    BagGame game(1, {.draw = true});
    game.give(Goods::item(kIron) + Goods::item(102200) + Goods::item(kPotion, 2));
    game.click("btnBackpack");
    EXPECT_TRUE(game.cellAt("PanelList__cell2")->part("imgUnUse").isVisible());
    EXPECT_FALSE(game.cellAt("PanelList__cell3")->part("imgUnUse").isVisible());
    scrollToEnd(game, "PanelList");
    game.wait(3);
    game.click("flBtn");
    game.shot("bag/categories");
    game.click("btnCategory2");
    EXPECT_EQ(game.shownAt("PanelList__cell1"), stack(kPotion, 2));
    EXPECT_EQ(game.shownAt("PanelList__cell2"), kNothing);

    game.click("ckBtn");
    EXPECT_EQ(game.textOf("flLabel"), "消耗品");
    game.click("flBtn");
    game.click("btnCategory1");
    EXPECT_TRUE(game.sees("backListPanel__cell210__imgLock"));
}

TEST(Bag, SortingIsForTheTabOnScreenAndNotTooOften) {
    BagGame game;
    game.give(Goods::item(kSword) + Goods::item(kIron) + Goods::item(kPotion));
    game.click("btnBackpack");
    game.click("zlBtn");
    EXPECT_EQ(game.shownAt("PanelList__cell1"), stack(kPotion));
    EXPECT_EQ(game.shownAt("PanelList__cell3"), stack(kSword));
    game.wait(0.5);
    game.click("zlBtn");
    EXPECT_TRUE(game.seesText("请不要太频繁整理背包"));
    game.wait(3);
    game.click("rwBtn");
    EXPECT_FALSE(game.sees("flBtn"));
    game.click("zlBtn");
    EXPECT_THAT(game.server.received(C2S_ITEM_CLEARUP), ElementsAre(Value::table({{"pos", g_ITEM_POSITION_POCKET}}),
                                                                    Value::table({{"pos", g_ITEM_POSITION_TASK}})));
    game.click("scBtn");
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("45级开放市场功能"); }));
    crossServer().g_KUAFU_SEV = true;
    game.click("scBtn");
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("跨服竞技场禁止该操作"); }));
    EXPECT_TRUE(IsPageShow("BackpackUI"));
}

TEST(Bag, MoreCellsCostSilverWhichGoldCanMakeUpFor) {
    BagGame game(1, {.draw = true});
    game.click("btnBackpack");
    scrollToEnd(game, "PanelList");
    game.click("PanelList__cell205");
    EXPECT_EQ(game.textOf("txtAmount"), "90000");
    game.shot("bag/exchange");
    game.click("btnBuy");
    game.settle();
    EXPECT_EQ(BackpackData::openBackNum(), 105);
    EXPECT_EQ(game.role().coinsOf(g_COINS_COIN), 91);
    EXPECT_TRUE(game.waitUntil([&] { return game.seesText("成功扩容背包"); }));

    game.give(Goods::coin(g_COINS_MONEY, 500'000));
    game.click("ckBtn");
    game.click("gmBtn");
    EXPECT_TRUE(game.seesText("是否花费500000银两扩展一个仓库？"));
    game.click("btn_sure");
    EXPECT_EQ(game.textOf("pageLabel"), "1/3");
    for (const auto& [cells, text] :
         {std::pair(160, "仓库已经是最大容量，无法继续扩容"), {125, "元宝不足，是否前往充值？"}}) {
        BackpackData::setSizes({}, cells);
        game.click("gmBtn");
        EXPECT_TRUE(game.waitUntil([&] { return game.seesText(text); })) << cells;
    }
}

TEST(PaperDoll, LocksSourcesTurningAndTheSuit) {
    BagGame game(50, {.draw = true});
    game.click("btnBackpack");
    EXPECT_FALSE(game.sees("PanelLock6"));
    game.click("PanelLock8");
    EXPECT_TRUE(game.seesText("60级开放披风功能"));
    game.click("zbPanel_6");
    game.click("btnTakeOff");
    game.click("PanelItem6");
    EXPECT_EQ(game.textOf("txtName"), "沉香念珠");
    game.touch({20, 20});
    game.wait(0.3);

    doll().setFaceAngle(5);
    const Vec2 button = Hands::findOnScreen("roleturnleft")->worldBox().center();
    game.drag(button, button, 8);
    game.settle();
    const float turned = doll().m_fFaceAngle;
    EXPECT_THAT(turned, AllOf(Ge(300), Le(355)));
    game.settle();
    EXPECT_EQ(doll().m_fFaceAngle, turned);

    EXPECT_EQ(Hands::findOnScreen("nextSxSuitPanel")->childCount(), 5u);
    server::changeItems(game.server.player(), [](server::Belongings& own) {
        for (auto& [oid, item] : own.items) item.esra = item.grid == 1 ? 6 : 9;
        return "";
    });
    game.wait(4);
    EXPECT_EQ(Hands::findOnScreen("curSxSuitPanel")->childCount(), 5u);
    EXPECT_EQ(Hands::findOnScreen("nextSxSuitPanel")->childCount(), 3u);
    game.shot("bag/doll");
    game.click("nextSxSuitPanel");
    EXPECT_EQ(game.textOf("sxTipsTitleTxt"), "【全身星级+8】");
    EXPECT_EQ(game.textOf("sxTipsJhTxt"), "未激活");
    EXPECT_TRUE(game.seesText("生命值增加：") && game.seesText("*最低装备等级[50]/"));
    game.shot("bag/suit");
}

TEST(PetPanel, APetWearsWhatItsLevelAllowsAndItsGainsFloatUp) {
    constexpr int kCollar = 190001, kGreatCollar = 190107;
    BagGame game(60, {.draw = true});
    const int64_t pet = server::grantPet(game.server.player(), 201, 40)->oid;
    game.give(Goods::item(kCollar) + Goods::item(kGreatCollar));
    const auto wear = [&](int itemId) {
        game.click(valueToString("PanelList__cell",
                                 BackpackData::getItemDataByOid(BackpackData::getItemOidById(itemId))->grid));
        game.click("btnWear");
    };
    game.wait(4);
    game.click("btnBackpack");
    game.shot("bag/level-60");
    wear(kCollar);
    EXPECT_TRUE(game.isTold("切换到召唤兽标签才可以使用召唤兽装备"));
    EXPECT_TRUE(game.sees("petZbPanel_0")) << "the tab has no button";

    game.click("btnClose");
    UIManager::callUIFunction("SummonBeastUI", "showTab", 1, 1, pet);
    game.shot("bag/pet-window");
    game.click("equipBtn");
    EXPECT_EQ(game.textOf("lvTxt"), "40");
    game.click("petZbPanel_0");
    EXPECT_TRUE(game.isTold("请点击背包里的召唤兽装备进行穿戴"));
    wear(kGreatCollar);
    EXPECT_TRUE(game.isTold("召唤兽等级不足"));
    game.wait(6);
    wear(kCollar);
    EXPECT_EQ(game.shownAt("petZbPanel_0"), stack(kCollar));
    EXPECT_THAT(game.textOf("txtChange"), StartsWith("攻击力  +"));
    game.shot("bag/pet");
    game.wait(1.2);
    EXPECT_FALSE(game.sees("txtChange"));

    const auto hasFifth = [] {
        return Hands::findOnScreen("roleListLayer")->find("pet5")->find("imgIcon")->isVisible();
    };
    EXPECT_FALSE(hasFifth());
    server::grantPet(game.server.player(), 102, 33);  // as by its card
    game.wait(0.5);
    EXPECT_TRUE(hasFifth());
    server::grantPetExp(game.server.player(), pet, expConf::getPetMaxExp(40).value());
    game.wait(0.5);
    const Node& row = *Hands::findOnScreen("roleListLayer");
    std::vector<std::string> levels;
    for (const int place : {1, 2, 3, 4, 5})
        levels.push_back(row.find(valueToString("pet", place))->find<Widget>("txtLv")->text());
    EXPECT_THAT(levels, Contains("41"));

    game.click("petZbPanel_0");
    game.click("btnTakeOff");
    EXPECT_EQ(game.shownAt("petZbPanel_0"), kNothing);
    EXPECT_TRUE(game.agrees());
    game.click("petZbPanel_1");
    EXPECT_TRUE(game.seesText("是否前往炼妖师处进行召唤兽装备锻造？"));
}

TEST(Stars, SixPiecesWithStarsMakeASuit) {
    constexpr int kHelmetStone = 611, kWeaponStone = 613, kSuitStars = 5;
    BagGame game(60, {.draw = true});
    game.give({.coins = {{g_COINS_MONEY, 10'000'000}}});
    game.give(kWeaponStone, 900);
    const int64_t powerBefore = OwnPlayer::getInstance().getSelfDegree();
    game.click("btnBackpack");
    game.click("nextSxSuitPanel");
    game.click("sxTipsNpcTxt");
    EXPECT_EQ(game.textOf("txtRate"), "成功率 100%");
    EXPECT_EQ(game.textOf("txtStuff"), ItemsConf::getItemsDataByItemId(kWeaponStone)->name);  // what he can raise
    game.click("btnRaise");
    EXPECT_TRUE(isHeard("sound/ui/levelUp.mp3"));
    for (int stone = kHelmetStone; stone < kHelmetStone + 6; ++stone) game.give(stone, 900);
    game.shot("growth/stars");
    for (int piece = 1; piece <= 6; ++piece) {
        if (piece == 6) scrollToEnd(game, "listPanel");
        game.click(valueToString("piece", piece));
        for (int tries = 0; tries < 200 && !game.seesText(valueToString(" 升至 +", kSuitStars + 1)); ++tries)
            game.click("btnRaise");
    }
    EXPECT_GT(OwnPlayer::getInstance().getSelfDegree(), powerBefore);
    game.click("btnClose");
    game.click("btnBackpack");
    game.click("zbPanel_5");
    game.click("btnRaiseStar");
    EXPECT_EQ(game.textOf("txtStuff"), ItemsConf::getItemsDataByItemId(kHelmetStone + 5)->name) << "for that piece";
    game.shot("growth/stars-of-piece");
    game.click("btnClose");
    game.click("curSxSuitPanel");
    EXPECT_TRUE(game.seesText("已激活"));
    game.shot("growth/suit");
    EXPECT_TRUE(game.agrees());
}

TEST(ItemSellUI, NeverSellsTheItemOfAnEarlierShowing) {
    BagGame game;
    game.give(kPotion, 5);
    ItemSellUI& dialog = ItemSellUI::getInstance();
    dialog.Show();
    dialog.InitData(BackpackData::getItemOidById(kPotion));
    for (const char* button : {"btnMax", "btnAdd", "btnReduce"}) game.click(button);
    EXPECT_EQ(game.textOf("txtPage"), "4/5");
    EXPECT_TRUE(game.seesText("当前拥有 5 件"));
    game.click("btnSell");
    EXPECT_TRUE(game.seesText("卖出4件")) << "and for how much";
    dialog.Show();
    dialog.InitData(404);
    game.click("btnSell");
    EXPECT_THAT(game.server.received(C2S_ITEM_SELL), SizeIs(1));
    EXPECT_EQ(BackpackData::getCountByItemId(kPotion), 1);
}

TEST(ItemSellUI, IsOfferedOnceForAValuable) {
    constexpr int kPearl = 4007;
    BagGame game(1, {.draw = true});
    game.give(kPearl, 2);
    game.give(kPearl);
    EXPECT_EQ(game.textOf("nameLabel"), "夜明珠");
    game.shot("bag/valuable");
    game.click("opBtn");
    game.click("btnMax");
    game.shot("bag/sell-valuable");
    game.click("btnSell");
    EXPECT_EQ(BackpackData::getCountByItemId(kPearl), 0);
    EXPECT_FALSE(game.sees("opBtn"));
}

TEST(Decomposing, GoesThroughOneQualityAndEndsAtAFailure) {
    BagGame game(1, {.draw = true});
    for (const auto& [id, quality] : {std::pair(kSword, 3), {kSword, 1}, {108000, 3}, {190001, 3}, {kSword, 3}})
        server::grant(game.server.player(), {.items = {{.id = id, .quality = quality}}});
    game.settle();
    game.click("btnBackpack");
    game.click("PanelList__cell1");
    game.shot("bag/break-down-all");
    game.click("btnResolveAll");
    EXPECT_TRUE(game.seesText("分解后无法恢复，确定要分解背包里全部2件传说装备吗？"));
    std::vector<std::string> told;
    const Subscription listening =
        TipsLayer::events().chatEcho.subscribe([&](const ChatEcho& echo) { told.push_back(echo.msg); });
    game.click("btn_sure");
    game.wait(1);
    EXPECT_THAT(game.server.received(C2S_EQUIP_DECOMPOSE), SizeIs(2));
    EXPECT_EQ(BackpackData::getCountByItemId(kSword), 1);
    EXPECT_THAT(told, ElementsAre("获得 #cc0058 </color>个 #cc002龙睛石"));

    ItemRequests::aotoResolveEquip(1, BackpackData::getItemOidById(108000));  // a cloak is refused
    game.wait(1);
    game.server.player().script("S68", Value::table({{"ret", 1}}));
    game.wait(1);
    EXPECT_EQ(BackpackData::getCountByItemId(kSword), 1);
}

}  // namespace
}  // namespace vuro
