/*
 * Packs each of the player's wishes for the baby into a table and sends it under one shared
 * message name, with a numeric code to tell the wishes apart. The functions keep no state and
 * change nothing locally, so a caller sees no effect until the server replies.
 */
#include "model/baby/BabyRequests.h"

#include "core/constants/Baby.h"
#include "network/NetSend.h"

namespace vuro::BabyRequests {
namespace {

constexpr char kRequest[] = "L_C2S_M_47";

void SendToSev(int code, std::initializer_list<Value::Entry> arguments = {}, bool eachTapCounts = false) {
    Value request = Value::table({{"code", code}});
    for (const auto& [key, value] : arguments) request.set(key, value);
    NetSendScriptByArray(kRequest, request, eachTapCounts);
}

}  // namespace

void rename(std::string_view name) { SendToSev(g_BABY_CODE_RENAME, {{"name", name}}); }
void setFight(bool fights) { SendToSev(g_BABY_CODE_SETFIGHT, {{"flag", fights ? 1 : 0}}); }
// Only a single unit passes the flag on: feed(1) hands over kEachTapCounts, while feed(10) hands
// over false. train() follows the same rule.
void feed(int count) { SendToSev(g_BABY_CODE_FEED, {{"count", count}}, count == 1 && kEachTapCounts); }
void train(int itemId, int count) {
    SendToSev(g_BABY_CODE_TRAIN, {{"item_id", itemId}, {"count", count}}, count == 1 && kEachTapCounts);
}
void changeSpecialty() { SendToSev(g_BABY_CODE_ENERGY); }
void make() { SendToSev(g_BABY_CODE_MAKE); }

void learn(int course) { SendToSev(g_BABY_CODE_LEARN, {{"classid", course}}); }
void forgetSubjectOf(int course) { SendToSev(g_BABY_CODE_YIWANG, {{"classid", course}}); }

// The plan is sent as a whole, so each change needs the answer to the one before.
void setPlan(std::span<const int> courses) {
    // A plan that comes too early is dropped without notice, not queued. Since kRequest names
    // every request here, the check is not limited to an earlier plan.
    if (isAwaited(kRequest)) return;
    Value plan = Value::list();
    for (const int course : courses) plan.append(course);
    SendToSev(g_BABY_CODE_PLAN, {{"plan", plan}});
}

void spendPoints(const BabyPoints& points) { SendToSev(g_BABY_CODE_PEI_DIAN, {{"point", BabyRules::toWire(points)}}); }
void washPoints() { SendToSev(g_BABY_CODE_XI_DIAN); }

void setAutoPlan(const BabyPoints& shares) {
    SendToSev(g_BABY_CODE_PEI_DIAN_PLAN, {{"auto_plan", BabyRules::toWire(shares)}});
}

void raiseTamingSkill(int skillId) { SendToSev(g_BABY_CODE_SJ_YS_SKILL, {{"1", skillId}}); }
// Choosing and giving up share one code. Key "1" holds the operation, 1 to choose and 2 to give
// up, and only choosing adds the skill id under "2".
void chooseCombatSkill(int skillId) { SendToSev(g_BABY_CODE_JS_ZD_SKILL, {{"1", 1}, {"2", skillId}}); }
void giveUpCombatSkill() { SendToSev(g_BABY_CODE_JS_ZD_SKILL, {{"1", 2}}); }
void raiseCombatSkill(int skillId) { SendToSev(g_BABY_CODE_SJ_ZD_SKILL, {{"1", skillId}}); }
void learnFromCard(int itemId) { SendToSev(g_BABY_CODE_XX_QT_SKILL, {{"1", itemId}}); }
void raiseToSuperSkill(int skillId) { SendToSev(g_BABY_CODE_UP_SUPER_SKILL, {{"1", skillId}}); }

void mergeBooks(const ItemRecord& first, const ItemRecord& second) {
    // Id and bind flag alternate, so the second book starts at key "3".
    SendToSev(g_BABY_CODE_MJ_HECHENG, {{"1", first.id}, {"2", first.bind}, {"3", second.id}, {"4", second.bind}});
}

void mergeAllBooks(const ItemRecord& kind) { SendToSev(g_BABY_CODE_PLMJ_HECHENG, {{"1", kind.id}, {"2", kind.bind}}); }

}  // namespace vuro::BabyRequests
