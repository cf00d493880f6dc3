/*
 * Keeps a fighter's records in a queue until they are shown, then writes them to its statuses,
 * bars, life and body. A record goes in at the back when booked and is tied to an animation step;
 * when that step plays, the queue is emptied from the front up to and including that record.
 * Settling applies whatever is left.
 */
#include "features/battle/fighter/RecordLedger.h"

#include <algorithm>

#include "features/battle/fighter/TFighter.h"

namespace vuro {

namespace {

void ProcRPData(FighterBars& bars, const DamageRecord& record) {
    // The first non-zero field wins, so a record with both newMaxSp and newHp changes only the
    // maximum sp.
    if (record.newMaxSp) return bars.setSp({}, record.newMaxSp);
    if (record.newSp) return bars.setSp(record.newSp, {});
    if (record.newHp) return bars.setHp(record.newHp, {});
    if (record.newMaxHp) bars.setHp({}, record.newMaxHp);
}

void applyRecord(TFighter& fighter, const BookedRecord& record) {
    fighter.statuses.apply(record);
    if (record.isHpChange()) fighter.bars.setHp(record.curHp, record.maxHp);
    if (record.isSpChange()) fighter.bars.setSp(record.curSp, record.maxSp);
    if (record.dead) fighter.life.ShowDead(record.antifly, record.deathDelay);
    if (record.reborn) fighter.life.Reborn();
    if (changesBody(record)) fighter.body.ChangeBody(record);
    if (record.rp) ProcRPData(fighter.bars, record);
}

}  // namespace

bool changesBody(const DamageRecord& record) {
    const bool newBars = !record.rp && (record.newHp || record.newSp);
    return record.changeShape > 0 || record.scaling || record.name || record.cl || newBars;
}

Booking RecordLedger::book(const DamageRecord& record) {
    return pending_.emplace_back(std::make_shared<BookedRecord>(BookedRecord{record}));
}

Bookings RecordLedger::book(const DamageList& records) {
    Bookings bookings;
    for (const DamageRecord& record : records) bookings.push_back(book(record));
    return bookings;
}

void RecordLedger::applyWith(ActionStep& step, const Booking& booking) const {
    step.addChange(fighter_, [booking](TFighter& fighter) { fighter.ledger.applyUpTo(booking); });
}

void RecordLedger::applyUpTo(const Booking& booking) {
    // With A, B and C pending, a step for B applies A, then B; a later step for A finds nothing to
    // do.
    while (isPending(*booking)) {
        const Booking next = std::move(pending_.front());
        pending_.pop_front();
        applyRecord(fighter_, *next);
    }
}

bool RecordLedger::isPending(const BookedRecord& record) const {
    return std::ranges::find(pending_, &record, &Booking::get) != pending_.end();
}

void RecordLedger::settle() {
    // The copy is needed because the loop moves the queue's own pointer out while still comparing
    // against it.
    if (!pending_.empty()) applyUpTo(Booking(pending_.back()));
}

}  // namespace vuro
