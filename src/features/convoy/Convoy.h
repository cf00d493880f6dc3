#pragma once

#include <map>
#include <string>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro {

enum class CartStatus { None, Fighting, Protected, Immune };

struct ConvoyLogEntry {
    int64_t time = 0;  // identifies the entry
    std::string msg;
    int video = 0;  // 1, 2: that robbery; 3: the monsters; 0: none
};

struct ConvoyCart {
    int64_t charid = 0;
    std::string name;
    int level = 0, quality = 1, body = 0, hd = 1;
    int64_t begintime = 0, endtime = 0;
    int pathid = 0, rob = 0, fight = 0, state = 0;
    std::vector<ConvoyLogEntry> events;
    bool isRemove = false;
    double clockOffset = 0;  // server time minus the monotonic clock, when the record came

    static ConvoyCart from(int64_t charid, const Value& record);

    int64_t age() const;  // seconds since its start; a later change of the date doesn't count
    int64_t duration() const { return endtime - begintime; }
    bool isOnItsWay() const { return !isRemove && duration() > 0 && age() < duration(); }
    bool isOwn() const;
    bool isGuarded() const;  // by the server's state
    bool standsStill() const;
    int64_t safeSecondsLeft() const;
    CartStatus status() const;
};

// The carts on the roads, the player's counts of the day, and what has happened to his own cart.
class Convoy {
public:
    static constexpr int kMostCartsShown = 30, kYoungSeconds = 90;

    static Convoy& getInstance();
    static bool checkMeIsEcorting();

    void updateEscortData(int64_t charid, const Value& record);  // without a record: it is gone
    const ConvoyCart* find(int64_t charid) const;
    std::vector<const ConvoyCart*> cartsToShow() const;  // the own one, then the most worthwhile

    void addLogData(const ConvoyCart& cart);
    void insertLogData(const ConvoyLogEntry& entry);

    void testEscort();  // adds five sample carts
    void reset();

    std::vector<ConvoyLogEntry> logData;  // newest first
    bool isShowRedNote = false;

    Signal<> cartsChanged;
    Signal<int, int> countsTold;  // escorts and robberies made today

private:
    std::map<int64_t, ConvoyCart> eData;
    int samples_ = 0;
};

}  // namespace vuro
