#pragma once

#include <functional>
#include <set>
#include <vector>

#include "base/Signal.h"
#include "core/constants/Battle.h"
#include "model/pets/PetRecord.h"

namespace vuro {

// Nine slots, of which six may be taken. Each holds an oid or 0; in the random-match arena's line-up a pet id.
using PetLineUp = std::array<int64_t, 9>;

// The fighters that the player owns beside his role, pets and star generals, and their line-ups. The records are those
// of ObjInfoData, whose `changed` tells of new levels and attributes.
class PetInfoData {
public:
    using LineUpCallback = std::function<void(int type, const PetLineUp&)>;

    static PetInfoData& getInstance();

    void init();   // lists the pets that there are
    void clear();  // forgets the role

    // Records without an "oid" are dropped.
    void addPetInfo(const Value& record);     // merges
    void addPetAllInfo(const Value& record);  // replaces
    void pushInfoByOid(int64_t oid, const Value& fields);
    void AddInfoByOid(int64_t oid, const Value& fields);
    void PetIdInfo(int petId, int64_t oid);

    const PetRecord* getInfoByOid(int64_t oid) const;
    const PetRecord* getInfoByid(int petId) const;
    int getPetIdByOid(int64_t oid) const;    // 0 when unknown
    int64_t getOidByPetId(int petId) const;  // ids below 100 are the player; 0 when none is owned

    const std::vector<int64_t>& getInfoMyList() const { return petmylist_; }  // rising; with the star generals
    std::vector<const PetRecord*> beasts() const;                             // the same without them
    int getMyPetNum() const { return int(petmylist_.size()); }
    bool isInMyPetPackage(int64_t oid) const;
    void deleteFromMyPetPackage(int64_t oid);

    int64_t g_PET_FIGHT_OID() const { return fightOid_; }  // 0: none fights
    void setFightOid(int64_t oid);
    static void requestFight(int64_t oid);  // 0 lets the fighting pet rest

    void requestFightListData(int type = g_PETCHANGE_NORMAL);
    void sendFightListData(int type = g_PETCHANGE_NORMAL);
    void petUpFightList(const Value& reply);  // {type, value}: pet ids become oids
    void petFightList(const Value& reply);    // {value}: the main line-up as it is
    void resetFightList(const PetLineUp& list, int type = g_PETCHANGE_NORMAL);
    void modifyFightPos(int position, int64_t oid, int type = g_PETCHANGE_NORMAL);
    void deleteFromFightList(int64_t oid);

    // Puts the player in if he is missing. Null while that line-up hasn't come; the callback then waits for it.
    const PetLineUp* getFightList(int type = g_PETCHANGE_NORMAL, LineUpCallback callback = {});

    // Positions count from 1; 0 is none.
    int getFightPosByOid(int64_t oid, int type = g_PETCHANGE_NORMAL) const;
    int64_t getFightOidByPos(int position, int type = g_PETCHANGE_NORMAL) const;
    bool getFightPosFull(int type = g_PETCHANGE_NORMAL) const;
    int getFightNum(int type = g_PETCHANGE_NORMAL) const;  // 1 without a line-up: the player
    bool isInFightList(int type, int64_t oid) const { return getFightPosByOid(oid, type) > 0; }
    int getIsAllFight(int type = g_PETCHANGE_NORMAL) const;  // 0 when nobody more could be put in

    // The peerless skill, or 0.
    static int GetWsSkill(int petId);
    static int GetWsSkillByBodyid(int body);

    bool isUnlockPet(int petId);  // takes it off `unlocklist`, and tells whether it stood there

    // Nothing in the client calls these.
    std::map<int64_t, const PetRecord*> getPetInfo() const;
    const std::vector<int>& getPetLeftList() const { return petleftlist_; }
    void getNormalList() { requestFightListData(g_PETCHANGE_NORMAL); }
    bool checkPetUnlockAbled(int petId) const;
    bool checkPetUpdateRemind() const { return getIsAllFight() > 0; }
    bool checkPetSkillUpgrade(int64_t oid) const;
    // These improvements are never pointed out.
    static std::pair<bool, bool> checkHasStarGeneralUnlockAbled() { return {false, false}; }
    static bool checkPetEquipUpgrade(int64_t /*oid*/) { return false; }
    static bool checkPetAdvance(int64_t /*oid*/) { return false; }

    std::vector<int> unlocklist;  // pets that came out of a chest and wait for their tip
    int lastPetId = 0;            // of the last full record
    int g_PET_STORE_SIZE = 0;

    Signal<> listChanged;            // a fighter has come or gone
    Signal<int64_t> recordReplaced;  // a full record has come: also equipment, binding and aptitudes may differ
    Signal<> fightPetChanged;
    Signal<> viewPetChanged;  // the pet that walks with the player on the map

private:
    void add(const Value& record, bool replace);
    const PetLineUp* lineUp(int type) const;

    std::set<int64_t> known_;
    std::map<int, int64_t> idlist_;
    std::vector<int64_t> petmylist_;
    std::vector<int> petleftlist_;
    std::map<int, PetLineUp> petfightlist_;
    std::map<int, LineUpCallback> getFightListCallBack_;
    int64_t fightOid_ = 0;
};

}  // namespace vuro
