/*
 * Sends server scripts to a player in the world and checks which parts of his state they change.
 * The fixture enters the world for each test, and script() delivers one message and lets it take
 * effect. The state itself lies in shared objects such as roleFlags() and homeState().
 */
#include "base/Json.h"
#include "core/Features.h"
#include "core/state/RoleFlags.h"
#include "features/gifts/daily/DailyPacks.h"
#include "features/home/HomeState.h"
#include "model/player/OwnPlayer.h"
#include "support/CallLog.h"
#include "support/OnlineGame.h"
#include "ui/scene/GameScene.h"
#include "world/player/ObjectManager.h"

namespace vuro {
namespace {

using testing::ElementsAre;

class PlayerState : public testing::Test {
protected:
    PlayerState() { game.enterWorld(); }

    // The text must be valid JSON, since value() is taken without a check. The four frames give
    // the client time to receive and handle the script.
    void script(std::string_view fn, std::string_view json) {
        game.server.player().script(fn, parseJson(json).value());
        game.frames(4);
    }

    OnlineGame game;
};

TEST_F(PlayerState, AnAbsentFieldKeepsItsValueAndAReloginForgetsIt) {
    script("S16", R"({"sexp": 900})");
    script("S109", R"({"1": 3})");
    script("S201", R"({"pm": 2})");
    script("S52", R"({"1": 1, "2": 4001})");
    script("s2c_mate_info", R"({"1": 1, "2": "9007199254740993"})");
    script("GS1", R"({"a": 1, "b": 1})");
    EXPECT_TRUE(roleFlags().g_isMate && roleFlags().g_NotCanLevelUp);

    // Empty messages keep the stored values and ids, but the two yes-or-no flags fall back to
    // false. GS1 is merged: "a" stays 1 while "b" becomes 2.
    for (const char* fn : {"S16", "S109", "S201", "S52", "s2c_mate_info"}) script(fn, "{}");
    script("GS1", R"({"b": 2})");
    EXPECT_EQ(std::tuple(ObjectManager::mySExp(), OwnPlayer::getInstance().head(), ObjectManager::myPM()),
              std::tuple(900, 3, 2));
    EXPECT_FALSE(roleFlags().g_isMate || roleFlags().g_NotCanLevelUp);
    EXPECT_EQ(roleFlags().g_MateId, 9007199254740993);
    EXPECT_EQ(roleFlags().g_NotCanlevelTaskId, 4001);
    EXPECT_EQ(homeState().myQiHunInfo, Value::table({{"a", 1}, {"b", 2}}));

    GameScene::Instance().clearToReLogin();
    EXPECT_EQ(roleFlags().g_MateId, 0);
}

TEST_F(PlayerState, TheSettingsBundleHandsOnThePartsThatItHas) {
    CallLog::listen("FunctionInfo", "setRewardId");
    // Only the packs under the keys 1 to 4 are taken, in the order of their keys: "a" and "d"
    // stay, while "z" under 0 and "e" under 5 are left out.
    script("L_S2C_M_1_2",
           R"({"3": 2, "10004": 1, "10002": {"0": {"1": "z"}, "4": {"1": "d"}, "5": {"1": "e"}, "1": {"1": "a"}}})");
    script("L_S2C_M_1_2", R"({"10000": 8})");
    // Only this bundle has both "10000" and "10004", and only it sets the reward. The 8 of the
    // bundle before is not handed on.
    script("L_S2C_M_1_2", R"({"10000": 9, "10004": 1})");
    EXPECT_THAT(DailyPacks::packs(),
                testing::ElementsAre(testing::Field(&DailyPack::name, "a"), testing::Field(&DailyPack::name, "d")));
    EXPECT_EQ(roleFlags().selectedPlanNumber, 2);
    EXPECT_EQ(homeState().openBtnIcon, 9);
    EXPECT_THAT(CallLog::take(), ElementsAre("FunctionInfo.setRewardId(9)"));
}

}  // namespace
}  // namespace vuro
