#include "features/battle/fighter/FighterMoves.h"

#include <numbers>

#include "base/Log.h"
#include "config/world/roles/JobClassConf.h"
#include "core/audio/AudioMananger.h"
#include "core/state/Startup.h"
#include "features/battle/fighter/FighterPops.h"
#include "features/battle/fighter/SkillEffects.h"
#include "features/battle/fighter/TFighter.h"

namespace vuro {

namespace {

constexpr Node::Tag kMoveTag = 1, kSwayTag = 2, kSizeTag = 3;
constexpr Vec2 kTowardsOwnSide{std::numbers::sqrt3_v<float> / 2, -0.5f};
constexpr int kMostFollowers = 5;
constexpr double kLeastSpeed = 0.01, kDragDelay = 0.05, kCatchPause = 0.15, kGrowSeconds = 0.5;

void playSound(const std::optional<std::string>& path) {
    if (path) AudioMananger::getInstance().playEffect(*path);
}

Action glide(TFighter& fighter, double seconds, Vec2 to, double easeRate) {
    return act::sequence({Actor::CreateMoveToPosition(seconds, to).eased(ease::in(static_cast<float>(easeRate))),
                          act::call([&fighter, to] { fighter.SetXY(to); })});
}

}  // namespace

double FighterMoves::GetMoveTime(double speed, Vec2 from, Vec2 to) { return (to - from).length() / 100 * speed; }

void FighterMoves::stop() {
    fighter_.Sprite->stopActionsByTag(kMoveTag);
    fighter_.Sprite->stopActionsByTag(kSwayTag);
}

void FighterMoves::run(const Action& move) {
    stop();
    fighter_.Sprite->runActionNow(move, kMoveTag);
}

void FighterMoves::standAtHome() {
    stop();
    fighter_.SetXY(fighter_.GetDefalutXY());
    if (moveflag || hurtStatus) fighter_.body.IdleNow();
    moveflag = hurtStatus = powerMe = mSkipHurtEndPos = false;
    mRushBackPos = mRushBackPos1 = std::nullopt;
}

RushTimes FighterMoves::Rush2Target(const TFighter* target, const RushOptions& options) {
    TFighter& mover = options.mover ? *options.mover : fighter_;
    const bool covers = options.mover != nullptr;
    mover.moves.moveflag = true;
    if (!target) return {options.instant || covers ? 0 : MOVE_TIME, 0};

    const float reach = (fighter_.body.getAttackLen() + target->body.getUnderAttackLen()) * options.reachFactor;
    const Vec2 to = target->moves.standsAt() + kTowardsOwnSide * (fighter_.nDir == MY_SIDE ? reach : -reach);
    const double seconds = options.instant ? 0 : GetMoveTime(MOVE_SPEED, mover.GetXY(), to);
    const RushTimes times{covers ? seconds / 2 : seconds,
                          options.instant ? 0 : GetMoveTime(BACK_SPEED, mover.GetXY(), to)};
    const auto rush = [=](TFighter& runner) {
        runner.moves.moveflag = true;
        runner.moves.powerMe = covers;
        const bool isThere = (to - runner.GetXY()).length() < 1;  // from its last blow
        if (!covers && !isThere) runner.body.loop(EAction_RUSH, runner.nDir);
        runner.moves.run(glide(runner, seconds, to, std::max(times.rush / 2, kLeastEaseRate)));
    };
    ActionStep step;
    step.add(mover, rush, "Rush2Target : moveto target");
    step.wait = seconds;
    fighter_.actList.append(std::move(step));
    return times;
}

Vec2 FighterMoves::standsAt() const { return mRushBackPos ? fighter_.GetXY() : fighter_.GetDefalutXY(); }

Action FighterMoves::wayHome(double seconds, Vec2 to) {
    return act::sequence({glide(fighter_, seconds, to, 2), act::call([this] { moveflag = powerMe = false; })});
}

void FighterMoves::AttackBack(double seconds, Vec2 to) {
    cclogex("AttackBack-------------t:", seconds, " self.sevindex:", fighter_.sevindex);
    // A protector takes the blow where it stands.
    if (hurtStatus)
        return run(act::sequence({act::delay(fighter_.body.actionTime(EAction_UNDERATTCK)), wayHome(seconds, to)}));
    fighter_.body.loop(EAction_COMBATIDLE, fighter_.oppositeSide());
    const auto turn = [this] {
        cclogex("BackOK==============self.sevindex:", fighter_.sevindex);
        fighter_.body.IdleNow();
    };
    fighter_.after(seconds, turn, TFighter::Timer::Pose);
    run(wayHome(seconds, to));
}

double FighterMoves::RushBack(Vec2 to, Vec2 from, const RushBackOptions& options) {
    TFighter& mover = options.mover ? *options.mover : fighter_;
    to = std::exchange(mover.moves.mRushBackPos, {}).value_or(to);
    from = std::exchange(mover.moves.mRushBackPos1, {}).value_or(from);
    const double seconds = GetMoveTime(options.speed > 0 ? options.speed : BACK_SPEED, from, to);
    ActionStep step;
    step.add(
        mover, [=](TFighter& runner) { runner.moves.AttackBack(seconds, to); },
        options.waits ? "RushBack : to old pos" : "RushBack2 : to old pos");
    if (options.waits) step.wait = seconds;
    fighter_.actList.append(std::move(step));
    return seconds + 0.5;
}

double FighterMoves::CatchBack(Vec2 home, Vec2 from, const TFighter& caught, std::function<void()> whenBack,
                               double extra, double speed) {
    const double seconds = GetMoveTime(speed < kLeastSpeed ? BACK_SPEED : speed, from, home);
    ActionStep drag;
    drag.add(
        fighter_, [=](TFighter& catcher) { catcher.moves.AttackBack(seconds, home); }, "CatchBack : to old pos");
    drag.add(caught, [=](TFighter& prey) {
        prey.moves.moveflag = true;
        prey.moves.run(act::sequence({act::delay(kDragDelay), glide(prey, seconds, home, 2)}));
    });
    drag.wait = seconds + kCatchPause;
    fighter_.actList.append(std::move(drag));

    ActionStep end;
    if (whenBack) end.addChange(fighter_, [whenBack = std::move(whenBack)](TFighter&) { whenBack(); });
    fighter_.actList.append(std::move(end));
    return seconds + kCatchPause + std::max(extra, 0.0) + 0.2;
}

void FighterMoves::FightIdle() {
    ActionStep step;
    step.add(
        fighter_, [](TFighter& fighter) { fighter.Run(), fighter.body.IdleNow(); }, "FightIdle : update zOrder");
    fighter_.actList.append(std::move(step));
}

void FighterMoves::AtackSeq(double rush, const TFighter& target) {
    if (rush <= 0) return;
    ActionStep step;
    step.add(fighter_, [=, to = target.GetXY()](TFighter& runner) { runner.moves.RushAction(to, rush); });
    fighter_.actList.append(std::move(step));
}

double FighterMoves::RushAction(Vec2 to, double seconds) {
    const Vec2 beside = Vec2(120, -40) * (fighter_.isOnOtherSide() ? -1 : 1);
    moveflag = true;
    fighter_.body.loop(g_OBJECTSTATUS_ATTACKIDLE, fighter_.nDir);
    run(glide(fighter_, seconds, to + beside, std::max(0.75 * seconds, kLeastEaseRate)));
    return seconds;
}

void FighterMoves::AttackRush() { fighter_.body.loop(EAction_ATTACK, fighter_.nDir); }

AttackTimes FighterMoves::attackTimes(const SkillRow& skill) const {
    const auto [total, blow] = fighter_.body.GetAttackTime(skill.atkAction);
    const double hit = SkillsConf::getHurtTime(skill.id) == 1 ? 0 : blow;
    return {hit, total, total - hit};
}

AttackTimes FighterMoves::Attack_1(const SkillRow& skill, std::optional<Vec2> home) {
    const auto sound =
        skill.mtype == 0 ? JobClassConf::getAttackSound(fighter_.body.classId()) : SkillsConf::getSound(skill.id);
    const double soundDelay = skill.attackSound == 1 ? fighter_.body.GetAttackTime(skill.atkAction).hit : 0;
    ActionStep step;
    step.add(fighter_, [=, atkAction = skill.atkAction](TFighter& attacker) {
        attacker.moves.strike(atkAction, home);
        if (soundDelay <= 0) return playSound(sound);
        attacker.after(soundDelay, [sound] { playSound(sound); });
    });
    fighter_.actList.append(std::move(step));
    return attackTimes(skill);
}

void FighterMoves::strike(int atkAction, std::optional<Vec2> home) {
    fighter_.body.AttackObject(atkAction);
    const double seconds = fighter_.body.GetAttackTime(atkAction).total;
    const auto walkHome = [this, home] { run(wayHome(GetMoveTime(BACK_SPEED, fighter_.GetXY(), *home), *home)); };
    if (home) fighter_.Sprite->after(seconds, walkHome, kMoveTag);
    if (!fScale) return;
    const auto shrink = [this] {
        fScale = false;
        resize(act::scaleTo(kGrowSeconds, startup().g_FightScale));
    };
    fighter_.after(seconds + 0.5, shrink, TFighter::Timer::Size);
}

void FighterMoves::resize(const Action& change) {
    fighter_.Sprite->stopActionsByTag(kSizeTag);
    fighter_.Sprite->runAction(change, kSizeTag);
}

void FighterMoves::growFor(int followers) {
    fScale = true;
    fighter_.cancel(TFighter::Timer::Size);
    const float size = 1 + static_cast<float>(std::min(followers, kMostFollowers)) / 10;
    resize(act::sequence({act::delay(kGrowSeconds), act::scaleTo(kGrowSeconds, size * startup().g_FightScale)}));
}

double FighterMoves::Hurt(ActionStep& step, const SkillRow* skill, int hit, double delay) {
    const auto back = skill ? SkillsConf::getHurtBack(skill->id, hit) : std::nullopt;
    if (!back && (hurtStatus || fighter_.life.dead || hit > 1)) return 0;
    const bool flashes = !skill || skill->closeHurtEffect == 0;
    const double recovery = back && (*back)[0] == 1 ? (*back)[1] / 1000.0 : 0;
    const auto hurt = [flashes, start = delay + recovery](TFighter& victim) {
        if (start <= 0) return victim.moves.flinch(flashes);
        victim.after(start, [&victim, flashes] { victim.moves.flinch(flashes); });
    };
    step.add(fighter_, hurt, "Hurt : Hurt");
    const double end = delay + fighter_.body.actionTime(EAction_UNDERATTCK);
    // A flinch that starts after the end of the hurt has to end by itself.
    if (delay + recovery >= end) HurtBack(step, end + recovery);
    return end;
}

void FighterMoves::flinch(bool flashes) {
    if (fighter_.life.deaddelete || fighter_.body.isLyingDown()) return;
    hurtStatus = true;
    if (flashes) {
        fighter_.Sprite->add(makeEffect(kHitFlash, SetResAnimation(kHitFlash, fighter_.nDir)), maxOrder)
            ->setPosition(getOffsetPos(fighter_, kHitFlash));
    }
    fighter_.body.HurtObject();
    playSound(JobClassConf::getHurtSound(fighter_.body.classId()));
}

void FighterMoves::HurtBack(ActionStep& step, double delay) {
    step.add(
        fighter_, [delay](TFighter& victim) { victim.after(delay, [&victim] { victim.moves.HurtEndCB(); }); },
        "HurtBack : Sprite Hurt");
}

// One that is away, attacking or covering, has its way home still to come.
void FighterMoves::HurtEndCB() {
    hurtStatus = false;
    const bool stays = std::exchange(mSkipHurtEndPos, false) || moveflag;
    if (!stays && !fighter_.life.willdead) run(glide(fighter_, 0, fighter_.GetDefalutXY(), 1));
    const BaseObject* object = fighter_.body.getObject();
    if (object && object->m_iActionId == EAction_UNDERATTCK) fighter_.body.IdleNow();
}

// The sway adds to whatever move is under way.
double FighterMoves::ShowDodge(ActionStep& step) {
    step.add(fighter_, [](TFighter& dodger) {
        if (dodger.Sprite->hasActionWithTag(kSwayTag)) return;
        const float away = dodger.isOnOtherSide() ? -1 : 1;
        const Vec2 first = Vec2(18, -15) * away, second = Vec2(42, -35) * away;
        dodger.Sprite->runAction(
            act::sequence({act::moveBy(0.1, first), act::moveBy(0.2, second - first), act::moveBy(0.3, -second)}),
            kSwayTag);
    });
    return kPopSeconds;
}

double FighterMoves::zoomTo(ActionStep& step, int place) {
    fighter_.setPlace(place);
    step.addChange(fighter_, [](TFighter& mover) {
        mover.moves.resize(
            act::sequence({act::scaleTo(0.2, 0.1f), act::delay(0.1), act::scaleTo(0.2, startup().g_FightScale)}));
        mover.after(0.2, [&mover] { mover.moves.standAtHome(); });
    });
    return 0.7;
}

void HurtStatusCB(const Node& node) {
    if (TFighter* fighter = TFighter::Get(static_cast<int>(node.tag()))) fighter->body.IdleNow();
}

}  // namespace vuro
