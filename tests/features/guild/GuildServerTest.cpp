/*
 * Checks the guild rules on the server itself: Peers send scripts as clients would, and the tests
 * read the guild's records, the players' roles and the messages that came back. The fixture's
 * constructor plays the founding, the admissions and one appointment through those same scripts,
 * so each of its tests starts from a guild made by the real rules. Tests then write contribution,
 * coins or times directly where earning or waiting would take long. The last test does without the
 * fixture and looks at a guild the server peoples itself.
 */
#include <gmock/gmock.h>

#include "base/Clock.h"
#include "base/Json.h"
#include "config/combat/AbilityConf.h"
#include "config/guild/FactionSkillEntryConf.h"
#include "config/guild/LifeSkillConf.h"
#include "config/items/market/SHItemConf.h"
#include "features/guild/GuildGame.h"
#include "network/Protocol.h"
#include "server/features/battle/Fights.h"
#include "server/features/guild/Roster.h"
#include "server/features/items/Items.h"
#include "support/Noon.h"

namespace vuro {
namespace {

using namespace GuildPosts;
using testing::IsEmpty;
using testing::SizeIs;

// A guild of a leader, an elder and a member, and someone who has applied.
struct GuildServer : testing::Test {
    // The order matters. The start level is set before anyone enters, and the outsider applies
    // last: the leader's c2s_faction_process accepts whoever is waiting, so an earlier application
    // would have made him a member too.
    GuildServer() {
        server.options.startLevel = 60;
        for (Peer* peer : {&leader, &elder, &member, &outsider}) peer->enter();
        guild = &foundGuild(server, leader);
        for (Peer* peer : {&elder, &member}) peer->script("c2s_apply_faction", withId(guild->id));
        leader.script("c2s_faction_process", Value::table({{"1", 2}}));
        leader.script("c2s_faction_set_post", about(elder).set("post", kElder));
        outsider.script("c2s_apply_faction", withId(guild->id));
    }

    static Value about(Peer& peer) { return withId(peer.role().charid); }
    // Returns a reference into the guild's record, so tests can set the value as well as read it.
    // The peer must be a member at that moment; after quitting and rejoining it has to be asked
    // for anew.
    int64_t& contributionOf(Peer& peer) { return guild->member(peer.role().charid)->contribution; }
    // Writes out the guilds as they would be saved, so a change in any saved field shows as a
    // difference in the text.
    std::string state() { return toJson(server::toSaved(server.state<server::Guilds>())); }

    TestServer server;
    Peer leader{server, "醉山翁"}, elder{server, "方采薇"}, member{server, "叶小满"}, outsider{server, "听雨"};
    server::Guild* guild;
};

TEST_F(GuildServer, ARequestWithoutTheRightChangesNothing) {
    // With 1000 to spend, the member's purchases and lessons cannot fail merely because he has
    // earned nothing. The state is copied after this, and since each request must leave it
    // untouched, one copy serves for all of them.
    contributionOf(member) = 1000;
    const std::string before = state();
    const std::tuple<Peer&, const char*, Value> requests[] = {
        {elder, "c2s_faction_kick", about(leader)},
        {elder, "c2s_faction_kick", about(elder)},
        {elder, "c2s_faction_set_post", about(leader).set("post", kMember)},
        {elder, "c2s_faction_set_post", about(member).set("post", kElder)},
        {elder, "c2s_faction_process", Value::table({{"1", 3}, {"2", "柳溪庄"}})},
        {elder, "c2s_faction_dismiss", {}},
        {elder, "c2s_faction_impch_start", {}},
        {member, "c2s_faction_agree", about(outsider)},
        {member, "c2s_faction_process", Value::table({{"1", 1}})},
        {member, "c2s_faction_notice", Value::table({{"notice", "我说了算"}})},
        {member, "c2s_apply_faction", withId(guild->id)},
        {member, "c2s_faction_donate", Value::table({{"type", 0}, {"cnt", -10'000}})},
        {member, "c2s_faction_donate", Value::table({{"type", 1}, {"cnt", 1}})},
        {member, "c2s_faction_pray", Value::table({{"type", 3}})},
        {member, "c2s_faction_shop_buy", Value::table({{"type", 2}, {"sn", 1}})},
        {member, "c2s_factionSkLearn", Value::table({{"id", 100001}, {"type", 1}, {"cnt", 1}})},
        {member, "c2s_fct_lvsk_learn", Value::table({{"id", 100001}, {"cnt", -10}})},
        {leader, "c2s_faction_quit", {}},
        {leader, "c2s_faction_set_post", about(member).set("post", 6)},
        {leader, "c2s_faction_notice", Value::table({{"notice", std::string(51, 'a')}})},
        {outsider, "c2s_faction_kick", about(member)},
        {outsider, "c2s_apply_faction", withId(guild->id)},
        {outsider, "c2s_create_faction", Value::table({{"name", "听雨阁"}})}};
    for (const auto& [peer, fn, data] : requests) {
        peer.script(fn, data);
        ASSERT_EQ(state(), before) << fn << " " << toJson(data);
    }
    EXPECT_THAT(member.receivedScripts("s2c_faction_applier"), IsEmpty());
    leader.script("c2s_faction_notice", Value::table({{"notice", "祭天\n\n\n勿忘"}}));
    EXPECT_EQ(guild->notice, "祭天勿忘");
}

TEST_F(GuildServer, CultivationRaisesTheAttributeWhoseNameItBears) {
    contributionOf(member) = 1000;
    member.role().coins[g_COINS_MONEY] = 10'000'000;
    for (const auto& skill : FactionSkillEntryConf::getData()) {
        // The skill and the attribute are tied by name alone: the row with the same name gives the
        // index of the attribute that must grow. Each skill therefore needs such a row, as the
        // result is used without a test for the end.
        const auto row = std::ranges::find(AbilityKeysConf::getTbData(), skill.name, &AbilityRow::name);
        const auto now = [&] { return attributesOf(server, member.role())[server::Attr(row->index)]; };
        const int64_t before = now();
        member.script("c2s_factionSkLearn", withId(skill.id).set("type", 0).set("cnt", 10));
        EXPECT_GT(now(), before) << skill.name;
    }
}

TEST_F(GuildServer, QuittingFreezesHalfTheContributionAndBarsApplyingForAWhile) {
    contributionOf(member) = 100;
    member.script("c2s_faction_quit");
    member.script("c2s_apply_faction", withId(guild->id));
    EXPECT_THAT(guild->applicants, SizeIs(1));
    // Moves the moment of quitting back two hours instead of moving the clock. The application
    // made at once was dropped, leaving the outsider as the one applicant; this one stands. Of the
    // 100 only 50 return, and the donation of four adds 40.
    member.role().state<server::GuildStanding>().quitAt -= 2 * 3600;
    member.script("c2s_apply_faction", withId(guild->id));
    elder.script("c2s_faction_agree", about(member));
    EXPECT_EQ(contributionOf(member), 50);
    member.script("c2s_faction_donate", Value::table({{"type", 2}, {"cnt", 4}}));
    EXPECT_EQ(contributionOf(member), 90);
}

TEST_F(GuildServer, WhoIsAwayFindsHisAdmissionAndHisNewPostInTheMail) {
    // Forgetting what they received before makes sure that the mail list read below came with
    // their next entry.
    for (Peer* peer : {&outsider, &member}) peer->send(C2S_QUIT), peer->forget();
    leader.script("c2s_faction_agree", about(outsider));
    leader.script("c2s_faction_set_post", about(member).set("post", kLeader));
    for (Peer* peer : {&outsider, &member}) {
        peer->enter();
        EXPECT_THAT(toJson(peer->received(S2C_MAIL_LIST).back()), testing::HasSubstr("帮派消息"));
    }
    EXPECT_EQ(server::postOf(server, member.role()), kLeader);
}

TEST_F(GuildServer, WhoDropsOutOfTheFightWithTheBossLeavesItToOthers) {
    const auto isFree = [this] {
        leader.script("c2s_fb_info");
        return leader.receivedScripts("S32").back()["10"] == 1;
    };
    member.script("c2s_fb_fight");
    EXPECT_FALSE(isFree());
    member.send(C2S_QUIT);
    member.enter();
    // He comes back and starts a different fight. The boss must be free all the same, so being in
    // some fight is not enough to keep it taken.
    ASSERT_TRUE(server::fightMonsters(server.player("叶小满"), {10001}));
    EXPECT_TRUE(isFree());
}

TEST_F(GuildServer, DonationsEndAtTheDaysLimit) {
    member.role().coins[g_COINS_MONEY] = 2'000'000;
    // Two millions are offered but only 500,000 are taken, which earn 250. What exceeds the day's
    // limit is left with the giver; the request as a whole is not refused.
    for (int i = 0; i < 2; ++i) member.script("c2s_faction_donate", Value::table({{"type", 0}, {"cnt", 1'000'000}}));
    EXPECT_EQ(member.role().coinsOf(g_COINS_MONEY), 1'500'000);
    EXPECT_EQ(contributionOf(member), 250);
}

TEST_F(GuildServer, GatherersBringHomeMoreAndHaveItWorkedUp) {
    stopClocksAtNoon();
    server.options.inhabited = true;
    server::Player& player = *server.world.find(member.role().charid);
    const auto countOfKind = [&](int kind) {
        int64_t sum = 0;
        for (const auto& [oid, item] : member.role().state<server::Belongings>().items) {
            const ItemRow& row = *ItemsConf::getItemsDataByItemId(item.id);
            if (row.type == g_ITEM_TYPE_CAILIAO_ITEM && row.subType == kind) sum += item.count;
        }
        return sum;
    };
    // Works one herb from start to finish. The clocks stand still, so the eight hours after each
    // of the two codes are added by hand, sixteen in all for one call.
    const auto gather = [&](int64_t herb) {
        server.world.transfer(player, {1002, {60, 24}});
        server.world.talkedTo(player, herb);
        member.script("c2s_wdd_gt_sg", Value::table({{"oid", herb}}));
        for (const int code : {2, 3}) {
            member.script("SQKD_C2S_1", Value::table({{"code", code}, {"dong_id", 1}}));
            Clock::setWall(Clock::wall() + 8 * 3600);
        }
    };
    constexpr int64_t kFirstHerb = (int64_t{1} << 41) + 2'000'000;
    gather(kFirstHerb);
    EXPECT_EQ(countOfKind(1) + countOfKind(2), 0) << "he has learnt nothing";

    contributionOf(member) = 1000;
    for (const int id : {LifeSkillConf::kHerbGathering, LifeSkillConf::kOreGathering})
        member.script("c2s_fct_lvsk_learn", Value::table({{"id", id}, {"cnt", 10}}));
    gather(kFirstHerb + 1);
    EXPECT_GE(countOfKind(1), 1);
    EXPECT_GE(countOfKind(2), 3);

    // Emptying the bag makes the counts exact. Two rounds use up all 3 herbs and 5 of the 6 ores,
    // and the ore left over is the single item of kind 2.
    member.role().state<server::Belongings>() = {};
    server::grant(player, {.items = {{80000, 3}, {80103, 6}}});
    for (int i = 0; i < 2; ++i) server::brewHerbs(player), server::meltOres(player);
    EXPECT_EQ(std::pair(countOfKind(1), countOfKind(2)), std::pair(int64_t{0}, int64_t{1}));
    EXPECT_THAT(member.role().state<server::Belongings>().items, SizeIs(3)) << "potions, a star stone and an ore";
    // Adds up what everything now in the bag would sell for. It must stay below the price of the 3
    // herbs and 5 ores used, or buying, working up and selling again would yield money in a
    // circle.
    int64_t worth = 0;
    for (const auto& [oid, item] : member.role().state<server::Belongings>().items)
        worth += item.count * ItemsConf::getItemsDataByItemId(item.id)->recoveryPrice;
    EXPECT_LT(worth, 3 * *SHItemConf::priceOf(80000) + 5 * *SHItemConf::priceOf(80103)) << "silver without end";
}

TEST_F(GuildServer, TheChannelReachesMembersOnlyAndNewsAndCallsEveryone) {
    // This message dates from the set-up, so it has to be read before forget clears it.
    EXPECT_THAT(outsider.received(S2C_SYSTEM_MSG), SizeIs(1));
    for (Peer* peer : {&elder, &outsider}) peer->forget();
    member.send(C2S_SAY, Value::table({{"type", 1}, {"msg", "在吗"}}));
    EXPECT_THAT(elder.receivedScripts("chatReceived"), SizeIs(1));
    EXPECT_THAT(outsider.receivedScripts("chatReceived"), IsEmpty());
    // The call goes out twice in a row, but the outsider may hear it only once.
    for (int i = 0; i < 2; ++i) member.send(C2S_MSG_FUN, Value::table({{"type", 10}}));
    EXPECT_THAT(outsider.receivedScripts("chatReceived"), SizeIs(1));
}

TEST_F(GuildServer, AGuildIsSavedWhole) {
    const auto restored = server::loaded<server::Guilds>(server::toSaved(server.state<server::Guilds>()));
    server::Guild copy = restored.byId.at(guild->id);
    EXPECT_EQ(copy.leader().name, "醉山翁");
    EXPECT_EQ(copy.member(elder.role().charid)->post, kElder);
    EXPECT_EQ(copy.applicants.at(0).name, "听雨");
    // The appointment came after the founding and the admissions, so the log keeps its newest
    // entry in front.
    EXPECT_EQ(copy.log.front().type, server::GuildLogEntry::kAppointed);
}

TEST(StandInGuilds, TheirMembersPlayOnAMonthAfterTheFirstDay) {
    constexpr int64_t kDay = 24 * 3600;
    TestServer server({.startLevel = 60});
    server.options.inhabited = true;
    Peer anna(server, "anna");
    anna.enter();
    server::admit(server, *server::guildsOf(server, anna.role().serverid).front(), server::memberFor(anna.role()));
    Clock::setWall(Clock::wall() + 30. * kDay);
    server::sendGuild(server.player());
    int online = 0;
    for (const Value& member : anna.receivedScripts("S43").back()["1"].items()) {
        // Considers only the others who are online, whose two times must lie within the last day
        // although thirty have passed. The count afterwards matters: with nobody online the loop
        // would check nothing and still pass.
        if (member["8"] != 1 || member["1"] == anna.role().charid) continue;
        ++online;
        for (const char* time : {"9", "13"}) EXPECT_LE(Clock::wall() - member[time].toNumber(), double(kDay)) << time;
    }
    EXPECT_GT(online, 10);
}

}  // namespace
}  // namespace vuro
