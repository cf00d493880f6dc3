#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The strip at the bottom of the own house: the furniture that is packed away, and the switch for arranging.
class HouseZCList final : public Page<HouseZCList> {
public:
    HouseZCList();

    static void UseJJ(int itemId);
    void showSample() override;

private:
    void AfterCreate() override;
    void redraw();
    void addPiece(int64_t oid, int itemId);
};

}  // namespace vuro
