#include "features/house/HouseJiaJuMove.h"

#include <algorithm>

#include "engine/Director.h"
#include "features/house/HouseFurniture.h"
#include "world/house/HouseMObject.h"

namespace vuro {
namespace {

constexpr int kWhileWalking = 140;  // opacity
constexpr float kAbovePiece = 40;

}  // namespace

HouseJiaJuMove::HouseJiaJuMove() : Page("HouseJiaJuMove") {
    setOverlay();
    setPartOfPlace();
    button("btnPutDown", HouseFurniture::putDown);
    button("btnPutBack", HouseFurniture::putBack);
    button("btnPack", HouseFurniture::packAway);
}

void HouseJiaJuMove::AfterCreate() {
    RemoveMask();
    bg()->setPassesColorDown(true);
    HouseMObject::Events& piece = HouseMObject::events();
    watch(piece.barMoved, [this](Vec2 point) { SetPosView(point); });
    watch(piece.playerWalks, [this](bool walks) { bg()->setOpacity(walks ? kWhileWalking : 255); });
    watch(piece.released, [this] { Close(); });
}

void HouseJiaJuMove::SetMoveOid(int64_t oid) { HouseMObject::movedOid = oid; }

void HouseJiaJuMove::SetPosView(Vec2 windowPoint) {
    const Size window = Director::windowSize(), bar = bg()->worldBox().size();
    const Vec2 corner(std::clamp(windowPoint.x, 0.f, window.width - bar.width),
                      std::clamp(windowPoint.y + kAbovePiece, 0.f, window.height - bar.height));
    bg()->setAnchor({});
    bg()->setPosition(bg()->parent()->toLocal(corner));
}

}  // namespace vuro
