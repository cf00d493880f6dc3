#pragma once

#include "ui/cells/BaseCell.h"

namespace vuro {

// The cell of a pet, star general or baby companion.
class PetGrid final : public BaseCell {
public:
    enum Status { kIdle = 0, kResting = 1, kUnchanged = 3, kBound = 4, kDead = 5, kFighting = 6 };

    static Ref<PetGrid> createMS(int id = 1, bool idIsBody = false);
    PetGrid() : BaseCell("PetUnit"), PetUnitInitW(width()) {}

    void setIcon(int petId);  // 0: an empty slot
    void setBodyId(int body);
    void setLv(int level);  // 0 hides it
    void setHpBar(float percent);
    void setStatus(int status);        // values without a name count as fighting
    void setBind(const Value& bound);  // true, or a number above 0
    void setGuiZhongIcon(int precious);
    void selected(bool on);
    void addEffect(int effectId);

    float PetUnitInitW;  // the natural width

private:
    Ref<Node> cloneSelf() const override { return make<PetGrid>(*this); }
};

}  // namespace vuro
