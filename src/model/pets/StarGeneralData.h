#pragma once

#include <array>
#include <map>
#include <optional>
#include <vector>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro {

struct StarGeneralRecord {
    static constexpr int64_t kLocked = 0, kForGood = -1;

    int index = 0;  // key of StarGeneralConf
    int64_t oid = 0;
    int free_type = 0;          // 1 free this week, 2 free for good
    int64_t endtime = kLocked;  // else the server time at which the unlock ends
    std::vector<double> attr;   // the second is the greatest health
    int id = 0, level = 0;      // set only by the whole list: the index, and the player's level then

    static std::optional<StarGeneralRecord> from(const Value& fields);  // nothing without an index
    bool isUsable() const;
};

// The star generals that the server has listed, and their line-ups of four. Each is also a fighter of PetInfoData.
class StarGeneralData {
public:
    using LineUp = std::array<int, 4>;  // indexes; 0 for an empty place

    static StarGeneralData& getInstance();

    void reset();

    void initAll(const Value& records);  // those already held stay
    void modifyData(const Value& record);
    const StarGeneralRecord* getInfoByIndex(int index) const;
    int64_t getOidByIndex(int index) const;
    int getIndexByOid(int64_t oid) const;
    std::vector<double> getSSAttr(int index, int first, int count) const;  // positions count from 1

    // Records of the star-general contest, as the server sent them.
    void setEnhanceInfo(const Value& records);
    const Value& getEnhanceInfo(int id) const { return enhanceInfo_[id]; }
    void setTalentInfo(const Value& records);
    const Value& getTalentInfo() const { return talentInfo_; }

    void setFightList(const Value& lineups);  // by number, each {lineup_id, lineup}
    int getFightLine(int number) const;       // the server's id of a line-up, or 0
    LineUp getFightList(int number = 1) const;
    bool checkInFightList(int index, int number = 1) const;
    bool checkIsAllFight() const;  // false while a usable general could fill an empty place
    bool checkPetUpdateRemind();   // the opposite; raises `reminded`

    int currId = 1;  // number of the line-up in use

    Signal<bool> reminded;  // whether the pet button wants its dot

private:
    struct Line {
        int lineup_id = 0;
        LineUp lineup{};
    };
    Line line(int number) const;

    std::map<int, StarGeneralRecord> data_;
    Value enhanceInfo_ = Value::table(), talentInfo_ = Value::table();
    std::map<int, Line> fightList_;
};

}  // namespace vuro
