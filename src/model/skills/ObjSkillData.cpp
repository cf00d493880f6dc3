/*
 * Keeps skill levels by object id as messages bring them, either as a full set that replaces the
 * old one or as a single skill. Both ways end in a push method that stores first and then emits
 * changed, so listeners read the new state. Lookups return pointers into the map; clear() or a new
 * full set leaves them dangling.
 */
#include "model/skills/ObjSkillData.h"

#include "base/Log.h"
#include "core/func/KeyedRows.h"
#include "model/player/OwnOid.h"

namespace vuro {
namespace {

std::optional<int64_t> ownerOf(const Value& message, std::string_view operation) {
    const auto oid = message["oid"].maybeInt64();
    if (!oid)
        cclog(valueToString("ObjSkillData:", operation, message.isNothing() ? " data is nil !" : " data.oid is nil !"));
    return oid;
}

std::optional<SkillRecord> skillOf(const Value& fields) {
    if (const auto id = fields["id"].maybeInt()) return SkillRecord{*id, fields["level"].toInt()};
    cclog("ObjSkillData: a skill without an id is dropped");
    return std::nullopt;
}

}  // namespace

ObjSkillData& ObjSkillData::getInstance() {
    static ObjSkillData instance;
    return instance;
}

void ObjSkillData::ObjSkills(const Value& message) {
    const auto oid = ownerOf(message, "ObjSkills");
    if (!oid) return;
    Skills skills;
    // An owner without a key gives an empty set, and pushing it wipes what was held for that
    // object.
    if (message.has("key")) {
        for (const Value& fields : Func::parseValueByKey(message["key"], message["value"])) {
            if (const auto skill = skillOf(fields)) skills[skill->id] = *skill;
        }
    }
    pushSkillInfoByOid(*oid, std::move(skills));
}

void ObjSkillData::updateObjSkillInfo(const Value& message) {
    const auto oid = ownerOf(message, "updateObjSkillInfo");
    const auto skill = oid ? skillOf(message) : std::nullopt;
    if (!skill) return;
    pushSkillInfoById(*oid, skill->id, *skill);
    // Emitted after the push, so a listener that looks the skill up finds the new level. The old
    // level isn't compared: a repeated level is signalled as well.
    if (*oid == ownOid) ownSkillRaised(*skill);
}

void ObjSkillData::pushSkillInfoByOid(int64_t oid, Skills skills) {
    m_SkillsInfo[oid] = std::move(skills);
    changed(oid);
}

void ObjSkillData::pushSkillInfoById(int64_t oid, int skillId, SkillRecord record) {
    m_SkillsInfo[oid][skillId] = record;
    changed(oid);
}

// Null both for an object that isn't held and for a skill that the object lacks.
const SkillRecord* ObjSkillData::getSkillInfoById(int64_t oid, int skillId) const {
    const Skills* skills = getSkillInfoByOid(oid);
    if (!skills) return nullptr;
    const auto found = skills->find(skillId);
    return found == skills->end() ? nullptr : &found->second;
}

const ObjSkillData::Skills* ObjSkillData::getSkillInfoByOid(int64_t oid) const {
    const auto found = m_SkillsInfo.find(oid);
    return found == m_SkillsInfo.end() ? nullptr : &found->second;
}

}  // namespace vuro
