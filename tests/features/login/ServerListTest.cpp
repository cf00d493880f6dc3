/*
 * Feeds hand-written replies to a ServerList and checks which zone and server it selects.
 * listFor() stores the zones with setAllServer() before chooseDefault() picks among them.
 */
#include "features/login/Road.h"
#include "features/login/server_global.h"

namespace vuro {
namespace {

// Irregular on purpose: key 8 carries s_id 7, server 13 is a bare number and zone 4 is a string.
constexpr char kZones[] = R"({
    "1": {"url": "one", "servers": {"5": {"s_id": 5, "s_name": "甲"}, "8": {"s_id": 7, "server_new_id": 0}}},
    "3": {"url": "three", "servers": {"11": {"s_id": 11, "server_new_id": 21}, "12": {"s_id": 12, "s_name": "乙"}, "13": 4}},
    "4": "no zone"})";

ServerList listFor(Value reply) {
    if (!reply.has("data")) reply.set("data", json(kZones));
    ServerList list;
    // An address that still says "before" shows that no zone supplied one. The 44 appears as the
    // server when there are no zones at all.
    list.serverUrl = "before";
    list.setAllServer(reply);
    list.chooseDefault(reply, 44);
    return list;
}

TEST(ServerList, TheDefaultIsTheLastServerThenTheRecommendedOneThenAny) {
    // The text gives zone, id, name and address; an empty name leaves two spaces. Zone 9 is in no
    // list, so that case falls back to "1 5".
    const std::pair<const char*, const char*> cases[] = {
        {R"({"lastZoneSerId": {"last_zone": 3, "last_serverid": 12},
             "recommend_default_zone_id": 1, "recommend_default_server_id": 5})",
         "3 12 乙 three"},
        {R"({"lastZoneSerId": "{\"last_zone\": \"3\", \"last_serverid\": \"12\"}"})", "3 12 乙 three"},
        {R"({"lastZoneSerId": "{", "recommend_default_zone_id": 1, "recommend_default_server_id": 5})", "1 5 甲 one"},
        {R"({"lastZoneSerId": {"last_zone": 9, "last_serverid": 90}})", "1 5 甲 one"},
        {R"({"recommend_default_zone_id": 2, "recommend_default_server_id": 5,
             "data": {"2": {"url": "two", "servers": {"6": {}}}}})",
         "2 6  two"},
        {R"({"data": {"2": {"url": "two", "servers": {}}}})", "2 1  two"},
        {R"({"data": {}})", "1 44  before"},
    };
    for (const auto& [reply, expected] : cases) {
        const ServerList list = listFor(json(reply));
        EXPECT_EQ(valueToString(list.selectGroupServer, " ", list.selectId, " ", list.selectName, " ", list.serverUrl),
                  expected)
            << reply;
    }
}

TEST(ServerList, EachZoneOffersTheServerLastPlayedThere) {
    ServerList list =
        listFor(json(R"({"lastZoneSerId": {"zones": {"1": 8, "3": 12}, "last_zone": 1, "last_serverid": 8}})"));
    list.selectZone(3);
    EXPECT_EQ(list.selectId, 12);
    list.selectZone(1);
    // The selection uses the key 8, not the s_id 7.
    EXPECT_EQ(list.selectId, 8);
}

TEST(ServerList, AMergedServerNamesItsHost) {
    ServerList list = listFor(Value::table());
    EXPECT_EQ(list.getServerInfo(8)->svrRealId(), 7);
    // A server_new_id of 0 leaves the id as it is, while server 11 becomes 21.
    EXPECT_EQ(list.getRealServerId(8), 8);
    EXPECT_EQ(list.getRealServerId(11), 21);
    EXPECT_EQ(list.getRealServerId(11, 1), 11);
    EXPECT_EQ(list.getServerInfo(13), nullptr);
    list.select(3, 11);
    list.selectHost();
    EXPECT_EQ(list.selectId, 21);
}

}  // namespace
}  // namespace vuro
