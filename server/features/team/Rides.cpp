// What a role rides, and the second seat for a team mate.

#include "server/features/team/Rides.h"

#include "core/constants/ObjectKeys.h"
#include "core/func/RichEscape.h"
#include "network/Protocol.h"
#include "server/Server.h"
#include "server/features/Invitations.h"
#include "server/features/Questions.h"
#include "server/features/team/Roster.h"
#include "server/features/world/ServicePrices.h"

namespace vuro::server {

namespace {

constexpr int kTwoSeater = 1001;
constexpr int kSecondsToAnswer = 20;
enum RideRequest { kInvite = 3, kDismiss = 4, kGetOff = 5 };

struct Riding {
    int mount = 0;
    SAVED_AS("riding", mount)
};

struct Rides {
    std::map<Player*, Player*> passengers;  // by driver; a ride ends before either leaves the world
};

auto& passengersOf(Server& server) { return server.service<Rides>().passengers; }

Player* driverOf(const Player& player) {
    for (const auto& [driver, passenger] : passengersOf(player.server)) {
        if (passenger == &player) return driver;
    }
    return nullptr;
}

bool sharesRide(Player& player) { return passengersOf(player.server).contains(&player) || driverOf(player); }

void describeSeat(Player& player, Value& record) {
    const auto& passengers = passengersOf(player.server);
    if (const auto found = passengers.find(&player); found != passengers.end()) {
        record.set(AO_K_3_5, Value::table({{M_62_KEY_1, kTwoSeater}, {M_62_KEY_2, found->second->role.oid()}}));
    } else if (const Player* driver = driverOf(player)) {
        record.set(AO_K_3_6, Value::table({{M_63_KEY_1, kTwoSeater}, {M_63_KEY_2, driver->role.oid()}}));
    }
}

void showScript(const Player& player, std::string_view fn, const Value& data) {
    player.show(S2C_SCRIPT_DEAL, Value::table({{"fn", fn}, {"data", data}}));
}

void showSeat(Player& player) {
    Value record = Value::table({{AO_K_1_1, player.role.oid()}});
    describeSeat(player, record);
    showScript(player, "S115", record);
}

void showMount(const Player& player) {
    showScript(player, "s2c_add_object", Value::table({{"oid", player.role.oid()}, {"mount", mountOf(player.role)}}));
}

bool mayRideTogether(const Player& driver, const Player& passenger) {
    const Team* team = teamOf(passenger);
    return mountOf(driver.role) == kTwoSeater && &driver != &passenger && followsLeader(passenger) &&
           teamOf(driver) == team && (&team->leader() == &driver || followsLeader(driver));
}

void endRide(Player& driver) {
    const auto ride = passengersOf(driver.server).extract(&driver);
    if (!ride) return;
    showSeat(driver);
    showSeat(*ride.mapped());
    showMount(*ride.mapped());
}

void endBrokenRides(Server& server) {
    for (const auto& [driver, passenger] : std::map(passengersOf(server))) {
        if (!mayRideTogether(*driver, *passenger)) endRide(*driver);
    }
}

bool hasSeatFor(Player& driver, Player& passenger) {
    return mayRideTogether(driver, passenger) && !sharesRide(driver) && !sharesRide(passenger);
}

void onAnswer(int64_t driverId, Player& passenger, bool yes) {
    if (!answerInvitation(passenger, driverId, Invitation::Ride, yes)) return;
    Player* driver = passenger.server.world.find(driverId);
    if (driver && !yes) driver->notice(escapeRichText(passenger.role.name) + "婉拒了你的同骑邀请");
    if (!yes) return;
    if (!driver || !hasSeatFor(*driver, passenger)) return passenger.notice("邀请已失效");
    passengersOf(passenger.server)[driver] = &passenger;
    showSeat(passenger);
    showSeat(*driver);
}

void offerSeat(Player& driver, int64_t oid) {
    for (Player* other : driver.server.world.inSightOf(driver)) {
        if (other->role.oid() != oid || !hasSeatFor(driver, *other)) continue;
        const Question question{.text = escapeRichText(driver.role.name) + "邀请你同骑，是否同意？",
                                .seconds = kSecondsToAnswer,
                                .about = valueToString("player", driver.role.charid)};
        invite(driver, *other, Invitation::Ride, {}, [question, id = driver.role.charid](const Player& asked) {
            ask(*asked.server.world.find(asked.role.charid), question, std::bind_front(onAnswer, id));
        });
        return;
    }
    driver.notice("现在无法邀请对方同骑");
}

void onRide(Player& player, const Value& request) {
    const int type = request["type"].toInt();
    if (type == kInvite) offerSeat(player, request["oid"].toInt64());
    if (type == kDismiss) endRide(player);
    if (Player* driver = driverOf(player); driver && type == kGetOff) endRide(*driver);
}

}  // namespace

int mountOf(const Role& role) { return role.state<Riding>().mount; }

void setMount(Player& player, int mount) {
    player.role.state<Riding>().mount = mount;
    endBrokenRides(player.server);
    sendLooks(player);  // a mount hides the cloak
    showMount(player);
}

void hireTwoSeater(Player& player) {
    const bool returns = mountOf(player.role) == kTwoSeater;
    if (!returns && !pay(player, Goods::coin(g_COINS_MONEY, kTwoSeaterPrice))) return;
    setMount(player, returns ? 0 : kTwoSeater);
    player.notice(returns ? "已归还双鞍灵龟" : "骑上了双鞍灵龟，可以邀请队员同骑");
}

void registerRides(Server& server) {
    server.onScript("c2s_ride_member", onRide);
    teamsOf(server).changed.connect([&server] { endBrokenRides(server); });
    server.describingObject.connect([&server](const Role& role, Value& record) {
        if (mountOf(role) > 0) record.set(g_OBJ_MOUNT, mountOf(role));
        if (Player* player = server.world.find(role.charid)) describeSeat(*player, record);
    });
}

}  // namespace vuro::server
