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

}  // namespace
}  // namespace vuro
