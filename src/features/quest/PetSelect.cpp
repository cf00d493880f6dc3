#include "features/quest/PetSelect.h"

#include "config/combat/PetsConf.h"
#include "config/combat/SkillsConf.h"
#include "network/NetSend.h"
#include "ui/figure/Figure.h"
#include "ui/notice/TipsLayer.h"
#include "ui/tips/units/PetTips.h"

namespace vuro {

namespace {

constexpr float kFeetBelowMiddle = 92, kFigureScale = 1.25f, kFaceAngle = 25;

Ref<Node> figureOf(const PetRow& pet) {
    const Ref<Figure> figure = makeFigure({.body = pet.body});
    figure->setPosition(0, -kFeetBelowMiddle);
    figure->setScale(kFigureScale);
    figure->setFaceAngle(kFaceAngle);
    return figure;
}

std::string describe(const PetRow& pet) {
    std::string text(pet.desc);
    const auto add = [&](int skillId) {
        const SkillRow& skill = SkillsConf::getSkillById(skillId);
        text += valueToString("\n【", skill.name, "】", withFirstLevelValues(skill.desc));
    };
    for (const int skillId : pet.ActiveSkills) add(skillId);
    for (int quality = 1; quality <= pet.quality; ++quality) add(pet.PassiveSkills.entry(quality));
    return text;
}

}  // namespace

void PetSelect::InitData(int firstPetId, int secondPetId, int taskId) {
    std::vector<Choice> choices;
    for (const int petId : {firstPetId, secondPetId}) {
        const PetRow* pet = PetsConf::getPetsDataByPetId(petId);
        if (!pet) continue;
        const auto take = [=, this] {
            Close();
            NetSendScript("c2s_pet_reward", Value::table({{"id", taskId}, {"pet", petId}}));
        };
        const std::string question = valueToString("选择", pet->name, "做你的伙伴吗？选定以后不能更换。");
        choices.push_back({std::string(pet->name), describe(*pet), figureOf(*pet),
                           [=] { TipsLayer::Instance().showWarning({.text = question, .onSure = take}); }});
    }
    if (!choices.empty() && Show()) pose("选择伙伴", "他们都愿意随你闯荡，挑一位做你的伙伴吧。", choices);
}

}  // namespace vuro
