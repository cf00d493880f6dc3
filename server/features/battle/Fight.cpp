// The course of a fight.

#include "server/features/battle/Fight.h"

#include <algorithm>

#include "base/Clock.h"
#include "base/Random.h"
#include "core/constants/BattleKeys.h"
#include "core/func/RichEscape.h"
#include "network/Protocol.h"
#include "server/Collections.h"
#include "server/Server.h"
#include "server/features/Friends.h"
#include "server/features/Pets.h"
#include "server/features/battle/Parties.h"
#include "server/features/battle/Wire.h"
#include "server/features/rewards/Cards.h"

namespace vuro::server::battle {

namespace {

constexpr double kShowSeconds = 5, kShowSecondsAStep = 3;  // then the round goes on without the slow
constexpr double kSlowestAStep = 2;                        // without 加速表演
constexpr int kMostRoundsBehind = 2;                       // with more a client would ask for the fight again

// A player may have released a pet since the fight began, or got another.
void countPetRoom(std::deque<Fighter>& fighters, Accounts& accounts) {
    for (Fighter& fighter : fighters) {
        const Role* role = fighter.kind == Kind::Role ? accounts.findRole(fighter.owner) : nullptr;
        if (role)
            fighter.petRoom = roomForPets(*role) - int(std::ranges::count(fighters, fighter.owner, &Fighter::caughtBy));
    }
}

}  // namespace

Fight::Fight(Server& server, int64_t id, FightSetup setup)
    : server_(server),
      id_(id),
      setup_(std::move(setup)),
      battle_(std::move(setup_.sides), setup_.seed ? *setup_.seed : Random::between(0, INT32_MAX - 1),
              setup_.mostRounds) {
    for (const Fighter& fighter : battle_.fighters) {
        const Player* player = fighter.kind == Kind::Role ? server.world.find(fighter.owner) : nullptr;
        const bool isPlayed = player && !player->departs && std::ranges::count(setup_.absent, fighter.owner) == 0;
        if (isPlayed)
            viewers_[fighter.owner] = {.side = fighter.side,
                                       .team = fighter.index,
                                       .byHand = std::ranges::count(setup_.learners, fighter.owner) > 0};
    }
    battle_.takeItem = [this](const Fighter& user, int itemId) {
        Player* player = isFoughtBy(user.owner) ? server_.world.find(user.owner) : nullptr;
        return player && objectionTo(*player, Goods::item(itemId)).empty() && pay(*player, Goods::item(itemId));
    };
}

void Fight::start() {
    broadcast(S2C_FIGHT_BEGIN, [&](const Viewer& viewer) { return beginMessage(viewer); });
    broadcast(S2C_FIGHT_FIGHTERS, [&](const Viewer& viewer) { return fighterList(battle_.fighters, viewer); });
    for (const int side : {0, 1})
        broadcast(S2C_WS_VALUE, [&](const Viewer& viewer) { return energyMessage(side, viewer); });
    if (const auto hurts = battle_.open(); !hurts.empty()) {
        broadcast(S2C_FIGHT_STATUS,
                  Value::table({{g_BS_ROUND, 0}, {g_BS_PINDEX, ++sequence_}, {"hurt", hurtList(hurts)}}));
    }
    for (const auto& [charid, viewer] : viewers_) {
        Player& player = *server_.world.find(charid);
        sendCalledPets(player);
        if (isAuto(charid)) sendAutoState(player);
    }
    beginRound();
}

void Fight::beginRound() {
    const std::array energyBefore = battle_.energy;
    battle_.beginRound();
    phase_ = Phase::Commanding;
    const double now = Clock::monotonic();
    deadline_ = now + kCommandSeconds;
    notBefore_ = now + (battle_.round == 1 ? kFirstAutoSeconds : 0);

    broadcast(S2C_FIGHT_BOUT, Value::table({{"bout", battle_.round}}));
    for (const int side : {0, 1}) {
        const int gain = battle_.energy[side] - energyBefore[side];
        if (gain)
            broadcast(S2C_WS_CHANGE,
                      [&](const Viewer& viewer) { return energyMessage(side, viewer).set("delta", gain); });
    }
    for (auto& [charid, viewer] : viewers_) {
        viewer.offered = viewer.team > 0 && !isAuto(charid) && std::ranges::any_of(peerlessOf(viewer), [&](auto* one) {
                             return battle_.peerlessReadiness(*one) == Readiness::Ready;
                         });
        sendPrompt(*server_.world.find(charid));
    }
}

void Fight::tick() {
    if (phase_ == Phase::Over) return;
    noteLostLinks();
    if (Clock::monotonic() < deadline_) return goOnWhenReady();
    if (phase_ == Phase::Showing) return endRound();
    noteIdle();
    for (const auto& [charid, viewer] : viewers_) server_.world.find(charid)->send(S2C_FIGHT_CLEAR_TIME);
    playRound();
}

bool Fight::isCommanded(const Viewer& viewer) const {
    return std::ranges::all_of(commandedBy(viewer),
                               [&](const Fighter* fighter) { return battle_.commands.contains(fighter->index); });
}

// The others read why he stands idle.
void Fight::noteLostLinks() {
    for (auto& [charid, viewer] : viewers_) {
        Player& player = *server_.world.find(charid);
        const bool isLost = !player.answers() || player.heardAt == viewer.heardBeforeMissing;
        const bool wasLost = std::exchange(viewer.lostLink, isLost);
        if (wasLost && !isLost) {
            viewer.cameBackIn = battle_.round;
            // A client that was frozen counts from when it has read the prompt.
            if (phase_ == Phase::Commanding) sendPrompt(player);
        }
        if (viewer.team < 0 || wasLost || !isLost) continue;
        for (const auto& [other, _] : viewers_) {
            if (other != charid) server_.world.find(other)->notice(escapeRichText(player.role.name) + "掉线了");
        }
    }
}

void Fight::noteIdle() {
    const auto players = std::ranges::count_if(viewers_, [](const auto& entry) { return entry.second.team > 0; });
    if (players < 2 && !setup_.othersWait) return;
    for (auto& [idler, viewer] : viewers_) {
        if (viewer.team < 0 || viewer.lostLink || isAuto(idler) || isCommanded(viewer)) continue;
        if (std::exchange(viewer.idle, true)) continue;
        const std::string name = escapeRichText(server_.world.find(idler)->role.name);
        for (const auto& [charid, other] : viewers_)
            server_.world.find(charid)->notice(
                valueToString(charid == idler ? "你" : name, "没有下令，接下来每回合只等", kIdleSeconds, "秒"));
    }
}

void Fight::goOnWhenReady() {
    // Who has lost his link holds up nobody but himself.
    const bool someoneIsHere = std::ranges::any_of(
        viewers_, [](const auto& entry) { return entry.second.team > 0 && !entry.second.lostLink; });
    const auto isReady = [&](const auto& entry) {
        const auto& [charid, viewer] = entry;
        if (viewer.team < 0 || (someoneIsHere && viewer.lostLink)) return true;
        if (phase_ == Phase::Showing) return viewer.confirmed == battle_.round;
        return isCommanded(viewer) || (isAuto(charid) && Clock::monotonic() >= notBefore_) ||
               (viewer.idle && Clock::monotonic() >= deadline_ - kCommandSeconds + kIdleSeconds);
    };
    if (phase_ == Phase::Over || !std::ranges::all_of(viewers_, isReady)) return;
    if (phase_ == Phase::Showing) return endRound();
    for (const auto& [charid, viewer] : viewers_) {
        if (viewer.idle) server_.world.find(charid)->send(S2C_FIGHT_CLEAR_TIME);
    }
    playRound();
}

void Fight::playRound() {
    fillInCommands();
    countPetRoom(battle_.fighters, server_.accounts);
    before_ = battle_.fighters;
    log_ = battle_.playRound();
    phase_ = Phase::Showing;
    ++sequence_;
    const double now = Clock::monotonic(), steps = static_cast<double>(log_.steps.size());
    deadline_ = now + kShowSeconds + kShowSecondsAStep * steps;
    shownToAll_ = setup_.speedUp > 0 ? now + kSlowestAStep * steps : now;
    roundPlayed();

    for (const int side : {0, 1})
        sendRound({.side = side}, [&](MessageCode code, const Value& payload) { record(side, code, payload); });
    for (auto& [charid, viewer] : viewers_) {
        Player& player = *server_.world.find(charid);
        if (battle_.round - viewer.confirmed > kMostRoundsBehind) {
            resync(player);
        } else {
            sendRound(viewer, [&](MessageCode code, const Value& payload) { player.send(code, payload); });
        }
        if (!log_.joiners.empty()) sendCalledPets(player);
    }
}

void Fight::endRound() {
    if (battle_.isOver()) return finish();
    for (const auto& [charid, viewer] : std::map(viewers_)) {
        if (viewer.team < 0) continue;
        if (battle_.find(viewer.team)->state == State::Left) {
            release(charid);
        } else if (viewer.confirmed < battle_.round) {  // it may never have got the round
            viewers_[charid].confirmed = battle_.round;
            Player& player = *server_.world.find(charid);
            if (viewer.cameBackIn < battle_.round) viewers_[charid].heardBeforeMissing = player.heardAt;
            sendState(player, battle_.fighters);
        }
    }
    beginRound();
}

void Fight::confirm(Player& player, int round) {
    Viewer& viewer = viewers_.at(player.role.charid);
    const int played = phase_ == Phase::Commanding ? battle_.round - 1 : battle_.round;
    if (round > viewer.confirmed && round <= played) viewer.confirmed = round;
    if (phase_ == Phase::Showing && viewer.team > 0 && viewer.confirmed == played)
        deadline_ = std::min(deadline_, std::max(Clock::monotonic(), shownToAll_) + kShowSeconds);
}

void Fight::addWatcher(Player& watcher, const Player& fighter) {
    viewers_[watcher.role.charid] = {.side = viewers_.at(fighter.role.charid).side};
    rejoin(watcher);
}

void Fight::giveUp(Player& player) {
    leave(player, battle_.isOver() && viewers_.at(player.role.charid).confirmed == battle_.round);
}

void Fight::quit(Player& player) { leave(player, battle_.isOver()); }

void Fight::leave(Player& player, bool decided) {
    const int64_t charid = player.role.charid;
    const bool fights = isFoughtBy(charid);
    release(charid, !decided);
    if (!fights) return;
    if (!decided) {
        const bool decides = battle_.withdraw(charid);
        for (const auto& [other, viewer] : viewers_) {
            if (!decides || viewer.team < 0 || viewer.side != battle_.winner())  // the winner reads it in his verdict
                server_.world.find(other)->notice(escapeRichText(player.role.name) + "离开了战斗");
        }
        if (decides) return finish();
    }
    if (!battle_.isOver()) {
        for (const Fighter& fighter : battle_.fighters) {
            if (fighter.owner == charid && fighter.hasEntered)
                broadcast(S2C_FIGHT_DEL, Value::table({{"id", fighter.index}}));
        }
    }
    const bool isPlayed = std::ranges::any_of(viewers_, [](const auto& entry) { return entry.second.team > 0; });
    if (battle_.isOver() && !isPlayed) finish();
}

void Fight::release(int64_t charid, bool gaveUp) {
    Player& player = *server_.world.find(charid);
    const bool fought = isFoughtBy(charid);
    const bool fled = fought && battle_.find(viewers_.at(charid).team)->state == State::Left;
    const bool won = fought && !fled && !gaveUp && battle_.isOver() && battle_.winner() == viewers_.at(charid).side;
    viewers_.erase(charid);
    // Watchers are not waited for, and may still see the last blows.
    player.send(S2C_FIGHT_END, !fought && phase_ == Phase::Over ? Value::table({{"delay", 1}}) : Value());
    if (fought) player.script("s2c_fight_output", outputList(battle_.fighters));
    if (fought && !fled && setup_.sendsResult) player.report("S14", Value::table({{"status", won ? 1 : 0}}));
    released(player, fought);
    if (!fought) return;
    sendLineUp(player, battle_.fighters);
    const Goods* reward = findValue(setup_.rewards, charid);
    const bool isPaid = won && reward;
    gains_[charid] = awardSpoils(player, battle_.fighters, isPaid ? withCardBonus(player.role, *reward) : Goods(),
                                 setup_.namesReward && setup_.sendsResult);
    if (isPaid && setup_.paid) gains_[charid] = gains_[charid] + setup_.paid(player);
    if (won) befriend(player);
}

// Who helps and who is helped grow fonder of each other, whichever of them is paid.
void Fight::befriend(Player& winner) const {
    const auto earns = [&](int64_t charid) {
        const Goods* reward = findValue(setup_.rewards, charid);
        return reward && reward->exp > 0;
    };
    for (const Fighter& one : battle_.fighters) {
        const bool counts = one.kind == Kind::Role && (earns(winner.role.charid) || earns(one.owner));
        Role* comrade = counts ? server_.accounts.findRole(one.owner) : nullptr;
        if (comrade) deepenFriendship(winner, *comrade);
    }
}

void Fight::finish() {
    phase_ = Phase::Over;
    for (const int side : {0, 1}) record(side, S2C_FIGHT_END, Value::table({{"delay", 1}}));
    while (!viewers_.empty()) release(viewers_.begin()->first);
    const FightOutcome outcome{battle_.winner(), battle_.playedRounds(), battle_.fighters, videos_, gains_};
    finished(outcome);
    if (setup_.ended) guarded("the end of a fight", [&] { setup_.ended(outcome); });
}

}  // namespace vuro::server::battle
