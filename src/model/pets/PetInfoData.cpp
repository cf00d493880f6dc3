/*
 * Keeps track of which fighters the player owns and who stands in which line-up, while the records
 * themselves live in ObjInfoData. An incoming record is stored there first, then its pet id and
 * oid are indexed here, and only then do the signals go out. Line-ups are kept by type: a caller
 * asks for one, the reply fills it, and a callback that was waiting for that type is run. Lookups
 * go from pet id to oid to record, with the player's own role handled apart because he isn't in
 * the list of owned fighters.
 */
#include "model/pets/PetInfoData.h"

#include "base/Log.h"
#include "config/combat/PetsConf.h"
#include "config/combat/SkillsConf.h"
#include "core/constants/Functions.h"
#include "model/gates/OpenFunctions.h"
#include "model/items/BackpackData.h"
#include "model/pets/ObjInfoData.h"
#include "model/player/OwnPlayer.h"
#include "model/skills/ObjSkillData.h"
#include "network/NetSend.h"
#include "network/Protocol.h"

namespace vuro {
namespace {

constexpr int kRoleIdsEnd = 100;
// Counts the player too, so a line-up with him and five pets is full although three of its nine
// slots are still empty.
constexpr int kFullLineUp = 6;
constexpr int kPointsForASkill = 5;

OwnPlayer& me() { return OwnPlayer::getInstance(); }

// The first active skill in the row's order with a positive `ws` wins. A null row gives 0, so
// callers can pass on a failed lookup unchecked.
int peerlessSkillOf(const PetRow* pet) {
    if (!pet) return 0;
    for (int id : pet->ActiveSkills) {
        if (const SkillRow* skill = SkillsConf::find(id); skill && skill->ws > 0) return id;
    }
    return 0;
}

// Slots beyond the values keep what they hold.
void fillSlots(PetLineUp& slots, const Value& values, const auto& convert) {
    for (size_t i = 0; i < std::min(slots.size(), values.length()); ++i)
        slots[i] = convert(values.items()[i].toInt64());
}

}  // namespace

PetInfoData& PetInfoData::getInstance() {
    static PetInfoData instance;
    return instance;
}

void PetInfoData::init() {
    petleftlist_.clear();
    for (const PetRow& row : PetsConf::data()) {
        if (row.id > kRoleIdsEnd) petleftlist_.push_back(row.id);
    }
}

// `petleftlist_` stays, because init() fills it from the config and not from the role. With
// `known_` empty, getInfoByOid() finds nothing even if ObjInfoData still holds the records. No
// signal is raised.
void PetInfoData::clear() {
    known_.clear();
    idlist_.clear();
    petmylist_.clear();
    petfightlist_.clear();
    getFightListCallBack_.clear();
    unlocklist.clear();
    lastPetId = g_PET_STORE_SIZE = 0;
    fightOid_ = 0;
}

void PetInfoData::add(const Value& record, bool replace) {
    const int64_t oid = record["oid"].toInt64();
    if (oid == 0) return cclog("PetInfoData: a record without an oid is dropped");
    replace ? AddInfoByOid(oid, record) : pushInfoByOid(oid, record);
    // The id is read from the stored record and not from the message, since a partial message may
    // leave it out. So the record has to be stored before this.
    PetIdInfo(getInfoByOid(oid)->id, oid);
    // Raised last, so that listeners find the new record as well as the pet's place in the list.
    if (replace) recordReplaced(oid);
}

void PetInfoData::addPetInfo(const Value& record) { add(record, false); }

void PetInfoData::addPetAllInfo(const Value& record) { add(record, true); }

// Stores the fields without listing the oid as an owned fighter; that is left to PetIdInfo().
void PetInfoData::pushInfoByOid(int64_t oid, const Value& fields) {
    known_.insert(oid);
    ObjInfoData::getInstance().pushInfoByOid(oid, fields);
}

void PetInfoData::AddInfoByOid(int64_t oid, const Value& fields) {
    known_.insert(oid);
    ObjInfoData::getInstance().pushInfoByOid(oid, fields, true);
}

// When several owned pets share an id, the one told last is the one that the id leads to. The
// player's own oid is turned away, so he never counts among his pets.
void PetInfoData::PetIdInfo(int petId, int64_t oid) {
    if (oid == me().oid()) return;
    idlist_[petId] = oid;
    if (isInMyPetPackage(oid)) return;
    // Inserting at the lower bound keeps the list rising, which the binary search in
    // isInMyPetPackage() depends on. An oid already listed has returned above, so there are no
    // duplicates and no needless signal.
    petmylist_.insert(std::ranges::lower_bound(petmylist_, oid), oid);
    listChanged();
}

// `known_` limits the answer to oids stored through this class; ObjInfoData is not asked about
// others.
const PetRecord* PetInfoData::getInfoByOid(int64_t oid) const {
    return known_.contains(oid) ? ObjInfoData::getInstance().getInfoByOid(oid) : nullptr;
}

const PetRecord* PetInfoData::getInfoByid(int petId) const { return getInfoByOid(getOidByPetId(petId)); }

std::map<int64_t, const PetRecord*> PetInfoData::getPetInfo() const {
    std::map<int64_t, const PetRecord*> records;
    for (int64_t oid : known_) {
        if (const PetRecord* record = getInfoByOid(oid)) records[oid] = record;
    }
    return records;
}

int PetInfoData::getPetIdByOid(int64_t oid) const {
    if (oid == me().oid()) return me().body();
    const PetRecord* record = getInfoByOid(oid);
    if (!record) return 0;
    // For a star general the index stands in for the pet id.
    return record->type == PetRecord::kStarGeneralType ? record->index : record->id;
}

int64_t PetInfoData::getOidByPetId(int petId) const {
    if (petId < kRoleIdsEnd) return me().oid();
    const auto found = idlist_.find(petId);
    return found == idlist_.end() ? 0 : found->second;
}

std::vector<const PetRecord*> PetInfoData::beasts() const {
    std::vector<const PetRecord*> records;
    for (int64_t oid : petmylist_) {
        const PetRecord* record = getInfoByOid(oid);
        // A star general's id has no row in PetsConf, and that is what keeps it out here.
        if (record && PetsConf::getPetsDataByPetId(record->id)) records.push_back(record);
    }
    return records;
}

bool PetInfoData::isInMyPetPackage(int64_t oid) const { return std::ranges::binary_search(petmylist_, oid); }

// The pet's id passes to another owned pet of its kind, or to none.
void PetInfoData::deleteFromMyPetPackage(int64_t oid) {
    if (std::erase(petmylist_, oid) == 0) return;
    std::erase_if(idlist_, [&](const auto& entry) { return entry.second == oid; });
    // try_emplace leaves ids that still have an owner alone and fills only the gaps. If pets 7 and
    // 9 both have id 101 and 101 leads to 9, deleting 9 makes it lead to 7. The oid must already
    // be off `petmylist_`, because beasts() walks that list and would put it back.
    for (const PetRecord* other : beasts()) idlist_.try_emplace(other->id, other->oid);
    listChanged();
}

void PetInfoData::setFightOid(int64_t oid) {
    fightOid_ = oid;
    fightPetChanged();
}

// Only asks the server. `fightOid_` doesn't change until setFightOid() is called.
void PetInfoData::requestFight(int64_t oid) { NetSend(C2S_PET_RECALL, Value::table({{"oid", oid}})); }

void PetInfoData::requestFightListData(int type) { NetSend(C2S_GET_NORMAL_LINEUP, Value::table({{"type", type}})); }

void PetInfoData::sendFightListData(int type) {
    // getFightList() puts the player into a free slot first, so the line-up that is sent includes
    // him. If it hasn't come yet, nothing is sent.
    const PetLineUp* slots = getFightList(type);
    if (!slots) return;
    std::string values;
    // The comma goes before each value but the first: slots 5, 0, 8 become "5,0,8". Empty slots
    // are sent as 0, so that the others keep their positions.
    for (int64_t slot : *slots) values += valueToString(values.empty() ? "" : ",", slot);
    const std::string text = valueToString("{\"value\":[", values, "],\"type\":", type, "}");
    cclog("C2S_SET_ALL_LINEUP=" + text);
    NetSend(C2S_SET_ALL_LINEUP, text);
}

void PetInfoData::petUpFightList(const Value& reply) {
    const int type = reply["type"].toInt(g_PETCHANGE_NORMAL);
    fillSlots(petfightlist_[type], reply["value"], [&](int64_t value) -> int64_t {
        // This type keeps the pet ids as they came; for the others they are turned into oids
        // below.
        if (type == g_PETCHANGE_HUOLI_PK) return value;
        if (value <= 0) return 0;
        const int64_t oid = getOidByPetId(Value(value).toInt());
        // An id that no owned pet answers to stays in the slot as it is, so the slot still counts
        // as taken.
        return oid != 0 ? oid : value;
    });
    // The callback is taken out of the map before it runs. It is therefore called once, and it may
    // register a new one for the same type without losing it.
    if (auto waiting = getFightListCallBack_.extract(type)) waiting.mapped()(type, petfightlist_[type]);
}

void PetInfoData::petFightList(const Value& reply) {
    // Starts from empty slots, so places missing from the reply become 0. petUpFightList() instead
    // leaves such places as they were.
    PetLineUp slots{};
    fillSlots(slots, reply["value"], std::identity());
    resetFightList(slots);
}

void PetInfoData::resetFightList(const PetLineUp& list, int type) { petfightlist_[type] = list; }

void PetInfoData::modifyFightPos(int position, int64_t oid, int type) {
    PetLineUp& slots = petfightlist_[type];
    if (position >= 1 && position <= std::ssize(slots)) slots[position - 1] = oid;
}

void PetInfoData::deleteFromFightList(int64_t oid) {
    // Empties the slot without closing the gap, so the other fighters keep their positions.
    for (auto& [type, slots] : petfightlist_) std::ranges::replace(slots, oid, 0);
}

const PetLineUp* PetInfoData::getFightList(int type, LineUpCallback callback) {
    if (!lineUp(type)) {
        // One callback waits per type, and a later one takes the place of the earlier.
        if (callback) getFightListCallBack_[type] = std::move(callback);
        // This line-up is asked for here, by scripts; for other types the caller has to send
        // requestFightListData() himself.
        if (type == g_PETCHANGE_DEMON) {
            NetSendScript("xinmo_getDeadList");
            NetSendScript("xinmo_getLineUp");
        }
        return nullptr;
    }
    PetLineUp& slots = petfightlist_[type];
    const auto free = std::ranges::find(slots, 0);
    // A line-up with no free slot is left without the player. While his oid is still 0, this
    // writes 0 over 0 and changes nothing.
    if (!isInFightList(type, me().oid()) && free != slots.end()) *free = me().oid();
    if (callback) callback(type, slots);
    // The pointer leads into the map and holds until clear(); line-ups of other types that arrive
    // later don't move it.
    return lineUp(type);
}

// Uses find and not operator[], which would create an empty line-up that then passes for one that
// has come.
const PetLineUp* PetInfoData::lineUp(int type) const {
    const auto found = petfightlist_.find(type);
    return found == petfightlist_.end() ? nullptr : &found->second;
}

int PetInfoData::getFightPosByOid(int64_t oid, int type) const {
    const PetLineUp* slots = lineUp(type);
    // 0 marks an empty slot, so a search for it would return the first free position instead of
    // "none".
    if (!slots || oid == 0) return 0;
    const auto found = std::ranges::find(*slots, oid);
    return found == slots->end() ? 0 : int(found - slots->begin()) + 1;
}

int64_t PetInfoData::getFightOidByPos(int position, int type) const {
    const PetLineUp* slots = lineUp(type);
    return slots && position >= 1 && position <= std::ssize(*slots) ? (*slots)[position - 1] : 0;
}

bool PetInfoData::getFightPosFull(int type) const { return getFightNum(type) >= kFullLineUp; }

int PetInfoData::getFightNum(int type) const {
    const PetLineUp* slots = lineUp(type);
    return slots ? int(std::ranges::count_if(*slots, [](int64_t slot) { return slot > 0; })) : 1;
}

// The player counts in getFightNum() but not in getMyPetNum(). With 3 pets owned, him and 2 of
// them make 3, and 3 < 3 fails, so the answer is 3. With all 3 in, the count is 4 and the answer
// is 0.
int PetInfoData::getIsAllFight(int type) const {
    return getFightPosFull(type) || getMyPetNum() < getFightNum(type) ? 0 : getMyPetNum();
}

bool PetInfoData::checkPetUnlockAbled(int petId) const {
    const PetRow* row = PetsConf::getPetsDataByPetId(petId);
    if (!row || me().getSelfLevel() < row->unlockLevel) return false;
    // A row without an unlock item is paid for with money; otherwise the count of that item in the
    // backpack decides.
    if (row->unlockid == 0) return me().getSelfMoney() >= row->money;
    return BackpackData::getCountByItemId(row->unlockid) >= row->unlockcnt;
}

bool PetInfoData::checkPetSkillUpgrade(int64_t oid) const {
    const PetRecord* pet = ObjInfoData::getInstance().getInfoByOid(oid);
    const PetRow* row = pet ? PetsConf::getPetsDataByPetId(pet->id) : nullptr;
    if (!row || me().g_petSKPoint < kPointsForASkill) return false;
    if (!openFunctions().GetOpenFun(g_OpenFunXJJN)) return false;
    const auto lagsBehind = [&](int skillId) {
        const SkillRecord* skill = ObjSkillData::getInstance().getSkillInfoById(oid, skillId);
        // A skill without a record doesn't count. Neither does a pet whose level was never told,
        // as an empty optional is never greater than a value.
        return skill && pet->level > skill->level;
    };
    return std::ranges::any_of(row->ActiveSkills, lagsBehind) || std::ranges::any_of(row->PassiveSkills, lagsBehind);
}

int PetInfoData::GetWsSkill(int petId) { return peerlessSkillOf(PetsConf::getPetsDataByPetId(petId)); }

int PetInfoData::GetWsSkillByBodyid(int body) { return peerlessSkillOf(PetsConf::getInfoByBodyid(body)); }

bool PetInfoData::isUnlockPet(int petId) {
    const auto found = std::ranges::find(unlocklist, petId);
    if (found == unlocklist.end()) return false;
    // Takes off one entry only, so a pet that is listed twice gets true twice.
    unlocklist.erase(found);
    return true;
}

}  // namespace vuro
