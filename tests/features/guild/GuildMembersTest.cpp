/*
 * Plays the guild windows from the player's side: a GuildGame clicks, types and drags in a client
 * joined to a test server, and the tests read back widgets, the client's Guild data, the scripts
 * the server received and its own guild records. Other players are Peers, which send scripts
 * without a client. After a Peer has acted, hearNews, settle or a wait comes before the client is
 * checked. Steps build on each other: an open window, a post or a typed text is what the next step
 * starts from.
 */
#include <gmock/gmock.h>

#include "base/Clock.h"
#include "features/guild/GuildGame.h"
#include "features/home/Home.h"
#include "features/login/LoginFlow.h"
#include "model/player/OwnPlayer.h"
#include "network/Protocol.h"

namespace vuro {
namespace {

using namespace GuildPosts;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

TEST(GuildMembers, TheFounderAcceptsAnApplicantMakesHimElderAndDismissesTheGuild) {
    GuildGame game(false, {.draw = true});
    game.click("btnFaction");
    game.shot("guild-list-empty");
    game.click("btnCreate");
    // The names fail for a space, for seven characters where six are allowed and, once the name
    // itself is good, for the VIP level. The last one stays in the input, so btnCreateOk later
    // founds 云溪 without typing again. The element type is deduced from the one written as
    // std::pair.
    for (const auto& [name, refusal] :
         {std::pair("云 溪", "帮派名含空格"), {"云溪剑派云溪剑", "帮派名字不能超过6个中文"}, {"云溪", "VIP等级不足"}}) {
        game.type("input", name);
        game.click("btnCreateOk");
        EXPECT_TRUE(game.isTold(refusal)) << name;
    }
    game.role().vip = OwnPlayer::getInstance().mMeInfo.mVip = 1;
    game.give(server::Goods::coin(g_COINS_GMONEY, 1000));
    game.click("btnCreateOk");
    EXPECT_EQ(game.textOf("txtFacName"), "云溪");
    EXPECT_EQ(game.role().coinsOf(g_COINS_GMONEY), 0);

    Peer other(game.server, "方采薇");
    other.enter();
    other.script("c2s_apply_faction", withId(Guild::GetFactionId()));
    game.hearNews();
    EXPECT_TRUE(game.hasDot("btnFacMember"));
    EXPECT_TRUE(Home::getChild("btnFaction")->child(Func::kRedCircleTag));
    game.click("btnFacMember");
    game.click("btnList2");
    game.confirm("btnAgree");
    EXPECT_THAT(other.receivedScripts("s2c_faction_agree"), SizeIs(1));
    EXPECT_FALSE(game.hasDot("btnList2") || Home::getChild("btnFaction")->child(Func::kRedCircleTag));
    // Two are needed, since a second tap can only hit a wrong row if another one moves up. They
    // live in game.peers because a Peer local to the loop would be destroyed after its pass.
    for (const char* name : {"叶小满", "路人甲"}) {
        Peer& applicant = game.peers.emplace_back(game.server, name);
        applicant.enter();
        applicant.script("c2s_apply_faction", withId(Guild::GetFactionId()));
    }
    game.hearNews();
    game.doubleTap("btnReject"), game.settle();
    EXPECT_THAT(Guild::applicants(), SizeIs(1)) << "a double tap refused the next one too";

    game.click("btnFacInfo");
    game.click("unit2");
    EXPECT_EQ(game.textOf("nameTxt"), "方采薇");
    game.shot("guild-member-menu");
    game.click("btnInfo");
    EXPECT_EQ(game.textOf("degree"), other.received(S2C_ABILITY).back()["degree"].toText());
    game.shot("guild-member-details");
    game.click("btnClose");
    game.click("unit2");
    game.click("btnRM");
    // A plain member is suggested the next post up, 精英. btnPost2 is 长老, in line with
    // offered(kLeader, kMember), whose second element is kElder.
    EXPECT_EQ(game.textOf("selJobTxt"), "精英");
    game.click("btnList");
    game.click("btnPost2");
    game.click("btnOK");
    EXPECT_EQ(game.textOf("unit2__txtPost"), "长老");
    EXPECT_EQ(server::postOf(game.server, other.role()), kElder);

    game.click("btnFacMember");
    game.click("btnDissolve");
    game.type("editName", "云溪");
    game.click("btnSure");
    EXPECT_FALSE(UIManager::isShow("FactionMember") || Guild::IsJoinFaction());
    EXPECT_THAT(other.receivedScripts("s2c_faction_delete"), SizeIs(1));
    EXPECT_THAT(game.server.state<server::Guilds>().byId, IsEmpty());
}

TEST(GuildMembers, ButtonsFollowThePostAndNobodyActsOnAHigherOne) {
    GuildGame game;
    game.joinGuild();
    game.click("btnFaction");
    game.click("btnFacMember");
    const auto buttons = [&] {
        return std::tuple(game.sees("btnAssign"), game.sees("btnKick"), game.sees("btnDissolve"));
    };
    EXPECT_EQ(buttons(), std::tuple(false, false, false));
    game.appointMe(kHallMaster);
    EXPECT_EQ(buttons(), std::tuple(true, false, false));
    game.appointMe(kElder);
    EXPECT_EQ(buttons(), std::tuple(true, true, false));

    game.click("unit2");
    // Row two is the leader, above an elder. Both actions must stop before their dialogs open, the
    // confirmation with btn_sure or the choice of post with btnOK. Once he is leader himself, the
    // same btnKick works and two members become one.
    for (const char* action : {"btnKick", "btnAssign"}) {
        game.click(action);
        EXPECT_FALSE(game.sees("btn_sure") || game.sees("btnOK")) << action;
    }
    EXPECT_TRUE(game.isTold("当前职权不够"));
    game.appointMe(kLeader);
    EXPECT_EQ(buttons(), std::tuple(true, true, true));
    game.confirm("btnKick");
    EXPECT_EQ(Guild::GetMemberCount(), 1);
    game.click("btnList3");
    EXPECT_TRUE(game.seesText("因不守帮规"));
}

// Judges by brightness, not by visibility. The name must belong to a Widget now on screen, as the
// result is cast and used at once.
bool looksOpen(std::string_view widget) { return static_cast<Widget*>(Hands::findOnScreen(widget))->isBright(); }

TEST(GuildMembers, WhatAPlainMemberCannotDoLooksClosed) {
    GuildGame game(false, {.draw = true});
    game.joinGuild();
    game.click("btnFaction");
    game.click("btnFacMember");
    game.click("btnList2");
    EXPECT_FALSE(looksOpen("btnAgree"));
    game.shot("guild-applicants-member");
    game.appointMe(kHallMaster);
    EXPECT_TRUE(looksOpen("btnAgree"));
    game.click("btnList1");
    game.click("impeachPresidentBtn");
    EXPECT_FALSE(looksOpen("startBtn")) << "the leader is online";
    game.shot("guild-impeach-online");
}

TEST(GuildMembers, OnePlayerAloneFindsAGuildIsAcceptedAndImpeachesItsLeader) {
    GuildGame game(true, {.draw = true});
    game.click("btnFaction");
    game.click("unit1");
    game.click("btnInfoEnterId");
    // 1009 matches no guild, and btnJoin must then send nothing, as no guild is on show. 1004,
    // typed further down, does find one.
    for (const char* key : {"btnDigit1", "btnDigit0", "btnDigit0", "btnDigit9"}) game.tap(key);
    game.shot("guild-pad");
    game.click("btnDone");
    game.click("btnInfoFind");
    EXPECT_TRUE(game.sees("txtNotFound"));
    game.click("btnJoin");
    EXPECT_THAT(game.server.receivedScripts("c2s_apply_faction"), IsEmpty()) << "to a guild that isn't shown";
    game.click("btnInfoEnterId");
    for (const char* key : {"btnDigit1", "btnDigit0", "btnDigit0", "btnDigit4", "btnDone", "btnInfoFind"})
        game.click(key);
    EXPECT_EQ(game.textOf("PanelResult__txtFacName"), "渭水渔家");
    game.click("btnInfoDel");
    game.click("unit4");
    EXPECT_TRUE(game.seesText("帮主钓鱼去了"));
    game.click("btnJoin");
    EXPECT_TRUE(game.sees("unit4__imgSel"));
    ASSERT_TRUE(game.waitUntil(Guild::IsJoinFaction));

    game.click("btnFaction");
    game.click("unit2");
    EXPECT_EQ(game.textOf("nameTxt"), game.textOf("unit2__txtName"));
    game.touch({5, 5});
    game.click("btnFacMember");
    game.click("impeachPresidentBtn");
    EXPECT_TRUE(looksOpen("startBtn"));
    game.click("startBtn");
    EXPECT_TRUE(game.sees("successLayer"));
    // Lets 73 hours, or 262,800 seconds, pass at once instead of waiting. The impeachment then
    // takes effect and makes the player himself the leader, which reaches the client only after a
    // while.
    Clock::setWall(Clock::wall() + 73 * 3600);
    EXPECT_TRUE(game.waitUntil([] { return Guild::record().c_name == "程远山"; }));
    game.settle();
    EXPECT_EQ(Guild::GetMyPost(), kLeader);
}

TEST(GuildMembers, NoticeAndNameNeedTheirRightsAndAreShownAsTyped) {
    GuildGame game(false, {.draw = true});
    game.joinGuild();
    game.click("btnFaction");
    const auto write = [&](std::string_view text) {
        game.click("PanelNotice");
        Hands::type(text);
        game.frames();
        game.shot("guild-notice");
        game.press(Key::Enter);
        game.settle();
    };
    write("我说了算");
    game.click("btnEditName");
    EXPECT_THAT(game.server.receivedScripts("c2s_faction_notice"), IsEmpty());
    EXPECT_FALSE(UIManager::isShow("FactionRename"));

    game.appointMe(kVice);
    write("<color=0xff0000ff>#red同舟");
    EXPECT_EQ(game.textOf("txtBPInfo"), "<color=0xff0000ff>#red同舟");
    game.give(server::Goods::item(200));
    game.click("btnEditName");
    // The first name breaks two rules, with seven characters and a space, and the length is what
    // is reported, so that check comes first. The last name is the one the guild already bears.
    for (const auto& [name, refusal] : {std::pair("一二三四五六 七", "最多只能输入6个中文字符"),
                                        {"竹 溪", "帮派名含空格"},
                                        {"竹溪#", "指令含有非法字符"},
                                        {Guild::GetFacName().c_str(), "帮派已经叫这个名字了"}}) {
        game.type("input", name);
        game.click("btnConfirm");
        EXPECT_TRUE(game.isTold(refusal)) << name;
    }
    game.type("input", "竹溪派");
    game.click("btnConfirm");
    EXPECT_EQ(game.textOf("txtFacName"), "竹溪派");
}

TEST(GuildMembers, TheListIsAskedForPageByPage) {
    GuildGame game;
    auto& guilds = game.server.state<server::Guilds>().byId;
    // Put straight into the server's state, under the player's own serverid and with leaders 5001
    // to 5025. The 25 guilds fill three pages, so page 3 stays the last one asked for however
    // often the list is dragged.
    for (int id = 1; id <= 25; ++id)
        guilds[id] = {.id = id, .serverid = game.role().serverid, .members = {{.id = 5000 + id, .post = kLeader}}};
    game.click("btnFaction");
    EXPECT_THAT(game.server.receivedScripts("c2s_faction_list"), SizeIs(1));
    for (int i = 0; i < 5; ++i) game.drag({400, 200}, {400, 560}), game.settle();
    EXPECT_TRUE(game.sees("unit25"));
    EXPECT_EQ(game.server.receivedScripts("c2s_faction_list").back()["page"], 3);
    game.click("btnJoinAll");
    game.click("btnJoinAll");
    EXPECT_THAT(game.server.receivedScripts("c2s_apply_factions"), SizeIs(1));
}

TEST(GuildMembers, AnEmptyListSaysSoOnceItHasCome) {
    GuildGame game;
    game.joinGuild();
    // This handler never answers, which holds the window between asking and hearing. The notice
    // that there are no events may appear only when say delivers the empty list.
    game.server.replaceScript("c2s_fct_log", [](server::Player&, const Value&) {});
    game.open("FactionMsg");
    EXPECT_FALSE(game.seesText("暂时没有帮派事件"));
    game.say("s2c_fct_log", Value::table({{"l", Value::list()}}));
    EXPECT_TRUE(game.seesText("暂时没有帮派事件"));
}

TEST(GuildMembers, WhoCanBeMentionedIsListedWhileOneLooks) {
    GuildGame game;
    game.joinGuild();
    game.click("btnBangChat");
    game.click("callBtn");
    Peer mate(game.server, "方采薇");
    mate.enter();
    // He joins after callBtn has opened the list, so his row can only come from a refresh while it
    // is open.
    mate.script("c2s_apply_faction", withId(game.guild().id));
    game.peers.front().script("c2s_faction_agree", withId(mate.role().charid));
    game.hearNews();
    EXPECT_TRUE(game.sees("candidate2"));
    // He leaves the world but not the guild; being offline is enough to drop him from the list.
    game.server.world.remove(game.server.player("方采薇"));
    game.hearNews();
    EXPECT_FALSE(game.sees("candidate2"));
    EXPECT_TRUE(game.sees("candidate1"));
}

TEST(GuildMembers, LeavingAndAReloginClearEverything) {
    GuildGame game;
    game.joinGuild();
    server::earnForGuild(game.server.player(), 100, 0);
    game.open("FactionMember");
    game.confirm("btnLeave");
    EXPECT_EQ(std::tuple(Guild::GetFactionId(), Guild::GetMyPost(), Guild::GetMyContri()), std::tuple(0, kNone, 0));
    EXPECT_FALSE(Guild::g_sendBPTZ_Time || game.sees("btnBangChat"));

    // Zero lifts the wait that follows quitting, without which the new application would be
    // refused. On his return he gets back half of the 100 he had earned.
    game.role().state<server::GuildStanding>().quitAt = 0;
    NetSendScript("c2s_apply_factions");
    game.settle();
    game.peers.front().script("c2s_faction_process", Value::table({{"1", 2}}));
    game.settle();
    EXPECT_EQ(Guild::GetMyContri(), 50);
    EXPECT_THAT(game.server.receivedScripts("BPTZ_C2S_2"), SizeIs(2));

    setLoginWin();
    game.wait(1);
    EXPECT_EQ(Guild::GetFactionId() + Guild::GetMemberCount() + Guild::GetMyContri(), 0);
    game.enterWorld();
    game.settle();
    EXPECT_EQ(std::tuple(Guild::GetFacName(), Guild::GetMyPost(), Guild::GetMyContri()),
              std::tuple("云溪", kMember, 50));
    EXPECT_TRUE(game.sees("btnBangChat"));
}

std::string namesOf(const MemberList& members) {
    std::string names;
    for (const auto& member : members) names += member.name;
    return names;
}

TEST(GuildMembers, OrdersOfTheList) {
    Game game;
    const auto now = static_cast<int64_t>(Clock::wall());
    OwnPlayer::getInstance().setCharId(1);
    // Member a has the player's own charId and so comes first by default, ahead of those online. A
    // week's contribution counts up to an age of 604,800 seconds: b's 5, exactly that old, still
    // count, while c's 9, one second older, count as nothing and put c first by Week.
    Guild::setMembers(
        {{.id = 2,
          .name = "b",
          .level = 9,
          .job = 3,
          .post = kElder,
          .online = true,
          .weekContri = 5,
          .weekStart = now - 604'800},
         {.id = 3, .name = "c", .level = 8, .job = 1, .post = kLeader, .weekContri = 9, .weekStart = now - 604'801},
         {.id = 4,
          .name = "d",
          .level = 7,
          .job = 4,
          .post = kMember,
          .online = true,
          .weekContri = 2,
          .weekStart = now},
         {.id = 1, .name = "a", .level = 6, .job = 2, .post = kElite, .weekContri = 1, .weekStart = now}});
    EXPECT_EQ(namesOf(Guild::GetMemberList()), "adbc");
    // Ascending by Job runs against the ids, 4, 3, 2, 1, while Post climbs from member to leader.
    // The descending order must be the exact mirror image, so it is reversed and compared with the
    // same string.
    for (const auto& [key, ascending] : {std::pair(MemberKey::Name, "abcd"),
                                         {MemberKey::Level, "adcb"},
                                         {MemberKey::Job, "dbac"},
                                         {MemberKey::Post, "dabc"},
                                         {MemberKey::Week, "cadb"}}) {
        MemberList members = Guild::GetMemberList();
        sortMembers(members, key, true);
        EXPECT_EQ(namesOf(members), ascending);
        sortMembers(members, key, false);
        std::ranges::reverse(members);
        EXPECT_EQ(namesOf(members), ascending);
    }

    UIManager::showUI("FactionMember");
    game.tap("sortPanel_2");
    // Id 3 is already listed, so adding it replaces c and the count stays at four; updating the
    // unknown id 99 adds nobody. At level 1 the replaced row moves to the top, so the chosen order
    // is applied again after a change.
    Guild::AddMember({.id = 3, .name = "e", .level = 1});
    Guild::UpdateMember({.id = 99, .name = "x"});
    EXPECT_EQ(Guild::GetMemberCount(), 4);
    EXPECT_EQ(game.textOf("unit1__txtName"), "e");
}

TEST(GuildMembers, OnlyAnOfferedPostIsSuggested) {
    // The member's present post is not offered. A suggestion goes one step up if the actor may
    // grant that post, otherwise one step down: an elder cannot raise a hall master to elder, so
    // kElite comes out. Where he may grant nothing, the result counts as false.
    EXPECT_THAT(offered(kLeader, kMember), ElementsAre(kHallMaster, kElder, kElite, kVice, kLeader));
    EXPECT_EQ(suggested(kLeader, kVice), kLeader);
    EXPECT_EQ(suggested(kElder, kHallMaster), kElite);
    EXPECT_EQ(suggested(kHallMaster, kElite), kMember);
    EXPECT_FALSE(suggested(kElder, kVice) || suggested(kVice, kVice) || suggested(kElite, kMember));
}

}  // namespace
}  // namespace vuro
