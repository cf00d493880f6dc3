#include "features/battle/fighter/HurtSequences.h"

#include <map>
#include <set>

#include "base/Log.h"
#include "config/combat/StatusConf.h"
#include "features/battle/fighter/DamageDisplay.h"
#include "features/battle/fighter/FighterPops.h"
#include "features/battle/fighter/SkillEffects.h"
#include "features/battle/fighter/TFighter.h"

namespace vuro {

namespace {

constexpr int kSingleBlowSkill = 6303, kCloneStatus = 809070, kStruckClone = 4;
constexpr size_t kMostWaves = 31;
constexpr double kFlyGap = 0.1, kWaveGap = 0.2, kLeastPause = 0.2;
constexpr float kCoverReach = 0.5f, kReachAtCover = 1.1f;

bool CheckFanzheng(const DamageList& records) {
    return std::ranges::count(records, DamageKey::FANZHENG, &DamageRecord::key) > 0;
}

int CheckTXJ(const DamageList& records) {
    const auto found = std::ranges::find_if(records, [](const DamageRecord& record) { return record.protects > 0; });
    return found == records.end() ? 0 : found->protects;
}

const SkillRow* CheckStatusHurtSkillId(const DamageList& records) {
    for (const DamageRecord& record : records) {
        const int skill = StatusConf::getHurtSkillid(static_cast<int>(record.causeStatus));
        if (skill > 0) return &SkillsConf::getSkillById(skill);
    }
    return nullptr;
}

bool CheckStatusAttack(const DamageRecord& record) {
    return record.status && record.add && StatusConf::getBeforeAttack(static_cast<int>(*record.status)) == 1;
}

bool isBlow(const DamageRecord& record) {
    const bool loss = record.power.value_or(0) < 0 && record.key != DamageKey::SDMGHP && record.key != DamageKey::SUCK;
    const bool warded = (!record.immune.empty() || record.offset) && record.causeStatus == 0;
    return loss || warded || record.dodge || record.reborn || record.fenshen != 0;
}

bool IsShowAttack(const TFighter& attacker, const DamageList& records, const SkillRow& skill, bool attackShown) {
    if (attackShown && skill.id == kSingleBlowSkill) return false;
    const auto blow = std::ranges::find_if(records, isBlow);
    if (blow == records.end() || (blow->fenshen == kStruckClone && blow->status == kCloneStatus)) return false;
    return !attacker.life.dead;
}

// A hurt entry whose fighter is on the field.
struct Hit {
    TFighter& fighter;
    Bookings records;
    bool drawsAttack, recoils;
    TFighter* covered;  // whom the fighter protects
    const SkillRow* hurtSkill;

    bool isStruck() const { return drawsAttack && !recoils; }
    TFighter& aim() const { return covered ? *covered : fighter; }
};

// All records are booked here, in the server's order, before any is staged out of turn.
std::vector<Hit> hitsOf(const TFighter& attacker, const SkillRow& skill, const HurtList& hurt, const char* missing) {
    std::vector<Hit> hits;
    bool attackShown = false;
    for (const HurtEntry& entry : hurt) {
        TFighter* fighter = TFighter::Get(entry.id);
        if (!fighter) {
            cclogex("TFighter:", missing, " tActor(", entry.id, ") is nil");
            continue;
        }
        const bool draws = IsShowAttack(attacker, entry.dmg, skill, attackShown);
        attackShown |= draws;
        const int covered = CheckTXJ(entry.dmg);
        hits.push_back({*fighter, fighter->ledger.book(entry.dmg), draws, CheckFanzheng(entry.dmg),
                        covered > 0 && covered != entry.id ? TFighter::Get(covered) : nullptr,
                        CheckStatusHurtSkillId(entry.dmg)});
    }
    return hits;
}

// What the two target-by-target forms share: the attacker's queue, and the time counted for it.
class Sequence {
protected:
    Sequence(TFighter& attacker, const SkillRow& skill) : attacker_(attacker), skill_(&skill) {}

    void wait(double seconds) { time_ += delay(seconds); }
    double delay(double seconds) { return attacker_.actList.DelayAction(seconds); }

    double play(const Hit& hit, double hurtDelay = 0) {
        ActionStep step;
        const double seconds = ShowOneDmg(step, hit.fighter, hit.records, {skill_, hurtDelay});
        if (hit.drawsAttack && hit.recoils) ShowStatusEffect(step, attacker_, "fanzhen");
        attacker_.actList.append(std::move(step));
        return seconds;
    }

    AttackTimes strike() {
        const AttackTimes attack = attacker_.moves.Attack_1(*skill_);
        const double cast = ShowAttackCastSkill(attacker_, *skill_);
        wait(attack.hit > 0 ? attack.hit : cast);
        return attack;
    }

    double cover(const Hit& hit) {
        cclog("Rush2Target==================txj");
        return attacker_.moves.Rush2Target(hit.covered, {.mover = &hit.fighter, .reachFactor = kCoverReach}).rush;
    }

    double uncover(const Hit& hit) {
        return attacker_.moves.RushBack(hit.fighter.GetDefalutXY(), hit.covered->moves.standsAt(),
                                        {.mover = &hit.fighter});
    }

    TFighter& attacker_;
    const SkillRow* skill_;
    double time_ = 0;
};

class BlowByBlow : Sequence {
public:
    BlowByBlow(TFighter& attacker, const SkillRow& skill, const AttackOptions& options)
        : Sequence(attacker, skill), options_(options), struckAt_(attacker.GetXY()) {}

    SequenceTimes run(TFighter& target, const std::vector<Hit>& hits) {
        for (const Hit& hit : hits) {
            if (hit.isStruck()) {
                attack(hit);
            } else if (play(hit); hit.drawsAttack) {
                wait(lastTime_ = kPopSeconds);
            }
        }
        double back = goHome(target);
        wait(back);
        if (back > 0) wait(kLeastPause), back += kLeastPause;
        if (std::ranges::any_of(hits, &Hit::isStruck)) wait(kLeastPause - lastTime_);
        return {time_, back};
    }

private:
    void attack(const Hit& hit) {
        if (hit.hurtSkill) skill_ = hit.hurtSkill;
        if (hit.covered) cover(hit);
        if (options_.rushes) {
            time_ += attacker_.moves.Rush2Target(&hit.aim(), {.reachFactor = hit.covered ? kReachAtCover : 1}).rush;
            struckAt_ = hit.aim().moves.standsAt();
        }
        const AttackTimes blow = strike();
        const EffectTimes effect = ShowAttackSkill(attacker_, *skill_, hit.fighter);
        wait(effect.hit);
        const double rest = std::max(effect.after, blow.rest);
        lastTime_ = std::max(rest, play(hit, effect.after));
        delay(options_.rushes ? rest : lastTime_);
        time_ += lastTime_;
        if (!hit.covered) return;
        wait(0.5);
        uncover(hit);
    }

    // Answers the seconds to wait for it.
    double goHome(TFighter& target) {
        FighterMoves& moves = attacker_.moves;
        const Vec2 home = attacker_.GetDefalutXY();
        if (target.moves.mRushBackPos && &target != &attacker_) {
            delay(0.05);
            if (options_.rushes) moves.RushBack(home, struckAt_, {.waits = false});
            return moves.RushBack(target.GetDefalutXY(), target.GetXY(), {.mover = &target, .waits = false}) + 0.05;
        }
        if (!options_.rushes) return 0;
        if (!options_.bRushBackNext()) return moves.RushBack(home, struckAt_);
        moves.mRushBackPos = home;
        moves.mRushBackPos1 = struckAt_;
        moves.mSkipHurtEndPos = options_.bNextFightBack;
        return 0;
    }

    const AttackOptions options_;
    Vec2 struckAt_;
    double lastTime_ = 0;
};

class Volley : Sequence {
public:
    Volley(TFighter& attacker, const SkillRow& skill, std::vector<Hit> hits)
        : Sequence(attacker, skill), hits_(std::move(hits)) {
        for (const Hit& hit : hits_) {
            if (hit.isStruck()) struck_.push_back(&hit);
        }
    }

    double run() {
        if (hits_.empty()) return kLeastPause;
        const std::vector<const Hit*> covers = protectors();
        double longest = 0;
        for (const Hit* hit : covers) longest = std::max(longest, cover(*hit));
        wait(longest);

        const double effects = struck_.empty() ? 0 : shoot();
        longest = kLeastPause;
        for (const Hit* hit : covers) longest = std::max(longest, uncover(*hit));
        if (!covers.empty()) delay(longest);

        double damage = playWaves();
        damage += playRecoils();
        delay(effects - damage);
        return time_ + std::max(effects, damage);
    }

private:
    // One for each protected fighter; the first target gives way to any other.
    std::vector<const Hit*> protectors() const {
        std::vector<const Hit*> chosen;
        for (const Hit* hit : struck_) {
            if (!hit->covered) continue;
            const auto rival = std::ranges::find(chosen, hit->covered, &Hit::covered);
            if (rival == chosen.end()) {
                chosen.push_back(hit);
            } else if (&(*rival)->fighter == &struck_.front()->fighter) {
                *rival = hit;
            }
        }
        return chosen;
    }

    // Answers how long the attack and its hit effects last.
    double shoot() {
        if (struck_.front()->hurtSkill) skill_ = struck_.front()->hurtSkill;
        const AttackTimes attack = strike();
        double flight = 0;
        for (int number = 0; const Hit* hit : struck_) {
            if (number > 0) wait(kFlyGap);
            flight = std::max(ShowFlySkill(attacker_, *skill_, hit->aim(), ++number), kFlyGap);
        }
        wait(flight);
        double longest = 0;
        for (std::set<int> shown; const Hit* hit : struck_) {
            if (!shown.insert(hit->fighter.sevindex).second) continue;
            longest = std::max(longest, attack.total + ShowAttackSkill(attacker_, *skill_, hit->aim()).total);
        }
        return longest;
    }

    // A fighter's second entry comes a wave after its first.
    double playWaves() {
        std::vector<ActionStep> waves;
        std::map<int, size_t> wavesOf;
        double longest = 0;
        for (const Hit& hit : hits_) {
            if (hit.drawsAttack && hit.recoils) continue;
            size_t& used = wavesOf[hit.fighter.sevindex];
            used = hit.drawsAttack ? std::min(used + 1, kMostWaves) : std::max<size_t>(waves.size(), 1);
            waves.resize(std::max(waves.size(), used));
            const double gap = hit.drawsAttack ? kWaveGap : 0;
            const double seconds = ShowOneDmg(waves[used - 1], hit.fighter, hit.records, {skill_, gap});
            longest = std::max(longest, seconds + gap * static_cast<double>(used));
        }
        for (ActionStep& wave : waves) {
            attacker_.actList.append(std::move(wave));
            delay(kWaveGap);
        }
        return longest;
    }

    double playRecoils() {
        double seconds = 0;
        for (const Hit& hit : hits_) {
            if (hit.drawsAttack && hit.recoils) seconds = std::max(play(hit), kPopSeconds);
        }
        return delay(seconds);
    }

    const std::vector<Hit> hits_;
    std::vector<const Hit*> struck_;
};

}  // namespace

double ShowHurt(TFighter& attacker, const SkillRow& skill, const TFighter& target, const HurtList& hurt,
                double hurtDelay) {
    HurtList afterBlow = hurt;
    for (HurtEntry& entry : afterBlow) {
        for (DamageRecord& record : entry.dmg) {
            if (CheckStatusAttack(record)) record.status.reset();
        }
    }
    const std::vector<Hit> hits = hitsOf(attacker, skill, afterBlow, "ShowHurt CheckFanzheng");
    ActionStep blow, recoil;
    double longest = 0;
    for (const Hit& hit : hits) {
        if (!hit.recoils)
            longest = std::max(longest, ShowDmg(blow, hit.fighter, hit.records, {&skill, hurtDelay, &target}));
    }
    for (const Hit& hit : hits) {
        if (hit.recoils) ShowOneDmg(recoil, hit.fighter, hit.records, {&skill, hurtDelay});
    }
    attacker.actList.append(std::move(blow));
    if (recoil.empty()) return longest;
    attacker.actList.DelayAction(longest);
    attacker.actList.append(std::move(recoil));
    return longest + kPopSeconds;
}

SequenceTimes ShowOneHurt(TFighter& attacker, const SkillRow& skill, TFighter& target, const HurtList& hurt,
                          const AttackOptions& options) {
    return BlowByBlow(attacker, skill, options).run(target, hitsOf(attacker, skill, hurt, "ShowOneHurt"));
}

double ShowMultiHurt(TFighter& attacker, const SkillRow& skill, const HurtList& hurt) {
    return Volley(attacker, skill, hitsOf(attacker, skill, hurt, "ShowMultiHurt")).run();
}

double CheckStatusBeforeAttack(TFighter& attacker, const HurtList& hurt) {
    ActionStep step;
    for (const HurtEntry& entry : hurt) {
        TFighter* bearer = TFighter::Get(entry.id);
        for (const DamageRecord& record : entry.dmg) {
            if (bearer && CheckStatusAttack(record)) bearer->statuses.OnStatus(step, record);
        }
    }
    if (step.empty()) return 0;
    attacker.actList.append(std::move(step));
    return attacker.actList.DelayAction(0.5);
}

bool CheckFanzhengByHurt(const HurtList& hurt) { return std::ranges::any_of(hurt, CheckFanzheng, &HurtEntry::dmg); }

Protection CheckHurtTXJ(const HurtList& hurt) {
    for (const HurtEntry& entry : hurt) {
        if (const int covered = CheckTXJ(entry.dmg); covered > 0) return {covered, entry.id};
    }
    return {};
}

}  // namespace vuro
