/*
 * Feeds the client the numbers of the player, such as coins, level, ability and VIP, and checks
 * what is stored, shown and announced. Some tests run on a bare Game without a world and call the
 * update functions directly; the others enter the world and let the server send. Announcements
 * compare a new value with the one known before, so the order of the messages within a test
 * matters.
 */
#include "core/constants/Functions.h"
#include "features/entry/InWorld.h"
#include "features/entry/RoleReport.h"
#include "model/gates/OpenFunctions.h"
#include "model/player/OwnPlayer.h"
#include "model/social/FriendData.h"
#include "network/Protocol.h"
#include "support/CallLog.h"
#include "ui/page/UIManager.h"
#include "world/looks/ObjectEffects.h"
#include "world/player/ObjectManager.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

using namespace testing;
using namespace ObjectManager;

TEST(PlayerNumbers, AreKeptWithoutHomeScreenAndOwnObject) {
    Game game;
    // These are the values that hold before any login.
    EXPECT_EQ(std::tuple(mySex(), myJobNoSex(), myMaxVitality()), std::tuple(5, 1, 120));
    // 9007199254740993 is 2^53 + 1, which a double can't hold, so the money must stay an integer
    // all the way. The "4" given as text is read as a number. The second update carries only "7"
    // and leaves the rest alone.
    updatePlayerCoins(json(R"({"1": 1, "2": 9007199254740993, "3": 3, "4": "4", "6": 6, "7": 7, "8": 8, "9": 9})"));
    updatePlayerCoins(json(R"({"7": 70})"));
    setMyEnergy(json(R"({"energy": 44})"));
    updateMyVipInfo(json(R"({"lv": 2})"));
    EXPECT_THAT(
        (std::vector{myGold(), myMoney(), myGoldCoin(), myPrPoint(), myXYP(), getSkillPoint(), getTFD(), myBindGold()}),
        ElementsAre(1, 9007199254740993, 3, 4, 6, 70, 8, 9));
    EXPECT_EQ(std::tuple(OwnPlayer::getInstance().getSelfEnergy(), myVip()), std::tuple(44, 2));
}

TEST(PlayerNumbers, OnlySpendingIsAnnounced) {
    InWorld game;
    game.say(S2C_COINS, json(R"({"1": 500, "9": 30})"));
    EXPECT_THAT(game.takeNotices(), IsEmpty());
    // Both amounts fall, and each gets its own notice with the difference: 500 - 420 = 80 and 30 -
    // 25 = 5. The rise before it was silent.
    game.say(S2C_COINS, json(R"({"1": 420, "9": 25})"));
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("你花费了80元宝"), HasSubstr("你花费了5绑定元宝")));
    EXPECT_EQ(game.textOf("txtGold"), "420");
}

TEST(PlayerNumbers, QuickLevelUpsUnlockWhatLiesBetween) {
    InWorld game({.draw = true});
    std::vector<int> unlocked;
    const Subscription listening = openFunctions().opened.subscribe([&](int id) { unlocked.push_back(id); });
    // Sends the level and its celebration for each step without a pause, then waits once and hands
    // over what was unlocked in the meantime. The exchange empties the list for the next call.
    const auto riseThrough = [&](std::initializer_list<int> levels) {
        for (const int level : levels) {
            game.say(S2C_EXP_LEVEL, Value::table({{"1", game.oid()}, {"2", level}, {"3", 5000}}));
            game.say(S2C_LEVEL_UP, Value::table({{"oid", game.oid()}}));
        }
        game.wait(1);
        return std::exchange(unlocked, {});
    };
    EXPECT_THAT(riseThrough({29}), IsEmpty());
    game.shot("entry/level-up");
    EXPECT_THAT(riseThrough({30, 31}), ElementsAre(g_OpenFunQH));
    EXPECT_THAT(riseThrough({32}), IsEmpty());
    // The level jumps from 32 to 52. What opens in between must still be unlocked, though those
    // levels were never sent.
    EXPECT_THAT(riseThrough({52}), ElementsAre(g_OpenFunQiangHua));
    EXPECT_EQ(game.textOf("txtLevel"), "52");
    EXPECT_THAT(game.takeNotices(), Contains(HasSubstr("恭喜你，升级啦")));
}

TEST(PlayerNumbers, APetsRiseIsAnnouncedAndLeavesTheOwnLevel) {
    InWorld game;
    game.say(S2C_PET_INFO, json(R"({"oid": 900, "id": 212, "name": "小虎", "level": 4})"));
    // The pet is already known at level 4, so this message is no rise and gives no notice. The
    // next one, to 6, does.
    game.say(S2C_EXP_LEVEL, json(R"({"1": 900, "2": 4})"));
    game.say(S2C_EXP_LEVEL, json(R"({"1": 900, "2": 6})"));
    EXPECT_THAT(game.takeNotices(), ElementsAre(HasSubstr("小虎从4升到6级了")));
    EXPECT_EQ(myLevel(), 1);

    // The second rise comes while the first still waits to be shown, so the two are joined into
    // one text, from 6 to 8.
    for (const int level : {7, 8}) game.say(S2C_EXP_LEVEL, Value::table({{"1", 900}, {"2", level}}));
    EXPECT_TRUE(game.isTold("小虎从6升到8级了")) << "what still waits is told as one";
    EXPECT_FALSE(game.seesText("小虎从6升到7级了"));
}

TEST(PlayerNumbers, TipsShowOnlyForARiseFromAKnownValue) {
    Game game;
    // Makes 7 the own id without a login, so that records with this oid count as the player's.
    ObjectMng::m_selfOid = 7;
    // The first value has nothing to be compared with, 1200 is a rise, and 1100 is a fall. Only
    // the rise opens the tip, which is closed before each round so that an old one isn't counted.
    for (const auto& [degree, shown] : {std::pair(1000, false), {1200, true}, {1100, false}}) {
        UIManager::closeUI("DegreeTips");
        setPlayerAbility(Value::table({{"oid", 7}, {"degree", degree}}));
        game.wait(0.3);
        EXPECT_EQ(UIManager::isShow("DegreeTips"), shown) << degree;
    }
    updateDegree(json(R"({"oid": 7, "degree": 1500})"));
    // This record belongs to another object, so the own degree must stay 1500.
    updateDegree(json(R"({"oid": 8, "degree": 1})"));
    for (const int level : {3, 3, 4}) {
        updateMyVipInfo(Value::table({{"lv", level}}));
        EXPECT_EQ(UIManager::isShow("VipUpUI"), level == 4);
    }
    EXPECT_EQ(game.textOf("txtVipLevel"), "VIP4");
    EXPECT_EQ(getMyDegree(), 1500);
}

TEST(PlayerNumbers, TheOwnObjectAnswersWithItsOneAbilityTableItsPlaceAndItsFightState) {
    InWorld game;
    // Only HP is sent. MHP keeps its 200, and both ways of asking see the new HP because they read
    // the same table.
    updateObjAbility(Value::table({{"oid", game.oid()}, {"HP", 3}}));
    EXPECT_EQ(getAbilityValueByKey("HP"), 3);
    EXPECT_EQ(getObjectAbility(game.oid())["HP"], 3);
    EXPECT_EQ(getAbilityValueByKey("MHP"), 200);

    // The player stands on (131, 68). With a range of 7, a cell 8 away on both axes still counts
    // as near, but one 9 away on a single axis doesn't.
    EXPECT_TRUE(isAroundMe(131 + 8, 68 - 8, 7));
    EXPECT_FALSE(isAroundMe(131 + 9, 68, 7));

    BaseObject& me = *getSelfObject();
    ASSERT_TRUE(me.GotoPos(140, 70));
    // The player is walking when the fight states arrive. They must stop him and put the fighting
    // effect on him, which DeleteFightState takes off again.
    for (const int state : {2, 1}) updateFightStat(Value::table({{"oid", game.oid()}, {"fightStat", state}}));
    EXPECT_FALSE(me.IsInMove());
    EXPECT_NE(me.effects().getEffect(g_Effect_FIGHTING), nullptr);
    DeleteFightState(game.oid());
    EXPECT_EQ(me.effects().getEffect(g_Effect_FIGHTING), nullptr);
}

TEST(PlayerNumbers, TheRoleReportHasEachValueInItsPlace) {
    InWorld game;
    const Value record = json(R"({"1": 11, "2": "b"})");
    const std::vector<Value> report = roleReport(record);
    ASSERT_THAT(report, SizeIs(22));
    // Positions count from 1, hence the - 1 below. Places 11 and 14 come from "1" and "2" of the
    // record, and the number 11 is turned into text.
    for (const auto& [position, value] : std::map<size_t, Value>{
             {2, "程远山"}, {5, "昆仑仙境"}, {11, "11"}, {14, "b"}, {15, "100"}, {19, 1}, {20, -1}, {22, ""}})
        EXPECT_EQ(report[position - 1], value) << position;

    FriendData::getInstance().listData[77] = {.fd = 5, .ft = 1};
    // The last place holds the friends as URL-encoded JSON: %22 is a quotation mark and %3a a
    // colon, so this looks for "charId":77.
    EXPECT_THAT(roleReport(record).back().toText(), HasSubstr("%22charId%22%3a77"));
}

}  // namespace
}  // namespace vuro
