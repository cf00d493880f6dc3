#pragma once

#include "ui/page/BasePage.h"

namespace vuro {

// The bar over the piece of furniture that is being dragged.
class HouseJiaJuMove final : public Page<HouseJiaJuMove> {
public:
    HouseJiaJuMove();

    void SetMoveOid(int64_t oid);
    void SetPosView(Vec2 windowPoint);

private:
    void AfterCreate() override;
    void BeforeClose() override { SetMoveOid(0); }
};

}  // namespace vuro
