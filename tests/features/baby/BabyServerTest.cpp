#include <gmock/gmock.h>

#include "base/Clock.h"
#include "core/constants/Baby.h"
#include "network/Protocol.h"
#include "server/features/Pets.h"
#include "server/features/baby/Baby.h"
#include "server/features/battle/Parties.h"
#include "server/features/items/Items.h"
#include "support/Noon.h"
#include "support/Peer.h"

namespace vuro::server {
namespace {

using namespace testing;

class BabyServer : public Test {
protected:
    BabyServer() {
        stopClocksAtNoon();
        server.options.inhabited = true;
        server.options.startLevel = 49;
        anna.enter();
    }

    void visit() {
        anna.send(C2S_TALKTO, Value::table({{"id", 140006}}));
        anna.script("c2s_npc_visit_baby", Value::table({{"oid", anna.receivedScripts("clear_btn").back()["npc_oid"]}}));
    }
    void ask(int code, Value request = Value::table()) { anna.script("L_C2S_M_47", request.set("code", code)); }
    Baby& baby() { return anna.role().state<Baby>(); }

    TestServer server;
    Peer anna{server, "anna"};
};

TEST_F(BabyServer, ComesWithTheLevelAndItsGiftOnlyOnce) {
    ask(g_BABY_CODE_SETFIGHT, Value::table({{"flag", 1}}));
    EXPECT_FALSE(babyOf(anna.role()));
    while (anna.role().level < 50) grant(server.player(), {.exp = 20'000});
    ASSERT_TRUE(babyOf(anna.role()));
    visit();
    visit();
    EXPECT_EQ(countOf(anna.role(), BabyRules::kFood), 3);
    EXPECT_EQ(anna.receivedScripts("s2cShowUiFn").back()["uikey"].toText(), "BabyProperty");
}

TEST_F(BabyServer, RefusedRequestsChangeNothing) {
    visit();
    const auto with = [](const char* key, const Value& value) { return Value::table({{key, value}}); };
    const std::pair<int, Value> kRefused[] = {
        {g_BABY_CODE_LEARN, with("classid", 12)},
        {g_BABY_CODE_LEARN, with("classid", 511)},
        {g_BABY_CODE_PLAN, with("plan", Value::list({11, 11}))},
        {g_BABY_CODE_PLAN, with("plan", Value::list({11, 12, 13, 14, 15, 21}))},
        {g_BABY_CODE_YIWANG, with("classid", 11)},
        {g_BABY_CODE_PEI_DIAN, with("point", BabyRules::toWire({246, 0, 0, 0, 0}))},
        {g_BABY_CODE_PEI_DIAN, with("point", BabyRules::toWire({500, -499, 0, 0, 0}))},
        {g_BABY_CODE_PEI_DIAN_PLAN, with("auto_plan", BabyRules::toWire({6, 0, 0, 0, 0}))},
        {g_BABY_CODE_RENAME, with("name", "小客服")},
        {g_BABY_CODE_RENAME, with("name", "")},
        {g_BABY_CODE_FEED, with("count", 10)},
        {g_BABY_CODE_FEED, with("count", -1)},
        {g_BABY_CODE_TRAIN, with("item_id", BabyRules::kFood).set("count", 1)},
        {g_BABY_CODE_ENERGY, Value::table()},
        {g_BABY_CODE_MAKE, Value::table()},
        {g_BABY_CODE_MJ_HECHENG, with("1", 6186).set("2", 1).set("3", 6189).set("4", 1)},
        {g_BABY_CODE_SJ_YS_SKILL, with("1", 10001)},
        {g_BABY_CODE_SJ_ZD_SKILL, with("1", 50001)},
        {g_BABY_CODE_XX_QT_SKILL, with("1", 7000)},
        {g_BABY_CODE_UP_SUPER_SKILL, with("1", 80200)}};
    const Value before = toSaved(baby());
    const auto items = anna.role().state<Belongings>().items;
    for (const auto& [code, request] : kRefused) {
        ask(code, request);
        ASSERT_EQ(toSaved(baby()), before) << code;
        ASSERT_EQ(anna.role().state<Belongings>().items, items) << code;
    }
}

TEST_F(BabyServer, LessonsGoOnWhileThePlayerIsAwayAndAreSaved) {
    visit();
    ask(g_BABY_CODE_PLAN, Value::table({{"plan", Value::list({11, 12, 13})}}));
    const int64_t firstEnd = baby().school.courses.at(11).endTime;
    anna.disconnect();
    const Value saved = toSaved(baby());
    baby() = {};
    fromSaved(saved, baby());

    Clock::setWall(Clock::wall() + 5 * 3600);
    anna.enter();
    ask(g_BABY_CODE_SETFIGHT);
    EXPECT_EQ(baby().school.GetKeCurrCount(), 2);
    EXPECT_EQ(baby().school.courses.at(13).endTime, firstEnd + 4 * 3600);
}

TEST_F(BabyServer, WaitsOnTheBenchOnceItIsSetToFightAndStrengthensPets) {
    visit();
    const auto babies = [&] {
        return std::ranges::count(partyOf(server.player()), battle::Kind::Baby, &battle::Fighter::kind);
    };
    EXPECT_EQ(babies(), 0);
    ask(g_BABY_CODE_SETFIGHT, Value::table({{"flag", 1}}));
    EXPECT_EQ(babies(), 1);

    const Pet& pet = *grantPet(server.player(), 400, 40);
    const int64_t attack = attributesOf(anna.role(), pet)[Attr::GJ];
    baby().tamingSkills[10002] = 15;
    EXPECT_NEAR(double(attributesOf(anna.role(), pet)[Attr::GJ]), double(attack) * 1.095, 1) << "as the skill says";
}

}  // namespace
}  // namespace vuro::server
