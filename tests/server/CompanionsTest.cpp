#include <gmock/gmock.h>

#include "base/Clock.h"
#include "core/constants/Battle.h"
#include "network/Protocol.h"
#include "server/Goods.h"
#include "server/features/Generals.h"
#include "server/features/Pets.h"
#include "server/features/contests/Squads.h"
#include "server/features/items/Items.h"
#include "support/Noon.h"
#include "support/Peer.h"

namespace vuro::server {
namespace {

using testing::IsEmpty;
using testing::SizeIs;

class Companions : public testing::Test {
protected:
    Companions() {
        stopClocksAtNoon();
        server.options.inhabited = true;
        anna.enter();
        server.options.startLevel = 35;
        bert.enter();
    }

    void ask(Peer& peer, int npcId, std::string_view service) {
        peer.send(C2S_TALKTO, Value::table({{"id", npcId}}));
        peer.script(service, Value::table({{"oid", peer.receivedScripts("clear_btn").back()["npc_oid"]}}));
        peer.agree();
    }

    static Value lastItemOid(Peer& peer) { return peer.received(S2C_ITEM_INFO).back()["1"]; }

    TestServer server;
    Peer anna{server, "anna"}, bert{server, "bert"};
};

TEST_F(Companions, NobodyCommandsAnothersPetOrReleasesHisFighter) {
    const int64_t fighter = fightingPetOf(bert.role())->oid, idle = petsOf(bert.role())[1].oid;
    anna.send(C2S_PET_RECALL, Value::table({{"oid", idle}}));
    anna.script("c2s_pet_release", Value::table({{"oid", idle}}));
    bert.script("c2s_pet_release", Value::table({{"oid", fighter}}));
    bert.send(C2S_PET_RECALL, Value::table());
    EXPECT_FALSE(fightingPetOf(anna.role()));
    EXPECT_THAT(petsOf(bert.role()), SizeIs(2));
    EXPECT_EQ(fightingPetOf(bert.role())->oid, fighter);

    const Role restored = Role::restored(bert.role().saved());
    EXPECT_EQ(fightingPetOf(restored)->aptitudes, fightingPetOf(bert.role())->aptitudes);
    EXPECT_THAT(fightingGeneralsOf(restored), SizeIs(3));
    EXPECT_EQ(skillsOf(restored), skillsOf(bert.role()));
}

TEST_F(Companions, ALineUpHoldsTheRoleAndEachOwnFighterOnce) {
    const int64_t me = bert.oid(), pet = petsOf(bert.role())[0].oid;
    const auto second = [&](Value slots) {
        bert.send(C2S_SET_ALL_LINEUP, Value::table({{"type", g_PETCHANGE_NORMAL}, {"value", slots}}));
        return bert.received(S2C_PET_LINEUP).back()["value"][2].toInt64();
    };
    for (const Value& refused : {Value::list({me, anna.oid()}), Value::list({0, pet}), Value::list({me, pet, pet})})
        EXPECT_EQ(second(refused), 0);
    EXPECT_EQ(second(Value::list({me, pet})), pet);
    takePet(server.player("bert"), pet);
    EXPECT_EQ(second({}), 0);
}

TEST_F(Companions, NpcsAreOnlyPaidForWhatTheyGive) {
    for (int i = 0; i < 3; ++i) ask(anna, 140007, "c2s_npc_adopt_pet");
    EXPECT_THAT(petsOf(anna.role()), SizeIs(2));
    EXPECT_EQ(anna.role().coinsOf(g_COINS_MONEY), 9000);
    for (int i = 0; i < 12; ++i) ask(bert, 140007, "c2s_npc_adopt_pet");
    EXPECT_THAT(petsOf(bert.role()), SizeIs(10));

    for (int i = 0; i < 4; ++i) ask(anna, 140001, "c2s_npc_hire_general");
    EXPECT_THAT(fightingGeneralsOf(anna.role()), SizeIs(3));
    EXPECT_EQ(anna.role().coinsOf(g_COINS_COIN), 10);
    Clock::setWall(Clock::wall() + 8 * 86'400);
    EXPECT_THAT(fightingGeneralsOf(anna.role()), IsEmpty());
}

TEST_F(Companions, WhoLeavesALineUpIsReplacedByWhoFightsElsewhere) {
    Player& owner = server.player("bert");
    const int64_t fighter = fightingPetOf(bert.role())->oid, other = petsOf(bert.role())[1].oid;
    bert.role().coins[g_COINS_COIN] = 60;
    for (int i = 0; i < 2; ++i) ask(bert, 140001, "c2s_npc_hire_general");
    EXPECT_THAT(bert.receivedScripts("Confirm_Ui").back()["text"].toText(), testing::HasSubstr("你已有四位星将"));
    const std::vector<General> serving = generalsOf(bert.role());
    ASSERT_THAT(serving, SizeIs(5));
    const auto hired = std::ranges::find_if(serving, [&](const General& one) {
        return std::ranges::count(fightingGeneralsOf(bert.role()), one.oid, &General::oid) == 0;
    });
    const auto setLineUp = [&](int64_t pet) {
        bert.send(C2S_PKRANKING_SET_LINEUP, Value::table({{"1", pet}, {"2", Value::list({hired->oid, 0, 0, 0})}}));
        return squadOf(bert.role(), Contest::Arena);
    };
    EXPECT_EQ(setLineUp(other).pet, other);
    takePet(owner, other);
    EXPECT_EQ(squadOf(bert.role(), Contest::Arena).pet, fighter);
    EXPECT_EQ(squadOf(bert.role(), Contest::Arena).generals[0], hired->oid);

    Clock::setWall(Clock::wall() + 8 * 86'400);
    const Squad squad = setLineUp(0);  // his window still shows the hired one
    EXPECT_EQ(squad.pet, 0) << "as he has chosen";
    EXPECT_EQ(squad.generals[0], fightingGeneralsOf(bert.role())[0].oid);
}

TEST_F(Companions, ItemsAreUsedUpOnlyWhenTheyWork) {
    const auto use = [&](int id) {
        grant(server.player("anna"), Goods::item(id));
        anna.send(C2S_ITEM_USE, Value::table({{"oid", lastItemOid(anna)}, {"count", 1}}));
        return countOf(anna.role(), id);
    };
    EXPECT_EQ(use(8002), 0);
    EXPECT_EQ(petsOf(anna.role()).back().id, 102);
    EXPECT_EQ(use(106), 1) << "no pet fights";
    anna.send(C2S_PET_RECALL, Value::table({{"oid", petsOf(anna.role()).back().oid}}));
    EXPECT_EQ(use(106), 1);
    EXPECT_EQ(use(106), 2) << "its bar is full";
    EXPECT_EQ(use(503), 0);
    EXPECT_EQ(use(503), 0) << "he serves already, and sends another";
    EXPECT_EQ(fightingGeneralsOf(anna.role()).at(0).row->id, 20003);
    EXPECT_EQ(fightingGeneralsOf(anna.role()).at(1).row->id, 20001);
}

TEST_F(Companions, AWashBringsOtherPassiveSkillsOfTheSameNumber) {
    constexpr int kPill = 103, kDragon = 400, kPeerless = 12202;
    Player& owner = server.player("bert");
    const Pet before = *grantPet(owner, kDragon, 35);
    grant(owner, Goods::item(kPill, 3));
    std::set<SkillLevels> drawn;
    for (int left = 2; left >= 0; --left) {
        bert.send(C2S_ITEM_USE, Value::table({{"oid", lastItemOid(bert)}, {"count", 1}, {"targetOid", before.oid}}));
        const Pet& washed = *findPet(bert.role(), before.oid);
        EXPECT_EQ(std::tuple(countOf(bert.role(), kPill), washed.level), std::tuple(left, 1));
        EXPECT_THAT(washed.skills(), SizeIs(before.skills().size()));
        EXPECT_TRUE(washed.skills().contains(kPeerless));
        drawn.insert(washed.skills());
    }
    EXPECT_THAT(drawn, SizeIs(testing::Gt(1u)));
    const Role restored = Role::restored(bert.role().saved());
    EXPECT_EQ(findPet(restored, before.oid)->skills(), findPet(bert.role(), before.oid)->skills());
}

TEST_F(Companions, APetsGearStrengthensItAndOutlastsIt) {
    constexpr int kCollar = 190001;
    const Pet pet = petsOf(bert.role())[1];
    const int64_t before = attributesOf(bert.role(), pet).degree();
    grant(server.player("bert"), Goods::item(kCollar));
    bert.script("L_C2S_M_55", Value::table({{"code", 1}, {"pet_oid", pet.oid}, {"equip_oid", lastItemOid(bert)}}));
    const Value record = bert.received(S2C_PET_INFO).at(0);
    EXPECT_EQ(record["equip"].length(), 1u);
    EXPECT_GT(record["degree"].toInt64(), before);
    bert.script("c2s_pet_release", Value::table({{"oid", pet.oid}}));
    EXPECT_EQ(countOf(bert.role(), kCollar), 1);
}

TEST_F(Companions, ASkillRisesOnlyWhenItIsOpenAllowedAndPaid) {
    const auto raise = [](Peer& peer, int id) { peer.script("c2s_skill_up", Value::table({{"id", id}})); };
    raise(anna, 2201);
    EXPECT_EQ(skillsOf(anna.role()), (SkillLevels{{2201, 1}, {2202, 1}}));
    anna.role().coins[g_COINS_SP] = 50;
    for (int id : {2205, 1001, 80400}) raise(anna, id);
    EXPECT_EQ(anna.role().coinsOf(g_COINS_SP), 50);
    raise(anna, 0);
    raise(anna, 2201);
    EXPECT_EQ(skillsOf(anna.role()), (SkillLevels{{2201, 7}, {2202, 7}}));
    EXPECT_EQ(anna.role().coinsOf(g_COINS_SP), 38);

    const int64_t before = attributesOf(server, bert.role())[Attr::JS];
    bert.role().coins[g_COINS_MONEY] = 100'000;
    for (int i = 0; i < 3; ++i) raise(bert, 2001);
    EXPECT_GT(bert.received(S2C_ABILITY).back()["JS"].toInt64(), before);
}

TEST(PassiveSkills, RaiseTheDodgingOfWhoHasThemAboveThatOfOthersInTheSameGear) {
    constexpr int kSwordsman = 1, kSummoner = 13;
    TestServer server({.startLevel = 60});
    const auto dodgingOf = [&](int job, bool geared) {
        Peer one(server, valueToString("职业", job, geared), 101, job);
        one.enter();
        if (!geared) one.role().state<Belongings>() = {};
        return attributesOf(server, one.role())[Attr::SB];
    };
    for (const bool geared : {true, false}) EXPECT_GT(dodgingOf(kSummoner, geared), dodgingOf(kSwordsman, geared));
}

}  // namespace
}  // namespace vuro::server
