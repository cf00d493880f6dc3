#include "features/social/SocialGame.h"
#include "features/voice/SoundPlayUI.h"
#include "model/team/ZdfbData.h"
#include "network/Protocol.h"

namespace vuro {
namespace {

using testing::ElementsAre;

TEST(DungeonRooms, FollowTheirMessages) {
    SocialGame game;
    const ZdfbData& rooms = ZdfbData::getInstance();
    game.hearScript("s2c_TDHouseList", R"({"key": {"index": 0, "dg_id": 1, "dg_lv": 2},
                                           "value": [[10, 1, 1], [9, 1, 1], [100, 1, 1], [11, 1, 99]]})");
    EXPECT_THAT(rooms.tagdata, ElementsAre(9, 10, 100));
    game.hearScript("s2c_TDHouseUpd", R"({"index": 11, "dg_lv": 1})");
    EXPECT_EQ(rooms.getMyPosByIndex(11), 0);
    game.hearScript("s2c_TDHouseDel", R"({"index": 10})");
    EXPECT_THAT(rooms.tagdata, ElementsAre(9, 11, 100));
    EXPECT_EQ(rooms.opentab, 1);

    const int64_t me = game.me().role.oid();
    for (const int leads : {1, 0}) {
        game.hearScript("s2c_TDMyHouse",
                        valueToString(R"({"key": {"oid": 0, "pos": 1, "cp": 2}, "value": [[55, 0, 0], [)", me, ", 1, ",
                                      leads, "]]}"));
        EXPECT_EQ(rooms.isdz, leads == 1);
    }
    game.hearScript("s2c_TDMemberOids", valueToString(R"({"oid": [0, 55, )", me, "]}"));
    EXPECT_EQ(rooms.getOidByPos(1), 55);
    EXPECT_EQ(rooms.mypos, 2);
    game.hearScript("s2c_TDRmFromHouse", R"({"pos": 1})");
    EXPECT_EQ(rooms.getMyHouseNum(), 1);
    game.hearScript("s2c_TDRmFromHouse", R"({"pos": 2})");
    EXPECT_EQ(rooms.mypos, std::nullopt);
    game.hearScript("s2c_TDEnterOK", R"({"id": 0})");
    EXPECT_TRUE(UIManager::isShow("zdfb_dwlb"));
}

TEST(SocialMessages, OfAnyShapeLeaveTheOpenWindowsStanding) {
    SocialGame game;
    for (const char* window : {"FriendsList", "TeamMemberUI", "TeamApplyUI", "TeamCreateUI"}) UIManager::showUI(window);
    for (const char* text :
         {"{}", "[1, null, \"x\"]", R"({"1": {"1": "<img=", "2": -7, "7": 1e30}, "oid": 3, "job": 1e30,
                              "char_id": 4, "index": 1, "t": -1e30, "status": 1, "is_team": 1, "type": 9, "pos": -1,
                              "members": [{"oid": 3, "job": 99999, "hd": -1}], "attachItem": [{"id": -1}], "pwin": "../x"})"}) {
        for (const char* fn : {"s2c_addFriend", "s2c_inviteFriend", "s2c_delFriend", "S120", "s2c_team_list",
                               "s2c_add_team_applier", "s2c_team_info", "s2c_team_member_info", "s2c_invite_join_team",
                               "s2c_quick_team_info", "s2c_TDHouseAdd", "s2c_TDMyHouse", "s2c_TDMyHouseUpd",
                               "s2c_TDMemberOids", "s2c_TDRmFromHouse", "s2c_TDNextFightInfo", "s2c_del_team_member"})
            game.hearScript(fn, text);
        for (const MessageCode code :
             {S2C_MAIL_LIST, S2C_MAIL_NEW, S2C_MAIL_DETAIL, S2C_MAIL_ATTACHMENT, S2C_MAIL_DELETE})
            game.hearFrame(code, json(text));
    }
    EXPECT_TRUE(UIManager::isShow("TeamMemberUI"));
}

TEST(VoiceOverlays, CloseByThemselves) {
    Game game;
    UIManager::showUI("SoundRecordingUI");
    game.wait(1.1);
    EXPECT_FALSE(UIManager::isShow("SoundRecordingUI"));  // nothing is being recorded

    SoundPlayUI& playing = SoundPlayUI::getInstance();
    playing.Show();
    for (const auto& [given, length] : {std::pair<Value, int>(30, 11), {"x", 11}, {0, 1}}) {
        playing.startPlayTime(given);
        EXPECT_EQ(playing.maxTime(), length);
    }
    game.wait(10.9);
    EXPECT_TRUE(game.seesText("00:1"));
    game.wait(1.5);
    EXPECT_FALSE(playing.IsShow());
}

}  // namespace
}  // namespace vuro
