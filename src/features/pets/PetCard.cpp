#include "features/pets/PetCard.h"

#include "base/Text.h"
#include "config/combat/AbilityConf.h"
#include "config/combat/ExpConf.h"
#include "config/combat/PetsConf.h"
#include "config/combat/SkillsConf.h"
#include "config/combat/baby/BabyRules.h"
#include "core/constants/Baby.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ImageView.h"
#include "engine/widget/ListView.h"
#include "engine/widget/ProgressBar.h"
#include "features/pets/SummonBeastSkillTipsUI.h"
#include "model/pets/ObjInfoData.h"
#include "ui/cells/PetMarks.h"
#include "ui/figure/Figure.h"
#include "ui/kit/baseFunc.h"
#include "ui/page/PageSounds.h"

namespace vuro::PetCard {
namespace {

constexpr std::string_view kShownAttributes[] = {"GJ", "FS", "JS", "JR", "LQ", "MZ"};
constexpr float kFigureScale = 1.35f, kFigureAngle = 20;

template <class T = Widget>
T& part(Node& card, std::string_view name) {
    return *card.find<T>(name);
}

void fillBar(ProgressBar& bar, double value, double most, std::string_view text) {
    bar.setPercent(most > 0 ? float(100 * value / most) : 0);
    bar.setText(text);
}

void fillBar(ProgressBar& bar, double value, double most) {
    fillBar(bar, value, most, valueToString(value, "/", most));
}

void showFigure(Node& card, int body) {
    Node& stand = part(card, "figure");
    if (stand.tag() == body) return;
    stand.setTag(body);
    stand.removeChildren();
    if (body == 0) return;
    Figure& figure = *stand.add(makeFigure({.body = body}));
    figure.setFaceAngle(kFigureAngle);
    stand.setScale(kFigureScale);
}

void showNumbers(Node& card, const PetRecord& record, std::optional<int64_t> maxExp) {
    part(card, "txtName").setText(record.shownName());
    part(card, "txtLevel").setText(valueToString(record.level.value_or(0), "级"));
    part(card, "txtDegree").setText(valueToString("战力 ", record.degree));
    const auto exp = double(record.exp), most = double(maxExp.value_or(record.exp));
    fillBar(part<ProgressBar>(card, "barExp"), exp, most,
            most > 0 && exp >= most ? "经验已满" : valueToString("经验 ", exp, "/", most));
    fillBar(part<ProgressBar>(card, "barHP"), record.number("HP"), record.number("MHP"));
    fillBar(part<ProgressBar>(card, "barJN"), record.number("JN"), record.number("MJN"));
    for (int n = 0; std::string_view key : kShownAttributes) {
        Node& line = part(card, valueToString("attribute", ++n));
        const AbilityRow& row = *AbilityKeysConf::getDataById(key);
        part(line, "label").setText(row.name);
        part(line, "value").setText(AbilityKeysConf::changeDataByIndex(row.index, record.number(key)).toText());
    }
    for (const char* badge : {"imgType", "imgScore", "imgWuXing", "imgTuPo"}) part(card, badge).setVisible(false);
}

ProgressBar& aptitudeBar(Node& card, int number, std::string_view name) {
    Node& line = part(card, valueToString("aptitude", number));
    part(line, "label").setText(name);
    return part<ProgressBar>(line, "bar");
}

void showSkills(Node& card, const std::vector<SkillRecord>& skills) {
    auto& list = part<ListView>(card, "skills");
    Value shown = Value::list();
    for (const SkillRecord& skill : skills) shown.append(Value::list({skill.id, skill.level}));
    if (list.data()["skills"] == shown) return;
    list.data().set("skills", shown);
    list.clear();
    list.jumpToTop();
    for (const SkillRecord& skill : skills) {
        const SkillRow* row = SkillsConf::find(skill.id);
        if (!row) continue;
        Node& cell = *list.append(loadLayout("PetSkillCell"));
        cell.setTag(skill.id);
        part(cell, "name").setText(row->name);
        baseFunc::createSkillIcon(&part(cell, "icon"), skill.id);
    }
    list.onSelect([skills](size_t, Node& cell) {
        PlayDefSound();
        const SkillRecord& skill = *std::ranges::find(skills, cell.tag(), &SkillRecord::id);
        SummonBeastSkillTipsUI::getInstance().showSkill(skill.id, skill.level);
    });
}

}  // namespace

void showPet(Node& card, const PetRecord& pet, const std::vector<SkillRecord>& skills) {
    const PetRow* row = PetsConf::getPetsDataByPetId(pet.id);
    showFigure(card, row ? row->body : 0);
    showNumbers(card, pet, expConf::getPetMaxExp(pet.level.value_or(0)));
    for (int n = 0; const auto& aptitude : ObjInfoData::ziZhi) {
        fillBar(aptitudeBar(card, ++n, aptitude.ziZhiName), pet.number(aptitude.ziZhiKey),
                ObjInfoData::getZiZhiRange(row, aptitude.ziZhiKey).second);
    }
    showSkills(card, skills);
    if (!row) return;
    auto& type = part<ImageView>(card, "imgType");
    type.setVisible(type.load(valueToString("godui/pet/petType", row->petType, ".png")));
    PetMarks::setPetScoreTextureByInfo(&part<ImageView>(card, "imgScore"), pet.id, &pet);
    PetMarks::setWuXingImgByWx(&part<ImageView>(card, "imgWuXing"), pet.wl);
    if (ObjInfoData::countBreakthroughs(*row, pet) > 0)
        PetMarks::setTuPoImgEx(&part<ImageView>(card, "imgTuPo"), pet.id, &pet);
}

void showBaby(Node& card, const Value& baby) {
    const int level = baby[g_BABY_KEY_LEVEL].toInt(1);
    PetRecord record{.level = level,
                     .name = baby[g_BABY_KEY_NAME].toText(),
                     .exp = baby[g_BABY_KEY_CURREXP].toInt64(),
                     .degree = baby[g_BABY_KEY_DEGREE].toInt64()};
    for (const AbilityRow& row : AbilityKeysConf::getTbData())
        record.numbers[std::string(row.key)] = baby[g_BABY_KEY_ATTR][row.index].toNumber();
    showFigure(card, BabyRules::GetBabyBody(baby[g_BABY_KEY_SEX].toInt(), level));
    showNumbers(card, record, expConf::getBabyMaxExp(level));
    for (int index = 0; std::string_view name : g_BABY_ZIZHI_NAME_TB) {
        const double thousandths = baby[g_BABY_KEY_ZHIZHI][index].toNumber();
        const int top = BabyRules::kTopAptitudes[index];
        fillBar(aptitudeBar(card, ++index, name), thousandths, top, strformat("%.3f", thousandths / 1000));
    }
    std::vector<SkillRecord> skills;
    for (const char* kind : {g_BABY_ZHANDOU_SKILL, g_BABY_QITA_SKILL, g_BABY_YUSHOU_SKILL}) {
        for (const auto& [id, skillLevel] : baby[g_BABY_KEY_SKILL][kind].entries())
            skills.push_back({id.toInt(), skillLevel.toInt()});
    }
    showSkills(card, skills);
}

std::vector<SkillRecord> ownedSkills(int64_t oid) {
    std::vector<SkillRecord> skills;
    if (const auto* held = ObjSkillData::getInstance().getSkillInfoByOid(oid)) {
        for (const auto& [id, skill] : *held) skills.push_back(skill);
    }
    return skills;
}

Value sampleRecord() {
    const auto skill = [](int id) { return Value::table({{"id", id}, {"level", 8}}); };
    return Value::table(
        {{"oid", 1},       {"id", 400},
         {"level", 36},    {"exp", 7200},
         {"degree", 5180}, {"wl", 4},
         {"HP", 1480},     {"MHP", 1620},
         {"JN", 560},      {"MJN", 560},
         {"GJ", 186},      {"FS", 204},
         {"JS", 412},      {"JR", 168},
         {"LQ", 142},      {"MZ", 110},
         {"llf", 1010},    {"xlf", 1480},
         {"tlf", 1290},    {"nlf", 1230},
         {"mjf", 1305},    {"skill", Value::list({skill(1007), skill(12202), skill(80202), skill(80206)})}});
}

}  // namespace vuro::PetCard
