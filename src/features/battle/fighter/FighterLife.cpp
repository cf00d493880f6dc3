#include "features/battle/fighter/FighterLife.h"

#include "base/Log.h"
#include "core/func/RichEscape.h"
#include "core/state/Startup.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/TFighter.h"
#include "ui/notice/TipsLayer.h"

namespace vuro {

namespace {

constexpr double kFlightSeconds = 0.4, kRebirthWait = 1;

using Timer = TFighter::Timer;

void runOnce(std::function<void()>& pending) {
    if (pending) std::exchange(pending, {})();
}

}  // namespace

void FighterLife::expectDeath(bool antifly) {
    willdead = deadcheck = true;
    deadeffect = antifly;
}

void FighterLife::ShowDead(bool antifly, double delay) {
    finishPending();
    alive_ = false;
    expectDeath(antifly);
    deathSeconds_ = delay + (antifly ? 0 : kFlightSeconds);
    dying_ = [this, antifly] { antifly ? fall() : vanish(); };
    fighter_.after(
        deathSeconds_, [this] { runOnce(dying_); }, Timer::Death);
    if (antifly) return;
    const float away = fighter_.nDir == MY_SIDE ? 1 : -1;
    fighter_.Sprite->runAction(
        act::sequence({act::delay(delay), act::call([this] { fighter_.moves.stop(), fighter_.body.topple(); }),
                       act::bezierBy(kFlightSeconds, {200 * away, 200}, {300 * away, 0}, {50 * away, -400})}));
}

void FighterLife::SetDeadInfo() {
    dropPending();
    vanish();
}

void FighterLife::SetDeadAntifly() {
    dropPending();
    fall();
}

void FighterLife::dropPending() {
    dying_ = rising_ = {};
    alive_ = reborn = false;
    fighter_.cancel(Timer::Death);
}

void FighterLife::finishPending() {
    runOnce(dying_);
    runOnce(rising_);
}

void FighterLife::hurryRebirth() {
    if (rising_) finishPending();
}

void FighterLife::vanish() {
    willdead = deadcheck = false;
    dead = deaddelete = true;
    RemoveStatusEffect();
    fighter_.Sprite->stopAllActions();
    fighter_.Sprite->setVisible(false);
}

void FighterLife::fall() {
    cclogex("SetDeadAntifly==========self.sevindex:", fighter_.sevindex);
    RemoveStatusEffect();
    fighter_.bars.setShown(false);
    fighter_.moves.standAtHome();
    deadcheck = true;
    deadeffect = false;
    const auto lie = [this] {
        willdead = false;
        dead = true;
        fighter_.body.IdleNow();
    };
    fighter_.after(fighter_.body.DeadObject(), lie, Timer::Death);
}

void FighterLife::RemoveStatusEffect() {
    fighter_.effectbgSprite.removeChildren();
    fighter_.auraSprite.setVisible(false);
}

void FighterLife::Reborn() {
    const bool dying = !alive_ && (dying_ || (willdead && !dead));
    const bool inRun = combat().mResultRebornState == 2 || combat().mResultRebornState == 3;
    alive_ = reborn = true;
    rising_ = [this] { restore(); };
    if (!dying || inRun) return finishPending();
    fighter_.after(
        std::max(kRebirthWait, deathSeconds_ + 0.1), [this] { hurryRebirth(); }, Timer::Rebirth);
}

void FighterLife::restore() {
    fighter_.cancel(Timer::Death);
    fighter_.cancel(Timer::Rebirth);
    willdead = reborn = dead = deadcheck = deaddelete = deadeffect = false;
    fighter_.Sprite->setVisible(true);
    fighter_.Sprite->setScale(startup().g_FightScale);
    fighter_.auraSprite.setVisible(true);
    fighter_.bars.setShown(true);
    fighter_.moves.standAtHome();
    fighter_.body.setNextBody();
    fighter_.clones.SetFenshenShape(!fighter_.clones.fenshen.empty());
    TipsLayer::Instance().showNoticeMsg(escapeRichText(fighter_.Name) + "复活了", {.ofFight = true});
}

}  // namespace vuro
