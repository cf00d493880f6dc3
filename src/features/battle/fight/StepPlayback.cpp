/*
 * Turns the items of a step into what is seen on the field. playItem picks the overload for the
 * item's kind: the play functions start animations and answer how many seconds the step needs,
 * while the happen functions act at once and leave the wait as it is. Later parts of an animation
 * run from timers on the fight's layer, so they carry copies of their data and look fighters up
 * again by index. StepContext tells a step what follows it, for chained attacks and runs of
 * rebirths.
 */
#include "features/battle/fight/StepPlayback.h"

#include <algorithm>

#include "base/Log.h"
#include "core/func/RichEscape.h"
#include "features/battle/fight/AttackPlayback.h"
#include "features/battle/fight/CombatEvents.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fight/FightResultQueue.h"
#include "features/battle/fight/Lifecycle.h"
#include "features/battle/fighter/DamageDisplay.h"
#include "features/battle/fighter/SkillEffects.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/scene/TCombat.h"
#include "network/NetSend.h"
#include "network/Protocol.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

using namespace result;

enum RebornState { kNoRun, kFirstOfRun, kMiddleOfRun, kLastOfRun };
// Compared with the code of a Catch, so the order fixes the numbers, from 0 for caught to 6 for
// forbidden.
enum CatchCode { kCaught, kNotAllowed, kCarryLevel, kLevel, kNoRoom, kBadLuck, kForbidden };

constexpr double kNoticeSeconds = 1, kLongestStatusPause = 1.2, kRebornInterval = 0.1;

std::string nameOf(std::optional<int> index) {
    const TFighter* fighter = index ? TFighter::Get(*index) : nullptr;
    // Escaped because the name goes into rich text, where its own characters could be read as
    // markup.
    return fighter ? escapeRichText(fighter->Name) : "";
}

// An index that isn't set equals no number, so without a pet no fighter passes for it.
bool isOwn(int index) { return index == combat().MeIndex || index == combat().PetIndex; }

template <class Kind>
const Kind* onlyItem(const FightStep& step) {
    // Null as well when the step holds the wanted kind among other items.
    return step.size() == 1 ? std::get_if<Kind>(&step.front()) : nullptr;
}

const AttackRecord* onlyNormalAttack(const FightStep& step) {
    const Attack* attack = onlyItem<Attack>(step);
    return attack && attack->atk.skillId == kNormalAttackSkill && attack->atk.skp == 1 ? &attack->atk : nullptr;
}

// Both blows must come from the same attacker, and each may be ordinary or a pursuit.
bool isNextNormalPursueAttack(const AttackRecord& first, const AttackRecord& second) {
    const auto fits = [](const AttackRecord& attack) {
        return attack.cmd == AttackCommand::Ordinary || attack.cmd == AttackCommand::Pursuit;
    };
    return first.attacker == second.attacker && fits(first) && fits(second);
}

bool isNextNormalFightBack(const AttackRecord& first, const AttackRecord& second) {
    return first.cmd == AttackCommand::Ordinary && second.cmd == AttackCommand::Counter &&
           second.target == first.attacker;
}

bool isRebornResultOnly(const FightStep& step) {
    const StatusDamage* damage = onlyItem<StatusDamage>(step);
    // Besides the single victim, it takes exactly two records, one of them a rebirth, and the
    // second with a health value.
    if (!damage || damage->hurt.size() != 1) return false;
    const DamageList& records = damage->hurt.front().dmg;
    return records.size() == 2 && (records[0].reborn || records[1].reborn) && records[1].curHp;
}

// Follows a run from step to step by looking one ahead. Three rebirth steps in a row give 1, 2 and
// 3; a single one stays at 0 and waits as usual. A rebirth step has just one victim, so the state
// moves at most once per step.
void checkRebornSkipDelay(const StepContext& context) {
    int& state = combat().mResultRebornState;
    if (!context.rebornOnly) {
        state = kNoRun;
    } else if (state == kFirstOfRun || state == kMiddleOfRun) {
        state = context.nextRebornOnly ? kMiddleOfRun : kLastOfRun;
    } else {
        state = context.nextRebornOnly ? kFirstOfRun : kNoRun;
    }
}

// The steps of a run of rebirths follow closely, and the last waits for the longest.
double waitInRebornRun(double wait) {
    CombatState& state = combat();
    if (state.mResultRebornState == kNoRun) return wait;
    // The first step of a run starts the maximum anew. Waits of 1.2, 2 and 1.5 s become 0.1, 0.1
    // and 2 s.
    state.mRebornMaxTime = state.mResultRebornState == kFirstOfRun ? wait : std::max(state.mRebornMaxTime, wait);
    if (state.mResultRebornState != kLastOfRun) return kRebornInterval;
    state.mResultRebornState = kNoRun;
    return state.mRebornMaxTime;
}

double addDamage(ActionStep& step, const HurtEntry& entry) {
    if (TFighter* fighter = TFighter::Get(entry.id)) return ShowDmg(step, *fighter, entry.dmg);
    cclogex("a hurt names the unknown fighter ", entry.id);
    return 0;
}

// Plays the status's effects, and the changes at the given moment of them, which it answers.
double showAfterEffect(const StatusEffectDamage& damage, double EffectTimes::*moment) {
    // Two separate steps: the effects start at once, the changes of health only when the chosen
    // moment comes. If the bearer is unknown the delay is 0.
    ActionStep effects, changes;
    const TFighter* bearer = TFighter::Get(damage.id);
    const double delay = bearer ? ShowStatusEffectById(effects, *bearer, damage.status_id).*moment : 0;
    for (const HurtEntry& entry : damage.hurt) {
        if (const TFighter* fighter = TFighter::Get(entry.id)) ShowStatusEffectId(effects, *fighter, entry.dmg);
        addDamage(changes, entry);
    }
    effects.play();
    combat().Layer->after(delay, [changes] { changes.play(); });
    return delay;
}

void leaveForGood(int index) {
    TCombat::RemoveFighter(index);
    if (const TFighter* fighter = TFighter::Get(index)) TCombat::RemoveFighterCB(*fighter->Sprite);
}

double play(const CallUp& call) {
    if (call.oldpetid) {
        // Checked while the index still names the old pet, before it goes and its successor is
        // summoned.
        if (call.oldpetid == combat().PetIndex) combatEvents().clearPetLastSk();
        leaveForGood(*call.oldpetid);
    }
    return TCombat::summon(call.newpetid) ? 1 : 0;
}

double play(const StatusDamage& damage, const StepContext& context, double wait) {
    for (const HurtEntry& entry : damage.hurt) {
        if (!TFighter::Get(entry.id)) continue;
        checkRebornSkipDelay(context);
        const double shown = showNow({entry});
        // Short displays get 0.2 s more: 0.5 becomes 0.7. From 1 s on the wait is at least 1.2 s,
        // and a longer display counts in full. Victims are shown together, so their times aren't
        // added up.
        wait = waitInRebornRun(std::max({wait, shown, shown < 1 ? shown + 0.2 : kLongestStatusPause}));
    }
    return wait;
}

double play(const PlainDamage& damage) {
    for (const auto& entry : damage.hurt) {
        if (const auto* plain = std::get_if<HurtEntry>(&entry)) {
            showNow({*plain});
        } else {
            showAfterEffect(std::get<StatusEffectDamage>(entry), &EffectTimes::total);
        }
    }
    // Adds no time of its own; playItem keeps the wait that earlier items asked for.
    return 0;
}

double play(const StatusEffectDamage& damage) {
    // The changes come at the effect's hit, not at its end, and the pause is counted from there.
    return showAfterEffect(damage, &EffectTimes::hit) + kLongestStatusPause;
}

double play(const Escape& escape) {
    constexpr double kShrinkSeconds = 1;
    // Read now, for the timer below speaks only after the fighter has been removed.
    const std::string name = nameOf(escape.id);
    if (escape.succ == 0) {
        tell(name + "逃跑失败");
        return 0.2;
    }
    // Only 0 and 1 have a meaning here; another value, or an escape without a fighter, takes no
    // time.
    if (escape.succ != 1 || !escape.id) return 0;
    if (const TFighter* fighter = TFighter::Get(*escape.id)) {
        fighter->Sprite->runAction(act::scaleTo(kShrinkSeconds, 0.1f));
        combat().Layer->after(kShrinkSeconds, [index = *escape.id, name] {
            leaveForGood(index);
            if (!combat().test) tell(name + "逃跑成功");  // a scripted foe has had her exit line
        });
    }
    return kShrinkSeconds;
}

double play(const Talk& talk) {
    if (TFighter* fighter = TFighter::Get(talk.id)) fighter->marks.setTalkInfo(talk.msg);
    return 0;
}

// A failure of somebody else's fighter takes its time without a word.
double explain(int index, const std::string& text) {
    // Other fighters' failures take the full second even if the code has no text, while for the
    // own side an empty text means no pause.
    if (!isOwn(index)) return kNoticeSeconds;
    if (text.empty()) return 0;
    tell(text);
    return kNoticeSeconds;
}

double play(const ItemFailure& failure) {
    constexpr const char* kTexts[] = {"物品不存在", "等级不足", "目标没有死亡", "目标已经死亡"};
    // Codes count from 1, the texts from 0: code 2 takes the second text. A code outside 1 to 4
    // gives an empty one.
    return explain(failure.id, failure.code >= 1 && failure.code <= std::ssize(kTexts) ? kTexts[failure.code - 1] : "");
}

std::string noticeText(const Notice& notice) {
    const std::string name = nameOf(notice.id);
    switch (notice.code) {
        case 100: return name + "的技能值不足，改为使用普通攻击";
        case 101: return name + "的生命值不足";
        case 102: return name + "的技能施放失败，星神技能需要消耗\"星神之赐\"";
        case 1000: return name + "封印中，行动失败";
        case 2000: return name + "的技能目标发生错乱，已重新选择了新的目标";
        default: return "";
    }
}

double play(const Notice& notice) {
    cclogex("battle notice ", notice.code);
    return explain(notice.id, noticeText(notice));
}

std::string catchFailure(int code, const std::string& name) {
    switch (code) {
        case kCarryLevel: return "携带等级条件不满足，捕捉[" + name + "]失败";
        case kLevel: return "等级条件不满足，捕捉[" + name + "]失败";
        case kNoRoom: return "携带召唤兽已满，捕捉[" + name + "]失败";
        case kBadLuck: return "运气欠佳，捕捉[" + name + "]失败";
        default: return "运气欠佳，捕捉失败";
    }
}

void endCatch(const Catch& attempt) {
    // Read before leaveForGood takes the fighter off the field.
    const std::string name = nameOf(attempt.target_id);
    if (attempt.code == kCaught) {
        leaveForGood(attempt.target_id);
        tell("成功捕捉[" + name + "]");
    } else if (attempt.id == combat().MeIndex) {
        tell(catchFailure(attempt.code, name));
    }
}

// Sends a target that was dragged off back to its slot. It is looked up anew because this runs
// after the drag, when it may be gone.
void breakFree(int index) {
    TFighter* fighter = TFighter::Get(index);
    if (!fighter) return;
    fighter->moves.RushBack(fighter->GetDefalutXY(), fighter->GetXY());
    fighter->actList.PlayAction();
}

double play(const Catch& attempt) {
    constexpr double kPause = 0.2;
    TFighter* catcher = TFighter::Get(attempt.id);
    TFighter* target = TFighter::Get(attempt.target_id);
    if (!catcher || !target || !target->life.isAlive()) return 0;
    if (attempt.code == kNotAllowed || attempt.code == kForbidden) {
        if (attempt.id == combat().MeIndex) tell("[" + nameOf(attempt.target_id) + "]不允许捕捉");
        return 0.5;
    }
    const Vec2 home = catcher->GetDefalutXY(), place = target->GetDefalutXY();
    const bool escapes = attempt.code != kCaught;
    // A target that escapes needs time for its way back: with a move of 0.6 s the drag lasts 0.8
    // s, against 0.1 s for one that is caught.
    const double drag = 0.1 + (escapes ? FighterMoves::GetMoveTime(BACK_SPEED, place, home) + 0.1 : 0);
    catcher->beginAction();
    // From here on time adds up the rush, the blow and the way back, all queued on the catcher;
    // PlayAction below starts them together.
    double time = catcher->moves.Rush2Target(target).rush;
    time += catcher->actList.DelayAction(catcher->moves.Attack_1(SkillsConf::getSkillById(kNormalAttackSkill)).hit);
    const auto whenBack = [attempt, escapes] {
        if (escapes) breakFree(attempt.target_id);
    };
    time += catcher->moves.CatchBack(home, place, *target, whenBack, drag);
    catcher->actList.PlayAction();
    // The outcome appears shortly before the motion ends and the step lasts a little beyond it:
    // with a time of 3 s, at 2.8 s and until 3.2 s.
    combat().Layer->after(time - kPause, [attempt] { endCatch(attempt); });
    return time + kPause;
}

void confirm(std::optional<int64_t> DrawdoneID) {
    // Replays and teaching fights have no server that waits for the confirmation.
    if (DrawdoneID && combat().isLive()) NetSend(C2S_FDRAWDONE, Value::table({{"DrawdoneID", DrawdoneID}}));
}

void happen(const RoundBegin&) {
    combatEvents().ClearTimes();
    for (TFighter* fighter : TFighter::all()) fighter->bars.hideTimer();
}

void happen(const RoundEnd& end) {
    // Fighters are settled before the server or a listener hears that the round is over, as either
    // may start the next one. The signal comes last because its listeners may go on with the fight
    // right away.
    TFighter::settleAll();
    confirm(end.DrawdoneID);
    fightResults().roundPlayed();
}

void happen(const StatusEnd& end) { confirm(end.DrawdoneID); }
void happen(const BeginBout& begin) { TCombat::setBeginBout(begin.bout); }
void happen(const OpenSlot& open) { combatEvents().SetOpenSlot(open.slots); }
void happen(const WaitTime& wait) { TCombat::waittime(wait); }
// This clears the queue while playHead is still handing out the step, which it notices by the
// changed run.
void happen(const EndFight&) { EndFightNow(); }

}  // namespace

StepContext::StepContext(const FightStep& step, const FightStep* next) : rebornOnly(isRebornResultOnly(step)) {
    // Without a following step there is nothing to chain, and the remaining fields keep their
    // defaults.
    if (!next || next->empty()) return;
    nextRebornOnly = isRebornResultOnly(*next);
    // Set for an attack of whatever skill at the head of the next step; the two flags below need
    // both steps to be a lone normal attack.
    if (const auto* attack = std::get_if<Attack>(&next->front())) nextAttack = attack->atk;
    const AttackRecord *first = onlyNormalAttack(step), *second = onlyNormalAttack(*next);
    if (!first || !second) return;
    bNextPursueAttack = isNextNormalPursueAttack(*first, *second);
    bNextFightBack = isNextNormalFightBack(*first, *second);
}

double playItem(const FightResultItem& item, const StepContext& context, double wait) {
    const auto playKind = [&]<class Kind>(const Kind& kind) {
        // Attacks and status damage take the wait so far and answer the new one themselves. For
        // other kinds with a play overload the longer wait counts, and the rest go to happen. A
        // new kind therefore needs its overload declared above this function.
        if constexpr (std::same_as<Kind, Attack>) {
            return playAttack(kind, context, wait);
        } else if constexpr (std::same_as<Kind, StatusDamage>) {
            return play(kind, context, wait);
        } else if constexpr (requires { play(kind); }) {
            return std::max(wait, play(kind));
        } else {
            happen(kind);
            return wait;
        }
    };
    return std::visit(playKind, item);
}

// Collects all victims in one action step so that they are hit at the same moment; the answer is
// the longest display, 0 for an empty list.
double showNow(const HurtList& hurt) {
    ActionStep step;
    double longest = 0;
    for (const HurtEntry& entry : hurt) longest = std::max(longest, addDamage(step, entry));
    step.play();
    return longest;
}

}  // namespace vuro
