// Draws every page into shots/events: as it runs, with all claimed, and empty.

#include "core/func/Times.h"
#include "features/events/EventGame.h"
#include "server/GoldFlow.h"

namespace vuro {
namespace {

void draw(EventGame& game, std::string_view look, std::initializer_list<int> types) {
    for (const int type : types) {
        game.open(type);
        game.wait(0.2);
        EXPECT_FALSE(game.sees("emptyPage")) << type;
        game.shot(valueToString("events/", look, type));
    }
}

// The first `taken` tiers are claimed, and the next can be.
void offerRechargeEvents(EventGame& game, int tiers, int taken) {
    Value list = Value::list();
    for (int tier = 0; tier < tiers; ++tier) {
        list.append(
            Value::table({{"1", 680 * (tier + 1)}, {"3", int(tier < taken)}, {"4", int(tier <= taken)}, {"5", 1}})
                .set("2", json(R"([{"1000": 641, "1012": 5}, {"1000": 9035, "1004": 1}, {"1000": 5101},
                                           {"1000": 303, "1012": 3}, {"1000": 780}])")));
    }
    const int64_t now = Func::getCurServerTime();
    Value records = Value::list();
    for (const int kind : {3, 4, 5, 6}) {
        Value record =
            Value::table({{"1", kind}, {"2", kind}, {"10", now}, {"11", now + 200'000}, {"20", 900}, {"100", list}});
        records.append(record);
    }
    game.offerRecharges(records);
}

TEST(EventLooks, Running) {
    EventGame game(EventGame::Served, {.draw = true});
    game.doActivity(kGuildErrand, 7);
    game.server.service<server::GoldFlow>().recharged(game.server.player(), 300);
    game.settle();
    draw(game, "running",
         {yghdIndex, hydhdIndex, dhhdIndex, ljxfIndex, hgdlIndex, hghydIndex, dbczIndex, mrczIndex, zhdlIndex,
          zhhydIndex, rsyjIndex, zrwlIndex, bwczIndex, czhlsIndex, nktqIndex, phhdIndex});
}

TEST(EventLooks, AllClaimedAndEmpty) {
    EventGame game(EventGame::Silent, {.draw = true});
    game.say("S36", R"({"1": 1, "15": 1, "11": {"50": 1}, "12": 80, "14": {"50": [[301, 0, 1]]}})");
    game.say("S49", R"({"1": 1, "2": 1, "7": {"50": 1}, "11": {"50": 1}, "12": 80, "14": {"50": [[301, 0, 1]]}})");
    game.say("s2c_hgsd_info", R"({"1": {"1": [[301, 1]], "2": 2, "3": "第一天"}, "40": {"2": 0}})");
    game.say("S63", "[46001, 46002, 46003, 46004]");
    game.say("S64", "1");
    offerRechargeEvents(game, 3, 3);
    draw(game, "claimed", {hydhdIndex, dhhdIndex, hgdlIndex, rsyjIndex, ljxfIndex, mrczIndex});

    game.say("S36", R"({"1": 1, "15": 1})");
    game.say("S66", "1");
    game.say("S39", R"({"1": 1, "2": 1})");
    game.say("S140", R"([{"1": 6, "7": 1}])");
    game.server.replaceScript("L_C2S_M_44", [](auto&, auto&) {});
    offerRechargeEvents(game, 0, 0);
    draw(game, "empty", {hydhdIndex, bwczIndex, yghdIndex, phhdIndex, ljxfIndex, dbczIndex, mrczIndex, czhlsIndex});
}

TEST(EventLooks, OpenPagesSurviveFieldsOfAnyKind) {
    EventGame game(EventGame::Silent);
    game.server.replaceScript("L_C2S_M_44", [](auto&, auto&) {});
    const Value oddities =
        json(R"([-9223372036854775807, 9223372036854775807, 1e300, "<title><color=#1", [[], null]])");
    for (const Value& odd : oddities.items()) {
        Value fields;
        for (const char* key : {"1", "2", "3", "4", "5", "7", "10", "1000", "1012"}) fields.set(key, odd);
        Value record;
        for (int key = 1; key <= 21; ++key) record.set(std::to_string(key), odd);
        for (const char* key : {"6", "14", "100"}) record.set(key, Value::list({fields, Value::list({fields})}));

        const auto with = [&](const char* key, int value) { return Value(record).set("1", 1).set(key, value); };
        const auto& player = game.server.player();
        for (const char* message : {"S36", "s2c_zrwl_rwd"}) player.script(message, with("15", 1));
        for (const char* message : {"S49", "S39", "s2c_hgsd_info"})
            player.script(message, with("2", 1).set("30", Value::table({{"3", odd}})));
        player.script("S140", Value::list({with("7", 1).set("1", 6)}));
        game.offerRecharges(Value::list({with("2", 3), with("2", 4), with("2", 5), with("2", 6)}));
        for (const int type : {hydhdIndex, zrwlIndex, dhhdIndex, yghdIndex, hgdlIndex, ljxfIndex, dbczIndex, mrczIndex,
                               czhlsIndex, phhdIndex}) {
            game.open(type);
            EXPECT_EQ(RewardHub::shownEntry()->type, type);
            EXPECT_FALSE(game.sees("emptyPage")) << type;
        }
        player.script("S141",
                      Value::table({{"type", 6}, {"top", 1}, {"data", Value::list({fields})}, {"own", fields}}));
        game.settle();
    }
}

}  // namespace
}  // namespace vuro
