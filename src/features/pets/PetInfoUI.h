#pragma once

#include "features/pets/PetCard.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The card of a pet that is only looked at.
class PetInfoUI final : public Page<PetInfoUI> {
public:
    PetInfoUI() : Page("PetInfoUI") { setOverlay(); }

    // Both open it, unless there is no such pet.
    void showMyPetInfoByOid(int64_t oid);
    void setData(const Value& record);  // with its skills as the list "skill"
    void showSample() override { setData(PetCard::sampleRecord()); }

private:
    void AfterCreate() override { PetCard::showPet(get("card"), {}, {}); }
};

}  // namespace vuro
