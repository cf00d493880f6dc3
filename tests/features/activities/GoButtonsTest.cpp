/*
 * Follows the Go button of activity entries and checks where it takes the player: to a window, a
 * talk or another map. Entries come from today's lists or by id, goToActivity acts on them, and
 * the walk is awaited with a time limit. Guild and team conditions are tried from both sides, as a
 * refusal must explain itself and a fulfilled one must lead on.
 */
#include "core/state/FightState.h"
#include "engine/world/SceneManager.h"
#include "features/activities/ActivityGame.h"
#include "features/activities/ActivityLists.h"
#include "features/activities/Joining.h"
#include "network/NetSend.h"
#include "server/Maps.h"
#include "server/features/guild/Guilds.h"
#include "world/registry/ObjectMng.h"

namespace vuro {
namespace {

constexpr int kPhantomHunt = 1009, kStarFiends = 1042;

void foundGuild(ActivityGame& game) {
    // VIP level and coins are set before the request. The wait ends when the server knows the
    // guild, so callers can rely on membership.
    game.role().vip = 1;
    game.role().coins[g_COINS_GMONEY] = 1500;
    NetSendScript("c2s_create_faction", Value::table({{"name", "云溪"}}));
    ASSERT_TRUE(game.waitUntil([&] { return server::guildOf(game.server, game.role()) != nullptr; }));
    game.click("btnClose");
}

// Where the button of an entry ends: a window, or the talk with somebody.
std::string goalOf(const ActivityRow& row) {
    if (row.id == kStarFiends) return "TeamCreateUI";
    const std::string_view link = row.dumpUrl;
    if (!link.starts_with("ui_")) return "NpcTalkUI";
    if (link == "ui_FactionChallenge") return "FactionChallengeUI";
    // Takes what lies between "ui_" and the next underscore: in "ui_Foo_2" that underscore is at
    // 6, and 6 - 3 gives the three letters "Foo". Without a second underscore the rest of the link
    // is taken.
    return std::string(link.substr(3, link.find('_', 3) - 3));
}

TEST(GoButtons, EachLeadsToItsActivity) {
    ActivityGame game(80);
    game.server.options.inhabited = true;
    foundGuild(game);
    const server::Place home = game.role().place;
    const auto go = [&game](server::Place place) {
        game.server.world.transfer(game.server.player(), place);
        game.wait(3);
    };
    ActivityLists today = ActivityLists::ofToday();
    std::vector<int>& ids = today.curListData;
    ids.insert(ids.end(), today.xsListData.begin(), today.xsListData.end());
    // Keeps the loop from passing on lists that are nearly empty.
    EXPECT_GT(ids.size(), 15u);
    go(*server::entranceOf(1002));
    for (const int id : ids) {
        go(home);
        const ActivityRow row = *Activities::rowOf(id);
        ASSERT_EQ(entryModeOf(row), EntryMode::Go) << row.name;
        const std::string goal = goalOf(row);
        goToActivity(row);
        // The phantom hunt is judged by the map reached, the others by their window.
        EXPECT_TRUE(game.waitUntil(
            [&] { return id == kPhantomHunt ? game.role().place.mapId == 1011 : UIManager::isShow(goal); }, 30))
            << row.name << " should open " << goal;
        // A window left open would satisfy the next entry that has the same goal.
        game.close(goal);
    }
}

TEST(GoButtons, FoundingATeamForStarFiendsLeadsToThem) {
    ActivityGame game(60);
    goToActivity(*ActivityConf::getDataById(kStarFiends));
    game.wait(1);
    game.click("btnCreate");
    EXPECT_TRUE(game.waitUntil([&] { return game.role().place.mapId == 1013; }, 30));
    EXPECT_FALSE(UIManager::isShow("TeamMemberUI"));
}

TEST(GoButtons, OnlyMembersAreLedToTheGuild) {
    ActivityGame game(60);
    goToActivity(*ActivityConf::getDataById(2008));
    EXPECT_TRUE(game.isTold("你还没有帮派，请先加入帮派"));
    EXPECT_TRUE(UIManager::isShow("FactionList"));
    EXPECT_NE(game.role().place.mapId, server::kGuildMap);
}

TEST(GoButtons, ATeamsLeaderFindsAndBeatsTheStarFiends) {
    ActivityGame game(80, {.draw = true});
    game.server.options.inhabited = true;
    game.server.world.transfer(game.server.player(), *server::entranceOf(1013));
    game.wait(3);
    const auto challenge = [&game] {
        // The list is kept in a local because the iterator found below points into it.
        const auto objects = ObjectMng::allObjects();
        const auto fiend = std::ranges::find(objects, "地煞星", [](const auto& object) { return object->mShowName; });
        ASSERT_NE(fiend, objects.end());
        game.touch(SceneManager::getInstance().toWorld((*fiend)->position() + Vec2(0, 60)));
        game.tap("btnFight");
    };
    // Tried without a team first, which must bring the refusal instead of a fight.
    challenge();
    EXPECT_TRUE(game.isTold("挑战地煞星只能组队进行，并且由队长执行"));

    goToActivity(*ActivityConf::getDataById(kStarFiends));
    game.click("btnCreate");
    EXPECT_TRUE(game.isTold("请到清河县和清河湿地等地图挑战地煞星"));
    challenge();
    ASSERT_TRUE(game.waitUntil([] { return fightState().inFight; }));
    game.tap("cmd10");
    EXPECT_TRUE(game.waitUntil([&] { return server::timesDone(game.role(), kStarFiends) == 1; }, 200));
}

}  // namespace
}  // namespace vuro
