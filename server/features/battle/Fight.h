#pragma once

#include <set>

#include "base/Signal.h"
#include "network/MessageCode.h"
#include "server/features/battle/Fights.h"

namespace vuro::server::battle {

// What a role's automatic fighting does; it holds from one fight to the next.
struct AutoFight {
    static constexpr int kPlainBlow = -4, kDefend = -2, kNobody = -1;
    static constexpr size_t kMostSkills = 5;

    bool on = false;
    int skill = 0, petSkill = 0;  // one that the fighter doesn't know, as 0: his best attack
    std::vector<int> order;       // the role uses these in turn, as far as they help, in place of `skill`
    SAVED_AS("autoFight", on, skill, petSkill, order)
};

bool isCrowded(const Battle& battle);  // blow by blow its rounds would drag

// A battle with its players and watchers: gathers the commands, has the round played, waits until it has been shown.
class Fight {
public:
    static constexpr double kCommandSeconds = 30, kFirstAutoSeconds = 3;
    // For who has let the time run out while others wait, until he gives a command again.
    static constexpr double kIdleSeconds = 5;

    enum class Phase { Commanding, Showing, Over };

    Fight(Server& server, int64_t id, FightSetup setup);

    void start();
    void tick();

    void command(Player& player, const Value& request);
    void switchAutoOn(Player& player);
    void showAuto(Player& player);  // after a change of its wishes
    void offerPeerless(Player& player);
    void choosePeerless(Player& player, const Value& indexes);
    void confirm(Player& player, int round);
    void resync(Player& player);
    void rejoin(Player& player);  // with a client that shows no fight
    void addWatcher(Player& watcher, const Player& fighter);
    void giveUp(Player& player);  // a loss, unless he has seen the end
    void quit(Player& player);    // what has been decided counts, as after a lost link

    bool has(int64_t charid) const { return viewers_.contains(charid); }
    bool isFoughtBy(int64_t charid) const { return has(charid) && viewers_.at(charid).team > 0; }
    Phase phase() const { return phase_; }
    Goods gainsOf(int64_t charid) const { return gains_.contains(charid) ? gains_.at(charid) : Goods(); }

    // While a round is shown the fighters are as it has left them.
    const Battle& battle() const { return battle_; }
    const RoundLog& lastRound() const { return log_; }
    Signal<> roundPlayed;  // before anybody is told

    Signal<Player&, bool /*fought*/> released;  // is back on the map
    Signal<const FightOutcome&> finished;

private:
    struct Viewer {
        int side = 0;
        int team = -1;  // the index of the own role; -1 watches
        int confirmed = 0;
        bool offered = false;  // peerless skills, and has not answered
        bool byHand = false;   // whatever he has wished
        bool idle = false;
        bool lostLink = false;          // and the others have read it
        double heardBeforeMissing = 0;  // his last request before a round went on without him
        int cameBackIn = 0;             // the round, whose end he may not see in time
    };
    using Payload = std::function<Value(const Viewer&)>;

    void beginRound();
    void playRound();
    void endRound();
    void finish();
    void leave(Player& player, bool decided);
    void release(int64_t charid, bool gaveUp = false);
    void befriend(Player& winner) const;
    void goOnWhenReady();
    void noteLostLinks();
    void noteIdle();
    bool isCommanded(const Viewer& viewer) const;

    std::vector<const Fighter*> commandedBy(const Viewer& viewer) const;
    std::vector<const Fighter*> peerlessOf(const Viewer& viewer) const;
    int commandBits(const Fighter& fighter) const;
    std::optional<Command> readCommand(const Fighter& fighter, const Value& request) const;
    void accept(const Fighter& fighter, const Command& command);
    void setAuto(Player& player, const Value& request);
    void giveOrder(const Viewer& viewer, const Value& request);
    Command autoCommand(const Fighter& fighter, const AutoFight& wishes);
    void fillInCommands();
    void spendEnergy(int side, const std::vector<int>& fighters);
    const AutoFight& autoOf(int64_t charid) const;
    bool isAuto(int64_t charid) const { return autoOf(charid).on && !viewers_.at(charid).byHand; }

    void broadcast(MessageCode code, const Payload& payload);  // also to the recordings
    void broadcast(MessageCode code, const Value& payload);
    void tellSide(int side, const std::function<void(Player&)>& tell);
    void record(int side, MessageCode code, const Value& payload);
    void sendPrompt(Player& player);
    void sendSlots(Player& player);
    void sendAutoState(Player& player);
    void sendCalledPets(Player& player);
    void sendState(Player& player, const std::deque<Fighter>& fighters);
    void sendRound(const Viewer& viewer, const std::function<void(MessageCode, const Value&)>& send) const;
    Value beginMessage(const Viewer& viewer) const;
    Value energyMessage(int side, const Viewer& viewer) const;
    Value fighterList(const std::deque<Fighter>& fighters, const Viewer& viewer) const;

    Server& server_;
    const int64_t id_;
    FightSetup setup_;
    Battle battle_;
    std::map<int64_t, Viewer> viewers_;  // by character id
    Phase phase_ = Phase::Commanding;
    double notBefore_ = 0, deadline_ = 0;
    double shownToAll_ = 0;  // when the round's end has been seen also by who plays it slowly
    int sequence_ = 0;
    std::array<Value, 2> orders_;  // the sides' texts over fighters, by index
    std::map<int, int> lastAuto_;  // the last skill of each fighter that followed such an order
    std::deque<Fighter> before_;   // the round that is shown
    RoundLog log_;
    std::array<Value, 2> videos_;
    std::map<int64_t, Goods> gains_;
};

}  // namespace vuro::server::battle
