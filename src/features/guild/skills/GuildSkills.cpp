/*
 * Keeps the player's progress in cultivation and life skills in one process-wide state, which
 * server messages fill and the getters read by skill id. A cultivation record is merged over the
 * held one, while a life skill record replaces its entry whole. The set and update functions
 * change the state first and raise `changed` afterwards, so listeners read the new values. The
 * upgrade hint weighs this state against the config tables, the levels of player and guild, the
 * job and the means to pay.
 */
#include "features/guild/skills/GuildSkills.h"

#include <algorithm>
#include <map>

#include "config/combat/JobConf.h"
#include "config/guild/FactionSkillEntryConf.h"
#include "config/guild/GuildRules.h"
#include "config/guild/LifeSkillConf.h"
#include "config/help/ImprovementTips.h"
#include "model/gates/GameFunctionOpen.h"
#include "model/guild/Guild.h"
#include "model/items/BackpackData.h"
#include "model/player/OwnPlayer.h"

namespace vuro::GuildSkills {

namespace {

struct State {
    std::map<int, Progress> cultivation, life;
    bool listed = false;  // the server has sent the cultivation
};

State& state() {
    static State instance;
    return instance;
}

// Fields missing from the record keep their former value, so an update may carry just what has
// changed. The level is held between 0 and the number of entries in expList: with 10 entries, a
// sent 12 is stored as 10.
void mergeCultivation(int id, const Value& record) {
    const auto* skill = FactionSkillEntryConf::getInfo(id);
    if (!skill) return;
    Progress& progress = state().cultivation[id];
    progress.lvl = std::clamp(record["lvl"].toInt(progress.lvl), 0, static_cast<int>(skill->expList.size()));
    progress.level = record["level"].toInt(progress.level);
    if (record.has("exp")) progress.exp = record["exp"].toInt64();
    if (record.has("upExp")) progress.upExp = record["upExp"].toInt64();
}

// A level for which the table has no row is dropped.
void putLifeSkill(int id, const Value& record) {
    // The default of -1 keeps a record without a level from being taken for level 0.
    if (const auto* row = LifeSkillConf::getInfoKey(id, record["lvl"].toInt(-1)))
        state().life[id] = {row->level, record["exp"].maybeInt64(), row->maxExp};
}

bool canPayForALearn() {
    // Contribution is needed in either case; on top of it, silver or a single cultivation item
    // will do.
    return Guild::GetMyContri() >= GuildRules::kContributionPerLearn &&
           (OwnPlayer::getInstance().getSelfMoney() >= GuildRules::kSilverPerLearn ||
            BackpackData::getCountByItemId(GuildRules::kCultivationItem) > 0);
}

bool suitsOwnJob(std::string_view skillName) {
    const int jobClass = jobClassOf(OwnPlayer::getInstance().getSelfJob());
    const auto* names = improvementTipsFactionTypeLimitConf::getFactionTypeArrayLimitByJobId(jobClass);
    return names && std::ranges::count(*names, skillName) > 0;
}

}  // namespace

Events& events() {
    static Events instance;
    return instance;
}

// An unknown id gets a default entry, so callers read level 0 and no exp. The result is a copy and
// does not follow later updates.
Progress cultivation(int skillId) { return state().cultivation[skillId]; }
Progress lifeSkill(int skillId) { return state().life[skillId]; }

int GetMaxLevel(int cultivationId) {
    return FactionSkillEntryConf::getMaxLevelById(cultivationId, OwnPlayer::getInstance().getSelfLevel(),
                                                  Guild::GetFacLevel());
}

bool checkUpgradeRedCircle(int skillId) {
    const auto* skill = FactionSkillEntryConf::getInfo(skillId);
    // Until the list has come every skill reads as level 0 and would look ready for an upgrade,
    // hence the check of `listed`.
    return skill && state().listed && GameFunctionOpen::checkOpenFactionDiscipline() &&
           cultivation(skillId).lvl < GetMaxLevel(skillId) && suitsOwnJob(skill->name) && canPayForALearn();
}

bool getRedCircleFlag() {
    return std::ranges::any_of(FactionSkillEntryConf::getData(), checkUpgradeRedCircle,
                               &FactionSkillEntryConf::Skill::id);
}

void setCultivation(const Value& list) {
    if (!list.isTable()) return;
    state().cultivation.clear();
    state().listed = true;
    for (const auto& [id, record] : list.entries()) mergeCultivation(id.toInt(), record);
    events().changed();
}

void updateCultivation(const Value& record) {
    const int id = record["id"].toInt();
    if (!FactionSkillEntryConf::getInfo(id)) return;
    // The old level must be taken before the merge overwrites it. Going from 4 to 5 raises the
    // second event, a change of exp alone does not.
    const int before = cultivation(id).lvl;
    mergeCultivation(id, record);
    events().changed();
    if (cultivation(id).lvl > before) events().cultivationRaised(id);
}

// Nothing is cleared here, unlike in setCultivation: a life skill that the list leaves out keeps
// its entry.
void setLifeSkills(const Value& list) {
    for (const auto& [id, record] : list.entries()) putLifeSkill(id.toInt(), record);
    events().changed();
}

void updateLifeSkill(const Value& record) {
    putLifeSkill(record["id"].toInt(), record);
    events().changed();
}

// Also drops `listed`, so the hint stays off until the next cultivation list. No event is raised.
void Reset() { state() = {}; }

}  // namespace vuro::GuildSkills
