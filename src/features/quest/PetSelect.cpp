#include "features/quest/PetSelect.h"

#include "config/combat/PetsConf.h"
#include "config/combat/SkillsConf.h"
#include "network/NetSend.h"
#include "ui/figure/Figure.h"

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

std::string skillNamesOf(const PetRow& pet) {
    std::string names;
    for (const int skill : pet.ActiveSkills)
        names += valueToString(names.empty() ? "" : "、", SkillsConf::getSkillById(skill).name);
    return names;
}

}  // namespace

void PetSelect::InitData(int firstPetId, int secondPetId, int taskId) {
    std::vector<Choice> choices;
    for (const int petId : {firstPetId, secondPetId}) {
        const PetRow* pet = PetsConf::getPetsDataByPetId(petId);
        if (!pet) continue;
        choices.push_back({std::string(pet->name), skillNamesOf(*pet), figureOf(*pet), [=, this] {
                               Close();
                               NetSendScript("c2s_pet_reward", Value::table({{"id", taskId}, {"pet", petId}}));
                           }});
    }
    if (!choices.empty() && Show()) pose("选择召唤兽", "它们都愿意随你闯荡，挑一位做你的伙伴吧。", choices);
}

}  // namespace vuro
