#include <gmock/gmock.h>

#include "base/Json.h"
#include "network/Protocol.h"
#include "server/features/WallTime.h"
#include "server/features/events/Events.h"
#include "server/features/rewards/Claims.h"
#include "support/Noon.h"
#include "support/Peer.h"

namespace vuro::server {
namespace {

// What he earned in May, of which he has fetched the first prizes.
constexpr char kEarned[] = R"({
    "claims": {"byName": {"sign": {"period": "2025-05", "times": 7}, "signTarget1": {"period": "2025-05", "times": 1},
                          "online1": {"period": "2025-05-20", "times": 1}, "event1401_20": {"period": "7", "times": 1}}},
    "signIn": {"lastDay": "2025-05-20"},
    "onlineDay": {"day": "2025-05-20", "seconds": 400},
    "goals": {"day": "2025-05-20", "fightsWon": 3},
    "loginMonth": {"name": "2025-05"},
    "eventVisits": {"lastDay": "2026-06-09", "days": 14, "returned": "2026-05-20"},
    "eventDeeds": {"week": "7", "day": "2025-05-20", "thisWeek": {"1001": 20}, "hasReturned": true}})";

TEST(MissedPrizes, OfADayAWeekAMonthAndAReturnComeByMailOnce) {
    stopClocksAtNoon();
    TestServer server;
    server.service<HubRecords>().announced = true;
    server.service<TimedEvents>().running = true;
    server.options.startLevel = 30;
    Peer peer(server, "健忘的人");
    peer.signIn();
    Value saved = peer.role().states.saved();
    const Value earned = *parseJson(kEarned);
    for (const auto& [name, state] : earned.fields()) saved.set(name, state);
    peer.role().states.restore(saved);
    peer.enter();

    const auto titles = [&] {
        peer.send(C2S_HEARBEAT);
        std::vector<std::string> list;
        for (const Value& mail : peer.received(S2C_MAIL_NEW)) list.push_back(mail["title"].toText());
        return list;
    };
    EXPECT_THAT(titles(),
                testing::UnorderedElementsAre("每日签到", "在线奖励", "每日目标", "活跃有礼", "助人为乐", "限时登录",
                                              "回归登录", "召回登录", "回归活跃度", "召回活跃度"));
    peer.forget();
    Clock::setWall(Clock::wall() + 8 * kDay);
    EXPECT_THAT(titles(), testing::IsEmpty());
    peer.send(C2S_QUIT);
    Clock::setWall(Clock::wall() + 8 * kDay);
    peer.enter();
    EXPECT_THAT(titles(), testing::UnorderedElementsAre("回归登录", "召回登录")) << "of the day between two absences";
}

TEST(MissedPrizes, OfAReturnDoNotComeToWhoseLevelWasTooLowForThem) {
    stopClocksAtNoon();
    TestServer server({.startLevel = TimedEvents::kFromLevel - 1});
    server.service<TimedEvents>().running = true;
    Peer peer(server, "初来的人");
    for (int visit = 1; visit <= 3; ++visit) {
        peer.enter();
        peer.send(C2S_QUIT);
        Clock::setWall(Clock::wall() + 8 * kDay);
    }
    EXPECT_THAT(peer.received(S2C_MAIL_NEW), testing::IsEmpty());
}

}  // namespace
}  // namespace vuro::server
