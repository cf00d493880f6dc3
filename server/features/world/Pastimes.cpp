#include "server/features/world/Pastimes.h"

#include "config/combat/ExpConf.h"
#include "config/items/ItemsConf.h"
#include "server/Collections.h"
#include "server/Draw.h"
#include "server/Server.h"
#include "server/features/Mail.h"
#include "server/features/WallTime.h"
#include "server/features/items/Items.h"
#include "server/features/items/Prizes.h"
#include "server/features/world/ServicePrices.h"

namespace vuro::server {

namespace {

constexpr int kFishing = 1, kLetter = 2, kLampGame = 3;  // besides the ids of the players' opponents
constexpr int kRewardsADay = 5;
constexpr int kIncense = 6018, kPetalSeconds = 20;
constexpr int kOverTheMap = 100;  // and under all windows
constexpr Place kInnkeepersDesk{1101, {50, 28}};
constexpr ItemAmount kCatches[] = {{301, 2}, {302}, {4004}, {4005}, {18008}};

struct Pastimes {
    std::string day;
    std::map<int, int> rewards;  // of that day, by pastime
    int begun = 0;
    SAVED_AS("pastimes", day, rewards, begun)
};

bool hasHadEnough(Player& player, int pastime) {
    const auto& own = ofToday(player.role.state<Pastimes>());
    return refuse(player, valueAt(own.rewards, pastime) < kRewardsADay ? "" : "今天已经尽兴了，明天再来吧");
}

bool begin(Player& player, int pastime) {
    if (hasHadEnough(player, pastime)) return false;
    player.role.state<Pastimes>().begun = pastime;
    return true;
}

bool end(Player& player, int pastime) {
    auto& own = player.role.state<Pastimes>();
    return own.begun == pastime && pastime != 0 && std::exchange(own.begun, 0) != 0;
}

void reward(Player& player, int pastime, const Goods& prize, std::string_view notice) {
    deliver(player.server, player.role, {"闲情逸趣", std::string(notice), prize});
    ++player.role.state<Pastimes>().rewards[pastime];
    player.notice(notice);
}

void paySilver(Player& player, int pastime, int silver) {
    reward(player, pastime, Goods::coin(g_COINS_MONEY, silver), valueToString("获得", silver, "银两"));
}

void onGameOver(Player& player, const Value& result) {
    const int opponent = result["p1"].toInt();
    if (!end(player, opponent)) return;
    result["p2"].toInt() == 1 ? paySilver(player, opponent, kGamePrize) : player.notice("不赌银两，下回再来");
}

// The client may have another game follow.
void onLampLit(Player& player, const Value& lamp) {
    if (!end(player, kLampKeeper) || !pay(player, Goods::item(kIncense))) return;
    player.role.state<Pastimes>().begun = kLampGame;
    player.script("S57", Value::table({{"1", lamp["p1"]}}));
    reward(player, kLampKeeper, {.exp = expConf::barOf(player.role.level) / 50}, "心中一片澄明，修为有所精进");
}

void onCatch(Player& player, const Value&) {
    if (!end(player, kFishing)) return;
    const ItemAmount& item = anyOf(kCatches);
    reward(player, kFishing, {.items = {item}},
           valueToString("钓上来的竟是", ItemsConf::getItemsDataByItemId(item.id)->name));
}

void onLetterBrought(Player& player, const Value&) {
    if (player.role.place.mapId == kInnkeepersDesk.mapId && end(player, kLetter)) paySilver(player, kLetter, 1000);
}

}  // namespace

void playAgainst(Player& player, int npcId) {
    if (begin(player, npcId)) player.script("QMJ_S2C_1", Value::table({{"1", npcId}, {"2", npcId}}));
}

void lightLamp(Player& player) {
    if (hasHadEnough(player, kLampKeeper)) return;
    if (expTaken(player.role, 1) == 0) return player.notice("你的经验已满，不必再点灯");
    if (countOf(player.role, kIncense) == 0) {
        player.notice("备好祈福香，再来找我点灯");
        return player.script("L_S2C_28", Value::list({kIncense}));
    }
    if (begin(player, kLampKeeper)) player.script("S56", Value::table({{"1", kLampKeeper}, {"2", 1}}));
}

void goFishing(Player& player) {
    if (begin(player, kFishing))
        player.script("s2c_pb_ui", Value::table({{"1", "垂钓中……"}, {"2", 4}, {"3", "c2s_fish_caught"}}));
}

void carryLetter(Player& player) {
    if (!begin(player, kLetter)) return;
    const auto& [mapId, cell] = kInnkeepersDesk;
    player.script("RunToPosDo",
                  Value::table({{"id", mapId}, {"x", cell.x}, {"y", cell.y}, {"f", "c2s_letter_brought"}}));
}

void scatterPetals(Player& player) {
    if (!pay(player, Goods::coin(g_COINS_MONEY, kPetalPrice))) return;
    for (const Player* watcher : player.server.world.watchersOf(player.role.place.mapId))
        watcher->script("s2c_qrj_flower", Value::table({{"validTime", kPetalSeconds}, {"zorder", kOverTheMap}}));
}

void registerPastimes(Server& server) {
    mustBeOfUse(kCatches);
    server.onScript("QMJ_C2S_1", onGameOver);
    server.onScript("CGQ_Client_Op_3", onLampLit);
    server.onScript("CGQ_Client_Op_4", [](Player& player, const Value&) {
        if (end(player, kLampGame)) paySilver(player, kLampGame, 300);
    });
    server.onScript("c2s_fish_caught", onCatch);
    server.onScript("c2s_letter_brought", onLetterBrought);
}

}  // namespace vuro::server
