/*
 * Puts two players on one mount and takes them off again. S115 stores the server's records on an
 * object and then calls SetMount; the type and action queries read those records through
 * partnersOf. rideMultiMount checks both riders, releases former partners, marks the two with the
 * same pair of ids and passes their seats to setRider, which gives the driver the mount's body and
 * binds a figure for each seat. downMultiMount clears marks and figures, but leaves the body to a
 * later SetMount. The mount table is read once, on first use.
 */
#include "world/looks/MultiRiderMng.h"

#include <utility>

#include "base/Text.h"
#include "config/world/MountConf.h"
#include "core/constants/ObjectKeys.h"
#include "engine/io/ZCsv.h"
#include "ui/figure/EquipShapes.h"
#include "world/looks/BoundBodies.h"
#include "world/looks/ObjectRiding.h"
#include "world/registry/ObjectMng.h"
#include "world/team/Team.h"

namespace vuro {

namespace {

std::optional<RideRecord> readRide(const Value& record, const char* mountKey, const char* otherKey) {
    if (!record.isTable()) return std::nullopt;
    return RideRecord{record[mountKey].toInt(), record[otherKey].toInt64()};
}

}  // namespace

std::optional<RideRecord> RideRecord::ofDriver(const Value& record) { return readRide(record, M_62_KEY_1, M_62_KEY_2); }

std::optional<RideRecord> RideRecord::ofPassenger(const Value& record) {
    return readRide(record, M_63_KEY_1, M_63_KEY_2);
}

namespace MultiRiderMng {

namespace {

constexpr int kLastOwnSlot = 11;

std::map<int, MultiRiderRow> m_Config;
bool m_bInit = false;

int64_t otherOf(const std::optional<RideRecord>& record) { return record ? record->otherOid : 0; }

// Its passenger and its driver.
std::pair<int64_t, int64_t> partnersOf(const BaseObject& object) {
    const auto* riding = object.findComponent<ObjectRiding>();
    if (!riding) return {};
    // The driver record wins: with 7 in asDriver and 9 in asPassenger the result is {7, 0}, so at
    // most one of the two is non-zero.
    return {otherOf(riding->asDriver), otherOf(riding->asDriver) != 0 ? 0 : otherOf(riding->asPassenger)};
}

// A leader counts even with `leave` set, another member only without it. Null, for somebody who is
// not in the team, gives false.
bool isWithTeam(const TeamMember* member) { return member && (member->leader || !member->leave); }

// Role numbers count from 1, the list from 0. Number 0 would index before the list and a short
// list would be read past its end, so rideMultiMount tests for both before it builds a seat.
RiderLayout::Seat seatOf(const BaseObject& rider, const MountRow& mount) {
    const int body = mount.onmountbody[roleNumber(rider.mRealBodyId) - 1];
    const HairDress parts = GetHairDressByBody(body, rider.pmClothes);
    return {body, static_cast<int>(parts.hair), static_cast<int>(parts.clothes), rider.mRealBodyId, rider.hc, rider.cc};
}

// Both riders store the same pair of ids, and the one who isn't the driver is hidden. Its scene
// type 0 is also what downMultiMount looks for when it puts the rider back on the map.
void markRider(BaseObject& rider, int64_t driverOid, int64_t passengerOid) {
    const bool isPassenger = rider.m_ullOid != driverOid;
    rider.riding().m_rider1Oid = driverOid;
    rider.riding().m_rider2Oid = passengerOid;
    rider.setObjectHideKey(OBJECT_HIDE_MULTIMOUNT, isPassenger, true);
    if (isPassenger) rider.m_ulDrawSceneType = 0;
}

// Whoever sits behind the driver, unless it has taken another seat since.
void dropPassenger(BaseObject& driver) {
    BaseObject* passenger = driver.riding().isDriving() ? ObjectMng::getObject(driver.riding().m_rider2Oid) : nullptr;
    if (passenger && passenger->riding().m_rider1Oid == driver.m_ullOid) downMultiMount(*passenger);
}

void bindSeat(BaseObject& driver, int slot, const RiderLayout::Seat& seat, const MultiRiderRow::Seat& place) {
    BaseObject* figure = BaseObject::of(driver.SetBindEffect(slot, boundBodyOf(seat.body), kBoundLikeOwner));
    if (!figure) return;
    figure->m_ulOwnerId = driver.m_ullOid;
    figure->AddNotifyObjMsg(EMessageObjectTouchObject);
    if (seat.cloth > 0) figure->SetBodyPartId(OBJECTBODY_CLOTHES, seat.cloth);
    if (seat.hair > 0) figure->SetBodyPartId(OBJECTBODY_HAIR, seat.hair);
    for (int dir = 0; dir < 8; ++dir) {
        constexpr int kAboveMount = 1000;  // and the lower seat on the screen is the nearer
        driver.SetBindEffectDirOffset(slot, dir, place.idle[dir], place.run[dir]);
        // The depth follows the idle offset even while running: y 60 gives 940 and y 20 gives 980.
        driver.SetBindEffectDeepChange(slot, dir, kAboveMount - static_cast<int>(place.idle[dir].y));
    }
    driver.SetBindEffectLockUpdate(slot, false);
    SetObjectColorSwitch(figure, seat.realbodyid, seat.haircolor, OBJECTBODY_HAIR);
    SetObjectColorSwitch(figure, seat.realbodyid, seat.clothcolor, OBJECTBODY_CLOTHES);
}

}  // namespace

void LoadConfig() {
    // The flag is set before reading, so a file that can't be opened is not tried again and the
    // table stays empty.
    if (std::exchange(m_bInit, true)) return;
    for (auto csv = ZCsv::create("res/config/multirider.csv"); csv && csv->CanRead(); csv->ReadLine()) {
        const auto number = [&] { return Value(csv->ReadValue(-1)).toInt(); };
        // Braced initialisers run from left to right, so the order of the fields is the order of
        // the columns. Reordering them would shift the whole line.
        MultiRiderRow row{.id = number(), .bodyId = number(), .partId = std::max(number(), 0)};
        if (row.id <= 0 || row.bodyId < 0) continue;
        for (auto& seat : row.rider) seat = {getOffsetArray(csv->ReadString()), getOffsetArray(csv->ReadString())};
        m_Config[row.id] = row;
    }
}

const MultiRiderRow* getConfig(int mount) {
    LoadConfig();
    const auto found = m_Config.find(mount);
    return found == m_Config.end() ? nullptr : &found->second;
}

// Reads up to eight facings: "10*20|-5*8" gives {10, 20} for facing 0 and {-5, 8} for facing 1.
// Facings the text doesn't reach keep their default, and entries after the eighth are ignored.
Offsets getOffsetArray(std::string_view text) {
    std::string bare(text);
    std::erase_if(bare, [](unsigned char letter) { return std::isspace(letter); });
    const auto number = [](const std::string& half) { return static_cast<float>(Value(half).toNumber()); };
    Offsets offsets;
    const auto entries = split(bare, "|");
    for (size_t dir = 0; dir < std::min(entries.size(), offsets.size()); ++dir) {
        auto halves = split(entries[dir], "*");
        // An entry without "*" has one half only; the resize adds an empty second one, so that
        // halves[1] exists.
        halves.resize(2);
        offsets[dir] = {number(halves[0]), number(halves[1])};
    }
    return offsets;
}

bool isMultiRiderMount(const BaseObject& object) { return getConfig(object.mountId) != nullptr; }

int getMultiRiderType(const BaseObject* object) {
    if (!object) return 0;
    const auto [passenger, driver] = partnersOf(*object);
    // A partner in the records outweighs the mount: the table is asked only when neither record
    // names anybody.
    return passenger > 0 ? 1 : driver > 0 ? 2 : isMultiRiderMount(*object) ? -1 : 0;
}

int getMultiRiderTypeByOid(int64_t oid) { return getMultiRiderType(ObjectMng::getObject(oid)); }

RideAction getObjectRideType(int64_t targetOid) {
    const BaseObject* self = ObjectMng::getSelfObject();
    if (!self || !isWithTeam(Team::getInstance().findMember(self->m_ullOid))) return {};
    const auto [passenger, driver] = partnersOf(*self);
    const bool isSelf = targetOid == self->m_ullOid;
    if (passenger != 0) {
        // While carrying somebody, the player gets an action for that passenger alone; any other
        // target, himself included, gives None.
        return passenger == targetOid ? RideAction{RideAction::Dismiss, "请离同骑", passenger} : RideAction{};
    }
    if (driver != 0) {
        // A passenger may leave by way of himself or of the driver; either way the action carries
        // the driver's id.
        return isSelf || driver == targetOid ? RideAction{RideAction::Leave, "离开同骑", driver} : RideAction{};
    }
    const TeamMember* target = Team::getInstance().findMember(targetOid);
    if (!isWithTeam(target) || target->leader || isSelf || !isMultiRiderMount(*self)) return {};
    return {.kind = RideAction::Invite, .oid = targetOid};
}

bool rideMultiMount(int mount, int64_t driverOid, int64_t passengerOid) {
    BaseObject* driver = ObjectMng::getObject(driverOid);
    if (!driver) return false;
    if (passengerOid == driverOid) passengerOid = 0;
    BaseObject* passenger = ObjectMng::getObject(passengerOid);
    // A driver whose own id stands as second rider is still somebody's passenger. He gets down
    // before the checks below, so he is off that mount even if they return false.
    if (driver->riding().m_rider2Oid == driverOid) downMultiMount(*driver);

    const MountRow* row = MountConf::getDataById(mount);
    if (!getConfig(mount) || !row || std::ssize(row->onmountbody) < g_ROLE_JOB_MAX) return false;
    if (!roleNumber(driver->mRealBodyId) || (passenger && !roleNumber(passenger->mRealBodyId))) return false;
    if (driver->riding().isChangeShape()) return false;  // its body is what would show the mount

    // Must come before markRider overwrites m_rider2Oid: the former passenger is found through
    // that id and would otherwise stay hidden.
    dropPassenger(*driver);
    driver->mountId = mount;
    RiderLayout layout{mount, {seatOf(*driver, *row)}};
    if (passenger) {
        // A passenger who was driving gives up his own mount first, and whoever sat behind him
        // gets down too.
        if (passenger->riding().isDriving()) downMultiMount(*passenger);
        layout.rider.push_back(seatOf(*passenger, *row));
        markRider(*passenger, driverOid, passengerOid);
    }
    markRider(*driver, driverOid, passengerOid);
    setRider(*driver, layout);
    return true;
}

void setRider(BaseObject& driver, const RiderLayout& layout) {
    const MultiRiderRow* row = getConfig(layout.mount);
    if (!row) return;
    driver.riding().setBodyMountPart(0);
    // The driver's body becomes the mount, so his own parts are emptied; he appears as the figure
    // in seat 0 instead.
    for (int slot = 1; slot <= kLastOwnSlot; ++slot) driver.setTempBodypartId(slot, 0);
    driver.setBodyId(row->bodyId);
    driver.SetBindEffect(OBJECTBODY_MLRDMOUNTPART, boundBodyOf(row->partId), kBoundLikeOwner);
    driver.SetBindEffectLockUpdate(OBJECTBODY_MLRDMOUNTPART, false);
    for (int seat = 0; seat < kSeats; ++seat) {
        const int slot = OBJECTBODY_MULTIRIDER1 + seat;
        // Each seat is emptied, not just the ones about to be filled. A driver alone fills seat 0,
        // and a figure left in seat 1 from an earlier ride disappears.
        driver.DelBindEffect(slot);
        if (seat < std::ssize(layout.rider)) bindSeat(driver, slot, layout.rider[seat], row->rider[seat]);
    }
    driver.riding().fitToMount();
}

void downMultiMount(BaseObject& object) {
    // Has to run first, because it finds the passenger through the ids that the next line sets to
    // 0.
    dropPassenger(object);
    object.riding().m_rider1Oid = object.riding().m_rider2Oid = 0;
    object.setObjectHideKey(OBJECT_HIDE_MULTIMOUNT, false, false);
    if (!object.m_ulDrawSceneType) object.m_ulDrawSceneType = kDrawOnMap;  // a cut-scene's figure stays in its scene
    for (int slot = OBJECTBODY_MLRDMOUNTPART; slot <= OBJECTBODY_MULTIRIDER5; ++slot) object.DelBindEffect(slot);
}

void setObjectOnMultiMount(BaseObject& object, const Value& asDriver, const Value& asPassenger) {
    const auto before = partnersOf(object);
    object.riding().asDriver = RideRecord::ofDriver(asDriver);
    object.riding().asPassenger = RideRecord::ofPassenger(asPassenger);
    // Compares partners, not whole records: a new mount number with the same partner doesn't
    // refresh the team's display.
    if (partnersOf(object) != before) updateTeamUI();
}

void updateTeamUI() { Team::getInstance().changed(); }

void S115(const Value& data) {
    BaseObject* object = ObjectMng::getObject(data[AO_K_1_1].toInt64());
    if (!object) return;
    setObjectOnMultiMount(*object, data[AO_K_3_5], data[AO_K_3_6]);
    object->riding().SetMount(object->mountId);
}

}  // namespace MultiRiderMng

}  // namespace vuro
