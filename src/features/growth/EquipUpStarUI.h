#pragma once

#include "model/items/EquipLists.h"
#include "ui/page/BasePage.h"

namespace vuro {

class TableViewWrap;

// Raises the stars of what the player wears or has in his bag, one at a time.
class EquipUpStarUI final : public Page<EquipUpStarUI> {
public:
    EquipUpStarUI();

    void showUI();  // from the level on at which stars are open; else a notice
    void showPiece(int64_t oid);
    void updateUI();  // the server has answered
    void showSample() override;

private:
    void AfterCreate() override;
    void BeforeClose() override { list_ = nullptr; }

    void fillRow(Widget& row, int index);
    void select(int64_t oid);
    void redraw();
    void raise(int64_t oid);
    const BackpackData::Candidate* pieceOf(int64_t oid) const;

    BackpackData::CandidateList pieces_;
    int64_t selectedOid_ = 0;
    TableViewWrap* list_ = nullptr;
};

}  // namespace vuro
