#pragma once

#include <array>

#include "world/object/BaseObject.h"

namespace vuro {

// With whom a player shares a mount, as the server tells it.
struct RideRecord {
    int mount = 0;
    int64_t otherOid = 0;  // the driver's passenger, or the passenger's driver; 0: nobody

    // The records "55" and "56"; nothing unless they are tables.
    static std::optional<RideRecord> ofDriver(const Value& record);
    static std::optional<RideRecord> ofPassenger(const Value& record);
};

// Mounts for two. The driver's object shows the mount as its body and both riders as bound figures; the passenger's
// own object is hidden meanwhile.
namespace MultiRiderMng {

inline constexpr int kSeats = 5;

using Offsets = std::array<Vec2, 8>;  // by facing

// A line of res/config/multirider.csv.
struct MultiRiderRow {
    struct Seat {
        Offsets idle, run;
    };

    int id = 0, bodyId = 0, partId = 0;
    std::array<Seat, kSeats> rider;
};

struct RiderLayout {
    struct Seat {
        int body = 0, hair = 0, cloth = 0, realbodyid = 0;
        int64_t haircolor = 0, clothcolor = 0;
    };

    int mount = 0;
    std::vector<Seat> rider;  // the driver first
};

// What the player may offer a team mate.
struct RideAction {
    enum Kind { None = 0, Invite = 3, Dismiss = 4, Leave = 5 };

    Kind kind = None;
    std::string_view label = "邀请同骑";
    int64_t oid = 0;
};

void LoadConfig();
const MultiRiderRow* getConfig(int mount);
Offsets getOffsetArray(std::string_view text);

bool isMultiRiderMount(const BaseObject& object);
// 1 carries a passenger, 2 is a passenger, -1 is alone on a mount for two, else 0.
int getMultiRiderType(const BaseObject* object);
int getMultiRiderTypeByOid(int64_t oid);
RideAction getObjectRideType(int64_t targetOid);

bool rideMultiMount(int mount, int64_t driverOid, int64_t passengerOid = 0);  // false: it can't be shared
void setRider(BaseObject& driver, const RiderLayout& layout);
void downMultiMount(BaseObject& object);  // body and parts come back with the next SetMount

// Stores the records "55" and "56". They show at the next SetMount.
void setObjectOnMultiMount(BaseObject& object, const Value& asDriver, const Value& asPassenger);
void updateTeamUI();
void S115(const Value& data);

}  // namespace MultiRiderMng

}  // namespace vuro
