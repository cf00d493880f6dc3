#include "features/battle/fight/AttackPlayback.h"

#include <algorithm>

#include "base/Log.h"
#include "config/items/ItemsConf.h"
#include "core/func/RichEscape.h"
#include "core/state/TesterFlags.h"
#include "features/battle/fight/CombatEvents.h"
#include "features/battle/fight/FightTalking.h"
#include "features/battle/fight/QuickFight.h"
#include "features/battle/fighter/DamageDisplay.h"
#include "features/battle/fighter/FighterPops.h"
#include "features/battle/fighter/HurtSequences.h"
#include "features/battle/fighter/SkillEffects.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/scene/PeerlessCamera.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

namespace {

constexpr double kCostSeconds = 0.35;  // in which the life that he pays is seen over him, before he rushes off
constexpr double kBannerSeconds = 0.5, kGrowthSeconds = 1.1, kShrinkSeconds = 0.6;
constexpr double kCoverBackSpeed = 0.01;
constexpr float kCoverReach = 0.5f, kReachAtCover = 1.1f;

int idOf(int64_t id) { return Value(id).toInt(); }

const SkillRow& skillOf(const AttackRecord& attack) { return SkillsConf::getSkillById(idOf(attack.skillId)); }

int showTypeOf(const AttackRecord& attack) {
    return TCombat::ChangeSkp(TCombat::CheckFightSpeedUp() ? 0 : attack.skp, skillOf(attack).atkType);
}

// Builds one attack in its attacker's queue.
class AttackShow {
public:
    AttackShow(const result::Attack& attack, TFighter& attacker, TFighter& target)
        : atk_(attack.atk), hurt_(attack.hurt), skill_(skillOf(atk_)), attacker_(attacker), target_(target) {}

    double play(const StepContext& context, double stepWait);

private:
    void trace() const;
    void announce();
    void tellItemUse() const;
    double together(int type);
    double inTurn(int type, const StepContext& context);
    TFighter* sendProtector(const TFighter*& aim);
    bool overlapsWalkBack(const AttackRecord& next) const;
    void wait(double seconds) { time_ += attacker_.actList.DelayAction(seconds); }

    const AttackRecord& atk_;
    const HurtList& hurt_;
    const SkillRow& skill_;
    TFighter &attacker_, &target_;
    double time_ = 0;
};

double AttackShow::play(const StepContext& context, double stepWait) {
    if (testerFlags().g_testerCombatLog) trace();
    attacker_.beginAction();
    wait(atk_.t);
    announce();
    ShowCosts(attacker_, atk_.spCost, atk_.hpCost);
    if (atk_.hpCost > 0) wait(kCostSeconds);
    tellItemUse();
    if (!atk_.followers.empty()) {
        attacker_.moves.growFor(static_cast<int>(atk_.followers.size()));
        wait(kGrowthSeconds);
    }
    const int type = showTypeOf(atk_);
    stepWait = type <= kRanged ? std::max(stepWait, together(type)) : stepWait + inTurn(type, context);
    attacker_.actList.PlayAction();
    return stepWait;
}

void AttackShow::trace() const {
    std::string line = valueToString("战斗 : result：[", attacker_.Name, ":", atk_.attacker, "] 使用 [", skill_.name,
                                     "] 攻击 [", target_.Name, ":", atk_.target, "]");
    for (const HurtEntry& entry : hurt_) {
        const TFighter* fighter = TFighter::Get(entry.id);
        for (const DamageRecord& record : entry.dmg) {
            if (!fighter || !record.power || !record.curHp || !record.maxHp) continue;
            line += valueToString(">>{ [", fighter->Name, ":", entry.id, "] 生命：", record.curHp, "/", record.maxHp,
                                  "(", *record.power >= 0 ? "+" : "", record.power, ") }");
        }
    }
    cclog(line);
}

void AttackShow::announce() {
    using enum AttackCommand;
    if (skill_.nameid > 0 && atk_.cmd == Peerless) {
        combatEvents().ShowSkillName(attacker_.nDir, skill_.nameid);
        time_ = std::max(time_, kBannerSeconds);
    }
    if (skill_.nameid > 0 && atk_.cmd == NamedSkill) combatEvents().ShowAtkSkillName(atk_.attacker, skill_.nameid);
    if (attacker_.isOnOtherSide()) talkAtAttack(attacker_.loc - 1, atk_.skillId);
    switch (atk_.cmd) {
        case Peerless:
            combatEvents().peerlessUsed(atk_.attacker);
            return wait(TCombat::ShowWushuang(attacker_, atk_.target, atk_.furtherTargets));
        case Counter: return ShowStatusFont(attacker_, "beatback");
        case Pursuit: return ShowStatusFont(attacker_, "chase");
        case Pounce: return ShowStatusFont(attacker_, "pounce");
        default: return;
    }
}

void AttackShow::tellItemUse() const {
    const ItemRow* item = atk_.itemId > 0 ? ItemsConf::getItemsDataByItemId(idOf(atk_.itemId)) : nullptr;
    if (!item) return;
    const std::string attacker = escapeRichText(attacker_.Name), target = escapeRichText(target_.Name);
    TipsLayer::Instance().showNoticeMsg(valueToString(attacker, "对", target, "使用了[", item->name, "]"),
                                        {.ofFight = true});
}

// Answers the fighter who steps in, if any; the blow is then aimed at the one behind him.
TFighter* AttackShow::sendProtector(const TFighter*& aim) {
    const Protection protection = CheckHurtTXJ(hurt_);
    TFighter* protector = protection.protectedIndex > 0 ? TFighter::Get(protection.protector) : nullptr;
    target_.moves.powerMe = false;
    if (!protector) return nullptr;
    const TFighter* covered = TFighter::Get(protection.protectedIndex);
    aim = covered ? covered : protector;
    protector->moves.powerMe = true;
    attacker_.moves.Rush2Target(aim, {.instant = true, .mover = protector, .reachFactor = kCoverReach});
    return protector;
}

double AttackShow::together(int type) {
    FighterMoves& moves = attacker_.moves;
    time_ += CheckStatusBeforeAttack(attacker_, hurt_);
    const TFighter* aim = &target_;
    TFighter* protector = sendProtector(aim);
    const TFighter& struck = protector ? *protector : target_;

    RushTimes way;
    if (type == kMelee) way = moves.Rush2Target(aim, {.reachFactor = protector ? kReachAtCover : 1});
    time_ += way.rush;
    const AttackTimes blow =
        moves.Attack_1(skill_, type == kMelee ? std::optional(attacker_.GetDefalutXY()) : std::nullopt);
    const double cast = ShowAttackCastSkill(attacker_, skill_);
    wait(blow.hit > 0 ? blow.hit : cast);
    if (type == kRanged) {
        const double flight = ShowFlySkill(attacker_, skill_, *aim);
        for (const int index : atk_.furtherTargets) {
            if (const TFighter* further = TFighter::Get(index)) ShowFlySkill(attacker_, skill_, *further);
        }
        wait(flight);
    }
    const EffectTimes effect = ShowAttackSkill(attacker_, skill_, struck, atk_.furtherTargets);
    wait(effect.hit);

    double hurt = ShowHurt(attacker_, skill_, struck, hurt_, effect.after);
    if (type == kMelee && CheckFanzhengByHurt(hurt_)) hurt += attacker_.actList.DelayAction(hurt / 2);
    time_ += std::max(way.back + std::max(effect.after, blow.rest), hurt) + HURT_BACKTIME;
    if (protector) {
        const Vec2 home = protector->GetDefalutXY();
        const double back =
            moves.RushBack(home, {home.x, aim->GetDefalutXY().y}, {.speed = kCoverBackSpeed, .mover = protector});
        if (type == kMelee) time_ += back;
    }
    return time_;
}

// The next attack may start while this attacker walks home.
bool AttackShow::overlapsWalkBack(const AttackRecord& next) const {
    const TFighter* other = TFighter::Get(next.attacker);
    if (!other || !TFighter::Get(next.target) || next.attacker == atk_.attacker) return false;
    const int type = showTypeOf(next);
    if (type == kMeleeInTurn) return next.target != atk_.attacker && next.attacker != atk_.target;
    return type == kMelee && other->nDir == attacker_.nDir;
}

double AttackShow::inTurn(int type, const StepContext& context) {
    if (type == kRangedInTurn) return ShowMultiHurt(attacker_, skill_, hurt_) + HURT_BACKTIME;
    if (type != kMeleeInTurn)
        return ShowOneHurt(attacker_, skill_, target_, hurt_, {.rushes = false}).total + HURT_BACKTIME;
    const SequenceTimes times =
        ShowOneHurt(attacker_, skill_, target_, hurt_,
                    {.bNextPursueAttack = context.bNextPursueAttack, .bNextFightBack = context.bNextFightBack});
    const bool overlaps = context.nextAttack && overlapsWalkBack(*context.nextAttack);
    return times.total + HURT_BACKTIME + (atk_.followers.empty() ? 0 : kShrinkSeconds) - (overlaps ? times.back : 0);
}

}  // namespace

double playAttack(const result::Attack& attack, const StepContext& context, double wait) {
    TFighter* attacker = TFighter::Get(attack.atk.attacker);
    TFighter* target = TFighter::Get(attack.atk.target);
    if (attacker && target) return AttackShow(attack, *attacker, *target).play(context, wait);
    if (attacker) {
        ShowCosts(*attacker, attack.atk.spCost, attack.atk.hpCost);
        attacker->actList.PlayAction();
    }
    return std::max(wait, showNow(attack.hurt));
}

}  // namespace vuro
