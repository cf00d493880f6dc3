#pragma once

#include "model/pets/PetRecord.h"
#include "ui/cells/BaseCell.h"

namespace vuro {

class Label;

// The cell of a pet, star general or baby companion.
class PetGrid final : public BaseCell {
public:
    enum Status { kIdle = 0, kResting = 1, kUnchanged = 3, kBound = 4, kDead = 5, kFighting = 6 };

    static Ref<PetGrid> createMS(int id = 1, bool idIsBody = false);
    PetGrid() : BaseCell("PetUnit"), PetUnitInitW(width()) {}

    void setInfo(const PetRecord& record);
    void setIcon(int petId);  // 0: an empty slot
    void setBodyId(int body);
    void setLv(int level);         // 0 hides it
    void setHpBar(float percent);  // hidden when empty
    void setExpBar(float percent);
    void setStatus(int status);        // values without a name count as fighting
    void setBind(const Value& bound);  // true, or a number above 0
    void setGuiZhongIcon(int precious);
    void selected(bool on);
    void setSelChange(std::optional<int> mode);  // the tick box: none, 1 ticked, else empty
    void addEffect(int effectId);

    // Both grey the head unless the answer is yes or nothing is asked.
    void checkAdvanced(std::optional<int64_t> oid);
    void updateUnlockState(std::optional<int> petId);

    void setGridColor(Color color);
    void setPetGridOpacity(int opacity);

    void setTitleName(std::string_view text);
    void setTitleNameFontColor(Color color);
    void setTitleNameFontSize(float size);
    void setTitleNameFontName(std::string_view font);  // there is only one typeface
    void setTitleNameOffset(float dx, float dy);

    float PetUnitInitW;  // the natural width

private:
    Ref<Node> cloneSelf() const override { return make<PetGrid>(*this); }
    Label& shownName();
    void setGrey(bool grey);
};

}  // namespace vuro
