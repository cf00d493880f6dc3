#pragma once

#include "features/bag/parts/ItemSlot.h"
#include "ui/page/BaseSubPage.h"

namespace vuro {

class BaseObject;
class BasePage;

// The own role in the bag window: its figure, what it wears, and the stars of its suit.
class PaperDoll final : public BaseSubPage {
public:
    PaperDoll(BasePage& window, ItemSelection& selection);

private:
    void AfterCreate() override;

    void bindLock(int slot, int level, std::string notice);
    void bindSource(int slot, int itemId, Vec2 place);
    void bindTurn(std::string_view name, int step);
    void turn(int step);

    void setRolePanel();
    void setEquipListPanel();
    void setDegree();

    BasePage& window_;
    ItemSelection& selection_;
    Weak<BaseObject> pObject_;
};

}  // namespace vuro
