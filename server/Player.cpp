/*
 * Carries messages from the server to one player's client and describes his role in the records
 * that clients are sent. What is shown, scripted or noticed goes through send(), which drops it
 * when there is no connection. Reports are also queued, so that repeatReports() can tell those
 * that this connection has not heard. Features add to the records through the server's describing
 * calls.
 */
#include "server/Player.h"

#include <algorithm>
#include <utility>

#include "base/Clock.h"
#include "base/Seconds.h"
#include "core/constants/ObjectKeys.h"
#include "core/constants/Objects.h"
#include "network/Protocol.h"
#include "server/Server.h"

namespace vuro::server {

namespace {

constexpr int kFloatingNotice = 0;
constexpr double kSecondsToRead = 5;
constexpr double kLateBeatSeconds = 5;
constexpr size_t kMostReports = 100;  // a question may stay open for many fights

}  // namespace

bool refuse(const Player& player, std::string_view objection) {
    if (!objection.empty()) player.notice(objection);
    return !objection.empty();
}

// An overhearing list comes before the connection: while it is set, messages are collected there
// and nothing goes out, even if the player is connected.
void Player::send(MessageCode code, const Value& payload) const {
    if (overheard) return overheard->push_back({code, payload});
    if (!connection) return;
    server.noteHearer(*this);
    // Heartbeats and steps don't count as news, and a mark set earlier stays.
    stirred |= code != S2C_HEARTBEAT && code != S2C_WALKTO;
    connection->send(code, payload);
}

// Counts from the later of his last request and the server's waking. Heard at 100, with the server
// awake since 160, he has been silent for 3 seconds at 163, not for 63.
double Player::silence() const { return Clock::monotonic() - std::max(heardAt, server.awakeSince()); }

bool Player::answers() const { return connection && silence() < server.options.heartbeatSeconds + kLateBeatSeconds; }

void Player::script(std::string_view fn, const Value& data) const {
    send(S2C_SCRIPT_DEAL, Value::table({{"fn", fn}, {"data", data.isNothing() ? Value::table() : data}}));
}

void Player::report(std::string_view fn, const Value& data) const {
    report({std::string(fn), data, Clock::monotonic() + kSecondsToRead});
}

// Before the client has started, the report is only queued, with told left false. A readAt that is
// already set is kept when the report is told again. Beyond kMostReports the oldest is dropped.
void Player::report(Report report) const {
    report.told = started;
    if (started) script(report.fn, report.data);
    if (started && report.readAt == 0) report.readAt = Clock::monotonic() + kSecondsToRead;
    reports.push_back(std::move(report));
    if (reports.size() > kMostReports) reports.pop_front();
}

// Only a count-down goes on while he is away.
void Player::repeatReports() {
    const double now = Clock::monotonic();
    // The queue is emptied first because report() appends to it. Those already told go back
    // unchanged, so the order stays.
    for (Report& missed : std::exchange(reports, {})) {
        if (missed.told) {
            reports.push_back(std::move(missed));
            continue;
        }
        const bool countsDown = missed.data["time"].toInt() > 0;
        if (countsDown && missed.until <= now) continue;
        // The client gets the time that is left, not the original one: with until at 130 and now
        // at 118, that is 12 seconds.
        if (countsDown) missed.data.set("time", begunSeconds(missed.until - now));
        report(std::move(missed));
    }
}

void Player::notice(std::string_view text) const {
    send(S2C_SYSTEM_MSG_ME, Value::table({{"type", kFloatingNotice}, {"data", text}}));
}

void Player::show(MessageCode code, const Value& payload) const {
    send(code, payload);
    if (visible) server.world.tellOnlookers(*this, code, payload);
}

Value Player::objectRecord() const {
    Value record = Value::table({{g_OBJ_OID, role.oid()},
                                 {g_OBJ_TYPE, OBJECT_HUMAN},
                                 {g_OBJ_NAME, role.name},
                                 {g_OBJ_DIR, role.dir},
                                 {g_OBJ_X, role.place.cell.x},
                                 {g_OBJ_Y, role.place.cell.y},
                                 {g_OBJ_CID, role.charid},
                                 {g_OBJ_JOB, role.job},
                                 {g_OBJ_GENDER, role.sex},
                                 {g_OBJ_BODY, role.body()},
                                 {g_OBJ_LEVEL, role.level},
                                 {g_OBJ_HD, role.head},
                                 {g_OBJ_FEATURE, looksOf(server, role).record()}});
    if (walkTarget) record.set(g_OBJ_EX, walkTarget->x).set(g_OBJ_EY, walkTarget->y);
    // Comes last, so that features find the basic fields already in place.
    server.describingObject(role, record);
    return record;
}

Value Player::loginRecord() const {
    Value record = Value::table({{"cid", role.charid},
                                 {"name", role.name},
                                 {"job", role.job},
                                 {"body", role.body()},
                                 {"level", role.level},
                                 {"pm", 0},
                                 {"t", static_cast<int64_t>(Clock::wall())},
                                 {"feature", looksOf(server, role).record()},
                                 {"fly", 0},
                                 {"speed", 100}});
    server.describingLogin(role, record);
    return record;
}

}  // namespace vuro::server
