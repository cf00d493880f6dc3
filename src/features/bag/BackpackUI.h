#pragma once

#include "features/bag/PaperDoll.h"
#include "features/bag/PetPanel.h"
#include "ui/page/BasePage.h"

namespace vuro {

// The bag: its grid or the task items on the right, the role or a pet on the left.
class BackpackUI final : public Page<BackpackUI> {
public:
    BackpackUI();

    void showByPetOid(int64_t oid);  // the own oid means the baby companion
    void wieldPetEquip(const ItemRecord& record);
    int64_t selectItemOid() const { return selection_.selectItemOid(); }

    void showSample() override;

private:
    enum Tab { kItems = 1, kTaskItems };

    void AfterCreate() override;
    void BeforeClose() override;
    void Reset() override { taskPackPosY_.reset(); }

    void buildGrids();
    void showGrid(int tab);
    void showLeftSide(bool pets);
    void showTip(const ItemRecord& record, std::optional<float> x = {});
    void drawNumbers();
    void showExactMoney(std::string_view panel);
    void openMarket();

    ItemSelection selection_;
    PaperDoll doll_{*this, selection_};
    PetPanel pets_{*this, selection_};
    int selectTab_ = kItems;
    std::optional<float> taskPackPosY_;
};

}  // namespace vuro
