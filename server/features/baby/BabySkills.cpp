#include "base/Random.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/baby/BabySkillConf.h"
#include "config/combat/pets/PetSuperSkillConf.h"
#include "config/items/ItemsConf.h"
#include "server/Collections.h"
#include "server/Goods.h"
#include "server/features/Pets.h"
#include "server/features/baby/BabyActions.h"

namespace vuro::server {

void addBabyTaming(const Role& role, const Attributes& plain, Attributes& bonuses) {
    constexpr std::pair<int, Attr> kRaised[] = {
        {10001, Attr::FSS}, {10002, Attr::GJ}, {10003, Attr::LQ}, {10004, Attr::FS}, {10005, Attr::JS}};
    const BabySkills& skills = role.state<Baby>().tamingSkills;
    for (const auto& [skill, attr] : kRaised) {
        if (!skills.contains(skill)) continue;
        const int thousandths = 20 + 5 * skills.at(skill);  // as the skills' descriptions say
        bonuses[attr] += attr >= Attr::ZLV ? thousandths : plain[attr] * thousandths / 1000;
    }
}

namespace baby {
namespace {

constexpr int kChoose = 1, kGiveUp = 2;

bool isOldEnough(Player& player, const Baby& baby) {
    const bool isTooYoung = baby.level < BabyRules::getLearnSkillBabyLevel();
    return !refuse(player, isTooYoung ? "到达少儿期（培养60级），才能学习技能" : "");
}

bool raise(Player& player, BabySkills& skills, const BabySkillRow& row) {
    const int next = valueAt(skills, row.skillId) + 1;
    if (next > BabyRules::getMaxSkillLevel()) return player.notice("该技能已满级"), false;
    if (!pay(player, Goods::item(row.upItem.entry(next), row.upCount.entry(next)))) return false;
    skills[row.skillId] = next;
    return true;
}

bool hasAptitudesFor(const Baby& baby, const BabySkillRow& row) {
    const BabyPoints aptitudes = baby.aptitudes();
    for (size_t i = 0; i + 1 < row.lockZiZhi.size(); i += 2) {
        if (aptitudes[row.lockZiZhi[i]] < row.lockZiZhi[i + 1]) return false;
    }
    return true;
}

std::string_view nameOf(int skill) { return SkillsConf::getSkillById(skill).name; }

}  // namespace

void raiseTamingSkill(Player& player, Baby& baby, const Value& request) {
    const BabySkillRow* row = BabyYuShouSkillConf::getInfoBySkillId(request["1"].toInt());
    if (!row) return player.notice("没有这个技能");
    if (!isOldEnough(player, baby) || !raise(player, baby.tamingSkills, *row)) return;
    for (const Pet& pet : petsOf(player.role)) sendPet(player, pet);
}

void chooseCombatSkill(Player& player, Baby& baby, const Value& request) {
    if (!isOldEnough(player, baby)) return;
    if (request["1"].toInt() == kGiveUp) {
        if (baby.combatSkills.empty()) return player.notice("宝贝还没有战斗技能");
        if (pay(player, Goods::item(g_ITEM_YI_JI_DAN))) baby.combatSkills.clear();
        return;
    }
    const BabySkillRow* row = BabyZhanDouSkillConf::getInfoBySkillId(request["2"].toInt());
    if (request["1"].toInt() != kChoose || !row) return player.notice("没有这个技能");
    if (!baby.combatSkills.empty()) return player.notice("宝贝只能解锁一个战斗技能");
    if (!hasAptitudesFor(baby, *row)) return player.notice("宝贝的资质不足");
    baby.combatSkills[row->skillId] = 0;
}

void raiseCombatSkill(Player& player, Baby& baby, const Value& request) {
    const BabySkillRow* row = BabyZhanDouSkillConf::getInfoBySkillId(request["1"].toInt());
    if (!row || !baby.combatSkills.contains(row->skillId)) return player.notice("宝贝还没有解锁这个技能");
    raise(player, baby.combatSkills, *row);
}

// When the new skill gets no place of its own, it takes that of an old one.
void learnFromCard(Player& player, Baby& baby, const Value& request) {
    BabySkills& skills = baby.otherSkills;
    const ItemRow* card = ItemsConf::getItemsDataByItemId(request["1"].toInt());
    if (!card || !BabyRules::teachesSomethingNew(*card, skills)) return player.notice("宝贝不能学习这张星能卡");
    if (!isOldEnough(player, baby) || !pay(player, Goods::item(card->id))) return;
    std::string news = valueToString("宝贝学会了", nameOf(card->misc));
    if (std::ssize(skills) >= BabyRules::getMaxOtherSkillNum() ||
        Random::real(0, 100) > BabyRules::getLearnOtherSkillRate(skills.size())) {
        const auto lost = std::next(skills.begin(), Random::between(0, int(skills.size()) - 1));
        news += valueToString("，忘记了", nameOf(lost->first));
        skills.erase(lost);
    }
    skills[card->misc] = 1;
    player.notice(news);
}

void raiseToSuperSkill(Player& player, Baby& baby, const Value& request) {
    const PetSuperSkillRow* family = PetSuperSkillConf::getDataById(request["1"].toInt());
    if (player.role.level < BabyRules::kSuperSkillLevel) return player.notice("50级开放技能升阶功能");
    if (!isOldEnough(player, baby)) return;
    if (!family || !baby.otherSkills.contains(family->id)) return player.notice("这个技能不能升阶");
    if (!pay(player, Goods::item(family->stuffId, family->stuffCnt))) return;
    baby.otherSkills.erase(family->id);
    baby.otherSkills[family->sId] = 1;
    player.notice(valueToString("宝贝的", nameOf(family->id), "升阶为", family->sName));
}

}  // namespace baby

}  // namespace vuro::server
