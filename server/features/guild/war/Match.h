#pragma once

#include <memory>

#include "server/features/battle/Fights.h"
#include "server/features/guild/war/Battlefield.h"
#include "server/features/guild/war/League.h"

namespace vuro::server {

// Two guilds on the war map, from the moment the first player of either enters. It is not saved.
class Match : public std::enable_shared_from_this<Match> {
public:
    static constexpr int kPreparation = 15, kDuration = 10 * 60, kLingering = 30, kRevival = 20;  // seconds
    static constexpr int64_t kFirstUnitOid = (int64_t{1} << 42) + 2202'000, kHeraldOid = kFirstUnitOid + 100,
                             kFirstSoldierOid = kFirstUnitOid + 200;

    Match(Server& server, int serverid, std::string dayKey, Pairing pairing);

    bool isOf(int64_t guildId) const;
    bool has(const Player& player) const;  // has entered, and is on the map
    bool isOpenTo(const Player& player) const { return !decided_ && soldiers_.contains(player.role.charid); }
    bool isDecided() const { return decided_; }
    bool isGone() const;  // and its players are to leave
    std::vector<Player*> players() const;

    void admit(Player& player, int64_t guildId);
    bool greets(const Player& player) { return !std::exchange(soldiers_.at(player.role.charid).greeted, true); }
    void dismiss(int64_t charid) { soldiers_.erase(charid); }
    void tick();
    void close();  // before its time, so that nobody loses what he has earned

    void listObjects(const Player& player, Value& objects) const;
    void talk(Player& player, int64_t oid);
    void attack(Player& player, int64_t oid);
    void reviveAtOnce(Player& player);
    void sendMain(Player& player) const;
    void sendSituation(Player& player) const;
    void sendAll(Player& player) const;

    Battlefield field;

private:
    struct Soldier {
        int side = 0;
        int64_t points = 0, downUntil = 0;
        bool greeted = false;
        std::weak_ptr<battle::Fight> fight;  // the last one here
        bool wellPaid = false;               // in the day's first match; the others pay a twentieth
    };

    const Soldier& soldier(const Player& player) const { return soldiers_.at(player.role.charid); }
    std::pair<std::string, int> nameAndBodyOf(const WarUnit& unit) const;
    Value objectRecord(const Player& viewer, size_t unit) const;
    std::vector<Value> soldierRecords(const Player& viewer) const;
    void sendSoldiers() const;
    int pointsFor(size_t unit, int damage) const;
    void settleFight(Player& player, int points, bool won);
    void strike(int side, size_t unit, int damage);
    void sendRevival(Player& player) const;
    void publish();
    void decide(std::optional<int> winner);

    Server& server_;
    int serverid_;
    std::string dayKey_;
    Pairing pairing_;
    int64_t start_, end_, tickedAt_ = 0, marches_ = 0;
    bool decided_ = false;
    std::map<int64_t, Soldier> soldiers_;  // by character id
    std::vector<bool> shown_;              // by unit: the clients have it on the map
};

Match* matchOf(const Player& player);

}  // namespace vuro::server
