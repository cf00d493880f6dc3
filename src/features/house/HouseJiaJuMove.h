#pragma once

#include "engine/Director.h"
#include "features/house/HouseFurniture.h"
#include "ui/page/BasePage.h"
#include "world/house/HouseMObject.h"

namespace vuro {

// The bar over the piece of furniture that is being dragged.
class HouseJiaJuMove final : public Page<HouseJiaJuMove> {
public:
    HouseJiaJuMove() : Page("HouseJiaJuMove") {
        setOverlay();
        setPartOfPlace();
        button("btnPutDown", HouseFurniture::putDown);
        button("btnPutBack", HouseFurniture::putBack);
        button("btnPack", HouseFurniture::packAway);
    }

    void SetMoveOid(int64_t oid) { HouseMObject::movedOid = oid; }

    void SetPosView(Vec2 windowPoint) {
        const Size window = Director::windowSize(), bar = bg()->worldBox().size();
        const Vec2 corner(std::clamp(windowPoint.x, 0.f, window.width - bar.width),
                          std::clamp(windowPoint.y + kAbovePiece, 0.f, window.height - bar.height));
        bg()->setAnchor({});
        bg()->setPosition(bg()->parent()->toLocal(corner));
    }

private:
    static constexpr int kWhileWalking = 140;  // opacity
    static constexpr float kAbovePiece = 40;

    void AfterCreate() override {
        RemoveMask();
        bg()->setPassesColorDown(true);
        HouseMObject::Events& piece = HouseMObject::events();
        watch(piece.barMoved, [this](Vec2 point) { SetPosView(point); });
        watch(piece.playerWalks, [this](bool walks) { bg()->setOpacity(walks ? kWhileWalking : 255); });
        watch(piece.released, [this] { Close(); });
    }

    void BeforeClose() override { SetMoveOid(0); }
};

}  // namespace vuro
