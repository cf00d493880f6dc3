#include "base/Json.h"
#include "base/Log.h"
#include "config/items/ItemsConf.h"
#include "config/items/PricesConf.h"
#include "core/constants/Player.h"
#include "core/func/Times.h"
#include "model/items/EquipData.h"
#include "model/items/EquipLists.h"
#include "model/player/GameData.h"
#include "model/player/OwnPlayer.h"
#include "network/Dispatch.h"
#include "network/Protocol.h"
#include "support/Game.h"
#include "world/registry/ObjectFrames.h"

namespace vuro {
namespace {

using namespace testing;
using namespace BackpackData;

constexpr int kBag = g_ITEM_POSITION_POCKET, kWorn = g_ITEM_POSITION_WILD, kStore = g_ITEM_POSITION_STORE;

void hear(MessageCode code, std::string json) { HandleGame({code, std::move(json)}); }

void hold(std::vector<ItemRecord> records) {
    for (ItemRecord& record : records) {
        record.count = std::max(record.count, 1);
        record.pos = record.pos ? record.pos : kBag;
        record.grid = record.grid ? record.grid : int(record.oid);
        updateItemInfoData(record);
    }
}

std::vector<int64_t> oids(const auto& list) {
    std::vector<int64_t> all;
    for (const ItemRecord& record : list) all.push_back(record.oid);
    return all;
}

TEST(ItemFrames, WhatCannotBeShownIsDroppedWithALogLine) {
    Game game;
    const std::pair<MessageCode, const char*> messages[] = {
        {S2C_ITEM_INFO, R"({"1":2,"2":301,"3":1,"5":2,"6":211})"},
        {S2C_ITEM_INFO, R"({"1":2,"2":301,"3":1,"5":4,"6":16})"},
        {S2C_ITEM_INFO, R"({"1":2,"2":301,"3":1,"5":3,"6":-2147483648})"},
        {S2C_ITEM_INFO, R"({"1":2,"2":301,"3":1,"5":99,"6":1})"},
        {S2C_ITEM_INFO, R"({"1":1,"2":301,"5":2,"6":1})"},
        {S2C_ITEM_INFO, R"({"2":301,"3":1,"5":2,"6":2})"},
        {S2C_ITEM_INFO_ALL, R"([7])"},
        {S2C_ITEM_REMOVE, R"({"1":1,"2":3})"},
        {S2C_ITEM_CLEAR, R"({"pos":3})"},
        {S2C_NEW_ITEM_INFO, R"({"1":1,"2":999999,"3":1})"},
    };
    hold({{.oid = 1, .id = 301}});
    for (const auto& [code, json] : messages) {
        Log::clearCollected();
        hear(code, json);
        EXPECT_THAT(Log::collected(), HasSubstr("dropped")) << json;
        EXPECT_TRUE(getItemDataByOid(1) && !getItemDataByOid(2) && getBackPackData().size() == 1) << json;
    }
    // It takes up a cell all the same, and shows as the unknown item.
    hear(S2C_ITEM_INFO, R"({"1":2,"2":999999,"3":1,"5":2,"6":2})");
    EXPECT_THAT(Log::collected(), HasSubstr("unknown id 999999"));
    EXPECT_THAT(oids(getItemListByCategory(qbType)), ElementsAre(1, 2));
    EXPECT_THAT(oids(getItemListByCategory(xhpType)), ElementsAre(1));
}

TEST(ItemFrames, APlaceIsAnnouncedOnceAFrameAndNotWhileItIsSorted) {
    Game game;
    std::vector<int> announced;
    const Subscription listening = events().placeChanged.subscribe([&](int pos) { announced.push_back(pos); });
    const auto sorting = [&](int flag) {
        onSubMessageReceive(
            Value::table({{"fn", "clearUpKnapsack"}, {"data", Value::table({{"pos", kBag}, {"flag", flag}})}}));
    };
    sorting(0);
    for (int oid = 1; oid <= 20; ++oid) hold({{.oid = oid, .id = 301}, {.oid = 40 + oid, .id = 301, .pos = kStore}});
    game.frames(3);
    EXPECT_THAT(announced, ElementsAre(kStore));
    sorting(1);
    game.frames(3);
    EXPECT_THAT(announced, ElementsAre(kStore, kBag));

    hear(S2C_ITEM_CLEAR, R"({"pos":3,"sub_pos":2})");
    EXPECT_EQ(getStoreData().rbegin()->second.grid, 50);
    hear(S2C_KNAPSACK_SIZE, R"({"3":75})");
    EXPECT_EQ(std::pair(openBackNum(), openStoreNum()), std::pair(100, 75));
    hear(S2C_ITEM_INFO, R"({"1":1,"2":301,"3":0,"5":2})");
    EXPECT_EQ(getBackEmptyGridNum(), 81);
}

TEST(ItemQueries, ChooseStacksByBindingAndPlace) {
    Game game;
    hold({{.oid = 1, .id = 301, .count = 5},
          {.oid = 2, .id = 301, .count = 3, .bind = g_BIND_ITEM},
          {.oid = 3, .id = 602, .ft = Func::getCurServerTime() + 60},
          {.oid = 4, .id = 602, .pos = kStore, .bind = g_BIND_ITEM},
          {.oid = 5, .id = 108000, .pos = g_ITEM_POSITION_CLOAK},
          {.oid = 6, .id = 190001, .pos = g_ITEM_POSITION_PET_EQUIP}});
    EXPECT_EQ(getCountByItemId(301), 8);
    EXPECT_EQ(getCountByItemId(301, g_BIND_ITEM), 3);
    const std::tuple<int, Stack, int64_t> choices[] = {{301, Stack::BoundFirst, 2}, {301, Stack::TradableFirst, 1},
                                                       {602, Stack::BoundFirst, 3}, {602, Stack::OnlyBound, 4},
                                                       {108000, Stack::Any, 5},     {190001, Stack::Any, 0}};
    for (const auto& [id, mode, oid] : choices) EXPECT_EQ(getItemOidByItemId(id, kOwnPlaces, mode), oid) << id;
    EXPECT_THAT(getItemDataByPos(g_ITEM_POSITION_CLOAK), IsEmpty());
    EXPECT_THAT(oids(getCloakOnBody()), ElementsAre(5));
    EXPECT_TRUE(getItemDataByOid(6) && getItemIdByOid(6) == 0);
    EXPECT_THAT(oids(getConsignmentItemList()), ElementsAre(1));
    EXPECT_THAT(oids(getItemListByFight({})), ElementsAre(1, 2));
    EXPECT_THAT(oids(getFacePanelItemList()), ElementsAre(5, 1, 2, 3));
}

TEST(EquipLists, GroupWithinEachSource) {
    Game game;
    constexpr int kLevel50 = 100005, kLevel60 = 100006, kRing = 200000;
    hold({{.oid = 1, .id = kLevel50, .quality = 0},
          {.oid = 2, .id = kLevel50, .quality = 3},
          {.oid = 3, .id = kLevel60, .quality = 0},
          {.oid = 4, .id = kLevel60, .quality = 2, .esra = 10, .elb = 9, .ela = 1001},
          {.oid = 5, .id = kLevel60, .quality = 4, .esra = 9},
          {.oid = 6, .id = kLevel60, .quality = 4, .bind = g_BIND_ITEM},
          {.oid = 7, .id = kLevel60, .pos = kWorn, .quality = 1},
          {.oid = 8, .id = kRing, .pos = g_ITEM_POSITION_SHIPIN, .quality = 4},
          {.oid = 9, .id = kRing, .quality = 4},
          {.oid = 10, .id = kRing, .quality = 1},
          {.oid = 11, .id = 2001},
          {.oid = 12, .id = 2003}});
    EXPECT_THAT(oids(getUpStarEquipList().list), ElementsAre(7, 6, 5, 4, 3, 2, 1));
    EXPECT_THAT(oids(getDownStarEquipList().list), ElementsAre(7, 4, 5, 1, 2, 3, 6));
    EXPECT_THAT(oids(getUpQualityEquipList()), ElementsAre(4, 2));
    EXPECT_THAT(oids(getInlayEquipList()), ElementsAre(2, 4, 5, 6));
    EXPECT_THAT(oids(getZhuLingEquipList().list), ElementsAre(7, 6, 5, 4, 3, 2, 1));
    EXPECT_THAT(oids(getZhuLingEquipList(0, 1, 6, true).list), ElementsAre(5, 4));
    EXPECT_FALSE(getZhuLingEquipList(0, 2).anyAble);
    EXPECT_THAT(oids(getEquipListByQualityLv(1, 60, 2, 60, true).list), ElementsAre(7, 4));
    EXPECT_THAT(oids(getShiPinList(9).list), ElementsAre(9, 8));
    const int kind = ItemsConf::getItemsDataByItemId(2001)->subType;
    EXPECT_THAT(oids(getOpStoneListTb(std::array{kind, kind}, 2)), ElementsAre(11, 11));
}

TEST(EquipData, AnswersWithTheFirstThingThatIsMissing) {
    using EquipData::Upgrade;
    Game game;
    OwnPlayer& me = OwnPlayer::getInstance();
    ownOid = 7;
    const auto check = [] { return EquipData::checkUpgradeAble(7, 1001, 2); };
    EXPECT_EQ(check(), (Upgrade{Upgrade::LowLevel, 10}));
    me.mMeInfo.mLevel = 10;
    EXPECT_EQ(check(), (Upgrade{Upgrade::LowBadge, 0}));
    hear(S2C_BADGE, R"({"oid":7,"equipEmblem":1})");
    EXPECT_EQ(check(), (Upgrade{Upgrade::ShortOfMoney, 500}));
    me.mMeInfo.mMoney = 500;
    EXPECT_EQ(check(), (Upgrade{Upgrade::ShortOfMaterials, 1}));
    hold({{.oid = 1, .id = 1000, .count = 2}, {.oid = 2, .id = 1012, .count = 9}});
    EXPECT_EQ(check(), Upgrade{});
    EXPECT_EQ(EquipData::checkUpgradeAble(7, 1003, 1).verdict, Upgrade::AtTop);

    hear(S2C_EQUIP_LIST, R"({"oid":7,"equip":[{"id":1001,"starlv":2}]})");
    // What a look at a player asks for stays with that look.
    updateOtherPlayerInfo(Value::table({{"oid", 7}}));
    hear(S2C_EQUIP_LIST, R"({"oid":7,"equip":[]})");
    for (const char* piece : {R"({"oid":7,"id":1011,"starlv":0})", R"({"oid":7,"id":1002,"starlv":1})", R"({"oid":7})"})
        hear(S2C_EQUIP_INFO, piece);
    EXPECT_THAT(std::vector(EquipData::getEquipData(7).begin(), EquipData::getEquipData(7).end()),
                ElementsAre(StarPiece{1002, 1}, StarPiece{1011, 0}));
    EXPECT_EQ(EquipData::getEquipCount(7, 0), 1);
}

TEST(GameData, TheBonusFollowsTheLeadOverTheWorldLevel) {
    GameData::SetWorldDataInfo(*parseJson(R"({"2":50,"3":5,"1":[[-20,200,7,9],[-10,150],[0,120,8]]})"));
    for (const auto& [level, column, bonus] :
         {std::tuple(30, 2, 100), {30, 3, 7}, {35, 2, 150}, {35, 3, 8}, {51, 2, 100}}) {
        OwnPlayer::getInstance().mMeInfo.mLevel = level;
        EXPECT_EQ(GameData::GetWorldIndex(column), bonus) << level << " " << column;
    }
}

TEST(PricesConf, CellsCostSilverAndThenGold) {
    using PricesConf::Price;
    EXPECT_EQ(PricesConf::ofBagCells(175), (Price{g_COINS_MONEY, 1'600'000}));
    EXPECT_EQ(PricesConf::ofBagCells(180), (Price{g_COINS_COIN, 30}));
    EXPECT_EQ(PricesConf::ofBagCells(209), (Price{g_COINS_COIN, 130}));
    EXPECT_EQ(PricesConf::ofBagCells(210), std::nullopt);
    EXPECT_EQ(PricesConf::ofStorePage(150), (Price{g_COINS_COIN, 300}));
}

}  // namespace
}  // namespace vuro
