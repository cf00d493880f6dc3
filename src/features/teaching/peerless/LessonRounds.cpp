#include "features/teaching/peerless/LessonRounds.h"

namespace vuro::ShowNodouble {

namespace {

using enum AttackCommand;

constexpr int kMe = 1, kChao = 2, kHu = 3, kLu = 4, kLi = 5;
constexpr int kBoss = 31, kBeast = 32, kSoldier = 33, kHealer = 34, kOtherSoldier = 35;
constexpr int kLateKeys = 100;  // the reinforcements have the indexes of the fallen, but entries of their own

const DamageRecord kDead{.dead = true}, kAbsorbed{.offset = true};

DamageRecord status(int id) { return {.status = id, .add = true}; }

FightStep act(AttackCommand cmd, int attacker, int skill, std::vector<int> targets, HurtList hurt) {
    const AttackRecord atk{.cmd = cmd,
                           .skillId = skill,
                           .attacker = attacker,
                           .target = targets[0],
                           .furtherTargets = {targets.begin() + 1, targets.end()}};
    return {result::Attack{atk, std::move(hurt)}};
}

FightStep hit(int attacker, int skill, HurtEntry hurt, AttackCommand cmd = NamedSkill) {
    return act(cmd, attacker, skill, {hurt.id}, {hurt});
}

// Lists are built from left to right, and so the book is kept in the order written.
class Writer {
public:
    Writer(int job, HpBook& book) : strike_(job * 1000 + 1), plain_(job * 1000 + 2), book_(book) {}

    Rounds opening() {
        return {{"round1_1",
                 {hit(2, 10102, {12, {to(12, -3000, 0), kDead}}, Peerless),
                  hit(4, 11902, {14, {to(14, -3000, 0), kDead}}, Peerless),
                  hit(6, 13102, {16, {to(16, -3000, 0), kDead}}, Peerless),
                  act(Peerless, 11, 30171, {1, 2, 4, 6}, {by(1, -2400), by(2, -2400), by(4, -2400), by(6, -2400)})}}};
    }

    Rounds duel() {
        return {{"round1_1", {hit(kMe, plain_, by(kBoss, -100)), hit(kBoss, 60003, by(kMe, -150))}},
                {"round2_1", {hit(kMe, strike_, {kBoss, {to(kBoss, -200, 0), kDead}}, Peerless)}}};
    }

    Rounds fullLesson() {
        earlyStrikes("round1", kOtherSoldier);
        afterFirstStrike();
        earlyStrikes("round2", kHealer);
        afterSecondStrike();
        thirdBout();
        fourthBout();
        fifthBout();
        return std::move(rounds_);
    }

private:
    HurtEntry by(int fighter, int power) { return {fighter, {book_.change(fighter, power)}}; }
    HurtEntry late(int fighter, int power) { return {fighter, {book_.change(kLateKeys + fighter, power)}}; }
    DamageRecord to(int fighter, int power, int left) const {
        return {.power = power, .curHp = left, .maxHp = book_.GetMapHp(fighter)};
    }
    HurtEntry slain(int fighter, int power) const { return {fighter, {to(fighter, power, 0), kDead}}; }
    static HurtEntry blessed(HurtEntry healed) {
        for (const int id : {117040, 117020}) healed.dmg.push_back(status(id));
        return healed;
    }

    // On the beast: job 1 hits once, job 2 also hits the boss and a third, job 3 hits twice.
    void strikes(const std::string& round, DamageList once, int onBoss, DamageList shared, int third, int onThird,
                 DamageList twice) {
        rounds_[round + "_1"] = {hit(kMe, strike_, {kBeast, std::move(once)}, Peerless)};
        rounds_[round + "_2"] = {act(Peerless, kMe, strike_, {kBoss, kBeast, third},
                                     {by(kBoss, onBoss), {kBeast, std::move(shared)}, by(third, onThird)})};
        rounds_[round + "_3"] = {hit(kMe, strike_, {kBeast, std::move(twice)}, Peerless)};
    }

    void earlyStrikes(const std::string& round, int third) {
        strikes(round, {to(kBeast, -600, 4800)}, -200, {to(kBeast, -400, 5000)}, third, -300,
                {to(kBeast, -300, 5100), to(kBeast, -300, 4800)});
    }

    FightStep bossOnAll() {
        return act(Peerless, kBoss, 30171, {kMe, kChao, kHu, kLi, kLu},
                   {by(kMe, -1000), late(kChao, -800), late(kHu, -850), by(kLi, -1200), late(kLu, -900)});
    }

    void afterFirstStrike() {
        rounds_["round1_0"] = {
            act(Peerless, kBoss, 30171, {kMe, 2, 3, 4, kLi, 6},
                {by(kMe, -1000), by(kLi, -1200), slain(2, -2500), slain(3, -2500), slain(4, -2500), slain(6, -2500)}),
            act(Peerless, kLi, 11702, {kMe, kLi}, {blessed(by(kLi, 500)), blessed(by(kMe, 500))}),
            hit(kHealer, 30031, {kBeast, {to(kBeast, 600, 5400)}}, Peerless),
            hit(kSoldier, 70000, {kMe, {kAbsorbed}}),
            hit(kOtherSoldier, 70006, {kLi, {kAbsorbed, book_.change(kLi, -112), book_.change(kLi, -208)}}),
            hit(kBeast, 70004, {kMe, {kAbsorbed}})};
    }

    void afterSecondStrike() {
        rounds_["round2_0"] = {
            act(Peerless, kBoss, 30171, {kMe, kLi},
                {{kMe, {book_.change(kMe, -500), kAbsorbed}}, {kLi, {book_.change(kLi, -600), kAbsorbed}}}),
            hit(kOtherSoldier, 70000, by(kMe, -200)), hit(kHealer, 70000, by(kLi, -300)),
            hit(kBeast, 70004, by(kMe, -150))};
    }

    void thirdBout() {
        HurtList rallied{{kBeast, {to(kBeast, -400, 4400)}}};
        for (const int ally : {kMe, kChao, kHu, kLi, kLu}) rallied.push_back({ally, {status(131020)}});
        rounds_["round3"] = {
            act(Peerless, kChao, 13102, {kBeast}, rallied), bossOnAll(),
            act(Peerless, kHu, 11902, {kBeast, kSoldier, kOtherSoldier},
                {{kBeast, {to(kBeast, -800, 3600)}}, slain(kSoldier, -1000), slain(kOtherSoldier, -1000)}),
            hit(kBeast, 70004, by(kMe, -150)), hit(kHealer, 30031, {kBeast, {to(kBeast, 600, 4200)}}, Peerless)};
        strikes("round3", {to(kBeast, -1200, 3000)}, -400, {to(kBeast, -800, 3000)}, kHealer, -600,
                {to(kBeast, -600, 3600), to(kBeast, -600, 3000)});
        rounds_["round3_0"] = {
            hit(kLu, 10101, by(kHealer, -600)),
            act(NamedSkill, kLi, 11701, {kBeast}, {{kBeast, {to(kBeast, -100, 2900)}}, by(kMe, 100), by(kLi, 100)}),
            act(NamedSkill, kBeast, 70004, {kMe, kChao}, {by(kMe, -150), late(kChao, -100)})};
    }

    void fourthBout() {
        rounds_["round4"] = {
            hit(kLu, 10102, {kHealer, {book_.change(kHealer, -600), status(101020)}}, Peerless), bossOnAll(),
            hit(kHu, 11902, {kBeast, {to(kBeast, -800, 2100), to(kBeast, -800, 1300), to(kBeast, -800, 700)}},
                Peerless)};
        strikes("round4", slain(kBeast, -1200).dmg, -400, slain(kBeast, -800).dmg, kHealer, -600,
                {to(kBeast, -600, 100), to(kBeast, -600, 0), kDead});
        rounds_["round4_0"] = {hit(kChao, 13101, by(kBoss, -500)),
                               act(NamedSkill, kLi, 11701, {kBoss, kHealer},
                                   {by(kBoss, -200), by(kHealer, -200), late(kHu, 100), late(kLu, 100)})};
    }

    void fifthBout() {
        const std::vector<int> allies{kMe, kChao, kHu, kLi, kLu};
        HurtList absorbed;
        for (const int ally : allies) absorbed.push_back({ally, {kAbsorbed}});
        rounds_["round5"] = {
            act(Peerless, kLi, 11702, allies,
                {blessed(by(kLi, 500)), blessed(by(kMe, 500)), blessed(late(kChao, 500)), blessed(late(kHu, 500)),
                 blessed(late(kLu, 500))}),
            act(Peerless, kBoss, 30171, allies, absorbed),
            hit(kHu, 11902, {kHealer, {book_.change(kHealer, -1500), to(kHealer, -1500, 0), kDead}}, Peerless)};
        rounds_["round5_0_1"] = {hit(kMe, strike_, slain(kBoss, -3500), Peerless)};
        rounds_["round5_0_2"] = {hit(kMe, strike_, slain(kBoss, -2500), Peerless)};
        rounds_["round5_0_3"] = {
            hit(kMe, strike_, {kBoss, {book_.change(kBoss, -1750), to(kBoss, -1750, 0), kDead}}, Peerless)};
    }

    int strike_, plain_;
    HpBook& book_;
    Rounds rounds_;
};

}  // namespace

Rounds Init(int scenario, int job, HpBook& book) {
    Writer writer(job, book);
    switch (scenario) {
        case kOpening: return writer.opening();
        case kDuel: return writer.duel();
        case kFullLesson: return writer.fullLesson();
        default: return {};
    }
}

std::vector<FightStep> roundOf(const Rounds& rounds, const std::string& key) {
    const auto found = rounds.find(key);
    return found == rounds.end() ? std::vector<FightStep>() : found->second;
}

std::vector<FightStep> MakeTestFightResult(const Rounds& rounds, int bout, int job) {
    const std::string round = valueToString("round", bout);
    std::vector<FightStep> steps;
    for (const std::string& key : {round, valueToString(round, "_", job), round + "_0"}) {
        for (FightStep& step : roundOf(rounds, key)) steps.push_back(std::move(step));
    }
    return steps;
}

}  // namespace vuro::ShowNodouble
