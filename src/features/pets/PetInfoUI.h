#pragma once

#include "features/pets/PetCard.h"
#include "model/pets/ObjInfoData.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The card of a pet that is only looked at.
class PetInfoUI final : public Page<PetInfoUI> {
public:
    PetInfoUI() : Page("PetInfoUI") { setOverlay(); }

    // Both open it, unless there is no such pet.
    void showMyPetInfoByOid(int64_t oid) {
        const PetRecord* pet = ObjInfoData::getInstance().getInfoByOid(oid);
        if (pet && Show()) PetCard::showPet(get("card"), *pet, PetCard::ownedSkills(oid));
    }

    void setData(const Value& record) {  // with its skills as the list "skill"
        std::vector<SkillRecord> skills;
        for (const Value& skill : record["skill"].items())
            skills.push_back({skill["id"].toInt(), skill["level"].toInt(1)});
        const auto pet = PetRecord::from(record);
        if (pet && Show()) PetCard::showPet(get("card"), *pet, skills);
    }

    void showSample() override { setData(PetCard::sampleRecord()); }

private:
    void AfterCreate() override { PetCard::showPet(get("card"), {}, {}); }
};

}  // namespace vuro
