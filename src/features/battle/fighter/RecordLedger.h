#pragma once

#include <deque>
#include <memory>

#include "features/battle/records/DamageRecord.h"

namespace vuro {

class ActionStep;
class TFighter;

bool changesBody(const DamageRecord& record);

struct BookedRecord : DamageRecord {
    double deathDelay = 0;  // from the change to the start of the death that it tells
};
using Booking = std::shared_ptr<BookedRecord>;
using Bookings = std::vector<Booking>;

// The records that a fighter has been sent but doesn't show yet. Each changes its state once and in the server's
// order, in whatever order they are animated.
class RecordLedger {
public:
    explicit RecordLedger(TFighter& fighter) : fighter_(fighter) {}

    Booking book(const DamageRecord& record);
    Bookings book(const DamageList& records);
    void applyWith(ActionStep& step, const Booking& booking) const;  // and all that were booked before it
    bool isPending(const BookedRecord& record) const;
    void settle();

private:
    void applyUpTo(const Booking& booking);

    TFighter& fighter_;
    std::deque<Booking> pending_;
};

}  // namespace vuro
