/*
 * Holds the one baby record and keeps it current from partial updates. SetData merges a table into
 * the record and then fires changed() with that same table, so a listener can read the new record
 * and also see which keys came. A key that the update lacks keeps its old value; one that it has
 * replaces the old value whole, lists and maps included. The lookups below read this shared record
 * and fall back to a default for what it doesn't hold.
 */
#include "model/baby/BabyData.h"

#include "base/Log.h"
#include "config/combat/baby/BabyEnergyConf.h"
#include "config/combat/baby/BabyLearnConf.h"
#include "model/player/OwnPlayer.h"

namespace vuro {
namespace {

// merge cuts attributes to this bound in both directions, so 5e9 is kept as 1e9.
constexpr double kLargestAttribute = 1e9;

BabyRecord mBabyData;

// Walks the known course ids, not the tree, so entries for unknown courses never get in. A course
// without a table at its subject, level and lesson gets no record.
std::map<int, CourseRecord> coursesFrom(const Value& tree) {
    std::map<int, CourseRecord> courses;
    for (const int id : Course::all()) {
        const auto [subject, level, lesson] = Course::ChangeClassid(id);
        const Value& leaf = tree[subject][level][lesson];
        if (leaf.isTable()) courses[id] = {leaf["2"].maybeInt(), leaf["3"].toInt64(), leaf["4"].toInt()};
    }
    return courses;
}

std::vector<int> planFrom(const Value& list) {
    std::vector<int> plan;
    for (const Value& entry : list.items()) {
        const auto [subject, level, lesson] = Course::ChangeClassid(entry.toInt());
        // Only courses with a row in BabyPDAddConf are kept, in the order sent; the others are
        // logged and dropped, so users of the plan can count on finding a row.
        if (BabyPDAddConf::getInfo(subject, level, lesson)) {
            plan.push_back(entry.toInt());
        } else {
            cclogex("planned course dropped: ", entry);
        }
    }
    return plan;
}

// Levels are stored as sent, negative ones too; combatSkill and getSkillLevelById deal with those.
BabySkills skillsFrom(const Value& table) {
    BabySkills skills;
    for (const auto& [id, level] : table.entries()) skills[id.toInt()] = level.toInt();
    return skills;
}

}  // namespace

void BabyRecord::merge(const Value& update) {
    // Runs `take` only if the key is present, which tells "not mentioned" from "empty": an update
    // without a name keeps the old one, an empty name clears it.
    const auto with = [&](const char* key, const auto& take) {
        if (update.has(key)) take(update[key]);
    };
    with(g_BABY_KEY_NAME,
         [&](const Value& v) { name = v.toText().empty() ? std::nullopt : std::optional(v.toText()); });
    with(g_BABY_KEY_SEX, [&](const Value& v) { sex = v.toInt(); });
    with(g_BABY_KEY_LEVEL, [&](const Value& v) { level = v.maybeInt(); });
    with(g_BABY_KEY_ZHUANJING, [&](const Value& v) { specialty = v.toInt(); });
    with(g_BABY_KEY_BSD, [&](const Value& v) { satiety = v.maybeInt(); });
    with(g_BABY_KEY_CURREXP, [&](const Value& v) { exp = v.toInt64(); });
    with(g_BABY_KEY_DEGREE, [&](const Value& v) { degree = v.maybeInt64(); });
    with(g_BABY_KEY_MAKECOUNT, [&](const Value& v) { makingsLeft = v.maybeInt(); });
    with(g_BABY_KEY_SETFIGHT, [&](const Value& v) { fights = v.toInt() != 0; });
    with(g_BABY_KEY_COURSE, [&](const Value& v) { school.courses = coursesFrom(v); });
    with(g_BABY_KEY_LEARNING, [&](const Value& v) { school.learning = v.toInt(); });
    with(g_BABY_KEY_PLAN, [&](const Value& v) { school.plan = planFrom(v); });
    with(g_BABY_KEY_ZHIZHI, [&](const Value& v) { aptitudes = BabyRules::pointsFrom(v); });
    with(g_BABY_KEY_AUTOPOINT, [&](const Value& v) { autoPlan = BabyRules::pointsFrom(v); });
    // Just the total is kept, which is all that getPetPoint needs.
    with(g_BABY_KEY_POINT, [&](const Value& v) { pointsSpent = BabyRules::sum(BabyRules::pointsFrom(v)); });
    // Starts from a new map, so attributes missing from this update are gone afterwards. An index
    // that isn't a number falls back to -1.
    with(g_BABY_KEY_ATTR, [&](const Value& v) {
        attributes = std::map<int, double>();
        for (const auto& [index, value] : v.entries())
            (*attributes)[index.toInt(-1)] = std::clamp(value.toNumber(), -kLargestAttribute, kLargestAttribute);
    });
    with(g_BABY_KEY_SKILL, [&](const Value& v) {
        tamingSkills = skillsFrom(v[g_BABY_YUSHOU_SKILL]);
        combatSkills = skillsFrom(v[g_BABY_ZHANDOU_SKILL]);
        otherSkills = skillsFrom(v[g_BABY_QITA_SKILL]);
    });
}

// Gives nothing in two cases: no attributes have come yet, or this index isn't among them.
std::optional<double> BabyRecord::attribute(int index) const {
    return attributes && attributes->contains(index) ? std::optional(attributes->at(index)) : std::nullopt;
}

// Takes the first skill whose level isn't negative, and level 0 counts: {5: -1, 7: 0} gives 7. The
// result 0 means that there is none.
int BabyRecord::combatSkill() const {
    const auto found = std::ranges::find_if(combatSkills, [](const auto& skill) { return skill.second >= 0; });
    return found == combatSkills.end() ? 0 : found->first;
}

namespace BabyData {

const BabyRecord& GetData() { return mBabyData; }

void SetData(const Value& update) {
    // Anything but a table is ignored without a signal.
    if (!update.isTable()) return;
    mBabyData.merge(update);
    changed()(update);
}

// Assigns to the same object, so a reference from GetData stays valid and shows the defaults.
void Reset() { mBabyData = {}; }

Signal<const Value&>& changed() {
    static Signal<const Value&> signal;
    return signal;
}

int getPetPoint() {
    // Worked out at each call from the player's present level, so a level gained counts at once.
    return OwnPlayer::getInstance().getSelfLevel() * BabyRules::kPointsPerLevel - mBabyData.pointsSpent;
}

// An empty kind searches all three maps in the order taming, combat, other, and the first that
// holds the skill decides. A negative level reads as 0, the same as a skill that isn't found.
int getSkillLevelById(int skillId, std::string_view kind) {
    const std::pair<std::string_view, const BabySkills&> kinds[] = {{g_BABY_YUSHOU_SKILL, mBabyData.tamingSkills},
                                                                    {g_BABY_ZHANDOU_SKILL, mBabyData.combatSkills},
                                                                    {g_BABY_QITA_SKILL, mBabyData.otherSkills}};
    for (const auto& [key, skills] : kinds) {
        if ((kind.empty() || kind == key) && skills.contains(skillId)) return std::max(skills.at(skillId), 0);
    }
    return 0;
}

std::string_view GetZhuanJingName(int specialty) {
    const BabyEnergyRow* row = BabyEnergyConf::getInfo(specialty);
    // A specialty without a row gets this name instead of an empty one.
    return row ? row->name : "金";
}

}  // namespace BabyData

}  // namespace vuro
