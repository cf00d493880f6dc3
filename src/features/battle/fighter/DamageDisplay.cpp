#include "features/battle/fighter/DamageDisplay.h"

#include "config/combat/StatusConf.h"
#include "features/battle/fight/CombatEvents.h"
#include "features/battle/fight/CombatState.h"
#include "features/battle/fighter/FighterPops.h"
#include "features/battle/fighter/SkillEffects.h"
#include "features/battle/fighter/TFighter.h"
#include "features/battle/scene/TCombat.h"
#include "ui/notice/Tell.h"

namespace vuro {

namespace {

constexpr double kStatusSeconds = 0.5, kBriefSeconds = 0.2, kTalkSeconds = 1;
constexpr int kPlaces = 16;

// All targets at once, or target by target. The second counts less time for what needs no watching.
enum class Form { Group, Single };

// Turns one list of records into the entries of a step.
class RecordPlayer {
public:
    RecordPlayer(ActionStep& step, TFighter& fighter, const DamageCause& cause, Form form)
        : step_(step), fighter_(fighter), cause_(cause), single_(form == Form::Single) {}

    double play(const Bookings& records) {
        double longest = 0;
        for (const Booking& record : records) {
            time_ = record->status ? kStatusSeconds : 0;
            recoils_ |= single_ && record->key == DamageKey::FANZHENG;
            const bool flown = fly(record);
            if (!flown) show(record, records);
            if (!flown || single_) longest = std::max(longest, time_);
        }
        if (hurtWait_ > 0) fighter_.moves.HurtBack(step_, hurtWait_);
        return std::max(longest, hurtWait_);
    }

private:
    static int causeOf(const DamageRecord& record) { return static_cast<int>(record.causeStatus); }

    // The record shows when the effect of the status that caused it has arrived.
    bool fly(const Booking& record) {
        const int effect = StatusConf::getPowerFlyId(causeOf(*record));
        if (effect <= 0 || !cause_.source || recoils_) return false;
        const auto arrive = [record, index = fighter_.sevindex, skill = cause_.skill, single = single_] {
            TFighter* fighter = TFighter::Get(index);
            if (!fighter) return;
            ActionStep step;
            RecordPlayer(step, *fighter, {skill}, single ? Form::Single : Form::Group).play({record});
            fighter->actList.PlayActionNow(step);
        };
        ShowFlySkill(step_, effect, *cause_.source, fighter_, arrive);
        return true;
    }

    void show(const Booking& record, const Bookings& list) {
        ShowCastSkill(step_, fighter_, StatusConf::getPowerEffectId(causeOf(*record)));
        if (record->key == DamageKey::TESTSHOW) reveal(*record);
        if (record->isHpChange() && (single_ || record->key != DamageKey::FANZHENG)) showHp(*record, list);
        if (record->isSpChange()) showSp(*record, list);
        fighter_.ledger.applyWith(step_, record);
        showOutcomes(*record);
        showFate(*record);
        showField(*record);
        showExtras(*record);
    }

    static void reveal(const DamageRecord& record) {
        TFighter* hidden = record.power ? TFighter::Get(static_cast<int>(*record.power)) : nullptr;
        if (hidden && !hidden->life.deaddelete) hidden->Sprite->setVisible(true);
    }

    // Before the first round a bar whose maximum is replaced fills up without a number.
    using Field = std::optional<int64_t> DamageRecord::*;
    bool isRefill(const DamageRecord& record, const Bookings& list, Field current, Field maximum,
                  Field newMaximum) const {
        if (single_ || combat().bout >= 1 || record.power != record.*current || record.power != record.*maximum)
            return false;
        return std::ranges::any_of(list, [&](const Booking& other) {
            return other.get() != &record && other->rp && (*other).*newMaximum == record.power;
        });
    }

    void showHp(const DamageRecord& record, const Bookings& list) {
        const bool hidden = record.key == DamageKey::SRESHP &&
                            isRefill(record, list, &DamageRecord::curHp, &DamageRecord::maxHp, &DamageRecord::newMaxHp);
        time_ = hidden ? 0 : ShowPower(step_, fighter_, *record.power, record.key, hpIndex_, cause_.skill);
        ++hpIndex_;
        const bool painless = record.key == DamageKey::SDMGHP || record.key == DamageKey::gedang;
        if (*record.power >= 0 || (painless && StatusConf::checkHurt(causeOf(record)) != 1)) return;
        const double end = fighter_.moves.Hurt(step_, cause_.skill, hpIndex_, hurtWait_);
        hurtWait_ = std::max(hurtWait_, end);
        time_ = std::max(time_, end);
    }

    void showSp(const DamageRecord& record, const Bookings& list) {
        const bool hidden = record.key == DamageKey::SRESSP &&
                            isRefill(record, list, &DamageRecord::curSp, &DamageRecord::maxSp, &DamageRecord::newMaxSp);
        time_ = hidden ? 0 : ShowSpPower(step_, fighter_, *record.power, spIndex_);
        ++spIndex_;
        takesBriefly();
    }

    void takesBriefly(double seconds = kBriefSeconds) {
        if (single_) time_ = seconds;
    }

    void font(std::string key) { ShowStatusFont(step_, fighter_, std::move(key)); }

    void showOutcomes(const DamageRecord& record) {
        if (record.dodge && hpIndex_ == 0) {
            time_ = fighter_.moves.ShowDodge(step_);
            font("dodge");
        }
        if (record.offset) font("offset");
        if (!record.immune.empty()) font(record.immune);
        if (record.noHurt) font("offset");
        if (record.outCtrl) font("outctrl");
        if (record.offset || !record.immune.empty() || record.noHurt || record.outCtrl) takesBriefly();
        if (record.fyfail) font("fyfail");
        if (record.miss) ShowStatusEffect(step_, fighter_, "fyfail");
        if (record.qsmiss) ShowStatusEffect(step_, fighter_, "qsmiss");
        if (record.qsmiss && single_) font("qsmiss");
    }

    void showFate(BookedRecord& record) {
        if (record.dead) {
            if (single_ && hurtWait_ == 0) hurtWait_ = kBriefSeconds;
            record.deathDelay = hurtWait_ > 0 ? hurtWait_ + 0.1 : cause_.hurtDelay;
            if (fighter_.ledger.isPending(record)) fighter_.life.expectDeath(record.antifly);
            takesBriefly(0.4);
        }
        if (record.reborn) {
            if (fighter_.ledger.isPending(record)) fighter_.life.reborn = true;
            font("reborn");
            ShowStatusEffect(step_, fighter_, "reborn");
            takesBriefly();
        }
    }

    // Who comes, goes or changes places.
    void showField(const DamageRecord& record) {
        if (record.summonFail) tell("场上位置已满，召唤失败。");
        if (record.changeLoc) time_ = zoomMove(record);
        if (record.delFighters) time_ = CombatDelFighters(record);
        if (TCombat::summon(record.summoned)) time_ = kStatusSeconds;
    }

    double zoomMove(const DamageRecord& record) {
        double seconds = 0;
        for (size_t i = 0; i < std::min(record.fighters.size(), record.locs.size()); ++i) {
            TFighter* mover = TFighter::Get(record.fighters[i]);
            const int loc = record.locs[i];
            if (mover && loc >= 0 && loc < kPlaces) seconds = mover->moves.zoomTo(step_, loc + 1);
        }
        return seconds;
    }

    static double CombatDelFighters(const DamageRecord& record) {
        for (const int index : record.fighters) TCombat::RemoveFighter(index);
        return record.fighters.empty() ? 0 : kBriefSeconds;
    }

    void showExtras(const DamageRecord& record) {
        if (record.skillId) ShowSkillFont(step_, fighter_, *record.skillId);
        if (changesBody(record)) time_ = std::max(time_, kStatusSeconds);
        if (record.talk) ShowTalk(*record.talk, record.dt);
    }

    void ShowTalk(const std::string& text, std::optional<double> seconds) {
        step_.add(fighter_, [=](TFighter& speaker) { speaker.marks.setTalkInfo(text, {}, seconds); });
        time_ = single_ ? kTalkSeconds : std::max(time_, kTalkSeconds);
    }

    ActionStep& step_;
    TFighter& fighter_;
    const DamageCause cause_;
    const bool single_;
    bool recoils_ = false;
    int hpIndex_ = 0, spIndex_ = 0;
    double hurtWait_ = 0;  // when the last hurt so far ends
    double time_ = 0;      // of the present record
};

}  // namespace

double ShowDmg(ActionStep& step, TFighter& fighter, const DamageList& records, const DamageCause& cause) {
    return ShowDmg(step, fighter, fighter.ledger.book(records), cause);
}

double ShowDmg(ActionStep& step, TFighter& fighter, const Bookings& records, const DamageCause& cause) {
    return std::max(RecordPlayer(step, fighter, cause, Form::Group).play(records), kPopSeconds);
}

double ShowOneDmg(ActionStep& step, TFighter& fighter, const Bookings& records, const DamageCause& cause) {
    return RecordPlayer(step, fighter, cause, Form::Single).play(records);
}

void ShowCosts(TFighter& attacker, std::optional<int64_t> spCost, std::optional<int64_t> hpCost) {
    RecordLedger& ledger = attacker.ledger;
    ledger.settle();
    // As reals, so that no number from outside can overflow.
    const auto less = [](int64_t value, int64_t cost) {
        return static_cast<int64_t>(std::clamp(static_cast<double>(value) - static_cast<double>(cost), -1e15, 1e15));
    };
    ActionStep step;
    if (spCost) {
        if (attacker.maxsp > 0)
            ledger.applyWith(step, ledger.book({.power = 0, .curSp = less(attacker.cursp, *spCost)}));
        ShowSpPower(step, attacker, less(0, *spCost));
    }
    if (hpCost) {
        if (attacker.maxhp > 0)
            ledger.applyWith(step, ledger.book({.power = 0, .curHp = less(attacker.curhp, *hpCost)}));
        ShowPower(step, attacker, less(0, *hpCost));
    }
    attacker.actList.append(std::move(step));
}

void SetWSValue(ActionStep& step, const TFighter& fighter, GaugeChange change) {
    step.addChange(fighter, [change = std::move(change)](TFighter&) { combatEvents().SetWSValue(change); });
}

void ShowStatusEffectId(ActionStep& step, const TFighter& fighter, const DamageList& records) {
    for (const DamageRecord& record : records) {
        if (record.causeStatus > 0) ShowStatusEffectById(step, fighter, record.causeStatus);
    }
}

}  // namespace vuro
