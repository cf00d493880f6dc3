#pragma once

#include <cstdint>
#include <map>

#include "base/Signal.h"
#include "base/Value.h"

namespace vuro {

struct SkillRecord {
    int id = 0;
    int level = 0;
};

// The skills of the player and his pets, by object id.
class ObjSkillData {
public:
    using Skills = std::map<int, SkillRecord>;  // by skill id

    static ObjSkillData& getInstance();

    void clear() { m_SkillsInfo.clear(); }

    void ObjSkills(const Value& message);           // {oid, key, value}: all skills as column-keyed rows
    void updateObjSkillInfo(const Value& message);  // {oid, id, level}

    void pushSkillInfoByOid(int64_t oid, Skills skills);
    void pushSkillInfoById(int64_t oid, int skillId, SkillRecord record);
    void pushSkillInfoByKey(int64_t oid, int skillId, int level) { pushSkillInfoById(oid, skillId, {skillId, level}); }

    const SkillRecord* getSkillInfoById(int64_t oid, int skillId) const;
    const Skills* getSkillInfoByOid(int64_t oid) const;

    Signal<int64_t> changed;             // any skill of this object
    Signal<SkillRecord> ownSkillRaised;  // the server has told of a single skill of the player

private:
    std::map<int64_t, Skills> m_SkillsInfo;
};

}  // namespace vuro
