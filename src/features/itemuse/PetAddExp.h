#pragma once

#include <map>

#include "model/pets/PetRecord.h"
#include "ui/page/BasePage.h"

namespace vuro {

// Feeds an experience item to a pet: one for a tap, and one after the other while the finger stays down.
class PetAddExp final : public Page<PetAddExp> {
public:
    PetAddExp() : Page("PetAddExp") {}

    void InitData(int64_t itemOid);  // after Show
    void showSample() override;

    static void sortPetList(std::vector<PetRecord>& pets);  // the best first

private:
    void AfterCreate() override;

    void list(std::vector<PetRecord> pets);
    void fill(Widget& entry, const PetRecord& pet);
    void touch(Widget& entry, TouchPhase phase, int64_t petOid);
    void SendPetUseItem(int64_t petOid);
    void updatePetInfo(int64_t oid);

    int64_t id_ = 0;  // the stack that is being used up
    int itemId_ = 0;
    std::vector<PetRecord> data_;     // as last drawn
    std::map<int64_t, int> uselist_;  // gains since the opening, by pet
};

}  // namespace vuro
