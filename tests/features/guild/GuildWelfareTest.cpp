#include <gmock/gmock.h>

#include "base/Clock.h"
#include "features/chat/ChatLines.h"
#include "features/guild/GuildGame.h"
#include "features/guild/joining/GuildDirectory.h"
#include "features/guild/packets/HongBaoQHB.h"
#include "features/guild/packets/RedPackets.h"
#include "features/guild/skills/GuildSkills.h"
#include "features/guild/welfare/FactionContribute.h"

#include "features/home/Home.h"
#include "features/shortcuts/HomeShortcuts.h"
#include "model/activities/Activities.h"
#include "model/items/BackpackData.h"
#include "model/links/Links.h"
#include "model/player/OwnPlayer.h"
#include "network/Protocol.h"
#include "support/CallLog.h"

namespace vuro {
namespace {

using server::Goods;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST(GuildWelfare, DonatingAndLearningMoveContributionAndBadges) {
    GuildGame game(false, {.draw = true});
    game.joinGuild();
    game.give(Goods::coin(g_COINS_MONEY, 320'000) + Goods::item(5001, 7) + Goods::item(5041, 1));
    EXPECT_FALSE(GuildSkills::getRedCircleFlag());
    game.click("btnFaction");
    game.click("btnFacAct");
    game.click("unit2__opBtn");
    game.click("btnMoneyJZ3");
    EXPECT_THAT(game.server.receivedScripts("c2s_faction_donate"), IsEmpty());
    for (int taps = 0; taps < 2; ++taps) game.tap("btnMoneyJZ2");
    game.settle();
    game.click("btnItemJZ2");
    EXPECT_EQ(game.textOf("txtMoneyTotal") + game.textOf("txtItemTotal"), "（20万/50万）（7/50）");
    EXPECT_EQ(game.textOf("itemCount"), "0");
    EXPECT_EQ(Guild::GetMyContri(), 170);
    EXPECT_EQ(Guild::record().exp, 340);

    game.click("btnClose");
    game.click("btnFacReward");
    game.click("unit1__opBtn");
    EXPECT_TRUE(game.hasDot("unit1__btnSelect"));
    EXPECT_FALSE(game.hasDot("unit7__btnSelect"));  // healing doesn't suit a warrior
    const int64_t bonus = OwnPlayer::getInstance().mMeInfo.mAbility["WLA"].toInt64();
    game.click("btnXL10");  // the silver lasts for six
    game.settle();
    game.shot("guild-cultivation");
    EXPECT_EQ(game.textOf("txtMyLv") + " " + game.textOf("txtMaxLv") + " " + game.textOf("txtMyBG"), "Lv.1 Lv.4 110");
    EXPECT_EQ(OwnPlayer::getInstance().mMeInfo.mAbility["WLA"].toInt64(), bonus + 20);
    EXPECT_TRUE(game.hasDot("unit1__btnSelect"));
    game.click("btnDYXL1");
    EXPECT_EQ(game.textOf("txtExp"), "30/210");
    EXPECT_FALSE(game.hasDot("unit1__btnSelect") || GuildSkills::getRedCircleFlag());

    game.click("btnClose");
    game.click("unit2__opBtn");
    EXPECT_EQ(game.textOf("txtNextItems"), "下一级：蜂窝") << "the best of them";
    game.click("btnDYXL1");
    game.click("btnDYXL1");
    game.click("btnDYXL10");
    EXPECT_EQ(game.textOf("txtMyLv") + " " + game.textOf("txtMyBG"), "Lv.1 80");
    EXPECT_EQ(game.server.receivedScripts("c2s_fct_lvsk_learn").size(), 2u);
}

TEST(GuildWelfare, ASmallGiftOfGoldMakesNoMore) {
    GuildGame game;
    Peer& leader = game.joinGuild();
    NetSendScript("c2s_faction_donate", Value::table({{"type", 2}, {"cnt", 2}}));
    game.settle();
    leader.script("c2s_hongbao_info", Value::table({{"id", leader.receivedScripts("S150").back()["7"]}}));
    const Value packet = leader.receivedScripts("S156").back();
    EXPECT_EQ(std::pair(packet["5"].toInt(), packet["6"].toInt()), std::pair(2, 2)) << "gold, and shares";
}

TEST(GuildWelfare, CultivationIsATabOfTheSkillsWindow) {
    GuildGame game(false, {.draw = true});
    game.open("SkillsUI");
    game.click("tabDiscipline");
    game.shot("guild-cultivation-tab");
    EXPECT_EQ(game.textOf("txtMaxLv"), "Lv.0");
    EXPECT_FALSE(game.sees("tabHeroSk") || game.sees("tabXingShenSk"));
    game.click("tabJobSk");
    game.click("tabDiscipline");
    game.click("btnXL1");
    EXPECT_TRUE(UIManager::isShow("FactionList"));
    EXPECT_THAT(game.server.receivedScripts("c2s_factionSkLearn"), IsEmpty());
}

TEST(GuildWelfare, WorshipPaysForAPurchaseAtTheMerchant) {
    GuildGame game(true, {.draw = true});
    game.joinGuild();
    game.click("btnFaction");
    game.click("btnFacAct");
    game.click("unit1__opBtn");
    game.confirm("btnJT2");
    EXPECT_EQ(game.textOf("txtLeftCount"), "0");
    EXPECT_EQ(BackpackData::getCountByItemId(6019), 1);
    game.click("btnJT2");
    EXPECT_FALSE(game.sees("btn_sure"));
    game.click("btnClose");
    game.click("btnFacInfo");
    game.click("btnBackFac");
    game.wait(2);
    game.shot("guild-map");
    ASSERT_EQ(game.role().place.mapId, 2001);

    FuncKey::goTo("npc_200118");
    ASSERT_TRUE(game.waitUntil([&] { return game.seesText("不收金银"); }));
    game.wait(1);
    game.click("btnindex1__btnSel");
    ASSERT_TRUE(game.waitFor("unit1__txtCount"));
    const int price = Value(game.textOf("unit1__txtCount")).toInt();
    game.confirm("unit1__txtName");
    EXPECT_TRUE(game.sees("unit1__PanelMask"));
    EXPECT_EQ(Value(game.textOf("txtBG")).toInt(), 80 - price);
    game.setSlow(true);
    game.confirm("btnRefresh");
    game.click("btnRefresh");
    game.click("unit2__txtName");
    EXPECT_FALSE(game.sees("btn_sure")) << "price and goods are about to change";
    game.setSlow(false);
    game.settle();
    EXPECT_FALSE(game.sees("unit1__PanelMask"));
    game.click("btnRefresh");
    EXPECT_TRUE(game.seesText("是否花费20帮贡"));
    game.click("btn_cancel");
    game.click("btnShop2");
    EXPECT_EQ(game.textOf("txtSX"), "帮派到达3级开放中级商店");
    EXPECT_TRUE(game.sees("unit1__imgLock") && !game.sees("btnRefresh"));
}

TEST(GuildWelfare, TheTaskCardLeadsToTheStewardWhoseErrandPays) {
    GuildGame game(true);
    game.joinGuild();
    game.open("FactionFunction");
    game.click("unit4__opBtn");
    ASSERT_TRUE(game.waitFor("btnindex1__btnSel"));
    game.wait(1);
    game.click("btnindex1__btnSel");
    ASSERT_TRUE(game.waitUntil([] { return Guild::GetMyContri() == 20; }, 120));
    EXPECT_EQ(BackpackData::getCountByItemId(5001), 1);
}

TEST(GuildWelfare, ATimedCardTellsItsHoursOrLeadsThere) {
    GuildGame game;
    game.joinGuild();
    game.open("FactionFunction");
    for (int i = 0; i < 3; ++i) game.drag({600, 200}, {600, 520});
    game.wait(1);
    Activities::setTimedList({{2008, {.status = 1}}});
    game.click("unit6__opBtn");
    EXPECT_TRUE(game.isTold("强盗活动:"));
    const ActivityState running{.status = 6, .evEnd = INT64_MAX};
    Activities::setTimedList({{1013, running}, {2008, running}, {2010, running}});
    game.click("unit6__opBtn");
    EXPECT_FALSE(UIManager::isShow("FactionFunction"));
    EXPECT_EQ(game.role().place.mapId, 2001);
}

TEST(GuildWelfare, APageLeadsBackToTheTabForWhoCameFromThere) {
    struct Way {
        const char *page, *tab, *card;
    };
    GuildGame game;
    game.joinGuild();
    for (const auto& [page, tab, card] : {Way{"FactionBoss", "FactionFunction", "unit3__opBtn"},
                                          Way{"FactionContribute", "FactionFunction", "unit2__opBtn"},
                                          Way{"FactionDiscipline", "FactionReward", "unit1__opBtn"},
                                          Way{"FactionFightDZ", "FactionFunction", "unit7__opBtn"}}) {
        game.open(tab);
        if (!game.sees(card)) game.drag({600, 200}, {600, 520}), game.drag({600, 200}, {600, 520}), game.wait(1);
        game.click(card);
        ASSERT_TRUE(UIManager::isShow(page) && !UIManager::isShow(tab)) << page;
        if (game.sees("btnTab2")) game.click("btnTab2");
        game.click("btnClose");
        EXPECT_TRUE(UIManager::isShow(tab)) << page;
        UIManager::closeUI(tab);

        game.open(page);
        game.click("btnClose");
        EXPECT_FALSE(UIManager::isShow(page) || UIManager::isShow(tab)) << page;
    }
}

TEST(GuildWelfare, SilverInLargeUnits) {
    for (const auto& [silver, text] : {std::pair(9999, "9999"),
                                       {150'000, "15万"},
                                       {100'000'000, "10000万"},
                                       {100'010'000, "1亿"},
                                       {100'059'000, "1亿5万"}})
        EXPECT_EQ(FactionContribute::silverText(silver), text);
}

TEST(GuildWelfare, ARedPacketIsSharedAmongTheOthersAndEachGrabsOnce) {
    GuildGame game(false, {.draw = true});
    Peer& leader = game.joinGuild();
    leader.role().coins[g_COINS_COIN] = 25;
    leader.script("c2s_hongbao_send", Value::table({{"type", 1}, {"msg", "大家辛苦了"}}));
    game.settle();
    ASSERT_EQ(RedPackets::canData().size(), 1);
    const int64_t id = *RedPackets::canData().begin(), before = game.role().coinsOf(g_COINS_COIN);
    game.open("HongBaoQHB");
    game.shot("red-packets");
    for (int tap = 0; tap < 2; ++tap) HongBaoQHB::getInstance().ChatQHB(id);
    game.settle();
    const int64_t after = game.role().coinsOf(g_COINS_COIN);
    EXPECT_GT(after, before);
    EXPECT_FALSE(RedPackets::CheckCanQHB());
    game.click("btnDetails");
    EXPECT_TRUE(game.seesText("已领取1/5"));

    leader.script("c2s_hongbao_grab", withId(id));
    EXPECT_EQ(leader.role().coinsOf(g_COINS_COIN), 0);
    NetSendScript("c2s_hongbao_grab", withId(id));
    game.settle();
    EXPECT_TRUE(game.seesText("你已经抢过这个红包了"));
    EXPECT_EQ(game.role().coinsOf(g_COINS_COIN), after);
}

TEST(GuildWelfare, ALinkInTheHomeScreensChatGrabsTheRedPacket) {
    GuildGame game(false, {.draw = true});
    Peer& leader = game.joinGuild();
    leader.role().coins[g_COINS_COIN] = 25;
    leader.script("c2s_hongbao_send", Value::table({{"type", 1}, {"msg", "大家辛苦了"}}));
    game.settle();
    const Rect line = Home::getChild("chatLines")->children().back()->worldBox();
    game.touch({line.x + 240, line.center().y});
    game.settle();
    game.shot("packet-from-strip");
    EXPECT_TRUE(UIManager::isShow("HongBaoSuc"));
    EXPECT_FALSE(UIManager::isShow("ChatPanel"));
    UIManager::closeUI("HongBaoSuc");
    game.touch({line.right() - 2, line.center().y});
    EXPECT_TRUE(UIManager::isShow("ChatPanel")) << "beside the link";
}

TEST(GuildWelfare, WhatNobodyGrabsOfARedPacketGoesBackToItsSender) {
    GuildGame game;
    Peer& leader = game.joinGuild();
    leader.role().coins[g_COINS_COIN] = 50 * 25 + 10;
    const auto refund = [&] {
        leader.role().coins[g_COINS_COIN] = 0;
        for (const Value& mail : leader.received(S2C_MAIL_NEW))
            leader.send(C2S_MAIL_ATTACHMENT, Value::table({{"index", mail["index"]}}));
        leader.forget();
        return leader.role().coinsOf(g_COINS_COIN);
    };
    leader.script("c2s_faction_donate", Value::table({{"type", 2}, {"cnt", 10}}));
    const int64_t before = game.role().coinsOf(g_COINS_COIN);
    const auto send = [&] {
        leader.script("c2s_hongbao_send", Value::table({{"type", 1}}));
        leader.role().deeds = {};  // nobody is told so much at once
    };
    for (int sent = 0; sent < 50; ++sent) send();
    EXPECT_EQ(refund(), 0) << "a donation has had its reward, and makes room for the fiftieth";
    leader.role().coins[g_COINS_COIN] = 25;
    send();
    EXPECT_EQ(refund(), 25);

    game.settle();
    NetSendScript("c2s_hongbao_grab", withId(*RedPackets::canData().rbegin()));
    game.settle();
    Clock::setWall(Clock::wall() + 24 * 3600 + 1);
    EXPECT_EQ(refund(), 50 * 25 - (game.role().coinsOf(g_COINS_COIN) - before));
    EXPECT_TRUE(game.waitUntil([] { return !RedPackets::CheckCanQHB(); }));
}

TEST(GuildDirectory, GoesOnToTheNextPageThoughAGuildOfThisOneWasOnTheLast) {
    GuildDirectory guilds;
    for (const auto& [page, ids] : {std::pair(1, Value::list({1, 2})), {2, Value::list({2, 3})}}) {
        Value rows = Value::list();
        for (const Value& id : ids.items()) rows.append(Value::table({{"id", id}}));
        guilds.AddData(Value::table({{"max", 3}, {"cur", page}, {"list", rows}}));
        EXPECT_EQ(guilds.nextPage(), page + 1);
    }
    EXPECT_EQ(guilds.list.size(), 3u);
}

TEST(GuildWelfare, RedPacketsKeepOneShortcutUntilTheLastIsGone) {
    GuildGame game;
    const auto packet = [](int id) {
        return Value::table({{"7", id}, {"4", "<func='x'>恭喜"}, {"3", "醉山翁"}, {"2", 9}});
    };
    game.say("S150", packet(11).set("50", 1));
    EXPECT_FALSE(HomeShortcuts::unit(4));
    const std::string line = ChatLines::getInstance().history(factionChannel).front().msg;
    EXPECT_THAT(line, HasSubstr("<func='{\"id\":\"11\",\"type\":8}'>"));
    EXPECT_THAT(line, Not(HasSubstr("<func='x'>")));

    game.say("S150", packet(12));
    game.say("S151", Value::list({12, 13}));
    EXPECT_THAT(RedPackets::canData(), ElementsAre(12, 13));
    EXPECT_TRUE(HomeShortcuts::unit(4) && !HomeShortcuts::unit(4, 2));
    for (const bool inFight : {true, false}) {
        Home::setEnterFight(!inFight);
        game.settle();
        EXPECT_EQ(game.sees("btnHongBao"), inFight);
    }
    game.say("S157", Value::table({{"2", 12}}));
    EXPECT_TRUE(HomeShortcuts::unit(4));
    game.say("S155", 13);
    EXPECT_FALSE(HomeShortcuts::unit(4));
    game.say("S156", 0);
    EXPECT_TRUE(game.isTold("红包已过期"));
}

}  // namespace
}  // namespace vuro
