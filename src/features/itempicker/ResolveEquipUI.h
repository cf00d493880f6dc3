#pragma once

#include "features/itempicker/PickerPage.h"

namespace vuro {

// Breaks down a piece of divine-craft equipment, for fragments of the stone that made it.
class ResolveEquipUI final : public PickerPage, public Single<ResolveEquipUI> {
public:
    ResolveEquipUI() : PickerPage("ResolveEquipUI", {570, 540}) { neverShrinks_ = true; }
    void showSample() override;

private:
    bool offers(const ItemRecord& record) const override;
    void submit() override;
};

}  // namespace vuro
