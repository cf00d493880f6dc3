/*
 * Works out which of the player's skills can be raised and keeps the skill order for automatic
 * fights. Levels come from ObjSkillData and prices from SkillRaise at each call, so this code
 * stores neither. Asking for a raise changes nothing here, while a new automatic order is held at
 * once and the server's list is weighed against the requests still open.
 */
#include "model/skills/JobSkills.h"

#include <algorithm>

#include "config/combat/skills/CharacterSkillsConf.h"
#include "model/player/OwnPlayer.h"
#include "model/skills/ObjSkillData.h"
#include "network/NetSend.h"

namespace vuro::JobSkills {
namespace {

const OwnPlayer& me() { return OwnPlayer::getInstance(); }

std::vector<int> autoOrder;
int unanswered = 0;  // requests for another order

}  // namespace

int levelOf(int skillId) {
    const SkillRecord* skill = ObjSkillData::getInstance().getSkillInfoById(me().oid(), skillId);
    return skill ? skill->level : 0;
}

std::optional<SkillRaise> nextRaise(int skillId) {
    return SkillRaise::from(me().getSelfJob(), skillId, levelOf(skillId));
}

Obstacle obstacleTo(int skillId) {
    // The first check that fails is the one reported: a player short of both role level and money
    // gets RoleLevel.
    if (levelOf(skillId) <= 0) return Obstacle::NotLearnt;
    const auto raise = nextRaise(skillId);
    if (!raise) return Obstacle::TopLevel;
    if (me().getSelfLevel() < raise->roleLevel) return Obstacle::RoleLevel;
    if (me().mMeInfo.sp < raise->points) return Obstacle::Points;
    return me().getSelfMoney() < raise->money ? Obstacle::Money : Obstacle::None;
}

SkillRaise priceOfAll() {
    std::map<int, int> levels;
    if (const ObjSkillData::Skills* skills = ObjSkillData::getInstance().getSkillInfoByOid(me().oid())) {
        for (const auto& [id, skill] : *skills) {
            // Skills held at level 0 count as not learnt and stay out of the pricing.
            if (skill.level > 0) levels[id] = skill.level;
        }
    }
    return SkillRaise::all(me().getSelfJob(), me().getSelfLevel(), {me().getSelfMoney(), me().mMeInfo.sp}, levels);
}

bool CheckCanLevelUp() {
    const ObjSkillData::Skills* skills = ObjSkillData::getInstance().getSkillInfoByOid(me().oid());
    return skills &&
           std::ranges::any_of(*skills, [](const auto& skill) { return obstacleTo(skill.first) == Obstacle::None; });
}

bool CheckFirstSkill() {
    const CharacterSkillsRow* tree = CharacterSkillsConf::getInfoByJob(me().getSelfJob());
    return tree && obstacleTo(tree->skillList_1[0]) == Obstacle::None;
}

void requestRaise(int skillId) {
    NetSendScript("c2s_skill_up", Value::table({{"id", skillId}}), skillId != 0 && kEachTapCounts);
}

const std::vector<int>& autoSkills() { return autoOrder; }

void setAutoSkills(const Value& ids) {
    // Two quick requests bring the count to 2. The answer to the first lowers it to 1 and is
    // passed over, or it would put back an order already replaced; the answer to the second lowers
    // it to 0 and is taken. A list that comes unasked finds 0 and is taken too.
    unanswered = std::max(unanswered - 1, 0);
    if (unanswered > 0) return;  // the player has chosen anew since
    autoOrder.clear();
    for (const Value& id : ids.items()) autoOrder.push_back(id.toInt());
    autoSkillsChanged();
}

void requestAutoSkills(const std::vector<int>& ids) {
    Value list = Value::list();
    for (const int id : ids) list.append(id);
    NetSendScript("c2s_auto_skill", Value::table({{"plan", ids.empty() ? 0 : 1}, {"ids", list}}), kEachTapCounts);
    ++unanswered;
    autoOrder = ids;
    autoSkillsChanged();
}

void forgetAutoSkills() {
    // With the count at 0, the empty list is taken even while answers are due.
    unanswered = 0;
    setAutoSkills({});
}

}  // namespace vuro::JobSkills
