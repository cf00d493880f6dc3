#include "server/features/events/Events.h"

#include "base/Clock.h"
#include "server/Server.h"
#include "server/features/WallTime.h"
#include "server/features/gifts/Gifts.h"
#include "server/features/rewards/Claims.h"

namespace vuro::server {

namespace {

constexpr int kPreviewId = 1301;
constexpr char kPreview[] =
    "<title>每周一 · 积分重置</title>"
    "活跃有礼、积分兑换和助人为乐每周一零点重新开始。上周的积分不再保留，请少侠及时兑换；忘了领取的奖励会寄到邮箱。"
    "<title>每周日 · 战力排行结算</title>"
    "周日24点按战力排定座次，前50名的奖励会直接放入背包。打造神工装备、升星都能提升战力。"
    "<title>久别重逢 · 登录有礼</title>"
    "离开七天以上的少侠归来，回归登录与召回登录各有七天好礼。"
    "<title>少侠专享 · 礼包码</title>"
    "在“礼包码兑换”里输入";

void sendPreview(Player& player) {
    player.script("S39", Value::table({{"1", 1},
                                       {"2", kPreviewId},
                                       {"5", valueToString(kPreview, kEventsCode, "，便可领取西岐礼包。")},
                                       {"6", "活动预告"}}));
}

}  // namespace

bool events::takesPart(const Player& player) {
    return player.server.service<TimedEvents>().running && player.role.level >= TimedEvents::kFromLevel;
}

void events::announce(Server& server, std::function<void(Player&)> sendRecord) {
    publish(server, [sendRecord = std::move(sendRecord)](Player& player) {
        if (takesPart(player)) sendRecord(player);
    });
}

void events::onRequest(Server& server, std::string name, std::function<void(Player&, const Value&)> handler) {
    server.onScript(std::move(name), [handler = std::move(handler)](Player& player, const Value& request) {
        takesPart(player) ? handler(player, request) : player.notice("活动尚未开启");
    });
}

int64_t events::endOfWeek() {
    const double now = Clock::wall();
    return midnight(now, 7 - (Clock::localTime(now).tm_wday + 6) % 7);
}

void registerEvents(Server& server) {
    events::announce(server, sendPreview);
    events::registerScores(server);
    events::registerLogins(server);
    events::registerEventTasks(server);
    events::registerRanking(server);
}

}  // namespace vuro::server
