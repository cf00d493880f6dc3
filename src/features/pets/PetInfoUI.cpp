#include "features/pets/PetInfoUI.h"

#include "model/pets/ObjInfoData.h"

namespace vuro {

void PetInfoUI::showMyPetInfoByOid(int64_t oid) {
    const PetRecord* pet = ObjInfoData::getInstance().getInfoByOid(oid);
    if (pet && Show()) PetCard::showPet(get("card"), *pet, PetCard::ownedSkills(oid));
}

void PetInfoUI::setData(const Value& record) {
    std::vector<SkillRecord> skills;
    for (const Value& skill : record["skill"].items()) skills.push_back({skill["id"].toInt(), skill["level"].toInt(1)});
    const auto pet = PetRecord::from(record);
    if (pet && Show()) PetCard::showPet(get("card"), *pet, skills);
}

}  // namespace vuro
