/*
 * Checks how team messages tie figures together as leader and followers. The fixture brings a
 * second client, the peer, into the player's field; tests form a team by feeding script messages
 * to the client, then let the player or the peer walk and compare where everyone ends up, on the
 * map and on the server. Most steps must wait for arrival, as the next one starts from those
 * cells.
 */
#include "world/team/Team.h"

#include "network/Protocol.h"
#include "support/OpenField.h"
#include "support/Peer.h"
#include "world/walk/OwnWalk.h"

namespace vuro {
namespace {

using namespace ObjectMng;
using testing::ElementsAre;

class TeamOnTheMap : public OpenField {
protected:
    // The place is set between signing in and entering, so that the peer enters there; the wait
    // ensures that his figure exists before a test uses it.
    TeamOnTheMap() {
        peer.signIn();
        peer.role().place = server::kStartPlace;
        peer.enter();
        await(peer.oid());
    }

    // The mark is the key that is set to 1, so an entry is a plain member, the leader or one who
    // leaves.
    static Value member(int64_t id, const char* mark = "level") { return Value::table({{"oid", id}, {mark, 1}}); }
    void form(const Value& members) { hearScript("s2c_team_info", Value::table({{"members", members}})); }
    BaseObject& mate() { return await(peer.oid()); }

    Peer peer{game.server, "队友"};
};

TEST_F(TeamOnTheMap, MembersWalkBehindThePlayerUntilTheyStepAway) {
    form(Value::list({member(m_selfOid, "leader"), member(peer.oid()), member(oid(1))}));
    BaseObject& third = add(record(oid(1), OBJECT_HUMAN, {120, 68}));
    peer.send(C2S_WALKTO, walk(peer.oid(), kHome, {10, 10}, {{"followerTarget", m_selfOid}}));
    tapGround({145, 68});
    letAllArrive();
    // Followers stop 4 and 7 columns short of the leader: 145 - 4 = 141 and 145 - 7 = 138. The
    // walk he sends carries the same gaps under "FR".
    EXPECT_EQ(mate().getPos(), (Cell{141, 68}));
    EXPECT_EQ(third.getPos(), (Cell{138, 68}));
    EXPECT_EQ(game.server.received(C2S_WALKTO).back()["FR"],
              Value::table({{std::to_string(peer.oid()), 4}, {std::to_string(oid(1)), 7}}));
    EXPECT_EQ(peer.role().place.cell, (server::Cell{141, 68}));

    hearScript("s2c_team_member_info", member(peer.oid(), "leave"));
    me().GotoPos(170, 68);
    letAllArrive();
    EXPECT_EQ(mate().getPos(), (Cell{141, 68}));
    // With the first follower gone the third figure closes up to the gap of 4: 170 - 4 = 166.
    EXPECT_EQ(third.getPos(), (Cell{166, 68}));

    hearScript("s2c_team_member_info", member(peer.oid()));
    letAllArrive();
    EXPECT_EQ(mate().getPos(), (Cell{166, 68}));
    me().GotoPos(180, 68);
    letAllArrive();
    // The member who came back has the gap of 4 again, so this one drops to 7: 180 - 7 = 173.
    EXPECT_EQ(third.getPos(), (Cell{173, 68}));
    hearScript("s2c_del_team");
    EXPECT_EQ(me().GetFollowerCount(), 0);
}

TEST_F(TeamOnTheMap, AMemberWhoStrayedIsTurnedRoundAtTheLeadersNextWalk) {
    form(Value::list({member(m_selfOid, "leader"), member(peer.oid())}));
    me().DelFollower(&mate());
    // No waiting here: the tap has to come while he is still walking away.
    mate().GotoPos(100, 68);
    tapGround({145, 68});
    letAllArrive();
    EXPECT_EQ(mate().leader(), &me());
    EXPECT_EQ(mate().getPos(), (Cell{138, 68}));
}

TEST_F(TeamOnTheMap, AMemberFollowsAndMayNotWalkUntilHeLeads) {
    form(Value::list({member(peer.oid(), "leader"), member(m_selfOid)}));
    EXPECT_TRUE(meIsMember());
    tapGround({120, 68});
    EXPECT_FALSE(me().IsInMove());

    // Forgets earlier requests, so that the check for position reports covers only the time in
    // which the player is led.
    game.server.requests.clear();
    peer.send(C2S_WALKTO, walk(peer.oid(), kHome, {150, 68}));
    letAllArrive();
    EXPECT_EQ(me().getPos(), (Cell{146, 68}));
    EXPECT_THAT(peer.received(S2C_WALKTO),
                testing::Contains(walk(m_selfOid, kHome, {150, 68}, {{"followerTarget", peer.oid()}})));
    EXPECT_THAT(game.server.received(C2S_CURRPOS), ElementsAre());

    game.server.world.transfer(game.server.player("队友"), {1001, {60, 61}});
    // Only the leader was transferred; the player ends on the same cell, with no gap.
    letAllArrive();
    EXPECT_EQ(me().getPos(), (Cell{60, 61}));

    hearScript("s2c_team_member_info", member(m_selfOid, "leader"));
    EXPECT_FALSE(meIsMember());
    EXPECT_EQ(me().leader(), nullptr);
    EXPECT_EQ(mate().leader(), &me());
}

TEST_F(TeamOnTheMap, AMissingMemberIsAskedForUnlessThePlayerIsAway) {
    destroyObjectByOid(peer.oid());
    objectMax = 0;
    // The player himself is marked as having left, so the absent leader is not asked for.
    form(Value::list({member(peer.oid(), "leader"), member(m_selfOid, "leave")}));
    checkTeamMapObject();
    game.frames(2);
    EXPECT_THAT(game.server.received(C2S_GET_OBJECT_INFO), ElementsAre());

    hearScript("s2c_team_member_info", member(m_selfOid));
    const BaseObject& leader = mate();
    EXPECT_EQ(me().leader(), &leader);
    destroyObjectByOid(peer.oid());
    checkTeamMapObject();
    game.frames(2);
    EXPECT_EQ(game.server.received(C2S_GET_OBJECT_INFO).size(), 1u);
}

TEST_F(TeamOnTheMap, NobodyDragsAPlayerWhoDoesntFollowHim) {
    // Both messages name the player, one as a follower and one with the cell 9, 9. Since he
    // follows nobody, neither may move him, here or on the server.
    peer.send(C2S_WALKTO, walk(peer.oid(), kHome, {150, 68}, {{"FR", Value::table({{std::to_string(m_selfOid), 4}})}}));
    peer.send(C2S_CURRPOS, Value::table({{"oid", Value::list({peer.oid(), m_selfOid})},
                                         {"x", Value::list({150, 9})},
                                         {"y", Value::list({68, 9})}}));
    letAllArrive();
    EXPECT_EQ(mate().getPos(), (Cell{150, 68}));
    EXPECT_EQ(me().getPos(), kHome);
    EXPECT_EQ(game.server.player().role.place.cell, (server::Cell{kHome.x, kHome.y}));
}

}  // namespace
}  // namespace vuro
